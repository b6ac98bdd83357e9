/*
 * Shows text through an engine label and tells link handlers which link was pressed. The
 * constructor builds the label and SetUp gives it its defaults; Reset runs SetUp again for a used
 * one. Changes of text, font size or overflow end in updateState, which takes the current font and
 * fits the click area to the new size. Links ride on the press handlers of SimpleComponent:
 * onUrlClick asks the label what lies under the pointer and passes it on.
 */
using System.Numerics;
using Engine;

namespace Client;

public delegate void TextFieldUrlClickFun(string link);

/// <summary>A text, perhaps with links in it.</summary>
[Scripted]
public sealed class TextField : SimpleComponent
{
    /// <summary>
    /// Decimal for 0xFF515151: full alpha, and 0x51 each for red, green and blue.
    /// </summary>
    private const string GrayEffect = "4283519313";

    /// <summary>That of new labels. Set to "", it is white.</summary>
    private const string UsualGradientBottom = "4289967027";

    /// <summary>
    /// TextInput greys its text with this too.
    /// </summary>
    internal static readonly Color GrayText = Color.Hex(0xd0d0d0);

    private readonly HandlerList<TextFieldUrlClickFun> urlClickCList = new("a link handler");
    private int _effectStyle;
    private string _effectColorStr = "";
    /// <summary>
    /// The outline colour from before the greying, put back when it ends.
    /// </summary>
    private string oldEffectColor = "000000";
    private string _gradientTop = "";
    private string _gradientBottom = UsualGradientBottom;

    /// <summary>For the scripts, which read and set it.</summary>
    public bool dispathUIClickEvent;

    public TextField(SceneObject? go) : base(go)
    {
        clickScale = false;
        buildShowItem();
    }

    [Unscripted] public UiLabel Label { get; private set; } = null!;

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        // One label under two names: the base class works on widget, this class on Label. Both
        // must be set before SetUp, whose setters use them unchecked.
        widget = Label = content!.Add<UiLabel>();
        SetUp();
    }

    private void SetUp()
    {
        (name, dispathUIClickEvent) = ("TextField", true);
        (Label.FontSize, Label.Text, Label.Overflow) = (20, "", UiOverflow.Clamp);
        (Label.MostLines, Label.Spacing, Label.Markup, Label.Modifier) = (0, Vector2.Zero, true, null);
        (effectStyle, effectColorStr, Label.EffectDistance) = (0, "", Vector2.Zero);
        (applyGradient, gradientTop, gradientBottom) = (0, "", UsualGradientBottom);
        updateState();
    }

    /// <summary>Its font may have come meanwhile, and its size is another one. Its scale becomes 1.</summary>
    [Unscripted]
    public void updateState()
    {
        Label.Font = MyUISettings.defaultFont;
        RefreshColor();
        ScaleTo(Vector3.One);
        // Not idle, though the value stays the same: the setter places the label again and centres
        // the click area over its new size. So it must come after the text or font has changed.
        pivot = _pivot;
    }

    public string text
    {
        get => Label.Text;
        set
        {
            Label.Text = value;
            updateState();
        }
    }

    public int fontSize
    {
        get => Label.FontSize;
        set
        {
            Label.FontSize = value;
            updateState();
        }
    }

    /// <summary>Counted as <see cref="UiOverflow"/> does.</summary>
    public int overflowMethod
    {
        get => (int)Label.Overflow;
        set
        {
            Label.Overflow = (UiOverflow)value;
            updateState();
        }
    }

    /// <summary>0 for any number.</summary>
    public int maxLineCount
    {
        get => Label.MostLines;
        set => Label.MostLines = value;
    }

    public int spacingX
    {
        get => (int)Label.Spacing.X;
        set => Label.Spacing = Label.Spacing with { X = value };
    }

    public int spacingY
    {
        get => (int)Label.Spacing.Y;
        set => Label.Spacing = Label.Spacing with { Y = value };
    }

    /// <summary>Counted as <see cref="UiTextEffect"/> does; other numbers change nothing.</summary>
    public int effectStyle
    {
        get => _effectStyle;
        set
        {
            // A number outside 0 to 3 is still kept and read back: after 7 the getter says 7,
            // while the label keeps the effect it had.
            _effectStyle = value;
            if (value is >= 0 and <= 3)
                Label.Effect = (UiTextEffect)value;
        }
    }

    /// <summary>A decimal ARGB number; "" is black.</summary>
    public string effectColorStr
    {
        get => _effectColorStr;
        set
        {
            // Null counts as "". The label is touched only when the text differs from the last
            // one, so _effectColorStr must change together with Label.EffectColor.
            value ??= "";
            if (value == _effectColorStr)
                return;
            _effectColorStr = value;
            Label.EffectColor = ParseColor(value, Color.Black);
        }
    }

    public void setEffectDistance(float vx, float vy) => Label.EffectDistance = new Vector2(vx, vy);

    /// <summary>1 paints the letters from top to bottom in two colours.</summary>
    public int applyGradient
    {
        get => Label.Gradient ? 1 : 0;
        set => Label.Gradient = value == 1;
    }

    /// <summary>A decimal ARGB number; "" is white.</summary>
    public string gradientTop
    {
        get => _gradientTop;
        set
        {
            value ??= "";
            if (value == _gradientTop)
                return;
            _gradientTop = value;
            Label.GradientTop = ParseColor(value, Color.White);
        }
    }

    /// <summary>
    /// The usual 4289967027 is 0xFFB3B3B3, a light grey at full alpha.
    /// </summary>
    public string gradientBottom
    {
        get => _gradientBottom;
        set
        {
            value ??= "";
            if (value == _gradientBottom)
                return;
            _gradientBottom = value;
            Label.GradientBottom = ParseColor(value, Color.White);
        }
    }

    // ---- sizes

    /// <summary>What the letters take.</summary>
    public Vector2 printedSize => Label.PrintedSize;

    /// <summary>What another text would take here.</summary>
    public Vector2 lastPrintedSize(string? str) => Label.SizeOf(str ?? "");

    /// <summary>Labels lay themselves out when somebody asks.</summary>
    public void updateLabelText() => _ = printedSize;

    public Vector2 localSize => new(width, height);

    /// <summary>
    /// Uses the label's real size, which can differ from the _w and _h that were asked for. For a
    /// label of 100 by 30, pivot 0 puts the centre of the area at (50, -15) and pivot 4 at (0, 0).
    /// </summary>
    [Unscripted]
    public override void resetzBoxPos() => CenterBox(width, height);

    // ---- links

    public void addUrlClickFuntion(LuaTable? table, LuaFunction? fun)
    {
        // Goes through addClickFuntion because that also creates the listener and the click area;
        // without them no press would arrive, and so no link.
        addClickFuntion(onUrlClick);
        urlClickCList.Add(table, fun);
    }

    public void addUrlClickFuntion(TextFieldUrlClickFun handler)
    {
        addClickFuntion(onUrlClick);
        urlClickCList.Add(handler);
    }

    /// <summary>
    /// Takes away the link handler alone. onUrlClick stays among the press handlers until
    /// clearListener.
    /// </summary>
    public void removeUrlClickFuntion(LuaTable? table, LuaFunction? fun) => urlClickCList.Remove(table, fun);

    public void removeUrlClickFuntion(TextFieldUrlClickFun handler) => urlClickCList.Remove(handler);

    /// <summary>The link under the pointer, or nothing.</summary>
    public string? getUrlByMousePos()
    {
        if (UiRoot.Camera is not { } camera || !Label.Exists())
            return null;
        // From screen pixels to a place in the world, which the label compares with its links. An
        // empty link counts as none.
        return Label.LinkAt(camera.ScreenToWorld(new Vector3(Input.MousePosition, 0))) is { Length: > 0 } link ? link : null;
    }

    /// <summary>
    /// Runs when the finger goes down; a press beside the links ends here.
    /// </summary>
    private void onUrlClick(SceneObject go)
    {
        if (getUrlByMousePos() is { } link)
            urlClickCList.Call(handler => handler(link), link);
    }

    public override void clearListener()
    {
        base.clearListener();
        urlClickCList.Clear();
    }

    // ---- grey

    protected override Color GrayColor => GrayText;

    public override void setGray(bool show)
    {
        // A second greying must not get past this: it would save the grey as the old colour, and
        // the true one would be lost.
        if (show == isGray)
            return;
        base.setGray(show);
        if (show)
            oldEffectColor = _effectColorStr;
        effectColorStr = show ? GrayEffect : oldEffectColor;
    }

    // ---- the pool

    internal override void Reset()
    {
        // Calls clearListener on the way, which here drops the link handlers too, so the last
        // user's scripts hear nothing from the next.
        base.Reset();
        (_w, _h) = (100, 30);
        SetUp();
    }
}
