using System.Numerics;

namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled,
}

/// <summary>A finger on the screen, or the left mouse button: that is finger 0.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position);

/// <summary>
/// What the user does, as the caller's part of the frame sees it. Fixed steps have a view of their own, since some frames hold
/// none and others several: each press, key and release is seen by exactly one step and by exactly one frame.
/// Points are pixels from the bottom left.
/// </summary>
public static class Input
{
    // Fixed steps that don't come (a stopped clock) must not find old clicks when they go on.
    private const double StepsForgetAfterSeconds = 0.5;

    private static readonly InputView FrameView = new();
    private static readonly InputView StepView = new();
    private static InputView _view = FrameView;
    private static double _lastStep;

    public static IReadOnlyList<Touch> Touches => _view.Touches;

    /// <summary>Where the mouse or the first finger is or was last.</summary>
    public static Vector2 MousePosition => _view.Pointer;

    /// <summary>Whether the button is held: 0 left, 1 right, 2 middle.</summary>
    public static bool MouseButton(int button) => _view.IsButtonHeld(button);

    public static bool KeyHeld(Key key) => _view.IsHeld(key);

    /// <summary>The key went down just now.</summary>
    public static bool KeyDown(Key key) => _view.WentDown(key);

    public static bool KeyUp(Key key) => _view.WentUp(key);

    /// <summary>The key went down, or repeats while it is held, as a text field wants it.</summary>
    public static bool KeyTyped(Key key) => _view.WasTyped(key);

    /// <summary>Notches of the mouse wheel, positive away from the user.</summary>
    public static float Scroll => _view.Scroll;

    /// <summary>Characters typed just now, as the keyboard layout or the input method makes them.</summary>
    public static string TextInput => _view.Text;

    /// <summary>What the input method shows but has not decided yet.</summary>
    public static string Composition => _view.Composition;

    /// <summary>Where on the screen text is being typed, so that the input method can show its suggestions beside it.</summary>
    public static Rect? TextField { get; set; }

    // ---- what the window reports, and what tests play

    public static void MovePointer(Vector2 point) => Tell(new InputEvent(InputKind.PointerMoved, Point: point));

    public static void SetMouseButton(int button, bool down) => Tell(new InputEvent(InputKind.Button, button, down));

    public static void SetTouch(int finger, TouchPhase phase, Vector2 point) =>
        Tell(new InputEvent(InputKind.Touch, finger, Phase: phase, Point: point));

    public static void SetKey(Key key, bool down, bool repeated = false) =>
        Tell(new InputEvent(repeated ? InputKind.KeyRepeated : InputKind.Key, (int)key, down));

    public static void Type(string text) => Tell(new InputEvent(InputKind.Text, Text: text));

    public static void Compose(string text) => Tell(new InputEvent(InputKind.Composition, Text: text));

    public static void Turn(float notches) => Tell(new InputEvent(InputKind.Scroll, Point: new Vector2(0, notches)));

    /// <summary>Lets go of everything: the window has lost the focus and hears no more releases.</summary>
    public static void ReleaseAll() => Tell(new InputEvent(InputKind.ReleaseAll));

    /// <summary>Presses and releases the left button at a point: the press shows in the next frame, the release in the one after.</summary>
    public static void Click(Vector2 point)
    {
        MovePointer(point);
        SetMouseButton(0, true);
        SetMouseButton(0, false);
    }

    private static void Tell(in InputEvent happened)
    {
        FrameView.Tell(happened);
        StepView.Tell(happened);
    }

    // ---- driven by the loop

    internal static void BeginFrame()
    {
        FrameView.Advance();
        if (Clock.Real - _lastStep > StepsForgetAfterSeconds)
            StepView.Advance();
    }

    internal static void BeginStep()
    {
        StepView.Advance();
        _lastStep = Clock.Real;
        _view = StepView;
    }

    internal static void EndStep() => _view = FrameView;
}
