/*
 * Plays whole scenes against a realm of its own for each test: players report walks, jumps and map
 * changes, and the tests check what they and the onlookers are told. The world goes on only inside
 * Hear and TryHear, 50 milliseconds a pass, so seconds are the world's and one player's wait moves
 * everybody. Both drop what does not fit, so messages must be awaited in the order in which they
 * reach a line. Waiting for Proto50999999 serves as a pause that also empties the line. In
 * Proto50400109 an error_coord.pixel_x of zero is taken as consent, another value as where the
 * hero stands.
 */
using System.Numerics;
using Proto;

namespace Server.Tests;

/// <summary>Who is where, and who sees whom.</summary>
public class WalkTests
{
    [Test]
    public void Two_players_see_each_other_walk_and_leave()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert", career: 2);
        Assert.That(anna.Hear<Proto80400102>().name, Is.EqualTo("Bert"));
        Assert.That(bert.Hear<Proto80400102>().name, Is.EqualTo("Anna"));

        anna.Walk((100, 0), (140, 0));
        var walk = bert.Hear<Proto80400105>();
        Assert.That((walk.mover_id, walk.step_list[^1].pixel_x), Is.EqualTo((anna.Id, 140)));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);

        anna.Dispose();
        // 50 seconds are 1000 steps; the Hear that follows allows 60 more, so the departure must
        // fall between 50 and 110 seconds.
        Assert.That(bert.TryHear<Proto80400104>(seconds: 50), Is.Null, "who lost his line keeps his place for a minute");
        Assert.That(bert.Hear<Proto80400104>().mover_id, Is.EqualTo(anna.Id));
    }

    [Test]
    public void Who_comes_with_another_hero_does_not_leave_the_first_one_standing()
    {
        using var realm = new TestRealm();
        using var bert = realm.Join("Bert");
        using var first = realm.Join("Anna");
        first.Dispose();
        using var second = realm.Connect("Anna");
        second.Send(new Proto10600102 { name = "Ada", career = 2, sex = 2 });
        second.Hear<Proto50600102>();
        // Enter takes the last hero of the list. The first one alone would satisfy its wait for a
        // list that is not empty, so the new hero is confirmed before.
        second.Enter();
        // Five seconds are far less than the minute a lost line is granted, so it is the second
        // entry that removes Anna. Ada must appear after that, since this wait would drop an
        // earlier message.
        Assert.That(bert.TryHear<Proto80400104>(seconds: 5)?.mover_id, Is.EqualTo(first.Id));
        Assert.That(bert.Hear<Proto80400102>(static user => user.name == "Ada").career, Is.EqualTo(2));
    }

    [Test]
    public void Walks_that_nobody_can_have_done_are_refused()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // Heroes arrive at x = 0, where a refusal would read like consent; from 300 on it shows.
        anna.Walk((300, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);
        anna.TryHear<Proto50999999>(seconds: 1);
        anna.Walk((3000, 0));
        Assert.That(anna.Hear<Proto50400109>(static reply => reply.error_coord.pixel_x > 0).error_coord.pixel_x, Is.InRange(1, 300), "much too far");
        anna.Walk((0, TestRealm.Side));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.InRange(1, 300), "off the ground");
    }

    [Test]
    public void Reports_may_run_ahead_of_the_walk()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // Each one begins where she is and tells more than she walks until the next.
        for (var x = 0; x < 2400; x += 480)
        {
            // The targets are 700, 1180, 1660, 2140 and 2620: each lies 700 ahead of its start,
            // but only 480 beyond the one before.
            anna.Walk((x + 700, 0));
            Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero, $"at {x}");
            anna.TryHear<Proto50999999>(seconds: 1);
        }
    }

    [Test]
    public void A_line_that_held_reports_back_throws_nobody_back()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        anna.Walk((140, 0));
        anna.TryHear<Proto50999999>(seconds: 4);
        // All that she has walked meanwhile comes at once.
        for (var x = 280; x <= 2000; x += 140)
            anna.Walk((x, 0));
        // The thirteen reports end at 1960, which is 1820 in four seconds and so less than 480 a
        // second. The filter drops the consents, so that none is left for the checks below.
        Assert.That(anna.TryHear<Proto50400109>(static reply => reply.error_coord.pixel_x != 0, seconds: 2), Is.Null);
        anna.Walk((3999, 3999));
        Assert.That(anna.Hear<Proto50400109>(static reply => reply.error_coord.pixel_x != 0).error_coord.pixel_x, Is.InRange(1900, 2000), "soon she is where her player sees her");
        anna.Walk((2140, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero, "a refused walk costs nothing");
        anna.TryHear<Proto50999999>(seconds: 4);
        anna.Walk((3400, 0));
        Jump(anna, 3800);
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);
        // The walk's consent was heard just before, so another reply could only be the jump's
        // refusal.
        Assert.That(anna.TryHear<Proto50400109>(seconds: 1), Is.Null, "she jumps from where her player sees her");
    }

    [Test]
    public void Jumps_take_their_time()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        for (var x = 400; x <= 3600; x += 400)
            Jump(anna, x);
        // The first reply is the first refusal, as granted jumps bring none: two to five of the
        // nine may pass.
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.InRange(800, 2000), "nine at once are too many");
        for (var x = 2000; x <= 3600; x += 400)
        {
            anna.TryHear<Proto50999999>(seconds: 1);
            Jump(anna, x);
        }
        Assert.That(anna.TryHear<Proto50400109>(seconds: 1), Is.Null);
    }

    [Test]
    public void Who_comes_down_beside_the_ground_hears_where_he_stands()
    {
        const int Edge = TestRealm.Side / 2;
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        var hero = realm.World.Lands.First().Heroes.First();
        // She is set down 500 before the edge, so the jump to 4010 ends 10 beyond the ground and
        // must leave her between 3900 and 4000.
        realm.World.Post(() => realm.World.Travels.Take(hero, hero.Land, new Vector3(Edge - 500, 0, 0), 0));
        anna.TryHear<Proto50999999>(seconds: 1);
        Jump(anna, Edge + 10);
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.InRange(Edge - 100, Edge));
    }

    /// <summary>
    /// Only a refused jump is answered with Proto50400109, so tests take silence for success.
    /// </summary>
    private static void Jump(TestPlayer player, int x) => player.Send(new Proto10400113 { action_type = 3, pixel_x = x });

    [Test]
    public void The_stunned_stay_where_they_are()
    {
        const int Stunned = 404;
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        var hero = realm.World.Lands.First().Heroes.First();
        realm.World.Post(() => hero.Add(Stunned, 3000, hero));
        anna.Hear<Proto80400207>();
        anna.Walk((100, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero, "she has not heard of it yet");
        anna.TryHear<Proto50999999>(seconds: 1);
        anna.Walk((200, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.EqualTo(100));
        Jump(anna, 300);
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.EqualTo(100));
        // With the second waited above this makes four, which outlasts the 3000 given to the stun.
        anna.TryHear<Proto50999999>(seconds: 3);
        anna.Walk((200, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);

        anna.TryHear<Proto50999999>(seconds: 1);
        anna.Walk((340, 0));
        anna.Hear<Proto50400109>();
        // Posted as soon as the walk is answered, so that the stun meets her on the way from 200
        // to 340.
        realm.World.Post(() => hero.Add(Stunned, 3000, hero));
        anna.TryHear<Proto50999999>(seconds: 1);
        Assert.That(hero.Place.X, Is.EqualTo(340), "her player has seen her arrive, and says nothing more");
    }

    [Test]
    public void An_exit_leads_to_the_other_map()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        // Asked for 3000 away from the exit, this must not move her. The loop drops any answer to
        // it, so the arrival heard later belongs to the second request.
        anna.Send(new Proto10400110 { scene_id = 1002 });
        // The exit lies at 30 in the map's source, 3000 here, with a radius of 100; the last walk
        // ends at 2940, within it.
        for (var x = 140; x <= 3000; x += 140)
        {
            anna.Walk((x, 0));
            Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);
            anna.TryHear<Proto50999999>(seconds: 1);
        }
        anna.Send(new Proto10400110 { scene_id = 1002 });
        var arrival = anna.Hear<Proto50400110>();
        Assert.That((arrival.scene_id, arrival.pixel_x), Is.EqualTo((1002, -3000)));
        Assert.That(bert.Hear<Proto80400104>().mover_id, Is.EqualTo(anna.Id));
    }

    [Test]
    public void Monsters_move_by_themselves()
    {
        using var realm = new TestRealm("monsters = { { id = 3001, x = 10, z = 10, r = 8, count = 3, again = 20 } }");
        using var anna = realm.Join("Anna");
        var seen = anna.Hear<Proto80400111>();
        Assert.That(seen.ai_sort, Is.EqualTo(3001));
        // Three monsters share the sort 3001, so the walk is matched by the id of the one seen.
        anna.Hear<Proto80400105>(walk => walk.mover_id == seen.ai_id);
    }
}
