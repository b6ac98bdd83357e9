using System.Numerics;

namespace Paths;

/// <summary>What a question to the walkable ground has found.</summary>
public sealed class CrossPlaneData(Cell cell, Vector3 setpos)
{
    public readonly Cell cell = cell;

    /// <summary>The point on the cell. Where a straight walk crosses a side, its height is 0: <see cref="getCrossPoint"/> knows it.</summary>
    public readonly Vector3 setpos = setpos;

    /// <summary>Whole numbers, not below the ground; only <see cref="NavMesh.getRoundCellByPos"/> sets it.</summary>
    public Vector3 foundPos;

    public Vector3 pos => setpos;

    /// <summary>The point on the cell's plane, straight above or below.</summary>
    public Vector3 getCrossPoint()
    {
        var point = setpos;
        MathUtil.getLineCrossPlane(setpos, Direction2D.Y_AXIS, cell.noremal3D, cell.pointA, ref point, true);
        return point;
    }
}
