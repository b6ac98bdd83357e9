using System.IO.Compression;

namespace Engine;

/// <summary>
/// Makes a bundle. What the added assets use comes along by itself, without a name of its own.
/// <code>
/// "BNDL", version          5 bytes
/// entries, named ones      2 × int32; the named ones come first
/// for each entry           kind and name (int32 length, UTF-8), int32 bytes in the file, int32 bytes unpacked
/// their contents           zlib, or plain where that is not smaller
/// </code>
/// </summary>
public sealed class BundleWriter
{
    internal const int Version = 1;

    private readonly List<(EngineObject Asset, string Name)> _entries = [];
    private readonly Dictionary<EngineObject, int> _places = [];

    /// <summary>Adds an asset under a name, by default its own. The first one is the main asset.</summary>
    public void Add(EngineObject asset, string? name = null)
    {
        if (!_places.TryAdd(asset, _entries.Count))
            throw new ArgumentException($"{asset} is in the bundle already.");
        _entries.Add((asset, name ?? asset.Name));
    }

    /// <summary>Adds a scene with the light, fog, sky and lightmaps that <see cref="SceneLook"/> has now.</summary>
    public void AddScene(string name, IEnumerable<SceneObject> roots) => Add(new StoredScene(roots.ToArray()), name);

    public byte[] ToBytes()
    {
        var named = _entries.Count;
        var list = new AssetWriter(PlaceOf);
        var entries = new List<(string Kind, string Name, int Size, Task<byte[]> Packed)>();
        // The list grows while we walk it: an asset brings in what it uses. Packing takes longest, and other threads do it.
        for (var i = 0; i < _entries.Count; i++)
        {
            var (asset, name) = _entries[i];
            var codec = AssetCodec.For(asset);
            var content = new AssetWriter(PlaceOf);
            codec.WriteAny(asset, content);
            var plain = content.ToArray();
            entries.Add((codec.Kind.Name, name, plain.Length, Task.Run(() => Pack(plain))));
        }
        var contents = new MemoryStream();
        foreach (var (kind, name, size, packed) in entries)
        {
            list.Text(kind);
            list.Text(name);
            list.Int(packed.Result.Length);
            list.Int(size);
            contents.Write(packed.Result);
        }

        var file = new AssetWriter(PlaceOf);
        foreach (var letter in "BNDL")
            file.Raw((byte)letter);
        file.Raw((byte)Version);
        file.Int(_entries.Count);
        file.Int(named);
        return [.. file.ToArray(), .. list.ToArray(), .. contents.ToArray()];
    }

    private int PlaceOf(EngineObject asset)
    {
        if (_places.TryGetValue(asset, out var place))
            return place;
        if (asset is SceneObject or Component)
            throw new InvalidOperationException($"Something in the bundle points at {asset}, which is not in it.");
        _entries.Add((asset, asset.Name));
        return _places[asset] = _entries.Count - 1;
    }

    private static byte[] Pack(byte[] plain)
    {
        using var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zlib.Write(plain);
        return packed.Length < plain.Length ? packed.ToArray() : plain;
    }
}
