using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>Something that stands on a map. Where one can't walk follows from the mesh that is drawn.</summary>
public sealed record Thing(string Name, Mesh Mesh, Vector3 Place, float Turn, Vector3 Size)
{
    // What lies lower is stepped over, what hangs higher is walked under.
    private const float Ankle = 0.22f;
    private const float Head = 1.5f;

    public Furnishing Kind => Furnishing.All[Name];

    public Matrix4x4 World { get; } =
        Matrix4x4.CreateScale(Size) * Matrix4x4.CreateFromQuaternion(Rotation.FromEuler(0, Turn, 0)) * Matrix4x4.CreateTranslation(Place);

    /// <summary>The outline on the ground of what one would run into; null when there is nothing.</summary>
    public Vector2[]? Footprint()
    {
        if (!Kind.Blocks)
            return null;
        var points = new List<Vector2>();
        foreach (ref readonly var vertex in Mesh.Vertices)
        {
            var height = vertex.Position.Y * Size.Y;
            if (height is < Ankle or > Head)
                continue;
            var at = Vector3.Transform(vertex.Position, World);
            points.Add(new Vector2(at.X, at.Z));
        }
        var hull = Hull(points);
        return hull.Count < 3 ? null : [.. Simplify(hull)];
    }

    /// <summary>The corners of the tightest line around all points, counterclockwise.</summary>
    private static List<Vector2> Hull(List<Vector2> points)
    {
        var sorted = points.Distinct().OrderBy(static point => point.X).ThenBy(static point => point.Y).ToList();
        if (sorted.Count < 3)
            return sorted;
        var hull = Half(sorted);
        sorted.Reverse();
        hull.AddRange(Half(sorted));
        return hull;

        static List<Vector2> Half(List<Vector2> sorted)
        {
            var half = new List<Vector2>();
            foreach (var point in sorted)
            {
                while (half.Count > 1 && Cross(half[^1] - half[^2], point - half[^2]) <= 0)
                    half.RemoveAt(half.Count - 1);
                half.Add(point);
            }
            half.RemoveAt(half.Count - 1);
            return half;
        }
    }

    /// <summary>Leaves out corners that hardly change the area: each one makes finding ways slower.</summary>
    private static List<Vector2> Simplify(List<Vector2> hull)
    {
        while (hull.Count > 4)
        {
            var (least, at) = (float.MaxValue, 0);
            for (var i = 0; i < hull.Count; i++)
            {
                var area = MathF.Abs(Cross(hull[i] - hull[(i + hull.Count - 1) % hull.Count], hull[(i + 1) % hull.Count] - hull[i])) / 2;
                if (area < least)
                    (least, at) = (area, i);
            }
            if (least > 0.03f)
                break;
            hull.RemoveAt(at);
        }
        return hull;
    }

    private static float Cross(Vector2 a, Vector2 b) => (a.X * b.Y) - (a.Y * b.X);
}
