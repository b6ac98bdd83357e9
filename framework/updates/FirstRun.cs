using Engine;

namespace Client;

/// <summary>
/// Work on packed assets that a package needs once after its installation. The build information remembers that it is done, which
/// it is only when every archive was unpacked; else the next start does it again. For builds that ship their assets in archives: they
/// start it themselves, this one does not.
/// </summary>
public abstract class FirstRunStep : Component
{
    private EVENT_ELEMENT? mCallback;
    private object? mCallbackParam;

    protected abstract string Flag { get; }

    /// <summary>Calls back when the work is done, at once if that was long ago.</summary>
    private protected void Start(EVENT_ELEMENT? onFinish, object? param, IReadOnlyList<string> archives, string target, bool removes)
    {
        if (GameData.getInstance().GetLocalValue(Flag) != null)
        {
            onFinish?.Invoke(param);
            return;
        }
        (mCallback, mCallbackParam) = (onFinish, param);
        if (archives.Count == 0)
            Log.Error("error : 首包资源为空");
        Run(UnpackAll(archives, target, removes));
    }

    private IEnumerator<Wait> UnpackAll(IReadOnlyList<string> archives, string target, bool removes)
    {
        var isWhole = true;
        foreach (var archive in archives)
        {
            var unpacked = Worker.Run(() =>
            {
                using (var file = File.OpenRead(archive))
                    UtilityZip.Unpack(file, target, null);
                if (removes)
                    File.Delete(archive);
                return true;
            });
            yield return Wait.For(unpacked);
            if (unpacked.Error == null)
                continue;
            isWhole = false;
            Log.Error($"{archive}\n首包资源解压失败：{unpacked.Error}");
        }
        if (!isWhole)
            yield break;
        GameData.getInstance().Save(Flag, 1);
        Log.Info("首包资源解压完毕!");
        mCallback?.Invoke(mCallbackParam);
    }
}

/// <summary>Unpacks the package's archives into the user's asset folder, which it empties before.</summary>
public sealed class CCopyStreamingToLocal : FirstRunStep
{
    public const string FLAG_KEY = "copyStreamingToLocal";

    private static CCopyStreamingToLocal? m_instance;

    protected override string Flag => FLAG_KEY;

    public static CCopyStreamingToLocal GetInstance()
    {
        if (!m_instance.Exists())
            m_instance = ContainerUtil.getConainer("camRoot")!.Add<CCopyStreamingToLocal>();
        return m_instance;
    }

    public void StartCopy(EVENT_ELEMENT? onFinish, object? param)
    {
        if (GameData.getInstance().GetLocalValue(FLAG_KEY) == null && Directory.Exists(GlobalPath.PATH_ASSETBUNDLE))
            Utils.DeleteDirectory(GlobalPath.PATH_ASSETBUNDLE, false);
        Start(onFinish, param, [.. CDefaultAssetManager.getInstance().GetFirstAssets(GlobalPath.Extension_Zip).Select(ParseNameGetPath)], GlobalPath.PATH_ASSETBUNDLE, removes: false);
    }

    public string ParseNameGetPath(string strName) => GlobalPath.PATH_ASSETBUNDLE_STREAMING + strName.Replace('\\', '/') + GlobalPath.Extension_Zip;
}

/// <summary>Unpacks the package's archives where they lie and removes them.</summary>
public sealed class CUnzipStreamingAssets : FirstRunStep
{
    public const string FLAG_KEY = "unzipStreamingAssets";

    private static CUnzipStreamingAssets? m_instance;

    protected override string Flag => FLAG_KEY;

    private static string outputPath => Folders.Package + "/assets";

    public static CUnzipStreamingAssets GetInstance()
    {
        if (!m_instance.Exists())
            m_instance = ContainerUtil.getConainer("camRoot")!.Add<CUnzipStreamingAssets>();
        return m_instance;
    }

    public void StartUnzip(EVENT_ELEMENT? onFinish, object? param) => Start(
        onFinish, param,
        Directory.Exists(outputPath) ? Directory.GetFiles(outputPath, "*.zip", SearchOption.AllDirectories) : [],
        outputPath, removes: true);
}
