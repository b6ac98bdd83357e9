using Engine;

namespace Client;

/// <summary>What the player has chosen in the settings, for this session; the scripts keep what shall last in the preferences.</summary>
public static class PlayerSettings
{
    private static readonly (string Key, int Value)[] Defaults =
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

    private static Dictionary<string, int>? _values;

    private static Dictionary<string, int> Values => _values ??=
        Defaults.ToDictionary(static setting => setting.Key, static setting => Preferences.Has(setting.Key) ? Preferences.GetInt(setting.Key) : setting.Value);

    public static int Get(string key) => Values.GetValueOrDefault(key);

    public static void Set(string key, int value) => Values[key] = value;

    /// <summary>The next question reads the preferences anew.</summary>
    public static void Forget() => _values = null;
}
