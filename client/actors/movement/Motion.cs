using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A way of moving that is not walking: rushing, jumping, being blown into the air. It runs as one of the activities of its owner, one
/// <see cref="Step"/> after the other. Whatever ends it early leaves its owner whole, placed, and nothing behind for the next time.
/// </summary>
internal abstract class Motion(AnimalPlayer owner, int activity)
{
    protected AnimalPlayer Owner { get; } = owner;

    public bool IsRunning => Owner.ac.isDoingAction(activity);

    public abstract void Step(float deltaTime);

    /// <summary>Ends at once, and its owner stands where it would have ended.</summary>
    public void Cancel()
    {
        if (!IsRunning)
            return;
        End();
        Land();
        Owner.Act(AnConst.STAND);
    }

    protected void Begin(Open open) => Owner.ac.Begin(activity, open);

    protected void End() => Owner.ac.disableActionState(activity);

    protected abstract void Land();

    protected void Place(Vector3 point, bool toLand) => Owner.setPosPoint(point.X, point.Y, point.Z, toLand);
}
