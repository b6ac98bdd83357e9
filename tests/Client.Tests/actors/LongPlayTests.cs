using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Heroes who hunt by themselves do so for weeks: a clock that has run that long must still tell one step from the next.</summary>
[Fresh]
public class LongPlayTests
{
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    [Test]
    public void After_a_month_he_still_walks_jumps_flies_and_is_thrown_up_evenly()
    {
        using var visitor = new Visitor(days: 30);
        visitor.Play("Anna");
        Assert.That(Clock.Game, Is.GreaterThan(TimeSpan.FromDays(30).TotalSeconds));
        visitor.PutOn(6201);
        visitor.Frames(60);

        var reports = new List<double>();
        MsgUtil.addEventListener("PLAYER_MOVE", _ => reports.Add(Clock.Real));
        Role.moveTo(Role.currentPoint + new Vector3(0, 0, -1500), null);
        var walk = StepsWhile(visitor, static () => Role.ac.isDoingAction(AnConst.STATE_MOVE));
        Assert.That(walk[2..^2], Is.All.EqualTo(walk[walk.Count / 2]).Within(3).Percent);
        // The last one tells where he stands.
        Assert.That(reports.SkipLast(1).Zip(reports.Skip(1).SkipLast(1), static (one, next) => next - one), Is.All.GreaterThan(0.28));

        MsgUtil.callFunc("PLAYER_JUMP_CLICK");
        var jump = StepsWhile(visitor, static () => Role.isJumping());
        // He crouches first, and stands a moment where he lands.
        var inTheAir = jump.SkipWhile(static step => step == 0).TakeWhile(static step => step > 0).ToList();
        Assert.That(inTheAir, Has.Count.GreaterThan(20), "never halts in the air");
        Assert.That(inTheAir[1..^2], Is.All.EqualTo(inTheAir[inTheAir.Count / 2]).Within(3).Percent);

        // Back over the village: beyond the map's edge he would be brought back.
        Role.direction = 90;
        visitor.Press(Key.F);
        var flight = StepsWhile(visitor, static () => Role.isFlighting());
        Assert.That(flight, Has.Count.GreaterThan(100));
        Assert.That(flight, Is.All.LessThan(flight.Average() * 1.5f), "no leaps in the flight");

        const int ThrownUp = 403;
        visitor.Frames(60);
        Visitor.Master("spell", ThrownUp, 1200);
        visitor.Until(static () => Role.ac.isDoingAction(AnConst.STATE_FLY));
        var heights = new List<float>();
        while (Role.ac.isDoingAction(AnConst.STATE_FLY))
        {
            visitor.Frames(1);
            heights.Add(Role.avatar!.LocalPosition.Y);
        }
        Assert.That(heights.Max(), Is.GreaterThan(0.5f));
        // He rises and comes down within 0.2 s each, so in ten steps.
        Assert.That(heights.Zip(heights.Skip(1), static (one, next) => MathF.Abs(next - one)), Is.All.LessThan(heights.Max() * 0.25f));
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>How far he comes over the ground in each frame, in map units.</summary>
    private static List<float> StepsWhile(Visitor visitor, Func<bool> moves)
    {
        Assert.That(moves(), "sets off");
        var steps = new List<float>();
        while (moves())
        {
            var from = Role.currentPoint;
            visitor.Frames(1);
            steps.Add(WayStage.Distance(Role.currentPoint, from));
            Assert.That(steps, Has.Count.LessThan(1000), "comes to an end");
        }
        return steps;
    }
}
