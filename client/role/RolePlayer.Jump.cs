using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>Jumps and rushes, of which the server hears; what was to be done at the end of the way follows them.</summary>
public sealed partial class RolePlayer
{
    private const int JumpMessage = 1;
    private const int TransformedJump = 10405101;
    private const int RushMessage = 1;
    private const float RushSpeed = 1000;
    private const float ProbeStep = 0.5f;

    // A kilometre: beyond the largest map. Scripts may ask for any number, and a step off a huge one leaves it as it was.
    private const float FarthestJump = 100_000;

    // How far to jump rather than into another area.
    private const float ShorterJump = 0.7f;

    /// <param name="index">Not used.</param>
    public void roleJumpTo(
        Vector3 jumpPoint, int index, int action, ArriveActionVo? actionVo, bool sendServer, float jumpSpeed, float jumpAcc, bool fromJumpPoint)
    {
        this.actionVo = actionVo;
        if (sendServer)
            MsgUtil.callFunc(EventsDefine.PLAYER_MAP_JUMP, JumpTo(jumpPoint, JumpMessage));
        if (mpData is { transId: not 0 })
            ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).sendMsg(new BaseCmd(TransformedJump));
        jumpTo(jumpPoint, jumpSpeed, jumpAcc, action, false, fromJumpPoint, true, AnConst.STAND);
    }

    /// <summary>What tells the server of a jump, with the cell that it ends on.</summary>
    internal static Proto10400113 JumpTo(Vector3 point, int type)
    {
        var target = new Vector3((int)point.X, (int)point.Y, (int)point.Z);
        return new Proto10400113
        {
            action_type = type,
            pixel_x = (int)target.X,
            pixel_y = (int)target.Y,
            pixel_z = (int)target.Z,
            cell_index = GroundAt(target)?.cell.index ?? 0,
        };
    }

    public override void jumpTo(Vector3 jumpPoint, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        base.jumpTo(jumpPoint, jumpSpeed, jumpAcc, action, stillJump, fromJumpPoint, toLand, jumpEndAct);
        AudioManager.play("yidong_2");
        StopMoveSounds();
    }

    /// <summary>A leap over points in the air ends behind the last one.</summary>
    internal override Vector3 LandingOf(Vector3 target)
    {
        for (var next = actionVo as JumpArriveAction; next != null; next = next.next as JumpArriveAction)
            target = next.jumpPoint;
        return target;
    }

    public override void OnCompleteJumping()
    {
        base.OnCompleteJumping();
        ac.disableActionState(AnConst.STATE_JUMP);
        ac.disableActionState(AnConst.STATE_FIGHT);
        fightControl.clearJumpCount();
        if (actionVo is JumpArriveAction next)
        {
            actionVo = null;
            next.Leap(this, isInTheAir: true);
        }
        else
        {
            arriveTarget();
        }
    }

    public override void cancelJumpAndRushActions()
    {
        base.cancelJumpAndRushActions();
        fightControl.clearJumpCount();
    }

    /// <summary>Where a jump ahead lands: as far as there is ground, and rather on the role's own area.</summary>
    /// <param name="rang">The farthest, in map units.</param>
    public Vector3 getJumpTargetPoint(float rang)
    {
        var (sin, cos) = MathF.SinCos(direction * MathF.PI / 180);
        var ahead = new Vector3(cos, 0, sin);
        var own = GroundAt(currentPoint);
        for (rang = MathF.Min(rang, FarthestJump); rang > ProbeStep; rang -= ProbeStep)
        {
            if (GroundAt(currentPoint + (ahead * rang)) is not { } ground)
                continue;
            if (own != null && ground.cell.areaId != own.cell.areaId
                && GroundAt(currentPoint + (ahead * rang * ShorterJump)) is { } nearer && nearer.cell.areaId == own.cell.areaId)
            {
                ground = nearer;
            }
            var target = checkJumpPoint(ground.setpos);
            target.Y = Utils.GetGroundY(target * Direction2D.MAP_RATE, 0, 10000, 1000) * Direction2D.MAP_RATE_MUL;
            return target;
        }
        return own == null ? currentPoint : checkJumpPoint(own.setpos);
    }

    /// <summary>Lands at once, by his own will. The server may not have heard yet of a leap over points in the air.</summary>
    internal override void ComeDown()
    {
        var leaps = isJumping() && actionVo is JumpArriveAction;
        base.ComeDown();
        if (leaps)
            MsgUtil.callFunc(EventsDefine.PLAYER_MAP_JUMP, JumpTo(currentPoint, JumpMessage));
    }

    /// <summary>Jumps end before temporary walls, too.</summary>
    private Vector3 checkJumpPoint(Vector3 v)
    {
        if (WorldMapUtil.checkCrossWall(currentPoint, v, true) is not { cWall: true } wall)
            return v;
        Log.Info($"{Clock.Real} checkJumpPoint: {v}");
        return GroundAt(wall.wallPoint)?.setpos ?? currentPoint;
    }

    public override void flight()
    {
        var wasFlying = isFlighting();
        base.flight();
        if (!wasFlying && isFlighting())
            GiveUp();
    }

    // ---- rushing

    /// <summary>Rushes at somebody to attack him.</summary>
    public void rushTo(Vector3 target, int cellIndex, ArriveActionVo? actionVo, bool showEffect)
    {
        ShowFight();
        this.actionVo = actionVo;
        var id = Hero.Data.roleId;
        PlayerProxy.Reported = target;
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).sendMsg(new Proto10400117
        {
            pixel_x = (int)target.X,
            pixel_y = (int)target.Y,
            pixel_z = (int)target.Z,
            target_id = id,
            attack_id = id,
            index = cellIndex,
            dart_type = RushMessage,
            skill_id = fightControl.curSkill,
        });
        Rush(target, AnConst.RUSH, true, showEffect, RushSpeed);
        StopMoveSounds();
    }

    public override void OnCompleteRushing()
    {
        base.OnCompleteRushing();
        ac.disableActionState(AnConst.STATE_RUSH);
        ac.disableActionState(AnConst.STATE_FIGHT);
        arriveTarget();
    }

    // ---- the chain of what follows

    /// <param name="notJump">The jumps with which it begins stay.</param>
    public void clearAction(bool notJump)
    {
        fightControl.forceClearNextSkill();
        GiveUp(notJump);
    }

    /// <summary>Whoever steers wants nothing else any more.</summary>
    internal void DropOrders()
    {
        disableMoveState(false);
        GiveUp();
        delayMoveTarget = null;
    }

    /// <summary>What the role meant to do at the end of its way is not done any more. Out of a leap over points in the air it still comes down.</summary>
    private void GiveUp(bool keepsJumps = false)
    {
        if (!(keepsJumps || isJumping()) || actionVo is not JumpArriveAction)
        {
            actionVo = null;
            return;
        }
        var last = actionVo;
        while (last.next is JumpArriveAction next)
            last = next;
        last.next = null;
    }
}
