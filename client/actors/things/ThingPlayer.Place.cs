using System.Numerics;
using Engine;

namespace Client;

/// <summary>Where a thing stands and whither it looks.</summary>
public partial class ThingPlayer
{
    private const float AboveGround = 0.03f;
    private const float GroundRayLength = 10000;
    private const int GroundRayStart = 1000;
    private const float NearestTarget = 5;
    private const float StepDegrees = 14;

    private protected Vector3 _currentPoint;
    private protected Vector3 _currentShowPoint;
    private protected float _currDir;

    // A turn that goes on, and where to.
    private bool _doFacing;
    private int _targetDir;

    /// <summary>In map units.</summary>
    public virtual Vector3 currentPoint => _currentPoint;

    /// <summary>Where the root stands, in the engine's units.</summary>
    public virtual Vector3 currentShowPoint => _currentShowPoint;

    public virtual bool isJumping() => false;

    public virtual bool isFlighting() => false;

    /// <summary>Places the thing, in map units. On land it stands on the highest ground there.</summary>
    public virtual void setPosPoint(float px, float py, float pz, bool toLand)
    {
        _currentPoint = new Vector3(px, py, pz);
        if (_data != null)
        {
            _data.px = px;
            _data.py = py;
            _data.pz = pz;
        }
        var onGround = toLand && !isJumping() && !isFlighting();
        _currentShowPoint = _currentPoint * Direction2D.MAP_RATE;
        _currentShowPoint.Y = onGround ? getGroundY() : _currentShowPoint.Y + AboveGround;
        if (!root.Exists())
            return;
        if (_data is MpData { comountRoleId: not 0, kind: AnKind.USER or AnKind.PLAYER } rider && Things.Find(rider.comountRoleId) is { } mount)
            mount.setPosPoint(px, py, pz, toLand);
        else
            root.LocalPosition = _currentShowPoint;
    }

    [Unscripted]
    public virtual float getGroundY() => Utils.GetGroundY(_currentPoint * Direction2D.MAP_RATE, AboveGround, GroundRayLength, GroundRayStart);

    /// <summary>In degrees: 0 along x, 90 along z.</summary>
    public virtual float direction
    {
        get => _currDir;
        set
        {
            TurnBody(Yaw(value));
            faceToCam();
            // Whoever looks elsewhere meanwhile does not turn back.
            _doFacing &= Normalized(value) == _currDir;
            _currDir = Normalized(value);
            if (_data != null)
                _data.dir = _currDir;
        }
    }

    private protected virtual void TurnBody(Quaternion turn)
    {
        if (avatar.Exists())
            avatar.Rotation = turn;
    }

    private protected static Quaternion Yaw(float direction) => Rotation.FromEuler(0, 90 - direction, 0);

    public virtual void faceTarget(ThingPlayer other, bool frame) => faceTarget(other.currentPoint, frame);

    /// <param name="frame">Turns step by step, not at once.</param>
    public virtual void faceTarget(Vector3 point, bool frame)
    {
        var place = currentPoint;
        if (Vector3.Distance(place, point) < NearestTarget)
            return;
        var target = MathUtil.getDirectionByXY(place.X, place.Z, point.X, point.Z);
        if (!frame)
        {
            direction = target;
            _doFacing = false;
            return;
        }
        _targetDir = target;
        _doFacing = true;
    }

    /// <summary>Puts the root on something that moves, or back on the ground.</summary>
    public void resetRoot(SceneObject? tf, Vector3 offsetPos, Quaternion offsetRot, Vector3 offsetSca, bool isRoot)
    {
        if (!root.Exists())
            return;
        if (isRoot)
        {
            root.SetParent(_parent, keepWorld: false);
            root.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            if (_data != null)
                setPosPoint(_data.px, _data.py, _data.pz, true);
            direction = _currDir;
            return;
        }
        root.SetParent(tf, keepWorld: false);
        root.SetLocal(offsetPos, offsetRot, offsetSca == Vector3.Zero ? root.LocalScale : offsetSca);
        direction = 0;
    }

    private void Turn()
    {
        var next = Smooth.Turn(direction, _targetDir, StepDegrees);
        direction = next;
        _doFacing = next != _targetDir;
    }

    /// <summary>How far apart two places are, whatever their height.</summary>
    internal static float GroundDistance(Vector3 a, Vector3 b) => Vector2.Distance(new Vector2(a.X, a.Z), new Vector2(b.X, b.Z));

    private protected static float Normalized(float direction)
    {
        direction %= 360;
        return direction > 180 ? direction - 360 : direction < -180 ? direction + 360 : direction;
    }
}
