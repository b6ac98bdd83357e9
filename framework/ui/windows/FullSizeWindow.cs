using Engine;

namespace Client;

/// <summary>A window that covers the screen with a picture, whatever shape the screen has.</summary>
public abstract class FullSizeWindow : Window
{
    private const int PicturePriority = 99;

    protected Image? imgBg;
    protected string? _bgPath;
    protected bool isRealImage;

    /// <summary>Runs when the picture shows; nothing stands for <see cref="imgBgLoadComplete"/>.</summary>
    protected Action<Image>? callBack;

    protected FullSizeWindow()
    {
        (_layer, _showBg, _showBlackMask, maskBgAlpha) = (MainWinDefine.FULL_WINDOW_LAYER, false, true, 1);
    }

    public override void buildShowItem()
    {
        base.buildShowItem();
        imgBg = UICreate.createImage(content, null, 0, 0, MainWinDefine.V_width, MainWinDefine.V_height);
        imgBg.setDepth(-1);
        imgBg.callBack = callBack ?? imgBgLoadComplete;
        imgBg.resetBgSize = true;
        if (_bgPath != null)
            ShowPicture(_bgPath);
    }

    protected void ShowPicture(string path)
    {
        _bgPath = path;
        imgBg!.setUrl(path, PicturePriority, isRealImage);
    }

    protected void imgBgLoadComplete(Image img) => FillScreen(img.Texture);

    /// <summary>Shows as much of the picture as fits on the screen, from its middle, so that nothing is stretched.</summary>
    internal static void FillScreen(UiTexture shown)
    {
        if (shown.Texture is not { } picture)
            return;
        var (shape, wanted) = ((float)picture.Width / picture.Height, (float)MainWinDefine.V_width / MainWinDefine.V_height);
        var (width, height) = shape > wanted ? (wanted / shape, 1f) : (1f, shape / wanted);
        shown.Uv = new Rect((1 - width) / 2, (1 - height) / 2, width, height);
        // The screen may end within a unit, and the visible size counts only whole ones.
        shown.SetSize(MainWinDefine.V_width + 1, MainWinDefine.V_height + 1);
    }

    protected override void LayOut()
    {
        base.LayOut();
        imgBgLoadComplete(imgBg!);
    }
}
