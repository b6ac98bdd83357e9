using System.Numerics;
using Engine;

namespace Client;

/// <summary>Somebody who rides and wears things: a mount, weapons, wings and whatever else his data names.</summary>
[Scripted]
public class MountPlayer : AnimalPlayer
{
    public MountPlayer(SceneObject? p) : base(p)
    {
    }

    /// <summary>While false, no state is shown.</summary>
    public bool stateCanChange = true;

    public MpData? mpData => data as MpData;

    /// <summary>Shows the state of his data: fights, rides, swims.</summary>
    public virtual void setState(ActionState curState, bool force)
    {
    }

    public void initWeapons()
    {
    }

    public void updateMountState()
    {
    }

    /// <param name="pt">A kind of put-on in <see cref="MpData"/>.</param>
    public void initPutOn(int pt)
    {
    }
}
