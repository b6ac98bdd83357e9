using Engine;

namespace Client.Tests;

/// <summary>What a mistake in a script or table of the realm costs its players, and what its author hears.</summary>
[Fresh]
public class AuthorMistakeTests
{
    [Test]
    public void One_part_of_the_screen_is_missing_and_the_others_stand()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        Visitor.Run("package.preload.worldChat = load('local chat = nil\\nreturn function() chat.lines() end', '@worldChat.lua')");
        visitor.Play("Anna");
        visitor.Frames(100);
        visitor.See("Talk to");
        visitor.Press(Key.T);
        visitor.See("Say something");
        Assert.That(visitor.Errors, Has.Count.EqualTo(1).And.One.StartsWith("worldChat.lua:2: attempt to index a nil value (upvalue 'chat')"));
    }

    [Test]
    public void A_table_that_can_not_be_read_is_told_once_and_gives_nothing()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        Visitor.Run("package.preload.stalls = function() error('stalls:3: unexpected symbol', 0) end");
        for (var i = 0; i < 3; i++)
            Assert.That(Scripts.Ask<int>("getConfigInLuaInt", "stalls", 1, "price"), Is.Zero);
        // One that may still come is no mistake.
        Assert.That(Scripts.Ask<int>("getConfigInLuaInt", "later", 1), Is.Zero);
        visitor.Frames(3);
        Assert.That(visitor.Errors, Has.Count.EqualTo(1).And.One.StartsWith("stalls:3: unexpected symbol"));
    }
}
