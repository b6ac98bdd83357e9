using System.Numerics;

namespace Client;

/// <summary>
/// What the own role does when it arrives: a chain of links. The first one also says how near it must come. By itself a link does
/// nothing.
/// </summary>
public class ArriveActionVo
{
    public ArriveActionVo? next;

    /// <summary>In map units; 0 for the very end of the way.</summary>
    public float range;

    public virtual void exce(RolePlayer? actor)
    {
    }
}

/// <summary>A piece of the own role's way, for the server. Places are in map units.</summary>
public sealed class BlockPlayerMove
{
    public List<Vector3> pointArr = [];
    public int toward;

    /// <summary>It reaches the end of the walk.</summary>
    public bool isEnd;

    // The last point of a walk's piece.
    public float lsatX;
    public float lsatY;
    public float lsatZ;
}

/// <summary>An order to walk that waits until the role may move.</summary>
public sealed class DelayMoveTarget
{
    public Vector3 targetPos;
    public int sceneId;
    public ArriveActionVo? aav;
}
