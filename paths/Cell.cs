namespace Paths;

/// <summary>A triangle of walkable ground.</summary>
public sealed class Cell
{
    public int areaId;
}
