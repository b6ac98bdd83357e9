using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A spirit or a weapon with a will of its own: it circles its master, and catches up when he walks. The talisman of <see cref="MpData.faqiId"/>
/// is something else, which he wears.
/// </summary>
public sealed class FaQiObject(SceneObject? p) : Follower(p)
{
    // The part of the way that it covers in each step.
    private const float RATE = 0.1f;
    private const float FarFromCircle = 1.1f;

    private readonly float _radius = CommonConfig.getJinglingRadius();
    private readonly float _roundSpeed = CommonConfig.getJinglingRotSpeed();
    private float _angle;

    private protected override bool MovesWhileAttacking => true;

    private protected override void Move(float deltaTime)
    {
        // It places itself.
        base.Move(0);
        if (getFollowTarget() is not { } target)
            return;
        var middle = target.currentPoint;
        var walks = target is AnimalPlayer master && (master.ac.isDoingAction(AnConst.STATE_MOVE) || master.ac.isDoingAction(AnConst.STATE_JOY_MOVE));
        if (walks || GroundDistance(middle, currentPoint) > _radius * FarFromCircle)
        {
            var away = currentPoint - middle;
            away.Y = 0;
            StepTo(middle + (away == Vector3.Zero ? away : Vector3.Normalize(away) * _radius));
            direction = MathUtil.getDirectionByPoint(currentPoint, middle);
            _angle = direction + 180;
            return;
        }
        _angle = (_angle + (_roundSpeed * deltaTime)) % 360;
        var (sin, cos) = MathF.SinCos(_angle * MathF.PI / 180);
        StepTo(middle + (new Vector3(cos, 0, sin) * _radius));
        direction = _angle + 90;
    }

    private void StepTo(Vector3 aim)
    {
        var place = currentPoint + ((aim - currentPoint) * RATE);
        setPosPoint(place.X, place.Y, place.Z, true);
        if (curAction != AnConst.WALK)
            Act(AnConst.WALK);
    }

    /// <summary>It flies under roofs, where others are put on them.</summary>
    public override float getGroundY() => Utils.GetGroundY(_currentPoint * Direction2D.MAP_RATE, 0.03f, 10000, 3);
}
