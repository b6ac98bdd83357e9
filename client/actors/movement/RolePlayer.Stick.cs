/*
 * Turns stick events into movement of the role. onJoystickMove unpacks an event and runs it
 * through a chain of refusals; then Steer moves the role if normal move speed is allowed,
 * otherwise TurnBy only turns it. Steer looks for ground at the target, falls back to a slide
 * along the walls, places the role and lets ReportAhead send a predicted point once per interval.
 * onJoystickStop ends the activity and uses _lastStick, which Steer sets, to tell whether there is
 * a walk to close.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The stick moves the role a step in each frame, along walls where it meets them. The server hears where the role will be a moment
/// later.
/// </summary>
public sealed partial class RolePlayer
{
    private const float LookAheadSeconds = 0.05f;
    private const float AfterSceneSeconds = 1;
    private const float AfterStopSeconds = 1;
    private const float AfterScriptStopSeconds = 2;
    private const float ReportedAhead = 10;
    private const float TurnReportSeconds = 0.05f;
    private const float AimDistance = 20;

    // From a little beside the role, where it may just have left the mesh.
    private const float StartProbe = 2.12f;

    // Right on a side one may be on neither ground.
    private const float AwayFromWall = 0.1f;

    // Half the root of 2: turns by 45 degrees.
    private const float Diagonal = 0.70710677f;

    /// <summary>
    /// The four corners lie about 3 units away (2.12 times the root of 2); the role's own place is
    /// tried last.
    /// </summary>
    private static readonly Vector3[] StartProbes =
        [new(StartProbe, 0, StartProbe), new(StartProbe, 0, -StartProbe), new(-StartProbe, 0, StartProbe), new(-StartProbe, 0, -StartProbe), Vector3.Zero];

    private readonly List<Line2D> _walls = [];
    private Vector2 _lastStick;
    private float lastJoyRotTime;

    private void onJoystickMove(object? payload)
    {
        // A payload of another type becomes a zero stick and is dropped below, which also keeps
        // Normalize from dividing by zero later.
        var (stick, seconds) = payload switch
        {
            JoystickData data => (new Vector2(data.pos.X, data.pos.Y), data.deltaTime),
            LuaTable table => (table.Get<Vector2>("pos"), UtilObject.ToFloat(table["deltaTime"])),
            _ => default,
        };
        if (stick == Vector2.Zero || GlobalVar.isActing)
            return;
        var now = (float)Clock.Real;
        // A negative stop time switches this pause off. Within it the stick activity is ended too,
        // not just the event ignored.
        if (_lastStopTime >= 0 && now - _lastStopTime < AfterStopSeconds)
        {
            ac.disableActionState(AnConst.STATE_JOY_MOVE);
            return;
        }
        if (anData?.getBuffCanDo(AnConst.CAN_MOVE) != true)
            return;
        HookControl.getInstance().resetControlTime(CommonConfig.getTempHookTime());
        if (now - PlayerData.getInstance().changeSceneTime < AfterSceneSeconds || GlobalVar.isMapLoading
            || (stopMoveTime != 0 && now - stopMoveTime < AfterScriptStopSeconds))
        {
            return;
        }
        if (_lastSendPoints.Count > 0 && Vector3.Distance(currentPoint, _lastSendPoints[^1]) > ReportedAhead)
        {
            clearAction(false);
            // The stick goes on with the next event.
            stopMove(true, false, false);
            return;
        }
        MsgUtil.callFunc("PLAYER_JOY_RUN");
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        // The cap on the seconds keeps one long frame from becoming one long step.
        if (ac.getCanDoAction(AnConst.CAN_NORMAL_MOVE_SPEED))
            Steer(stick, MathF.Min(seconds, SEND_PATH_LEN));
        else
            TurnBy(stick);
    }

    private void Steer(Vector2 stick, float seconds)
    {
        _lastStick = stick;
        disableMoveState(false);
        walkingPath = [];
        // With the list empty, the distance check in onJoystickMove is skipped until points are
        // added again.
        _lastSendPoints.Clear();

        // Only the stick's direction counts, not how far it is pushed: stick (3, 4) at speed 100
        // for 0.02 s gives (1.2, 1.6), a step of 2. The stick's Y becomes the map's Z.
        var way = Vector2.Normalize(stick) * (float)anData!.actSpeed * seconds;
        var target = currentPoint + new Vector3(way.X, 0, way.Y);
        direction = MathUtil.getDirectionByXY(currentPoint.X, currentPoint.Z, target.X, target.Z);
        tailShowSetActive(true);
        if (isFlighting())
        {
            // The shift must be taken before setPosPoint changes currentPoint. In flight neither
            // ground nor walls are checked, and no point is reported ahead.
            ShiftFlight(target - currentPoint);
            setPosPoint(target.X, target.Y, target.Z, true);
            return;
        }
        var scene = Scene3DControl.getInstance();
        var ground = scene.getCellByPos(target, MapRayHeight, AnyArea) ?? SlideAlongWall(stick, way.Length(), target);
        // This comes before the ground check, so a role that is stuck at a wall still turns and
        // plays its walk.
        if (ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
            Act(AnConst.WALK);
        if (ground == null)
            return;
        // Ground at the far end does not mean that the way there is open, so the line between is
        // tested for a wall too.
        var place = WorldMapUtil.checkCrossWall(currentPoint, ground.setpos, true) is { cWall: true } wall ? Before(wall) : ground.setpos;
        setPosPoint(place.X, place.Y, place.Z, true);
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE) || GlobalVar.isJumpActing)
            return;
        ac.Begin(AnConst.STATE_JOY_MOVE, Open.Fight | Open.Rush | Open.Jump | Open.Action | Open.Stick | Open.Speed);
        ReportAhead(stick, place);
    }

    /// <summary>The ground beside the wall that the step has met, or null.</summary>
    private CrossPlaneData? SlideAlongWall(Vector2 stick, float length, Vector3 target)
    {
        var scene = Scene3DControl.getInstance();
        if (StartOfSlide(stick) is not { } start)
            return null;
        // The search begins a little behind the role.
        length += GroundDistance(start.setpos, currentPoint);
        _walls.Clear();
        // Three rays, straight on and 45 degrees to either side, so that both walls of a corner
        // are found: stick (1, 0) also looks along (0.71, 0.71) and (0.71, -0.71).
        AddWall(new Vector3(stick.X, 0, stick.Y));
        AddWall(new Vector3((stick.X - stick.Y) * Diagonal, 0, (stick.X + stick.Y) * Diagonal));
        AddWall(new Vector3((stick.X + stick.Y) * Diagonal, 0, (stick.Y - stick.X) * Diagonal));
        foreach (var wall in _walls)
        {
            var normal = MathUtil.getLineNormal(wall.pointA, wall.pointB);
            // How far the target lies past the wall, along its normal. With 3 it is pulled back by
            // 3.1, and the part of the step along the wall remains. The next wall is measured from
            // the corrected target.
            var beyond = (normal.X * (target.X - wall.pointA.X)) + (normal.Z * (target.Z - wall.pointA.Z));
            if (beyond > 0)
                target -= normal * (beyond + AwayFromWall);
        }
        return scene.getCellByPos(target, MapRayHeight, AnyArea);

        void AddWall(Vector3 way)
        {
            if (scene.rayCrossLastLine(start.setpos, start.cell, way, length) is { } line && !_walls.Exists(line.isSameLine))
                _walls.Add(line);
        }
    }

    private CrossPlaneData? StartOfSlide(Vector2 stick)
    {
        var scene = Scene3DControl.getInstance();
        // The stick is not normalized here, so a full push of length 1 looks 2 units behind and a
        // lighter one less.
        if (scene.getCellByPos(currentPoint - new Vector3(2 * stick.X, 0, 2 * stick.Y), MapRayHeight, AnyArea) is { } behind)
            return behind;
        foreach (var probe in StartProbes)
        {
            if (scene.getCellByPos(currentPoint + probe, MapRayHeight, AnyArea) is { } ground)
                return ground;
        }
        return null;
    }

    private void ReportAhead(Vector2 stick, Vector3 place)
    {
        var now = (float)Clock.Real;
        if (now - _lastSendPathTime < JOY_SEND_PATH_LEN)
            return;
        _lastSendPathTime = now;
        // If the prediction leaves the ground, the place just reached is sent instead.
        MsgUtil.callFunc("PLAYER_MOVE", new BlockPlayerMove { pointArr = [PlaceAhead(stick) ?? place] });
    }

    /// <summary>Where the stick will have led until the next report; null when it leaves the ground.</summary>
    private Vector3? PlaceAhead(Vector2 stick)
    {
        var step = Vector2.Normalize(stick) * (float)anData!.actSpeed * LookAheadSeconds;
        var place = currentPoint;
        // Each step starts from the ground found by the last one, so the height follows the
        // terrain. One miss discards the whole prediction.
        for (var seconds = 0f; seconds < JOY_SEND_PATH_LEN; seconds += LookAheadSeconds)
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
        // Turns by at most one step per event and never past the aim: from 10 to 40 with a step of
        // 12 it goes 22, 34, 40.
        if (way != 0)
            direction = MathF.Abs(way) < step ? aim : direction + (MathF.Sign(way) * step);
        var now = (float)Clock.Real;
        if (now - lastJoyRotTime <= TurnReportSeconds)
            return;
        lastJoyRotTime = now;
        MsgUtil.callFunc("PLAYER_CHANGE_ROT", direction);
    }

    private void onJoystickStop(object? payload)
    {
        ac.disableActionState(AnConst.STATE_JOY_MOVE);
        // Returning here keeps _lastStick, so a later stop that is allowed still sends the
        // position.
        if (!ac.getCanDoAction(AnConst.CAN_JOY_MOVE))
            return;
        // Zero when Steer has not run since the last completed stop; then there is no walk to end
        // and no position to send.
        if (_lastStick != Vector2.Zero)
        {
            if (ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
                Act(AnConst.STAND);
            sendCurPointToServer(currentPoint, true);
            StopMoveSounds();
            LuaManager.getInstance().CallGlobal("c_clearExcutingTaskId");
        }
        tailShowSetActive(false);
        _lastStick = Vector2.Zero;
    }
}
