using System.Numerics;
using Engine;

namespace Client;

/// <summary>What the server hears of the walk: a piece of the way ahead, several times a second.</summary>
public sealed partial class RolePlayer
{
    /// <summary>Seconds of walking that the server is told of at once, and between two reports.</summary>
    public static float SEND_PATH_LEN = 0.15f;
    public float SEND_PATH_INTERVAL;
    public float JOY_SEND_PATH_LEN;

    private const float SameReport = 5;

    private readonly List<Vector3> _lastSendPoints = [];
    private double _lastSendPathTime;

    private void ReportWay()
    {
        var now = Clock.Real;
        if (now - _lastSendPathTime < SEND_PATH_INTERVAL)
            return;
        _lastSendPathTime = now;
        var piece = getPathByLen((float)anData!.actSpeed * SEND_PATH_LEN);
        _lastSendPoints.Clear();
        _lastSendPoints.AddRange(piece.pointArr);
        MsgUtil.callFunc(EventsDefine.PLAYER_MOVE, piece);
    }

    /// <summary>The next piece of the way.</summary>
    private BlockPlayerMove getPathByLen(float moveLen)
    {
        var piece = new BlockPlayerMove();
        var place = currentPoint;
        for (var i = 0; moveLen > 0; i++)
        {
            if (i >= walkingPath.Count || checkArriveTarget(walkingPath, place, i))
            {
                piece.isEnd = true;
                break;
            }
            var way = walkingPath[i] - place;
            way.Y = 0;
            var length = way.Length();
            var next = length >= moveLen ? place + (way * moveLen / length) : walkingPath[i];
            var free = BeforeWalls(place, next);
            piece.pointArr.Add(free);
            (piece.lsatX, piece.lsatY, piece.lsatZ) = (free.X, free.Y, free.Z);
            if (free != next)
                break;
            place = next;
            moveLen -= length;
        }
        return piece;
    }

    /// <summary>How far one gets towards a point until a temporary wall is in the way: the server must not hear of a way through it.</summary>
    private static Vector3 BeforeWalls(Vector3 from, Vector3 to)
    {
        if (!WorldMapUtil.checkCrossWall(from, to, true).cWall)
            return to;
        var (free, closed) = (0f, 1f);
        for (var i = 0; i < 8; i++)
        {
            var middle = (free + closed) / 2;
            if (WorldMapUtil.checkCrossWall(from, Vector3.Lerp(from, to, middle), true).cWall)
                closed = middle;
            else
                free = middle;
        }
        return Vector3.Lerp(from, to, free);
    }

    /// <summary>The reported points that the role has still before it; null when it may stop or turn here.</summary>
    private List<Vector3>? PointsAhead()
    {
        if (_lastSendPoints.Count == 0 || walkingPath.Count == 0 || !ac.isDoingAction(AnConst.STATE_MOVE) || GroundDistance(_lastSendPoints[^1], currentPoint) < SameReport)
            return null;
        // All but the last are corners of the way. Those that the role has passed are gone from it.
        var next = _lastSendPoints.IndexOf(walkingPath[0]);
        if (next >= 0)
            return _lastSendPoints[next..];
        // The last one, too, may lie behind, just before the next report; or behind a corner, when he has changed his way since the last one.
        return Vector2.Dot(GroundWay(_lastSendPoints[^1]), GroundWay(walkingPath[0])) > 0 && Scene3DControl.getInstance().CanWalkThePath(currentPoint, _lastSendPoints[^1])
            ? [_lastSendPoints[^1]]
            : null;
    }

    internal override void TellPlace() => sendCurPointToServer(currentPoint, true);

    /// <summary>Tells the server one point, at most as often as the way.</summary>
    public void sendCurPointToServer(Vector3 p, bool isEnd)
    {
        if (isEnd || Clock.Real - _lastSendPathTime >= SEND_PATH_LEN)
            MsgUtil.callFunc(EventsDefine.PLAYER_MOVE, new BlockPlayerMove { pointArr = [p], isEnd = isEnd });
    }
}
