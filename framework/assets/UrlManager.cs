using System.Globalization;
using Engine;

namespace Client;

/// <summary>Where a file was found, and its full address.</summary>
public readonly record struct UrlStruct(int type, string rsUrl, string basePath);

/// <summary>
/// Finds files: what was downloaded into the user's folder wins over the package, and what neither has comes from the server.
/// Names are relative to the asset root and begin with "/".
/// </summary>
public static class UrlManager
{
    public const int Package = 0;
    public const int Persistent = 1;
    public const int Server = 2;

    public const string FIX_SLANT = "/";
    public const string FIX_FILE_PATH = "file://";
    public const string PACK_FILE_NAME = "filepack.json";
    public const string FIX_SUFFIX = ".ab";
    public const string FIX_SUFFIX_LUA = ".lz";
    public const string FIX_SUFFIX_CONFIG = ".lz";
    public const string FIX_CONFIGS = "/configs";
    public const string FIX_AUDIO = "/audio";
    public const string FIX_IMAGES = "/images";

    private static readonly string versionTimestamp = getNowTime();
    private static readonly Dictionary<string, (DateTime Written, HashSet<string> Names)> _lists = [];
    private static string _resKey = "";

    public static bool serverRes;

    /// <summary>The update is over: what is found now is what the game goes on with.</summary>
    internal static bool IsUpdated { get; set; }

    /// <summary>The folder of all assets, one for each language.</summary>
    public static string resName => GlobalPath.resName;

    public static string FIX_HTTP => GlobalPath.ProtocolFor(SceneData.center_server);

    public static string FIX_RESOURCE => FIX_SLANT + resName;

    public static string inlayPath => Folders.Package;

    public static string inlayResPath => inlayPath + FIX_RESOURCE;

    public static string inlayFixPath => FIX_FILE_PATH + inlayPath;

    public static string inlayFixResPath => FIX_FILE_PATH + inlayResPath;

    public static string sdPath => Folders.Persistent;

    public static string sdResPath => sdPath + FIX_RESOURCE;

    public static string sdFixResPath => FIX_FILE_PATH + sdResPath;

    /// <summary>The root from which the last file of a server came.</summary>
    public static string serverResourcesPath { get; private set; } = "";

    public static string? serverRootPath
    {
        get => SceneData.serverRootPath;
        set => (SceneData.serverRootPath, serverResourcesPath) = (value, "");
    }

    // ---- finding

    public static int checkLoadType(string url)
    {
        if (Folders.Inside(sdResPath, url.TrimStart('/')) == null)
            return Package;
        if (UpdatedFiles.FindDownloaded(url) != null)
            return Persistent;
        return CDefaultAssetManager.getInstance().isFirstAsset(url) ? Package : Server;
    }

    public static int isNewestFileInInlay(string url) => checkLoadType(url);

    /// <summary>A name that would lead out of the asset folder has no address.</summary>
    public static UrlStruct GetRealResourcesRootPath(string fileName, bool isInlayPath)
    {
        if (fileName.Length == 0)
            return getResByType(fileName, isInlayPath ? Package : Persistent);
        return Folders.Inside(sdResPath, fileName.TrimStart('/')) == null
            ? new UrlStruct(Package, "", fileName)
            : getResByType(fileName, checkLoadType(fileName));
    }

    public static UrlStruct getResByType(string fileName, int loadType)
    {
        var url = loadType switch
        {
            Package => inlayFixResPath + fileName,
            Server => getUrl(fileName) + fileName,
            _ => sdFixResPath + (UpdatedFiles.FindDownloaded(fileName) ?? fileName),
        };
        return new UrlStruct(loadType, url, fileName);
    }

    /// <summary>The server's root for a file; for "" the content server's.</summary>
    public static string getUrl(string url) => serverResourcesPath = url.Length == 0
        ? GlobalPath.ProtocolFor(SceneData.cdn_server) + SceneData.cdn_server + serverRootPath + FIX_RESOURCE
        : $"{GlobalPath.SubPackageUrl}{Number(GameData.key_bigVersion)}/{FindFilePosInSubPack(url)}/{GlobalPath.platform_macro}";

    /// <summary>The sub-package whose list names the file, or 0.</summary>
    public static int FindFilePosInSubPack(string url)
    {
        var name = url[1..];
        var total = Number(GameData.key_subpackageTotal);
        for (var number = 2; number <= total; number++)
        {
            var list = $"{GlobalPath.PATH_CONFIG}{Number(GameData.key_bigVersion)}_{number}.asset";
            if (!File.Exists(list))
            {
                Log.Info($"UrlManager 找不到资源清单 ：{list}");
                return 0;
            }
            if (NamesIn(list).Contains(name))
                return number;
        }
        return 0;
    }

    /// <summary>Lists are long and asked for with every file, so they are read again only when they have changed.</summary>
    private static HashSet<string> NamesIn(string list)
    {
        var written = File.GetLastWriteTimeUtc(list);
        if (!_lists.TryGetValue(list, out var known) || known.Written != written)
            _lists[list] = known = (written, [.. File.ReadAllText(list).Split(',')]);
        return known.Names;
    }

    private static int Number(string key) => UtilObject.ToInt32(GameData.getInstance().GetLocalValue(key));

    /// <summary>Keeps caches on the way from answering: 1 each time anew, 2 once for each start.</summary>
    public static string getVersionTimestamp(int timestamp) => timestamp switch
    {
        1 => getNowTime(),
        2 => versionTimestamp,
        _ => "",
    };

    public static string getNowTime() => "?a=" + DateTime.Now.Ticks.ToString(CultureInfo.InvariantCulture);

    // ---- names

    public static string fixFileSuffix(string path) => path + FIX_SUFFIX;

    public static string getLuaPath(string path) => $"/lua/{path}{FIX_SUFFIX_LUA}";

    public static string GetConfigPath(string path) => $"{FIX_CONFIGS}/{path}{FIX_SUFFIX_CONFIG}";

    public static string GetAudioPath(string id) => $"{FIX_AUDIO}/{id}{FIX_SUFFIX}";

    public static string GetImagesPath(string path) => $"{FIX_IMAGES}/{path}";

    public static string ModelPath(string path, string floder) => $"{floder}/{path}{FIX_SUFFIX}";

    public static string GetServerFilePath(string path) => getUrl("") + path;

    /// <summary>A file of the package beside the assets.</summary>
    public static string GetInlayFilePath(string path) => $"{inlayFixPath}/{path}";

    public static string ResourcesRootPath() => sdResPath;

    /// <summary>Pictures that must be there before anything is loaded.</summary>
    public static bool isInlayRes(string url) =>
        url.Contains("/autoUpdate") || url.Contains("login_bg.jpg") || url.Contains("role_bg.jpg") || url.Contains("/loading_model") || url.Contains("loading1.jpg");

    // ---- encrypted names

    public static bool isEncrypt => _resKey.Length > 0;

    public static string resKey
    {
        set => _resKey = value;
    }

    public static void ReadResKey()
    {
        if (TextResources.Read("resKey") is { } key)
            resKey = key;
    }

    public static bool isEncryptUrl(string url) => isEncrypt && !url.Contains("/login_bg") && url.Contains("/Raw/");

    public static string ResEncrypt(string content) => isEncrypt ? RC4Crypto.ConvertStringToHex(StringEncrypt.Encrypt(content, _resKey)) : content;

    public static string ResDecrypt(string content) => isEncrypt ? StringEncrypt.Decrypt(RC4Crypto.ConvertHexToString(content), _resKey) : content;

    public static byte[] ResEncryptEx(byte[] data) => isEncrypt ? RC4Crypto.RC4.EncryptEx(data, _resKey)! : data;

    public static byte[] ResDecryptEx(byte[] data) => isEncrypt ? RC4Crypto.RC4.DecryptEx(data, _resKey)! : data;
}
