/*
 * Compares the screen with the size and orientation last seen, on a timer and on the event
 * CHECK_SCREEN_CHANGE, and lays it out again when they differ. SetPortraitScreen then writes the
 * sizes into MainWinDefine, moves the camera and tells the listeners.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Keeps the widgets' root in line with the screen, its safe area and its notch.</summary>
public sealed partial class WindowMananger
{
    /// <summary>
    /// Zero at first, so that the first check in init finds a change. Scripts can write both sizes
    /// through WindowCommands.
    /// </summary>
    [Unscripted] public int curScreenWidth;
    [Unscripted] public int curScreenHeight;
    private ScreenOrientation curOrientation = ScreenOrientation.Portrait;

    [Unscripted]
    public void onCheckScreenChangeFun(object? o) => onCheckScreenChange(0);

    [Unscripted]
    public void onCheckScreenChange(float deltaTime)
    {
        if ((curScreenWidth, curScreenHeight, curOrientation) == (Screen.Width, Screen.Height, Screen.Orientation))
            return;
        (curScreenWidth, curScreenHeight, curOrientation) = (Screen.Width, Screen.Height, Screen.Orientation);
        updateScreen();
    }

    /// <summary>
    /// Lays out without comparing first; does nothing while there is no UI Root.
    /// </summary>
    [Unscripted]
    public void updateScreen()
    {
        if (ContainerUtil.getConainer("UI Root")?.Get<UiRoot>() is { } root)
            SetPortraitScreen(root);
    }

    /// <summary>
    /// The background keeps a shape of 1 to 2 inside the visible area: 720 by 1280 gives 640 by
    /// 1280, and 720 by 1500 gives 720 by 1440.
    /// </summary>
    [Unscripted]
    public void SetPortraitScreen(UiRoot root)
    {
        var (width, height) = (Screen.SafeArea.Width, Screen.SafeArea.Height);
        var isPortrait = Screen.Orientation is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown;
        var visible = isPortrait ? height - MainWinDefine.HiddenPixels : height;
        var shape = width / height;
        (root.DesignWidth, root.DesignHeight) = (MainWinDefine.DEFAULT_WIDTH, MainWinDefine.DEFAULT_HEIGHT);
        // Must come before WholeUnits, which divides by it. From a shape of 0.5 up the height
        // decides, below it the width. Were the default height 1280, a safe area of 1080 by 1920
        // would give 1.5 pixels a unit and a V_width of 720.
        MainWinDefine.PixelsOfUnit = shape >= 0.5f ? height / MainWinDefine.DEFAULT_HEIGHT : width / MainWinDefine.DEFAULT_WIDTH;
        MainWinDefine.V_width = WholeUnits(width);
        MainWinDefine.V_height = WholeUnits(visible);
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"Screen.width: {Screen.Width}  Screen.height: {Screen.Height}  V_width: {MainWinDefine.V_width}  V_height: {MainWinDefine.V_height}  textRate:{shape}   GlobalVar.scaleRatio:{MainWinDefine.PixelsOfUnit}"));
        (MainWinDefine.bgWidth, MainWinDefine.bgHeight) = (float)MainWinDefine.V_width / MainWinDefine.V_height > 0.5f
            ? (MainWinDefine.V_height / 2, MainWinDefine.V_height)
            : (MainWinDefine.V_width, MainWinDefine.V_width * 2);
        if (MainWinDefine.HiddenPixels != 0 && ContainerUtil.getConainer("Camera") is { } camera)
        {
            // Half the hidden strip, in units: 90 pixels at 1.5 a unit shift the camera by 30.
            var shift = MainWinDefine.HiddenPixels * 0.5f / MainWinDefine.PixelsOfUnit;
            camera.LocalPosition = new Vector3(0, Screen.Orientation == ScreenOrientation.PortraitUpsideDown ? -shift : shift, camera.LocalPosition.Z);
        }
        // Sent last, so that listeners find the new sizes.
        MsgUtil.callFunc("SET_WIN_VALUE");
        MsgUtil.callFunc("SCREEN_RESIZE");

        // A width of 719.9999 is one of 720.
        static int WholeUnits(float pixels) => (int)((pixels / MainWinDefine.PixelsOfUnit) + 0.001f);
    }
}
