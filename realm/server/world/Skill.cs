namespace Server;

/// <summary>Which kind of skill it is, as tables and client count.</summary>
public enum SkillKind
{
    Career = 1,
    Anger = 2,
    Base = 5,
    Jump = 6,
}

/// <summary>Whom a skill hits, as tables and client count.</summary>
public enum SkillShape
{
    Target = 0,
    AroundTarget = 1,
    AroundOneself = 2,
    Fan = 3,
    Oneself = 6,
    AroundPoint = 15,
    Line = 16,
}

/// <summary>A row of the tables of skills. Lengths are in map units.</summary>
public sealed class Skill(int id, Row row)
{
    private static readonly string[] Tables = ["tb_player_skill", "tb_monster_skill", "tb_servant_skill"];

    public int Id { get; } = id;

    public SkillKind Kind { get; } = (SkillKind)row.Int("skill_type");

    public SkillShape Shape { get; } = (SkillShape)row.Int("aoeType");

    public int Distance { get; } = row.Int("distance") is not 0 and var distance ? distance : row.Int("auto_distance");

    public int Radius { get; } = row.Int("radius");

    public int MostTargets { get; } = row.Int("object", 1);

    public int Steps { get; } = row["actions"].Length;

    public int LongestRush { get; } = row["onrushRange"].Int(2);

    public bool NeedsTarget { get; } = !row.Has("noTarget");

    public int CoolMilliseconds { get; } = (int)(1000 * row.Number("cool"));

    /// <summary>So long a monster shows where the blow will land.</summary>
    public int WarnMilliseconds { get; } = (int)(1000 * row.Number("warn"));

    /// <summary>In percent of the healed one's life.</summary>
    public int Heal { get; } = row.Int("heal");

    /// <summary>0 for none.</summary>
    public int Buff { get; } = row.Int("buff");

    public int BuffMilliseconds { get; } = (int)(1000 * row.Number("buff_time"));

    public int Magic(int level) => row["magic"].Int(Math.Min(level, Math.Max(1, row["magic"].Length)));

    public int HoldMilliseconds(int step) => (int)(1000 * row["last_time"].Number(step));

    public int LandsAfterMilliseconds(int step) => (int)(1000 * row["hit_time"].Number(step));

    /// <summary>In percent of the attack; each level adds a tenth.</summary>
    public int Power(int step, int level) => row["power"].Int(step) * (9 + level) / 10;

    public static Dictionary<int, Skill> All(WorldFiles files) =>
        Tables.SelectMany(table => files.Table(table).Numbered).ToDictionary(static entry => entry.Id, static entry => new Skill(entry.Id, entry.Row));
}
