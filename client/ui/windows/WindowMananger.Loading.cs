using Engine;

namespace Client;

/// <summary>The way of a script window: its module, its table, its atlases, and then it opens. Closing it on the way stops that.</summary>
public sealed partial class WindowMananger
{
    private const int AtlasPriority = 2;
    private const float AtlasKeepSeconds = 20;

    // 1 while the window's module is being loaded.
    private readonly Dictionary<string, int> loadingLuaWinDic = [];

    // Asked for once per window.
    private readonly Dictionary<string, List<PreLoadData>?> preLoadDic = [];

    // How many of a waiting window's atlases have come.
    private readonly Dictionary<string, int> loadingResWinDic = [];

    private void ForgetLoading(string winName)
    {
        loadingLuaWinDic[winName] = 0;
        loadingResWinDic.Remove(winName);
    }

    private static void AddWinData(string winName, object? obj)
    {
        if (obj != null)
            LuaManager.getInstance().CallGlobal("c_addWinData", winName, obj);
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
        loadingLuaWinDic[winName] = 1;
        if (module == "main")
            onLuaModuleLoaded(module, winName, obj);
        else
            LuaManager.getInstance().loadLuaModule(module, onLuaModuleLoaded, winName, obj);
    }

    private void onLuaModuleLoaded(string? name, string? winName, object? param)
    {
        if (winName == null || loadingLuaWinDic.GetValueOrDefault(winName) != 1)
            return;
        loadingLuaWinDic[winName] = 0;
        if (isWindowShowing(winName))
            return;
        LuaManager.getInstance().CallGlobal("setWindowTable", winName);
        if (!preLoadDic.TryGetValue(winName, out var wanted))
            preLoadDic[winName] = wanted = ((LuaWindow)moduleDic[winName]).getPreLoadList();
        if (wanted is not { Count: > 0 })
        {
            showLuaWindow(winName);
            return;
        }
        loadingResWinDic[winName] = 0;
        foreach (var entry in wanted)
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
                CountPreload(entry);
            }
        }
    }

    private void onPreLoadComplete(LoadRequest param, object? paramObj) => CountPreload((PreLoadData)paramObj!);

    private void onPreLoadError(LoadRequest param, object? paramObj)
    {
        var entry = (PreLoadData)paramObj!;
        Log.Error($"{entry.winName} opens without the atlas {entry.resName}: {param.error}");
        CountPreload(entry);
    }

    private void CountPreload(PreLoadData entry)
    {
        if (!loadingResWinDic.TryGetValue(entry.winName, out var count))
            return;
        loadingResWinDic[entry.winName] = ++count;
        if (count < preLoadDic[entry.winName]!.Count)
            return;
        loadingResWinDic.Remove(entry.winName);
        showLuaWindow(entry.winName);
    }

    private void showLuaWindow(string winName)
    {
        var window = (LuaWindow)moduleDic[winName];
        if (!LuaManager.getInstance().CallGlobal("openWin", winName, window.getWinTable(), ContainerUtil.getConainer("uiContainer")))
        {
            // What it has built so far goes, or nobody could close it.
            window.dispose();
            return;
        }
        showList.Add(window);
        window.setShowData(null);
        resortLayer(null);
    }
}
