namespace Engine;

/// <summary>
/// Teaches bundles one kind of asset. A new kind needs one class in the engine, which is found by itself; see
/// <see cref="TextCodec"/> for the smallest one. What the class writes for an object it must read back in the same order.
/// </summary>
public abstract class AssetCodec<T> : AssetCodec where T : EngineObject
{
    protected abstract void Write(T asset, AssetWriter to);

    /// <summary>
    /// Runs on a worker and does all that takes time: unpacking, decoding. The function that it returns makes the asset out of
    /// that on the main thread; only there other assets (<see cref="AssetReader.Asset{T}"/>) can be had.
    /// </summary>
    protected abstract Func<T> Read(AssetReader from);

    internal sealed override Type Kind => typeof(T);

    internal sealed override void WriteAny(EngineObject asset, AssetWriter to) => Write((T)asset, to);

    internal sealed override Func<EngineObject> ReadAny(AssetReader from) => Read(from);
}

public abstract class AssetCodec
{
    // Each kind of asset brings its own.
    private static readonly AssetCodec[] All =
    [
        .. typeof(AssetCodec).Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(AssetCodec)))
            .Select(static type => (AssetCodec)Activator.CreateInstance(type)!),
    ];

    internal abstract Type Kind { get; }

    internal abstract void WriteAny(EngineObject asset, AssetWriter to);

    internal abstract Func<EngineObject> ReadAny(AssetReader from);

    internal static AssetCodec For(EngineObject asset) =>
        Array.Find(All, codec => codec.Kind.IsInstanceOfType(asset))
        ?? throw new InvalidOperationException($"Bundles can't hold {asset}: {asset.GetType().Name} has no AssetCodec.");

    internal static AssetCodec Named(string kind) =>
        Array.Find(All, codec => codec.Kind.Name == kind) ?? throw new InvalidDataException($"\"{kind}\" is no kind of asset.");
}

/// <summary>A plain text in a bundle.</summary>
public sealed class TextAsset(string text) : EngineObject
{
    public string Text { get; } = text;
}

internal sealed class TextCodec : AssetCodec<TextAsset>
{
    protected override void Write(TextAsset asset, AssetWriter to) => to.Text(asset.Text);

    protected override Func<TextAsset> Read(AssetReader from)
    {
        var text = from.Text();
        return () => new TextAsset(text);
    }
}
