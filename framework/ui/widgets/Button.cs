/*
 * Puts a caption over a picture and passes presses on to the picture, bg, which holds the
 * handlers. The style picks the pictures through updateBgState, and Caption fits the text whenever
 * the text, its size or the button's size changes. setDisableTime starts a timer whose callback,
 * onDisTimer, keeps the button off, shows the seconds and at the end removes itself and turns the
 * button on. buildShowItem must have made both parts before size, depth or style can be set. Reset
 * stops the timer and clears the look; doWhenGetOutPool loads the picture again.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>A picture that hears presses, with a caption; it can be off for a while and count the seconds.</summary>
[Scripted]
public sealed class Button : CompositeComponent
{
    private const int CaptionSize = 22;
    private const int LoadPriority = 99;
    /// <summary>
    /// Free space at each side of a shrunk caption: a button 120 wide leaves 120 - 24 = 96 for the
    /// letters.
    /// </summary>
    private const int Rim = 12;
    private static readonly Color CaptionColor = Color.Hex(0x7d3907);
    private static readonly Color CountdownColor = Color.Hex(0xf9222a);

    private AtlasImage bg = null!;
    private TextField textField = null!;
    private int _style = Client.Style.STYLE1;
    private bool _btnEnable = true;
    /// <summary>
    /// The caption without the seconds. onDisTimer builds each text from it; if it started from the
    /// shown text, the seconds would pile up.
    /// </summary>
    private string _label = "";
    private double startDisTime;
    private float disLen;
    private TextField? disTimer;

    public Button(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "Button";
        bg = Own(new AtlasImage(content));
        textField = Own(new TextField(content));
        SetUpParts();
        SetDimensions(_w, _h);
        setDepth(depth);
        updateBgState();
    }

    /// <summary>
    /// Reset needs this again after the parts' own Reset, which for example turns
    /// bg.dispathUIClickEvent back on.
    /// </summary>
    private void SetUpParts()
    {
        bg.dispathUIClickEvent = false;
        textField.dispathUIClickEvent = false;
        textField.pivot = (int)UiPivot.Center;
        textField.overflowMethod = (int)UiOverflow.ResizeFreely;
        textField.fontSize = CaptionSize;
        textField.clickScale = false;
        textField.color = CaptionColor;
    }

    // ---- presses

    public void addClickFuntion(LuaTable? table, LuaFunction? fun) => bg.addClickFuntion(table, fun);

    public void addClickFuntion(Action<SceneObject> handler) => bg.addClickFuntion(handler);

    public void removeClickFuntion(LuaTable? table, LuaFunction? fun) => bg.removeClickFuntion(table, fun);

    public void removeClickFuntion(Action<SceneObject> handler) => bg.removeClickFuntion(handler);

    public void addMouseUpFuntion(LuaTable? table, LuaFunction? fun) => bg.addMouseUpFuntion(table, fun);

    public void removeMouseUpFuntion(LuaTable? table, LuaFunction? fun) => bg.removeMouseUpFuntion(table, fun);

    /// <summary>Runs the handlers, also while the button is off.</summary>
    [Unscripted]
    public override void callUIItemClick() => bg.callUIItemClick();

    // ---- look

    public string label
    {
        get => _label;
        set
        {
            _label = value ?? "";
            Caption(_label);
        }
    }

    /// <summary>One that is too long for the button gets smaller letters.</summary>
    private void Caption(string text)
    {
        // The field must grow freely first, or its width would not tell how long the text really
        // is.
        textField.overflowMethod = (int)UiOverflow.ResizeFreely;
        textField.text = text;
        // A text of 110 on a button of 120 stays as it is; one of 130 is shrunk into 96. A button
        // no wider than both rims is left out, as the room would be zero or less.
        if (textField.width <= bg.width || bg.width <= Rim * 2)
            return;
        textField.overflowMethod = (int)UiOverflow.Shrink;
        textField.SetDimensions(bg.width - (Rim * 2), bg.height);
    }

    public int fontSize
    {
        get => textField.fontSize;
        set
        {
            textField.fontSize = value;
            // Takes the shown text and not _label, so that a running countdown stays in the
            // caption.
            Caption(textField.text);
        }
    }

    public TextField txt => textField;

    public override string name
    {
        get => base.name;
        set
        {
            base.name = value;
            // buildShowItem sets the name before it makes bg.
            if (bg != null)
                bg.name = value;
        }
    }

    /// <summary>A number of <see cref="Style"/>.</summary>
    public void setStyle(int style)
    {
        _style = style;
        updateBgState();
    }

    private void updateBgState()
    {
        var skin = Client.Style.getInstance().getStyleSkin(_style);
        // The first sprite of a skin is the normal one, the second the pressed one. A skin with
        // just one gives null here, and then AtlasImage.ShowPressed doesn't swap the picture.
        bg.clickSprite = skin.spriteNames.ElementAtOrDefault(1);
        bg.setAltas(skin.uiatlas, skin.spriteNames.FirstOrDefault(), LoadPriority);
        bg.setSacle(1, 1, 1);
        // A button takes presses, also when nobody hears them.
        bg.checkListener();
    }

    public override void SetDimensions(int w, int h)
    {
        base.SetDimensions(w, h);
        bg.SetDimensions(w, h);
        textField.SetDimensions(w, h);
        Caption(textField.text);
    }

    /// <summary>
    /// Asks the picture, because without a set size it takes that of its sprite once the atlas has
    /// loaded.
    /// </summary>
    public override int width => bg.width;

    public override int height => bg.height;

    public override void setDepth(int value)
    {
        base.setDepth(value);
        bg.setDepth(value);
        textField.setDepth(value + 1);
    }

    public int flip
    {
        get => bg.flip;
        set => bg.flip = value;
    }

    // ---- off for a while

    public void setBtnEnable(bool enabled)
    {
        // onDisTimer calls this on every tick, so repeats have to end here.
        if (enabled == _btnEnable)
            return;
        _btnEnable = enabled;
        bg.mouseEnable = enabled;
        bg.setGray(!enabled);
        textField.setGray(!enabled);
        bg.setSacle(1, 1, 1);
    }

    /// <param name="type">1 counts below the button, 0 in its caption.</param>
    public void setDisableTime(float seconds, int type)
    {
        (startDisTime, disLen) = (Clock.Real, seconds);
        if (type == 1 && disTimer == null && content.Exists())
        {
            disTimer = new TextField(content);
            // Not handed to Own, so colour, gray and layer set on the button don't reach it, and
            // Reset has to dispose of it.
            disTimer.setIsPool(false);
            (disTimer.pivot, disTimer.overflowMethod) = ((int)UiPivot.Center, (int)UiOverflow.ResizeFreely);
            (disTimer.text, disTimer.fontSize) = (_label, 18);
            disTimer.setDepth(3);
            disTimer.setLocation(0, -50, 0);
            disTimer.color = CountdownColor;
        }
        FrameTimerManager.getInstance().add("btn_dis", 0.1f, onDisTimer, -1);
        // Turns the button off now and not at the first tick. It has to follow add: with 0 seconds
        // or less it removes the callback at once, which also ends a countdown that is still
        // running.
        onDisTimer(0);
    }

    private void onDisTimer(float deltaTime)
    {
        // Measured from the start time and not summed from deltaTime, so late ticks do no harm.
        // The rest is cut, not rounded: 5 seconds with 1.2 gone leave 3.8 and show 3, and the last
        // second shows 0.
        var remaining = disLen - (Clock.Real - startDisTime);
        if (remaining > 0)
        {
            // Repeated on each tick, so turning the button on from elsewhere lasts only until the
            // next one.
            setBtnEnable(false);
            var seconds = ((int)remaining).ToString(CultureInfo.InvariantCulture);
            if (disTimer != null)
                disTimer.text = seconds + "s";
            Caption(disTimer != null ? _label : $"{_label}({seconds}s)");
            return;
        }
        FrameTimerManager.getInstance().removeCallback(onDisTimer);
        setBtnEnable(true);
        Caption(_label);
        if (disTimer != null)
            disTimer.text = "";
    }

    // ---- the pool

    [Unscripted]
    public override void doWhenGetOutPool()
    {
        base.doWhenGetOutPool();
        // Reset has emptied the picture and its pressed sprite, so the style has to be applied
        // anew.
        updateBgState();
    }

    internal override void Reset()
    {
        base.Reset();
        base.name = "Button";
        // A pooled button would otherwise go on ticking and turn itself off in the hands of its
        // next user.
        FrameTimerManager.getInstance().removeCallback(onDisTimer);
        disTimer?.dispose();
        disTimer = null;
        _btnEnable = true;
        _label = "";
        _style = Client.Style.STYLE1;
        SetUpParts();
        // The parts' Reset has set the picture to (0, 0). This comes after SetUpParts because
        // Caption measures with the font size set there.
        SetDimensions(120, 40);
    }
}
