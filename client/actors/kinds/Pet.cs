using Engine;
using Proto;

namespace Client;

/// <summary>A pet. The server walks it.</summary>
/// <param name="rang1">How near and how far it stays, in map units.</param>
public sealed class Pet(SceneObject? p, int rang1, int rang2) : Follower(p)
{
    public int nearRange => rang1;

    public int farRange => rang2;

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
                break;
        }
        if (getFollowTarget() is UserPlayer { usData: { } master } && master.pet_id == known.roleId)
            base.fightUpdate(info);
    }
}
