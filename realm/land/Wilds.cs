/*
 * Builds scenery meshes out of code, from boulders and ruins to plants and goblin camps. A method
 * that returns a Mesh makes a Sculptor of its own, adds coloured shapes to it and hands them over
 * with ToMesh at the end. Where shapes vary, the numbers come from a Random made from the
 * argument, so the same argument gives the same mesh; a draw that is added, dropped or moved
 * changes what is drawn after it. Lump, Mushroom and Skull add their shapes to the sculptor of the
 * caller. Methods that set clay.Place put it back to the identity before they finish.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>What a wood holds besides its trees: rocks, dead wood, mushrooms, what is left of old walls, and the camps of goblins.</summary>
public static class Wilds
{
    private static readonly Color Rock = Color.Hex(0x9a9c98);
    private static readonly Color Moss = Color.Hex(0x7fa552);
    private static readonly Color Old = Color.Hex(0xb7b2a2);
    private static readonly Color Wood = Palette.Bark.Darker(0.1f);

    // ---- stones

    /// <summary>As high as a man and more.</summary>
    public static Mesh Boulder(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 8 }, new Random(seed));
        // An even seed gives two lumps, an odd positive one three. They shrink by the factors 1,
        // 0.7 and 0.4, so the first, which stands in the middle, is the main stone.
        for (var i = 0; i < 2 + (seed % 2); i++)
        {
            // The size is drawn before the place, because the height of the middle is a share of
            // size.Y; it is low enough for the foot of the stone to sink into the ground.
            var size = new Vector3(Between(random, 0.8f, 1.2f), Between(random, 0.9f, 1.5f), Between(random, 0.7f, 1.1f)) * (1 - (i * 0.3f));
            Lump(clay, random, i == 0 ? new Vector3(0, size.Y * 0.4f, 0) : new Vector3(Between(random, -1.1f, 1.1f), size.Y * 0.35f, Between(random, -0.6f, 0.8f)), size, Rock);
        }
        return clay.ToMesh("boulder", 0.6f, 0.6f);
    }

    /// <summary>
    /// Adds one rough stone to the caller's sculptor and takes two numbers from the caller's
    /// random, one for the phase of the waves and one for the tint. Fewer rows and sides do for
    /// small stones.
    /// </summary>
    private static void Lump(Sculptor clay, Random random, Vector3 middle, Vector3 size, Color stone, int rows = 6, int sides = 8)
    {
        var (phase, tint) = (random.NextSingle() * 20, Color.Lerp(stone, Color.Hex(0xb7a98f), random.NextSingle() * 0.5f));
        clay.Surface(rows, sides, (turn, height) =>
        {
            var way = Sculptor.Direction(turn, height);
            // The three waves add up to 0.34 at most, so the factor stays between 0.66 and 1.34
            // and the stone can't turn inside out. It depends on the direction alone: equal
            // directions give equal points, and the surface closes where a turn ends. A random
            // number for each point would tear it open there.
            var rough = 1 + (0.14f * MathF.Sin((way.X * 6) + phase)) + (0.12f * MathF.Sin((way.Z * 7) + (phase * 2))) + (0.08f * MathF.Sin((way.Y * 9) + phase));
            // Moss lies where the direction points steeply up. Max keeps the darkening at zero for
            // the upper half and lets it grow to 0.12 straight below.
            return (middle + (way * size * rough), way.Y > 0.72f ? Color.Lerp(tint, Moss, 0.3f) : tint.Darker(0.12f * MathF.Max(-way.Y, 0)), 0);
        });
    }

    /// <summary>One piece of a rock face, one metre high; it is stretched to the height of its terrace.</summary>
    public static Mesh Cliff(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 8 }, new Random(seed));
        for (var i = 0; i < 3; i++)
        {
            // Blocks that lean back, with grass on the uppermost.
            var (x, tint) = (-0.5f + (i * 0.5f) + Between(random, -0.08f, 0.08f), Color.Lerp(Rock, Color.Hex(0xb7a98f), random.NextSingle() * 0.5f));
            // The height at which the lower block ends and the upper one begins, and how far the
            // lower one stands out to the front.
            var (split, out1) = (Between(random, 0.4f, 0.62f), Between(random, 0.05f, 0.22f));
            // The two blocks overlap, so that no gap shows between them. With split = 0.5 the
            // lower one reaches from -0.03 to 0.53 and the upper one from 0.49 to 1.01. Whatever
            // split is, the piece ends at 1.01, which the stretching to a terrace relies on.
            Block(new Vector3(x, split / 2, out1), new Vector3(Between(random, 0.66f, 0.8f), split + 0.06f, 0.72f), tint.Darker(0.08f));
            Block(new Vector3(x + Between(random, -0.1f, 0.1f), (split + 1) / 2, 0), new Vector3(Between(random, 0.62f, 0.74f), 1.02f - split, 0.68f), tint);
        }
        return clay.ToMesh("cliff", 0.55f, 0.3f);

        // Draws one number for the turn, after those that the caller drew for its arguments.
        void Block(Vector3 middle, Vector3 size, Color color)
        {
            // The turn comes first in the product, so the block turns about its own middle and is
            // moved afterwards; the other way round it would swing about the origin.
            clay.Place = Matrix4x4.CreateRotationY(Between(random, -0.22f, 0.22f)) * Matrix4x4.CreateTranslation(middle);
            // Three rings from the foot upwards: nearly straight up to 84 percent of the height,
            // then drawn in to a mossy top. The lower block gets this moss too, and it shows where
            // that block stands out.
            clay.Tube(
                [
                    new Ring(new Vector3(0, -size.Y / 2, 0), size.X / 2, size.Z / 2, color.Darker(0.1f), 0, 0.5f), new Ring(new Vector3(0, size.Y * 0.34f, 0), size.X * 0.49f, size.Z * 0.48f, color, 0, 0.5f),
                    new Ring(new Vector3(0, size.Y / 2, 0), size.X * 0.38f, size.Z * 0.36f, Color.Lerp(color, Moss, 0.45f), 0, 0.5f),
                ],
                7);
            clay.Place = Matrix4x4.Identity;
        }
    }

    // ---- old walls

    /// <summary>One piece of a wall of cut stone, one metre high; it is stretched to the height of its terrace.</summary>
    public static Mesh Masonry(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 15 }, new Random(seed));
        for (var row = 0; row < 4; row++)
        {
            for (var i = 0; i < 3; i++)
            {
                // Odd rows are shifted by 0.25, half a stone, so that the joints don't lie above
                // each other: the middles are at -0.625, -0.125 and 0.375 in even rows and at
                // -0.375, 0.125 and 0.625 in odd ones. The ends are therefore toothed and reach
                // beyond half a metre on either side.
                var x = -0.5f + (i * 0.5f) + (row % 2 * 0.25f) - 0.125f;
                clay.Box(new Vector3(x, 0.12f + (row * 0.25f), Between(random, -0.03f, 0.03f)), new Vector3(0.49f, 0.245f, 0.62f), Old.Lighter(random.NextSingle() * 0.15f).Darker(random.NextSingle() * 0.14f), 0, 0.97f);
            }
        }
        for (var i = 0; i < 2; i++)
        {
            // Two slabs cover the top. They are 0.77 wide and 0.76 apart, so they overlap by a
            // centimetre, and with a depth of 0.8 they stand out beyond the stones, which are 0.62
            // deep.
            clay.Place = Matrix4x4.CreateRotationY(Between(random, -0.05f, 0.05f)) * Matrix4x4.CreateTranslation(-0.38f + (i * 0.76f), 1, 0);
            clay.Box(Vector3.Zero, new Vector3(0.77f, 0.09f, 0.8f), Color.Lerp(Old.Lighter(random.NextSingle() * 0.15f), Moss, random.NextSingle() * 0.35f), 0, 0.95f);
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("masonry", 0.5f, 0.2f);
    }

    /// <summary>A wall of which time has taken the top.</summary>
    public static Mesh RuinWall(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 15 }, new Random(seed));
        for (var column = 0; column < 4; column++)
        {
            // The upper bound is excluded: each column gets two to six stones and ends at about
            // 0.73 to 2.21 metres, which makes the broken outline.
            var rows = random.Next(2, 7);
            for (var row = 0; row < rows; row++)
            {
                clay.Place = Matrix4x4.CreateRotationY(Between(random, -0.06f, 0.06f)) * Matrix4x4.CreateTranslation(-0.9f + (column * 0.6f) + (row % 2 * 0.12f), 0.18f + (row * 0.37f), 0);
                // Only the topmost stone of a column is mossy. It draws no number for its shade,
                // so the count of draws depends on the rows.
                clay.Box(Vector3.Zero, new Vector3(0.59f, 0.365f, 0.55f), row == rows - 1 ? Color.Lerp(Old, Moss, 0.35f) : Old.Lighter(random.NextSingle() * 0.18f), 0, 0.97f);
            }
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("ruin wall", 0.5f, 0.35f);
    }

    /// <summary>Whole, broken or fallen.</summary>
    public static Mesh Column(int kind)
    {
        var clay = new Sculptor { Crease = 22 };
        var height = (kind % 3) switch { 0 => 3.6f, 1 => 1.7f, _ => 2.6f };
        // The column is built upright in either case. For the fallen one the quarter turn sends
        // its upward axis towards -X; the shift by 1.3 then brings it roughly to the middle, and
        // 0.32, a little less than the radius, lets it sink in slightly. The other two get a base
        // instead, whose top at 0.3 is where the first drum begins.
        if (kind % 3 == 2)
            clay.Place = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(1.3f, 0.32f, 0);
        else
            clay.Box(new Vector3(0, 0.1f, 0), new Vector3(1.1f, 0.4f, 1.1f), Old, 0, 0.96f);
        // The cast cuts off the rest, so the height is only a rough wish: 1.7 gives two drums and
        // 2.6 gives four.
        var drums = (int)(height / 0.6f);
        for (var i = 0; i < drums; i++)
        {
            // A drum fills 0.58 of its 0.6 metres; the two centimetres left over show as a joint.
            // The first one goes from 0.3 to 0.88.
            var (low, high) = (0.3f + (i * 0.6f), 0.3f + ((i + 1) * 0.6f) - 0.02f);
            clay.Tube([new Ring(new Vector3(0, low, 0), 0.37f, 0.37f, Old.Lighter(i % 3 * 0.07f), 0), new Ring(new Vector3(i % 2 * 0.03f, high, 0), 0.35f, 0.35f, Old.Lighter(i % 3 * 0.07f), 0)], 9);
        }
        // Only the whole column carries a capital. Its place is reckoned from the number of drums
        // and not from the height, so it follows the last drum when the cast has cut something
        // off.
        if (kind % 3 == 0)
        {
            clay.Box(new Vector3(0, 0.42f + (drums * 0.6f), 0), new Vector3(1.05f, 0.26f, 1.05f), Old.Lighter(0.1f), 0);
            clay.Ball(new Vector3(0.2f, 0.56f + (drums * 0.6f), 0), new Vector3(0.45f, 0.12f, 0.4f), Moss, 0, 8, 4);
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("column", 0.5f, 0.35f);
    }

    /// <summary>A stone with a sign that shines a little.</summary>
    public static Mesh Runestone()
    {
        // With a fixed seed there is just one runestone, the same at each call.
        var (clay, random) = (new Sculptor { Crease = 10 }, new Random(5));
        clay.Box(new Vector3(0, 1.05f, 0), new Vector3(1.1f, 2.4f, 0.55f), Rock.Lighter(0.1f), 0, 0.72f);
        Lump(clay, random, new Vector3(0.6f, 0.1f, 0.2f), new Vector3(0.4f, 0.3f, 0.35f), Rock, 4, 6);
        Lump(clay, random, new Vector3(-0.55f, 0.1f, -0.1f), new Vector3(0.45f, 0.25f, 0.4f), Rock, 4, 6);
        var light = Color.Hex(0x8ff0e4);
        // One upright stroke and two slanting ones. Their z falls from 0.27 near the foot to 0.23
        // near the top to keep them close to the front of the slab, so a change to the slab needs
        // a change here.
        foreach (var (from, to) in new[] { (new Vector3(0, 0.7f, 0.27f), new Vector3(0, 1.8f, 0.23f)), (new Vector3(0, 1.7f, 0.235f), new Vector3(0.26f, 1.35f, 0.25f)), (new Vector3(0, 1.35f, 0.25f), new Vector3(-0.25f, 1f, 0.26f)) })
            Village.Beam(clay, from, to, light, 0.06f);
        return clay.ToMesh("runestone", 0.45f, 0.4f);
    }

    // ---- dead wood and what grows on it

    public static Mesh Stump(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 25 }, new Random(seed));
        // The foot is widest and lies under the ground. The pale rings make the cut: they begin
        // half a centimetre above the bark, and the last has radius 0, so the top closes in a
        // point by itself.
        clay.Tube([Bark(-0.1f, 0.52f, Wood.Darker(0.2f)), Bark(0.12f, 0.38f, Wood), Bark(0.5f, 0.33f, Wood.Lighter(0.1f)), Bark(0.505f, 0.31f, Color.Hex(0xd9b37c)), Bark(0.5f, 0, Color.Hex(0xe6c794))], 9, closed: false);
        for (var i = 0; i < 4; i++)
        {
            // Roots start 1.7 radians apart and are turned by less than 1, so two of them can't
            // fall on the same spot; the last stays below 6.1, short of a full turn. Each runs
            // outwards and down into the ground.
            var (sin, cos) = MathF.SinCos((i * 1.7f) + random.NextSingle());
            clay.Tube([new Ring(new Vector3(cos * 0.25f, 0.16f, sin * 0.25f), 0.12f, 0.1f, Wood, 0), new Ring(new Vector3(cos * 0.72f, -0.06f, sin * 0.72f), 0.05f, 0.05f, Wood.Darker(0.2f), 0)], 5);
        }
        Mushroom(clay, new Vector3(0.42f, 0.05f, 0.2f), 0.2f, Palette.Ochre);
        return clay.ToMesh("stump", 0.5f, 0.3f);

        static Ring Bark(float up, float radius, Color color) => new(new Vector3(0, up, 0), radius, radius, color, 0);
    }

    public static Mesh Trunk(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 25 }, new Random(seed));
        // Here the rings follow each other along X, since the trunk lies. At both ends the radius
        // jumps within one centimetre from the pale wood to the bark, which gives a sawn face. The
        // axis is at 0.31 with a radius of up to 0.38, so the trunk is sunk a little.
        clay.Tube([End(-1.7f, 0.33f, Color.Hex(0xd9b37c)), End(-1.69f, 0.38f, Wood), End(0, 0.35f, Wood.Lighter(0.08f)), End(1.6f, 0.29f, Wood), End(1.61f, 0.24f, Color.Hex(0xd9b37c))], 9, Vector3.UnitZ);
        clay.Tube([new Ring(new Vector3(0.5f, 0.5f, 0), 0.1f, 0.1f, Wood, 0), new Ring(new Vector3(0.75f, 1.05f, 0.12f), 0.05f, 0.05f, Wood, 0)], 6);
        clay.Ball(new Vector3(-0.4f, 0.6f, 0), new Vector3(0.65f, 0.12f, 0.28f), Moss, 0, 8, 4);
        // The feet are 0.32 to 0.37 away from the axis, about the radius of the trunk, so the
        // mushrooms sit on its side and don't float.
        for (var i = 0; i < 4; i++)
            Mushroom(clay, new Vector3(-1.1f + (i * 0.33f), 0.42f + (random.NextSingle() * 0.1f), 0.3f), 0.13f + (random.NextSingle() * 0.08f), Palette.Crimson);
        return clay.ToMesh("trunk", 0.5f, 0.35f);

        static Ring End(float x, float radius, Color color) => new(new Vector3(x, 0.31f, 0), radius, radius, color, 0);
    }

    /// <summary>A family of them, from knee-high to the size of a child.</summary>
    public static Mesh Mushrooms(int kind)
    {
        // The kind is the seed and also picks colour and size: the big one is 1.05 high for even
        // kinds and 0.62 for odd ones, so colour and size together repeat after six. Kinds are
        // counted from zero upwards; -1 would give the index -1 in caps and throw.
        var (clay, random) = (new Sculptor { Crease = 30 }, new Random(kind));
        Color[] caps = [Palette.Crimson, Color.Hex(0x6f7fd0), Palette.Ochre];
        Mushroom(clay, Vector3.Zero, kind % 2 == 0 ? 1.05f : 0.62f, caps[kind % 3]);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 1.5f) + random.NextSingle());
            Mushroom(clay, new Vector3(cos, 0, sin) * Between(random, 0.45f, 0.75f), Between(random, 0.16f, 0.42f), caps[kind % 3].Lighter(0.1f));
        }
        return clay.ToMesh("mushrooms", 0.45f, 0.3f);
    }

    /// <summary>
    /// Adds one mushroom to the caller's sculptor. All measures are shares of the height, so 0.2
    /// gives a cap with a radius of 0.096. It draws no random numbers, so adding one doesn't
    /// disturb the caller's sequence. The bone is passed on to every ring and ball.
    /// </summary>
    public static void Mushroom(Sculptor clay, Vector3 foot, float height, Color cap, int bone = 0)
    {
        var stem = Palette.Cream.Darker(0.06f);
        clay.Tube([Step(-0.05f, 0.15f, stem), Step(0.3f, 0.1f, stem), Step(0.72f, 0.11f, stem.Lighter(0.2f))], 8, closed: false);
        // The cap starts underneath, at the stem, runs out to the rim and then up to a point. The
        // stem ends at 0.72, above the start of the underside at 0.68, so no gap opens between
        // them.
        clay.Tube([Step(0.68f, 0.1f, stem.Darker(0.25f)), Step(0.62f, 0.44f, stem.Darker(0.12f)), Step(0.66f, 0.48f, cap), Step(0.82f, 0.4f, cap), Step(0.96f, 0.22f, cap.Lighter(0.12f)), Step(1, 0, cap.Lighter(0.18f))], 10, closed: false);
        for (var i = 0; i < 6; i++)
        {
            // Six spots, a sixth of a turn apart. The height serves as the starting angle, so
            // mushrooms of different sizes show their spots differently without a random number.
            var (sin, cos) = MathF.SinCos((i * 1.05f) + height);
            // Spots alternate between a lower and an upper circle. Both pairs lie close to the
            // outline of the cap above; if its rings change, these must follow, or the spots float
            // or vanish inside.
            var (radius, up) = i % 2 == 0 ? (0.41f, 0.79f) : (0.25f, 0.93f);
            clay.Ball(foot + (new Vector3(cos * radius, up, sin * radius) * height), new Vector3(0.06f, 0.035f, 0.06f) * height, Color.White, bone, 6, 3);
        }

        Ring Step(float up, float radius, Color color) => new(foot + new Vector3(0, up * height, 0), radius * height, radius * height, color, bone);
    }

    public static Mesh Fern(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 5 }, new Random(seed));
        var green = Color.Lerp(Color.Hex(0x4f8f3f), Color.Hex(0x86b64c), random.NextSingle());
        const int Leaves = 7;
        for (var i = 0; i < Leaves; i++)
        {
            // Each leaf has a seventh of a turn and strays by less than half of that, so
            // neighbours stay apart.
            var (sin, cos) = MathF.SinCos((i + (random.NextSingle() * 0.5f)) * MathF.Tau / Leaves);
            var (way, side, length) = (new Vector3(cos, 0, sin), new Vector3(-sin, 0, cos), Between(random, 0.45f, 0.65f));
            // The leaf rises from the ground to its highest point at 55 percent of its length and
            // then bends down to 0.16. Both halves use the bow with the same width of 0.1, so they
            // join without a step.
            var (root, bow, tip) = (way * 0.04f, (way * length * 0.55f) + new Vector3(0, 0.34f, 0), (way * length) + new Vector3(0, 0.16f, 0));
            Leaf(root, bow, 0.02f, 0.1f, green.Darker(0.25f), green);
            Leaf(bow, tip, 0.1f, 0, green, green.Lighter(0.2f));

            // The first two triangles make one face, the other two the same face with the corners
            // in reverse order, so the thin leaf has a front and a back. With a narrow of 0 the
            // corners b and c coincide, and the leaf ends in a point.
            void Leaf(Vector3 from, Vector3 to, float wide, float narrow, Color dark, Color light)
            {
                var (a, b, c, d) = (from - (side * wide), to - (side * narrow), to + (side * narrow), from + (side * wide));
                clay.Triangle(a, dark, b, light, c, light, 0);
                clay.Triangle(a, dark, c, light, d, dark, 0);
                clay.Triangle(c, light, b, light, a, dark, 0);
                clay.Triangle(d, dark, c, light, a, dark, 0);
            }
        }
        return clay.ToMesh("fern", 0, 0.1f);
    }

    /// <summary>Stands in shallow water and at its rim.</summary>
    public static Mesh Reeds(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 5 }, new Random(seed));
        for (var i = 0; i < 11; i++)
        {
            // The stalks begin 0.3 below the origin, so they still reach the ground when the
            // origin is at the water's surface.
            var root = new Vector3(Between(random, -0.35f, 0.35f), -0.3f, Between(random, -0.35f, 0.35f));
            var tip = root + new Vector3(Between(random, -0.18f, 0.18f), Between(random, 0.9f, 1.45f), Between(random, -0.18f, 0.18f));
            var green = Color.Lerp(Color.Hex(0x6f9f4a), Color.Hex(0xa9b85c), random.NextSingle());
            clay.Tube([new Ring(root, 0.022f, 0.022f, green.Darker(0.2f), 0), new Ring(tip, 0.006f, 0.006f, green, 0)], 3, closed: false);
            // Four of the eleven stalks, numbers 0, 3, 6 and 9, carry a brown head over their last
            // 0.24 metres.
            if (i % 3 == 0)
                clay.Tube([new Ring(tip - new Vector3(0, 0.24f, 0), 0.03f, 0.03f, Wood, 0), new Ring(tip, 0.03f, 0.03f, Wood.Darker(0.15f), 0)], 5);
        }
        return clay.ToMesh("reeds", 0, 0.1f);
    }

    /// <summary>Lies on the water.</summary>
    public static Mesh Lilies(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 20 }, new Random(seed));
        for (var i = 0; i < 5; i++)
        {
            var (middle, radius, turn) = (new Vector3(Between(random, -0.9f, 0.9f), 0.02f, Between(random, -0.9f, 0.9f)), Between(random, 0.2f, 0.34f), random.NextSingle() * 6);
            // Eight parts of 0.74 radians make 5.92, not a full turn of 6.28: the gap of about 21
            // degrees is the notch of the leaf. The turn decides where it points.
            for (var part = 0; part < 8; part++)
            {
                var (a, b) = (Outwards(turn + (part * 0.74f)), Outwards(turn + ((part + 1) * 0.74f)));
                // The later corner b comes before a, which makes the face look upwards; there is
                // no underside, as the leaf lies on the water.
                clay.Triangle(middle, Moss.Darker(0.1f), middle + (b * radius), Moss.Lighter(0.1f), middle + (a * radius), Moss.Lighter(0.1f), 0);
            }
            // Leaves 0, 2 and 4 bear a blossom. Its petals stand up at a slant and are seen from
            // both sides, so each is made twice, with the corners reversed and in another shade.
            if (i % 2 == 0)
            {
                for (var petal = 0; petal < 6; petal++)
                {
                    var way = Outwards(petal * 1.05f);
                    var side = Outwards((petal * 1.05f) + 1.57f) * 0.045f;
                    clay.Triangle(middle - side, middle + (way * 0.13f) + new Vector3(0, 0.12f, 0), middle + side, Palette.Rose.Lighter(0.4f), 0);
                    clay.Triangle(middle + side, middle + (way * 0.13f) + new Vector3(0, 0.12f, 0), middle - side, Palette.Rose.Lighter(0.2f), 0);
                }
                clay.Ball(middle + new Vector3(0, 0.04f, 0), new Vector3(0.04f), Palette.Gold, 0, 5, 3);
            }
        }
        return clay.ToMesh("lilies", 0, 0.1f);

        static Vector3 Outwards(float turn) => new(MathF.Cos(turn), 0, MathF.Sin(turn));
    }

    // ---- goblins

    /// <summary>Hides over crooked poles, open to the front.</summary>
    public static Mesh Tent(int kind)
    {
        var (clay, random) = (new Sculptor { Crease = 12 }, new Random(kind));
        var top = new Vector3(0, 2.5f, 0);
        const int Sides = 9;
        for (var i = 0; i < Sides; i++)
        {
            // The side to the front stays open.
            var (a, b) = (Foot(i + 0.5f), Foot(i + 1.5f));
            // The pole goes 0.45 beyond the point where the hides meet and strays by up to 0.25 to
            // each side, so the ends stick out crookedly above.
            Village.Beam(clay, a * 1.02f, top + new Vector3((random.NextSingle() - 0.5f) * 0.5f, 0.45f, (random.NextSingle() - 0.5f) * 0.5f), Wood, 0.08f);
            // The last side runs from 8.5 to 9.5, which is half a side to the left and right of
            // +Z, the front. The test comes after the pole, so the entrance keeps its pole and
            // lacks only the hide.
            if (i == Sides - 1)
                continue;
            var hide = Color.Lerp(Palette.Leather, Color.Hex(0xb08a5c), random.NextSingle()).Darker(0.1f);
            // Halfway up, the hide is pulled in by 8 percent towards the axis, so it sags between
            // foot and top. Neighbouring sides reckon the same point for their common edge and
            // thus meet.
            var (middleA, middleB) = (Vector3.Lerp(a, top, 0.5f) * new Vector3(0.92f, 1, 0.92f), Vector3.Lerp(b, top, 0.5f) * new Vector3(0.92f, 1, 0.92f));
            // A lower band from the foot to the middle and an upper one to the top, where both
            // high corners are the same point and the quad becomes a triangle.
            foreach (var (from, to, fromHigh, toHigh) in new[] { (a, b, middleA, middleB), (middleA, middleB, top, top) })
            {
                // The outer face, then the inner one with the corners in reverse order and much
                // darker, since one can look into the tent.
                clay.Quad(to, toHigh, fromHigh, from, hide, 0);
                clay.Quad(from, fromHigh, toHigh, to, hide.Darker(0.5f), 0);
            }
        }
        return clay.ToMesh("tent", 0.5f, 0.5f);

        static Vector3 Foot(float side)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
            return new Vector3(sin * 1.75f, 0, cos * 1.75f);
        }
    }

    /// <summary>One piece of a fence of pointed logs.</summary>
    public static Mesh Palisade(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 22 }, new Random(seed));
        for (var i = 0; i < 5; i++)
        {
            // The logs stand 0.4 apart and are 0.38 thick at the foot, so the piece is just under
            // two metres wide, like the rail that holds them.
            var (x, height, lean) = (-0.8f + (i * 0.4f), Between(random, 2, 2.5f), Between(random, -0.07f, 0.07f));
            var color = Wood.Lighter(random.NextSingle() * 0.25f);
            // The lean moves both upper rings alike, so the tip of 0.4 metres stays straight above
            // its log. The last ring has radius 0 and makes the point.
            clay.Tube([new Ring(new Vector3(x, -0.2f, 0), 0.19f, 0.19f, color.Darker(0.15f), 0), new Ring(new Vector3(x + lean, height - 0.4f, lean), 0.17f, 0.17f, color, 0), new Ring(new Vector3(x + lean, height, lean), 0, 0, Color.Hex(0xd9b37c), 0)], 7);
        }
        clay.Box(new Vector3(0, 1.35f, 0.17f), new Vector3(2, 0.1f, 0.08f), Wood.Darker(0.2f), 0);
        return clay.ToMesh("palisade", 0.5f, 0.35f);
    }

    /// <summary>A carved pole with a skull on it.</summary>
    public static Mesh Totem()
    {
        var clay = new Sculptor { Crease = 25 };
        Village.Post(clay, Vector3.Zero, 2.7f, 0.2f, Wood);
        // Three carved blocks, each 0.5 high with 0.15 of bare pole in between. Eyes and mouth are
        // placed from the block's y and its front at z = 0.25.
        foreach (var (y, color) in new[] { (0.7f, Palette.Crimson), (1.35f, Palette.Ochre), (2, Palette.Teal) })
        {
            clay.Box(new Vector3(0, y, 0), new Vector3(0.62f, 0.5f, 0.5f), color.Darker(0.15f), 0, 0.9f);
            foreach (var x in new[] { -0.14f, 0.14f })
                clay.Ball(new Vector3(x, y + 0.07f, 0.25f), new Vector3(0.08f, 0.08f, 0.05f), Palette.Bone, 0, 7, 4);
            clay.Box(new Vector3(0, y - 0.14f, 0.24f), new Vector3(0.34f, 0.08f, 0.06f), Palette.Ink, 0);
        }
        Skull(clay, new Vector3(0, 2.8f, 0), 1.3f);
        // The horns, one for each side by the sign of x. Their heights are absolute and not taken
        // from the skull, so they must be moved along with it.
        foreach (var side in new[] { -1f, 1f })
            clay.Tube([new Ring(new Vector3(side * 0.2f, 2.95f, 0), 0.09f, 0.09f, Palette.Bone, 0), new Ring(new Vector3(side * 0.55f, 3.1f, 0), 0.07f, 0.07f, Palette.Bone, 0), new Ring(new Vector3(side * 0.7f, 3.45f, 0), 0, 0, Palette.Bone.Darker(0.2f), 0)], 6);
        return clay.ToMesh("totem", 0.5f, 0.3f);
    }

    /// <summary>
    /// Adds a skull that looks towards +Z. Offsets and sizes are both multiplied by the size, so
    /// the proportions hold. The jaw reaches 0.14 times the size below the given point: in Bones,
    /// 0.12 - 0.14 * 0.8 leaves it just above the ground.
    /// </summary>
    private static void Skull(Sculptor clay, Vector3 at, float size)
    {
        clay.Ball(at + (new Vector3(0, 0.08f, 0) * size), new Vector3(0.19f, 0.18f, 0.2f) * size, Palette.Bone, 0, 9, 6);
        clay.Box(at + (new Vector3(0, -0.08f, 0.1f) * size), new Vector3(0.2f, 0.12f, 0.16f) * size, Palette.Bone.Darker(0.06f), 0);
        foreach (var x in new[] { -0.075f, 0.075f })
            clay.Ball(at + (new Vector3(x, 0.05f, 0.17f) * size), new Vector3(0.05f, 0.055f, 0.04f) * size, Palette.Ink, 0, 6, 4);
    }

    /// <summary>What a meal of goblins leaves.</summary>
    public static Mesh Bones(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 30 }, new Random(seed));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * 6);
            var at = new Vector3(Between(random, -0.5f, 0.5f), 0.04f, Between(random, -0.5f, 0.5f));
            // Half the length of a bone, laid to both sides of its middle; each is 0.32 long and
            // thinner in the middle than at the ends.
            var half = new Vector3(cos, 0, sin) * 0.16f;
            clay.Tube([new Ring(at - half, 0.03f, 0.03f, Palette.Bone, 0), new Ring(at, 0.018f, 0.018f, Palette.Bone, 0), new Ring(at + half, 0.032f, 0.032f, Palette.Bone, 0)], 5);
        }
        Skull(clay, new Vector3(0.1f, 0.12f, -0.1f), 0.8f);
        return clay.ToMesh("bones", 0.3f, 0.15f);
    }

    /// <summary>Half of a gate; the other half stands beside it the other way round.</summary>
    public static Mesh GateTower()
    {
        var clay = new Sculptor { Crease = 15 };
        Village.Wall(clay, new Vector3(0, -0.2f, 0), new Vector3(1.9f, 4.4f, 1.9f), Old, 3);
        clay.Box(new Vector3(0, 4.3f, 0), new Vector3(2.2f, 0.3f, 2.2f), Old.Darker(0.1f), 0);
        // Six battlements, three along the front and three along the back. They begin at 4.425,
        // slightly inside the slab that ends at 4.45, so no gap shows.
        foreach (var x in new[] { -0.85f, 0, 0.85f })
        {
            foreach (var z in new[] { -0.85f, 0.85f })
                clay.Box(new Vector3(x, 4.7f, z), new Vector3(0.45f, 0.55f, 0.45f), Old.Lighter(0.08f), 0);
        }
        // The banner's back is at z = 0.95, half the tower's width of 1.9, so it lies against the
        // front; the golden disc stands out a little from it.
        clay.Box(new Vector3(0, 2.7f, 0.98f), new Vector3(0.9f, 1.7f, 0.06f), Palette.Crimson.Darker(0.1f), 0);
        clay.Ball(new Vector3(0, 2.85f, 1.02f), new Vector3(0.24f, 0.24f, 0.04f), Palette.Gold, 0, 8, 4);
        clay.Ball(new Vector3(0.6f, 0.9f, 0.85f), new Vector3(0.5f, 0.6f, 0.3f), Moss, 0, 8, 5);
        return clay.ToMesh("gate tower", 0.5f, 0.5f);
    }

    /// <summary>
    /// Takes exactly one number from the random per call, which the fixed order of draws in the
    /// methods above depends on.
    /// </summary>
    private static float Between(Random random, float from, float to) => from + ((to - from) * random.NextSingle());
}
