using Engine;

namespace Client;

/// <summary>A skill that the player has, with its level and the time that it still rests.</summary>
public sealed class SkillListVO
{
    private const int FullAnger = 100;

    public BaseSkill data = null!;

    /// <summary>From when on it rests, in real seconds; 0 or -1 when it is ready. It may lie before the start of the program.</summary>
    public double lastUseTime;
    public int use_times;

    /// <summary>The step that is played, from 1.</summary>
    public int attack_step;

    public int skillID
    {
        get => data.kid;
        set => data = BaseSkill.getBaseSkill(value);
    }

    /// <summary>0 until it is learnt.</summary>
    public int skillLvl { get; set; }

    public int costMagic => data.getCostMagic(skillLvl);

    public bool cdEnd
    {
        get
        {
            if (data.skill_type == SkillConst.SKILL_TYPE_CAREER
                && Clock.Game - Hero.Skills.lastSkillTime < CommonConfig.getSkillCommonCdTime())
            {
                return false;
            }
            if (lastUseTime is 0 or -1)
                return true;
            if (Clock.Real - lastUseTime < data.cool)
                return false;
            resetCooldown();
            return true;
        }
    }

    public bool canUse
    {
        get
        {
            var role = Hero.Data;
            return skillLvl != 0 && role.mp >= costMagic && cdEnd && (data.skill_type != SkillConst.SKILL_TYPE_ANGRY || role.angry >= FullAnger);
        }
    }

    public void updateUseTime(double value) => lastUseTime = value;

    public void resetCooldown() => lastUseTime = -1;
}
