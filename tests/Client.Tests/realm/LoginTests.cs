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
}
