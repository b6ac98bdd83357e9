using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// What kind of build this is, where its files lie, and the addresses of the web interface. Folders and switches are worked out
/// when they are asked for, because the language that they hold comes from a file.
/// </summary>
[Scripted]
public static class GlobalPath
{
    public enum PLATFORM
    {
        PLAT_WIN = 5,
        PLAT_IOS = 9,
        PLAT_AND = 13,
    }

    public enum PACKAGE_TYPE
    {
        INT_N = 1,
        INT_A = 2,
        INT_I = 3,
        AND = 4,
        IOS_L = 5,
        IOS_P = 6,
        WIN = 7,
    }

    public enum LANGUAGE
    {
        FT = 1,
        HW = 2,
        XM = 3,
        YN = 4,
        JT = 5,
        JTDNY = 6,
        JTFL = 7,
    }

    public static int frameLimit = 40;
    public static bool is_lua_encry = true;
    public static string lua_encry_key = Settings.Current.ArchivePassword;
    public static bool isReLogin;
    public static bool isReSelect;
    public static bool isBackground;
    public static bool isOpenPush = true;
    public static bool isShowErrorBtn;

    /// <summary>A download host that the web interface has named; it replaces the built-in one.</summary>
    [Unscripted] public static string? cdnUrlProvided;

    // Switches that were found stay; a missing or false one is asked for again.
    private static int m_package_type;
    private static int m_platform_macro;
    private static bool m_hotfix_flag;
    private static bool m_external_test;
    private static string? mlanguageName;

    public static int platform = (int)App.Platform;

    public static string ServerListCache { get; set; } = "";

    public const string Extension_Zip = ".zip";
    public const string Extension_Lua = ".lua";
    public const string Extension_Lz = ".lz";
    public const string Extension_Texture = ".png";

    // ---- folders and files

    [Unscripted] public static string PATH_PERSISIONTENTDATA => Folders.Persistent;

    [Unscripted] public static string PATH_STREAMINGASSETS => Folders.Package;

    [Unscripted] public static string PATH_DATA => Folders.Data;

    [Unscripted] public static string PATH_GAME_DATA_RESOURCE => "txt/data_game";

    [Unscripted] public static string PATH_GAME_DATA_ROOT => PATH_PERSISIONTENTDATA + "/data_game.txt";

    [Unscripted] public static string PATH_GAME_DATA_STREAMING => PATH_STREAMINGASSETS + "/data_game.txt";

    [Unscripted] public static string PATH_SDK_CONFIG_ROOT => PATH_STREAMINGASSETS + "/sdkConfig.txt";

    internal static bool IsApple => App.Platform is AppPlatform.Phone or AppPlatform.Mac;

    /// <summary>The folder of all assets, one for each language.</summary>
    internal static string resName => "bundles_" + languageName;

    [Unscripted] public static string PATH_ASSETBUNDLE => $"{PATH_PERSISIONTENTDATA}/{resName}/";

    [Unscripted] public static string PATH_LUA => PATH_ASSETBUNDLE + "lua/";

    [Unscripted] public static string PATH_CONFIG => PATH_ASSETBUNDLE + "configs/";

    [Unscripted] public static string PATH_LUA_STREAMING => PATH_STREAMINGASSETS + "/luaScript/";

    [Unscripted] public static string PATH_ASSETBUNDLE_STREAMING => $"{PATH_STREAMINGASSETS}/{resName}/";

    [Unscripted] public static string PATH_CONFIGURE => PATH_LUA + "public/";

    [Unscripted] public static string AssetRoot => PATH_PERSISIONTENTDATA + "/";

    [Unscripted] public static string targetLuaPath => AssetRoot + "lua";

    [Unscripted] public static string targetAssetPath => AssetRoot + "assets";

    [Unscripted] public static string GetPathAssetBundle(string strArg) =>
        UpdatedFiles.FindDownloaded(strArg) is { } downloaded ? PATH_ASSETBUNDLE + downloaded[1..] : PATH_ASSETBUNDLE_STREAMING + strArg;

    [Unscripted] public static string ParsePathWWW(string path) => path;

    [Unscripted] public static bool CheckLuaPath() => Directory.Exists(targetLuaPath);

    [Unscripted] public static bool CheckAssetPath() => Directory.Exists(targetAssetPath);

    [Unscripted] public static bool checkAssetLuaPath() => CheckLuaPath() && CheckAssetPath();

    [Unscripted] public static bool CheckDataGamePath() => File.Exists(PATH_GAME_DATA_ROOT);

    // ---- switches of the build

    public static int package_type => m_package_type != 0 ? m_package_type : m_package_type = UtilObject.ToInt32(Local(GameData.key_packgeType));

    public static int platform_macro => m_platform_macro != 0 ? m_platform_macro : m_platform_macro = UtilObject.ToInt32(Local(GameData.key_platformMacro));

    public static bool hotfix_flag => m_hotfix_flag || (m_hotfix_flag = UtilObject.ToBool(Local(GameData.key_hotfix_flag)));

    public static bool external_test => m_external_test || (m_external_test = Local(GameData.key_external_test) == "1");

    public static bool isRelease => !external_test && package_type != (int)PACKAGE_TYPE.INT_N;

    [Unscripted] public static bool IsInternalNotSDK => package_type == (int)PACKAGE_TYPE.INT_N;

    [Unscripted]
    public static string languageName
    {
        get
        {
            if (mlanguageName == null && Enum.TryParse<LANGUAGE>(Local(GameData.key_language), out var language))
                mlanguageName = language.ToString();
            return mlanguageName ?? "";
        }
    }

    public static int GetLanguageIndex(string languageString) =>
        Enum.IsDefined(typeof(LANGUAGE), languageString) ? (int)Enum.Parse<LANGUAGE>(languageString) : 0;

    [Unscripted]
    public static string GetPlantformName => platform_macro switch
    {
        (int)PLATFORM.PLAT_AND => "android",
        (int)PLATFORM.PLAT_IOS => "ios",
        _ => "windows",
    };

    [Unscripted] public static int GetNowBuildTarget() => platform_macro;

    [Unscripted]
    public static string Extension_Asset => platform_macro switch
    {
        (int)PLATFORM.PLAT_WIN => ".web",
        (int)PLATFORM.PLAT_IOS => ".os",
        _ => ".ab",
    };

    /// <summary>The program was updated and brought other build information.</summary>
    internal static void ForgetSwitches() =>
        (m_package_type, m_platform_macro, m_hotfix_flag, m_external_test, mlanguageName) = (0, 0, false, false, null);

    private static string? Local(string key) => GameData.getInstance().GetLocalValue(key);

    private static int Language => int.TryParse(Local(GameData.key_language), CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Under which name the web interface keeps this build. Test builds may have another one in their build information.</summary>
    internal static string channelId => LocalChannelId is { Length: > 0 } local ? local : SceneData._channelID ?? "";

    internal static string LocalChannelId
    {
        get
        {
            var key = external_test ? GameData.key_external_channel_id : package_type == (int)PACKAGE_TYPE.INT_N ? GameData.key_internal_channel_id : null;
            return key == null ? "" : Local(key) ?? "";
        }
    }

    // ---- hosts

    private static bool UsesReleaseHosts => package_type is 4 or 5 or 6 && !external_test;

    private static string TestHost => Settings.HostOf(Settings.Current.TestHosts, Language);

    private static string VersionHost => UsesReleaseHosts ? WebHost : TestHost;

    private static string WebHost
    {
        get
        {
            var host = Settings.HostOf(Settings.Current.WebHosts, Language);
            return host.Length == 0 || Language == (int)LANGUAGE.JT ? host : $"{host}:{port}";
        }
    }

    private static string DownloadHost => !string.IsNullOrEmpty(cdnUrlProvided) ? cdnUrlProvided
        : UsesReleaseHosts ? Settings.HostOf(Settings.Current.DownloadHosts, Language) : TestHost;

    /// <summary>Downloads hold code, so a host other than this machine is asked over a secure line, unless the settings say otherwise.</summary>
    [Unscripted]
    public static string protocol => ProtocolFor(domain);

    // A secure line is never answered there.
    private const string PlainPort = ":80";

    internal static string ProtocolFor(string host) => Settings.Current.Scheme
        ?? (platform_macro == (int)PLATFORM.PLAT_IOS || !(IsThisMachine(host) || host.EndsWith(PlainPort, StringComparison.Ordinal)) ? "https://" : "http://");

    private static bool IsThisMachine(string host) =>
        Uri.TryCreate("http://" + host, UriKind.Absolute, out var address) && address.IsLoopback;

    [Unscripted]
    public static string port => platform_macro == (int)PLATFORM.PLAT_IOS ? "9443" : Language switch
    {
        2 => "80",
        7 => "9480",
        1 or 3 or 4 or 5 or 6 => "9443",
        _ => "",
    };

    public static string domain => UsesReleaseHosts ? WebHost
        : Language == (int)LANGUAGE.XM && !(package_type == 1 && external_test) ? Settings.Current.DevelopmentHost
        : TestHost;

    public static string platType => package_type switch
    {
        1 or 2 or 4 => "a",
        3 or 5 => "i",
        6 => "y",
        _ => "",
    };

    /// <summary>Market, big version, market and program version in a row: the build's name for the web interface.</summary>
    public static string mark =>
        $"{SceneData.market}{Local(GameData.key_bigVersion)}{SceneData.market}{App.Version.Replace(".", "").Replace(" ", "")}";

    [Unscripted] public static string assetFullDomain => string.IsNullOrEmpty(cdnUrlProvided) ? "" : ProtocolFor(cdnUrlProvided) + cdnUrlProvided;

    // ---- addresses

    private static string Web => protocol + domain;

    private static string MarkAndChannel => $"?mark={Escape(mark)}&chid={Escape(channelId)}";

    [Unscripted] public static string ApplyHotfixUrl => $"{Web}/velk/serverNew2/mark{MarkAndChannel}";

    public static string HotfixUrl => $"{ProtocolFor(VersionHost)}{VersionHost}/velk/version?plat={platType}";

    public static string QueryMiniverUrl => $"http://{TestHost}/velk/version/lastsvn";

    public static string HotfixUrlDownload => $"{SubPackageDomainUri}/data/velkvernew/{platType}/";

    public static string HotfixUrlUpload2 => $"http://{TestHost}/velk/httpGetFile";

    public static string SubPackageDomainUri => ProtocolFor(DownloadHost) + DownloadHost;

    public static string SubPackageUrl => $"{SubPackageDomainUri}/data/subpver/{platType}/";

    public static string AssetsUrl
    {
        get
        {
            var host = package_type is 4 or 5 or 6 or 7 && !external_test
                ? Settings.HostOf(Settings.Current.DownloadHosts, (int)LANGUAGE.JT)
                : Settings.Current.AssetTestHost;
            return $"{ProtocolFor(host)}{host}/data/assets/{platType}/";
        }
    }

    public static string PackageTypeLink => $"{Web}/drumo/server/checksvns?svncode={Escape(mark)}&chid={Escape(channelId)}";

    public static string ServerListLink_Examine =>
        $"{Web}/drumo/server/serversck?plat={package_type switch { 6 => 2, 5 => 1, _ => 0 }}&chid={Escape(channelId)}";

    public static string ServerListLink_Default => $"{Web}/velk/serverNew2/serversrecom{MarkAndChannel}";

    public static string ServerGroupLink => $"{Web}/velk/serverNew2/serverstype{MarkAndChannel}";

    public static string ServerDetailLink => $"{Web}/velk/serverNew2/server{MarkAndChannel}";

    public static string ServerConnectSuc => $"{Web}/velk/serverLast?channelid={Escape(channelId)}";

    public static string NoticeListLink(string channel, string server) =>
        $"{Web}/velk/notice/login_notice?t={(package_type is 5 or 6 ? 1 : 2)}"
        + (string.IsNullOrEmpty(channel) ? "" : $"&p={Escape(channel)}")
        + (string.IsNullOrEmpty(server) ? "" : $"&s={Escape(server)}");

    public static string GetStatisticsLink(int pType) => "";

    /// <summary>Reports how far the start has come; empty without a web interface.</summary>
    public static string GetPointLink(int pStep) => domain.Length == 0 ? "" :
        $"{Web}/velk/logClient/step?device_id={Escape(Device.Model)}&chid={Escape(channelId)}&step={pStep}&tid={Utils.getMs()}";

    public static string LogUrl => domain.Length == 0 ? "" : $"{Web}/velk/logClient/";

    public static string BadWordUrl => $"{Web}/velk/shield_word";

    private static string Escape(string? text) => Uri.EscapeDataString(text ?? "");
}
