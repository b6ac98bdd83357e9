/*
 * Runs seeded random storms of changes on a scene tree and checks the tree after each round. The
 * test calls Act directly, and Troublemaker callbacks reach it again through Stir, often while an
 * outer Act or a frame is still under way. Both sides share the static Things, _random and _left,
 * which the test resets for each seed or round. Check must follow once _left is spent, because it
 * counts calls in a frame where nothing may change.
 */
namespace Engine.Tests;

/// <summary>Objects whose callbacks do anything to any other object. Whatever happens, the tree and the calls must fit together afterwards.</summary>
[Fresh]
public class StormTests
{
    private static readonly List<SceneObject> Things = [];
    private static Random _random = new();
    /// <summary>
    /// Changes still allowed. Each Act takes one, nested ones included, so callbacks that set off
    /// callbacks come to an end.
    /// </summary>
    private static int _left;

    private double _now;

    public class Troublemaker : Component
    {
        [NotData] public int Calls { get; set; }

        protected override void Created() => Stir();
        protected override void Started() => Stir();
        protected override void Switched(bool on) => Stir();
        protected override void FixedStep() => Stir();
        protected override void LateFrame() => Stir();
        protected override void ParentChanged() => Stir();
        protected override void Destroyed() => Stir();

        protected override void Frame()
        {
            Calls++;
            Stir();
        }

        private static void Stir()
        {
            if (_random.Next(4) == 0)
                Act();
        }
    }

    private static void Act()
    {
        if (_left-- <= 0)
            return;
        var (one, other) = (Things[_random.Next(Things.Count)], Things[_random.Next(Things.Count)]);
        // Destroyed objects stay in Things until the next seed. Picking one uses up a turn and
        // changes nothing.
        if (!one.Exists() || !other.Exists())
            return;
        // A case whose guard fails does nothing. Destroying a whole object thus comes up in 1 of
        // 27 draws (1/9 times 1/3), so trees get time to grow.
        switch (_random.Next(9))
        {
            case 0 or 1:
                Things.Add(new SceneObject("new", _random.Next(3) == 0 ? null : one));
                break;
            case 2:
                one.Add<Troublemaker>();
                break;
            case 3:
                one.Active = !one.Active;
                break;
            case 4 when one.Components.Count > 0:
                one.Components[0].Enabled = !one.Components[0].Enabled;
                break;
            case 5 when one.Components.Count > 0:
                one.Components[^1].DestroyNow();
                break;
            case 6 when _random.Next(3) == 0:
                one.DestroyNow();
                break;
            // Different roots mean that other can't lie below one, so the move can't close a ring.
            case 7 when one.Root != other.Root:
                one.SetParent(other, keepWorld: _random.Next(2) == 0);
                break;
            case 8 when Things.Count < 100:
                Things.Add(one.Copy(other));
                break;
        }
    }

    [Test]
    public void The_tree_and_the_calls_fit_together_whatever_callbacks_do()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        for (var seed = 0; seed < 300; seed++)
        {
            // The seed fixes the whole sequence, so the seed and round in a failure message are
            // enough to replay it.
            _random = new Random(seed);
            Things.Clear();
            Things.AddRange(Enumerable.Range(0, 5).Select(static _ => new SceneObject("first")));
            for (var round = 0; round < 15; round++)
            {
                // Stops at 20 or below, leaving the rest for callbacks inside the next frame. The
                // frame after that runs with none left, so pending work can settle before Check.
                for (_left = 50; _left > 20;)
                    Act();
                Frame();
                _left = 0;
                Frame();
                Check($"seed {seed}, round {round}");
            }
            foreach (var root in Scenes.Active.Roots.ToArray())
                root.DestroyNow();
        }
    }

    private void Frame()
    {
        _now += 0.03;
        Loop.Frame();
    }

    private void Check(string when)
    {
        var all = Scenes.Active.Roots.SelectMany(static root => root.Descendants().Prepend(root)).ToArray();
        var parts = all.SelectMany(static thing => thing.Components).Cast<Troublemaker>().ToArray();
        foreach (var part in parts)
            part.Calls = 0;
        Frame();
        // A root has no parent, and null != false is true, so its own Active decides alone. A
        // component that is on must have had exactly one Frame call, one that is off none.
        var wrong = all.Where(static thing => thing.IsDestroyed || thing.ActiveInWorld != (thing.Active && thing.Parent?.ActiveInWorld != false)).Cast<EngineObject>()
            .Concat(parts.Where(static part => part.IsDestroyed || part.IsOn != (part.Enabled && part.Object.ActiveInWorld) || part.Calls != (part.IsOn ? 1 : 0)));
        Assert.That(wrong, Is.Empty, when);
    }
}
