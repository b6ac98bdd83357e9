/*
 * Plays the chain of tasks from the first talk to the flight home, with a Visitor as eyes and
 * hands. GoOn presses a task and waits for the words at its end, Answer presses a reply in a talk,
 * and Fight repeats small rounds of eating, dodging and striking until the next task shows. The
 * order of the steps is that of the tasks, so a changed text or a new task breaks the test at that
 * place. The helpers share _visitor, which the test sets first, and the counts of presses and
 * deaths, which run on through all fights.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>
/// The first minutes of a newcomer who does what the texts say, against the real server: presses the task, answers, strikes what stands
/// before him, leaves red rings and eats when he is hurt.
/// </summary>
[Fresh]
[Order(0)] // It takes longest, and the others go on beside it.
public class WholeWayTests
{
    private Visitor _visitor = null!;
    private int _presses;
    /// <summary>
    /// Counts over the whole way and not for each fight: the second death fails the test.
    /// </summary>
    private int _deaths;

    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    private static AnData Hero => PlayerData.getInstance().data!;

    // The others were played by hand, and take their time here.
    [TestCase(2, 1280, 720)]
    public void The_tasks_lead_a_newcomer_through_the_realm(int career, int width, int height)
    {
        using var visitor = _visitor = new Visitor(width, height);
        visitor.Play("Anna", career);
        GoOn("Talk to Elder", "You slept long");
        Answer("I will", "Good. Your hands remember");
        Answer("Thank you", "Goblins are at the turnips");
        visitor.Picture("way-1-elder");
        Answer("I will");

        Fight("Strike with", "Talk to Elder Maren", "way-2-goblins");
        GoOn("Talk to Elder", "The turnips thank you");
        Answer("Thank you", "Moonleaf grows");
        // The pet must have come before the next answer is given.
        visitor.Until(static () => Role.usData!.pet_id != 0);
        Answer("I will");

        // One press brings both leaves.
        GoOn("The ring of", "Talk to Tilda");
        visitor.Picture("way-3-plateau");
        GoOn("Talk to Tilda", "He eats again!");
        Answer("Thank you", "Oswin went to the Greenwood");
        // Handing in the task takes the leaves out of the pack, and the pack here learns of it a
        // little later.
        visitor.Until(static () => Leaves() == 0);
        Answer("I will");

        visitor.Click("Ride");
        visitor.Until(static () => Role.avatar?.Parent?.Name == "Saddle");
        GoOn("Get on your", "Talk to Oswin");
        // A wolf that howls on the way only delays him.
        visitor.Click("Talk to Oswin");
        visitor.Frames(50);
        // He is disturbed after one second on the way. There is no second press on the task, so
        // the words below appear only if he goes on by himself.
        Visitor.Master("spell", 401, 1500);
        visitor.See("A face without tusks!", 60);
        Answer("Thank you", "My cart can't leave");
        visitor.Picture("way-4-merchant");
        Answer("I will");
        Fight("They camp", "Talk to Oswin", "way-5-camp");
        GoOn("Talk to Oswin", "Hear that? Nothing!");
        Answer("Thank you", "Old Thornhide sleeps");
        Answer("I will");
        Fight("Leave red", "Talk to Oswin", "way-6-boss");
        GoOn("Talk to Oswin", "I heard it from here!");
        Answer("Thank you", "It is a good cart");
        Assert.That(ThingUtil.instance.getThingById(2006), Is.Null, "the cart at the camp is the one that follows");
        Answer("I will");

        GoOn("It follows", "Talk to Elder Maren");
        visitor.Picture("way-7-home");
        GoOn("Talk to Elder", "The village eats again");
        Answer("Thank you", "Fly over Dawnhaven");
        Answer("I will");

        visitor.Click("Press Fly");
        // Waits until he stands on the height, so that the press on Fly does not fall into his
        // walk. Find compares the beginning of a label, so "Fly" does not hit "Press Fly".
        visitor.Until(static () => Role is { currentPoint: { Y: > 200, Z: > 3000 }, curAction: AnConst.STAND }, 60);
        visitor.Frames(50);
        visitor.Click("Fly");
        visitor.Until(static () => Role.isFlighting());
        visitor.Picture("way-8-flight", 50);
        visitor.See("Talk to Elder Maren", 60);
        // The next task may show while he is still in the air, so the landing is awaited before
        // his place is measured.
        visitor.Until(static () => !Role.isFlighting());
        Assert.That(WayStage.Distance(Role.currentPoint, Vector3.Zero), Is.LessThan(800), "comes down on the square");
        GoOn("Talk to Elder", "You flew like somebody");
        Answer("Thank you");
        visitor.Picture("way-9-end");
        Assert.That(visitor.Errors, Is.Empty);
    }

    private static int Leaves() => Convert.ToInt32(LuaManager.getInstance().lua!.Run("return require('pack').amount(5003)")[0]);

    /// <summary>One press on the task leads to the next words, whatever lies on the way.</summary>
    private void GoOn(string hint, string words)
    {
        _visitor.Click(hint);
        // The limit of 120 s is game time, 6000 frames, since he may have to cross maps.
        _visitor.See(words, 120);
    }

    private void Answer(string answer, string? then = null)
    {
        // With words to follow, their appearance proves that the press was taken. The last answer
        // of a talk has none, so its own disappearance must do.
        _visitor.Click(answer);
        if (then != null)
            _visitor.See(then);
        else
            _visitor.Until(() => _visitor.Find(answer) == null);
    }

    /// <summary>The task leads to the foes; the rest is done by hand.</summary>
    private void Fight(string hint, string done, string picture)
    {
        var isShown = false;
        _visitor.Click(hint);
        // A round takes at least 8 frames, 0.16 s, so the limit of 2000 rounds allows no less than
        // 320 s. Death comes first in each round, because a dead hero can neither eat nor strike.
        for (var (steps, idle) = (0, 0); _visitor.Find(done) == null; steps++)
        {
            if (Hero.hp <= 0)
            {
                Assert.That(++_deaths, Is.EqualTo(1), "a newcomer learns from it");
                _visitor.Click("Wake in safety");
                _visitor.Until(static () => Hero.hp > 0);
                // He wakes somewhere else, so the task must lead him to the foes again.
                _visitor.Click(hint);
            }
            Assert.That(steps, Is.LessThan(2000), "the foes are too strong");
            if (Hero.hp < Hero.maxHp * 2 / 3 && _visitor.Find("Berry") != null)
                _visitor.Press(Key.B);
            LeaveRings();
            if (FoeIsNear())
            {
                // Seven blows, then a skill: press 8 gives Digit2, as 8 / 8 % 5 is 1, press 32
                // gives Digit5, and press 40 comes back to Digit1.
                _visitor.Press(++_presses % 8 == 0 ? Key.Digit1 + (_presses / 8 % 5) : Key.Space);
                idle = 0;
            }
            else if (Role.curAction != AnConst.STAND)
            {
                idle = 0;
            }
            else if (++idle > 20)
            {
                // With no foe near, he has stood still for 21 rounds, about 3.4 s, so the task is
                // pressed again to lead him to the next one. Walking or striking sets the count
                // back.
                _visitor.Click(hint);
                idle = 0;
            }
            _visitor.Frames(8);
            if (isShown || Role.fightControl is not { isFighting: true })
                continue;
            // One picture for each fight, from the first round in which he really fights. It is
            // taken without rest, as 40 idle frames would cost him health.
            isShown = true;
            _visitor.Picture(picture, 0);
        }
    }

    /// <summary>
    /// Only the selected thing counts, and only if it is a living monster within 900 on the ground;
    /// with nothing selected the pattern does not match.
    /// </summary>
    private static bool FoeIsNear() => ThingUtil.instance.getThingById(PlayerData.getInstance().selectedId) is AnimalPlayer { anData: { kind: AnKind.MONSTER, hp: > 0 } } foe && Away(foe.currentPoint).Length() < 900;

    private static Vector3 Away(Vector3 from) => (Role.currentPoint - from) with { Y = 0 };

    /// <summary>Steers out of a ring that closes around him.</summary>
    private void LeaveRings()
    {
        // The same distance decides whether he must leave and when he is out.
        const float Radius = 430;
        if (ThingUtil.instance.getAllThings().Values.OfType<WarnEffect>().FirstOrDefault(static ring => Away(ring.currentPoint).Length() < Radius) is not { } ring)
            return;
        // Kept as a value, since the ring may vanish while he walks.
        var centre = ring.currentPoint;
        // Straight away from the centre, in the camera's axes, as the keys steer by the camera.
        // UnitX gives a direction even when he stands exactly in the centre, where the difference
        // is zero.
        var way = Vector3.Transform(Away(centre) + Vector3.UnitX, Quaternion.Inverse(Camera.Main!.Object.Rotation));
        // Takes the longer of the two axes: 300 to the right and 100 towards the camera gives D.
        var key = Math.Abs(way.X) > Math.Abs(way.Z) ? (way.X > 0 ? Key.D : Key.A) : way.Z > 0 ? Key.W : Key.S;
        Input.SetKey(key, true);
        // Gives up after 110 frames, 2.2 s, in case something blocks his way.
        for (var frames = 0; frames < 110 && Away(centre).Length() < Radius; frames++)
            _visitor.Frames(1);
        Input.SetKey(key, false);
        // Nobody goes back before it has closed.
        _visitor.Frames(40);
    }
}
