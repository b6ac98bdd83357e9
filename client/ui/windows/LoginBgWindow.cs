/*
 * Hands FullSizeWindow a callback that sets GlobalVar.bLoadLoginBg when the picture shows, and
 * clears that flag at construction and whenever LOGIN_BG_CHANGE brings another path to a built
 * window.
 */
using Engine;

namespace Client;

/// <summary>The picture behind the scripts' login screens.</summary>
public sealed class LoginBgWindow : FullSizeWindow
{
    public LoginBgWindow()
    {
        (_showClose, _isModel) = (false, false);
        _bgPath = "/images/loading/" + PlayerData.getInstance().phpData.sdk_login_bg;
        // Set before buildShowItem, which copies it into the image.
        callBack = ImageCallbackFunc;
        GlobalVar.bLoadLoginBg = false;
        MsgUtil.addEventListener("LOGIN_BG_CHANGE", onBgChange);
    }

    public void onBgChange(object? o)
    {
        if (o is not string path || path == _bgPath)
            return;
        _bgPath = path;
        // Before the image exists, keeping the path is enough; buildShowItem shows it.
        if (imgBg == null)
            return;
        GlobalVar.bLoadLoginBg = false;
        ShowPicture(path);
    }

    private void ImageCallbackFunc(Image img)
    {
        imgBgLoadComplete(img);
        GlobalVar.bLoadLoginBg = true;
    }

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("LOGIN_BG_CHANGE", onBgChange);
        BuildSceneUtil.DestoryBackTextureTex();
    }
}
