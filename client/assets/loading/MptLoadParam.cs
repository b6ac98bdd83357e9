/*
 * Turns the bytes of a navigation file into MapData, which checkRes takes as the sign of success
 * and Destroy clears again.
 */
using Engine;

namespace Client;

/// <summary>A navigation file.</summary>
public sealed class MptLoadParam : LoadParam
{
    public MapData? mapData { get; private set; }

    public override bool checkRes() => mapData != null;

    public override void initByBytes(byte[] bytes)
    {
        var map = new MapData();
        map.read(bytes);
        map.nav!.log = Log.Info;
        // Assigned last, so that checkRes stays false if reading throws.
        mapData = map;
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        mapData?.clear();
        mapData = null;
    }
}
