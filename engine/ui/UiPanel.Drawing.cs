using System.Numerics;

namespace Engine;

/// <summary>
/// How widgets become drawings. Each widget keeps its own corners until it changes; neighbours with the same picture share a
/// drawing; a drawing is sent to the graphics card again only when one of its widgets has changed.
/// </summary>
public sealed partial class UiPanel
{
    private const int FirstQueue = 3000;

    private static bool _order = true;
    private static bool _clip;

    private readonly List<UiWidget> _widgets = [];
    private readonly List<UiDrawCall> _calls = [];
    private int _callCount;
    private bool _gather = true;
    private bool _share;
    private int _placeVersion = -1;

    // What its labels were built for: where the letters lie in their texture, and how large they are.
    private (int Generation, float PixelsPerUnit) _letters;
    private Matrix4x4 _place;
    private Rect? _ownArea;

    /// <summary>The queue of its first drawing.</summary>
    public int FirstQueueInUse { get; private set; } = FirstQueue;

    public int DrawCallCount => _callCount;

    /// <summary>How many panels lie below it.</summary>
    internal int Rank { get; private set; }

    /// <summary>How large a unit is on the screen, for those whose axes are the screen's; else 0.</summary>
    internal float PixelsPerUnit { get; private set; }

    /// <summary>The rectangle around all its widgets and inner panels, as they were last drawn.</summary>
    public Rect ContentArea
    {
        get
        {
            var area = _ownArea ??= _widgets.Aggregate(default(Rect), static (area, widget) => area.With(widget.AreaInPanel));
            foreach (var inner in Panels)
            {
                // The rest of one that clips comes into view there.
                if (inner.Above == this)
                    area = area.With((inner.Clips ? inner.FinalRegion : inner.ContentArea).Moved(inner.Object.LocalTo(Object)));
            }
            return area;
        }
    }

    /// <summary>Widgets have come, gone or changed their depth.</summary>
    internal void GatherLater() => _gather = true;

    /// <summary>Brings the geometry of all panels up to date; once in each frame, before drawing.</summary>
    internal static void BuildAll()
    {
        // New letters can fill their texture, which then starts anew: all others have to move there, too.
        for (var tries = 0; tries < 3; tries++)
        {
            var generation = UiFont.Generation;
            for (var i = 0; i < Panels.Count; i++)
                Panels[i].Build();
            if (generation == UiFont.Generation)
                break;
        }
        FinishAll();
    }

    /// <summary>Now, for those who need to know the drawings of a panel that was just made.</summary>
    public void Refresh()
    {
        Build();
        FinishAll();
    }

    private static void FinishAll()
    {
        if (_order)
            Order();
        if (!_clip)
            return;
        _clip = false;
        foreach (var panel in Panels)
            panel.Clip();
    }

    private static void Order()
    {
        _order = false;
        for (var i = 0; i < Panels.Count; i++)
            Panels[i].Rank = i;
        Panels.Sort(static (one, other) => one.Depth != other.Depth ? one.Depth.CompareTo(other.Depth) : one.Rank.CompareTo(other.Rank));
        var (next, rank) = (FirstQueue, 0);
        foreach (var panel in Panels)
        {
            panel.Rank = rank++;
            panel.FirstQueueInUse = panel.StartingQueue >= 0 ? panel.StartingQueue : next;
            panel.Number();
            next = Math.Max(next, panel.FirstQueueInUse + Math.Max(panel._callCount, 1));
        }
    }

    private void Number()
    {
        for (var i = 0; i < _callCount; i++)
            _calls[i].RenderQueue = FirstQueueInUse + i;
    }

    private void Build()
    {
        if (_gather)
            Gather();
        var letters = (UiFont.Generation, UiRoot.PixelsPerUnit);
        var lettersMoved = _letters != letters;
        _letters = letters;
        if (_placeVersion != Object.PlaceVersion)
        {
            var before = UiLabel.Enlarged(PixelsPerUnit / UiRoot.PixelsPerUnit);
            FindPlace();
            lettersMoved |= before != UiLabel.Enlarged(PixelsPerUnit / UiRoot.PixelsPerUnit);
            _clip = true;
        }
        for (var i = 0; i < _widgets.Count; i++)
        {
            var widget = _widgets[i];
            if (lettersMoved && widget is UiLabel)
                widget.MarkChanged();
            if (!widget.IsChanged && widget.PlaceVersion == widget.Object.PlaceVersion)
                continue;
            _share |= widget.Follow(this);
        }
        if (_share)
            Share();
    }

    /// <summary>Finds its widgets: those of the same depth lie over each other as in the tree, what comes later above.</summary>
    private void Gather()
    {
        (_gather, _share) = (false, true);
        _widgets.Clear();
        Gather(Object);
        // PERF: lists that scroll come here in each frame, so nothing new is made; ordering with LINQ took 300 bytes for each cell.
        for (var i = 0; i < _widgets.Count; i++)
            _widgets[i].Order = i;
        _widgets.Sort(static (one, other) => one.Depth != other.Depth ? one.Depth.CompareTo(other.Depth) : one.Order.CompareTo(other.Order));
        for (var i = 0; i < _widgets.Count; i++)
            _widgets[i].Order = i;
    }

    private void Gather(SceneObject thing)
    {
        for (var i = 0; i < thing.Components.Count; i++)
        {
            if (thing.Components[i] is UiWidget widget && widget.Panel == this)
                _widgets.Add(widget);
        }
        for (var i = 0; i < thing.Children.Count; i++)
        {
            if (thing.Children[i] is { ActiveInWorld: true } child && child.Get<UiPanel>() == null)
                Gather(child);
        }
    }

    /// <summary>
    /// Puts its origin onto a whole pixel. Labels put their letters onto whole pixels from there, so that text stays sharp
    /// wherever the panel goes, and nothing is built anew on the way.
    /// </summary>
    private void FindPlace()
    {
        _place = Object.LocalToWorld;
        _placeVersion = Object.PlaceVersion;
        PixelsPerUnit = 0;
        if (Object.GetInParents<UiRoot>() is not { } root)
            return;
        var inRoot = Object.LocalTo(root.Object);
        if (MathF.Abs(inRoot.M12) + MathF.Abs(inRoot.M21) > 1e-5f || MathF.Abs(inRoot.M11 - inRoot.M22) > 1e-3f || inRoot.M11 <= 0)
            return;
        PixelsPerUnit = UiRoot.PixelsPerUnit * inRoot.M11;
        var point = (new Vector2(inRoot.M41, inRoot.M42) * UiRoot.PixelsPerUnit) + (new Vector2(Screen.Width, Screen.Height) / 2);
        var shift = (new Vector2(MathF.Round(point.X), MathF.Round(point.Y)) - point) / UiRoot.PixelsPerUnit;
        _place.Translation += Vector3.TransformNormal(new Vector3(shift, 0), root.Object.LocalToWorld);
    }

    /// <summary>Deals the widgets out to as few drawings as their order allows.</summary>
    private void Share()
    {
        _share = false;
        _ownArea = null;
        var before = _callCount;
        _callCount = 0;
        var (depth, lowest) = (int.MinValue, 0);
        foreach (var widget in _widgets)
        {
            if (widget.Depth != depth)
                (depth, lowest) = (widget.Depth, _callCount - 1);
            if (widget.Geometry.Vertices.Count > 0)
                CallFor(widget, lowest).Add(widget);
            // What shows nothing itself still tells effects where to be drawn.
            else
                widget.DrawCall = _callCount > 0 ? _calls[_callCount - 1] : null;
        }
        for (var i = 0; i < _callCount; i++)
            _calls[i].End();
        for (var i = _callCount; i < before; i++)
            _calls[i].Clear();
        if (before != _callCount)
            _order = true;
        else
            Number();
        _clip = true;
    }

    /// <summary>
    /// The last drawing, if it has the right picture, or an earlier one, if only widgets of the same depth come after that and none
    /// of them lies in the way.
    /// </summary>
    private UiDrawCall CallFor(UiWidget widget, int lowest)
    {
        for (var i = _callCount - 1; i >= Math.Max(lowest, 0); i--)
        {
            if (_calls[i].Takes(widget))
                return _calls[i];
            if (i == lowest || _calls[i].Touches(widget.Geometry.Area))
                break;
        }
        if (_callCount == _calls.Count)
            _calls.Add(new UiDrawCall());
        var call = _calls[_callCount++];
        call.Begin(widget);
        return call;
    }

    /// <summary>Works out what its own region and those of the panels above leave.</summary>
    private void Clip()
    {
        var (low, high) = (new Vector2(float.MinValue), new Vector2(float.MaxValue));
        var softness = _softness;
        var clips = false;
        for (var panel = this; panel != null; panel = panel.Above)
        {
            if (!panel.Clips)
                continue;
            if (!clips)
                softness = panel._softness;
            clips = true;
            if (!Matrix4x4.Invert(Object.LocalTo(panel.Object), out var toHere))
                continue;
            var cut = panel.FinalRegion;
            var a = Vector2.Transform(new Vector2(cut.X, cut.Y), toHere);
            var b = Vector2.Transform(new Vector2(cut.Right, cut.Top), toHere);
            (low, high) = (Vector2.Max(low, Vector2.Min(a, b)), Vector2.Min(high, Vector2.Max(a, b)));
        }
        // Where nothing is left, a sliver too thin to see stands for it: no size at all would mean no clipping.
        var region = clips ? new Vector4((low + high) / 2, MathF.Max((high.X - low.X) / 2, 1e-3f), MathF.Max((high.Y - low.Y) / 2, 1e-3f)) : default;
        for (var i = 0; i < _callCount; i++)
            _calls[i].Clip(region, softness);
    }

    /// <summary>All panels as one, so that those with the same queue and distance are always drawn in the order of their depths.</summary>
    private sealed class Drawer : IDrawable
    {
        public void Collect(Camera camera, DrawList list)
        {
            // Widgets throw no shadows.
            if (camera.Replacement != null)
                return;
            foreach (var panel in Panels)
            {
                if ((camera.CullingMask & (1 << panel.Object.Layer)) == 0)
                    continue;
                for (var i = 0; i < panel._callCount; i++)
                    panel._calls[i].Draw(list, panel._place);
            }
        }
    }
}
