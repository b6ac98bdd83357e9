/*
 * Keeps recent log lines in three lists by severity and draws them under a toolbar, while errors
 * also go to a file. HangleLog sorts incoming lines and queues the text of errors in mWriteTxt;
 * Frame later appends that queue to the file, so the log callback itself touches no disk. Started
 * must have set outpath before Frame can write. DebugGui draws the toolbar and whichever lists are
 * switched on.
 */
using System.Numerics;
using System.Text;
using Engine;

namespace Client;

/// <summary>The log on the screen, for devices without a console. Errors also go into "outLog.txt" beside the player's files.</summary>
public sealed class ShowDebugInPhone : Component
{
    // Who leaves it open for a day must not run out of memory.
    private const int MostEntries = 500;

    private static readonly List<string> mWriteTxt = [];

    private readonly List<LogData> logDatas = [];
    private readonly List<LogData> errorDatas = [];
    private readonly List<LogData> warningDatas = [];
    private Vector2 uiLog, uiError, uiWarning;
    private bool open, showStack, showLog, showError, showWarning;
    private string outpath = "";

    protected override void Started()
    {
        var folder = GlobalPath.PATH_PERSISIONTENTDATA;
        outpath = Path.Combine(folder, "outLog.txt");
        // The file of an earlier run is deleted, so it holds errors of this run alone. The folder
        // comes first, since File.Delete throws when the directory is missing.
        Guard.Call(
            () =>
            {
                Directory.CreateDirectory(folder);
                File.Delete(outpath);
            },
            outpath);
        Scenes.KeepAcrossLoads(Object);
    }

    protected override void Switched(bool on)
    {
        if (on)
            Log.Subscribe(HangleLog);
        else
            Log.Unsubscribe(HangleLog);
    }

    public void HangleLog(string logString, string stackTrace, LogKind type)
    {
        if (type == LogKind.Assert)
            return;
        // Whatever is neither a warning nor an ordinary message counts as an error here,
        // exceptions included.
        Add(type switch { LogKind.Warning => warningDatas, LogKind.Log => logDatas, _ => errorDatas }, LogData.Init(logString, stackTrace));
        if (type is not (LogKind.Error or LogKind.Exception))
            return;
        // An error takes two places, message and stack, so the queue holds at most 250 errors.
        // When full, two adds push out the oldest pair together.
        Add(mWriteTxt, logString);
        Add(mWriteTxt, stackTrace);
    }

    private static void Add<T>(List<T> list, T entry)
    {
        // Testing for equality is enough, because the lists grow by one entry at a time and
        // through this method.
        if (list.Count == MostEntries)
            list.RemoveAt(0);
        list.Add(entry);
    }

    protected override void Frame()
    {
        if (mWriteTxt.Count == 0)
            return;
        try
        {
            File.AppendAllLines(outpath, mWriteTxt, Encoding.UTF8);
            // Reached when the append has succeeded; after a failure the queue stays as it was and
            // is tried again.
            mWriteTxt.Clear();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // They wait for the next frame. An error line about it would only join them.
            Log.Once($"{outpath} takes no errors: {problem.Message}");
        }
    }

    protected override void DebugGui()
    {
        var (width, height) = (Screen.Width, Screen.Height / 10);
        Gui.BeginHorizontal(box: true);
        if (Gui.Button(">>Open", width / 5, height))
        {
            open = !open;
            if (!open)
                HideViews();
        }
        if (open)
        {
            if (Tool("清理"))
            {
                // Empties what is on screen. Errors still queued in mWriteTxt reach the file all
                // the same.
                foreach (var list in new[] { logDatas, errorDatas, warningDatas })
                    list.Clear();
                HideViews();
            }
            // Tool is true in the pass where its button is pressed, and ^= then flips the flag;
            // false leaves it alone.
            showStack ^= Tool("显示堆栈");
            showLog ^= Tool($"显示log日志:{showLog}");
            showError ^= Tool($"显示error日志:{showError}");
            showWarning ^= Tool($"显示warning日志:{showWarning}");
        }
        Gui.EndHorizontal();

        if (showLog)
            Show(logDatas, Color.White, ref uiLog);
        if (showError)
            Show(errorDatas, new Color(1, 0, 0), ref uiError);
        if (showWarning)
            Show(warningDatas, new Color(1, 0.92f, 0.016f), ref uiWarning);

        // Five tools of 15% beside the opening button of 20% fill 95% of the row: at 1000 wide,
        // 750 + 200 = 950.
        bool Tool(string text) => Gui.Button(text, width * 15 / 100, height);
    }

    private void HideViews() => (showLog, showError, showWarning) = (false, false, false);

    private void Show(List<LogData> entries, Color color, ref Vector2 position)
    {
        Gui.BeginVertical(box: true);
        Gui.Tint = color;
        position = Gui.BeginScroll(position, Screen.Width - 20, Screen.Height / 4, hasBars: true);
        foreach (var entry in entries)
            entry.Show(showStack);
        position = Gui.EndScroll();
        // The tint would otherwise colour whatever is drawn next.
        Gui.Tint = Color.White;
        Gui.EndVertical();
    }
}
