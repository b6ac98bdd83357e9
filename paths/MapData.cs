namespace Paths;

/// <summary>The walkable ground of a map, out of its navigation file.</summary>
public sealed class MapData
{
    public NavMesh? navMesh { get; private set; }

    public void read(byte[] bytes) => navMesh = new NavMesh();

    public void clear() => navMesh = null;
}
