/*
 * Maps names to places on one shared texture and stores such a map as an asset. The constructor
 * indexes the sprites by name, and `Find` looks them up there. The codec writes the texture, the
 * count and then each sprite's values, and reads them back in the same order, so both halves have
 * to change together.
 */
namespace Engine;

/// <summary>A sprite's place in its atlas in pixels from the lower left corner, and the border that slicing keeps.</summary>
[Scripted]
public sealed record UiSpriteData(string Name, Rect Place, int Left = 0, int Bottom = 0, int Right = 0, int Top = 0)
{
    public int Width => (int)Place.Width;

    public int Height => (int)Place.Height;
}

/// <summary>Many small pictures on one texture, by name.</summary>
[Scripted]
public sealed class UiAtlas(Texture texture, IEnumerable<UiSpriteData> sprites) : EngineObject
{
    /// <summary>
    /// Built once from the given sprites; two of the same name make `ToDictionary` throw.
    /// </summary>
    private readonly Dictionary<string, UiSpriteData> _sprites = sprites.ToDictionary(sprite => sprite.Name);

    public Texture Texture { get; } = texture;

    public IReadOnlyCollection<UiSpriteData> Sprites => _sprites.Values;

    /// <summary>The sprite of that name, or null.</summary>
    public UiSpriteData? Find(string? name) => name == null ? null : _sprites.GetValueOrDefault(name);

    protected override void Release() => Texture.DestroyNow();
}

internal sealed class UiAtlasCodec : AssetCodec<UiAtlas>
{
    protected override void Write(UiAtlas asset, AssetWriter to)
    {
        to.Asset(asset.Texture);
        to.Int(asset.Sprites.Count);
        foreach (var sprite in asset.Sprites)
        {
            to.Text(sprite.Name);
            to.Raw(sprite.Place);
            to.Int(sprite.Left);
            to.Int(sprite.Bottom);
            to.Int(sprite.Right);
            to.Int(sprite.Top);
        }
    }

    protected override Func<UiAtlas> Read(AssetReader from)
    {
        var texture = from.Asset<Texture>();
        var sprites = new UiSpriteData[from.Count()];
        // Arguments are evaluated from left to right, so their order must be the one in which
        // `Write` put the values.
        for (var i = 0; i < sprites.Length; i++)
            sprites[i] = new UiSpriteData(from.Text(), from.Raw<Rect>(), from.Int(), from.Int(), from.Int(), from.Int());
        return () => new UiAtlas(texture.Value ?? Texture.White, sprites);
    }
}
