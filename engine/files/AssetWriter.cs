using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Takes the content of one asset, value by value. <see cref="AssetReader"/> has the same methods for the way back.</summary>
public sealed class AssetWriter
{
    private readonly MemoryStream _bytes = new();
    private readonly Func<EngineObject, int> _placeOf;

    /// <param name="placeOf">Gives the place of another asset in the bundle, and takes it in if it is new.</param>
    internal AssetWriter(Func<EngineObject, int> placeOf) => _placeOf = placeOf;

    internal byte[] ToArray() => _bytes.ToArray();

    public void Bool(bool value) => Raw(value ? (byte)1 : (byte)0);

    public void Int(int value) => Raw(value);

    public void Float(float value) => Raw(value);

    /// <summary>Any value without references: a number, a vector, an enum, a plain struct.</summary>
    public void Raw<T>(T value) where T : unmanaged => _bytes.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    public void Text(string value) => Array<byte>(Encoding.UTF8.GetBytes(value));

    public void Array<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        Int(values.Length);
        _bytes.Write(MemoryMarshal.AsBytes(values));
    }

    /// <summary>Another asset, which comes into the bundle as well; null is fine.</summary>
    public void Asset(EngineObject? asset) => Int(asset.Exists() ? _placeOf(asset) : -1);

    /// <summary>Something that the reader can skip or read alone.</summary>
    internal void Part(Action<AssetWriter> write)
    {
        var part = new AssetWriter(_placeOf);
        write(part);
        Array<byte>(part.ToArray());
    }
}
