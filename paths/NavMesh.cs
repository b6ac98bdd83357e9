namespace Paths;

/// <summary>The cells of a map and the ways over them.</summary>
public sealed class NavMesh
{
    public static int findMaxCount;
}
