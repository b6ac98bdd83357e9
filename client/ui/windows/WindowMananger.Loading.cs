/*
 * Each stage of opening has its own record: _loadingModule for the module, _missing for the
 * atlases, _building while openWin runs. LoadLuaWindow starts, onLuaModuleLoaded fetches the table
 * and asks for the atlases, EndWaitingFor ticks them off, and showLuaWindow lets the scripts build
 * and adds the window to showList. StopLoading withdraws the records, and each later stage checks
 * its own before it goes on.
 */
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

    // Windows whose module is on its way.
    private readonly HashSet<string> _loadingModule = [];

    // What each window wants to be loaded first. Asked for once.
    private readonly Dictionary<string, List<PreLoadData>?> preLoadDic = [];

    // What a window still waits for.
    private readonly Dictionary<string, List<PreLoadData>> _missing = [];

    // Windows that the scripts are building right now; false when somebody has closed them meanwhile.
    private readonly Dictionary<string, bool> _building = [];

    private bool IsOnItsWay(string winName) =>
        _loadingModule.Contains(winName) || _missing.ContainsKey(winName) || _building.GetValueOrDefault(winName);

    private void StopLoading(string winName)
    {
        _loadingModule.Remove(winName);
        _missing.Remove(winName);
        // The entry is switched, not removed, because showLuaWindow reads it when openWin returns.
        // A new entry for a window not being built would make LoadLuaWindow return without
        // loading.
        if (_building.ContainsKey(winName))
            _building[winName] = false;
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
        // openWin is still running for this window; setting the flag again is enough, as
        // showLuaWindow looks at it afterwards.
        if (_building.ContainsKey(winName))
        {
            _building[winName] = true;
            return;
        }
        // Must come before the call below, which for "main" runs at once and goes on only if it
        // finds this entry.
        _loadingModule.Add(winName);
        if (module == "main")
            onLuaModuleLoaded(module, winName, obj);
        else
            LuaManager.getInstance().loadLuaModule(module, onLuaModuleLoaded, winName, obj);
    }

    private void onLuaModuleLoaded(string? name, string? winName, object? param)
    {
        // Removing the entry also uses it up, so a second callback for the same request ends here.
        if (winName == null || !_loadingModule.Remove(winName) || isWindowShowing(winName))
            return;
        var window = (LuaWindow)moduleDic[winName];
        // An earlier table goes first, so that the test below shows whether the scripts have set a
        // new one.
        window.setWinTable(null);
        LuaManager.getInstance().CallGlobal("setWindowTable", winName);
        if (window.getWinTable() == null)
        {
            Log.Error($"The scripts have no table for the window {winName}.");
            return;
        }
        // A null list is stored as well; the key is then found and the scripts are not asked
        // again.
        if (!preLoadDic.TryGetValue(winName, out var wanted))
            preLoadDic[winName] = wanted = window.getPreLoadList();
        if (wanted is not { Count: > 0 })
        {
            showLuaWindow(winName);
            return;
        }
        // A copy, because EndWaitingFor removes entries from it, even during the loop below, while
        // the list in preLoadDic must stay whole for the next opening.
        _missing[winName] = [.. wanted];
        foreach (var entry in wanted)
        {
            // The callbacks receive only the entry and learn from it which window waits.
            entry.winName = winName;
            if (entry.type == PreLoadData.Atlas)
            {
                var url = "/uiatlas/" + UrlManager.fixFileSuffix(entry.resName);
                LoadManager.getInstance().LoadModuleResource(url, onPreLoadComplete, entry, onPreLoadError, null, AtlasPriority, AtlasKeepSeconds, 0);
            }
            else
            {
                Log.Error($"{winName} wants {entry.resName} of the unknown kind {entry.type} before it opens.");
                // Counted as done, or the window would wait for ever.
                EndWaitingFor(entry);
            }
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
        // With three atlases the first two calls end here and the third opens the window. After
        // StopLoading there is no record, and a late atlas changes nothing.
        if (!_missing.TryGetValue(entry.winName, out var missing) || !missing.Remove(entry) || missing.Count > 0)
            return;
        _missing.Remove(entry.winName);
        showLuaWindow(entry.winName);
    }

    private void showLuaWindow(string winName)
    {
        var window = (LuaWindow)moduleDic[winName];
        // Set before openWin, so that a close from within the scripts can turn it to false.
        _building[winName] = true;
        var isBuilt = LuaManager.getInstance().CallGlobal("openWin", winName, window.getWinTable(), ContainerUtil.getConainer("uiContainer"));
        _building.Remove(winName, out var isWanted);
        if (!isBuilt || !isWanted)
        {
            // What stands there already goes, or nobody could close it.
            window.dispose();
            return;
        }
        showList.Add(window);
        // Any data has gone to the scripts before, through AddWinData.
        window.setShowData(null);
        resortLayer(null);
    }
}
