using System.Numerics;

namespace Engine;

/// <summary>
/// Makes a mesh of few triangles out of a fine one, for models that are seen from afar. Points are drawn into their neighbours one by
/// one, always the one that changes the shape least; colours and bones stay with their triangles.
/// </summary>
public sealed class CoarseMesh
{
    // Between the colours of one point, each from 0 to 255. Beyond it the point lies on a seam, which should stay in its place.
    private const int SeamContrast = 40;

    // How much more the outline of a sheet counts than its surface: one sees that an eye has lost a corner, not that a back is flatter.
    private const int BorderWeight = 1000;

    private readonly Mesh _fine;
    private readonly List<Vector3> _places = [];

    // One vertex for each point: its bones count.
    private readonly List<uint> _vertices = [];

    // Three for each triangle; -1 in the first one when the triangle is gone.
    private readonly int[] _corners;
    private readonly List<List<int>> _around = [];
    private readonly Matrix4x4[] _planes;
    private readonly float[] _areas;
    private readonly bool[] _isSeam;

    // Grows with each change of a point; -1 when it is gone.
    private readonly int[] _versions;
    private readonly PriorityQueue<Step, float> _steps = new();
    private int _left;

    private readonly record struct Step(int From, int To, int FromVersion, int ToVersion);

    /// <param name="part">How many of the triangles stay, from 0 to 1.</param>
    public static Mesh Make(Mesh fine, float part)
    {
        if (fine.Parts.Count != 1)
            throw new ArgumentException($"{fine} has {fine.Parts.Count} parts; only whole meshes can be made coarse.");
        var coarse = new CoarseMesh(fine);
        coarse.Shrink((int)(fine.Indices.Length / 3 * part));
        return coarse.Finish();
    }

    private CoarseMesh(Mesh fine)
    {
        _fine = fine;
        _corners = new int[fine.Indices.Length];
        _left = _corners.Length / 3;
        var known = new Dictionary<Vector3, int>();
        for (var i = 0; i < _corners.Length; i++)
        {
            var place = fine.Vertices[(int)fine.Indices[i]].Position;
            if (!known.TryGetValue(place, out var point))
            {
                known[place] = point = _places.Count;
                _places.Add(place);
                _vertices.Add(fine.Indices[i]);
                _around.Add([]);
            }
            _corners[i] = point;
            _around[point].Add(i / 3);
        }
        _planes = new Matrix4x4[_places.Count];
        _areas = new float[_places.Count];
        _isSeam = new bool[_places.Count];
        _versions = new int[_places.Count];
        for (var i = 0; i < _corners.Length; i++)
        {
            Weigh(_corners[i], i / 3);
            _isSeam[_corners[i]] |= Contrast(fine.Vertices[(int)_vertices[_corners[i]]].Color, fine.Vertices[(int)fine.Indices[i]].Color) > SeamContrast;
        }
        WeighBorders();
        for (var point = 0; point < _places.Count; point++)
            AddSteps(point, backwards: false);
    }

    /// <summary>Sheets keep their outline: eyes on a face, cloaks, feathers. Without it a flat one would shrink to nothing at no cost.</summary>
    private void WeighBorders()
    {
        var sides = new Dictionary<(int, int), int>();
        for (var i = 0; i < _corners.Length; i++)
        {
            var (a, b) = Side(i);
            if (a != b)
                sides[(Math.Min(a, b), Math.Max(a, b))] = sides.ContainsKey((Math.Min(a, b), Math.Max(a, b))) ? -1 : i;
        }
        foreach (var i in sides.Values.Where(static i => i >= 0))
        {
            var (a, b) = Side(i);
            var along = _places[b] - _places[a];
            var outwards = Vector3.Cross(along, Normal(i / 3));
            Weigh(a, outwards, along.LengthSquared() * BorderWeight);
            Weigh(b, outwards, along.LengthSquared() * BorderWeight);
        }

        (int, int) Side(int corner) => (_corners[corner], _corners[corner % 3 == 2 ? corner - 2 : corner + 1]);
    }

    private static int Contrast(uint a, uint b)
    {
        var most = 0;
        for (var shift = 0; shift < 24; shift += 8)
            most = Math.Max(most, Math.Abs((int)((a >> shift) & 255) - (int)((b >> shift) & 255)));
        return most;
    }

    /// <summary>Adds the triangle's plane to those that the point should stay on.</summary>
    private void Weigh(int point, int triangle)
    {
        var normal = Normal(triangle);
        Weigh(point, normal, normal.Length());
    }

    private void Weigh(int point, Vector3 normal, float area)
    {
        var length = normal.Length();
        if (length <= 0)
            return;
        normal /= length;
        var plane = new Vector4(normal, -Vector3.Dot(normal, _places[point]));
        var (x, y, z, w) = (plane * plane.X * area, plane * plane.Y * area, plane * plane.Z * area, plane * plane.W * area);
        _planes[point] += new Matrix4x4(x.X, x.Y, x.Z, x.W, y.X, y.Y, y.Z, y.W, z.X, z.Y, z.Z, z.W, w.X, w.Y, w.Z, w.W);
        _areas[point] += area;
    }

    private Vector3 Normal(int triangle) => Normal(_places[_corners[triangle * 3]], _places[_corners[(triangle * 3) + 1]], _places[_corners[(triangle * 3) + 2]]);

    private static Vector3 Normal(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a);

    /// <summary>From the point to each neighbour, and from there back where the point has changed.</summary>
    private void AddSteps(int point, bool backwards)
    {
        foreach (var triangle in _around[point])
        {
            for (var i = 0; i < 3; i++)
            {
                var other = _corners[(triangle * 3) + i];
                if (other == point)
                    continue;
                AddStep(point, other);
                if (backwards)
                    AddStep(other, point);
            }
        }
    }

    private void AddStep(int from, int to)
    {
        var place = new Vector4(_places[to], 1);
        var away = Vector4.Dot(place, Vector4.Transform(place, _planes[from]));
        var length = Vector3.DistanceSquared(_places[from], _places[to]);
        _steps.Enqueue(new Step(from, to, _versions[from], _versions[to]), away + (length * _areas[from] * (_isSeam[from] ? 0.3f : 0.01f)));
    }

    private void Shrink(int triangles)
    {
        while (_left > triangles && _steps.TryDequeue(out var step, out _))
        {
            if (_versions[step.From] == step.FromVersion && _versions[step.To] == step.ToVersion && !Folds(step.From, step.To))
                Draw(step.From, step.To);
        }
    }

    /// <summary>Whether a triangle would turn over.</summary>
    private bool Folds(int from, int to)
    {
        foreach (var triangle in _around[from])
        {
            var corners = _corners.AsSpan(triangle * 3, 3);
            if (corners.Contains(to))
                continue;
            var before = Normal(triangle);
            var after = Normal(
                _places[corners[0] == from ? to : corners[0]], _places[corners[1] == from ? to : corners[1]], _places[corners[2] == from ? to : corners[2]]);
            if (Vector3.Dot(before, after) <= 0.2f * before.Length() * after.Length())
                return true;
        }
        return false;
    }

    private void Draw(int from, int to)
    {
        foreach (var triangle in _around[from])
        {
            var corners = _corners.AsSpan(triangle * 3, 3);
            if (corners.Contains(to))
            {
                foreach (var corner in corners)
                {
                    if (corner != from)
                        _around[corner].Remove(triangle);
                }
                corners[0] = -1;
                _left--;
                continue;
            }
            corners.Replace(from, to);
            _around[to].Add(triangle);
        }
        _around[from].Clear();
        _planes[to] += _planes[from];
        _areas[to] += _areas[from];
        _versions[from] = -1;
        _versions[to]++;
        AddSteps(to, backwards: true);
    }

    private Mesh Finish()
    {
        var known = new Dictionary<(int Point, uint Color, Vector2 Uv, Vector3 Normal), uint>();
        var vertices = new List<Vertex>();
        var bones = new List<VertexBones>();
        var indices = new List<uint>();
        for (var i = 0; i < _corners.Length; i++)
        {
            if (_corners[i / 3 * 3] < 0)
                continue;
            var point = _corners[i];
            var old = _fine.Vertices[(int)_fine.Indices[i]];
            var normal = RoundNormal(point, i / 3);
            var key = (point, old.Color, old.Uv, normal);
            if (!known.TryGetValue(key, out var place))
            {
                known[key] = place = (uint)vertices.Count;
                vertices.Add(new Vertex(_places[point], normal, old.Uv, old.Color) { Uv2 = old.Uv2 });
                if (_fine.Bones != null)
                    bones.Add(_fine.Bones[_vertices[point]]);
            }
            indices.Add(place);
        }
        return new Mesh([.. vertices], [.. indices])
        {
            Name = $"{_fine.Name} (coarse)",
            Bones = _fine.Bones == null ? null : [.. bones],
            BindPoses = _fine.BindPoses,
        };
    }

    /// <summary>The mean of the triangles around a point that look the same way as this one.</summary>
    private Vector3 RoundNormal(int point, int triangle)
    {
        var own = Normal(triangle);
        var sum = own;
        foreach (var other in _around[point])
        {
            var normal = Normal(other);
            if (other != triangle && Vector3.Dot(own, normal) > 0.3f * own.Length() * normal.Length())
                sum += normal;
        }
        var length = sum.Length();
        return length > 0 ? sum / length : Vector3.UnitY;
    }
}
