using System.Numerics;

namespace Engine;

/// <summary>
/// Finds the object under each finger and tells it, and whoever set a hook here, what happens. What is drawn on top is hit; the
/// object that took the press also gets the release.
/// </summary>
[Scripted]
public static partial class UiEvents
{
    private const float ClickDistancePixels = 12;
    private const float DoubleClickSeconds = 0.35f;
    private const float Reach = 1000;

    private static readonly Dictionary<int, Finger> Fingers = [];
    private static readonly List<RayHit> Hits = [];
    private static SceneObject? _hovered;
    private static SceneObject? _selected;
    private static SceneObject? _lastClicked;
    private static double _lastClickTime;
    private static Vector2 _lastPointer;
    private static (int Width, int Height) _screen;

    private sealed class Finger
    {
        public SceneObject? Pressed;
        public Vector2 Start;
        public Vector2 Last;
        public bool Dragging;
        public SceneObject? Over;
    }

    // ---- one hook for each kind of event, for all objects

    public static Action<SceneObject>? Clicked { get; set; }
    public static Action<SceneObject>? DoubleClicked { get; set; }
    public static Action<SceneObject, bool>? Hovered { get; set; }
    public static Action<SceneObject, bool>? Pressed { get; set; }
    public static Action<SceneObject, bool>? SelectionChanged { get; set; }
    public static Action<SceneObject, float>? Scrolled { get; set; }
    public static Action<SceneObject>? DragStarted { get; set; }
    public static Action<SceneObject, Vector2>? Dragged { get; set; }
    public static Action<SceneObject, SceneObject>? DraggedOver { get; set; }
    public static Action<SceneObject, SceneObject>? DraggedOut { get; set; }
    public static Action<SceneObject>? DragEnded { get; set; }
    public static Action<SceneObject, SceneObject>? Dropped { get; set; }
    public static Action<Vector2>? PointerMoved { get; set; }
    public static Action? ScreenResized { get; set; }

    // ---- what happened last

    public static RayHit? LastHit { get; private set; }

    public static Vector3 LastWorldPosition { get; private set; }

    public static int CurrentFinger { get; private set; }

    /// <summary>Gets the events of a pointer that hits nothing.</summary>
    public static SceneObject? FallThrough { get; set; }

    public static SceneObject? Selected
    {
        get => _selected.Exists() ? _selected : null;
        set
        {
            if (_selected == value)
                return;
            var before = Selected;
            _selected = value;
            Tell(SelectionChanged, before, false);
            Tell(SelectionChanged, value, true);
        }
    }

    /// <summary>The object that a press at these pixels would reach.</summary>
    public static SceneObject? ObjectAt(Vector2 point)
    {
        LastHit = null;
        if (Gui.Takes(point))
            return null;
        if (UiRoot.Camera is not { IsOn: true } camera)
            return FallThrough;
        Physics.RaycastAll(camera.ScreenRay(point), Reach, camera.CullingMask, Hits);
        var best = (Panel: int.MinValue, Queue: 0, Widget: int.MinValue, Distance: float.MinValue);
        foreach (var hit in Hits)
        {
            var widget = hit.Object.Get<UiWidget>();
            var panel = widget?.Panel ?? hit.Object.GetInParents<UiPanel>();
            if ((panel != null && !panel.Shows(hit.Point)) || !IsMeant(widget, hit.Point))
                continue;
            var rank = (panel?.Depth ?? int.MinValue + 1, panel?.FirstQueueInUse ?? 0, widget?.Order ?? LowestBelow(hit.Object), -hit.Distance);
            if (rank.CompareTo(best) <= 0)
                continue;
            best = rank;
            LastHit = hit;
            LastWorldPosition = hit.Point;
        }
        return LastHit?.Object ?? FallThrough;
    }

    private static bool IsMeant(UiWidget? widget, Vector3 point)
    {
        if (widget?.HitTest is not { } test)
            return true;
        try
        {
            return test(point);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"the hit test of {widget}");
            return false;
        }
    }

    /// <summary>A click area without a widget lies just under the widgets that it holds, or under all others.</summary>
    private static int LowestBelow(SceneObject thing)
    {
        var lowest = int.MaxValue;
        foreach (var child in thing.Children)
        {
            if (child.ActiveInWorld && (child.Get<UiWidget>()?.Order ?? LowestBelow(child)) is >= 0 and var order)
                lowest = Math.Min(lowest, order);
        }
        return lowest == int.MaxValue ? -1 : lowest;
    }

    internal static void Frame()
    {
        if (_screen != (Screen.Width, Screen.Height))
        {
            if (_screen.Width != 0)
                ScreenResized?.Invoke();
            _screen = (Screen.Width, Screen.Height);
        }
        if (Input.MousePosition != _lastPointer)
        {
            PointerMoved?.Invoke(Input.MousePosition - _lastPointer);
            _lastPointer = Input.MousePosition;
            Hover(ObjectAt(_lastPointer));
        }
        var touches = Math.Min(Input.Touches.Count, TouchCountSource?.Invoke() is >= 0 and var wanted ? wanted : int.MaxValue);
        for (var i = 0; i < touches; i++)
            Handle(Input.Touches[i]);
        FrameOfMouse();
        FrameOfKeys();
    }

    private static void Hover(SceneObject? over)
    {
        if (over == _hovered)
            return;
        var before = _hovered;
        _hovered = over;
        _hoverStart = Clock.Real;
        Tell(Hovered, before, false);
        Tell(Hovered, over, true);
    }

    private static void Handle(Touch touch)
    {
        CurrentFinger = touch.Finger;
        if (!Fingers.TryGetValue(touch.Finger, out var finger))
            Fingers[touch.Finger] = finger = new Finger();
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                finger.Pressed = ObjectAt(touch.Position);
                finger.Start = finger.Last = touch.Position;
                finger.Dragging = false;
                Selected = finger.Pressed;
                TellPress(finger.Pressed, true);
                break;
            case TouchPhase.Moved:
                Move(finger, touch.Position);
                break;
            case TouchPhase.Ended:
            case TouchPhase.Cancelled:
                Move(finger, touch.Position);
                End(finger, touch);
                break;
        }
    }

    private static void Move(Finger finger, Vector2 point)
    {
        if (!finger.Pressed.Exists() || point == finger.Last)
            return;
        if (!finger.Dragging && Vector2.Distance(point, finger.Start) > ClickDistancePixels)
        {
            finger.Dragging = true;
            Tell(DragStarted, finger.Pressed);
        }
        if (finger.Dragging)
        {
            var moved = point - finger.Last;
            Tell(finger.Pressed.Get<UiListener>() is { IsOn: true } listener ? listener.Drag : null, finger.Pressed, moved);
            Tell(Dragged, finger.Pressed, moved);
            var over = ObjectAt(point);
            if (over != finger.Over)
            {
                Tell(DraggedOut, finger.Over, finger.Pressed);
                finger.Over = over;
                Tell(DraggedOver, over, finger.Pressed);
            }
        }
        finger.Last = point;
    }

    private static void End(Finger finger, Touch touch)
    {
        var pressed = finger.Pressed;
        finger.Pressed = null;
        if (!pressed.Exists())
            return;
        TellPress(pressed, false);
        var released = touch.Phase == TouchPhase.Ended ? ObjectAt(touch.Position) : null;
        if (finger.Dragging)
        {
            Tell(DragEnded, pressed);
            if (released != pressed)
                Tell(Dropped, released, pressed);
        }
        if (released == pressed && (!finger.Dragging || pressed.Get<UiListener>()?.Drag == null) && pressed.Exists())
            Click(pressed);
    }

    private static void Click(SceneObject thing)
    {
        Tell(thing.Get<UiListener>() is { IsOn: true } listener ? listener.Click : null, thing);
        Tell(Clicked, thing);
        if (thing == _lastClicked && Clock.Real - _lastClickTime < DoubleClickSeconds)
            Tell(DoubleClicked, thing);
        (_lastClicked, _lastClickTime) = (thing, Clock.Real);
    }

    private static void TellPress(SceneObject? thing, bool down)
    {
        if (!thing.Exists())
            return;
        if (thing.Get<UiListener>() is { IsOn: true } listener)
            Tell(listener.Press, thing, down);
        Tell(Pressed, thing, down);
    }

    private static void Tell(Action<SceneObject>? hook, SceneObject? thing)
    {
        if (hook != null)
            Tell((Action<SceneObject, bool>)((who, _) => hook(who)), thing, true);
    }

    private static void Tell<T>(Action<SceneObject, T>? hook, SceneObject? thing, T value)
    {
        if (hook == null || !thing.Exists())
            return;
        try
        {
            hook(thing, value);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"a listener of {thing}");
        }
    }
}
