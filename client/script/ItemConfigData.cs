/*
 * Gives typed access to the rows of the table "item", with one shared object per id. getItemConfig
 * hands out the object from a static dictionary, and its properties then ask LuaConfigUtil with
 * the table name, the id and a key. Plain texts are looked up again on each access, while numbers,
 * texts with a default and lists stay in private fields after the first read. The list properties
 * go through ListOf, which walks the entries with a small reader.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>One thing of the table "item". Each value is read when somebody first asks for it.</summary>
public sealed class ItemConfigData(int bid)
{
    private const string Table = "item";
    private const string DropBox = "drop_box";

    private static readonly Dictionary<int, ItemConfigData> itemDic = [];

    /// <summary>
    /// -1 marks a number that has not been read yet. For type a negative value counts as unread, so
    /// a row that holds one is looked up again each time.
    /// </summary>
    private int _type = -1;
    private int _color = -1;
    private string? _drop_file;
    private string? _drop_model;
    private List<string>? _boneNameNormals;
    private List<string>? _boneNameFights;
    private List<Vector3>? _offsetNorPos;
    private List<Vector3>? _offsetFightPos;
    private List<Vector3>? _offsetNorSca;
    private List<Vector3>? _offsetFightSca;
    private List<Quaternion>? _offsetNorRot;
    private List<Quaternion>? _offsetFightRot;

    public int id { get; } = bid;

    /// <summary>
    /// Makes an object for a new id without asking whether the table has such a row. Equal ids give
    /// the same object.
    /// </summary>
    public static ItemConfigData getItemConfig(int buffId)
    {
        if (!itemDic.TryGetValue(buffId, out var item))
            itemDic[buffId] = item = new ItemConfigData(buffId);
        return item;
    }

    // The configuration keeps what it has read; only defaults and lists are worth keeping here.
    private string Text(string key) => LuaConfigUtil.getConfigString(Table, id, key) ?? "";

    public string name => Text("name");

    public int type => _type < 0 ? _type = LuaConfigUtil.getConfigInt(Table, id, "type") : _type;

    public int color => _color == -1 ? _color = LuaConfigUtil.getConfigInt(Table, id, "color") : _color;

    /// <summary>
    /// A missing or empty text becomes "drop_box", and that result is kept.
    /// </summary>
    public string drop_file => _drop_file ??= Text("drop_file") is { Length: > 0 } file ? file : DropBox;

    public string drop_model => _drop_model ??= Text("drop_model") is { Length: > 0 } model ? model : DropBox;

    public string drop_effect => Text("drop_effect");

    public string modelFile => Text("modelFile");

    public string model => Text("model");

    public string boneNameNormal => Text("boneNameNormal");

    public string boneNameFight => Text("boneNameFight");

    public List<string> boneNameNormals => _boneNameNormals ??= ListOf("boneNameNormal", static (item, key, i) => LuaConfigUtil.getConfigString(Table, item, key, i) ?? "");

    public List<string> boneNameFights => _boneNameFights ??= ListOf("boneNameFight", static (item, key, i) => LuaConfigUtil.getConfigString(Table, item, key, i) ?? "");

    /// <summary>
    /// The kept list itself is handed out, so a caller that changes it changes it for everyone who
    /// uses this id.
    /// </summary>
    public List<Vector3> offsetNorPos => _offsetNorPos ??= ListOf("normalPos", Vector);

    public List<Vector3> offsetFightPos => _offsetFightPos ??= ListOf("fightPos", Vector);

    public List<Vector3> offsetNorSca => _offsetNorSca ??= ListOf("normalSca", Vector);

    public List<Vector3> offsetFightSca => _offsetFightSca ??= ListOf("fightSca", Vector);

    public List<Quaternion> offsetNorRot => _offsetNorRot ??= ListOf("normalRot", static (item, key, i) => Rotation.FromEuler(Vector(item, key, i)));

    public List<Quaternion> offsetFightRot => _offsetFightRot ??= ListOf("fightRot", static (item, key, i) => Rotation.FromEuler(Vector(item, key, i)));

    /// <summary>
    /// Entries count from 1: with a length of 3, read gets i = 1, 2 and 3, and the results land at
    /// indices 0 to 2. A length of 0 gives an empty list.
    /// </summary>
    private List<T> ListOf<T>(string key, Func<int, string, int, T> read) =>
        [.. Enumerable.Range(1, LuaConfigUtil.getConfigLen(Table, id, key)).Select(i => read(id, key, i))];

    private static Vector3 Vector(int item, string key, int i) =>
        new(LuaConfigUtil.getConfigFloat(Table, item, key, i, 1), LuaConfigUtil.getConfigFloat(Table, item, key, i, 2), LuaConfigUtil.getConfigFloat(Table, item, key, i, 3));
}
