using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The triangles of a mesh, from both sides. Meant for maps: moving it is cheap, other triangles are not. Set the mesh again
/// after changing it.
/// </summary>
public sealed class MeshCollider : Collider
{
    // Sorting a whole map takes some frames' time, so a worker does it, and the load of a scene waits for that.
    private static readonly ConditionalWeakTable<Mesh, Triangles> Known = [];

    private Mesh? _mesh;
    private Triangles? _triangles;
    private Matrix4x4 _toLocal;

    private sealed record Triangles(Bounds Bounds, Task<TriangleTree> Sorting);

    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            if (value != null && value == _mesh)
                Known.Remove(value);
            _mesh = value;
            _triangles = value == null ? null : Known.GetValue(value, Sort);
            Change();
        }
    }

    private static Triangles Sort(Mesh mesh)
    {
        var (places, corners) = (Vertex.Places(mesh.Vertices), mesh.Indices.ToArray());
        Bounds? bounds = null;
        foreach (var place in places)
        {
            if (new Bounds(place, Vector3.Zero) is { IsFinite: true } corner)
                bounds = bounds?.With(corner) ?? corner;
        }
        var sorting = Task.Run(() => new TriangleTree(places, corners));
        Preparation.Add(sorting);
        return new Triangles(bounds ?? default, sorting);
    }

    internal override Bounds Place()
    {
        _toLocal = Object.WorldToLocal;
        return _triangles == null ? new Bounds(Object.Position, Vector3.Zero) : _triangles.Bounds.Moved(Object.LocalToWorld);
    }

    internal override bool Cast(in Ray ray, float length, out float distance, out Vector3 normal)
    {
        (distance, normal) = (0, default);
        var local = new Ray(Vector3.Transform(ray.Origin, _toLocal), Vector3.TransformNormal(ray.Direction, _toLocal));
        if (_triangles == null || !_triangles.Sorting.Result.Cast(local, length, out distance, out var localNormal))
            return false;
        // Normals turn with the transposed inverse, or uneven scales would tilt them.
        normal = Vector3.Normalize(Vector3.TransformNormal(localNormal, Matrix4x4.Transpose(_toLocal)));
        return true;
    }
}
