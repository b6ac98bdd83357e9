using System.Numerics;

namespace Engine;

internal enum InputKind
{
    PointerMoved,
    Button,
    Touch,
    Key,
    KeyRepeated,
    Text,
    Composition,
    Scroll,
    ReleaseAll,
}

internal readonly record struct InputEvent(
    InputKind Kind, int Code = 0, bool Down = false, TouchPhase Phase = default, Vector2 Point = default, string Text = "");

/// <summary>
/// The state of all input as one kind of reader sees it. It takes in events step by step, and never two changes of the same key
/// or finger in one step: a quick click still shows its press first and its release in the next step. Only typed letters do not wait.
/// </summary>
internal sealed class InputView
{
    private readonly Queue<InputEvent> _waiting = new();
    private readonly List<Touch> _touches = [];
    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _down = [];
    private readonly HashSet<Key> _up = [];
    private readonly HashSet<Key> _typed = [];
    private int _buttons;

    public IReadOnlyList<Touch> Touches => _touches;

    public Vector2 Pointer { get; private set; }

    public float Scroll { get; private set; }

    public string Text { get; private set; } = "";

    public string Composition { get; private set; } = "";

    /// <summary>At least for the step in which it goes down.</summary>
    public bool IsHeld(Key key) => _held.Contains(key) || _down.Contains(key);

    public bool WentDown(Key key) => _down.Contains(key);

    public bool WentUp(Key key) => _up.Contains(key);

    public bool WasTyped(Key key) => _typed.Contains(key);

    public bool IsButtonHeld(int button) =>
        button == 0 ? FindTouch(0) is >= 0 and var at && IsDown(_touches[at]) : (_buttons & (1 << button)) != 0;

    public void Tell(in InputEvent happened) => _waiting.Enqueue(happened);

    public void Advance()
    {
        _down.Clear();
        _up.Clear();
        _typed.Clear();
        Scroll = 0;
        Text = "";
        _touches.RemoveAll(static touch => !IsDown(touch));
        for (var i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary };
        while (_waiting.TryPeek(out var next) && TakeIn(next))
            _waiting.Dequeue();
    }

    /// <summary>False leaves the event, and all after it, to the next step.</summary>
    private bool TakeIn(in InputEvent happened)
    {
        var key = (Key)happened.Code;
        switch (happened.Kind)
        {
            case InputKind.PointerMoved:
                if (FindTouch(0) >= 0 && !TakeInTouch(0, TouchPhase.Moved, happened.Point))
                    return false;
                Pointer = happened.Point;
                return true;
            case InputKind.Button when happened.Code == 0:
                return TakeInTouch(0, happened.Down ? TouchPhase.Began : TouchPhase.Ended, Pointer);
            case InputKind.Button:
                _buttons = happened.Down ? _buttons | (1 << happened.Code) : _buttons & ~(1 << happened.Code);
                return true;
            case InputKind.Touch:
                if (!TakeInTouch(happened.Code, happened.Phase, happened.Point))
                    return false;
                if (happened.Code == 0)
                    Pointer = happened.Point;
                return true;
            case InputKind.Key:
                // Whoever types may be faster than the frames, so letters come and go beside the text. What ends or edits it comes after it.
                if (Text.Length > 0 && key is < Key.Space or > Key.Z)
                    return false;
                // A release also waits for the step after a press of another key, or a quick Ctrl+V would look like V alone.
                if (Text.Length == 0 && (_down.Contains(key) || _up.Contains(key) || (!happened.Down && _down.Count > 0)))
                    return false;
                if (happened.Down ? _held.Add(key) : _held.Remove(key))
                    (happened.Down ? _down : _up).Add(key);
                if (happened.Down)
                    _typed.Add(key);
                return true;
            case InputKind.KeyRepeated:
                _typed.Add(key);
                return true;
            case InputKind.Text:
                Text += happened.Text;
                return true;
            case InputKind.Composition:
                Composition = happened.Text;
                return true;
            case InputKind.Scroll:
                Scroll += happened.Point.Y;
                return true;
            default:
                _up.UnionWith(_held);
                _held.Clear();
                _buttons = 0;
                for (var i = 0; i < _touches.Count; i++)
                {
                    if (IsDown(_touches[i]))
                        _touches[i] = _touches[i] with { Phase = TouchPhase.Cancelled };
                }
                return true;
        }
    }

    private bool TakeInTouch(int finger, TouchPhase phase, Vector2 point)
    {
        var at = FindTouch(finger);
        if (at < 0)
        {
            if (phase == TouchPhase.Began)
                _touches.Add(new Touch(finger, phase, point));
            return true;
        }
        if (_touches[at].Phase == TouchPhase.Began || !IsDown(_touches[at]))
            return false;
        if (phase != TouchPhase.Moved || point != _touches[at].Position)
            _touches[at] = new Touch(finger, phase, point);
        return true;
    }

    private int FindTouch(int finger)
    {
        for (var i = 0; i < _touches.Count; i++)
        {
            if (_touches[i].Finger == finger)
                return i;
        }
        return -1;
    }

    private static bool IsDown(in Touch touch) => touch.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled);
}
