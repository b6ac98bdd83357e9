/*
 * Draws the item icons from coloured shapes and names each by its item number, with loops where
 * several items share a drawing. All yields them one at a time as the caller asks. The helpers at
 * the end supply either a single shape, such as Oval or Fang, or a group of coloured pieces, such
 * as Heart or Wings, which All puts in among the others. Pieces that lie behind come first in a
 * list, and eyes and glints come last.
 */
using System.Numerics;
using Engine;
using static Art.Icons;
using static Art.Shapes;

namespace Art;

/// <summary>How things look in the hero's window, named by their numbers in the table of items. See <see cref="Icons"/> for what they are made of.</summary>
public static class ThingIcons
{
    private static readonly Color Ink = Color.Hex(0x2a2238);
    private static readonly Color White = Color.Hex(0xffffff);
    private static readonly Color Steel = Color.Hex(0xdfe8f8);
    private static readonly Color Iron = Color.Hex(0x9aa2b4);
    private static readonly Color Gold = Color.Hex(0xffcf5a);
    private static readonly Color Wood = Color.Hex(0xb87a44);
    private static readonly Color OldWood = Color.Hex(0x8a6a50);
    private static readonly Color Red = Color.Hex(0xe8483c);
    private static readonly Color Fox = Color.Hex(0xf08030);
    private static readonly Color Chestnut = Color.Hex(0xa8623a);
    private static readonly Color Mane = Color.Hex(0x4a2c22);
    private static readonly Color Leaf = Color.Hex(0x7cc850);
    private static readonly Color Drake = Color.Hex(0x8aa4b8);
    private static readonly Color Sky = Color.Hex(0x78c8f8);
    private static readonly Color Blue = Color.Hex(0x4878d8);
    private static readonly Color Violet = Color.Hex(0x9a68d8);
    private static readonly Color Ivory = Color.Hex(0xfff0d0);

    public static IEnumerable<Sprite> All()
    {
        // Each coin is two ovals, the darker one about 0.17 lower, so that its lower part shows as
        // the thickness of the coin.
        yield return Icon("item1",
            (Oval(-0.3f, -0.45f, 0.5f, 0.32f), Gold.Darker(0.25f)), (Oval(-0.3f, -0.28f, 0.5f, 0.32f), Gold), (Oval(0.3f, 0.1f, 0.5f, 0.32f), Gold.Darker(0.25f)),
            (Oval(0.3f, 0.28f, 0.5f, 0.32f), Gold));

        // The number ends the item's name, so one pass draws the sword, the staff and the bow of
        // one grade: 0 gives item101011000, item102011000 and item103011000.
        foreach (var (id, metal, wood) in new[] { (0, Iron, OldWood), (1, Steel, Gold) })
        {
            // The first line covers the lower end of the sword as a grip. The second crosses it at
            // (-0.55, -0.55), just where the grip ends.
            yield return Icon($"item10101100{id}",
                (Sword(-0.8f, -0.8f, 0.85f, 0.85f), metal), (Line(-0.8f, -0.8f, -0.55f, -0.55f, 0.14f), wood), (Line(-0.75f, -0.35f, -0.35f, -0.75f, 0.12f), wood));
            // Staff and bow choose their wood by the number, because the second grade has gold in
            // the tuple, which is meant for the grip of the sword.
            yield return Icon($"item10201100{id}",
                (Line(-0.75f, -0.85f, 0.45f, 0.45f, 0.13f), id == 0 ? OldWood : Wood), (Circle(At(0.58f, 0.58f), 13), id == 0 ? Iron : Violet),
                (Circle(At(0.52f, 0.66f), 4), White));
            yield return Icon($"item10301100{id}",
                (Line(-0.4f, 0.85f, -0.4f, -0.85f, 0.04f), White), (Arc(-0.55f, 0, 0.9f, -75, 75), id == 0 ? OldWood : Wood), (Arrow(-0.75f, 0, 0.9f, 0), metal));
        }
        // Both ends of a blade are multiples of the same x and y, so it points straight away from
        // the middle. The heart follows, to cover the inner ends.
        yield return Icon("item101011003", [.. Around(8, 22, static (x, y) => (Blade(x * 0.4f, y * 0.4f, x * 0.95f, y * 0.95f, 0.35f), OldWood)), .. Heart(Red)]);
        // Numbers in pairs share a colour, so 6301 and 6302 look the same. The darker sleeves come
        // before the body, which hides where they begin.
        foreach (var (id, color) in new[] { (6301, Blue), (6302, Blue), (6303, Violet), (6304, Violet), (6305, Leaf), (6306, Leaf) })
            yield return Icon($"item{id}",
                (Line(-0.35f, 0.5f, -0.75f, 0.05f, 0.3f), color.Darker(0.15f)), (Line(0.35f, 0.5f, 0.75f, 0.05f, 0.3f), color.Darker(0.15f)),
                (Area((-0.5f, -0.8f), (0.5f, -0.8f), (0.4f, 0.7f), (-0.4f, 0.7f)), color), (Line(-0.42f, -0.15f, 0.42f, -0.15f, 0.12f), OldWood));

        // Each glint sits 0.1 to the left and 0.12 above the middle of its berry; move the two
        // together.
        yield return Icon("item5001",
            (Blade(0, 0.3f, 0.7f, 0.85f, 0.7f), Leaf), (Circle(At(-0.4f, 0.05f), 17), Red), (Circle(At(0.4f, 0), 17), Red), (Circle(At(0, -0.48f), 17), Red),
            (Circle(At(-0.5f, 0.17f), 4), White), (Circle(At(0.3f, 0.12f), 4), White), (Circle(At(-0.1f, -0.36f), 4), White));
        yield return Icon("item5002", (Fang(), Ivory), (Line(-0.7f, 0.45f, -0.15f, 0.85f, 0.2f), OldWood));
        yield return Icon("item5003",
            (Leaflet(0.15f, 0.1f), Color.Hex(0x8fd8c0)), (Line(-0.8f, -0.85f, 0.5f, 0.45f, 0.05f), White), (Circle(At(-0.45f, 0.55f), 11), Ivory),
            (Circle(At(-0.36f, 0.6f), 8), Color.Hex(0x5c78a8)));

        // The mane comes first so that neck and head cover its inner side. The eye needs its dark
        // circle before the small white one.
        yield return Icon("item6001",
            (Way(0.2f, (0.3f, 0.75f), (0.68f, 0.3f), (0.82f, -0.8f)), Mane), (Area((-0.15f, -0.9f), (0.8f, -0.9f), (0.55f, 0.5f), (0.05f, 0.45f)), Chestnut),
            (Line(0.2f, 0.4f, -0.55f, -0.05f, 0.42f), Chestnut), (Blade(0.25f, 0.55f, 0.3f, 1, 0.4f), Chestnut), (Circle(At(0.02f, 0.34f), 5), Ink),
            (Circle(At(0, 0.38f), 1.8f), White), (Circle(At(-0.66f, -0.05f), 3), Ink));
        yield return Icon("item6002",
            (Oval(0, -0.12f, 0.95f, 0.42f), Blue), (Oval(0, 0.02f, 0.95f, 0.42f), Sky), (Oval(0, 0.06f, 0.55f, 0.22f), White),
            (Line(-0.5f, -0.7f, -0.2f, -0.7f, 0.07f), White), (Line(0.1f, -0.82f, 0.5f, -0.82f, 0.07f), White));
        yield return Icon("item6003",
            (Blade(0.3f, 0.4f, 0.95f, 0.9f, 0.4f), Ivory), (Blade(0.1f, 0.5f, 0.45f, 1, 0.4f), Ivory),
            (Area((0, -0.9f), (0.8f, -0.9f), (0.55f, 0.45f), (0.05f, 0.4f)), Drake), (Line(0.2f, 0.25f, -0.6f, 0, 0.48f), Drake),
            (Line(-0.8f, -0.12f, -0.2f, -0.1f, 0.05f), Ink), (Circle(At(0, 0.36f), 5), Gold), (Circle(At(-0.01f, 0.36f), 2.5f), Ink),
            (Circle(At(-0.72f, 0.14f), 3), Ink));

        // A mirrored area can't just change the signs of x, as that would turn its corners
        // clockwise. The right ear therefore lists its first two corners in swapped order.
        yield return Icon("item6101",
            (Area((-0.85f, 0.15f), (-0.1f, 0.4f), (-0.75f, 0.95f)), Fox), (Area((0.1f, 0.4f), (0.85f, 0.15f), (0.75f, 0.95f)), Fox),
            (Area((-0.85f, 0.05f), (0, -0.85f), (0.85f, 0.05f), (0.4f, 0.5f), (-0.4f, 0.5f)), Fox), (Area((-0.8f, 0), (0, -0.82f), (-0.15f, -0.05f)), White),
            (Area((0, -0.82f), (0.8f, 0), (0.15f, -0.05f)), White), (Circle(At(0, -0.75f), 6), Ink), (Circle(At(-0.32f, 0.12f), 4.5f), Ink),
            (Circle(At(0.32f, 0.12f), 4.5f), Ink));
        // Body and tip are joined into one shape, so no seam runs between them.
        yield return Icon("item6102",
            (Both(Circle(At(0, -0.15f), 25), Blade(0, 0, 0.25f, 1, 1.1f)), Sky), (Circle(At(0, -0.22f), 17), White), (Circle(At(-0.18f, -0.15f), 3.5f), Ink),
            (Circle(At(0.18f, -0.15f), 3.5f), Ink), (Star(-0.75f, 0.5f, 0.25f), White), (Star(0.75f, 0.3f, 0.2f), White));
        // The wheels come last, to stand in front of the cart and its load.
        yield return Icon("item6103",
        [
            (Line(0.5f, -0.15f, 0.95f, 0.2f, 0.09f), Wood), (Area((-0.7f, -0.35f), (0.55f, -0.35f), (0.7f, 0.25f), (-0.85f, 0.25f)), Wood),
            (Line(-0.78f, -0.05f, 0.6f, -0.05f, 0.05f), OldWood), (Circle(At(-0.4f, 0.42f), 12), Ivory), (Circle(At(0.15f, 0.4f), 12), Gold), .. Wheel(-0.4f),
            .. Wheel(0.32f),
        ]);

        yield return Icon("item6201", Wings(White, Sky));
        yield return Icon("item6202", Wings(Fox, Gold));
        foreach (var (id, color) in new[] { (6203, Blue), (6204, Leaf) })
            yield return Icon($"item{id}",
                (Area((-0.8f, -0.85f), (0.8f, -0.85f), (0.35f, 0.6f), (-0.35f, 0.6f)), color),
                (Area((-0.3f, -0.85f), (0.3f, -0.85f), (0.1f, 0.5f), (-0.1f, 0.5f)), color.Darker(0.25f)), (Line(-0.35f, 0.6f, 0.35f, 0.6f, 0.26f), color),
                (Circle(At(0, 0.55f), 6), Gold));
        // Cutting the circle with an area that starts at -0.2 leaves only the dome. The cheek
        // pieces reach up to -0.1 and so overlap it without a gap.
        yield return Icon("item6205",
            (Inside(Circle(At(0, -0.1f), 29), Area((-1, -0.2f), (1, -0.2f), (1, 1), (-1, 1))), Steel),
            (Area((-0.72f, -0.75f), (-0.2f, -0.55f), (-0.2f, -0.1f), (-0.72f, -0.1f)), Steel),
            (Area((0.2f, -0.55f), (0.72f, -0.75f), (0.72f, -0.1f), (0.2f, -0.1f)), Steel), (Oval(0, 0.55f, 0.17f, 0.45f), Red),
            (Line(-0.72f, -0.08f, 0.72f, -0.08f, 0.13f), Gold), (Line(0, -0.08f, 0, -0.4f, 0.12f), Gold));
        // Each arm is a line from the middle to half of x and y with a dot on its end, joined into
        // one piece.
        yield return Icon("item6206",
        [
            (Area((-0.45f, -0.85f), (0.45f, -0.85f), (0.75f, 0), (0.4f, 0.85f), (-0.4f, 0.85f), (-0.75f, 0)), Iron),
            .. Around(3, 90, static (x, y) => (Both(Line(0, 0, x * 0.5f, y * 0.5f, 0.11f), Circle(At(x * 0.5f, y * 0.5f), 6)), Sky)),
        ]);
        yield return Icon("item6207",
            (Oval(-0.45f, 0.35f, 0.42f, 0.45f), Blue), (Oval(0.45f, 0.35f, 0.42f, 0.45f), Blue), (Oval(-0.36f, -0.4f, 0.32f, 0.36f), Sky),
            (Oval(0.36f, -0.4f, 0.32f, 0.36f), Sky), (Circle(At(-0.5f, 0.4f), 6), White), (Circle(At(0.5f, 0.4f), 6), White),
            (Way(0.05f, (-0.3f, 0.95f), (0, 0.5f), (0.3f, 0.95f)), Ink), (Line(0, 0.5f, 0, -0.55f, 0.14f), Ink));
        // Each print is a large oval with a small one 0.52 below it.
        yield return Icon("item6208",
            (Oval(-0.4f, -0.3f, 0.25f, 0.38f), Leaf), (Oval(-0.4f, -0.82f, 0.17f, 0.14f), Leaf), (Oval(0.35f, 0.4f, 0.25f, 0.38f), Leaf),
            (Oval(0.35f, -0.12f, 0.17f, 0.14f), Leaf), (Star(-0.45f, 0.55f, 0.3f), Ivory), (Star(0.65f, -0.55f, 0.3f), Ivory));
        // The gold bands have the same left and right edges as the cloth, -0.6 and 0.6, so a
        // change of its width must be made in all three areas.
        yield return Icon("item6209",
            (Line(0, -0.95f, 0, 0.85f, 0.12f), Wood), (Circle(At(0, 0.92f), 6), Gold), (Area((-0.6f, -0.6f), (0.6f, -0.6f), (0.6f, 0.7f), (-0.6f, 0.7f)), Blue),
            (Area((-0.6f, 0.44f), (0.6f, 0.44f), (0.6f, 0.7f), (-0.6f, 0.7f)), Gold), (Area((-0.6f, -0.34f), (0.6f, -0.34f), (0.6f, -0.08f), (-0.6f, -0.08f)), Gold));
        yield return Icon("item6210",
            (Line(-0.25f, 0.7f, -0.25f, -0.45f, 0.42f), OldWood), (Line(-0.2f, -0.5f, 0.5f, -0.55f, 0.36f), OldWood), (Line(-0.45f, 0.7f, -0.05f, 0.7f, 0.2f), Gold),
            (Blade(-0.2f, 0, 0.9f, 0.75f, 0.45f), White), (Blade(-0.2f, -0.1f, 0.95f, 0.25f, 0.4f), White));
    }

    /// <summary>
    /// Hands the corners to Polygon in the order given, so they must go counter-clockwise and form
    /// no dents.
    /// </summary>
    private static Shape Area(params (float X, float Y)[] corners) => Polygon([.. corners.Select(static corner => At(corner.X, corner.Y))]);

    private static Shape Oval(float x, float y, float halfWidth, float halfHeight)
    {
        // The difference of two points is a size and not a place. Neither half may be zero, as
        // both are divisors below.
        var (middle, half) = (At(x, y), At(halfWidth, halfHeight) - At(0, 0));
        // Measures in a space where the oval is a unit circle, then scales back by the shorter
        // half. This is exact along the short axis and too small along the long one: with halves
        // of 30 and 10, a point 10 beyond the long end gets (40 / 30 - 1) * 10, about 3.3.
        return point => (((point - middle) / half).Length() - 1) * MathF.Min(half.X, half.Y);
    }

    /// <summary>
    /// Two circles make the lobes and a four-cornered area the point below, all joined so that the
    /// heart has one outline.
    /// </summary>
    private static (Shape, Color)[] Heart(Color color) =>
    [
        (Both(Both(Circle(At(-0.25f, 0.15f), 13), Circle(At(0.25f, 0.15f), 13)), Area((0, -0.6f), (0.53f, 0), (0, 0.3f), (-0.53f, 0))), color),
        (Circle(At(-0.3f, 0.25f), 4), White),
    ];

    /// <summary>
    /// Three circles around one middle, the largest first so that the smaller ones stay visible.
    /// The height is fixed, which keeps both wheels on the same ground.
    /// </summary>
    private static (Shape, Color)[] Wheel(float x) =>
        [(Circle(At(x, -0.55f), 13), OldWood), (Circle(At(x, -0.55f), 8), Wood), (Circle(At(x, -0.55f), 3), Ink)];

    /// <summary>
    /// Thirteen circles along a bent line, joined into one shape. From part 0 to part 1 the radius
    /// shrinks from 18 to 1.5 while the middle goes from (-0.4, 0.5) to about (0.25, -0.85). The
    /// division must be by a float, or all parts but the last would be zero.
    /// </summary>
    private static Shape Fang() => Enumerable.Range(0, 13).Select(static i => i / 12f)
        .Select(static part => Circle(At((0.65f * MathF.Sin(part * 1.5f)) - 0.4f, 0.5f - (1.35f * part)), 18 - (16.5f * part))).Aggregate(Both);

    /// <summary>Points to the upper right.</summary>
    private static Shape Leaflet(float x, float y)
    {
        // The leaf is what two circles of radius 48 have in common. Their middles are each about
        // 33.2 from the leaf's middle, which leaves about 14.8 to either side, and its tips lie at
        // right angles to this shift.
        var aside = new Vector2(23.5f, -23.5f);
        return Inside(Circle(At(x, y) + aside, 48), Circle(At(x, y) - aside, 48));
    }

    private static IEnumerable<(Shape, Color)> Wings(Color outer, Color inner)
    {
        foreach (var side in new[] { -1, 1 })
        {
            // Five feathers fan out from one root on each side, and the sign of side mirrors them.
            // The colour goes from inner to outer with the height of the tip: -0.7 gives a share
            // of 0.08, and 0.42 gives 0.94.
            foreach (var (x, y) in new[] { (0.4f, -0.7f), (0.65f, -0.4f), (0.82f, 0), (0.88f, 0.42f), (0.8f, 0.82f) })
                yield return (Line(side * 0.16f, 0.15f, side * x, y, 0.19f), Color.Lerp(inner, outer, (y + 0.8f) / 1.3f));
        }
    }
}
