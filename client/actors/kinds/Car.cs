/*
 * Lets a cart trail its master with a gap between starting and stopping. Each frame frameScript
 * measures the distance, picks the speed and, beyond rang2, asks for a path; checkArriveTarget
 * reports arrival once the cart is within rang1, and arriveTarget either goes on or stops. With
 * ranges 3 and 6, a standing cart 5 away stays, while a walking one goes on until it is closer
 * than 3. _lastFindPathTime spaces out the searches that frameScript starts.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>A cart that finds its own way after its master.</summary>
/// <param name="rang1">Where it stops.</param>
/// <param name="rang2">From where on it follows, in map units.</param>
public sealed class Car : Follower
{
    private const float FIND_PATH_INTERVAL = 2;
    private const float HurryRange = 1.5f;
    private const float NormalSpeed = 1.01f;

    private readonly int rang1;
    private readonly int rang2;
    private readonly FollowPace _pace;
    private double _lastFindPathTime;

    public Car(SceneObject? p, int rang1, int rang2) : base(p)
    {
        this.rang1 = rang1;
        this.rang2 = rang2;
        _pace = new FollowPace(rang1, rang2);
        arriveStop = false;
    }

    public override void initData(ThingData value)
    {
        base.initData(value);
        SetSpeed(value.spd);
    }

    /// <summary>
    /// Fractions are cut off: a speed of 250 gives 252 and 500.
    /// </summary>
    private void SetSpeed(float speed) => _pace.Set((int)(speed * NormalSpeed), (int)(speed * 2));

    public int getSpeed(float dis) => _pace.getSpeed(dis);

    public int getRunDis() => _pace.getRunDis(ac.isDoingAction(AnConst.STATE_MOVE));

    public override void fightUpdate(ProtoFightInfo? info)
    {
        if (info is not { type: FightConst.SPEED } || data == null)
            return;
        data.spd = (int)info.value;
        SetSpeed((float)info.value);
    }

    public override void frameScript(float deltaTime)
    {
        if (getFollowTarget() is not { } target || data == null)
            return;
        var distance = GroundDistance(currentPoint, target.currentPoint);
        // With rang2 at 6 it hurries beyond 9. This overwrites data.spd on each frame with a
        // target, so a new speed lasts only if it reaches _pace as well, as fightUpdate sees to.
        data.spd = distance > rang2 * HurryRange ? _pace.accSpeed : _pace.norSpeed;
        base.frameScript(deltaTime);
        var now = Clock.Real;
        if (distance <= rang2 || !ac.getCanDoAction(AnConst.CAN_MOVE) || (_lastFindPathTime != 0 && now - _lastFindPathTime <= FIND_PATH_INTERVAL))
            return;
        _lastFindPathTime = now;
        if (WayTo(target) is { } way)
            walking(way);
        else
            setPosPoint(target.currentPoint.X, target.currentPoint.Y, target.currentPoint.Z, true);
    }

    private List<Vector3>? WayTo(ThingPlayer target)
    {
        // Null means no path, and frameScript then puts the cart where its master is. The first
        // point is dropped, so a path of one point gives an empty list, not null; arriveTarget
        // checks the count for that.
        if (Scene3DControl.getInstance().findPath(currentPoint, target.currentPoint) is not { Count: > 0 } path)
            return null;
        path.RemoveAt(0);
        return path;
    }

    private protected override bool checkArriveTarget(List<Vector3> path, Vector3 checkPoint, int index) =>
        getFollowTarget() is not { } target || GroundDistance(currentPoint, target.currentPoint) < rang1;

    private protected override void arriveTarget()
    {
        if (getFollowTarget() is not { } target)
            return;
        var isNear = GroundDistance(currentPoint, target.currentPoint) < rang2;
        // A way that ends where it stands would bring it here again at once: it waits until it may look for the next one.
        if (!isNear && WayTo(target) is { Count: > 0 } way && !IsAt(way[^1]))
        {
            walking(way);
            return;
        }
        stopMove(true);
        // 0 lifts the two-second wait, so the cart can set off at once when its master next goes
        // beyond rang2.
        if (isNear)
            _lastFindPathTime = 0;
    }
}
