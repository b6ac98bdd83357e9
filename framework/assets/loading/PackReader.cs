using System.Text;
using Engine;

namespace Client;

/// <summary>
/// The container of script and configuration packs: int32 count, then for each file int32 length and name, int32 length and data.
/// Packs come from outside: lengths that don't fit end the reading with an error.
/// </summary>
public static class PackReader
{
    /// <summary>The files by name, in the order of the pack.</summary>
    public static Dictionary<string, byte[]> Read(byte[] pack)
    {
        using var reader = new BinaryReader(new MemoryStream(pack, writable: false), Encoding.UTF8);
        var files = new Dictionary<string, byte[]>();
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var name = Encoding.UTF8.GetString(Next(reader));
            if (files.ContainsKey(name))
                Log.Error($"发现重名lua文件：{name}");
            files[name] = Next(reader);
        }
        return files;
    }

    private static byte[] Next(BinaryReader reader)
    {
        var length = reader.ReadInt32();
        var left = reader.BaseStream.Length - reader.BaseStream.Position;
        if (length < 0 || length > left)
            throw new InvalidDataException($"A pack announces {length} bytes and has {left}.");
        return reader.ReadBytes(length);
    }
}
