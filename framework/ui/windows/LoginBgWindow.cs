/*
 * Shows the configured login picture, swaps it when LOGIN_BG_CHANGE brings another path, and keeps
 * IsLoaded false until the current one has arrived.
 */
using Engine;

namespace Client;

/// <summary>The picture behind the scripts' login screens.</summary>
public sealed class LoginBgWindow : FullSizeWindow
{
    /// <summary>The picture has come.</summary>
    internal static bool IsLoaded { get; set; }

    public LoginBgWindow()
    {
        (_showClose, _isModel) = (false, false);
        _bgPath = "/images/loading/" + PhpDefineData.Current.sdk_login_bg;
        callBack = ImageCallbackFunc;
        LoginBgWindow.IsLoaded = false;
        MsgUtil.addEventListener("LOGIN_BG_CHANGE", onBgChange);
    }

    public void onBgChange(object? o)
    {
        if (o is not string path || path == _bgPath)
            return;
        _bgPath = path;
        // Before the window is built, storing the path is enough: buildShowItem loads whatever
        // _bgPath holds by then.
        if (imgBg == null)
            return;
        LoginBgWindow.IsLoaded = false;
        ShowPicture(path);
    }

    private void ImageCallbackFunc(Image img)
    {
        imgBgLoadComplete(img);
        LoginBgWindow.IsLoaded = true;
    }

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("LOGIN_BG_CHANGE", onBgChange);
        // The first picture stays underneath until now, so it goes only together with this window.
        EnterBackTexture.Remove();
    }
}
