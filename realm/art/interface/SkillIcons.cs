using System.Numerics;
using Engine;
using static Art.Shapes;

namespace Art;

/// <summary>What stands on the buttons of the skills, named by the skill's number. Places go from -1 to 1 in both ways.</summary>
public static class SkillIcons
{
    private const int Size = 96;

    private static readonly Color Steel = Color.Hex(0xf4f7ff);
    private static readonly Color Gold = Color.Hex(0xffd978);
    private static readonly Color Fire = Color.Hex(0xffa23c);
    private static readonly Color Ember = Color.Hex(0xfff0a0);
    private static readonly Color Ice = Color.Hex(0xbfeaff);
    private static readonly Color Leaf = Color.Hex(0xa8e06a);
    private static readonly Color Wood = Color.Hex(0xe0a868);

    public static IEnumerable<Sprite> All()
    {
        yield return Icon(100, (Line(-0.3f, -0.8f, -0.75f, -0.55f), Gold), (Line(0.3f, -0.8f, 0.75f, -0.55f), Gold), (Sword(0, 0.95f, 0, -0.8f), Steel));
        yield return Icon(110, (Sword(-0.75f, -0.75f, 0.8f, 0.8f), Steel));
        yield return Icon(111, [(Circle(At(0, 0), 9), Gold), .. Around(3, 90, static (x, y) => (Blade((x * 0.45f) - (y * 0.55f), (y * 0.45f) + (x * 0.55f), (x * 0.75f) + (y * 0.6f), (y * 0.75f) - (x * 0.6f), 0.45f), Steel))]);
        yield return Icon(112, (Arc(0, 0, 0.72f, 20, 160), Steel), (Arc(0, 0, 0.72f, 200, 340), Steel), (Arc(0, 0, 0.36f, 100, 260), Gold), (Arc(0, 0, 0.36f, -80, 80), Gold));
        yield return Icon(113, (Way(0.11f, (-0.75f, 0.6f), (-0.2f, 0.25f), (-0.35f, -0.05f), (0.3f, -0.25f), (0.15f, -0.5f), (0.7f, -0.75f)), Fire), (Sword(0.85f, 0.95f, 0, -0.05f), Steel));
        yield return Icon(114, [.. Around(8, 0, static (x, y) => (Line(x * 0.55f, y * 0.55f, x * 0.85f, y * 0.85f), Gold)), (Sword(0, 0.85f, 0, -0.85f), Steel)]);
        yield return Icon(120, (Star(0, 0, 0.8f), Ember), (Star(0.5f, 0.55f, 0.35f), Steel), (Star(-0.5f, -0.55f, 0.3f), Steel));
        yield return Icon(121, (Blade(-0.1f, -0.15f, 0.75f, 0.75f, 0.7f), Fire), (Circle(At(-0.2f, -0.25f), 21), Fire), (Circle(At(-0.24f, -0.3f), 12), Ember));
        yield return Icon(122, (Bolt(-0.25f, 0), Ember), (Bolt(0.4f, -0.1f), Ice));
        yield return Icon(123, [.. Around(6, 30, static (x, y) => (Both(Line(0, 0, x * 0.8f, y * 0.8f), Both(Line(x * 0.5f, y * 0.5f, (x * 0.7f) - (y * 0.22f), (y * 0.7f) + (x * 0.22f)), Line(x * 0.5f, y * 0.5f, (x * 0.7f) + (y * 0.22f), (y * 0.7f) - (x * 0.22f)))), Ice))]);
        yield return Icon(124, [.. Drop(-0.5f, 0.15f), .. Drop(0, -0.4f), .. Drop(0.5f, 0.1f)]);
        yield return Icon(130, (Arc(-0.35f, 0, 0.8f, -70, 70), Wood), (Line(-0.08f, 0.75f, -0.08f, -0.75f, 0.04f), Steel), (Arrow(-0.75f, 0, 0.8f, 0), Steel));
        yield return Icon(131, (Arrow(-0.6f, -0.5f, -0.45f, 0.75f), Steel), (Arrow(-0.45f, -0.55f, 0.35f, 0.6f), Gold), (Arrow(-0.4f, -0.7f, 0.75f, 0.05f), Steel));
        yield return Icon(132, (Arc(0, -0.1f, 0.6f, 100, 440), Wood), (Arc(0, -0.1f, 0.3f, -60, 200), Wood), (Blade(0.1f, 0.35f, 0.6f, 0.8f, 0.3f), Leaf), (Blade(-0.45f, -0.5f, -0.85f, -0.75f, 0.25f), Leaf));
        yield return Icon(133, (Arrow(-0.4f, 0.8f, -0.6f, -0.3f), Steel), (Arrow(0.15f, 0.7f, -0.05f, -0.7f), Gold), (Arrow(0.7f, 0.8f, 0.5f, -0.3f), Steel));
        yield return Icon(134, (Blade(0, -0.2f, 0.85f, 0.65f, 0.5f), Fire), (Blade(0, -0.2f, -0.85f, 0.65f, 0.5f), Fire), (Blade(0, 0.1f, 0, -0.85f, 0.4f), Ember), (Circle(At(0, 0.3f), 8), Ember));
    }

    private static Sprite Icon(int skill, params IEnumerable<(Shape Shape, Color Color)> pieces)
    {
        var canvas = new Canvas(Size, Size);
        foreach (var (shape, _) in pieces)
            canvas.Fill(Moved(shape, new Vector2(0, -2)), Color.Hex(0x0d1024, 0.6f), 3);
        foreach (var (shape, color) in pieces)
            canvas.Fill(shape, UpAndDown(color.Darker(0.2f), color, Size));
        return new Sprite($"skill{skill}", canvas);
    }

    private static Vector2 At(float x, float y) => new((Size / 2f) + (x * Size * 0.42f), (Size / 2f) + (y * Size * 0.42f));

    private static IEnumerable<T> Around<T>(int count, float firstDegrees, Func<float, float, T> piece)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((firstDegrees * MathF.PI / 180) + (i * MathF.Tau / count));
            yield return piece(cos, sin);
        }
    }

    private static Shape Line(float x, float y, float toX, float toY, float width = 0.1f) => Stroke(At(x, y), At(toX, toY), width * Size * 0.84f);

    private static Shape Way(float width, params (float X, float Y)[] points) =>
        points.Zip(points.Skip(1), (from, to) => Line(from.X, from.Y, to.X, to.Y, width)).Aggregate(Both);

    private static Shape Arc(float x, float y, float radius, float fromDegrees, float toDegrees)
    {
        const float StepDegrees = 15;
        var steps = (int)((toDegrees - fromDegrees) / StepDegrees);
        return Way(0.1f, [.. Enumerable.Range(0, steps + 1).Select(i => MathF.SinCos((fromDegrees + (i * StepDegrees)) * MathF.PI / 180)).Select(turn => (x + (turn.Cos * radius), y + (turn.Sin * radius)))]);
    }

    /// <summary>Broad near its beginning, with a point at each end.</summary>
    private static Shape Blade(float x, float y, float toX, float toY, float width)
    {
        var (from, to) = (At(x, y), At(toX, toY));
        var aside = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X)) * width * Size * 0.21f;
        var broad = Vector2.Lerp(from, to, 0.25f);
        return Polygon(from, broad - aside, to, broad + aside);
    }

    private static Shape Sword(float x, float y, float toX, float toY)
    {
        var way = Vector2.Normalize(new Vector2(toX - x, toY - y));
        var hilt = new Vector2(x, y) + (way * 0.35f);
        return Both(
            Blade(hilt.X, hilt.Y, toX, toY, 0.5f),
            Both(Line(x, y, hilt.X, hilt.Y), Line(hilt.X - (way.Y * 0.28f), hilt.Y + (way.X * 0.28f), hilt.X + (way.Y * 0.28f), hilt.Y - (way.X * 0.28f))));
    }

    private static Shape Arrow(float x, float y, float toX, float toY)
    {
        var way = Vector2.Normalize(new Vector2(toX - x, toY - y));
        var neck = new Vector2(toX, toY) - (way * 0.35f);
        return Both(Line(x, y, neck.X, neck.Y, 0.07f), Blade(neck.X, neck.Y, toX, toY, 0.5f));
    }

    private static Shape Star(float x, float y, float radius) => Both(
        Both(Blade(x, y, x + radius, y, radius * 0.4f), Blade(x, y, x - radius, y, radius * 0.4f)),
        Both(Blade(x, y, x, y + radius, radius * 0.4f), Blade(x, y, x, y - radius, radius * 0.4f)));

    private static Shape Bolt(float x, float y) => Both(Blade(x - 0.12f, y - 0.1f, x + 0.2f, y + 0.85f, 0.35f), Blade(x + 0.12f, y + 0.1f, x - 0.2f, y - 0.8f, 0.35f));

    private static (Shape, Color)[] Drop(float x, float y) =>
        [(Both(Blade(x, y - 0.1f, x + 0.2f, y + 0.65f, 0.5f), Circle(At(x, y - 0.1f), 11)), Fire), (Circle(At(x, y - 0.12f), 6), Ember)];
}
