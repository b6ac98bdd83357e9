/*
 * Drives the windows with keys, clicks and touches, and checks what is left open, closed or
 * untouched. See waits for a text, while Find looks at once and gives null when it is missing, so
 * Find can prove that something is gone. The counted frames between a key and the next step let a
 * window settle before it is measured or closed. One text stands for a whole window, such as
 * "Other hero" for the settings.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What windows have in common: they hold what is done on them, go by the keys that opened them, and fit the screen.</summary>
[Fresh]
public class PlayerWindowTests
{
    [Test]
    public void Presses_on_a_window_stay_there()
    {
        using var visitor = new Visitor(1280, 720);
        var hero = visitor.Play("Anna");
        visitor.Frames(60);
        visitor.Press(Key.C);
        visitor.See("Level 1");
        visitor.Frames(40);
        // Taken only when the window has been open for 40 frames, for the comparison below is
        // exact.
        var (place, view) = (hero.currentPoint, Camera.Main!.Object.Rotation);
        // Beside what stands in the window.
        var empty = new Vector2(840, 60);
        Input.Click(empty);
        visitor.Frames(20);
        // The click before would send him walking, and this drag of 150 to the left would turn the
        // camera, if either reached the world.
        Input.SetTouch(1, TouchPhase.Began, empty);
        visitor.Frames(2);
        Input.SetTouch(1, TouchPhase.Moved, empty - new Vector2(150, 0));
        visitor.Frames(5);
        Input.SetTouch(1, TouchPhase.Ended, empty - new Vector2(150, 0));
        visitor.Frames(20);
        Assert.That((hero.currentPoint, Camera.Main!.Object.Rotation), Is.EqualTo((place, view)));
        visitor.Press(Key.C);
        visitor.Until(() => visitor.Find("Level 1") == null);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_opens_the_chat_or_walks_away_leaves_a_talk()
    {
        using var visitor = new Visitor(1280, 720);
        var hero = visitor.Play("Anna");
        visitor.Click("Talk to Elder");
        visitor.See("You slept long");
        visitor.Frames(20);
        visitor.Press(Key.T);
        visitor.See("Say something");
        visitor.Until(() => visitor.Find("You slept long") == null, 1);
        visitor.Press(Key.Escape);
        visitor.Frames(20);
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Say something") == null, 1);
        visitor.Click("Talk to Elder");
        visitor.See("You slept long");
        hero.moveTo(new Vector3(200, 0, -2000), null);
        visitor.Until(() => visitor.Find("You slept long") == null, 5);

        // What he looks at on the way back gives way to the talk, and what he writes does not.
        visitor.Click("Talk to Elder");
        // The key falls on his way to the Elder, so the window comes first and the talk must then
        // put it away.
        visitor.Press(Key.C);
        visitor.See("You carry nothing");
        visitor.See("You slept long");
        Assert.That(visitor.Find("You carry nothing"), Is.Null);
        // The way ended with the camera right behind him, where his back hides whom he talks to.
        visitor.Frames(100);
        var (sight, way) = (Camera.Main!.Object.Forward, ThingUtil.instance.getThingById(2001)!.currentPoint - hero.currentPoint);
        // Seen from above, 1 would mean that the camera looks straight along the line to the
        // Elder; 0.5 to 0.85 is an angle of 60 down to about 32 degrees beside it.
        Assert.That(Vector2.Dot(Vector2.Normalize(new(sight.X, sight.Z)), Vector2.Normalize(new(way.X, way.Z))), Is.InRange(0.5f, 0.85f));
        hero.moveTo(new Vector3(200, 0, -2000), null);
        visitor.Until(() => visitor.Find("You slept long") == null, 5);
        visitor.Click("Talk to Elder");
        visitor.Press(Key.T);
        visitor.See("Say something");
        visitor.Type("One moment");
        // He must have arrived and stood for 60 frames more, or the missing talk would prove only
        // that he is still on his way.
        visitor.Until(() => hero.curAction == AnConst.STAND && hero.getMoveingLength() == 0);
        visitor.Frames(60);
        Assert.That((visitor.Find("One moment") != null, visitor.Find("You slept long")), Is.EqualTo((true, (UiLabel?)null)));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Things_keep_their_places_when_they_are_put_on()
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        foreach (var thing in new[] { 5001, 6001, 6205 })
            Visitor.Master("item", thing);
        // The news of them stand in the middle for a while.
        visitor.See("Crested helmet");
        // The news carry the same text as the thing in the window; while they stand, See could
        // give the wrong label and its place.
        visitor.Until(() => visitor.Find("Crested helmet") == null);
        visitor.Press(Key.C);
        visitor.See("Defence +5");
        visitor.Frames(40);
        var place = visitor.See("Crested helmet").Object.Position;
        visitor.Until(static () => Scenes.FindAll<UiSprite>().Count(static shown => shown.Sprite is "item5001" or "item6001" or "item6205" && shown.Data != null) == 3);
        visitor.Click("Crested helmet");
        visitor.See("Worn");
        visitor.Click("Chestnut");
        visitor.See("Yours to ride");
        Assert.That(visitor.See("Crested helmet").Object.Position, Is.EqualTo(place));
        visitor.Click("Chestnut");
        visitor.See("Saddle");
        visitor.Frames(40);
        Assert.That(visitor.Find("Chestnut  +1"), Is.Null, "he had it before");
        var horse = visitor.See("Chestnut").Object.Position;
        // The first click alone leads to "Yours to ride"; a second one taken by itself would lead
        // back to "Saddle", as the single click above did.
        visitor.ClickAt(horse);
        visitor.ClickAt(horse);
        visitor.Frames(40);
        Assert.That(visitor.Find("Yours to ride"), Is.Not.Null, "a double click is one wish");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_box_fits_a_window_that_becomes_narrow_and_leads_back_to_the_heroes()
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        visitor.Frames(60);
        visitor.Press(Key.O);
        visitor.See("Other hero");
        Screen.SetResolution(720, 1280, false);
        visitor.Frames(40);
        var question = visitor.See("Frames a second");
        // The box was opened at a width of 1280 and must be laid out anew for 720, with its text
        // 20 to 100 pixels from the left edge.
        Assert.That(UiRoot.Camera!.WorldToScreen(question.Object.Position).X, Is.InRange(20, 100), "its lines begin at the left");
        visitor.Click("Other hero");
        visitor.See("Your heroes");
        visitor.Frames(40);
        visitor.Press(Key.Escape);
        visitor.See("Dawn Realm");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void The_escape_key_takes_the_uppermost_thing_away()
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        Visitor.Run("require('scenes').start(1)");
        visitor.See("Skip");
        visitor.Until(static () => GlobalVar.isActing && !ElderIsMarked());
        Escape(static () => !GlobalVar.isActing && ElderIsMarked());

        visitor.Press(Key.C);
        visitor.See("You carry nothing");
        Visitor.Master("harm", 100_000);
        visitor.See("You have fallen");
        Assert.That(visitor.Find("You carry nothing"), Is.Null, "he sees it at once, and no other window behind it");
        visitor.Frames(40);
        visitor.Press(Key.O);
        visitor.See("Other hero");
        Assert.That(visitor.Find("You have fallen"), Is.Null, "it would stick out behind the settings");
        // One escape takes only the settings: the notice of his fall comes back, and the question
        // whether to quit does not appear.
        Escape(() => visitor.Find("Other hero") == null);
        Assert.That((visitor.Find("You have fallen") != null, visitor.Find("Quit?")), Is.EqualTo((true, (UiLabel?)null)));
        Assert.That(visitor.Errors, Is.Empty);

        // False also when the Elder is not there, so the wait for no mark holds in a scene without
        // him.
        static bool ElderIsMarked() => ThingUtil.instance.getThingById(2001) is AnimalPlayer elder && elder.hasHangerEffect(PlayerEffect.NPC_TASK_HEAD_EFFECT);

        void Escape(Func<bool> holds)
        {
            visitor.Frames(40);
            visitor.Press(Key.Escape);
            visitor.Until(holds, 1);
        }
    }

    [TestCase(0.005, Description = "frames are faster than steps")]
    [TestCase(0.1)]
    public void The_escape_that_ends_the_typing_closes_nothing(double frameSeconds)
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        visitor.Frames(100);
        // Set only now, so that logging in and the first frames run at the usual pace.
        visitor.FrameSeconds = frameSeconds;
        visitor.Press(Key.T);
        visitor.See("Say something");
        visitor.Frames(80);
        // However it falls between two steps.
        for (var wait = 60; wait < 64; wait++)
        {
            // The click puts him back into the field, so each escape has typing to end; the chat
            // must outlive all four.
            visitor.Click("Say something");
            visitor.Frames(wait);
            visitor.Press(Key.Escape);
            visitor.Frames(60);
            Assert.That(visitor.Find("Say something"), Is.Not.Null);
        }
        // Nothing is being typed now: this one closes the chat, and must not go on to open the
        // settings.
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Say something") == null);
        visitor.Frames(60);
        Assert.That(visitor.Find("Other hero"), Is.Null);
    }
}
