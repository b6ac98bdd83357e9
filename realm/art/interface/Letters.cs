/*
 * Turns a text into a grid of signed distances, below zero inside the letters and above zero
 * outside. Of draws the letters into a grid of cover with its bottom row first, Measure makes
 * distances of that once, and Distance only reads and blends them. The stored grid is larger than
 * Width and Height by Reach on each side, so the two grids have different indices.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>A line of text as a field of distances, so that it can be painted like any other shape, rims included.</summary>
internal sealed class Letters
{
    /// <summary>
    /// Margin, search radius and largest distance in one, so a rim wider than 12 would find no
    /// edge. A higher value is costly, as the search already covers 25 * 25 pixels.
    /// </summary>
    private const int Reach = 12;

    private readonly float[] _distances;

    public int Width { get; }

    public int Height { get; }

    private Letters(int width, int height, float[] distances) => (Width, Height, _distances) = (width, height, distances);

    /// <param name="gap">Room between the letters for those that will be painted thicker.</param>
    public static Letters Of(string text, int size, int gap)
    {
        var font = UiFont.BuiltIn;
        var width = (int)MathF.Ceiling(text.Sum(letter => font.Advance(letter)) * size) + (gap * (text.Length - 1));
        var cover = new float[width * size];
        var pen = 0f;
        foreach (var letter in text)
        {
            var glyph = font.Draw(letter, size);
            for (var y = 0; y < glyph.Place.Height; y++)
            {
                for (var x = 0; x < glyph.Place.Width; x++)
                {
                    // The baseline lies size * (1 - Ascent) above the bottom: a size of 40 and an
                    // ascent of 0.75 put it on row 10.
                    var (toX, toY) = ((int)(pen + glyph.Place.X) + x, (int)(size - (font.Ascent * size) + glyph.Place.Y) + y);
                    if (toX < 0 || toX >= width || toY < 0 || toY >= size)
                        continue;
                    // Letters are stored with their top first.
                    var alpha = UiFont.Texture.GetPixel((int)glyph.Uv.X + x, (int)(glyph.Uv.Y + glyph.Uv.Height) - 1 - y).A;
                    ref var pixel = ref cover[(toY * width) + toX];
                    // Boxes of neighbours may overlap, so the stronger cover stays and an empty
                    // corner wipes nothing out.
                    pixel = MathF.Max(pixel, alpha);
                }
            }
            pen += (font.Advance(letter) * size) + gap;
        }
        return new Letters(width, size, Measure(cover, width, size));
    }

    /// <summary>The distance of each pixel, and of a margin around, to the nearest edge.</summary>
    private static float[] Measure(float[] cover, int width, int height)
    {
        var (wide, tall) = (width + (Reach * 2), height + (Reach * 2));
        var distances = new float[wide * tall];
        for (var y = 0; y < tall; y++)
        {
            for (var x = 0; x < wide; x++)
            {
                var own = At(x - Reach, y - Reach);
                if (own is > 0 and < 1)
                {
                    // Partial cover tells where the edge crosses the pixel: 0.8 gives -0.3, just
                    // inside.
                    distances[(y * wide) + x] = 0.5f - own;
                    continue;
                }
                var nearest = (float)Reach;
                for (var dy = -Reach; dy <= Reach; dy++)
                {
                    for (var dx = -Reach; dx <= Reach; dx++)
                    {
                        var other = At(x - Reach + dx, y - Reach + dy);
                        if (other is > 0 and < 1 || (other > 0) != (own > 0))
                            nearest = MathF.Min(nearest, MathF.Sqrt((dx * dx) + (dy * dy)) + (other is > 0 and < 1 ? 0.5f - other : 0));
                    }
                }
                distances[(y * wide) + x] = own > 0 ? -nearest : nearest;
            }
        }
        return distances;

        float At(int x, int y) => x < 0 || y < 0 || x >= width || y >= height ? 0 : cover[(y * width) + x];
    }

    public float Distance(Vector2 point)
    {
        var (wide, tall) = (Width + (Reach * 2), Height + (Reach * 2));
        // Pixel middles lie at halves, so the point (0.5, 0.5) lands on cell (12, 12), the first
        // one behind the margin.
        var at = point + new Vector2(Reach - 0.5f);
        var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
        if (x < 0 || y < 0 || x + 1 >= wide || y + 1 >= tall)
            return Reach;
        var part = at - new Vector2(x, y);
        var low = float.Lerp(_distances[(y * wide) + x], _distances[(y * wide) + x + 1], part.X);
        var high = float.Lerp(_distances[((y + 1) * wide) + x], _distances[((y + 1) * wide) + x + 1], part.X);
        return float.Lerp(low, high, part.Y);
    }
}
