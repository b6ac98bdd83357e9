using System.Text;
using Engine;

namespace Client;

/// <summary>
/// The installed package holds only a part of the assets; the others come in numbered sub-packages. The start fetches the lists of
/// all of them, by which the loader finds single files; the scripts have whole ones downloaded, one after the other.
/// </summary>
[Scripted]
public sealed class CSubPackageManager : Component
{
    private const int FirstPackage = 2;
    private const int MostPackageTries = 20;
    private const int MostListTries = 5;
    private const int AtOnce = 3;
    private const string Mark = "@@@@@subpackage_mgr ===============";

    private static CSubPackageManager? m_instance;

    private LuaTable? m_luaFnCaller;
    private LuaFunction? m_luaFnProgress;
    private LuaFunction? m_luaFnError;
    private Routine? _check;
    private Downloads? _downloads;
    private TransferMeter _transfer = new(0);
    private bool m_isPause;
    private int downloadCount;
    private double downTime;
    private bool _fetchesLists;

    public static CSubPackageManager getInstance()
    {
        if (!m_instance.Exists())
            m_instance = ContainerUtil.getConainer("camRoot")!.Add<CSubPackageManager>();
        return m_instance;
    }

    /// <summary>Ends all downloads; the next one begins with a manager of its own.</summary>
    [Unscripted]
    public static void Stop()
    {
        if (m_instance.Exists())
            m_instance.DestroyNow();
    }

    [Unscripted] public long totalSize => _transfer.Total;

    [Unscripted] public long hasSize => _transfer.Has;

    private static int LastPackage => UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_subpackageTotal));

    public bool IsCanDownloadPackage() => CHotfixManagerNew.isCanHotfix;

    // ---- the scripts that listen

    public void AddCallFunc(LuaFunction? fnProgress, LuaFunction? fnError, LuaTable? fnCaller) =>
        (m_luaFnProgress, m_luaFnError, m_luaFnCaller) = (fnProgress, fnError, fnCaller);

    public void ClearCallFunc() => AddCallFunc(null, null, null);

    private void Tell(LuaFunction? function, params object?[] values)
    {
        if (function is { IsReleased: false })
            Guard.Call(() => function.Call(m_luaFnCaller == null ? values : [m_luaFnCaller, .. values]), "a listener of the downloads");
    }

    private void Refuse(int code, string job)
    {
        Log.Error($"{Mark} {job} Fail: {code}");
        Tell(m_luaFnError, code);
    }

    private void CallProgress(float progress)
    {
        var speed = _transfer.Speed();
        if (!m_isPause)
            Tell(m_luaFnProgress, progress, speed);
    }

    // ---- a whole sub-package

    /// <summary>Downloads the sub-package and then all that follow it. The last caller is the one that hears of it.</summary>
    public void BeginSubPackage(int index, LuaFunction? fnProgress, LuaFunction? fnError, LuaTable? fnCaller = null)
    {
        AddCallFunc(fnProgress, fnError, fnCaller);
        Begin(index);
    }

    private void Begin(int index)
    {
        _check?.Stop();
        _downloads?.Stop();
        downTime = Clock.Real;
        Log.Info($"{Mark} BeginSubPackage Url: {SubPackage.CheckUrl(index)}");
        _check = Run(BeginSubPackageRunner(index));
    }

    private IEnumerator<Wait> BeginSubPackageRunner(int index)
    {
        var reply = Inquiry.Start(this, SubPackage.CheckUrl(index), MostPackageTries, "请求分包参数失败");
        yield return Wait.For(reply);
        Log.Info($"{Mark} ReHttpSubPackageCheck.DataAsText: {reply.Text}");
        var (package, code) = SubPackage.Parse(reply.Text);
        if (package == null)
        {
            Refuse(code, "ReHttpSubPackageCheck");
            yield break;
        }
        _transfer = new TransferMeter(package.Size);
        // The list comes first, as a file like the others, and says what they are.
        string[] names = [];
        var folder = GlobalPath.PATH_ASSETBUNDLE;
        var list = new Download(package.ListName, package.UrlOf(package.ListName), bytes =>
        {
            Utils.WriteWhole(folder + package.ListName, bytes);
            names = Encoding.UTF8.GetString(bytes).Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        });
        Fetch([list], null, lost =>
        {
            if (lost.Count > 0)
                Refuse(SubPackage.Unusable, "SubPackage List");
            else if (names.Length == 0)
                Refuse(SubPackage.NoFiles, "SubPackage List");
            else
                FetchFiles(index, package, names);
        });
    }

    private void FetchFiles(int index, SubPackage package, string[] names)
    {
        var folder = GlobalPath.PATH_ASSETBUNDLE;
        var missing = new List<Download>();
        foreach (var name in names.Distinct())
        {
            if (Folders.Inside(folder, name) is not { } path)
            {
                Log.Error($"{Mark} A list names a place outside the assets: {name}");
                Refuse(SubPackage.Unusable, "SubPackage List");
                return;
            }
            if (File.Exists(path))
                _transfer.Has += new FileInfo(path).Length;
            else
                missing.Add(new Download(name, package.UrlOf(name), StoreOf(path)));
        }
        Fetch(missing, OnArrived, lost =>
        {
            if (lost.Count > 0)
                Refuse(SubPackage.Unusable, "SubPackage Download");
            else
                DownLoadFinish(index, package);
        });
    }

    private void OnArrived(Download file, int bytes)
    {
        downloadCount++;
        _transfer.Has += bytes;
        CallProgress(Math.Min(_transfer.Progress, 1));
    }

    private void Fetch(IEnumerable<Download> files, Action<Download, int>? arrived, Action<IReadOnlyList<Download>> ended)
    {
        _downloads = new Downloads(this, AtOnce, $"{Mark} AsyncDownloadCoroutine") { Arrived = arrived, Ended = ended };
        _downloads.Start(files, m_isPause);
    }

    /// <summary>The archive itself comes last: as long as it is missing, the next download unpacks it again.</summary>
    internal static Action<byte[]> StoreOf(string path)
    {
        var unpacked = path.EndsWith(GlobalPath.Extension_Zip, StringComparison.Ordinal)
            ? path[..^GlobalPath.Extension_Zip.Length] + UrlManager.FIX_SUFFIX
            : null;
        return bytes =>
        {
            if (File.Exists(path))
                return;
            if (bytes.Length == 0)
                throw new InvalidDataException($"{path} has arrived empty.");
            if (unpacked != null && !File.Exists(unpacked))
                UtilityZip.Unpack(new MemoryStream(bytes, writable: false), Path.GetDirectoryName(path)!, null);
            Utils.WriteWhole(path, bytes);
        };
    }

    private void DownLoadFinish(int index, SubPackage package)
    {
        Log.Info($"{Mark} DownLoadFinish package id: {package.Id}");
        GameData.getInstance().Save(GameData.key_subpackageIndex, package.Id.ToString(System.Globalization.CultureInfo.InvariantCulture));
        // Also to one who has paused meanwhile: nothing else would tell him.
        Tell(m_luaFnProgress, 1f, _transfer.Speed());
        Log.Info($"{Mark} DownLoadFinish 第{package.Id}个分包下载时间：{Clock.Real - downTime:0.0} downloadCount={downloadCount}");
        // One that calls itself by an earlier number must not lead back there for ever.
        var last = Math.Max(index, package.Id);
        if (last < LastPackage)
            Begin(last + 1);
        else
            ClearCallFunc();
    }

    /// <summary>What is on its way still arrives; nothing new begins until the downloads go on.</summary>
    public void Pause(bool pause)
    {
        Log.Info($"{Mark} Pause: {pause}");
        m_isPause = pause;
        _downloads?.Pause(pause);
    }

    // ---- the lists of all sub-packages

    [Unscripted]
    public void DownAllSubAssetList()
    {
        if (!_fetchesLists)
            Run(DownSubAssetLists());
    }

    private IEnumerator<Wait> DownSubAssetLists()
    {
        _fetchesLists = true;
        try
        {
            for (var number = FirstPackage; number <= LastPackage; number++)
            {
                var reply = Inquiry.Start(this, SubPackage.CheckUrl(number), MostListTries, "请求分包参数失败", $"{Mark} 分包下载路径：");
                yield return Wait.For(reply);
                var (package, code) = SubPackage.Parse(reply.Text);
                if (package == null)
                {
                    Refuse(code, "SubPackage Request");
                    yield break;
                }
                using var list = WebRequest.Get(package.UrlOf(package.ListName));
                yield return Wait.Until(Downloads.EndOrSilence(list));
                if (!list.IsDone || list.Error != null)
                {
                    Log.Error($"{Mark} AsyncDownloadAssetList fail : {list.Error ?? Downloads.Silence}\n{list.Url}");
                    yield break;
                }
                // The old list serves until the new one is here.
                Utils.saveFileToLocale(GlobalPath.PATH_CONFIG + package.ListName, list.Bytes);
            }
            Log.Info($"{Mark} 全部分包资源清单下载完毕");
        }
        finally
        {
            _fetchesLists = false;
        }
    }
}
