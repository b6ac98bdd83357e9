/*
 * Models the head of a figure by adding shapes to a Sculptor that it shares with its caller. Make
 * runs the parts in order: skull, ears, face, hair and, if wanted, a beard. Nearly all of them
 * find their places through At, which turns two angles into a direction, and Skin, which turns a
 * direction into a point on the head, so a change to Skin moves face and hair along with the
 * skull. Spot and Line paint flat shapes just above the skin, while Strand builds the tapering
 * tubes for hair, beard and tusks.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Head, face and hair. Places on the head are angles: to its left side and upwards, in degrees from the front.</summary>
internal sealed class Head(Sculptor clay, Figure figure)
{
    private static readonly Vector3 Middle = new(0, 1.512f, 0.005f);
    private static readonly Vector3 Radii = new(0.203f, 0.212f, 0.2f);

    public void Make()
    {
        // Crease is a setting of the shared Sculptor, so order counts: skull, ears and face are
        // added under 80, hair and beard after the change to 35.
        clay.Crease = 80;
        clay.Surface(14, 20, (turn, height) => (Skin(Sculptor.Direction(turn, height)), figure.Skin, (int)Bone.Head));
        Ears();
        Face();
        clay.Crease = 35;
        Hair();
        if (figure.HasBeard)
            Beard();
    }

    /// <summary>
    /// With Usual the outfit decides, and just a mage has a hat then; None is false for everybody.
    /// </summary>
    private bool WearsHat => figure.Headgear is Headgear.Straw or Headgear.Mushroom || (figure.Headgear == Headgear.Usual && figure.Outfit == Outfit.Mage);

    /// <summary>The point of the head in a direction, a little above the skin if wanted.</summary>
    private Vector3 Skin(Vector3 direction, float above = 0)
    {
        // An ellipsoid first: the direction, which must have length 1, is stretched by the three
        // radii. The steps below then bend it into a head.
        var point = direction * Radii;
        // Full cheeks and a small chin.
        var jaw = Smooth(-0.2f, -1, direction.Y);
        // Narrows the jaw by up to a fifth and widens the cheeks around height -0.4. The factor is
        // about 1.04 at -0.4, 0.945 at -0.6 and 0.80 at the very bottom.
        point.X *= 1 - (0.2f * jaw) + (0.07f * MathF.Exp(-Square((direction.Y + 0.4f) / 0.3f)));
        // Flattens the face by 5 percent, but pushes mouth and chin out again to about 1.01 at
        // height -0.6. Where Z is 0 the factor has no effect, so front and back meet without a
        // step.
        if (direction.Z > 0)
            point.Z *= 0.95f + (0.06f * MathF.Exp(-Square((direction.Y + 0.6f) / 0.3f)));
        // The distance above the skin grows with HeadSize like the head itself, so layers on the
        // face keep their order on big heads. The last term lifts an enlarged head so that its
        // chin stays near the neck.
        return Middle + ((point + (direction * above)) * figure.HeadSize) + new Vector3(0, (figure.HeadSize - 1) * Radii.Y * 0.8f, 0);
    }

    private static float Square(float value) => value * value;

    /// <summary>
    /// Goes from 0 to 1 with a soft start and end, and is clamped outside. The first bound may be
    /// the larger one, as for the jaw: from -0.2 to -1, the value -0.6 gives 0.5. Equal bounds
    /// would divide by zero.
    /// </summary>
    private static float Smooth(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - (2 * part));
    }

    /// <summary>
    /// At(0, 0) is straight ahead (0, 0, 1), At(90, 0) the left side (1, 0, 0) and At(0, 90) the
    /// top (0, 1, 0). The result has length 1, as Skin needs.
    /// </summary>
    private static Vector3 At(float side, float up)
    {
        var (sinSide, cosSide) = MathF.SinCos(side * MathF.PI / 180);
        var (sinUp, cosUp) = MathF.SinCos(up * MathF.PI / 180);
        return new Vector3(sinSide * cosUp, sinUp, cosSide * cosUp);
    }

    // ---- face

    private void Face()
    {
        var dark = figure.Hair.Darker(0.55f);
        var female = figure.Sex == Sex.Female;
        foreach (var side in new[] { -1f, 1f })
        {
            // Multiplying by side mirrors each offset, so one set of numbers serves both eyes.
            var at = side * 25;
            // Seen from far away, eyes are what makes a face: large, with a bright spot.
            Spot(at + (side * 0.8f), -4.6f, 0.044f, 0.058f, Palette.Ink, 0.0015f, Bone.Eyes);
            // The layers of an eye lie at rising heights, from 0.0015 for the dark rim to 0.0085
            // for the bright spot. Each one covers those below it, and equal heights would make
            // them flicker through each other.
            Spot(at, -7.2f, 0.038f, 0.05f, Color.White, 0.003f, Bone.Eyes);
            Spot(at - (side * 1.2f), -6.8f, 0.029f, 0.044f, figure.Eyes.Darker(0.35f), 0.0045f, Bone.Eyes, figure.Eyes);
            Spot(at - (side * 1.2f), -9.5f, 0.02f, 0.026f, figure.Eyes.Lighter(0.35f), 0.0055f, Bone.Eyes);
            Spot(at - (side * 1.2f), -6.4f, 0.0145f, 0.024f, Palette.Ink, 0.0065f, Bone.Eyes);
            // The 3.2 is not mirrored, so the bright spot sits towards the same side in both eyes,
            // as from one light: at 27 degrees in the left eye and -20.6 in the right.
            Spot(at - (side * 1.2f) + 3.2f, -2.6f, 0.0095f, 0.0125f, Color.White, 0.0085f, Bone.Eyes);
            if (female)
                Line([(at + (side * 8), -0.5f), (at + (side * 13), 1.6f), (at + (side * 16.5f), 5)], 0.008f, Palette.Ink, 0.004f);
            // Lowers the inner end of the brow from 14 to 8 degrees while its middle stays at 16,
            // which gives goblins a frown.
            var brow = figure.IsGoblin ? -5 : 1;
            Line([(at - (side * 9), 13 + brow), (at, 16), (at + (side * 11), 13.5f)], female ? 0.008f : 0.0125f, dark, 0.004f);
            // The edge takes the colour of the skin, so the blush fades out without a border.
            Spot(side * 41, -21, 0.036f, 0.022f, Color.Lerp(figure.Skin, Palette.Blush, 0.55f), 0.0015f, Bone.Head, edge: figure.Skin);
        }
        if (figure.IsGoblin)
        {
            clay.Ball(Skin(At(0, -16), 0.02f), new Vector3(0.03f, 0.028f, 0.055f), figure.Skin.Lighter(0.1f), (int)Bone.Head, 9, 6);
            foreach (var side in new[] { -1f, 1f })
            {
                var root = Skin(At(side * 11, -31), -0.005f);
                Strand(root, root + new Vector3(side * 0.012f, 0.01f, 0.03f), root + new Vector3(side * 0.016f, 0.05f, 0.022f), 0.013f, 0.013f, Palette.Bone, Color.White, (int)Bone.Head, 1);
            }
        }
        Spot(0, -17.5f, 0.012f, 0.009f, Color.Lerp(figure.Skin, Palette.Blush, 0.6f), 0.004f, Bone.Head);
        Line([(-8.5f, -26.5f), (-3, -28.4f), (3, -28.4f), (8.5f, -26.5f)], 0.0085f, Palette.Crimson.Darker(0.45f), 0.004f);
    }

    /// <summary>A round spot on the skin, with another colour at its edge if wanted.</summary>
    private void Spot(float side, float up, float width, float height, Color color, float above, Bone bone, Color? edge = null)
    {
        const int Corners = 14;
        var middle = Skin(At(side, up), above);
        for (var i = 0; i < Corners; i++)
        {
            // The last corner has the angle of the first again, which closes the circle.
            var (a, b) = (Edge(i), Edge(i + 1));
            clay.Triangle(middle, color, a, edge ?? color, b, edge ?? color, (int)bone);
        }

        Vector3 Edge(int corner)
        {
            var (sin, cos) = MathF.SinCos(corner * MathF.Tau / Corners);
            // Width and height are half extents; dividing by the radius and multiplying by 57.3
            // makes degrees of them. A width of 0.044 becomes 0.044 / 0.203 * 57.3, about 12.4
            // degrees. Each corner is put on the skin by itself, so the spot follows the curve of
            // the head.
            return Skin(At(side + (cos * width / Radii.X * 57.3f), up + (sin * height / Radii.Y * 57.3f)), above);
        }
    }

    /// <summary>A stroke that gets thin at both ends.</summary>
    private void Line((float Side, float Up)[] points, float width, Color color, float above)
    {
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var (a, b) = (points[i], points[i + 1]);
            // Strokes on the right side of the face run the other way. Swapping the ends keeps the
            // corners of the quad turning in one direction, so that both sides face outwards.
            if (a.Side > b.Side)
                (a, b) = (b, a);
            var (thinA, thinB) = (Thin(points, a), Thin(points, b));
            clay.Quad(Point(a, -thinA), Point(b, -thinB), Point(b, thinB), Point(a, thinA), color, (int)Bone.Head);
        }

        float Thin((float, float)[] all, (float, float) point) => point == all[0] || point == all[^1] ? 0.25f : 1;

        // Moves half the width up or down, since 28.6 is half of 57.3: a width of 0.008 gives
        // about 1.1 degrees each way. The shift is vertical, so steep strokes come out thinner.
        Vector3 Point((float Side, float Up) at, float off) => Skin(At(at.Side, at.Up + (off * width / Radii.Y * 28.6f)), above);
    }

    private void Ears()
    {
        foreach (var side in new[] { -1f, 1f })
        {
            var root = Skin(At(side * 88, -8));
            if (!figure.IsGoblin)
            {
                clay.Ball(root + new Vector3(side * 0.008f, 0, 0), new Vector3(0.022f, 0.04f, 0.028f), figure.Skin, (int)Bone.Head, 8, 5);
                continue;
            }
            // Far outwards, a little up and back. The tube starts 0.03 inside the head, which
            // hides its beginning, and closes in a ring of radius 0.
            var tip = root + new Vector3(side * 0.24f, 0.09f, -0.05f);
            clay.Tube(
                [
                    new Ring(root - new Vector3(side * 0.03f, 0, 0), 0.02f, 0.05f, figure.Skin, (int)Bone.Head),
                    new Ring(Vector3.Lerp(root, tip, 0.35f), 0.022f, 0.062f, figure.Skin, (int)Bone.Head),
                    new Ring(tip, 0, 0, figure.Skin.Darker(0.15f), (int)Bone.Head),
                ],
                6, Vector3.UnitZ);
        }
    }

    // ---- hair

    private void Hair()
    {
        if (figure.IsGoblin)
        {
            Lock(0, 80, 0.075f, new Vector3(0, 0.16f, -0.06f), 0.5f);
            Lock(180, 60, 0.06f, new Vector3(0, 0.1f, -0.12f), 0.5f);
            return;
        }
        Cap();
        var female = figure.Sex == Sex.Female;
        // The fringe falls to one side.
        (float Side, float Length)[] fringe = female
            ? [(-58, 0.15f), (-38, 0.115f), (-17, 0.09f), (6, 0.095f), (28, 0.115f), (50, 0.14f)]
            : [(-56, 0.12f), (-34, 0.1f), (-12, 0.085f), (12, 0.095f), (34, 0.11f), (56, 0.12f)];
        // Lean shifts the tip by lean * 300 degrees to the left and the bow by half of that: 9 and
        // 4.5 for men, 3.6 and 1.8 for women.
        foreach (var (side, length) in fringe)
            Fringe(side, length, lean: female ? 0.012f : 0.03f);
        if (female)
            LongHair();
        else
            ShortHair();
    }

    /// <summary>Lies on the skull down to a line that is high in front and low in the neck, and dives below the skin there.</summary>
    private void Cap() => clay.Surface(14, 18, (turn, height) =>
    {
        var direction = Sculptor.Direction(turn, height);
        var toBack = (1 - direction.Z) / 2;
        // The hairline by height: 0.62 at the forehead, about -0.25 beside the ears and -0.86 at
        // the back.
        var line = float.Lerp(0.62f, -0.86f, Smooth(0.12f, 0.8f, toBack));
        var above = float.Lerp(-0.03f, 0.027f, Smooth(line - 0.12f, line + 0.1f, height));
        return (Skin(direction, above), figure.Hair.Darker(0.12f * (1 - height) / 2), (int)Bone.Head);
    });

    private void Fringe(float side, float length, float lean)
    {
        var root = Skin(At(side * 0.8f, 52), 0.012f);
        var tip = Skin(At((side * 1.05f) + (lean * 300), 52 - (length * 340)), 0.022f);
        var middle = Skin(At(side + (lean * 150), 52 - (length * 170)), 0.042f);
        Strand(root, middle, tip, 0.052f, 0.02f, figure.Hair, figure.Hair.Lighter(0.12f), (int)Bone.Head);
    }

    /// <summary>A spike that grows out of the head.</summary>
    private void Lock(float side, float up, float width, Vector3 way, float flat)
    {
        // Starts inside the head, so that the thick end of the spike does not show.
        var root = Skin(At(side, up), -0.045f);
        var outwards = Vector3.Normalize(root - Middle);
        var bone = up > 15 ? Bone.Crown : Bone.Head;
        Strand(root, root + (outwards * 0.09f) + (way * 0.35f), root + (outwards * 0.035f) + way, width, width * flat, figure.Hair, figure.Hair.Lighter(0.15f), (int)bone, 1);
    }

    private void ShortHair()
    {
        // Swept back and up, larger on top.
        (float Side, float Up, float Width, Vector3 Way)[] spikes =
        [
            (12, 62, 0.1f, new(0.05f, 0.11f, 0.05f)), (-42, 60, 0.095f, new(-0.07f, 0.1f, 0.02f)), (62, 55, 0.1f, new(0.12f, 0.08f, -0.04f)),
            (-88, 50, 0.1f, new(-0.13f, 0.07f, -0.07f)), (120, 62, 0.11f, new(0.08f, 0.1f, -0.12f)), (-150, 66, 0.11f, new(-0.04f, 0.1f, -0.14f)),
            (98, 22, 0.1f, new(0.1f, -0.01f, -0.11f)), (-105, 20, 0.1f, new(-0.09f, -0.02f, -0.12f)), (150, 28, 0.11f, new(0.06f, 0, -0.16f)),
            (-165, 32, 0.11f, new(-0.03f, 0.03f, -0.17f)), (135, -10, 0.095f, new(0.04f, -0.09f, -0.07f)), (-140, -12, 0.095f, new(-0.04f, -0.1f, -0.07f)),
            (178, -8, 0.1f, new(0.01f, -0.1f, -0.09f)),
        ];
        foreach (var (side, up, width, way) in spikes)
        {
            // A hat leaves the seven spikes below 45 degrees and drops the six above, which would
            // stick through it.
            if (up < 45 || !WearsHat)
                Lock(side, up, width, way, 0.62f);
        }
    }

    private void LongHair()
    {
        // Two locks frame the face, and a tail swings behind; under a helmet it comes out below the rim.
        foreach (var side in new[] { -1f, 1f })
        {
            var root = Skin(At(side * 78, 30), 0.005f);
            // Bow and tip are fixed places and not offsets from the root, so HeadSize moves the
            // root alone.
            var tip = new Vector3(side * 0.175f, 1.27f, 0.075f);
            Strand(root, new Vector3(side * 0.232f, 1.47f, 0.055f), tip, 0.05f, 0.028f, figure.Hair, figure.Hair.Lighter(0.18f), (int)Bone.Head);
        }
        // The tail starts in a golden band on the Crown bone. One ring shared half and half with
        // the Hair bone makes a soft passage, and the rest hangs on Hair, which swings.
        var start = Skin(At(180, 42), 0.0f);
        Ring[] tail =
        [
            new(start, 0.03f, 0.03f, Palette.Gold, (int)Bone.Crown),
            new(start + new Vector3(0, 0.035f, -0.04f), 0.045f, 0.045f, Palette.Gold, (int)Bone.Crown),
            new(start + new Vector3(0, 0.045f, -0.055f), 0.05f, 0.05f, figure.Hair, (int)Bone.Crown),
            new(start + new Vector3(0, 0.02f, -0.13f), 0.088f, 0.075f, figure.Hair, new Pull((int)Bone.Crown, (int)Bone.Hair, 0.5f)),
            new(start + new Vector3(0, -0.12f, -0.185f), 0.095f, 0.07f, figure.Hair, (int)Bone.Hair),
            new(start + new Vector3(0, -0.29f, -0.18f), 0.075f, 0.055f, figure.Hair, (int)Bone.Hair),
            new(start + new Vector3(0.01f, -0.47f, -0.13f), 0, 0, figure.Hair.Lighter(0.25f), (int)Bone.Hair),
        ];
        clay.Tube(tail, 7);
    }

    private void Beard()
    {
        var length = figure.Outfit == Outfit.Mage ? 0.3f : 0.13f;
        foreach (var side in new[] { -58f, -38, -18, 0, 18, 38, 58 })
        {
            // The roots climb along the jaw, from -27 degrees at the chin to about -11 at the
            // sides.
            var root = Skin(At(side, -27 + (MathF.Abs(side) * 0.28f)), 0.002f);
            // Outer strands are shorter: at 58 degrees 39 percent of the length is left. Below,
            // root.X * 0.45 draws the tips together towards the middle.
            var down = length * (1 - (MathF.Abs(side) / 95));
            Strand(root, root + new Vector3(0, -down * 0.4f, 0.06f), root + new Vector3(-root.X * 0.45f, -down - 0.05f, 0.02f), 0.05f, 0.032f, figure.Hair, figure.Hair.Lighter(0.2f), (int)Bone.Head, 0.8f);
        }
        foreach (var side in new[] { -1f, 1f })
            Strand(Skin(At(side * 2, -21), 0.006f), Skin(At(side * 12, -20), 0.03f), Skin(At(side * 24, -27), 0.022f), 0.018f, 0.016f, figure.Hair, figure.Hair.Lighter(0.1f), (int)Bone.Head, 0.6f);
    }

    /// <summary>A tapering piece of hair along a bow.</summary>
    private void Strand(Vector3 root, Vector3 bow, Vector3 tip, float width, float depth, Color color, Color end, Pull bones, float pointed = 0)
    {
        const int Steps = 4;
        var out1 = Vector3.Normalize(bow - Middle);
        // The wide side of the strand must lie flat on the head, so it is perpendicular both to
        // the strand and to the way outwards. If the strand points straight outwards this product
        // vanishes, and the next line takes the X axis.
        var across = Vector3.Cross(tip - root, out1);
        across = across.LengthSquared() > 1e-8f ? Vector3.Normalize(across) : Vector3.UnitX;
        var rings = new Ring[Steps + 1];
        for (var i = 0; i <= Steps; i++)
        {
            var part = (float)i / Steps;
            // A quadratic Bézier curve: it touches root and tip but is merely pulled towards the
            // bow. Halfway it is half bow and a quarter each of root and tip.
            var middle = Vector3.Lerp(Vector3.Lerp(root, bow, part), Vector3.Lerp(bow, tip, part), part);
            // The blunt form: 0.75 of the width at the root, about 0.95 in the middle and 0 at the
            // tip. The next line blends it with a spike, which has 1, about 0.59 and 0.
            var round = MathF.Sqrt(1 - (part * part)) * (0.75f + (0.35f * MathF.Sin(part * MathF.PI)));
            var size = float.Lerp(round, MathF.Pow(1 - part, 0.75f), pointed);
            rings[i] = new Ring(middle, width * size, depth * size, Color.Lerp(color, end, part), bones);
        }
        clay.Tube(rings, 6, across);
    }
}
