/*
 * Puts things into a small world and checks what they do there: turn, walk, jump, ride a ship,
 * rush, obey messages and get cleared away. Begin builds the world anew for each case, Someone
 * registers a living thing in ThingUtil.instance, and _world.Steps moves time on by 0.02 seconds a
 * step. The tests share state with the code under test through singletons such as ThingUtil,
 * GlobalVar and MsgUtil. End demands an empty error list, so a test that provokes errors has to
 * take them out itself.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>What holds for everything that stands in the world, without a map and without bodies.</summary>
[Fresh]
public class ThingRuleTests
{
    private SmallWorld _world = null!;

    [SetUp]
    public void Begin()
    {
        new SceneObject("Main Camera").Add<Camera>();
        // The tests that call jumpTo with 400 and 1100 pass the same two numbers by hand; the jump
        // message in the last test carries neither.
        _world = new SmallWorld("common = { map_jump_speed = { value = 400 }, map_jump_acc = { value = 1100 } }");
    }

    [TearDown]
    public void End()
    {
        Assert.That(_world.Errors, Is.Empty);
        _world.Dispose();
    }

    /// <summary>
    /// The default id 1 is the one that the Lua script and the messages below address. With spd 500
    /// a walker covers 500 * 0.02 = 10 points a step, and hp 1 matters because a thing with hp 0
    /// may do nothing.
    /// </summary>
    private AnimalPlayer Someone(long id = 1, int kind = AnKind.MONSTER)
    {
        var thing = new AnimalPlayer(null) { data = new AnData { roleId = id, kind = kind, hp = 1, spd = 500, mustShow = true } };
        ThingUtil.instance.add(thing);
        _world.Steps(1);
        return thing;
    }

    // From, to, and the directions that it shows on the way: the shorter one, 14 degrees a step.
    [TestCase(170, -170, "-176 -170")]
    [TestCase(-170, 170, "176 170")]
    [TestCase(0, 30, "14 28 30")]
    [TestCase(90, 90, "90")]
    [TestCase(0, -45, "-14 -28 -42 -45")]
    public void It_turns_the_shorter_way(int from, int to, string shown)
    {
        var thing = Someone();
        // Direction 0 looks along X and 90 along Z. The target lies a hundredth of a degree beyond
        // the wanted angle, away from zero, so that a rounding error in sine and cosine cannot
        // leave it just short of the whole degree that is compared exactly.
        var (sin, cos) = MathF.SinCos((to + (0.01f * MathF.Sign(to))) * MathF.PI / 180);
        var target = new Vector3(cos, 0, sin) * 1000;
        thing.direction = from;
        thing.faceTarget(target, true);
        var seen = new List<float>();
        // One step is taken even if nothing has to turn, hence the single "90" for 90 to 90. From
        // 170 to -170 the way is 20 degrees across 180: 170 + 14 = 184, shown as -176, and then
        // the last 6. The count of 40 only stops a turn that never arrives.
        do
        {
            _world.Steps(1);
            seen.Add(thing.direction);
        }
        while (thing.direction != to && seen.Count < 40);
        Assert.That(string.Join(" ", seen), Is.EqualTo(shown));

        thing.direction = from;
        // Without the gradual turn the new direction has to be there before any step is made.
        thing.faceTarget(target, false);
        Assert.That(thing.direction, Is.EqualTo(to), "at once");
        // The opposite side is chosen so that a call that is obeyed would show as half a turn; at
        // a distance of only 4 it has to be ignored.
        thing.faceTarget(new Vector3(-cos, 0, -sin) * 4, false);
        Assert.That(thing.direction, Is.EqualTo(to), "not for somebody who stands in the same place");

        thing.faceTarget(new Vector3(-cos, 0, -sin) * 1000, true);
        // Setting the direction by hand while a turn is under way has to cancel it; a turn still
        // running would move on from 5 during the three steps.
        thing.direction = 5;
        _world.Steps(3);
        Assert.That(thing.direction, Is.EqualTo(5), "what it does next ends the turn");
    }

    [Test]
    public void Whoever_stands_or_walks_leaves_no_garbage()
    {
        var thing = Someone();
        Assert.That(Garbage(), Is.Zero);
        // The 100 points to the first corner take ten frames, so the corner is passed while memory
        // is measured. The second leg of 9900 points would take almost 20 seconds, so the thing is
        // still walking at the end.
        thing.walking([new Vector3(100, 0, 0), new Vector3(10000, 0, 0)]);
        Assert.That(Garbage(), Is.Zero);
        Assert.That(thing.currentPoint.X, Is.GreaterThan(100));

        long Garbage()
        {
            // This frame is not measured, so that what is created once at the start of an activity
            // does not count.
            thing.frameScript(0.02f);
            // Only this thread is counted, and frameScript is called directly, so the rest of the
            // world's step stays out of the sum.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                thing.frameScript(0.02f);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    // Activities as "number: what they leave open [seconds]"; who may walk and jump, now and after half a second.
    [TestCase("", true, true, true, true)]
    [TestCase("0: move jump", true, true, true, true)]
    [TestCase("2: 0.4", false, false, true, true)]
    [TestCase("0: move jump, 2: jump 0.4", false, true, true, true)]
    [TestCase("2: move 0.4, 5:", false, false, false, false)]
    [TestCase("2: move 0.4, 13: jump", false, false, false, true)]
    public void Whatever_all_activities_leave_open_is_allowed(string activities, bool walks, bool jumps, bool walksLater, bool jumpsLater)
    {
        var thing = Someone();
        foreach (var activity in activities.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var words = activity.Split([' ', ':'], StringSplitOptions.RemoveEmptyEntries);
            // A last word that is a number is the time; -1 stands for no time given. The length is
            // checked because in "5:" the only word is the activity itself, which would otherwise
            // be read as 5 seconds.
            var seconds = float.TryParse(words[^1], System.Globalization.CultureInfo.InvariantCulture, out var time) && words.Length > 1 ? time : -1;
            thing.ac.setActionState(int.Parse(words[0]), words.Contains("move"), false, false, words.Contains("jump"), false, false, false, seconds, false);
        }
        Assert.That((Can(AnConst.CAN_MOVE), Can(AnConst.CAN_JUMP)), Is.EqualTo((walks, jumps)));
        // 25 steps are 0.5 seconds, just past the 0.4 of the cases. In "2: move 0.4, 13: jump" the
        // two first forbid everything between them; then the ban of 2 lapses and 13 alone still
        // forbids walking but not jumping.
        _world.Steps(25);
        Assert.That((Can(AnConst.CAN_MOVE), Can(AnConst.CAN_JUMP)), Is.EqualTo((walksLater, jumpsLater)));
        // The time ends only what the activity forbids: it still counts as being done afterwards.
        Assert.That(thing.ac.isDoingAction(AnConst.STATE_FIGHT), Is.EqualTo(activities.Contains("2:")), "goes on until it is ended");
        // No step follows, so the answer has to come from the present hp and not from a state
        // worked out once a frame.
        thing.anData!.hp = 0;
        Assert.That((Can(AnConst.CAN_MOVE), Can(AnConst.CAN_JUMP)), Is.EqualTo((false, false)), "the dead do nothing");

        bool Can(int what) => thing.ac.getCanDoAction(what);
    }

    [Test]
    public void Scripts_may_change_shaders_and_take_that_back()
    {
        var thing = Someone();
        // The cube hangs below the root because the scripts name only thing.root, and the change
        // has to reach the renderers underneath.
        var cube = new SceneObject("cube", thing.root).Add<MeshRenderer>();
        cube.SharedMaterials = [new Material("Lit")];
        var lua = LuaManager.getInstance().lua!;
        lua.Run("thing = ThingUtil.instance:getThingById(1) EffectUitl.setShader(thing.root, thing.shaderDic, EffectUitl.getShader('Transparent_Gray'), 1, nil, false, nil)");
        Assert.That(cube.Materials[0]!.Shader!.Name, Is.EqualTo("Transparent_Gray"));
        lua.Run("EffectUitl.setShaderParam(thing.root, function(material) material:set('_Color', Color(1, 0, 0, 1)) material.renderQueue = 2345 end)");
        Assert.That((cube.Materials[0]!.MainColor, cube.Materials[0]!.RenderQueue), Is.EqualTo((new Color(1, 0, 0), 2345)));
        // No shader is named here, so "Lit" has to come from what was remembered; the same
        // shaderDic is passed as in the first call.
        lua.Run("EffectUitl.setShader(thing.root, thing.shaderDic, nil, 1, nil, true, nil)");
        Assert.That(cube.Materials[0]!.Shader!.Name, Is.EqualTo("Lit"));
    }

    // Speed, acceleration, from height to height; how high it comes and how long it takes.
    [TestCase(300, 1000, 0, 0, 45, 0.6f)]
    [TestCase(300, 1000, 0, 100, 124, 0.715f)]
    [TestCase(400, 1100, 200, 0, 273, 1.07f)]
    [TestCase(300, 0, 0, 0, 0, 0)]
    public void A_jump_is_an_arc(float speed, float acceleration, float from, float to, float highest, float seconds)
    {
        // From 0 to 0 the height is 300² / (2 * 1000) = 45 and the time 2 * 300 / 1000 = 0.6. A
        // goal at 100 is out of reach at that speed, so the jump has to start faster: a peak of
        // 124 needs about 498, with 0.50 seconds up and 0.22 down to 100. With acceleration 0
        // there is no arc, and it lands within two steps.
        var thing = Someone();
        var lands = false;
        MsgUtil.addEventListener("JUMP_COMPLETE", _ => lands = true);
        thing.setPosPoint(0, from, 0, false);
        thing.jumpTo(new Vector3(300, to, 0), speed, acceleration, -1, false, true, false, AnConst.STAND);
        var (most, steps) = (0f, 0);
        // The event ends the loop; 200 steps, or 4 seconds, are the limit if it never comes.
        // Height is read once a step, so the true peak may fall between two readings, which the
        // tolerance below allows for.
        for (; !lands && steps < 200; steps++)
        {
            _world.Steps(1);
            most = MathF.Max(most, thing.currentPoint.Y);
        }
        Assert.That(steps * 0.02f, Is.EqualTo(seconds).Within(0.05f));
        Assert.That(most, Is.EqualTo(highest).Within(6));
        Assert.That(thing.currentPoint, Is.EqualTo(new Vector3(300, to, 0)));
    }

    // What ends the ride.
    [TestCase("he jumps off")]
    [TestCase("the ship goes")]
    [TestCase("he is put elsewhere")]
    public void Whoever_jumps_onto_a_ship_is_carried_and_comes_off_whole(string end)
    {
        var thing = Someone();
        var ship = new SceneObject("ship") { Position = new Vector3(4, 1, 0) };
        // Scene positions are a hundredth of points: this half unit puts the rider 50 points above
        // the ship's origin.
        thing.setJumpOffset(0, new Vector3(0, 0.5f, 0), Quaternion.Identity);
        thing.jumpTo(ship, 0, 400, 1100, -1, false, false, true, AnConst.STAND);
        for (var i = 0; i < 100; i++)
        {
            var last = thing.root!.Position;
            // The ship moves before each step, also during the flight, so the jump has to follow a
            // moving goal.
            ship.Position += new Vector3(0, 0, 0.02f);
            _world.Steps(1);
            // A leap straight to the ship would be about 4 units in one step.
            Assert.That(Vector3.Distance(thing.root.Position, last), Is.LessThan(0.3f), "he flies all the way");
        }
        // X is 4 * 100, Y is (1 + 0.5) * 100, and Z is 100 steps of 0.02 * 100.
        Assert.That(Vector3.Distance(thing.currentPoint, new Vector3(400, 150, 200)), Is.LessThan(5));

        var goal = new Vector3(400, 150, 500);
        if (end == "he jumps off")
            thing.jumpTo(goal, 400, 1100, -1, false, true, false, AnConst.STAND);
        else if (end == "he is put elsewhere")
            thing.setPosPoint(goal.X, goal.Y, goal.Z, true);
        else
            ship.Destroy();
        _world.Steps(100);
        // The root has to outlive the ship that carried it, and the ban on moving during a jump or
        // ride has to be lifted.
        Assert.That(thing.root.Exists() && thing.ac.getCanDoAction(AnConst.CAN_MOVE));
        // The root is compared, not currentPoint, because what is shown has to be right too. If
        // the ship is gone, he stays where it last carried him.
        Assert.That(Vector3.Distance(thing.root!.Position * 100, ship.IsDestroyed ? new Vector3(400, 150, 200) : goal), Is.LessThan(5));
    }

    [Test]
    public void Whatever_is_cancelled_can_begin_again()
    {
        var thing = Someone();
        var goal = new Vector3(400, 0, 0);
        // The middle round ends by a rush and the others by a cancel, so the last one also shows
        // that a jump can begin after a rush.
        for (var round = 0; round < 3; round++)
        {
            thing.setPosPoint(0, 0, 0, true);
            thing.jumpTo(goal, 400, 1100, -1, false, false, false, AnConst.STAND);
            // After 0.2 seconds the height is about 400 * 0.2 - 1100 * 0.2² / 2 = 58, while the
            // whole jump takes about 0.73 seconds.
            _world.Steps(10);
            Assert.That(thing.isJumping() && thing.currentPoint.Y > 40);
            if (round == 1)
            {
                // A blow in the air: it goes on from there.
                var place = thing.currentPoint;
                thing.Rush(new Vector3(0, 0, 400), -1, true, false, 1000);
                _world.Steps(1);
                Assert.That(Vector3.Distance(thing.currentPoint with { Y = 0 }, place with { Y = 0 }), Is.LessThan(25));
                _world.Steps(40);
                Assert.That(thing.currentPoint, Is.EqualTo(new Vector3(0, 0, 400)));
                continue;
            }
            thing.cancelJumpAndRushActions();
            // A cancelled jump does not stop in the air: the thing is put at its goal at once.
            Assert.That((thing.isJumping(), thing.currentPoint, thing.ac.getCanDoAction(AnConst.CAN_MOVE)), Is.EqualTo((false, goal, true)));
        }
    }

    // Who stays, by kind of clearing away.
    [TestCase(ThingUtil.Teardown, "")]
    [TestCase(ThingUtil.SceneChanges, "2 16")]
    [TestCase(ThingUtil.OthersLeave, "2 4 5 6 7 9 12 13 14 15 16 17")]
    public void Clearing_away_spares_some(int removeType, string stay)
    {
        // The thing of kind PLAYER gets this id in the loop, so it is one's own, and the first
        // spirit has it as master.
        GlobalVar.roleId = 100 + AnKind.PLAYER;
        for (var kind = AnKind.USER; kind <= AnKind.ASSISTANT; kind++)
            ThingUtil.instance.add(kind == AnKind.JINGLING ? Spirit(100 + kind, GlobalVar.roleId) : new Sensitive(100 + kind, kind));
        // A second spirit of the same kind with another master. No number occurs twice in the
        // expected lists, so the two may never both stay.
        ThingUtil.instance.add(Spirit(200, 101));
        // The counter is static and would otherwise carry over from the case before.
        var ended = Sensitive.Ended = 0;
        ThingUtil.instance.removeAll(removeType);
        Assert.That(string.Join(" ", ThingUtil.instance.getAllThings().Values.Select(static thing => thing.data!.kind).Order()), Is.EqualTo(stay));
        Assert.That(Sensitive.Ended, Is.GreaterThan(ended));
        ThingUtil.instance.removeAll(ThingUtil.Teardown);
        Assert.That(ThingUtil.instance.getAllThings(), Is.Empty);
        // What the pet throws arrives in the error list instead of stopping removeAll. Only this
        // expected error is taken out, so that End still finds others.
        _world.Errors.RemoveAll(static error => error.Contains("does not want to go"));
    }

    private static ThingPlayer Spirit(long id, long master) => new(null) { data = new PetData(0, 0, 0, 1) { roleId = id, kind = AnKind.JINGLING, master_id = master } };

    /// <summary>Its end asks for itself and for another clear-out, and fails.</summary>
    private sealed class Sensitive : ThingPlayer
    {
        public Sensitive(long id, int kind) : base(null) => data = new ThingData { roleId = id, kind = kind, mustShow = true };

        public static int Ended { get; set; }

        public override void dispose()
        {
            base.dispose();
            // Counts only if the thing can still be found by its id while it is being disposed.
            if (ThingUtil.instance.getThingById(data!.roleId) == this)
                Ended++;
            // Asking for its own removal from within its end must not lead back here without end.
            ThingUtil.instance.removeThing(this);
            // This clears things away while an outer removeAll may still be going through them.
            if (data.kind == AnKind.MONSTER)
                ThingUtil.instance.removeAll(ThingUtil.OthersLeave);
            if (data.kind == AnKind.PET)
                throw new InvalidOperationException("does not want to go");
        }
    }

    [Test]
    public void Messages_move_things_and_damaged_ones_change_nothing()
    {
        new ThingProxy().init();
        GlobalVar.roleId = PlayerData.getInstance().data.roleId = 5;
        var (thing, own) = (Someone(), Someone(5));
        // The way is 50 along X and then 50 along Z. Three steps of 10 points reach X = 30 with
        // direction 0; ten more would be enough for 130, so it stops at the end of the path,
        // facing 90.
        Hear(new Proto80400105 { mover_id = 1, step_list = { new ProtoCoord { pixel_x = 50 }, new ProtoCoord { pixel_x = 50, pixel_z = 50 } } });
        _world.Steps(3);
        Assert.That((thing.currentPoint.X, thing.direction), Is.EqualTo((30, 0)).Within(0.1f));
        _world.Steps(10);
        Assert.That((thing.currentPoint, thing.direction, thing.walkingPath.Count), Is.EqualTo((new Vector3(50, 0, 50), 90, 0)));
        // Without a step list the message only turns the thing, and does so within the call.
        Hear(new Proto80400105 { mover_id = 1, toward = -20 });
        Assert.That(thing.direction, Is.EqualTo(-20));
        Hear(new Proto80400214 { mover_id = 1, action_type = 4, pixel_x = 700 });
        Assert.That(thing.currentPoint, Is.EqualTo(new Vector3(700, 0, 0)));
        Hear(new Proto80400214 { mover_id = 1, action_type = 3, pixel_x = 900 });
        _world.Steps(5);
        Assert.That(thing.isJumping());
        // The jump is ended first, so that the place remembered below cannot change by itself.
        thing.cancelJumpAndRushActions();
        Hear(new Proto80400202 { fighter_id = 1, fight_info = new ProtoFightInfo { type = FightConst.SPEED, value = 250 } });
        Assert.That(thing.anData!.spd, Is.EqualTo(250));

        var place = thing.currentPoint;
        // Each kind of message comes with an empty body and three short ones. None may throw out
        // of Raise, move either thing or cost hp; the steps afterwards give a movement begun by
        // mistake time to show.
        foreach (var id in new[] { 80400105, 80400112, 80400201, 80400202, 80400203, 80400205, 80400207, 80400214 })
        {
            Raise(id, []);
            Raise(id, [0x08, 0x01]);
            Raise(id, [0xff, 0xff, 0xff]);
            Raise(id, [0x08, 0x05]);
        }
        _world.Steps(5);
        Assert.That((thing.currentPoint, own.currentPoint, thing.anData.hp), Is.EqualTo((place, Vector3.Zero, 1L)));
        _world.Errors.Clear();
    }

    /// <summary>
    /// The number in the class name is the message id, so Proto80400105 is raised as "80400105",
    /// the key under which MsgUtil is called.
    /// </summary>
    private static void Hear(ProtoMessage message) => Raise(int.Parse(message.GetType().Name["Proto".Length..]), ProtobufNet.Serialize(message));

    private static void Raise(int id, byte[] body)
    {
        var frame = new ByteCode();
        frame.setBody(body);
        MsgUtil.callFunc($"{id}", frame);
    }
}
