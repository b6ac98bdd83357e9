using Engine;
using ICSharpCode.SharpZipLib.Checksum;
using ICSharpCode.SharpZipLib.Zip;
using Archive = ICSharpCode.SharpZipLib.Zip.ZipFile;

namespace Client;

/// <summary>
/// Zip archives, with or without a password: packs, updates and downloads come in them. Nothing here throws; a failure is the
/// result, and a line in the log.
/// </summary>
public static class UtilityZip
{
    private const int Level = 6;

    /// <summary>Says what goes into an archive and hears of it. This one takes everything.</summary>
    public class ZipCallback
    {
        /// <summary>False leaves the entry out, a folder with all it holds.</summary>
        public virtual bool OnPreZip(ZipEntry entry) => true;

        public virtual void OnPostZip(ZipEntry entry)
        {
        }

        public virtual void OnFinished(bool result)
        {
        }
    }

    /// <summary>Says what comes out of an archive and hears of it. This one takes everything.</summary>
    public class UnzipCallback
    {
        public virtual bool OnPreUnzip(ZipEntry entry) => true;

        public virtual void OnPostUnzip(ZipEntry entry)
        {
        }

        public virtual void OnFinished(bool result)
        {
        }
    }

    // ---- unpacking

    public static bool UnzipFile(string? filePathName, string? outputPath, string? password = null, UnzipCallback? unzipCallback = null) =>
        Unzip(string.IsNullOrEmpty(filePathName) ? null : () => File.OpenRead(filePathName), outputPath, password, unzipCallback);

    public static bool UnzipFile(Stream? inputStream, string? outputPath, string? password = null, UnzipCallback? unzipCallback = null) =>
        Unzip(inputStream == null ? null : () => inputStream, outputPath, password, unzipCallback);

    public static bool UnzipFile(byte[]? fileBytes, string? outputPath, string? password = null, UnzipCallback? unzipCallback = null) =>
        Unzip(fileBytes == null ? null : () => new MemoryStream(fileBytes, writable: false), outputPath, password, unzipCallback);

    private static bool Unzip(Func<Stream>? open, string? outputPath, string? password, UnzipCallback? callback)
    {
        var done = open != null && !string.IsNullOrEmpty(outputPath) && Tried("UnzipFile", () =>
        {
            Unpack(open(), outputPath, password, callback);
            return true;
        });
        callback?.OnFinished(done);
        return done;
    }

    /// <summary>
    /// Unpacks into the folder and gives the places of the files; throws at the first entry that is damaged, locked or leads out of it.
    /// The files before it stay.
    /// </summary>
    internal static List<string> Unpack(Stream archive, string outputPath, string? password, UnzipCallback? callback = null)
    {
        var files = new List<string>();
        Directory.CreateDirectory(outputPath);
        using var zip = Open(archive, password);
        foreach (ZipEntry entry in zip)
        {
            if (entry.Name.Length == 0 || callback?.OnPreUnzip(entry) == false)
                continue;
            var target = Folders.Inside(outputPath, entry.Name) ?? throw new IOException($"\"{entry.Name}\" leads out of {outputPath}.");
            if (entry.IsDirectory)
            {
                Directory.CreateDirectory(target);
                continue;
            }
            Utils.WriteWhole(target, Read(zip, entry));
            files.Add(target);
            callback?.OnPostUnzip(entry);
        }
        return files;
    }

    /// <summary>The entry of exactly that name; null when the archive can't be read or lacks it.</summary>
    public static byte[]? UnzipByte(byte[]? inBytes, string outFileName, string? password = null) => inBytes == null ? null : Tried("UnzipFile", () =>
    {
        using var zip = Open(new MemoryStream(inBytes, writable: false), password);
        return zip.FindEntry(outFileName, ignoreCase: false) is >= 0 and var place ? Read(zip, zip[place]) : throw new ZipException($"There is no entry \"{outFileName}\".");
    });

    /// <summary>All files in the order of the archive.</summary>
    internal static IEnumerable<(string Name, byte[] Data)> ReadAll(byte[] archive)
    {
        using var zip = Open(new MemoryStream(archive, writable: false), null);
        foreach (ZipEntry entry in zip)
        {
            if (entry.IsFile)
                yield return (entry.Name, Read(zip, entry));
        }
    }

    /// <summary>The one entry of a pack has the name of its file, as it was before the address was written down.</summary>
    internal static byte[]? UnzipPack(WebRequest download) =>
        UnzipByte(download.Bytes, Path.GetFileNameWithoutExtension(Uri.UnescapeDataString(new Uri(download.Url).AbsolutePath)));

    private static Archive Open(Stream archive, string? password) => new(archive) { Password = password };

    private static byte[] Read(Archive zip, ZipEntry entry)
    {
        using var data = new MemoryStream();
        using (var packed = zip.GetInputStream(entry))
            packed.CopyTo(data);
        var bytes = data.ToArray();
        var check = new Crc32();
        check.Update(bytes);
        return check.Value == entry.Crc ? bytes : throw new ZipException($"\"{entry.Name}\" is damaged.");
    }

    // ---- packing

    public static bool Zip(string[]? fileOrDirectoryArray, string? outputPathName, string? password = null, ZipCallback? zipCallback = null)
    {
        var done = fileOrDirectoryArray != null && !string.IsNullOrEmpty(outputPathName) && Tried("Zip", () =>
        {
            using var output = Create(File.Create(outputPathName), password);
            return Array.TrueForAll(fileOrDirectoryArray, path =>
                Directory.Exists(path) ? ZipDirectory(path, "", output, zipCallback) : File.Exists(path) && ZipFile(path, "", output, zipCallback));
        });
        zipCallback?.OnFinished(done);
        return done;
    }

    /// <summary>Adds a folder with all it holds. A file that can't be read is left out.</summary>
    public static bool ZipDirectory(string path, string? parentRelPath, ZipOutputStream zipOutputStream, ZipCallback? zipCallback = null) => Tried("ZipDirectory", () =>
    {
        var name = Below(parentRelPath, Path.GetFileName(Path.TrimEndingDirectorySeparator(Path.GetFullPath(path))));
        var entry = new ZipEntry(name + "/") { DateTime = DateTime.Now, Size = 0 };
        if (zipCallback?.OnPreZip(entry) == false)
            return true;
        zipOutputStream.PutNextEntry(entry);
        zipOutputStream.CloseEntry();
        foreach (var file in Directory.GetFiles(path))
            ZipFile(file, name, zipOutputStream, zipCallback);
        if (!Array.TrueForAll(Directory.GetDirectories(path), folder => ZipDirectory(folder, name, zipOutputStream, zipCallback)))
            return false;
        zipCallback?.OnPostZip(entry);
        return true;
    });

    public static bool ZipFile(string filePathName, string? parentRelPath, ZipOutputStream zipOutputStream, ZipCallback? zipCallback = null) => Tried("ZipFile", () =>
    {
        var entry = new ZipEntry(Below(parentRelPath, Path.GetFileName(filePathName))) { DateTime = DateTime.Now };
        if (zipCallback?.OnPreZip(entry) == false)
            return true;
        Put(zipOutputStream, entry, File.ReadAllBytes(filePathName));
        zipCallback?.OnPostZip(entry);
        return true;
    });

    /// <summary>An archive with these bytes as its one entry.</summary>
    public static byte[]? ZipByte(byte[]? inBytes, string inFileName, string? password = null) => inBytes == null ? null : Tried("ZipFile", () =>
    {
        var archive = new MemoryStream();
        using (var output = Create(archive, password))
            Put(output, new ZipEntry(inFileName) { DateTime = DateTime.UnixEpoch }, inBytes);
        return archive.ToArray();
    });

    private static ZipOutputStream Create(Stream target, string? password)
    {
        var output = new ZipOutputStream(target) { Password = password };
        output.SetLevel(Level);
        return output;
    }

    private static void Put(ZipOutputStream output, ZipEntry entry, byte[] data)
    {
        entry.Size = data.Length;
        output.PutNextEntry(entry);
        output.Write(data);
        output.CloseEntry();
    }

    private static string Below(string? parent, string name) => string.IsNullOrEmpty(parent) ? name : $"{parent.TrimEnd('/')}/{name}";

    private static T? Tried<T>(string operation, Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception problem)
        {
            // Of any kind: the reader trusts the numbers in a damaged archive.
            Log.Error($"[ZipUtility.{operation}]: {problem}");
            return default;
        }
    }
}

public delegate void zipOutDelegate(string fileName, string entryName, byte[] data);

/// <summary>Hands over the files of an archive one by one, by their bare names.</summary>
public sealed class ZipManager
{
    private static readonly ZipManager _instance = new();

    private byte[]? _archive;
    private zipOutDelegate? opFun;

    public static ZipManager getInstance() => _instance;

    public void decompress(byte[] datas, zipOutDelegate opFun, float pt) => (_archive, this.opFun) = (datas, opFun);

    /// <summary>Reads the whole archive at once. A damaged one is an exception.</summary>
    public void onEnterFrame()
    {
        var (archive, receive) = (_archive, opFun);
        clear();
        if (archive == null)
            return;
        foreach (var (name, data) in UtilityZip.ReadAll(archive))
            receive?.Invoke(Path.GetFileName(name), name, data);
    }

    public void clear() => (_archive, opFun) = (null, null);
}
