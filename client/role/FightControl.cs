using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The own role's attacks: from the press of a button over the choice of a target and the way to it to the blow, and the time that it
/// holds the role. A skill that is asked for meanwhile follows. Whom an attack hits stands in FightControl.Shapes.cs. Lengths are in
/// map units, times in real seconds.
/// </summary>
[Scripted]
public sealed partial class FightControl(RolePlayer player)
{
    private const float ShortestPause = 0.3f;
    private const float JumpHoldSeconds = 0.1f;
    private const float ApproachPause = 0.03f;
    private const int Spare = 10;
    private const int RushSpare = 20;
    private const int ApproachSpare = 50;
    private const int CollectRange = 150;

    // Texts for the player.
    private const int InSafeArea = 107492;
    private const int TargetInSafeArea = 107493;
    private const int TargetTooWeak = 110641;
    private const int TargetRefused = 110651;
    private const int NoTarget = 110329;

    private double _attackTime = -1;

    // How long the attack holds the role, and from when on the next may follow.
    private double lastTime;
    private double nextAttackTime = -1;
    private double _lastSendTime = -1;
    private double _lastBaseAttack = -1;
    private double lastFightMoveTime;
    private int _nextSkill;
    private int _jumpCount;
    private bool isRunning;

    /// <summary>The skill of the last attack.</summary>
    public int curSkill { get; set; }

    /// <summary>The skill that is being cast while the role may still move, or 0.</summary>
    internal int MovingSkill => player.ac.isDoingAction(AnConst.STATE_FIGHT) && player.ac.getCanDoAction(AnConst.CAN_MOVE) ? curSkill : 0;

    public bool isFighting => _attackTime != -1 && Now < _attackTime + lastTime;

    /// <summary>The current skill stops the time, for those who ask.</summary>
    [Unscripted] public bool timeToStop { get; private set; }

    [Unscripted] public bool canNextAttack => nextAttackTime != -1 && Now >= _attackTime + nextAttackTime;

    private static double Now => Clock.Real;

    private bool MayFight => player.anData?.getBuffCanDo(AnConst.CAN_FIGHT) == true && player.ac.getCanDoAction(AnConst.CAN_FIGHT);

    private static SkillDataCenter Skills => Hero.Skills;

    // ---- asking for an attack

    /// <param name="setTarget">Not used: the scripts choose the target.</param>
    /// <param name="findWhenOutRange">
    /// The role goes to a target that is too far away in any case. True attacks as if nobody had pressed a button: the scripts are asked
    /// so whom else it may hit, and no text says that nobody is selected.
    /// </param>
    public void useSkill(int id, long setTarget, bool isAuto, bool findWhenOutRange)
    {
        if (!MayFight)
            return;
        if (isFighting)
        {
            _nextSkill = id;
            return;
        }
        var targetId = Target.Find(isAuto);
        if (Things.Find(targetId) is { data.kind: AnKind.USER } target && Map.no_select_safe_area == 0)
        {
            if (IsSafe(player))
            {
                Tell(InSafeArea);
                return;
            }
            if (IsSafe(target))
            {
                Tell(TargetInSafeArea);
                return;
            }
        }
        _useSkill(id, targetId, isAuto, findWhenOutRange);
    }

    private void _useSkill(int id, long targetId, bool isAuto, bool findWhenOutRange)
    {
        if ((_lastSendTime != -1 && Now - _lastSendTime < ShortestPause) || Skills.getSkillData(id) is not { canUse: true } vo)
            return;
        var skill = vo.data;
        var isForSelf = skill.aoeType == SkillConst.AT_TARGET_SELF;
        if (!isAuto && (isForSelf || skill.noObjectLimit == 1))
        {
            genActStep(vo);
            actSkill(vo, isForSelf ? player : null, isAuto);
            return;
        }
        Scripts.Call("c_hookCurMonsterTarget", targetId.ToString(CultureInfo.InvariantCulture), false);
        if (Things.Find(targetId) is { } target)
            UseOn(target, id, vo, findWhenOutRange);
        else if (skill.noTarget == 1)
        {
            // A combo goes on only at somebody; a skill that was never used has no step yet.
            vo.attack_step = Math.Max(vo.attack_step, 1);
            actSkill(vo, null, isAuto);
        }
        else if (targetId != 0)
            switchTarget();
    }

    private void UseOn(ThingPlayer target, int id, SkillListVO vo, bool isAuto)
    {
        var data = target.data!;
        if (data is { kind: AnKind.MONSTER, isCollect: true })
        {
            if (data.roleId != Hero.Gathered)
                doCollection(target);
            return;
        }
        if (data is AnData { kind: AnKind.USER } other && other.lvl < CommonConfig.getProtectedLevel() && Map.no_level_protected == 0)
        {
            Tell(TargetTooWeak);
            switchTarget();
            return;
        }
        if (!MayAttack(data.roleId))
        {
            Tell(TargetRefused);
            switchTarget();
            return;
        }
        doAttack(id, vo, target, isAuto);
    }

    private void doCollection(ThingPlayer target) =>
        player.moveTo(target, new CollectArriveAction(target.data!.roleId) { range = CollectRange });

    /// <summary>The scripts may spare the own party.</summary>
    private static bool MayAttack(long target)
    {
        using var check = Scripts.Function("c_checkFightTargetTeamState");
        var allowed = true;
        if (check != null)
            Guard.Call(() => allowed = check.Call<bool>(target), "c_checkFightTargetTeamState");
        return allowed;
    }

    // ---- coming near enough

    private void doAttack(int id, SkillListVO vo, ThingPlayer target, bool isAuto)
    {
        var selected = Target.Id;
        var skill = vo.data;
        if (selected == 0 && skill.noObjectLimit == 0)
        {
            if (!isAuto)
                Tell(NoTarget);
            return;
        }
        if (target.data!.kind != AnKind.MONSTER && IsSafe(target))
        {
            Tell(InSafeArea);
            return;
        }
        if (nextAttackTime != -1 && !canNextAttack)
            return;
        curSkill = id;
        var reach = Math.Max(0, skill.attackDis + player.data!.volume + target.data.volume - Spare);
        if (ThingPlayer.GroundDistance(player.currentPoint, target.currentPoint) <= reach)
        {
            genActStep(vo);
            actSkill(vo, target, isAuto);
            return;
        }
        if (isFighting)
            return;
        var onArrival = new FightArriveAction(selected) { skill = vo, range = reach - ApproachSpare };
        if (skill.minRushRange >= 1 && skill.maxRushRange >= 1)
        {
            if (RushAt(target, skill, reach, onArrival))
                return;
        }
        else
        {
            if (Now - lastFightMoveTime <= ApproachPause)
                return;
            lastFightMoveTime = Now;
        }
        if (player.moveTo(target, onArrival) == Vector3.Zero && Session.IsHunting)
            switchTarget();
    }

    /// <summary>Rushes when the target is in the right distance; else the walk ends where the rush can begin.</summary>
    private bool RushAt(ThingPlayer target, BaseSkill skill, int reach, FightArriveAction onArrival)
    {
        var back = player.currentPoint - target.currentPoint;
        var point = target.currentPoint + (back == Vector3.Zero ? back : Vector3.Normalize(back) * (reach - RushSpare));
        var scene = Scene3DControl.getInstance();
        if (scene.getRoundCellByPos(point, 500, -1) is not { } ground || !scene.CanWalkThePath(player.currentPoint, ground.setpos))
            return false;
        var distance = ThingPlayer.GroundDistance(player.currentPoint, ground.setpos);
        if (distance >= skill.minRushRange && distance <= skill.maxRushRange)
        {
            player.rushTo(ground.setpos, ground.cell.index, onArrival, true);
            return true;
        }
        if (distance > skill.minRushRange)
            onArrival.range += skill.maxRushRange;
        return false;
    }

    // ---- the attack

    /// <summary>A combo goes on with its next step, unless the player has waited too long.</summary>
    private void genActStep(SkillListVO vo)
    {
        if (!vo.data.isBaseSkill)
        {
            vo.attack_step = 1;
            return;
        }
        var goesOn = _lastBaseAttack != -1 && Now - _lastBaseAttack <= CommonConfig.getBaseAttackInterval();
        Skills.AttackStep = goesOn && Skills.AttackStep < vo.data.max_step ? Skills.AttackStep + 1 : 1;
        _lastBaseAttack = Now;
        vo.attack_step = Skills.AttackStep;
    }

    private void actSkill(SkillListVO vo, ThingPlayer? target, bool isAuto)
    {
        var skill = vo.data;
        var start = player.currentShowPoint * Direction2D.MAP_RATE_MUL;
        var facing = target == null || target == player
            ? player.direction
            : MathUtil.getDirectionByXY(start.X, start.Z, target.currentPoint.X, target.currentPoint.Z);
        var attack = new AttackVO
        {
            attacker = player.data!.roleId,
            target = target?.data?.roleId ?? 0,
            skillData = vo,
            angle = facing * MathF.PI / 180,
            targetPoint = AimOf(skill, start, target, facing),
        };
        if (skill.object_from_server == 0)
            attack.targets = TargetsOf(skill, start, target, attack.targetPoint, isAuto);

        _lastSendTime = Now;
        player.disableMoveState(true);
        MsgUtil.callFunc(EventsDefine.PLAYER_ATTACK, attack);
        player.attack(attack);

        if (skill.skill_type == SkillConst.SKILL_TYPE_CAREER)
            Skills.lastSkillTime = Clock.Game;
        if (Skills.getSkillData(vo.skillID) is not { } known)
            return;
        known.updateUseTime(Now);
        MsgUtil.callFunc(EventsDefine.SKILL_COOLDOWN, vo.skillID);
        if (skill.skill_type == SkillConst.SKILL_TYPE_ANGRY)
        {
            Hero.Data.angry = 0;
            MsgUtil.callFunc(EventsDefine.ANGRY_CHANGE);
        }
        setAttackTime(Now, vo.skillID, vo.attack_step);
    }

    private Vector3 AimOf(BaseSkill skill, Vector3 start, ThingPlayer? target, float facing)
    {
        if (skill.skill_type == SkillConst.SKILL_TYPE_JUMP)
        {
            _jumpCount++;
            return player.getJumpTargetPoint(skill.attackDis);
        }
        if (skill.aoeType == SkillConst.AT_TARGET_POINT_CIRCULAR)
        {
            player.direction = facing;
            var (sin, cos) = MathF.SinCos(player.direction * MathF.PI / 180);
            return start + (new Vector3(cos, 0, sin) * skill.attackDis);
        }
        return target == null ? start : target.currentShowPoint * Direction2D.MAP_RATE_MUL;
    }

    /// <summary>The attack holds the role for the time of its step.</summary>
    public void setAttackTime(double value, int skillId, int step)
    {
        if (Skills.getSkillData(skillId) is not { } vo)
            return;
        var skill = vo.data;
        vo.attack_step = step;
        curSkill = skillId;
        _attackTime = value;
        nextAttackTime = skill.getActionTime(step);
        // A jump holds it as long as it lasts.
        lastTime = skill.skill_type == SkillConst.SKILL_TYPE_JUMP ? JumpHoldSeconds : nextAttackTime;
        timeToStop = skill.time_stop == 1;
        player.ac.Begin(AnConst.STATE_FIGHT, AnimalPlayer.LeftOpenBy(skill));
        if (!isRunning)
        {
            isRunning = true;
            FrameTimerManager.getInstance().add("onAttackTimer", FrameTimerManager.EveryStep, onAttackTimer, -1);
        }
        if (player.mpData?.curState.getState(FightConst.PLAYER_FIGHT_STATE) == false)
            player.ShowFight();
    }

    private void onAttackTimer(float deltaTime)
    {
        var jumps = player.ac.isDoingAction(AnConst.STATE_JUMP);
        if (canNextAttack && !jumps)
            endAction();
        if (isFighting || jumps)
            return;
        player.ac.disableActionState(AnConst.STATE_FIGHT);
        FrameTimerManager.getInstance().removeCallback(onAttackTimer);
        isRunning = false;
        timeToStop = false;
    }

    /// <summary>Casts what was asked for meanwhile, or lets the role stand.</summary>
    public void endAction()
    {
        var next = _nextSkill;
        _nextSkill = 0;
        // A spell may have come since he wished for it.
        if (next == 0 || !MayFight)
        {
            Stand();
            return;
        }
        _useSkill(next, Target.Find(false), false, true);
        // It may rest still, or nobody be near.
        if (!isFighting && !player.ac.isDoingAction(AnConst.STATE_RUSH))
            Stand();
    }

    private void Stand()
    {
        // Who was thrown up meanwhile comes down first.
        if (!player.ac.isDoingAction(AnConst.STATE_FLY))
            player.forceUpdate(AnConst.STAND, false, -1, 0, false, -1, 0);
    }

    /// <summary>An attack that plays already goes on.</summary>
    public void cancelFight()
    {
        if (player.curAction is not (AnConst.STAND or AnConst.WALK or AnConst.RUSH))
            return;
        Stand();
        _nextSkill = 0;
        player.ac.disableActionState(AnConst.STATE_FIGHT);
    }

    public void forceClearNextSkill() => _nextSkill = 0;

    public void resetStep() => Skills.AttackStep = 1;

    // ---- jumps of the button

    public void actJumpCount() => _jumpCount++;

    public void clearJumpCount() => _jumpCount = 0;

    public bool canJump() =>
        _jumpCount < CommonConfig.getMaxJumpTime() && player.ac.getCanDoAction(AnConst.CAN_JUMP)
        && player.anData is { kongjuState: not 1 } data && data.getBuffCanDo(AnConst.CAN_MOVE);

    // ---- helpers

    private static MapConfigData Map => MapConfigData.getConfigData(Hero.Data.scene_id);

    private static bool IsSafe(ThingPlayer thing) => Scene3DControl.getInstance().isInSafeArea(thing.currentPoint) != 0;

    private static void Tell(int text) => OperateAlert.show(LanUtil.getValue(text));

    private static void switchTarget() => Scripts.Call("c_switchTarget");
}
