using System.Numerics;
using Engine;

namespace Art;

/// <summary>Which bones pull at a point. Blends of two are enough for everything but skirts.</summary>
public readonly record struct Pull(int First, int Second = 0, float Part = 0, int Third = 0, float ThirdPart = 0)
{
    public static implicit operator Pull(int bone) => new(bone);

    public VertexBones Pack() =>
        VertexBones.Four(new Vector4(First, Second, Third, 0), new Vector4(1 - Part - ThirdPart, Part, ThirdPart, 0));
}

/// <summary>One ring of a tube: its middle, half width and half depth, colour and bones. Boxy ones have flattened sides.</summary>
public readonly record struct Ring(Vector3 Middle, float Width, float Depth, Color Color, Pull Bones, float Boxy = 0);

/// <summary>
/// Makes meshes out of tubes, balls and plates, and finds their normals by itself: edges sharper than
/// <see cref="Crease"/> stay visible, softer ones are rounded.
/// </summary>
public sealed class Sculptor
{
    private readonly record struct Corner(Vector3 Position, uint Color, Pull Bones);

    private readonly List<Corner> _corners = [];
    private readonly List<float> _creases = [];

    /// <summary>Degrees between two faces from which on their edge is seen, for what is added next.</summary>
    public float Crease { get; set; } = 50;

    /// <summary>Moves what is added next.</summary>
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>Chooses the bones by the place of a point, instead of what is given with the shape.</summary>
    public Func<Vector3, Pull>? Skin { get; set; }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Color color, Pull bones) =>
        Add(Make(a, color, bones), Make(b, color, bones), Make(c, color, bones));

    public void Triangle(Vector3 a, Color colorA, Vector3 b, Color colorB, Vector3 c, Color colorC, Pull bones) =>
        Add(Make(a, colorA, bones), Make(b, colorB, bones), Make(c, colorC, bones));

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, Pull bones)
    {
        Triangle(a, b, c, color, bones);
        Triangle(a, c, d, color, bones);
    }

    /// <summary>A flat piece in many parts, from its lower left corner, seen from the front.</summary>
    public void Sheet(Vector3 corner, Vector3 right, Vector3 up, int columns, int rows, Color color, Pull bones, float narrowTop = 1)
    {
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
                Quad(At(column, row), At(column, row + 1), At(column + 1, row + 1), At(column + 1, row), color, bones);
        }

        Vector3 At(int column, int row)
        {
            var height = (float)row / rows;
            return corner + (up * height) + (right * (0.5f + ((((float)column / columns) - 0.5f) * float.Lerp(1, narrowTop, height))));
        }
    }

    /// <summary>A tube through rings. Each lies across the way, its width along the side that is given for the whole tube.</summary>
    public void Tube(IReadOnlyList<Ring> rings, int sides, Vector3? across = null, bool closed = true)
    {
        var grid = new Corner[rings.Count, sides];
        for (var row = 0; row < rings.Count; row++)
        {
            var ring = rings[row];
            var along = rings[Math.Min(row + 1, rings.Count - 1)].Middle - rings[Math.Max(row - 1, 0)].Middle;
            along = along.LengthSquared() > 1e-10f ? Vector3.Normalize(along) : Vector3.UnitY;
            var forwards = Vector3.Normalize(Vector3.Cross(across ?? Vector3.UnitX, along));
            var sideways = Vector3.Cross(along, forwards);
            for (var side = 0; side < sides; side++)
            {
                // Half a step on, so that a flat face looks to the front.
                var (sin, cos) = MathF.SinCos(MathF.Tau * (side + 0.5f) / sides);
                var box = 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
                var reach = float.Lerp(1, box, ring.Boxy);
                grid[row, side] = Make(
                    ring.Middle + (sideways * cos * reach * ring.Width) + (forwards * sin * reach * ring.Depth), ring.Color, ring.Bones);
            }
        }
        for (var row = 0; row + 1 < rings.Count; row++)
        {
            for (var side = 0; side < sides; side++)
            {
                var next = (side + 1) % sides;
                Patch(grid[row, side], grid[row + 1, side], grid[row + 1, next], grid[row, next]);
            }
        }
        if (!closed)
            return;
        Cap(0, isFirst: true);
        Cap(rings.Count - 1, isFirst: false);

        void Cap(int row, bool isFirst)
        {
            if (rings[row].Width < 0.002f)
                return;
            var middle = Make(rings[row].Middle, rings[row].Color, rings[row].Bones);
            for (var side = 0; side < sides; side++)
            {
                var (a, b) = (grid[row, side], grid[row, (side + 1) % sides]);
                if (isFirst)
                    Add(middle, a, b);
                else
                    Add(middle, b, a);
            }
        }
    }

    /// <summary>A ball, squeezed along its axes.</summary>
    public void Ball(Vector3 middle, Vector3 radii, Color color, Pull bones, int sides = 10, int rows = 7) =>
        Surface(rows, sides, (turn, height) => (middle + (Direction(turn, height) * radii), color, bones));

    /// <summary>Closed around the vertical axis; the shape is asked for points by turn (0 to 1, from the front) and height (-1 to 1).</summary>
    public void Surface(int rows, int sides, Func<float, float, (Vector3 Position, Color Color, Pull Bones)> shape)
    {
        var grid = new Corner[rows + 1, sides];
        for (var row = 0; row <= rows; row++)
        {
            for (var side = 0; side < sides; side++)
            {
                var (position, color, bones) = shape((float)side / sides, -MathF.Cos(MathF.PI * row / rows));
                grid[row, side] = Make(position, color, bones);
            }
        }
        for (var row = 0; row < rows; row++)
        {
            for (var side = 0; side < sides; side++)
            {
                var next = (side + 1) % sides;
                Patch(grid[row, side], grid[row, next], grid[row + 1, next], grid[row + 1, side]);
            }
        }
    }

    /// <summary>The point of the unit ball at a turn (0 to 1, from the front over the right) and height (-1 to 1).</summary>
    public static Vector3 Direction(float turn, float height)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var flat = MathF.Sqrt(MathF.Max(1 - (height * height), 0));
        return new Vector3(sin * flat, height, cos * flat);
    }

    public void Box(Vector3 middle, Vector3 size, Color color, Pull bones, float narrowTop = 1)
    {
        var (half, top) = (size / 2, size / 2 * new Vector3(narrowTop, 1, narrowTop));
        Span<Vector3> at = stackalloc Vector3[8];
        for (var i = 0; i < 8; i++)
        {
            var sign = new Vector3((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1);
            at[i] = middle + (sign * ((i & 2) == 0 ? half : top));
        }
        Quad(at[0], at[2], at[3], at[1], color, bones);
        Quad(at[5], at[7], at[6], at[4], color, bones);
        Quad(at[4], at[6], at[2], at[0], color, bones);
        Quad(at[1], at[3], at[7], at[5], color, bones);
        Quad(at[2], at[6], at[7], at[3], color, bones);
        Quad(at[4], at[0], at[1], at[5], color, bones);
    }

    private Corner Make(Vector3 position, Color color, Pull bones)
    {
        position = Vector3.Transform(position, Place);
        return new Corner(position, Vertex.Pack(color), Skin?.Invoke(position) ?? bones);
    }

    private void Patch(Corner a, Corner b, Corner c, Corner d)
    {
        // The shorter diagonal folds less.
        if (Vector3.DistanceSquared(a.Position, c.Position) <= Vector3.DistanceSquared(b.Position, d.Position) * 1.001f)
        {
            Add(a, b, c);
            Add(a, c, d);
        }
        else
        {
            Add(a, b, d);
            Add(b, c, d);
        }
    }

    private void Add(Corner a, Corner b, Corner c)
    {
        if (Vector3.Cross(b.Position - a.Position, c.Position - a.Position).LengthSquared() < 1e-14f)
            return;
        // A mirrored place turns fronts into backs.
        _corners.AddRange(Place.GetDeterminant() < 0 ? [a, c, b] : [a, b, c]);
        _creases.Add(MathF.Cos(Crease * MathF.PI / 180));
    }

    /// <summary>The finished mesh.</summary>
    /// <param name="shade">How dark corners get where the shape hides light from itself, 0 to 1.</param>
    /// <param name="reach">How far such shade falls.</param>
    public Mesh ToMesh(string name, float shade = 0.6f, float reach = 0.25f, Matrix4x4[]? bindPoses = null)
    {
        var normals = Normals();
        var places = new Dictionary<(Vector3, Vector3, uint, Pull), uint>();
        var vertices = new List<Vertex>();
        var bones = new List<VertexBones>();
        var indices = new uint[_corners.Count];
        for (var i = 0; i < indices.Length; i++)
        {
            var corner = _corners[i];
            var normal = Round(normals[i], 100);
            var key = (Round(corner.Position, 10_000), normal, corner.Color, corner.Bones);
            if (!places.TryGetValue(key, out indices[i]))
            {
                places[key] = indices[i] = (uint)vertices.Count;
                vertices.Add(new Vertex(corner.Position, normals[i], default, corner.Color));
                bones.Add(corner.Bones.Pack());
            }
        }
        var made = vertices.ToArray();
        if (shade > 0)
            Occlusion.Bake(made, indices, reach, shade);
        return new Mesh(made, indices)
        {
            Name = name,
            Bones = bindPoses == null ? null : [.. bones],
            BindPoses = bindPoses ?? [],
        };
    }

    /// <summary>For each corner the mean of the faces around its point that are not behind a crease.</summary>
    private Vector3[] Normals()
    {
        var faces = new Vector3[_corners.Count / 3];
        var around = new Dictionary<Vector3, List<int>>();
        for (var face = 0; face < faces.Length; face++)
        {
            var (a, b, c) = (_corners[face * 3].Position, _corners[(face * 3) + 1].Position, _corners[(face * 3) + 2].Position);
            faces[face] = Vector3.Cross(b - a, c - a);
            for (var i = 0; i < 3; i++)
            {
                var key = Round(_corners[(face * 3) + i].Position, 10_000);
                if (!around.TryGetValue(key, out var list))
                    around[key] = list = [];
                list.Add(face);
            }
        }
        var normals = new Vector3[_corners.Count];
        for (var i = 0; i < normals.Length; i++)
        {
            var own = Vector3.Normalize(faces[i / 3]);
            var sum = Vector3.Zero;
            foreach (var face in around[Round(_corners[i].Position, 10_000)])
            {
                if (Vector3.Dot(own, Vector3.Normalize(faces[face])) >= _creases[i / 3] - 1e-4f)
                    sum += faces[face];
            }
            normals[i] = Vector3.Normalize(sum);
        }
        return normals;
    }

    private static Vector3 Round(Vector3 value, float steps) =>
        new(MathF.Round(value.X * steps), MathF.Round(value.Y * steps), MathF.Round(value.Z * steps));
}
