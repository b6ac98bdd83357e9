using System.Numerics;

namespace Paths;

/// <summary>
/// Ways from one point to another. First a search for the cells to go through, from the end back to the start; then the way is pulled
/// tight between their sides; at last corners in the open are cut. Reuses its lists, so that only the answer is allocated.
/// </summary>
public sealed partial class NavMesh
{
    private const int AnyHeight = Direction2D.OFFSET_HEIGHT;

    // A corner at such a vertex may be cut: no wall touches it.
    private const int InTheOpen = 1;

    /// <summary>A way that has as many corners is given up.</summary>
    public static int findMaxCount = 200;

    private readonly Heap openList = new(cells.Length);

    // By the cells' indices: what the search knows of each, and the three ways into it from its neighbours.
    // PERF: side by side in memory, and not in the cells; a way over 20,000 cells takes 0.4 ms in place of 0.9.
    private readonly Mark[] _marks = new Mark[cells.Length];
    private readonly Door[] _doors = [.. cells.SelectMany(cell => cell.links.Select(link => Door.Between(cells, cell, link)))];
    private readonly List<Cell> _cellPath = [];
    private readonly List<WayPoint> _wayPoints = [];
    private int _search;

    /// <summary>Hears why there is no way when an end of it has no ground.</summary>
    public Action<string>? log;

    /// <summary>The points to walk along, both ends with them, or null.</summary>
    public List<Vector3>? findPath(Vector3 startPointPx, Vector3 endPointPx)
    {
        var startCell = GroundAround(startPointPx, AnyHeight, -1, out var start);
        var endCell = GroundAround(endPointPx, AnyHeight, -1, out var end);
        if (startCell == null || endCell == null)
        {
            log?.Invoke($"not find path , st:{startPointPx}  cpd:{startCell?.index}    et:{endPointPx}   ecpd:{endCell?.index}");
            return null;
        }
        if (startCell == endCell)
            return [start, end];
        return FindCells(startCell, start, endCell) ? PullTight(start, end) : null;
    }

    // Runs from the end of the way to its start, and leaves the cells to go through in _cellPath.
    private bool FindCells(Cell startCell, Vector3 start, Cell endCell)
    {
        _search++;
        openList.clear();
        _marks[endCell.index] = new Mark(_search, 0, -1, 0);
        openList.put(endCell.index, 0);
        while (openList.pop() is not -1 and var cell)
        {
            if (cell == startCell.index)
            {
                _cellPath.Clear();
                for (var next = cell; next >= 0; next = _marks[next].Next)
                    _cellPath.Add(cells[next]);
                return true;
            }
            var cost = _marks[cell].Cost;
            foreach (ref readonly var door in _doors.AsSpan(cell * 3, 3))
            {
                if (door.Cell >= 0)
                    Reach(door, cell, cost + door.Cost, start);
            }
        }
        return false;
    }

    private void Reach(in Door door, int next, int cost, Vector3 start)
    {
        ref var mark = ref _marks[door.Cell];
        var isNew = mark.Search != _search;
        if (!isNew && cost >= mark.Cost)
            return;
        mark = new Mark(_search, cost, next, door.Side);
        if (isNew)
            openList.put(door.Cell, cost + (int)(MathF.Abs(start.X - door.Centre.X) + MathF.Abs(start.Z - door.Centre.Y)));
    }

    private List<Vector3>? PullTight(Vector3 start, Vector3 end)
    {
        _wayPoints.Clear();
        var point = new WayPoint(start, -1, 0);
        _wayPoints.Add(point);
        while (!MathUtil.isSamePoint(point.position, end, 0.001f))
        {
            point = getFurthestWayPoint(point, end);
            _wayPoints.Add(point);
            if (_wayPoints.Count > findMaxCount)
                return null;
        }
        if (vertexFlags.Length > 0)
            CutCorners();

        var way = new List<Vector3>(_wayPoints.Count + 1) { start };
        for (var i = 1; i < _wayPoints.Count - 1; i++)
            way.Add(_wayPoints[i].position);
        way.Add(end);
        return way;
    }

    // Looks from a point through one side after the other, until the rest can't be seen past a corner.
    private WayPoint getFurthestWayPoint(WayPoint from, Vector3 end)
    {
        Exit(from.cellAt, end, out var cornerA, out var cornerB);
        for (var i = from.cellAt + 1; i < _cellPath.Count; i++)
        {
            Exit(i, end, out var nextA, out var nextB);
            if (nextA.position != cornerA.position)
            {
                if (Side(cornerB, nextA) == PointClassification.LEFT_SIDE)
                    return cornerB;
                if (Side(cornerA, nextA) != PointClassification.RIGHT_SIDE)
                    cornerA = nextA;
            }
            if (nextB.position != cornerB.position)
            {
                if (Side(cornerA, nextB) == PointClassification.RIGHT_SIDE)
                    return cornerA;
                if (Side(cornerB, nextB) != PointClassification.LEFT_SIDE)
                    cornerB = nextB;
            }
        }
        return new WayPoint(end, -1, _cellPath.Count - 1);

        int Side(WayPoint corner, WayPoint next) => Line2D.classifyPoint(from.position, corner.position, next.position, PointClassification.EPSILON);
    }

    // The ends of the side through which the way leaves a cell.
    private void Exit(int cellAt, Vector3 end, out WayPoint a, out WayPoint b)
    {
        if (cellAt == _cellPath.Count - 1)
        {
            a = b = new WayPoint(end, -1, cellAt);
            return;
        }
        var side = _cellPath[cellAt].getSide(_marks[_cellPath[cellAt].index].Side);
        a = new WayPoint(side.pointA, side.paIndex, cellAt);
        b = new WayPoint(side.pointB, side.pbIndex, cellAt);
    }

    private void CutCorners()
    {
        for (var i = 1; i < _wayPoints.Count - 1;)
        {
            var corner = _wayPoints[i].posIndex;
            if (corner >= 0 && vertexFlags[corner] == InTheOpen && IsClear(_wayPoints[i - 1], _wayPoints[i + 1].position))
                _wayPoints.RemoveAt(i);
            else
                i++;
        }
    }

    private bool IsClear(WayPoint from, Vector3 to)
    {
        var cell = _cellPath[from.cellAt];
        if (from.posIndex >= 0)
            cell = CellTowards(cell, from.position, to - from.position);
        if (cell == null)
            return false;
        var walk = new StraightWalk(cells, cell, from.position, to);
        while (walk.Next())
            continue;
        return walk.Arrived;
    }

    // Of the cells around a corner the one that lies in a direction. Each may have a vertex of its own there, even in another height.
    private Cell? CellTowards(Cell first, Vector3 corner, Vector3 way)
    {
        for (var turn = 0; turn < 2; turn++)
        {
            var cell = first;
            // In a damaged mesh the cells may not close a ring.
            for (var left = cells.Length; left > 0; left--)
            {
                var side = IsThere(cell.pointA) ? 0 : IsThere(cell.pointB) ? 1 : 2;
                var before = (side + 2) % 3;
                if (StraightWalk.Outwards(cell.getSide(side), way) <= 0 && StraightWalk.Outwards(cell.getSide(before), way) <= 0)
                    return cell;
                var link = cell.links[turn == 0 ? side : before];
                if (link < 0 || link == first.index)
                    break;
                cell = cells[link];
            }
        }
        return null;

        bool IsThere(Vector3 point) => (point.X, point.Z) == (corner.X, corner.Z);
    }

    /// <param name="Search">The last search that has reached the cell; the rest is from that one.</param>
    /// <param name="Cost">Of the way from the cell to the end.</param>
    /// <param name="Next">The next cell on that way, -1 at its end.</param>
    /// <param name="Side">The side through which it leaves the cell.</param>
    private readonly record struct Mark(int Search, int Cost, int Next, int Side);

    /// <summary>A step into a cell, from a neighbour.</summary>
    /// <param name="Cell">The neighbour; -1 for a wall.</param>
    /// <param name="Side">Of the neighbour.</param>
    /// <param name="Cost">What it costs to leave the neighbour there.</param>
    /// <param name="Centre">Of the neighbour, on the ground.</param>
    private readonly record struct Door(int Cell, int Side, int Cost, Vector2 Centre)
    {
        public static Door Between(Cell[] cells, Cell cell, int neighbour)
        {
            if (neighbour < 0)
                return new Door(-1, 0, 0, default);
            var other = cells[neighbour];
            var side = other.getArrivalWall(cell.index);
            return new Door(neighbour, side, other.wallDistance[side], new Vector2(other.center.X, other.center.Z));
        }
    }
}
