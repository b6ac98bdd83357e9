using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// How the stick moves the own role: a step in each frame, along walls where it meets them. The server hears where he will be a moment
/// later.
/// </summary>
internal sealed class StickWalk : IDisposable
{
    private const float AheadStepSeconds = 0.05f;
    private const float AfterSceneSeconds = 1;
    private const float AfterStopSeconds = 1;
    private const float AfterScriptStopSeconds = 2;
    private const float ReportedAhead = 10;
    private const float TurnReportSeconds = 0.05f;
    private const float AimDistance = 20;
    private const int MapRayHeight = 500;

    // Of the search for a way along a wall, in degrees.
    private const float TurnStep = 5;
    private const int Refinements = 5;

    private readonly RolePlayer _role;
    private readonly WalkReports _reports;
    private Vector2 _lastPush;
    private double _turnTime;

    public StickWalk(RolePlayer role, WalkReports reports)
    {
        (_role, _reports) = (role, reports);
        MsgUtil.addEventListener(EventsDefine.JOYSTICK_MOVE, onJoystickMove);
        MsgUtil.addEventListener(EventsDefine.JOYSTICK_STOP_MOVE, onJoystickStop);
    }

    /// <summary>When he was last stopped, in real seconds: the stick waits a moment then.</summary>
    public double StoppedAt { get; set; } = -1;

    public void Dispose()
    {
        MsgUtil.removeEventListener(EventsDefine.JOYSTICK_MOVE, onJoystickMove);
        MsgUtil.removeEventListener(EventsDefine.JOYSTICK_STOP_MOVE, onJoystickStop);
    }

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
        if (StoppedAt >= 0 && now - StoppedAt < AfterStopSeconds)
        {
            _role.ac.disableActionState(AnConst.STATE_JOY_MOVE);
            return;
        }
        if (_role.anData?.getBuffCanDo(AnConst.CAN_MOVE) != true)
            return;
        HookControl.getInstance().resetControlTime(CommonConfig.getTempHookTime());
        if (now - Hero.Arrived < AfterSceneSeconds || Session.IsMapLoading
            || (_role.stopMoveTime != 0 && now - _role.stopMoveTime < AfterScriptStopSeconds))
        {
            return;
        }
        if (_reports.Goal is { } goal && Vector3.Distance(_role.currentPoint, goal) > ReportedAhead)
        {
            _role.clearAction(false);
            // The stick goes on with the next event, or ends before it.
            _lastPush = stick;
            _role.stopMove(true, false, false);
            return;
        }
        MsgUtil.callFunc(EventsDefine.PLAYER_JOY_RUN);
        if (!_role.ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        if (_role.ac.getCanDoAction(AnConst.CAN_NORMAL_MOVE_SPEED))
            Steer(stick, MathF.Min(seconds, RolePlayer.SEND_PATH_LEN));
        else
            TurnBy(stick);
    }

    private void Steer(Vector2 stick, float seconds)
    {
        _lastPush = stick;
        _role.DropOrders();

        var way = Vector2.Normalize(stick) * (float)_role.anData!.actSpeed * seconds;
        var target = _role.currentPoint + new Vector3(way.X, 0, way.Y);
        _role.direction = MathUtil.getDirectionByXY(_role.currentPoint.X, _role.currentPoint.Z, target.X, target.Z);
        _role.tailShowSetActive(true);
        if (_role.isFlighting())
        {
            _role.ShiftFlight(target - _role.currentPoint);
            _role.setPosPoint(target.X, target.Y, target.Z, true);
            return;
        }
        var ground = GroundAt(target) ?? SlideAlongWall(way);
        if (_role.ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
            _role.Act(AnConst.WALK);
        // Straight against a wall it stays where it is, and the server has to know.
        var place = ground == null ? _role.currentPoint
            : WorldMapUtil.checkCrossWall(_role.currentPoint, ground.setpos, true) is { cWall: true } wall ? _role.Before(wall)
            : ground.setpos;
        _role.setPosPoint(place.X, place.Y, place.Z, true);
        if (!_role.ac.getCanDoAction(AnConst.CAN_JOY_MOVE) || Session.IsActingLeap)
            return;
        _role.ac.Begin(AnConst.STATE_JOY_MOVE, Open.Fight | Open.Rush | Open.Jump | Open.Action | Open.Stick | Open.Speed);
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
        return GroundAt(_role.currentPoint + aside);
    }

    private static CrossPlaneData? GroundAt(Vector3 place) => Scene3DControl.getInstance().getCellByPos(place, MapRayHeight, -1);

    private void ReportAhead(Vector2 stick, Vector3 place)
    {
        if (_reports.IsTime(_role.JOY_SEND_PATH_LEN))
            WalkReports.Tell(new BlockPlayerMove { pointArr = [PlaceAhead(stick) is { } ahead ? WorldMapUtil.BeforeWalls(place, ahead) : place] });
    }

    /// <summary>Where the stick will have led until the next report; null when it leaves the ground.</summary>
    private Vector3? PlaceAhead(Vector2 stick)
    {
        var step = Vector2.Normalize(stick) * (float)_role.anData!.actSpeed * AheadStepSeconds;
        var place = _role.currentPoint;
        for (var seconds = 0f; seconds < _role.JOY_SEND_PATH_LEN; seconds += AheadStepSeconds)
        {
            if (GroundAt(place + new Vector3(step.X, 0, step.Y)) is not { } ground)
                return null;
            place = ground.setpos;
        }
        return place;
    }

    /// <summary>While a skill holds the role, the stick only turns it.</summary>
    private void TurnBy(Vector2 stick)
    {
        var aim = MathUtil.getDirectionByPoint(_role.currentPoint, _role.currentPoint + (new Vector3(stick.X, 0, stick.Y) * AimDistance));
        if (aim != _role.direction)
            _role.direction = Smooth.Turn(_role.direction, aim, CommonConfig.getSkillTurnSpeed());
        var now = Clock.Real;
        if (now - _turnTime <= TurnReportSeconds)
            return;
        _turnTime = now;
        MsgUtil.callFunc("PLAYER_CHANGE_ROT", _role.direction);
    }

    private void onJoystickStop(object? payload)
    {
        _role.ac.disableActionState(AnConst.STATE_JOY_MOVE);
        if (!_role.ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        if (_lastPush != Vector2.Zero)
        {
            if (_role.ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
                _role.Act(AnConst.STAND);
            _role.sendCurPointToServer(_role.currentPoint, true);
            RolePlayer.StopMoveSounds();
            Scripts.Call("c_clearExcutingTaskId");
        }
        _role.tailShowSetActive(false);
        _lastPush = Vector2.Zero;
    }
}
