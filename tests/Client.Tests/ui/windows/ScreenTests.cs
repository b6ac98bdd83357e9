/*
 * Checks how the visible part of the design follows the shape of the window, and that a window
 * which is gone is not shown again. The first test sets a resolution, calls CHECK_SCREEN_CHANGE
 * and counts the SCREEN_RESIZE events that follow. The second counts the calls of doShowData in
 * Notice before and after such an event.
 */
using Engine;

namespace Client.Tests;

/// <summary>How much of the design a screen shows.</summary>
[Fresh]
public class ScreenTests
{
    /// <summary>
    /// The smaller of width / 720 and height / 1440 is the scale. 1080 x 2340 gives 1.5 and 1.625,
    /// so 2340 / 1.5 = 1560 units are seen. With the notch the scale is 2: 120 pixels take 60 units
    /// from 1440, and the camera moves by half of them, 30.
    /// </summary>
    [TestCase(720, 1440, 0, ExpectedResult = "720 x 1440, backgrounds 720 x 1440, camera 0")]
    [TestCase(1080, 2340, 0, ExpectedResult = "720 x 1560, backgrounds 720 x 1440, camera 0")]
    [TestCase(1536, 2048, 0, ExpectedResult = "1080 x 1440, backgrounds 720 x 1440, camera 0")]
    [TestCase(1600, 900, 0, ExpectedResult = "2560 x 1440, backgrounds 720 x 1440, camera 0")]
    [TestCase(768, 1600, 0, ExpectedResult = "720 x 1500, backgrounds 720 x 1440, camera 0", Description = "no unit is lost by rounding")]
    [TestCase(1440, 2880, 120, ExpectedResult = "720 x 1380, backgrounds 690 x 1380, camera 30", Description = "a notch of 120 pixels")]
    public string A_window_of_any_shape_shows_the_whole_design(int width, int height, int notch)
    {
        _ = new Stage();
        var resized = 0;
        MsgUtil.addEventListener("SCREEN_RESIZE", _ => resized++);
        GlobalVar.screenOffset = notch;
        // One pixel more comes first, so that the size under test is a change even if the window
        // had it already.
        Screen.SetResolution(width, height + 1, false);
        MsgUtil.callFunc("CHECK_SCREEN_CHANGE");
        Screen.SetResolution(width, height, false);
        MsgUtil.callFunc("CHECK_SCREEN_CHANGE");
        MsgUtil.callFunc("CHECK_SCREEN_CHANGE");
        Assert.That(resized, Is.EqualTo(2), "the same size again changes nothing");
        var camera = ContainerUtil.getConainer("Camera")!.LocalPosition.Y;
        return $"{MainWinDefine.V_width} x {MainWinDefine.V_height}, backgrounds {MainWinDefine.bgWidth} x {MainWinDefine.bgHeight}, camera {camera}";
    }

    private sealed class Notice : Window
    {
        public bool ClosesAtOnce { get; set; }

        public int Shown { get; private set; }

        public override void doShowData(object? val)
        {
            Shown++;
            if (ClosesAtOnce)
                dispose();
        }
    }

    [TestCase(true)]
    [TestCase(false, Description = "somebody takes its scene object away")]
    public void A_window_that_is_gone_hears_no_more_of_the_screen(bool closesAtOnce)
    {
        var stage = new Stage();
        var notice = stage.Window.Add<Notice>();
        notice.ClosesAtOnce = closesAtOnce;
        stage.Frames();
        // With closesAtOnce the notice has disposed itself in doShowData by now. Otherwise its
        // object goes here, without a call of dispose from the test.
        stage.Window.DestroyNow();
        MsgUtil.callFunc("SCREEN_RESIZE");
        Assert.That(notice.Shown, Is.EqualTo(1));
    }
}
