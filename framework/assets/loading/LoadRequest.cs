using System.Globalization;
using Engine;

namespace Client;

public delegate void DownCompleteDelegate(LoadRequest param, object? paramObj);

public delegate void ErrorDelegate(LoadRequest request, object? paramObj);

public delegate void ProcessDelegate(LoadRequest request, float processValue, object? paramObj);

/// <summary>One of those who wait for a load, and what they want called.</summary>
public readonly record struct Requester(DownCompleteDelegate? completeFun, ErrorDelegate? errorFun, ProcessDelegate? processFun, object? customParam);

/// <summary>How a load stands after a look at it.</summary>
public enum LoadState
{
    Running,
    Done,
    Failed,
}

/// <summary>A file on its way: where it comes from, who waits for it, and the resource that it becomes.</summary>
public sealed class LoadRequest(string url, int type, int priority, bool isReal, int timestamp)
{
    /// <summary>Kept for the scripts, which set it: the loader stores nothing, neither before a resource is made nor after.</summary>
    public static int saveSdType = 1;

    /// <summary>Seconds that a try may go on without anything arriving.</summary>
    public static float TIME_OUT = 25;

    private const int MostReloads = 3;

    private readonly List<Requester> requestersList = [];
    private string? _realUrl;
    private string _stamp = "";
    private double timeOut;
    private long _received;
    private int timeOutCount;
    private WebRequest? _wwwObj;
    private LoadParam? _param;
    private float _keepTime = 25;

    /// <summary>As the caller gave it: the name of the load and of what it leaves in the cache.</summary>
    public string url { get; } = url;

    public int fileType { get; } = type;

    public int priority { get; } = priority;

    public bool isReal { get; } = isReal;

    public int timestamp { get; } = timestamp;

    public float keepTime
    {
        set => _keepTime = value;
    }

    public bool isTimeOut { get; private set; }

    public WebRequest? wwwObj => _wwwObj;

    /// <summary>Why it failed; "" when nobody knows.</summary>
    public string error { get; internal set; } = "";

    /// <summary>The full address, worked out once.</summary>
    public string requestURl
    {
        get
        {
            if (_realUrl != null)
                return _realUrl;
            _realUrl = isReal ? url : UrlManager.GetRealResourcesRootPath(url, false).rsUrl;
            return _realUrl += _stamp = UrlManager.getVersionTimestamp(timestamp);
        }
    }

    public void AddRequester(DownCompleteDelegate? completeFun, object? customParam, ErrorDelegate? errorFun, ProcessDelegate? proFun) =>
        requestersList.Add(new Requester(completeFun, errorFun, proFun, customParam));

    /// <summary>Takes over all who wait for the other.</summary>
    public void CopyRequester(LoadRequest src)
    {
        requestersList.AddRange(src.requestersList);
        src.requestersList.Clear();
    }

    public bool hasCompleteFun(DownCompleteDelegate completeFun) => requestersList.Exists(requester => requester.completeFun == completeFun);

    /// <summary>Forgets the first one with that callback; true when nobody waits any more.</summary>
    public bool DelRequester(DownCompleteDelegate completeFun)
    {
        var index = requestersList.FindIndex(requester => requester.completeFun == completeFun);
        if (index >= 0)
            requestersList.RemoveAt(index);
        return requestersList.Count == 0;
    }

    public int getRequestListCount() => requestersList.Count;

    public LoadParam? getLoadParam() => _param;

    public void startLoad()
    {
        (timeOut, _received) = (Clock.Real + TIME_OUT, 0);
        var address = requestURl;
        // To a disk the stamp would be a part of the name.
        if (address.StartsWith(UrlManager.FIX_FILE_PATH, StringComparison.Ordinal))
            address = address[..^_stamp.Length];
        _wwwObj = fileType is LoadFileType.IMG or LoadFileType.MAP ? WebRequest.Get(address, decode: static bytes => Texture.Decode(bytes)) : WebRequest.Get(address);
    }

    public void reLoad()
    {
        _wwwObj?.Dispose();
        startLoad();
    }

    public LoadState Check()
    {
        if (_wwwObj == null)
            return LoadState.Failed;
        // A large file on a slow line takes its time, and would never come if it were begun anew.
        if (_wwwObj.Received > _received)
            (timeOut, _received) = (Clock.Real + TIME_OUT, _wwwObj.Received);
        if (!_wwwObj.IsDone)
            return Clock.Real <= timeOut ? LoadState.Running : TimeOut();
        if (_wwwObj.Error != null)
            return Fail(_wwwObj.Error);
        try
        {
            if (_param == null)
                genResource();
            else
                _param.checkAsync();
            return _param!.isDone ? LoadState.Done : LoadState.Running;
        }
        catch (Exception problem)
        {
            // A damaged file must not reach further than its own load.
            _param?.Destroy(false);
            _param = null;
            return Fail(problem.Message);
        }
    }

    private LoadState Fail(string reason)
    {
        error = reason;
        Log.Error($"{requestURl} load error: {reason}");
        return LoadState.Failed;
    }

    private LoadState TimeOut()
    {
        var progress = _wwwObj!.Progress.ToString(CultureInfo.InvariantCulture);
        if (timeOutCount < MostReloads)
        {
            timeOutCount++;
            Log.Warning($"{requestURl} load out time! , reload ,{timeOutCount} , {progress}");
            reLoad();
            return LoadState.Running;
        }
        isTimeOut = true;
        error = "time out";
        Log.Error($"{requestURl} load out time! , {progress}");
        return LoadState.Failed;
    }

    private void genResource()
    {
        _param = LoadFileType.CreateParam(fileType);
        (_param.url, _param.fileType, _param.keepTime) = (url, fileType, _keepTime);
        _param.decodeFromWww(_wwwObj!);
    }

    // ---- telling those who wait: each is forgotten before his call, which may add others and take some back

    /// <summary>Calls them in order until the time is up; true when nobody waits any more. Who asks meanwhile stays for the next call.</summary>
    public bool CompleteCallBack(double loadStartTime)
    {
        for (var left = requestersList.Count; left > 0 && requestersList.Count > 0; left--)
        {
            Call(Take(0), static (request, waiting) => waiting.completeFun?.Invoke(request, waiting.customParam));
            if (Clock.Real > loadStartTime)
                break;
        }
        return requestersList.Count == 0;
    }

    public void CompleteCallBack() => CompleteCallBack(double.MaxValue);

    public void ErrorCallBack()
    {
        while (requestersList.Count > 0)
            Call(Take(requestersList.Count - 1), static (request, waiting) => waiting.errorFun?.Invoke(request, waiting.customParam));
    }

    private Requester Take(int place)
    {
        var requester = requestersList[place];
        requestersList.RemoveAt(place);
        return requester;
    }

    public void ProcessCallBack()
    {
        for (var i = 0; i < requestersList.Count && _wwwObj != null; i++)
            Call(requestersList[i], static (request, waiting) => waiting.processFun?.Invoke(request, request._wwwObj!.Progress, waiting.customParam));
    }

    private void Call(in Requester requester, Action<LoadRequest, Requester> tell)
    {
        try
        {
            tell(this, requester);
        }
        catch (Exception problem)
        {
            // The others have a right to their answer.
            Log.Exception(problem, $"a callback for {url}");
        }
    }

    /// <summary>Ends the request. What it loaded lives on in the cache.</summary>
    public void clear()
    {
        _wwwObj?.Dispose();
        requestersList.Clear();
        _param = null;
    }
}
