using System.Numerics;
using Engine;

namespace Art;

/// <summary>How far a point lies from the edge of a shape, in pixels; below 0 inside.</summary>
public delegate float Shape(Vector2 point);

/// <summary>The colour of a point.</summary>
public delegate Color Paint(Vector2 point);

/// <summary>Draws shapes with smooth edges into a picture. Points count from the lower left corner.</summary>
public sealed class Canvas(int width, int height)
{
    private readonly Vector4[] _pixels = new Vector4[width * height];

    public int Width { get; } = width;

    public int Height { get; } = height;

    /// <summary>Paints a shape; with a softness its edge is blurred over so many pixels.</summary>
    public Canvas Fill(Shape shape, Paint paint, float softness = 0)
    {
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var point = new Vector2(x + 0.5f, y + 0.5f);
                var distance = shape(point);
                var cover = softness > 0 ? Smooth((softness - distance) / (softness * 2)) : Math.Clamp(0.5f - distance, 0, 1);
                if (cover > 0)
                    Put(x, y, paint(point), cover);
            }
        }
        return this;
    }

    public Canvas Fill(Shape shape, Color color, float softness = 0) => Fill(shape, _ => color, softness);

    /// <summary>A line along the inside of a shape's edge.</summary>
    public Canvas Line(Shape shape, float width, Paint paint) => Fill(point => MathF.Max(shape(point), -width - shape(point)), paint);

    public Canvas Line(Shape shape, float width, Color color) => Line(shape, width, _ => color);

    private void Put(int x, int y, Color color, float cover)
    {
        ref var under = ref _pixels[(y * Width) + x];
        var alpha = color.A * cover;
        var whole = alpha + (under.W * (1 - alpha));
        if (whole <= 0)
            return;
        var mixed = ((new Vector3(color.R, color.G, color.B) * alpha) + (new Vector3(under.X, under.Y, under.Z) * under.W * (1 - alpha))) / whole;
        under = new Vector4(mixed, whole);
    }

    private static float Smooth(float part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - (2 * part));
    }

    /// <param name="margin">So far its edges go on beyond it, or they would fade when the picture is stretched.</param>
    public void CopyTo(Texture texture, int left, int bottom, int margin)
    {
        for (var y = -margin; y < Height + margin; y++)
        {
            var row = Math.Clamp(y, 0, Height - 1) * Width;
            for (var x = -margin; x < Width + margin; x++)
                texture.SetPixel(left + x, bottom + y, Color.FromVector(_pixels[row + Math.Clamp(x, 0, Width - 1)]));
        }
    }
}
