/*
 * Joins the engine's input, which holds and checks what is typed, with an inner TextField whose
 * label draws it. buildShowItem connects the two and sets no widget of its own, so the members
 * that SimpleComponent would apply to a widget are overridden here to reach the input, the inner
 * text or the click area. Properties of the look are mostly passed to the inner text, those of
 * content and limits to the input. Whatever changes how the text is drawn may need StartInput
 * afterwards.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A field to type into.</summary>
[Scripted]
public sealed class TextInput : SimpleComponent
{
    private readonly HandlerList<Action<TextInput>> funList = new("a handler of a typed text");
    private UiInput input = null!;
    private TextField textField = null!;
    private int _limitLen;

    public TextInput(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "TextInput";
        textField = new TextField(content);
        // The inner text belongs to this field for good; given to the pool by itself, it could
        // reach another window while the input still writes to its label.
        textField.setIsPool(false);
        textField.SetDimensions(_w, _h);
        input = content!.Add<UiInput>();
        input.Label = textField.Label;
        // Hooked up once. The list is read at each change, so handlers added later are heard, and
        // Reset need only empty the list.
        input.Changed = () => funList.Call(handler => handler(this), content);
        TakePresses();
    }

    private void TakePresses()
    {
        // The box must be known before SetDimensions, which sizes and centres only a box that
        // exists.
        box = content!.GetOrAdd<BoxCollider>();
        SetDimensions(_w, _h);
    }

    // ---- text and limits

    public string text
    {
        get => input.Value;
        set => input.Value = value;
    }

    /// <summary>Shown while there is no text.</summary>
    public string defaultText
    {
        get => input.Placeholder;
        set => input.Placeholder = value;
    }

    public int characterLimit
    {
        get => input.CharacterLimit;
        set => input.CharacterLimit = value;
    }

    /// <summary>Kept for the scripts; the limit that works is <see cref="setByteLenLimit"/>.</summary>
    public int maxBytes { get; set; }

    /// <summary>Gets the text, the place and the new character; answers the character, or 0 to refuse it.</summary>
    public Func<string, int, char, char>? onValidate
    {
        get => input.Validator;
        set => input.Validator = value;
    }

    /// <summary>Wide characters count two. 0 takes any validator away.</summary>
    public void setByteLenLimit(int n)
    {
        // Read anew for each typed character, so a new limit counts at once. It shares the input's
        // one validator with onValidate: whichever is set last replaces the other.
        _limitLen = n;
        onValidate = n != 0 ? onCheckByteLenth : null;
    }

    private char onCheckByteLenth(string text, int pos, char ch) => ChatUtil.CheckInput(_limitLen, text, ch);

    /// <summary>
    /// Without isByte it counts UTF-16 units, so a character outside the basic plane, as many emoji
    /// are, counts two.
    /// </summary>
    public int getInputLenth(bool isByte) => isByte ? ChatUtil.getCheckLenth(text) : text.Length;

    /// <summary>"int" lets whole numbers in only.</summary>
    public string validation
    {
        // Exactly "int", in small letters; any other text, null too, lifts the restriction.
        set => input.Validation = value == "int" ? UiValidation.Integer : UiValidation.None;
    }

    /// <summary>Shows the text anew: in its colour, and as much of it as fits.</summary>
    public void StartInput() => input.Refresh();

    public bool inputMouseEnable
    {
        get => input.Enabled;
        set => input.Enabled = value;
    }

    public void addValueChangeFuntion(LuaTable? table, LuaFunction? fun) => funList.Add(table, fun);

    public void removeValueChangeFuntion(LuaTable? table, LuaFunction? fun) => funList.Remove(table, fun);

    // ---- look

    public int fontSize
    {
        get => textField.fontSize;
        set
        {
            textField.fontSize = value;
            // The size decides how much of the text fits, so the input has to lay it out again.
            StartInput();
        }
    }

    public int spacingX
    {
        get => textField.spacingX;
        set => textField.spacingX = value;
    }

    public int spacingY
    {
        get => textField.spacingY;
        set => textField.spacingY = value;
    }

    public int effectStyle
    {
        get => textField.effectStyle;
        set => textField.effectStyle = value;
    }

    public void setEffectDistance(float vx, float vy) => textField.setEffectDistance(vx, vy);

    public string effectColorStr
    {
        get => textField.effectColorStr;
        set => textField.effectColorStr = value;
    }

    public int maxLineCount
    {
        get => textField.maxLineCount;
        set => textField.maxLineCount = value;
    }

    protected override Color GrayColor => TextField.GrayText;

    private protected override void Paint(Color wanted)
    {
        // The input, not the label, is given the colour here; the refresh makes it show.
        input.TextColor = Tinted(wanted);
        StartInput();
    }

    /// <summary>Colours what is typed, and the text that shows before. "" is white.</summary>
    public override string colorStr
    {
        get => _colorStr;
        set
        {
            value ??= "";
            if (value == _colorStr)
                return;
            _colorStr = value;
            var wanted = ParseColor(value, Color.White);
            // Before Paint, whose refresh then shows both colours. Setting color instead of
            // colorStr goes to Paint alone and leaves the placeholder as it was.
            input.PlaceholderColor = Tinted(wanted);
            Paint(wanted);
        }
    }

    public int overflowMethod
    {
        get => textField.overflowMethod;
        set
        {
            textField.overflowMethod = value;
            StartInput();
        }
    }

    public override int pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            // The base setter would stop for want of a widget, so the inner text, the place and
            // the click area are moved by hand.
            textField.pivot = value;
            setLocation(_posX, _posY, _posZ);
            resetzBoxPos();
        }
    }

    public int textHeight => textField.height;

    public int texWidth => textField.width;

    public override void SetDimensions(int w, int h)
    {
        (_w, _h) = (w, h);
        if (box.Exists())
            box.Size = new Vector3(w, h, 0);
        // Works from _w, _h and _pivot, so those must be set by now: 200 by 40 with pivot 0 gives
        // the centre (100, -20).
        resetzBoxPos();
        textField.SetDimensions(w, h);
    }

    /// <summary>
    /// Holds until the next SetDimensions or pivot, which centre the area again.
    /// </summary>
    public void SetBoxCenter(float x, float y)
    {
        if (box.Exists())
            box.Center = new Vector3(x, y, 0);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        textField.setDepth(value);
    }

    [Unscripted]
    public override void SetLayer(int layer) => textField.SetLayer(layer);

    // ---- the pool

    [Unscripted]
    public override void doWhenGetOutPool()
    {
        base.doWhenGetOutPool();
        // The base's Reset leaves the pivot at Center, but a new field starts at Left; a used one
        // must stand the same way. TakePresses follows, as it centres the click area by this
        // pivot.
        pivot = (int)UiPivot.Left;
        TakePresses();
    }

    /// <summary>
    /// The click area's collider is not counted as a part; TakePresses finds or adds it when the
    /// field leaves the pool.
    /// </summary>
    private protected override bool IsPart(EngineObject part) => part == textField.content || part == input;

    internal override void Reset()
    {
        // The inner text's own Reset is not called here, so a new property passed on to it needs
        // its default put back below. The base clears _colorStr without the setter and its white
        // reaches only the typed text, hence the separate PlaceholderColor.
        base.Reset();
        name = "TextInput";
        (onValidate, characterLimit, maxBytes) = (null, 0, 0);
        (fontSize, spacingX, spacingY, maxLineCount) = (20, 0, 0, 0);
        (effectStyle, effectColorStr) = (0, "");
        setEffectDistance(0, 0);
        overflowMethod = (int)UiOverflow.Clamp;
        (input.Enabled, input.Submitted, input.PlaceholderColor) = (true, null, Color.White);
        // clearListener knows nothing of this list, so it is emptied here.
        funList.Clear();
    }
}
