using Engine;
using ICSharpCode.SharpZipLib.Zip;

namespace Client;

/// <summary>Reads archives that hold packs and updates.</summary>
public static class UtilityZip
{
    /// <summary>The entry of exactly that name; null, and a line in the log, when the archive can't be read or lacks it.</summary>
    public static byte[]? UnzipByte(byte[] archive, string entryName, string? password = null)
    {
        try
        {
            foreach (var (name, data) in ReadAll(archive, password))
            {
                if (name == entryName)
                    return data;
            }
            Log.Error($"[ZipUtility.UnzipFile]: there is no entry \"{entryName}\".");
        }
        catch (Exception problem) when (problem is ZipException or IOException or ICSharpCode.SharpZipLib.SharpZipBaseException)
        {
            Log.Error($"[ZipUtility.UnzipFile]: {problem.Message}");
        }
        return null;
    }

    /// <summary>All files in the order of the archive.</summary>
    internal static IEnumerable<(string Name, byte[] Data)> ReadAll(byte[] archive, string? password = null)
    {
        using var stream = new ZipInputStream(new MemoryStream(archive, writable: false)) { Password = password };
        while (stream.GetNextEntry() is { } entry)
        {
            if (!entry.IsFile)
                continue;
            using var data = new MemoryStream();
            stream.CopyTo(data);
            yield return (entry.Name, data.ToArray());
        }
    }
}
