using System.Numerics;

namespace Engine;

/// <summary>A shape that rays can meet. It is on the layer of its object.</summary>
public abstract class Collider : Component
{
    /// <summary>Its leaf in the <see cref="ColliderTree"/>; -1 while it has none.</summary>
    internal int Leaf { get; set; } = -1;

    internal bool IsChanged { get; set; }

    /// <summary>The box along the world's axes that holds the shape. Works out its place anew.</summary>
    internal abstract Bounds Place();

    /// <param name="ray">In the world, its direction of length 1.</param>
    internal abstract bool Cast(in Ray ray, float length, out float distance, out Vector3 normal);

    protected internal override void Switched(bool on)
    {
        if (on)
        {
            Object.Moved += Change;
            Physics.Add(this);
        }
        else
        {
            Object.Moved -= Change;
            Physics.Remove(this);
        }
    }

    protected void Change()
    {
        if (IsChanged || !IsOn)
            return;
        IsChanged = true;
        Physics.Change(this);
    }
}

/// <summary>A box along the object's axes. A side of no length makes it a plate.</summary>
[Scripted]
public sealed class BoxCollider : Collider, IBox
{
    private Vector3 _center;
    private Vector3 _size = Vector3.One;

    // The box in the world: its middle, half its size along its own axes, and its rotation.
    private Vector3 _middle;
    private Vector3 _half;
    private Quaternion _rotation;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Change();
        }
    }

    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            Change();
        }
    }

    /// <summary>Marks areas rather than obstacles; rays meet them all the same.</summary>
    public bool Trigger { get; set; }

    internal override Bounds Place()
    {
        _middle = Object.ToWorld(_center);
        _half = Vector3.Abs(_size * Object.WorldScale) / 2;
        _rotation = Object.Rotation;
        var turned = Matrix4x4.CreateFromQuaternion(_rotation);
        turned.Translation = _middle;
        return new Bounds(Vector3.Zero, _half * 2).Moved(turned);
    }

    internal override bool Cast(in Ray ray, float length, out float distance, out Vector3 normal)
    {
        var back = Quaternion.Conjugate(_rotation);
        var origin = Vector3.Transform(ray.Origin - _middle, back);
        var direction = Slabs.WithoutZeros(Vector3.Transform(ray.Direction, back));
        var first = (-_half - origin) / direction;
        var second = (_half - origin) / direction;
        var enters = Vector3.Min(first, second);
        var leaves = Vector3.Max(first, second);
        distance = MathF.Max(enters.X, MathF.Max(enters.Y, enters.Z));
        normal = default;
        if (distance < 0 || distance > length || distance > MathF.Min(leaves.X, MathF.Min(leaves.Y, leaves.Z)))
            return false;
        var side = distance == enters.X ? Vector3.UnitX : distance == enters.Y ? Vector3.UnitY : Vector3.UnitZ;
        normal = Vector3.Transform(Vector3.Dot(side, direction) > 0 ? -side : side, _rotation);
        return true;
    }
}
