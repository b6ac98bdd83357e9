using Engine;

namespace Client;

/// <summary>
/// A file that one owner needs: asked for, held under the owner's name, and given back once, also when the owner ends while it is
/// still on its way. Either callback may come at once or in a later step.
/// </summary>
public sealed class LoadedFile(string owner)
{
    private const int UsualErrorLimit = 3;

    private Action? _loaded;
    private Action? _failed;
    private Action<float>? _progress;
    private bool _isWaiting;

    public string? Url { get; private set; }

    /// <summary>The resource while it is held.</summary>
    public LoadParam? Resource { get; private set; }

    public bool IsLoading => _isWaiting;

    /// <summary>Why the last load failed.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The same for a line of the log, with the address.</summary>
    public string ErrorAt { get; private set; } = "";

    /// <param name="kind">One of <see cref="LoadFileType"/>.</param>
    /// <param name="keepSeconds">How long the file stays after its last owner.</param>
    /// <param name="progress">Hears how much is here, from 0 to 1.</param>
    /// <param name="isFullAddress">The address is complete, and not one of our resources.</param>
    public void Load(
        int kind, string url, Action loaded, Action? failed = null, int priority = 50, float keepSeconds = 60, Action<float>? progress = null, bool isFullAddress = false)
    {
        Release();
        // The loader has no answer to an empty address.
        if (url.Length == 0)
            return;
        Url = url;
        Error = "";
        _loaded = loaded;
        _failed = failed;
        _progress = progress;
        _isWaiting = true;
        LoadManager.getInstance().Load(
            kind, url, OnLoaded, null, priority, OnFailed, progress == null ? null : OnProgress, keepSeconds, isFullAddress, 0, UsualErrorLimit);
    }

    public void Release(bool removeNow = false)
    {
        if (_isWaiting)
            LoadManager.getInstance().removeLoad(Url, OnLoaded);
        var held = Resource;
        Forget();
        LoadManager.getInstance().returnResource(held, owner, removeNow);
    }

    private void OnLoaded(LoadRequest request, object? param)
    {
        if (!_isWaiting || request.url != Url)
            return;
        Resource = LoadManager.getInstance().getResource(request, owner);
        if (Resource == null)
        {
            OnFailed(request, param);
            return;
        }
        _isWaiting = false;
        _loaded?.Invoke();
    }

    private void OnProgress(LoadRequest request, float progress, object? param)
    {
        if (_isWaiting && request.url == Url)
            _progress?.Invoke(progress);
    }

    private void OnFailed(LoadRequest request, object? param)
    {
        if (!_isWaiting || request.url != Url)
            return;
        var failed = _failed;
        Forget();
        Error = request.error;
        ErrorAt = $",url: {request.requestURl}{(request.isTimeOut ? ", is time out ," : "")} {request.error}";
        failed?.Invoke();
    }

    private void Forget()
    {
        Url = null;
        Resource = null;
        _loaded = null;
        _failed = null;
        _progress = null;
        _isWaiting = false;
    }
}

/// <summary>A copy of a model out of a bundle, for one owner; it goes back to the copies that wait there for their next use.</summary>
public sealed class LoadedModel(string owner)
{
    private readonly LoadedFile _file = new(owner);
    private string _model = "";

    public SceneObject? Object { get; private set; }

    public string? Url => _file.Url;

    public BekLoadParam? Bundle => _file.Resource as BekLoadParam;

    /// <summary>Why the file has not come; empty when it only lacks the model.</summary>
    public string Error => _file.Error;

    /// <param name="most">Copies that may be in use at once; -1 for any number. One too many counts as failed.</param>
    public void Load(string url, string model, Action loaded, Action? failed = null, int priority = 50, float keepSeconds = 60, int most = -1)
    {
        Release();
        _model = model;
        _file.Load(LoadFileType.ZEMI3D, url, TakeCopy, failed, priority, keepSeconds);

        void TakeCopy()
        {
            Object = Bundle?.getGameObject(model, most);
            if (Object != null)
            {
                loaded();
                return;
            }
            _file.Release();
            failed?.Invoke();
        }
    }

    /// <summary>Ends the copy, which is no longer as it was made.</summary>
    public void Discard()
    {
        var copy = Object;
        Object = null;
        copy?.DestroyNow();
        if (copy != null)
            Bundle?.Discard(_model, copy);
        _file.Release();
    }

    public void Release(bool removeNow = false)
    {
        var copy = Object;
        Object = null;
        // The copy goes back first: the file must not leave while one is out.
        if (copy != null)
            Bundle?.Park(_model, copy);
        _file.Release(removeNow);
    }
}
