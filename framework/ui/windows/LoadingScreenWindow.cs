/*
 * Shows load progress from the shared LoadingScreenData. buildShowItem makes the strip and the
 * text, and LayOut sizes them and makes the bar, so it has to run before doShowData uses the bar.
 * Each call of doShowData moves the bar, writes either a percentage or a random tip, and lets
 * ChoosePicture pick the background if none is chosen yet.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>A picture with a bar and a line of text while the client starts, updates or enters a map.</summary>
public sealed class LoadingScreenWindow : FullSizeWindow
{
    private const string Atlas = "autoUpdate";
    private const float TipSeconds = 5;
    private const int MostDraws = 7;
    private const int FontSize = 20;

    private ProgressBar? pb;
    private TextField proTxt = null!;
    private AtlasImage proBg = null!;
    private string? _lastBg;
    /// <summary>
    /// Far enough in the past that the first tip appears at once, even with the clock at 0.
    /// </summary>
    private double lastSetTime = -800;

    public LoadingScreenWindow() => (_layer, _showClose) = (MainWinDefine.MAX_TOP_WINDOW_LAYER, false);

    public override void buildShowItem()
    {
        base.buildShowItem();
        // Made without a size; LayOut gives it the width of the screen.
        proBg = UICreate.createUIAtlasImage(content, Atlas, "login_widget_03", 0, 0, 0, 0);
        proBg.setDepth(0);
        proTxt = UICreate.createLabel(content, "", 0, 0, 720, 30, FontSize);
        proTxt.name = "proTxt";
        proTxt.pivot = (int)UiPivot.Center;
        proTxt.color = Color.Hex(0xdcdcdc);
        proTxt.setDepth(4);
    }

    protected override void LayOut()
    {
        base.LayOut();
        var (width, bottom) = (MainWinDefine.V_width, -MainWinDefine.V_height / 2);
        proBg.SetDimensions(width, 110);
        proBg.setLocation(0, bottom + 54);
        // What runs at its end counts on the length with which the bar was made.
        pb?.dispose();
        // A new bar starts at 100 of 720 and shows the real progress with the next doShowData.
        pb = MakeBar(width);
        pb.setLocation(0, bottom + 60);
        proTxt.setLocation(0, bottom + 30);
        proTxt.fontSize = (int)(FontSize * MainWinDefine.TextScale);
    }

    private ProgressBar MakeBar(int width)
    {
        var bar = UICreate.createProgressBar(content, Atlas, "progressBar_bg4", Atlas, "progressBar_fg4", 0, 0, width, 10);
        bar.createBarModel("/model/loading_model", "loading_model", 1, width / 2);
        bar.createBarEff(Atlas, "progressBar_eff4", 378, 27, (width / 2) + 169, 0);
        bar.isShowEffBar = false;
        bar.setDepth(3);
        bar.setMaxValue(720);
        bar.setText("");
        bar.setBarOffset(2, 2);
        bar.setValue(100);
        return bar;
    }

    public override void doShowData(object? val)
    {
        if (val is not LoadingScreenData data)
            return;
        pb!.setMaxValue(data.maxValue);
        pb.setValue(data.curValue);
        if (data.type != LoadingScreenData.LOADING_NOR)
        {
            // The product is taken as long, since a byte count of 50,000,000 times 100 would
            // overflow an int. 30 of 120 gives 25; a maximum of 0 gives 1 instead of dividing by
            // zero.
            var percent = data.maxValue == 0 ? 1 : (long)data.curValue * 100 / data.maxValue;
            proTxt.text = LanUtil.formateStr([data.str, percent.ToString(CultureInfo.InvariantCulture)]);
        }
        else if (Clock.Real - lastSetTime > TipSeconds)
        {
            // Calls within the next five seconds move the bar but keep this tip, so that it can be
            // read.
            lastSetTime = Clock.Real;
            var tips = LuaConfigUtil.getConfigLen("loadingTips", "tips");
            // Entries count from 1 and the upper bound of Next is exclusive: with 3 tips it draws
            // 1, 2 or 3.
            proTxt.text = tips == 0 ? "" : LuaConfigUtil.getConfigString("loadingTips", "tips", Random.Shared.Next(1, tips + 1)) ?? "";
        }
        ChoosePicture(data.type);
    }

    /// <summary>Once for each window.</summary>
    private void ChoosePicture(int type)
    {
        var web = PhpDefineData.Current;
        var isStart = type is LoadingScreenData.LOADING_CODE or LoadingScreenData.LOADING_RES || !UrlManager.IsUpdated;
        // Once updated, types other than code, resources and normal choose nothing and leave
        // _lastBg null, so a later call can still pick.
        if (_lastBg != null || (!isStart && type != LoadingScreenData.LOADING_NOR))
            return;
        _lastBg = isStart ? web.getLoadingScreenFirst() : DrawPicture(web);
        ShowPicture(_lastBg);
    }

    /// <summary>Any picture that is here already, as far as luck finds one.</summary>
    private static string DrawPicture(PhpDefineData web)
    {
        const string Folder = "/images/loading/";
        const int OnSubPackageServer = 2;
        if (web.loading_screens.Count == 0)
            return web.getLoadingScreenFirst();
        // Draws may repeat. A path is taken if serverRes is set or the lookup answers anything but
        // 2; after seven misses the first of the list is used regardless.
        for (var i = 0; i < MostDraws; i++)
        {
            var path = Folder + web.loading_screens[Random.Shared.Next(web.loading_screens.Count)];
            if (UrlManager.serverRes || UrlManager.isNewestFileInInlay(path) != OnSubPackageServer)
                return path;
        }
        return Folder + web.loading_screens[0];
    }
}
