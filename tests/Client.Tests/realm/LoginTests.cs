using Engine;

namespace Client.Tests;

/// <summary>The way of a player from the first picture to his hero, with the mouse and the keyboard, on the real server.</summary>
[Fresh]
public class LoginTests
{
    [Test]
    public void A_newcomer_makes_a_hero()
    {
        using var visitor = new Visitor();
        visitor.Frames(6);
        visitor.Picture("road-1-start");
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
        Assert.That((Preferences.GetText("account"), Preferences.GetText("server")), Is.EqualTo(("Anna", "2")), "for the next start");
        visitor.Click("Mage");
        visitor.Click("She");
        visitor.Picture("road-4-create");
        visitor.Click("Create");
        visitor.See("Your heroes");
        visitor.See("Level 1");
        visitor.Picture("road-5-heroes");
        visitor.Click("Play");
        visitor.See("The world is not open yet.");
        visitor.Picture("road-6-toast");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void The_next_start_remembers_who_was_here()
    {
        Folders.Persistent = Path.Combine(Path.GetTempPath(), $"known-{Guid.NewGuid():N}");
        Preferences.SetText("account", "Anna");
        Preferences.SetText("server", "2");
        using var visitor = new Visitor();
        visitor.See("Silverbrook");
        visitor.See("Anna");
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

        var (game, web) = visitor.Server.Ports;
        visitor.Server.Dispose();
        visitor.See("The connection is lost");
        visitor.See("Looking for the server");
        visitor.Picture("wide-lost");
        visitor.StartServer(game, web);
        visitor.See("Connected again");
        visitor.Click("Create");
        visitor.See("Your heroes");
        visitor.Picture("wide-heroes");
    }
}
