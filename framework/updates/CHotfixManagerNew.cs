using System.Collections.Concurrent;
using System.Security.Cryptography;
using Engine;

namespace Client;

/// <summary>
/// Brings scripts and assets up to the newest version before the scripts start: asks for permission, then for the version, fetches
/// the lists of changed files and the files. The caller hears of the end exactly once, as a progress of 1 or as an error, and goes
/// on either way. The files count only when all of them are there (<see cref="UpdatedFiles"/>); else the next start fetches what is missing.
/// </summary>
public sealed class CHotfixManagerNew : Component
{
    private const int MostTries = 10;
    private const int AtOnce = 6;
    private const int ListSeconds = 20;

    private static CHotfixManagerNew? m_instance;

    /// <summary>The server lets this client download.</summary>
    public static bool isCanHotfix = true;

    private EVENT_ELEMENT_HOTFIX_PROGRESS? m_onProgress;
    private EVENT_ELEMENT_HOTFIX_ERROR? m_onError;
    private TransferMeter _transfer = new(0);

    // One after the other, because an archive of one may bring the same file as another.
    private Queue<IEnumerable<HotfixFile>> _versions = [];

    // Names below the folder of this update. Archives add theirs while they are unpacked.
    private readonly ConcurrentDictionary<string, bool> _brought = [];

    [NotData] public HotfixData? hotfixData { get; private set; }

    public static CHotfixManagerNew getInstance()
    {
        if (!m_instance.Exists())
            m_instance = ContainerUtil.getConainer("camRoot")!.Add<CHotfixManagerNew>();
        return m_instance;
    }

    private static GameData Build => GameData.getInstance();

    private static int Present => UtilObject.ToInt32(Build.GetLocalValue(GameData.key_miniVersion));

    private static bool IsVietnamese => UtilObject.ToInt32(Build.GetLocalValue(GameData.key_language)) == (int)GlobalPath.LANGUAGE.YN;

    public void BeginHotfix(EVENT_ELEMENT_HOTFIX_PROGRESS onProgress, EVENT_ELEMENT_HOTFIX_ERROR onError)
    {
        (m_onProgress, m_onError) = (onProgress, onError);
        Log.Info("开始热更请求");
        Run(BeginHotfixRunner());
    }

    public void Pause(bool pause)
    {
    }

    // ---- the end, which comes once

    private void End()
    {
        var tell = m_onProgress;
        (m_onProgress, m_onError) = (null, null);
        tell?.Invoke(1, 0, 1, 1);
    }

    private void End(HotfixError error)
    {
        var tell = m_onError;
        (m_onProgress, m_onError) = (null, null);
        tell?.Invoke(error);
    }

    // ---- may we, and is there anything

    private IEnumerator<Wait> BeginHotfixRunner()
    {
        Log.Info($"ApplyHotfixUrl: {GlobalPath.ApplyHotfixUrl}");
        var permission = Inquiry.Start(this, GlobalPath.ApplyHotfixUrl, MostTries, "热更申请许可失败");
        yield return Wait.For(permission);
        if (permission.Text.Length == 0)
        {
            End(HotfixError.ApplyError);
            yield break;
        }
        if (!ReadPermission(permission.Text))
        {
            End(HotfixError.ApplyResultDecodeError);
            yield break;
        }
        if (!isCanHotfix)
        {
            End();
            yield break;
        }

        var address = $"{GlobalPath.HotfixUrl}&channelid={Uri.EscapeDataString(SDKPlatform.ChannelID)}&lastsvn={Present}&flag=1";
        Log.Info($"BeginHotfix Path: {address}");
        CSendPoint.SendPointData((int)CSendPoint.POINT_TYPE.CHECK_HOTFIX);
        var version = Inquiry.Start(this, address, MostTries, "热更参数获取失败");
        yield return Wait.For(version);
        ReHttpHotfixCheck(version.Text);
    }

    /// <summary>Takes the answer and the download host in it.</summary>
    private static bool ReadPermission(string text)
    {
        try
        {
            if (Utils.Decode(text) is not { } reply || reply["res"] is not { } answer)
                return false;
            Log.Info($"ReCheckAudit.DataAsText: {reply.ToJsonString(JsonUtil.Plain)}");
            isCanHotfix = int.Parse(JsonUtil.TextOf(answer)!, System.Globalization.CultureInfo.InvariantCulture) == 0;
            if (reply["cdn_host"] is { } named)
            {
                // Scripts come from there: what is more than a host and its port could lead anywhere.
                var host = JsonUtil.TextOf(named) ?? "";
                if (host.Length > 0 && !IsHost(host))
                    throw new FormatException($"\"{host}\" is no host.");
                GlobalPath.cdnUrlProvided = host;
                Log.Info($"ReCheckAudit cdnHost: {GlobalPath.cdnUrlProvided}");
            }
            else
            {
                Log.Error("ReCheckAudit cdnHost not found");
            }
            return true;
        }
        catch (Exception problem) when (problem is FormatException or ArgumentException or OverflowException)
        {
            Log.Error($"The answer to the update request can't be read: {problem.Message}");
            return false;
        }
    }

    private static bool IsHost(string text) => text.Split(':') is { Length: <= 2 } parts
        && Uri.CheckHostName(parts[0]) != UriHostNameType.Unknown
        && (parts.Length == 1 || ushort.TryParse(parts[1], System.Globalization.CultureInfo.InvariantCulture, out _));

    private void ReHttpHotfixCheck(string text)
    {
        Log.Info($"ReHttpHotfixCheck.DataAsText: {text}");
        hotfixData = HotfixData.Parse(text);
        if (hotfixData == null)
        {
            End(HotfixError.HotfixDataError);
            return;
        }
        TellSdk("logCheckGameVersionClientSuccess", "checkSuccess");
        if (hotfixData.flag == HotfixFlag.No)
            End();
        else if (UtilObject.ToInt32(Build.GetLocalValue(GameData.key_bigVersion)) >= hotfixData.bigVer)
            DownLoadHotfixZip(null);
        else
            OfferNewProgram(hotfixData);
    }

    private static void TellSdk(string method, string state)
    {
        if (IsVietnamese)
            SDKLua.AddMethob(method, $$"""{"state":"{{state}}"}""");
    }

    private void OfferNewProgram(HotfixData data)
    {
        if (!Uri.TryCreate(data.newUrl, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            End(HotfixError.HotfixBigUrlError);
            Log.Info($"Have big version but the url is null or not http: {data.newUrl}");
            return;
        }
        if (data.type is HotfixType.Force or HotfixType.Selectable)
            Ask(HotfixTexts.NewProgram, HotfixTexts.GetIt, OnDownLoadApp, data.type == HotfixType.Selectable ? DownLoadHotfixZip : null);
        else
            End();
    }

    private void Ask(string content, string button, Action<SceneObject?> ok, Action<SceneObject?>? cancel = null)
    {
        // A start that waits for the answer to a question that nobody sees would wait for ever.
        if (!CLoginManager.getInstance().ShowAlertUI(content, button, ok, cancel))
            End(HotfixError.HotfixDataError);
    }

    // ---- answers of the player

    public void OnDownLoadApp(SceneObject? go)
    {
        App.OpenUrl(hotfixData!.newUrl);
        App.RequestQuit();
    }

    public void QuitGame(SceneObject? go) => App.RequestQuit();

    public void OnEnterGame(SceneObject? go) => End();

    /// <summary>The small update, for which a computer always asks and a phone only when it is large.</summary>
    public void DownLoadHotfixZip(SceneObject? go)
    {
        var data = hotfixData!;
        if (data.miniVerLast == 0)
        {
            End(HotfixError.HotfixDataError);
            return;
        }
        // The package holds its own version and all before it. A server that has withdrawn the later ones may offer those.
        data.miniVerList.RemoveAll(static version => version <= UpdatedFiles.PackageVersion);
        if (data.miniVerLast == 0)
            UpdatedFiles.Drop();
        if (data.miniVerLast == 0 || data.totalSize == 0)
            End();
        else if (App.Platform == AppPlatform.Windows || data.IsLarge)
            Ask(LanUtil.formateStr([HotfixTexts.Size, data.SizeText, data.totalSizeUnit.ToString()]), HotfixTexts.Update, OnDownLoadHotfixZip);
        else
            OnDownLoadHotfixZip(null);
    }

    public void OnDownLoadHotfixZip(SceneObject? go)
    {
        TellSdk("logStartDownloadResource", "start");
        CSendPoint.SendPointData((int)CSendPoint.POINT_TYPE.CHECK_HOTFIX_START);
        Run(DownloadAssets(hotfixData!));
    }

    // ---- lists and files

    private IEnumerator<Wait> DownloadAssets(HotfixData data)
    {
        UpdatedFiles.CleanUp();
        _brought.Clear();
        // A later version replaces a file of an earlier one. Files of one name in two folders are two files.
        var files = new Dictionary<string, HotfixFile>();
        foreach (var version in data.miniVerList)
        {
            foreach (var resource in Enum.GetValues<HotfixResource>())
            {
                var folder = $"{GlobalPath.HotfixUrlDownload}{version}/{resource}/";
                using var list = WebRequest.Get(Utils.EscapeCharacter(folder + "_FileList.txt"), ListSeconds);
                yield return Wait.For(list);
                if (list.Error != null)
                {
                    Log.Info($"@@@@@subpackage_mgr =============== 热更文件清单下载失败 ：{list.Url}");
                    GiveUp(HotfixTexts.ListFailed);
                    yield break;
                }
                foreach (var line in list.Text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
                {
                    if (HotfixFile.Parse(line, version, resource, folder) is not { } file)
                    {
                        Log.Error($"An update list holds a bad line: {line}");
                        End(HotfixError.HotfixDataError);
                        yield break;
                    }
                    files[file.savePath] = file;
                }
            }
        }
        if (files.Count == 0)
        {
            GiveUp(HotfixTexts.NothingListed);
            yield break;
        }
        _transfer = new TransferMeter(files.Values.Sum(static file => (long)file.size));
        _versions = new(files.Values.GroupBy(static file => file.miniVersion).OrderBy(static version => version.Key));
        CallProgress();
        DownloadAsset([]);
    }

    private void DownloadAsset(IReadOnlyList<Download> lost)
    {
        if (lost.Count > 0 || !_versions.TryDequeue(out var files))
        {
            DownLoadFinish(lost);
            return;
        }
        var downloads = new Downloads(this, AtOnce, "@@@@@hotfix_mgr =============== AsyncDownloadAsset") { Arrived = OnArrived, Ended = DownloadAsset };
        downloads.Start(files.OrderByDescending(static file => file.resource).Select(file => new Download(file.savePath, file.url, StoreOf(file), file.BytesInPlace)));
    }

    private void OnArrived(Download file, int bytes)
    {
        _transfer.Has += bytes;
        CallProgress();
    }

    /// <summary>Lets the start go on behind a box that advises to start anew.</summary>
    private void GiveUp(string reason)
    {
        Ask(reason, HotfixTexts.Quit, QuitGame);
        End();
    }

    private Action<byte[]> StoreOf(HotfixFile file)
    {
        var (folder, password) = (UpdatedFiles.NextFolder, GlobalPath.lua_encry_key);
        var isArchive = file.savePath.EndsWith(GlobalPath.Extension_Zip, StringComparison.Ordinal);
        if (!isArchive)
            Brought(file.savePath);
        return bytes =>
        {
            if (file.HasSum && !file.IsSumOf(MD5.HashData(bytes)))
                throw new InvalidDataException($"{file.savePath} is not the file that the list means.");
            if (isArchive)
                UtilityZip.Unpack(new MemoryStream(bytes, writable: false), Path.GetDirectoryName(file.savePath)!, password).ForEach(Brought);
            else
                Utils.WriteWhole(file.savePath, bytes);
        };

        void Brought(string path) => _brought[Path.GetRelativePath(folder, path).Replace('\\', '/')] = true;
    }

    private void DownLoadFinish(IReadOnlyList<Download> lost)
    {
        var version = hotfixData!.miniVerLast;
        if (lost.Count > 0 || !UpdatedFiles.Switch(_brought.Keys, version, replaceAll: version < Present))
        {
            Log.Error($"@@@@@hotfix_mgr =============== {lost.Count} files are missing; the next start tries again.");
            Ask(HotfixTexts.ListFailed, HotfixTexts.Quit, QuitGame);
            End(HotfixError.HotfixDataError);
            return;
        }
        CSendPoint.SendPointData((int)CSendPoint.POINT_TYPE.CHECK_HOTFIX_SUCC);
        Log.Info($"@@@@@hotfix_mgr =============== hotfix finish : {version}");
        TellSdk("logDownloadResourceSuccess", "success");
        End();
        Destroy();
    }

    /// <summary>Stays below 1 until the end, whatever sizes the lists give.</summary>
    private void CallProgress()
    {
        const float AlmostDone = 0.99f;
        var progress = Math.Min(_transfer.Progress, AlmostDone);
        m_onProgress?.Invoke(progress, _transfer.Speed(), _transfer.Has, _transfer.Total);
        Log.Info($"@@@@@hotfix_mgr =============== progress: {progress}   m_hasSize:{_transfer.Has}   m_totalSize:{_transfer.Total}");
    }

    public string GetTipsWinTxt(int langNum) => HotfixTexts.Get(langNum);
}
