/*
 * Draws the skill icons, each from a list of shapes with a colour apiece. All makes them one by
 * one while the caller enumerates, and runs the drawing again on a second pass. Small details are
 * listed after the larger areas they lie on, so the order of the pieces matters.
 */
using System.Numerics;
using Engine;
using static Art.Icons;
using static Art.Shapes;

namespace Art;

/// <summary>What stands on the buttons of the skills, named by the skill's number. See <see cref="Icons"/> for what they are made of.</summary>
public static class SkillIcons
{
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
        // The ends of each blade are set off to opposite sides of its direction, which makes the
        // three whirl: for x = 0 and y = 1 it runs from (-0.55, 0.45) to (0.6, 0.75).
        yield return Icon(111, [(Circle(At(0, 0), 9), Gold), .. Around(3, 90, static (x, y) => (Blade((x * 0.45f) - (y * 0.55f), (y * 0.45f) + (x * 0.55f), (x * 0.75f) + (y * 0.6f), (y * 0.75f) - (x * 0.6f), 0.45f), Steel))]);
        // The gaps of the outer ring lie around 0 and 180 degrees, those of the inner ring around
        // 90 and 270.
        yield return Icon(112, (Arc(0, 0, 0.72f, 20, 160), Steel), (Arc(0, 0, 0.72f, 200, 340), Steel), (Arc(0, 0, 0.36f, 100, 260), Gold), (Arc(0, 0, 0.36f, -80, 80), Gold));
        yield return Icon(113, (Way(0.11f, (-0.75f, 0.6f), (-0.2f, 0.25f), (-0.35f, -0.05f), (0.3f, -0.25f), (0.15f, -0.5f), (0.7f, -0.75f)), Fire), (Sword(0.85f, 0.95f, 0, -0.05f), Steel));
        yield return Icon(114, [.. Around(8, 0, static (x, y) => (Line(x * 0.55f, y * 0.55f, x * 0.85f, y * 0.85f), Gold)), (Sword(0, 0.85f, 0, -0.85f), Steel)]);
        yield return Icon(120, (Star(0, 0, 0.8f), Ember), (Star(0.5f, 0.55f, 0.35f), Steel), (Star(-0.5f, -0.55f, 0.3f), Steel));
        yield return Icon(121, (Blade(-0.1f, -0.15f, 0.75f, 0.75f, 0.7f), Fire), (Circle(At(-0.2f, -0.25f), 21), Fire), (Circle(At(-0.24f, -0.3f), 12), Ember));
        yield return Icon(122, (Bolt(-0.25f, 0), Ember), (Bolt(0.4f, -0.1f), Ice));
        // An arm and its two twigs are joined into one shape. For x = 1 and y = 0 the twigs go
        // from (0.5, 0) to (0.7, 0.22) and (0.7, -0.22).
        yield return Icon(123, [.. Around(6, 30, static (x, y) => (Both(Line(0, 0, x * 0.8f, y * 0.8f), Both(Line(x * 0.5f, y * 0.5f, (x * 0.7f) - (y * 0.22f), (y * 0.7f) + (x * 0.22f)), Line(x * 0.5f, y * 0.5f, (x * 0.7f) + (y * 0.22f), (y * 0.7f) - (x * 0.22f)))), Ice))]);
        yield return Icon(124, [.. Drop(-0.5f, 0.15f), .. Drop(0, -0.4f), .. Drop(0.5f, 0.1f)]);
        yield return Icon(130, (Arc(-0.35f, 0, 0.8f, -70, 70), Wood), (Line(-0.08f, 0.75f, -0.08f, -0.75f, 0.04f), Steel), (Arrow(-0.75f, 0, 0.8f, 0), Steel));
        yield return Icon(131, (Arrow(-0.6f, -0.5f, -0.45f, 0.75f), Steel), (Arrow(-0.45f, -0.55f, 0.35f, 0.6f), Gold), (Arrow(-0.4f, -0.7f, 0.75f, 0.05f), Steel));
        // The end goes past 360 so that the arc runs on through zero: 340 degrees, open only
        // between 80 and 100.
        yield return Icon(132, (Arc(0, -0.1f, 0.6f, 100, 440), Wood), (Arc(0, -0.1f, 0.3f, -60, 200), Wood), (Blade(0.1f, 0.35f, 0.6f, 0.8f, 0.3f), Leaf), (Blade(-0.45f, -0.5f, -0.85f, -0.75f, 0.25f), Leaf));
        yield return Icon(133, (Arrow(-0.4f, 0.8f, -0.6f, -0.3f), Steel), (Arrow(0.15f, 0.7f, -0.05f, -0.7f), Gold), (Arrow(0.7f, 0.8f, 0.5f, -0.3f), Steel));
        yield return Icon(134, (Blade(0, -0.2f, 0.85f, 0.65f, 0.5f), Fire), (Blade(0, -0.2f, -0.85f, 0.65f, 0.5f), Fire), (Blade(0, 0.1f, 0, -0.85f, 0.4f), Ember), (Circle(At(0, 0.3f), 8), Ember));
    }

    /// <summary>
    /// The class name is needed in the call, since plain Icon would mean this method and not the
    /// imported one.
    /// </summary>
    private static Sprite Icon(int skill, params IEnumerable<(Shape Shape, Color Color)> pieces) => Icons.Icon($"skill{skill}", pieces);

    /// <summary>
    /// Flame and round belly become one shape of one colour; the ember follows as a piece of its
    /// own, to lie on top.
    /// </summary>
    private static (Shape, Color)[] Drop(float x, float y) =>
        [(Both(Blade(x, y - 0.1f, x + 0.2f, y + 0.65f, 0.5f), Circle(At(x, y - 0.1f), 11)), Fire), (Circle(At(x, y - 0.12f), 6), Ember)];
}
