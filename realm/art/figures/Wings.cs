/*
 * Adds the tubes and triangles of a wing to a Sculptor that the caller owns and later turns into a
 * mesh. The sign of side mirrors the wing in x, and span scales it as a whole. Leather starts at a
 * given root, while Feathered starts at the origin. Thin surfaces go through a local Both, which
 * lays each triangle twice with opposite corner orders, so that it can be seen from either face.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Wings, for creatures and to wear. They are modelled spread out, to one side.</summary>
public static class Wings
{
    /// <summary>Skin between four fingers.</summary>
    internal static void Leather(Sculptor clay, Vector3 root, float side, float span, Color bones, Color skin, Pull on)
    {
        var wrist = root + (new Vector3(side * 0.42f, 0.34f, -0.08f) * span);
        // The first three tips are measured from the wrist and get a finger each. The fourth is
        // measured from the root, has no finger and only holds the skin near the body, so the
        // order of the list matters.
        Vector3[] tips =
        [
            wrist + (new Vector3(side * 0.55f, 0.12f, -0.1f) * span), wrist + (new Vector3(side * 0.42f, -0.2f, -0.24f) * span),
            wrist + (new Vector3(side * 0.14f, -0.38f, -0.3f) * span), root + (new Vector3(side * 0.12f, -0.12f, -0.3f) * span),
        ];
        Finger(root, wrist, 0.045f);
        foreach (var tip in tips[..3])
            Finger(wrist, tip, 0.03f);
        for (var i = 0; i + 1 < tips.Length; i++)
        {
            // The edge hangs in between two fingers.
            var (from, to) = (i == 2 ? wrist : wrist, Vector3.Lerp((tips[i] + tips[i + 1]) / 2, wrist, 0.22f));
            // Two triangles meet at a point that lies 22 percent of the way from the middle of the
            // tips back to the wrist, which makes the edge hollow.
            Both(from, tips[i], to);
            Both(from, to, tips[i + 1]);
        }
        Both(wrist, tips[3], root);

        void Finger(Vector3 from, Vector3 to, float thick) => clay.Tube([new Ring(from, thick * span, thick * span, bones, on), new Ring(to, thick * span * 0.3f, thick * span * 0.3f, bones, on)], 5, Vector3.UnitZ);

        void Both(Vector3 a, Vector3 b, Vector3 c)
        {
            clay.Triangle(a, skin, b, skin.Darker(0.2f), c, skin.Darker(0.2f), on);
            clay.Triangle(c, skin.Darker(0.25f), b, skin.Darker(0.25f), a, skin.Darker(0.1f), on);
        }
    }

    /// <summary>Three rows of feathers.</summary>
    internal static void Feathered(Sculptor clay, float side, float span, Color near, Color far, Pull on)
    {
        var arm = new Vector3(side * 0.62f, 0.5f, -0.12f) * span;
        clay.Tube([new Ring(Vector3.Zero, 0.05f * span, 0.05f * span, near, on), new Ring(arm * 0.6f, 0.055f * span, 0.055f * span, near, on), new Ring(arm, 0.025f * span, 0.025f * span, near, on)], 6, Vector3.UnitZ);
        for (var row = 0; row < 3; row++)
        {
            const int Feathers = 11;
            for (var i = 0; i < Feathers; i++)
            {
                var part = (i + 1f) / Feathers;
                var root = (arm * part) + new Vector3(0, 0, -0.02f * row * span);
                // Turns the feathers from hanging to spread: next to the body (part 1/11) the way
                // is almost straight down, at the arm's end it is about (1.05, 0.2), outwards and
                // slightly up. Its x is never 0, so the cross product below can be normalized.
                var way = Vector3.Normalize(new Vector3(side * (0.1f + (part * part * 0.95f)), -1 + (part * part * 1.2f), -0.14f));
                // Later rows are shorter, at 1, 0.73 and 0.46 of the length, so the rows behind
                // them still show.
                var length = span * float.Lerp(0.3f, 0.85f, part) * (1 - (row * 0.27f));
                var across = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitZ)) * span * 0.085f;
                var (middle, tip, color) = (root + (way * length * 0.62f), root + (way * length), Color.Lerp(far, near, row * 0.45f).Lighter(i % 2 * 0.08f));
                // Three triangles fan out from one root corner into a five-cornered feather,
                // broadest at 62 percent of its length and half as broad at the root.
                Both(root - (across * 0.5f), middle - across, tip, color);
                Both(root - (across * 0.5f), tip, middle + across, color);
                Both(root - (across * 0.5f), middle + across, root + (across * 0.5f), color);
            }
        }

        void Both(Vector3 a, Vector3 b, Vector3 c, Color color)
        {
            clay.Triangle(a, b, c, color, on);
            clay.Triangle(c, b, a, color, on);
        }
    }
}
