/*
 * Each class is one link of an arrival chain: exce does its deed and, where the link has a next
 * one, runs it or hands it on to whatever finishes later, such as a jump or a walk. A link that
 * doesn't pass next on ends the chain. Most links keep only the ids or places given at
 * construction and look up the role, the target or the scene when they run, so a target may be
 * gone by then.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Proto;

namespace Client;

// The links of which the scripts and the framework build what the own role does when it arrives.

/// <summary>Goes on only in one scene; 0 for any.</summary>
public sealed class WaitArriveAction : ArriveActionVo
{
    private readonly int waitScene;

    public WaitArriveAction(int sceneid, ArriveActionVo? next)
    {
        waitScene = sceneid;
        this.next = next;
    }

    public override void exce(RolePlayer? actor)
    {
        // In any other scene the rest of the chain is dropped, not kept for later.
        if (waitScene == 0 || waitScene == Hero.Data.scene_id)
            next?.exce(actor);
    }
}

/// <summary>Jumps; the next link follows the landing.</summary>
public sealed class JumpArriveAction : ArriveActionVo
{
    private const int EscortCantJump = 110638;

    private readonly int index;
    private readonly bool toServer;
    private readonly bool fromJumpPoint;
    private readonly int actingId;
    private readonly int jumpSpeed = 400;
    private readonly int jumpAcc = 1100;

    /// <summary>Where it lands.</summary>
    public Vector3 jumpPoint { get; }

    /// <param name="actingId">The scripts may play a scene in place of the jump; 0 for none.</param>
    public JumpArriveAction(Vector3 jumpPoint, int index, ArriveActionVo? next, bool toServer, bool fromJumpPoint, int actingId)
    {
        this.jumpPoint = jumpPoint;
        this.index = index;
        this.next = next;
        this.toServer = toServer;
        this.fromJumpPoint = fromJumpPoint;
        // Negative ids become 0. With -3, the field is 0 and the speeds come from the
        // configuration; with 5, speed 400 and acceleration 1100 stay.
        this.actingId = Math.Max(actingId, 0);
        if (actingId >= 1)
            return;
        jumpSpeed = CommonConfig.getMapJumpSpeed();
        jumpAcc = CommonConfig.getMapJumpAcc();
    }

    public override void exce(RolePlayer? actor) => Leap(actor, isInTheAir: false);

    /// <param name="isInTheAir">At a point between two jumps, where nobody can stay.</param>
    internal void Leap(RolePlayer? actor, bool isInTheAir)
    {
        // When the scripts answer true, they have taken over, with next in their hands, so neither
        // the jump nor next is run here. This comes before the role is checked, so it also happens
        // without one.
        if (actingId > 0 && Scripts.Ask<bool>("c_actingJumpCheck", actingId, index, jumpPoint, next))
            return;
        if (actor?.usData is not { } role)
            return;
        // An escorting role on the ground gets the notice and the chain ends. In the air it must
        // jump on, since it can't stay there.
        if (role.escort_id != 0 && !isInTheAir)
            OperateAlert.show(LanUtil.getValue(EscortCantJump));
        else
            actor.roleJumpTo(jumpPoint, index, -1, next, toServer, jumpSpeed, jumpAcc, fromJumpPoint);
    }
}

/// <summary>Ends the jumps of a jump point.</summary>
public sealed class JumpPointDoneAction : ArriveActionVo
{
    public JumpPointDoneAction(ArriveActionVo? nextVo) => next = nextVo;

    public override void exce(RolePlayer? actor)
    {
        // At the end of the chain, listeners of CheckJump are told instead.
        if (next != null)
            next.exce(actor);
        else
            MsgUtil.callFunc("CheckJump");
    }
}

/// <summary>Calls the scripts, once.</summary>
public sealed class ExcuLuaAction(LuaTable? luaTable, LuaFunction? luaFunc, object? param) : ArriveActionVo
{
    private LuaCallBack _call = new(luaTable, luaFunc);

    public override void exce(RolePlayer? actor)
    {
        // Emptied before the call, so that a script which runs this link again finds no function,
        // and the references are released only once.
        var call = _call;
        _call = default;
        if (call.fun == null)
            return;
        Guard.Call(() =>
        {
            // The table goes in first, as the self of a Lua method.
            if (call.table != null)
                call.fun.Call(call.table, param);
            else
                call.fun.Call(param);
        }, "a script at the end of a way");
        call.Release();
    }
}

public sealed class ExcuTaskAction(int _taskId) : ArriveActionVo
{
    public override void exce(RolePlayer? actor) => Scripts.Call("c_excuTask", _taskId);
}

public sealed class FightArriveAction(long targetId) : ArriveActionVo
{
    /// <summary>
    /// Set after construction; without it the link does nothing.
    /// </summary>
    public SkillListVO? skill;

    public override void exce(RolePlayer? actor)
    {
        if (skill != null && Things.Has(targetId))
            actor?.fightControl.useSkill(skill.skillID, targetId, false, true);
    }
}

/// <summary>Mounts first.</summary>
public sealed class RideFloatingAction : ArriveActionVo
{
    public RideFloatingAction(ArriveActionVo? next) => this.next = next;

    public override void exce(RolePlayer? actor)
    {
        // A missing actor also counts as not mounted, so the scripts are still called.
        if (actor?.getRideState() != FightConst.RIDE_STATE_MOUNT)
            Scripts.Call("c_rideOn");
        // Follows at once, without checking that the mount succeeded.
        next?.exce(actor);
    }
}

/// <summary>Enters the player's own copy of the map, for a task.</summary>
public sealed class EnterMirrorMapAction(int taskId) : ArriveActionVo
{
    public override void exce(RolePlayer? actor) =>
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).sendMsg(new Proto11404101 { task_id = taskId });
}

public sealed class CollectArriveAction : ArriveActionVo
{
    private readonly long _targetId;

    public CollectArriveAction(long collectionId)
    {
        _targetId = collectionId;
        // In map units. It counts only when this is the first link of the chain.
        range = 150;
    }

    public override void exce(RolePlayer? actor) => actor?.startCollect(_targetId);
}

public sealed class MoveArriveAction : ArriveActionVo
{
    private readonly Vector3 _target;

    public MoveArriveAction(float posX, float posY, float posZ, ArriveActionVo? next)
    {
        _target = new Vector3(posX, posY, posZ);
        this.next = next;
    }

    /// <summary>
    /// The walk takes next as its own arrival chain, so next isn't run here; without an actor it is
    /// dropped.
    /// </summary>
    public override void exce(RolePlayer? actor) => actor?.moveTo(_target, next);
}

public sealed class MoveCompleteCallBackAction(long _targetId) : ArriveActionVo
{
    public override void exce(RolePlayer? actor) => MsgUtil.callFunc("MoveCompleteCallBack", _targetId.ToString(CultureInfo.InvariantCulture));
}

public sealed class MoveToNpcAction : ArriveActionVo
{
    private readonly long _targetId;

    public MoveToNpcAction(long npcId, ArriveActionVo? next)
    {
        _targetId = npcId;
        this.next = next;
    }

    public override void exce(RolePlayer? actor)
    {
        // The place is read now, not when the link was built, so an NPC that has moved is still
        // found. If it is gone, the chain ends.
        if (Things.Find(_targetId) is { } target)
            actor?.moveTo(target.currentPoint, next);
    }
}

public sealed class HookMonsterAction(long monsterId, int dailytask) : ArriveActionVo
{
    public override void exce(RolePlayer? actor)
    {
        var hunt = HookControl.getInstance();
        // Set before the hunt starts; 0 leaves the target as it is.
        if (monsterId != 0)
            hunt.setMonsterTarget(monsterId);
        hunt.start(dailytask);
        hunt.resetControlTime(0);
    }
}

/// <summary>The two turn to each other, and the scripts open their window.</summary>
public sealed class TalkArriveAction : ArriveActionVo
{
    private readonly long _targetId;

    public TalkArriveAction(long npcId)
    {
        _targetId = npcId;
        range = 200;
    }

    public override void exce(RolePlayer? actor)
    {
        // Needs the NPC with its data and the own role; otherwise no window opens. The role that
        // turns is RolePlayer.Own, whoever the actor is.
        if (Things.Find(_targetId) is not { data: { } data } npc || RolePlayer.Own is not { } role)
            return;
        // Some NPCs keep their direction; the role turns in either case.
        if (data.talkFaceTarget)
            npc.faceTarget(role, true);
        role.faceTarget(npc, true);
        (npc as NpcPlayer)?.playSelectedSound();
        MsgUtil.callFunc("SHOW_NPC_TALK", _targetId.ToString(CultureInfo.InvariantCulture));
    }
}
