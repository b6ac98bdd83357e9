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

        GoOn("Strike with");
        Fight("Talk to Elder Maren", "way-2-goblins");
        GoOn("Talk to Elder", "The turnips thank you");
        Answer("Thank you", "Moonleaf grows");
        visitor.Until(static () => Role.usData!.pet_id != 0);
        Answer("I will");

        // The way up is a jump.
        GoOn("The ring of");
        visitor.Until(static () => Role is { currentPoint: { Y: > 200, Z: > 3000 }, curAction: AnConst.STAND });
        visitor.Picture("way-3-plateau");
        GoOn("The ring of");
        visitor.See("Moonleaf  1 / 2");
        GoOn("The ring of");
        visitor.See("Talk to Tilda");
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

        // Others grow at the goblins' camps.
        Visitor.Master("level", 14);
        GoOn("Leave the red");
        Fight("Talk to Oswin", "way-5-boss", 240);
        GoOn("Talk to Oswin", "I heard it from here!");
        Answer("Thank you", "It is a good cart");
        Answer("I will");

        GoOn("It follows");
        visitor.See("Talk to Elder Maren", 120);
        visitor.Picture("way-6-home");
        GoOn("Talk to Elder", "The village eats again");
        Answer("Thank you", "Climb the plateau");
        Answer("I will");

        GoOn("Press Fly");
        visitor.Until(static () => Role.currentPoint is { Y: > 200, Z: > 3000 });
        visitor.Frames(100);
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
        _visitor.Click(hint);
        _visitor.Frames(30);
        for (var tries = 0; words != null && _visitor.Find(words) == null && tries < 8; tries++)
        {
            _visitor.Until(() => _visitor.Find(words) != null || Role.curAction == AnConst.STAND, 120);
            _visitor.Frames(60);
            if (_visitor.Find(words) == null)
                _visitor.Click(hint);
        }
        if (words != null)
            _visitor.See(words);
    }

    private void Answer(string answer, string? then = null)
    {
        _visitor.Click(answer);
        if (then != null)
            _visitor.See(then);
        else
            _visitor.Until(() => _visitor.Find(answer) == null);
    }

    /// <summary>Strikes at whoever is near until the task is done, and eats what helps.</summary>
    private void Fight(string done, string picture, float seconds = 120)
    {
        _visitor.Until(static () => Role.curAction == AnConst.STAND, 60);
        var blows = 0;
        _visitor.Until(() =>
        {
            if (++blows % 10 == 0)
                _visitor.Press((Key)((int)Key.Digit1 + (blows / 10 % 5)));
            else
                _visitor.Press(Key.Space);
            _visitor.Frames(8);
            if (blows == 12)
                _visitor.Picture(picture, 0);
            return _visitor.Find(done) != null;
        }, seconds / 10);
    }
}
