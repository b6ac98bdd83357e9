using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The own role on a map that is nothing but its ways, and what it tells the server. A step takes 0.02 s.</summary>
internal sealed class WayStage : IDisposable
{
    /// <summary>Map units a second.</summary>
    public const int Speed = 500;

    public const float StepSeconds = 0.02f;

    private readonly SmallWorld _world;

    /// <param name="map">Lua: what else stands in the map's row, as jump points and walls.</param>
    public WayStage(byte[] ways, Vector3 start, string map = "")
    {
        new SceneObject("Main Camera").Add<Camera>();
        CamFollowBackManager.getInstance().isFollBack = false;
        _world = new SmallWorld($$"""
            tb_scene = { { scene = "scene1", {{map}} } },
            common = { move_time = { value = 300 }, map_jump_speed = { value = 400 }, map_jump_acc = { value = 1100 }, skill_turn_speed = { value = 5 } },
            """);
        _world.HasMap(1);
        _world.Has("/maps/s1/s1.mpt", ways);
        Listen<BlockPlayerMove>("PLAYER_MOVE", report => Reports.Add([.. report.pointArr]));
        Listen<object?>("MOVE_END", _ => Told.Add("end"));
        Listen<Proto.Proto10400113>("PLAYER_MAP_JUMP", jump => Told.Add($"jump {jump.pixel_x}"));
        var data = PlayerData.getInstance().data;
        (data.roleId, data.kind, data.hp, data.spd, data.scene_id) = (5, AnKind.PLAYER, 1, Speed, 1);
        (data.px, data.py, data.pz) = (start.X, start.Y, start.Z);
        GlobalVar.roleId = 5;
        var isOpen = false;
        SmallWorld.Map.Open3DScene(1, (_, _) => isOpen = true);
        _world.Until(() => isOpen);
        GlobalVar.isMapLoading = false;
        Role = new RolePlayer(null) { data = data };
        ThingUtil.instance.add(Role);
        ThingUtil.instance.initSceneConfigObject();
        _world.Steps(60);
        Reports.Clear();
        Told.Clear();
    }

    public RolePlayer Role { get; }

    public List<string> Errors => _world.Errors;

    /// <summary>The points of each report, in order.</summary>
    public List<List<Vector3>> Reports { get; } = [];

    /// <summary>What else the role said: arrivals and jumps.</summary>
    public List<string> Told { get; } = [];

    private static void Listen<T>(string name, Action<T> hear) => MsgUtil.addEventListener(name, payload => hear((T)payload!));

    public void Steps(int count) => _world.Steps(count);

    public void Until(Func<bool> holds) => _world.Until(holds);

    /// <summary>One step of the stick, as it is held.</summary>
    public void Push(Vector2 stick)
    {
        MsgUtil.callFunc("JOYSTICK_MOVE", new JoystickData(new Vector3(stick, 0), StepSeconds));
        _world.Steps(1);
    }

    public static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new Vector2(a.X, a.Z), new Vector2(b.X, b.Z));

    public void Dispose() => _world.Dispose();
}
