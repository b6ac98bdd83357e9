/*
 * Plays through what happens to stored heroes when they are removed, when servers stop or overlap,
 * and when the file is damaged or can't be written. TestRealm supplies the server, its clients and
 * the path of the accounts file. Kill drops the current world without ending it, so a test that
 * wants an orderly end disposes of the world first, and the next connection meets a new one.
 * TryHear often serves just to let seconds pass in which the server can save.
 */
using System.Text.Json;
using Proto;

namespace Server.Tests;

/// <summary>What is stored of heroes, whatever happens to the file and whoever else uses it.</summary>
public class AccountsTests
{
    private const int Herb = 5002;

    [Test]
    public void A_removed_hero_leaves_the_world_and_nobody_gets_his_number()
    {
        using var realm = new TestRealm();
        using var bert = realm.Join("Bert");
        using var anna = realm.Join("Anna");
        // Bert must have seen Anna before she goes, or her departure would be no news to him.
        bert.Hear<Proto80400102>(user => user.role_id == anna.Id);
        anna.Dispose();
        // Connects without entering the world, since the hero is removed from outside it.
        using var again = realm.Connect("Anna");
        again.Send(new Proto10600104 { role_id = anna.Id });
        Assert.That(again.Hear<Proto50600107>().role_data, Is.Empty);
        bert.Hear<Proto80400104>(gone => gone.mover_id == anna.Id);
        Assert.That(realm.Join("Carl").Id, Is.Not.EqualTo(anna.Id));
    }

    [Test]
    public void A_visit_leaves_all_that_is_stored_of_a_hero()
    {
        using var realm = new TestRealm();
        var known = new Role
        {
            Visit = 1, Name = "Anna", Career = 2, Sex = 2, Level = 7, Experience = 30, Life = 90, Map = 1002, X = 400, Z = 300, Toward = 45,
            Things = [new Possession { Index = 2, Item = Herb, Amount = 7 }], Worn = { ["cloak"] = 6203 },
            Tasks = [new TaskProgress { Task = 2, Count = 1 }], TasksDone = [1], Scenes = [1],
        };
        // Stored before the client connects, so the server finds a hero that it did not create.
        new Accounts(realm.AccountsFile).TryAdd("Anna", known);
        // What this hero has nothing of would be no loss. The ground is flat.
        Assert.That(Parts(known).Intersect(Parts(new Role())), Is.EqualTo(new[] { "Y: 0" }));
        using var anna = realm.Connect("Anna");
        anna.Enter();
        realm.World.Dispose();
        realm.Kill();
        // Entering counts the visit, from 1 to 2. Everything else must come back as it was stored.
        known.Visit = 2;
        Assert.That(Parts(new Accounts(realm.AccountsFile).RolesOf("Anna")[0]), Is.EqualTo(Parts(known)));

        // Turns each property into text such as "Level: 7", so lists are compared by their content
        // and a failure names the property.
        static IEnumerable<string> Parts(Role role) => JsonSerializer.SerializeToElement(role).EnumerateObject().Select(static part => $"{part.Name}: {part.Value}");
    }

    [Test]
    public void Two_servers_with_the_same_hero_keep_what_the_later_one_knows()
    {
        using var realm = new TestRealm();
        using var first = realm.Join("Anna");
        first.TryHear<Proto50999999>(seconds: 5);
        // Keeps hold of the old world, because realm.World is another one after Kill.
        using var beside = realm.World;
        // The first one goes on, with an idle hero.
        realm.Kill();
        _ = new GameMaster(realm.World);
        using var second = realm.Connect("Anna");
        second.Enter();
        second.Send(new Proto11499999 { cmd_name = "item", param1 = Herb, param2 = 7 });
        second.TryHear<Proto50999999>(seconds: 5);
        // The old world gets time to notice that the hero is in use elsewhere. It has to drop its
        // client and must not write its older state over the herbs.
        beside.Advance(5000);
        Assert.That(first.Hear<Proto50999999>().drop_reason, Is.EqualTo(1));

        realm.Kill();
        using var third = realm.Connect("Anna");
        third.Enter();
        Assert.That(third.Hear<Proto51400101>().item_list.Select(static thing => (thing.id, thing.amount)), Is.EqualTo(new[] { (Herb, 7) }));
    }

    [TestCase(null)]
    [TestCase("")]
    [TestCase("{ \"Anna\": [ {")]
    public void A_file_that_breaks_or_goes_costs_nobody_his_hero(string? rest)
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // The first walk gets 400 into the file before it is damaged. The second gives the server
        // something new to save, as a resting hero causes no write. Finding 800 at the end shows
        // that the state in memory won over the broken file.
        anna.Walk((400, 0));
        anna.TryHear<Proto50999999>(seconds: 6);
        if (rest == null)
            File.Delete(realm.AccountsFile);
        else
            File.WriteAllText(realm.AccountsFile, rest);
        anna.Walk((800, 0));
        anna.TryHear<Proto50999999>(seconds: 6);
        realm.World.Dispose();
        realm.Kill();
        using var again = realm.Connect("Anna");
        again.Enter();
        Assert.That(again.Role.coord.pixel_x, Is.EqualTo(800));
    }

    [Test]
    public void Who_rests_lets_the_disk_sleep()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // Lets the save that follows joining happen first; otherwise it would replace the mark.
        anna.TryHear<Proto50999999>(seconds: 6);
        // Another sign than the time, which changes too little between two writes.
        var mark = DateTime.UnixEpoch;
        File.SetLastWriteTimeUtc(realm.AccountsFile, mark);
        anna.TryHear<Proto50999999>(seconds: 6);
        Assert.That(File.GetLastWriteTimeUtc(realm.AccountsFile), Is.EqualTo(mark));
        anna.Walk((400, 0));
        anna.TryHear<Proto50999999>(seconds: 6);
        Assert.That(File.GetLastWriteTimeUtc(realm.AccountsFile), Is.Not.EqualTo(mark));
    }

    [Test]
    public void Who_loses_his_progress_is_told()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        // Nobody can write over a folder, not even the administrator.
        Directory.CreateDirectory(realm.AccountsFile + ".new");
        // Saving goes through a file with this additional ending, so a folder of that name blocks
        // it.
        Assert.That(anna.Hear<Proto80200007>().content, Does.Contain("can't be saved"));
        Directory.Delete(realm.AccountsFile + ".new");
        // Anna does nothing in between: the server tries again by itself and reports the success
        // as well.
        Assert.That(anna.Hear<Proto80200007>().content, Does.Contain("saved again"));
    }
}
