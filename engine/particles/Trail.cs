/*
 * Keeps the places where the object has lately been and draws them as a ribbon turned to the
 * camera. LateFrame drops points that are too old and adds one when the object has moved far
 * enough; Add then has Build make a mesh from the points for the view at hand. The points are in
 * world space and stand oldest first, which both the dropping and the mesh rely on.
 */
using System.Numerics;

namespace Engine;

/// <summary>A ribbon that the object draws behind it: sword strokes, flying arrows. The material's texture lies once along it.</summary>
public sealed class Trail : Renderer
{
    private readonly record struct Point(Vector3 Position, double Time);

    private readonly List<Point> _points = [];
    private readonly ViewMeshes _meshes = new();
    private Vertex[] _vertices = [];
    private uint[] _indices = [];

    /// <summary>How long each part of it stays.</summary>
    public float Seconds { get; set; } = 0.5f;

    public float StartWidth { get; set; } = 0.2f;

    public float EndWidth { get; set; }

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.White with { A = 0 };

    /// <summary>The way between two corners.</summary>
    public float Step { get; set; } = 0.05f;

    public void Clear() => _points.Clear();

    public override Bounds Bounds
    {
        get
        {
            // Begins with the object's own place, so that there is a box even without points.
            var (min, max) = (Object.Position, Object.Position);
            foreach (var point in _points)
                (min, max) = (Vector3.Min(min, point.Position), Vector3.Max(max, point.Position));
            return Bounds.Between(min - new Vector3(StartWidth), max + new Vector3(StartWidth));
        }
    }

    protected internal override void Switched(bool on)
    {
        base.Switched(on);
        // Cleared both ways, or the ribbon would stretch from where the object was switched off to
        // where it comes back.
        Clear();
    }

    // After the frame's motion, so that the ribbon ends where the object is drawn.
    protected internal override void LateFrame()
    {
        // Times only grow along the list, so the search ends at the first point that is young
        // enough.
        var gone = 0;
        while (gone < _points.Count && _points[gone].Time < Clock.Game - Seconds)
            gone++;
        _points.RemoveRange(0, gone);
        var place = Object.Position;
        if (_points.Count == 0 || Vector3.DistanceSquared(_points[^1].Position, place) >= Step * Step)
            _points.Add(new Point(place, Clock.Game));
    }

    protected override void Add(Camera camera, DrawList list)
    {
        if (_points.Count < 2 || !camera.Sees(Bounds))
            return;
        var mesh = _meshes.For(list);
        Build(camera.Object.Position, mesh);
        AddParts(list, mesh, Matrix4x4.Identity, Object.Position, -1);
    }

    private void Build(Vector3 eye, Mesh mesh)
    {
        var count = _points.Count;
        // Room for twice the points needed. Both arrays grow together, so testing one is enough.
        if (_vertices.Length < count * 2)
        {
            Array.Resize(ref _vertices, count * 4);
            Array.Resize(ref _indices, count * 12);
        }
        for (var i = 0; i < count; i++)
        {
            var position = _points[i].Position;
            // From the neighbour before to the one after; at the ends the point itself stands in
            // for the missing one.
            var along = _points[Math.Min(i + 1, count - 1)].Position - _points[Math.Max(i - 1, 0)].Position;
            // At right angles to both the path and the line of sight, so the flat side faces the
            // eye. Looking straight along the path leaves no such direction, hence the fallback.
            var across = Vector3.Cross(along, eye - position);
            across = across.LengthSquared() > 1e-9f ? Vector3.Normalize(across) : Vector3.UnitY;
            // 0 for a new point, 1 for one about to go. With Seconds at 0.5, a point 0.1 seconds
            // old has 0.2, and widths from 0.2 to 0 give it 0.16, half to each side.
            var age = (float)Math.Clamp((Clock.Game - _points[i].Time) / Seconds, 0, 1);
            across *= float.Lerp(StartWidth, EndWidth, age) / 2;
            var color = Vertex.Pack(Color.Lerp(StartColor, EndColor, age));
            _vertices[i * 2] = new Vertex(position - across, Vector3.UnitY, new Vector2(age, 0), color);
            _vertices[(i * 2) + 1] = new Vertex(position + across, Vector3.UnitY, new Vector2(age, 1), color);
            // Two triangles to the next point's pair: 0, 1, 3 and 0, 3, 2 for the first.
            var (at, first) = (i * 6, (uint)i * 2);
            (_indices[at], _indices[at + 1], _indices[at + 2]) = (first, first + 1, first + 3);
            (_indices[at + 3], _indices[at + 4], _indices[at + 5]) = (first, first + 3, first + 2);
        }
        // The last point has no next one; its indices were written but are left out here.
        mesh.Set(_vertices.AsSpan(0, count * 2), _indices.AsSpan(0, (count - 1) * 6));
    }

    protected internal override void Destroyed() => _meshes.Destroy();
}
