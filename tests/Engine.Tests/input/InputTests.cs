/*
 * Feeds clicks, keys, text and touches into Input and records what a component sees of them.
 * Watcher writes into Frames from its frame callback and into Steps from its fixed step, so both
 * views can be compared. Tests queue their input first and then call Run, which moves the clock
 * and runs frames. Several events queued between two frames may be spread over the following ones,
 * and the expected lists fix that order.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class InputTests
{
    private double _now;

    private static readonly List<string> Frames = [];
    private static readonly List<string> Steps = [];

    public class Watcher : Component
    {
        protected override void FixedStep() => See(Steps);

        protected override void Frame() => See(Frames);

        /// <summary>
        /// Touches are listed before keys and keys before text, so the order of the lines within
        /// one pass is fixed here, not by Input.
        /// </summary>
        private static void See(List<string> into)
        {
            foreach (var touch in Input.Touches)
                into.Add($"{touch.Finger} {touch.Phase} {touch.Position.X}");
            if (Input.KeyDown(Key.Escape))
                into.Add("escape");
            if (Input.KeyDown(Key.V))
                into.Add(Input.KeyHeld(Key.Control) ? "paste" : "v");
            if (Input.TextInput != "")
                into.Add(Input.TextInput);
        }
    }

    [SetUp]
    public void Watch()
    {
        Clock.Source = () => _now;
        // The first frame runs at time zero before the watcher exists, so it leaves no lines in
        // the lists.
        Loop.Frame();
        new SceneObject("watcher").Add<Watcher>();
    }

    /// <summary>
    /// Moves the clock before each frame. Steps last 0.02 seconds, so Run(0.1, 4) gives four frames
    /// with five steps each.
    /// </summary>
    private void Run(double frameSeconds, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _now += frameSeconds;
            Loop.Frame();
        }
    }

    /// <summary>At 500 frames a second most hold no step, at 10 each holds five.</summary>
    [TestCase(0.002, 40)]
    [TestCase(0.02, 4)]
    [TestCase(0.1, 4)]
    public void Each_click_and_key_is_seen_once_at_any_frame_rate(double frameSeconds, int frames)
    {
        Input.Click(new Vector2(7, 9));
        // Pressed and released before any frame runs, yet the press must still be seen, and seen
        // once, by frames and by steps alike.
        Input.SetKey(Key.Escape, true);
        Input.SetKey(Key.Escape, false);
        Input.Type("ü");
        Run(frameSeconds, frames);
        foreach (var seen in new[] { Frames, Steps })
            Assert.That(seen, Is.EqualTo(new[] { "0 Began 7", "0 Ended 7", "escape", "ü" }));
    }

    [Test]
    public void Keys_pressed_together_are_seen_together_however_quickly_they_are_released()
    {
        Input.SetKey(Key.Control, true);
        Run(0.02, 1);
        Input.SetKey(Key.V, true);
        // Control is let go before the next frame, but V was pressed while it was down, so the
        // watcher must still find it held and write \"paste\".
        Input.SetKey(Key.Control, false);
        Input.SetKey(Key.V, false);
        Run(0.02, 4);
        Assert.That((Frames, Steps, Input.KeyHeld(Key.V)), Is.EqualTo((new[] { "paste" }, new[] { "paste" }, false)));
    }

    [Test]
    public void What_is_typed_between_two_frames_comes_with_the_next_one_and_before_the_key_that_ends_it()
    {
        foreach (var letter in "all")
        {
            // Counts on the letters following one another in Key: 'l' is 11 places after A. The
            // second l presses a key that was already pressed and released since the last frame.
            Input.SetKey(Key.A + (letter - 'a'), true);
            Input.Type($"{letter}");
            Input.SetKey(Key.A + (letter - 'a'), false);
            Input.MovePointer(new Vector2(letter, 0));
        }
        Input.SetKey(Key.Escape, true);
        Run(0.2, 1);
        // The three letters arrive together although key and pointer events lie between them, and
        // escape waits for the frame after.
        Assert.That(Frames, Is.EqualTo(new[] { "all" }));
        Run(0.2, 1);
        Assert.That(Frames, Is.EqualTo(new[] { "all", "escape" }));
        Run(0.2, 3);
        Assert.That((Input.KeyHeld(Key.A), Input.KeyHeld(Key.L)), Is.EqualTo((false, false)));
    }

    [Test]
    public void A_drag_keeps_the_point_where_it_began()
    {
        Input.MovePointer(new Vector2(1, 0));
        Input.SetMouseButton(0, true);
        // The two moves are merged: frame one shows the finger beginning at 1, frame two shows it
        // moved to 3 while finger 1 begins, and frame three shows both standing still.
        Input.MovePointer(new Vector2(2, 0));
        Input.MovePointer(new Vector2(3, 0));
        Input.SetTouch(1, TouchPhase.Began, new Vector2(50, 0));
        Run(0.02, 3);
        Assert.That(Input.MouseButton(0));
        // Releasing all ends touches as cancelled, not ended, in the next frame; the frame after
        // that lists nothing more.
        Input.ReleaseAll();
        Run(0.02, 2);
        Assert.That(Frames, Is.EqualTo(new[]
        {
            "0 Began 1", "0 Moved 3", "1 Began 50", "0 Stationary 3", "1 Stationary 50", "0 Cancelled 3", "1 Cancelled 50",
        }));
        Assert.That((Input.MouseButton(0), Input.MousePosition.X), Is.EqualTo((false, 3f)));
    }

    [Test]
    public void Steps_that_stood_still_do_not_find_old_clicks()
    {
        Clock.Scale = 0;
        Input.Click(new Vector2(7, 9));
        // With a scale of 0 the frames run on and see the click begin and end, but no step does.
        // Once time flows again, the steps must not be handed that stale click.
        Run(0.1, 20);
        Clock.Scale = 1;
        Run(0.02, 5);
        Assert.That(Steps, Is.Empty);
        Assert.That(Frames, Has.Count.EqualTo(2));
    }
}
