/*
 * Plays Anna's client against a server that also has Bert, who mostly acts by sending messages,
 * and checks how the two get onto one mount, travel on it and get off. The mount is a thing of its
 * own: each rider holds its id in comountRoleId, and his root hangs at one of its saddles. Orders
 * take effect some frames later, so the tests send, wait for a visible state such as Sits or
 * StandsFree, and then compare places. Several tests get on at awkward moments, in a leap, over an
 * edge or before a map is open, where client and server could come to disagree on the place.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Two players of one server on one mount.</summary>
[Fresh]
public class SharedMountTests
{
    /// <summary>
    /// This is the id of the item. Where a script needs the mount's own id, it reads it from the
    /// item's seats.
    /// </summary>
    private const int Drake = 6003;
    private const int Yes = 1;

    /// <summary>
    /// Without a role this gives null and the next access throws. Tests that wait through a lost
    /// connection or a new login ask getRole() themselves.
    /// </summary>
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    /// <summary>
    /// Gives null while Bert is out of view, so wait until he is known before using the result.
    /// </summary>
    private static UserPlayer Bert(OtherPlayer bert) => (UserPlayer)ThingUtil.instance.getThingById(bert.Id)!;

    /// <summary>
    /// On a shared mount the whole root hangs at the saddle, not the body alone. A rider without a
    /// root counts as not seated.
    /// </summary>
    private static bool Sits(ThingPlayer rider) => rider.root?.Parent?.Name == "Saddle";

    private static bool HasRing(ThingPlayer thing) => ((AnimalPlayer)thing).hasHangerEffect(PlayerEffect.SELECTED_EFFECT);

    /// <summary>
    /// Asks for more than an empty saddle: he has his body, his root is back among the things, no
    /// mount id is left, he may move, and he is drawn where he stands. A rider who was only half
    /// released fails one of these.
    /// </summary>
    private static bool StandsFree(UserPlayer player) =>
        player.avatar.Exists() && player.root!.Parent == ContainerUtil.getConainer("Thing") && player.usData!.comountRoleId == 0 && player.ac.getCanDoAction(AnConst.CAN_MOVE)
        && Vector3.Distance(player.root.Position, player.currentShowPoint) < 0.1f;

    private static void PutOnDrake(OtherPlayer player)
    {
        player.Send(new Proto11499999 { cmd_name = "item", param1 = Drake });
        // Putting on goes by the index in the pack, which the server's answer tells. The first
        // entry is taken, so the player should carry nothing else.
        player.Send(new Proto11400110 { index = player.Hear<Proto81400101>().pack_item_list[0].index });
    }

    [Test]
    public void One_invites_the_other_and_both_get_off_whole()
    {
        using var visitor = new Visitor(900, 900);
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert", career: 2);
        visitor.Until(() => ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null });
        visitor.PutOn(Drake);
        // A point straight ahead in Z means direction 90, which is what the check after mounting
        // expects.
        Role.faceTarget(Role.currentPoint + new Vector3(0, 0, 300), false);
        visitor.Click("Ride");
        visitor.Until(() => Sits(Role));
        Assert.That(Role.direction, Is.EqualTo(90), "she looks where she looked before");

        // She rides beside him and taps him.
        Role.moveTo(Role.currentPoint + new Vector3(300, 0, -100), null);
        // She has to stand still first, or the place on the screen would move away under the tap.
        visitor.Until(static () => Role.curAction == AnConst.STAND && Role.getMoveingLength() == 0);
        // Somebody may just pass between them.
        visitor.Until(() =>
        {
            visitor.Frames(60);
            // The aim is worked out anew at each try, one unit above his root, so that it meets
            // his body and not the ground at his feet.
            var place = GlobalVar.gameWorld!.main_camera!.WorldToScreen(Bert(bert).root!.Position + Vector3.UnitY);
            Input.Click(new Vector2(place.X, place.Y));
            visitor.Frames(10);
            return visitor.Find("Bert  ·") != null;
        });
        visitor.Click("Invite");
        var question = bert.Hear<Proto80400241>();
        Assert.That(question.role_name, Is.EqualTo("Anna"));
        // His answer names the one who asked, taken from the question itself.
        bert.Send(new Proto11402402 { respone_type = Yes, role_id = question.role_id });
        visitor.See("Bert rides along");
        visitor.Until(() => Sits(Bert(bert)));
        var mount = ThingUtil.instance.getThingById(Role.usData!.comountRoleId)!;
        // Riders have no place of their own while seated; theirs is exactly the mount's.
        Assert.That(Role.currentPoint, Is.EqualTo(mount.currentPoint));
        Assert.That((HasRing(mount), HasRing(Bert(bert))), Is.EqualTo((true, false)), "the ring under whom she has chosen lies on the ground, not at his seat");

        var start = Role.currentPoint;
        Role.moveTo(start + new Vector3(1200, 0, -100), null);
        visitor.Picture("company-two", 60);
        // Labels that have almost faded out do not count as seen. Other names may be on the screen
        // too.
        Assert.That(Scenes.FindAll<UiLabel>().Where(static label => label.Color.A > 0.05f).Select(static label => label.Text), Is.SupersetOf(new[] { "Anna", "Bert" }));
        var ahead = mount.direction;
        // Called in the middle of the ride, where it must change neither the action nor the
        // direction.
        Role.updateMountState();
        Assert.That((mount.curAction, mount.direction), Is.EqualTo((AnConst.WALK, ahead)), "it neither glides nor goes sideways");
        // The goal is about 1204 away, so 1150 is reached shortly before the end of the ride.
        visitor.Until(() => Vector3.Distance(Role.currentPoint, start) > 1150);
        Assert.That(Vector3.Distance(Bert(bert).root!.Position, Role.root!.Position), Is.LessThan(1));

        // Out of view and back.
        ThingUtil.instance.setScenceShowHide(false);
        // The riders' roots hang inside the mount's body and would be destroyed along with it,
        // unless they are taken off first.
        mount.clearRes();
        visitor.Frames(5);
        Assert.That(Role.root.Exists() && Bert(bert).root.Exists(), "they stay when the mount's body goes");
        ThingUtil.instance.setScenceShowHide(true);
        visitor.Until(() => Sits(Role) && Sits(Bert(bert)));

        // The last map's mount must not take them to where it stood there: nobody could walk from such a place.
        Visitor.Master("place", 1002, -80);
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == 1002);
        // The data names the new map before the map is ready, so the end of loading and both seats
        // are waited for separately.
        visitor.Until(() => !GlobalVar.isMapLoading && ThingUtil.instance.getThingById(bert.Id) is { } other && Sits(Role) && Sits(other));
        Assert.That(Role.currentPoint.X, Is.EqualTo(-8000).Within(300));
        // The screen of the world comes anew.
        visitor.Frames(60);
        // Fetched again by the id she holds now, since the object from the last map may no longer
        // be the one she sits on.
        mount = ThingUtil.instance.getThingById(Role.usData!.comountRoleId)!;

        visitor.Click("Get off");
        visitor.Until(() => StandsFree(Role) && StandsFree(Bert(bert)));
        Assert.That(ThingUtil.instance.isThingExists(mount.data!.roleId), Is.False);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void On_the_next_map_its_rider_is_where_the_server_sends_him()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Drake);
        visitor.Click("Ride");
        visitor.Until(() => Sits(Role));
        Visitor.Master("place", 1002, -80);
        visitor.Until(() => PlayerData.getInstance().data.scene_id == 1002 && Scene3DControl.getInstance().loadState == 2 && Sits(Role));
        // The order was -80 and nothing for the other axis, hence -8000 and 0. Height is left out.
        Assert.That((Role.currentPoint.X, Role.currentPoint.Z), Is.EqualTo((-8000, 0)));
    }

    /// <summary>The server's answer comes when it likes, also over the edge of the plateau, where nobody can stand.</summary>
    [TestCase(15)]
    [TestCase(55)]
    public void Who_gets_on_in_the_midst_of_a_leap_comes_down_with_his_mount(int frames)
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Drake);
        Visitor.Master("place", 1001, -19, 25);
        // She was sent to -19, 25, that is Z 2500. Passing 2400 shows that the move has arrived.
        visitor.Until(static () => Role is { avatar: not null } role && role.currentPoint.Z > 2400);
        visitor.Frames(60);
        Role.moveTo(new Vector3(-2200, 270, 3700), null);
        visitor.Until(static () => Role.isJumping());
        // The two cases press the key early and late in the leap.
        visitor.Frames(frames);
        visitor.Press(Key.R);
        visitor.Until(static () => Sits(Role));
        Assert.That(Scene3DControl.getInstance().getCellByPos(Role.currentPoint, 500, -1), Is.Not.Null, $"hangs at {Role.currentPoint}");
        // The server takes back whom it has elsewhere.
        var goal = Role.currentPoint + new Vector3(-100, 0, 200);
        Role.moveTo(goal, null);
        visitor.Until(() => WayStage.Distance(Role.currentPoint, goal) < 12);
        // Being near the goal once is not enough: if the server had him elsewhere, it would pull
        // him back within these frames.
        visitor.Frames(60);
        Assert.That(WayStage.Distance(Role.currentPoint, goal), Is.LessThan(12));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [TestCase(Key.Space)]
    [TestCase(Key.H)]
    public void Who_strikes_gets_off_for_it(Key key)
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        using var line = new BadLine();
        visitor.Play("Anna");
        visitor.PutOn(Drake);
        Visitor.Master("place", 1001, -21, -20);
        // X was ordered as -21, so -2100; anything below -2000 shows that she has arrived.
        visitor.Until(static () => Role.currentPoint.X < -2000);
        visitor.Frames(60);
        visitor.Press(Key.R);
        visitor.Until(static () => Sits(Role));
        // The server takes its time.
        line.IsHeld = true;
        // The strike comes while the answers are held, so the client has to remember it until the
        // server has let her off the mount.
        visitor.Press(key);
        visitor.Frames(50);
        line.IsHeld = false;
        // Whether the blow hits is also up to the goblin, who may stroll away.
        visitor.Until(static () => Role.ac.isDoingAction(AnConst.STATE_FIGHT), 10);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Nobody_gets_on_in_mid_flight()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Drake, 6201);
        var start = Role.currentPoint;
        visitor.Press(Key.F);
        // Far enough from the start that being set back there would show in the last check.
        visitor.Until(() => Role.isFlighting() && WayStage.Distance(Role.currentPoint, start) > 500);
        visitor.Press(Key.R);
        visitor.See("First you have to land");
        visitor.Until(static () => !Role.isFlighting());
        Assert.That((Sits(Role), WayStage.Distance(Role.currentPoint, start) > 500), Is.EqualTo((false, true)), "he goes on from where he was");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>Over the edge of the plateau, with somebody who has yet to come into sight.</summary>
    [Test]
    public void Who_sits_behind_somebody_in_the_midst_of_a_leap_comes_down()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("place", 1001, -19, 25);
        visitor.Until(static () => Role is { avatar: not null } role && role.currentPoint.Z > 2400);
        visitor.Frames(60);
        Role.moveTo(new Vector3(-2200, 270, 3700), null);
        visitor.Until(static () => Role.isJumping());
        visitor.Frames(15);
        // Hands the notice of a seat straight to the script, without the server. The steering
        // rider, 1, is nobody in view.
        Visitor.Run($"require('riding').sit {{ role_id = GlobalVar.roleId, src_role_id = 1, mount_id = require('item')[{Drake}].seats }}");
        visitor.Until(static () => Sits(Role));
        // The leap was to end at Z 3700. She must come down short of that, near 3400, and not stay
        // in the air.
        Assert.That(WayStage.Distance(Role.currentPoint, new Vector3(-2150, 0, 3400)), Is.LessThan(5), $"hangs at {Role.currentPoint}");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>The mount of somebody in mid-leap comes to where he lands. Of any other, a server may keep only the mount's place.</summary>
    [Test]
    public void Others_sit_where_the_server_has_them()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        visitor.Until(() => ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null });
        PutOnDrake(bert);
        visitor.Frames(20);
        var rider = Bert(bert);
        bert.Jump(new Vector3(350, 0, 0));
        visitor.Until(() => rider.isJumping());
        visitor.Frames(10);
        // Sent while he is still in the air. The client must then have him where the server does,
        // and not where the leap had got to.
        bert.Send(new Proto11400415 { ride_on = 1 });
        visitor.Until(() => Sits(rider));
        Assert.That(WayStage.Distance(rider.currentPoint, bert.Place), Is.LessThan(5));
        bert.Send(new Proto11400415 { ride_on = 0 });
        visitor.Until(() => StandsFree(rider));

        var place = rider.currentPoint + new Vector3(300, 0, 0);
        var data = new CooperateMountData { roleId = CooperateMountData.genId(), kind = AnKind.CO_MOUNT, objId = 1, px = place.X, py = place.Y, pz = place.Z };
        // This mount is made by hand, 300 beside him, and the server knows nothing of it. So
        // whatever place he has afterwards comes from the mount alone.
        var mount = ThingUtil.instance.addCoMount(data);
        mount.addRider(1, rider);
        Assert.That(rider.currentPoint, Is.EqualTo(place));
        mount.removeRider(bert.Id);
        // Getting off leaves him at the mount's place; he does not return to where he got on.
        Assert.That(rider.currentPoint, Is.EqualTo(place));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_gets_off_behind_somebody_stands_there_and_not_where_he_got_on()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        PutOnDrake(bert);
        bert.Send(new Proto11499999 { cmd_name = "place", param1 = 1001, param2 = 4, param3 = -5 });
        visitor.Until(() => ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null, currentPoint.X: 400 });
        bert.Send(new Proto11400415 { ride_on = 1 });
        visitor.Until(() => Sits(Bert(bert)));
        // Bert already has a mount, so her question is refused and he has to be the one who asks.
        Visitor.Run($"require('riding').ask({bert.Id})");
        visitor.See("Bert rides already");
        bert.Send(new Proto11402401 { role_id = GlobalVar.roleId });
        // An order that waits until she has gathered something.
        Role.startCollectState();
        // Gathering holds this order back. It is let go only when she is seated, and must not move
        // her then.
        Role.moveTo(Role.currentPoint - new Vector3(600, 0, 0), null);
        visitor.Click("Yes");
        visitor.Until(static () => Sits(Role));
        Role.cancelCollectState();
        // Out of sight for a moment, he comes back with her.
        bert.Send(new Proto11499999 { cmd_name = "place", param1 = 1001, param2 = 4, param3 = -4 });
        // Without this pause the wait below could be satisfied by the seat she had before he
        // vanished.
        visitor.Frames(40);
        visitor.Until(static () => Sits(Role), 2);
        // She sees him walk a little later than the server does.
        bert.Send(new Proto10400109 { scene_id = 1001, step_list = { new ProtoCoord { pixel_x = 700, pixel_z = -500 } } });
        visitor.Until(static () => Role.currentPoint.X > 500);
        // She gets off on the way from X 400 to X 700, so her place must lie between and not at
        // either end of the ride.
        visitor.Press(Key.R);
        visitor.Until(static () => StandsFree(Role));
        var place = Role.currentPoint;
        Assert.That(place.X, Is.InRange(500, 700));
        visitor.Frames(50);
        Assert.That(WayStage.Distance(Role.currentPoint, place), Is.LessThan(150), "she only steps aside");
        // Bert looks for her near 7, -5, the end of his walk, and so tells where the server has
        // her. That must agree with her own client.
        Assert.That(WayStage.Distance(bert.FindVisitor(visitor, 7, -5), Role.currentPoint), Is.LessThan(5), "the server has her where she got off");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void The_other_one_asks_and_both_change_the_map()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        visitor.Until(() => ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null });
        PutOnDrake(bert);
        bert.Send(new Proto11400415 { ride_on = 1 });
        visitor.Until(() => Sits(Bert(bert)));
        bert.Send(new Proto11402401 { role_id = GlobalVar.roleId });
        visitor.Click("Yes");
        visitor.Until(() => Sits(Role));
        Assert.That(Role.ac.getCanDoAction(AnConst.CAN_MOVE), Is.False, "who sits behind does not steer");

        bert.Send(new Proto11499999 { cmd_name = "place", param1 = 1002, param2 = -80 });
        visitor.Until(() => PlayerData.getInstance().data.scene_id == 1002 && Sits(Role) && Sits(Bert(bert)));
        visitor.Picture("company-wood", 150);

        // Ordered while she sits behind and cannot steer. If the order outlived the ride, she
        // would walk off as soon as she is free.
        Role.moveTo(Role.currentPoint + new Vector3(300, 0, 0), null);
        bert.Send(new Proto11400415 { ride_on = 0 });
        visitor.Until(() => StandsFree(Role) && StandsFree(Bert(bert)));
        visitor.Frames(50);
        // Stepping aside takes about a hundred. Had the old order been carried out, she would be
        // further away.
        Assert.That(WayStage.Distance(Role.currentPoint, Bert(bert).currentPoint), Is.InRange(80, 150), "she steps aside, and has forgotten where she wanted to go on the way");
        var start = Role.currentPoint;
        Role.moveTo(start + new Vector3(300, 0, 0), null);
        // A new order, given on foot, does work: 290 of the 300 have to be covered.
        visitor.Until(() => Vector3.Distance(Role.currentPoint, start) > 290);
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>Some servers send them off together, and the mount goes with the map.</summary>
    [Test]
    public void Who_leaves_a_map_behind_somebody_tells_nothing_of_the_next_one()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        visitor.Until(() => ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null });
        // Bert goes first because he is the one who steers, named as src_role_id for both.
        foreach (var rider in new[] { bert.Id, GlobalVar.roleId })
            Visitor.Run($"require('riding').sit {{ role_id = {rider}, src_role_id = {bert.Id}, mount_id = require('item')[{Drake}].seats }}");
        visitor.Until(static () => Sits(Role));
        var reports = 0;
        // Listens only once she is seated, so that moves from getting on are not counted.
        MsgUtil.addEventListener("PLAYER_MOVE", _ => reports++);
        var data = PlayerData.getInstance().data;
        (data.scene_id, data.px, data.pz) = (1002, -500, 300);
        // The data already holds the next map and its place when the change is announced. A move
        // reported while the mount is taken away would be told of the wrong map. No frame passes
        // before the check, so all this has to happen within the call.
        MsgUtil.callFunc("SCENE_CHANGE");
        Assert.That((data.comountRoleId, reports), Is.EqualTo((0, 0)));
    }

    /// <summary>The server tells of his seat before the map there is open, and he with it.</summary>
    [Test]
    public void Who_comes_back_on_a_map_that_he_has_not_seen_yet_still_rides()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Drake);
        visitor.Click("Ride");
        visitor.Until(static () => Sits(Role));
        // A second login under her name pushes the first one out and then moves her to a map that
        // this client has not opened.
        using var elsewhere = new OtherPlayer(visitor, "Anna");
        elsewhere.Send(new Proto11499999 { cmd_name = "place", param1 = 1002, param2 = -80 });
        visitor.See("Somebody else has logged in");
        visitor.Click("Enter");
        visitor.See("Your heroes");
        visitor.Click("Play");
        // There is no role at first, so the pattern tests for one before asking whether it sits.
        visitor.Until(static () => ThingUtil.instance.getRole() is RolePlayer role && Sits(role));
        visitor.Click("Get off");
        visitor.Until(static () => Role.ac.getCanDoAction(AnConst.CAN_MOVE) && !Sits(Role));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Whom_a_new_server_sets_on_foot_can_ride_again()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.PutOn(Drake);
        visitor.Click("Ride");
        visitor.Until(static () => Sits(Role));
        // By then she is stored.
        visitor.Frames(300);
        visitor.Server.Kill();
        // Until the old role is gone, the next steps would still find her seated from before.
        visitor.Until(static () => ThingUtil.instance.getRole() == null);
        // She comes back on foot, so the button offers the ride again; a seat left over from the
        // old server would stand in its way.
        visitor.Click("Ride");
        visitor.Until(static () => ThingUtil.instance.getRole() is RolePlayer role && Sits(role));
    }
}
