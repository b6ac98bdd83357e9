using System.Numerics;

namespace Engine;

public sealed partial class SceneObject
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;

    // While this is false it is false for everything below, too: a change stops where it meets one.
    private bool _toWorldKnown;

    // How the last fixed step moved it, and the step in which it came to its place by no way at all.
    private StepMoves? _move;
    private int _jumpStep = StepMoves.Step;

    /// <summary>Grows whenever the world placement may have changed since it was last read.</summary>
    public int PlaceVersion { get; private set; }

    /// <summary>Heard once when the world placement changes; again after somebody has read <see cref="LocalToWorld"/>.</summary>
    internal event Action? Moved;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (StepMoves.InStep)
                FollowStep()?.MovesPosition = true;
            else
                _move?.MovesPosition = false;
            _localPosition = value;
            PlaceChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (StepMoves.InStep)
                FollowStep()?.MovesRotation = true;
            else
                _move?.MovesRotation = false;
            _localRotation = Engine.Rotation.Clean(value);
            PlaceChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (value == _localScale)
                return;
            _localScale = value;
            PlaceChanged();
        }
    }

    public Vector3 LocalEuler
    {
        get => Engine.Rotation.ToEuler(_localRotation);
        set => LocalRotation = Engine.Rotation.FromEuler(value);
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Vector3.Transform(value, Parent.WorldToLocal);
    }

    public Quaternion Rotation
    {
        get
        {
            var rotation = _localRotation;
            for (var above = Parent; above != null; above = above.Parent)
                rotation = above._localRotation * rotation;
            return rotation;
        }
        set => LocalRotation = Parent == null
            ? value
            : Quaternion.Conjugate(Parent.Rotation) * Engine.Rotation.Clean(value);
    }

    public Vector3 Euler
    {
        get => Engine.Rotation.ToEuler(Rotation);
        set => Rotation = Engine.Rotation.FromEuler(value);
    }

    /// <summary>How much larger the object looks in the world; exact unless a rotated child hangs in an uneven scale.</summary>
    public Vector3 WorldScale
    {
        get
        {
            var scale = _localScale;
            for (var above = Parent; above != null; above = above.Parent)
                scale *= above._localScale;
            return scale;
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (!_toWorldKnown)
            {
                _toWorld = LocalMatrix();
                if (Parent != null)
                    _toWorld *= Parent.LocalToWorld;
                _toWorldKnown = true;
            }
            return ref _toWorld;
        }
    }

    /// <summary>All zeros when the object is squeezed flat.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : default;

    /// <summary>From here into the space of an object above, without the rounding that a place far out in the world brings; null for the world.</summary>
    internal Matrix4x4 LocalTo(SceneObject? above)
    {
        var place = Matrix4x4.Identity;
        for (var at = this; at != null && at != above; at = at.Parent)
            place *= at.LocalMatrix();
        return place;
    }

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, LocalToWorld);

    public Vector3 ToLocal(Vector3 worldPoint) => Vector3.Transform(worldPoint, WorldToLocal);

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    public void LookAt(Vector3 worldPoint) => Rotation = Engine.Rotation.Look(worldPoint - Position);

    /// <summary>Sets all three at once. The rotation must be a unit one: animators come here for each bone and frame.</summary>
    public void SetLocal(in Vector3 position, in Quaternion rotation, in Vector3 scale)
    {
        if (_move != null)
            Jump();
        _localPosition = position;
        _localRotation = rotation;
        _localScale = scale;
        PlaceChanged();
    }

    /// <summary>Shows the object at its place at once, not on the way there, when a fixed step has set it down elsewhere.</summary>
    public void Jump()
    {
        _jumpStep = StepMoves.Step;
        _move?.MovesPosition = false;
        _move?.MovesRotation = false;
    }

    private StepMoves? FollowStep() => _jumpStep == StepMoves.Step ? null : _move ??= StepMoves.Begin(this);

    internal void ForgetMove() => _move = null;

    /// <summary>Changes what is seen, not what is true; see <see cref="StepMoves"/>.</summary>
    internal void SetShown(Vector3? position, Quaternion? rotation)
    {
        _localPosition = position ?? _localPosition;
        _localRotation = rotation ?? _localRotation;
        PlaceChanged();
    }

    private Matrix4x4 LocalMatrix()
    {
        var matrix = Matrix4x4.CreateFromQuaternion(_localRotation);
        matrix.M11 *= _localScale.X;
        matrix.M12 *= _localScale.X;
        matrix.M13 *= _localScale.X;
        matrix.M21 *= _localScale.Y;
        matrix.M22 *= _localScale.Y;
        matrix.M23 *= _localScale.Y;
        matrix.M31 *= _localScale.Z;
        matrix.M32 *= _localScale.Z;
        matrix.M33 *= _localScale.Z;
        matrix.Translation = _localPosition;
        return matrix;
    }

    private void PlaceChanged()
    {
        if (!_toWorldKnown)
            return;
        _toWorldKnown = false;
        PlaceVersion++;
        Moved?.Invoke();
        for (var i = 0; i < _children.Count; i++)
            _children[i].PlaceChanged();
    }
}
