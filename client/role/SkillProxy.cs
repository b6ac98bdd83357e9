/*
 * Stores the skills of two server messages in Hero.Skills: a list gets a new entry for each skill,
 * a single skill reuses its known entry, and only then are listeners called.
 */
using Engine;
using Proto;

namespace Client;

/// <summary>Fills the player's skills from the server.</summary>
public sealed class SkillProxy : BaseProxy
{
    public override string name => "SkillProxy";

    public override void init()
    {
        On<Proto50400701>(rSkillList);
        On<Proto80400109>(rAddSkill);
    }

    /// <summary>
    /// Leaves lastUseTime unset, and removes no skill that the message lacks.
    /// </summary>
    public void rSkillList(Proto50400701 message)
    {
        foreach (var skill in message.skill_list)
            Take(new SkillListVO(), skill);
    }

    public void rAddSkill(Proto80400109 message)
    {
        var skill = message.skill;
        var entry = Hero.Skills.getSkillData(skill.skill_id) ?? new SkillListVO();
        Take(entry, skill);
        // It is ready when the server's clock says so, however long it usually rests.
        var left = skill.use_sec - ServerClock.Seconds;
        // Dated back so that lastUseTime plus cool is the moment of readiness: with Clock.Real
        // 100, 4 seconds left and cool 10 it is 94.
        entry.lastUseTime = left > 0 ? Clock.Real + left - entry.data.cool : 0;
        MsgUtil.callFunc(EventsDefine.UPDATE_SKILL_ICON_LIST);
        MsgUtil.callFunc(EventsDefine.R_SKILL_UPGRADE, message);
    }

    private static void Take(SkillListVO entry, ProtoSkill skill)
    {
        entry.skillID = skill.skill_id;
        entry.skillLvl = skill.skill_level;
        entry.use_times = skill.use_sec;
        Hero.Skills.UpdateSkillData(skill.skill_id, entry);
    }
}
