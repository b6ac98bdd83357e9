using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>A pet. The server walks it; it can also take steps of its own.</summary>
/// <param name="rang1">How near it comes, in map units.</param>
/// <param name="rang2">From where on it follows.</param>
public sealed class Pet(SceneObject? p, int rang1, int rang2) : Follower(p)
{
    private const int GroundBelow = 500;

    private readonly FollowPace _pace = new(rang1, rang2);
    private bool _isRunning;

    public override void initData(ThingData value)
    {
        base.initData(value);
        SetSpeed(value.spd);
    }

    private void SetSpeed(float speed) => _pace.Set((int)speed, (int)speed * 2);

    public int getSpeed(float dis) => _pace.getSpeed(dis);

    public int getRunDis() => _pace.getRunDis(_isRunning);

    /// <summary>One step towards a point, as fast as the distance asks for.</summary>
    public void moveToPoint(float dis, Vector3 point, float dt)
    {
        var way = (point - currentPoint) with { Y = 0 };
        if (way == Vector3.Zero)
            return;
        faceTarget(point, false);
        var next = currentPoint + (Vector3.Normalize(way) * getSpeed(dis) * dt);
        next = Scene3DControl.getInstance().getCellByPos(next, GroundBelow, -1)?.setpos ?? next;
        setPosPoint(next.X, next.Y, next.Z, true);
        Act(AnConst.WALK);
        _isRunning = true;
    }

    public override void fightUpdate(ProtoFightInfo? info)
    {
        if (info == null || Companion is not { } known)
            return;
        switch (info.type)
        {
            case FightConst.FIGHT_STATE:
                known.curState.setState(FightConst.PLAYER_FIGHT_STATE, info.value != 0);
                setState(known.curState, false);
                break;
            case FightConst.SPEED:
                known.spd = (int)info.value;
                SetSpeed(known.spd);
                break;
        }
        if (getFollowTarget() is UserPlayer { usData: { } master } && master.pet_id == known.roleId)
            base.fightUpdate(info);
    }
}
