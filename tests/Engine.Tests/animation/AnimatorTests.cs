/*
 * Tests the Animator, which runs states of clips chosen by the integer "action" or by Play, and
 * the ClipPlayer, which plays single clips by name. Body builds a small object with one bone,
 * "arm", and a Listener whose methods are called by the clips' events and note their names in
 * Heard. Most tests step time by hand through Animator.Advance and then compare three things: the
 * events heard, the normalized time and the x position of the arm. Because clips move the arm
 * evenly along x, its position tells directly how far a clip has run.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class AnimatorTests
{
    /// <summary>
    /// Static, because the Listener components that write to it are made by the engine and hold no
    /// reference to the test.
    /// </summary>
    private static readonly List<string> Heard = [];

    [SetUp]
    public void Quietly() => Log.ToConsole = false;

    public class Listener : Component
    {
        /// <summary>
        /// Lets a test act in the middle of an event, for instance to change the state or destroy
        /// the body while Advance is still running.
        /// </summary>
        public static Action<string>? Answer { get; set; }

        public void Begin() => Say("begin");
        public void Hit(string text) => Say(text);
        public void End() => Say("end");

        private static void Say(string what)
        {
            Heard.Add(what);
            Answer?.Invoke(what);
        }
    }

    /// <summary>Moves the bone "arm" from 0 to <paramref name="way"/> in a second.</summary>
    private static AnimationClip Clip(string name, bool loops, float way = 1) => new(
        name, ["arm"], [Pose(0), Pose(way / 2), Pose(way)], 1, loops, new ClipEvent(1, "End"), new ClipEvent(0, "Begin"), new ClipEvent(0.5f, "Hit", "hit"));

    /// <summary>
    /// Only x differs between poses, so a blend or a sample shows up as a single number.
    /// </summary>
    private static BonePose Pose(float x) => new(new Vector3(x, 0, 0), Quaternion.Identity, Vector3.One);

    /// <summary>
    /// The child must bear the bone's name from the clip, "arm", or the clip would have nothing to
    /// move. The first state passed is the one the body starts in.
    /// </summary>
    private static Animator Body(params AnimatorState[] states)
    {
        var body = new SceneObject("body");
        _ = new SceneObject("arm", body);
        body.Add<Listener>();
        var animator = body.Add<Animator>();
        animator.Controller = new AnimatorController("moves", states);
        return animator;
    }

    private static float Arm(Animator animator) => animator.Object.Find("arm")!.LocalPosition.X;

    /// <summary>
    /// The rows all add up to 2.75 s (275 x 0.01, 11 x 0.25, 5 x 0.55, 1 x 2.75), so the result
    /// must not depend on the length of a frame.
    /// </summary>
    [TestCase(0.01f, 275)]
    [TestCase(0.25f, 11)]
    [TestCase(0.55f, 5)]
    [TestCase(2.75f, 1)]
    public void Events_come_once_in_each_run_however_long_the_frames_are(float seconds, int frames)
    {
        var animator = Body(new AnimatorState("wait", Clip("wait", loops: true), 0));
        for (var i = 0; i < frames; i++)
            animator.Advance(seconds);
        // Two whole runs give three events each, and the third run has passed 0 and 0.5 but not 1:
        // eight in all. The clip lists its events out of order, yet they come by time.
        Assert.That(Heard, Is.EqualTo(new[] { "begin", "hit", "end", "begin", "hit", "end", "begin", "hit" }));
        Assert.That(animator.NormalizedTime, Is.EqualTo(2.75f).Within(1e-3));
        Assert.That(Arm(animator), Is.EqualTo(0.75f).Within(1e-3));
    }

    [Test]
    public void A_single_run_ends_once_and_keeps_its_last_pose()
    {
        var animator = Body(new AnimatorState("fall", Clip("fall", loops: false), 0));
        for (var i = 0; i < 9; i++)
            animator.Advance(0.4f);
        Assert.That(Heard, Is.EqualTo(new[] { "begin", "hit", "end" }));
        // Nine steps of 0.4 s make 3.6 s on a clip of one second. The pose stops at the end, while
        // the normalized time runs on past 3.
        Assert.That(Arm(animator), Is.EqualTo(1));
        Assert.That(animator.NormalizedTime, Is.GreaterThan(3));
    }

    [Test]
    public void An_action_that_ends_and_begins_within_a_frame_runs_again()
    {
        var animator = Body(new AnimatorState("wait", Clip("wait", loops: true), 0), new AnimatorState("flinch", Clip("flinch", loops: false), 3));
        animator.SetInteger("action", 3);
        animator.Advance(1);
        Heard.Clear();
        // Setting the value it already has is no new order: the clip is over and stays silent.
        animator.SetInteger("action", 3);
        animator.Advance(1);
        Assert.That(Heard, Is.Empty, "told once more, it is still the same");
        // No Advance lies between the two calls, so the change to 0 and back has to be noticed
        // when the value is set; comparing values once a frame would miss it.
        animator.SetInteger("action", 0);
        animator.SetInteger("action", 3);
        animator.Advance(1);
        Assert.That(Heard, Is.EqualTo(new[] { "begin", "hit", "end" }));
    }

    [Test]
    public void A_method_that_plays_another_clip_or_removes_the_body_ends_the_events_of_the_old_one()
    {
        var animator = Body(new AnimatorState("wait", Clip("wait", loops: true), 0), new AnimatorState("other", Clip("other", loops: true)));
        Listener.Answer = what =>
        {
            if (what == "hit")
                animator.Play("other");
        };
        animator.Advance(1);
        // The step of one second would also reach "end", but "hit" has switched to another state,
        // so the rest of the old clip's events are dropped.
        Assert.That(Heard, Is.EqualTo(new[] { "begin", "hit" }));
        Heard.Clear();
        Listener.Answer = _ => animator.Object.DestroyNow();
        // Three runs fit into this step, yet the first event destroys the body and nothing may be
        // called after that.
        animator.Advance(3);
        Assert.That(Heard, Is.EqualTo(new[] { "begin" }));
    }

    [Test]
    public void Action_chooses_the_state()
    {
        // The numbers after a clip are the values of "action" that choose the state. "attack" has
        // two of them, and "dance" has none, so only Play reaches it.
        var animator = Body(
            new AnimatorState("wait", Clip("wait", true), 0),
            new AnimatorState("attack", Clip("attack", false, 2), 2, 102),
            new AnimatorState("dead", Clip("dead", false, 3), 4) { Holds = true },
            new AnimatorState("dance", Clip("dance", true)));

        Assert.That(animator.StateHash, Is.EqualTo(Hash("wait")));
        Act(2, 0.5f);
        Act(102, 0.25f);
        // 2 and 102 both mean "attack", so the time adds up: 0.5 + 0.25 = 0.75.
        Assert.That((animator.StateHash, animator.NormalizedTime), Is.EqualTo((Hash("attack"), 0.75f)), "another value of the same state goes on");
        // "action" is still 102, so the next Advance goes back to "attack" and starts it from 0.
        animator.Play("wait");
        animator.Advance(0.25f);
        Assert.That((animator.StateHash, animator.NormalizedTime), Is.EqualTo((Hash("attack"), 0.25f)), "played away, the attack begins anew");
        Act(77, 0.1f);
        Assert.That(animator.StateHash, Is.EqualTo(Hash("attack")), "a value that nobody has changes nothing");

        Act(0, 0);
        // Starts at normalized time 1, the end of the clip. The step of 0 s that follows moves no
        // time but applies the pose, which is 3 for this clip.
        animator.Play(Hash("dead"), 0, 1);
        animator.Advance(0);
        Assert.That(Arm(animator), Is.EqualTo(3), "the last pose, at once");
        animator.Advance(1);
        Assert.That(animator.StateHash, Is.EqualTo(Hash("dead")), "the dead stay down though \"action\" is 0");
        // The value was 0 already. For a state that holds, setting it again is what releases the
        // body.
        Act(0, 0);
        Assert.That(animator.StateHash, Is.EqualTo(Hash("wait")), "until it is set again");

        animator.Play("dance");
        animator.Play("unknown");
        animator.Play("wait", layer: 3);
        animator.Advance(0.1f);
        // Neither the unknown name nor the layer 3 has any effect, and "dance" is not pulled back
        // to "wait" although "action" is 0.
        Assert.That(animator.StateHash, Is.EqualTo(Hash("dance")));

        static int Hash(string name) => AnimatorState.HashOf(name);

        void Act(int action, float seconds)
        {
            animator.SetInteger("action", action);
            animator.Advance(seconds);
        }
    }

    [Test]
    public void States_blend_from_where_the_bones_are()
    {
        var animator = Body(new AnimatorState("wait", Clip("wait", true), 0), new AnimatorState("far", Clip("far", false, 10), 1) { BlendSeconds = 0.2f });
        animator.Advance(0.5f);
        animator.SetInteger("action", 1);
        animator.Advance(0);
        Assert.That(Arm(animator), Is.EqualTo(0.5f).Within(1e-4), "no jump");
        animator.Advance(0.1f);
        // After 0.1 s the new clip alone would be at 10 x 0.1 = 1. Half of the 0.2 s blend has
        // passed, so the arm is midway between 0.5 and 1.
        Assert.That(Arm(animator), Is.EqualTo(0.75f).Within(1e-4), "half way to 1");
        animator.Advance(0.1f);
        // The blend is over and the clip counts alone: 10 x 0.2 = 2.
        Assert.That(Arm(animator), Is.EqualTo(2).Within(1e-4));
    }

    [Test]
    public void An_object_that_was_away_begins_anew_and_an_animator_that_was_off_goes_on()
    {
        var animator = Body(new AnimatorState("wait", Clip("wait", true), 0));
        animator.Advance(0.5f);
        animator.Enabled = false;
        animator.Enabled = true;
        // Switching the component off keeps its time, while switching the object off, as below,
        // starts the state again at 0.
        Assert.That(animator.NormalizedTime, Is.EqualTo(0.5f));
        animator.Object.Active = false;
        animator.Object.Active = true;
        Assert.That(animator.NormalizedTime, Is.Zero);
    }

    [Test]
    public void Controllers_travel_in_bundles_and_copies_move_their_own_bones()
    {
        var writer = new BundleWriter();
        // Without a blend the pose of "attack" counts in full from the first step, so the arm can
        // be compared with the clip alone.
        var original = Body(new AnimatorState("wait", Clip("wait", true), 0), new AnimatorState("attack", Clip("attack", false, 2), 2) { BlendSeconds = 0 });
        writer.Add(original.Object);
        var template = Bundle.LoadNow(writer.ToBytes())!.Get<SceneObject>("body")!;
        var copies = new[] { template.Copy(), template.Copy() };
        var animator = copies[1].Get<Animator>()!;
        Assert.That(animator.Controller!.Name, Is.EqualTo("moves"));
        animator.SetInteger("action", 2);
        animator.Advance(0.75f);
        // Only the second copy is advanced: 2 x 0.75 = 1.5, while the arm of the first stays at 0.
        // Shared bones would move both.
        Assert.That((Arm(copies[0].Get<Animator>()!), Arm(animator)), Is.EqualTo((0f, 1.5f)));
        Assert.That(Heard, Is.EqualTo(new[] { "begin", "hit" }));
    }

    [Test]
    public void A_clip_on_a_camera_shakes_the_view_and_leaves_the_camera_where_it_is()
    {
        var camera = new SceneObject("Main Camera") { Position = new Vector3(5, 0, 0) }.Add<Camera>();
        var animator = camera.Object.Add<Animator>();
        // The empty bone name stands for the animated object itself, so this clip would move the
        // camera if it were an ordinary object.
        animator.Controller = new AnimatorController("shakes", new AnimatorState("jolt", new AnimationClip("jolt", [""], [Pose(1)], 1, false)));
        animator.Advance(0);
        Assert.That(camera.Object.Position.X, Is.EqualTo(5));
        // The view sits at 5 + 1 = 6, so a point at x = 6 lies straight ahead, though the object
        // is still at 5.
        Assert.That(camera.WorldToCamera.Point(new Vector3(6, 0, 0)).X, Is.Zero);
    }

    [Test]
    public void Single_clips_play_by_name_at_their_own_speed()
    {
        var now = 0.0;
        Clock.Source = () => now;
        // Sets the starting point of the clock at 0, so that the first Pass measures its own
        // seconds only.
        Loop.Frame();
        var gate = new SceneObject("gate");
        var arm = new SceneObject("arm", gate);
        var player = gate.Add<ClipPlayer>();
        player.PlaysAtStart = false;
        player.Clips = [new() { Clip = Clip("open", false) }, new() { Clip = Clip("shut", false, -1), Speed = 2 }];
        // An unknown name answers false and leaves the clip that is already playing alone.
        Assert.That((player.Play("shut"), player.Play("melt")), Is.EqualTo((true, false)));
        Pass(0.25);
        // At twice the speed, 0.25 s is half of the clip: -1 x 0.5.
        Assert.That((arm.LocalPosition.X, player.IsPlaying), Is.EqualTo((-0.5f, true)));
        Pass(0.3);
        // 0.55 s x 2 is 1.1, past the end, so the arm rests on the last pose and the player stops.
        Assert.That((arm.LocalPosition.X, player.IsPlaying), Is.EqualTo((-1f, false)));

        void Pass(double seconds)
        {
            now += seconds;
            Loop.Frame();
        }
    }
}
