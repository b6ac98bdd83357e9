/*
 * Turns the frame's pointer, touches and keys into events for the hooks here and for the listener
 * on the object concerned. `Frame` runs its steps in order: the mouse step uses the hovered object
 * that the pointer step found, and the keys go to the selection that a touch has just made.
 * `ObjectAt` casts a ray and ranks the hits, and a `Finger` keeps what a touch began on until its
 * release. Events about objects go through `Tell`, which skips objects that are gone.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Finds the object under each finger and tells it, and whoever set a hook here, what happens. What is drawn on top is hit; the
/// object that took the press also gets the release.
/// </summary>
[Scripted]
public static partial class UiEvents
{
    /// <summary>
    /// Farther than this from the press, a movement becomes a drag: 8 right and 9 up is 12.04 and
    /// starts one, 8 and 8 is 11.3 and does not.
    /// </summary>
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
        public UiScroll? Scroll;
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
            // Read through the getter, so an object that is gone counts as none. The field changes
            // before the hooks run, and a hook that asks for the selection gets the new one.
            var before = Selected;
            _selected = value;
            Tell(SelectionChanged, before, false);
            Tell(SelectionChanged, value, true);
        }
    }

    /// <summary>What the finger went down on, until it is up.</summary>
    internal static SceneObject? PressedBy(int finger) => Fingers.GetValueOrDefault(finger)?.Pressed;

    /// <summary>The object that a press at these pixels would reach.</summary>
    public static SceneObject? ObjectAt(Vector2 point)
    {
        LastHit = null;
        if (Gui.Takes(point))
            return null;
        if (UiRoot.Camera is not { IsOn: true } camera)
            return FallThrough;
        Physics.RaycastAll(camera.ScreenRay(point), Reach, camera.CullingMask, Hits);
        // Lower than the place of any hit. One without a panel gets `int.MinValue + 1`, which
        // beats this start but loses to ordinary panel depths.
        var best = (Panel: int.MinValue, Queue: 0, Nearness: 0f, Rank: 0, Widget: 0);
        foreach (var hit in Hits)
        {
            var own = hit.Object.Get<UiWidget>();
            var widget = own ?? LowestBelow(hit.Object);
            var panel = widget?.Panel ?? hit.Object.GetInParents<UiPanel>();
            if ((panel != null && !panel.Shows(hit.Point)) || !IsMeant(own, hit.Point))
                continue;
            // All widgets of a panel get the panel's own distance along the view, so where the ray
            // meets them doesn't reorder them.
            var distance = panel == null ? hit.Distance : Vector3.Dot(panel.Object.Position - camera.Object.Position, camera.Object.Forward);
            // Compared from left to right, the greater wins: panel depth 2 beats depth 1 whatever
            // the rest, and at equal depth and queue a distance of 5 beats 8, since -5 is greater
            // than -8. Rank and order decide only after that.
            var place = (panel?.Depth ?? int.MinValue + 1, widget?.DrawCall?.RenderQueue ?? 0, -distance, panel?.Rank ?? 0, widget?.Order ?? -1);
            if (place.CompareTo(best) <= 0)
                continue;
            best = place;
            LastHit = hit;
            LastWorldPosition = hit.Point;
        }
        return LastHit?.Object ?? FallThrough;
    }

    /// <summary>
    /// A widget without a test counts as hit, one whose test throws as missed, and the search goes
    /// on with the other hits.
    /// </summary>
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
    private static UiWidget? LowestBelow(SceneObject thing)
    {
        // Goes down a branch only as far as its first widget, and skips inactive children with all
        // below them. Null means no widget, which `ObjectAt` ranks as order -1.
        UiWidget? lowest = null;
        foreach (var child in thing.Children)
        {
            if (child.ActiveInWorld && (child.Get<UiWidget>() ?? LowestBelow(child)) is { } widget && (lowest == null || widget.Order < lowest.Order))
                lowest = widget;
        }
        return lowest;
    }

    /// <summary>A hook that fails ends its own step only.</summary>
    internal static void Frame()
    {
        Guard.Call(FrameOfScreen, "the hook for the screen's size");
        Guard.Call(FrameOfPointer, "the hook for the pointer");
        Guard.Call(FrameOfTouches, "the hooks for touches");
        Guard.Call(FrameOfMouse, "the hooks for the mouse");
        Guard.Call(FrameOfKeys, "the hooks for keys");
    }

    private static void FrameOfScreen()
    {
        var before = _screen;
        _screen = (Screen.Width, Screen.Height);
        // The size starts as zero, so the first frame only takes note of it and reports no change.
        if (before != _screen && before.Width != 0)
            ScreenResized?.Invoke();
    }

    private static void FrameOfPointer()
    {
        // A resting pointer costs no ray; what moves away beneath it is noticed at the next
        // movement or turn of the wheel.
        var way = Input.MousePosition - _lastPointer;
        if (way == Vector2.Zero)
            return;
        _lastPointer = Input.MousePosition;
        Hover(ObjectAt(_lastPointer));
        PointerMoved?.Invoke(way);
    }

    private static void FrameOfTouches()
    {
        // A source can only lower the count: with three touches, an answer of 1 gives 1, 5 gives
        // 3, and a negative one or no source gives 3.
        var touches = Math.Min(Input.Touches.Count, TouchCountSource?.Invoke() is >= 0 and var wanted ? wanted : int.MaxValue);
        for (var i = 0; i < touches; i++)
            Handle(Input.Touches[i]);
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
                finger.Scroll = UiScroll.Around(finger.Pressed);
                finger.Scroll?.Hold();
                Selected = finger.Pressed;
                TellPress(finger.Pressed, true);
                break;
            case TouchPhase.Moved:
                Move(finger, touch.Position);
                break;
            case TouchPhase.Ended:
            case TouchPhase.Cancelled:
                // The last stretch counts as movement first, so a finger that jumps and lifts at
                // once still makes a drag.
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
            // `Last` also advances before the drag begins, so the first step holds only the latest
            // movement and not the whole way from the press.
            var moved = point - finger.Last;
            finger.Scroll?.Drag(moved);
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
        // Emptied before anyone is told, so `PressedBy` answers null during the release hooks.
        finger.Pressed = null;
        finger.Scroll?.LetGo();
        if (!pressed.Exists())
            return;
        TellPress(pressed, false);
        // A cancelled touch has nothing below it: the release and the end of the drag are still
        // told, but there is no drop and no click.
        var released = touch.Phase == TouchPhase.Ended ? ObjectAt(touch.Position) : null;
        if (finger.Dragging)
        {
            Tell(DragEnded, pressed);
            if (released != pressed)
                Tell(Dropped, released, pressed);
        }
        // A drag spoils the click only if a scroll view or a listener's drag could follow it.
        // Otherwise a finger that strayed 20 pixels and came up on the same object still clicks.
        // The hooks above may have destroyed the object, hence the second check.
        var moves = finger.Scroll != null || pressed.Get<UiListener>()?.Drag != null;
        if (released == pressed && !(finger.Dragging && moves) && pressed.Exists())
            Click(pressed);
    }

    private static void Click(SceneObject thing)
    {
        Tell(thing.Get<UiListener>() is { IsOn: true } listener ? listener.Click : null, thing);
        Tell(Clicked, thing);
        // Each click is compared with the one before, even if that made a double: clicks at 0, 0.3
        // and 0.6 seconds report a double at 0.3 and at 0.6.
        if (thing == _lastClicked && Clock.Real - _lastClickTime < DoubleClickSeconds)
            Tell(DoubleClicked, thing);
        (_lastClicked, _lastClickTime) = (thing, Clock.Real);
    }

    private static void TellPress(SceneObject? thing, bool down)
    {
        if (!thing.Exists())
            return;
        // The press may have hidden it. Who began something then still learns that the finger is up.
        if (thing.Get<UiListener>() is { Enabled: true } listener)
            Tell(listener.Press, thing, down);
        Tell(Pressed, thing, down);
    }

    private static void Tell(Action<SceneObject>? hook, SceneObject? thing)
    {
        if (hook != null)
            Tell((Action<SceneObject, bool>)((who, _) => hook(who)), thing, true);
    }

    /// <summary>
    /// A failure is logged and ends here, so the caller's next steps, such as another hook for the
    /// same event, still run.
    /// </summary>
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
