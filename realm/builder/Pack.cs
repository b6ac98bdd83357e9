using System.IO.Compression;
using System.Text;

namespace Builder;

/// <summary>
/// Scripts and configuration tables travel in packs: a zip archive with one entry, named like the pack, which holds
/// <code>
/// int32 count, and for each file: int32 length, name in UTF-8, int32 length, content
/// </code>
/// </summary>
public static class Pack
{
    // The server offers no version without it.
    private const string WholeMark = "whole";

    private static readonly DateTimeOffset SameEachTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Packs folders of scripts and files of tables as a version that the server offers to those who play already. Other assets may lie
    /// there before.
    /// </summary>
    public static void MakeVersion(string[] sources, string version)
    {
        var mark = Path.Combine(version, WholeMark);
        if (File.Exists(mark))
            throw new InvalidOperationException($"{version} is out already, and nobody fetches a version twice: take the next number.");
        foreach (var source in sources.Select(Path.TrimEndingDirectorySeparator))
        {
            var name = Path.GetFileNameWithoutExtension(source);
            var folder = Directory.CreateDirectory(Path.Combine(version, Directory.Exists(source) ? "lua" : "configs")).FullName;
            File.WriteAllBytes(Path.Combine(folder, name + ".lz"), Of(source, name));
        }
        File.WriteAllText(mark, "");
    }

    /// <summary>Packs one file, or a folder with all below it.</summary>
    public static byte[] Of(string source, string name)
    {
        var folder = Directory.Exists(source) ? source : Path.GetDirectoryName(Path.GetFullPath(source))!;
        string[] files = Directory.Exists(source) ? Directory.GetFiles(source, "*", SearchOption.AllDirectories) : [source];
        return Of([.. files.Order(StringComparer.Ordinal).Select(file => (Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file)))], name);
    }

    public static byte[] Of((string Name, byte[] Content)[] files, string name)
    {
        var content = new MemoryStream();
        var to = new BinaryWriter(content);
        to.Write(files.Length);
        foreach (var (file, bytes) in files)
        {
            var inner = Encoding.UTF8.GetBytes(file);
            to.Write(inner.Length);
            to.Write(inner);
            to.Write(bytes.Length);
            to.Write(bytes);
        }

        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
        {
            var entry = zip.CreateEntry(name);
            entry.LastWriteTime = SameEachTime;
            using var stream = entry.Open();
            stream.Write(content.ToArray());
        }
        return archive.ToArray();
    }
}
