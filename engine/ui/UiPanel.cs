using System.Numerics;

namespace Engine;

/// <summary>
/// Draws the widgets below it, up to the next panel. Panels lie over each other by their depth. Below a <see cref="UiRoot"/> it
/// belongs to the interface; elsewhere it hangs in the world, whose things hide its widgets.
/// </summary>
[Scripted]
public sealed partial class UiPanel : Component
{
    // Those that are on, the lowest first.
    private static readonly List<UiPanel> Panels = [];
    private static readonly Drawer Together = new();

    private int _depth;
    private int _startingQueue = -1;
    private bool _clips;
    private Rect _region = new(-150, -150, 300, 300);
    private Vector2 _softness = new(4, 4);
    private Vector2 _offset;

    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth != value)
                (_depth, _order) = (value, true);
        }
    }

    /// <summary>Its drawings take the queues from this one on; below 0 they follow the panel underneath.</summary>
    public int StartingQueue
    {
        get => _startingQueue;
        set
        {
            if (_startingQueue != value)
                (_startingQueue, _order) = (value, true);
        }
    }

    /// <summary>Widgets, and their click areas, end at the region's edge.</summary>
    public bool Clips
    {
        get => _clips;
        set => (_clips, _clip) = (value, true);
    }

    /// <summary>In the panel's space, before <see cref="ClipOffset"/>.</summary>
    public Rect ClipRegion
    {
        get => _region;
        set => (_region, _clip) = (value, true);
    }

    /// <summary>Over how many units the widgets fade out.</summary>
    public Vector2 ClipSoftness
    {
        get => _softness;
        set => (_softness, _clip) = (value, true);
    }

    public Vector2 ClipOffset
    {
        get => _offset;
        set => (_offset, _clip) = (value, true);
    }

    public Rect FinalRegion => _region with { X = _region.X + _offset.X, Y = _region.Y + _offset.Y };

    /// <summary>Moves the panel. Its region, if it clips, stays where it is: the content passes through below.</summary>
    public void ScrollBy(Vector3 way)
    {
        Object.LocalPosition += way;
        if (Clips)
            ClipOffset -= new Vector2(way.X / Object.LocalScale.X, way.Y / Object.LocalScale.Y);
    }

    /// <summary>True when nothing cuts a world point off.</summary>
    public bool Shows(Vector3 worldPoint)
    {
        for (var panel = this; panel != null; panel = panel.Above)
        {
            var point = panel.Object.ToLocal(worldPoint);
            if (panel.Clips && !panel.FinalRegion.Contains(new Vector2(point.X, point.Y)))
                return false;
        }
        return true;
    }

    private UiPanel? Above => Object.Parent?.GetInParents<UiPanel>();

    protected internal override void Created()
    {
        // Widgets that came before their panel, or that belonged to the one above.
        foreach (var widget in Object.GetAll<UiWidget>())
            widget.FindPanel();
    }

    protected internal override void Switched(bool on)
    {
        (_order, _clip) = (true, true);
        if (on)
        {
            if (Panels.Count == 0)
                Graphics.Register(Together);
            Panels.Add(this);
        }
        else
        {
            Panels.Remove(this);
            if (Panels.Count == 0)
                Graphics.Unregister(Together);
        }
    }

    protected internal override void ParentChanged() => _clip = true;

    protected internal override void Destroyed()
    {
        foreach (var widget in Object.GetAll<UiWidget>())
            widget.FindPanel();
    }
}
