/*
 * Plays a whole client against its server, mainly by clicking on texts, and judges by the hero's
 * state and what the window shows. A test signs in with Play, sets the scene with PutOn and
 * Visitor.Master, acts, and then waits with Until or See, because answers take some frames. Places
 * for Master are in metres, but currentPoint is in map units, 100 to the metre: 26 becomes 2600,
 * hence waits such as X > 2000. Each test ends by asking that no errors were noted.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Riding, wings, pets and scenes as a player of the realm meets them, with the real server.</summary>
[Fresh]
public class RealmCompanyTests
{
    private const int Horse = 6001;
    private const int Disc = 6002;
    private const int Fox = 6101;
    private const int Spirit = 6102;
    private const int Cart = 6103;
    private const int Wings = 6201;

    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    /// <summary>
    /// Leaves height out. A companion that isn't there makes this throw, which fails the test too.
    /// </summary>
    private static float DistanceTo(ThingPlayer? other) => Vector3.Distance(Role.currentPoint with { Y = 0 }, other!.currentPoint with { Y = 0 });

    [Test]
    public void Horse_disc_fox_and_spirit_go_with_their_hero()
    {
        using var visitor = new Visitor(900, 900);
        visitor.Play("Anna");
        visitor.PutOn(Wings, Fox, Spirit, Horse);
        visitor.Click("Ride");
        // The hero's body is hung on the mount's Saddle once that has loaded, so its parent tells
        // that the ride has begun.
        visitor.Until(() => Role.avatar?.Parent?.Name == "Saddle");
        var start = Role.currentPoint;
        Role.moveTo(start + new Vector3(1200, 0, -200), null);
        visitor.Picture("company-horse", 70);
        visitor.Until(() => Role.curAction == AnConst.STAND);
        // Gives the server time to set the hero back and the companions time to catch up before
        // distances are measured. The way is about 1217 units long, of which 1100 must remain.
        visitor.Frames(100);
        Assert.That(Vector3.Distance(Role.currentPoint, start), Is.GreaterThan(1100), "the server lets it run");
        Assert.That(DistanceTo(ThingUtil.instance.getThingById(Role.usData!.pet_id)), Is.LessThan(500), "the fox keeps up");
        Assert.That(DistanceTo(ThingUtil.instance.getThingById(JingLingAddData.SpiritOf(GlobalVar.roleId))), Is.LessThan(150), "the spirit circles");

        visitor.Click("Get off");
        // The body must be back on the hero's own root first; otherwise the wait for a Saddle
        // below could be met by the horse's.
        visitor.Until(() => Role.avatar!.Parent == Role.root);
        visitor.PutOn(Disc);
        visitor.Click("Ride");
        visitor.Until(() => Role.avatar!.Parent?.Name == "Saddle");
        visitor.Picture("company-disc");
        visitor.Click("Hero");
        visitor.See("Swan wings");
        visitor.Picture("company-window", 60);
        // By hand she turns.
        var model = Scenes.FindAll<Animator>().Single(static body => body.Object.Name == "0").Object.Parent!;
        var before = model.LocalEuler.Y;
        // Takes a point one unit above the model's foot, so that the press lands on the body.
        var screen = UiRoot.Camera!.WorldToScreen(model.ToWorld(Vector3.UnitY));
        var pointer = new Vector2(screen.X, screen.Y);
        Input.MovePointer(pointer);
        Input.SetMouseButton(0, true);
        // The press is seen at the first place before the pointer moves, so that the whole 60
        // pixels count as a drag.
        visitor.Frames(3);
        Input.MovePointer(pointer + new Vector2(60, 0));
        visitor.Frames(3);
        Input.SetMouseButton(0, false);
        // One pixel turns her by one degree. The remainder copes with the step over 0: from 10 to
        // 310 the difference is -300, which becomes 60.
        Assert.That(MathF.IEEERemainder(before - model.LocalEuler.Y, 360), Is.EqualTo(60).Within(1));
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Swan wings") == null);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_press_on_the_task_leads_to_whoever_gives_it()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        // The mark over the giver's head shows that the task has arrived and the model is loaded.
        visitor.Until(static () => ContainerUtil.findBoneTransform(ThingUtil.instance.getThingById(2001)!.root!, "task_new") != null);
        visitor.Picture("company-mark");
        visitor.Click("Awake");
        visitor.See("You slept long");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_hunts_by_himself_goes_to_the_wolves_until_he_falls()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("level", 6);
        visitor.PutOn(Fox);
        Visitor.Master("place", 1002, 26, 2);
        // The hunt must not begin before the hero has arrived on the wolves' side.
        visitor.Until(() => Role.currentPoint.X > 2000);
        visitor.Click("Hunt");
        // Not every wolf leaves one, and a new herd takes its time.
        visitor.See("Wolf fang", 150);
        visitor.Picture("company-hunt");
        // Far more harm than a hero of level 6 can bear, so that the button for waking appears.
        Visitor.Master("harm", 100_000);
        visitor.Click("Wake in safety");
        // The button offers the hunt again, so falling has ended it. Riding afterwards shows that
        // he is fully back on his feet.
        visitor.See("Hunt");
        visitor.PutOn(Horse);
        visitor.Click("Ride");
        visitor.Until(() => Role.avatar?.Parent?.Name == "Saddle");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_hunts_does_not_wait_beside_what_somebody_else_has_won()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        bert.Send(new Proto11499999 { cmd_name = "level", param1 = 8 });
        Visitor.Master("place", 1001, -25, -22);
        visitor.Until(() => Role.currentPoint.X < -2000);
        // Each round that returns false lets Bert strike once more. It ends only when a drop lies
        // there and a goblin lives at the same time; with no living goblin it just waits for the
        // next herd.
        visitor.Until(() =>
        {
            var things = ThingUtil.instance.getAllThings().Values;
            if (things.Select(static thing => thing.data).OfType<MonsterData>().FirstOrDefault(static data => data is { objId: 3001, hp: > 0 }) is not { } goblin)
                return false;
            // She needs one to hunt, too, and Bert may have slain them all.
            if (things.OfType<DropItemThing>().Any())
                return true;
            // From map units to metres: the cast comes first, so the division drops the rest, and
            // -2530 becomes -25.
            bert.Send(new Proto11499999 { cmd_name = "place", param1 = 1001, param2 = (int)goblin.px / 100, param3 = (int)goblin.pz / 100 });
            var place = new ProtoCoord { pixel_x = (int)goblin.px, pixel_z = (int)goblin.pz };
            // Bert gives the goblin's own place as his, since he has just been moved there, to
            // within a metre.
            bert.Send(new Proto10400201 { skill_id = 110, skill_step = 1, target_id = goblin.roleId, cur_coord = place });
            visitor.Frames(30);
            return false;
        }, 60);
        visitor.Click("Hunt");
        // The drop is Bert's. If she went to stand by it, no fight would begin within this short
        // limit.
        visitor.Until(() => Role.fightControl.isFighting, 8);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_leads_a_cart_home_is_paid_and_may_jump_again()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("place", 1002, -80, 0);
        // The number of the map changes before loading is over, so both are asked.
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == 1002 && !GlobalVar.isMapLoading);
        visitor.Frames(50);
        visitor.PutOn(Cart);
        // Waits for the cart's body as well, not only for its entry, before the hero leaves the
        // map.
        visitor.Until(static () => ThingUtil.instance.getThingById(Role.usData!.escort_id) is Car { avatar: not null });
        Visitor.Master("place", 1001, 50, 9);
        visitor.See("Coins  +300");
        Assert.That(Role.usData!.escort_id, Is.Zero);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Wings_carry_from_the_plateau_to_the_square()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Wings);
        Visitor.Master("place", 1001, -23, 36);
        visitor.Until(() => Role.currentPoint.Z > 3000);
        visitor.Frames(50);
        // The flight goes where the hero looks, so she is turned to the square before the click.
        Role.faceTarget(new Vector3(300, 0, 0), false);
        visitor.Click("Fly");
        visitor.Until(() => Role.isFlighting());
        visitor.Picture("company-flight", 60);
        // Tries to take off everything worn, wings included, in mid-flight. The refusal must show
        // and the flight go on to its proper end.
        Visitor.Run("local pack = require 'pack' for slot in pairs(pack.worn) do pack.takeOff(slot) end");
        visitor.See("First you have to land", 1);
        visitor.Until(() => !Role.isFlighting());
        visitor.Frames(100);
        // She set off some 4270 units from the map's middle. The 100 frames before leave time for
        // a correction by the server.
        Assert.That(Role.currentPoint.Length(), Is.LessThan(800), "the server lets her land there");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>Behind the plateau's rim nobody can walk.</summary>
    [Test]
    public void A_flight_ends_where_one_can_stand()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Wings);
        Visitor.Master("place", 1001, -4, 26);
        visitor.Until(() => Role.currentPoint.Z > 2000);
        visitor.Frames(50);
        // Looks past the rim, so that the straight way would end where nobody can stand.
        Role.faceTarget(new Vector3(-3094, 0, 3955), false);
        visitor.Click("Fly");
        visitor.Until(() => Role.isFlighting());
        visitor.Until(() => !Role.isFlighting());
        // Kept from the first moment after the flight, to compare with the place 100 frames later:
        // a hero whom the server sets back would have moved by more than 5 units.
        var landing = Role.currentPoint;
        Assert.That(SmallWorld.Map.getRoundCellByPos(landing, 500, -1), Is.Not.Null, $"at {landing}");
        visitor.Frames(100);
        Assert.That(WayStage.Distance(Role.currentPoint, landing), Is.LessThan(5), "the server has nothing to say against it");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_flight_takes_off_at_any_moment_of_a_frame()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Wings);
        // Frames of several lengths, with eight starts each, let the click fall at different
        // points between the fixed steps.
        foreach (var seconds in new[] { 1 / 50.0, 1 / 60.0, 1 / 144.0, 1 / 30.0 })
        {
            visitor.FrameSeconds = seconds;
            for (var i = 0; i < 8; i++)
            {
                visitor.Frames(3);
                MainThread.Post(static () => MsgUtil.callFunc("PLAYER_FLIGHT_CLICK"));
                visitor.Frames(8);
                Assert.That(Role.isFlighting(), $"{seconds} s a frame");
                // Ends the flight at once, so that the next round has to take off anew rather than
                // find the last flight still going.
                Role.cancelJumpAndRushActions();
            }
        }
        Assert.That(visitor.Errors, Is.Empty);
    }
}
