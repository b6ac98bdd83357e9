/*
 * Chooses the host for each kind of request and builds the addresses from it. Package type and
 * external_test decide between release and test hosts, the language picks one from the settings'
 * lists, and the scheme is then worked out for that very host. Most web addresses start from Web,
 * while version checks, downloads and assets choose hosts of their own. Addresses are put together
 * on each read, so setting cdnUrlProvided changes the download addresses read afterwards.
 */
using Engine;

namespace Client;

/// <summary>The hosts and addresses of the web interface.</summary>
public static partial class GlobalPath
{
    /// <summary>A download host that the web interface has named; it replaces the built-in one.</summary>
    [Unscripted] public static string? cdnUrlProvided;

    /// <summary>
    /// The pattern takes in all three types before external_test is applied, so a type 5 build with
    /// external_test set goes to the test hosts.
    /// </summary>
    private static bool UsesReleaseHosts => package_type is 4 or 5 or 6 && !external_test;

    private static string TestHost => Settings.HostOf(Settings.Current.TestHosts, Language);

    private static string VersionHost => UsesReleaseHosts ? WebHost : TestHost;

    private static string WebHost
    {
        get
        {
            var host = Settings.HostOf(Settings.Current.WebHosts, Language);
            // An empty host stays empty, without a port, because LogUrl and GetPointLink take an
            // empty domain to mean that there is no web interface.
            return host.Length == 0 || Language == (int)LANGUAGE.JT ? host : $"{host}:{port}";
        }
    }

    /// <summary>
    /// A host named by the web interface wins even in test builds; only without one does the
    /// package type decide.
    /// </summary>
    private static string DownloadHost => !string.IsNullOrEmpty(cdnUrlProvided) ? cdnUrlProvided
        : UsesReleaseHosts ? Settings.HostOf(Settings.Current.DownloadHosts, Language) : TestHost;

    /// <summary>Downloads hold code, so a host other than this machine is asked over a secure line, unless the settings say otherwise.</summary>
    [Unscripted]
    public static string protocol => ProtocolFor(domain);

    // A secure line is never answered there.
    private const string PlainPort = ":80";

    /// <summary>
    /// A scheme in the settings overrules everything, and iOS otherwise gets https for any host.
    /// Elsewhere http is left to this machine and to port 80: "host:80" gets http, "host:8080" gets
    /// https.
    /// </summary>
    internal static string ProtocolFor(string host) => Settings.Current.Scheme
        ?? (platform_macro == (int)PLATFORM.PLAT_IOS || !(IsThisMachine(host) || host.EndsWith(PlainPort, StringComparison.Ordinal)) ? "https://" : "http://");

    /// <summary>
    /// The scheme is put in front only so that the text parses as an absolute address. A host that
    /// cannot be parsed counts as another machine and so gets https.
    /// </summary>
    private static bool IsThisMachine(string host) =>
        Uri.TryCreate("http://" + host, UriKind.Absolute, out var address) && address.IsLoopback;

    /// <summary>
    /// The platform is asked before the language. Language 2 gives 80 elsewhere, which ProtocolFor
    /// answers with http, but on iOS it gets 9443 and https.
    /// </summary>
    [Unscripted]
    public static string port => platform_macro == (int)PLATFORM.PLAT_IOS ? "9443" : Language switch
    {
        2 => "80",
        7 => "9480",
        1 or 3 or 4 or 5 or 6 => "9443",
        _ => "",
    };

    /// <summary>
    /// Outside release builds, language XM goes to the development host, except for package type 1
    /// with external_test, which goes to the test host.
    /// </summary>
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

    /// <summary>Under which name the web interface keeps this build. Test builds may have another one in their build information.</summary>
    internal static string channelId => LocalChannelId is { Length: > 0 } local ? local : SceneData._channelID ?? "";

    internal static string LocalChannelId
    {
        get
        {
            // The external key comes first, even for an INT_N package. With neither key the result
            // is empty, and channelId falls back to the one in SceneData.
            var key = external_test ? GameData.key_external_channel_id : package_type == (int)PACKAGE_TYPE.INT_N ? GameData.key_internal_channel_id : null;
            return key == null ? "" : Local(key) ?? "";
        }
    }

    /// <summary>Market, big version, market and program version in a row: the build's name for the web interface.</summary>
    public static string mark =>
        $"{SceneData.market}{Local(GameData.key_bigVersion)}{SceneData.market}{App.Version.Replace(".", "").Replace(" ", "")}";

    [Unscripted] public static string assetFullDomain => string.IsNullOrEmpty(cdnUrlProvided) ? "" : ProtocolFor(cdnUrlProvided) + cdnUrlProvided;

    // ---- addresses

    private static string Web => protocol + domain;

    /// <summary>
    /// Opens the query with its question mark, so it must follow a bare path, and further
    /// parameters have to start with an ampersand.
    /// </summary>
    private static string MarkAndChannel => $"?mark={Escape(mark)}&chid={Escape(channelId)}";

    [Unscripted] public static string ApplyHotfixUrl => $"{Web}/velk/serverNew2/mark{MarkAndChannel}";

    /// <summary>
    /// The scheme is worked out for VersionHost, not taken from protocol, since domain can be a
    /// different host.
    /// </summary>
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
            // Unlike UsesReleaseHosts this lets type 7 in, and it takes the JT download host
            // whatever the language. cdnUrlProvided has no say here.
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

    /// <summary>
    /// Package types 5 and 6 send t=1, others t=2. An empty channel or server is left out
    /// altogether: type 5 with channel "7" and no server ends in "?t=1&amp;p=7".
    /// </summary>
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

    /// <summary>
    /// Null becomes empty text, because EscapeDataString throws on null. Without escaping, an
    /// ampersand in a value would start a new parameter.
    /// </summary>
    private static string Escape(string? text) => Uri.EscapeDataString(text ?? "");
}
