/*
 * Fetches the configuration files and reports the end of each of two stages by an event. Begin
 * loads the list "first", which names the files of both stages; ListCame starts the first stage at
 * once, and LoadOthers starts the second on request. Both stages share _waiting, the names still
 * open, and _count, the number at the beginning. Success and failure both end in FirstCame or
 * OtherCame, which take the name out and close the stage when none is left. Only the list itself
 * is asked for again when it fails, through LuaManager's AskAgain.
 */
using Engine;

namespace Client;

/// <summary>
/// Receives the name as it stands in the list, not the replaced name under which the file may have
/// been requested.
/// </summary>
public delegate void ConfigLoadedCallBack(string fileName);

/// <summary>
/// Loads the configuration in two stages: what the framework needs before the first window, and the large tables when the
/// scripts ask for them. A file that can't be had counts as finished, so that each stage ends exactly once.
/// </summary>
internal static class TableLoader
{
    private const int Priority = 50;
    private const float KeepSeconds = 60;
    /// <summary>
    /// Passed to getResource and returnResource alike, so a resource is given back under the name
    /// that took it.
    /// </summary>
    private const string Owner = "config";

    private static List<FirstConfigStruct> _first = [];
    private static List<FirstConfigStruct> _others = [];
    /// <summary>
    /// A stage ends when this list is empty. Each name added must therefore be taken out by exactly
    /// the same text.
    /// </summary>
    private static readonly List<string> _waiting = [];
    /// <summary>
    /// Size of _waiting when the stage began; it stays fixed as the full length of the progress
    /// bar.
    /// </summary>
    private static int _count;

    private sealed record Waiting(string fileName, ConfigLoadedCallBack callBack, ConfigLoadedCallBack callBackError);

    /// <summary>The second stage: 0 not asked for, 1 loading, 2 finished.</summary>
    public static int OthersState
    {
        get;
        // Keeps Tables.AreOthersLoading in step: true for 1, false for 0 and 2. Set the state only
        // here, or the two drift apart.
        private set => (field, Tables.AreOthersLoading) = (value, value == 1);
    }

    // ---- first stage

    public static void Begin()
    {
        GameReported.Instance.reportedData(4);
        // FirstCame does nothing more once this is true, so a repeated start has to clear it or
        // its first stage would never report its end.
        Tables.AreFirstLoaded = false;
        AskForList();
    }

    public static void AskForList() => Load("first", LoadFileType.CONFIG_FILE, ListCame, "first", ListFailed);

    private static void ListCame(LoadRequest request, object? paramObj)
    {
        // A list that arrives but can't be read, or is of another type, is treated like one that
        // failed to load. Take must run first, since it stores the table that Get then reads.
        if (!Take(request, "first") || Tables.Get("first") is not FirstConfigData list)
        {
            ListFailed(request, paramObj);
            return;
        }
        (_first, _others) = (list.getFirstFileList(), list.getSecondFileList());
        // All names stand in the list before the first load begins: one that ends at once must not end the stage.
        _waiting.AddRange(_first.Select(static file => file.fileName!));
        _count = _waiting.Count;
        ShowProgress(GlobalPath.IsApple ? LangDefine.getValue(12) : LanUtil.getValue(105030), 5);
        // Callbacks that run at once change _waiting, not the list walked here, so the loop is not
        // disturbed.
        foreach (var file in _first)
            LoadFile(file, FirstCame, FirstFailed);
    }

    private static void ListFailed(LoadRequest request, object? paramObj) => LuaManager.getInstance().AskAgain?.Invoke("first", AskForList);

    public static void FirstCame(string fileName)
    {
        _waiting.Remove(fileName);
        ShowProgress(LanUtil.getValue(GlobalPath.IsApple ? 105034 : 105030), 5);
        // With three files the first two calls leave names open and return; the third finds none
        // and ends the stage. The flag stops a late second report from sending the event again.
        if (_waiting.Count > 0 || Tables.AreFirstLoaded)
            return;
        // Set before the event, so listeners already find the first tables marked as loaded.
        Tables.AreFirstLoaded = true;
        FilterText.GetInstance().GetFilterStr("", 0);
        MsgUtil.callFunc("ConfigFirstLoadedComplete");
    }

    public static void FirstFailed(string fileName)
    {
        Log.Error($"first load config error:{fileName}");
        FirstCame(fileName);
    }

    // ---- second stage

    public static void LoadOthers()
    {
        // State 1 only shows the progress again, state 0 starts the loads, and state 2 goes
        // straight to the event at the end. The list must have come before the first call, as an
        // empty _others finishes the stage at once.
        if (OthersState == 1)
        {
            ShowOtherProgress();
            return;
        }
        if (OthersState == 0)
        {
            // Set before the loads begin, so a further call made meanwhile does not start the same
            // files twice.
            OthersState = 1;
            _waiting.AddRange(_others.Select(static file => file.fileName!));
            _count = _waiting.Count;
            if (_count > 0)
            {
                if (Session.RoleId != 0)
                    ShowOtherProgress();
                foreach (var file in _others)
                    LoadFile(file, OtherCame, OtherFailed);
                return;
            }
            OthersState = 2;
        }
        // With no role yet the finished stage stays silent; a later call in state 2, made with a
        // role, sends the event then.
        if (Session.RoleId != 0)
            MsgUtil.callFunc(EventsDefine.CONFIG_OTHER_LOADED);
    }

    public static void OtherCame(string fileName)
    {
        _waiting.Remove(fileName);
        if (Session.RoleId != 0)
            ShowOtherProgress();
        // The last name closes the stage; state 2 keeps a repeated report from sending the event
        // twice.
        if (_waiting.Count > 0 || OthersState == 2)
            return;
        OthersState = 2;
        Log.Info($"load other config ok , roleid:{Session.RoleId}");
        if (Session.RoleId != 0)
            MsgUtil.callFunc(EventsDefine.CONFIG_OTHER_LOADED);
    }

    public static void OtherFailed(string fileName)
    {
        Log.Error($"sencond load config error:{fileName}");
        OtherCame(fileName);
    }

    // ---- one file

    /// <summary>The name under which a file is loaded: some channels get their own.</summary>
    internal static string FileOf(string name)
    {
        // The name stays unchanged for index 0 and also while the table "ios_replace" is not
        // loaded, so files requested before it arrives keep their own names.
        var index = PhpDefineData.Current.config_replace;
        return index != 0 && Tables.Get("ios_replace") is IosReplaceConfigData table ? table.getReplaceName(index, name) : name;
    }

    /// <summary>
    /// The replaced name serves only for the request. Waiting carries the name from the list,
    /// because the callbacks remove that one from _waiting and the table is stored under it.
    /// </summary>
    private static void LoadFile(FirstConfigStruct fcs, ConfigLoadedCallBack callBack, ConfigLoadedCallBack callBackError)
    {
        // Framework tables are read here by TableCame; every other type is loaded as a pack whose
        // entries go to the scripts.
        var isTable = fcs.type == FirstConfigStruct.FrameworkTable;
        Load(
            FileOf(fcs.fileName!),
            isTable ? LoadFileType.CONFIG_FILE : LoadFileType.LUA,
            isTable ? TableCame : ScriptTablesCame,
            new Waiting(fcs.fileName!, callBack, callBackError),
            Failed);
    }

    private static void Load(string name, int type, DownCompleteDelegate complete, object param, ErrorDelegate error) =>
        LoadManager.getInstance().Load(type, UrlManager.GetConfigPath(name), complete, param, Priority, error, null, KeepSeconds, false, 0, 3);

    private static void TableCame(LoadRequest request, object? paramObj)
    {
        var waiting = (Waiting)paramObj!;
        // A damaged table takes the error callback, which logs it and still counts the file as
        // finished.
        var tell = Take(request, waiting.fileName) ? waiting.callBack : waiting.callBackError;
        tell(waiting.fileName);
    }

    /// <summary>Reads the table and gives its file back; false when it is damaged, which must not keep the stage from ending.</summary>
    private static bool Take(LoadRequest request, string name)
    {
        var resource = (ConfigLoadParam)LoadManager.getInstance().getResource(request, Owner)!;
        try
        {
            Tables.Set(name, resource.getConfig(name));
            return true;
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"configuration \"{name}\"");
            return false;
        }
        finally
        {
            // Runs after success and damage alike, so the resource taken above is given back in
            // both cases.
            resource.keepTime = -1;
            LoadManager.getInstance().returnResource(resource, Owner, false);
        }
    }

    private static void ScriptTablesCame(LoadRequest request, object? paramObj)
    {
        var waiting = (Waiting)paramObj!;
        var pack = (LuaPackLoadParam)LoadManager.getInstance().getResource(request, Owner)!;
        if (pack.zipDic == null)
            Log.Error($"加载配置失败 {waiting.fileName}");
        // A pack without content gives an empty loop, so the file still counts as finished below.
        foreach (var (name, data) in pack.zipDic ?? [])
            LuaManager.getInstance().onDecompress(name, data);
        pack.keepTime = -1;
        LoadManager.getInstance().returnResource(pack, Owner, false);
        // Called after the entries are handed over, so the scripts have this file's data before
        // the stage can end.
        waiting.callBack(waiting.fileName);
    }

    /// <summary>
    /// Reached when the load itself fails; the name in Waiting lets the stage go on without the
    /// file.
    /// </summary>
    private static void Failed(LoadRequest request, object? paramObj)
    {
        var waiting = (Waiting)paramObj!;
        waiting.callBackError(waiting.fileName);
    }

    private static void ShowOtherProgress() => ShowProgress(LanUtil.getValue(GlobalPath.IsApple ? 105035 : 105030), 3);

    /// <summary>
    /// Finished files are the difference: with _count 10 and 4 names still waiting, the bar stands
    /// at 6 of 10.
    /// </summary>
    private static void ShowProgress(string? text, int kind) => MsgUtil.callFunc(
        EventsDefine.WIN_SHOW_HIDE,
        WinParam.getWinParam("LoadingScreenWindow", WinParam.ACTION_OPEN, LoadingScreenData.getData(_count, _count - _waiting.Count, text, kind)));
}
