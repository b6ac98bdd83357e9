using System.Numerics;
using Engine;

namespace Client;

/// <summary>Where the stick points, as x and z on the ground, and the seconds since it last said so.</summary>
public readonly record struct JoystickData(Vector3 pos, float deltaTime);

/// <summary>
/// The stick on the screen: it stands where the finger comes down and tells which way it is pushed, as the camera sees it. The scripts
/// make it and tell it of the finger.
/// </summary>
[Scripted]
public sealed class Joystick : DisplayObject
{
    private const string Atlas = "iconantlas2";
    private const int NoFinger = -1;
    private const int AreaSize = 185;

    // Too faint to see, but it takes touches.
    private const float Unseen = 0.01f;

    // In the units of widgets: beyond the radius the knob is held at the edge, a little nearer.
    private const float radius = 100;
    private const float halfTouchArea = 95;

    private AtlasImage gui = null!;
    private AtlasImage bg = null!;

    // A finger holds the stick.
    private bool _shouldLatchFinger;

    // Where the finger came down, and where it was last.
    private Vector2? _base;
    private Vector2 _finger;

    /// <summary>The one that holds the stick; -1 for none.</summary>
    internal static int Finger { get; set; } = NoFinger;

    /// <summary>A press beside the windows has become a drag, whose end the scripts have yet to hear of.</summary>
    internal static bool IsDragged { get; set; }

    public Joystick(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "Joystick";
        gui = Picture("joystick_touch", 3);
        bg = Picture("joystick_still", 2);
        var area = Picture("black_bg", 0);
        area.SetDimensions(AreaSize, AreaSize);
        area.alpha = Unseen;
        MsgUtil.addEventListener(EventsDefine.SCENE_CHANGE, onSceneChange);
    }

    private AtlasImage Picture(string sprite, int depth)
    {
        var picture = UICreate.createUIAtlasImage(content, Atlas, sprite, 0, 0, 0, 0);
        picture.setDepth(depth);
        return picture;
    }

    public override void dispose()
    {
        MsgUtil.removeEventListener(EventsDefine.SCENE_CHANGE, onSceneChange);
        if (_shouldLatchFinger)
            LetGo();
        base.dispose();
    }

    private void onSceneChange(object? o)
    {
        if (content.Exists())
            onMouseUp(null);
        else
            dispose();
    }

    public void onMouseUp(SceneObject? go)
    {
        Place(Vector2.Zero, Vector2.Zero);
        LetGo();
    }

    /// <summary>A finger takes hold of the stick; -1 for none.</summary>
    public void onJoystickDown(int fingerId)
    {
        if (_shouldLatchFinger)
            return;
        Joystick.Finger = fingerId;
        if (fingerId == NoFinger)
        {
            IsDragged = false;
            MsgUtil.callFunc("MAP_CLICK", false);
            return;
        }
        _shouldLatchFinger = true;
        _base = null;
        _finger = Input.MousePosition;
        FrameTimerManager.getInstance().add("Joystick", FrameTimerManager.EveryStep, onUpdate, -1);
        MsgUtil.callFunc("JOYSTICK_CLICK");
    }

    private void LetGo()
    {
        _shouldLatchFinger = false;
        Joystick.Finger = NoFinger;
        FrameTimerManager.getInstance().removeCallback(onUpdate);
        MsgUtil.callFunc(EventsDefine.JOYSTICK_STOP_MOVE);
    }

    private void onUpdate(float deltaTime)
    {
        // Its window may have gone with all that was in it.
        if (!content.Exists())
        {
            LetGo();
            return;
        }
        if (UiRoot.Camera is not { } camera)
            return;
        _finger = FingerPoint();
        var local = content.ToLocal(camera.ScreenToWorld(new Vector3(_finger, 0)));
        var point = new Vector2(local.X, local.Y);
        if (_base is not { } middle)
        {
            _base = point;
            Place(point, point);
            return;
        }
        var push = Knob(point - middle);
        Place(middle, middle + push);
        if (push != Vector2.Zero)
            MsgUtil.callFunc(EventsDefine.JOYSTICK_MOVE, new JoystickData(OnGround(push / halfTouchArea, CameraYaw), deltaTime));
    }

    private void Place(Vector2 middle, Vector2 knob)
    {
        // When its window has gone, the pictures have other owners.
        if (!content.Exists())
            return;
        bg.setLocation(middle.X, middle.Y);
        gui.setLocation(knob.X, knob.Y);
    }

    /// <summary>Of several fingers, the one that holds the stick; while that is missing, where it was last.</summary>
    private Vector2 FingerPoint()
    {
        if (Input.Touches.Count < 2)
            return Input.Touches.Count == 1 ? Input.Touches[0].Position : Input.MousePosition;
        foreach (var touch in Input.Touches)
        {
            if (touch.Finger == Joystick.Finger)
                return touch.Position;
        }
        return _finger;
    }

    private static float CameraYaw => CameraControl.Instance.getMainCamera()?.Object.Euler.Y ?? 0;

    /// <summary>Where the knob stands for a finger, both from the middle.</summary>
    private static Vector2 Knob(Vector2 finger) => finger.Length() <= radius ? finger : Vector2.Normalize(finger) * halfTouchArea;

    /// <summary>Up is away from the camera.</summary>
    private static Vector3 OnGround(Vector2 push, float cameraYaw)
    {
        var (sin, cos) = MathF.SinCos(cameraYaw * MathF.PI / 180);
        return new Vector3((push.X * cos) + (push.Y * sin), (push.Y * cos) - (push.X * sin), 0);
    }
}
