/*
 * Load answers an address from asset_map, joins a request already in waitForLoading or loading, or
 * queues a new one. startLoad moves requests from the first list to the second as the limits of
 * their kind allow. CheckLoading polls them; Finish puts the result into asset_map and the request
 * into asyncRequestData, from where TellLoaded calls the waiting callers, while Fail counts the
 * failure and tells it through _failed. Without OnFrame no load comes to its end. Whoever takes a
 * resource with getResource must hand it back with returnResource under the same name, or
 * disposeAsset passes it over.
 */
using Engine;

namespace Client;

/// <summary>
/// Loads every file of the game: by priority, a few of each kind at once, each only once however many ask for it. What is loaded
/// is kept by its address until nobody needs it. <see cref="OnFrame"/> runs once in each fixed step; callbacks come in the step
/// after the load.
/// </summary>
public sealed class LoadManager
{
    /// <summary>
    /// These numbers index loadingLimit and loadMark, so they must run from 0 without gaps and have
    /// an entry there; otherwise MayStart and Rest read past the arrays.
    /// </summary>
    public const int LOADER_TYPE_N = 0;
    public const int LOADER_TYPE_T = 1;
    public const int LOADER_TYPE_U = 2;
    public const int LOADER_TYPE_M = 3;
    public const int LOADER_TYPE_B = 4;

    private const float PauseSeconds = 0.05f;
    private const int UsualErrorLimit = 3;

    /// <summary>
    /// The most loads of a kind at once, in the order of the LOADER_TYPE constants: two of
    /// LOADER_TYPE_T, but one of LOADER_TYPE_U.
    /// </summary>
    private static readonly int[] loadingLimit = [5, 2, 1, 5, 3];
    /// <summary>
    /// Has to stay below loadingLimit: static fields are set in the order of the text, and the new
    /// instance sizes loadMark from that array, which would still be null.
    /// </summary>
    private static readonly LoadManager _instance = new();

    private readonly Dictionary<string, LoadParam> asset_map = [];
    /// <summary>
    /// Failed requests by address since the last success; Finish and clearError drop the count.
    /// </summary>
    private readonly Dictionary<string, int> error_map = [];
    private readonly List<LoadRequest> waitForLoading = [];
    private readonly List<LoadRequest> loading = [];

    // Loads whose callers hear of them at the beginning of the next step.
    private readonly Dictionary<string, LoadRequest> asyncRequestData = [];
    private readonly List<LoadRequest> _failed = [];
    /// <summary>
    /// For each kind, the clock reading before which no further load of it starts; 0 means no
    /// pause.
    /// </summary>
    private readonly double[] loadMark = new double[loadingLimit.Length];
    /// <summary>
    /// The clock reading after which CleanUp may call UnloadUnused again; lastDisposeTime is the
    /// same for its disposeAsset.
    /// </summary>
    private double lastUnloadTime = 160;
    private double lastDisposeTime = 140;
    private int _unloadIntervalTime = 160;
    private int _checkDisposeTime = 140;

    /// <summary>Callbacks wait for the next step; the scripts can have them at once.</summary>
    public bool isAsyncRequest = true;

    /// <summary>Seconds that one step may take.</summary>
    public float checkExeTime = 9999;

    /// <summary>Seconds that a file of an address and a kind is to be kept, whatever its caller says; 0 or less leaves it to the caller.</summary>
    internal Func<string, int, float>? KeepTimeOf { get; set; }

    /// <summary>Gives back the memory of what nobody refers to any more.</summary>
    internal Action? UnloadUnused { get; set; }

    public static LoadManager getInstance() => _instance;

    /// <summary>
    /// A new interval also restarts the wait: 60 makes the next unload due 60 seconds from now,
    /// whatever was due before.
    /// </summary>
    public int unloadIntervalTime
    {
        set => (_unloadIntervalTime, lastUnloadTime) = (value, Now + value);
    }

    public int checkDisposeTime
    {
        set => (_checkDisposeTime, lastDisposeTime) = (value, Now + value);
    }

    private static double Now => Clock.Real;

    // ---- asking

    public void Load(
        int fileType, string? url, DownCompleteDelegate? completeFun, object? customParam, int priority,
        ErrorDelegate? errorFun, ProcessDelegate? proFun, float keepTime, bool isReal, int timestamp, int errMaxNum)
    {
        if (string.IsNullOrEmpty(url))
            return;
        // An errMaxNum of 0 or less turns the refusal off. With 3, three failed requests are let
        // through and the fourth is refused without a download.
        if (errMaxNum >= 1 && error_map.GetValueOrDefault(url) >= errMaxNum)
        {
            var refused = new LoadRequest(url, fileType, priority, isReal, timestamp) { error = "failed too often" };
            refused.AddRequester(completeFun, customParam, errorFun, null);
            // Queued rather than called here, so the error callback comes from OnFrame and not
            // from inside the caller's own Load.
            _failed.Add(refused);
            return;
        }
        if (asset_map.TryGetValue(url, out var cached))
        {
            if (cached.checkRes())
            {
                AnswerFromCache(cached, new LoadRequest(url, fileType, priority, isReal, timestamp), completeFun, customParam);
                return;
            }
            // A resource that can no longer be handed out leaves the cache, and the request goes
            // on as if the address were new.
            cached.Destroy(false);
            asset_map.Remove(url);
        }

        if (Pending(url) is not { } request)
        {
            request = new LoadRequest(url, fileType, priority, isReal, timestamp);
            Enqueue(request);
        }
        // Each caller who joins overwrites the keep time, so the last one before the resource is
        // built decides. A configured 60 beats the caller's 30; a configured 0, or no KeepTimeOf,
        // leaves 30.
        request.keepTime = KeepTimeOf?.Invoke(url, fileType) is > 0 and var configured ? configured : keepTime;
        // Callers of an earlier load who have not been told yet move over to this request; Finish
        // would otherwise overwrite their entry and they would hear nothing.
        if (isAsyncRequest && asyncRequestData.Remove(url, out var untold))
            request.CopyRequester(untold);
        request.AddRequester(completeFun, customParam, errorFun, proFun);
        startLoad(Now + checkExeTime);
    }

    public void LoadImg(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, float keepTime, int timestamp, bool isReal) =>
        Load(LoadFileType.IMG, url, completeFun, customParam, priority, errorFunc, proFunc, keepTime, isReal, timestamp, UsualErrorLimit);

    /// <summary>
    /// With a keep time of 0 the text may go at the first sweep that finds no holder, unless
    /// KeepTimeOf sets a longer one.
    /// </summary>
    public void LoadLua(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, bool isReal, int timestamp) =>
        Load(LoadFileType.LUA, url, completeFun, customParam, priority, errorFunc, proFunc, 0, isReal, timestamp, UsualErrorLimit);

    public void LoadSceneZemi3d(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, float keepTime, bool isReal, int timestamp) =>
        Load(LoadFileType.ZEMI3D, url, completeFun, customParam, priority, errorFunc, proFunc, keepTime, isReal, timestamp, UsualErrorLimit);

    public void LoadShader(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, float keepTime, bool isReal, int timestamp) =>
        Load(LoadFileType.SHADER, url, completeFun, customParam, priority, errorFunc, proFunc, keepTime, isReal, timestamp, UsualErrorLimit);

    public void LoadModuleResource(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, float keepTime, int timestamp) =>
        Load(LoadFileType.ATLAS, url, completeFun, customParam, priority, errorFunc, proFunc, keepTime, false, timestamp, UsualErrorLimit);

    /// <summary>
    /// isReal is true, so the address is used as given, without the resource root in front; the
    /// version stamp is still added.
    /// </summary>
    public void LoadJson(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, int timestamp, int errMaxNum) =>
        Load(LoadFileType.JSON, url, completeFun, customParam, priority, errorFunc, proFunc, 0, true, timestamp, errMaxNum);

    public void LoadAudio(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, int timestamp) =>
        Load(LoadFileType.AUDIO, url, completeFun, customParam, priority, errorFunc, proFunc, 30, false, timestamp, UsualErrorLimit);

    public void LoadFont(string url, DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFunc, ProcessDelegate? proFunc, int priority, int timestamp) =>
        Load(LoadFileType.FONT, url, completeFun, customParam, priority, errorFunc, proFunc, 0, true, timestamp, UsualErrorLimit);

    private void AnswerFromCache(LoadParam cached, LoadRequest request, DownCompleteDelegate? completeFun, object? customParam)
    {
        if (completeFun == null)
            return;
        if (isAsyncRequest)
        {
            // Renews the keep time, while the entry in asyncRequestData keeps disposeAsset away
            // until the caller has been told.
            cached.addKeepTime();
            if (!asyncRequestData.TryAdd(request.url, request))
                request = asyncRequestData[request.url];
        }
        request.AddRequester(completeFun, customParam, null, null);
        // Without waiting, the callback runs here, before Load returns to its caller.
        if (!isAsyncRequest)
            request.CompleteCallBack();
    }

    /// <summary>Trades places, from the front, with each that is less urgent: those of one priority may change their order.</summary>
    private void Enqueue(LoadRequest request)
    {
        // Relies on the list being sorted already. Adding 4 to 5, 3, 1 gives 5, 3, 1, 4; the 4
        // trades with 3, then the 3 at the end trades with 1, which leaves 5, 4, 3, 1.
        waitForLoading.Add(request);
        for (var i = 0; i < waitForLoading.Count; i++)
        {
            if (waitForLoading[i].priority < waitForLoading[^1].priority)
                (waitForLoading[i], waitForLoading[^1]) = (waitForLoading[^1], waitForLoading[i]);
        }
    }

    private LoadRequest? Pending(string url) =>
        waitForLoading.Find(request => request.url == url) ?? loading.Find(request => request.url == url);

    // ---- holding

    /// <summary>The resource, if it is here, without holding it.</summary>
    internal LoadParam? Cached(string url) => asset_map.GetValueOrDefault(url);

    /// <summary>
    /// Adds one hold under the name in charge; each successful call needs its own returnResource
    /// with that name.
    /// </summary>
    public LoadParam? getResource(string url, string charge)
    {
        var resource = Cached(url);
        resource?.getOut(charge);
        return resource;
    }

    public LoadParam? getResource(LoadRequest lr, string charge) => getResource(lr.url, charge);

    public bool hasResource(string url) => asset_map.ContainsKey(url);

    public bool hasResource(LoadRequest lr) => hasResource(lr.url);

    public void returnResource(LoadParam? lp, string charge, bool removeNow)
    {
        if (lp == null)
            return;
        lp.returnTo(charge);
        if (removeNow)
            RemoveUnused(lp);
    }

    public void returnResource(BekLoadParam? lp, string charge, string modelStrm, SceneObject? go, bool removeNow)
    {
        if (lp == null)
            return;
        lp.returnTo(charge, modelStrm, go);
        if (removeNow)
            RemoveUnused(lp);
    }

    private void RemoveUnused(LoadParam resource)
    {
        // The true leaves the keep time out of the question, but callers who are still to be told
        // keep the resource alive.
        if (!resource.checkDispose(true) || asyncRequestData.GetValueOrDefault(resource.url)?.getRequestListCount() > 0)
            return;
        asyncRequestData.Remove(resource.url);
        // A newer resource may stand under the same address by now; only the one handed in is
        // taken out.
        if (asset_map.GetValueOrDefault(resource.url) == resource)
            asset_map.Remove(resource.url);
        resource.Destroy(false);
    }

    // ---- taking back

    /// <summary>One caller no longer waits. A load that runs already goes on and ends in the cache.</summary>
    public void removeLoad(string? url, DownCompleteDelegate? completeFun)
    {
        if (string.IsNullOrEmpty(url) || completeFun == null)
            return;
        // Takes the first match only, so a caller who asked twice with one callback has to take it
        // back twice.
        var request = waitForLoading.Concat(loading).Concat(asyncRequestData.Values).Concat(_failed)
            .FirstOrDefault(request => request.url == url && request.hasCompleteFun(completeFun));
        // Only a request that has not started is dropped; for one from the other lists this Remove
        // finds nothing.
        if (request?.DelRequester(completeFun) == true)
            waitForLoading.Remove(request);
    }

    public void RemoveResourceNowAll(string url, bool unloadAllLoadedObjects)
    {
        // Drops the callers without calling them, and the resource goes even if somebody holds it.
        RemoveAsyncRequestData(url);
        if (asset_map.Remove(url, out var resource))
        {
            resource.Destroy(unloadAllLoadedObjects);
        }
        else if (Pending(url) is { } request)
        {
            // A load broken off while running still makes its kind pause, as one that ended would.
            if (loading.Remove(request))
                Rest(request);
            waitForLoading.Remove(request);
            // It may be half built.
            request.getLoadParam()?.Destroy(unloadAllLoadedObjects);
            request.clear();
        }
    }

    public void RemoveAsyncRequestData(string url) => asyncRequestData.Remove(url);

    /// <summary>Destroys what nobody holds: all of it, or only what has outstayed its time.</summary>
    public int disposeAsset(bool delNoUse, List<int>? checkTypes, bool removeAll)
    {
        lastDisposeTime = Now + _checkDisposeTime;
        // A null checkTypes lets all kinds pass, because null differs from false. The array is
        // made first, since the loop below changes asset_map.
        var unused = asset_map.Where(entry => !asyncRequestData.ContainsKey(entry.Key)
            && entry.Value.checkDispose(delNoUse)
            && checkTypes?.Contains(entry.Value.fileType) != false).ToArray();
        foreach (var (url, resource) in unused)
        {
            resource.Destroy(removeAll);
            asset_map.Remove(url);
        }
        return unused.Length;
    }

    /// <summary>Other files have taken the place of these: breaks off those on their way, or they would pass for the new ones.</summary>
    internal void Forget(params List<int> kinds)
    {
        // Copied first, because RemoveResourceNowAll changes the lists being walked. Resources
        // whose callers have all been told go in disposeAsset instead, and only if nobody holds
        // them.
        foreach (var request in waitForLoading.Concat(loading).Concat(asyncRequestData.Values).Where(request => kinds.Contains(request.fileType)).ToArray())
            RemoveResourceNowAll(request.url, true);
        disposeAsset(true, kinds, true);
    }

    /// <summary>Gives files that failed too often another chance.</summary>
    public void clearError() => error_map.Clear();

    public void clearError(string url) => error_map.Remove(url);

    // ---- the step

    public void OnFrame()
    {
        var end = Now + checkExeTime;
        // Who tries again at once hears in the next step.
        for (var left = _failed.Count; left > 0; left--)
            TellFailed(_failed[0]);
        // Telling comes before checking, so what finishes in this step is told in the next. Once
        // the time is up, nothing new starts and nothing is cleaned up.
        if (!TellLoaded(end) || !CheckLoading(end))
            return;
        if (loading.Count == 0 && waitForLoading.Count == 0)
            CleanUp();
        else
            startLoad(end);
    }

    private void TellFailed(LoadRequest request)
    {
        // The request stays in _failed while its callbacks run, so removeLoad can still find those
        // who wait in it.
        request.ErrorCallBack();
        request.clear();
        _failed.Remove(request);
    }

    private bool TellLoaded(double end)
    {
        if (asyncRequestData.Count == 0)
            return true;
        // Callbacks may load or remove, which changes the dictionary; hence the copy of the keys
        // and the fresh lookup for each.
        foreach (var url in asyncRequestData.Keys.ToArray())
        {
            if (asyncRequestData.TryGetValue(url, out var request))
                TellLoaded(request, end);
            // Looked at after the call, so at least one request gets its turn even in a step that
            // is already late.
            if (Now > end)
                return false;
        }
        return true;
    }

    private void TellLoaded(LoadRequest request, double end)
    {
        // Callers left over when the time ran out keep the entry for the next step. A callback may
        // also have removed or replaced the entry, which must then be left alone.
        if (!request.CompleteCallBack(end) || asyncRequestData.GetValueOrDefault(request.url) != request)
            return;
        asyncRequestData.Remove(request.url);
        request.clear();
    }

    private bool CheckLoading(double end)
    {
        for (var i = 0; i < loading.Count; i++)
        {
            var request = loading[i];
            var state = request.Check();
            if (state == LoadState.Running)
            {
                request.ProcessCallBack();
            }
            else
            {
                // Has to leave the list before any callback runs, or a caller asking again for the
                // address would join a load that is over.
                loading.Remove(request);
                i--;
                Rest(request);
                if (state == LoadState.Done)
                    Finish(request);
                else
                    Fail(request);
            }
            if (Now > end)
                return false;
        }
        return true;
    }

    private void Finish(LoadRequest request)
    {
        error_map.Remove(request.url);
        if (asset_map.Remove(request.url, out var old))
            old.Destroy(false);
        // The resource is there because Check reports Done only after building it. It must be in
        // the cache before anyone is told, since callbacks fetch it by address.
        asset_map[request.url] = request.getLoadParam()!;
        asyncRequestData[request.url] = request;
        if (!isAsyncRequest)
            TellLoaded(request, double.MaxValue);
    }

    private void Fail(LoadRequest request)
    {
        // Counts once for the whole request, however many reloads it made after timing out.
        error_map[request.url] = error_map.GetValueOrDefault(request.url) + 1;
        _failed.Add(request);
        TellFailed(request);
    }

    private void CleanUp()
    {
        // Reached only when nothing waits or loads. One step does one of the two jobs, and
        // disposal goes first when both are due.
        if (Now > lastDisposeTime)
        {
            disposeAsset(false, null, false);
        }
        else if (Now > lastUnloadTime)
        {
            lastUnloadTime = Now + _unloadIntervalTime;
            UnloadUnused?.Invoke();
        }
    }

    private void startLoad(double end)
    {
        for (var i = 0; i < waitForLoading.Count; i++)
        {
            var request = waitForLoading[i];
            // A kind that is full is skipped, not waited for: with two images loading, an atlas
            // stays in the queue while a JSON file behind it starts.
            if (!MayStart(getLoadType(request.fileType)))
                continue;
            waitForLoading.RemoveAt(i--);
            loading.Add(request);
            request.startLoad();
            if (Now > end)
                return;
        }
    }

    private bool MayStart(int kind)
    {
        var running = 0;
        foreach (var request in loading)
        {
            if (getLoadType(request.fileType) == kind)
                running++;
        }
        return running < loadingLimit[kind] && Now >= loadMark[kind];
    }

    /// <summary>Kinds that are heavy to finish pause between two loads.</summary>
    private void Rest(LoadRequest ended)
    {
        var kind = getLoadType(ended.fileType);
        // A texture that ends at 10.00 holds back the next of its kind until 10.05; the other
        // kinds may start at once.
        loadMark[kind] = kind is LOADER_TYPE_T or LOADER_TYPE_U or LOADER_TYPE_B ? Now + PauseSeconds : 0;
    }

    /// <summary>
    /// Kinds that share a result share its limit and its pause: images, atlases and fonts together
    /// get two places.
    /// </summary>
    private static int getLoadType(int fileType) => fileType switch
    {
        LoadFileType.IMG or LoadFileType.ATLAS or LoadFileType.FONT => LOADER_TYPE_T,
        LoadFileType.ZEMI3D => LOADER_TYPE_U,
        LoadFileType.MAP or LoadFileType.ZIP => LOADER_TYPE_M,
        _ => LOADER_TYPE_N,
    };
}
