using System.Numerics;

namespace Engine;

/// <summary>The keys and the mouse's further gestures, and the sources that scripts can put in place of the real devices.</summary>
public static partial class UiEvents
{
    private const float TipSeconds = 0.7f;

    private static readonly Key[] AllKeys = Enum.GetValues<Key>();
    private static readonly Key[] Ways = [Key.Left, Key.Right, Key.Up, Key.Down, Key.Tab];

    private static double _hoverStart;
    private static SceneObject? _tip;
    private static Vector2? _panFrom;
    private static bool _usesKeys;

    // ---- hooks

    /// <summary>A key went down while an object is selected.</summary>
    public static Action<SceneObject, Key>? KeyTyped { get; set; }

    /// <summary>The same, for the arrows and the tabulator.</summary>
    public static Action<SceneObject, Key>? Navigated { get; set; }

    /// <summary>The right mouse button drags over an object.</summary>
    public static Action<SceneObject, Vector2>? Panned { get; set; }

    /// <summary>The pointer rests on an object, or has left it.</summary>
    public static Action<SceneObject, bool>? TipShown { get; set; }

    /// <summary>The user has changed from the pointer to the keys, or back.</summary>
    public static Action? ControlsChanged { get; set; }

    /// <summary>Once in each frame, for input of other kinds.</summary>
    public static Action? InputStep { get; set; }

    // ---- what is asked in place of the devices; nothing or a negative answer leaves it to them

    public static Func<int>? TouchCountSource { get; set; }
    public static Func<Key, bool>? KeyDownSource { get; set; }
    public static Func<Key, bool>? KeyUpSource { get; set; }
    public static Func<Key, bool>? KeyHeldSource { get; set; }
    public static Func<string, float>? AxisSource { get; set; }
    public static Func<bool>? AnyKeySource { get; set; }

    public static bool IsDown(Key key) => KeyDownSource?.Invoke(key) ?? Input.KeyDown(key);

    public static bool IsUp(Key key) => KeyUpSource?.Invoke(key) ?? Input.KeyUp(key);

    public static bool IsHeld(Key key) => KeyHeldSource?.Invoke(key) ?? Input.KeyHeld(key);

    private static void FrameOfMouse()
    {
        var scroll = AxisSource?.Invoke("Mouse ScrollWheel") ?? Input.Scroll;
        if (scroll != 0)
        {
            // What lies under a resting pointer may have moved away.
            Hover(ObjectAt(_lastPointer));
            UiScroll.Around(_hovered)?.Turn(scroll);
            Tell(Scrolled, _hovered, scroll);
        }
        if (Input.MouseButton(1))
        {
            if (_panFrom is { } from && from != Input.MousePosition)
                Tell(Panned, _hovered, Input.MousePosition - from);
            _panFrom = Input.MousePosition;
        }
        else
        {
            _panFrom = null;
        }
        var tip = Clock.Real - _hoverStart > TipSeconds ? _hovered : null;
        if (tip == _tip)
            return;
        Tell(TipShown, _tip, false);
        _tip = tip;
        Tell(TipShown, tip, true);
    }

    private static void FrameOfKeys()
    {
        InputStep?.Invoke();
        if (ControlsChanged != null)
        {
            var usesKeys = AnyKeySource?.Invoke() ?? Array.Exists(AllKeys, Input.KeyDown);
            var usesPointer = Input.Touches.Count > 0;
            if ((usesKeys && !_usesKeys) || (usesPointer && _usesKeys))
            {
                _usesKeys = !_usesKeys;
                ControlsChanged();
            }
        }
        if (Selected is not { } selected || (KeyTyped == null && Navigated == null))
            return;
        foreach (var key in AllKeys)
        {
            if (!IsDown(key))
                continue;
            Tell(KeyTyped, selected, key);
            if (Ways.Contains(key))
                Tell(Navigated, selected, key);
        }
    }
}
