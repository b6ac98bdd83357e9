using System.Numerics;

namespace Paths;

/// <summary>A triangle of walkable ground, with its neighbours.</summary>
public sealed class Cell(Vector3 p1, Vector3 p2, Vector3 p3) : Triangle(p1, p2, p3)
{
    /// <summary>The same for all cells that one can walk between; only jumps lead to other areas.</summary>
    public int areaId;

    /// <summary>The place in the mesh.</summary>
    public int index;

    public int p1_index;
    public int p2_index;
    public int p3_index;

    /// <summary>A byte of the file that ways don't need.</summary>
    public int areaValue;

    /// <summary>The cell behind each side; -1 for a wall.</summary>
    public int[] links { get; } = [-1, -1, -1];

    /// <summary>What it costs to leave through each side.</summary>
    public int[] wallDistance { get; } = [-1, -1, -1];

    public int getLink(int side) => links[side];

    public int getWalkDistance(int side) => wallDistance[side];

    /// <summary>The side that leads to a cell, or -1.</summary>
    public int getArrivalWall(int val) => Array.IndexOf(links, val);
}
