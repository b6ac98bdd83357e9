/*
 * Plays out attacks, rushes, deaths, gathering and the gaining of levels, and checks that the
 * server decides on reach, timing and damage by itself. Attack and Rush send a wish and hand back
 * the answer, and the tests compare that with what they know of place, life and rest. Where a test
 * needs to give experience or look at monsters, it does so through World.Post and not from its own
 * thread. Many pauses are a TryHear whose result is dropped; they matter, because skills rest and
 * walks take time.
 */
using Proto;

namespace Server.Tests;

/// <summary>Fights, as the server judges them: it believes no claim of a client.</summary>
public class FightTests
{
    private const int Sword = 110;
    private const int Rift = 113;
    private const int Judgement = 114;

    /// <summary>
    /// It stands at x = 8, out of reach of a sword at the start but within reach from 650, and
    /// comes again after its death.
    /// </summary>
    private const string Goblins = "monsters = { { id = 3001, x = 8, z = 0, r = 0, count = 1, again = 5 } }";

    [Test]
    public void A_goblin_falls_leaves_something_and_comes_again()
    {
        using var realm = new TestRealm(Goblins);
        using var anna = realm.Join("Anna");
        var goblin = anna.Hear<Proto80400111>();
        Assert.That(Attack(anna, goblin.ai_id, Sword), Is.Null, "it stands too far away");
        anna.Walk((650, 0));
        anna.TryHear<Proto50999999>(seconds: 2);
        Assert.That(Attack(anna, goblin.ai_id, Judgement), Is.Null, "she is not angry enough, and has not learnt it");

        // From here the test keeps its own count of the goblin's life and holds the server to it
        // blow by blow.
        var life = goblin.ai_blood;
        var step = 0;
        while (life > 0)
        {
            // The steps run 1, 2, 3 and then 1 again: from 0 comes 1, from 2 comes 3, and from 3
            // comes 1.
            var attack = Attack(anna, goblin.ai_id, Sword, step = (step % 3) + 1);
            Assert.That(attack?.target_list, Is.EqualTo(new[] { goblin.ai_id }));
            var blow = anna.Hear<Proto80400202>(change => change.fighter_id == goblin.ai_id && change.fight_info.skill_id == Sword);
            // What is left never falls below zero: with 30 left, a blow of 50 must report 0. A
            // blow of 0 leaves the life as it was, and the loop goes on.
            Assert.That(blow.fight_info.tips1, Is.EqualTo(Math.Max(0, life - (long)blow.fight_info.value)));
            life = blow.fight_info.tips1;
            // Without this pause the next wish would come too early and Attack would return null.
            anna.TryHear<Proto50999999>(seconds: 1);
        }
        anna.Hear<Proto80400104>(gone => gone.mover_id == goblin.ai_id);
        // It comes again as a new being with a new id.
        Assert.That(anna.Hear<Proto80400111>().ai_id, Is.Not.EqualTo(goblin.ai_id));
    }

    [Test]
    public void Blows_come_no_faster_than_they_can()
    {
        using var realm = new TestRealm(Goblins);
        using var anna = realm.Join("Anna");
        var goblin = anna.Hear<Proto80400111>();
        anna.Walk((650, 0));
        anna.TryHear<Proto50999999>(seconds: 2);
        // Of twenty wishes sent at once one becomes a blow. The silence afterwards shows that the
        // others are dropped and not saved up.
        for (var i = 0; i < 20; i++)
            anna.Send(Wish(goblin.ai_id, Sword, 1));
        anna.Hear<Proto80400201>(attack => attack.fighter_id == anna.Id);
        Assert.That(anna.TryHear<Proto80400201>(attack => attack.fighter_id == anna.Id, seconds: 3), Is.Null);
    }

    /// <summary>
    /// Runs once for either value of relive, as both ways of standing up must lead to a quiet
    /// place.
    /// </summary>
    [Test]
    public void Nobody_arrives_or_stands_up_among_those_who_bite([Values(1, 2)] int where)
    {
        using var realm = new TestRealm("monsters = { { id = 3004, x = 3, z = 0, r = 0 } }");
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        Assert.That(anna.TryHear<Proto80400220>(seconds: 10), Is.Null);
        // The second number sends her to a spot where the monsters find her, unlike the one where
        // she arrived.
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1001, param2 = 1 });
        anna.Hear<Proto80400220>();
        // Waits until a change to her own life leaves nothing of it.
        anna.Hear<Proto80400202>(change => change.fighter_id == anna.Id && change.fight_info is { type: 1, tips1: 0 });
        anna.Walk((200, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Not.Zero, "the dead don't walk");
        anna.TryHear<Proto50999999>(seconds: 10);
        anna.Send(new Proto10400203 { relive = where });
        Assert.That(anna.Hear<Proto50400203>().cur_blood, Is.Positive);
        Assert.That(anna.TryHear<Proto80400220>(seconds: 10), Is.Null);
    }

    [Test]
    public void A_rush_costs_the_rest_of_its_skill_and_its_blow_is_free()
    {
        using var realm = new TestRealm(Goblins + ", walls = { { id = 7, task = 1, from = { x = -1, z = -9 }, to = { x = -1, z = 9 } } }");
        using var anna = realm.Join("Anna");
        // Levels bring skills, so she gets experience before she rushes.
        realm.World.Post(() => realm.World.Lands.First().Heroes.First().Gain(500));
        var goblin = anna.Hear<Proto80400111>();
        // The wall at x = -1 lies between her and -300. The refusal costs nothing, for the rush
        // right after it succeeds.
        Assert.That(Rush(anna, -300).need_correct, Is.EqualTo(1), "a gate is closed");
        Assert.That(Rush(anna, 500).need_correct, Is.Zero);
        Assert.That(Rush(anna, 100).need_correct, Is.EqualTo(1), "one at a time");
        // The rush has already begun the rest of the skill, yet the blow that belongs to it must
        // still go through.
        Assert.That(Attack(anna, goblin.ai_id, Rift), Is.Not.Null);
        anna.TryHear<Proto50999999>(seconds: 2);
        Assert.That(Rush(anna, 100).need_correct, Is.EqualTo(1), "it rests");
        // With the two seconds above this makes about ten, and the skill is ready again.
        anna.TryHear<Proto50999999>(seconds: 8);
        Assert.That(Rush(anna, 100).need_correct, Is.Zero);
    }

    /// <summary>
    /// Sends a rush to x and returns the next answer, in which need_correct is 0 if it was granted
    /// and 1 if not.
    /// </summary>
    private static Proto50400117 Rush(TestPlayer player, int x)
    {
        player.Send(new Proto10400117 { pixel_x = x, skill_id = Rift });
        return player.Hear<Proto50400117>();
    }

    [Test]
    public void A_strike_out_of_a_jump_lands_where_its_player_does_or_is_taken_back()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        var hero = realm.World.Lands.First().Heroes.First();
        realm.World.Post(() => hero.Gain(2000));
        // She claims to jump from 5000 while she stands at 0, so the strike is refused and she is
        // set back to 0.
        anna.Send(FallTo(120, from: 5000));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero, "she has struck on the map before this one");
        // A wall stands behind it.
        anna.Send(FallTo(120));
        anna.Hear<Proto80400201>();
        Assert.That(hero.Place.X, Is.EqualTo(120));
        // Sent straight after the strike that worked, so she stays at 120, where that one took
        // her.
        anna.Send(FallTo(400));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.EqualTo(120), "it rests");

        static Proto10400201 FallTo(int x, int from = 0) =>
            new() { skill_id = 100, skill_step = 1, skill_coord = new ProtoCoord { pixel_x = x }, cur_coord = new ProtoCoord { pixel_x = from } };
    }

    [Test]
    public void A_herd_stands_around_its_foe_and_not_in_one_place()
    {
        using var realm = new TestRealm("monsters = { { id = 3002, x = 6, z = 0, r = 1, count = 4 } }");
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1001 });
        anna.TryHear<Proto50999999>(seconds: 6);
        var done = new TaskCompletionSource<List<System.Numerics.Vector3>>();
        // The places are read on the world's side and handed over through the task, and the test
        // waits on Result. Wolves that still walk are left out, since they may pass close by one
        // another.
        realm.World.Post(() => done.SetResult([.. realm.World.Lands.First().Beings.OfType<Monster>().Where(static wolf => !wolf.IsWalking).Select(static wolf => wolf.Place)]));
        var places = done.Task.Result;
        Assert.That(places, Has.Count.GreaterThan(1));
        // Each place counts itself at distance 0, so a count of 1 means that no other wolf stands
        // within 80.
        foreach (var place in places)
            Assert.That(places.Count(other => Ground.Distance(place, other) < 80), Is.EqualTo(1));
    }

    [Test]
    public void Experience_brings_levels_and_levels_bring_skills()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // This also takes the first such message out of the way, so the next one tells of the
        // gain.
        Assert.That(anna.Hear<Proto80400206>().attack, Is.GreaterThan(0), "known from the start");
        realm.World.Post(() => realm.World.Lands.First().Heroes.First().Gain(70));
        Assert.That(anna.Hear<Proto80400206>().level, Is.EqualTo(2));
        Assert.That(anna.Hear<Proto80400109>().skill.skill_id, Is.EqualTo(112));
        // Of the 70 points 60 went into the level, and 10 remain.
        Assert.That(anna.Hear<Proto80400117>().exp, Is.EqualTo(10));
    }

    [Test]
    public void After_a_broken_line_a_skill_still_rests()
    {
        const int Blades = 111;
        using var realm = new TestRealm();
        // The block ends her connection before she connects again.
        using (var anna = realm.Join("Anna"))
            Assert.That(Attack(anna, 0, Blades), Is.Not.Null);
        using var again = realm.Connect("Anna");
        again.Enter();
        Assert.That(again.Hear<Proto80400109>(static notice => notice.skill.skill_id == Blades).skill.use_sec, Is.GreaterThan(again.Role.cur_tick));
    }

    /// <summary>
    /// Returns the player's own blow, or null if none is announced within a second, which the tests
    /// read as a refusal. The filter keeps out blows of others.
    /// </summary>
    private static Proto80400201? Attack(TestPlayer player, long target, int skill, int step = 1)
    {
        player.Send(Wish(target, skill, step));
        return player.TryHear<Proto80400201>(attack => attack.fighter_id == player.Id, seconds: 1);
    }

    private static Proto10400201 Wish(long target, int skill, int step) => new() { target_id = target, skill_id = skill, skill_step = step };

    [Test]
    public void Gathering_takes_its_time_also_when_both_wishes_come_at_once()
    {
        using var realm = new TestRealm("gather = { { id = 3101, x = 1, z = 1, again = 20 } }");
        using var anna = realm.Join("Anna");
        var plant = anna.Hear<Proto80400111>().ai_id;
        // The second wish must not finish what the first has begun: nothing may come in the first
        // second, and the plant only later.
        anna.Send(new Proto10400010 { id = plant });
        anna.Send(new Proto10400010 { id = plant });
        Assert.That(anna.TryHear<Proto50400010>(seconds: 1), Is.Null);
        anna.Hear<Proto50400010>();
    }
}
