/*
 * Walks through login, choice of server, making, choosing and deleting of heroes as a player
 * would, by finding texts on the screen and clicking or typing there. A Visitor holds the client
 * and its server; tests that need a lost server dispose of that one and start another on the same
 * ports. Where a start must remember an earlier one, both get the same home folder. SendAway plays
 * the server's part for the notice that another login has taken the account.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>The way of a player from the first picture to his hero, with the mouse and the keyboard, on the real server.</summary>
[Fresh]
public class LoginTests
{
    [Test]
    public void A_newcomer_makes_a_hero()
    {
        using var visitor = new Visitor();
        visitor.See("Loading");
        visitor.Picture("road-1-loading", rest: 0);
        visitor.See("Dawnhaven");
        visitor.Click("Your name here");
        visitor.Type("Anna");
        visitor.Picture("road-2-login");
        visitor.Click("Change");
        visitor.See("Emberfall");
        visitor.Picture("road-3-servers");
        visitor.Click("Silverbrook");
        visitor.See("Silverbrook");
        visitor.Click("Enter");

        visitor.See("A new hero");
        visitor.Click("Mage");
        visitor.Click("She");
        visitor.Fill("شهرزاد");
        visitor.Picture("road-4-create");
        visitor.Press(Key.Enter);
        visitor.See("Your heroes");
        visitor.See("شهرزاد");

        // The second hero first asks for the name of the first, so the refusal must leave the
        // screen open for another try.
        visitor.Click("+");
        visitor.See("A new hero");
        visitor.Fill("شهرزاد");
        visitor.Click("Create");
        visitor.See("Somebody else bears this name already.");
        visitor.Fill("Зинаида");
        visitor.Click("Create");
        visitor.See("Your heroes");
        Assert.That(visitor.See("Зинаида").FontSize, Is.GreaterThan(30), "the new one stands there, not the first");
        visitor.Picture("road-5-heroes");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_hero_who_is_deleted_is_gone()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Anna");
        visitor.Click("Enter");
        visitor.See("A new hero");
        visitor.Fill("Ada");
        visitor.Click("Create");
        visitor.Click("Delete");
        visitor.See("Ada would leave the realm for good.");
        // Enter plays on this screen: it must not delete here.
        visitor.Frames(20);
        visitor.Press(Key.Enter);
        visitor.Frames(20);
        visitor.See("Ada would leave the realm for good.");
        // The question has a button of that name, too.
        var answer = Scenes.FindAll<UiLabel>().FindAll(static label => label.Text == "Delete").MaxBy(static label => label.Object.ToWorld(default).Y)!;
        visitor.Picture("delete");
        visitor.ClickAt(answer.Object.ToWorld(new Vector3(answer.LocalRect.Center, 0)));
        visitor.See("A new hero");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_hero_waits_in_what_he_has_earned()
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        visitor.PutOn(6201, 6205);
        Visitor.Run("require('server').returnToHeroes()");
        visitor.See("Your heroes");
        visitor.Frames(3);
        // Clicks where the button stands, only three frames after the heroes have appeared. A hero
        // already playing would mean that this early click had counted.
        visitor.ClickAt(visitor.See("Play").Object.Position);
        Assert.That(LuaManager.getInstance().lua!.Run("return require('server').playing == nil")[0], Is.True, "the second half of a double click is meant for the last window");
        // Wings and helmet are what he put on before he returned, so the picture of him must
        // follow his equipment.
        visitor.Until(static () => Stands("wings_white") && Stands("helmet"));
        visitor.Picture("heroes-dressed");
        visitor.Click("+");
        visitor.See("A new hero");
        // The hero about to be made has a sword and must not inherit the wings of the one shown
        // before.
        visitor.Until(static () => Stands("sword") && !Stands("wings_white"));
        Assert.That(visitor.Errors, Is.Empty);

        // Goes by the name of the mesh, over all the scenes.
        static bool Stands(string model) => Scenes.FindAll<MeshRenderer>().Exists(part => part.Mesh?.Name == model);
    }

    [Test]
    public void The_next_start_remembers_who_was_here()
    {
        var home = Visitor.NewHome();
        // The block ends the first client before the second one starts on the same folder.
        using (var visitor = new Visitor(home: home))
        {
            visitor.See("Dawnhaven");
            // Takes a server other than the one offered at first, or the second start would show
            // the right name without having remembered anything.
            visitor.Click("Change");
            visitor.Click("Silverbrook");
            visitor.Fill("Anna");
            visitor.Press(Key.Enter);
            visitor.See("A new hero");
        }
        // Hands over only the folder, so what the second start knows of account and server has to
        // come from there.
        Assert.That(FreshAttribute.Again(AccountAndServer, home), Is.EqualTo("Anna on Silverbrook"));
        UserFolder.Delete(home);
    }

    private static string AccountAndServer(string home)
    {
        using var visitor = new Visitor(home: home);
        return $"{visitor.See("Anna").Text} on {visitor.See("Silverbrook").Text}";
    }

    [Test]
    public void Where_nothing_can_be_kept_the_game_still_runs()
    {
        var home = Visitor.NewHome();
        // A file in place of the client's folder keeps everybody out, even the administrator.
        File.WriteAllText(Path.Combine(home, "files"), "");
        using (var visitor = new Visitor(home: home))
        {
            visitor.See("Dawnhaven");
            visitor.Fill("Nemo");
            visitor.Click("Enter");
            visitor.See("A new hero");
            Assert.That(visitor.Errors, Is.Empty);
        }
        UserFolder.Delete(home);
    }

    [Test]
    public void A_lost_server_is_missed_and_found_again()
    {
        using var visitor = new Visitor(1600, 900);
        visitor.Click("Your name here");
        visitor.Type("Bert");
        visitor.Picture("wide-login");
        visitor.Click("Enter");
        visitor.See("A new hero");
        visitor.Picture("wide-create");

        // The ports must be read before the server goes: the client looks for it at the old
        // address, where the next one has to listen.
        var (game, web) = visitor.Server.Ports;
        visitor.Server.Dispose();
        visitor.See("The connection is lost");
        visitor.See("Looking for the server");
        visitor.Picture("wide-lost");
        visitor.StartServer(game, web);
        visitor.See("Connected again");
        // That a hero can be made shows that the new connection is logged in, not merely open.
        visitor.Click("Create");
        visitor.See("Your heroes");
        visitor.Picture("wide-heroes");
    }

    [Test]
    public void Who_finds_no_server_is_told_and_may_try_again()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Cleo");
        visitor.Click("Enter");
        visitor.See("A new hero");

        var (game, web) = visitor.Server.Ports;
        visitor.Server.Dispose();
        visitor.See("No connection");
        // Gives the search time to show its notice again, if it were still running behind the
        // question.
        visitor.Frames(100);
        visitor.Picture("lost-for-long");
        Assert.That(visitor.Find("Looking for the server"), Is.Null, "it would lie over the question");
        visitor.Click("Leave");
        visitor.See("The server could not be found again.");
        // Without a server the login must say so and remain usable, as the same button is pressed
        // again once the server is back.
        visitor.Click("Enter");
        visitor.See("There is no connection to the server.");
        Assert.That(visitor.StartServer(game, web).Ports, Is.EqualTo((game, web)), "it is there again");
        visitor.Click("Enter");
        visitor.See("A new hero");
    }

    /// <summary>He must not come back by himself, or two players of one account would send each other away for ever.</summary>
    [Test]
    public void Whom_the_server_sends_away_stays_at_the_login()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Dora");
        visitor.Click("Enter");
        visitor.See("A new hero");
        SendAway();
        visitor.See("Somebody else has logged in with your account.");
        visitor.See("Dawn Realm");
        visitor.Frames(150);
        // Null only if neither text is there: no search for the server has begun, and he is not
        // logged in again.
        Assert.That(visitor.Find("Looking for the server") ?? visitor.Find("A new hero"), Is.Null);

        // On his way he still wants to tell the server where he is.
        var role = visitor.Play("Dora");
        // Starts a long walk, so that he is still under way when the notice comes.
        role.moveTo(role.currentPoint + new Vector3(1000, 0, 0), null);
        visitor.Frames(20);
        SendAway();
        visitor.See("Somebody else has logged in with your account.");

        // The screen of the world opens a moment after its map.
        MsgUtil.addEventListener(EventsDefine.SCENE_LOADED, static _ => SendAway());
        visitor.Click("Enter");
        visitor.Click("Play");
        visitor.See("Somebody else has logged in with your account.");
        visitor.See("Dawn Realm");
        Assert.That(visitor.Errors, Is.Empty);
    }

    private static void SendAway()
    {
        // Builds the message as the server would and gives it straight to the client's handler,
        // without the four bytes in front. The server knows nothing of it and does not hang up, so
        // it is up to the client to leave and stay away.
        var notice = TestServer.Frame(50999999, ProtobufNet.Serialize(new Proto50999999 { drop_reason = 1 }));
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).handler(notice[sizeof(int)..]);
    }
}
