namespace Client;

/// <summary>The walkable ground of a map, out of its navigation file.</summary>
public sealed class MapData
{
    [NotBuilt] public void read(byte[] bytes) => NotBuilt.Note();

    [NotBuilt] public void clear() => NotBuilt.Note();
}
