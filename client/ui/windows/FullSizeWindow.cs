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

    /// <summary>Shows as much of the picture as fits, from its middle.</summary>
    protected void imgBgLoadComplete(Image img)
    {
        if (img.Texture.Texture is not { } picture)
            return;
        var (width, height) = MainWinDefine.FullScreenSize;
        img.SetDimensions(width, height);
        var cut = MainWinDefine.FullScreenCut(picture);
        img.setUVRect(new System.Numerics.Vector4(cut.X, cut.Y, cut.Height, cut.Width));
    }

    protected override void LayOut()
    {
        base.LayOut();
        imgBgLoadComplete(imgBg!);
    }
}
