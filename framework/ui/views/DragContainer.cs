using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// An area that shows a part of its content and lets a finger move it, up and down or from side to side; beyond its ends the content
/// springs back. Widgets go below <see cref="container"/>.
/// </summary>
public class DragContainer : DisplayObject
{
    /// <summary>Rows, which move up and down.</summary>
    public static readonly int Horizontal = 1;

    /// <summary>Columns, which move from side to side.</summary>
    public static readonly int Vertical = 2;

    private const float TapUnits = 2;
    private const float NearEnough = 2;
    private const float BackEachTick = 0.15f;

    protected readonly Vector4 _rect;
    protected readonly int _dragType;
    protected float _offsetX, _offsetY;

    private BoxCollider dragcollider = null!;
    private SceneObject _container = null!;
    private bool _dragable = true;
    private float startMousePos, startContainerPos, _targetPos;
    private (float Min, float Max)? _limits;

    /// <param name="rect">What shows: the middle in x and y, width, height.</param>
    public DragContainer(SceneObject? go, Vector4 rect, int dragType) : base(go)
    {
        (_rect, _dragType) = (rect, dragType);
        buildShowItem();
    }

    public override void buildShowItem()
    {
        var panel = content!.Add<UiPanel>();
        (panel.Clips, panel.ClipSoftness) = (true, new Vector2(2));
        panel.ClipRegion = new Rect(_rect.X - (_rect.Z / 2), _rect.Y - (_rect.W / 2), _rect.Z, _rect.W);
        dragcollider = content.Add<BoxCollider>();
        (dragcollider.Center, dragcollider.Size) = (new Vector3(_rect.X, _rect.Y, 0), new Vector3(_rect.Z, _rect.W, 0));
        UiListener.On(content).Press = onPress;
        _container = UICreate.createSceneObject(content, _offsetX, _offsetY);
    }

    public SceneObject container => _container;

    protected bool MovesUpAndDown => _dragType == Horizontal;

    public bool dragable
    {
        get => _dragable;
        set => dragcollider.Enabled = _dragable = value;
    }

    // ---- where the content is

    /// <summary>Where the content rests: at the end that a list begins with.</summary>
    public void setOffsetPos(float x, float y)
    {
        (_offsetX, _offsetY) = (x, y);
        resetSize();
        _container.LocalPosition = new Vector3(x, y, 0);
    }

    public float getCurContainerPos() => MovesUpAndDown ? _container.LocalPosition.Y : _container.LocalPosition.X;

    public virtual void setCurContainerPos(float pos) =>
        _container.LocalPosition = MovesUpAndDown ? new Vector3(_offsetX, pos, 0) : new Vector3(pos, _offsetY, 0);

    // ---- how far it goes

    /// <summary>The content has changed: its size is looked up when it is next needed.</summary>
    public void resetSize() => _limits = null;

    public virtual void updateSize()
    {
        var bounds = UICreate.caculateBounds(_container);
        SetExtent(MovesUpAndDown ? bounds.max.Y - bounds.min.Y : bounds.max.X - bounds.min.X);
    }

    /// <summary>Content that is shorter than the area stays where it rests.</summary>
    protected void SetExtent(float extent)
    {
        var (start, view) = MovesUpAndDown ? (_offsetY, _rect.W) : (_offsetX, _rect.Z);
        _limits = (start, start + Math.Max(extent - view, 0));
    }

    public float minPos => Limits.Min;

    public float maxPos => Limits.Max;

    private (float Min, float Max) Limits
    {
        get
        {
            if (_limits == null)
                updateSize();
            return _limits!.Value;
        }
    }

    // ---- the finger

    public float getMousePos() => MovesUpAndDown ? Input.MousePosition.Y : Input.MousePosition.X;

    private void onPress(SceneObject go, bool isDown)
    {
        var timers = FrameTimerManager.getInstance();
        if (isDown)
        {
            timers.removeCallback(onBackPostion);
            (startMousePos, startContainerPos) = (getMousePos(), getCurContainerPos());
            timers.add("Drag", FrameTimerManager.EveryStep, onEnterFrame, -1);
            return;
        }
        timers.removeCallback(onEnterFrame);
        if (isDispose)
            return;
        if (Math.Abs(getCurContainerPos() - startContainerPos) < TapUnits)
            checkClick();
        checkPosFix();
    }

    private void onEnterFrame(float deltaTime)
    {
        if (IsThere() && UiRoot.Camera is { } camera)
            setCurContainerPos(startContainerPos + Here(camera, getMousePos()) - Here(camera, startMousePos));
    }

    /// <summary>Where a pixel lies in our own space, which a window may have scaled.</summary>
    private float Here(Camera camera, float pixel)
    {
        var point = content!.ToLocal(camera.ScreenToWorld(MovesUpAndDown ? new Vector3(0, pixel, 0) : new Vector3(pixel, 0, 0)));
        return MovesUpAndDown ? point.Y : point.X;
    }

    /// <summary>A press and release that moved nothing.</summary>
    public virtual void checkClick()
    {
    }

    // ---- the way back

    public void checkPosFix()
    {
        if (isDispose)
            return;
        var (now, limits) = (getCurContainerPos(), Limits);
        if (now < limits.Min || now > limits.Max)
            gotoTargetPos(Math.Clamp(now, limits.Min, limits.Max));
    }

    public void gotoTargetPos(float pos)
    {
        _targetPos = pos;
        if (!isDispose)
            FrameTimerManager.getInstance().add("onBackPostion", FrameTimerManager.EveryStep, onBackPostion, -1);
    }

    private void onBackPostion(float deltaTime)
    {
        if (!IsThere())
            return;
        var way = _targetPos - getCurContainerPos();
        if (Math.Abs(way) >= NearEnough)
        {
            setCurContainerPos(getCurContainerPos() + (way * BackEachTick));
            return;
        }
        setCurContainerPos(_targetPos);
        FrameTimerManager.getInstance().removeCallback(onBackPostion);
    }

    /// <summary>False when somebody has taken the scene object away, with a whole window for instance.</summary>
    private bool IsThere()
    {
        if (!content.Exists())
            dispose();
        return !isDispose;
    }

    public override void dispose()
    {
        base.dispose();
        FrameTimerManager.getInstance().removeCallback(onEnterFrame);
        FrameTimerManager.getInstance().removeCallback(onBackPostion);
    }
}
