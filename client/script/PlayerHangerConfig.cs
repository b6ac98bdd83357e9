/*
 * Reads how things such as wings are attached to a character and keeps the result per name.
 * getHangerItem looks in its dictionary first; on a miss it checks that the row exists, lets a new
 * PlayerHangerItem read it, and stores the item or null. The item keeps positions, rotations and
 * scales in parallel lists, with the general value at index 0 and those of the careers behind it.
 * The getCareer methods choose from these lists.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>How a thing hangs on a character, from the table "playerHanger".</summary>
public sealed class PlayerHangerItem
{
    private const string Table = "playerHanger";
    private const int Careers = 3;

    public string? floder;
    public string? fileName;
    public string? modelName;
    public string? hang;
    public string? hideShader;
    public float nameOffset;
    public Vector3 offsetPos;
    public int actAdd;
    public int act_gu;

    // The first entry is for all, the others for careers 1 to 3.
    public readonly List<Vector3> posList = [];
    public readonly List<Quaternion> rotList = [];
    public readonly List<Vector3> scaList = [];
    public readonly List<string> effects = [];

    public void fromConfig(int str) => Read(str);

    public void fromConfig(string str) => Read(str);

    /// <summary>
    /// Appends to the lists without clearing them, so an item may be read only once; a second call
    /// would put its entries behind the first ones, where the career indices don't reach.
    /// </summary>
    private void Read(ConfigStep row)
    {
        floder = LuaConfigUtil.getConfigString(Table, row, "floder");
        fileName = LuaConfigUtil.getConfigString(Table, row, "fileName");
        modelName = LuaConfigUtil.getConfigString(Table, row, "modelName");
        hang = LuaConfigUtil.getConfigString(Table, row, "hang");
        hideShader = LuaConfigUtil.getConfigString(Table, row, "hide_shader");
        nameOffset = LuaConfigUtil.getConfigFloat(Table, row, "nameOffset");
        actAdd = LuaConfigUtil.getConfigInt(Table, row, "act_add");
        act_gu = LuaConfigUtil.getConfigInt(Table, row, "act_gu");
        offsetPos = Vector(row, "offset_pos", Vector3.Zero);
        var position = Vector(row, "wing_pos", Vector3.Zero);
        var scale = Vector(row, "wing_sca", Vector3.One);
        var rotation = Turn(row, "wing_rot", default);
        posList.Add(position);
        scaList.Add(scale);
        rotList.Add(rotation);
        // A career without a value of its own takes the general one, which keeps index and career
        // equal. With only wing_pos and wing_pos2 in the row, posList is general, general,
        // wing_pos2, general.
        for (var career = 1; career <= Careers; career++)
        {
            posList.Add(Vector(row, $"wing_pos{career}", position));
            scaList.Add(Vector(row, $"wing_sca{career}", scale));
            rotList.Add(Turn(row, $"wing_rot{career}", rotation));
        }
        for (var i = 1; i <= LuaConfigUtil.getConfigLen(Table, row, "effects"); i++)
            effects.Add(LuaConfigUtil.getConfigString(Table, row, "effects", i) ?? "");
    }

    /// <summary>
    /// The fallback counts only when the key is missing; a key that is there is read as components
    /// 1 to 3.
    /// </summary>
    private static Vector3 Vector(ConfigStep row, string key, Vector3 otherwise) => !LuaConfigUtil.hasConfig(Table, row, key)
        ? otherwise
        : new Vector3(LuaConfigUtil.getConfigFloat(Table, row, key, 1), LuaConfigUtil.getConfigFloat(Table, row, key, 2), LuaConfigUtil.getConfigFloat(Table, row, key, 3));

    /// <summary>
    /// The table holds Euler angles, while the fallback is already a quaternion and is not
    /// converted again.
    /// </summary>
    private static Quaternion Turn(ConfigStep row, string key, Quaternion otherwise) =>
        LuaConfigUtil.hasConfig(Table, row, key) ? Rotation.FromEuler(Vector(row, key, Vector3.Zero)) : otherwise;

    /// <summary>
    /// Career 0 and careers above 3 get the general entry: with four entries, 2 reads index 2 and 7
    /// reads index 0. The career must not be negative.
    /// </summary>
    public Vector3 getCareerPos(int career) => posList[career < posList.Count ? career : 0];

    public Quaternion getCareerRot(int career) => rotList[career < rotList.Count ? career : 0];

    public Vector3 getCareerSca(int career) => scaList[career < scaList.Count ? career : 0];
}

/// <summary>The rows of "playerHanger" that somebody has asked for. A missing one is remembered as missing.</summary>
public sealed class PlayerHangerConfig
{
    private readonly Dictionary<string, PlayerHangerItem?> dic = [];

    public static PlayerHangerConfig instance { get; } = new();

    public PlayerHangerItem? getHangerItem(string? str)
    {
        // A null name can't be a dictionary key; both stacks are logged so that the calling script
        // can be found.
        if (str == null)
        {
            Log.Error($"getHangerItem is null: \n{LanUtil.printStackTrace()}\nlua:{LuaManager.getInstance().getStackInfo()}");
            return null;
        }
        // The value found may be null, which means the row was looked for before and is missing.
        if (dic.TryGetValue(str, out var known))
            return known;
        // Rows are keyed by number or by name: "12" asks for row 12, "abc" for the row of that
        // name.
        var row = int.TryParse(str, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? (ConfigStep)number : str;
        if (!LuaConfigUtil.hasConfig("playerHanger", row))
            return dic[str] = null;
        var item = new PlayerHangerItem();
        if (row.Name == null)
            item.fromConfig(number);
        else
            item.fromConfig(str);
        return dic[str] = item;
    }
}
