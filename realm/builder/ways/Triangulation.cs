using NetTopologySuite.Geometries;
using NetTopologySuite.Triangulate.Polygon;

namespace Builder;

/// <summary>A vertex on the ground, in whole map units.</summary>
public readonly record struct GroundPoint(int X, int Z)
{
    /// <summary>Above 0 when c lies to the left of the way from a to b, with z to the left of x; twice the triangle's size.</summary>
    public static long Cross(GroundPoint a, GroundPoint b, GroundPoint c) =>
        ((long)(b.X - a.X) * (c.Z - a.Z)) - ((long)(b.Z - a.Z) * (c.X - a.X));
}

/// <summary>
/// Triangles that fill an outline around its holes. Further points can join them; after each, sides are turned until no triangle could be
/// rounder, so that slivers don't stay. The sides of the outline never change.
/// </summary>
public sealed class Triangulation
{
    // Each triangle stands here under its three sides, in its own turn, with the corner opposite: two triangles share a side in both directions.
    private readonly Dictionary<(GroundPoint From, GroundPoint To), GroundPoint> _opposite = [];

    public Triangulation(Polygon outline)
    {
        foreach (var triangle in ConstrainedDelaunayTriangulator.Triangulate(outline).Coordinates.Chunk(4))
        {
            var a = Point(triangle[0]);
            var b = Point(triangle[1]);
            var c = Point(triangle[2]);
            var size = GroundPoint.Cross(a, b, c);
            if (size > 0)
                Add(a, b, c);
            else if (size < 0)
                Add(a, c, b);
        }

        static GroundPoint Point(Coordinate at) => new((int)Math.Round(at.X), (int)Math.Round(at.Y));
    }

    public bool IsWall(GroundPoint from, GroundPoint to) => !_opposite.ContainsKey((to, from));

    public bool Has((GroundPoint A, GroundPoint B, GroundPoint C) triangle) =>
        _opposite.TryGetValue((triangle.A, triangle.B), out var third) && third == triangle.C;

    public List<(GroundPoint A, GroundPoint B, GroundPoint C)> Triangles()
    {
        var triangles = new List<(GroundPoint A, GroundPoint B, GroundPoint C)>();
        foreach (var ((from, to), third) in _opposite)
        {
            // Once, not once a side.
            if (Compare(from, to) < 0 && Compare(from, third) < 0)
                triangles.Add((from, to, third));
        }
        return triangles;

        static int Compare(GroundPoint a, GroundPoint b) => a.X == b.X ? a.Z.CompareTo(b.Z) : a.X.CompareTo(b.X);
    }

    /// <summary>Puts a point into the triangle that holds it.</summary>
    public void Insert(GroundPoint point, (GroundPoint A, GroundPoint B, GroundPoint C) triangle)
    {
        var (a, b, c) = triangle;
        Remove(a, b, c);
        Add(a, b, point);
        Add(b, c, point);
        Add(c, a, point);
        Turn(a, b, point);
        Turn(b, c, point);
        Turn(c, a, point);
    }

    // The side from a to b becomes one from the new point to the corner behind it, when that corner lies within their circle.
    private void Turn(GroundPoint a, GroundPoint b, GroundPoint point)
    {
        if (!_opposite.TryGetValue((b, a), out var behind) || !IsInCircle(a, b, point, behind))
            return;
        Remove(a, b, point);
        Remove(b, a, behind);
        Add(a, behind, point);
        Add(behind, b, point);
        Turn(a, behind, point);
        Turn(behind, b, point);
    }

    private static bool IsInCircle(GroundPoint a, GroundPoint b, GroundPoint c, GroundPoint point)
    {
        Int128 ax = a.X - point.X, az = a.Z - point.Z;
        Int128 bx = b.X - point.X, bz = b.Z - point.Z;
        Int128 cx = c.X - point.X, cz = c.Z - point.Z;
        return (((ax * ax) + (az * az)) * ((bx * cz) - (cx * bz)))
            - (((bx * bx) + (bz * bz)) * ((ax * cz) - (cx * az)))
            + (((cx * cx) + (cz * cz)) * ((ax * bz) - (bx * az))) > 0;
    }

    private void Add(GroundPoint a, GroundPoint b, GroundPoint c)
    {
        _opposite[(a, b)] = c;
        _opposite[(b, c)] = a;
        _opposite[(c, a)] = b;
    }

    private void Remove(GroundPoint a, GroundPoint b, GroundPoint c)
    {
        _opposite.Remove((a, b));
        _opposite.Remove((b, c));
        _opposite.Remove((c, a));
    }
}
