using System.Numerics;

namespace Paths.Tests;

/// <summary>The shortest way on a map, found the slow way: from any corner of a wall to any other that can be seen from it.</summary>
internal sealed class PlainSearch
{
    private readonly List<Line2D> _walls = [];
    private readonly List<Vector3> _corners;
    private readonly float[,] _lengths;

    public PlainSearch(MapData map)
    {
        foreach (var cell in map.cellList)
        {
            for (var side = 0; side < 3; side++)
            {
                if (cell.getLink(side) < 0)
                    _walls.Add(cell.getSide(side));
            }
        }
        // Where a wall goes straight on, no shortest way turns.
        var next = _walls.ToLookup(static wall => wall.pointA, static wall => wall.pointB);
        _corners = [.. _walls.Where(wall => next[wall.pointB].Any(to => Math.Abs(wall.pointToLine(to)) > 1)).Select(static wall => wall.pointB).Distinct()];
        _lengths = new float[_corners.Count, _corners.Count];
        Parallel.For(0, _corners.Count, from =>
        {
            for (var to = 0; to < from; to++)
                _lengths[from, to] = _lengths[to, from] = Length(_corners[from], _corners[to]);
        });
    }

    public float Shortest(Vector3 start, Vector3 end)
    {
        var best = Length(start, end);
        var reached = _corners.ConvertAll(corner => Length(start, corner));
        var open = new HashSet<int>(Enumerable.Range(0, _corners.Count));
        while (open.Count > 0)
        {
            var next = open.MinBy(corner => reached[corner]);
            if (reached[next] >= best)
                break;
            open.Remove(next);
            best = Math.Min(best, reached[next] + Length(_corners[next], end));
            foreach (var corner in open)
                reached[corner] = Math.Min(reached[corner], reached[next] + _lengths[next, corner]);
        }
        return best;
    }

    private float Length(Vector3 from, Vector3 to) => IsFree(from, to) ? Distance(from, to) : float.PositiveInfinity;

    public static float Distance(Vector3 from, Vector3 to) => Vector2.Distance(new Vector2(from.X, from.Z), new Vector2(to.X, to.Z));

    /// <summary>Whether a straight line crosses no wall. It may touch one.</summary>
    public bool IsFree(Vector3 from, Vector3 to)
    {
        foreach (var wall in _walls)
        {
            if (Cross(from, to, wall.pointA) * Cross(from, to, wall.pointB) < 0 && Cross(wall.pointA, wall.pointB, from) * Cross(wall.pointA, wall.pointB, to) < 0)
                return false;
        }
        // From corner to corner it may run through an obstacle without crossing one of its sides.
        var steps = (int)(Distance(from, to) / 50) + 2;
        for (var i = 1; i < steps; i++)
        {
            if (IsInObstacle(Vector3.Lerp(from, to, (float)i / steps)))
                return false;
        }
        return true;
    }

    private bool IsInObstacle(Vector3 point)
    {
        var isInside = true;
        foreach (var wall in _walls)
        {
            // What runs along a wall touches it.
            if (wall.classifyPoint(point, 0) == PointClassification.ON_LINE || Math.Abs(wall.pointToLine(point)) < 1)
                return false;
            if (wall.pointA.Z > point.Z != wall.pointB.Z > point.Z && Cross(wall.pointA, wall.pointB, point) > 0 == wall.pointB.Z > wall.pointA.Z)
                isInside = !isInside;
        }
        return isInside;
    }

    private static double Cross(Vector3 a, Vector3 b, Vector3 c) => ((double)(b.X - a.X) * (c.Z - a.Z)) - ((double)(b.Z - a.Z) * (c.X - a.X));
}
