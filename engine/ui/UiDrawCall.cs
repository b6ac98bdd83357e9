using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Widgets of one panel that lie next to each other in depth and share their picture: one mesh, one drawing.</summary>
public sealed class UiDrawCall
{
    private readonly List<Vertex> _vertices = [];
    private readonly List<uint> _indices = [];

    internal Mesh Mesh { get; } = new() { Name = "widgets" };

    public Material Material { get; private set; } = null!;

    /// <summary>When it is drawn, among everything that its camera sees.</summary>
    public int RenderQueue
    {
        get => Material.RenderQueue;
        internal set => Material.RenderQueue = value;
    }

    internal Texture? Picture { get; private set; }

    internal Material? Source { get; private set; }

    internal UiWidget? First { get; private set; }

    internal void Begin(UiWidget first)
    {
        _vertices.Clear();
        First = first;
        var texture = first.Picture;
        if (Material == null || Source != first.Material)
            Material = first.Material?.Copy() ?? new Material("Ui");
        (Picture, Source) = (texture, first.Material);
        if (texture != null)
            Material.MainTexture = texture;
    }

    internal void Add(UiWidget widget)
    {
        _vertices.AddRange(widget.Geometry.Vertices);
        widget.DrawCall = this;
    }

    internal void End()
    {
        for (var quad = _indices.Count / 6; quad < _vertices.Count / 4; quad++)
        {
            var at = (uint)quad * 4;
            _indices.AddRange([at, at + 1, at + 2, at, at + 2, at + 3]);
        }
        Mesh.Set(CollectionsMarshal.AsSpan(_vertices), CollectionsMarshal.AsSpan(_indices)[..(_vertices.Count / 4 * 6)]);
    }
}
