/*
 * Keeps what belongs to the player across scenes: account values, settings, the own role and the
 * selected target. There is one instance, and its larger parts are made when first asked for.
 * dispose drops them, so the next access starts with fresh ones. Settings come from the
 * preferences or the defaults at first use and are then changed in memory; selectedId also keeps
 * the selected flag of the things in step.
 */
using Engine;
using Proto;

namespace Client;

/// <summary>The player of this session: account, settings, own role, selected target.</summary>
[Scripted]
public sealed class PlayerData
{
    private static readonly PlayerData _instance = new();

    /// <summary>
    /// Used for keys that the preferences lack. Each key may stand here once, since a second entry
    /// would make ToDictionary throw.
    /// </summary>
    private static readonly (string Key, int Value)[] DefaultSettings =
    [
        (SettingDefine.IS_PLAY_MUSIC, 1),
        (SettingDefine.MUSIC_VOLUME, 50),
        (SettingDefine.IS_PLAY_SOUND, 1),
        (SettingDefine.SOUND_VOLUME, 50),
        (SettingDefine.SCREEN_TYPE, 1),
        (SettingDefine.FLUENCY_TYPE, 2),
        (SettingDefine.SHOW_QUALITY, 30),
        (SettingDefine.SHOW_PLAYER_NUM, 10),
        (SettingDefine.SHOW_MONSTER_NUM, 10),
        (SettingDefine.SHIELD_OTHER_SKILL, 0),
        (SettingDefine.SHIELD_OTHER_PET, 0),
        (SettingDefine.SHIELD_MYEFFECT, 0),
        (SettingDefine.IS_SHOCK, 0),
        (SettingDefine.QUALITY_NUM, 100),
        (SettingDefine.SWITCH_FLOOD_LIGHT, 0),
        (SettingDefine.HIGHT_FRAME_COUNT, 30),
    ];

    public int pid;
    public int gid;
    public string? token;
    public string? sdkUserId;
    public string? appkey;
    public string? appsecret;
    public string? appid;
    public string? appcid;
    public string? push_token;
    public int uiShowState;
    public long collectId;
    /// <summary>
    /// The id of the selected thing; 0 means that there is none to deselect.
    /// </summary>
    private long _selectedId;
    public double changeSceneTime;
    public bool isKuaFuOpen;
    public string kuafuServer = "";
    public int kuafuPort;
    public string? kuafuSession;
    public string? kuafuAccount;
    /// <summary>
    /// Null until a setting is first read or written, and again after dispose, which makes the next
    /// use load anew.
    /// </summary>
    private Dictionary<string, int>? settingDic;
    private RoleData? _data;
    private ThingSortData? _thingSortData;
    private SkillDataCenter? _skillData;

    private PlayerData()
    {
    }

    public static PlayerData getInstance() => _instance;

    /// <summary>The own role.</summary>
    public RoleData data => _data ??= new RoleData { mustShow = true };

    [Unscripted] public ThingSortData thingSortData => _thingSortData ??= new ThingSortData();

    [Unscripted] public SkillDataCenter skillData => _skillData ??= new SkillDataCenter();

    public PhpDefineData phpData => PhpDefineData.Current;

    public long selectedId
    {
        get => _selectedId;
        set
        {
            // Setting the same id again does nothing, so a thing that enters later under this id
            // is not flagged by it.
            if (value == _selectedId)
                return;
            // The former target may have left the world, so it is looked up by id instead of being
            // held. Going from 7 to 9 clears the flag on 7 first.
            if (_selectedId != 0 && ThingUtil.instance.getThingById(_selectedId) is { } before)
                before.selected = false;
            // Kept even if no thing with this id is found.
            _selectedId = value;
            if (ThingUtil.instance.getThingById(value) is { } selected)
                selected.selected = true;
        }
    }

    public int getSettingValue(string key)
    {
        if (settingDic == null)
            initSettingData();
        // A key found neither in the defaults nor set since gives 0.
        return settingDic!.GetValueOrDefault(key);
    }

    /// <summary>For this session; the scripts keep what shall last in the preferences.</summary>
    public void setSettingValue(string key, int val)
    {
        // Loading has to come first: a dictionary begun with this key alone would no longer be
        // null, and the other settings would read as 0.
        if (settingDic == null)
            initSettingData();
        settingDic![key] = val;
    }

    /// <summary>
    /// Builds the whole dictionary again, so values set just for the session are lost when it is
    /// called later.
    /// </summary>
    [Unscripted]
    public void initSettingData() =>
        settingDic = DefaultSettings.ToDictionary(static setting => setting.Key, static setting => Preferences.Has(setting.Key) ? Preferences.GetInt(setting.Key) : setting.Value);

    /// <summary>The skill that is being cast while the role may still move, or 0.</summary>
    public int isDoingCanMoveSkill() =>
        ThingUtil.instance.getRole() is { } role && role.ac.isDoingAction(AnConst.STATE_FIGHT) && role.ac.getCanDoAction(AnConst.CAN_MOVE) ? role.fightControl.curSkill : 0;

    /// <summary>Fills the own role from the server's notice that it has entered a scene.</summary>
    public void readFrom(byte[] byteArr)
    {
        // If the bytes yield no such message, the role stays as it was.
        if (ProtobufNet.unSerialize(byteArr, typeof(Proto80400101)) is Proto80400101 entered)
            data.readFromServer(entered);
    }

    public void dispose()
    {
        // Parts that were never asked for are not made just to be reset. Whoever still holds the
        // old role data keeps an object that is no longer the player's. The account fields and the
        // selected id stay.
        _skillData?.Reset();
        _thingSortData?.dispose();
        (_skillData, settingDic, _thingSortData, _data) = (null, null, null, null);
    }
}
