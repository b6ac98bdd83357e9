using Engine;

namespace Client;

/// <summary>
/// What the tables say of a skill, one object for each as long as the scripts run. A skill may have several steps, which count
/// from 1: a combo plays them in turn.
/// </summary>
public sealed class BaseSkill
{
    private const float ShortestShakePause = 0.1f;

    private static readonly string[] Tables = ["tb_player_skill", "tb_monster_skill", "tb_servant_skill"];
    private static readonly ScriptMemory<int, BaseSkill> dic = [];

    // None for a skill that no table knows.
    private readonly string? configStr;

    private BaseSkill(int id)
    {
        kid = id;
        configStr = Array.Find(Tables, table => LuaConfigUtil.hasConfig(table, id));
        if (configStr == null)
            Log.Error($"no skill:{id}");
    }

    public static BaseSkill getBaseSkill(int id)
    {
        if (!dic.TryGetValue(id, out var skill))
            dic[id] = skill = new BaseSkill(id);
        return skill;
    }

    public int kid { get; }

    public string name => Text("name") ?? "";

    /// <summary>One of <see cref="SkillConst"/>, as is <see cref="aoeType"/>.</summary>
    public int skill_type => Int("skill_type");

    public bool isBaseSkill => skill_type == SkillConst.SKILL_TYPE_BASE;

    /// <summary>The suit of skills that it belongs to.</summary>
    public int defaultSkill => Int("defaultSkill");

    public int aoeType => Int("aoeType");

    /// <summary>1: can be cast without a target.</summary>
    public int noTarget => Int("noTarget");

    /// <summary>1: can be cast while nothing is selected.</summary>
    public int noObjectLimit => Int("no_object_limit");

    public int getCostMagic(int level) => level == 0 ? 0 : Int("magic", level);

    /// <summary>Seconds until it can be used again.</summary>
    public float cool => Float("cool");

    public int max_step => configStr == null ? 0 : LuaConfigUtil.getConfigLen(configStr, kid, "actions");

    // ---- whom it hits; lengths in map units

    public int attackDis => Int("distance") is not 0 and var distance ? distance : aoeType == SkillConst.AT_SELF_CIRCULAR ? Int("auto_distance") : 0;

    public int minRushRange => Int("onrushRange", 1);

    public int maxRushRange => Int("onrushRange", 2);

    public int radius => Int("radius");

    public int object_num => Int("object");

    /// <summary>Not 0: only the server says whom.</summary>
    public int object_from_server => Int("object_from_server");

    // ---- what the caster does

    public int getAction(int step) => Int("actions", step);

    /// <summary>Seconds that a step holds the caster.</summary>
    public float getActionTime(int step) => Float("last_time", step);

    /// <summary>1: the caster may move meanwhile.</summary>
    public int can_move => Int("can_move");

    /// <summary>1: the stick turns the caster meanwhile.</summary>
    public int joyRot => Int("joyRot");

    public int time_stop => Int("time_stop");

    public int jumpSpeed => Int("detail", 1, "jumpSpeed");

    public int jumpAcc => Int("detail", 1, "jumpAcc");

    public int hideWeapon => Int("hideWeapon");

    public string? equEffect => Text("equEffect");

    // ---- what is seen and heard of a step

    public string? getActionEffect(int step) => Text("actionEffect", step) ?? Text("actionEffect", 1);

    public string? getTargetEffect(int step) => Text("targetEffect", step);

    public string? getEveryEffect(int step) => Text("everyEffect", step);

    public string? getEveryHurtEffect(int step) => Text("everyHurtEffect", step);

    public string? getInjuryEffect(int step) => Text("injuryEffect", step) ?? Text("injuryEffect", 1);

    public string? getSound(int step) => Text("sound", step);

    public string? getShakeAnimator(int step) => Text("shake_animator", step);

    public float getShakeTime(int step) => Float("shake_time", step);

    public float getShakeGapPos(int step) => Float("shake_gapPos", step);

    public float getShakeDelay(int step) => Float("shake_delay", step);

    /// <summary>0: shakes when the blow lands.</summary>
    public float getShakeType(int step) => Int("shake_type", step);

    /// <summary>0: shakes when somebody is hurt.</summary>
    public float getShakeType2(int step) => Int("shake_type2", step);

    /// <summary>Seconds between two of those.</summary>
    public float getShakeFreq(int step) => Float("shake_freq", step) is not 0 and var pause ? pause : ShortestShakePause;

    // ---- the tables keep what they have read

    private int Int(ConfigStep key, ConfigStep? b = null, ConfigStep? c = null) => configStr == null ? 0 : LuaConfigUtil.getConfigInt(configStr, kid, key, b, c);

    private float Float(ConfigStep key, ConfigStep? b = null) => configStr == null ? 0 : LuaConfigUtil.getConfigFloat(configStr, kid, key, b);

    private string? Text(ConfigStep key, ConfigStep? b = null) =>
        configStr != null && LuaConfigUtil.getConfigString(configStr, kid, key, b) is { Length: > 0 } text ? text : null;

    /// <summary>Shakes the camera as a step of the skill says; false when it says nothing.</summary>
    internal bool Shake(int step)
    {
        var (seconds, gap) = (getShakeTime(step), getShakeGapPos(step));
        if (seconds <= 0 || gap <= 0)
            return false;
        ShakeUtil.beginShake(seconds, gap * Direction2D.MAP_RATE, getShakeDelay(step));
        return true;
    }
}
