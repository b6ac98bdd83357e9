/*
 * Gives the names under which the client and its scripts tell each other that something has
 * happened. Each constant holds its own name as its text, so code and script agree letter for
 * letter. Nothing here raises or hears an event, and there is no state and no order of calls to
 * keep. The values are compile-time constants: an assembly that uses one carries the text in
 * itself and has to be rebuilt when the text changes.
 */
namespace Client;

/// <summary>Events that the client and the scripts share. Those that nothing here raises or hears are the scripts' own.</summary>
public static class EventsDefine
{
    public const string UPDATE_END = "UPDATE_END";
    public const string WIN_SHOW_HIDE = "WIN_SHOW_HIDE";
    /// <summary>
    /// The text is the key, spelling and all. A script that writes it out is beyond the compiler's
    /// reach, so a rename here must be made there as well, or the two no longer speak of one event.
    /// </summary>
    public const string SELECTE_SERVER = "SELECTE_SERVER";
    public const string ANNOUNCEMENTWIN_CLOSE = "ANNOUNCEMENTWIN_CLOSE";
    public const string CONNECT_SUCCESS = "CONNECT_SUCCESS";
    public const string START_LOGIN_GAME = "START_LOGIN_GAME";
    public const string SETTING_UPDATE = "SETTING_UPDATE";
    public const string SERVER_PROXY_CONNECT = "SERVER_PROXY_CONNECT";
    public const string GET_RANDOM_NAME = "GET_RANDOM_NAME";
    public const string BACK_RANDOM_NAME = "BACK_RANDOM_NAME";
    public const string CONFIG_LOADED = "CONFIG_LOADED";
    public const string CONFIG_OTHER_LOADED = "CONFIG_OTHER_LOADED";
    public const string SCENE_LOADED = "SCENE_LOADED";
    public const string FIRST_ENTER_GAME = "FIRST_ENTER_GAME";
    public const string INIT_SCENE_CONFIG_OBJECT = "INIT_SCENE_CONFIG_OBJECT";
    public const string HOOK_STATE_CHANGE = "HOOK_STATE_CHANGE";
    public const string PLAYER_MAP_JUMP = "PLAYER_MAP_JUMP";
    public const string ANGRY_CHANGE = "ANGRY_CHANGE";
    public const string SKILL_COOLDOWN = "SKILL_COOLDOWN";
    public const string PLAYER_ATTACK = "PLAYER_ATTACK";
    public const string PLAYER_JUMP = "PLAYER_JUMP";
    public const string MOVE_TO_TARGET = "MOVE_TO_TARGET";
    public const string SCENE_CHANGE = "SCENE_CHANGE";
    /// <summary>
    /// Begins with the whole text of SCENE_CHANGE, so the two can be told apart only by comparing
    /// the full text, not a prefix.
    /// </summary>
    public const string SCENE_CHANGE_IN_SAMEMAP = "SCENE_CHANGE_IN_SAMEMAP";
    public const string ENTER_MIRROR_MAP = "ENTER_MIRROR_MAP";
    public const string ENTER_OR_EXIT_MIRROR_MAP = "ENTER_OR_EXIT_MIRROR_MAP";
    public const string MOVE_END = "MOVE_END";
    public const string JOYSTICK_MOVE = "JOYSTICK_MOVE";
    public const string JOYSTICK_STOP_MOVE = "JOYSTICK_STOP_MOVE";
    public const string PLAYER_MOVE = "PLAYER_MOVE";
    public const string PLAYER_TEST_MOVE = "PLAYER_TEST_MOVE";
    public const string PLAYER_JOY_RUN = "PLAYER_JOY_RUN";
    public const string SHADOW_STATE_CHANGE = "SHADOW_STATE_CHANGE";
    public const string REFRESH_ROLE_HP = "REFRESH_ROLE_HP";
    public const string REFRESH_TARGET_DATA = "REFRESH_TARGET_DATA";
    public const string RESET_ISRETURNLOGIN = "RESET_ISRETURNLOGIN";
    public const string RELOGIN = "RELOGIN";
    public const string LOGIN_BACK_SEVER_SELECTED = "LOGIN_BACK_SEVER_SELECTED";
    public const string CHAT_VTT = "CHAT_VTT";
    public const string BACKGROUND_DOWNLOAD_END = "BACKGROUND_DOWNLOAD_END";
    public const string UPDATE_SKILL_ICON_LIST = "UPDATE_SKILL_ICON_LIST";
    public const string R_SKILL_UPGRADE = "R_SKILL_UPGRADE";
    public const string UI_CLICK = "UI_CLICK";
    public const string R_VOICR_MSG = "R_VOICR_MSG";
    public const string CHAT_MSG_NORMAL = "CHAT_MSG_NORMAL";
    public const string CHAT_MSG_PRIVATE = "CHAT_MSG_PRIVATE";
    public const string R_PRIVHISTORY_MSG = "R_PRIVHISTORY_MSG";
    public const string S_SENDMSG_PRIVATE = "S_SENDMSG_PRIVATE";
    public const string S_SENDMSG_PUBLIC = "S_SENDMSG_PUBLIC";
    public const string CONNECT_CHAT_SERVER = "CONNECT_CHAT_SERVER";
    public const string CHAT_NOTICE_CHANGE = "CHAT_NOTICE_CHANGE";
    public const string CHAT_PRIVATE_CHANGE = "CHAT_PRIVATE_CHANGE";
    /// <summary>
    /// A new constant needs a text that no other has. The compiler accepts duplicates, but they
    /// would be one and the same key.
    /// </summary>
    public const string GAME_INIT_COMPLETE = "GAME_INIT_COMPLETE";
}
