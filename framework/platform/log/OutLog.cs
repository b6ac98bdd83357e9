/*
 * Collects errors from the engine's log into a short static list and draws them in a window over
 * the game. HandleLog receives log lines between Started and Destroyed, and passes errors and
 * exceptions to Log, which drops them unless the build is internal and the text is no known noise.
 * What remains joins mLines and raises sWindowSwitch, which DebugGui reads on its next pass to
 * draw Content. The same window can show the breadcrumbs of LogManager instead.
 */
using System.Numerics;
using System.Text;
using Engine;

namespace Client;

/// <summary>Shows errors where they happen: in internal builds a window lists the latest ones, and the breadcrumbs before them.</summary>
public sealed class OutLog : Component
{
    private const int MostLines = 21;
    private const int btn1W = 120;
    private const int btn1H = 40;

    private static readonly GuiStyle LineStyle = new(Size: 26);

    private static readonly string[] Noise = ["Desired shader compiler platform", "The number of vertex shader storage blocks (1)"];

    private static readonly List<string> mLines = [];
    private static readonly StringBuilder strBuild = new(512);

    // An error opens the window by itself, the player by its button.
    private static bool sWindowSwitch;
    private bool WindowSwitch;

    /// <summary>
    /// Screen.Width / 10 divides whole numbers before the factor applies: a 1920 x 1080 screen
    /// gives a width of 192 * 9.5 = 1824, a left edge of 48 and a height of 864.
    /// </summary>
    private Rect windowRect = new(
        (Screen.Width - (Screen.Width / 10 * 9.5f)) / 2, Screen.Height / 10, Screen.Width / 10 * 9.5f, Screen.Height / 10 * 8);

    private Vector2 pos;
    private bool _showsErrors = true;

    public static bool isNotPrintAndRecord;

    /// <summary>The button and the window may show.</summary>
    internal static bool IsShown { get; set; } = true;

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<string> Lines => mLines;

    protected override void Started()
    {
        isNotPrintAndRecord = false;
        Engine.Log.Subscribe(HandleLog);
    }

    protected override void Destroyed() => Engine.Log.Unsubscribe(HandleLog);

    private static void HandleLog(string logString, string stackTrace, LogKind type)
    {
        if (isNotPrintAndRecord || type is not (LogKind.Error or LogKind.Exception))
            return;
        LogManager.getInstance().sendLogToServer(logString, stackTrace, type);
        // Log puts ", " between its parts, so "Boom" with stack "at X" becomes "Boom, ", a line
        // break, then ", at X".
        Log(logString, "\n", stackTrace);
    }

    /// <summary>Adds one entry to the list.</summary>
    public static void Log(params IEnumerable<object?> objs)
    {
        if (GameData.key_show_error_log_windows == "0" || GlobalPath.package_type != (int)GlobalPath.PACKAGE_TYPE.INT_N || GlobalPath.external_test)
            return;
        var text = strBuild.Clear().AppendJoin(", ", objs).ToString();
        if (FilterError(text))
            return;
        // Dropping the oldest entry before adding keeps the list at 21 entries or fewer.
        if (mLines.Count >= MostLines)
            mLines.RemoveAt(0);
        mLines.Add(text);
        sWindowSwitch = true;
    }

    /// <summary>Errors that nobody can do anything about stay in the log and off the screen.</summary>
    public static bool FilterError(string errorStr)
    {
        // Either noise text is enough by itself, but a 404 must also name the image folder; other
        // missing addresses still show.
        var isNoise = Array.Exists(Noise, errorStr.Contains)
            || (errorStr.Contains("/images/sia/") && errorStr.Contains("load error: HTTP/1.1 404 Not Found"));
        if (isNoise)
            Engine.Log.Error(errorStr);
        return isNoise;
    }

    protected override void DebugGui()
    {
        if (!OutLog.IsShown || (mLines.Count == 0 && !WindowSwitch && !sWindowSwitch))
            return;
        if (mLines.Count > 0)
        {
            Gui.Tint = new Color(1, 0, 0, 1);
            if (Gui.Button(new Rect(270, 1, btn1W, btn1H), "有  错"))
                WindowSwitch = !WindowSwitch;
        }
        if (WindowSwitch || sWindowSwitch)
            windowRect = Gui.Window(0, windowRect, "错误窗口", Content);
    }

    private void Content()
    {
        // Leaves 60 plus the button height free below the list, or the row of buttons would not
        // fit: 864 high gives 764.
        pos = Gui.BeginScroll(pos, (int)windowRect.Width - 16, (int)windowRect.Height - 60 - btn1H);
        if (_showsErrors)
        {
            Gui.Label("Error", LineStyle);
            foreach (var line in mLines)
                Gui.Label(line, LineStyle);
        }
        else
        {
            Gui.Label("Log");
            // Newest first. Called as a static method because list.Reverse() would turn the shared
            // list itself around.
            foreach (var line in Enumerable.Reverse(LogManager.getInstance().list))
                Gui.Label(line, LineStyle);
        }
        pos = Gui.EndScroll();
        Gui.BeginHorizontal();
        if (Gui.Button("Clean", height: btn1H))
            mLines.Clear();
        if (Gui.Button("ShowLog", height: btn1H))
            _showsErrors = !_showsErrors;
        // Either flag keeps the window drawn, so closing must clear both.
        if (Gui.Button("Close", height: btn1H))
            (WindowSwitch, sWindowSwitch) = (false, false);
        Gui.EndHorizontal();
    }
}
