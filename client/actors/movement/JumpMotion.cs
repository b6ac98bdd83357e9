using System.Numerics;
using Engine;

namespace Client;

/// <summary>An arc to a point, or onto something that moves.</summary>
internal sealed class JumpMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_JUMP)
{
    // Enough to come over an edge.
    private const float SpareSpeed = 50;
    private const float NearHeight = 5;

    private Vector3 _start;
    private Vector3 _target;
    private float _startTime;
    private float _seconds;
    private float _speed;
    private float _acceleration;
    private bool _fromJumpPoint;
    private bool _toLand;
    private int _endAction;

    // What it lands on, if that moves: where there, and how one looks meanwhile.
    private SceneObject? _carrier;
    private Vector3 _seat;
    private Quaternion _seatTurn;
    private float _faceDirection;

    // There are several sets of actions; none comes twice in a row.
    private int _set;

    public void SetSeat(float faceDirection, Vector3 seat, Quaternion turn)
    {
        _faceDirection = faceDirection;
        _seat = seat;
        _seatTurn = turn;
    }

    /// <param name="carrier">What to land on in place of <paramref name="target"/>, if that moves.</param>
    /// <param name="raise">How far above the carrier the arc shall end.</param>
    public void Start(Vector3 target, SceneObject? carrier, float raise, float speed, float acceleration, bool stillJump, bool fromJumpPoint, bool toLand, int endAction)
    {
        _carrier = carrier;
        _target = target;
        _fromJumpPoint = fromJumpPoint;
        _toLand = toLand;
        _endAction = endAction;
        _acceleration = acceleration;
        _startTime = (float)Clock.Game;
        _start = Owner.currentShowPoint * MapUnits;
        var height = Target.Y + raise;
        (_speed, _seconds) = Arc(height - Owner.currentPoint.Y, height - _start.Y, speed, acceleration);
        Begin(Open.Speed | (stillJump ? Open.Jump : Open.Nothing));
        _set = NextSet(CommonConfig.getJumpActLen());
    }

    /// <summary>The speed that reaches a height, and how long it takes to come down to it. No time at all when it can't be reached.</summary>
    internal static (float Speed, float Seconds) Arc(float rise, float landing, float speed, float acceleration)
    {
        if (acceleration <= 0)
            return (speed, 0);
        if (rise > 0)
            speed = MathF.Max(speed, MathF.Sqrt(2 * rise * acceleration) + SpareSpeed);
        var root = (speed * speed) - (2 * acceleration * landing);
        return (speed, root < 0 ? 0 : (MathF.Sqrt(root) + speed) / acceleration);
    }

    private int NextSet(int count)
    {
        if (count < 2)
            return 1;
        // One of the others, all alike.
        var next = Random.Shared.Next(1, _set is 0 ? count + 1 : count);
        return next >= _set && _set != 0 ? next + 1 : next;
    }

    public int StartAction => CommonConfig.getJumpStartAct(_set);

    public int EndAction => _endAction;

    private Vector3 Target => _carrier.Exists() ? _carrier.ToWorld(_seat) * MapUnits : _target;

    public override void Step(float deltaTime)
    {
        // It may have begun in the frame, which is a little ahead of its steps.
        var time = MathF.Max((float)Clock.Game - _startTime, 0);
        if (time < _seconds)
            Fly(time);
        else
            Touch(time - _seconds);
    }

    private void Fly(float time)
    {
        var riseSeconds = _fromJumpPoint ? CommonConfig.getJumpPointStartTime() : CommonConfig.getJumpStartTime();
        Act(_speed != 0 && time < riseSeconds ? StartAction : CommonConfig.getJumpLoopAct(_set));
        var target = Target;
        var place = Vector3.Lerp(_start, target, time / _seconds);
        place.Y = _start.Y + (time * _speed) - (0.5f * _acceleration * time * time);
        if (_carrier.Exists())
            Owner.direction = _faceDirection;
        Place(place, true);
        if (_carrier.Exists() && time > (_seconds - time) * 0.5f && MathF.Abs(place.Y - target.Y) < NearHeight)
            Complete();
        else
            Owner.KeepShadowOnGround();
    }

    private void Touch(float time)
    {
        Place(Target, _toLand);
        Owner.PutShadowBack();
        if (!_carrier.Exists() && !_fromJumpPoint && time < CommonConfig.getJumpDownTime())
            Act(CommonConfig.getJumpDownAct(_set));
        else
            Complete();
    }

    private void Act(int action) => Owner.forceUpdate(action, false, -1, 0, false, -1, 0);

    private void Complete()
    {
        var (carrier, target, toLand) = (_carrier, _target, _toLand);
        _carrier = null;
        End();
        if (carrier.Exists())
            Owner.SitOn(carrier, _seat, _seatTurn);
        Owner.OnCompleteJumping();
        // A jump over points in the air goes on from there; only the last one ends on the ground.
        if (!carrier.Exists() && !IsRunning && Owner.currentPoint == target)
            Place(target, toLand);
    }

    /// <summary>Ends in the air, from where another motion goes on.</summary>
    public void Break()
    {
        if (!IsRunning)
            return;
        End();
        Leave();
    }

    protected override void Land()
    {
        var target = Target;
        Leave();
        Place(target, true);
    }

    private void Leave()
    {
        _carrier = null;
        Owner.HideTrails();
        Owner.PutShadowBack();
    }
}
