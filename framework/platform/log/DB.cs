using System.Globalization;
using Engine;

namespace Client;

/// <summary>Where the log ends up: in a file, and, while that is switched on, with its distinct errors at the web interface.</summary>
public sealed class DB : Component
{
    private const int HTTP_COUNT_MAX = 1000;

    // Seconds.
    private const int HTTP_INTERVAL = 1;

    // What an error may take of the address of its upload, where a Chinese letter takes nine. Web servers refuse addresses of more than 8 KB.
    private const int MostLetters = 7000;

    // Marks what was printed as an error to be seen, and is none.
    private const string NoRealError = " -> Error: 打印信息，不是报错： ";

    private static readonly List<string> ignoreList =
    [
        "Failed to open file",
        "Unable to open archive file",
        "is denied",
        "An invalid object handle was used",
        "public.netimpl.aoievent:73",
    ];

    private static DB? mInstance;

    // The errors that were uploaded, as digests.
    private static readonly HashSet<string> mHttpLogCache = [];
    private static double _lastUpload = double.NegativeInfinity;

    /// <summary>Ordinary messages go to the file too; errors always do.</summary>
    public static bool IsActive { get; set; } = true;

    /// <summary>Errors are uploaded. Each time it is switched on, all of them are news again.</summary>
    public static bool IsActiveHttp
    {
        get;
        set
        {
            if (value && !field)
                mHttpLogCache.Clear();
            field = value;
        }
    }

    public static DB getInstance() => mInstance.Exists() ? mInstance : mInstance = ContainerUtil.getConainer("camRoot")!.Add<DB>();

    public static void Log(string pMessage, int pChannel)
    {
        if (IsActive)
            Engine.Log.Info($"{DateTime.Now} -> Log: {pMessage}\n");
    }

    public static void LogWarning(string pMessage, int pChannel)
    {
        if (IsActive)
            Engine.Log.Warning($"{DateTime.Now} -> Warning: {pMessage}\n");
    }

    public static void LogError(string pMessage, int pChannel)
    {
        if (IsActive)
            Engine.Log.Error($"{DateTime.Now}{NoRealError}{pMessage}\n");
    }

    /// <summary>Errors with this text in them are not worth an upload.</summary>
    public static void AddIgnoreItem(string item)
    {
        if (!ignoreList.Contains(item))
            ignoreList.Add(item);
    }

    /// <summary>From now on the log takes nothing but exceptions.</summary>
    public static void FilterLogType() => Engine.Log.Passes = static kind => kind == LogKind.Exception;

    /// <summary>Switches the log on, for all kinds of lines, or off.</summary>
    public static void EnableDebug(bool isEnabled) => Engine.Log.Passes = _ => isEnabled;

    /// <summary>Uploads something as if it were an error of ours.</summary>
    public void SendLogByHttp(string condition, string stackTrace) => LogCallbackHandlerHttp(condition, stackTrace, LogKind.Error);

    protected override void Created() => Engine.Log.Subscribe(LogCallbackHandler);

    protected override void Destroyed() => Engine.Log.Unsubscribe(LogCallbackHandler);

    private static void LogCallbackHandler(string condition, string stackTrace, LogKind type)
    {
        LogCallbackHandlerLocal(condition, stackTrace, type);
        LogCallbackHandlerHttp(condition, stackTrace, type);
    }

    private static void LogCallbackHandlerLocal(string condition, string stackTrace, LogKind type)
    {
        if (IsActive || type is LogKind.Error or LogKind.Exception)
            LogFile.Add($"\n{type} {condition}:{stackTrace}");
    }

    private static void LogCallbackHandlerHttp(string condition, string stackTrace, LogKind type)
    {
        if (type is not (LogKind.Error or LogKind.Exception) || !IsActiveHttp || mHttpLogCache.Count > HTTP_COUNT_MAX)
            return;
        if (Clock.Real - _lastUpload < HTTP_INTERVAL || condition.Contains(NoRealError) || GlobalPath.LogUrl is not { Length: > 0 } address)
            return;
        if (ignoreList.Exists(item => condition.Contains(item) || stackTrace.Contains(item)))
            return;
        var text = $"{condition}:{stackTrace}";
        var key = Utils.GetMD5HashCode(text);
        if (!mHttpLogCache.Add(key))
            return;
        _lastUpload = Clock.Real;
        var request = WebRequest.Get($"{address}?{Report(Beginning(text))}", timeoutSeconds: 15);
        request.Then(() =>
        {
            // It was not heard, so it may be told again.
            if (request.Error != null)
                mHttpLogCache.Remove(key);
            request.Dispose();
        });
    }

    private static string Beginning(string text)
    {
        text = text[..Math.Min(text.Length, MostLetters)];
        while (Uri.EscapeDataString(text).Length > MostLetters)
            text = text[..(text.Length * 3 / 4)];
        return text;
    }

    private static string Report(string text)
    {
        var (phone, role, build) = (PhoneInfo.Instance, Session.Role(), GameData.getInstance());
        (string Name, object? Value)[] fields =
        [
            ("error_info", text),
            ("platform", GlobalPath.platform_macro),
            ("package_type", GlobalPath.package_type),
            ("channel", SDKPlatform.ChannelID),
            ("phone_model", phone.GetModel()),
            ("avail_memory", phone.GetAvailMemory()),
            ("system_version", phone.GetOS()),
            ("server_id", ServerConfig.serverId),
            ("server_name", ServerConfig.serverName),
            ("server_time", ServerConfig.time),
            ("role_id", role.Id),
            ("role_name", role.Name),
            ("role_level", role.Level),
            ("big_ver", build.GetLocalValue(GameData.key_bigVersion)),
            ("mini_ver", build.GetLocalValue(GameData.key_miniVersion)),
            ("plat", GlobalPath.package_type switch { 4 => "a", 5 => "i", 6 => "y", _ => "" }),
        ];
        return string.Join('&', fields.Select(static field =>
            $"{field.Name}={Uri.EscapeDataString(Convert.ToString(field.Value, CultureInfo.InvariantCulture) ?? "")}"));
    }
}
