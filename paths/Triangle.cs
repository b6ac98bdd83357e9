using System.Numerics;

namespace Paths;

/// <summary>A piece of a plane in space, as ground to stand on.</summary>
public class Triangle
{
    // How far a point may be off the plane and beyond the bounds, in map units.
    private const float Thickness = 1;

    // How far beyond a side a point still counts, as a share of the triangle: between two cells there must be no gap.
    private const double Rim = 1e-5;

    public readonly Vector3 pointA;
    public readonly Vector3 pointB;
    public readonly Vector3 pointC;
    public readonly float minX;
    public readonly float maxX;
    public readonly float minZ;
    public readonly float maxZ;

    // What the test for a point inside needs: CA·CA, CA·BA, BA·BA and 1 / (dot00·dot11 - dot01²). Cells have them in their file.
    public float dot00;
    public float dot01;
    public float dot11;
    public float inverDeno;

    private readonly Vector3 _ba;
    private readonly Vector3 _ca;

    public Triangle(Vector3 p1, Vector3 p2, Vector3 p3)
    {
        pointA = p1;
        pointB = p2;
        pointC = p3;
        _ba = p2 - p1;
        _ca = p3 - p1;
        center = (p1 + p2 + p3) / 3;
        sides = [new Line2D(p1, p2), new Line2D(p2, p3), new Line2D(p3, p1)];

        var low = Vector3.Min(p1, Vector3.Min(p2, p3)) - new Vector3(Thickness);
        var high = Vector3.Max(p1, Vector3.Max(p2, p3)) + new Vector3(Thickness);
        minX = low.X;
        maxX = high.X;
        minZ = low.Z;
        maxZ = high.Z;

        var normal = Vector3.Cross(_ba, p3 - p2);
        var length = normal.Length();
        noremal3D = length == 0 ? Vector3.Zero : normal / length;
        distance = Vector3.Dot(noremal3D, p1);
    }

    public Vector3 center { get; }

    /// <summary>From A to B, from B to C and from C to A.</summary>
    public Line2D[] sides { get; }

    public Vector3 noremal3D { get; }

    /// <summary>Of the plane, along its normal.</summary>
    public float distance { get; }

    public Line2D getSide(int sideIndex) => sides[sideIndex];

    public bool containPoint(Vector3 p) =>
        MathUtil.isSamePoint(p, pointA, 0.001f) || MathUtil.isSamePoint(p, pointB, 0.001f) || MathUtil.isSamePoint(p, pointC, 0.001f);

    public bool pointInPoly(Vector3 p)
    {
        if (p.X < minX || p.X > maxX || p.Z < minZ || p.Z > maxZ || MathF.Abs(Vector3.Dot(noremal3D, p) - distance) > Thickness)
            return false;
        var toPoint = p - pointA;
        double alongC = Vector3.Dot(_ca, toPoint), alongB = Vector3.Dot(_ba, toPoint);
        var u = inverDeno * ((alongC * dot11) - (alongB * dot01));
        var v = inverDeno * ((alongB * dot00) - (alongC * dot01));
        // Written so that a point or a triangle that is no number lies outside.
        return u >= -Rim && v >= -Rim && u + v <= 1 + Rim;
    }

    /// <summary>Where a ray meets the triangle.</summary>
    public bool checkRayCollision(Vector3 pos, Vector3 dir, out Vector3 outPos)
    {
        outPos = default;
        return MathUtil.getLineCrossPlane(pos, dir, noremal3D, pointA, ref outPos, false) && pointInPoly(outPos);
    }
}
