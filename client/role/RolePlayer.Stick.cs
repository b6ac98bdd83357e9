using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The stick moves the role a step in each frame, along walls where it meets them. The server hears where the role will be a moment
/// later.
/// </summary>
public sealed partial class RolePlayer
{
    private const float SEND_PATH_JOY_INTERVAL = 0.05f;
    private const float AfterSceneSeconds = 1;
    private const float AfterStopSeconds = 1;
    private const float AfterScriptStopSeconds = 2;
    private const float ReportedAhead = 10;
    private const float TurnReportSeconds = 0.05f;
    private const float AimDistance = 20;

    // Of the search for a way along a wall, in degrees.
    private const float TurnStep = 5;
    private const int Refinements = 5;

    private Vector2 _lastStick;
    private double lastJoyRotTime;

    private void onJoystickMove(object? payload)
    {
        var (push, seconds) = payload switch
        {
            JoystickData data => data,
            LuaTable table => new JoystickData(table.Get<Vector3>("pos"), UtilObject.ToFloat(table["deltaTime"])),
            _ => default,
        };
        var stick = new Vector2(push.X, push.Y);
        if (stick == Vector2.Zero || Session.IsActing)
            return;
        var now = Clock.Real;
        if (_lastStopTime >= 0 && now - _lastStopTime < AfterStopSeconds)
        {
            ac.disableActionState(AnConst.STATE_JOY_MOVE);
            return;
        }
        if (anData?.getBuffCanDo(AnConst.CAN_MOVE) != true)
            return;
        HookControl.getInstance().resetControlTime(CommonConfig.getTempHookTime());
        if (now - Hero.Arrived < AfterSceneSeconds || Session.IsMapLoading
            || (stopMoveTime != 0 && now - stopMoveTime < AfterScriptStopSeconds))
        {
            return;
        }
        if (_lastSendPoints.Count > 0 && Vector3.Distance(currentPoint, _lastSendPoints[^1]) > ReportedAhead)
        {
            clearAction(false);
            // The stick goes on with the next event, or ends before it.
            _lastStick = stick;
            stopMove(true, false, false);
            return;
        }
        MsgUtil.callFunc(EventsDefine.PLAYER_JOY_RUN);
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        if (ac.getCanDoAction(AnConst.CAN_NORMAL_MOVE_SPEED))
            Steer(stick, MathF.Min(seconds, SEND_PATH_LEN));
        else
            TurnBy(stick);
    }

    private void Steer(Vector2 stick, float seconds)
    {
        _lastStick = stick;
        disableMoveState(false);
        GiveUp();
        delayMoveTarget = null;

        var way = Vector2.Normalize(stick) * (float)anData!.actSpeed * seconds;
        var target = currentPoint + new Vector3(way.X, 0, way.Y);
        direction = MathUtil.getDirectionByXY(currentPoint.X, currentPoint.Z, target.X, target.Z);
        tailShowSetActive(true);
        if (isFlighting())
        {
            ShiftFlight(target - currentPoint);
            setPosPoint(target.X, target.Y, target.Z, true);
            return;
        }
        var ground = Scene3DControl.getInstance().getCellByPos(target, MapRayHeight, AnyArea) ?? SlideAlongWall(way);
        if (ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
            Act(AnConst.WALK);
        // Straight against a wall it stays where it is, and the server has to know.
        var place = ground == null ? currentPoint
            : WorldMapUtil.checkCrossWall(currentPoint, ground.setpos, true) is { cWall: true } wall ? Before(wall)
            : ground.setpos;
        setPosPoint(place.X, place.Y, place.Z, true);
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE) || Session.IsActingLeap)
            return;
        ac.Begin(AnConst.STATE_JOY_MOVE, Open.Fight | Open.Rush | Open.Jump | Open.Action | Open.Stick | Open.Speed);
        ReportAhead(stick, place);
    }

    /// <summary>The ground beside the wall that the step has met, as little off the push as can be. Null where every way leads back.</summary>
    private CrossPlaneData? SlideAlongWall(Vector2 way)
    {
        for (var turn = TurnStep; turn < 90; turn += TurnStep)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                if (GroundAside(way, turn * side) is not { } ground)
                    continue;
                // Right along the wall, or the role would go unevenly.
                var (closed, open) = (turn - TurnStep, turn);
                for (var i = 0; i < Refinements; i++)
                {
                    var middle = (closed + open) / 2;
                    if (GroundAside(way, middle * side) is { } nearer)
                        (open, ground) = (middle, nearer);
                    else
                        closed = middle;
                }
                return ground;
            }
        }
        return null;
    }

    /// <summary>The more a step is off the push, the shorter it is.</summary>
    private CrossPlaneData? GroundAside(Vector2 way, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var aside = new Vector3((way.X * cos) - (way.Y * sin), 0, (way.X * sin) + (way.Y * cos)) * cos;
        return Scene3DControl.getInstance().getCellByPos(currentPoint + aside, MapRayHeight, AnyArea);
    }

    private void ReportAhead(Vector2 stick, Vector3 place)
    {
        var now = Clock.Real;
        if (now - _lastSendPathTime < JOY_SEND_PATH_LEN)
            return;
        _lastSendPathTime = now;
        MsgUtil.callFunc(EventsDefine.PLAYER_MOVE, new BlockPlayerMove { pointArr = [PlaceAhead(stick) is { } ahead ? BeforeWalls(place, ahead) : place] });
    }

    /// <summary>Where the stick will have led until the next report; null when it leaves the ground.</summary>
    private Vector3? PlaceAhead(Vector2 stick)
    {
        var step = Vector2.Normalize(stick) * (float)anData!.actSpeed * SEND_PATH_JOY_INTERVAL;
        var place = currentPoint;
        for (var seconds = 0f; seconds < JOY_SEND_PATH_LEN; seconds += SEND_PATH_JOY_INTERVAL)
        {
            if (Scene3DControl.getInstance().getCellByPos(place + new Vector3(step.X, 0, step.Y), MapRayHeight, AnyArea) is not { } ground)
                return null;
            place = ground.setpos;
        }
        return place;
    }

    /// <summary>While a skill holds the role, the stick only turns it.</summary>
    private void TurnBy(Vector2 stick)
    {
        var aim = MathUtil.getDirectionByPoint(currentPoint, currentPoint + (new Vector3(stick.X, 0, stick.Y) * AimDistance));
        var way = Smooth.AngleBetween(direction, aim);
        var step = CommonConfig.getSkillTurnSpeed();
        if (way != 0)
            direction = MathF.Abs(way) < step ? aim : direction + (way is > 0 and < 180 ? step : -step);
        var now = Clock.Real;
        if (now - lastJoyRotTime <= TurnReportSeconds)
            return;
        lastJoyRotTime = now;
        MsgUtil.callFunc("PLAYER_CHANGE_ROT", direction);
    }

    private void onJoystickStop(object? payload)
    {
        ac.disableActionState(AnConst.STATE_JOY_MOVE);
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        if (_lastStick != Vector2.Zero)
        {
            if (ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
                Act(AnConst.STAND);
            sendCurPointToServer(currentPoint, true);
            StopMoveSounds();
            Scripts.Call("c_clearExcutingTaskId");
        }
        tailShowSetActive(false);
        _lastStick = Vector2.Zero;
    }
}
