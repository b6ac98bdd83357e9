/*
 * Plays the chat and the settings through on an upright and on a wide screen, by the keys and
 * clicks of a player. A second player on the same server makes the private talk real: what Anna
 * answers is read from Bella's side, the rest from the screen. The pictures carry the width in
 * their names, so the two cases do not overwrite each other.
 */
using Engine;
using Proto;
using Server.Tests;

namespace Client.Tests;

/// <summary>What lies over the world: chat, settings, and the keys of a desktop.</summary>
[Fresh]
public class PlayerScreenTests
{
    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void Players_talk(int width, int height)
    {
        using var visitor = new Visitor(width, height);
        visitor.Play("Anna");
        visitor.Frames(100);
        visitor.Press(Key.T);
        visitor.See("Say something");
        visitor.Frames(20);
        visitor.Type("Ask the gamemaster [ff0000]now");
        visitor.Press(Key.Enter);
        // The word "gamemaster" has become a star, while the mark [ff0000] comes out as it was
        // typed.
        visitor.See("Ask the * [ff0000]now");

        using var bella = new TestPlayer(visitor.Server.Ports.Game, "Bella", () => visitor.Frames(3));
        bella.Send(new Proto10600102 { name = "Bella", career = 1, sex = 2 });
        bella.Enter();
        bella.Send(new Proto10200003 { dst_role_id = GlobalVar.roleId, type = ChatDefine.CHAT_TYPE_TEXT, wcontent = "Psst" });
        visitor.See("Bella, to you");
        // This click is what turns the next message to Bella, as nothing he types names her.
        visitor.Click("Psst");
        visitor.See("Only Bella will read this.");
        visitor.Fill("What?");
        visitor.Click("Say");
        visitor.See("To Bella");
        Assert.That(bella.Hear<Proto80200003>(static heard => heard.content[0].name == "Anna").content[0].content, Is.EqualTo("What?"));
        visitor.Picture($"screen-chat-{width}");
        visitor.Press(Key.Escape);
        visitor.Frames(20);
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Say something") == null);
        visitor.See("Anna: Ask the");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void Settings_count_at_once_and_stay(int width, int height)
    {
        using var visitor = new Visitor(width, height);
        visitor.Play("Anna");
        visitor.Frames(100);
        visitor.Press(Key.Escape);
        visitor.See("Frames a second");
        visitor.Click("Low");
        visitor.Click("30");
        visitor.Click("Shown");
        // The world behind it is one picture, taken when a frame is drawn.
        Graphics.IsHidden = false;
        // Asks for the layout anew now that frames are drawn, so that the world behind the window
        // can be in the picture six frames later.
        Visitor.Run("""Lua_MsgUtil.callFunc("SCREEN_RESIZE")""");
        visitor.Frames(6);
        visitor.Picture($"screen-settings-{width}");
        // Read while the window is still open: the choice must count without its being closed.
        // "Low" is level 0.
        Assert.That((Quality.Level, Clock.TargetFrameRate), Is.EqualTo((0, 30)));
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Frames a second") == null);
        visitor.Picture($"screen-after-{width}");
        Assert.That(visitor.Errors, Is.Empty);
    }
}
