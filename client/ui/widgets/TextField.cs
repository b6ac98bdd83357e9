/*
 * Keeps the settings of a text in its own fields and copies them to the engine's UiLabel. The
 * setters of text, fontSize and overflowMethod run the whole of updateState; the others store
 * their value and touch a single label property, if there is a label. Reset writes the defaults
 * for the next use and ends in updateState. A click reaches the link handlers through onUrlClick,
 * which looks up the link under the pointer first.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The link is never empty: getUrlByMousePos turns an empty one into null, and onUrlClick then
/// calls nobody.
/// </summary>
public delegate void TextFieldUrlClickFun(string link);

/// <summary>A text. It keeps all its settings itself, so that a used one is set up again in one go.</summary>
[Scripted]
public sealed class TextField : SimpleComponent
{
    /// <summary>
    /// A decimal ARGB number as effectColorStr takes it: 4283519313 is 0xFF515151, an opaque dark
    /// grey.
    /// </summary>
    private const string GrayEffect = "4283519313";
    private static readonly Color GrayText = Color.Hex(0xd0d0d0);

    private readonly HandlerList<TextFieldUrlClickFun> _linkTouched = new("a link handler");
    private string _text = "";
    private int _fontSize = 20;
    private int _overflowMethod = (int)UiOverflow.Clamp;
    private int _maxLineCount;
    private int _spacingX;
    private int _spacingY;
    private int _effectStyle;
    private string _effectColorStr = "";
    private float _effectDistanceX;
    private float _effectDistanceY;
    /// <summary>
    /// The effect colour from before the text turned grey; setGray(true) fills it and
    /// setGray(false) writes it back.
    /// </summary>
    private string oldEffectColor = "000000";
    private int _applyGradient;
    private string _gradientTop = "";
    private string _gradientBottom = "";

    /// <summary>For the scripts, which read and set it.</summary>
    public bool dispathUIClickEvent = true;

    public TextField(SceneObject? go) : base(go)
    {
        clickScale = false;
        buildShowItem();
    }

    /// <summary>
    /// Null once the widget is gone; the setters then only store their values. The cast has no
    /// test, so nothing but a UiLabel may be put into widget.
    /// </summary>
    [Unscripted] public UiLabel? Label => widget.Exists() ? (UiLabel)widget : null;

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "TextField";
        // A widget that is already there stays, since a second run would otherwise add another
        // label to the same content.
        if (widget != null)
            return;
        var label = content!.Add<UiLabel>();
        (widget, label.Font) = (label, MyUISettings.defaultFont);
        updateState();
    }

    /// <summary>Brings the label in line with the settings. Its scale becomes 1.</summary>
    [Unscripted]
    public void updateState()
    {
        if (Label is not { } label)
            return;
        label.Text = _text;
        RefreshColor();
        ScaleTo(Vector3.One);
        label.FontSize = _fontSize;
        label.Overflow = (UiOverflow)_overflowMethod;
        label.Font = MyUISettings.defaultFont;
        label.MostLines = _maxLineCount;
        label.Spacing = new Vector2(_spacingX, _spacingY);
        label.EffectDistance = new Vector2(_effectDistanceX, _effectDistanceY);
        // The value stays the same; the assignment is there to run the pivot's setter for this
        // label.
        pivot = _pivot;
    }

    /// <summary>
    /// Assigning runs the whole of updateState, even for an equal text, so a scale set earlier goes
    /// back to 1. Null is stored as "".
    /// </summary>
    public string text
    {
        get => _text;
        set
        {
            _text = value ?? "";
            updateState();
        }
    }

    public int fontSize
    {
        get => _fontSize;
        set
        {
            _fontSize = value;
            updateState();
        }
    }

    /// <summary>Counted as <see cref="UiOverflow"/> does.</summary>
    public int overflowMethod
    {
        get => _overflowMethod;
        set
        {
            _overflowMethod = value;
            updateState();
        }
    }

    /// <summary>0 for any number.</summary>
    public int maxLineCount
    {
        get => _maxLineCount;
        set
        {
            _maxLineCount = value;
            // Only this one property is written, so unlike a new text or font size it leaves the
            // scale alone.
            if (Label is { } label)
                label.MostLines = value;
        }
    }

    public int spacingX
    {
        get => _spacingX;
        set => SetSpacing(value, _spacingY);
    }

    public int spacingY
    {
        get => _spacingY;
        set => SetSpacing(_spacingX, value);
    }

    /// <summary>
    /// The label takes both spacings as one vector, so each setter passes the stored value of the
    /// other axis: spacingX = 4 while _spacingY is 2 gives (4, 2).
    /// </summary>
    private void SetSpacing(int x, int y)
    {
        (_spacingX, _spacingY) = (x, y);
        if (Label is { } label)
            label.Spacing = new Vector2(x, y);
    }

    /// <summary>Counted as <see cref="UiTextEffect"/> does; other numbers change nothing.</summary>
    public int effectStyle
    {
        get => _effectStyle;
        set
        {
            _effectStyle = value;
            // A number outside 0 to 3 is still stored and read back, but the label keeps its
            // effect: after 2 and then 7 the getter gives 7 and the label shows effect 2.
            if (Label is { } label && value is >= 0 and <= 3)
                label.Effect = (UiTextEffect)value;
        }
    }

    /// <summary>A decimal ARGB number; "" is black.</summary>
    public string effectColorStr
    {
        get => _effectColorStr;
        set
        {
            // An equal string ends here and is not parsed again.
            if (value == _effectColorStr)
                return;
            _effectColorStr = value ?? "";
            if (Label is { } label)
                label.EffectColor = _effectColorStr.Length == 0 ? Color.Black : ParseColor(_effectColorStr);
        }
    }

    public void setEffectDistance(float vx, float vy)
    {
        (_effectDistanceX, _effectDistanceY) = (vx, vy);
        if (Label is { } label)
            label.EffectDistance = new Vector2(vx, vy);
    }

    /// <summary>1 paints the letters from top to bottom in two colours.</summary>
    public int applyGradient
    {
        get => _applyGradient;
        set
        {
            _applyGradient = value;
            // Nothing but 1 turns the gradient on; a 2 is stored, yet the label paints without it.
            if (Label is { } label)
                label.Gradient = value == 1;
        }
    }

    /// <summary>A decimal ARGB number; "" is white.</summary>
    public string gradientTop
    {
        get => _gradientTop;
        set
        {
            if (value == _gradientTop)
                return;
            _gradientTop = value ?? "";
            if (Label is { } label)
                label.GradientTop = _gradientTop.Length == 0 ? Color.White : ParseColor(_gradientTop);
        }
    }

    /// <summary>
    /// Read like gradientTop: a decimal ARGB number, with "" for white.
    /// </summary>
    public string gradientBottom
    {
        get => _gradientBottom;
        set
        {
            if (value == _gradientBottom)
                return;
            _gradientBottom = value ?? "";
            if (Label is { } label)
                label.GradientBottom = _gradientBottom.Length == 0 ? Color.White : ParseColor(_gradientBottom);
        }
    }

    // ---- sizes

    /// <summary>What the letters take.</summary>
    public Vector2 printedSize => Label?.PrintedSize ?? Vector2.Zero;

    /// <summary>What another text would take here.</summary>
    public Vector2 lastPrintedSize(string str) => Label?.SizeOf(str) ?? Vector2.Zero;

    /// <summary>Labels lay themselves out when somebody asks.</summary>
    public void updateLabelText() => _ = printedSize;

    /// <summary>
    /// The size of the widget itself, whereas printedSize is measured from the letters.
    /// </summary>
    public Vector2 localSize => new(width, height);

    [Unscripted]
    public override void resetzBoxPos() => CenterBox(width, height);

    // ---- links

    public void addUrlClickFuntion(LuaTable? table, LuaFunction? fun)
    {
        // Link handlers depend on the ordinary click: without onUrlClick among the click handlers
        // nothing would call _linkTouched.
        addClickFuntion(onUrlClick);
        _linkTouched.Add(table, fun);
    }

    public void addUrlClickFuntion(TextFieldUrlClickFun handler)
    {
        addClickFuntion(onUrlClick);
        _linkTouched.Add(handler);
    }

    /// <summary>
    /// Takes away the link handler alone; onUrlClick stays registered and calls those that are
    /// left.
    /// </summary>
    public void removeUrlClickFuntion(LuaTable? table, LuaFunction? fun) => _linkTouched.Remove(table, fun);

    public void removeUrlClickFuntion(TextFieldUrlClickFun handler) => _linkTouched.Remove(handler);

    /// <summary>The link under the pointer, or nothing.</summary>
    public string? getUrlByMousePos()
    {
        if (UiRoot.Camera is not { } camera || Label is not { } label)
            return null;
        // An empty link becomes null, so callers need only one test.
        return label.LinkAt(camera.ScreenToWorld(new Vector3(Input.MousePosition, 0))) is { Length: > 0 } link ? link : null;
    }

    private void onUrlClick(SceneObject go)
    {
        if (getUrlByMousePos() is { } link)
            _linkTouched.Call(handler => handler(link), link);
    }

    public override void clearListener()
    {
        base.clearListener();
        // The link handlers have a list of their own, which the base class does not know.
        _linkTouched.Clear();
    }

    // ---- grey

    protected override Color GrayColor => GrayText;

    public override void setGray(bool show)
    {
        // Without this test a second setGray(true) would save the grey effect as the old colour,
        // and the real one would be lost.
        if (show == isGray)
            return;
        base.setGray(show);
        if (show)
            oldEffectColor = _effectColorStr;
        // Must come after the saving above, because this setter overwrites _effectColorStr.
        effectColorStr = show ? GrayEffect : oldEffectColor;
    }

    // ---- the pool

    [Unscripted]
    public override Type getPoolType() => typeof(TextField);

    [Unscripted]
    public override void doWhenReturnPool()
    {
        base.doWhenReturnPool();
        dispathUIClickEvent = true;
    }

    /// <summary>
    /// Most defaults go straight into the fields, and the one updateState at the end brings them to
    /// the label. effectStyle and applyGradient go through their setters because updateState does
    /// not write these two.
    /// </summary>
    internal override void Reset()
    {
        base.Reset();
        name = "TextField";
        (_w, _h, _fontSize, _text, _color) = (100, 30, 20, "", Color.White);
        (_overflowMethod, _maxLineCount, _spacingX, _spacingY) = ((int)UiOverflow.Clamp, 0, 0, 0);
        (effectStyle, applyGradient) = (0, 0);
        (_effectDistanceX, _effectDistanceY) = (0, 0);
        updateState();
    }
}
