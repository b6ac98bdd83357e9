using Engine;

namespace Client;

public delegate void EVENT_VOID();

/// <param name="progress">0 to 1.</param>
/// <param name="speed">Bytes a second.</param>
public delegate void EVENT_ELEMENT_ASSETS_PROGRESS(float progress, float speed, long hasSize, long totalSize);

public delegate void EVENT_ELEMENT_ASSETS_ERROR(int error);

/// <summary>
/// Downloads single assets while the game runs. It first asks how large they are and leaves out those that the server does not
/// have. The error callback gets the number of files that did not come; the completion callback comes in any case.
/// The client offers it to games and does not use it itself.
/// </summary>
public sealed class CAssetLoaderManager : Component
{
    private const int AtOnce = 3;
    private const string Mark = "@@@@@loader_mgr ===============";

    private static CAssetLoaderManager? m_instance;

    private EVENT_ELEMENT_ASSETS_PROGRESS? m_luaFnProgress;
    private EVENT_ELEMENT_ASSETS_ERROR? m_luaFnError;
    private EVENT_VOID? m_luaFnComplete;
    private Downloads? _downloads;
    private Routine? _probe;
    private TransferMeter _transfer = new(0);
    private bool m_isPause;

    public static CAssetLoaderManager getInstance()
    {
        if (!m_instance.Exists())
            m_instance = ContainerUtil.getConainer("camRoot")!.Add<CAssetLoaderManager>();
        return m_instance;
    }

    public void DownloadAssets(string[]? assets, EVENT_ELEMENT_ASSETS_PROGRESS? fnProgress, EVENT_ELEMENT_ASSETS_ERROR? fnError, EVENT_VOID? fnComplete)
    {
        if (assets == null || assets.Length == 0)
        {
            Log.Error($"{Mark} assets is null");
            return;
        }
        (m_luaFnProgress, m_luaFnError, m_luaFnComplete) = (fnProgress, fnError, fnComplete);
        _probe?.Stop();
        _downloads?.Stop();
        _probe = Run(LoadAssetsRunner([.. assets.Distinct()]));
    }

    public void DownloadAssetsByLua(LuaTable assetsTbl, LuaFunction? fnProgress, LuaFunction? fnError, LuaFunction? fnComplete) => DownloadAssets(
        [.. assetsTbl.ToArray().Select(LuaText.Of)],
        (progress, speed, hasSize, size) => fnProgress?.Call(progress, speed, hasSize, size),
        error => fnError?.Call(error),
        () => fnComplete?.Call());

    private static string UrlOf(string name, string versionKey) =>
        Utils.EscapeCharacter($"{GlobalPath.AssetsUrl}{name}?r={SceneData.market}{GameData.getInstance().GetLocalValue(versionKey)}");

    private IEnumerator<Wait> LoadAssetsRunner(string[] names)
    {
        var (total, files) = (0L, new List<Download>());
        foreach (var name in names)
        {
            // Only the head of the answer matters; leaving the loop's turn breaks the rest off.
            using var probe = WebRequest.Get(UrlOf(name, GameData.key_miniVersion));
            yield return Wait.Until(() => probe.IsDone || probe.Length > 0);
            // A server that announces no length has sent the whole file.
            var size = Math.Max(probe.Length, probe.Received);
            if (size == 0 || probe.Error != null || Folders.Inside(GlobalPath.PATH_ASSETBUNDLE, name) is not { } path)
            {
                Log.Error($"{Mark} asset : {name} \n exception : {probe.Error}");
                continue;
            }
            total += size;
            files.Add(new Download(name, UrlOf(name, GameData.key_bigVersion), CSubPackageManager.StoreOf(path)));
        }
        _transfer = new TransferMeter(total);
        _downloads = new Downloads(this, AtOnce, $"{Mark} AsyncDownloadCoroutine")
        {
            Arrived = (_, bytes) =>
            {
                _transfer.Has += bytes;
                if (!m_isPause)
                    m_luaFnProgress?.Invoke(Math.Min(_transfer.Progress, 1), _transfer.Speed(), _transfer.Has, _transfer.Total);
            },
            Ended = lost => DownLoadFinish(names.Length - files.Count + lost.Count),
        };
        _downloads.Start(files, m_isPause);
    }

    private void DownLoadFinish(int missing)
    {
        Log.Info($"{Mark} DownLoadFinish, {missing} missing");
        var (error, complete) = (m_luaFnError, m_luaFnComplete);
        (m_luaFnProgress, m_luaFnError, m_luaFnComplete) = (null, null, null);
        if (missing > 0)
            error?.Invoke(missing);
        complete?.Invoke();
    }

    public void Pause(bool pause)
    {
        Log.Info($"{Mark} Pause: {pause}");
        m_isPause = pause;
        _downloads?.Pause(pause);
    }
}
