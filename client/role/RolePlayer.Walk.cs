using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Walking: over the map's ways, through jump points from one area to the next. What the server hears of it stands in
/// <see cref="WalkReports"/>.
/// </summary>
public sealed partial class RolePlayer
{
    private const int MapRayHeight = 500;
    private const int AnyArea = -1;
    private const float ThereAlready = 12;
    private const float PlaceReportSeconds = 0.5f;

    // The cosine of 60 degrees.
    private const float SharpTurn = 0.5f;

    private readonly WalkReports _reports;
    private double setPosTime;
    private DelayMoveTarget? delayMoveTarget;

    /// <summary>Seconds of walking that the server is told of at once, and between two reports.</summary>
    public static float SEND_PATH_LEN = 0.15f;
    public float SEND_PATH_INTERVAL;
    public float JOY_SEND_PATH_LEN;

    /// <summary>What the role does when it arrives.</summary>
    public ArriveActionVo? actionVo { get; set; }

    /// <summary>For the scripts: the stick does not move the role for two seconds after it.</summary>
    public float stopMoveTime { get; set; }

    // ---- orders

    /// <summary>Walks to a place in map units, and does something there.</summary>
    /// <returns>Where it goes; zero when it can't go there.</returns>
    public Vector3 moveTo(Vector3 target, ArriveActionVo? actionVo)
    {
        // Who sits behind somebody goes nowhere, nor back there when he has got off.
        if (ac.isDoingAction(AnConst.STATE_JUMP) || ac.isDoingAction(AnConst.STATE_COMOUNT_PLAYER) || anData?.getBuffCanDo(AnConst.CAN_MOVE) != true)
            return Vector3.Zero;
        if (!ac.getCanDoAction(AnConst.CAN_MOVE))
        {
            // The latest wish counts, or a blow asked for before would call him back. One that leads nowhere ends nothing.
            fightControl.forceClearNextSkill();
            if (!ac.isDoingAction(AnConst.STATE_CHANGE_MAP))
                delayMoveTarget = new DelayMoveTarget { targetPos = target, aav = actionVo };
            return target;
        }
        if (GroundAt(target) is not { } ground)
        {
            // As far as one can see on the way there.
            if (LastGroundTowards(target) is not { } last)
                return Vector3.Zero;
            ground = last;
            target = last.foundPos;
        }
        if (GroundAt(currentPoint) is not { } start)
            return Vector3.Zero;
        var links = MapDivider.instance.findPath(start.cell.areaId, ground.cell.areaId);
        return links is { Count: > 0 } ? MoveOverAreas(links, target, actionVo) : doMove(target, actionVo);
    }

    public Vector3 moveTo(ThingPlayer thing, ArriveActionVo? actionVo)
    {
        var target = thing.currentPoint;
        if (thing.data is { isCollect: true })
            target.Y = MathF.Round(thing.currentShowPoint.Y * Direction2D.MAP_RATE_MUL);
        return moveTo(target, actionVo);
    }

    private static CrossPlaneData? GroundAt(Vector3 point) => Scene3DControl.getInstance().getRoundCellByPos(point, MapRayHeight, AnyArea);

    private CrossPlaneData? LastGroundTowards(Vector3 target)
    {
        var way = target - currentPoint;
        var crossings = way == Vector3.Zero ? null : Scene3DControl.getInstance().getRayPointList(currentPoint, Vector3.Normalize(way), -1);
        return crossings is { Count: >= 2 } ? GroundAt(crossings[^1].p) : null;
    }

    /// <summary>Walks to the first jump point, and hangs the rest of the way on its chain.</summary>
    private Vector3 MoveOverAreas(List<LinkStruct> links, Vector3 target, ArriveActionVo? atTheEnd)
    {
        ArriveActionVo? chain = null;
        for (var i = links.Count - 1; i >= 0; i--)
        {
            if (MapDivider.instance.getJumpPointData(links[i].jumpPointKey) is not { } jump)
                return Vector3.Zero;
            var landing = new Vector3(jump.targetX, jump.targetY, jump.targetZ);
            ArriveActionVo afterwards = i == links.Count - 1 ? new MoveArriveAction(target.X, target.Y, target.Z, atTheEnd) : new MoveArriveAction(Next(i).X, Next(i).Y, Next(i).Z, chain);
            chain = new JumpArriveAction(landing, jump.id, afterwards, true, true, jump.actingId) { range = jump.r };
            for (var middle = jump.midPoints.Count - 1; middle >= 0; middle--)
                chain = new JumpArriveAction(jump.midPoints[middle], 0, chain, false, true, 0);
        }
        return doMove(Next(-1), chain);

        Vector3 Next(int link)
        {
            var jump = MapDivider.instance.getJumpPointData(links[link + 1].jumpPointKey)!;
            return new Vector3(jump.posX, jump.posY, jump.posZ);
        }
    }

    /// <summary>Walks to a place on the role's own area.</summary>
    public Vector3 doMove(Vector3 target, ArriveActionVo? actionVo)
    {
        if (Vector3.Distance(currentPoint, target) < ThereAlready)
        {
            fightControl.forceClearNextSkill();
            // A walk to somewhere else ends here.
            if (ac.isDoingAction(AnConst.STATE_MOVE))
                stopMove(true, false);
            if (fightControl.MovingSkill == 0 && (actionVo == null || actionVo.GetType() == typeof(ArriveActionVo)))
                Act(AnConst.STAND);
            this.actionVo = actionVo;
            arriveTarget();
            return target;
        }
        if (PathTo(target) is not { Count: >= 2 } path)
            return Vector3.Zero;
        fightControl.forceClearNextSkill();
        this.actionVo = actionVo;
        path.RemoveAt(0);
        walking(path);
        return target;
    }

    private List<Vector3>? PathTo(Vector3 target)
    {
        var scene = Scene3DControl.getInstance();
        if (_reports.Ahead() is not { } ahead || Vector2.Dot(GroundWay(target), GroundWay(ahead[^1])) >= SharpTurn)
            return scene.findPath(currentPoint, target);
        // The server expects the role at the reported points: a sharp turn comes after them.
        return scene.findPath(ahead[^1], target) is { } rest ? [currentPoint, .. ahead, .. rest.Skip(1)] : null;
    }

    internal Vector2 GroundWay(Vector3 point)
    {
        var way = new Vector2(point.X - currentPoint.X, point.Z - currentPoint.Z);
        return way == Vector2.Zero ? way : Vector2.Normalize(way);
    }

    public override void walking(List<Vector3>? paths)
    {
        base.walking(paths);
        if (walkingPath.Count > 0 && getMoveingLength() > CamFollowBackManager.getInstance().checkFollowDistance)
            CamFollowBackManager.getInstance().checkStartMove(true);
    }

    public float getMoveingLength() => walkingPath.Count == 0 ? 0 : Vector3.Distance(currentPoint, walkingPath[^1]);

    // ---- the walk

    private protected override void Move(float deltaTime)
    {
        // He would go there when he has got off.
        if (ac.isDoingAction(AnConst.STATE_COMOUNT_PLAYER))
            delayMoveTarget = null;
        if (delayMoveTarget is { } order && ac.getCanDoAction(AnConst.CAN_MOVE))
        {
            delayMoveTarget = null;
            moveTo(order.targetPos, order.aav);
        }
        base.Move(deltaTime);
    }

    private protected override void animalMove(float deltaTime)
    {
        // After a long frame the role must not run ahead of what the server knows.
        base.animalMove(MathF.Min(deltaTime, SEND_PATH_LEN));
        Wander();
        if (!ac.isDoingAction(AnConst.STATE_MOVE))
            return;
        _reports.TellWay();
        CamFollowBackManager.getInstance().onCheckStartCamMove(anData!.isFightAct);
    }

    private protected override bool checkArriveTarget(List<Vector3> path, Vector3 checkPoint, int index)
    {
        if (actionVo is not { range: > 0 } head || path.Count == 0)
            return false;
        var end = path[^1];
        return GroundDistance(checkPoint, end) <= head.range
            && Scene3DControl.getInstance().CanWalkThePath(end, currentPoint);
    }

    /// <summary>The next piece of the way.</summary>
    internal BlockPlayerMove getPathByLen(float moveLen)
    {
        var piece = new BlockPlayerMove();
        var place = currentPoint;
        for (var i = 0; moveLen > 0; i++)
        {
            if (i >= walkingPath.Count || checkArriveTarget(walkingPath, place, i))
            {
                piece.isEnd = true;
                break;
            }
            var way = walkingPath[i] - place;
            way.Y = 0;
            var length = way.Length();
            var next = length >= moveLen ? place + (way * moveLen / length) : walkingPath[i];
            var free = WorldMapUtil.BeforeWalls(place, next);
            piece.pointArr.Add(free);
            (piece.lsatX, piece.lsatY, piece.lsatZ) = (free.X, free.Y, free.Z);
            if (free != next)
                break;
            place = next;
            moveLen -= length;
        }
        return piece;
    }

    public void sendCurPointToServer(Vector3 p, bool isEnd) => _reports.TellPlace(p, isEnd);

    internal override void TellPlace() => _reports.TellPlace(currentPoint, isEnd: true);

    private protected override void Arrive()
    {
        // Whoever stops gives up what he was about to do, but here he has come to it.
        var chain = actionVo;
        stopMove(true, false);
        // A scene lets nobody stop him; at the end of his way he stands all the same.
        if (Session.IsActing)
            base.stopMove(true, false, true);
        actionVo = chain;
        arriveTarget();
    }

    private protected override void arriveTarget()
    {
        var chain = actionVo;
        actionVo = null;
        if (chain != null)
            chain.exce(this);
        else
            MsgUtil.callFunc(EventsDefine.MOVE_END);
    }

    private protected override void animalMoveToPoint(Vector3 t)
    {
        if (WorldMapUtil.checkCrossWall(currentPoint, t, true) is { cWall: true } wall)
        {
            var stop = Before(wall);
            setPosPoint(stop.X, stop.Y, stop.Z, true);
            stopMove(true);
            return;
        }
        setPosPoint(t.X, GroundAt(t)?.foundPos.Y ?? t.Y, t.Z, true);
    }

    /// <summary>Where the way to a temporary wall ends.</summary>
    internal Vector3 Before(WallCrossPoint wall)
    {
        // Along this wall there may be another one.
        return Scene3DControl.getInstance().getCellByPos(wall.wallPoint, MapRayHeight, AnyArea)?.setpos is { } stop && !WorldMapUtil.checkCrossWall(currentPoint, stop, true).cWall
            ? stop
            : currentPoint;
    }

    public override void setPosPoint(float px, float py, float pz, bool toLand)
    {
        base.setPosPoint(px, py, pz, toLand);
        TellSafeArea(Scene3DControl.getInstance().isInSafeArea(currentPoint));
        var now = Clock.Real;
        if (now - setPosTime > PlaceReportSeconds)
        {
            setPosTime = now;
            Scripts.Call("setMyPos", px, py, pz, direction);
        }
        MsgUtil.callFunc("CheckEixt");
        MsgUtil.callFunc("CheckJump");
    }

    private void TellSafeArea(int area)
    {
        if (area == isInSafeArea)
            return;
        var text = area switch
        {
            1 => 107494,
            not 0 => 110042,
            _ when isInSafeArea == 1 => 107495,
            _ => 110043,
        };
        isInSafeArea = area;
        OperateAlert.show(LanUtil.getValue(text));
    }

    // ---- stopping

    public override void disableMoveState(bool isCheck)
    {
        if (!ac.isDoingAction(AnConst.STATE_MOVE))
            return;
        base.disableMoveState(isCheck);
        // Or the camera would go on turning with him: steered by what it shows, he would run in circles.
        CamFollowBackManager.getInstance().checkStartMove(false);
        _reports.End(tells: isCheck && !Line.IsReturning && !Session.IsActing && !ac.isDoingAction(AnConst.STATE_JUMP));
    }

    public override void stopMove(bool isNow, bool resetStopTime, bool resetAct)
    {
        if (Session.IsActing)
            return;
        if (isNow)
        {
            if (resetStopTime)
                _stick.StoppedAt = Clock.Real;
            _reports.Forget();
        }
        GiveUp();
        if (ac.isDoingAction(AnConst.STATE_JOY_MOVE))
        {
            // Held or thrown up, it does not hear of the stick's end.
            ac.disableActionState(AnConst.STATE_JOY_MOVE);
            // In the air he stops nowhere, and the server knows where he comes down.
            if (!isJumping() && !isFlighting() && !ac.isDoingAction(AnConst.STATE_RUSH))
                sendCurPointToServer(currentPoint, true);
        }
        if (_reports.Ahead() is { } ahead)
            walkingPath = ahead;
        else
            base.stopMove(isNow, resetStopTime, resetAct);
        Scripts.Call("c_clearExcutingTaskId");
        CamFollowBackManager.getInstance().checkStartMove(false);
        StopMoveSounds();
    }

    /// <summary>For scripts that still call it; nothing turns.</summary>
    public void rotateAroundOrigin(float angle, Vector3 p)
    {
    }
}
