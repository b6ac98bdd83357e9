using System.Numerics;

namespace Client;

/// <summary>What a question to the walkable ground has found.</summary>
[NotBuilt]
public sealed class CrossPlaneData
{
    public Cell? cell;
    public Vector3 foundPos;
}

[NotBuilt]
public sealed class Cell
{
    public int areaId;
}
