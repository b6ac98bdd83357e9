/*
 * Turns sprites and textures into quads that fill a widget's rectangle. The setters pass new
 * values through Change; Fill works out which part of the picture to show, its size in units and
 * its borders. It hands these to FillWith, which applies the flip first and then chooses by Kind
 * between one quad, slices, tiles or a partial fill. The fill helpers cut texture coordinates in
 * the same proportions as the rectangle, so a flipped part, whose width or height is negative,
 * needs no case of its own there.
 */
using System.Numerics;

namespace Engine;

public enum UiSpriteKind
{
    Simple,

    /// <summary>The borders keep their size, the middle stretches.</summary>
    Sliced,

    Tiled,

    /// <summary>Shows <see cref="UiPicture.FillAmount"/> of itself.</summary>
    Filled,

    /// <summary>Sliced without its middle.</summary>
    Advanced,
}

public enum UiFillDirection
{
    Horizontal,
    Vertical,
    /// <summary>
    /// Turns about the lower left corner, clockwise from straight up to the right.
    /// </summary>
    Radial90,
    /// <summary>
    /// Turns about the middle of the lower edge, from the left over the top to the right.
    /// </summary>
    Radial180,
    /// <summary>
    /// Turns about the centre, clockwise from the top.
    /// </summary>
    Radial360,
}

public enum UiFlip
{
    None,
    Horizontal,
    Vertical,
    Both,
}

/// <summary>What sprites and textures share: the ways to put a picture into a rectangle.</summary>
[Scripted]
public abstract class UiPicture : UiWidget
{
    private UiSpriteKind _kind;
    private UiFillDirection _fillDirection = UiFillDirection.Radial360;
    private UiFlip _flip;
    private float _fillAmount = 1;
    private bool _invert;

    public UiSpriteKind Kind
    {
        get => _kind;
        set => Change(ref _kind, value);
    }

    public float FillAmount
    {
        get => _fillAmount;
        // FillPart takes 0 as nothing and 1 as the whole rectangle.
        set => Change(ref _fillAmount, Math.Clamp(value, 0, 1));
    }

    public UiFillDirection FillDirection
    {
        get => _fillDirection;
        set => Change(ref _fillDirection, value);
    }

    /// <summary>Fills from the other end.</summary>
    public bool FillInverted
    {
        get => _invert;
        set => Change(ref _invert, value);
    }

    public UiFlip Flip
    {
        get => _flip;
        set => Change(ref _flip, value);
    }

    /// <summary>Puts the part <paramref name="uv"/> of the picture, of that size in units, into the widget's rectangle.</summary>
    private protected void FillWith(UiGeometry geometry, Rect uv, Vector2 size, Vector4 border)
    {
        if (Flip is UiFlip.Horizontal or UiFlip.Both)
        {
            // A negative width runs the picture backwards: X 0.25 with width 0.5 becomes X 0.75
            // with width -0.5. The left and right borders swap too, because FillSliced measures
            // them from the widget's sides.
            uv = new Rect(uv.Right, uv.Y, -uv.Width, uv.Height);
            border = new Vector4(border.Z, border.Y, border.X, border.W);
        }
        if (Flip is UiFlip.Vertical or UiFlip.Both)
        {
            uv = new Rect(uv.X, uv.Top, uv.Width, -uv.Height);
            border = new Vector4(border.X, border.W, border.Z, border.Y);
        }
        var place = LocalRect;
        var color = Vertex.Pack(Color);
        switch (Kind)
        {
            // Without borders, both sliced kinds end at the single quad below, so Advanced then
            // shows its middle as well.
            case UiSpriteKind.Sliced when border != Vector4.Zero:
            case UiSpriteKind.Advanced when border != Vector4.Zero:
                FillSliced(geometry, place, uv, size, border, color);
                break;
            case UiSpriteKind.Tiled:
                FillTiled(geometry, place, uv, size, color);
                break;
            case UiSpriteKind.Filled:
                FillPart(geometry, place, uv, color);
                break;
            default:
                geometry.Quad(place, uv, color);
                break;
        }
    }

    /// <param name="border">Left, bottom, right, top, in units.</param>
    private void FillSliced(UiGeometry geometry, Rect place, Rect uv, Vector2 size, Vector4 border, uint color)
    {
        // Borders that don't fit shrink together.
        var shrink = MathF.Min(1, MathF.Min(place.Width / MathF.Max(border.X + border.Z, 1), place.Height / MathF.Max(border.Y + border.W, 1)));
        // In a rectangle 30 wide, borders of 20 and 20 shrink by 0.75: the edges lie at 0, 15, 15
        // and 30, and the middle column, having no width, is skipped below.
        Span<float> x = [place.X, place.X + (border.X * shrink), place.Right - (border.Z * shrink), place.Right];
        Span<float> y = [place.Y, place.Y + (border.Y * shrink), place.Top - (border.W * shrink), place.Top];
        // Cut by the full borders, not the shrunk ones, so a border that had to shrink still shows
        // its whole picture, only smaller.
        Span<float> u = [uv.X, uv.X + (uv.Width * border.X / size.X), uv.Right - (uv.Width * border.Z / size.X), uv.Right];
        Span<float> v = [uv.Y, uv.Y + (uv.Height * border.Y / size.Y), uv.Top - (uv.Height * border.W / size.Y), uv.Top];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var isMiddle = row == 1 && column == 1;
                if (x[column + 1] <= x[column] || y[row + 1] <= y[row] || (isMiddle && Kind == UiSpriteKind.Advanced))
                    continue;
                geometry.Quad(
                    new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                    new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]),
                    color);
            }
        }
    }

    private static void FillTiled(UiGeometry geometry, Rect place, Rect uv, Vector2 size, uint color)
    {
        const int MostTiles = 4096;
        // At least 2 units, so that the loops below advance even for a picture without size.
        var step = Vector2.Max(size, new Vector2(2));
        // Beyond the limit nothing is drawn at all. 1440 × 720 units take 90 × 45 = 4050 tiles of
        // 16 units and pass; tiles of 15 units would make 4608.
        if (place.Width / step.X * (place.Height / step.Y) > MostTiles)
            return;
        for (var y = place.Y; y < place.Top; y += step.Y)
        {
            for (var x = place.X; x < place.Right; x += step.X)
            {
                // The last tile of a row or column is cut, and its part of the picture with it:
                // 100 units in steps of 40 give 40, 40 and 20, the last showing half the picture's
                // width.
                var (width, height) = (MathF.Min(step.X, place.Right - x), MathF.Min(step.Y, place.Top - y));
                geometry.Quad(new Rect(x, y, width, height), new Rect(uv.X, uv.Y, uv.Width * width / step.X, uv.Height * height / step.Y), color);
            }
        }
    }

    private void FillPart(UiGeometry geometry, Rect place, Rect uv, uint color)
    {
        var part = FillAmount;
        if (part <= 0)
            return;
        if (FillDirection == UiFillDirection.Horizontal || FillDirection == UiFillDirection.Vertical || part >= 1)
        {
            var (across, up) = FillDirection == UiFillDirection.Horizontal ? (part, 1f) : FillDirection == UiFillDirection.Vertical ? (1f, part) : (1f, 1f);
            // Inverted, the quad sits at the far end: a quarter of 200 units starts at 150, and
            // its picture at 0.75.
            var shift = FillInverted ? new Vector2(1 - across, 1 - up) : Vector2.Zero;
            geometry.Quad(
                new Rect(place.X + (shift.X * place.Width), place.Y + (shift.Y * place.Height), place.Width * across, place.Height * up),
                new Rect(uv.X + (shift.X * uv.Width), uv.Y + (shift.Y * uv.Height), uv.Width * across, uv.Height * up),
                color);
            return;
        }

        // A fan about the middle (or a corner, or the lower edge), whose end runs along the border of the rectangle.
        var (center, sweep, start) = FillDirection switch
        {
            UiFillDirection.Radial90 => (Vector2.Zero, 90f, 90f),
            UiFillDirection.Radial180 => (new Vector2(0.5f, 0), 180f, 180f),
            _ => (new Vector2(0.5f, 0.5f), 360f, 90f),
        };
        // Steps of at most 15 degrees, so that none passes two corners: 0.3 of 180 degrees is 54,
        // which makes 4 steps of 13.5.
        var steps = (int)MathF.Ceiling(sweep * part / 15);
        for (var i = 0; i < steps; i++)
        {
            var from = OnBorder(center, Angle(i));
            var to = OnBorder(center, Angle(i + 1));
            // A step may lead round a corner of the rectangle.
            var corner = new Vector2(IsAtEnd(from.X) ? from.X : to.X, IsAtEnd(from.Y) ? from.Y : to.Y);
            // From (0.9, 1) to (1, 0.9) the corner is (1, 1). When both points lie on one edge, it
            // coincides with one of them and the quad shrinks to a triangle.
            geometry.Quad(Place(center), Place(from), Place(corner), Place(to), Uv(center), Uv(from), Uv(corner), Uv(to), color, color);
        }

        // The tolerance takes up the rounding in OnBorder.
        static bool IsAtEnd(float at) => at is < 1e-4f or > 1 - 1e-4f;

        float Angle(int step)
        {
            var turned = sweep * part * step / steps;
            // Inverted, it starts at the other end and runs back: half of Radial90 covers 0 to 45
            // degrees instead of 90 to 45.
            return start - (FillInverted ? sweep - turned : turned);
        }

        Vector2 Place(Vector2 at) => new(place.X + (at.X * place.Width), place.Y + (at.Y * place.Height));

        Vector2 Uv(Vector2 at) => new(uv.X + (at.X * uv.Width), uv.Y + (at.Y * uv.Height));
    }

    /// <summary>
    /// Follows a ray from the centre to the nearer of the two edges it heads for, in a square from
    /// 0 to 1. From (0.5, 0.5) at 75 degrees it meets the upper edge at about (0.63, 1). Place then
    /// stretches the square, so 45 degrees from the centre hits the corner in a rectangle of any
    /// shape.
    /// </summary>
    private static Vector2 OnBorder(Vector2 center, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var reach = float.MaxValue;
        // A ray along an edge must not be measured against it: from the corner (0, 0) straight up,
        // a cosine rounded to just below 0 would give a reach of 0 and collapse the fan.
        if (MathF.Abs(cos) > 1e-5f)
            reach = MathF.Min(reach, ((cos > 0 ? 1 : 0) - center.X) / cos);
        if (MathF.Abs(sin) > 1e-5f)
            reach = MathF.Min(reach, ((sin > 0 ? 1 : 0) - center.Y) / sin);
        return center + (new Vector2(cos, sin) * reach);
    }
}

/// <summary>Shows one sprite of an atlas. An unknown name shows nothing.</summary>
[Scripted]
public sealed class UiSprite : UiPicture
{
    private UiAtlas? _atlas;
    private string? _sprite;

    public UiAtlas? Atlas
    {
        get => _atlas;
        set => Change(ref _atlas, value);
    }

    public string? Sprite
    {
        get => _sprite;
        set => Change(ref _sprite, value);
    }

    public UiSpriteData? Data => _atlas.Exists() ? _atlas.Find(_sprite) : null;

    /// <summary>
    /// Doesn't depend on the name: with an unknown one Fill adds no quads, and the panel gives the
    /// widget no drawing of its own.
    /// </summary>
    internal override Texture? Picture => _atlas.Exists() ? _atlas.Texture : null;

    public override void MakePixelPerfect()
    {
        if (Data is { } data)
            SetSize(data.Width, data.Height);
    }

    protected override void Fill(UiGeometry geometry)
    {
        if (Data is not { } data)
            return;
        // Data is only found in an atlas that exists, so the atlas can be used here. Dividing by
        // the texture's size turns pixels into shares: X 128 of 512 becomes 0.25.
        var (width, height) = ((float)_atlas!.Texture.Width, (float)_atlas.Texture.Height);
        FillWith(
            geometry,
            new Rect(data.Place.X / width, data.Place.Y / height, data.Place.Width / width, data.Place.Height / height),
            new Vector2(data.Width, data.Height),
            new Vector4(data.Left, data.Bottom, data.Right, data.Top));
    }
}

/// <summary>Shows a texture of its own, or a part of it.</summary>
[Scripted]
public sealed class UiTexture : UiPicture
{
    private Texture? _texture;
    private Rect _uv = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => _texture;
        set => Change(ref _texture, value);
    }

    public Rect Uv
    {
        get => _uv;
        set => Change(ref _uv, value);
    }

    internal override Texture? Picture => _texture.Exists() ? _texture : null;

    public override void MakePixelPerfect()
    {
        if (_texture.Exists())
            SetSize(_texture.Width, _texture.Height);
    }

    protected override void Fill(UiGeometry geometry)
    {
        // A material alone is enough to draw; the size then counts as 1 × 1, which FillTiled
        // raises to 2. There are no borders, so the sliced kinds give a plain quad.
        if (_texture.Exists() || Material != null)
            FillWith(geometry, _uv, _texture.Exists() ? new Vector2(_texture.Width, _texture.Height) : Vector2.One, default);
    }
}
