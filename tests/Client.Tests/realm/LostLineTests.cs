/*
 * Breaks the connection or ends the server at awkward moments and compares the hero before and
 * after. A client that has come back has a new object for its hero, so the tests keep the old one
 * in a variable and wait until Role is another and has its avatar; only then are place, life and
 * spells worth comparing. Close cuts the line from the client's side, while Dispose and Kill take
 * the server itself away.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What a hero keeps when the line breaks, or the server dies.</summary>
[Fresh]
public class LostLineTests
{
    private const int Wolf = 3002;

    /// <summary>
    /// Null while there is no hero, as happens between two connections, so conditions test for it
    /// first.
    /// </summary>
    private static RolePlayer? Role => ThingUtil.instance.getRole() as RolePlayer;

    /// <summary>
    /// The first wolf that is wounded but alive; an untouched or dead one could not show whether
    /// the fight goes on.
    /// </summary>
    private static MonsterData? Hurt => ThingUtil.instance.getAllThings().Values
        .Select(static thing => thing.data).OfType<MonsterData>().FirstOrDefault(static data => data.objId == Wolf && data.hp > 0 && data.hp < data.maxHp);

    [Test]
    public void A_broken_line_leads_back_into_the_same_fight()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("level", 4);
        Visitor.Master("place", 1002, -57, 33);
        visitor.Until(static () => Role is { avatar: not null } role && role.currentPoint.X < -5000);
        // Strikes at each check until a wolf is wounded.
        visitor.Until(() =>
        {
            visitor.Press(Key.Space);
            return Hurt != null;
        }, 60);
        // Keeps the wolf's id, because Hurt might find another one after the return.
        var (wolf, life, place) = (Hurt!.roleId, Hurt.hp, Role!.currentPoint);

        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close();
        // No frame has passed since the line was closed, so this is still the old hero.
        var before = Role;
        visitor.Until(() => Role is { avatar: not null } && Role != before);
        visitor.Until(() => ThingUtil.instance.getThingById(wolf) != null);
        // Less is allowed, since the fight may have gone on meanwhile. A wolf made anew would have
        // its full life and fail.
        Assert.That(((AnData)ThingUtil.instance.getThingById(wolf)!.data!).hp, Is.LessThanOrEqualTo(life), "the wolf has not recovered");
        Assert.That(visitor.Find("Wolf  ·"), Is.Null, "its life would stand there without the ring under it");
        Assert.That(Vector3.Distance(Role!.currentPoint, place), Is.LessThan(300));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Whose_line_breaks_while_a_map_opens_never_stands_where_he_was_on_the_last_one()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("place", 1002, -80, 0);
        visitor.Until(static () => Role is { currentPoint.X: < -7500 });
        // Cuts the line after the old map is left and before the new one is ready.
        MsgUtil.addEventListener("SCENE_LOADED_BEFORE", static _ => ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close());
        Visitor.Master("place", 1001, 0, -6);
        for (var i = 0; i < 200; i++)
        {
            visitor.Frames(1);
            // Judges only frames in which the new map is open. His X there is about 0, while the
            // place on the last map was about -8000, so a single frame with the old place fails.
            if (PlayerData.getInstance().data.scene_id == 1001 && !GlobalVar.isMapLoading && Role is { } role)
                Assert.That(role.currentPoint.X, Is.EqualTo(0).Within(300), $"in frame {i}");
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>The settings keep one picture of the world behind them, and a new map wipes it away.</summary>
    [Test]
    public void After_a_broken_line_the_settings_show_the_world_again()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.Press(Key.O);
        // With a mask of 0 the camera draws nothing: the settings stand before their kept picture.
        visitor.Until(static () => Camera.Main!.CullingMask == 0);
        var loaded = false;
        MsgUtil.addEventListener(EventsDefine.SCENE_LOADED, _ => loaded = true);
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close();
        visitor.Until(() => loaded);
        // The camera must first draw again, for a new picture, and then stop again. Waiting only
        // for 0 could succeed before anything had happened.
        visitor.Until(static () => Camera.Main!.CullingMask != 0, 5);
        visitor.Until(static () => Camera.Main!.CullingMask == 0, 5);
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>Who is away does not hear that a spell ends.</summary>
    [TestCase(300, ExpectedResult = true)]
    [TestCase(60_000, ExpectedResult = false)]
    public bool After_a_broken_line_a_spell_holds_him_only_as_long_as_the_server_says(int milliseconds)
    {
        const int Stunned = 404;
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("spell", Stunned, milliseconds);
        // The client must know of the spell before the line breaks, or there would be nothing left
        // over to hold him.
        visitor.Until(static () => Role!.anData!.buffDataList.Count > 0);
        var before = Role;
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close();
        visitor.Until(() => Role is { avatar: not null } && Role != before);
        // About two seconds: longer than the spell of 300 milliseconds, far shorter than that of
        // 60,000.
        visitor.Frames(100);
        Assert.That(visitor.Errors, Is.Empty);
        // A refused move gives the zero vector, so true means that he can walk again.
        return Role!.moveTo(Role.currentPoint + new Vector3(200, 0, 0), null) != Vector3.Zero;
    }

    /// <summary>What the server says then waits for the map; he must not come back before, and send the other one away.</summary>
    [Test]
    public void Who_is_sent_away_while_a_map_opens_stays_away()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("place", 1002, -80);
        visitor.Until(static () => Scene3DControl.getInstance().loadState == 1);
        // Logs in with the same account while the first client's map is still opening.
        using var elsewhere = new OtherPlayer(visitor, "Anna");
        visitor.See("Somebody else has logged in");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_is_tired_of_waiting_for_the_server_can_leave()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        // The next one listens elsewhere.
        visitor.Server.Dispose();
        visitor.StartServer();
        visitor.See("Looking for the server");
        visitor.Frames(40);
        // The way out has to work although the search for the server is still going on.
        visitor.Press(Key.Escape);
        visitor.Click("Leave the game");
        visitor.See("Quit?");
    }

    [Test]
    public void A_killed_server_knows_its_heroes_when_it_is_back()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("level", 3);
        Visitor.Master("item", 5002, 7);
        Visitor.Run("""require("server").send(11400326, { task_id = 1 })""");
        visitor.See("3  Anna");
        Visitor.Master("place", 1002, -58, -28);
        visitor.Until(static () => Role is { avatar: not null } role && role.currentPoint.X < -5000);
        // Leaves some time between the last change and the end, as a killed server has no chance
        // to save.
        visitor.Frames(250);
        var place = Role!.currentPoint;

        visitor.Server.Kill();
        var before = Role;
        // Unlike after Dispose, nothing here calls StartServer; the wait has room for the server's
        // return as well as the client's.
        visitor.Until(() => Role is { avatar: not null } && Role != before, 60);
        visitor.See("3  Anna");
        Assert.That(Vector3.Distance(Role!.currentPoint, place), Is.LessThan(100));
        // Asks for both in one call: the seven items, and the task taken before the server died.
        Assert.That(LuaManager.getInstance().lua!.Run("""
            return require("pack").amount(5002), require("world").tasks[1] ~= nil
            """), Is.EqualTo(new object[] { 7, true }));
        Assert.That(visitor.Errors, Is.Empty);
    }
}
