using Engine;

namespace Client;

public sealed class MapConfigData
{
    public int pick_up_distance_limit;

    [NotBuilt] public static MapConfigData? getConfigData(int id) => NotBuilt.Answer<MapConfigData?>(null);
}
