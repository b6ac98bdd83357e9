using Engine;

namespace Client;

/// <summary>A widget made of others on its own object. They live and end with it, and look as it does.</summary>
[Scripted]
public abstract class CompositeComponent : UIComponent
{
    private readonly List<SimpleComponent> _parts = [];

    protected CompositeComponent(SceneObject? go) : base(go)
    {
    }

    /// <summary>Makes the widget a part of this one.</summary>
    protected T Own<T>(T part) where T : SimpleComponent
    {
        part.setIsPool(false);
        _parts.Add(part);
        return part;
    }

    /// <summary>Each part remembers its own colour meanwhile.</summary>
    public override void setGray(bool show)
    {
        isGray = show;
        foreach (var part in _parts)
            part.setGray(show);
    }

    public override Color color
    {
        get => base.color;
        set
        {
            base.color = value;
            foreach (var part in _parts)
                part.color = value;
        }
    }

    /// <summary>The widget's own object shows nothing and keeps its layer.</summary>
    [Unscripted]
    public override void SetLayer(int layer)
    {
        foreach (var part in _parts)
            part.SetLayer(layer);
    }

    private protected override bool IsPart(EngineObject part) => _parts.Exists(own => own.content == part);

    internal override void Reset()
    {
        DropStrangers();
        foreach (var part in _parts)
            part.Reset();
        base.Reset();
        base.color = Color.White;
    }
}
