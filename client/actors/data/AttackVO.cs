using System.Numerics;

namespace Client;

/// <summary>One attack: who, with what, at which place and whom. Places are in map units.</summary>
public sealed class AttackVO
{
    public Vector3 targetPoint;
    public long attacker;

    /// <summary>0 for none.</summary>
    public long target;

    /// <summary>Who is hit.</summary>
    public List<long> targets = [];

    // For the scripts.
    public List<int> targetsDeathState = [];
    public float add_time;

    public SkillListVO skillData = null!;

    /// <summary>Where the attacker looks, in radians.</summary>
    public float angle;

    public ThingPlayer? attackPlayer => Things.Find(attacker);

    public ThingPlayer? targetPlayer => Things.Find(target);
}
