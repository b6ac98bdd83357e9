using Engine;

namespace Client;

/// <summary>Somebody who belongs to a player, his master, and stays with him.</summary>
public abstract class Follower(SceneObject? p) : MountPlayer(p)
{
    // When the attack that he plays holds him no longer, in real seconds; -1 for none.
    private double _attackEndTime = -1;

    private protected PetData? Companion => data as PetData;

    /// <summary>Whom he follows: his master, or his master's pet.</summary>
    private protected ThingPlayer? getFollowTarget()
    {
        if (Companion is not { } known || Things.Find(known.master_id) is not { } master)
            return null;
        if (known.followTarget != 1)
            return master;
        if (master is not UserPlayer { usData: { } owner })
            return null;
        return owner.pet_id != 0 ? Things.Find(owner.pet_id) : master;
    }

    public override string getBodyUrl()
    {
        var source = data?.srcCid ?? "";
        var folder = source.Length > 0 ? PlayerHangerConfig.instance.getHangerItem(source)?.floder : null;
        return $"{(string.IsNullOrEmpty(folder) ? "/mounts" : folder)}/{UrlManager.fixFileSuffix(source)}";
    }

    /// <summary>What an attack leaves him free to do.</summary>
    private protected virtual bool MovesWhileAttacking => false;

    public override void attack(AttackVO vo)
    {
        base.attack(vo);
        _attackEndTime = Clock.Real + vo.skillData.data.getActionTime(vo.skillData.attack_step);
        ac.Begin(AnConst.STATE_FIGHT, Open.Fight | Open.Speed | (MovesWhileAttacking ? Open.Move : Open.Nothing));
    }

    private protected override void Move(float deltaTime)
    {
        base.Move(deltaTime);
        if (_attackEndTime < 0 || Clock.Real < _attackEndTime)
            return;
        ac.disableActionState(AnConst.STATE_FIGHT);
        _attackEndTime = -1;
    }
}
