/*
 * Drives the engine loop from a hand-turned clock and compares where an object is shown with where
 * it truly stands. Run builds a Walker, then advances _now and calls Loop.Frame once per frame.
 * The walker notes its position in FixedStep before moving and again in LateFrame, and the tests
 * compare the two lists. The clock must be replaced before Run, or real time would decide how many
 * steps fall into a frame.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Frames come between fixed steps: what is shown moves evenly, and game code never notices.</summary>
[Fresh]
public class StepMovesTests
{
    private double _now;

    [SetUp]
    public void TurnTheHandsOurselves()
    {
        Clock.Source = () => _now;
        Loop.Frame();
    }

    public class Walker : Component
    {
        public Action<Walker> Step { get; set; } = static _ => { };
        public List<float> Shown { get; } = [];
        public List<float> True { get; } = [];

        protected override void FixedStep()
        {
            // Noted before Step moves the object, so entry i is the place after i steps, and
            // True.Count is already 1 when the first Step runs.
            True.Add(Object.Position.X);
            Step(this);
        }

        protected override void LateFrame() => Shown.Add(Object.Position.X);
    }

    private Walker Run(Action<Walker> step, int frames, double seconds)
    {
        var walker = new SceneObject("walker").Add<Walker>();
        walker.Step = step;
        for (var i = 0; i < frames; i++)
        {
            _now += seconds;
            Loop.Frame();
        }
        return walker;
    }

    [TestCase(1 / 144.0)]
    [TestCase(1 / 60.0)]
    [TestCase(1 / 40.0)]
    public void A_steady_walk_looks_steady_at_any_frame_rate(double frame)
    {
        var walker = Run(static walker => walker.Object.Position += new Vector3(0.1f, 0, 0), 60, frame);
        // The first moving frame may cover just part of its way, so it is dropped along with the
        // zeros. From then on a frame's share is 0.1 per 0.02 s: at 1/40 s that makes 0.125.
        var shown = walker.Shown.SkipWhile(static x => x == 0).Skip(1).ToArray();
        var ways = shown.Zip(shown.Skip(1), static (from, to) => to - from).ToArray();
        Assert.That(ways, Is.All.EqualTo(0.1 * frame / 0.02).Within(1e-3));
        Assert.That(walker.True, Is.EqualTo(Enumerable.Range(0, walker.True.Count).Select(static i => i * 0.1f)).Within(1e-4), "steps see true places only");
    }

    [Test]
    public void Jumps_never_smear()
    {
        // The count runs 1, 2, 3, so the places go 50, 0, 50. A leap this long must stay whole
        // without Jump; the one-unit leap below calls it.
        var far = Run(static walker => walker.Object.Position = new Vector3(walker.True.Count % 2 * 50, 0, 0), 50, 0.007);
        Assert.That(far.Shown, Is.All.EqualTo(0f).Or.EqualTo(50f));
        var near = Run(
            static walker =>
            {
                walker.Object.Position = new Vector3(walker.True.Count % 2, 0, 0);
                walker.Object.Jump();
            },
            50,
            0.007);
        Assert.That(near.Shown, Is.All.EqualTo(0f).Or.EqualTo(1f));
        Run(
            static walker =>
            {
                // A new thing is set down, not moved from the origin.
                var thing = new SceneObject("new");
                thing.Position = Vector3.UnitX;
                thing.Add<Walker>();
            },
            3,
            0.015);
        Assert.That(Scenes.FindAll<Walker>().Where(static walker => walker.Name == "new").SelectMany(static walker => walker.Shown), Is.All.EqualTo(1f));
    }

    [Test]
    public void A_place_set_between_the_steps_counts_at_once()
    {
        var walker = Run(static walker => walker.Object.Position += new Vector3(0.1f, 0, 0), 4, 0.015);
        // With Step emptied, a step that falls due in the next millisecond can't move the object
        // off 7.
        walker.Step = static _ => { };
        walker.Object.Position = new Vector3(7, 0, 0);
        _now += 0.001;
        Loop.Frame();
        Assert.That(walker.Shown[^1], Is.EqualTo(7));
        Assert.That(walker.Object.Position.X, Is.EqualTo(7));
    }
}
