using System.Numerics;

namespace Engine;

/// <summary>The triangles of a mesh, from both sides. Meant for maps: moving it is cheap, changing its triangles is not.</summary>
public sealed class MeshCollider : Collider
{
    // Sorting a whole map takes some frames' time, so a worker does it; only a ray that comes too early waits.
    private Task<TriangleTree>? _triangles;
    private Matrix4x4 _toLocal;

    public void SetTriangles(Vector3[] points, int[] corners)
    {
        _triangles = Task.Run(() => new TriangleTree(points, corners));
        Change();
    }

    internal override Bounds Place()
    {
        _toLocal = Object.WorldToLocal;
        return _triangles == null ? new Bounds(Object.Position, Vector3.Zero) : _triangles.Result.Bounds.Moved(Object.LocalToWorld);
    }

    internal override bool Cast(in Ray ray, float length, out float distance, out Vector3 normal)
    {
        (distance, normal) = (0, default);
        var local = new Ray(Vector3.Transform(ray.Origin, _toLocal), Vector3.TransformNormal(ray.Direction, _toLocal));
        if (_triangles == null || !_triangles.Result.Cast(local, length, out distance, out var localNormal))
            return false;
        // Normals turn with the transposed inverse, or uneven scales would tilt them.
        normal = Vector3.Normalize(Vector3.TransformNormal(localNormal, Matrix4x4.Transpose(_toLocal)));
        return true;
    }
}
