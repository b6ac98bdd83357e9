/*
 * Holds fixed numbers that describe skills, two dictionaries that start out empty, and a helper
 * that sorts a list of ids. The readonly fields protect only the references: whoever changes an
 * entry of a dictionary or an array changes it for all readers.
 */
namespace Client;

/// <summary>Kinds of skills, and the shapes of the ground that they hit.</summary>
public static class SkillConst
{
    /// <summary>
    /// The values have gaps, such as 6, 13, 15, so they cannot be counted through or used as
    /// indexes.
    /// </summary>
    public const int AT_TARGET = 0;
    public const int AT_TARGET_CIRCULAR = 1;
    public const int AT_SELF_CIRCULAR = 2;
    public const int AT_FAN = 3;
    public const int AT_RECTANGLE = 4;
    public const int AT_TARGET_SELF_MASTER = 5;
    public const int AT_TARGET_SELF = 6;
    public const int AT_TARGET_RECT = 13;
    public const int AT_TARGET_POINT_CIRCULAR = 15;
    public const int AT_LINE = 16;

    public const int SKILL_TYPE_CAREER = 1;
    public const int SKILL_TYPE_ANGRY = 2;
    public const int SKILL_TYPE_STATE = 3;
    public const int SKILL_TYPE_PASSIVE = 4;
    public const int SKILL_TYPE_BASE = 5;
    public const int SKILL_TYPE_JUMP = 6;
    public const int SKILL_TYPE_JUEXING = 9;

    public static readonly Dictionary<int, List<int>> maleSkills = [];
    public static readonly Dictionary<int, List<int>> femaleSkills = [];
    public static readonly int[] BATTLEFIELD_SKILLS = [400150001, 400150002];
    public static readonly int[] NORMAL_JUMPS = [10001, 10002];
    public const int MAX_JUMP_COUNT = 2;

    /// <summary>Sorts the list itself.</summary>
    public static List<int> sort(List<int> skills)
    {
        // Ascending; the caller gets back the very list it passed.
        skills.Sort();
        return skills;
    }
}
