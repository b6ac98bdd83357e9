using Engine;

namespace Client;

/// <summary>The layers of the world, as masks and as numbers.</summary>
public static class LayerDefine
{
    public const int TERRAIN_LAYER = 256;
    public const int THINGOBJ_LAYER = 512;
    public const int WALL_LAYER = 1024;
    public const int SCENE_MODEL12_LAYER = 4096;
    public const int THINGOBJ_LAYER_INDEX = 9;
    public const int SHADOW_LAYER_INDEX = 11;

    private static readonly Dictionary<string, int> Numbers = new()
    {
        ["Default"] = 0,
        ["UI"] = UiRoot.LayerNumber,
        ["Terrain"] = 8,
        ["Thing"] = THINGOBJ_LAYER_INDEX,
        ["Wall"] = 10,
        ["Shadow"] = SHADOW_LAYER_INDEX,
        ["SceneModel"] = 12,
    };

    /// <summary>The layer of that name, or null.</summary>
    public static int? Find(string name) => Numbers.TryGetValue(name, out var number) ? number : null;
}
