using System.Numerics;

namespace Engine;

/// <summary>A colour as artists write it: gamma space, parts from 0 to 1.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>A colour from 0xRRGGBB.</summary>
    public static Color Hex(uint rgb, float alpha = 1) =>
        new(((rgb >> 16) & 255) / 255f, ((rgb >> 8) & 255) / 255f, (rgb & 255) / 255f, alpha);

    public readonly Vector4 Vector => new(R, G, B, A);

    public static Color Lerp(Color from, Color to, float part) =>
        FromVector(Vector4.Lerp(from.Vector, to.Vector, Math.Clamp(part, 0, 1)));

    public static Color FromVector(Vector4 parts) => new(parts.X, parts.Y, parts.Z, parts.W);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
}

/// <summary>A rectangle by its lower left corner and size.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public readonly float Right => X + Width;
    public readonly float Top => Y + Height;
    public readonly Vector2 Center => new(X + (Width / 2), Y + (Height / 2));

    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>The rectangle around both. One without any size is none.</summary>
    internal readonly Rect With(Rect other)
    {
        if (other is { Width: 0, Height: 0 })
            return this;
        if (this is { Width: 0, Height: 0 })
            return other;
        var (x, y) = (MathF.Min(X, other.X), MathF.Min(Y, other.Y));
        return new Rect(x, y, MathF.Max(Right, other.Right) - x, MathF.Max(Top, other.Top) - y);
    }

    /// <summary>The rectangle along the axes that holds this one after the move.</summary>
    internal readonly Rect Moved(in Matrix4x4 matrix)
    {
        var box = new Bounds(new Vector3(Center, 0), new Vector3(Width, Height, 0)).Moved(matrix);
        return new Rect(box.Min.X, box.Min.Y, box.Size.X, box.Size.Y);
    }
}

/// <summary>A box along the axes, by its middle and full size.</summary>
public record struct Bounds(Vector3 Center, Vector3 Size)
{
    public readonly Vector3 Min => Center - (Size / 2);
    public readonly Vector3 Max => Center + (Size / 2);

    public static Bounds Between(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    /// <summary>False for a place that a division by zero has made.</summary>
    public readonly bool IsFinite => float.IsFinite(Vector3.Dot(Vector3.Abs(Center) + Vector3.Abs(Size), Vector3.One));

    public readonly Bounds With(Bounds other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box along the axes that holds this one after the move.</summary>
    public readonly Bounds Moved(in Matrix4x4 matrix)
    {
        var half = Size / 2;
        var extent = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + (Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y)
            + (Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z);
        return new Bounds(Vector3.Transform(Center, matrix), extent * 2);
    }
}

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + (Direction * distance);
}
