/*
 * Covers what tasks take and give and how a bag fills, and beyond that the item tables, the
 * world's clock and a server short of file handles. The first two tests play on a TestRealm. The
 * others do without it: one only reads the tables, one runs a World directly, and one starts the
 * server as a process of its own and talks to it over its port. Those two make a temporary folder
 * and delete it only after the world or the process has ended.
 */
using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Proto;

namespace Server.Tests;

/// <summary>What tasks ask for and give.</summary>
public class RealmTests
{
    private const int Coins = 1;
    private const int Sword = 101011001;
    private const int Staff = 102011001;

    [Test]
    public void Who_brings_something_hands_it_over_for_what_his_career_can_use()
    {
        using var realm = new TestRealm();
        File.WriteAllText(realm.Table("task"), $"return {{ {{ get = {{ id = {Coins} }}, count = 100, gifts = {{ {{ item = {Sword} }}, {{ item = {Staff} }} }} }} }}");
        realm.Kill();
        _ = new GameMaster(realm.World);
        using var anna = realm.Join("Anna", career: 2);
        anna.Send(new Proto11499999 { cmd_name = "item", param1 = Coins, param2 = 60 });
        anna.Send(new Proto11400326 { task_id = 1 });
        Assert.That(anna.Hear<Proto81400203>().cur_value, Is.EqualTo(60), "what he has already counts");
        // She has only 60 of 100, so this must take nothing. With 70 more she holds 130, the
        // progress stops at 100, and after the second try 30 are left in the bag.
        anna.Send(new Proto11400328 { task_id = 1 });
        anna.Send(new Proto11499999 { cmd_name = "item", param1 = Coins, param2 = 70 });
        Assert.That(anna.Hear<Proto81400203>().cur_value, Is.EqualTo(100));
        anna.Send(new Proto11400328 { task_id = 1 });
        Assert.That(anna.Hear<Proto81400102>().del_item_list[0].del_amount, Is.EqualTo(100));
        // For career 2 only the staff is of use, so the sword must not appear here or in the bag
        // below.
        Assert.That(anna.Hear<Proto51400101>().item_list.ConvertAll(static thing => thing.id), Is.EqualTo(new[] { Staff }), "put on");
        anna.Send(new Proto11400101 { pack_type = 1 });
        Assert.That(anna.Hear<Proto51400101>().item_list.ConvertAll(static thing => (thing.id, thing.amount)), Is.EqualTo(new[] { (Coins, 30) }));
    }

    [Test]
    public void A_full_bag_leaves_what_lies_there_and_takes_what_is_given()
    {
        const int Places = 60;
        const int Heart = 101011003;
        const int SomeThing = 10_000;
        using var realm = new TestRealm("gather = { { id = 3101, x = 1, z = 1, again = 20 } }");
        using var anna = realm.Join("Anna");
        var hero = realm.World.Lands.First().Heroes.First();
        realm.World.Post(() =>
        {
            // Sixty different ids, so that nothing can be stacked and each takes a place of its
            // own.
            for (var i = 0; i < Places; i++)
                hero.Bag.Add(SomeThing + i, 1);
            // Left in the same step that fills the bag, so she can't pick it up while there is
            // still room.
            realm.World.Drops.Leave(hero.Land.Beings.OfType<Monster>().First(), hero);
        });
        var leaf = anna.Hear<Proto80400112>();
        anna.Send(new Proto10400002 { drop_id = leaf.drop_id });
        anna.Hear<Proto50400002>();
        Assert.That(anna.Error, Is.Not.Zero);
        Assert.That(hero.Bag.HasRoomFor(Coins), "money is no burden");

        // A gift goes in even when all 60 places are taken, which makes 61 things.
        realm.World.Post(() => hero.Bag.Add(Heart, 1));
        Assert.That(anna.Hear<Proto81400101>().pack_item_list[0].id, Is.EqualTo(Heart), "a gift is hers");
        // Two things have to go: 61 less one is 60 and still full, less two is 59 and leaves one
        // place for the leaf.
        realm.World.Post(() =>
        {
            hero.Bag.TryTake(SomeThing, 1);
            hero.Bag.TryTake(SomeThing + 1, 1);
        });
        anna.Hear<Proto81400102>();
        anna.Send(new Proto10400002 { drop_id = leaf.drop_id });
        Assert.That(anna.Hear<Proto81400101>().pack_item_list[0].id, Is.EqualTo(leaf.item_id), "it has waited");
    }

    [Test]
    public void Everything_can_be_had_by_playing()
    {
        var files = Path.Combine(TestContext.CurrentContext.TestDirectory, "tables");
        Row Table(string name) => Row.Load(Path.Combine(files, name + ".lua"));
        var left = Table("tb_monster").Numbered.SelectMany(static kind => kind.Row["drops"].Items);
        var given = Table("task").Numbered.SelectMany(static task => task.Row["gifts"].Items);
        var begun = Table("career").Items.SelectMany(static career => Enumerable.Range(1, 2).Select(sex => career["clothes"].Int(sex)));
        var had = left.Concat(given).Select(static thing => thing.Int("item")).Concat(begun).ToHashSet();
        var items = Table("item").Numbered.Where(static item => !item.Row.Text("name").StartsWith("Worn ", StringComparison.Ordinal));
        Assert.That(items.Where(item => !had.Contains(item.Id)).Select(static item => item.Row.Text("name")), Is.Empty);
    }

    /// <summary>Clients have been told the time once, and count on by themselves.</summary>
    [Test]
    public void A_machine_that_slept_knows_the_time()
    {
        const int Sleep = 4;
        var home = Directory.CreateTempSubdirectory("sleep-").FullName;
        using (var world = new World(new WorldFiles(home), new Accounts(Path.Combine(home, "accounts.json"))))
        {
            var start = world.Tick;
            // Holds up the world for four seconds, as a sleeping machine would. Tick counts
            // seconds and must catch up, while Now counts milliseconds of play and must stay below
            // 4000.
            world.Post(static () => Thread.Sleep(TimeSpan.FromSeconds(Sleep)));
            // Looks again every 100 milliseconds until five seconds are over.
            Assert.That(() => world.Tick - start, Is.GreaterThanOrEqualTo(Sleep).After(1000 * (Sleep + 1), 100));
            Assert.That(world.Now, Is.LessThan(1000 * Sleep), "the night is not played afterwards");
        }
        Directory.Delete(home, recursive: true);
    }

    /// <summary>Some systems let a program open no more than 256 files, and each player is one.</summary>
    [Test, Platform(Exclude = "Win")]
    public void A_crowd_at_the_door_leaves_room_for_what_players_need()
    {
        var home = Directory.CreateTempSubdirectory("crowd-").FullName;
        var program = Path.Combine(TestContext.CurrentContext.TestDirectory, "Server");
        // The shell sets the limit for itself and exec puts the server in its place, so the limit
        // holds for it and its input and output are those of this process. Port 0 lets the system
        // choose.
        var start = new ProcessStartInfo("/bin/sh", ["-c", $"ulimit -n 250; exec '{program}' --attached --game 0 --web 0 --data '{home}' --world '{home}'"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_ROOT"] = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "..", "..", "..")) },
        };
        using (var server = Process.Start(start)!)
        {
            // The server names the chosen port in its first line: "game=5000" would give 5000.
            var port = int.Parse(Regex.Match(server.StandardOutput.ReadLine()!, @"game=(\d+)").Groups[1].Value);
            using var anna = new TestPlayer(port, "Anna", static () => { });
            // 300 lines are more than the 250 files allowed. Anna is connected before them, and
            // storing her hero needs a file while they still press in.
            var crowd = Enumerable.Range(0, 300).Select(_ => new TcpClient("127.0.0.1", port)).ToArray();
            anna.Send(new Proto10600102 { name = "Anna", career = 1, sex = 1 });
            Assert.That(anna.Hear<Proto50600102>().test, Is.EqualTo(1), "her hero is stored");
            Array.ForEach(crowd, static line => line.Dispose());
            // The end of its input tells the server to stop, and WaitForExit waits for that
            // without a limit.
            server.StandardInput.Close();
            server.WaitForExit();
        }
        Directory.Delete(home, recursive: true);
    }
}
