using System.Numerics;

namespace Paths;

/// <summary>What a question to the walkable ground has found.</summary>
public sealed class CrossPlaneData
{
    public Cell? cell;
    public Vector3 foundPos;
}
