/*
 * Builds the shapes of a village from boxes, balls, tubes and loose triangles, from workshops and
 * a windmill down to benches and garden beds. A builder creates its own Sculptor, adds pieces
 * directly or through shared helpers such as Post, Beam, Wall and Slates, and ends with ToMesh;
 * Sails goes on to wrap its mesh in an animated scene object. The pieces share the Sculptor's
 * Place, the transform for what is added next: Beam builds on it and restores it, while Wheel and
 * Crate overwrite it and leave the identity, so they cannot be used inside a turned frame. Matrix
 * products follow System.Numerics, where the leftmost factor acts first. Variation comes from
 * index arithmetic or a Random seeded with kind, so equal arguments repeat the same shape.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>What people build and leave standing around. Fronts look along z; what stands in lines runs along x.</summary>
public static class Village
{
    private static readonly Color Wood = Palette.Bark.Lighter(0.2f);
    private static readonly Color Dark = Palette.Bark.Darker(0.15f);
    private static readonly Color Straw = Color.Hex(0xe3c26a);
    private static readonly Color Ember = Color.Hex(0xff9436);

    // ---- places of work

    /// <summary>Open to the front, with a glowing forge at the back and the anvil before it.</summary>
    public static Mesh Smithy()
    {
        // The floor slab below is centred at y 0.06 and 0.24 high, so its top lies at 0.18. The
        // anvil stands at that height; change the two together.
        var clay = new Sculptor { Crease = 20 };
        clay.Box(new Vector3(0, 0.06f, 0), new Vector3(5.4f, 0.24f, 4.2f), Palette.Stone.Darker(0.1f), 0, 0.98f);
        foreach (var x in new[] { -2.4f, 2.4f })
        {
            Post(clay, new Vector3(x, 0, 1.8f), 2.6f, 0.11f, Dark);
            // The size is longer in z than in x, so Wall lays its five columns along z here. The
            // back wall below is longer in x and runs that way.
            Wall(clay, new Vector3(x, 0.15f, -0.2f), new Vector3(0.24f, 1.2f, 3.4f), Palette.Stone, 5);
            Beam(clay, new Vector3(x, 2.55f, 2), new Vector3(x, 2.55f, -1.9f), Dark);
            Post(clay, new Vector3(x, 0, -1.8f), 2.6f, 0.11f, Dark);
            // The gable peaks at 3.85, just under the ridge of the slates at 3.95, so its tip does
            // not break through the roof.
            var (front, back, top) = (new Vector3(x, 2.6f, 1.9f), new Vector3(x, 2.6f, -1.9f), new Vector3(x, 3.85f, 0));
            // The triangle is added twice with opposite winding, which gives the gable a face both
            // outwards and into the smithy.
            clay.Triangle(front, top, back, Wood, 0);
            clay.Triangle(back, top, front, Wood, 0);
        }
        Wall(clay, new Vector3(0, 0.15f, -1.85f), new Vector3(5, 2.3f, 0.26f), Palette.Stone, 9);
        Beam(clay, new Vector3(-2.5f, 2.6f, 1.8f), new Vector3(2.5f, 2.6f, 1.8f), Dark);
        // The forge with its hood.
        clay.Box(new Vector3(-1, 0.6f, -1.2f), new Vector3(1.9f, 1, 1.1f), Palette.Stone.Darker(0.2f), 0, 0.96f);
        clay.Box(new Vector3(-1, 1.11f, -1.2f), new Vector3(1.4f, 0.06f, 0.7f), Ember, 0);
        // Nine coals step along x from -1.5 to -0.54 while i % 3 moves them through three depths,
        // so a single loop gives a scattered bed. Even ones glow, odd ones are dark red.
        for (var i = 0; i < 9; i++)
            clay.Ball(new Vector3(-1.5f + (i * 0.12f), 1.15f, -1.3f + (i % 3 * 0.14f)), new Vector3(0.1f, 0.07f, 0.1f), i % 2 == 0 ? Ember : Palette.Crimson.Darker(0.4f), 0, 6, 4);
        clay.Box(new Vector3(-1, 2.3f, -1.4f), new Vector3(1.8f, 1, 0.9f), Palette.Stone.Darker(0.1f), 0, 0.5f);
        clay.Box(new Vector3(-1, 3.6f, -1.5f), new Vector3(0.8f, 2, 0.8f), Palette.Stone, 0, 0.92f);
        clay.Box(new Vector3(-1, 4.62f, -1.5f), new Vector3(0.96f, 0.16f, 0.96f), Palette.Stone.Darker(0.2f), 0);
        Anvil(clay, new Vector3(0.9f, 0.18f, 0.4f));
        Barrel(clay, new Vector3(1.9f, 0.18f, -1.2f), Dark);
        // Slates builds one slope, falling towards +z. The same call under a half turn gives the
        // rear slope, and both meet at z 0, where a turn about y leaves the ridge in place.
        foreach (var turn in new[] { 0, MathF.PI })
        {
            clay.Place = Matrix4x4.CreateRotationY(turn);
            Slates(clay, new Vector3(0, 2.45f, 2.45f), new Vector3(0, 3.95f, 0), 5.9f, Color.Hex(0x56708c));
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("smithy", 0.5f, 0.7f);
    }

    /// <summary>Where the sails of a windmill turn.</summary>
    public static readonly Vector3 Hub = new(0, 5.7f, 2.2f);

    /// <summary>A white tower on a foot of stone. <see cref="Sails"/> belong before it.</summary>
    public static Mesh Windmill()
    {
        // The foot is four rings of 14 stones. Its top row reaches y 1.495 and sticks out to about
        // 1.97, while the tower starts at 1.4 with radius 1.82, so the joint is hidden inside the
        // stones.
        var clay = new Sculptor { Crease = 20 };
        for (var row = 0; row < 4; row++)
        {
            for (var i = 0; i < 14; i++)
            {
                // Read from the left: push the stone out to the radius, turn it around the tower,
                // then lift it to its row. Turning first would push all stones out the same way.
                // The half step per row staggers the joints, and the radius shrinks by 0.05 a row.
                clay.Place = Matrix4x4.CreateTranslation(0, 0, 1.92f - (row * 0.05f)) * Matrix4x4.CreateRotationY((i + (row * 0.5f)) * MathF.Tau / 14) * Matrix4x4.CreateTranslation(0, 0.1f + (row * 0.4f), 0);
                clay.Box(Vector3.Zero, new Vector3(0.9f, 0.39f, 0.4f), Palette.Stone.Lighter(((i * 5) + (row * 3)) % 4 * 0.06f), 0, 0.97f);
            }
        }
        clay.Place = Matrix4x4.Identity;
        // Ten rings taper from radius 1.82 at y 1.4 to about 1.26 at y 6.17. The timbers and
        // windows below use positions worked out for this slope and have to follow if it changes.
        clay.Tube([.. Enumerable.Range(0, 10).Select(static row => new Ring(new Vector3(0, 1.4f + (row * 0.53f), 0), 1.82f - (row * 0.062f), 1.82f - (row * 0.062f), Palette.Cream, 0))], 14);
        for (var i = 0; i < 7; i++)
        {
            // Angle 0 points to the front. The half step keeps the timbers off it: the nearest two
            // stand at about 26 degrees to either side, x 0.78 at the foot, which leaves room for
            // the door, 1.1 wide.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 7);
            Beam(clay, new Vector3(sin * 1.8f, 1.5f, cos * 1.8f), new Vector3(sin * 1.26f, 6.2f, cos * 1.26f), Dark, 0.13f);
        }
        clay.Box(new Vector3(0, 0.95f, 1.98f), new Vector3(1.1f, 1.9f, 0.3f), Dark, 0);
        // The door's face is at z 2.18 and its frame's at 2.13; the small step keeps the two
        // surfaces from lying in one plane.
        clay.Box(new Vector3(0, 0.9f, 2.06f), new Vector3(0.86f, 1.75f, 0.24f), Wood, 0);
        // Each z follows the taper: the wall's radius is about 1.64 at height 2.9 and 1.48 at 4.3,
        // so both windows sit on the surface.
        foreach (var (y, z) in new[] { (2.9f, 1.66f), (4.3f, 1.49f) })
        {
            clay.Box(new Vector3(0, y, z), new Vector3(0.66f, 0.8f, 0.14f), Dark, 0);
            clay.Box(new Vector3(0, y, z + 0.03f), new Vector3(0.48f, 0.62f, 0.14f), Color.Hex(0xffe9a8), 0);
        }
        // The cap, in rings of shingles that lie over each other.
        for (var row = 0; row < 6; row++)
        {
            // A row starts wider and lower than the one beneath it ends. Row 0 closes at 1.38 *
            // 0.8 = 1.10 at y 6.45, and row 1 opens at 1.39 at y 6.38, which gives the overhanging
            // edge.
            var (low, high) = (1.66f * (1 - (row / 6.2f)), 1.66f * (1 - ((row + 1.25f) / 7.4f)));
            var roof = Color.Hex(0xb8553c).Lighter(row % 2 * 0.08f);
            clay.Tube([new Ring(new Vector3(0, 6.05f + (row * 0.33f), 0), low, low, roof, 0), new Ring(new Vector3(0, 6.45f + (row * 0.33f), 0), high * 0.8f, high * 0.8f, roof, 0)], 14);
        }
        // The axle starts inside the cap and passes Hub by 0.15, so it shows in front of the point
        // where the sails turn.
        Beam(clay, Hub with { Z = 0.8f }, Hub with { Z = 2.35f }, Dark, 0.3f);
        return clay.ToMesh("windmill", 0.5f, 0.7f);
    }

    /// <summary>The four sails of a windmill, which turn once in half a minute.</summary>
    public static SceneObject Sails(SceneObject parent, Material material)
    {
        // A turn is split into steps of 30 degrees because a full circle between two poses begins
        // and ends at the same orientation, and blending between them would show no motion.
        const int Steps = 12;
        const float Seconds = 30;
        var clay = new Sculptor { Crease = 20 };
        for (var sail = 0; sail < 4; sail++)
        {
            // The half step sets the sails at 45, 135, 225 and 315 degrees, a diagonal cross at
            // rest. Beam multiplies onto Place, so spar, cloth and slats all turn together.
            clay.Place = Matrix4x4.CreateRotationZ((sail + 0.5f) * MathF.PI / 2);
            Beam(clay, Vector3.Zero, new Vector3(0, 3.5f, 0), Dark, 0.12f);
            // The cloth lies before its frame, or that would shade it.
            clay.Box(new Vector3(0.42f, 2.1f, 0.16f), new Vector3(0.76f, 2.6f, 0.03f), Palette.Cream.Lighter(0.4f), 0);
            // The slats run from y 0.8 to 3.4, exactly the span of the cloth, which is 2.6 long
            // around 2.1.
            for (var slat = 0; slat < 6; slat++)
                clay.Box(new Vector3(0.42f, 0.8f + (slat * 0.52f), -0.02f), new Vector3(0.86f, 0.06f, 0.06f), Wood, 0);
            clay.Box(new Vector3(0.83f, 2.1f, 0.02f), new Vector3(0.06f, 2.66f, 0.06f), Wood, 0);
        }
        // The outer object stays still and carries the Animator, while the child is the part that
        // turns. The caller can therefore place the outer one, which is not moved to Hub here.
        var sails = new SceneObject("sails", parent);
        // The clip below lists its bone as "wheel", the name of this child; rename both together.
        var wheel = new SceneObject("wheel", sails).Add<MeshRenderer>();
        (wheel.Mesh, wheel.SharedMaterials) = (clay.ToMesh("sails", 0.5f, 0.7f), [material]);
        // Steps + 1 poses: number 12 is at -360 degrees, the same orientation as number 0, so the
        // loop closes without a jump.
        var turns = Enumerable.Range(0, Steps + 1).Select(static step => new BonePose(Vector3.Zero, Rotation.FromEuler(0, 0, step * -360f / Steps), Vector3.One));
        sails.Add<Animator>().Controller = new AnimatorController("sails", new AnimatorState("turn", new AnimationClip("turn", ["wheel"], [.. turns], Seconds, loops: true)));
        return sails;
    }

    /// <summary>
    /// Takes the foot of the block as its position and stacks upwards: wood to 0.45, the narrow
    /// waist, then the face up to 0.72. The horn points along +x.
    /// </summary>
    private static void Anvil(Sculptor clay, Vector3 at)
    {
        clay.Tube([new Ring(at, 0.26f, 0.26f, Dark, 0), new Ring(at + new Vector3(0, 0.45f, 0), 0.23f, 0.23f, Wood, 0)], 9);
        clay.Box(at + new Vector3(0, 0.52f, 0), new Vector3(0.3f, 0.14f, 0.2f), Palette.Ink, 0, 0.7f);
        clay.Box(at + new Vector3(0, 0.65f, 0), new Vector3(0.5f, 0.14f, 0.2f), Palette.Ink.Lighter(0.15f), 0);
        clay.Box(at + new Vector3(0.33f, 0.67f, 0), new Vector3(0.2f, 0.08f, 0.1f), Palette.Ink.Lighter(0.15f), 0, 0.6f);
    }

    /// <summary>Three boxes under a roof of straw, with hay and a trough.</summary>
    public static Mesh Stable()
    {
        var clay = new Sculptor { Crease = 20 };
        Planks(clay, new Vector3(0, 0, -1.7f), 7, 2.3f, 0);
        // The four rows of posts and partitions split the width into three boxes. The outer two
        // are walls, 2.2 high since their x is beyond 3; the inner ones stop at 1.25.
        foreach (var x in new[] { -3.5f, -1.17f, 1.17f, 3.5f })
        {
            Post(clay, new Vector3(x, 0, 1.6f), 2.5f, 0.11f, Dark);
            // Planks lays its boards along x. The quarter turn runs them along z, and the
            // translation after it sets the partition at x.
            clay.Place = Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, 0, -0.1f);
            Planks(clay, Vector3.Zero, 3.2f, MathF.Abs(x) > 3 ? 2.2f : 1.25f, 0);
            clay.Place = Matrix4x4.Identity;
        }
        // Each door is centred between the posts at 1.17 and 3.5. Less the posts' own thickness
        // that gap is 2.11, so a door 2.1 wide just fits; the middle box stays open.
        foreach (var x in new[] { -2.33f, 2.33f })
        {
            // Half doors with a cross.
            clay.Box(new Vector3(x, 0.62f, 1.62f), new Vector3(2.1f, 1, 0.08f), Wood, 0);
            Beam(clay, new Vector3(x - 0.95f, 0.2f, 1.69f), new Vector3(x + 0.95f, 1.05f, 1.69f), Dark);
            Beam(clay, new Vector3(x - 0.95f, 1.05f, 1.69f), new Vector3(x + 0.95f, 0.2f, 1.69f), Dark);
        }
        clay.Box(new Vector3(0, 0.1f, 0), new Vector3(7, 0.14f, 3.2f), Straw.Darker(0.15f), 0);
        // The heaps are balls centred at y 0.1, so about half of each is sunk and only a dome
        // shows above the litter.
        foreach (var (x, z, r) in new[] { (-0.2f, -0.6f, 0.62f), (0.4f, 0.1f, 0.45f), (-2.6f, -0.9f, 0.4f) })
            clay.Ball(new Vector3(x, 0.1f, z), new Vector3(r, r * 0.9f, r), Straw, 0, 9, 6);
        Beam(clay, new Vector3(-3.6f, 2.5f, 1.6f), new Vector3(3.6f, 2.5f, 1.6f), Dark);
        Thatch(clay, 8, 2.1f, 2.45f, 4.1f);
        return clay.ToMesh("stable", 0.5f, 0.7f);
    }

    /// <summary>A striped roof over crates of fruit.</summary>
    public static Mesh Stall(int kind)
    {
        var clay = new Sculptor { Crease = 20 };
        // Only odd or even matters for the cloth, but kind also picks the fruit below. It must not
        // be negative there, or the remainder could become a negative index.
        var (cloth, second) = kind % 2 == 0 ? (Palette.Crimson, Palette.Cream) : (Palette.Blue, Palette.Cream);
        foreach (var x in new[] { -1.35f, 1.35f })
        {
            // The front posts are shorter than the back ones because the cloth falls from 2.5 at
            // the back to 2.02 at the front.
            Post(clay, new Vector3(x, 0, 0.8f), 2.05f, 0.05f, Wood);
            Post(clay, new Vector3(x, 0, -0.8f), 2.5f, 0.05f, Wood);
        }
        const int Stripes = 8;
        for (var i = 0; i < Stripes; i++)
        {
            // Eight stripes share a width of 3.2, so each is 0.4 wide; stripe 0 goes from -1.6 to
            // -1.2. Both edges come from the index, so neighbours meet without a gap.
            var (from, to) = (-1.6f + (i * 3.2f / Stripes), -1.6f + ((i + 1) * 3.2f / Stripes));
            var color = i % 2 == 0 ? cloth : second;
            Cloth(new Vector3(from, 2.5f, -0.95f), new Vector3(to, 2.5f, -0.95f), new Vector3(from, 2.02f, 1.1f), new Vector3(to, 2.02f, 1.1f), color);
            // The flap hangs from the front edge and narrows by 0.03 on each side, which leaves a
            // notch between one stripe and the next.
            Cloth(new Vector3(from, 2.02f, 1.1f), new Vector3(to, 2.02f, 1.1f), new Vector3(from + 0.03f, 1.8f, 1.13f), new Vector3(to - 0.03f, 1.8f, 1.13f), color);
        }
        clay.Box(new Vector3(0, 0.45f, 0.35f), new Vector3(2.7f, 0.9f, 0.8f), Wood, 0, 1.02f);
        Color[] fruit = [Palette.Crimson, Palette.Ochre, Palette.Leaf, Palette.Plum];
        for (var crate = 0; crate < 4; crate++)
        {
            var x = -0.98f + (crate * 0.65f);
            clay.Box(new Vector3(x, 0.97f, 0.35f), new Vector3(0.58f, 0.16f, 0.62f), Wood.Lighter(0.2f), 0, 1.06f);
            // Three by three fruits, with i % 3 across and i / 3 in depth. The colour is taken
            // from crate + kind, so another kind shifts the order of the four crates.
            for (var i = 0; i < 9; i++)
                clay.Ball(new Vector3(x - 0.17f + (i % 3 * 0.17f), 1.07f, 0.18f + (i / 3 * 0.17f)), new Vector3(0.088f), fruit[(crate + kind) % 4].Lighter(i % 2 * 0.12f), 0, 6, 4);
        }
        return clay.ToMesh("stall", 0.45f, 0.5f);

        // Here a and b are the upper edge, c and d the lower. The second quad goes round the
        // corners the other way and so faces down, in a darker tone for the shaded underside.
        void Cloth(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color)
        {
            clay.Quad(c, a, b, d, color, 0);
            clay.Quad(c, d, b, a, color.Darker(0.35f), 0);
        }
    }

    // ---- in the middle of the village

    public static Mesh Well()
    {
        var clay = new Sculptor { Crease = 15 };
        for (var row = 0; row < 3; row++)
        {
            for (var i = 0; i < 12; i++)
            {
                // Out to the radius first, then round the well, then up to the row. The half step
                // per row sets each stone over a joint.
                clay.Place = Matrix4x4.CreateTranslation(0, 0, 1.05f) * Matrix4x4.CreateRotationY((i + (row * 0.5f)) * MathF.Tau / 12) * Matrix4x4.CreateTranslation(0, 0.13f + (row * 0.27f), 0);
                clay.Box(Vector3.Zero, new Vector3(0.55f, 0.26f, 0.34f), Palette.Stone.Lighter(((i * 5) + (row * 3)) % 4 * 0.06f), 0, 0.97f);
            }
        }
        clay.Place = Matrix4x4.Identity;
        // The stones' inner faces are 0.88 from the middle, so a disc of radius 0.92 runs into
        // them and leaves no gap at the rim.
        clay.Tube([new Ring(new Vector3(0, 0.42f, 0), 0.92f, 0.92f, Color.Hex(0x2f6f8f), 0), new Ring(new Vector3(0, 0.44f, 0), 0.92f, 0.92f, Color.Hex(0x3f8fb0), 0)], 12);
        foreach (var x in new[] { -1.12f, 1.12f })
            Post(clay, new Vector3(x, 0, 0), 2.3f, 0.08f, Dark);
        Beam(clay, new Vector3(-1.3f, 1.75f, 0), new Vector3(1.3f, 1.75f, 0), Wood);
        // The rope ends at 1.1, just inside the bucket, whose rim is at 1.12. The upper end meets
        // the crossbeam at 1.75.
        clay.Tube([new Ring(new Vector3(0.1f, 1.1f, 0), 0.01f, 0.01f, Straw, 0), new Ring(new Vector3(0.1f, 1.75f, 0), 0.01f, 0.01f, Straw, 0)], 4);
        clay.Tube([new Ring(new Vector3(0.1f, 0.85f, 0), 0.13f, 0.13f, Wood, 0), new Ring(new Vector3(0.1f, 1.12f, 0), 0.17f, 0.17f, Wood.Lighter(0.2f), 0)], 9);
        Slates(clay, new Vector3(0, 2.2f, 0.95f), new Vector3(0, 2.85f, 0), 3, Color.Hex(0xc8603f));
        // Slates knows a single slope, so a half turn with the same numbers makes the other side
        // of the roof.
        clay.Place = Matrix4x4.CreateRotationY(MathF.PI);
        Slates(clay, new Vector3(0, 2.2f, 0.95f), new Vector3(0, 2.85f, 0), 3, Color.Hex(0xc8603f));
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("well", 0.5f, 0.5f);
    }

    public static Mesh Signpost()
    {
        var clay = new Sculptor { Crease = 20 };
        Post(clay, Vector3.Zero, 2.2f, 0.07f, Dark);
        // The turns are in radians: 0.15 is about 9 degrees and 2.6 about 149, so the boards point
        // nearly opposite ways.
        foreach (var (y, turn, color) in new[] { (1.85f, 0.15f, Wood.Lighter(0.2f)), (1.45f, 2.6f, Wood) })
        {
            clay.Place = Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(0, y, 0);
            clay.Box(new Vector3(0.42f, 0, 0.08f), new Vector3(0.9f, 0.27f, 0.05f), color, 0);
            // The tip continues the board, which ends at x 0.87 and has its faces at z 0.105 and
            // 0.055. Each face gets its own triangle, and the rear one is wound the other way so
            // that it faces back.
            clay.Triangle(new Vector3(0.87f, -0.135f, 0.105f), new Vector3(0.87f, 0.135f, 0.105f), new Vector3(1.07f, 0, 0.105f), color, 0);
            clay.Triangle(new Vector3(0.87f, 0.135f, 0.055f), new Vector3(0.87f, -0.135f, 0.055f), new Vector3(1.07f, 0, 0.055f), color, 0);
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("signpost", 0.4f, 0.2f);
    }

    public static Mesh Lantern()
    {
        var clay = new Sculptor { Crease = 20 };
        Post(clay, Vector3.Zero, 2.4f, 0.06f, Dark);
        Beam(clay, new Vector3(0, 2.3f, 0), new Vector3(0, 2.3f, 0.6f), Dark, 0.08f);
        // The glass reaches slightly into the cap above and the plate below, so the lantern shows
        // no gaps. All three hang at z 0.52, near the end of the arm.
        clay.Box(new Vector3(0, 2.02f, 0.52f), new Vector3(0.2f, 0.28f, 0.2f), Color.Hex(0xffe08a), 0, 0.85f);
        clay.Box(new Vector3(0, 2.2f, 0.52f), new Vector3(0.28f, 0.1f, 0.28f), Palette.Ink, 0, 0.4f);
        clay.Box(new Vector3(0, 1.87f, 0.52f), new Vector3(0.24f, 0.04f, 0.24f), Palette.Ink, 0);
        return clay.ToMesh("lantern", 0.3f, 0.2f);
    }

    public static Mesh Bench()
    {
        // The back rest is at negative z, so whoever sits here looks along +z, as the fronts do.
        var clay = new Sculptor { Crease = 20 };
        foreach (var x in new[] { -0.65f, 0.65f })
            clay.Box(new Vector3(x, 0.2f, 0), new Vector3(0.12f, 0.4f, 0.36f), Dark, 0);
        clay.Box(new Vector3(0, 0.44f, 0), new Vector3(1.7f, 0.09f, 0.44f), Wood, 0);
        clay.Box(new Vector3(0, 0.78f, -0.24f), new Vector3(1.7f, 0.26f, 0.07f), Wood.Lighter(0.1f), 0);
        foreach (var x in new[] { -0.65f, 0.65f })
            clay.Box(new Vector3(x, 0.6f, -0.21f), new Vector3(0.09f, 0.6f, 0.06f), Dark, 0);
        return clay.ToMesh("bench", 0.45f, 0.25f);
    }

    // ---- stores

    /// <summary>Barrels, crates, sacks or cut wood.</summary>
    public static Mesh Stores(int kind)
    {
        var clay = new Sculptor { Crease = 20 };
        // Negative kinds other than multiples of four leave a negative remainder and end in the
        // default, the cut wood.
        switch (kind % 4)
        {
            case 0:
                Barrel(clay, Vector3.Zero, Wood);
                Barrel(clay, new Vector3(0.75f, 0, 0.2f), Wood.Lighter(0.12f));
                break;
            case 1:
                // Crate takes its centre, so a crate on the ground needs half its size as y: 0.35
                // for 0.7. The third rests on the first at 0.7 + 0.24 = 0.94.
                Crate(new Vector3(0, 0.35f, 0), 0.7f, 0.1f);
                Crate(new Vector3(0.8f, 0.28f, 0.15f), 0.55f, -0.3f);
                Crate(new Vector3(0.1f, 0.94f, 0), 0.48f, 0.5f);
                break;
            case 2:
                foreach (var (x, z, lean) in new[] { (0f, 0f, 0.1f), (0.55f, 0.12f, -0.15f), (0.25f, 0.5f, 0.2f) })
                {
                    // Leaning comes before moving, so each sack tips about its own foot and not
                    // about the origin of the mesh.
                    clay.Place = Matrix4x4.CreateRotationZ(lean) * Matrix4x4.CreateTranslation(x, 0, z);
                    // The radius swells to 0.3, draws in to 0.1 at the tied neck and opens again
                    // to 0.14 for the cloth above the knot.
                    clay.Tube([Sack(0, 0.24f), Sack(0.25f, 0.3f), Sack(0.5f, 0.25f), Sack(0.62f, 0.1f), Sack(0.72f, 0.14f)], 8);
                }
                break;
            default:
                // Rows of five, four and three logs. Each row moves by 0.145, half the spacing,
                // into the grooves of the one below; at that offset round logs 0.29 thick touch
                // when they are 0.25 higher.
                for (var row = 0; row < 3; row++)
                {
                    for (var i = 0; i < 5 - row; i++)
                        Log(new Vector3(0, 0.15f + (row * 0.25f), -0.6f + (i * 0.29f) + (row * 0.145f)));
                }
                break;
        }
        return clay.ToMesh("stores", 0.5f, 0.3f);

        // Takes the centre, not the foot. The body is only 0.94 of the size, so that the corner
        // posts and the batten stand out from it. Place ends as the identity, whatever it was
        // before.
        void Crate(Vector3 at, float size, float turn)
        {
            clay.Place = Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(at);
            clay.Box(Vector3.Zero, new Vector3(size * 0.94f), Wood.Lighter(0.15f), 0);
            foreach (var (x, z) in new[] { (-1f, -1f), (-1f, 1f), (1f, -1f), (1f, 1f) })
                clay.Box(new Vector3(x * size * 0.46f, 0, z * size * 0.46f), new Vector3(0.09f, size, 0.09f), Dark, 0);
            clay.Box(new Vector3(0, size * 0.46f, 0), new Vector3(size, 0.06f, 0.12f), Dark, 0);
            clay.Place = Matrix4x4.Identity;
        }

        static Ring Sack(float up, float radius) => new(new Vector3(0, up, 0), radius, radius * 0.85f, Color.Hex(0xc9ad7c), 0);

        // The log runs along x. Its two rings at each end are only 0.005 apart, so the colour
        // changes from pale cut wood to dark bark at a sharp edge and does not fade along the
        // length.
        void Log(Vector3 at) => clay.Tube([new Ring(at - new Vector3(0.6f, 0, 0), 0.14f, 0.14f, Straw.Darker(0.1f), 0), new Ring(at - new Vector3(0.595f, 0, 0), 0.145f, 0.145f, Dark, 0), new Ring(at + new Vector3(0.595f, 0, 0), 0.145f, 0.145f, Dark, 0), new Ring(at + new Vector3(0.6f, 0, 0), 0.14f, 0.14f, Straw.Darker(0.1f), 0)], 7, Vector3.UnitZ);
    }

    /// <summary>
    /// The rings go from bottom to top. Where wood meets iron two of them are 0.005 apart, which
    /// makes the hoop a raised band with a crisp edge. The last ring goes back down from 0.9 to
    /// 0.86 with a smaller radius, and so forms a lid sunk below the rim.
    /// </summary>
    private static void Barrel(Sculptor clay, Vector3 at, Color wood) => clay.Tube(
        [
            Hoop(0, 0.27f, wood), Hoop(0.18f, 0.325f, wood), Hoop(0.185f, 0.335f, Palette.Ink), Hoop(0.26f, 0.345f, Palette.Ink), Hoop(0.265f, 0.335f, wood),
            Hoop(0.45f, 0.35f, wood.Lighter(0.08f)), Hoop(0.64f, 0.335f, wood), Hoop(0.645f, 0.345f, Palette.Ink), Hoop(0.72f, 0.335f, Palette.Ink), Hoop(0.725f, 0.325f, wood),
            Hoop(0.9f, 0.27f, wood), Hoop(0.86f, 0.24f, wood.Darker(0.25f)),
        ],
        11);

    private static Ring Hoop(float up, float radius, Color color) => new(new Vector3(0, up, 0), radius, radius, color, 0);

    public static Mesh Hay(int kind)
    {
        var clay = new Sculptor { Crease = 25 };
        // Even kinds give a round stack with a pole through its top, odd ones three bales.
        if (kind % 2 == 0)
        {
            clay.Tube([new Ring(new Vector3(0, 0, 0), 1, 1, Straw.Darker(0.15f), 0), new Ring(new Vector3(0, 0.7f, 0), 1.1f, 1.1f, Straw, 0), new Ring(new Vector3(0, 1.4f, 0), 0.7f, 0.7f, Straw.Lighter(0.15f), 0), new Ring(new Vector3(0, 1.85f, 0), 0.1f, 0.1f, Straw.Lighter(0.25f), 0)], 10);
            Post(clay, new Vector3(0, 1.6f, 0), 0.6f, 0.04f, Dark);
        }
        else
        {
            // Each bale is 0.66 high. Two lie on the ground around y 0.35 and end at 0.68; the
            // third begins at 0.67 and so rests across both.
            foreach (var (at, turn) in new[] { (new Vector3(0, 0.35f, 0), 0f), (new Vector3(0.15f, 0.35f, 0.95f), 0.2f), (new Vector3(0.05f, 1, 0.45f), -0.15f) })
            {
                clay.Place = Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(at);
                clay.Box(Vector3.Zero, new Vector3(1.3f, 0.66f, 0.8f), Straw.Lighter(turn * 0.4f), 0, 0.98f);
                // The cords are boxes right through the bale, 0.03 larger than it in height and
                // depth, so that only a thin band stands out.
                foreach (var x in new[] { -0.35f, 0.35f })
                    clay.Box(new Vector3(x, 0, 0), new Vector3(0.05f, 0.69f, 0.83f), Dark, 0);
            }
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("hay", 0.45f, 0.4f);
    }

    /// <summary>A cart with two wheels, its shafts on the ground.</summary>
    public static Mesh Cart()
    {
        var clay = new Sculptor { Crease = 25 };
        CartBody(clay);
        // The centre is as high as the radius, so the wheel touches the ground. It also matches
        // the axle in CartBody, which lies at y 0.5 and reaches x 0.74.
        Wheel(clay, new Vector3(-0.72f, 0.5f, 0), 0.5f);
        Wheel(clay, new Vector3(0.72f, 0.5f, 0), 0.5f);
        return clay.ToMesh("cart", 0.5f, 0.4f);
    }

    /// <summary>Without its wheels, which turn on carts that drive.</summary>
    public static void CartBody(Sculptor clay)
    {
        clay.Box(new Vector3(0, 0.62f, -0.1f), new Vector3(1.2f, 0.1f, 2), Wood, 0);
        foreach (var x in new[] { -0.6f, 0.6f })
        {
            clay.Box(new Vector3(x, 0.86f, -0.1f), new Vector3(0.07f, 0.42f, 2), Wood.Lighter(0.12f), 0);
            // The shafts start under the floor at x 0.45 to either side and draw together to 0.36
            // at the front.
            Beam(clay, new Vector3(x * 0.75f, 0.6f, 0.8f), new Vector3(x * 0.6f, 0.5f, 2.1f), Dark, 0.08f);
        }
        clay.Box(new Vector3(0, 0.86f, -1.08f), new Vector3(1.2f, 0.42f, 0.07f), Wood.Lighter(0.12f), 0);
        Beam(clay, new Vector3(-0.74f, 0.5f, 0), new Vector3(0.74f, 0.5f, 0), Dark, 0.1f);
        // The load is round sacks centred at 0.95, between the floor and the top of the sides at
        // 1.07, so they bulge over the edge.
        foreach (var (x, z, color) in new[] { (-0.25f, -0.6f, Straw), (0.28f, -0.5f, Color.Hex(0xc9ad7c)), (0, 0.05f, Palette.Ochre), (-0.28f, 0.45f, Color.Hex(0xc9ad7c)), (0.28f, 0.5f, Palette.Teal) })
            clay.Ball(new Vector3(x, 0.95f, z), new Vector3(0.3f, 0.32f, 0.32f), color, 0, 8, 5);
    }

    /// <summary>
    /// The wheel stands in the plane of y and z and turns about x, with its centre at the given
    /// point. It overwrites Place and leaves the identity, so a transform set by the caller is
    /// neither used nor kept.
    /// </summary>
    public static void Wheel(Sculptor clay, Vector3 at, float radius)
    {
        const int Parts = 12;
        for (var i = 0; i < Parts; i++)
        {
            // Moves a piece of rim out along z, turns it about the axle, then carries it to the
            // wheel's centre. Twelve pieces at 0.93 of the radius need a length of about 0.50 of
            // it to meet; 0.54 lets the corners overlap.
            clay.Place = Matrix4x4.CreateTranslation(0, 0, radius * 0.93f) * Matrix4x4.CreateRotationX(i * MathF.Tau / Parts) * Matrix4x4.CreateTranslation(at);
            clay.Box(Vector3.Zero, new Vector3(0.08f, radius * 0.54f, 0.08f), Dark, 0);
            // Every second piece of rim gets a spoke, six in all. It is built in the same turned
            // frame, where the hub lies towards -z.
            if (i % 2 == 0)
                clay.Box(new Vector3(0, 0, -radius * 0.47f), new Vector3(0.05f, 0.06f, radius * 0.9f), Wood, 0);
        }
        clay.Place = Matrix4x4.CreateTranslation(at);
        clay.Box(Vector3.Zero, new Vector3(0.16f, 0.16f, 0.16f), Dark, 0);
        clay.Place = Matrix4x4.Identity;
    }

    // ---- gardens

    /// <summary>A frame of planks with rows of cabbages, carrots or flowers.</summary>
    public static Mesh Bed(int kind)
    {
        // The seed is kind, so a bed looks the same each time it is built. For flowers kind must
        // not be negative, because it is also part of an index into the petals.
        var (clay, random) = (new Sculptor { Crease = 20 }, new Random(kind));
        clay.Box(new Vector3(0, 0.1f, 0), new Vector3(2.9f, 0.2f, 1.5f), Color.Hex(0x6b4a33), 0, 0.96f);
        // Each pass adds one long plank at the front or back and one short plank at an end.
        foreach (var side in new[] { -1, 1 })
        {
            clay.Box(new Vector3(0, 0.13f, side * 0.78f), new Vector3(3.1f, 0.28f, 0.08f), Wood, 0);
            clay.Box(new Vector3(side * 1.5f, 0.13f, 0), new Vector3(0.08f, 0.28f, 1.6f), Wood, 0);
        }
        Color[] petals = [Palette.Rose, Palette.Gold, Color.White, Palette.Lilac, Palette.Crimson];
        for (var row = 0; row < 3; row++)
        {
            for (var i = 0; i < 6; i++)
            {
                // Six by three plants, 0.48 apart and centred on the bed. The height 0.2 is the
                // top of the soil, so the plants grow from its surface.
                var at = new Vector3(-1.2f + (i * 0.48f), 0.2f, -0.48f + (row * 0.48f));
                var green = Plants.Leaves.Lighter(random.NextSingle() * 0.25f);
                if (kind % 3 == 0)
                {
                    clay.Ball(at + new Vector3(0, 0.08f, 0), new Vector3(0.19f, 0.12f, 0.19f), green.Darker(0.1f), 0, 7, 4);
                    clay.Ball(at + new Vector3(0, 0.14f, 0), new Vector3(0.12f), green.Lighter(0.25f), 0, 6, 4);
                }
                else if (kind % 3 == 1)
                {
                    clay.Tube([new Ring(at, 0.05f, 0.05f, Palette.Ochre.Darker(0.1f), 0), new Ring(at + new Vector3(0, 0.05f, 0), 0.05f, 0.05f, Palette.Ochre, 0)], 5);
                    // 1.6 radians is a little over a quarter turn, so four blades spread nearly
                    // evenly round the root.
                    for (var leaf = 0; leaf < 4; leaf++)
                        Blade(clay, at, leaf * 1.6f, 0.3f, green);
                }
                else
                {
                    clay.Ball(at + new Vector3(0, 0.08f, 0), new Vector3(0.16f, 0.13f, 0.16f), green.Darker(0.05f), 0, 6, 4);
                    foreach (var (x, z) in new[] { (-0.07f, 0.03f), (0.08f, -0.05f), (0.01f, 0.09f) })
                        clay.Ball(at + new Vector3(x, 0.22f, z), new Vector3(0.06f, 0.05f, 0.06f), petals[(row + i + kind) % 5], 0, 5, 3);
                }
            }
        }
        return clay.ToMesh("bed", 0.4f, 0.2f);
    }

    /// <summary>
    /// The length is the height the tip gains, and it leans out by half of that: 0.3 gives a tip
    /// 0.3 up and 0.15 out. The base is 0.09 wide across the lean, and two windings make the leaf
    /// visible from both sides.
    /// </summary>
    private static void Blade(Sculptor clay, Vector3 root, float turn, float length, Color green)
    {
        var (sin, cos) = MathF.SinCos(turn);
        var (out1, side) = (new Vector3(cos, 0, sin), new Vector3(-sin, 0, cos) * 0.045f);
        var tip = root + (out1 * length * 0.5f) + new Vector3(0, length, 0);
        clay.Triangle(root - side, tip, root + side, green, 0);
        clay.Triangle(root + side, tip, root - side, green.Lighter(0.1f), 0);
    }

    /// <summary>One piece of a trimmed hedge.</summary>
    public static Mesh Hedge(int kind)
    {
        var (clay, random) = (new Sculptor { Crease = 12 }, new Random(kind));
        for (var i = 0; i < 3; i++)
        {
            // The lumps are 0.5 apart but about 0.84 wide, so they merge into one piece. Each
            // draws its own phase, which keeps their bumps from repeating.
            var (middle, phase) = (new Vector3(-0.5f + (i * 0.5f), 0.45f, 0), random.NextSingle() * 9);
            clay.Surface(4, 7, (turn, height) =>
            {
                var way = Sculptor.Direction(turn, height);
                // The bumps depend only on the direction, so samples that share a direction land
                // on the same point and the skin stays closed. The factor stays between 0.84 and
                // 1.16.
                var bumps = 1 + (0.08f * MathF.Sin((way.X * 6) + phase)) + (0.08f * MathF.Sin((way.Z * 7) - phase));
                return (middle + (way * bumps * new Vector3(0.42f, 0.52f, 0.36f)), Plants.Leaves.Darker(0.12f).Lighter(0.2f * MathF.Max(way.Y, 0)), 0);
            });
        }
        return clay.ToMesh("hedge", 0.6f, 0.4f);
    }

    /// <summary>One piece of a low wall of field stones.</summary>
    public static Mesh FieldWall(int kind)
    {
        var (clay, random) = (new Sculptor { Crease = 12 }, new Random(kind));
        for (var row = 0; row < 3; row++)
        {
            for (var i = 0; i < 4; i++)
            {
                // Odd rows move by 0.2 so that joints do not line up. Rows are 0.22 apart while
                // stones are 0.24 high, so the overlap covers gaps left by the tilting.
                var at = new Vector3(-0.72f + (i * 0.48f) + (row % 2 * 0.2f), 0.13f + (row * 0.22f), 0);
                // Turns a stone by up to 0.15 radians about y and 0.08 about z. Three random
                // numbers are drawn per stone, the last for its tone; another draw in between
                // would change all that follow.
                clay.Place = Matrix4x4.CreateFromYawPitchRoll((random.NextSingle() - 0.5f) * 0.3f, 0, (random.NextSingle() - 0.5f) * 0.16f) * Matrix4x4.CreateTranslation(at);
                clay.Box(Vector3.Zero, new Vector3(0.48f, 0.24f, 0.44f - (row * 0.05f)), Palette.Stone.Lighter(random.NextSingle() * 0.2f).Darker(0.05f), 0, 0.9f);
            }
        }
        clay.Place = Matrix4x4.Identity;
        return clay.ToMesh("field wall", 0.5f, 0.3f);
    }

    // ---- pieces of buildings

    internal static void Post(Sculptor clay, Vector3 foot, float height, float half, Color color) =>
        clay.Box(foot + new Vector3(0, (height / 2) - 0.15f, 0), new Vector3(half * 2, height + 0.3f, half * 2), color, 0, 0.94f);

    /// <summary>
    /// The box is built along z and turned towards the other end, then placed midway. It is 0.6 of
    /// its thickness longer than the distance, 0.048 past each end at 0.16, which fills the corners
    /// where beams meet. The ends must differ, as the direction comes from them. Place is extended,
    /// not replaced, and put back.
    /// </summary>
    internal static void Beam(Sculptor clay, Vector3 from, Vector3 to, Color color, float thick = 0.16f)
    {
        var (way, before) = (to - from, clay.Place);
        clay.Place = Matrix4x4.CreateFromQuaternion(Rotation.Look(way)) * Matrix4x4.CreateTranslation((from + to) / 2) * before;
        clay.Box(Vector3.Zero, new Vector3(thick, thick, way.Length() + (thick * 0.6f)), color, 0);
        clay.Place = before;
    }

    /// <summary>Rows of stones in slightly different tones, from the foot up.</summary>
    internal static void Wall(Sculptor clay, Vector3 foot, Vector3 size, Color stone, int columns)
    {
        const int Rows = 4;
        // The longer horizontal side decides which way the stones run; the other is the thickness.
        // With equal sides they run along z.
        var along = size.X > size.Z;
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // For a wall 5 wide with 9 columns a stone is about 0.56 long and the first centre
                // is at -2.22. Odd rows slide by 0.08 as a whole, so they stick out at one end and
                // fall short at the other.
                var (length, shift) = ((along ? size.X : size.Z) / columns, row % 2 * 0.08f);
                var at = (((column + 0.5f) / columns) - 0.5f) * (along ? size.X : size.Z);
                var middle = foot + new Vector3(along ? at + shift : 0, size.Y * (row + 0.5f) / Rows, along ? 0 : at + shift);
                var block = new Vector3(along ? length * 0.99f : size.X, size.Y / Rows * 0.985f, along ? size.Z : length * 0.99f);
                clay.Box(middle, block, stone.Lighter(((row * 3) + (column * 5)) % 4 * 0.055f), 0, 0.985f);
            }
        }
    }

    private static void Planks(Sculptor clay, Vector3 foot, float width, float height, Pull bones)
    {
        // Rounds down and then stretches the boards to fill the width: 3.2 gives 9 boards, each
        // 0.356 less a gap of 0.02. Widths below 0.35 give none.
        var count = (int)(width / 0.35f);
        for (var i = 0; i < count; i++)
        {
            var x = (((i + 0.5f) / count) - 0.5f) * width;
            // The remainders give a repeating pattern without a random source: heights differ by
            // 0, 0.03 or 0.06, shared between top and bottom, and tones by up to 0.15.
            clay.Box(foot + new Vector3(x, height / 2, 0), new Vector3((width / count) - 0.02f, height + (i * 7 % 3 * 0.03f), 0.08f), Wood.Lighter(i * 5 % 4 * 0.05f), bones);
        }
    }

    /// <summary>A sloping roof from its lower to its upper edge.</summary>
    internal static void Slates(Sculptor clay, Vector3 low, Vector3 high, float width, Color color)
    {
        // The slope for the smithy is about 2.87 long and gets 6 rows; very short ones still get
        // 2.
        var rows = Math.Max((int)((high - low).Length() / 0.45f), 2);
        // The width has to be at least 0.55. Below that there would be no columns, and the
        // divisions by it further down would give NaN.
        var columns = (int)(width / 0.55f);
        // This is the normal of the slope, since the rows run along x. Its sign depends on which
        // way the roof falls, so it is flipped to point up; the slates are lifted along it.
        var up = Vector3.Normalize(Vector3.Cross(high - low, Vector3.UnitX));
        if (up.Y < 0)
            up = -up;
        // The side that is seen from below.
        var (left, right) = (new Vector3(-width / 2, -0.03f, 0), new Vector3(width / 2, -0.03f, 0));
        clay.Quad(low + left, high + left, high + right, low + right, Dark, 0);
        // The same plate facing up, a dark ground that closes the gaps between the slates.
        clay.Quad(low + right, high + right, high + left, low + left, color.Darker(0.35f), 0);
        for (var row = 0; row < rows; row++)
        {
            // A slate covers 1.3 rows, so its upper end slips under the next row. The top row is
            // cut off at the ridge.
            var (from, to) = (Vector3.Lerp(low, high, (float)row / rows), Vector3.Lerp(low, high, MathF.Min((row + 1.3f) / rows, 1)));
            // One column more than fits, because odd rows are shifted by half a slate and need a
            // half piece at both ends. In even rows the extra column has no width and is skipped
            // below.
            for (var column = 0; column <= columns; column++)
            {
                var shift = row % 2 * 0.5f;
                var a = MathF.Max(column - shift, 0) / columns;
                var b = MathF.Min(column + 1 - shift, columns) / columns;
                if (b - a < 0.01f)
                    continue;
                var (x0, x1) = (new Vector3(((a - 0.5f) * width) + 0.01f, 0, 0), new Vector3(((b - 0.5f) * width) - 0.01f, 0, 0));
                var tone = color.Lighter(((row * 7) + (column * 5)) % 4 * 0.05f);
                // The lower edge is lifted by 0.09 and the upper by only 0.02, so each row lies
                // over the end of the one below. The next quad closes the front of that raised
                // edge.
                clay.Quad(from + x1 + (up * 0.09f), to + x1 + (up * 0.02f), to + x0 + (up * 0.02f), from + x0 + (up * 0.09f), tone, 0);
                clay.Quad(from + x1 - (up * 0.02f), from + x1 + (up * 0.09f), from + x0 + (up * 0.09f), from + x0 - (up * 0.02f), tone.Darker(0.3f), 0);
            }
        }
    }

    /// <summary>A thick roof of straw with soft edges, its ridge along x.</summary>
    internal static void Thatch(Sculptor clay, float length, float depth, float eave, float ridge)
    {
        clay.Crease = 35;
        foreach (var side in new[] { -1f, 1f })
        {
            const int Rows = 4;
            for (var row = 0; row < Rows; row++)
            {
                // These pairs hold depth in X and height in Y, so low.X is used as z below.
                var (low, high) = (At(row), At(row + 1));
                for (var column = 0; column < 10; column++)
                {
                    var (x0, x1) = (-length / 2 + (column * length / 10), -length / 2 + ((column + 1) * length / 10));
                    var tone = Straw.Darker(0.08f).Lighter(((row * 3) + (column * 7)) % 5 * 0.05f);
                    // The lower edge is raised by 0.1 but the upper is not, so each row stands out
                    // over the one beneath. The second sheet is the front of that step, and at the
                    // eave it is the thick edge of the straw.
                    Sheet(new Vector3(x0, low.Y + 0.1f, low.X), new Vector3(x0, high.Y, high.X), new Vector3(x1, high.Y, high.X), new Vector3(x1, low.Y + 0.1f, low.X), tone);
                    Sheet(new Vector3(x0, low.Y - 0.16f, low.X), new Vector3(x0, low.Y + 0.1f, low.X), new Vector3(x1, low.Y + 0.1f, low.X), new Vector3(x1, low.Y - 0.16f, low.X), tone.Darker(0.3f));
                }
            }
            // The loop's two signs are used again here, this time for the two ends along x, so
            // each pass adds one gable.
            Gable(side);

            Vector2 At(int row)
            {
                var part = (float)row / Rows;
                // Goes from full depth at the eave to 0 at the ridge. The last factor makes the
                // slope bulge a little: with a depth of 2.1 the middle lies at 1.10 and not 1.05.
                return new Vector2(side * depth * (1 - part) * (1 + (0.1f * part)), float.Lerp(eave, ridge, part));
            }

            // Mirroring in z reverses the winding, so one side takes the corners backwards to keep
            // both slopes facing out. Callers pass the same order for both.
            void Sheet(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color)
            {
                if (side < 0)
                    clay.Quad(a, b, c, d, color, 0);
                else
                    clay.Quad(d, c, b, a, color, 0);
            }
        }
        clay.Tube([new Ring(new Vector3(-length / 2, ridge + 0.04f, 0), 0.2f, 0.16f, Straw.Darker(0.2f), 0), new Ring(new Vector3(length / 2, ridge + 0.04f, 0), 0.2f, 0.16f, Straw.Darker(0.2f), 0)], 7, Vector3.UnitZ);
        // Sets a fixed 20, the value Stable began with, and not whatever the caller had; a
        // Sculptor with another crease needs it set again after this call.
        clay.Crease = 20;

        void Gable(float side)
        {
            // The gable stands 0.35 in from the end of the roof and stays a little below and
            // inside the straw, so the thatch hangs over it.
            var x = side * ((length / 2) - 0.35f);
            var (a, b, top) = (new Vector3(x, eave - 0.05f, -depth * 0.85f), new Vector3(x, eave - 0.05f, depth * 0.85f), new Vector3(x, ridge - 0.1f, 0));
            clay.Triangle(a, top, b, Wood, 0);
            clay.Triangle(b, top, a, Wood, 0);
        }
    }
}
