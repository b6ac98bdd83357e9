/*
 * Checks how a player is put together from models that load at their own pace, and how he comes
 * apart and together again in jumps, water, windows and on ships. Each test runs in a small world
 * with a few table rows; bundles are built in memory and handed over by path, before the rider is
 * made or after, to choose the order of arrival. The world is then stepped until the parts hang
 * where they should. Mostly that is read from the name of a part's parent: body on the mount's
 * Saddle, weapon and wings on the body's Back.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>A player whose body, mount, wings and weapon are files that come when the test wants it.</summary>
[Fresh]
public class RiderPartTests
{
    /// <summary>
    /// These ids are the keys of the rows in Tables, and Clothed puts them on the player. Key 4,
    /// the body, is written there as a number.
    /// </summary>
    private const int Mount = 1;
    private const int Wings = 2;
    private const int Weapon = 3;

    /// <summary>
    /// The order matters: the test cases name files by their place here, and one test takes the
    /// first as the mount and the rest as all others.
    /// </summary>
    private static readonly string[] Files = ["/mounts/mount.ab", "/mounts/wings.ab", "/model/weapon.ab", "/model/body.ab"];

    /// <summary>
    /// Bone names here must match those that Comes builds into the models. The numbers of wing_pos
    /// are the ones the first test expects as the body's place on the saddle. Out of a fight the
    /// weapon belongs on Back, in a fight on Hand.
    /// </summary>
    private const string Tables = """
        playerHanger = { [1] = { floder = "/mounts", fileName = "mount", modelName = "mount", hang = "Saddle", wing_pos = { 0, -0.5, 0 } } },
        wing = { [2] = "wings" }, common = { wing_bone = { strValue = "Back" } },
        item = { [3] = { modelFile = "weapon", model = "weapon", boneNameNormal = { "Back" }, boneNameFight = { "Hand" } }, [4] = { modelFile = "body", model = "body" } },
        """;

    private SmallWorld _world = null!;

    [SetUp]
    public void Begin()
    {
        new SceneObject("Main Camera").Add<Camera>();
        _world = new SmallWorld(Tables);
    }

    [TearDown]
    public void End() => _world.Dispose();

    /// <summary>
    /// Builds a model with its bones as direct children, writes it into a bundle and returns the
    /// bytes, so that the client loads it as it would a real file.
    /// </summary>
    private static byte[] Model(string name, params string[] bones)
    {
        var model = new SceneObject(name);
        foreach (var bone in bones)
            _ = new SceneObject(bone, model);
        // The tests read the animators' action numbers and not the pose, so one resting clip
        // serves both states.
        var clip = new AnimationClip("rest", [""], [new BonePose(Vector3.Zero, Quaternion.Identity, Vector3.One)], 1, loops: true);
        model.Add<MeshRenderer>().SharedMaterials = [new Material("Lit")];
        model.Add<Animator>().Controller = new AnimatorController(name, new AnimatorState("wait", clip, 0), new AnimatorState("walk", clip, 1));
        var writer = new BundleWriter();
        writer.Add(model, name);
        var bytes = writer.ToBytes();
        // The template may go only after its bytes are written. From then on such a model enters
        // the scene through loading alone.
        model.DestroyNow();
        return bytes;
    }

    /// <summary>
    /// Makes a file available from now on. The last arm is meant for the body, but any unknown path
    /// would get a body too.
    /// </summary>
    private void Comes(string file) => _world.Has(file, file switch
    {
        "/mounts/mount.ab" => Model("mount", "Saddle"),
        "/mounts/wings.ab" => Model("wings"),
        "/model/weapon.ab" => Model("weapon"),
        _ => Model("body", "Back", "Hand"),
    });

    /// <summary>
    /// Makes new data at each call, because tests change it. The ride state is set from the start,
    /// so he belongs on his mount as soon as both models are there.
    /// </summary>
    private static UsData Clothed()
    {
        var data = new UsData { roleId = 7, kind = AnKind.USER, career = 1, gender = 1, hp = 1, maxHp = 1, mustShow = true, noDelay = true, isShowName = false, clothes_id = 4, weapon_id = Weapon, wingId = Wings, mount_id = Mount };
        data.curState.setState(FightConst.PLAYER_RIDE_STATE, true);
        return data;
    }

    private static UserPlayer Rider()
    {
        var rider = ThingUtil.instance.addUser(Clothed());
        rider.loadBody();
        return rider;
    }

    /// <summary>
    /// Null means that the model is not there yet or has no parent, so the waiting loops can ask
    /// again and again.
    /// </summary>
    private static string? ParentOf(UserPlayer rider, string model) => ContainerUtil.findBoneTransform(rider.root!, model)?.Parent?.Name;

    // The files by their places in the list.
    [TestCase(0, 1, 2, 3)]
    [TestCase(3, 2, 1, 0)]
    [TestCase(3, 1, 0, 2)]
    [TestCase(2, 3, 0, 1)]
    [TestCase(1, 3, 2, 0)]
    public void Parts_hang_alike_in_whatever_order_they_come(params int[] order)
    {
        var rider = Rider();
        // Twenty steps let each file take effect before the next comes. In the order 2, 3, 0, 1
        // the weapon arrives before there is a body with a Back to hang it on, and the body before
        // there is a saddle.
        foreach (var file in order)
        {
            Comes(Files[file]);
            _world.Steps(20);
        }
        _world.Until(() => rider.avatar?.Parent?.Name == "Saddle" && ParentOf(rider, "weapon") == "Back" && ParentOf(rider, "wings") == "Back");
        Assert.That(rider.avatar!.LocalPosition, Is.EqualTo(new Vector3(0, -0.5f, 0)));

        // In the air he stands on his own feet.
        rider.jumpTo(new Vector3(200, 0, 0), 400, 1100, -1, false, false, true, 0);
        // Checked without a step in between: jumpTo itself has to take the body off the saddle.
        Assert.That(rider.avatar.Parent, Is.SameAs(rider.root));
        _world.Until(() => !rider.isJumping());
        Assert.That(rider.avatar.Parent?.Name, Is.EqualTo("Saddle"));
        Assert.That(_world.Errors, Is.Empty);
    }

    /// <summary>Whether others see him go into the water, or meet him there.</summary>
    [Test]
    public void Out_of_the_water_he_sits_on_his_horse_again([Values] bool wentIn)
    {
        Array.ForEach(Files, Comes);
        var data = Clothed();
        // When he did not go in before our eyes, he swims already when he is added, and the later
        // Swim(true) only repeats it.
        data.curState.setState(FightConst.MAP_FORCE_SWIM, !wentIn);
        var rider = ThingUtil.instance.addUser(data);
        rider.loadBody();
        // A swimmer is not on his saddle, so in that case the wait is for a body alone.
        _world.Until(() => rider.avatar != null && (!wentIn || rider.avatar.Parent?.Name == "Saddle"));
        Swim(true);
        Assert.That((rider.avatar!.Parent, HasShadow()), Is.EqualTo((rider.root, false)));
        Swim(false);
        Assert.That(HasShadow());
        _world.Until(() => rider.avatar.Parent?.Name == "Saddle" && ParentOf(rider, "weapon") == "Back" && ParentOf(rider, "wings") == "Back");

        // The shadow is known by its name, as an active direct child of the root.
        bool HasShadow() => rider.root!.Children.Any(static child => child is { Active: true, Name: "AtlasImage" });

        void Swim(bool value)
        {
            data.curState.setState(FightConst.MAP_FORCE_SWIM, value);
            rider.setState(data.curState, false);
            _world.Steps(50);
        }
    }

    [Test]
    public void From_a_ship_that_carries_him_he_gets_onto_a_mount_for_two()
    {
        // No model file is given here. The test looks only at where his root hangs and whether he
        // may move.
        var rider = Rider();
        rider.jumpTo(new SceneObject("ship") { Position = new Vector3(4, 1, 0) }, 0, 400, 1100, -1, false, false, true, AnConst.STAND);
        _world.Until(() => rider.root!.Parent?.Name == "ship");
        var mount = ThingUtil.instance.addCoMount(new CooperateMountData { roleId = 99, objId = 1, kind = AnKind.CO_MOUNT });
        // addRider takes the seat first, and seat 1 steers. removeRider takes the rider's role id,
        // the 7 from Clothed, and not the seat.
        mount.addRider(1, rider);
        Assert.That(rider.ac.getCanDoAction(AnConst.CAN_MOVE), "he steers");
        mount.removeRider(7);
        Assert.That(rider.ac.getCanDoAction(AnConst.CAN_MOVE), "he walks again");
    }

    [Test]
    public void A_mount_that_could_not_be_had_is_asked_for_again()
    {
        Array.ForEach(Files[1..], Comes);
        _world.Lacks(Files[0]);
        var rider = Rider();
        _world.Until(() => ParentOf(rider, "weapon") == "Back");
        // The failed request should be well over before the file appears. Nobody calls loadBody
        // again afterwards, so the mount can only come if the client asks a second time by itself.
        _world.Steps(100);
        Comes(Files[0]);
        _world.Until(() => rider.avatar?.Parent?.Name == "Saddle");
    }

    [Test]
    public void Whatever_scripts_clear_and_clothes_that_no_table_knows_leave_him_a_body()
    {
        Array.ForEach(Files, Comes);
        // Tail is a bone that only this model has, so finding it shows that this body has replaced
        // the one from row 4.
        _world.Has("/model/u1.ab", Model("s_101100", "Back", "Tail"));
        var rider = Rider();
        _world.Until(() => rider.avatar != null);
        LuaManager.getInstance().lua!.Run("""
            local data = ThingUtil.instance:getThingById(7).data
            data.scurry1Id, data.scurry2Id, data.buffDataList, data.clothes_id = nil, nil, nil, 999
            """);
        rider.loadBody();
        _world.Until(() => ParentOf(rider, "Tail") != null && ParentOf(rider, "weapon") == "Back");
        // Called for its errors alone, now that the script has cleared the fields.
        rider.checkBlowFly();
        Assert.That(_world.Errors, Is.Empty);
    }

    [Test]
    public void In_a_window_he_stays_in_his_place_turns_grey_and_outlives_it()
    {
        Array.ForEach(Files, Comes);
        var (model, place) = (new ModelPlayer(), new Vector3(0, 50, 0));
        // One ModelPlayer goes through three windows. The second is destroyed right after init,
        // while the loading may still be under way, and the third shows that this did no lasting
        // harm.
        foreach (var isBrief in new[] { false, true, false })
        {
            var window = new SceneObject("window");
            model.setGray(true);
            model.init(window, place, Vector3.Zero, Clothed(), null, 2);
            model.setRotEnable(true, 0, 0, 300, 400, 5);
            Assert.That(window.Find("rotBg"), Is.Not.Null, "where a finger turns him");
            if (isBrief)
            {
                window.Destroy();
                _world.Steps(20);
                continue;
            }
            // Weapon and wings have to be there first, since the grey is checked on them as well.
            _world.Until(() => model.Avatar is { } root && ContainerUtil.findBoneTransform(root, "weapon") != null && ContainerUtil.findBoneTransform(root, "wings") != null);
            Assert.That(Shaders(), Is.EqualTo("Transparent_Gray"));
            model.setGray(false);
            Assert.That(Shaders(), Is.EqualTo("Lit"));
            var data = Clothed();
            // A place in the world, which must not move a model that stands in a window.
            data.px = 5000;
            model.updateBody(data);
            _world.Steps(5);
            Assert.That((model.Avatar!.Parent, model.Avatar.LocalPosition), Is.EqualTo((window, place)));
            window.Destroy();
            _world.Steps(5);
        }
        model.dispose();
        Assert.That(_world.Errors, Is.Empty);

        // Joins the different shader names of all parts. A part that was missed would add a second
        // name and fail the comparison.
        string Shaders() => string.Join(' ', model.Avatar!.GetAll<MeshRenderer>(inactive: true).Select(static renderer => renderer.Materials[0]!.Shader!.Name).Distinct());
    }

    [Test]
    public void Who_gathers_already_is_seen_to()
    {
        Comes("/model/body.ab");
        // He gathers before he is added, so the action has to come from his data and not from a
        // change of it.
        var rider = ThingUtil.instance.addUser(new UsData { roleId = 8, kind = AnKind.USER, hp = 1, mustShow = true, noDelay = true, clothes_id = 4, gather_state = 1 });
        _world.Until(() => rider.avatar != null);
        Assert.That(rider.curAction, Is.EqualTo(AnConst.COLLECT));
    }

    // What the animators of body, mount and wings are told.
    [TestCase(0, false, 0, ExpectedResult = "0 0 0")]
    [TestCase(0, false, 1, ExpectedResult = "1 1 1")]
    [TestCase(0, true, 1, ExpectedResult = "4001 1 1")]
    [TestCase(0, true, 2, ExpectedResult = "2 0 0")]
    [TestCase(1, false, 1, ExpectedResult = "0 0 1")]
    [TestCase(1, false, 2, ExpectedResult = "2 0 0")]
    [TestCase(2, false, 0, ExpectedResult = "20000 0 0")]
    [TestCase(2, false, 1, ExpectedResult = "20001 1 1")]
    [TestCase(2, true, 1, ExpectedResult = "24001 1 1")]
    [TestCase(2, false, 7, ExpectedResult = "20007 0 0")]
    [TestCase(3, false, 1, ExpectedResult = "50001 1 1")]
    [TestCase(4, false, 1, ExpectedResult = "40001 1 1")]
    [TestCase(4, true, 0, ExpectedResult = "44000 0 0")]
    public string Actions_depend_on_what_carries_one(int rideState, bool fights, int action)
    {
        Array.ForEach(Files, Comes);
        var rider = Rider();
        _world.Until(() => rider.avatar?.Parent?.Name == "Saddle" && ParentOf(rider, "wings") == "Back");
        var (body, mount, wings) = (rider.avatar!.Get<Animator>()!, ContainerUtil.findBoneTransform(rider.root!, "mount")!.Get<Animator>()!, ContainerUtil.findBoneTransform(rider.root!, "wings")!.Get<Animator>()!);
        rider.usData!.forceState = rideState;
        rider.usData.curState.setState(FightConst.PLAYER_FIGHT_STATE, fights);
        // Action 0 goes first, so that each case changes from the same start.
        rider.forceUpdate(0, true, -1, 0, false, -1, 0);
        rider.forceUpdate(action, true, -1, 0, false, -1, 0);
        // With ride state 2, a fight and action 1 this gives 24001 1 1: the body's number adds
        // 20000 and 4000 to the action, mount and wings get the bare 1. The sum does not hold for
        // each case: action 2 in a fight on state 0 stays 2.
        return $"{body.GetInteger("action")} {mount.GetInteger("action")} {wings.GetInteger("action")}";
    }
}
