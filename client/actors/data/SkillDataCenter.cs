/*
 * Keeps the player's skills twice: by id in one table, and sorted into suits in another.
 * UpdateSkillData fills both; the suit is the one numbered by the skill's defaultSkill. Shortcuts
 * such as baseSkill and careerSkills read the suit that curSuitId names, so changing that number
 * switches them together. SkillListVO.cdEnd reads lastSkillTime, which makes career skills share
 * one rest.
 */
namespace Client;

/// <summary>Skills that are used together.</summary>
public sealed class SkillSuitList
{
    public SkillListVO? baseSkill;
    public SkillListVO? angrySkill;
    public SkillListVO? jumpSkill;
    public readonly List<SkillListVO> careerSkills = [];

    public void reset()
    {
        careerSkills.Clear();
        baseSkill = null;
        angrySkill = null;
        jumpSkill = null;
    }
}

/// <summary>All skills of the player.</summary>
public sealed class SkillDataCenter
{
    private readonly Dictionary<long, SkillListVO> skillData = [];
    private readonly Dictionary<long, SkillSuitList> suitList = [];
    private readonly List<int> _limitSkill = [];

    /// <summary>When a skill of the career was cast last, in game seconds: all of them rest a moment then.</summary>
    public double lastSkillTime = -1;
    public int curSuitId;

    /// <summary>Which blow of a row of blows came last, from 1.</summary>
    internal int AttackStep { get; set; } = 1;

    public SkillListVO? getSkillData(int skillId) => skillData.GetValueOrDefault(skillId);

    public bool isSkilllearn(int skillId) => skillData.ContainsKey(skillId);

    public void UpdateSkillData(int skillID, SkillListVO data)
    {
        skillData[skillID] = data;
        var suit = Suit(data.data.defaultSkill);
        switch (data.data.skill_type)
        {
            case SkillConst.SKILL_TYPE_CAREER:
                // A second update of the same skill takes the old entry out first, so the list
                // holds it once, now at its end: 11, 12 becomes 12, 11 after 11 is updated.
                suit.careerSkills.RemoveAll(known => known.skillID == skillID);
                suit.careerSkills.Add(data);
                break;
            case SkillConst.SKILL_TYPE_ANGRY:
                suit.angrySkill = data;
                break;
            case SkillConst.SKILL_TYPE_BASE:
                suit.baseSkill = data;
                break;
            case SkillConst.SKILL_TYPE_JUMP:
                suit.jumpSkill = data;
                break;
        }
    }

    public SkillSuitList curSuitList => Suit(curSuitId);

    public SkillListVO? baseSkill => curSuitList.baseSkill;

    public SkillListVO? jumpSkill => curSuitList.jumpSkill;

    public SkillListVO? angrySkill => curSuitList.angrySkill;

    public List<SkillListVO> careerSkills => curSuitList.careerSkills;

    public void addLimitSkill(int sid)
    {
        // List.Remove takes out one entry only, so ids are kept single here; otherwise one
        // removeLimitSkill might not lift the limit.
        if (!isLimitSkill(sid))
            _limitSkill.Add(sid);
    }

    public void removeLimitSkill(int sid) => _limitSkill.Remove(sid);

    public bool isLimitSkill(int sid) => _limitSkill.Contains(sid);

    public void Reset()
    {
        skillData.Clear();
        suitList.Clear();
        AttackStep = 1;
    }

    /// <summary>
    /// Makes an empty suit on the first request, even a mere read, so curSuitList is never null,
    /// though its single skills may be.
    /// </summary>
    private SkillSuitList Suit(long id)
    {
        if (!suitList.TryGetValue(id, out var suit))
            suitList[id] = suit = new SkillSuitList();
        return suit;
    }
}
