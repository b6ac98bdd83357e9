/*
 * Carries a map's pick-up limit and resource names; getConfigData passes null on, whatever the id.
 */
using Engine;

namespace Client;

public sealed class MapConfigData
{
    public int pick_up_distance_limit;
    public string res_mpt = "";
    public string res_ab = "";

    [NotBuilt] public static MapConfigData? getConfigData(int id) => NotBuilt.Answer<MapConfigData?>(null);
}
