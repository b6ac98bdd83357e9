/*
 * Moves its owner in a straight line at constant speed, one Step at a time, until the remaining
 * way is shorter than a step; then it puts him exactly on the target and reports completion.
 */
using System.Numerics;

namespace Client;

/// <summary>Straight to a point, whatever lies between.</summary>
internal sealed class RushMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_RUSH)
{
    private float _rushSpeed;

    public void Start(Vector3 target, float speed)
    {
        Target = target;
        _rushSpeed = speed;
        Begin(Open.Speed);
    }

    public Vector3 Target { get; private set; }

    public override void Step(float deltaTime)
    {
        var place = Owner.currentPoint;
        var way = Target - place;
        var (length, step) = (way.Length(), _rushSpeed * deltaTime);
        // The test for zero length prevents a division by zero when he already stands there.
        if (length >= step && length > 0)
        {
            Place(place + (way * step / length), true);
            return;
        }
        Place(Target, true);
        // Ends first, so that a rush begun by OnCompleteRushing is not ended with this one.
        End();
        Owner.OnCompleteRushing();
    }

    protected override void Land() => Place(Target, true);
}
