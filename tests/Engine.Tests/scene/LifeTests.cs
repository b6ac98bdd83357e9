/*
 * Follows objects and components from creation to destruction, along with routines, scenes and
 * copies. Speaker writes each callback into the shared list Heard, and tests compare that list
 * with the expected order; Doer runs whatever a test hands it, so that objects can be changed in
 * the middle of a callback. Frame moves the clock and runs one frame, and one step lasts 0.02
 * seconds. Creation callbacks run inside Add, which is why settings made after Add don't affect
 * the first line.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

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

        /// <summary>
        /// Writes the line before it fails, so even a throwing callback leaves a trace that can be
        /// counted.
        /// </summary>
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
        // This frame at time zero runs before the object exists and leaves no line.
        Frame(0);
        var thing = new SceneObject("thing");
        thing.Add<Speaker>();
        Assert.That(Heard, Is.EqualTo(new[] { "created" }), "creation runs inside the add");
        // 0.04 seconds hold two steps, which come after the start and before the frame.
        Frame(0.04);
        thing.Destroy();
        Assert.That(thing.Exists(), "it stays whole until the end of the frame");
        // The object marked for destruction still gets its step, frame and late call; its end
        // comes last. The extra frame after it must add nothing.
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
        // Set after the add, so creation itself doesn't fail yet; the start and the later
        // callbacks do.
        new SceneObject().Add<Speaker>().Fails = true;
        new SceneObject().Add<Speaker>().Says = "other ";
        Frame(0);
        for (var i = 0; i < 9; i++)
            Frame();
        Assert.That(Heard.Count(line => line == "other step"), Is.EqualTo(9));
        Assert.That(Heard.Count(line => line == "step"), Is.EqualTo(9), "the failing one gets its chance again");
        // The nine failed steps alone would reach this limit if each were reported.
        Assert.That(errors, Is.LessThan(8), "the same failure is not told each frame");
    }

    public class Spawner : Component
    {
        protected override void Frame()
        {
            // Changes the scene while the frame callbacks are being gone through: it adds a
            // component, marks its own object for destruction and switches itself off.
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
        // The new speaker's creation runs at once, before its name is set, so that line is bare.
        // It is started and gets the late call in the same frame, but no frame call, as that pass
        // was already under way.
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
        // Looking from the parent finds children that are inactive, too.
        Assert.That(parent.Find("child"), Is.SameAs(child));
        // Without its inactive parent the child is active at once. It was started before, so no
        // second start is listed.
        child.SetParent(null);
        Frame();
        Assert.That(Heard, Is.EqualTo(new[] { "step", "frame", "late" }), "out from under the inactive parent it speaks again");
        speaker.Enabled = false;
        Heard.Clear();
        Frame();
        Assert.That(Heard, Is.Empty);
    }

    public class Overloaded : Component
    {
        /// <summary>
        /// Shares the name of the callback but takes an argument, so it is no override. If it were
        /// taken for one, the exception or a missing line would show it.
        /// </summary>
        public void Frame(string other) => throw new InvalidOperationException(other);

        protected override void Frame() => Heard.Add("frame");
    }

    [Test]
    public void Only_overridden_callbacks_are_called()
    {
        new SceneObject().Add<Overloaded>();
        Frame(0);
        Assert.That(Heard, Is.EqualTo(new[] { "frame" }));
    }

    /// <summary>Everybody draws with them; a broken atlas or a careless script must not turn the game black.</summary>
    [Test]
    public void What_belongs_to_the_engine_stays()
    {
        // Each of these objects is shared by the engine, and destroying it must have no effect.
        // The atlas is different: it is the test's own, but must not take the shared white texture
        // along.
        new UiAtlas(Texture.White, []).DestroyNow();
        Shader.Find("Lit")!.DestroyNow();
        Primitive.Mesh(PrimitiveKind.Quad).Destroy();
        UiFont.BuiltIn.DestroyNow();
        Frame();
        Assert.That(new EngineObject[] { Texture.White, Shader.Find("Lit")!, Primitive.Mesh(PrimitiveKind.Quad), UiFont.BuiltIn }.All(static thing => thing.Exists()));
    }

    [Test]
    public void A_child_that_moves_away_survives_its_parents_end()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        // Destroy acts only at the end of the frame, and what counts is who hangs below the parent
        // then. The child has left by that time.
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
            // Run goes up to the first wait at once, so \"first\" is heard without a frame. The
            // component is off the whole time, which doesn't hold up its routine.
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
        // The second frame changes nothing, as the routine now waits for the operation, not for
        // time.
        Frame();
        Assert.That(Heard, Is.EqualTo(new[] { "first", "second" }));
        operation.Finish(1);
        Frame();
        speaker.DestroyNow();
        // Twenty seconds would be enough for the last wait, so the missing line shows that the
        // routine ended with its component.
        Frame(10);
        Frame(10);
        Assert.That(Heard, Is.EqualTo(new[] { "first", "second", "third", "destroyed" }));
    }

    /// <summary>
    /// Has one member for each kind of data a copy must deal with: references into and out of the
    /// tree, a list, a plain value and one marked as not to be copied.
    /// </summary>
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
        // A reference to something inside the copied tree leads to its counterpart in the copy;
        // one to something outside stays as it is.
        Assert.That(copied.Inside, Is.SameAs(copy.Find("hand")));
        Assert.That(copied.Outside, Is.SameAs(outside));
        Assert.That(copied.Parts, Is.Not.SameAs(holder.Parts));
        // The list is a new one, and its entries are redirected into the copy as well.
        Assert.That(copied.Parts[0].Object, Is.SameAs(copied.Inside));
        // The member marked NotData keeps its default of 0, although the original holds 8.
        Assert.That((copied.Number, copied.Secret), Is.EqualTo((7, 0)));
        Assert.That((copy.LocalPosition, copy.Layer, copied.Inside!.Active), Is.EqualTo((original.LocalPosition, 9, false)));
    }

    /// <summary>Does whatever a test wants when it is called.</summary>
    public class Doer : Component
    {
        [NotData] public Action<Doer>? OnCreated;
        [NotData] public Action<Doer>? OnStarted;
        [NotData] public Action<Doer, bool>? OnSwitched;
        [NotData] public Action<Doer>? OnDestroyed;
        [NotData] public int Frames;

        protected override void Created() => OnCreated?.Invoke(this);
        protected override void Started() => OnStarted?.Invoke(this);
        protected override void Switched(bool on) => OnSwitched?.Invoke(this, on);
        protected override void Frame() => Frames++;
        protected override void Destroyed() => OnDestroyed?.Invoke(this);
    }

    [Test]
    public void What_goes_may_take_its_whole_tree_along()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        // Both handlers reach back into a destruction that is already going on: one destroys the
        // same child again, the other its parent. This must neither loop nor leave the sibling
        // behind.
        child.Add<Doer>().OnDestroyed = _ => parent.DestroyNow();
        child.Add<Doer>().OnSwitched = (_, _) => child.DestroyNow();
        var rest = new SceneObject("rest", parent);
        child.DestroyNow();
        Assert.That(new[] { parent, child, rest }.Any(thing => thing.Exists()), Is.False);
    }

    [Test]
    public void Neighbours_of_what_goes_while_it_is_switched_are_switched_too()
    {
        var parent = new SceneObject("parent");
        var first = new SceneObject("first", parent);
        // On being switched off, the first of three components destroys itself and the last
        // destroys the whole object. The one between them and the sibling object must still end up
        // off, though the lists being gone through shrink meanwhile.
        first.Add<Doer>().OnSwitched = (me, on) => { if (!on) me.DestroyNow(); };
        var second = first.Add<Doer>();
        first.Add<Doer>().OnSwitched = (_, on) => { if (!on) first.DestroyNow(); };
        var third = new SceneObject("second", parent).Add<Doer>();
        Frame(0);
        parent.Active = false;
        Assert.That((second.IsOn, third.IsOn), Is.EqualTo((false, false)));
    }

    [Test]
    public void An_object_that_is_switched_back_meanwhile_stays_whole()
    {
        var parent = new SceneObject("parent");
        // The parent is switched on again while the news of its switching off is still being
        // passed on. Object and component must agree on the last state.
        parent.Add<Doer>().OnSwitched = (_, on) => { if (!on) parent.Active = true; };
        var child = new SceneObject("child", parent).Add<Doer>();
        parent.Active = false;
        Assert.That((parent.ActiveInWorld, child.Object.ActiveInWorld, child.IsOn), Is.EqualTo((true, true, true)));
    }

    [Test]
    public void A_component_may_go_in_its_creation_and_its_neighbours_of_a_copy_wake_all_the_same()
    {
        var original = new SceneObject("original");
        // Added alone, Fleeting counts one component and stays. In the copy both components are
        // already there when creation runs, so it destroys itself, and the speaker after it must
        // still be created.
        original.Add<Fleeting>();
        original.Add<Speaker>();
        Heard.Clear();
        original.Copy();
        Assert.That(Heard, Is.EqualTo(new[] { "created" }));
    }

    public class Fleeting : Component
    {
        protected override void Created()
        {
            if (Object.Components.Count > 1)
                DestroyNow();
        }
    }

    [Test]
    public void Switching_off_and_on_in_the_start_doubles_no_calls()
    {
        var doer = new SceneObject().Add<Doer>();
        // The tuple is assigned from left to right, so the component is off and then on again
        // within its own start. Listing it twice would give more than one frame call per frame.
        doer.OnStarted = me => (me.Enabled, me.Enabled) = (false, true);
        Frame(0);
        Frame();
        Assert.That(doer.Frames, Is.EqualTo(2));
        doer.DestroyNow();
        Frame();
        Assert.That(doer.Frames, Is.EqualTo(2));
    }

    [Test]
    public void Whoever_waits_for_the_end_of_a_scene_may_end_the_next_one()
    {
        var (first, second) = (Scenes.Open("first"), Scenes.Open("second"));
        // New objects go into the active scene, so this has to come before the object is made for
        // the last check to concern the second scene.
        Scenes.Active = second;
        var thing = new SceneObject();
        Operation? next = null;
        // The second unloading begins inside the callback of the first, while finished ones are
        // being handled; two frames must be enough for both.
        Scenes.Unload(first).Then(() => next = Scenes.Unload(second));
        Frame();
        Frame();
        Assert.That((next?.IsDone, thing.Exists()), Is.EqualTo((true, false)));
    }

    [Test]
    public void A_routine_ends_with_its_component_even_if_that_is_its_own_doing()
    {
        var thing = new SceneObject();
        var speaker = thing.Add<Speaker>();
        IEnumerator<Wait> Steps(bool ends)
        {
            // The using block ends when the routine is disposed of, so \"let go\" shows that the
            // engine does this and doesn't just drop the routine.
            using var held = new Held();
            // The routine destroys its own component while it is running. It still goes on to its
            // next wait and is disposed of there, hence the order destroyed, at work, let go.
            if (ends)
                thing.DestroyNow();
            Heard.Add("at work");
            yield return Wait.NextFrame;
            Heard.Add("never");
        }
        Heard.Clear();
        speaker.Run(Steps(ends: true));
        Assert.That(Heard, Is.EqualTo(new[] { "destroyed", "at work", "let go" }));
        Heard.Clear();
        // The body of an iterator runs only when it is first advanced, so an empty list means that
        // it never was.
        speaker.Run(Steps(ends: false));
        Frame();
        Frame();
        Assert.That(Heard, Is.Empty, "a destroyed component runs nothing");
    }

    private sealed class Held : IDisposable
    {
        public void Dispose() => Heard.Add("let go");
    }

    [Test]
    public void A_copy_can_hang_in_its_original()
    {
        var original = new SceneObject("list");
        var row = new SceneObject("row", original);
        // The copy is placed below a part of what is copied. It must hold the tree as it was
        // before, or copying would never end.
        Assert.That(original.Copy(row).Children.Single().Children, Is.Empty);
        // By now the original's row holds the first copy, so the second copy has the names row,
        // list, row below it.
        Assert.That(original.Copy(original).Descendants().Select(below => below.Name), Is.EqualTo(new[] { "row", "list", "row" }));
    }

    [Test]
    public void Copies_share_no_data_that_can_change()
    {
        var original = new SceneObject();
        var clip = new AnimationClip("turn", [""], [default], 1, loops: true);
        original.Add<ClipPlayer>().Clips.Add(new ClipPlayer.ClipEntry { Clip = clip });
        var copy = original.Copy().Get<ClipPlayer>()!;
        // The entry with its speed belongs to each copy alone, while the clip it names is shared.
        copy.Find("turn")!.Speed = 3;
        Assert.That(original.Get<ClipPlayer>()!.Find("turn")!.Speed, Is.EqualTo(1));
        Assert.That(copy.Clips[0].Clip, Is.SameAs(clip));
    }

    /// <summary>Monsters come and go all night, while nobody moves the mouse.</summary>
    [Test]
    public void Nobody_remembers_what_is_gone()
    {
        var root = new SceneObject("UI Root");
        root.Add<UiRoot>();
        root.Add<UiPanel>();
        var gone = Enumerable.Range(0, 2000).Select(_ => Live(root)).ToArray();
        Frame();
        GC.Collect();
        // Leaves room for some objects that are still referred to, but not for a number that grows
        // with all 2000.
        Assert.That(gone.Count(static one => one.IsAlive), Is.LessThan(300));
    }

    /// <summary>
    /// Without inlining, no local variable of the calling test can keep the object alive during the
    /// collection. Only a weak reference leaves the method.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Live(SceneObject root)
    {
        var thing = new SceneObject("monster", root);
        thing.Add<MeshRenderer>().Mesh = Primitive.Mesh(PrimitiveKind.Cube);
        thing.Add<BoxCollider>();
        thing.Add<ParticleSystem>();
        thing.Add<Trail>();
        thing.Add<Animator>();
        thing.Add<UiTexture>().Texture = Texture.White;
        thing.Add<UiListener>();
        // The call is due after 1000 seconds, but the whole test passes only 2000 times 0.04,
        // which is 80. The pending call and the endless routine must let go of the object when it
        // is destroyed.
        thing.Add<Speaker>().CallLater(() => { }, 1000);
        thing.Get<Speaker>()!.Run(Forever());
        Frame();
        thing.Position += Vector3.UnitX;
        thing.Destroy();
        Frame();
        return new WeakReference(thing);

        static IEnumerator<Wait> Forever()
        {
            while (true)
                yield return Wait.NextFrame;
        }
    }
}
