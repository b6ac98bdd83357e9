/*
 * Builds the meshes of rocks, fences, houses, campfires and chests, and puts any mesh into the
 * scene. Each builder fills a Sculptor of its own and ends with ToMesh; Create then wraps the mesh
 * in an object with the one shared material. Only rocks vary by seed and houses by roof colour,
 * the others come out the same each time. The Sculptor's Place and Crease hold for whatever is
 * added after they are set, so the order of steps matters, and the house's helpers put Place back
 * when done.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>What stands around: rocks, houses, fences. Each kind comes in as many shapes as there are seeds.</summary>
public static class Scenery
{
    /// <summary>
    /// Place, turn and size count from the parent. The turn is about the vertical axis, and the
    /// object takes the mesh's name.
    /// </summary>
    public static SceneObject Create(Mesh mesh, Vector3 place, float turn = 0, float size = 1, SceneObject? parent = null)
    {
        var made = new SceneObject(mesh.Name, parent) { LocalPosition = place, LocalEuler = new Vector3(0, turn, 0), LocalScale = new Vector3(size) };
        var renderer = made.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        // The same instance for all, so a change to it shows on everything made here.
        renderer.SharedMaterials = [Material];
        return made;
    }

    /// <summary>One for all: the colours lie in the meshes.</summary>
    public static Material Material { get; } = MakeMaterial();

    /// <summary>
    /// Runs once, when the class is initialised.
    /// </summary>
    private static Material MakeMaterial()
    {
        var material = new Material("Character") { Name = "scenery" };
        material.Set("_RimWidth", 0.12f);
        return material;
    }

    public static Mesh Rock(int seed)
    {
        var (clay, random) = (new Sculptor { Crease = 8 }, new Random(seed));
        // Seeds from 0 up give 1, 2 or 3 lumps in turn.
        for (var i = 0; i < 1 + (seed % 3); i++)
        {
            // The second lump is half as large as drawn, the third a third.
            var size = new Vector3(Between(random, 0.4f, 0.65f), Between(random, 0.3f, 0.5f), Between(random, 0.35f, 0.55f)) / (i + 1);
            // The first lump sits in the middle, the others in front of it. Centres lie lower than
            // the half height, so all are sunk into the ground.
            var middle = i == 0 ? new Vector3(0, size.Y * 0.45f, 0) : new Vector3(Between(random, -0.7f, 0.7f), size.Y * 0.4f, Between(random, 0.2f, 0.55f));
            var (phase, tint) = (random.NextSingle() * 20, Color.Lerp(Palette.Stone, Color.Hex(0xb7a98f), random.NextSingle() * 0.6f));
            // The points lie at heights -1, -0.81, -0.31, 0.31, 0.81 and 1, so the moss, from 0.75
            // up, colours the top two levels.
            clay.Surface(5, 8, (turn, height) =>
            {
                var direction = Sculptor.Direction(turn, height);
                // Between 0.61 and 1.39, so a point moves only along its direction and the lump
                // never folds through its middle.
                var rough = 1 + (0.16f * MathF.Sin((direction.X * 7) + phase)) + (0.13f * MathF.Sin((direction.Z * 8) + (phase * 2))) + (0.1f * MathF.Sin((direction.Y * 9) + phase));
                // Moss on top.
                var color = direction.Y > 0.75f ? Color.Lerp(tint, Plants.Leaves, 0.25f) : tint;
                return (middle + (direction * size * rough), color, 0);
            });
        }
        return clay.ToMesh("rock", 0.6f, 0.35f);
    }

    // ---- what people build

    /// <summary>Two posts with rails, two metres long along x.</summary>
    public static Mesh Fence()
    {
        var clay = new Sculptor { Crease = 20 };
        var wood = Palette.Bark.Lighter(0.28f);
        // No post at x = 1: the next piece, set two metres on, brings it.
        foreach (var x in new[] { -1f, 0f })
        {
            clay.Box(new Vector3(x, 0.42f, 0), new Vector3(0.12f, 0.94f, 0.12f), wood.Darker(0.1f), 0, 0.9f);
            clay.Box(new Vector3(x, 0.91f, 0), new Vector3(0.15f, 0.05f, 0.15f), wood, 0, 0.7f);
        }
        foreach (var (y, tilt) in new[] { (0.38f, 0.012f), (0.68f, -0.015f) })
        {
            // Tilted first and lifted after, so the rail turns about its own middle; its ends move
            // about 1 cm. The posts come earlier because they need Place unchanged.
            clay.Place = Matrix4x4.CreateRotationZ(tilt) * Matrix4x4.CreateTranslation(0, y, 0);
            clay.Box(Vector3.Zero, new Vector3(2.02f, 0.11f, 0.05f), wood, 0);
        }
        return clay.ToMesh("fence", 0.5f, 0.2f);
    }

    /// <summary>A timbered cottage, five metres wide, its door to the front (z).</summary>
    public static Mesh House(Color roof)
    {
        var clay = new Sculptor { Crease = 20 };
        var (plaster, timber, stone) = (Palette.Cream, Palette.Bark.Darker(0.15f), Palette.Stone);
        // W and D are half sizes: the walls are 4.4 by 3.6, and the roof makes it 5.24 wide. Wall
        // and Ridge are heights above the ground.
        const float W = 2.2f;
        const float D = 1.8f;
        const float Wall = 2.5f;
        const float Ridge = 4.5f;
        // Reaches from -0.1 to 0.5 and stands out 0.12 around the walls, whose plaster starts at
        // 0.4 and so leaves no gap.
        clay.Box(new Vector3(0, 0.2f, 0), new Vector3((W * 2) + 0.24f, 0.6f, (D * 2) + 0.24f), stone, 0, 0.98f);
        Plaster();
        // gables, to the left and right
        foreach (var side in new[] { -1f, 1f })
        {
            Beam(new Vector3(side * W, Wall, -D), new Vector3(side * W, Wall, D));
            Beam(new Vector3(side * W, Wall, 0), new Vector3(side * W, Ridge - 0.2f, 0));
            Beam(new Vector3(side * W, 0.5f, 0), new Vector3(side * W, Wall, 0));
        }
        foreach (var x in new[] { -W, -0.85f, 0.85f, W })
        {
            foreach (var z in new[] { -D, D })
                Beam(new Vector3(x, 0.45f, z), new Vector3(x, Wall, z));
        }
        foreach (var z in new[] { -D, D })
        {
            Beam(new Vector3(-W, Wall - 0.06f, z), new Vector3(W, Wall - 0.06f, z));
            Beam(new Vector3(-W, 0.55f, z), new Vector3(W, 0.55f, z));
            // Braces, from the corner posts down to the posts beside the door.
            Beam(new Vector3(-W, 1.5f, z), new Vector3(-0.85f, 0.6f, z));
            Beam(new Vector3(W, 1.5f, z), new Vector3(0.85f, 0.6f, z));
        }
        Roof();
        // door with two steps
        clay.Box(new Vector3(0, 1.28f, D + 0.03f), new Vector3(1.12f, 1.75f, 0.12f), timber, 0);
        // Its face lies 0.04 in front of the frame, which is larger and shows around it.
        clay.Box(new Vector3(0, 1.25f, D + 0.08f), new Vector3(0.88f, 1.6f, 0.1f), Palette.Leather, 0);
        clay.Ball(new Vector3(0.3f, 1.2f, D + 0.16f), new Vector3(0.045f), Palette.Gold, 0, 6, 4);
        clay.Box(new Vector3(0, 0.3f, D + 0.35f), new Vector3(1.3f, 0.26f, 0.5f), stone.Lighter(0.15f), 0);
        clay.Box(new Vector3(0, 0.14f, D + 0.65f), new Vector3(1.6f, 0.24f, 0.5f), stone.Lighter(0.15f), 0);
        foreach (var x in new[] { -1.5f, 1.5f })
            Window(new Vector3(x, 1.75f, D), 0);
        foreach (var side in new[] { -1f, 1f })
        {
            // W is the depth here, because Window turns the place about the middle of the house: z
            // = W ends up on the gable at x = W or -W.
            Window(new Vector3(0.9f, 1.6f, W), side * 90);
            Window(new Vector3(-0.9f, 1.6f, W), side * 90);
        }
        // chimney
        clay.Box(new Vector3(-1.2f, 4.1f, -0.7f), new Vector3(0.55f, 1.7f, 0.55f), stone, 0, 0.92f);
        clay.Box(new Vector3(-1.2f, 4.98f, -0.7f), new Vector3(0.68f, 0.14f, 0.68f), stone.Darker(0.2f), 0);
        return clay.ToMesh("house", 0.5f, 0.7f);

        // In small pieces, so that soft shade has corners to lie on.
        void Plaster()
        {
            // Walls run from 0.4 to 2.5, gables on to 4.38, just under the ridge.
            var (wall, gable) = (new Vector3(0, Wall - 0.4f, 0), new Vector3(0, Ridge - 0.12f - Wall, 0));
            foreach (var side in new[] { -1f, 1f })
            {
                // Corner and direction change sign together, so both walls face outwards.
                clay.Sheet(new Vector3(side * W, 0.4f, side * D), new Vector3(side * W * -2, 0, 0), wall, 18, 9, plaster, 0);
                clay.Sheet(new Vector3(side * W, 0.4f, side * -D), new Vector3(0, 0, side * D * 2), wall, 14, 9, plaster, 0);
                // With narrowTop 0 the sheet runs to a point, and the Sculptor drops the triangles
                // that have no area there.
                clay.Sheet(new Vector3(side * W, Wall, side * -D), new Vector3(0, 0, side * D * 2), gable, 12, 8, plaster, 0, narrowTop: 0);
            }
        }

        void Beam(Vector3 from, Vector3 to)
        {
            var way = to - from;
            // The box is long along z. It is turned first and then moved to the middle between the
            // ends.
            clay.Place = Matrix4x4.CreateFromQuaternion(Rotation.Look(way)) * Matrix4x4.CreateTranslation((from + to) / 2);
            // The extra 0.1 lets beams run 0.05 past each end, which fills the corners.
            clay.Box(Vector3.Zero, new Vector3(0.14f, 0.14f, way.Length() + 0.1f), timber, 0);
            // Doors, steps and chimney are given in the house's own measures and would land on the
            // last beam without this.
            clay.Place = Matrix4x4.Identity;
        }

        void Window(Vector3 place, float turn)
        {
            // Moved first, then turned, the reverse of Beam, so that the turn carries the window
            // around the house.
            clay.Place = Matrix4x4.CreateTranslation(place) * Matrix4x4.CreateFromQuaternion(Rotation.FromEuler(0, turn, 0));
            clay.Box(new Vector3(0, 0, 0.03f), new Vector3(0.74f, 0.84f, 0.1f), timber, 0);
            // The faces of frame, pane and bars lie at 0.08, 0.1 and 0.12, each in front of the
            // last, so none flicker in one plane.
            clay.Box(new Vector3(0, 0, 0.06f), new Vector3(0.58f, 0.68f, 0.08f), Color.Hex(0xffe9a8), 0);
            clay.Box(new Vector3(0, 0, 0.08f), new Vector3(0.05f, 0.68f, 0.08f), timber, 0);
            clay.Box(new Vector3(0, 0, 0.08f), new Vector3(0.58f, 0.05f, 0.08f), timber, 0);
            clay.Box(new Vector3(0, -0.48f, 0.14f), new Vector3(0.8f, 0.14f, 0.22f), Palette.Leather, 0);
            for (var i = 0; i < 5; i++)
                clay.Ball(new Vector3(-0.3f + (i * 0.15f), -0.38f, 0.15f), new Vector3(0.085f), i % 2 == 0 ? Palette.Rose : Plants.Leaves, 0, 6, 4);
            clay.Place = Matrix4x4.Identity;
        }

        void Roof()
        {
            // Rows of shingles that lie over each other, their lower edge free.
            const int Rows = 9;
            const float Out = 0.42f;
            // X is the distance from the ridge, Y the height; side later puts X to the front or
            // the back.
            var (eave, top) = (new Vector2(D + 0.5f, Wall - 0.38f), new Vector2(0, Ridge));
            foreach (var side in new[] { -1f, 1f })
            {
                // What shows between them.
                var width = new Vector3(side * (W + Out) * -2, 0, 0);
                clay.Sheet(new Vector3(side * (W + Out), eave.Y - 0.02f, eave.X * side), width, new Vector3(0, top.Y - eave.Y, -eave.X * side), 6, 4, roof.Darker(0.35f), 0);
                for (var row = 0; row < Rows; row++)
                {
                    // A row is 1.35 rows long and so reaches 0.35 under the next. The last would
                    // end at 1.04 and is held at 1.02, hidden by the ridge beam.
                    var (low, high) = (Vector2.Lerp(eave, top, (float)row / Rows), Vector2.Lerp(eave, top, Math.Min((row + 1.35f) / Rows, 1.02f)));
                    const int Columns = 11;
                    for (var column = 0; column < Columns; column++)
                    {
                        // Odd rows start half a shingle to the left, so the joints don't line up.
                        var shift = row % 2 * 0.5f;
                        // A shingle is 5.24 / 10.5, about 0.5 wide. Cut at the edges, even rows
                        // end with half a one and odd rows begin with it.
                        var x0 = MathF.Max(-W - Out, -W - Out + ((column - shift) * ((W + Out) * 2 / (Columns - 0.5f))));
                        var x1 = MathF.Min(W + Out, -W - Out + ((column + 1 - shift) * ((W + Out) * 2 / (Columns - 0.5f))));
                        // Four shades by a fixed pattern; a neighbour in the row is always one
                        // step on, so never alike.
                        var color = roof.Lighter(((row * 7) + (column * 5)) % 4 * 0.045f);
                        // 0.01 less on each side leaves a joint through which the dark sheet
                        // shows.
                        Shingle(x0 + 0.01f, x1 - 0.01f, low, high, color, side);
                    }
                }
            }
            clay.Box(new Vector3(0, Ridge + 0.08f, 0), new Vector3((W + Out) * 2, 0.16f, 0.26f), roof.Darker(0.2f), 0, 0.98f);
        }

        void Shingle(float x0, float x1, Vector2 low, Vector2 high, Color color, float side)
        {
            const float Thick = 0.08f;
            Vector3 At(float x, Vector2 at, float up) => new(x, at.Y + up, at.X * side);
            // The lower edge is lifted 0.08 and the upper only 0.02, so each shingle lies on the
            // one below.
            var (a, b, c, d) = (At(x0, low, Thick), At(x0, high, 0.02f), At(x1, high, 0.02f), At(x1, low, Thick));
            var (e, f) = (At(x0, low, -0.02f), At(x1, low, -0.02f));
            // Mirroring by side turns the winding around, so the corners go in the other order to
            // keep the faces outwards.
            if (side < 0)
            {
                clay.Quad(a, b, c, d, color, 0);
                clay.Quad(e, a, d, f, color.Darker(0.3f), 0);
            }
            else
            {
                clay.Quad(d, c, b, a, color, 0);
                clay.Quad(f, d, a, e, color.Darker(0.3f), 0);
            }
        }
    }

    /// <summary>Logs in a ring of stones; <see cref="Fire.Create"/> belongs on top.</summary>
    public static Mesh Campfire()
    {
        // A fixed seed: every campfire is alike.
        var (clay, random) = (new Sculptor { Crease = 10 }, new Random(3));
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            clay.Ball(new Vector3(cos * 0.44f, 0.05f, sin * 0.44f), new Vector3(0.12f, Between(random, 0.09f, 0.13f), 0.1f), Palette.Stone.Darker(random.NextSingle() * 0.2f), 0, 6, 4);
        }
        // For the logs only. Seven sides meet at about 51 degrees, above 40, so the logs stay
        // angular.
        clay.Crease = 40;
        for (var i = 0; i < 5; i++)
        {
            // The logs lean inwards, and their charred upper ends pass the middle by 0.04, so that
            // they cross.
            var (sin, cos) = MathF.SinCos((i + 0.3f) * MathF.Tau / 5);
            clay.Tube(
                [
                    new Ring(new Vector3(cos * 0.3f, 0.05f, sin * 0.3f), 0.055f, 0.055f, Palette.Bark, 0),
                    new Ring(new Vector3(cos * -0.04f, 0.32f, sin * -0.04f), 0.045f, 0.045f, Palette.Bark.Darker(0.65f), 0),
                ],
                7);
        }
        return clay.ToMesh("campfire", 0.6f, 0.25f);
    }

    /// <summary>Holds what has been dropped.</summary>
    public static Mesh Chest()
    {
        var clay = new Sculptor { Crease = 25 };
        var (wood, iron) = (Palette.Leather.Lighter(0.1f), Palette.Gold);
        // Widens by 1.03 to the top, to 0.2575 by 0.175 from the middle, which fits the lid.
        clay.Box(new Vector3(0, 0.13f, 0), new Vector3(0.5f, 0.26f, 0.34f), wood, 0, 1.03f);
        // The lid runs along x, the side Tube takes by default; crossing that with itself gives no
        // direction, hence z. Width now lies along z and depth upwards. The lower half is hidden
        // in the box.
        clay.Tube([Lid(-0.257f), Lid(0.257f)], 12, Vector3.UnitZ);
        foreach (var x in new[] { -0.19f, 0.19f })
        {
            clay.Box(new Vector3(x, 0.14f, 0), new Vector3(0.06f, 0.27f, 0.375f), iron, 0);
            // Slightly larger rings than the lid's, so the bands lie on top of the wood.
            clay.Tube([Lid(x - 0.03f) with { Width = 0.19f, Depth = 0.16f, Color = iron }, Lid(x + 0.03f) with { Width = 0.19f, Depth = 0.16f, Color = iron }], 12, Vector3.UnitZ);
        }
        clay.Box(new Vector3(0, 0.26f, 0.18f), new Vector3(0.09f, 0.11f, 0.05f), iron, 0);
        return clay.ToMesh("chest", 0.5f, 0.15f);

        Ring Lid(float x) => new(new Vector3(x, 0.265f, 0), 0.176f, 0.145f, wood.Darker(0.1f), 0);
    }

    private static float Between(Random random, float from, float to) => from + ((to - from) * random.NextSingle());
}
