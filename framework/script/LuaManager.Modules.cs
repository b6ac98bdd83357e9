/*
 * Queues requests for script packs and answers them in the order of asking. loadLuaModule starts a
 * load, or answers for a module already unpacked; loadLuaComplete puts a pack's scripts into
 * luaDic, and loadLuaError ends a failed request. All three can lead to handWinOrderCallBack,
 * which answers from the front of winOrderList. A request that blocks too long moves to
 * winOutTimeList, where it is still answered if its pack comes. Time limits are checked only when
 * handWinOrderCallBack runs.
 */
using System.Globalization;
using Engine;

namespace Client;

public delegate void LuaLoadedCallBack(string? name, string? winName, object? param);

/// <summary>Somebody who waits for a module.</summary>
public sealed class LuaCallBackStruct(string fileName, string? winName, object? param, LuaLoadedCallBack? callBack, bool isLoadComplete, double outTime)
{
    public string? fileName = fileName;
    public string? winName = winName;
    public object? param = param;
    public LuaLoadedCallBack? callBack = callBack;
    /// <summary>
    /// Set after a failed load too. The queue and the pending load share this one object, so what a
    /// load callback sets is seen in the queue; a value type would break that.
    /// </summary>
    public bool isLoadComplete = isLoadComplete;

    /// <summary>After this moment it holds up those behind it no longer.</summary>
    public double outTime = outTime;

    public void setNull() => (fileName, winName, param, callBack) = (null, null, null, null);
}

/// <summary>
/// Loads script modules for those who ask, and answers in the order of asking: a window opened first appears first, unless its
/// module takes too long.
/// </summary>
public sealed partial class LuaManager
{
    private const int Priority = 300;
    internal const string MainModule = "main";

    public readonly Dictionary<string, bool> moduleDic = [];

    /// <summary>Scripts come from packs alone, never from loose files.</summary>
    public bool isLuaLoaded => false;

    public float winOrderOutTime = 2;
    /// <summary>
    /// Counted from outTime, not from the asking: a request made at 10 may block until 12 and is
    /// given up by the first sweep from 27 on.
    /// </summary>
    public float winOrderDelTime = 15;
    private readonly List<LuaCallBackStruct> winOrderList = [];
    private readonly List<LuaCallBackStruct> winOutTimeList = [];

    public void loadLuaModule(string name, LuaLoadedCallBack? callBack, string? winName, object? param)
    {
        if (moduleDic.ContainsKey(name))
        {
            if (callBack == null)
                return;
            if (winOrderList.Count > 0 || winOutTimeList.Count > 0)
            {
                // An immediate callback would overtake earlier requests, so this one queues as
                // already complete; its time 0 is not looked at.
                winOrderList.Add(new LuaCallBackStruct(name, winName, param, callBack, true, 0));
                handWinOrderCallBack();
                return;
            }
            callBack(name, winName, param);
        }
        else
        {
            var request = new LuaCallBackStruct(name, winName, param, callBack, false, Clock.Real + winOrderOutTime);
            if (callBack != null)
                winOrderList.Add(request);
            LoadManager.getInstance().LoadLua(UrlManager.getLuaPath(name), loadLuaComplete, request, loadLuaError, null, Priority, false, 0);
        }
    }

    public void loadLuaComplete(LoadRequest lr, object? paramObj)
    {
        var request = (LuaCallBackStruct)paramObj!;
        request.isLoadComplete = true;
        // While a name is in moduleDic, a second load of it unpacks nothing, so scripts already
        // read and removed from luaDic don't come back. A request given up has a null name and
        // enters nothing; a later ask loads again.
        if (request.fileName is { } name && moduleDic.TryAdd(name, true))
        {
            var pack = (LuaPackLoadParam)LoadManager.getInstance().getResource(lr, "Config")!;
            foreach (var (file, data) in pack.zipDic!)
                onDecompress(file, data);
            pack.keepTime = -1;
            LoadManager.getInstance().returnResource(pack, "Config", false);
        }
        handWinOrderCallBack();
    }

    public void loadLuaError(LoadRequest lr, object? paramObj)
    {
        var request = (LuaCallBackStruct)paramObj!;
        request.isLoadComplete = true;
        // Without a callback the answer does nothing, yet the request leaves the queue and frees
        // those behind it.
        request.callBack = null;
        // Copied first, because answering clears the request.
        var (name, winName) = (request.fileName, request.winName);
        handWinOrderCallBack();
        Log.Error($"load lua error ,winName: {winName},url: {lr.requestURl}{(lr.isTimeOut ? ", is time out ," : "")}{lr.error}");
        if (name == MainModule)
            AskAgain?.Invoke(MainModule, loadLuaScript);
    }

    public void handWinOrderCallBack()
    {
        var now = Clock.Real;
        var ready = new List<LuaCallBackStruct>();
        winOutTimeList.RemoveAll(late =>
        {
            if (late.isLoadComplete)
            {
                // Answered only after RemoveAll has ended: a callback may ask for modules and so
                // change winOutTimeList during the sweep.
                ready.Add(late);
                return true;
            }
            if (now - late.outTime < winOrderDelTime)
                return false;
            Log.Error(string.Create(CultureInfo.InvariantCulture, $"lua win order delTime:{now - late.outTime} , {winOrderDelTime},{late.fileName},{late.winName}"));
            late.setNull();
            return true;
        });
        foreach (var late in ready)
            Answer(late);

        while (winOrderList.Count > 0)
        {
            var head = winOrderList[0];
            // With A asked at 0 and B at 1, B's pack arriving at 1.5 waits for A; a call at 2.5
            // moves A to winOutTimeList and answers B.
            if (!head.isLoadComplete && (head.outTime <= 0 || now < head.outTime))
                return;
            // Out of the list before its callback runs, which may ask for further modules.
            winOrderList.RemoveAt(0);
            if (head.isLoadComplete)
            {
                Answer(head);
                continue;
            }
            Log.Error(string.Create(CultureInfo.InvariantCulture, $"lua win order outTime:{now - head.outTime} , {winOrderOutTime},{head.fileName},{head.winName}"));
            winOutTimeList.Add(head);
        }
    }

    public void clearWinOrder() => winOrderList.Clear();

    /// <summary>The module that holds a window's script.</summary>
    public string? getModuleName(string winName) => (Tables.Get("moduleRe") as ModuleReData)?.getModuleByWin(winName);

    private static void Answer(LuaCallBackStruct request)
    {
        Guard.Call(() => request.callBack?.Invoke(request.fileName, request.winName, request.param), $"the answer for module \"{request.fileName}\"");
        // Cleared last, since the lambda reads these fields when it runs.
        request.setNull();
    }
}
