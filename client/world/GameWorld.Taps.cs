/*
 * Turns presses on the map layer into walking, measuring or a joystick drag. onClick receives both
 * the press and the release. Press remembers the place in lastmousPos and starts frameMousePos,
 * which declares a drag once the finger has gone too far. Release stops that watch, ends a drag
 * whose finger is gone and, if the finger is still near lastmousPos, sends the role to the ground
 * or to the nearest place below a tapped wall. While checkDis is set, presses go to the distance
 * tool instead.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Presses on whatever no window covers: a tap sends the role there, a drag is the scripts' joystick.</summary>
public sealed partial class GameWorld
{
    private const float RayLength = 10_000;
    private const float ShortestPauseSeconds = 0.2f;
    private const float TapPixels = 5;
    private const float HookPauseSeconds = 4;

    // The way that is worth going when the tap was on a wall, squared, in map units.
    private const float ShortestWay = 100;

    /// <summary>
    /// With -1 even a press at clock time 0 passes, since 0 - (-1) is longer than the shortest
    /// pause.
    /// </summary>
    private double lastClickTime = -1;
    private bool checkDis;
    private Vector2 lastmousPos;
    private int _finger;

    public void initClickLayer()
    {
        var layer = ContainerUtil.getConainer("mapClick")!;
        var area = layer.GetOrAdd<BoxCollider>();
        // Wide enough for any window of a desktop, not only for a phone's.
        (area.Trigger, area.Center, area.Size) = (true, Vector3.Zero, new Vector3(6000, 3000, 0));
        WorldView.TapArea = area;
        UiEvents.Clicked = onUICameraClick;
        UiListener.On(layer).Press = onClick;
    }

    public void onUICameraClick(SceneObject go) => MsgUtil.callFunc("UICAMERA_CLICK");

    public void onClick(SceneObject go, bool state)
    {
        if (Session.IsActingLeap)
            return;
        // Has to be set before TouchPosition is read, which searches the touches for this finger.
        _finger = UiEvents.CurrentFinger;
        var place = TouchPosition;
        var ground = Vector3.Zero;
        var hitsGround = Utils.GetGroundByScreenPoint(new Vector3(place, 0), ref ground, RayLength, LayerDefine.TERRAIN_LAYER);
        if (!state)
        {
            // The release is handled before acting and measuring are asked about, so a watch or
            // drag begun earlier still ends.
            Release(place, hitsGround ? ground : null);
        }
        else if (Session.IsActing)
        {
            return;
        }
        else if (checkDis)
        {
            if (hitsGround)
                CalDistanceMananger.getInstance().setPos(Utils.GetGround(ground, 0.03f, RayLength));
        }
        else
        {
            Press(place);
        }
    }

    private void Press(Vector2 place)
    {
        var now = Clock.Game;
        // A press too soon after the last accepted one is dropped whole: it renews neither
        // lastClickTime nor lastmousPos.
        if (now - lastClickTime < ShortestPauseSeconds)
            return;
        lastClickTime = now;
        if (RolePlayer.Own is not { } role)
            return;
        // Anything but the own role is offered to the scripts first. If they take it, no watch
        // starts and lastmousPos keeps its earlier place.
        if (Things.At(place) is { } thing && thing != role && IsTakenByScripts(thing))
            return;
        if (GameWorld.WalksOnTap)
            HookControl.getInstance().resetControlTime(HookPauseSeconds);
        lastmousPos = place;
        // Taking the old watch out first keeps a second press without a release between from
        // adding another.
        FrameTimerManager.getInstance().removeCallback(frameMousePos);
        FrameTimerManager.getInstance().add("frameMouse", FrameTimerManager.EveryStep, frameMousePos, -1);
    }

    private void Release(Vector2 place, Vector3? ground)
    {
        FrameTimerManager.getInstance().removeCallback(frameMousePos);
        if (Joystick.IsDragged && isCanceledJoystick())
        {
            Joystick.IsDragged = false;
            MsgUtil.callFunc("MAP_CLICK", false);
        }
        // At exactly 5 pixels a press is neither: the watch wants more than 5 for a drag, this
        // line less than 5 for a tap.
        if (!GameWorld.WalksOnTap || Vector2.Distance(place, lastmousPos) >= TapPixels || RolePlayer.Own is not { } role)
            return;
        // A null ground makes the product null too, so marker and target are both filled from the
        // wall below.
        var marker = ground * Direction2D.MAP_RATE_MUL;
        var target = marker;
        if (ground == null)
        {
            // Up a wall: to where one can stand nearest to it.
            var wall = Vector3.Zero;
            if (!Utils.GetGroundByScreenPoint(new Vector3(place, 0), ref wall, RayLength, LayerDefine.WALL_LAYER))
                return;
            marker = wall * Direction2D.MAP_RATE_MUL;
            // The mark goes on the wall where the player tapped, while the role walks to the
            // reachable place.
            target = NearestTo(marker.Value, role.currentPoint);
        }
        // A zero vector from moveTo counts as no walk, and then no mark is set.
        if (target == null || role.moveTo(target.Value, null) == Vector3.Zero)
            return;
        MapThings.MarkTap(marker!.Value.X, marker.Value.Y, marker.Value.Z);
    }

    /// <summary>
    /// Finds the cell around the role and asks for the place closest to the point within that
    /// cell's area. Null means there is no cell, no such place, or one too near to be worth a walk.
    /// </summary>
    private static Vector3? NearestTo(Vector3 point, Vector3 from)
    {
        var scene = Scene3DControl.getInstance();
        if (scene.getRoundCellByPos(from, 500, -1)?.cell is not { } cell || scene.findClosestPos(from, point, cell.areaId) is not { } found)
            return null;
        // Both sides are squared: 100 stands for 10 map units, so a place 9 away gives 81 and is
        // refused.
        return Vector3.DistanceSquared(found.foundPos, from) < ShortestWay ? null : found.foundPos;
    }

    /// <summary>Watches a press: once the finger has moved, it is no tap any more.</summary>
    public void frameMousePos(float deltaTime)
    {
        if (Vector2.Distance(TouchPosition, lastmousPos) <= TapPixels)
            return;
        FrameTimerManager.getInstance().removeCallback(frameMousePos);
        Joystick.IsDragged = true;
        MsgUtil.callFunc("MAP_CLICK", true);
    }

    /// <summary>The joystick's finger has left the screen.</summary>
    public bool isCanceledJoystick()
    {
        // With no finger on the joystick there is nothing to wait for, so it counts as released.
        if (Joystick.Finger == -1)
            return true;
        foreach (var touch in Input.Touches)
        {
            // The three phases form one pattern, so the finger must match in each case. A touch in
            // another phase counts as gone.
            if (touch.Finger == Joystick.Finger && touch.Phase is TouchPhase.Began or TouchPhase.Moved or TouchPhase.Stationary)
                return false;
        }
        return true;
    }

    public void canceledJoystick() => Joystick.IsDragged = false;

    /// <summary>
    /// Asks the script function whether it has dealt with the thing. Without that function, taken
    /// stays false and the press goes on as usual.
    /// </summary>
    private static bool IsTakenByScripts(ThingPlayer thing)
    {
        var taken = false;
        using var function = Scripts.Function("c_thingClick");
        Guard.Call(() => taken = function?.Call<bool>(thing) == true, "c_thingClick");
        return taken;
    }

    private Vector2 TouchPosition
    {
        get
        {
            foreach (var touch in Input.Touches)
            {
                if (touch.Finger == _finger)
                    return touch.Position;
            }
            // Reached with a mouse, or when the finger is no longer among the touches.
            return Input.MousePosition;
        }
    }
}
