/*
 * Builds meshes of trees, bushes, pines and grass from a seed and a level of detail. Each public
 * method starts its own Random from the seed, so the same arguments give the same shape, and the
 * order of the draws is part of that shape: one more draw changes what comes after it. Most gather
 * triangles in a Sculptor, which finds normals and bakes shade in ToMesh; Tuft fills a MeshShape
 * by hand to choose its own normals. Crown and Flower add parts to the caller's Sculptor.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// All that grows, each kind in as many shapes as there are seeds. The detail is 0 for what one stands in front of, 1 for plants in
/// great numbers, 2 for those on far hills.
/// </summary>
public static class Plants
{
    public static readonly Color Leaves = Color.Hex(0x6fb04a);
    private static readonly Color Needles = Color.Hex(0x3f8a5a);
    private static readonly Color Trunk = Color.Hex(0x8a5f3f);

    /// <summary>Rows and sides of each ball of leaves.</summary>
    private static readonly (int Rows, int Sides)[] CrownDetail = [(6, 9), (5, 7), (3, 5)];

    /// <summary>A crown of leafy balls on a bent trunk.</summary>
    public static Mesh Tree(int seed, int detail = 0) => Tree(seed, detail, Color.Lerp(Leaves, Color.Hex(0xa5c24a), new Random(seed + 77).NextSingle() * 0.5f));

    /// <summary>The same in blossom or in the colours of autumn.</summary>
    public static Mesh Tree(int seed, int detail, Color tint)
    {
        // Height and lean are drawn before the detail matters, so a tree keeps its trunk when it
        // changes from one detail to another.
        var (clay, random) = (new Sculptor { Crease = 30 }, new Random(seed));
        var height = Between(random, 1.5f, 2);
        var lean = new Vector3(Between(random, -0.2f, 0.2f), 0, Between(random, -0.2f, 0.2f));
        var fork = (lean * 0.7f) + new Vector3(0, height, 0);
        Ring[] trunk =
        [
            new(new Vector3(0, -0.3f, 0), 0.3f, 0.3f, Trunk.Darker(0.15f), 0), new(new Vector3(0, 0.16f, 0), 0.19f, 0.19f, Trunk, 0),
            new((lean * 0.2f) + new Vector3(0, height * 0.5f, 0), 0.14f, 0.14f, Trunk, 0), new(fork, 0.12f, 0.12f, Trunk, 0),
            new(fork + new Vector3(0, 0.5f, 0), 0.05f, 0.05f, Trunk, 0),
        ];
        // Far trees keep only the foot and the fork. Sides go 7, 5, 3 with the detail. The open
        // ends don't show: one is below the ground, the other inside the leaves.
        clay.Tube(detail == 2 ? [trunk[0], trunk[3]] : trunk, 7 - (detail * 2), closed: false);
        // The Sculptor notes the crease with each triangle, so this touches the leaves alone and
        // the trunk keeps 30.
        clay.Crease = 12;
        // Two larger balls stand in for the whole crown.
        if (detail == 2)
        {
            Crown(clay, random, fork + new Vector3(0, 0.6f, 0), 1.25f, tint, detail);
            Crown(clay, random, fork + new Vector3(0.35f, 1.25f, 0.1f), 0.85f, tint, detail);
            return clay.ToMesh("tree", 0.75f, 0.9f);
        }
        Crown(clay, random, fork + new Vector3(0, 0.72f, 0), 0.98f, tint, detail);
        var balls = 5 - detail;
        for (var i = 0; i < balls; i++)
        {
            // With 5 balls a step is 72 degrees and the shift at most 0.3 of it, about 22, so
            // neighbours stay at least 29 degrees apart and the ring has no big hole.
            var (sin, cos) = MathF.SinCos((i + Between(random, -0.3f, 0.3f)) * MathF.Tau / balls);
            Crown(clay, random, fork + new Vector3(cos * 0.72f, Between(random, 0.2f, 0.75f), sin * 0.72f), Between(random, 0.55f, 0.74f), tint, detail);
        }
        Crown(clay, random, fork + new Vector3(0.15f, 1.42f, 0.05f), 0.6f, tint, detail);
        return clay.ToMesh("tree", 0.75f, 0.9f);
    }

    public static Mesh Bush(int seed, int detail = 0)
    {
        var (clay, random) = (new Sculptor { Crease = 12 }, new Random(seed));
        // 4, 3 or 2 balls for detail 0, 1 and 2.
        for (var i = 0; i < 4 - detail; i++)
            Crown(clay, random, new Vector3(Between(random, -0.35f, 0.35f), Between(random, 0.12f, 0.3f), Between(random, -0.35f, 0.35f)), Between(random, 0.26f, 0.4f), Leaves.Darker(0.08f), detail);
        return clay.ToMesh("bush", 0.7f, 0.4f);
    }

    private static void Crown(Sculptor clay, Random random, Vector3 middle, float size, Color color, int detail)
    {
        // Drawn once for each ball and kept for all its points; a draw inside the shape would tear
        // neighbouring points apart.
        var phase = random.NextSingle() * 10;
        // The turn shifts with the height, which twists the ball by a tenth of a turn from bottom
        // to top. At both ends all sides meet in one point, and the Sculptor drops the empty
        // triangles there.
        clay.Surface(CrownDetail[detail].Rows, CrownDetail[detail].Sides, (turn, height) =>
        {
            // Uneven, flatter below, and lighter towards the sun.
            var direction = Sculptor.Direction(turn + (height * 0.05f), height);
            // Between 0.75 and 1.25. It depends on the direction alone, so the surface closes
            // without a seam.
            var bumps = 1 + (0.1f * MathF.Sin((direction.X * 5) + phase)) + (0.1f * MathF.Sin((direction.Z * 6) - phase)) + (0.05f * MathF.Sin(direction.Y * 7));
            var shade = direction.Y > 0 ? color.Lighter(0.22f * direction.Y) : color.Darker(-0.3f * direction.Y);
            // The two height factors meet without a step, since the offset is 0 where direction.Y
            // is 0.
            return (middle + (direction * bumps * new Vector3(size, size * (direction.Y < 0 ? 0.68f : 0.86f), size)), shade, 0);
        });
    }

    /// <summary>Tiers of hanging branches.</summary>
    public static Mesh Pine(int seed, int detail = 0)
    {
        var (clay, random) = (new Sculptor { Crease = 25 }, new Random(seed));
        // Next leaves out its upper bound, so near pines have 4 or 5 tiers. Far ones skip this
        // draw, and so their tiers are turned differently.
        var tiers = detail == 2 ? 3 : random.Next(4, 6);
        // 14, 10 or 6. It must stay even: Edge(points) has to be a tip again, as Edge(0) is, or
        // the last branch would not meet the first.
        var points = 14 - (detail * 4);
        clay.Tube([new Ring(new Vector3(0, -0.3f, 0), 0.22f, 0.22f, Trunk.Darker(0.2f), 0), new Ring(new Vector3(0, 0.2f, 0), 0.14f, 0.14f, Trunk, 0), new Ring(new Vector3(0, 1.6f, 0), 0.1f, 0.1f, Trunk, 0)], 7 - (detail * 2), closed: false);
        clay.Crease = 15;
        for (var tier = 0; tier < tiers; tier++)
        {
            // Stays below 1. With 4 tiers the last has 0.75: bottom 2.9, radius 0.58, top at 3.96.
            // The three far tiers are 1.4 times as high, which closes the gaps and ends at about
            // 4.17.
            var part = (float)tier / tiers;
            var (bottom, radius, high) = (0.65f + (part * 3), float.Lerp(1.05f, 0.42f, part), float.Lerp(1.25f, 1, part) * (detail == 2 ? 1.4f : 1));
            var turn = random.NextSingle();
            var color = Needles.Lighter(0.18f * part);
            for (var i = 0; i < points; i++)
            {
                var (a, b) = (Edge(i), Edge(i + 1));
                var top = new Vector3(0, bottom + high, 0);
                clay.Triangle(top, color.Lighter(0.2f), b, color.Darker(0.1f), a, color.Darker(0.1f), 0);
                // The dark underside, wound the other way to face down, is only worth its
                // triangles close by.
                if (detail == 0)
                    clay.Triangle(new Vector3(0, bottom + 0.16f, 0), a, b, color.Darker(0.5f), 0);
            }

            Vector3 Edge(int point)
            {
                var (sin, cos) = MathF.SinCos((((float)(point % points) / points) + turn) * MathF.Tau);
                var isTip = point % 2 == 0;
                // Tips reach further out and hang 0.07 below the tier's bottom, the notches
                // between them lie 0.06 above it.
                return new Vector3(cos * radius * (isTip ? 1.06f : 0.8f), bottom - (isTip ? 0.07f : -0.06f), sin * radius * (isTip ? 1.06f : 0.8f));
            }
        }
        return clay.ToMesh("pine", 0.6f, 0.6f);
    }

    /// <summary>Short grass that makes a lawn soft. It has no colour of its own, and is lit as the ground is.</summary>
    public static Mesh Tuft(int seed)
    {
        // Normals are given by hand, all straight up, where a Sculptor would take them from the
        // blades' faces.
        var (shape, random) = (new MeshShape(), new Random(seed));
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var root = new Vector3(cos, 0, sin) * Between(random, 0.02f, 0.34f);
            // At right angles to the way out from the middle, so each blade shows its flat side
            // outwards.
            var side = new Vector3(-sin, 0, cos) * 0.04f;
            var tip = root + new Vector3(Between(random, -0.1f, 0.1f), Between(random, 0.12f, 0.24f), Between(random, -0.1f, 0.1f));
            var (low, high) = (Vertex.Pack(Color.White.Darker(0.16f)), Vertex.Pack(Color.White.Darker(Between(random, 0, 0.08f))));
            // Must be read before the three vertices are added, as the indices count from it: 0
            // for the first blade, 3 for the second.
            var first = (uint)shape.Vertices.Count;
            shape.Vertices.AddRange([new(root - side, Vector3.UnitY, default, low), new(tip, Vector3.UnitY, default, high), new(root + side, Vector3.UnitY, default, low)]);
            // Seen from both sides.
            shape.Indices.AddRange([first, first + 1, first + 2, first + 2, first + 1, first]);
        }
        return shape.ToMesh();
    }

    /// <summary>A few blades, sometimes with a flower.</summary>
    public static Mesh Grass(int seed, int detail = 0)
    {
        var (clay, random) = (new Sculptor { Crease = 5 }, new Random(seed));
        var green = Color.Lerp(Color.Hex(0x7fb651), Color.Hex(0xa9cc62), random.NextSingle());
        // 9, 6 or 3 blades. Fewer blades are wider and stand further apart, so that the tuft still
        // fills its place.
        for (var i = 0; i < 9 - (detail * 3); i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var root = new Vector3(cos, 0, sin) * Between(random, 0.01f, 0.12f + (detail * 0.06f));
            // Further out than the root, so the blades fan open.
            var tip = (root * 2.1f) + new Vector3(0, Between(random, 0.14f, 0.27f), 0);
            var side = new Vector3(-sin, 0, cos) * (0.016f + (detail * 0.01f));
            clay.Triangle(root - side, green.Darker(0.3f), tip, green.Lighter(0.2f), root + side, green.Darker(0.3f), 0);
            // The same blade from behind. Its normal points the opposite way, so the crease keeps
            // the two sides from being averaged to nothing.
            clay.Triangle(root + side, green.Darker(0.3f), tip, green.Lighter(0.2f), root - side, green.Darker(0.3f), 0);
        }
        // Decided by the seed, not by a draw: 0, 3, 6 and so on have flowers.
        if (seed % 3 == 0)
        {
            Color[] colors = [Color.White, Palette.Gold, Palette.Rose, Palette.Lilac];
            var color = colors[random.Next(colors.Length)];
            for (var flower = 0; flower < 3; flower++)
                Flower(clay, new Vector3(Between(random, -0.13f, 0.13f), Between(random, 0.2f, 0.3f), Between(random, -0.13f, 0.13f)), color, green, detail);
        }
        // With shade 0 ToMesh bakes none, and the blades keep the colours given above.
        return clay.ToMesh("grass", 0, 0.1f);
    }

    private static void Flower(Sculptor clay, Vector3 head, Color color, Color green, int detail)
    {
        clay.Tube([new Ring(head * new Vector3(0.6f, 0, 0.6f), 0.007f, 0.007f, green, 0), new Ring(head, 0.006f, 0.006f, green, 0)], 3, closed: false);
        // Golden petals need another middle to stand out from.
        var middle = color == Palette.Gold ? Palette.Bark : Palette.Gold;
        if (detail > 0)
        {
            // From a few steps away five petals are a star.
            for (var i = 0; i < 5; i++)
            {
                // Each petal spans 0.84 of a fifth, about 60 degrees, which leaves a gap of 12 to
                // the next. The order b, a makes it face up.
                var (a, b) = (Petal(i - 0.42f), Petal(i + 0.42f));
                clay.Triangle(head + new Vector3(0, 0.012f, 0), middle, b, color, a, color, 0);
            }
            return;
        }
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            clay.Ball(head + new Vector3(cos * 0.03f, 0.004f, sin * 0.03f), new Vector3(0.022f, 0.008f, 0.022f), color, 0, 5, 3);
        }
        clay.Ball(head + new Vector3(0, 0.008f, 0), new Vector3(0.016f), middle, 0, 5, 3);

        Vector3 Petal(float at)
        {
            var (sin, cos) = MathF.SinCos(at * MathF.Tau / 5);
            return head + new Vector3(cos * 0.062f, 0, sin * 0.062f);
        }
    }

    /// <summary>
    /// Takes exactly one number from the random, so each call moves on all later draws.
    /// </summary>
    private static float Between(Random random, float from, float to) => from + ((to - from) * random.NextSingle());
}
