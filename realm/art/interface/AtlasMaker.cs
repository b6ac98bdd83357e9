using Engine;

namespace Art;

/// <summary>A picture for an atlas, and how much of its border keeps its size when the picture is stretched.</summary>
public sealed record Sprite(string Name, Canvas Picture, int Left = 0, int Bottom = 0, int Right = 0, int Top = 0)
{
    public Sprite(string name, Canvas picture, int border) : this(name, picture, border, border, border, border)
    {
    }
}

/// <summary>Puts sprites side by side on one texture.</summary>
public static class AtlasMaker
{
    // The mipmaps of neighbours must not mix.
    private const int Gap = 4;
    private const int Width = 1024;

    public static UiAtlas Make(IEnumerable<Sprite> sprites)
    {
        var places = new List<UiSpriteData>();
        var (x, y, rowHeight) = (Gap, Gap, 0);
        var sorted = sprites.OrderByDescending(static sprite => sprite.Picture.Height).ToArray();
        foreach (var sprite in sorted)
        {
            if (x + sprite.Picture.Width + Gap > Width)
                (x, y, rowHeight) = (Gap, y + rowHeight + Gap, 0);
            places.Add(new UiSpriteData(
                sprite.Name, new Rect(x, y, sprite.Picture.Width, sprite.Picture.Height), sprite.Left, sprite.Bottom, sprite.Right, sprite.Top));
            x += sprite.Picture.Width + Gap;
            rowHeight = Math.Max(rowHeight, sprite.Picture.Height);
        }
        var height = 4;
        while (height < y + rowHeight + Gap)
            height *= 2;
        var texture = new Texture(Width, height) { Wrap = TextureWrap.Clamp };
        for (var i = 0; i < sorted.Length; i++)
            sorted[i].Picture.CopyTo(texture, (int)places[i].Place.X, (int)places[i].Place.Y, Gap / 2);
        texture.Apply();
        return new UiAtlas(texture, places);
    }
}
