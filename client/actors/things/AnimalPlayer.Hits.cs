/*
 * Applies the changes that the server reports of a fight to a character's data and shows them.
 * fightUpdate sorts them by type; health takes the longest path, through the number over his head
 * and the flinch to the check for death. Some kinds of change are left to the scripts, which then
 * decide on number, flinch and revival. Of the two showFlyText methods, one picks the set of
 * numbers from attacker and victim, and the other shows the number unless that set is -1.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>What a fight does to somebody: the hits that he takes, the numbers over him, his death.</summary>
public partial class AnimalPlayer
{
    private const float FlashSeconds = 0.2f;
    private const float KickBackSpread = 30;
    private const float KickBackSpeed = 1000;

    // ---- being hit

    private protected virtual void attacked(ThingPlayer? attacker, BaseSkill skill, int attack_step)
    {
        // The attacker may be null here: then canShowAttackEffect refuses, and only the own role
        // still shows the effect.
        if (skill.getInjuryEffect(attack_step) is { } effect && !WorldView.IsCovered && (IsOwnRole || canShowAttackEffect(attacker)))
            EffectManager.getInstance().playActionEffect(this, effect, 0, 0, 0, attacker);
    }

    private void showInjuryAction(long attackId, int skillId, int attack_step)
    {
        if (anData is not { } known)
            return;
        // Null for anybody but a monster, which makes both pattern tests on it below false.
        var monster = known as MonsterData;
        if (monster is { showFlash: true })
        {
            if (isLuaFlash)
                callLuaFun("doFlash");
            else
                doFlash(monster.flashColor, monster.flashWidth, FlashSeconds);
        }
        // Players and great monsters stand firm, unless a buff says otherwise.
        var standsFirm = known.kind is AnKind.PLAYER or AnKind.USER || monster is { isBoss: true };
        // A boss or player with a buff that has canShowHurt flinches like anybody else, provided
        // his data allows hurt and he is standing.
        if (known.hurt && curAction == AnConst.STAND && (!standsFirm || known.buffDataList.Exists(static buff => buff.canShowHurt)))
            forceUpdate(AnConst.INJURY, false, 1, 0, false, -1, 0);
        // Skill id 0 means there is no skill to take an effect from, and an attacker out of reach
        // of Things.Find shows none either.
        if (skillId != 0 && Things.Find(attackId) is { } attacker)
            attacked(attacker, BaseSkill.getBaseSkill(skillId), attack_step);
    }

    /// <summary>The server tells what a fight has changed.</summary>
    public virtual void fightUpdate(ProtoFightInfo? info)
    {
        if (info == null || anData is not { } known)
            return;
        // A type not listed here changes nothing.
        switch (info.type)
        {
            case FightConst.HP:
                known.hp = info.tips1;
                var offersRevival = ShowHealthChange(info);
                // Comes after the number and the flinch, so that the death action replaces the
                // flinch and not the other way round.
                checkDead(info.attackor_id, info.skill_id, offersRevival);
                refreshHpBar();
                break;
            case FightConst.MP:
                known.mp = info.tips1;
                break;
            case FightConst.FIGHT_STATE:
                updateFightState((int)info.value);
                break;
            case FightConst.SPEED:
                known.spd = (int)info.value;
                break;
            case FightConst.CAMP:
                resetCamp((int)info.value);
                break;
            case FightConst.LEVEL:
                known.lvl = (int)info.value;
                break;
        }
    }

    /// <summary>The number that floats up, and the flinch. What the server calls tips2 says of which kind the change is.</summary>
    /// <returns>Whether a death offers revival.</returns>
    private bool ShowHealthChange(ProtoFightInfo info)
    {
        var change = -info.value;
        var kind = (int)info.tips2;
        var attacker = info.attackor_id;
        // These kinds skip the table of HitKind altogether; the scripts' answer also becomes the
        // result.
        if (TextTweenDefine.getInstance().getTextOrInjury.Contains(kind))
            return ShowAsScriptsSay(info, kind, change);

        var hit = HitKind.Of(kind);
        var shown = kind == HitKind.Cure ? HitKind.Plain : kind;
        // A cure with a change of +50 takes the recovery set, while one with zero or a negative
        // change keeps the set of its kind.
        var source = kind == HitKind.Cure && change > 0 ? TextTweenDefine.MYRECOVERY_SOURCE : hit.Source;
        // Recovery is shown with himself as the source, so the attacker has no say in whether it
        // appears.
        if (source == TextTweenDefine.MYRECOVERY_SOURCE)
            addFightText(shown, change, source, this);
        else if (source != HitKind.Unseen)
            showFlyText(shown, change, attacker, source);
        if (hit.Flinches)
            showInjuryAction(attacker, info.skill_id, (int)info.tips3);
        // A death of this one kind is the only one on this path that offers no revival.
        return kind != HitKind.LastDeath;
    }

    private bool ShowAsScriptsSay(ProtoFightInfo info, int kind, double change)
    {
        using var answer = Scripts.Ask<LuaTable>("getTextOrInjury", kind, (int)change, info.attackor_id, info.skill_id);
        if (answer == null)
            return true;
        // The scripts were asked with the change cut to a whole number, but the text keeps the
        // full value: for 12.7 they see 12 and the text gets 12.7, unless they fix another value.
        var value = answer.Get<bool>("isFixValue") ? answer.Get<double>("changeValue") : change;
        var (type, source) = (answer.Get<int>("type"), answer.Get<int>("source"));
        // 0 shows no number, 1 goes through the choice by attacker, and anything else puts it up
        // directly with himself as the source.
        switch (answer.Get<int>("showText"))
        {
            case 0:
                break;
            case 1:
                showFlyText(type, value, info.attackor_id, source);
                break;
            default:
                addFightText(type, value, source, this);
                break;
        }
        if (answer.Get<bool>("showInjury"))
            showInjuryAction(info.attackor_id, info.skill_id, (int)info.tips3);
        return answer.Get<bool>("showRelive");
    }

    /// <param name="sourceSet">A set of numbers in <see cref="TextTweenDefine"/>; -1 to choose it by the attacker.</param>
    public void showFlyText(int type, double value, long attacker, int sourceSet)
    {
        if (sourceSet == HitKind.ByAttacker)
            sourceSet = showFlyText(attacker, type);
        if (sourceSet != -1)
            addFightText(type, value, sourceSet, Things.Find(attacker));
    }

    /// <summary>The set of numbers for a blow of the attacker; -1 for none: fights of others are not the player's business.</summary>
    public virtual int showFlyText(long attacker, int type)
    {
        // Without data the id is 0, and the remaining choices rest on the attacker and the kind.
        var id = data?.roleId ?? 0;
        if (TextTweenDefine.getInstance().getTextSource.Contains(type))
            return Scripts.Ask<int>("getTextSource", id, attacker, type);
        // A pet id of 0 means no pet; the tests below exclude it so that an id of 0 is not taken
        // for the pet.
        var pet = Hero.Data.pet_id;
        return type switch
        {
            HitKind.Critical when attacker == Session.RoleId => TextTweenDefine.CRIT_SOURCE,
            HitKind.Small => TextTweenDefine.MY_SOURCE,
            HitKind.Beheading => TextTweenDefine.BEHEADING_SOURCE,
            HitKind.BossHurt => TextTweenDefine.BOSS_HURT_SOURCE,
            _ when id == Session.RoleId || (pet != 0 && id == pet) => TextTweenDefine.OTHER_SOURCE,
            _ when pet != 0 && attacker == pet => TextTweenDefine.PET_SOURCE,
            _ when attacker == Session.RoleId || IsOwnSoldier(attacker) => TextTweenDefine.MY_SOURCE,
            _ => -1,
        };
    }

    /// <summary>On two battlefields, the player's troops fight for him.</summary>
    private static bool IsOwnSoldier(long attacker) =>
        Hero.Data.scene_id is 20701 or 21801 && attacker.ToString(CultureInfo.InvariantCulture).StartsWith("900000", StringComparison.Ordinal);

    private protected virtual void refreshHpBar()
    {
        if (data is MonsterData { isShowHpBar: true })
            callLuaFun("updateHpBar");
    }

    private protected virtual void resetCamp(int value)
    {
        if (data == null || data.camp_id == value)
            return;
        // Stored before the refreshes, so that whatever they read from the data is already the new
        // camp.
        data.camp_id = value;
        refreshName();
        refreshLeagueName();
        if (data.roleId == Hero.Data.roleId)
            CameraControl.Instance.updateToDefault(true);
    }

    private protected virtual void updateFightState(int value)
    {
    }

    // ---- dying

    private void checkDead(long attackId, int skillId, bool showRelive)
    {
        if (anData is not { hp: <= 0 } known)
            return;
        dead();
        // Nobody dies in mid-air.
        _jump.Cancel();
        // Clears the hanging effects and starts the death action, both before any fall backwards
        // begins.
        PlayDeadEffect(showRelive);
        // One who comes into view lying there fell long ago.
        if (known.deadSound is { } sound)
            AudioManager.play(sound);
        disableMoveState(false);
        SetTappable(false);
        if (known.repelled && Things.Find(attackId) is { } attacker)
            FallBackFrom(attacker.currentPoint);
    }

    private void FallBackFrom(Vector3 attacker)
    {
        var away = currentPoint - attacker;
        // Height is dropped, so he is pushed along the ground even if the attacker stands above
        // him.
        away.Y = 0;
        if (away == Vector3.Zero)
            return;
        var distance = CommonConfig.getDeadKickBack() + Random.Shared.Next((int)-KickBackSpread, (int)KickBackSpread);
        // With an offset of (3, 0, 4) and a distance of 200 he ends 120 further along X and 160
        // along Z. Rush writes that end into his data at once.
        Rush(currentPoint + (Vector3.Normalize(away) * distance), AnConst.DEATH, true, false, KickBackSpeed);
    }

    /// <summary>
    /// A dead character is deselected; subclasses can add to this.
    /// </summary>
    private protected virtual void dead() => selected = false;

    /// <summary>
    /// Shows the death without changing health, so it also serves somebody who is already dead.
    /// </summary>
    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        clearEffectList();
        Act(AnConst.DEATH);
    }
}
