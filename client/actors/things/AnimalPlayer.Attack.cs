/*
 * Carries out an attack: attack turns the thing to its target, starts the jump or the skill's
 * action, changes the hanging effect and the weapons, and plays effects and sound. For all kinds
 * but AnKind.PLAYER, doSkillAct also begins STATE_FIGHT in the action control and notes the end,
 * which EndSkillAction checks against the clock. The attack stored in anData.attacking is what
 * OnAttack later reads when the blow lands.
 */
using Engine;

namespace Client;

/// <summary>How somebody attacks, and the effects of it.</summary>
public partial class AnimalPlayer
{
    // The action of the skill that is cast, and when it holds him no longer, in real seconds.
    private int setFightAct;
    /// <summary>
    /// Measured by Clock.Real, whereas ActionControl times the same activity by Clock.Game, so the
    /// two ends need not fall together.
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
        // Stays 0 for a jump skill, which bypasses doSkillAct and so neither begins the fight
        // state here nor records the attack.
        var action = 0;
        if (skill.skill_type == SkillConst.SKILL_TYPE_JUMP)
            jumpTo(vo.targetPoint, skill.jumpSpeed, skill.jumpAcc, -1, true, false, true, AnConst.STAND);
        else
            action = doSkillAct(vo);

        // The last skill's effect goes even if the new skill has none, so it cannot linger into
        // the next action.
        removeEffect(PlayerEffect.SKILL_EFFECT);
        equEffectAct = -1;
        if (!string.IsNullOrEmpty(skill.equEffect))
        {
            equEffectAct = action;
            addHangerEffect(PlayerEffect.SKILL_EFFECT, skill.equEffect);
        }
        // A hideWeapon of 1 puts the weapons out of sight; EndSkillEffect shows them again.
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
        if (skill.getSound(step) is { } sound && data?.kind != AnKind.USER)
            AudioManager.play(sound);
    }

    /// <summary>
    /// False without data, since a missing roleId equals no number.
    /// </summary>
    internal bool IsOwnRole => data?.roleId == Session.RoleId;

    private void FaceTarget(AttackVO vo)
    {
        // A target at a ground distance of 5 or less does not make him turn.
        if (anData is not { faceTarget: true } || GroundDistance(vo.targetPoint, currentPoint) <= 5)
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
        // Leaves early without recording the attack, so an older one stays in anData.attacking.
        if (action == 0 || anData is not { } known)
            return 0;
        // Recorded before the action starts, so that OnAttack finds the attack it belongs to.
        known.attacking = vo;
        forceUpdate(action, true, 1, 0, known.kind is AnKind.PET or AnKind.MONSTER, -1, 0);
        if (known.kind == AnKind.PLAYER)
            return action;
        var seconds = skill.getActionTime(step);
        // Jumping is added to what the skill leaves open. By LeftOpenBy, can_move 0 with joyRot 1
        // gives Fight and Stick without Speed, so the stick only turns him; can_move 1 with joyRot
        // 0 gives Fight, Move, Stick and Speed.
        ac.Begin(AnConst.STATE_FIGHT, LeftOpenBy(skill) | Open.Jump, seconds);
        celarFightActTime = Clock.Real + seconds;
        setFightAct = action;
        return action;
    }

    /// <summary>What a caster may do while a skill holds him.</summary>
    internal static Open LeftOpenBy(BaseSkill skill) =>
        Open.Fight
        | (skill.can_move == 1 ? Open.Move : Open.Nothing)
        | (skill.can_move == 1 || skill.joyRot == 1 ? Open.Stick : Open.Nothing)
        | (skill.joyRot != 1 ? Open.Speed : Open.Nothing);

    private void EndSkillAction()
    {
        // A setFightAct of 0 means that no skill holds him. An action of 0.8 seconds begun at 100
        // ends at the first call after 100.8.
        if (setFightAct == 0 || Clock.Real <= celarFightActTime)
            return;
        // If another action has replaced the skill's, it is not cut short; monsters keep their
        // pose in either case.
        if (curAction == setFightAct && data?.kind != AnKind.MONSTER)
            Act(AnConst.STAND);
        setFightAct = 0;
        // Needed although the time is up, because isDoingAction stays true until the activity is
        // disabled.
        ac.disableActionState(AnConst.STATE_FIGHT);
    }

    private void EndSkillEffect()
    {
        // Undoes what attack set up: the remembered action, the hanging effect and the hidden
        // weapons.
        equEffectAct = -1;
        removeEffect(PlayerEffect.SKILL_EFFECT);
        setWeaponState(true);
    }

    /// <summary>
    /// Does nothing here; a subclass that carries weapons overrides it.
    /// </summary>
    public virtual void setWeaponState(bool val)
    {
    }

    // ---- effects of attacks

    private protected virtual bool showEffect(AttackVO vo) => vo.skillData.data.skill_type != SkillConst.SKILL_TYPE_ANGRY || vo.attacker == Session.RoleId;

    /// <summary>The player's settings and the screen leave room for it.</summary>
    private protected virtual bool canShowAttackEffect(ThingPlayer? attacker)
    {
        if (WorldView.IsCovered || attacker?.data is not { } data)
            return false;
        // AnKind.PLAYER goes by one setting and everybody else by the other; a value of 1 turns
        // the effects off.
        var setting = data.kind == AnKind.PLAYER ? SettingDefine.SHIELD_MYEFFECT : SettingDefine.SHIELD_OTHER_SKILL;
        return PlayerSettings.Get(setting) != 1 && !attacker.checkIsShield();
    }

    private protected virtual void playAttackEffect(AttackVO vo) => PlayAtTarget(vo, vo.skillData.data.getActionEffect(vo.skillData.attack_step));

    private protected virtual void playTargetEffect(AttackVO vo) => PlayAtTarget(vo, vo.skillData.data.getTargetEffect(vo.skillData.attack_step));

    private void PlayAtTarget(AttackVO vo, string? effect)
    {
        // The settings are judged for this thing, while the effect starts from the attackPlayer of
        // the attack.
        if (effect != null && vo.attackPlayer is { } attacker && canShowAttackEffect(this))
            EffectManager.getInstance().playActionEffect(attacker, effect, vo.targetPoint.X, vo.targetPoint.Y, vo.targetPoint.Z, vo.targetPlayer);
    }

    /// <summary>Leaps from one target to the next.</summary>
    private protected virtual void playEveryEffect(AttackVO vo)
    {
        if (vo.skillData.data.getEveryEffect(vo.skillData.attack_step) is not { } effect || !canShowAttackEffect(this))
            return;
        // With attacker A and targets B and C the effect runs from A to B, then from B to C. If B
        // cannot be found, it runs from A to C; without an attacker, B only serves as the start.
        var from = vo.attackPlayer;
        foreach (var id in vo.targets)
        {
            if (Things.Find(id) is not { } target)
                continue;
            if (from != null)
                EffectManager.getInstance().playActionEffect(from, effect, target.currentPoint.X, target.currentPoint.Y, target.currentPoint.Z, target);
            from = target;
        }
    }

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
        // Reads the last recorded attack, which is not cleared here.
        if (anData?.attacking is not { } vo || !IsOwnRole)
            return;
        var (skill, step) = (vo.skillData.data, vo.skillData.attack_step);
        // Only shake type 0 is played at this moment; other types are passed over.
        if (skill.getShakeType(step) == 0)
            skill.Shake(step);
    }
}
