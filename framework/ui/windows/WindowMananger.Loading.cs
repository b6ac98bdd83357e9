using Engine;

namespace Client;

/// <summary>
/// The way of a script window: its module, its table, its atlases, and then the scripts build it. Whoever closes it on the way
/// stops that; it opens once, however often it was asked for.
/// </summary>
public sealed partial class WindowMananger
{
    private const int AtlasPriority = 2;
    private const float AtlasKeepSeconds = 20;

    // What each window wants to be loaded first. Asked for once.
    private readonly ScriptMemory<string, List<PreLoadData>?> preLoadDic = [];

    private readonly Dictionary<string, Opening> loadingLuaWinDic = [];

    private enum Stage
    {
        Module,
        Atlases,

        /// <summary>They make the table, or build the window, and can't be stopped: one that was closed meanwhile goes afterwards.</summary>
        ScriptsAtWork,
    }

    private sealed class Opening
    {
        public Stage Stage;
        public bool IsWanted;
        public readonly List<PreLoadData> Missing = [];
    }

    private bool IsOnItsWay(string winName) => loadingLuaWinDic.GetValueOrDefault(winName) is { IsWanted: true };

    private void StopLoading(string winName)
    {
        if (!loadingLuaWinDic.TryGetValue(winName, out var opening))
            return;
        opening.IsWanted = false;
        if (opening.Stage != Stage.ScriptsAtWork)
            loadingLuaWinDic.Remove(winName);
    }

    /// <summary>The scripts are about to end, and nobody could close theirs afterwards.</summary>
    internal void CloseScriptWindows()
    {
        loadingLuaWinDic.Clear();
        CloseAll(static window => window is LuaWindow);
    }

    private static void AddWinData(string winName, object? obj)
    {
        if (obj != null)
            Scripts.Call("c_addWinData", winName, obj);
    }

    private void LoadLuaWindow(string winName, object? obj)
    {
        var module = LuaManager.getInstance().getModuleName(winName);
        if (module == null)
        {
            Log.Error($"Window not configured moduleRe.json  {winName}");
            return;
        }
        AddWinData(winName, obj);
        if (!loadingLuaWinDic.TryGetValue(winName, out var opening))
            loadingLuaWinDic[winName] = opening = new Opening();
        opening.IsWanted = true;
        if (opening.Stage != Stage.Module)
            return;
        if (module == "main")
            onLuaModuleLoaded(module, winName, obj);
        else
            LuaManager.getInstance().loadLuaModule(module, onLuaModuleLoaded, winName, obj);
    }

    /// <summary>Answers each request; the first answer counts.</summary>
    private void onLuaModuleLoaded(string? name, string? winName, object? param)
    {
        if (winName == null || loadingLuaWinDic.GetValueOrDefault(winName) is not { Stage: Stage.Module } opening)
            return;
        opening.Stage = Stage.ScriptsAtWork;
        ((LuaWindow)moduleDic[winName]).setWinTable(null);
        Scripts.Call("setWindowTable", winName);
        // The scripts may have registered it anew.
        var window = (LuaWindow)moduleDic[winName];
        var hasTable = window.getWinTable() != null;
        if (!hasTable)
            Log.Error($"The scripts have no table for the window {winName}.");
        else if (!preLoadDic.ContainsKey(winName))
            preLoadDic[winName] = window.getPreLoadList();
        if (!hasTable || !opening.IsWanted)
        {
            loadingLuaWinDic.Remove(winName);
            return;
        }
        opening.Stage = Stage.Atlases;
        var wanted = preLoadDic[winName] ?? [];
        opening.Missing.AddRange(wanted);
        if (wanted.Count == 0)
            showLuaWindow(winName);
        foreach (var entry in wanted)
            Load(entry, winName);
    }

    private void Load(PreLoadData entry, string winName)
    {
        entry.winName = winName;
        if (entry.type == PreLoadData.Atlas)
        {
            var url = "/uiatlas/" + UrlManager.fixFileSuffix(entry.resName);
            LoadManager.getInstance().LoadModuleResource(url, onPreLoadComplete, entry, onPreLoadError, null, AtlasPriority, AtlasKeepSeconds, 0);
        }
        else
        {
            Log.Error($"{winName} wants {entry.resName} of the unknown kind {entry.type} before it opens.");
            EndWaitingFor(entry);
        }
    }

    private void onPreLoadComplete(LoadRequest param, object? paramObj) => EndWaitingFor((PreLoadData)paramObj!);

    private void onPreLoadError(LoadRequest param, object? paramObj)
    {
        var entry = (PreLoadData)paramObj!;
        Log.Error($"{entry.winName} opens without the atlas {entry.resName}: {param.error}");
        EndWaitingFor(entry);
    }

    private void EndWaitingFor(PreLoadData entry)
    {
        if (loadingLuaWinDic.TryGetValue(entry.winName, out var opening) && opening.Missing.Remove(entry) && opening.Missing.Count == 0)
            showLuaWindow(entry.winName);
    }

    private void showLuaWindow(string winName)
    {
        var (window, opening) = ((LuaWindow)moduleDic[winName], loadingLuaWinDic[winName]);
        opening.Stage = Stage.ScriptsAtWork;
        var isBuilt = Scripts.Call("openWin", winName, window.getWinTable(), ContainerUtil.getConainer("uiContainer"));
        loadingLuaWinDic.Remove(winName);
        if (!isBuilt || !opening.IsWanted)
        {
            // What stands there already goes, or nobody could close it.
            window.dispose();
            return;
        }
        showList.Add(window);
        window.setShowData(null);
        resortLayer(null);
    }
}
