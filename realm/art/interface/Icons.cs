/*
 * Turns lists of coloured shapes into square icon sprites and offers the shapes to build them
 * from. The shape methods take places from -1 to 1, which At turns into pixels, and return
 * distance functions; nothing is drawn until Icon fills them into a canvas. The larger shapes are
 * joined from Line and Blade.
 */
using System.Numerics;
using Engine;
using static Art.Shapes;

namespace Art;

/// <summary>What small pictures are made of: pieces one over the other, above their own shadow. Places go from -1 to 1 in both ways.</summary>
public static class Icons
{
    private const int Size = 96;

    /// <summary>
    /// The pieces are walked twice, so a lazy sequence is evaluated twice and must give the same
    /// shapes again. Laying down all shadows first keeps the shadow of one piece from darkening
    /// another.
    /// </summary>
    public static Sprite Icon(string name, params IEnumerable<(Shape Shape, Color Color)> pieces)
    {
        var canvas = new Canvas(Size, Size);
        foreach (var (shape, _) in pieces)
            canvas.Fill(Moved(shape, new Vector2(0, -2)), Color.Hex(0x0d1024, 0.6f), 3);
        foreach (var (shape, color) in pieces)
            canvas.Fill(shape, UpAndDown(color.Darker(0.2f), color, Size));
        return new Sprite(name, canvas);
    }

    /// <summary>
    /// One unit is 96 * 0.42 = 40.32 pixels, so -1 to 1 covers 7.68 to 88.32 and leaves a border
    /// for strokes and shadows.
    /// </summary>
    public static Vector2 At(float x, float y) => new((Size / 2f) + (x * Size * 0.42f), (Size / 2f) + (y * Size * 0.42f));

    /// <summary>
    /// Goes counterclockwise and passes cosine before sine: 4 pieces from 90 degrees get (0, 1),
    /// (-1, 0), (0, -1) and (1, 0).
    /// </summary>
    public static IEnumerable<T> Around<T>(int count, float firstDegrees, Func<float, float, T> piece)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((firstDegrees * MathF.PI / 180) + (i * MathF.Tau / count));
            yield return piece(cos, sin);
        }
    }

    public static Shape Line(float x, float y, float toX, float toY, float width = 0.1f) => Stroke(At(x, y), At(toX, toY), width * Size * 0.84f);

    /// <summary>
    /// Needs at least two points, because Aggregate without a seed throws when there is no segment.
    /// </summary>
    public static Shape Way(float width, params (float X, float Y)[] points) =>
        points.Zip(points.Skip(1), (from, to) => Line(from.X, from.Y, to.X, to.Y, width)).Aggregate(Both);

    /// <summary>
    /// Whole steps only: a sweep of 100 degrees has 6 and ends at 90. The sweep must be at least 15
    /// degrees, or Way gets a single point.
    /// </summary>
    public static Shape Arc(float x, float y, float radius, float fromDegrees, float toDegrees)
    {
        const float StepDegrees = 15;
        var steps = (int)((toDegrees - fromDegrees) / StepDegrees);
        return Way(0.1f, [.. Enumerable.Range(0, steps + 1).Select(i => MathF.SinCos((fromDegrees + (i * StepDegrees)) * MathF.PI / 180)).Select(turn => (x + (turn.Cos * radius), y + (turn.Sin * radius)))]);
    }

    /// <summary>Broad near its beginning, with a point at each end.</summary>
    public static Shape Blade(float x, float y, float toX, float toY, float width)
    {
        // The ends must differ, or the normalized vector is not a number. A width of 0.5 puts the
        // broad corners 0.5 * 96 * 0.21 = 10.08 pixels to each side, a quarter of the way along.
        var (from, to) = (At(x, y), At(toX, toY));
        var aside = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X)) * width * Size * 0.21f;
        var broad = Vector2.Lerp(from, to, 0.25f);
        return Polygon(from, broad - aside, to, broad + aside);
    }

    /// <summary>
    /// The first point is the end of the grip. The hilt lies 0.35 further on, so the sword must be
    /// longer than that for its blade to point forwards.
    /// </summary>
    public static Shape Sword(float x, float y, float toX, float toY)
    {
        var way = Vector2.Normalize(new Vector2(toX - x, toY - y));
        var hilt = new Vector2(x, y) + (way * 0.35f);
        return Both(
            Blade(hilt.X, hilt.Y, toX, toY, 0.5f),
            Both(Line(x, y, hilt.X, hilt.Y), Line(hilt.X - (way.Y * 0.28f), hilt.Y + (way.X * 0.28f), hilt.X + (way.Y * 0.28f), hilt.Y - (way.X * 0.28f))));
    }

    public static Shape Arrow(float x, float y, float toX, float toY)
    {
        var way = Vector2.Normalize(new Vector2(toX - x, toY - y));
        var neck = new Vector2(toX, toY) - (way * 0.35f);
        return Both(Line(x, y, neck.X, neck.Y, 0.07f), Blade(neck.X, neck.Y, toX, toY, 0.5f));
    }

    public static Shape Star(float x, float y, float radius) => Both(
        Both(Blade(x, y, x + radius, y, radius * 0.4f), Blade(x, y, x - radius, y, radius * 0.4f)),
        Both(Blade(x, y, x, y + radius, radius * 0.4f), Blade(x, y, x, y - radius, radius * 0.4f)));

    /// <summary>
    /// The two blades start a little past each other's beginning and overlap around the given
    /// point, which makes the kink.
    /// </summary>
    public static Shape Bolt(float x, float y) => Both(Blade(x - 0.12f, y - 0.1f, x + 0.2f, y + 0.85f, 0.35f), Blade(x + 0.12f, y + 0.1f, x - 0.2f, y - 0.8f, 0.35f));
}
