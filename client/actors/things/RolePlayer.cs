using System.Numerics;
using Engine;

namespace Client;

/// <summary>The player's own character.</summary>
[Scripted]
public sealed class RolePlayer : UserPlayer
{
    public RolePlayer(SceneObject? p) : base(p) => fightControl = new FightControl(this);

    public FightControl fightControl { get; }

    /// <summary>Walks to a place in map units, and does something there.</summary>
    /// <returns>Where it goes; zero when it can't.</returns>
    public Vector3 moveTo(Vector3 target, ArriveActionVo? actionVo) => Vector3.Zero;

    public Vector3 moveTo(ThingPlayer target, ArriveActionVo? actionVo) => moveTo(target.currentPoint, actionVo);
}
