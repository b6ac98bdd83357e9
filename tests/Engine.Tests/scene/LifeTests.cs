using System.Numerics;

namespace Engine.Tests;

/// <summary>When components are called, in which order, and what a failing one may not break.</summary>
[Fresh]
public class LifeTests
{
    private static readonly List<string> Heard = [];
    private double _now;

    [SetUp]
    public void TurnTheHandsOurselves()
    {
        Clock.Source = () => _now;
        Log.ToConsole = false;
    }

    private void Frame(double seconds = 0.02)
    {
        _now += seconds;
        Loop.Frame();
    }

    public class Speaker : Component
    {
        public string Says { get; set; } = "";
        public bool Fails { get; set; }

        private void Say(string what)
        {
            Heard.Add(Says + what);
            if (Fails)
                throw new InvalidOperationException("on purpose");
        }

        protected override void Created() => Say("created");
        protected override void Started() => Say("started");
        protected override void FixedStep() => Say("step");
        protected override void Frame() => Say("frame");
        protected override void LateFrame() => Say("late");
        protected override void Destroyed() => Say("destroyed");
    }

    [Test]
    public void Callbacks_come_in_the_order_of_a_life()
    {
        Frame(0);
        var thing = new SceneObject("thing");
        thing.Add<Speaker>();
        Assert.That(Heard, Is.EqualTo(new[] { "created" }), "creation runs inside the add");
        Frame(0.04);
        thing.Destroy();
        Assert.That(thing.Exists(), "it stays whole until the end of the frame");
        Frame(0.02);
        Assert.That(thing.Exists(), Is.False);
        Frame();
        Assert.That(Heard, Is.EqualTo(new[]
        {
            "created", "started", "step", "step", "frame", "late", "step", "frame", "late", "destroyed",
        }));
    }

    [Test]
    public void A_failing_callback_stops_nobody_else()
    {
        var errors = 0;
        Log.Subscribe((_, _, kind) => errors += kind == LogKind.Exception ? 1 : 0);
        new SceneObject().Add<Speaker>().Fails = true;
        new SceneObject().Add<Speaker>().Says = "other ";
        Frame(0);
        for (var i = 0; i < 9; i++)
            Frame();
        Assert.That(Heard.Count(line => line == "other step"), Is.EqualTo(9));
        Assert.That(Heard.Count(line => line == "step"), Is.EqualTo(9), "the failing one gets its chance again");
        Assert.That(errors, Is.LessThan(8), "the same failure is not told each frame");
    }

    public class Spawner : Component
    {
        protected override void Frame()
        {
            Heard.Add("spawner");
            new SceneObject().Add<Speaker>().Says = "new ";
            Object.Destroy();
            Enabled = false;
        }
    }

    [Test]
    public void What_is_created_and_switched_off_during_a_pass_waits_its_turn()
    {
        new SceneObject().Add<Spawner>();
        Frame(0);
        Assert.That(Heard, Is.EqualTo(new[] { "spawner", "created", "new started", "new late" }));
        Heard.Clear();
        Frame();
        Assert.That(Heard, Is.EqualTo(new[] { "new step", "new frame", "new late" }));
    }

    [Test]
    public void Switching_a_parent_off_silences_everything_below()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        var speaker = child.Add<Speaker>();
        Frame(0);
        parent.Active = false;
        Heard.Clear();
        Frame();
        Assert.That(Heard, Is.Empty);
        Assert.That(Scenes.FindObject("child"), Is.Null, "the global find sees active objects only");
        Assert.That(parent.Find("child"), Is.SameAs(child));
        child.SetParent(null);
        Frame();
        Assert.That(Heard, Is.EqualTo(new[] { "step", "frame", "late" }), "out from under the inactive parent it speaks again");
        speaker.Enabled = false;
        Heard.Clear();
        Frame();
        Assert.That(Heard, Is.Empty);
    }

    [Test]
    public void A_child_that_moves_away_survives_its_parents_end()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        parent.Destroy();
        child.SetParent(null);
        Frame();
        Assert.That(parent.Exists(), Is.False);
        Assert.That(child.Exists());
    }

    [Test]
    public void Routines_wait_go_on_while_their_component_is_off_and_end_with_it()
    {
        var thing = new SceneObject();
        var speaker = thing.Add<Speaker>();
        Frame(0);
        Heard.Clear();
        speaker.Enabled = false;
        var operation = new Operation<int>();
        IEnumerator<Wait> Steps()
        {
            Heard.Add("first");
            yield return Wait.Seconds(0.001f);
            Heard.Add("second");
            yield return Wait.For(operation);
            Heard.Add("third");
            yield return Wait.Seconds(10);
            Heard.Add("never");
        }
        speaker.Run(Steps());
        Assert.That(Heard, Is.EqualTo(new[] { "first" }));
        Frame();
        Frame();
        Assert.That(Heard, Is.EqualTo(new[] { "first", "second" }));
        operation.Finish(1);
        Frame();
        speaker.DestroyNow();
        Frame(10);
        Frame(10);
        Assert.That(Heard, Is.EqualTo(new[] { "first", "second", "third", "destroyed" }));
    }

    public class Holder : Component
    {
        public SceneObject? Inside { get; set; }
        public SceneObject? Outside;
        public List<Component> Parts { get; set; } = [];
        public int Number { get; set; }
        [NotData] public int Secret { get; set; }
    }

    [Test]
    public void A_copy_points_into_itself()
    {
        var outside = new SceneObject("outside");
        var original = new SceneObject("hero") { LocalPosition = new Vector3(1, 2, 3), Layer = 9 };
        var hand = new SceneObject("hand", original) { Active = false };
        var holder = original.Add<Holder>();
        (holder.Inside, holder.Outside, holder.Number, holder.Secret) = (hand, outside, 7, 8);
        holder.Parts.Add(hand.Add<Speaker>());

        var copy = original.Copy(outside);
        var copied = copy.Get<Holder>()!;
        Assert.That(copied.Inside, Is.SameAs(copy.Find("hand")));
        Assert.That(copied.Outside, Is.SameAs(outside));
        Assert.That(copied.Parts, Is.Not.SameAs(holder.Parts));
        Assert.That(copied.Parts[0].Object, Is.SameAs(copied.Inside));
        Assert.That((copied.Number, copied.Secret), Is.EqualTo((7, 0)));
        Assert.That((copy.LocalPosition, copy.Layer, copied.Inside!.Active), Is.EqualTo((original.LocalPosition, 9, false)));
    }
}
