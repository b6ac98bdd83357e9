using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// What the server hears of the own role's walk: several times a second a piece of the way that lies ahead. It then expects him at these
/// places, and so he passes them, also when the player changes his mind.
/// </summary>
internal sealed class WalkReports(RolePlayer role)
{
    private const float SamePlace = 5;

    // Those of the last report.
    private readonly List<Vector3> _points = [];
    private double _time;

    /// <summary>Where the server expects him; null when it expects him nowhere.</summary>
    public Vector3? Goal => _points.Count > 0 ? _points[^1] : null;

    public void TellWay()
    {
        if (!IsTime(role.SEND_PATH_INTERVAL))
            return;
        var piece = role.getPathByLen((float)role.anData!.actSpeed * RolePlayer.SEND_PATH_LEN);
        _points.Clear();
        _points.AddRange(piece.pointArr);
        Tell(piece);
    }

    /// <summary>Whether so many seconds have passed since the last report; if so, this is the time of the next one.</summary>
    public bool IsTime(float seconds)
    {
        var now = Clock.Real;
        if (now - _time < seconds)
            return false;
        _time = now;
        return true;
    }

    /// <summary>One place, at most as often as the way.</summary>
    public void TellPlace(Vector3 place, bool isEnd)
    {
        if (isEnd || Clock.Real - _time >= RolePlayer.SEND_PATH_LEN)
            Tell(new BlockPlayerMove { pointArr = [place], isEnd = isEnd });
    }

    public static void Tell(BlockPlayerMove piece) => MsgUtil.callFunc(EventsDefine.PLAYER_MOVE, piece);

    /// <summary>The places that he has still before him; null when he may stop or turn here.</summary>
    public List<Vector3>? Ahead()
    {
        if (Goal is not { } goal || role.walkingPath.Count == 0 || !role.ac.isDoingAction(AnConst.STATE_MOVE) || ThingPlayer.GroundDistance(goal, role.currentPoint) < SamePlace)
            return null;
        // All but the last are corners of the way. Those that he has passed are gone from it.
        var next = _points.IndexOf(role.walkingPath[0]);
        if (next >= 0)
            return _points[next..];
        // The last one, too, may lie behind, just before the next report; or behind a corner, when he has changed his way since the last one.
        return Vector2.Dot(role.GroundWay(goal), role.GroundWay(role.walkingPath[0])) > 0 && Scene3DControl.getInstance().CanWalkThePath(role.currentPoint, goal)
            ? [goal]
            : null;
    }

    public void Forget() => _points.Clear();

    /// <summary>He walks no longer; the next walk is told at once.</summary>
    /// <param name="tells">The server hears where he stands, unless it knows.</param>
    public void End(bool tells)
    {
        Forget();
        _time = 0;
        if (tells && ThingPlayer.GroundDistance(PlayerProxy.Reported, role.currentPoint) > SamePlace)
            Tell(new BlockPlayerMove { pointArr = [role.currentPoint] });
    }
}
