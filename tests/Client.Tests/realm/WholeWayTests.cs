using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The first minutes of a newcomer, as the tasks lead him: with the mouse and the keyboard, against the real server.</summary>
[Fresh]
public class WholeWayTests
{
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    private Visitor _visitor = null!;

    [Test]
    public void The_tasks_lead_a_newcomer_through_the_realm()
    {
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        GoOn("Talk to Elder", "You slept long");
        Answer("I will", "Good. Your hands remember");
        Answer("Thank you", "Goblins are at the turnips");
        visitor.Picture("way-1-elder");
        Answer("I will");

        Fight("Strike with", "Talk to Elder Maren", "way-2-goblins");
        GoOn("Talk to Elder", "The turnips thank you");
        Answer("Thank you", "Moonleaf grows");
        visitor.Until(static () => Role.usData!.pet_id != 0);
        Answer("I will");

        // The way up is a jump.
        Climb("The ring of");
        visitor.Picture("way-3-plateau");
        GoOn("The ring of", "Talk to Tilda");
        GoOn("Talk to Tilda", "He eats again!");
        Answer("Thank you", "Oswin went to the Greenwood");
        Answer("I will");

        visitor.Click("Ride");
        visitor.Until(static () => Role.avatar?.Parent?.Name == "Saddle");
        GoOn("Get on your");
        visitor.See("Talk to Oswin", 120);
        GoOn("Talk to Oswin", "A face without tusks!");
        Answer("Thank you", "Old Thornhide sleeps");
        visitor.Picture("way-4-merchant");
        Answer("I will");

        // Others grow at the goblins' camps, and meet wolves on their way.
        Visitor.Master("level", 16);
        Visitor.Master("place", 1002, 62, 12);
        visitor.Until(static () => Role.currentPoint.X > 6000);
        Fight("Stay out", "Talk to Oswin", "way-5-boss");
        Visitor.Master("place", 1002, -8, 2);
        visitor.Until(static () => Role.currentPoint.X < 0);
        GoOn("Talk to Oswin", "I heard it from here!");
        Answer("Thank you", "It is a good cart");
        Answer("I will");

        Visitor.Master("place", 1002, -84, 0);
        visitor.Until(static () => Role.currentPoint.X < -8000);
        GoOn("It follows", "Talk to Elder Maren");
        visitor.Picture("way-6-home");
        GoOn("Talk to Elder", "The village eats again");
        Answer("Thank you", "Climb the plateau");
        Answer("I will");

        Climb("Press Fly");
        visitor.Frames(50);
        // Wings carry him where he looks: to the square.
        Role.faceTarget(new Vector3(300, 0, 0), false);
        visitor.Click("Fly");
        visitor.Until(static () => Role.isFlighting());
        visitor.Picture("way-7-flight", 50);
        visitor.See("Talk to Elder Maren", 60);
        GoOn("Talk to Elder", "You flew like somebody");
        Answer("Thank you");
        visitor.Until(() => visitor.Find("You flew") == null);
        visitor.Picture("way-8-end");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>A press on the task leads on: to a place, or to somebody who says this. What stops the hero on his way takes another press.</summary>
    private void GoOn(string hint, string? words = null)
    {
        for (var tries = 0; tries < 10 && (words == null || _visitor.Find(words) == null); tries++)
        {
            if (_visitor.Find(hint) != null)
                _visitor.Click(hint);
            _visitor.Frames(30);
            if (words == null)
                return;
            _visitor.Until(() => _visitor.Find(words) != null || Role.curAction == AnConst.STAND, 120);
            _visitor.Frames(60);
        }
        _visitor.See(words!);
    }

    /// <summary>Up to the plateau, through the jump point.</summary>
    private void Climb(string hint)
    {
        static bool IsThere() => Role is { currentPoint: { Y: > 200, Z: > 3000 }, curAction: AnConst.STAND };
        for (var tries = 0; tries < 4 && !IsThere(); tries++)
        {
            _visitor.Click(hint);
            for (var steps = 0; steps < 90 && !IsThere(); steps++)
                _visitor.Frames(10);
        }
        Assert.That(IsThere);
    }

    private void Answer(string answer, string? then = null)
    {
        _visitor.Click(answer);
        if (then != null)
            _visitor.See(then);
        else
            _visitor.Until(() => _visitor.Find(answer) == null);
    }

    /// <summary>The hero goes where the foes are, and hunts; the player helps with his skills, and sends him on when somebody else was in the way.</summary>
    private void Fight(string hint, string done, string picture)
    {
        var skill = 0;
        var isShown = false;
        for (var tries = 0; _visitor.Find(done) == null; tries++)
        {
            Assert.That(tries, Is.LessThan(40), "the foes are too strong");
            _visitor.Click(hint);
            _visitor.Frames(100);
            for (var blows = 0; blows < 60 && _visitor.Find(done) == null; blows++)
            {
                _visitor.Press(++skill % 10 == 0 ? Key.Digit1 + (skill / 10 % 5) : Key.Space);
                _visitor.Frames(8);
                if (isShown || Role.curAction == AnConst.STAND || Role.fightControl is not { isFighting: true })
                    continue;
                isShown = true;
                _visitor.Picture(picture, 0);
            }
        }
    }
}
