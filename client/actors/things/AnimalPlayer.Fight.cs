/*
 * Plays a character's part in a fight, from casting a skill to dying. attack turns him to the
 * target, starts the skill's action or jump, swaps the effect that hangs on him and then shows the
 * effects on the targets. doSkillAct opens a fight state with a deadline on the real clock, and
 * EndSkillAction closes it once that has passed. The server's changes enter through fightUpdate;
 * for health it stores the new total, shows the number and the flinch, and only then checks for
 * death, which may end in a rush away from the attacker.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>What a fight shows of somebody: his attacks, the hits that he takes, the numbers over him, his death.</summary>
public partial class AnimalPlayer
{
    private const float FlashSeconds = 0.2f;
    private const float KickBackSpread = 30;
    private const float KickBackSpeed = 1000;

    // The action of the skill that is cast, and when it holds him no longer, in real seconds.
    private int setFightAct;
    /// <summary>
    /// Compared with Clock.Real, and meaningful only while setFightAct is not 0.
    /// </summary>
    private double celarFightActTime;

    // The action during which the skill's own effect stays on him; -1 for none.
    private int equEffectAct = -1;

    // ---- attacking

    public virtual void attack(AttackVO vo)
    {
        disableMoveState(true);
        FaceTarget(vo);

        var skill = vo.skillData.data;
        var step = vo.skillData.attack_step;
        // Stays 0 for a jump skill, because the jump plays actions of its own and opens no fight
        // state here.
        var action = 0;
        if (skill.skill_type == SkillConst.SKILL_TYPE_JUMP)
            jumpTo(vo.targetPoint, skill.jumpSpeed, skill.jumpAcc, -1, true, false, true, AnConst.STAND);
        else
            action = doSkillAct(vo);

        // The last skill's effect goes even if the new skill has none; otherwise it would hang on
        // into an action it does not belong to.
        removeEffect(PlayerEffect.SKILL_EFFECT);
        equEffectAct = -1;
        if (!string.IsNullOrEmpty(skill.equEffect))
        {
            equEffectAct = action;
            addHangerEffect(PlayerEffect.SKILL_EFFECT, skill.equEffect);
        }
        // A hideWeapon of 1 puts the weapon away for this skill; EndSkillEffect brings it back.
        setWeaponState(skill.hideWeapon != 1);
        if (IsOwnRole && skill.getShakeAnimator(step) is { } jolt)
            ShakeUtil.playAnimatorAction(jolt);
        if (showEffect(vo))
        {
            playAttackEffect(vo);
            playTargetEffect(vo);
            playEveryEffect(vo);
            playEveryHurtEffect(vo);
        }
        // Stands outside the showEffect test, so a cast whose effects are withheld can still be
        // heard.
        if (skill.getSound(step) is { } sound && data?.kind != AnKind.USER)
            AudioManager.play(sound);
    }

    internal bool IsOwnRole => data?.roleId == Session.RoleId;

    private void FaceTarget(AttackVO vo)
    {
        // Only the distance on the ground counts: a target offset by (3, 40, 4) is 5 away, and he
        // does not turn.
        var way = vo.targetPoint - currentPoint;
        if (anData is not { faceTarget: true } || new Vector2(way.X, way.Z).Length() <= 5)
            return;
        if (vo.targetPlayer is { } target)
            faceTarget(target, false);
        else
            faceTarget(vo.targetPoint, false);
    }

    /// <summary>Plays the skill's action, which holds everybody but the own role; his fight control does that.</summary>
    /// <returns>The action, or 0 when there is none.</returns>
    private protected virtual int doSkillAct(AttackVO vo)
    {
        var skill = vo.skillData.data;
        var step = vo.skillData.attack_step;
        var action = skill.getAction(step);
        if (action == 0 || anData is not { } known)
            return 0;
        // Kept for OnAttack, which reads the skill and its step from here when the blow lands.
        known.attacking = vo;
        forceUpdate(action, true, 1, 0, known.kind is AnKind.PET or AnKind.MONSTER, -1, 0);
        if (known.kind == AnKind.PLAYER)
            return action;
        var seconds = skill.getActionTime(step);
        // The state and the deadline below share the same length: at clock 100 with an action of
        // 0.8 seconds, he is held until just after 100.8.
        ac.Begin(AnConst.STATE_FIGHT, FightControl.LeftOpenBy(skill) | Open.Jump, seconds);
        celarFightActTime = Clock.Real + seconds;
        setFightAct = action;
        return action;
    }

    /// <summary>
    /// Does nothing until the deadline has passed, so it can be called repeatedly while a skill is
    /// running.
    /// </summary>
    private void EndSkillAction()
    {
        if (setFightAct == 0 || Clock.Real <= celarFightActTime)
            return;
        // He is put back to standing only if the skill's action still plays; a newer action must
        // not be cut off. A monster keeps the action it has.
        if (curAction == setFightAct && data?.kind != AnKind.MONSTER)
            Act(AnConst.STAND);
        // Marks the cast as finished, so that later calls return at once and do not close a fight
        // state again.
        setFightAct = 0;
        ac.disableActionState(AnConst.STATE_FIGHT);
    }

    /// <summary>
    /// Undoes what attack set up for the skill: the marked action, the hanging effect and the
    /// weapon's state.
    /// </summary>
    private void EndSkillEffect()
    {
        equEffectAct = -1;
        removeEffect(PlayerEffect.SKILL_EFFECT);
        setWeaponState(true);
    }

    public virtual void setWeaponState(bool val)
    {
    }

    // ---- effects of attacks

    private protected virtual bool showEffect(AttackVO vo) => vo.skillData.data.skill_type != SkillConst.SKILL_TYPE_ANGRY || vo.attacker == Session.RoleId;

    /// <summary>The player's settings and the screen leave room for it.</summary>
    private protected virtual bool canShowAttackEffect(ThingPlayer? attacker)
    {
        // Without an attacker or his data there is no kind to choose a setting by, so nothing is
        // shown.
        if (WorldView.IsCovered || attacker?.data is not { } data)
            return false;
        // The kind decides which setting is asked, and a value of 1 there hides the effect.
        var setting = data.kind == AnKind.PLAYER ? SettingDefine.SHIELD_MYEFFECT : SettingDefine.SHIELD_OTHER_SKILL;
        return PlayerSettings.Get(setting) != 1 && !attacker.checkIsShield();
    }

    private protected virtual void playAttackEffect(AttackVO vo) => PlayAtTarget(vo, vo.skillData.data.getActionEffect(vo.skillData.attack_step));

    private protected virtual void playTargetEffect(AttackVO vo) => PlayAtTarget(vo, vo.skillData.data.getTargetEffect(vo.skillData.attack_step));

    /// <summary>
    /// The settings are asked for this character, while the effect starts from the attack's own
    /// attacker; without one, nothing plays.
    /// </summary>
    private void PlayAtTarget(AttackVO vo, string? effect)
    {
        if (effect != null && vo.attackPlayer is { } attacker && canShowAttackEffect(this))
            EffectManager.getInstance().playActionEffect(attacker, effect, vo.targetPoint.X, vo.targetPoint.Y, vo.targetPoint.Z, vo.targetPlayer);
    }

    /// <summary>Leaps from one target to the next.</summary>
    private protected virtual void playEveryEffect(AttackVO vo)
    {
        if (vo.skillData.data.getEveryEffect(vo.skillData.attack_step) is not { } effect || !canShowAttackEffect(this))
            return;
        // With targets A, B and C the effect runs from the attacker to A, from A to B and from B
        // to C. If B cannot be found, it runs from A straight to C.
        var from = vo.attackPlayer;
        foreach (var id in vo.targets)
        {
            if (Things.Find(id) is not { } target)
                continue;
            // With no attacker, the first target found only serves as the start of the next leap.
            if (from != null)
                EffectManager.getInstance().playActionEffect(from, effect, target.currentPoint.X, target.currentPoint.Y, target.currentPoint.Z, target);
            from = target;
        }
    }

    /// <summary>
    /// Unlike playEveryEffect, this plays on each target by itself, with this character passed
    /// along as the other party.
    /// </summary>
    private protected virtual void playEveryHurtEffect(AttackVO vo)
    {
        if (vo.skillData.data.getEveryHurtEffect(vo.skillData.attack_step) is not { } effect || !canShowAttackEffect(this))
            return;
        foreach (var id in vo.targets)
        {
            if (Things.Find(id) is { } target)
                EffectManager.getInstance().playActionEffect(target, effect, 0, 0, 0, this);
        }
    }

    /// <summary>The camera shakes when the own blow lands.</summary>
    public override void OnAttack()
    {
        if (anData?.attacking is not { } vo || !IsOwnRole)
            return;
        // The skill shakes the camera here only for shake type 0; other types are left alone.
        var (skill, step) = (vo.skillData.data, vo.skillData.attack_step);
        if (skill.getShakeType(step) == 0)
            skill.Shake(step);
    }

    // ---- being hit

    private protected virtual void attacked(ThingPlayer? attacker, BaseSkill skill, int attack_step)
    {
        // The own role sees the hits he takes whatever the effect settings say; for others the
        // attacker's settings decide. A covered world shows neither.
        if (skill.getInjuryEffect(attack_step) is { } effect && !WorldView.IsCovered && (IsOwnRole || canShowAttackEffect(attacker)))
            EffectManager.getInstance().playActionEffect(this, effect, 0, 0, 0, attacker);
    }

    /// <summary>
    /// Runs three independent steps: the monster's flash, the flinch, and the effect of the hit.
    /// None of them needs the others to have happened.
    /// </summary>
    private void showInjuryAction(long attackId, int skillId, int attack_step)
    {
        if (anData is not { } known)
            return;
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
        // The flinch is forced only on somebody who stands, so it never breaks off an attack or
        // another action.
        if (known.hurt && curAction == AnConst.STAND && (!standsFirm || known.buffDataList.Exists(static buff => buff.canShowHurt)))
            forceUpdate(AnConst.INJURY, false, 1, 0, false, -1, 0);
        if (skillId != 0 && Things.Find(attackId) is { } attacker)
            attacked(attacker, BaseSkill.getBaseSkill(skillId), attack_step);
    }

    /// <summary>The server tells what a fight has changed.</summary>
    public virtual void fightUpdate(ProtoFightInfo? info)
    {
        if (info == null || anData is not { } known)
            return;
        switch (info.type)
        {
            case FightConst.HP:
                // tips1 carries the new total and value the change. The total is stored first
                // because checkDead reads it from the data.
                known.hp = info.tips1;
                var offersRevival = ShowHealthChange(info);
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
        // The server's sign is turned round, so a value of -50 becomes a change of +50, which for
        // a cure counts as recovery.
        var change = -info.value;
        var kind = (int)info.tips2;
        var attacker = info.attackor_id;
        if (TextTweenDefine.getInstance().getTextOrInjury.Contains(kind))
            return ShowAsScriptsSay(info, kind, change);

        var hit = HitKind.Of(kind);
        // A cure borrows the plain kind for its number; only the set of numbers tells it apart.
        var shown = kind == HitKind.Cure ? HitKind.Plain : kind;
        var source = kind == HitKind.Cure && change > 0 ? TextTweenDefine.MYRECOVERY_SOURCE : hit.Source;
        if (source == TextTweenDefine.MYRECOVERY_SOURCE)
            addFightText(shown, change, source, this);
        else if (source != HitKind.Unseen)
            showFlyText(shown, change, attacker, source);
        if (hit.Flinches)
            showInjuryAction(attacker, info.skill_id, (int)info.tips3);
        return kind != HitKind.LastDeath;
    }

    private bool ShowAsScriptsSay(ProtoFightInfo info, int kind, double change)
    {
        // The table is disposed on leaving the method, so everything needed from it must be read
        // before that.
        using var answer = Scripts.Ask<LuaTable>("getTextOrInjury", kind, (int)change, info.attackor_id, info.skill_id);
        // Without an answer there is no number and no flinch, and a death still offers revival.
        if (answer == null)
            return true;
        var value = answer.Get<bool>("isFixValue") ? answer.Get<double>("changeValue") : change;
        var (type, source) = (answer.Get<int>("type"), answer.Get<int>("source"));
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
    private void showFlyText(int type, double value, long attacker, int sourceSet)
    {
        // The choice may itself give -1, so the test for -1 has to come after it.
        if (sourceSet == HitKind.ByAttacker)
            sourceSet = showFlyText(attacker, type);
        if (sourceSet != -1)
            addFightText(type, value, sourceSet, Things.Find(attacker));
    }

    /// <summary>The set of numbers for a blow of the attacker; -1 for none: fights of others are not the player's business.</summary>
    public virtual int showFlyText(long attacker, int type)
    {
        var id = data?.roleId ?? 0;
        if (TextTweenDefine.getInstance().getTextSource.Contains(type))
            return Scripts.Ask<int>("getTextSource", id, attacker, type);
        var pet = Hero.Data.pet_id;
        // The first match wins, so order matters: a critical blow by the own role takes the
        // critical set, while one by somebody else that strikes the own role falls through to the
        // set for blows on him.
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
        // An unchanged camp returns early, which spares the names and the camera a needless
        // refresh.
        if (data == null || data.camp_id == value)
            return;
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
        // Missing data or any health above zero ends it here; exactly zero counts as dead.
        if (anData is not { hp: <= 0 } known)
            return;
        dead();
        // Nobody dies in mid-air.
        _jump.Cancel();
        PlayDeadEffect(showRelive);
        // One who comes into view lying there fell long ago.
        if (known.deadSound is { } sound)
            AudioManager.play(sound);
        disableMoveState(false);
        SetTappable(false);
        // If the attacker can no longer be found there is no direction to fall in, and he dies
        // where he is.
        if (known.repelled && Things.Find(attackId) is { } attacker)
            FallBackFrom(attacker.currentPoint);
    }

    private void FallBackFrom(Vector3 attacker)
    {
        var away = currentPoint - attacker;
        away.Y = 0;
        // On the attacker's very spot there is no direction, and normalizing a zero vector would
        // give NaN coordinates.
        if (away == Vector3.Zero)
            return;
        // The upper bound of Next is exclusive, so a base of 200 gives whole steps from 170 to
        // 229.
        var distance = CommonConfig.getDeadKickBack() + Random.Shared.Next((int)-KickBackSpread, (int)KickBackSpread);
        Rush(currentPoint + (Vector3.Normalize(away) * distance), AnConst.DEATH, true, false, KickBackSpeed);
    }

    private protected virtual void dead() => selected = false;

    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        // Takes every hanging effect with it, buffs and jump trails included, before the death
        // action starts.
        clearEffectList();
        Act(AnConst.DEATH);
    }
}
