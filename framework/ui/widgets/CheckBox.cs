/*
 * Keeps a yes or no and shows it as one of two sprites beside a caption. The setter of seleted
 * does all the drawing: it picks the sprite from the style's skin and then the size for that
 * state. A touch on either part goes to onBoxClick, which flips the state through that setter and
 * only then tells the C# callback and the Lua one. Code that sets seleted itself changes the
 * picture and calls neither.
 */
using System.Numerics;
using Engine;

namespace Client;

public delegate void CheckBoxChange(bool seleted);

/// <summary>A box that a touch on it or on its caption ticks and clears.</summary>
[Scripted]
public sealed class CheckBox : CompositeComponent
{
    public const int CHECKBOX_STYLE1 = 0;
    private const int CaptionSize = 22;

    private AtlasImage box = null!;
    private TextField textField = null!;
    private int _style = Client.Style.STYLE2;
    private string _label = "";
    private bool _seleted;
    private Vector2 _normalSize;
    private Vector2 _selectSize;
    private CheckBoxChange? _changeFun;
    private LuaCallBack _changeLuaFun;

    public CheckBox(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "CheckBox";
        box = Own(new AtlasImage(content));
        textField = Own(new TextField(content));
        SetUpParts();
        SetDimensions(_w, _h);
        setDepth(depth);
        // Goes through the setter for its picture: the field is false already, but nothing has
        // been loaded yet. The box must exist by now.
        seleted = false;
    }

    private void SetUpParts()
    {
        (box.dispathUIClickEvent, textField.dispathUIClickEvent) = (false, false);
        box.setLocation(-23, 0, 0);
        textField.setLocation(3, 0, 0);
        (textField.pivot, textField.fontSize) = ((int)UiPivot.Left, CaptionSize);
        box.addClickFuntion(onBoxClick);
        textField.addClickFuntion(onBoxClick);
        textField.clickScale = false;
        (_normalSize, _selectSize) = (new Vector2(32, 32), new Vector2(39, 37));
    }

    /// <summary>Setting it from code tells nobody.</summary>
    public bool seleted
    {
        get => _seleted;
        set
        {
            _seleted = value;
            var skin = Client.Style.getInstance().getStyleSkin(_style);
            // Sprite 0 of the skin is the empty box, sprite 1 the ticked one.
            box.setAltas(skin.uiatlas, skin.spriteNames.ElementAtOrDefault(value ? 1 : 0));
            var size = value ? _selectSize : _normalSize;
            // Must follow setAltas, as resetSize looks up the sprite that was just named. If the
            // atlas is still loading, the size is taken when it arrives. Only (0, 0) counts: (0,
            // 32) is used as given.
            if (size == Vector2.Zero)
                box.resetSize();
            else
                box.SetDimensions((int)size.X, (int)size.Y);
        }
    }

    /// <summary>Hears what the user does; there is room for one callback.</summary>
    public void addBoxChange(CheckBoxChange? callback) => _changeFun = callback;

    public void addBoxChange(LuaTable? table, LuaFunction? fun) => LuaCallBack.Put(ref _changeLuaFun, table, fun, "a ticked box");

    public void setBoxEnable(bool enabled) => (box.mouseEnable, textField.mouseEnable) = (enabled, enabled);

    /// <summary>From the next change on. (0, 0) stands for the sprite's own size.</summary>
    public void setStateSize(Vector2 normal, Vector2 select) => (_normalSize, _selectSize) = (normal, select);

    public void setStyle(int style)
    {
        _style = style;
        // The same value again, just to load the picture of the new style; no callback runs.
        seleted = _seleted;
    }

    public string label
    {
        get => _label;
        set => textField.text = _label = value ?? "";
    }

    public TextField txt => textField;

    private void onBoxClick(SceneObject go)
    {
        // Changed first, so that a callback that reads seleted sees the same value that it is
        // given.
        seleted = !_seleted;
        _changeFun?.Invoke(_seleted);
        _changeLuaFun.fun?.Call(_changeLuaFun.table, _seleted);
    }

    /// <summary>
    /// Works like a touch, callbacks included, also after setBoxEnable(false), which only sets
    /// mouseEnable on the parts.
    /// </summary>
    [Unscripted]
    public override void callUIItemClick() => onBoxClick(content!);

    public override void SetDimensions(int w, int h)
    {
        base.SetDimensions(w, h);
        // Only the caption follows; the box keeps the size that belongs to its state.
        textField.SetDimensions(w, h);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        box.setDepth(value);
        textField.setDepth(value);
    }

    // ---- the pool

    [Unscripted]
    public override void doWhenGetOutPool()
    {
        base.doWhenGetOutPool();
        // Reset has emptied the box, and this setter loads the picture again. It also clears a
        // tick left by the last user, which Reset leaves in _seleted.
        seleted = false;
    }

    internal override void Reset()
    {
        base.Reset();
        name = "CheckBox";
        _label = "";
        _style = Client.Style.STYLE2;
        _changeFun = null;
        // Drops the Lua callback as the line before drops the C# one, so that the last user hears
        // nothing of the next one's touches.
        addBoxChange(null, null);
        // Has to come after base.Reset, which resets the parts and with them what is set here. It
        // also brings back the usual sizes, 32 x 32 and 39 x 37.
        SetUpParts();
        SetDimensions(120, 40);
    }
}
