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
    private static readonly DateTimeOffset SameEachTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Packs one file, or a folder with all below it.</summary>
    public static byte[] Of(string source, string name)
    {
        var folder = Directory.Exists(source) ? source : Path.GetDirectoryName(source)!;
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
