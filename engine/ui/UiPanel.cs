using System.Numerics;

namespace Engine;

/// <summary>
/// Draws the widgets below it, up to the next panel. Panels lie over each other by their depth. Geometry is built anew only in
/// the panel where something changed.
/// </summary>
[Scripted]
public sealed class UiPanel : Component, IDrawable
{
    private const int FirstQueue = 3000;

    private static readonly List<UiPanel> Panels = [];
    private static bool _order = true;

    private readonly List<UiWidget> _widgets = [];
    private readonly List<UiDrawCall> _calls = [];
    private int _callCount;
    private int _depth;
    private int _startingQueue = -1;
    private bool _build;
    private bool _sort;
    private bool _clips;
    private Rect _region = new(-150, -150, 300, 300);
    private Vector2 _softness = new(4, 4);
    private Vector2 _offset;
    private Matrix4x4 _fromWorld;
    private int _placeVersion = -1;

    /// <summary>All that are on, the lowest first.</summary>
    public static IReadOnlyList<UiPanel> All => Panels;

    public int Depth
    {
        get => _depth;
        set => (_depth, _order) = (value, true);
    }

    /// <summary>Its drawings take the queues from this one on; below 0 they follow the panel underneath.</summary>
    public int StartingQueue
    {
        get => _startingQueue;
        set => (_startingQueue, _order) = (value, true);
    }

    /// <summary>The queue of its first drawing.</summary>
    public int FirstQueueInUse { get; private set; } = FirstQueue;

    /// <summary>Widgets, and their click areas, end at the region's edge.</summary>
    public bool Clips
    {
        get => _clips;
        set => (_clips, _build) = (value, true);
    }

    /// <summary>In the panel's space, before <see cref="ClipOffset"/>.</summary>
    public Rect ClipRegion
    {
        get => _region;
        set => (_region, _build) = (value, true);
    }

    /// <summary>Over how many units the widgets fade out.</summary>
    public Vector2 ClipSoftness
    {
        get => _softness;
        set => (_softness, _build) = (value, true);
    }

    public Vector2 ClipOffset
    {
        get => _offset;
        set => (_offset, _build) = (value, true);
    }

    public Rect FinalRegion => _region with { X = _region.X + _offset.X, Y = _region.Y + _offset.Y };

    public int DrawCallCount => _callCount;

    public IReadOnlyList<UiWidget> Widgets => _widgets;

    /// <summary>The nearest panel or widget above.</summary>
    public Component? ParentRect => Object.Parent?.GetInParents<UiPanel>() is { } panel
        ? Object.Parent.GetInParents<UiWidget>() is { } widget && IsBelow(widget.Object, panel.Object) ? widget : panel
        : Object.Parent?.GetInParents<UiWidget>();

    private static bool IsBelow(SceneObject? thing, SceneObject above)
    {
        for (; thing != null; thing = thing.Parent)
        {
            if (thing == above)
                return true;
        }
        return false;
    }

    /// <summary>True when nothing cuts a world point off.</summary>
    public bool Shows(Vector3 worldPoint)
    {
        for (var panel = this; panel != null; panel = panel.Object.Parent?.GetInParents<UiPanel>())
        {
            var point = panel.Object.ToLocal(worldPoint);
            if (panel.Clips && !panel.FinalRegion.Contains(new Vector2(point.X, point.Y)))
                return false;
        }
        return true;
    }

    internal void BuildLater() => _build = true;

    internal void SortLater() => _build = _sort = true;

    internal void Add(UiWidget widget)
    {
        _widgets.Add(widget);
        SortLater();
    }

    internal void Remove(UiWidget widget)
    {
        _widgets.Remove(widget);
        _build = true;
    }

    protected internal override void Switched(bool on)
    {
        _order = true;
        if (on)
        {
            Panels.Add(this);
            Graphics.Register(this);
            // Widgets that came before their panel, or that belonged to the one above.
            foreach (var widget in Object.GetAll<UiWidget>())
                widget.FindPanel();
        }
        else
        {
            Panels.Remove(this);
            Graphics.Unregister(this);
            foreach (var widget in _widgets.ToArray())
                widget.FindPanel();
        }
    }

    /// <summary>Brings the geometry of all panels up to date; once in each frame, before drawing.</summary>
    internal static void BuildAll()
    {
        for (var i = 0; i < Panels.Count; i++)
            Panels[i].Build();
        if (_order)
            Order();
    }

    /// <summary>Now, for those who need to know the drawings of a panel that was just made.</summary>
    public void Refresh()
    {
        Build();
        if (_order)
            Order();
    }

    private static void Order()
    {
        _order = false;
        var sorted = Panels.OrderBy(static panel => panel.Depth).ToArray();
        Panels.Clear();
        Panels.AddRange(sorted);
        var next = FirstQueue;
        foreach (var panel in Panels)
        {
            panel.FirstQueueInUse = panel.StartingQueue >= 0 ? panel.StartingQueue : next;
            for (var i = 0; i < panel._callCount; i++)
                panel._calls[i].RenderQueue = panel.FirstQueueInUse + i;
            if (panel.StartingQueue < 0)
                next += Math.Max(panel._callCount, 1);
        }
    }

    private void Build()
    {
        // What moves with its panel keeps its geometry.
        ref readonly var toWorld = ref Object.LocalToWorld;
        if (_placeVersion != Object.PlaceVersion)
        {
            _placeVersion = Object.PlaceVersion;
            Matrix4x4.Invert(toWorld, out _fromWorld);
        }
        for (var i = 0; i < _widgets.Count; i++)
        {
            var widget = _widgets[i];
            ref readonly var place = ref widget.Object.LocalToWorld;
            if (!widget.IsChanged && widget.PlaceVersion == widget.Object.PlaceVersion)
                continue;
            widget.PlaceVersion = widget.Object.PlaceVersion;
            widget.Rebuild(place * _fromWorld);
            _build = true;
        }
        if (!_build)
            return;
        _build = false;
        if (_sort)
        {
            _sort = false;
            var sorted = _widgets.OrderBy(static widget => widget.Depth).ToArray();
            _widgets.Clear();
            _widgets.AddRange(sorted);
        }

        var before = _callCount;
        _callCount = 0;
        UiDrawCall? call = null;
        foreach (var widget in _widgets)
        {
            if (widget.Geometry.Vertices.Count == 0)
                continue;
            if (call == null || call.Picture != widget.Picture || call.Source != widget.Material)
            {
                call?.End();
                if (_callCount == _calls.Count)
                    _calls.Add(new UiDrawCall());
                call = _calls[_callCount++];
                call.Begin(widget);
                SetClipping(call.Material);
            }
            call.Add(widget);
        }
        call?.End();
        _order |= before != _callCount;
        for (var i = 0; i < _callCount; i++)
            _calls[i].RenderQueue = FirstQueueInUse + i;
    }

    private void SetClipping(Material material)
    {
        var region = FinalRegion;
        material.Set("_ClipRegion", Clips ? new Vector4(region.Center, region.Width / 2, region.Height / 2) : default);
        material.Set("_ClipSoftness", new Vector4(Vector2.Max(_softness, new Vector2(0.01f)), 0, 0));
    }

    public void Collect(Camera camera, DrawList list)
    {
        if ((camera.CullingMask & (1 << Object.Layer)) == 0)
            return;
        for (var i = 0; i < _callCount; i++)
        {
            _calls[i].First?.Rendering?.Invoke(_calls[i].Material);
            list.Add(_calls[i].Mesh, 0, _calls[i].Material, Object.LocalToWorld);
        }
    }
}
