using System.Numerics;

namespace Client;

/// <summary>Along a configured path through the air, step by step.</summary>
internal sealed class FlightMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_FLIGHT)
{
    [NotBuilt] public void Next() => NotBuilt.Note();

    [NotBuilt] public void Finish() => NotBuilt.Note();

    [NotBuilt] public void Turn(float direction) => NotBuilt.Note();

    public override void Step(float deltaTime)
    {
    }

    protected override void Land()
    {
    }
}
