using System.Numerics;

namespace Paths;

/// <summary>What a straight walk meets.</summary>
public sealed partial class NavMesh
{
    private const float FarAway = 10_000;

    /// <summary>Every side that a walk in a direction crosses; the last one is a wall, if it comes to one.</summary>
    /// <param name="len">If it goes further than this, the answer is null; -1 for any length.</param>
    public List<CrossLinePoint>? rayPointList(Vector3 st, Vector3 dir, int len)
    {
        var crossed = new List<CrossLinePoint>();
        if (GroundBelow(Above(st), -1, out _) is not { } cell)
            return crossed;
        var walk = new StraightWalk(cells, cell, st, Far(st, dir));
        while (walk.Next())
        {
            if (IsBeyond(walk.Crossing, st, len))
                return null;
            crossed.Add(new CrossLinePoint(walk.Side!, walk.Crossing with { Y = walk.Cell.center.Y }));
        }
        return crossed;
    }

    /// <summary>
    /// The ground at the start, each crossing into another cell, and at last the end, or the wall before it. Empty without ground at the
    /// start, null without ground at the end.
    /// </summary>
    public List<CrossPlaneData>? rayPointList(Vector3 st, Vector3 ep)
    {
        if (findClosestCell(Above(st), -1) is not { } first)
            return [];
        if (findClosestCell(Above(ep), -1) is not { } last)
            return null;
        if (last.cell == first.cell)
            return [first, last];
        var crossed = new List<CrossPlaneData> { first };
        var walk = new StraightWalk(cells, first.cell, st, ep);
        while (walk.Next())
            crossed.Add(new CrossPlaneData(walk.Cell, walk.Crossing));
        if (walk.Arrived)
            crossed.Add(new CrossPlaneData(walk.Cell, ep));
        return crossed;
    }

    /// <summary>The wall that a walk in a direction comes to, or else the last side that it crosses.</summary>
    /// <param name="len">If it goes further than this, the answer is null; -1 for any length.</param>
    public Line2D? rayCrossLastLine(Vector3 st, Cell startCell, Vector3 dir, float len)
    {
        var walk = new StraightWalk(cells, startCell, st, Far(st, dir));
        while (walk.Next())
        {
            if (IsBeyond(walk.Crossing, st, len))
                return null;
        }
        return walk.Side;
    }

    private static Vector3 Above(Vector3 point) => point with { Y = point.Y + Direction2D.OFFSET_HEIGHT };

    private static Vector3 Far(Vector3 from, Vector3 dir) => from + new Vector3(dir.X * FarAway, 0, dir.Z * FarAway);

    private static bool IsBeyond(Vector3 point, Vector3 from, float length) =>
        length != -1 && MathUtil.getDistanceSqrt(point.X, point.Z, from.X, from.Z) > length * length;
}
