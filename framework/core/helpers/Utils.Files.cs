using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;
using ICSharpCode.SharpZipLib.Zip;

namespace Client;

public delegate void EVENT_ELEMENT(object? value);

/// <summary>Files, archives, digests and the wrappings of server texts.</summary>
[Scripted]
public static partial class Utils
{
    [Unscripted]
    public static void createDirectory(string filepath) => Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(filepath))!);

    /// <summary>Makes the folder of a file. A path without an extension names none.</summary>
    public static void ensureDir(string filepath)
    {
        if (!filepath.Contains('.'))
        {
            Log.Error("failed, filepath should be c:/aaa/bbb.txt, but no extension found.");
            return;
        }
        if (!filepath.Contains('/'))
            throw new ArgumentException($"\"{filepath}\" names no folder.");
        Directory.CreateDirectory(filepath[..filepath.LastIndexOf('/')]);
    }

    /// <summary>Empties a folder; a link in it goes without what it leads to. A file that is in use stays, and the rest still goes.</summary>
    public static void DeleteDirectory(string target_dir, bool bDelSelf)
    {
        foreach (var entry in new DirectoryInfo(target_dir).EnumerateFileSystemInfos())
            TryDelete(entry);
        if (bDelSelf && !Directory.EnumerateFileSystemEntries(target_dir).Any())
            Directory.Delete(target_dir);
    }

    /// <summary>Deletes a file, or a folder with all it holds. What is in use stays.</summary>
    internal static void TryDelete(FileSystemInfo entry)
    {
        try
        {
            if (entry is DirectoryInfo { LinkTarget: null })
            {
                DeleteDirectory(entry.FullName, true);
                return;
            }
            if (entry.LinkTarget == null)
                entry.Attributes = FileAttributes.Normal;
            entry.Delete();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{entry.FullName} stays: {problem.Message}");
        }
    }

    [Unscripted]
    public static void saveFileToLocale(string path, byte[]? bytes)
    {
        if (bytes != null)
            TryWrite(path, bytes, "saveFileToLocale error:");
    }

    [Unscripted]
    public static void saveFileToLocale(string path, string? str, bool checkCreate)
    {
        if (str != null && !(checkCreate && File.Exists(path)))
            TryWrite(path, Encoding.UTF8.GetBytes(str), "saveToFile error:");
    }

    [Unscripted]
    public static void saveFileToLocale(string path, string[]? str)
    {
        if (str != null)
            TryWrite(path, Encoding.UTF8.GetBytes(string.Concat(str.Select(line => line + Environment.NewLine))), "saveToFile error:");
    }

    internal static bool TryWrite(string path, byte[] content, string problemText)
    {
        try
        {
            WriteWhole(path, content);
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Warning($"{problemText}{path} , {problem.Message}");
            return false;
        }
    }

    private const string HalfFile = ".part";
    private static readonly TimeSpan LongestWrite = TimeSpan.FromHours(1);

    /// <summary>Hears of each file before it takes its place, on the thread that writes it: a test keeps what a kill would leave.</summary>
    [Unscripted] public static Action<string>? Writing { get; set; }

    /// <summary>Writes beside the file and takes its place then, so that a crash leaves the old file or the new one, never half of it.</summary>
    internal static void WriteWhole(string path, byte[] content)
    {
        createDirectory(path);
        // Under a name of its own: a second game on this machine may fetch the same update.
        var beside = $"{path}.{Path.GetRandomFileName()}{HalfFile}";
        try
        {
            using (var file = File.Create(beside))
            {
                file.Write(content);
                // A machine that loses its power could otherwise keep the name and not the content.
                file.Flush(flushToDisk: true);
            }
            Writing?.Invoke(path);
            File.Move(beside, path, overwrite: true);
        }
        catch
        {
            // Half a file on a full disk would make it worse.
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>Deletes what programs that were killed have left half written. Another game on this machine may write just now.</summary>
    internal static void DeleteHalfFiles(string folder)
    {
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + HalfFile, SearchOption.AllDirectories) : [])
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > LongestWrite)
                TryDelete(new FileInfo(file));
        }
    }

    [Unscripted]
    public static void deleteFile(string path)
    {
        // Delete minds a folder that is missing.
        if (File.Exists(path))
            File.Delete(path);
    }

    [Unscripted]
    public static string? ReadLocalFile(string localFilePath) => File.Exists(localFilePath) ? File.ReadAllText(localFilePath) : null;

    // ---- archives

    public static int GetZipFilenum(string file)
    {
        if (!File.Exists(file))
            return 0;
        try
        {
            using var archive = new ZipInputStream(File.OpenRead(file));
            var count = 0;
            while (archive.GetNextEntry() is { } entry)
                count += entry.IsFile ? 1 : 0;
            return count;
        }
        catch (Exception problem)
        {
            Log.Error($"GetZipFilenum exception:{problem.Message}");
            throw;
        }
    }

    public static bool UnpackFiles(string file, string dir, int nowNum, EVENT_ELEMENT? Callback)
    {
        if (!File.Exists(file))
        {
            Callback?.Invoke(1);
            return false;
        }
        var total = GetZipFilenum(file);
        try
        {
            Directory.CreateDirectory(dir);
            using var archive = new ZipInputStream(File.OpenRead(file));
            while (archive.GetNextEntry() is { } entry)
            {
                // Names that would leave the folder are passed over.
                if (Folders.Inside(dir, entry.Name) is not { } target)
                    continue;
                if (entry.IsDirectory)
                {
                    Directory.CreateDirectory(target);
                    continue;
                }
                createDirectory(target);
                using (var written = File.Create(target))
                    archive.CopyTo(written);
                if (Callback != null && ++nowNum != total)
                    Callback(nowNum);
            }
        }
        catch (Exception problem)
        {
            Log.Error($"UnpackFiles exception:{problem.Message}");
            throw;
        }
        Callback?.Invoke(nowNum);
        return true;
    }

    public static void PackFiles(string filename, string directory) =>
        new FastZip { CreateEmptyDirectories = true }.CreateZip(filename, directory, recurse: true, fileFilter: "");

    // ---- digests and wrappings

    public static string GetMD5HashCode(string str) => EncryptUtil.convertToMd5(str);

    public static string ComputeMD5(string fileName)
    {
        if (!File.Exists(fileName))
            return "";
        using var file = File.OpenRead(fileName);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    [Unscripted]
    public static string ZZBase64_Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    [Unscripted]
    public static string ZZBase64_Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>Takes the two wrappings off a server's reply: each is Base64 with some characters too many and their count.</summary>
    [Unscripted]
    public static JsonObject? Decode(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            Log.Error("text is null !");
            return null;
        }
        var trailing = UtilObject.ToInt32(text[..1]);
        var inner = ZZBase64_Decode(text.Substring(1, text.Length - 1 - trailing).Replace('|', '='));
        var leading = UtilObject.ToInt32(inner[^1..]);
        var json = ZZBase64_Decode(inner.Substring(leading, inner.Length - 1 - leading).Replace('|', '='));
        if (json is "" or "[]")
            Log.Error($"Decode text is null : {json}");
        return json.Length == 0 ? null : JsonUtil.ParseObject(json);
    }

    public static string EscapeCharacter(string url) =>
        url.Replace("%", "%25").Replace("+", "%2B").Replace("#", "%23").Replace(" ", "%20");

    public static string UnicodeToUtf8(string content) => Regex.Unescape(content);

    /// <summary>Opens an encrypted picture. Key and start value are made from the key text each time.</summary>
    public static byte[] DecryptBytes(byte[] fileBytes, string keyStr)
    {
        var digest = SHA1.HashData(Encoding.UTF8.GetBytes(keyStr));
        using var cipher = DES.Create();
        cipher.Key = digest[..8];
        return cipher.DecryptCbc(fileBytes, digest[8..16]);
    }
}
