using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>What the table "tb_scene" says of a map: its files, camera and rules, and what it places. Lengths are in map units.</summary>
public sealed class MapConfigData : ConfigRow
{
    private const string Table = "tb_scene";
    private const string EffectTable = "other_scene_effect";

    // Holds the view distances of maps that name none.
    private const int UsualRow = 999999;

    // The camera keeps its own value.
    private const float NoCameraValue = 9999;

    private static readonly ScriptMemory<int, MapConfigData> dic = [];

    private readonly int mapId;
    private List<ExitsSceneConfigData>? _exits;
    private List<NpcSceneConfigData>? _npcs;
    private List<EffectSceneConfigData>? _sceneEffects;
    private List<JumpPoint>? _jumpList;
    private List<TempWallData>? _wallList;
    private List<SafeAreaData>? _safeAreaList;
    private List<SceneNewEffectData>? _effect_other_list;
    private Vector3? _toward;

    private MapConfigData(int mid) : base(Table, mid) => mapId = mid;

    /// <summary>Never missing: a map without a row has only defaults.</summary>
    public static MapConfigData getConfigData(int mid)
    {
        if (!dic.TryGetValue(mid, out var map))
            dic[mid] = map = new MapConfigData(mid);
        return map;
    }

    public string name => Text("name");

    // ---- files

    /// <summary>The scene in the map's bundle; a map without one can't be opened.</summary>
    public string scene => Text("scene");

    /// <summary>Where the map's bundles lie, without their endings.</summary>
    public string res_ab => $"/maps/s{FilesId}/s{FilesId}";

    /// <summary>The file of its ways.</summary>
    public string res_mpt => Text("res_mpt") is { Length: > 0 } own ? $"/maps/{own}" : $"{res_ab}.mpt";

    // Maps can share their files.
    private int FilesId => Int("src_id") is not 0 and var shared ? shared : mapId;

    // ---- rules

    public string music => Text("music");

    public int minLv => Int("level");

    public int delayHook => Int("delayHook");

    public int must_loading => Int("must_loading");

    public int isMirrorMap => Int("is_mirror_map");

    public int swim_act => Int("swim_act");

    /// <summary>1: nobody is asked whether he wants to live again.</summary>
    public int noRelive => Int("noRelive");

    /// <summary>Not 0: weak players are fair game.</summary>
    public int no_level_protected => Int("no_level_protected");

    /// <summary>0: who stands in a safe area can't be chosen as a target.</summary>
    public int no_select_safe_area => Int("no_select_safe_area");

    /// <summary>It belongs to the open world.</summary>
    public bool is_normal_map => Has("world_map");

    /// <summary>How far away a drop can be picked up; 0 for the usual.</summary>
    public int pick_up_distance_limit => Int("pick_up_distance_limit");

    /// <summary>The point that the role looks at on arrival; (-1, -1, -1) for none.</summary>
    public Vector3 toward => _toward ??= Vector("toward", -Vector3.One);

    // ---- how far one sees; 0 when neither the map nor the usual row says it

    public float view_distance => Distance("view_distance");

    public float view_distance_user => Distance("view_distance_user");

    public float view_distance_other => Distance("view_distance_other");

    private float Distance(string key) => Float(key) is not 0 and var own ? own : LuaConfigUtil.getConfigFloat(Table, UsualRow, key);

    // ---- camera; those with a 2 are for players of another camp than the first

    public bool hasCamera => Has("camera");

    public float defaultPanAngle => Camera("camera", "default_pan_angle");

    public float defaultTiltAngle => Camera("camera", "default_tilt_angle");

    public float defaultDistance => Camera("camera", "default_distance");

    public float maxDistance => Camera("camera", "max_distance");

    public float minDistance => Camera("camera", "min_distance");

    public float nearClipPlane => Camera("camera", "nearClipPlane", 0.3f);

    public float farClipPlane => Camera("camera", "farClipPlane", 150);

    public bool hasCamera2 => Has("camera2");

    public float defaultPanAngle2 => Camera("camera2", "default_pan_angle");

    public float defaultTiltAngle2 => Camera("camera2", "default_tilt_angle");

    public float defaultDistance2 => Camera("camera2", "default_distance");

    public float maxDistance2 => Camera("camera2", "max_distance");

    public float minDistance2 => Camera("camera2", "min_distance");

    public float nearClipPlane2 => Camera("camera2", "nearClipPlane", 0.3f);

    public float farClipPlane2 => Camera("camera2", "farClipPlane", 150);

    private float Camera(string block, string key, float otherwise = NoCameraValue) =>
        LuaConfigUtil.hasConfig(Table, mapId, block, key) ? Float(block, key) : otherwise;

    // ---- what stands there

    public List<ExitsSceneConfigData> exits => _exits ??= ListOf("exits", i => Placed("exits", i, new ExitsSceneConfigData
    {
        targetScene = Int("exits", i, "id"),
        effectFile = Text("exits", i, "effectFile"),
        effectName = Text("exits", i, "effectName"),
        r = Float("exits", i, "r"),
    }));

    public List<NpcSceneConfigData> npcs => _npcs ??= ListOf("npc", i => Placed("npc", i, new NpcSceneConfigData
    {
        id = Int("npc", i, "id"),
        dir = Int("npc", i, "dir"),
        name = Text("npc", i, "name"),
        desc = Text("npc", i, "desc"),
        noShadow = Int("npc", i, "noShadow"),
        mustShow = Int("npc", i, "mustShow"),
        noTurn = Int("npc", i, "noTurn"),
    }));

    public List<EffectSceneConfigData> sceneEffects => _sceneEffects ??= ListOf("sceneEffect", i => Placed("sceneEffect", i, new EffectSceneConfigData
    {
        effectFile = Text("sceneEffect", i, "effectFile"),
        effectName = Text("sceneEffect", i, "effectName"),
        rotX = Float("sceneEffect", i, "rotX"),
        rotY = Float("sceneEffect", i, "rotY"),
        rotZ = Float("sceneEffect", i, "rotZ"),
        scaX = Float("sceneEffect", i, "scaX"),
        scaY = Float("sceneEffect", i, "scaY"),
        scaZ = Float("sceneEffect", i, "scaZ"),
    }));

    private T Placed<T>(string key, int i, T thing) where T : BaseSceneConfigData
    {
        thing.posX = Int(key, i, "posX");
        thing.posY = Int(key, i, "posY");
        thing.posZ = Int(key, i, "posZ");
        thing.targetPosX = Int(key, i, "targetPosX");
        thing.targetPosY = Int(key, i, "targetPosY");
        thing.targetPosZ = Int(key, i, "targetPosZ");
        return thing;
    }

    public List<JumpPoint> jumpList => _jumpList ??= ListOf("jump_point", i =>
    {
        // Which of its marks don't show: "start|mid|end".
        var hidden = Text("jump_point", i, "hideEffect").Split('|');
        return new JumpPoint
        {
            id = i,
            r = Float("jump_point", i, "r"),
            posX = Float("jump_point", i, "posX"),
            posY = Float("jump_point", i, "posY"),
            posZ = Float("jump_point", i, "posZ"),
            targetX = Float("jump_point", i, "targetX"),
            targetY = Float("jump_point", i, "targetY"),
            targetZ = Float("jump_point", i, "targetZ"),
            midPoints = Points("jump_point", i, "mid_points"),
            hideStart = hidden.Contains("start"),
            hideMid = hidden.Contains("mid"),
            hideEnd = hidden.Contains("end"),
            actingId = Int("jump_point", i, "actingId"),
            rectAngle = Float("jump_point", i, "rectAngle"),
            rectWidth = Float("jump_point", i, "rectWidth"),
            rectHeight = Float("jump_point", i, "rectHeight"),
        };
    });

    /// <summary>The circles, then those with four corners.</summary>
    public List<SafeAreaData> safeAreaList => _safeAreaList ??=
    [
        .. ListOf("safe_area", i => new SafeAreaData
        {
            areaType = SafeAreaData.Circle,
            safeType = Int("safe_area", i, "safe_type"),
            center = new Vector3(Int("safe_area", i, "center", 1), Int("safe_area", i, "center", 2), Int("safe_area", i, "center", 3)),
            radius = Float("safe_area", i, "r"),
            effectNum = Int("safe_area", i, "effectNum"),
        }),
        .. ListOf("safe_matrix", i =>
        {
            var corners = Points("safe_matrix", i, "pos");
            return new SafeAreaData
            {
                areaType = SafeAreaData.Corners,
                safeType = Int("safe_matrix", i, "safe_type"),
                topLeftVec = corners.ElementAtOrDefault(0),
                topRightVec = corners.ElementAtOrDefault(1),
                bottomRightVec = corners.ElementAtOrDefault(2),
                bottomLeftVec = corners.ElementAtOrDefault(3),
                effectNum = Int("safe_matrix", i, "effectNum"),
            };
        }),
    ];

    public List<TempWallData> wallList => _wallList ??= ListOf("tempWall", i =>
    {
        // Here x and y lie on the ground.
        var wall = new TempWallData(
            Int("tempWall", i, "minH"), Int("tempWall", i, "maxH"),
            new Vector3(Int("tempWall", i, "leftX"), 0, Int("tempWall", i, "leftY")),
            new Vector3(Int("tempWall", i, "rightX"), 0, Int("tempWall", i, "rightY")))
        {
            kind = AnKind.WALL,
            roleId = Int("tempWall", i, "id"),
            type = Int("tempWall", i, "type"),
        };
        if (Float("tempWall", i, "scaleX") is > 0 and var width)
            wall.scaX = width;
        if (Text("tempWall", i, "effect") is { Length: > 0 } effect)
            wall.effect = effect;
        return wall;
    });

    /// <summary>Smoke, fireflies and the like, which come and go with the view. In the engine's units.</summary>
    public List<SceneNewEffectData> effect_other_list => _effect_other_list ??= ReadEffects();

    private List<SceneNewEffectData> ReadEffects()
    {
        if (!LuaConfigUtil.hasConfig(EffectTable))
            return [];
        // "0" for the map's own; maps can share them.
        var name = Text("scene_effect_id");
        var row = name == "0" ? mapId : int.TryParse(name, CultureInfo.InvariantCulture, out var shared) ? shared : 0;
        return [.. Enumerable.Range(1, LuaConfigUtil.getConfigLen(EffectTable, row)).Select(i => new SceneNewEffectData
        {
            effect_id = $"{row}_{i}",
            srcCid = LuaConfigUtil.getConfigString(EffectTable, row, i, "effectFile") ?? "",
            occ_type = LuaConfigUtil.getConfigInt(EffectTable, row, i, "occ_type"),
            pos = Value(i, "pos") * Direction2D.MAP_RATE,
            checkPos = (Value(i, "pos") * Direction2D.MAP_RATE) with { Y = 0 },
            rotation = Value(i, "rot"),
            scale = Value(i, "sca"),
            eff_radius = Number(i, "radius") is > 0 and var radius ? radius : SceneNewEffectData.RADIUS_DEFAULT,
            viewOff_z = Number(i, "viewOff_z"),
            force_hide_dist = Number(i, "force_hide_dist") is > 0 and var farthest ? farthest : -1,
        })];

        float Number(int i, string key) => LuaConfigUtil.getConfigFloat(EffectTable, row, i, key);

        // In this table z is the height.
        Vector3 Value(int i, string key) => new(Number(i, key + "X"), Number(i, key + "Z"), Number(i, key + "Y"));
    }

    /// <summary>A list of points, which lies deeper than the reader of single values goes.</summary>
    private List<Vector3> Points(string key, int i, string field)
    {
        return [.. Enumerable.Range(1, Count(key, i, field)).Select(point => new Vector3(Axis(point, 1), Axis(point, 2), Axis(point, 3)))];

        float Axis(int point, int axis) => Scripts.Ask<float>("getConfigInLuaInt", Table, mapId, key, i, field, point, axis);
    }
}
