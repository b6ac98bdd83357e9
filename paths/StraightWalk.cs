using System.Numerics;

namespace Paths;

/// <summary>
/// A straight way over the mesh, from cell to cell. It leaves a cell where it first gets beyond one of its sides. So it also finds its way
/// from a point on a side, and through a vertex, where a search for crossed segments would not know which one to take.
/// </summary>
internal struct StraightWalk(Cell[] cells, Cell cell, Vector3 from, Vector3 to)
{
    private readonly Vector3 _way = to - from;
    private int _link = cell.index;

    // In a damaged mesh it could go round in circles.
    private int _cellsLeft = cells.Length;

    public Cell Cell { get; private set; } = cell;

    /// <summary>The side that it has come to, and where; the height is 0.</summary>
    public Line2D? Side { get; private set; }
    public Vector3 Crossing { get; private set; }

    /// <summary>Goes on to the side through which it leaves the next cell. False at the end of the way and behind a wall.</summary>
    public bool Next()
    {
        if (_link < 0 || _cellsLeft-- == 0)
            return false;
        Cell = cells[_link];
        // Beyond 1 lies the end of the way.
        var share = 1d;
        var exit = -1;
        for (var side = 0; side < 3; side++)
        {
            var line = Cell.sides[side];
            var outwards = Outwards(line, _way);
            if (outwards <= 0)
                continue;
            var at = -Outwards(line, from - line.pointA) / outwards;
            if (at < share)
            {
                share = at;
                exit = side;
            }
        }
        if (exit < 0)
            return false;
        Side = Cell.sides[exit];
        Crossing = new Vector3((float)(from.X + (_way.X * share)), 0, (float)(from.Z + (_way.Z * share)));
        _link = Cell.links[exit];
        return true;
    }

    /// <summary>After the last step: no wall stood in the way.</summary>
    public readonly bool Arrived => _link >= 0 && _cellsLeft >= 0;

    /// <summary>Above 0 for a way that leads out of the cell across its side.</summary>
    public static double Outwards(Line2D side, Vector3 way)
    {
        double alongX = side.pointB.X - side.pointA.X, alongZ = side.pointB.Z - side.pointA.Z;
        return (alongX * way.Z) - (alongZ * way.X);
    }
}
