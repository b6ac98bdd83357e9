using System.Numerics;

namespace Engine;

/// <summary>Sides in the order of the scripts' numbers, which differs from that of <see cref="UiPivot"/>.</summary>
public enum UiSide
{
    BottomLeft,
    Left,
    TopLeft,
    Top,
    TopRight,
    Right,
    BottomRight,
    Bottom,
    Center,
}

/// <summary>Keeps its object at a side of the window or of another object, whatever their size.</summary>
[Scripted]
public sealed class UiAnchor : Component
{
    private bool _placed;

    public UiSide Side { get; set; } = UiSide.Center;

    /// <summary>A part of the container's width and height to add.</summary>
    public Vector2 RelativeOffset { get; set; }

    /// <summary>Units to add.</summary>
    public Vector2 PixelOffset { get; set; }

    /// <summary>An object with a widget or a clipping panel; none stands for the window.</summary>
    public SceneObject? Container { get; set; }

    /// <summary>Places the object once and leaves it alone then.</summary>
    public bool RunOnce { get; set; }

    protected internal override void LateFrame()
    {
        if (!RunOnce || !_placed)
            Place();
    }

    public void Place()
    {
        _placed = true;
        if (AreaOf(Container) is not { } found)
            return;
        var (owner, area) = found;
        var (column, row) = Side switch
        {
            UiSide.BottomLeft => (0, 0),
            UiSide.Left => (0, 1),
            UiSide.TopLeft => (0, 2),
            UiSide.Top => (1, 2),
            UiSide.TopRight => (2, 2),
            UiSide.Right => (2, 1),
            UiSide.BottomRight => (2, 0),
            UiSide.Bottom => (1, 0),
            _ => (1, 1),
        };
        var size = new Vector2(area.Width, area.Height);
        var point = new Vector2(area.X, area.Y) + (new Vector2(column, row) / 2 * size) + (RelativeOffset * size) + PixelOffset;
        var depth = owner.ToLocal(Object.Position).Z;
        var place = owner.ToWorld(new Vector3(point, depth));
        if (Vector3.DistanceSquared(place, Object.Position) > 1e-10f)
            Object.Position = place;
    }

    private static (SceneObject Owner, Rect Area)? AreaOf(SceneObject? container)
    {
        if (container.Exists())
        {
            if (container.Get<UiWidget>() is { } widget)
                return (container, widget.LocalRect);
            if (container.Get<UiPanel>() is { Clips: true } panel)
                return (container, panel.FinalRegion);
        }
        if (UiRoot.All.Count == 0)
            return null;
        var root = UiRoot.All[0];
        var (width, height) = (root.ActiveHeight * Screen.Width / Screen.Height, root.ActiveHeight);
        return (root.Object, new Rect(-width / 2, -height / 2, width, height));
    }
}
