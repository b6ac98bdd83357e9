using System.Numerics;
using Engine;

namespace Client;

/// <summary>An arc to a point, or onto something that moves.</summary>
internal sealed class JumpMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_JUMP)
{
    // Enough to come over an edge.
    private const float SpareSpeed = 50;
    private const float NearHeight = 5;

    private Vector3 _jumpStartPos;
    private Vector3 rushTarget;
    private double _jumpStartTime;
    private float _jumpLastTime;
    private float _jumpV;
    private float _jumpAcc;
    private bool _fromJumpPoint;
    private bool _toLand;
    private int _jumpEndAct;

    // What it lands on, if that moves: where there, and how one looks meanwhile.
    private SceneObject? _jumpTf;
    private Vector3 _jumpOffsetPos;
    private Quaternion _jumpOffsetRot;
    private float _jumpFaceDir;

    // There are several sets of actions; none comes twice in a row.
    private int jumpActIndex;

    public void SetSeat(float faceDirection, Vector3 seat, Quaternion turn)
    {
        _jumpFaceDir = faceDirection;
        _jumpOffsetPos = seat;
        _jumpOffsetRot = turn;
    }

    /// <param name="carrier">What to land on in place of <paramref name="target"/>, if that moves.</param>
    /// <param name="raise">How far above the carrier the arc shall end.</param>
    public void Start(Vector3 target, SceneObject? carrier, float raise, float speed, float acceleration, bool stillJump, bool fromJumpPoint, bool toLand, int endAction)
    {
        _jumpTf = carrier;
        rushTarget = target;
        _fromJumpPoint = fromJumpPoint;
        _toLand = toLand;
        _jumpEndAct = endAction;
        _jumpAcc = acceleration;
        _jumpStartTime = Clock.Game;
        _jumpStartPos = Owner.currentShowPoint * Direction2D.MAP_RATE_MUL;
        var height = Target.Y + raise;
        (_jumpV, _jumpLastTime) = Arc(height - Owner.currentPoint.Y, height - _jumpStartPos.Y, speed, acceleration);
        Begin(Open.Speed | (stillJump ? Open.Jump : Open.Nothing));
        jumpActIndex = NextSet(CommonConfig.getJumpActLen());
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
        var next = Random.Shared.Next(1, jumpActIndex is 0 ? count + 1 : count);
        return next >= jumpActIndex && jumpActIndex != 0 ? next + 1 : next;
    }

    public int StartAction => CommonConfig.getJumpStartAct(jumpActIndex);

    public int EndAction => _jumpEndAct;

    private Vector3 Target => _jumpTf.Exists() ? _jumpTf.ToWorld(_jumpOffsetPos) * Direction2D.MAP_RATE_MUL : rushTarget;

    public override void Step(float deltaTime)
    {
        // It may have begun in the frame, which is a little ahead of its steps.
        var time = (float)Math.Max(Clock.Game - _jumpStartTime, 0);
        if (time < _jumpLastTime)
            Fly(time);
        else
            Touch(time - _jumpLastTime);
    }

    private void Fly(float time)
    {
        var riseSeconds = _fromJumpPoint ? CommonConfig.getJumpPointStartTime() : CommonConfig.getJumpStartTime();
        Owner.Act(_jumpV != 0 && time < riseSeconds ? StartAction : CommonConfig.getJumpLoopAct(jumpActIndex));
        var target = Target;
        var place = Vector3.Lerp(_jumpStartPos, target, time / _jumpLastTime);
        place.Y = _jumpStartPos.Y + (time * _jumpV) - (0.5f * _jumpAcc * time * time);
        if (_jumpTf.Exists())
            Owner.direction = _jumpFaceDir;
        Place(place, true);
        // What he lands on may have come up to him. On the way up he has yet to come there.
        var falls = time * _jumpAcc > _jumpV;
        if (_jumpTf.Exists() && falls && MathF.Abs(place.Y - target.Y) < NearHeight)
            Complete();
        else
            Owner.KeepShadowOnGround();
    }

    private void Touch(float time)
    {
        Place(Target, _toLand);
        Owner.PutShadowBack();
        if (!_jumpTf.Exists() && !_fromJumpPoint && time < CommonConfig.getJumpDownTime())
            Owner.Act(CommonConfig.getJumpDownAct(jumpActIndex));
        else
            Complete();
    }

    private void Complete()
    {
        var (carrier, target, toLand) = (_jumpTf, rushTarget, _toLand);
        _jumpTf = null;
        End();
        if (carrier.Exists())
            Owner.SitOn(carrier, _jumpOffsetPos, _jumpOffsetRot);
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
        var target = Owner.LandingOf(Target);
        Leave();
        Place(target, true);
    }

    private void Leave()
    {
        _jumpTf = null;
        Owner.HideTrails();
        Owner.PutShadowBack();
    }
}

/// <summary>Somebody jumps to a place.</summary>
public sealed class JumpVO
{
    public long roleId;
    public Vector3 targetPoint;
}
