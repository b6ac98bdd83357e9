using System.Numerics;
using System.Text;

namespace Engine;

public enum UiValidation
{
    None,
    Integer,
}

/// <summary>
/// Lets the user type into a label: a press on this object begins, a press elsewhere or the enter key ends it. Every character,
/// pasted ones too, passes the limit and the validator.
/// </summary>
[Scripted]
public sealed class UiInput : Component
{
    private const float BlinkSeconds = 0.5f;

    private UiLabel? _label;
    private string _value = "";
    private string _placeholder = "";
    private string _composition = "";
    private int _caret;
    private int _selectionStart;

    // Only as much of a long text is shown as fits, the caret always among it.
    private int _firstShown;
    private bool _shown;
    private double _blinkStart;
    private UiTexture? _caretMark;
    private UiTexture? _selectionMark;

    /// <summary>What the text is written into.</summary>
    public UiLabel? Label
    {
        get => _label;
        set
        {
            _label = value;
            if (value != null)
                value.Markup = false;
            Refresh();
        }
    }

    public string Value
    {
        get => _value;
        set
        {
            value ??= "";
            (_caret, _selectionStart, _firstShown) = (value.Length, value.Length, 0);
            Take(value);
        }
    }

    /// <summary>Shown while there is no text and nobody types.</summary>
    public string Placeholder
    {
        get => _placeholder;
        set
        {
            _placeholder = value ?? "";
            Refresh();
        }
    }

    /// <summary>0 for any number.</summary>
    public int CharacterLimit { get; set; }

    public UiValidation Validation { get; set; }

    /// <summary>Gets the text so far, the place and the new character; answers the character to insert, or 0 for none.</summary>
    [NotData] public Func<string, int, char, char>? Validator { get; set; }

    [NotData] public Action? Changed { get; set; }

    /// <summary>The enter key ended the typing.</summary>
    [NotData] public Action? Submitted { get; set; }

    public Color TextColor { get; set; } = Color.White;

    public Color PlaceholderColor { get; set; } = new(0.6f, 0.6f, 0.6f);

    public bool IsFocused => IsOn && UiEvents.Selected == Object;

    /// <summary>Begins typing without a press.</summary>
    public void Focus() => UiEvents.Selected = Object;

    protected internal override void Started() => Refresh();

    protected internal override void Switched(bool on)
    {
        if (!on)
        {
            if (UiEvents.Selected == Object)
                UiEvents.Selected = null;
            // It has no frame any more in which it could say so.
            if (_shown)
                (_shown, Input.TextField) = (false, null);
        }
        Show();
    }

    protected internal override void Frame()
    {
        var focused = IsFocused;
        if (focused != _shown)
        {
            (_shown, _blinkStart) = (focused, Clock.Real);
            if (!focused)
            {
                Input.TextField = null;
                (_selectionStart, _firstShown, _composition) = (_caret, 0, "");
            }
            Refresh();
            Show();
        }
        if (!focused || !_label.Exists())
            return;
        ReadPointer();
        // While an input method is at work, the keys are its own.
        if (_composition.Length == 0)
            ReadKeys();
        if (IsFocused)
        {
            Insert(Input.TextInput);
            if (Input.Composition != _composition)
            {
                _composition = Input.Composition;
                Refresh();
            }
        }
        Show();
    }

    // ---- what the user does

    private void ReadPointer()
    {
        foreach (var touch in Input.Touches)
        {
            // A press elsewhere may have closed a window after which the typing goes on here.
            if (touch.Phase is not (TouchPhase.Began or TouchPhase.Moved) || UiEvents.PressedBy(touch.Finger) != Object || UiRoot.Camera is not { } camera || _value.Length == 0)
                continue;
            var ray = camera.ScreenRay(touch.Position);
            MoveCaret(_firstShown + CharactersIn(_label!.CaretAt(ray.Origin)), touch.Phase == TouchPhase.Moved || UiEvents.IsHeld(Key.Shift));
        }
    }

    private void ReadKeys()
    {
        var shift = UiEvents.IsHeld(Key.Shift);
        var command = UiEvents.IsHeld(Key.Control);
        if (Input.KeyTyped(Key.Left))
            MoveCaret(Before(_value, _caret), shift);
        if (Input.KeyTyped(Key.Right))
            MoveCaret(After(_value, _caret), shift);
        if (Input.KeyTyped(Key.Home))
            MoveCaret(0, shift);
        if (Input.KeyTyped(Key.End))
            MoveCaret(_value.Length, shift);
        if (Input.KeyTyped(Key.Backspace))
            Delete(Before(_value, _caret));
        if (Input.KeyTyped(Key.Delete))
            Delete(After(_value, _caret));
        if (command && UiEvents.IsDown(Key.A))
            (_selectionStart, _caret) = (0, _value.Length);
        if (command && (UiEvents.IsDown(Key.C) || UiEvents.IsDown(Key.X)) && Selection is { Length: > 0 } selected)
        {
            Clipboard.Text = selected;
            if (UiEvents.IsDown(Key.X))
                Delete(_caret);
        }
        if (command && Input.KeyTyped(Key.V))
            Insert(Clipboard.Text);
        if (UiEvents.IsDown(Key.Enter))
        {
            UiEvents.Selected = null;
            Submitted?.Invoke();
        }
        if (UiEvents.IsDown(Key.Escape))
            UiEvents.Selected = null;
    }

    public string Selection => _value[Math.Min(_selectionStart, _caret)..Math.Max(_selectionStart, _caret)];

    private void MoveCaret(int to, bool keepsSelection)
    {
        _caret = to;
        if (!keepsSelection)
            _selectionStart = to;
        _blinkStart = Clock.Real;
        Refresh();
    }

    private static int Before(string text, int at) => at <= 0 ? 0 : at - (at > 1 && char.IsSurrogatePair(text, at - 2) ? 2 : 1);

    private static int After(string text, int at) => at >= text.Length ? text.Length : at + (at + 1 < text.Length && char.IsSurrogatePair(text, at) ? 2 : 1);

    /// <summary>Takes the selection away, or else what lies between the caret and that place.</summary>
    private void Delete(int other)
    {
        if (_selectionStart == _caret)
            _selectionStart = other;
        var (start, end) = (Math.Min(_selectionStart, _caret), Math.Max(_selectionStart, _caret));
        (_caret, _selectionStart) = (start, start);
        if (start != end)
            Take(_value.Remove(start, end - start));
    }

    /// <summary>Puts in what limit and validator let through, and tells of it once.</summary>
    private void Insert(string typed)
    {
        if (typed.Length == 0)
            return;
        var (start, end) = (Math.Min(_selectionStart, _caret), Math.Max(_selectionStart, _caret));
        var (value, at) = (_value.Remove(start, end - start), start);
        for (var i = 0; i < typed.Length; i++)
        {
            var letters = Accept(value, at, typed[i]) is var letter and not '\0' ? letter.ToString() : "";
            // The two halves of a rare character come in together or not at all.
            if (i + 1 < typed.Length && char.IsSurrogatePair(typed, i))
            {
                i++;
                var second = letters == "" ? '\0' : Accept(value.Insert(at, letters), at + 1, typed[i]);
                letters = second == '\0' ? "" : letters + second;
            }
            value = value.Insert(at, letters);
            at += letters.Length;
        }
        if (at == start)
            return;
        _caret = _selectionStart = at;
        Take(value);
    }

    /// <summary>The character to insert, or 0.</summary>
    private char Accept(string value, int at, char letter)
    {
        if (char.IsControl(letter) || (CharacterLimit > 0 && value.Length >= CharacterLimit))
            return '\0';
        if (Validation == UiValidation.Integer && !char.IsAsciiDigit(letter) && !(letter == '-' && at == 0 && !value.StartsWith('-')))
            return '\0';
        return Validator == null ? letter : Validator(value, at, letter);
    }

    private void Take(string value)
    {
        if (value == _value)
        {
            Refresh();
            return;
        }
        _value = value;
        _blinkStart = Clock.Real;
        Refresh();
        Changed?.Invoke();
    }

    // ---- how it looks

    /// <summary>Writes the text into the label.</summary>
    public void Refresh()
    {
        if (!_label.Exists())
            return;
        // Also while the caret waits in it: who has typed nothing yet may want to know what.
        var empty = _value.Length == 0 && _composition.Length == 0;
        _label.Color = empty ? PlaceholderColor with { A = PlaceholderColor.A * 0.5f } : TextColor;
        if (empty)
        {
            _label.Text = _placeholder;
            return;
        }
        _caret = Math.Min(_caret, _value.Length);
        _selectionStart = Math.Min(_selectionStart, _value.Length);
        var text = _value.Insert(_caret, _composition);
        if (_label.Overflow == UiOverflow.Clamp && _label.MostLines <= 1)
            ShowCaret(text);
        else
            _firstShown = 0;
        _label.Text = text[_firstShown..];
    }

    /// <summary>Moves the text until the caret is among what is shown, and until no room is wasted at its end.</summary>
    private void ShowCaret(string text)
    {
        var caret = _caret + _composition.Length;
        var first = caret;
        while (first > 0 && Fits(first, caret))
            first = Before(text, first);
        if (!Fits(first, caret))
            first = After(text, first);
        _firstShown = Math.Clamp(_firstShown, Math.Min(first, _caret), _caret);
        while (_firstShown > 0 && Fits(Before(text, _firstShown), text.Length))
            _firstShown = Before(text, _firstShown);

        bool Fits(int from, int to) => _label!.WidthOf(text[from..to]) <= _label.Width;
    }

    private void Show()
    {
        var typing = IsFocused && _label.Exists();
        if (_caretMark == null)
        {
            if (!typing)
                return;
            _caretMark = Mark("caret");
            _selectionMark = Mark("selection");
        }
        if (!_caretMark.Exists() || !_selectionMark.Exists())
            return;
        _caretMark.Object.Active = typing && (Clock.Real - _blinkStart) % (BlinkSeconds * 2) < BlinkSeconds;
        // The mark also shows what the input method has not decided yet.
        var (markStart, markEnd) = _composition.Length > 0
            ? (_caret, _caret + _composition.Length)
            : (Math.Min(_selectionStart, _caret), Math.Max(_selectionStart, _caret));
        _selectionMark.Object.Active = typing && markStart != markEnd;
        if (!typing)
            return;
        var at = PlaceOf(_caret + _composition.Length);
        var height = _label!.FontSize;
        Put(_caretMark, at, 2, height, TextColor);
        if (markStart != markEnd)
        {
            var from = PlaceOf(Math.Max(markStart, _firstShown));
            var to = PlaceOf(markEnd);
            Put(_selectionMark, new Vector2(MathF.Min(from.X, to.X), from.Y), (int)MathF.Max(MathF.Abs(to.X - from.X), 1), height, TextColor with { A = 0.3f });
        }
        if (UiRoot.Camera is { } camera)
        {
            var low = camera.WorldToScreen(_label.Object.ToWorld(new Vector3(at.X, at.Y - height, 0)));
            Input.TextField = new Rect(low.X, low.Y, 2, height * UiRoot.PixelsPerUnit);
        }
    }

    private UiTexture Mark(string name)
    {
        var mark = new SceneObject(name, _label!.Object).Add<UiTexture>();
        (mark.Texture, mark.Pivot) = (Texture.White, UiPivot.TopLeft);
        return mark;
    }

    private void Put(UiTexture mark, Vector2 corner, int width, int height, Color color)
    {
        mark.Object.LocalPosition = new Vector3(corner, 0);
        mark.SetSize(width, height);
        mark.Color = color;
        mark.Depth = _label!.Depth + 1;
    }

    /// <summary>The upper end of the line between two characters, in the label's space.</summary>
    private Vector2 PlaceOf(int character)
    {
        var shown = _label!.Text;
        var before = 0;
        foreach (var _ in shown.AsSpan(0, Math.Clamp(character - _firstShown, 0, shown.Length)).EnumerateRunes())
            before++;
        return _label.CaretPlace(before);
    }

    /// <summary>How many characters the first letters of the shown text take.</summary>
    private int CharactersIn(int letters)
    {
        var count = 0;
        foreach (var rune in _label!.Text.EnumerateRunes())
        {
            if (letters-- <= 0)
                break;
            count += rune.Utf16SequenceLength;
        }
        return Math.Min(count, _value.Length - _firstShown);
    }
}
