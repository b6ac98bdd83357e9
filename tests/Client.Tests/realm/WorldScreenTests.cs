/*
 * Plays through the world screen once on a tall and once on a wide display. The test enters as
 * Anna, then fills the player's data from Lua and swaps the windows itself, so that the numbers
 * shown are known. After that each step changes data or sends an event and waits with See or Until
 * for what should appear. The steps build on each other, as the reply to the jump key needs the
 * fall before it.
 */
using Engine;

namespace Client.Tests;

/// <summary>What the player has before him in the world, without the world behind it.</summary>
[Fresh]
public class WorldScreenTests
{
    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void The_screen_tells_how_the_hero_is(int width, int height)
    {
        using var visitor = new Visitor(width, height);
        visitor.See("Dawnhaven");
        visitor.Fill("Anna");
        visitor.Click("Enter");
        visitor.See("A new hero");
        Visitor.Run("""
            local data = PlayerData.getInstance().data
            data.nickname, data.career, data.lvl, data.hp, data.maxHp, data.mp, data.maxMp, data.angry = "Anna", 1, 4, 300, 500, 60, 100, 40
            local Window = require "window"
            Window.hide("Lua_CreateRoleWindow")
            Window.hide("LoginBgWindow")
            Window.show("Lua_WorldWindow")
            """);
        visitor.See("4  Anna");
        // MY_VALUES announces the new hp. Only hp was changed, so with maxHp still 500 the label
        // must read 120 / 500.
        Visitor.Run("""
            PlayerData.getInstance().data.hp = 120
            Lua_MsgUtil.callFunc("MY_VALUES")
            Lua_MsgUtil.callFunc("TARGET", { nickname = "Goblin", lvl = 2, hp = 50, maxHp = 130 })
            """);
        visitor.See("120 / 500");
        visitor.See("Goblin");
        visitor.Until(static () => Flames() != null);
        visitor.Picture($"world-{width}");
        // Higher queues are drawn later, so the flames must lie strictly between the two sprites
        // to cover one and be covered by the other.
        Assert.That(Flames()!.Materials[0]!.RenderQueue, Is.GreaterThan(QueueOf("round_warm")).And.LessThan(QueueOf("skill114")), "anger burns in the button, behind its picture");
        Visitor.Run("""require("window").show("Lua_TalkWindow", 2001)""");
        visitor.See("You slept long");
        visitor.Picture($"world-talk-{width}");
        visitor.Click("Later");
        Visitor.Run("PlayerData.getInstance().data.hp = 0 c_showReviveWindow()");
        visitor.See("You have fallen");
        visitor.Press(Key.Space);
        visitor.See("First you have to stand up");
        // Two more presses must not add a second copy of the message that the first one left.
        for (var presses = 0; presses < 2; presses++)
        {
            visitor.Press(Key.Space);
            visitor.Frames(20);
        }
        Assert.That(Scenes.FindAll<UiLabel>().Count(static label => label.Text == "First you have to stand up"), Is.EqualTo(1), "he reads it still");
        visitor.Picture($"world-fallen-{width}");
        Assert.That(visitor.Errors, Is.Empty);

        static int QueueOf(string sprite) => Scenes.FindAll<UiSprite>().Single(shown => shown.Sprite == sprite).DrawCall!.RenderQueue;

        static ParticleSystem? Flames() => Scenes.FindAll<ParticleSystem>().Find(static part => part.Object.Parent!.Name == "fury");
    }
}
