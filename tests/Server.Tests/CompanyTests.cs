/*
 * Plays through mounts, companions, carts, gates, wings and private copies of a map, with
 * simulated players on a TestRealm of their own in each test. Players send wishes and the tests
 * wait for the messages that follow, seen by the player himself or by a bystander. PutOn gives a
 * hero his things through the orders in Proto11499999, so a GameMaster is created on realm.World
 * before it is called. A changed task table is written first, then comes Kill, and only then the
 * GameMaster and the players.
 */
using Proto;

namespace Server.Tests;

/// <summary>What heroes ride, wear and lead, as the server judges it.</summary>
public class CompanyTests
{
    /// <summary>
    /// These are item ids, but they turn up elsewhere too: Fox comes back as beast_sort, and the
    /// number of Cart is what a task asks to be led.
    /// </summary>
    private const int Horse = 6001;
    private const int Drake = 6003;
    private const int Fox = 6101;
    private const int Cart = 6103;
    private const int Wings = 6201;
    private const int Yes = 1;

    /// <summary>
    /// Orders an item, reads from the bag change at which index it landed, and puts on what lies
    /// there. It returns only when the worn list shows the item, so a test may build on it at once.
    /// Items go one after the other, because the index is not known before the bag change arrives.
    /// </summary>
    private static void PutOn(TestRealm realm, TestPlayer player, params int[] items)
    {
        foreach (var item in items)
        {
            player.Send(new Proto11499999 { cmd_name = "item", param1 = item });
            var at = player.Hear<Proto81400101>(change => change.pack_item_list[0].id == item).pack_item_list[0].index;
            player.Send(new Proto11400110 { index = at });
            player.Hear<Proto51400101>(worn => worn.item_list.Exists(thing => thing.id == item));
        }
    }

    [Test]
    public void A_rider_is_faster_until_he_fights()
    {
        using var realm = new TestRealm();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        anna.Send(new Proto11400415 { ride_on = 1 });
        Assert.That(anna.Hear<Proto51400415>().ride_on, Is.Zero, "nobody rides without a mount");
        PutOn(realm, anna, Horse);
        anna.Send(new Proto11400415 { ride_on = 1 });
        // A speed of 100 must become 160, give or take 1 for rounding.
        Assert.That(anna.Hear<Proto80400202>(static change => change.fight_info.type == 6).fight_info.value, Is.EqualTo(anna.Role.speed * 1.6).Within(1));
        // The filter passes over looks without a mount. After the blows below the next look of
        // anna counts, whatever it shows, and it must be without one.
        Assert.That(bert.Hear<Proto80400208>(look => look.role_id == anna.Id && look.mount_id != 0).mount_id, Is.EqualTo(Horse));
        anna.Send(new Proto10400201 { skill_id = 110, skill_step = 1, target_id = 0 });
        anna.Send(new Proto10400201 { skill_id = 111, skill_step = 1, target_id = 0 });
        Assert.That(bert.Hear<Proto80400208>(look => look.role_id == anna.Id).mount_id, Is.Zero);
    }

    [Test]
    public void Only_who_stands_near_is_taken_along_and_only_one()
    {
        using var realm = new TestRealm();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        using var carl = realm.Join("Carl");
        PutOn(realm, anna, Drake);
        anna.Send(new Proto11400415 { ride_on = 1 });
        anna.Hear<Proto51400415>();
        // Both friends are asked before either answers, so carl is turned away for want of a seat
        // and not for want of an invitation.
        foreach (var friend in new[] { bert, carl })
        {
            anna.Send(new Proto11402401 { role_id = friend.Id });
            Assert.That(friend.Hear<Proto80400241>().role_name, Is.EqualTo("Anna"));
        }
        // His answer is awaited before carl sends his own, which settles who gets the seat.
        bert.Send(new Proto11402402 { respone_type = Yes, role_id = anna.Id });
        Assert.That(bert.Hear<Proto51402402>().condition, Is.Zero);
        carl.Send(new Proto11402402 { respone_type = Yes, role_id = anna.Id });
        Assert.That(carl.Hear<Proto51402402>().condition, Is.Not.Zero, "there are two seats");

        // He goes where she goes, and his own steps count for nothing.
        bert.Send(new Proto11499999 { cmd_name = "level", param1 = 2 });
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1002, param2 = 5 });
        Assert.That(bert.Hear<Proto50400110>().scene_id, Is.EqualTo(1002));
        // Harm done to the rider must also bring down the one behind her.
        anna.Send(new Proto11499999 { cmd_name = "harm", param1 = 100_000 });
        bert.Hear<Proto80400243>(off => off.role_id == bert.Id);
    }

    /// <summary>On a slow line he does not see yet what the first press has done.</summary>
    [Test]
    public void Who_presses_twice_takes_off_or_puts_on_one_thing()
    {
        using var realm = new TestRealm();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        PutOn(realm, anna, Horse, Fox);
        var horse = Worn().Find(static thing => thing.id == Horse)!.index;
        // Both presses carry the index read before the first one. The second must not reach the
        // fox, whatever lies at that index by then.
        for (var i = 0; i < 2; i++)
            anna.Send(new Proto11400107 { pack_type = 2, index = horse });
        Assert.That(Worn().Select(static thing => thing.id), Is.EqualTo(new[] { Fox }));

        PutOn(realm, anna, Horse);
        // PutOn would press only once, so the item is ordered by hand and its index kept for two
        // presses.
        anna.Send(new Proto11499999 { cmd_name = "item", param1 = Drake });
        var drake = anna.Hear<Proto81400101>(static change => change.pack_item_list[0].id == Drake).pack_item_list[0].index;
        for (var i = 0; i < 2; i++)
            anna.Send(new Proto11400110 { index = drake });
        // The drake takes the place of the horse, and a second press must not undo that. The order
        // of the list does not matter here.
        Assert.That(Worn().Select(static thing => thing.id), Is.EquivalentTo(new[] { Fox, Drake }));

        // Asks for the worn list afresh. The pause before it gives the presses time to be carried
        // out, and its result is not needed.
        List<ProtoItem> Worn()
        {
            anna.TryHear<Proto50999999>(seconds: 1);
            anna.Send(new Proto11400101 { pack_type = 2 });
            return anna.Hear<Proto51400101>().item_list;
        }
    }

    [Test]
    public void A_fox_fights_for_its_master()
    {
        using var realm = new TestRealm("monsters = { { id = 3002, x = 5, z = 0, r = 0, count = 1, again = 50 } }");
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        PutOn(realm, anna, Fox);
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1001 });
        // The fox shows itself as a being of its own, tied to anna by master_id and to the item by
        // beast_sort.
        var fox = anna.Hear<Proto80400103>();
        Assert.That((fox.master_id, fox.beast_sort), Is.EqualTo((anna.Id, Fox)));
        // Some of its bites are dodged.
        anna.Hear<Proto80400202>(change => change.fight_info.attackor_id == fox.beast_id && change.fight_info.value > 0);
    }

    [Test]
    public void A_cart_is_paid_for_where_it_belongs()
    {
        using var realm = new TestRealm();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        // The cart is put on at 1002 and paid for at 1001, so she must have arrived here before it
        // is hers.
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1002 });
        anna.Hear<Proto50400110>();
        PutOn(realm, anna, Cart);
        anna.Hear<Proto80400103>(static cart => cart.type == 3);
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1001 });
        // PutOn has already heard the bag change for the cart itself, so the next one is the pay.
        Assert.That(anna.Hear<Proto81400101>().pack_item_list[0].amount, Is.EqualTo(300));
        // No being is announced on the new map for three seconds: the cart has not followed her
        // after it was paid for.
        Assert.That(anna.TryHear<Proto80400103>(seconds: 3), Is.Null);
    }

    /// <summary>There is no second cart, and all that follows waits for its task.</summary>
    [Test]
    public void A_cart_that_comes_home_before_its_task_counts()
    {
        using var realm = new TestRealm();
        File.WriteAllText(realm.Table("task"), "return { { name = 'The cart', lead = { id = 6103 }, count = 1 } }");
        realm.Kill();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        // She makes the whole trip without ever sending Proto11400326 to take the task, and its
        // progress must reach 1 all the same.
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1002 });
        PutOn(realm, anna, Cart);
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1001 });
        anna.Hear<Proto81400203>(static task => task.cur_value == 1);
    }

    [Test]
    public void Who_sits_behind_a_friend_reaches_the_map_of_his_task_too()
    {
        using var realm = new TestRealm();
        File.WriteAllText(realm.Table("task"), "return { { name = 'To the wood', reach = { id = 1002 }, count = 1 } }");
        realm.Kill();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        // Bert takes the task before the journey. Only anna is moved by the order, so his progress
        // can come from nothing but the seat behind her.
        bert.Send(new Proto11400326 { task_id = 1 });
        PutOn(realm, anna, Drake);
        anna.Send(new Proto11400415 { ride_on = 1 });
        anna.Send(new Proto11402401 { role_id = bert.Id });
        bert.Hear<Proto80400241>();
        bert.Send(new Proto11402402 { respone_type = Yes, role_id = anna.Id });
        // He must be seated before she leaves.
        bert.Hear<Proto51402402>();
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = 1002 });
        bert.Hear<Proto81400203>(static task => task.cur_value == 1);
    }

    [Test]
    public void A_gate_opens_for_who_has_its_task()
    {
        // The wall at x = 3 lies between the pixels 100 and 400 used below, and reaches from z =
        // -50 to 50, so a path along z = 0 has to cross it.
        using var realm = new TestRealm("walls = { { id = 7, task = 1, from = { x = 3, z = -50 }, to = { x = 3, z = 50 } } }");
        using var anna = realm.Join("Anna");
        anna.Walk((100, 0));
        // Lets the first walk be carried out, so that 100 is the place she is set back to.
        anna.TryHear<Proto50999999>(seconds: 1);
        anna.Walk((400, 0));
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.EqualTo(100));
        anna.Send(new Proto10400113 { action_type = 3, pixel_x = 400 });
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.EqualTo(100), "nor does she jump over it");
        anna.Send(new Proto11400326 { task_id = 1 });
        Assert.That(anna.Hear<Proto81401703>().even_id, Is.EqualTo(7));
        anna.Walk((400, 0));
        // A refusal would name 100, where she stands. Zero therefore says that the walk was not
        // turned back.
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);
    }

    [Test]
    public void Only_wings_carry_far()
    {
        using var realm = new TestRealm("flight = 1");
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna");
        var landing = new Proto10400113 { action_type = 3, pixel_x = 3500 };
        anna.Send(landing);
        // She still stands at the start, so being set back reads as zero here. In this test it is
        // the message itself that tells of a refusal, and with wings on there must be none.
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero);
        PutOn(realm, anna, Wings);
        anna.Send(landing);
        Assert.That(anna.TryHear<Proto50400109>(seconds: 2), Is.Null);
        // The landing follows the order at once, without waiting for her arrival. Wings do not
        // help a landing that was begun before she was moved, even if the map has the same id.
        anna.Send(new Proto11499999 { cmd_name = "place", param1 = realm.World.Lands.First().Id });
        anna.Send(landing);
        Assert.That(anna.Hear<Proto50400109>().error_coord.pixel_x, Is.Zero, "she has come down on the map before this one");
    }

    [Test]
    public void The_first_scene_is_shown_once()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        Assert.That(anna.Role.main_act, Is.EqualTo(1));
        anna.Send(new Proto10400111 { scene_id = 1001 });
        // Gives the server up to six seconds before Kill, since what she has seen must outlast it.
        anna.TryHear<Proto50999999>(seconds: 6);
        realm.Kill();
        // Connect and Enter take up the hero that Join has made.
        using var again = realm.Connect("Anna");
        again.Enter();
        Assert.That(again.Role.main_act, Is.Zero);
    }

    [Test]
    public void A_copy_of_the_map_is_for_one_hero()
    {
        using var realm = new TestRealm("monsters = { { id = 3001, x = 5, z = 0, r = 0, count = 1, again = 50 } }");
        File.WriteAllText(realm.Table("task"), "return { { name = 'Alone', kill = { id = 3001 }, count = 1, mirror = 1001 } }");
        realm.Kill();
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        // Kept to show later that the goblin in the copy is another one than that on the common
        // map.
        var goblin = anna.Hear<Proto80400111>().ai_id;
        anna.Send(new Proto11404101 { task_id = 1 });
        Assert.That(anna.TryHear<Proto80400115>(seconds: 1), Is.Null, "she has not taken the task");
        anna.Send(new Proto11400326 { task_id = 1 });
        anna.Send(new Proto11404101 { task_id = 1 });
        Assert.That(anna.Hear<Proto80400115>().space_id, Is.Not.Zero);
        // To bert she is gone, although both are on the same map.
        Assert.That(bert.Hear<Proto80400104>().mover_id, Is.EqualTo(anna.Id));
        Assert.That(anna.Hear<Proto80400111>().ai_id, Is.Not.EqualTo(goblin));

        // Without a task_id the same message leads her back, and bert sees her appear again.
        anna.Send(new Proto11404101());
        Assert.That(anna.Hear<Proto80400115>().space_id, Is.Zero);
        Assert.That(bert.Hear<Proto80400102>().role_id, Is.EqualTo(anna.Id));
    }
}
