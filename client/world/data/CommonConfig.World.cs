namespace Client;

/// <summary>Values that depend on the own role and where it is.</summary>
public static partial class CommonConfig
{
    public static float getJumpStartTime() => JumpTime("jump_time", 1);

    public static float getJumpDownTime() => JumpTime("jump_time", 2);

    public static float getJumpPointStartTime() => JumpTime("jump_point_time", 1);

    public static float getJumpPointDownTime() => JumpTime("jump_point_time", 2);

    /// <summary>Each career and sex has its own pair.</summary>
    private static float JumpTime(string row, int part) =>
        LuaConfigUtil.getConfigFloat(Table, row, "arr", (2 * PlayerData.getInstance().data.career) + PlayerData.getInstance().data.gender - 2, part);

    /// <summary>The map's own limit, or the general one.</summary>
    public static int getPickRange() =>
        MapConfigData.getConfigData(PlayerData.getInstance().data.scene_id).pick_up_distance_limit is not 0 and var limit ? limit : getBasicPickRange();
}
