namespace Client;

/// <summary>The keys of the player's settings in the preferences.</summary>
public static class SettingDefine
{
    public const string SHIELD_OTHER_SKILL = "SHIELD_OTHER_SKILL";
    public const string SHIELD_OTHER_PET = "SHIELD_OTHER_PET";
    public const string SHIELD_MYEFFECT = "SHIELD_MYEFFECT";
    public const string SHIELD_SCENE_EFFECT = "SHIELD_SCENE_EFFECT";
    public const string SHIELD_DROP_NAME = "SHIELD_DROP_NAME";
    public const string SHIELD_FRIEND = "SHIELD_FRIEND";
    public const string IS_PLAY_MUSIC = "IS_PLAY_MUSIC";
    public const string MUSIC_VOLUME = "MUSIC_VOLUME";
    public const string IS_PLAY_SOUND = "IS_PLAY_SOUND";
    public const string SOUND_VOLUME = "SOUND_VOLUME";
    public const string SCREEN_TYPE = "SCREEN_TYPE";
    public const string FLUENCY_TYPE = "FLUENCY_TYPE";
    public const string SHOW_QUALITY = "SHOW_QUALITY";
    public const string SHOW_PLAYER_NUM = "SHOW_PLAYER_NUM";
    public const string SHOW_MONSTER_NUM = "SHOW_MONSTER_NUM";
    public const string QUALITY_NUM = "QUALITY_NUM";
    public const string IS_SHOCK = "IS_SHOCK";
    public const string PICK_ITEM = "PICK_ITEM";
    public const string SHADOW_STATUS = "SHADOW_STATUS";
    public const string QUALITY_ANTIALIASING = "QUALITY_ANTIALIASING";
    public const string SWITCH_FLOOD_LIGHT = "SWITCH_FLOOD_LIGHT";
    public const string HIGHT_FRAME_COUNT = "HIGHT_FRAME_COUNT_1";
}
