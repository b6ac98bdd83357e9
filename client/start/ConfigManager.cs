/*
 * Loads configuration files and keeps count of those still awaited. The file "first" names the
 * files of both stages; the first stage starts as soon as it is read, the second when
 * loadOtherConfig is called, which needs that list to be there. Each file ends in a callback that
 * takes its name off loadList, and the callback that empties the list closes the stage and
 * notifies the scripts. Both stages share loadList and fileNum, so they must not overlap.
 */
using Engine;

namespace Client;

public delegate void ConfigLoadedCallBack(string fileName);

/// <summary>
/// Loads the configuration in two stages: what the framework needs before the first window, and the large tables when the
/// scripts ask for them. A file that can't be had counts as finished, so that each stage ends exactly once.
/// </summary>
public sealed class ConfigManager
{
    private const int Priority = 50;
    private const float KeepSeconds = 60;
    private const string Owner = "config";

    private static readonly ConfigManager _instance = new();

    private List<FirstConfigStruct> firstListStructs = [];
    private List<FirstConfigStruct> sencondListStructs = [];
    /// <summary>
    /// Names the running stage still waits for. A stage ends when this is empty.
    /// </summary>
    private readonly List<string> loadList = [];
    /// <summary>
    /// Number of files at the start of the stage, kept as the total for the progress display.
    /// </summary>
    private int fileNum;

    /// <summary>
    /// Travels with the request and holds the listed name, not the replacement from FileOf, because
    /// loadList and Tables go by the listed one.
    /// </summary>
    private sealed record ConfigCallBackStruct(string fileName, ConfigLoadedCallBack callBack, ConfigLoadedCallBack callBackError);

    /// <summary>1 when everything of the first stage is there.</summary>
    public static int firstConfigLoaded => Tables.AreFirstLoaded ? 1 : 0;

    /// <summary>The second stage: 0 not asked for, 1 loading, 2 finished.</summary>
    public static int loadedOtherConfigStatus
    {
        get;
        // Sets the flag in Tables together with the status, so that the two can't disagree.
        private set => (field, Tables.AreOthersLoading) = (value, value == 1);
    }

    public static ConfigManager getInstance() => _instance;

    public static IConfigDataBase? getConfig(string str) => Tables.Get(str);

    public static IConfigDataBase? getConfigRelevance(string configName) => Tables.Make(configName);

    // ---- first stage

    public void loadFirstFileList()
    {
        GameReported.Instance.reportedData(4);
        Tables.AreFirstLoaded = false;
        loadFirstFile();
    }

    public void loadFirstFile() => Load("first", LoadFileType.CONFIG_FILE, onFirstFileLoaded, "first", onFirstFileError);

    private void onFirstFileLoaded(LoadRequest request, object? paramObj)
    {
        // A list that is damaged or of the wrong type is treated like one that could not be
        // loaded.
        if (!Take(request, "first") || Tables.Get("first") is not FirstConfigData list)
        {
            onFirstFileError(request, paramObj);
            return;
        }
        (firstListStructs, sencondListStructs) = (list.getFirstFileList(), list.getSecondFileList());
        // All names stand in the list before the first load begins: one that ends at once must not end the stage.
        loadList.AddRange(firstListStructs.Select(static file => file.fileName!));
        fileNum = loadList.Count;
        ShowProgress(GlobalPath.IsApple ? LangDefine.getValue(12) : LanUtil.getValue(105030), 5);
        foreach (var file in firstListStructs)
            loadConfig(file, onFirstLoadedCallBack, onFirstLoadedCallBackError);
    }

    /// <summary>
    /// Without the list nobody knows what to load, so this file is not skipped like the others:
    /// AskAgain receives loadFirstFile to run for another try.
    /// </summary>
    private void onFirstFileError(LoadRequest request, object? paramObj) => LuaManager.getInstance().AskAgain?.Invoke("first", loadFirstFile);

    public void onFirstLoadedCallBack(string fileName)
    {
        loadList.Remove(fileName);
        ShowProgress(LanUtil.getValue(GlobalPath.IsApple ? 105034 : 105030), 5);
        // The second condition keeps a late callback from announcing the stage again.
        if (loadList.Count > 0 || Tables.AreFirstLoaded)
            return;
        // Set before the scripts are told, so that firstConfigLoaded already answers 1 when they
        // ask.
        Tables.AreFirstLoaded = true;
        FilterText.GetInstance().GetFilterStr("", 0);
        MsgUtil.callFunc("ConfigFirstLoadedComplete");
    }

    public void onFirstLoadedCallBackError(string fileName)
    {
        Log.Error($"first load config error:{fileName}");
        onFirstLoadedCallBack(fileName);
    }

    // ---- second stage

    public void loadOtherConfig()
    {
        // Asked again while loading: only the progress is shown, and no file is requested twice.
        if (loadedOtherConfigStatus == 1)
        {
            ShowOtherProgress();
            return;
        }
        if (loadedOtherConfigStatus == 0)
        {
            loadedOtherConfigStatus = 1;
            loadList.AddRange(sencondListStructs.Select(static file => file.fileName!));
            fileNum = loadList.Count;
            // With no files no callback would ever come, so the stage is then closed right below
            // instead of in onSencondLoadedCallBack.
            if (fileNum > 0)
            {
                if (Session.RoleId != 0)
                    ShowOtherProgress();
                foreach (var file in sencondListStructs)
                    loadConfig(file, onSencondLoadedCallBack, onSencondLoadedCallBackError);
                return;
            }
            loadedOtherConfigStatus = 2;
        }
        // Reached only when the stage is finished, also on later calls, so whoever asks late still
        // gets the event.
        if (Session.RoleId != 0)
            MsgUtil.callFunc(EventsDefine.CONFIG_OTHER_LOADED);
    }

    public void onSencondLoadedCallBack(string fileName)
    {
        loadList.Remove(fileName);
        if (Session.RoleId != 0)
            ShowOtherProgress();
        if (loadList.Count > 0 || loadedOtherConfigStatus == 2)
            return;
        // If no role is set by now, the event is left out; a later loadOtherConfig sends it once
        // there is one.
        loadedOtherConfigStatus = 2;
        Log.Info($"load other config ok , roleid:{Session.RoleId}");
        if (Session.RoleId != 0)
            MsgUtil.callFunc(EventsDefine.CONFIG_OTHER_LOADED);
    }

    public void onSencondLoadedCallBackError(string fileName)
    {
        Log.Error($"sencond load config error:{fileName}");
        onSencondLoadedCallBack(fileName);
    }

    /// <summary>The replacements that were loaded at the start stay.</summary>
    public void reloadIosReplaceFile()
    {
    }

    // ---- one file

    /// <summary>The name under which a file is loaded: some channels get their own.</summary>
    internal static string FileOf(string name)
    {
        // Index 0 means no replacements. Until the ios_replace table is in Tables, files go by
        // their own names.
        var index = PhpDefineData.Current.config_replace;
        return index != 0 && Tables.Get("ios_replace") is IosReplaceConfigData table ? table.getReplaceName(index, name) : name;
    }

    private void loadConfig(FirstConfigStruct fcs, ConfigLoadedCallBack callBack, ConfigLoadedCallBack callBackError)
    {
        // The type decides both the loader's format and the reader: framework tables go to Take,
        // everything else is a pack of scripts.
        var isTable = fcs.type == FirstConfigStruct.FrameworkTable;
        Load(
            FileOf(fcs.fileName!),
            isTable ? LoadFileType.CONFIG_FILE : LoadFileType.LUA,
            isTable ? onConfigLoaded : onLuaConfigLoaded,
            new ConfigCallBackStruct(fcs.fileName!, callBack, callBackError),
            onConfigLoadedError);
    }

    private static void Load(string name, int type, DownCompleteDelegate complete, object param, ErrorDelegate error) =>
        LoadManager.getInstance().Load(type, UrlManager.GetConfigPath(name), complete, param, Priority, error, null, KeepSeconds, false, 0, 3);

    private static void onConfigLoaded(LoadRequest request, object? paramObj)
    {
        var waiting = (ConfigCallBackStruct)paramObj!;
        // A damaged table takes the error path, which logs it and still counts the file as done.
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
            // Runs for a damaged table too, so every resource taken with getResource is returned
            // under the same owner.
            resource.keepTime = -1;
            LoadManager.getInstance().returnResource(resource, Owner, false);
        }
    }

    private static void onLuaConfigLoaded(LoadRequest request, object? paramObj)
    {
        var waiting = (ConfigCallBackStruct)paramObj!;
        var pack = (LuaPackLoadParam)LoadManager.getInstance().getResource(request, Owner)!;
        if (pack.zipDic == null)
            Log.Error($"加载配置失败 {waiting.fileName}");
        // A pack without content hands over nothing but still reaches the callback below, so the
        // stage can end.
        foreach (var (name, data) in pack.zipDic ?? [])
            LuaManager.getInstance().onDecompress(name, data);
        pack.keepTime = -1;
        LoadManager.getInstance().returnResource(pack, Owner, false);
        // Comes last, because this call may end the stage, and the scripts told of it must find
        // the pack's modules handed over.
        waiting.callBack(waiting.fileName);
    }

    private static void onConfigLoadedError(LoadRequest request, object? paramObj)
    {
        var waiting = (ConfigCallBackStruct)paramObj!;
        waiting.callBackError(waiting.fileName);
    }

    private void ShowOtherProgress() => ShowProgress(LanUtil.getValue(GlobalPath.IsApple ? 105035 : 105030), 3);

    /// <summary>
    /// Finished files are the total less those still waiting: with 8 files and 5 in loadList the
    /// window gets 8 and 3.
    /// </summary>
    private void ShowProgress(string? text, int kind) => MsgUtil.callFunc(
        EventsDefine.WIN_SHOW_HIDE,
        WinParam.getWinParam("LoadingScreenWindow", WinParam.ACTION_OPEN, LoadingScreenData.getData(fileNum, fileNum - loadList.Count, text, kind)));
}
