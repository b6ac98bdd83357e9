using Engine;

namespace Client.Tests;

/// <summary>What lies over the world: settings, and the keys of a desktop.</summary>
[Fresh]
public class PlayerScreenTests
{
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
        visitor.Click("Yes");
        // The world behind it is one picture, taken when a frame is drawn.
        Graphics.IsHidden = false;
        Visitor.Run("""Lua_MsgUtil.callFunc("SCREEN_RESIZE")""");
        visitor.Frames(6);
        visitor.Picture($"screen-settings-{width}");
        Assert.That((Quality.Level, Clock.TargetFrameRate), Is.EqualTo((0, 30)));
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.Find("Frames a second") == null);
        visitor.Picture($"screen-after-{width}");
        Assert.That(visitor.Errors, Is.Empty);
    }
}
