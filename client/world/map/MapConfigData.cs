using System.Numerics;
using Engine;

namespace Client;

/// <summary>What the table "tb_scene" says of a map.</summary>
public sealed class MapConfigData
{
    public int pick_up_distance_limit;
    public string name = "";
    public bool is_normal_map;
    public string res_mpt = "";
    public string res_ab = "";
    public float view_distance;
    public float view_distance_other;
    public float view_distance_user;

    /// <summary>The point that the role looks at on arrival.</summary>
    public Vector3 toward = -Vector3.One;

    public List<SceneNewEffectData> effect_other_list = [];

    /// <summary>Never missing: a map without a row has only defaults.</summary>
    [NotBuilt] public static MapConfigData getConfigData(int mid) => NotBuilt.Answer(new MapConfigData());
}
