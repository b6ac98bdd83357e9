/*
 * Turns a whole number and its maximum into the width of a filled image and places the light,
 * model, number and knob to match. setValue does all of it and then tells the sliding handlers;
 * setPercent changes only the fill, light and knob. While the knob is held, a frame timer runs
 * onSliding, which turns the pointer's way into a value and goes through setValue too; letting go
 * stops the timer and calls the end handlers. Sizes, offsets and the maximum should be set before
 * the value, since setting them does not work out the fill again.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

public delegate void ProcessSliderDelegate(float value);

/// <summary>A bar whose filled part shows a value, with a number, a light or a model at its end, or a knob to drag.</summary>
[Scripted]
public sealed class ProgressBar : CompositeComponent
{
    private const int LeastWidth = 5;

    private readonly HandlerList<ProcessSliderDelegate> slidingCFuns = new("a handler of a sliding bar");
    private readonly HandlerList<ProcessSliderDelegate> slideEndCFuns = new("a handler of a bar that was let go");
    private TextField numTxt = null!;
    private AtlasImage proBg = null!;
    private AtlasImage proBar = null!;
    private AtlasImage? slider;
    private AtlasImage? proEffBar;
    private UIEffect? proModelBar;
    private int _barOffsetWidth = 4;
    private int _barOffsetHeight = 4;
    private int _barOffsetEff = 4;
    private int _barOffsetModel = 4;
    private int _barEffOffsetHeight;
    private int _maxValue = 100;
    private string? _text;
    /// <summary>
    /// As it was given, not limited to the maximum; the end handlers get it when the knob is let
    /// go.
    /// </summary>
    private int _value;
    private bool isSliding;
    /// <summary>
    /// Both starts are in the bar's own space, so their difference to the present pointer can be
    /// added directly.
    /// </summary>
    private float startSliderPos;
    private float startMousePos;

    /// <summary>The light hides near both ends.</summary>
    public bool isShowEffBar = true;

    public ProgressBar(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "ProgressBar";
        proBg = Own(new AtlasImage(content));
        proBar = Own(new AtlasImage(content) { pivot = (int)UiPivot.Left });
        numTxt = Own(new TextField(content) { pivot = (int)UiPivot.Center });
    }

    /// <summary>
    /// The width of the fill at the maximum. It is 0 while the bar has no size, so whoever divides
    /// by it has to check first.
    /// </summary>
    private int Full => Math.Max(_w - _barOffsetWidth, 0);

    // ---- parts

    public TextField txt => numTxt;

    public AtlasImage progressBg => proBg;

    public AtlasImage progressBar => proBar;

    public int bgPivot
    {
        set => proBg.pivot = value;
    }

    public int barPivot
    {
        set => proBar.pivot = value;
    }

    public int bgFlip
    {
        set => proBg.flip = value;
    }

    public int barFlip
    {
        set => proBar.flip = value;
    }

    public void setBarAtlas(string? atlas, string? sprite) => proBar.setAltas(atlas, sprite);

    public void setBarBgAtlas(string? atlas, string? sprite) => proBg.setAltas(atlas, sprite);

    /// <summary>How much smaller the filled part is than the bar.</summary>
    public void setBarOffset(int offsetWidth, int offsetHeight)
    {
        (_barOffsetWidth, _barOffsetHeight) = (offsetWidth, offsetHeight);
        // Sizes the fill again with the new margins, which also shows it at full width until the
        // next setValue or setPercent.
        SetDimensions(_w, _h);
    }

    public void setNumTxtOffset(float x, float y) => numTxt.setLocation(x, y, 0);

    public void setNumTxtSize(int w, int h) => numTxt.SetDimensions(w, h);

    /// <summary>
    /// SetDimensions places the fill anew, so this offset has to be set after it.
    /// </summary>
    public void setBarPosOffset(float x, float y) => proBar.setLocation(x, y, 0);

    /// <summary>A light at the end of the filled part.</summary>
    public void createBarEff(string? atlas, string? sprite, int w, int h, int effOffset, int effHeight)
    {
        // Scripts go on with a bar whose window has closed. Nobody would take away what is made for it now, here and below.
        if (isDispose)
            return;
        (_barOffsetEff, _barEffOffsetHeight) = (effOffset, effHeight);
        // Made once and then only given another picture and size. Its place comes with the next
        // ShowFill, measured from the bar's middle: at a full width of 200, an offset of 100 puts
        // it at the end of the fill.
        if (proEffBar == null)
        {
            proEffBar = UICreate.createUIAtlasImage(content, "", "", 0, 0, 0, 0);
            proEffBar.setIsPool(false);
            proEffBar.setDepth(5);
        }
        proEffBar.setAltas(atlas, sprite);
        proEffBar.SetDimensions(w, h);
    }

    /// <summary>A model at the end of the filled part.</summary>
    public void createBarModel(string? url, string? modelName, float scale, int modelOffset)
    {
        if (isDispose)
            return;
        // Counted from the bar's middle, like the offset of the light. Only setValue moves the
        // model; setPercent leaves it where it is.
        _barOffsetModel = modelOffset;
        if (proModelBar == null)
        {
            proModelBar = UICreate.createUIEffect(content, null, null, 0, 0);
            proModelBar.setIsPool(false);
        }
        proModelBar.checkAddEffect = 0;
        proModelBar.setUrl(url, modelName);
        proModelBar.SetRenderQueue(proBg, 2, UIEffect.NormalSort);
        proModelBar.setSacle(scale, scale, scale);
        proModelBar.content!.LocalRotation = Quaternion.Identity;
    }

    /// <summary>A knob to drag the value with.</summary>
    public void createSlider(string? atlas, string? sprite)
    {
        if (isDispose)
            return;
        if (slider == null)
        {
            slider = UICreate.createUIAtlasImage(content, atlas, sprite, 0, 0, 0, 0);
            slider.setIsPool(false);
            // Puts the new knob at the end of the present fill at once, without waiting for a
            // value.
            ShowFill(proBar.width);
        }
        slider.setAltas(atlas, sprite);
        slider.setDepth(depth + 3);
        slider.addClickFuntion(onSliderMouseDown);
        slider.addMouseUpFuntion(onSliderMouseUp);
    }

    // ---- the value

    public void setMaxValue(int max) => _maxValue = max;

    public int getMaxValue() => _maxValue;

    /// <summary>"{1}" stands for the value. "" hides the number.</summary>
    public void setText(string? format)
    {
        // The number itself is written by the next setValue. With null that step is skipped, and
        // the field is hidden here.
        _text = format;
        numTxt.setEnable(!string.IsNullOrEmpty(format));
    }

    public void setValue(int value)
    {
        _value = value;
        // The double keeps the product from overflowing. At a full width of 200 and a maximum of
        // 100, 50 gives 100, while 1 gives 2 and is raised to 5. A maximum of 0 gives the least
        // width instead of a division by zero.
        var width = _maxValue == 0 ? LeastWidth : FillTo((double)value * Full / _maxValue);
        ShowFill(width);
        proModelBar?.setLocation(width - _barOffsetModel, 23, -20);
        if (_text != null)
            numTxt.text = LanUtil.formateStr([_text, value.ToString(CultureInfo.InvariantCulture)]);
        // Comes last, so handlers find the bar already drawn. They are called for an unchanged
        // value as well, and get the number unlimited, so a handler that calls setValue needs its
        // own condition to end.
        slidingCFuns.Call(handler => handler(value), (float)value);
    }

    /// <summary>
    /// The fraction runs from 0 to 1 and what lies beyond is cut off. The stored value, number,
    /// model and handlers are left alone.
    /// </summary>
    public void setPercent(float fraction) => ShowFill(FillTo(Full * fraction));

    /// <summary>
    /// Limits to the full width before the cast, so a huge value can't overflow the int. The least
    /// width is applied last and wins even on a bar narrower than that.
    /// </summary>
    private int FillTo(double width) => Math.Max(LeastWidth, (int)Math.Min(Full, width));

    private void ShowFill(int width)
    {
        proBar.SetDimensions(width, _h - _barOffsetHeight);
        if (proEffBar != null)
        {
            // Rounded to hundredths before the comparison: at a full width of 200, a fill of 5
            // becomes 0.02 and hides the light, 6 becomes 0.03 and shows it. Without any width the
            // ratio counts as 0.
            var ratio = Full == 0 ? 0 : Math.Round((decimal)width / Full, 2);
            var hidden = isShowEffBar && ratio is < 0.03m or > 0.97m;
            proEffBar.setEnable(!hidden);
            if (!hidden)
                proEffBar.setLocation(width - _barOffsetEff, _barEffOffsetHeight);
        }
        // The bar's middle is 0, so a fill of 100 out of 200 puts the knob at 0. Its height is
        // kept.
        slider?.setLocation(width - (Full / 2), slider.content!.LocalPosition.Y);
    }

    // ---- dragging

    public void addSlidingFun(ProcessSliderDelegate callback) => slidingCFuns.Add(callback);

    public void addSlidingFun(LuaTable? table, LuaFunction? fun) => slidingCFuns.Add(table, fun);

    public void removeSlidingFun(ProcessSliderDelegate callback) => slidingCFuns.Remove(callback);

    public void removeSlidingFun(LuaTable? table, LuaFunction? fun) => slidingCFuns.Remove(table, fun);

    public void addSlideEndFun(ProcessSliderDelegate callback) => slideEndCFuns.Add(callback);

    public void addSlideEndFun(LuaTable? table, LuaFunction? fun) => slideEndCFuns.Add(table, fun);

    public void removeSlideEndFun(ProcessSliderDelegate callback) => slideEndCFuns.Remove(callback);

    public void removeSlideEndFun(LuaTable? table, LuaFunction? fun) => slideEndCFuns.Remove(table, fun);

    /// <summary>
    /// Going through the bar's own space keeps the knob under the finger in a scaled window.
    /// </summary>
    private float PointerX() => UiRoot.Camera is { } camera ? content!.ToLocal(camera.ScreenToWorld(new Vector3(Input.MousePosition, 0))).X : 0;

    private void onSliderMouseDown(SceneObject go)
    {
        // A second press during a drag must not replace the starting points.
        if (isSliding)
            return;
        isSliding = true;
        (startSliderPos, startMousePos) = (slider!.content!.LocalPosition.X, PointerX());
        FrameTimerManager.getInstance().add("slider", FrameTimerManager.EveryStep, onSliding, -1);
    }

    private void onSliding(float deltaTime)
    {
        if (Full == 0 || !content.Exists())
            return;
        var half = Full / 2f;
        // Reckoned from the start of the drag and not from the last step, so rounding to whole
        // values doesn't add up.
        var place = Math.Clamp(startSliderPos + PointerX() - startMousePos, -half, half);
        // With a full width of 200 and a maximum of 100, a knob dragged from 0 to 30 gives 100 *
        // 130 / 200 = 65, and setValue puts it back at 30. The long keeps a large maximum from
        // overflowing.
        setValue((int)((long)_maxValue * (int)(half + place) / Full));
    }

    private void onSliderMouseUp(SceneObject go)
    {
        // The drag is over before the handlers hear of it, so they may set the value themselves.
        stopSliding();
        slideEndCFuns.Call(handler => handler(_value), (float)_value);
    }

    private void stopSliding()
    {
        isSliding = false;
        FrameTimerManager.getInstance().removeCallback(onSliding);
    }

    // ---- look

    public override void SetDimensions(int w, int h)
    {
        base.SetDimensions(w, h);
        proBg.SetDimensions(w, h);
        proBar.SetDimensions(w - _barOffsetWidth, h - _barOffsetHeight);
        var half = (w - _barOffsetWidth) / 2;
        // The fill starts at the left edge, or at the right one with the right pivot, and grows
        // from there. The pivot is read only here, so barPivot has to be set before the size.
        proBar.setLocation(proBar.pivot == (int)UiPivot.Right ? half : -half, 0);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        // The parts take the depths from value to value + 4. The model has none here, as it
        // follows the drawing of the background.
        proBg.setDepth(value);
        proBar.setDepth(value + 1);
        proEffBar?.setDepth(value + 2);
        numTxt.setDepth(value + 3);
        slider?.setDepth(value + 4);
    }

    [Unscripted]
    public override void SetLayer(int layer)
    {
        base.SetLayer(layer);
        slider?.SetLayer(layer);
    }

    // ---- the end

    internal override void Reset()
    {
        base.Reset();
        barPivot = (int)UiPivot.Left;
        slider?.dispose();
        slider = null;
        // Without this the timer would go on calling a bar that was reset in the middle of a drag.
        stopSliding();
        // The next user must not call the handlers of the last one. The maximum, text and offsets
        // stay as they were set.
        slidingCFuns.Clear();
        slideEndCFuns.Clear();
    }
}
