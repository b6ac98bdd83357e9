using Engine;

namespace Client;

/// <summary>Draws a model among the widgets of a window: right after one of them, its materials in their own order or all at once.</summary>
public sealed class DrawOrder
{
    // What each material had before its first time here.
    private readonly Dictionary<int, int> _own = [];
    private readonly List<Renderer> _renderers = [];
    private readonly List<int> _queues = [];
    private UiWidget? _above;
    private int _offset;
    private int _kind;
    private int _last;

    public void Follow(UiWidget above, int offset, int kind)
    {
        _above = above;
        _offset = offset;
        _kind = kind;
    }

    /// <summary>Where the model begins: at the drawing of the widget and so many more. 0 until the widget has been drawn once.</summary>
    public int FinalRenderQueue => _above is { IsDestroyed: false, DrawCall: { } call } ? _last = call.RenderQueue + _offset : _last;

    /// <summary>Sorts the model in again; nothing happens until the widget has been drawn once.</summary>
    public void Apply(SceneObject model)
    {
        var first = FinalRenderQueue;
        if (first == 0)
            return;
        _renderers.Clear();
        _queues.Clear();
        model.Collect(_renderers, inactive: true);
        foreach (var renderer in _renderers)
        {
            foreach (var material in renderer.Materials)
            {
                if (material != null && !_queues.Contains(Own(material)))
                    _queues.Add(Own(material));
            }
        }
        _queues.Sort();
        foreach (var renderer in _renderers)
        {
            foreach (var material in renderer.Materials)
            {
                if (material != null)
                    material.RenderQueue = _kind == UIEffect.JustOne ? first : first + _queues.IndexOf(Own(material));
            }
        }
    }

    private int Own(Material material)
    {
        if (!_own.TryGetValue(material.Id, out var queue))
            _own[material.Id] = queue = material.RenderQueue;
        return queue;
    }
}
