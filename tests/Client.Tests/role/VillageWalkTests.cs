/*
 * Plays the game through a Visitor, who feeds pointer and frames to the client, and checks what is
 * drawn as well as where the role is. The tests log in, let frames pass until the map and the
 * bodies are there, act, and wait for a condition before they measure. Places of the role and of
 * the map are in map units, 100 to the metre, while drawn places and the camera work in metres, so
 * many checks convert between the two. Helpers turn a place into a screen point and play a drag
 * over several frames.
 */
using System.Numerics;
using Engine;
using Paths;

namespace Client.Tests;

/// <summary>The whole game, as the player moves in it: taps, drags and what he sees of it.</summary>
[Fresh]
public class VillageWalkTests
{
    /// <summary>
    /// In map units. It is chosen so that no straight way leads there from where the role starts,
    /// which the test checks first.
    /// </summary>
    private static readonly Vector3 BehindTheWell = new(0, 40, 480);

    private static Vector2 OnScreen(Vector3 place)
    {
        // The camera sees metres, hence the division by 100. Its answer holds for this frame, so a
        // point for a moving body must be asked for anew before each tap.
        var point = GlobalVar.gameWorld!.main_camera!.WorldToScreen(place / 100);
        return new Vector2(point.X, point.Y);
    }

    /// <summary>
    /// Drops the height, so that slopes and differing ground heights don't count in a distance.
    /// </summary>
    private static Vector3 Flat(Vector3 place) => place with { Y = 0 };

    /// <summary>
    /// Presses, rests 5 frames, moves in ten equal parts, holds for the given frames and lets go. A
    /// way of 60 pixels goes 6 a frame, so the game sees a drag and no sudden leap of the pointer.
    /// </summary>
    private static void Drag(Visitor visitor, Vector2 from, Vector2 way, int frames)
    {
        Input.MovePointer(from);
        Input.SetMouseButton(0, true);
        visitor.Frames(5);
        for (var i = 1; i <= 10; i++)
        {
            Input.MovePointer(from + (way * i / 10));
            visitor.Frames(1);
        }
        visitor.Frames(frames);
        Input.SetMouseButton(0, false);
        visitor.Frames(5);
    }

    [TestCase(40)]
    [TestCase(60)]
    [TestCase(144)]
    public void A_tap_leads_evenly_around_what_stands_in_the_way(int framesPerSecond)
    {
        using var visitor = new Visitor(1280, 720);
        var role = visitor.Play("Anna");
        visitor.Frames(100);
        // Set after the first 100 frames, so that the rate under test applies to the walk and not
        // to the start.
        visitor.FrameSeconds = 1.0 / framesPerSecond;
        // Without something in between, a walk straight ahead would pass and prove nothing about
        // going around.
        Assert.That(SmallWorld.Map.CanWalkThePath(role.currentPoint, BehindTheWell), Is.False);

        // The list grows with the frames, so its last two entries are this frame and the one
        // before.
        var seen = DrawnPlaces.Of(role.root!);
        var steps = new List<float>();
        var (slips, stands) = (0f, 0);
        var foot = DrawnPlaces.Of(ContainerUtil.findBoneTransform(role.avatar!, "LeftFoot")!);
        Input.Click(OnScreen(BehindTheWell));
        visitor.Until(() => role.curAction == AnConst.WALK);
        for (var (turned, direction) = (0, 0f); role.curAction == AnConst.WALK; direction = role.direction)
        {
            visitor.Frames(1);
            Assert.That(SmallWorld.Map.getRoundCellByPos(role.currentPoint, 500, -1), Is.Not.Null);
            // Both are heights in metres, compared without a division.
            Assert.That(role.root!.Position.Y, Is.EqualTo(role.getGroundY()).Within(0.01f), "on the ground");
            // Corners are cut within a step.
            turned = role.direction == direction ? turned + 1 : 0;
            // Only frames at least 0.07 s after the last turn are measured, since a cut corner
            // shortens the step. That is 3 frames at 40 a second, 5 at 60 and 11 at 144.
            if (turned * visitor.FrameSeconds < 0.07 || seen.Count < 3 || role.curAction != AnConst.WALK)
                continue;
            steps.Add(Vector3.Distance(Flat(seen[^1]), Flat(seen[^2])));
            // The foot counts as standing when its bone is at most 9 cm above the body's origin in
            // both frames; a lifted foot is meant to move.
            if (foot[^1].Y - seen[^1].Y > 0.09f || foot[^2].Y - seen[^2].Y > 0.09f)
                continue;
            slips += Vector3.Distance(Flat(foot[^1]), Flat(foot[^2]));
            stands++;
        }
        // Map units a second become metres a frame: a speed of 500 at 40 frames a second would
        // give 5 * 0.025 = 0.125.
        var expected = role.anData!.actSpeed / 100 * visitor.FrameSeconds;
        Assert.That(Vector3.Distance(Flat(role.currentPoint), Flat(BehindTheWell)), Is.LessThan(40), "where it was tapped");
        // At least half a second of even walking must have been measured, or the check of all
        // steps would say little.
        Assert.That(steps, Has.Count.GreaterThan(framesPerSecond / 2));
        Assert.That(steps, Is.All.EqualTo(expected).Within(3).Percent);
        // The mean slip of a standing foot stays below a quarter of what the body moves in a
        // frame.
        Assert.That(slips / stands, Is.LessThan(expected * 0.25), "feet stand while the body goes on");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_walks_into_a_scene_stands_where_his_way_ends()
    {
        using var visitor = new Visitor();
        var role = visitor.Play("Anna");
        visitor.Frames(80);
        // moveTo answers with the place where the way will end, and that is what the wait below
        // measures against.
        var goal = role.moveTo(role.currentPoint + new Vector3(-500, 0, 100), null);
        visitor.Frames(20);
        // Switched on while he is still walking: he has to finish the way and then drop the
        // walking pose.
        GlobalVar.isActing = true;
        visitor.Until(() => Vector3.Distance(Flat(role.currentPoint), Flat(goal)) < 2);
        visitor.Frames(5);
        Assert.That(role.curAction, Is.EqualTo(AnConst.STAND));
    }

    [Test]
    public void Drags_steer_on_the_left_and_turn_the_camera_on_the_right()
    {
        using var visitor = new Visitor(1280, 720);
        var role = visitor.Play("Anna");
        visitor.Frames(100);
        var (start, orbit) = (role.currentPoint, CameraControl.Instance.cameraViewHandle!.hc);
        var pan = orbit.panAngle;
        // Starts left of the middle, which is the stick's side; the camera has to keep its angle.
        Drag(visitor, new Vector2(420, 420), new Vector2(60, 0), 60);
        Assert.That((role.curAction, orbit.panAngle), Is.EqualTo((AnConst.STAND, pan)));
        Assert.That(role.currentPoint.X - start.X, Is.GreaterThan(400), "to the right, as the camera sees it");
        Assert.That(MathF.Abs(role.currentPoint.Z - start.Z), Is.LessThan(100));

        start = role.currentPoint;
        var ends = 0;
        // The message also comes with other contents, so just those that carry false are counted.
        MsgUtil.addEventListener("MAP_CLICK", drags => ends += drags is false ? 1 : 0);
        Drag(visitor, new Vector2(900, 500), new Vector2(100, 0), 20);
        Assert.That(ends, Is.EqualTo(1), "scripts hear once that the stick has no finger there");
        // 100 pixels turn the camera by 20 degrees, a fifth of a degree for each.
        Assert.That(orbit.panAngle, Is.EqualTo(pan + 20).Within(2));
        Assert.That(role.currentPoint, Is.EqualTo(start));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_way_may_lead_over_jump_points()
    {
        using var visitor = new Visitor(1280, 720);
        var role = visitor.Play("Anna");
        Visitor.Master("place", 1001, -17, 24);
        // The master's place is in metres, so -17 becomes about -1700 here. He must also have
        // finished changing maps before he can be given an order.
        visitor.Until(() => role.currentPoint.X < -1600 && !role.ac.isDoingAction(AnConst.STATE_CHANGE_MAP));
        visitor.Frames(50);
        // Recording begins after he was set down, as that shift would count as a huge step below.
        var seen = DrawnPlaces.Of(role.root!);
        var jumps = 0;
        MsgUtil.addEventListener("JUMP_COMPLETE", _ => jumps++);
        Assert.That(role.moveTo(new Vector3(-2500, 270, 3600), null), Is.Not.EqualTo(Vector3.Zero));
        // Standing alone is no sign of the end, for he may stand before the first jump or between
        // two pieces of the way. So a jump must be done, the path empty and nothing left to do.
        visitor.Until(() => jumps > 0 && role.actionVo == null && role.curAction == AnConst.STAND && role.walkingPath.Count == 0);
        visitor.Frames(20);
        Assert.That(Vector3.Distance(role.currentPoint, new Vector3(-2500, 270, 3600)), Is.LessThan(60));
        // The largest distance between two frames, in metres: a flight that skipped a piece would
        // exceed 0.3.
        var falls = seen.Zip(seen.Skip(1)).Max(static pair => Vector3.Distance(pair.First, pair.Second));
        Assert.That(falls, Is.LessThan(0.3f), "in one flight");
        visitor.Picture("plateau");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void People_talk_and_exits_lead_to_the_next_map_and_back()
    {
        using var visitor = new Visitor(1280, 720);
        var role = visitor.Play("Anna");
        visitor.Frames(100);
        var elder = ThingUtil.instance.getThingById(2001)!;
        // Before his body has come, a tap falls through to the ground.
        visitor.Until(() => elder.root!.Get<BoxCollider>() != null);
        Drag(visitor, OnScreen(elder.currentPoint + new Vector3(0, 100, 0)), new Vector2(60, 0), 100);
        Assert.That(visitor.Find("You slept long"), Is.Null, "a drag over him is no tap on him");
        // A villager who passes before him would take the tap.
        visitor.Until(() => ThingUtil.instance.onMouseDown(OnScreen(elder.currentPoint + new Vector3(0, 100, 0))) == elder);
        Input.Click(OnScreen(elder.currentPoint + new Vector3(0, 100, 0)));
        visitor.See("You slept long");
        visitor.Frames(30);
        var between = MathUtil.getDirectionByPoint(role.currentPoint, elder.currentPoint);
        Assert.That(Smooth.AngleBetween(role.direction, between), Is.EqualTo(0).Within(2));
        // They face each other: if he looks along 90 degrees, the elder looks along 270.
        Assert.That(Smooth.AngleBetween(elder.direction, between + 180), Is.EqualTo(0).Within(2));
        visitor.Picture("talk");
        visitor.Click("Later");

        // The way back starts where the way there ended, so he is set down near the exit just
        // once.
        foreach (var (from, to) in new[] { (1001, 1002), (1002, 1001) })
        {
            var exit = MapConfigData.getConfigData(from).exits.First(exit => exit.targetScene == to);
            if (from == 1001)
                Visitor.Master("place", from, 45, 9);
            visitor.Until(() => Vector3.Distance(role.currentPoint, new Vector3(exit.posX, 0, exit.posZ)) < 1200 && !role.ac.isDoingAction(AnConst.STATE_CHANGE_MAP));
            Assert.That(role.moveTo(new Vector3(exit.posX, 0, exit.posZ), null), Is.Not.EqualTo(Vector3.Zero));
            visitor.Until(() => PlayerData.getInstance().data.scene_id == to);
            // Read as soon as the scene's number has changed; the role itself is compared with it
            // after the new map stands under him.
            var arrival = new Vector3(PlayerData.getInstance().data.px, 0, PlayerData.getInstance().data.pz);
            visitor.Until(() => !role.ac.isDoingAction(AnConst.STATE_CHANGE_MAP) && SmallWorld.Map.getCellByPos(role.currentPoint, 500, -1) != null);
            visitor.Frames(60);
            Assert.That(Vector3.Distance(Flat(role.currentPoint), arrival), Is.LessThan(1));
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void An_order_for_this_map_ends_at_the_exit_that_lies_on_its_way()
    {
        using var visitor = new Visitor();
        var role = visitor.Play("Anna");
        Visitor.Master("place", 1002, -90, 0);
        visitor.Until(() => role.currentPoint.X < -8900 && !role.ac.isDoingAction(AnConst.STATE_CHANGE_MAP));
        var exit = MapConfigData.getConfigData(1002).exits.First(static exit => exit.targetScene == 1001);
        role.moveTo(new Vector3(exit.posX, 0, exit.posZ), null);
        // So close to the exit that the next order still leads him through it, although its goal
        // lies elsewhere on this map.
        visitor.Until(() => Vector3.Distance(Flat(role.currentPoint), new Vector3(exit.posX, 0, exit.posZ)) < 210);
        // Over a jump point.
        role.moveTo(new Vector3(-6400, 300, 4600), null);
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == 1001);
        // The rest of the old order, with its jump, must not be carried over to the new map.
        for (var i = 0; i < 100; i++)
        {
            visitor.Frames(1);
            Assert.That(role.isJumping(), Is.False);
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Another_player_walks_and_jumps_evenly()
    {
        using var visitor = new Visitor(1280, 720) { FrameSeconds = 1 / 60.0 };
        visitor.Play("Anna");
        using var other = new OtherPlayer(visitor, "Bert", career: 2);
        visitor.Until(() => ThingUtil.instance.getThingById(other.Id)?.avatar != null);
        var bert = (UserPlayer)ThingUtil.instance.getThingById(other.Id)!;
        visitor.Frames(30);
        Assert.That(bert.root!.GetAll<UiLabel>().Select(static label => label.Text), Is.EqualTo(new[] { "Bert" }));
        // The weapon comes apart from the body; both have to be there before the drawn places are
        // recorded.
        visitor.Until(() => ContainerUtil.findBoneTransform(bert.avatar!, "RightWeapon")!.Children.Count == 1);

        var seen = DrawnPlaces.Of(bert.root);
        other.Walk(visitor, new Vector3(200, 0, -1440), 3);
        visitor.Frames(30);
        // Frames before the walk reaches this client have steps of 0 and are skipped at the front;
        // those after its end stay in the list.
        var steps = seen.Zip(seen.Skip(1)).Select(static pair => Vector3.Distance(Flat(pair.First), Flat(pair.Second))).SkipWhile(static step => step == 0).ToList();
        var expected = other.Speed / 100f / 60;
        // Leaves out the first step, which may be a partial one, and stops after 170 frames, about
        // 2.8 s, before the standing at the end. A shorter list would make the range throw.
        Assert.That(steps[1..170], Is.All.EqualTo(expected).Within(5).Percent);
        Assert.That(Vector3.Distance(Flat(bert.currentPoint), Flat(other.Place)), Is.LessThan(2));

        // Emptied while he stands, so that the first entry afterwards gives the height of the
        // ground for the leap.
        seen.Clear();
        other.Jump(new Vector3(0, 0, -300));
        // Waits for the start first; the wait for the end alone would be met before he has left
        // the ground.
        visitor.Until(() => bert.isJumping());
        visitor.Until(() => !bert.isJumping());
        var highest = seen.Max(static place => place.Y) - seen[0].Y;
        Assert.That(highest, Is.InRange(0.5f, 3));
        Assert.That(Vector3.Distance(Flat(bert.currentPoint), Flat(other.Place)), Is.LessThan(2));
        Assert.That(seen.Zip(seen.Skip(1)).Max(static pair => Vector3.Distance(pair.First, pair.Second)), Is.LessThan(0.25f), "no leap in the leap");
        Assert.That(visitor.Errors, Is.Empty);
    }
}
