/*
 * Joins the vertices of widgets with the same picture and material in one mesh and hands it to a
 * draw list. A round starts with `Begin`, goes on with `Add` for each widget and closes with
 * `End`, which leaves behind what `Draw` uses. The mesh is rebuilt only if the widgets, their
 * order or their versions differ from the last round. The material is a copy, renewed when its
 * source changes.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Widgets of one panel that share their picture: one mesh, one drawing.</summary>
[Scripted]
public sealed class UiDrawCall
{
    // What is collected here goes into the mesh at once, so all take turns.
    private static readonly List<Vertex> Vertices = [];
    /// <summary>
    /// Grows and is not cleared: the pattern depends only on the number of quads, so each mesh can
    /// use its beginning.
    /// </summary>
    private static readonly List<uint> Indices = [];

    private readonly Mesh _mesh = new() { Name = "widgets" };
    private List<Member> _members = [];
    private List<Member> _drawn = [];
    private Rect _area;
    private Texture? _picture;
    private Material? _source;
    private int _sourceVersion;
    private bool _hasHooks;

    /// <summary>
    /// Compared by widget and version, so a widget whose geometry has changed counts as another
    /// member and makes `End` rebuild the mesh.
    /// </summary>
    private readonly record struct Member(UiWidget Widget, int Version);

    public Material Material { get; private set; } = new("Ui");

    /// <summary>When it is drawn, among everything that its camera sees.</summary>
    public int RenderQueue
    {
        get => Material.RenderQueue;
        internal set => Material.RenderQueue = value;
    }

    /// <summary>
    /// Does not add the widget. Its area is only the start of the union that `Add` builds; an empty
    /// one at zero would stretch the union to the origin.
    /// </summary>
    internal void Begin(UiWidget first)
    {
        _members.Clear();
        (_hasHooks, _area) = (false, first.Geometry.Area);
        if (_source == first.Material && _picture == first.Picture)
            return;
        (_source, _picture) = (first.Material, first.Picture);
        TakeMaterial();
    }

    internal bool Takes(UiWidget widget) => widget.Picture == _picture && widget.Material == _source;

    internal bool Touches(in Rect area)
    {
        // The union is a cheap first test. It also covers gaps between the widgets, so an overlap
        // with it has to be confirmed one by one.
        if (!Overlap(_area, area))
            return false;
        foreach (ref readonly var member in CollectionsMarshal.AsSpan(_members))
        {
            if (Overlap(member.Widget.Geometry.Area, area))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Areas that only share an edge don't overlap: 0 to 10 and 10 to 20 fail at 10 &lt; 10.
    /// </summary>
    private static bool Overlap(in Rect one, in Rect other) =>
        one.X < other.Right && other.X < one.Right && one.Y < other.Top && other.Y < one.Top;

    internal void Add(UiWidget widget)
    {
        _members.Add(new Member(widget, widget.Geometry.Version));
        _hasHooks |= widget.Rendering != null;
        widget.DrawCall = this;
        var area = widget.Geometry.Area;
        var (left, low) = (MathF.Min(_area.X, area.X), MathF.Min(_area.Y, area.Y));
        _area = new Rect(left, low, MathF.Max(_area.Right, area.Right) - left, MathF.Max(_area.Top, area.Top) - low);
    }

    /// <summary>Fills the mesh, unless it holds just these widgets already.</summary>
    internal void End()
    {
        var members = CollectionsMarshal.AsSpan(_members);
        if (!members.SequenceEqual(CollectionsMarshal.AsSpan(_drawn)))
        {
            Vertices.Clear();
            foreach (ref readonly var member in members)
                Vertices.AddRange(member.Widget.Geometry.Vertices);
            // Four corners make two triangles: quad 1 gives 4, 5, 6 and 4, 6, 7. Only quads beyond
            // the longest mesh so far are added.
            for (var quad = Indices.Count / 6; quad < Vertices.Count / 4; quad++)
            {
                var at = (uint)quad * 4;
                Indices.AddRange([at, at + 1, at + 2, at, at + 2, at + 3]);
            }
            _mesh.Set(CollectionsMarshal.AsSpan(Vertices), CollectionsMarshal.AsSpan(Indices)[..(Vertices.Count / 4 * 6)]);
        }
        (_drawn, _members) = (_members, _drawn);
    }

    /// <summary>Lets go of its widgets until it is needed again.</summary>
    internal void Clear()
    {
        _members.Clear();
        _drawn.Clear();
        (_source, _picture) = (null, null);
        Material.MainTexture = null;
    }

    internal void Clip(Vector4 region, Vector2 softness)
    {
        Material.Set("_ClipRegion", region);
        Material.Set("_ClipSoftness", new Vector4(Vector2.Max(softness, new Vector2(0.01f)), 0, 0));
    }

    internal void Draw(DrawList list, in Matrix4x4 place)
    {
        if (_source != null && _sourceVersion != _source.Values.Version)
            TakeMaterial();
        if (_hasHooks)
            TellHooks();
        list.AddWidgets(_mesh, Material, place);
    }

    /// <summary>Draws with a copy, because clipping and queue are the drawing's own.</summary>
    private void TakeMaterial()
    {
        var before = Material;
        Material = _source?.Copy() ?? new Material("Ui");
        _sourceVersion = _source?.Values.Version ?? 0;
        if (_picture != null)
            Material.MainTexture = _picture;
        // The drawing's own queue and clipping live only in the material, so they have to be
        // carried over from the old copy.
        Material.RenderQueue = before.RenderQueue;
        Material.Set("_ClipRegion", before.GetVector("_ClipRegion"));
        Material.Set("_ClipSoftness", before.GetVector("_ClipSoftness"));
    }

    private void TellHooks()
    {
        // `End` has moved the current members into `_drawn`. The hooks share one material, so what
        // one of them sets holds for the whole drawing.
        foreach (var member in _drawn)
        {
            if (member.Widget.Rendering is not { } hook)
                continue;
            try
            {
                hook(Material);
            }
            catch (Exception problem)
            {
                Log.Exception(problem, $"the drawing of {member.Widget}");
            }
        }
    }
}
