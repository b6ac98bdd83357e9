using System.Numerics;
using Engine;

namespace Client;

/// <summary>A widget that can be used again: it has a size and colour, a grey state, and goes back to its pool when its window closes.</summary>
[Scripted]
public class UIComponent : DisplayObject, IPoolable
{
    /// <summary>The widgets' shaders draw this colour as grey.</summary>
    private static readonly Color GrayMark = new(UiWidget.GrayMark.X, UiWidget.GrayMark.Y, UiWidget.GrayMark.Z);

    protected Color _color = Color.White;
    protected int _w = 100;
    protected int _h = 30;
    private bool _isPool = true;
    private bool _isParked;

    [Unscripted] public PoolConnect? pc;
    [Unscripted] public Color oldColor = Color.White;
    [Unscripted] public bool isGray;

    /// <summary>Grows when the widget goes back to its pool, so that one who still holds it can tell.</summary>
    [Unscripted] public int uses;

    public UIComponent(SceneObject? go) : base(go)
    {
    }

    public UiAnchor? uIAnchor { get; private set; }

    /// <summary>Its colour while it is grey.</summary>
    protected virtual Color GrayColor => GrayMark;

    /// <summary>With the tint that the web interface wants for all widgets. The mark would no longer be one.</summary>
    protected static Color Tinted(Color color) => color == GrayMark ? color : color * PhpDefineData.Current._color;

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        pc = content!.GetOrAdd<PoolConnect>();
        (pc.poolTarget, pc.isPool) = (this, _isPool);
    }

    /// <summary>Parts of a larger widget don't go back by themselves.</summary>
    [Unscripted]
    public void setIsPool(bool val)
    {
        _isPool = val;
        if (pc != null)
            pc.isPool = val;
    }

    [Unscripted] public bool isPoolDispose => isDispose;

    public virtual void SetDimensions(int w, int h) => (_w, _h) = (w, h);

    /// <param name="side">Counted as <see cref="UiSide"/> does.</param>
    public virtual void addAnchor(string? containerName, int side, Vector2 relativeOffset, Vector2 pixelOffset)
    {
        if (!content.Exists())
            return;
        uIAnchor ??= content.Add<UiAnchor>();
        SetAnchor(uIAnchor, containerName, side, relativeOffset, pixelOffset);
    }

    internal static void SetAnchor(UiAnchor anchor, string? containerName, int side, Vector2 relativeOffset, Vector2 pixelOffset)
    {
        (anchor.Side, anchor.RelativeOffset, anchor.PixelOffset) = ((UiSide)side, relativeOffset, pixelOffset);
        if (!string.IsNullOrEmpty(containerName) && Scenes.FindObject(containerName) is { } container)
            anchor.Container = container;
    }

    public virtual int width => _w;

    public virtual int height => _h;

    /// <summary>Each class has a pool of its own, if it is registered.</summary>
    [Unscripted]
    public Type getPoolType() => GetType();

    [Unscripted]
    public virtual void doWhenReturnPool()
    {
        uses++;
        Reset();
        if (content.Exists())
        {
            // A motion of the last owner would go on under the next one.
            TweenUtil.getInstance().stop(content);
            content.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            setParent(ContainerUtil.getConainer("pool_ui"), -1);
        }
        setEnable(false);
        _isParked = true;
    }

    /// <summary>Forgets what was made of the widget.</summary>
    internal virtual void Reset()
    {
        // Left over from a background, it would hide the next widget behind its own window.
        setDepth(0);
        setGray(false);
        uIAnchor?.DestroyNow();
        (oldColor, uIAnchor) = (Color.White, null);
    }

    /// <summary>What others have hung on the widget ends with their window, as it would elsewhere. The click area comes back with the next handler.</summary>
    protected void DropStrangers()
    {
        if (!content.Exists())
            return;
        foreach (var child in content.Children.ToArray())
        {
            if (!IsPart(child))
                child.DestroyNow();
        }
        foreach (var component in content.Components.ToArray())
        {
            if (component is not (PoolConnect or UiWidget) && !IsPart(component))
                component.DestroyNow();
        }
    }

    /// <summary>The widget is made of this object or component, and keeps it for its next use. Pictures and texts need not be named.</summary>
    private protected virtual bool IsPart(EngineObject part) => false;

    [Unscripted]
    public virtual void doWhenGetOutPool()
    {
        // Scripts go on with a widget whose window has closed: answers from the server come late.
        Reset();
        _isParked = false;
        setEnable(true);
    }

    /// <summary>Nobody makes a used widget appear where it waits.</summary>
    public override void setEnable(bool value) => base.setEnable(value && !_isParked);

    [Unscripted]
    public virtual void doWhenDestroy() => dispose();

    public virtual void setGray(bool show)
    {
        if (show == isGray)
            return;
        isGray = show;
        if (show)
        {
            var before = _color;
            color = GrayColor;
            oldColor = before;
        }
        else
        {
            color = oldColor;
        }
    }

    public virtual Color color
    {
        get => _color;
        set => (_color, oldColor) = (value, value);
    }

    /// <summary>As if the user had touched it.</summary>
    [Unscripted]
    public virtual void callUIItemClick()
    {
    }

    /// <summary>Runs by itself when somebody takes the scene object away.</summary>
    public override void dispose()
    {
        doWhenReturnPool();
        base.dispose();
    }
}
