using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One bundle on its way in: the constructor does the work of the workers, the rest happens on the main thread.</summary>
internal sealed class BundleLoad
{
    // Assets that use each other go a few levels deep (model, material, texture); a damaged file could go on without end.
    private const int DeepestUse = 32;

    // The packing method can't make more out of a byte; larger claims are damage.
    private const long MostFromOneByte = 1032;

    private readonly record struct Entry(AssetCodec Codec, string Name, int PackedLength, int PlainLength);

    private readonly Func<EngineObject>[] _makers;
    private readonly string[] _names;
    private readonly EngineObject?[] _assets;
    private readonly int _named;
    private int _depth;

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public BundleLoad(byte[] bytes)
    {
        var file = new AssetReader(bytes, CreateAt);
        if (!file.Take(4).SequenceEqual("BNDL"u8))
            throw new InvalidDataException("This is no bundle.");
        if (file.Raw<byte>() is var version && version != BundleWriter.Version)
            throw new InvalidDataException($"Version {version} is unknown, we read {BundleWriter.Version}.");

        var entries = new Entry[file.Count(leastBytesEach: 16)];
        _named = file.Int();
        if (_named < 0 || _named > entries.Length)
            throw new InvalidDataException($"{_named} of {entries.Length} entries can't have names.");
        for (var i = 0; i < entries.Length; i++)
            entries[i] = new Entry(AssetCodec.Named(file.Text()), file.Text(), file.Int(), file.Int());
        var contents = Array.ConvertAll(entries, entry => file.Slice(entry.PackedLength));
        if (file.Left > 0)
            throw new InvalidDataException($"{file.Left} bytes too many.");

        _names = Array.ConvertAll(entries, entry => entry.Name);
        _assets = new EngineObject?[entries.Length];
        _makers = new Func<EngineObject>[entries.Length];
        // Half of the cores: the others draw frames meanwhile.
        var workers = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.For(0, entries.Length, workers, i =>
        {
            var content = Unpack(contents[i], entries[i].PlainLength);
            _makers[i] = entries[i].Codec.ReadAny(new AssetReader(content, CreateAt));
        });
    }

    /// <summary>Creates one asset after the other. <see cref="Bundle"/> is there at the end.</summary>
    public IEnumerable<bool> Create()
    {
        for (var i = 0; i < _assets.Length; i++)
        {
            CreateAt(i);
            yield return false;
        }
        Bundle = new Bundle(_assets!, _names, _named);
    }

    public Bundle? Bundle { get; private set; }

    /// <summary>Takes away what was made before something failed.</summary>
    public void GiveUp() => Array.ForEach(_assets, static asset => asset?.DestroyNow());

    public static string Describe(Exception problem) =>
        $"A bundle is damaged: {(problem is AggregateException several ? several.InnerException! : problem).Message}";

    private EngineObject CreateAt(int place)
    {
        if (place < 0 || place >= _assets.Length)
            throw new InvalidDataException($"There is no asset {place}.");
        if (_assets[place] is { } made)
            return made;
        if (_depth >= DeepestUse)
            throw new InvalidDataException("Assets use each other in a circle.");
        _depth++;
        try
        {
            var asset = _makers[place]();
            // It holds pixels and samples that nobody needs any more.
            _makers[place] = Gone;
            if (!asset.IsLasting)
                asset.Name = _names[place];
            return _assets[place] = asset;
        }
        finally
        {
            _depth--;
        }
    }

    private static EngineObject Gone() => throw new InvalidDataException("The bundle is unloaded.");

    private static ReadOnlyMemory<byte> Unpack(ReadOnlyMemory<byte> packed, int plainLength)
    {
        if (packed.Length == plainLength)
            return packed;
        if (plainLength < 0 || plainLength > packed.Length * MostFromOneByte)
            throw new InvalidDataException($"{packed.Length} packed bytes can't hold {plainLength}.");
        var plain = new byte[plainLength];
        MemoryMarshal.TryGetArray(packed, out var array);
        using var zlib = new ZLibStream(new MemoryStream(array.Array!, array.Offset, array.Count), CompressionMode.Decompress);
        zlib.ReadExactly(plain);
        // Reading to the end makes it compare the checksum.
        if (zlib.ReadByte() >= 0)
            throw new InvalidDataException("An asset is longer than its entry says.");
        return plain;
    }
}
