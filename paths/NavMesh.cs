using System.Numerics;

namespace Paths;

/// <summary>
/// The walkable ground of a map: finds the ground under a point, ways from one point to another (NavMesh.Route.cs) and what a straight
/// walk meets (NavMesh.Lines.cs). One thread at a time: a search leaves its marks in the cells. Positions are in map units, heights grow upwards.
/// </summary>
public sealed partial class NavMesh(Cell[] cells, byte[] vertexFlags, Bsp2dTreeNode rootNode)
{
    // The point itself first.
    private static readonly int[] ProbeOffsets = [0, -1, 1];

    private readonly List<int> _candidates = [];
    private readonly Stack<Bsp2dTreeNode> _openNodes = [];

    public Cell getCell(int index) => cells[index];

    /// <summary>The highest ground at or below a point.</summary>
    /// <param name="areaId">-1 takes every area.</param>
    public CrossPlaneData? findClosestCell(Vector3 pt, int areaId) =>
        GroundBelow(pt, areaId, out var ground) is { } cell ? new CrossPlaneData(cell, ground) : null;

    /// <summary>The ground under a point, seen from above it.</summary>
    public CrossPlaneData? getCellByPos(Vector3 pos, int offsetH, int areaid) => findClosestCell(pos - (Direction2D.Y_AXIS * offsetH), areaid);

    /// <summary>The ground under a point or under one of the eight around it, a map unit away: for points that miss the mesh by a hair.</summary>
    public CrossPlaneData? getRoundCellByPos(Vector3 pos, int offsetH, int areaid)
    {
        if (GroundAround(pos, offsetH, areaid, out var ground) is not { } cell)
            return null;
        return new CrossPlaneData(cell, ground) { foundPos = ground with { Y = MathF.Ceiling(ground.Y) } };
    }

    private Cell? GroundAround(Vector3 pos, int offsetH, int areaId, out Vector3 ground)
    {
        var from = new Vector3(MathF.Floor(pos.X), MathF.Truncate(pos.Y) + offsetH, MathF.Floor(pos.Z));
        foreach (var x in ProbeOffsets)
        {
            foreach (var z in ProbeOffsets)
            {
                if (GroundBelow(from + new Vector3(x, 0, z), areaId, out ground) is { } cell)
                    return cell;
            }
        }
        ground = default;
        return null;
    }

    private Cell? GroundBelow(Vector3 point, int areaId, out Vector3 ground)
    {
        _candidates.Clear();
        rootNode.findPoints(point, _candidates, _openNodes);
        Cell? highest = null;
        ground = default;
        foreach (var index in _candidates)
        {
            var cell = cells[index];
            if ((areaId == -1 || cell.areaId == areaId) && cell.checkRayCollision(point, Direction2D.Y_AXIS, out var hit) && (highest == null || hit.Y > ground.Y))
            {
                highest = cell;
                ground = hit;
            }
        }
        return highest;
    }
}
