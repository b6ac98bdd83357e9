/*
 * Gives typed access to the rows of the script table "item". getItemConfig makes one object for
 * each id and keeps it in a ScriptMemory, which empties itself when the scripts end, so the next
 * scripts get fresh objects. The properties read through helpers inherited from ConfigRow; some
 * keep the result in a field, the others ask again at each use.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>One thing of the table "item". Each value is read when somebody first asks for it.</summary>
public sealed class ItemConfigData(int bid) : ConfigRow("item", bid)
{
    private const string DropBox = "drop_box";

    private static readonly ScriptMemory<int, ItemConfigData> itemDic = [];

    /// <summary>
    /// Below 0 means not read yet. A negative type in the table would therefore be read anew at
    /// each use, with the same result.
    /// </summary>
    private int _type = -1;
    /// <summary>
    /// Here only -1 means not read yet, so other negative colours are remembered.
    /// </summary>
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

    public static ItemConfigData getItemConfig(int buffId)
    {
        if (!itemDic.TryGetValue(buffId, out var item))
            itemDic[buffId] = item = new ItemConfigData(buffId);
        return item;
    }

    public string name => Text("name");

    public int type => _type < 0 ? _type = Int("type") : _type;

    public int color => _color == -1 ? _color = Int("color") : _color;

    /// <summary>
    /// An empty text counts as none and gives "drop_box". The fallback is remembered like a real
    /// value, so the table is not asked twice.
    /// </summary>
    public string drop_file => _drop_file ??= Text("drop_file") is { Length: > 0 } file ? file : DropBox;

    public string drop_model => _drop_model ??= Text("drop_model") is { Length: > 0 } model ? model : DropBox;

    public string drop_effect => Text("drop_effect");

    public string modelFile => Text("modelFile");

    public string model => Text("model");

    public string boneNameNormal => Text("boneNameNormal");

    public string boneNameFight => Text("boneNameFight");

    /// <summary>
    /// Reads the same column as boneNameNormal, but as a list; boneNameFights does so for
    /// boneNameFight.
    /// </summary>
    public List<string> boneNameNormals => _boneNameNormals ??= Texts("boneNameNormal");

    public List<string> boneNameFights => _boneNameFights ??= Texts("boneNameFight");

    public List<Vector3> offsetNorPos => _offsetNorPos ??= Vectors("normalPos");

    public List<Vector3> offsetFightPos => _offsetFightPos ??= Vectors("fightPos");

    public List<Vector3> offsetNorSca => _offsetNorSca ??= Vectors("normalSca");

    public List<Vector3> offsetFightSca => _offsetFightSca ??= Vectors("fightSca");

    /// <summary>
    /// The table holds Euler angles. They are turned into quaternions once, and callers then share
    /// that one list, so changing it changes it for all.
    /// </summary>
    public List<Quaternion> offsetNorRot => _offsetNorRot ??= [.. Vectors("normalRot").Select(Rotation.FromEuler)];

    public List<Quaternion> offsetFightRot => _offsetFightRot ??= [.. Vectors("fightRot").Select(Rotation.FromEuler)];
}
