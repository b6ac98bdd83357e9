/*
 * Describes a monster by reading columns of its row, objId, when they are first asked for. Most
 * answers are kept in nullable fields of the instance, where null means not read yet; type, volume
 * and sky_hit are kept in static dictionaries that all monsters of a row share. A buff that
 * transforms the monster overrides its model for as long as it lasts. Whoever changes objId must
 * call resetDefaultSrc afterwards, or the kept fields go on describing the old row.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What is known of a monster, a person of the realm or something to gather: mostly what its row of "tb_monster" says.</summary>
[Scripted]
public class MonsterData : AnData
{
    private const string Table = "tb_monster";

    // Asked for in every step, by all that stand around.
    private static readonly ScriptMemory<int, int> monsterTypeDic = [];
    private static readonly ScriptMemory<int, int> monsterVolumeDic = [];
    private static readonly ScriptMemory<int, int> monsterSkyHitDic = [];

    private int? _isBoss;
    private int? _no_face_target;
    private int? _repelled;
    private int? _showFlash;
    private int? _hide_name;
    private int? _show_hpBar;
    private int? _noSelect;
    private float? _collectTime;
    private float? _flashWidth;
    private Color? _flashColor;
    private Vector3? _avatarScale;
    private string? _nickName;
    private string? _defaultSrc;
    private string? _modelSrc;
    private string? _selectedSound;

    public MonsterData(long roleId, int objId)
    {
        this.roleId = roleId;
        this.objId = objId;
    }

    /// <summary>
    /// Two fields differ only by a capital: _nickname is the name that was assigned and wins,
    /// _nickName is the one kept from the table.
    /// </summary>
    public override string nickname
    {
        get => _nickname ?? (_nickName ??= Text("name")) ?? "";
        set => _nickname = value;
    }

    public override bool faceTarget => (_no_face_target ??= Int("no_face_target")) != 1;

    public override int sky_hit => Known(monsterSkyHitDic, objId, "sky_hit");

    /// <summary>
    /// The column is reversed: 0, not 1, means that the last blow throws it back.
    /// </summary>
    public override bool repelled => (_repelled ??= Int("repelled")) == 0;

    /// <summary>
    /// The buff is looked up on each read and its file is not kept, so the usual model returns as
    /// soon as the buff is removed.
    /// </summary>
    public override string srcCid => getBuffBianXing()?.bianxingFile ?? (_defaultSrc ??= ModelName);

    public override string modelSrc => getBuffBianXing()?.bianxingModel ?? (_modelSrc ??= ModelName);

    /// <summary>
    /// Without a "jid" the row number itself is the model's name: row 3001 gives "3001".
    /// </summary>
    private string ModelName => Text("jid") is { Length: > 0 } name ? name : $"{objId}";

    public int monsterType => getMonsterTypeById(objId);

    public static int getMonsterTypeById(int monsterId) => Known(monsterTypeDic, monsterId, "monster_type");

    /// <summary>
    /// Types 1 to 9 are things to gather; 0 and everything from 10 up are not.
    /// </summary>
    public override bool isCollect => monsterType is >= 1 and <= 9;

    /// <summary>Seconds that gathering takes.</summary>
    public float collectTime => _collectTime ??= LuaConfigUtil.getConfigFloat(Table, objId, "collect_time") / 1000;

    public bool showFlash => (_showFlash ??= Int("show_flash")) == 1;

    /// <summary>
    /// Four parts, counted from 1, each from 0 to 255. White when the row has no colour.
    /// </summary>
    public Color flashColor => _flashColor ??= !LuaConfigUtil.hasConfig(Table, objId, "flashColor")
        ? Color.White
        : new Color(Byte(1), Byte(2), Byte(3), Byte(4));

    public float flashWidth => _flashWidth ??= LuaConfigUtil.hasConfig(Table, objId, "flashWidth") ? LuaConfigUtil.getConfigFloat(Table, objId, "flashWidth") : 0.5f;

    public bool isBoss => (_isBoss ??= Int("boss")) == 1;

    public override bool isShowName
    {
        // The assigned value plays no part here: only the table and the shown interface decide.
        get => (_hide_name ??= Int("hide_name")) == 0 && IsInterfaceShown;
        set => _isShowName = value;
    }

    public override bool isShowHpBar
    {
        get => (_show_hpBar ??= Int("show_blood")) == 1;
        set => _isShowHpBar = value;
    }

    public override int volume => Known(monsterVolumeDic, objId, "volume");

    /// <summary>1, against its name, for what can be attacked.</summary>
    public int noSelect => _noSelect ??= Int("noSelect");

    /// <summary>
    /// The row must allow it first; the base then still asks for kind, life, announced death and
    /// safe area.
    /// </summary>
    public override bool canBeAttacked => noSelect == 1 && base.canBeAttacked;

    /// <summary>
    /// The same column as noSelect, but read from the table on each call. For gathering, 1 forbids,
    /// while for attacking it permits.
    /// </summary>
    public bool canNotBeCollected => Int("noSelect") == 1;

    public string? selectedSound => _selectedSound ??= Text("selected_sound");

    /// <summary>
    /// One size for all three axes; a size of 0 or less counts as 1, so that the model does not
    /// vanish or turn inside out.
    /// </summary>
    public override Vector3 scale => _avatarScale ??= new Vector3(LuaConfigUtil.getConfigFloat(Table, objId, "scale") is > 0 and var size ? size : 1);

    /// <summary>Reads name, model and some more again, after <see cref="ThingData.objId"/> has changed.</summary>
    public void resetDefaultSrc()
    {
        // Null sends the next read back to the table under the new objId. The shared dictionaries
        // need no reset, as they are keyed by row.
        _nickName = null;
        _defaultSrc = null;
        _modelSrc = null;
        _selectedSound = null;
        _isBoss = null;
        _repelled = null;
        _showFlash = null;
        _hide_name = null;
        _noSelect = null;
        _avatarScale = null;
    }

    private int Int(string key) => LuaConfigUtil.getConfigInt(Table, objId, key);

    private string? Text(string key) => LuaConfigUtil.getConfigString(Table, objId, key);

    /// <summary>
    /// Limits the part to 0..255 and scales it to 0..1: 51 becomes 0.2, and 300 becomes 1.
    /// </summary>
    private float Byte(int part) => Math.Clamp(LuaConfigUtil.getConfigInt(Table, objId, "flashColor", part), 0, 255) / 255f;

    /// <summary>
    /// Asks the scripts once for each row and then answers from the dictionary. A 0 is remembered
    /// too, so rows without a value are not asked for again.
    /// </summary>
    private static int Known(Dictionary<int, int> values, int monster, string key)
    {
        if (!values.TryGetValue(monster, out var value))
            values[monster] = value = LuaConfigUtil.getConfigInt(Table, monster, key);
        return value;
    }
}
