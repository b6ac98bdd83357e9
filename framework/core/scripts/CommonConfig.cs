using System.Numerics;
using Engine;

namespace Client;

/// <summary>The scripts' table "common": tuning values that the framework needs, each asked for once.</summary>
public static class CommonConfig
{
    private const string Table = "common";

    private static readonly ScriptMemory<string, List<string>> WindowLists = [];

    public static int getCommonInt(string str) => LuaConfigUtil.getConfigInt(Table, str, "value");

    public static string getCommonString(string str) => LuaConfigUtil.getConfigString(Table, str, "strValue") ?? "";

    // ---- plain rows

    public static int getMapJumpSpeed() => getCommonInt("map_jump_speed");

    public static int getMapJumpAcc() => getCommonInt("map_jump_acc");

    public static int getPlayerJumpDis() => getCommonInt("player_jump_dis");

    public static int getJumpActLen() => getCommonInt("jump_act_len");

    public static int getMaxJumpTime() => getCommonInt("max_jump_time");

    public static int getMoveTime() => getCommonInt("move_time");

    public static int getPlayerVolume() => getCommonInt("player_volume");

    public static int getDeadKickBack() => getCommonInt("dead_kick_back");

    public static int getPickUpTipInterval() => getCommonInt("pickUpTipInterval");

    public static int getTempHookTime() => getCommonInt("temp_hook");

    public static int getBaseAttackInterval() => getCommonInt("base_attack_interval");

    public static int getProtectedLevel() => getCommonInt("protected_level");

    public static int getConnectInterval() => getCommonInt("reconnect_interval");

    public static int getConnectTime() => getCommonInt("reconnect_time");

    public static int getJinglingRadius() => getCommonInt("jingling_radius");

    public static int getJinglingRotSpeed() => getCommonInt("jingling_rot_speed");

    public static int getSkillTurnSpeed() => getCommonInt("skill_turn_speed");

    public static int getImgSize() => getCommonInt("img_size");

    public static int getImgWidth() => getCommonInt("img_width");

    public static int getImgHeight() => getCommonInt("img_height");

    public static int getShadowDark() => getCommonInt("shadow_dark");

    public static int getBasicPickRange() => getCommonInt("pick_range");

    public static int getBasicHookRange() => getCommonInt("find_enemy_range");

    public static int getCamFollowStartTime() => getCommonInt("cam_start_time");

    public static int getCreateRoleShowWingId() => getCommonInt("createrole_modelshow_wing");

    public static int getCreateRoleShowFairyId() => getCommonInt("createrole_modelshow_fairy");

    public static int getCreateRoleShowFaqiId() => getCommonInt("createrole_modelshow_faqi");

    public static int getCreateRoleShowSpoorId() => getCommonInt("createrole_modelshow_spoor");

    public static float getBaseSpeed() => getCommonInt("base_speed");

    public static float getFlashTime() => getCommonInt("flash_time");

    public static float getMinChatVoice() => getCommonInt("min_chat_voice");

    public static float getMaxChatVoice() => getCommonInt("max_chat_voice");

    public static float getCriFlyWordDis() => getCommonInt("fly_cri_dis") / 100f;

    public static float getFlyWordDis() => getCommonInt("fly_dis") / 100f;

    public static float getClickInterval() => getCommonInt("map_click_interval") / 1000f;

    public static string getWingBone() => getCommonString("wing_bone");

    public static string getCreateRoleShowWingBind() => getCommonString("createrole_modelshow_wing");

    public static string getCreateRoleShowFairyBind() => getCommonString("createrole_modelshow_fairy");

    public static string getCreateRoleShowFaqiBind() => getCommonString("createrole_modelshow_faqi");

    public static string getCreateRoleShowSpoorBind() => getCommonString("createrole_modelshow_spoor");

    // ---- seconds

    public static float getMonsterShowIntaerval() =>
        LuaConfigUtil.getConfigFloat(Table, GlobalPath.IsApple ? "monster_show_interval_ios" : "monster_show_interval_android", "d_value");

    public static float getEffectShowIntaerval() =>
        LuaConfigUtil.getConfigFloat(Table, GlobalPath.IsApple ? "effect_show_interval_ios" : "effect_show_interval_android", "d_value");

    public static float getSpoorTime() => getCommonInt("spoor_interval") / 1000f;

    public static float getSkillCommonCdTime() => getCommonInt("skill_common_cd") / 1000f;

    // ---- lists

    public static int getJumpStartAct(int val) => LuaConfigUtil.getConfigInt(Table, "jump_acts", "arr", val);

    public static int getJumpLoopAct(int val) => LuaConfigUtil.getConfigInt(Table, "jump_loop", "arr", val);

    public static int getJumpDownAct(int val) => LuaConfigUtil.getConfigInt(Table, "jump_down", "arr", val);

    public static int getSwimCloth(int career) => LuaConfigUtil.getConfigInt(Table, "swim_cloth", "arr", career);

    public static List<int> getCareerSkillList(int val)
    {
        var row = $"skill_list_{val}";
        var skills = new List<int>();
        for (var i = 1; i <= LuaConfigUtil.getConfigLen(Table, row, "arr"); i++)
            skills.Add(LuaConfigUtil.getConfigInt(Table, row, "arr", i));
        return skills;
    }

    // ---- positions

    /// <summary>Stands where a position was never given.</summary>
    private static readonly Vector3 Unset = new(9999999);

    public static Vector3 getShadowCamPos() => LuaConfigUtil.hasConfig(Table, "shadow_cam_pos") ? Position("shadow_cam_pos") : Vector3.Zero;

    public static Vector3 getCreateRoleShowWingPos() => ShowPosition("createrole_modelshow_wing");

    public static Vector3 getCreateRoleShowFairyPos() => ShowPosition("createrole_modelshow_fairy");

    public static Vector3 getCreateRoleShowFaqiPos() => ShowPosition("createrole_modelshow_faqi");

    public static Vector3 getCreateRoleShowSpoorPos() => ShowPosition("createrole_modelshow_spoor");

    private static Vector3 ShowPosition(string row) => LuaConfigUtil.hasConfig(Table, row, "arr") ? Position(row) : Unset;

    private static Vector3 Position(string row) => new(
        LuaConfigUtil.getConfigFloat(Table, row, "arr", 1),
        LuaConfigUtil.getConfigFloat(Table, row, "arr", 2),
        LuaConfigUtil.getConfigFloat(Table, row, "arr", 3));

    // ---- names of windows

    public static List<string> getNeverRemoveWindow() => Windows("Lua_WindowUtil.neverRemoveWin");

    public static List<string> getCloseMainMenueWindow() => Windows("Lua_WindowUtil.closeMainMenuWin");

    public static List<string> getSkipRemoveWindow() => Windows("Lua_WindowUtil.skipRemoveWin");

    private static List<string> Windows(string global)
    {
        if (WindowLists.TryGetValue(global, out var known))
            return known;
        using var function = Scripts.Function(global);
        using var table = function?.Call<LuaTable>();
        if (table == null)
            return [];
        // Kept only once the scripts have answered: a failed call is made again.
        return WindowLists[global] = [.. table.ToArray().Select(LuaText.Of)];
    }

    // ---- fixed values

    public static Color getMyHurtColor() => Color.Black;

    public static Color getFaQiHurtColor() => Color.Black;

    public static Color getPetHurtColor() => Color.Black;

    public static int getHookTime() => 20;

    // ---- what depends on the own role and where it is

    public static float getJumpStartTime() => JumpTime("jump_time", 1);

    public static float getJumpDownTime() => JumpTime("jump_time", 2);

    public static float getJumpPointStartTime() => JumpTime("jump_point_time", 1);

    public static float getJumpPointDownTime() => JumpTime("jump_point_time", 2);

    /// <summary>Each career and sex has its own pair.</summary>
    private static float JumpTime(string row, int part)
    {
        var role = Session.Role();
        return LuaConfigUtil.getConfigFloat(Table, row, "arr", (2 * role.Career) + role.Gender - 2, part);
    }

    /// <summary>The map's own limit, or the general one.</summary>
    public static int getPickRange() =>
        LuaConfigUtil.getConfigInt("tb_scene", Session.Role().Map, "pick_up_distance_limit") is not 0 and var limit ? limit : getBasicPickRange();
}
