using System.Numerics;
using Engine;

namespace Client;

/// <summary>What is known of a mount for two: who sits on it, and where, by its row of "comount_config".</summary>
[Scripted]
public sealed class CooperateMountData : AnData
{
    private const string Table = "comount_config";
    private const long FirstId = 5_000_000;
    private const int IdCount = 200_000;

    private static int _gid;

    public long mainId;
    public long cooperId;
    public int _actAdd = -1;

    private CooperateMount? _player;
    private string? _defaultSrc;
    private string? _modelSrc;
    private string? _floder;

    /// <summary>An id that nothing in the world has: clients make those of such mounts.</summary>
    public static long genId()
    {
        do
        {
            _gid = (_gid + 1) % IdCount;
            if (_gid == 0)
                _gid = 1;
        }
        while (Things.Find(FirstId + _gid) != null);
        return FirstId + _gid;
    }

    public override bool isDead => false;

    /// <summary>It moves as fast as its main rider.</summary>
    public override double actSpeed => mainId != 0 && Things.Find(mainId)?.data is AnData rider ? rider.actSpeed : 1;

    public void setPlayer(CooperateMount? value) => _player = value;

    public CooperateMount? player => _player;

    public int playerNum => mainId == 0 ? 0 : cooperId == 0 ? 1 : 2;

    public int actAdd => _actAdd == -1 ? _actAdd = LuaConfigUtil.getConfigInt(Table, objId, "act_add") : _actAdd;

    public override string srcCid => _defaultSrc ??= Text("fileName") ?? $"{objId}";

    public override string modelSrc => _modelSrc ??= Text("modelName") ?? $"{objId}";

    public string floder => _floder ??= Text("floder") ?? "/model";

    public override bool isShowName
    {
        get => false;
        set => _isShowName = value;
    }

    // Bones and places of a rider alone, and of the first and the second of two.
    public string? hang => Text("hang");

    public string? hang1 => Text("hang1");

    public string? hang2 => Text("hang2");

    public Vector3 wing_pos => Vector("wing_pos", Vector3.Zero);

    public Vector3 wing_pos1 => Vector("wing_pos1", Vector3.Zero);

    public Vector3 wing_pos2 => Vector("wing_pos2", Vector3.Zero);

    public Vector3 wing_sca => Vector("wing_sca", Vector3.One);

    public Vector3 wing_sca1 => Vector("wing_sca1", Vector3.One);

    public Vector3 wing_sca2 => Vector("wing_sca2", Vector3.One);

    public Quaternion wing_rot => Rotation.FromEuler(Vector("wing_rot", Vector3.Zero));

    public Quaternion wing_rot1 => Rotation.FromEuler(Vector("wing_rot1", Vector3.Zero));

    public Quaternion wing_rot2 => Rotation.FromEuler(Vector("wing_rot2", Vector3.Zero));

    private string? Text(string key) => LuaConfigUtil.getConfigString(Table, objId, key) is { Length: > 0 } text ? text : null;

    private Vector3 Vector(string key, Vector3 otherwise) => !LuaConfigUtil.hasConfig(Table, objId, key)
        ? otherwise
        : new Vector3(LuaConfigUtil.getConfigFloat(Table, objId, key, 1), LuaConfigUtil.getConfigFloat(Table, objId, key, 2), LuaConfigUtil.getConfigFloat(Table, objId, key, 3));
}
