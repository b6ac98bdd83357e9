using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>
/// Gives the content of one asset back, value by value. The bytes may be damaged or made up: whatever does not fit throws
/// <see cref="InvalidDataException"/>, which ends the load, and no count makes it allocate more than there are bytes.
/// </summary>
public sealed class AssetReader
{
    private readonly ReadOnlyMemory<byte> _bytes;
    private readonly Func<int, EngineObject> _assetAt;
    private int _position;

    /// <param name="assetAt">Gives the asset at a place in the bundle.</param>
    internal AssetReader(ReadOnlyMemory<byte> bytes, Func<int, EngineObject> assetAt)
    {
        _bytes = bytes;
        _assetAt = assetAt;
    }

    internal int Left => _bytes.Length - _position;

    public bool Bool() => Raw<byte>() != 0;

    public int Int() => Raw<int>();

    public float Float() => Raw<float>();

    public T Raw<T>() where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>()));

    public string Text() => Encoding.UTF8.GetString(Take(Count()));

    public T[] Array<T>() where T : unmanaged
    {
        var count = Count(Unsafe.SizeOf<T>());
        return MemoryMarshal.Cast<byte, T>(Take(count * Unsafe.SizeOf<T>())).ToArray();
    }

    /// <summary>How many things follow. Each takes some bytes, so that there can't be more of them than bytes.</summary>
    public int Count(int leastBytesEach = 1)
    {
        var count = Int();
        if (count < 0 || (long)count * leastBytesEach > Left)
            throw new InvalidDataException($"{count} entries can't fit into the {Left} bytes left.");
        return count;
    }

    /// <summary>Another asset of the bundle, to be asked for on the main thread.</summary>
    public AssetLink<T> Asset<T>() where T : EngineObject => new(_assetAt, Int());

    internal ReadOnlySpan<byte> Take(int count)
    {
        if (count < 0 || count > Left)
            throw new InvalidDataException($"{count} bytes are missing at {_position} of {_bytes.Length}.");
        _position += count;
        return _bytes.Span.Slice(_position - count, count);
    }

    /// <summary>What <see cref="AssetWriter.Part"/> wrote.</summary>
    internal AssetReader Part() => new(Slice(Count()), _assetAt);

    internal ReadOnlyMemory<byte> Slice(int count)
    {
        Take(count);
        return _bytes.Slice(_position - count, count);
    }

    /// <summary>The same bytes from the beginning.</summary>
    internal AssetReader Again() => new(_bytes, _assetAt);
}

/// <summary>An asset that another one uses.</summary>
public readonly struct AssetLink<T> where T : EngineObject
{
    private readonly Func<int, EngineObject> _assetAt;
    private readonly int _place;

    internal AssetLink(Func<int, EngineObject> assetAt, int place)
    {
        _assetAt = assetAt;
        _place = place;
    }

    /// <summary>Null when none was stored.</summary>
    public T? Value => _place < 0 ? null
        : _assetAt(_place) as T ?? throw new InvalidDataException($"Asset {_place} is no {typeof(T).Name}.");
}
