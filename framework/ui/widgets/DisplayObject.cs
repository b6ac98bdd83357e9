/*
 * Holds one scene object and passes place, scale, rotation, layer and visibility on to it. Most
 * setters store their value first and touch the object only while it exists, so calls after
 * dispose do no harm and subclasses can apply the stored values again. The constructor makes the
 * object but doesn't call buildShowItem; a subclass that has parts calls it from its own
 * constructor. Depth is only stored here, and subclasses override setDepth to hand it to their
 * parts.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The root of all widgets: owns one scene object, remembers its place, scale, depth and whether it shows.</summary>
[Scripted]
public class DisplayObject
{
    /// <summary>
    /// Set by the constructor only; setParent leaves it as it is.
    /// </summary>
    private readonly SceneObject? _parent;
    private int _depth;
    /// <summary>
    /// What setEnable was last given; it isn't read back from the scene object.
    /// </summary>
    private bool _isActive = true;

    protected float _posX, _posY, _posZ;
    /// <summary>
    /// AtlasImage applies these again after it has taken a sprite's own size.
    /// </summary>
    protected float _scaX = 1, _scaY = 1, _scaZ = 1;

    /// <summary>The scene object, until <see cref="dispose"/>.</summary>
    [Unscripted] public SceneObject? content;

    [Unscripted] public bool isDispose { get; private set; }

    public DisplayObject(SceneObject? go)
    {
        content = NewContent(go);
        _parent = go;
    }

    /// <summary>Scripts that go on after their window has closed should hear of it, or all that they make would stay for ever.</summary>
    internal static SceneObject? Alive(SceneObject? parent) =>
        parent is not { IsDestroyed: true } ? parent : throw new ArgumentException($"{parent} is destroyed and takes no children.");

    /// <summary>
    /// Null is allowed and gives an object without a parent; a destroyed parent throws in Alive
    /// before anything is made.
    /// </summary>
    internal static SceneObject NewContent(SceneObject? parent) => new("gameObject", Alive(parent));

    /// <summary>Each class adds its parts here.</summary>
    [Unscripted]
    public virtual void buildShowItem()
    {
    }

    public virtual string name
    {
        get => content?.Name ?? "";
        set
        {
            if (content != null)
                content.Name = value;
        }
    }

    public SceneObject? parent => _parent;

    public SceneObject? mainContent => content;

    public bool isActive => _isActive;

    public void setParent(SceneObject? p) => setParent(p, -1);

    /// <param name="enabletType">1 shows the object, 0 hides it, anything else leaves it.</param>
    public virtual void setParent(SceneObject? p, int enabletType)
    {
        if (!content.Exists())
            return;
        // Through the virtual SetLayer, so that a CompositeComponent hands the layer to its parts.
        // Without a new parent the layer stays.
        if (p != null)
            SetLayer(p.Layer);
        content.SetParent(p);
        if (enabletType is 0 or 1)
            content.Active = enabletType == 1;
    }

    [Unscripted]
    public virtual void SetLayer(int layer)
    {
        if (content != null)
            content.Layer = layer;
    }

    public virtual void setLocation(float posX, float posY) => setLocation(posX, posY, 0);

    public virtual void setLocation(float posX, float posY, float posZ)
    {
        (_posX, _posY, _posZ) = (posX, posY, posZ);
        if (content.Exists())
            content.LocalPosition = new Vector3(posX, posY, posZ);
    }

    public virtual void setScale(float x, float y)
    {
        (_scaX, _scaY) = (x, y);
        ScaleTo(new Vector3(x, y, 1));
    }

    public virtual void setScale(float x, float y, float z)
    {
        (_scaX, _scaY, _scaZ) = (x, y, z);
        ScaleTo(new Vector3(x, y, z));
    }

    public virtual void setSacle(float x, float y) => setScale(x, y);

    /// <summary>
    /// Forwards to setScale, so an override of setScale catches calls under both names.
    /// </summary>
    public virtual void setSacle(float x, float y, float z) => setScale(x, y, z);

    protected void ScaleTo(Vector3 scale)
    {
        if (content.Exists())
            content.LocalScale = scale;
    }

    /// <summary>
    /// Unlike place and scale, the rotation isn't remembered: without a scene object the call is
    /// lost.
    /// </summary>
    public void setRot(float rx, float ry, float rz, float rw)
    {
        if (content.Exists())
            content.LocalRotation = new Quaternion(rx, ry, rz, rw);
    }

    /// <summary>
    /// With content null, name gives "" and the setters here only store their values. A second call
    /// finds nothing left to destroy.
    /// </summary>
    public virtual void dispose()
    {
        isDispose = true;
        content?.Destroy();
        content = null;
    }

    public virtual void setEnable(bool value)
    {
        _isActive = value;
        if (content.Exists())
            content.Active = value;
    }

    public virtual void setDepth(int value) => _depth = value;

    public virtual int depth
    {
        get => _depth;
        // Calls the virtual method, so that setting the property moves the parts of a Button or
        // CheckBox too.
        set => setDepth(value);
    }
}
