using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A widget around one of the engine's: hears presses, grows a little under the finger, takes colours as text.</summary>
[Scripted]
public class SimpleComponent : UIComponent
{
    private const float PressedScale = 1.1f;

    // Widgets stand a thousand units beside the world's middle, where places are no more exact than this.
    private const float Inexactness = 0.05f;

    // Who hears of a press, and of its end.
    private readonly HandlerList<Action<SceneObject>> list = new("a press handler");
    private readonly HandlerList<Action<SceneObject>> mouseUpList = new("a release handler");
    private UiListener? listener;
    protected BoxCollider? box;
    protected int _pivot = (int)UiPivot.Left;
    protected string _colorStr = "";
    private float _alpha = 1;
    private bool _mouseEnable = true;
    private bool _isPressed;

    /// <summary>The engine's widget.</summary>
    public UiWidget? widget;

    /// <summary>It grows while it is pressed.</summary>
    public bool clickScale = true;

    public SimpleComponent(SceneObject? go) : base(go)
    {
    }

    public UiWidget? uiwidget => widget;

    /// <summary>Whether a point of the world lies in the click area; its edges count.</summary>
    public bool checkBounds(Vector3 point)
    {
        if (!box.Exists() || !box.Enabled || !content.Exists())
            return false;
        var from = content.ToLocal(point) - box.Center;
        return MathF.Abs(from.X) <= (box.Size.X / 2) + Inexactness && MathF.Abs(from.Y) <= (box.Size.Y / 2) + Inexactness;
    }

    // ---- size and place

    /// <summary>Counted as <see cref="UiPivot"/> does. The stored place becomes that of the new pivot.</summary>
    public virtual int pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            if (!widget.Exists())
                return;
            widget.Pivot = (UiPivot)value;
            setLocation(_posX, _posY, _posZ);
            resetzBoxPos();
        }
    }

    public override void SetDimensions(int w, int h)
    {
        (_w, _h) = (w, h);
        if (!widget.Exists())
            return;
        widget.SetSize(w, h);
        resizeBoxSize();
        resetzBoxPos();
    }

    public override int width => widget.Exists() ? widget.Width : _w;

    public override int height => widget.Exists() ? widget.Height : _h;

    [Unscripted]
    public virtual void resizeBoxSize()
    {
        if (box.Exists() && widget is { ResizesClickArea: true })
            box.Size = new Vector3(_w, _h, 0);
    }

    /// <summary>Puts the click area over the widget, whatever its pivot.</summary>
    [Unscripted]
    public virtual void resetzBoxPos() => CenterBox(_w, _h);

    protected void CenterBox(int w, int h)
    {
        if (!box.Exists() || _pivot is < 0 or > 8)
            return;
        var (column, row) = (_pivot % 3, _pivot / 3);
        box.Center = new Vector3((1 - column) * (w / 2), (row - 1) * (h / 2), 0);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        if (widget.Exists())
            widget.Depth = value;
    }

    // ---- touches

    public bool mouseEnable
    {
        get => _mouseEnable;
        set
        {
            _mouseEnable = value;
            if (value)
                checkListener();
            else
                SwitchTouches(false);
        }
    }

    private void SwitchTouches(bool on)
    {
        // The release of a press that switched them off won't arrive.
        if (!on && _isPressed)
            ShowPressed(false);
        if (listener.Exists())
            listener.Enabled = on;
        if (box.Exists())
            box.Enabled = on;
    }

    /// <summary>From now on touches arrive.</summary>
    [Unscripted]
    public void checkListener()
    {
        if (!listener.Exists() && widget.Exists())
        {
            listener = UiListener.On(widget.Object);
            listener.Press = onPress;
            box = widget.Object.GetOrAdd<BoxCollider>();
            box.Size = new Vector3(widget.Width, widget.Height, 0);
            widget.ResizesClickArea = true;
            resetzBoxPos();
        }
        SwitchTouches(_mouseEnable);
    }

    /// <summary>Runs when the finger goes down.</summary>
    public void addClickFuntion(LuaTable? table, LuaFunction? fun)
    {
        checkListener();
        list.Add(table, fun);
    }

    public void addClickFuntion(Action<SceneObject> handler)
    {
        checkListener();
        list.Add(handler);
    }

    /// <summary>Runs when the finger goes up, wherever it is then.</summary>
    public void addMouseUpFuntion(LuaTable? table, LuaFunction? fun)
    {
        checkListener();
        mouseUpList.Add(table, fun);
    }

    public void addMouseUpFuntion(Action<SceneObject> handler)
    {
        checkListener();
        mouseUpList.Add(handler);
    }

    public void removeClickFuntion(LuaTable? table, LuaFunction? fun) => list.Remove(table, fun);

    public void removeClickFuntion(Action<SceneObject> handler) => list.Remove(handler);

    public void removeMouseUpFuntion(LuaTable? table, LuaFunction? fun) => mouseUpList.Remove(table, fun);

    public void removeMouseUpFuntion(Action<SceneObject> handler) => mouseUpList.Remove(handler);

    [Unscripted]
    public override void callUIItemClick()
    {
        if (!widget.Exists())
            return;
        var go = widget.Object;
        var clearings = mouseUpList.Clearings;
        list.Call(handler => handler(go), content);
        if (clearings == mouseUpList.Clearings)
            mouseUpList.Call(handler => handler(go), content);
    }

    [Unscripted]
    public virtual void onPress(SceneObject go, bool state)
    {
        // A press can close its window, and the next one may get this widget: the release is not meant for it.
        if (!_mouseEnable || (!state && !_isPressed))
            return;
        ShowPressed(state);
        (state ? list : mouseUpList).Call(handler => handler(go), content);
    }

    private protected virtual void ShowPressed(bool pressed)
    {
        _isPressed = pressed;
        if (clickScale)
            ScaleTo(new Vector3(_scaX, _scaY, _scaZ) * (pressed ? PressedScale : 1));
    }

    public virtual void clearListener()
    {
        SwitchTouches(false);
        list.Clear();
        mouseUpList.Clear();
        clickScale = true;
    }

    // ---- colour

    public float alpha
    {
        get => _alpha;
        set
        {
            _alpha = value;
            if (widget.Exists())
                widget.Alpha = value;
        }
    }

    public override Color color
    {
        get => base.color;
        set
        {
            base.color = value;
            Paint(value);
        }
    }

    /// <summary>A decimal ARGB number such as "4283519313"; "" is black.</summary>
    public virtual string colorStr
    {
        get => _colorStr;
        set
        {
            value ??= "";
            if (value == _colorStr)
                return;
            _colorStr = value;
            Paint(ParseColor(value, Color.Black));
        }
    }

    /// <summary>With the colour's own alpha: one that had faded away shows again.</summary>
    private protected virtual void Paint(Color wanted)
    {
        if (widget.Exists())
            widget.Color = Tinted(wanted);
    }

    /// <summary>The tint may have changed since the colour was set. One given as text shows already; a motion may be at work on the alpha.</summary>
    protected void RefreshColor(float? alpha = null)
    {
        if (_colorStr.Length == 0 && widget.Exists())
            widget.Color = Tinted(_color) with { A = alpha ?? widget.Alpha };
    }

    /// <summary>The colour of a decimal ARGB number.</summary>
    /// <param name="empty">What "" stands for, if it may come.</param>
    protected internal static Color ParseColor(string argb, Color? empty = null)
    {
        if (argb == "" && empty is { } known)
            return known;
        if (!uint.TryParse(argb, CultureInfo.InvariantCulture, out var number))
            throw new FormatException($"\"{argb}\" is no colour: a decimal ARGB number such as \"4283519313\" is.");
        return Color.Hex(number & 0xffffff, (number >> 24) / 255f);
    }

    public override void setGray(bool show)
    {
        if (show == isGray)
            return;
        base.setGray(show);
        if (show || _colorStr.Length == 0)
            return;
        // Once more, although it is the same text.
        var text = _colorStr;
        _colorStr = "";
        colorStr = text;
    }

    // ---- the pool

    internal override void Reset()
    {
        base.Reset();
        clearListener();
        DropStrangers();
        if (widget.Exists())
        {
            widget.Enabled = true;
            widget.ResizesClickArea = false;
            widget.Material = null;
            widget.Resized = null;
            widget.Filled = null;
            widget.HitTest = null;
            widget.Rendering = null;
        }
        _colorStr = "";
        alpha = 1;
        color = Color.White;
        pivot = (int)UiPivot.Center;
        _mouseEnable = true;
        setLocation(0, 0, 0);
        setSacle(1, 1, 1);
        setRot(0, 0, 0, 1);
    }
}
