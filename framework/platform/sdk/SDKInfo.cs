/*
 * Holds device and network facts and reports the device to the web interface once per run. Most
 * values live in SceneData, and the properties here pass them through. SetPhoneInfo takes the
 * host's "~" record apart, fills the properties and ServerConfig, then posts the report; after
 * that, further records are ignored. Build, Optional and Post are the pieces such a request is
 * made from.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>What the platform's service has told of the device, and the one report of it to the web interface.</summary>
public static class SDKInfo
{
    /// <summary>
    /// A text of four letters, not a null reference; comparisons with null do not find it.
    /// </summary>
    public const string NO_NET = "null";
    public const string NET_WIFT = "wifi";
    public const string NET_2G = "2g";
    public const string NET_3G = "3g";
    public const string NET_4G = "4g";

    private const int ReportSeconds = 15;

    /// <summary>The report has gone out.</summary>
    public static bool isInitPhoneInfo { get; private set; }

    public static string NetState { get => SceneData.netState; set => SceneData.netState = value; }

    public static string PhoneModel { get => SceneData.phoneModel ?? ""; set => SceneData.phoneModel = value; }

    public static string SystemVersion { get => SceneData.systemVersion ?? ""; set => SceneData.systemVersion = value; }

    public static string MACAddress { get => SceneData.macAddress ?? ""; set => SceneData.macAddress = value; }

    /// <summary>Megabytes.</summary>
    public static int AvailMemory { get => SceneData.availMem; set => SceneData.availMem = value; }

    public static int TotalMemory { get => SceneData.totalMem; set => SceneData.totalMem = value; }

    public static int WifiLevel { get; set; }

    public static bool isWifi() => NetState == NET_WIFT;

    /// <param name="phoneInfo">Model, system, MAC address, free memory, and perhaps IMEI and an id of the service, with "~" between.</param>
    public static void SetPhoneInfo(string? phoneInfo)
    {
        if (isInitPhoneInfo)
            return;
        if (string.IsNullOrEmpty(phoneInfo))
        {
            Log.Info("phone info is null");
            return;
        }
        Log.Info("phone info is there");
        // Needs four fields or more, the fourth a whole number. "M~S~A~2048~77" gives 2048
        // megabytes free and leaves "77" in more; "M~S~A" or a memory of "2 GB" is refused before
        // anything is stored.
        if (phoneInfo.Split('~') is not [var model, var system, var mac, var memory, .. var more] || !int.TryParse(memory, CultureInfo.InvariantCulture, out var free))
        {
            // The next record may be better.
            Log.Error("phone info error:It needs four fields, the last one a number.");
            return;
        }
        (PhoneModel, SystemVersion, MACAddress, AvailMemory, TotalMemory) = (model, system, mac, free, Device.MemoryMegabytes);
        // Without a fifth field, as in the desktop host's record, IMEI keeps its earlier value.
        if (more.Length > 0)
            ServerConfig.IMEI = more[0];
        if (more.Length > 1)
            ServerConfig.custom_device = more[1];
        Post($"func=device&{Build}&mac={mac}&type=1{Optional("imei", ServerConfig.IMEI)}{Optional("idfa", ServerConfig.IDFA)}");
        // Set as soon as the request is handed over, without waiting for the answer.
        isInitPhoneInfo = true;
    }

    internal static string Build => $"package={SDKPlatform.ChannelID}&channel={ServerConfig.channel}";

    /// <summary>
    /// Brings its own "&amp;", so an empty value leaves no trace in the body: "77" for imei gives
    /// "&amp;imei=77".
    /// </summary>
    internal static string Optional(string name, string? value) => string.IsNullOrEmpty(value) ? "" : $"&{name}={value}";

    internal static void Post(string body, PhpPostDelegate? done = null, ZemiWebRequestDelegate? failed = null) =>
        UploadManager.getInstance().uploadPhpPostC(SceneData.serverURL, body, done, null, failed, null, ReportSeconds);
}
