using System.Numerics;

namespace Engine;

/// <summary>Where a widget's place lies in its rectangle, and where a text begins.</summary>
public enum UiPivot
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

/// <summary>
/// Something flat that the nearest <see cref="UiPanel"/> above it draws. A change only marks it; the panel asks for its geometry
/// before the next drawing.
/// </summary>
[Scripted]
public abstract class UiWidget : Component
{
    /// <summary>A widget of this colour shows its picture in grey.</summary>
    public static readonly Vector3 GrayMark = new(0, 1, 1);

    private UiPivot _pivot = UiPivot.Center;
    private int _width = 100;
    private int _height = 100;
    private int _depth;
    private Color _color = Color.White;
    private Material? _material;
    private Action<Material>? _rendering;

    public UiPivot Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    public virtual int Width
    {
        get => _width;
        set
        {
            if (Change(ref _width, Math.Max(value, 0)))
                SizeChanged();
        }
    }

    public virtual int Height
    {
        get => _height;
        set
        {
            if (Change(ref _height, Math.Max(value, 0)))
                SizeChanged();
        }
    }

    /// <summary>Higher ones lie above, within their panel.</summary>
    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth == value)
                return;
            _depth = value;
            Panel?.GatherLater();
        }
    }

    public Color Color
    {
        get => _color;
        set => Change(ref _color, value);
    }

    [NotData]
    public float Alpha
    {
        get => _color.A;
        set => Color = _color with { A = value };
    }

    /// <summary>Draws with this in place of the usual material.</summary>
    public Material? Material
    {
        get => _material;
        set => Change(ref _material, value);
    }

    /// <summary>The click area on this object keeps the widget's size.</summary>
    public bool ResizesClickArea { get; set; }

    // Hooks for scripts.
    [NotData] public Action? Resized { get; set; }
    [NotData] public Action<UiWidget, int, UiGeometry>? Filled { get; set; }
    [NotData] public Func<Vector3, bool>? HitTest { get; set; }

    [NotData]
    public Action<Material>? Rendering
    {
        get => _rendering;
        set => Change(ref _rendering, value);
    }

    public UiPanel? Panel { get; private set; }

    /// <summary>What draws it; null until its panel has been drawn once.</summary>
    public UiDrawCall? DrawCall { get; internal set; }

    /// <summary>In its own space.</summary>
    public Rect LocalRect
    {
        get
        {
            var (column, row) = ((int)_pivot % 3, (int)_pivot / 3);
            return new Rect(-Width * column / 2f, -Height * (2 - row) / 2f, Width, Height);
        }
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world.</summary>
    public Vector3[] WorldCorners
    {
        get
        {
            var rect = LocalRect;
            return
            [
                Object.ToWorld(new Vector3(rect.X, rect.Y, 0)),
                Object.ToWorld(new Vector3(rect.X, rect.Top, 0)),
                Object.ToWorld(new Vector3(rect.Right, rect.Top, 0)),
                Object.ToWorld(new Vector3(rect.Right, rect.Y, 0)),
            ];
        }
    }

    internal Rect AreaInPanel => LocalRect.Moved(PlaceInPanel);

    /// <summary>The picture that its vertices take their colours from.</summary>
    internal abstract Texture? Picture { get; }

    /// <summary>Its share of the panel's geometry, kept until it changes.</summary>
    internal UiGeometry Geometry { get; } = new();

    internal bool IsChanged { get; private set; } = true;

    internal int PlaceVersion { get; private set; } = -1;

    /// <summary>From its own space into its panel's.</summary>
    private protected Matrix4x4 PlaceInPanel { get; private set; }

    /// <summary>How many widgets of its panel lie below it.</summary>
    internal int Order { get; set; }

    public virtual void SetSize(int width, int height)
    {
        (width, height) = (Math.Max(width, 0), Math.Max(height, 0));
        if (width == _width && height == _height)
            return;
        (_width, _height) = (width, height);
        MarkChanged();
        SizeChanged();
    }

    /// <summary>Takes the size of what it shows.</summary>
    public virtual void MakePixelPerfect()
    {
    }

    /// <summary>To be drawn anew.</summary>
    public void MarkChanged() => IsChanged = true;

    /// <summary>Builds its corners anew if it has changed or moved within its panel. True if they are others now.</summary>
    internal bool Follow(UiPanel panel)
    {
        // Only who has read the place hears of the next move.
        _ = Object.LocalToWorld;
        PlaceVersion = Object.PlaceVersion;
        var place = Object.LocalTo(panel.Object);
        if (!IsChanged && place == PlaceInPanel)
            return false;
        (IsChanged, PlaceInPanel) = (false, place);
        Geometry.Clear();
        try
        {
            if (_color.A > 0 && Width > 0 && Height > 0)
                Fill(Geometry);
            Filled?.Invoke(this, 0, Geometry);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"the corners of {this}");
        }
        Geometry.Finish(place);
        return true;
    }

    /// <summary>Adds its corners in its own space.</summary>
    protected abstract void Fill(UiGeometry geometry);

    protected bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        MarkChanged();
        return true;
    }

    protected void SizeChanged()
    {
        if (ResizesClickArea && Object.Get<BoxCollider>() is { } area)
        {
            area.Size = new Vector3(_width, _height, 0);
            area.Center = new Vector3(LocalRect.Center, 0);
        }
        Resized?.Invoke();
    }

    protected internal override void Switched(bool on)
    {
        if (on)
            FindPanel();
        else
            LeavePanel();
    }

    protected internal override void ParentChanged()
    {
        if (!IsOn)
            return;
        FindPanel();
        Panel?.GatherLater();
    }

    /// <summary>Looks for the panel above it again.</summary>
    public void FindPanel()
    {
        var holder = Object;
        while (holder != null && !holder.Get<UiPanel>().Exists())
            holder = holder.Parent;
        var panel = IsOn ? holder?.Get<UiPanel>() : null;
        if (panel == Panel)
            return;
        LeavePanel();
        (Panel, IsChanged) = (panel, true);
        panel?.GatherLater();
    }

    private void LeavePanel()
    {
        Panel?.GatherLater();
        Panel = null;
        DrawCall = null;
    }
}
