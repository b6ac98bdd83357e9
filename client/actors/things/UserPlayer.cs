using Engine;

namespace Client;

/// <summary>A player's character.</summary>
[Scripted]
public class UserPlayer : MountPlayer
{
    public UserPlayer(SceneObject? p) : base(p)
    {
    }

    public UsData? usData => data as UsData;

    public virtual void revive()
    {
    }

    public void startCollectState()
    {
        ac.Begin(AnConst.STATE_COLLECT, Open.Nothing);
        Act(AnConst.COLLECT);
    }

    public void cancelCollectState()
    {
        ac.disableActionState(AnConst.STATE_COLLECT);
        if (curAction == AnConst.COLLECT)
            Act(AnConst.STAND);
    }
}
