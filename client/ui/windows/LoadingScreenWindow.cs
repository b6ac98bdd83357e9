/*
 * Lays a progress bar and a line of text over the picture of FullSizeWindow and refreshes both
 * from each LoadingScreenData that doShowData receives. LOADING_NOR shows random tips, while the
 * other types show a message with a percentage. The first data that qualifies also chooses the
 * picture, which then stays. buildShowItem has to run before LayOut and doShowData, because these
 * use its widgets without a test.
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
    private const int BarHeight = 10;
    private const int FontSize = 20;

    private ProgressBar pb = null!;
    private TextField proTxt = null!;
    private AtlasImage proBg = null!;
    private string? _lastBg;
    /// <summary>
    /// The time of the last tip. It starts far below zero so that the first tip comes at once: at
    /// time 0 the difference is 800, more than TipSeconds.
    /// </summary>
    private double lastSetTime = -800;

    /// <summary>
    /// Runs after the base constructor and so replaces the layer that FullSizeWindow has set.
    /// </summary>
    public LoadingScreenWindow() => (_layer, _showClose) = (MainWinDefine.MAX_TOP_WINDOW_LAYER, false);

    public override void buildShowItem()
    {
        base.buildShowItem();
        proBg = UICreate.createUIAtlasImage(content, Atlas, "login_widget_03", 0, 0, 0, 0);
        proBg.setDepth(0);
        pb = UICreate.createProgressBar(content, Atlas, "progressBar_bg4", Atlas, "progressBar_fg4", 0, 0, MainWinDefine.V_width, BarHeight);
        pb.createBarModel("/model/loading_model", "loading_model", 1, MainWinDefine.V_width / 2);
        pb.createBarEff(Atlas, "progressBar_eff4", 378, 27, (MainWinDefine.V_width / 2) + 169, 0);
        pb.isShowEffBar = false;
        pb.setDepth(3);
        pb.setMaxValue(720);
        pb.setText("");
        pb.setBarOffset(2, 2);
        pb.setValue(100);
        proTxt = UICreate.createLabel(content, "", 0, 0, 720, 30, FontSize);
        proTxt.name = "proTxt";
        proTxt.pivot = (int)UiPivot.Center;
        proTxt.color = Color.Hex(0xdcdcdc);
        proTxt.setDepth(4);
    }

    protected override void LayOut()
    {
        base.LayOut();
        // Places are counted from the middle: a height of 1440 gives -720, which puts the bar at
        // -660 and the text at -690.
        var bottom = -MainWinDefine.V_height / 2;
        proBg.SetDimensions(MainWinDefine.V_width, 110);
        proBg.setLocation(0, bottom + 54);
        pb.SetDimensions(MainWinDefine.V_width, BarHeight);
        pb.setLocation(0, bottom + 60);
        proTxt.setLocation(0, bottom + 30);
        // At 720 by 1440 the scale is held at 1 and the size is 20; at 1600 by 1000 the ratio 1.6
        // is held at 1.5 and the size is 30.
        proTxt.fontSize = (int)(FontSize * MainWinDefine.TextScale);
    }

    public override void doShowData(object? val)
    {
        if (val is not LoadingScreenData data)
            return;
        pb.setMaxValue(data.maxValue);
        pb.setValue(data.curValue);
        if (data.type != LoadingScreenData.LOADING_NOR)
        {
            // The long keeps the product from overflowing, as 30,000,000 * 100 would in an int.
            // The division cuts off: 2 of 3 gives 66. A maximum of 0 gives 1 instead of a division
            // by zero.
            var percent = data.maxValue == 0 ? 1 : (long)data.curValue * 100 / data.maxValue;
            proTxt.text = LanUtil.formateStr([data.str, percent.ToString(CultureInfo.InvariantCulture)]);
        }
        else if (Clock.Real - lastSetTime > TipSeconds)
        {
            lastSetTime = Clock.Real;
            var tips = LuaConfigUtil.getConfigLen("loadingTips", "tips");
            // The upper end of Next is exclusive, so 3 tips give the rows 1 to 3. Without tips
            // there is no row to ask for, and the text is empty.
            proTxt.text = tips == 0 ? "" : LuaConfigUtil.getConfigString("loadingTips", "tips", Random.Shared.Next(1, tips + 1)) ?? "";
        }
        ChoosePicture(data.type);
    }

    /// <summary>Once for each window.</summary>
    private void ChoosePicture(int type)
    {
        var web = PlayerData.getInstance().phpData;
        // Until bEnterUpdateEnd is set every type counts as start, LOADING_NOR too.
        var isStart = type is LoadingScreenData.LOADING_CODE or LoadingScreenData.LOADING_RES || !GameEnter.bEnterUpdateEnd;
        // Another type after the start leaves _lastBg null, so later data can still choose.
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
        // With an empty list the draw below would index element 0 and throw.
        if (web.loading_screens.Count == 0)
            return web.getLoadingScreenFirst();
        // Draws are independent and may repeat: if half the pictures qualify, all seven miss once
        // in 128 times, and the first of the list is taken.
        for (var i = 0; i < MostDraws; i++)
        {
            var path = Folder + web.loading_screens[Random.Shared.Next(web.loading_screens.Count)];
            if (UrlManager.serverRes || UrlManager.isNewestFileInInlay(path) != OnSubPackageServer)
                return path;
        }
        return Folder + web.loading_screens[0];
    }
}
