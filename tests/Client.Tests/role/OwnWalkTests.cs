/*
 * Drives the own role over small maps and checks where it goes, what it reports and in which order
 * it tells of arrivals and jumps. A test builds a WayStage from a ground and a start, gives orders
 * by moveTo, stick or message, lets steps run, and then reads the role's place and the stage's
 * Reports and Told. The stage has to exist before SmallWorld.Map is asked for ways or cells, as
 * its constructor opens the map. Random grounds get fixed seeds, and failure texts name the order
 * or push that broke the rule.
 */
using System.Numerics;
using Engine;
using Paths.Tests;

namespace Client.Tests;

/// <summary>The own role finds its way, and the server hears of it in time.</summary>
[Fresh]
public class OwnWalkTests
{
    /// <summary>
    /// 500 units a second times 0.02 s: 10 map units, the yardstick for the limits below.
    /// </summary>
    private const float StepLength = WayStage.Speed * WayStage.StepSeconds;

    [Test]
    public void Reports_join_up_and_the_last_one_ends_at_the_goal()
    {
        // The start is drawn before the stage, which needs it, and the goals after it, because
        // findPath asks the map that the stage has opened.
        var ground = new RandomGround(3, 60);
        var start = ground.Point();
        using var stage = new WayStage(ground.File, start);
        // With last at -1000 the first report passes the check of the interval: even at step 0 it
        // counts as 20 s after the one before.
        var (role, step, last) = (stage.Role, 0, -1000);
        var way = new List<Vector3>();
        // Draws goals until a way has at least six points, so that the walk has corners. No way
        // counts as an empty one and is drawn again.
        for (var goal = ground.Point(); way.Count < 6; goal = ground.Point())
            way = SmallWorld.Map.findPath(start, goal) ?? [];

        Assert.That(role.moveTo(way[^1], null), Is.Not.EqualTo(Vector3.Zero));
        // Runs until the stage hears MOVE_END. The step is counted in the loop's head, so steps
        // without a report, which leave by continue, count too.
        for (var from = role.currentPoint; stage.Told.Count == 0; step++)
        {
            var before = stage.Reports.Count;
            stage.Steps(1);
            Assert.That(WayStage.Distance(role.currentPoint, from), Is.LessThan(StepLength * 1.01f));
            from = role.currentPoint;
            if (stage.Reports.Count == before)
                continue;
            // Reports are due every 0.3 s, which is 15 steps; 14 steps make 0.28 s and fail. The
            // report of the step that also tells the arrival is exempt, since the end of a way may
            // come sooner.
            if (stage.Told.Count == 0)
                Assert.That((step - last) * WayStage.StepSeconds, Is.GreaterThan(0.29f), "no report before its time");
            last = step;
            // The role may be ahead of the report's first point by what it walks in one interval:
            // 500 * 0.3 + 1 = 151 units.
            Assert.That(WayStage.Distance(stage.Reports[^1][0], role.currentPoint), Is.LessThan((WayStage.Speed * 0.3f) + 1), "begins where the role is");
        }
        // Another 0.6 s, so that a second "end" or a late report would show in the checks that
        // follow.
        stage.Steps(30);
        Assert.That(stage.Told, Is.EqualTo(new[] { "end" }));
        Assert.That(WayStage.Distance(stage.Reports[^1][^1], way[^1]), Is.LessThan(1));
        Assert.That(WayStage.Distance(role.currentPoint, way[^1]), Is.LessThan(1));
        Assert.That(stage.Errors, Is.Empty);
    }

    /// <summary>The server lets a role walk on to the last point that it was told: who turns before it would be somewhere else for all others.</summary>
    [Test]
    public void Whatever_the_player_changes_the_role_passes_the_reported_points([Range(1, 4)] int seed)
    {
        var ground = new RandomGround(seed, 60);
        using var stage = new WayStage(ground.File, ground.Point());
        var (role, random) = (stage.Role, ground.Random);
        for (var orders = 0; orders < 60; orders++)
        {
            var errand = new Errand();
            // Zero means that the order was refused, so another point is tried with the same
            // errand.
            while (role.moveTo(ground.Point(), errand) == Vector3.Zero)
            {
            }
            // Counted after the order, so that the wait is for a report that comes while steps
            // run.
            var count = stage.Reports.Count;
            stage.Until(() => stage.Reports.Count > count);
            // 1 to 13 steps are at most 0.26 s, less than the 0.3 s between reports: the change
            // falls within the report just sent.
            stage.Steps(random.Next(1, 14));
            if (!role.ac.isDoingAction(AnConst.STATE_MOVE))
                continue;
            // Somewhere within a report: stop, or go back.
            var reported = stage.Reports[^1];
            count = stage.Reports.Count;
            var next = reported[^1];
            // Measured before the order changes, because afterwards the role is already on its
            // way.
            var left = LengthTo(role.currentPoint, reported);
            // One time in three he is stopped. Otherwise he is sent 1000 units straight away from
            // the last reported point; if that order is refused or leaves him standing, there is
            // nothing to check.
            if (random.Next(3) == 0)
                MsgUtil.callFunc("PLAYER_STOP_WALK");
            else if (role.moveTo(role.currentPoint - (Vector3.Normalize((next - role.currentPoint) with { Y = 0 }) * 1000), null) == Vector3.Zero || !role.ac.isDoingAction(AnConst.STATE_MOVE))
                continue;
            var (walked, nearest) = (0f, WayStage.Distance(role.currentPoint, next));
            // Whoever passes a point in steps of 10 units ends one step at most 5 units from it,
            // hence 5.1. A new report ends the watch too, since the old points no longer bind
            // then.
            for (var steps = 0; steps < 20 && nearest > 5.1f && stage.Reports.Count == count; steps++)
            {
                var from = role.currentPoint;
                stage.Steps(1);
                walked += WayStage.Distance(role.currentPoint, from);
                nearest = MathF.Min(nearest, WayStage.Distance(role.currentPoint, next));
            }
            Assert.That(nearest, Is.LessThan(StepLength), $"order {orders}: passes {next}");
            // Two steps of tolerance: with 120 units left he may walk less than 140. A detour or a
            // turn back before the point would exceed that.
            Assert.That(walked, Is.LessThan(left + (2 * StepLength)), $"order {orders}: goes straight there");
            stage.Steps(2);
            // The stop or the new order has replaced the errand, so reaching the reported point
            // must not set it off.
            Assert.That(errand.IsDone, Is.False, $"order {orders}: does on its way what it wanted to do at the end");
        }
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void However_fast_orders_follow_each_other_he_cuts_no_corner([Values(13, 24)] int seed)
    {
        var ground = new RandomGround(seed, 60);
        using var stage = new WayStage(ground.File, ground.Point());
        for (var orders = 0; orders < 1500; orders++)
        {
            // Half of the orders go to a place at most 300 units away on either axis, the others
            // anywhere. Refused orders are not sorted out: the role has to stay on the ground
            // after those as well.
            var near = stage.Role.currentPoint + new Vector3(ground.Random.Next(-300, 300), 0, ground.Random.Next(-300, 300));
            stage.Role.moveTo(ground.Random.Next(2) == 0 ? near : ground.Point(), null);
            // 1 to 7 steps, at most 0.14 s, so that several orders can fall between two reports.
            for (var steps = ground.Random.Next(1, 8); steps > 0; steps--)
            {
                stage.Steps(1);
                Assert.That(SmallWorld.Map.getRoundCellByPos(stage.Role.currentPoint, 500, -1), Is.Not.Null, $"order {orders}: on the ground at {stage.Role.currentPoint}");
            }
        }
    }

    private sealed class Errand : ArriveActionVo
    {
        public bool IsDone { get; private set; }

        /// <summary>
        /// Runs when the role carries out what it was to do on arrival; the flag tells the test
        /// that this happened.
        /// </summary>
        public override void exce(RolePlayer? actor) => IsDone = true;
    }

    // What lies ahead of the reported way.
    private static float LengthTo(Vector3 place, List<Vector3> reported)
    {
        // Remains as it is if no reported point can be reached in a straight line, and then the
        // limit on the walked length can't fail.
        var shortest = float.MaxValue;
        for (var first = 0; first < reported.Count; first++)
        {
            // Tries every point that he can walk to directly and adds the pieces behind it. With
            // points at 0, 100 and 200 on a line and him at 70, entering at the first gives 70 +
            // 200 = 270, at the second 30 + 100 = 130, at the third 130: the result is 130.
            if (!SmallWorld.Map.CanWalkThePath(place, reported[first]))
                continue;
            var length = WayStage.Distance(place, reported[first]);
            for (var i = first + 1; i < reported.Count; i++)
                length += WayStage.Distance(reported[i - 1], reported[i]);
            shortest = MathF.Min(shortest, length);
        }
        return shortest;
    }

    private sealed class Note(WayStage stage) : ArriveActionVo
    {
        /// <summary>
        /// Goes into the same list as the stage's own entries, so that one comparison proves the
        /// order of jumps and arrival.
        /// </summary>
        public override void exce(RolePlayer? actor) => stage.Told.Add("done");
    }

    /// <summary>Three squares of 10 m beside each other, and a way of many short pieces over the first one.</summary>
    [TestCase("tempWall = { { id = 7, maxH = 300, leftY = 300, rightX = 1000, rightY = 300 } }", 500, 300)]
    [TestCase("jump_point = { { r = 60, posX = 500, posZ = 500, targetX = 2100, targetZ = 500 } }", 2100, 500)]
    public void What_ends_a_walk_ends_it_in_the_middle_of_a_step(string map, int x, int z)
    {
        using var stage = new WayStage(SmallWorld.Ways(3), new Vector3(500, 0, 100), map);
        // walking takes nothing but points, so what is to be done at the end is set on the role
        // beforehand.
        stage.Role.actionVo = new Note(stage);
        // 800 points one unit apart, from z 100 to 899. A step of 10 units swallows ten of them,
        // so the wall at 300 and the jump point at 500 are met inside a step and not at its end.
        stage.Role.walking([.. Enumerable.Range(100, 800).Select(static at => new Vector3(500, 0, at))]);
        // 3 s are enough for 1500 units, nearly twice the way: a walk that was not cut short would
        // have ended and noted "done".
        stage.Steps(150);
        Assert.That(stage.Told, Does.Not.Contain("done"));
        Assert.That(stage.Role.ac.isDoingAction(AnConst.STATE_MOVE), Is.False);
        Assert.That(WayStage.Distance(stage.Role.currentPoint, new Vector3(x, 0, z)), Is.LessThan(30));
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void A_way_over_two_jump_points_lands_in_order_and_ends_with_what_was_to_be_done()
    {
        using var stage = new WayStage(SmallWorld.Ways(3), new Vector3(100, 0, 500), """
            jump_point = {
                { r = 60, posX = 900, posZ = 500, targetX = 2100, targetZ = 500, mid_points = { { 1300, 200, 500 }, { 1700, 250, 500 } } },
                { r = 60, posX = 2900, posZ = 500, targetX = 4100, targetZ = 500 },
            }
            """);
        // Notes where he is at the end of each leap, next to the "jump" entries that the stage
        // makes from what is told to the server.
        MsgUtil.addEventListener("JUMP_COMPLETE", _ => stage.Told.Add($"at {stage.Role.currentPoint.X}"));
        Assert.That(stage.Role.moveTo(new Vector3(4500, 0, 500), new Note(stage)), Is.Not.EqualTo(Vector3.Zero));
        stage.Until(() => stage.Told.Contains("done"));
        // The first jump lands at its two middle points before its target, and the server hears of
        // the target before he is there. Comparing the whole list also rules out an "end" between
        // the jumps.
        Assert.That(stage.Told, Is.EqualTo(new[] { "at 1300", "at 1700", "jump 2100", "at 2100", "jump 4100", "at 4100", "done" }));
        Assert.That(WayStage.Distance(stage.Role.currentPoint, new Vector3(4500, 0, 500)), Is.LessThan(1));
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void Who_gets_a_cart_in_the_midst_of_a_leap_still_comes_down()
    {
        using var stage = new WayStage(SmallWorld.Ways(3), new Vector3(800, 0, 500), "jump_point = { { r = 60, posX = 900, posZ = 500, targetX = 2100, targetZ = 500, mid_points = { { 1300, 200, 500 } } } }");
        stage.Role.moveTo(new Vector3(2500, 0, 500), null);
        stage.Until(stage.Role.isJumping);
        // Set while he is in the air, for the leap has to go on to its target although his state
        // has changed.
        PlayerData.getInstance().data.escort_id = 7;
        stage.Until(() => !stage.Role.isJumping());
        Assert.That(WayStage.Distance(stage.Role.currentPoint, new Vector3(2100, 0, 500)), Is.LessThan(30));
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void Whatever_ends_the_stick_early_he_stands_and_the_server_knows_where()
    {
        using var stage = new WayStage(SmallWorld.Ways(3), new Vector3(200, 0, 500));
        var role = stage.Role;
        role.moveTo(new Vector3(900, 0, 500), null);
        stage.Steps(20);
        // A single step of the stick in the midst of a walk, ended before another step can run.
        stage.Push(Vector2.UnitY);
        MsgUtil.callFunc("JOYSTICK_STOP_MOVE");
        Assert.That((role.curAction, role.getMoveingLength()), Is.EqualTo((AnConst.STAND, 0f)), "a flick leaves nobody running on the spot");

        stage.Push(Vector2.UnitY);
        // The leap starts while the stick still holds him, so that the stop below meets both.
        role.jumpTo(role.currentPoint + new Vector3(300, 0, 0), 400, 1100, -1, false, false, true, AnConst.STAND);
        stage.Steps(10);
        // Emptied in the air, just before the stop: whatever stands in the list afterwards came
        // from the stop or the landing.
        stage.Reports.Clear();
        role.stopMove(true);
        stage.Until(() => !role.isJumping());
        Assert.That(stage.Reports, Is.Empty, "nobody stops in the air, and the server knows where he lands");
        Assert.That(stage.Errors, Is.Empty);
    }

    [Test]
    public void The_stick_slides_along_walls([Range(1, 6)] int seed)
    {
        var ground = new RandomGround(seed, 60);
        using var stage = new WayStage(ground.File, ground.Point());
        var (role, random) = (stage.Role, ground.Random);
        var stuck = new List<string>();
        for (var pushes = 0; pushes < 40; pushes++)
        {
            var angle = random.NextSingle() * MathF.Tau;
            // Lengths from 0.1 to 1.1, so weak pushes and some beyond full are among them.
            var stick = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (0.1f + random.NextSingle());
            for (var steps = 0; steps < 60; steps++)
            {
                var from = role.currentPoint;
                stage.Push(stick);
                var place = role.currentPoint;
                // One coordinate that is not a number or is infinite spoils the sum, so a single
                // check covers all three.
                Assert.That(float.IsFinite(place.X + place.Y + place.Z) && SmallWorld.Map.getRoundCellByPos(place, 500, -1) != null, $"push {pushes}: on the ground at {place}");
                Assert.That(WayStage.Distance(place, from), Is.LessThan(StepLength * 1.5f));
                // Standing still is a fault only where the ground leaves more than 0.3 of the push
                // open: a wall at 70 degrees to it counts (0.34), one at 75 does not (0.26). Cases
                // are gathered so that one run shows them all.
                if (WayStage.Distance(place, from) < 0.05f && Opening(from, stick) > 0.3f)
                    stuck.Add($"push {pushes} at {from} to {stick}: {Opening(from, stick)}");
            }
            // The direction follows the stick and not the slide, even when a wall leads him
            // elsewhere.
            Assert.That(Smooth.AngleBetween(role.direction, angle * 180 / MathF.PI), Is.Zero.Within(2), $"push {pushes}: looks where it is pushed");
        }
        Assert.That(stuck, Is.Empty);
        Assert.That(stage.Errors, Is.Empty);
    }

    /// <summary>How much of a push leads along the ground: 1 for all of it, 0 where every way is closed or leads back.</summary>
    private static float Opening(Vector3 place, Vector2 stick)
    {
        // Tries directions up to 85 degrees to either side and keeps the largest cosine. If the
        // nearest open one lies 60 degrees off, the result is 0.5; if none is open, it stays 0.
        var best = 0f;
        for (var turn = -85; turn <= 85; turn += 5)
        {
            var way = Vector2.Transform(Vector2.Normalize(stick), Matrix3x2.CreateRotation(turn * MathF.PI / 180));
            // Along the wall, a little away from it.
            if (SmallWorld.Map.getCellByPos(place + (new Vector3(way.X, 0, way.Y) * StepLength * 2), 500, -1) != null)
                best = MathF.Max(best, MathF.Cos(turn * MathF.PI / 180));
        }
        return best;
    }
}
