using System.Numerics;

namespace Engine;

/// <summary>
/// A thing in the scene: a name, a place, children and components. Its place is kept relative to the parent;
/// the world's view of it is worked out when somebody asks.
/// </summary>
[Scripted]
public sealed partial class SceneObject : EngineObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private Scene? _scene;
    private bool _active = true;
    private bool _parentActive = true;

    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        if (parent != null)
        {
            Layer = parent.Layer;
            _parentActive = parent.ActiveInWorld;
            Join(parent);
        }
        else
        {
            Scenes.Active.Add(this);
        }
    }

    /// <summary>A root in a certain scene; one that is not open keeps templates out of the world.</summary>
    internal SceneObject(string name, Scene scene)
    {
        Name = name;
        scene.Add(this);
    }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; cameras and rays choose by it.</summary>
    public int Layer { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    public Scene? Scene => Root._scene;

    public SceneObject Root
    {
        get
        {
            var top = this;
            while (top.Parent != null)
                top = top.Parent;
            return top;
        }
    }

    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed)
                return;
            _active = value;
            Jump();
            if (_parentActive)
                TellSwitched();
        }
    }

    /// <summary>Active, and so are all its ancestors.</summary>
    public bool ActiveInWorld => _active && _parentActive && !IsDestroyed;

    /// <summary>Moves the object below another one, or to the top of the active scene. What would close a circle is refused.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent || IsDestroyed)
            return;
        for (var above = parent; above != null; above = above.Parent)
        {
            if (above == this)
                throw new ArgumentException($"{this} can't hang below {parent}, which hangs below it.");
        }
        if (parent is { IsDestroyed: true })
            throw new ArgumentException($"{parent} is destroyed and takes no children.");

        // Seen from what both places hang below, if there is such a thing: numbers are coarse far out in the world.
        var shared = parent?.Root == Root ? Root : null;
        var (position, rotation, scale) = (LocalTo(shared).Translation, Rotation, WorldScale);
        Leave();
        if (parent != null)
            Join(parent);
        else
            Scenes.Active.Add(this);
        if (keepWorld)
        {
            LocalPosition = parent == null ? position
                : Matrix4x4.Invert(parent.LocalTo(shared), out var toParent) ? Vector3.Transform(position, toParent) : default;
            Rotation = rotation;
            var outer = parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(Divide(scale.X, outer.X), Divide(scale.Y, outer.Y), Divide(scale.Z, outer.Z));
        }
        Jump();
        PlaceChanged();

        FollowParent();
        TellMoved();

        static float Divide(float part, float by) => by == 0 ? 0 : part / by;
    }

    private void Join(SceneObject parent)
    {
        Parent = parent;
        parent._children.Add(this);
    }

    private void Leave()
    {
        var siblings = Parent?._children ?? _scene?.RootList;
        // Whole trees go from their last child on, which must not look through all the others each time.
        if (siblings is [.., var last] && last == this)
            siblings.RemoveAt(siblings.Count - 1);
        else
            siblings?.Remove(this);
        Parent = null;
        _scene = null;
    }

    internal void SetScene(Scene? scene) => _scene = scene;

    /// <summary>Brings everything here and below in line with what the object is now. Callbacks may change that on the way.</summary>
    private void TellSwitched()
    {
        using var components = new Snapshot<Component>(_components);
        foreach (var component in components)
            component.Update();
        using var children = new Snapshot<SceneObject>(_children);
        foreach (var child in children)
            child.FollowParent();
    }

    private void FollowParent()
    {
        var parentActive = Parent?.ActiveInWorld ?? true;
        if (_parentActive == parentActive)
            return;
        _parentActive = parentActive;
        if (_active)
            TellSwitched();
    }

    private void TellMoved()
    {
        using var components = new Snapshot<Component>(_components);
        foreach (var component in components)
            component.TellParentChanged();
        using var children = new Snapshot<SceneObject>(_children);
        foreach (var child in children)
            child.TellMoved();
    }

    // ---- components

    public T Add<T>() where T : Component, new() => (T)Attach(new T(), wake: true);

    public Component Add(Type type) => Attach((Component)Activator.CreateInstance(type)!, wake: true);

    internal Component Attach(Component component, bool wake)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{this} is destroyed and takes no {component.GetType().Name}.");
        _components.Add(component);
        component.Attach(this);
        if (wake)
            component.Wake();
        return component;
    }

    internal void Detach(Component component) => _components.Remove(component);

    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public Component? Get(Type type) => _components.Find(type.IsInstanceOfType);

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest one on this object or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
        {
            if (at.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All of a kind on this object and below, parents first.</summary>
    public List<T> GetAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactive);
        return found;
    }

    public void Collect<T>(List<T> into, bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInWorld)
            return;
        foreach (var component in _components)
        {
            if (component is T found)
                into.Add(found);
        }
        foreach (var child in _children)
            child.Collect(into, inactive);
    }

    /// <summary>Calls the method of that name on every component that has it. Unknown names do nothing.</summary>
    public void Send(string method, string? text = null)
    {
        using var components = new Snapshot<Component>(_components);
        foreach (var component in components)
        {
            if (!component.IsDestroyed)
                ComponentType.Of(component).Send(component, method, text);
        }
    }

    // ---- looking around

    /// <summary>The object at this path ("arm/hand") below, inactive ones too.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[range];
            if (name.IsEmpty)
                continue;
            SceneObject? next = null;
            foreach (var child in at._children)
            {
                if (name.SequenceEqual(child.Name))
                {
                    next = child;
                    break;
                }
            }
            if (next == null)
                return null;
            at = next;
        }
        return at == this ? null : at;
    }

    /// <summary>Everything below, parents first.</summary>
    public IEnumerable<SceneObject> Descendants()
    {
        foreach (var child in _children)
        {
            yield return child;
            foreach (var below in child.Descendants())
                yield return below;
        }
    }

    protected override void Release()
    {
        // The last one first: each takes itself out of the list. Those whose own end has brought us here stay until it is over.
        for (var i = _children.Count - 1; i >= 0; i = Math.Min(i, _children.Count) - 1)
            _children[i].DestroyNow();
        for (var i = _components.Count - 1; i >= 0; i = Math.Min(i, _components.Count) - 1)
            _components[i].DestroyNow();
        Leave();
    }
}
