/*
 * Opens the built-in windows one after the other, upright and wide, and takes a picture of each
 * stage for a person to look at. The test itself fails only if a step throws or the visitor has
 * collected errors. The order counts, because what is still open appears in the next picture too.
 */
using Engine;

namespace Client.Tests;

/// <summary>The windows that the framework builds itself, in an upright and in a wide window: pictures to look at.</summary>
[Fresh]
public class WindowPictureTests
{
    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void The_built_in_windows_fill_any_screen(int width, int height)
    {
        using var visitor = new Visitor(width, height);
        visitor.See("Dawnhaven");
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam("Lua_StartWindow", WinParam.ACTION_CLOSE));
        visitor.Picture($"window-login-{width}");

        var question = new TipsData { des = "A new version of the realm is ready: 24 MB. Shall it be loaded now? You can go on playing while it comes." };
        Open(WindowDefine.TipsWindow, question);
        visitor.Picture($"window-question-{width}");
        // Type 2 with nine lines and a button text of its own shows the same window at its tallest
        // here; it takes the place of the question above.
        Open(WindowDefine.TipsWindow, new TipsData { type = 2, des = string.Join('\n', Enumerable.Range(1, 9).Select(static i => $"{i}. Rule number {i} of our house.")), subName = "Good" });
        visitor.Picture($"window-notice-{width}");
        // The notice has to go before the messages are pictured, or it would stand among them.
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.TipsWindow, WinParam.ACTION_CLOSE));

        foreach (var message in new[] { "Anna has joined your group.", "Your bag is full.", "[ffdf8a]Emberfall[-] is open again." })
            OperateAlert.show(message);
        // Five gains from +125 to +625, and with the sword after them six messages for the left
        // column.
        for (var i = 1; i < 6; i++)
            OperateAlert.show($"+{i * 125} experience", null, OperateAlert.LEFT_BUTTOM_POS);
        OperateAlert.show("A rare sword!", "get_tip", OperateAlert.LEFT_BUTTOM_POS);
        visitor.Picture($"window-toasts-{width}");

        Open(WindowDefine.LoadingScreenWindow, LoadingScreenData.getData(100, 63, "", LoadingScreenData.LOADING_NOR));
        visitor.Picture($"window-loading-{width}");
        Assert.That(visitor.Errors, Is.Empty);

        void Open(string name, object data)
        {
            // The event only asks for the window. Two frames let it appear, since a wait for
            // textures and sprites would end at once if none were there yet; then the wait keeps
            // half-loaded widgets out of the picture.
            MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(name, WinParam.ACTION_OPEN, data));
            visitor.Frames(2);
            visitor.Until(static () => Scenes.FindAll<UiTexture>().TrueForAll(static picture => picture.Texture != null)
                && Scenes.FindAll<UiSprite>().TrueForAll(static sprite => sprite.Data != null));
        }
    }
}
