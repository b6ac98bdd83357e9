using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// The bridge to the platform's service: account, payment, reports. Calls go to the host by name; answers come back as messages
/// to this component's object, whose name the host knows.
/// </summary>
public sealed partial class SDKInterface : Component
{
    // What these are given is the player's own business.
    private static readonly HashSet<string> Confidential = ["Pay", "loginInfoCallback", "setClipboard", "AddMethod"];

    /// <summary>Markets whose service must be told of a log-out.</summary>
    public static readonly List<int> needLoginOut = [];

    private static SDKInterface? instance;

    // The voice message whose words the service looks for.
    private static int index;

    /// <summary>Through which advertisement the player came, as the service has told it last.</summary>
    public string advChnnelID { get; private set; } = "";

    public static SDKInterface? Instance => instance.Exists() ? instance : null;

    /// <summary>The package's "sdkConfig.txt": unread, platform, channel, market, version, whether effects can be left out.</summary>
    public static string SdkConfig { get; set; } = "";

    public static string? sdkConfigVersion { get; private set; }

    public static bool IsDontNeedEffect { get; private set; }

    public static bool IsNeedLoginOut => needLoginOut.Contains(ServerConfig.market);

    public static bool IsNeedPriorServerList => false;

    public static bool IsNeedSDKBackShowLogin => SDKPlatform.CUR_PLATFORM != 0;

    // ---- the start

    public static void Create()
    {
        if (Instance != null)
            return;
        var holder = new SceneObject(nameof(SDKInterface));
        Scenes.KeepAcrossLoads(holder);
        instance = holder.Add<SDKInterface>();
        CallSDKInterface("Init");
        ReadConfig();
    }

    private static void ReadConfig()
    {
        var path = GlobalPath.PATH_SDK_CONFIG_ROOT;
        try
        {
            var text = File.ReadAllText(path);
            if (text.Length > 0)
                SdkConfig = text;
            else
                Log.Error($"有错:{path} , 下载大小为0");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Error($"有错:{path} , error:{problem.Message}");
        }
        SdkConfig = SdkConfig.TrimEnd('\r', '\n');
        if (SdkConfig.Length == 0)
        {
            Log.Error("error null sdkConfig file");
            return;
        }
        Log.Info($"sdkConfig:{SdkConfig}");
        var fields = SdkConfig.Split(' ');
        if (fields.Length > 3)
        {
            if (int.TryParse(fields[3], CultureInfo.InvariantCulture, out var market))
                ServerConfig.market = market;
            else
                Log.Error($"{path}: \"{fields[3]}\" is no market.");
        }
        if (fields.Length > 4)
        {
            SDKPlatform.CUR_PLATFORM = int.TryParse(fields[1], CultureInfo.InvariantCulture, out var platform) ? platform : 0;
            (ServerConfig.channel, sdkConfigVersion) = (fields[2], fields[4]);
        }
        IsDontNeedEffect = fields.Length > 5 && bool.TryParse(fields[5], out var effects) && effects;
    }

    // ---- calls

    public static void CallSDKInterface(string methodName, object? param = null) => CallSDKInterfaceString(methodName, param);

    /// <summary>Null when the host does not know the method or fails. The client goes on without it.</summary>
    public static string? CallSDKInterfaceString(string methodName, object? param = null) =>
        Call(methodName, param == null ? [] : [LuaText.Of(param)]);

    public static void AddMethod(string methobName, string paramJsonStr) => Call("AddMethod", methobName, paramJsonStr);

    private static string? Call(string method, params string[] arguments)
    {
        try
        {
            var answer = AndroidUtil.currentActivity.Call(method, arguments);
            LogManager.getInstance().showLog($"CallSDKInterface:{method}");
            return answer;
        }
        catch (Exception problem)
        {
            // Builds without a service are expected to lack its methods.
            var channel = ServerConfig.channel;
            if (!string.IsNullOrEmpty(channel) && !channel.StartsWith("nosdk", StringComparison.OrdinalIgnoreCase))
            {
                // A host may well quote in its complaint what it was given.
                var told = Confidential.Contains(method) ? problem.GetType().Name : $"{string.Join(' ', arguments)} ({problem.Message})";
                Log.Error($"CallSDKInterface error ,{method},{told}");
            }
            return null;
        }
    }

    public static void Login(string platform)
    {
        Log.Info($"Login platform={platform}");
        // A log-out that is under way would end what begins here.
        MsgUtil.callFunc("CLEAR_SDKLOGINOUTTIMER");
        CallSDKInterface("Login", platform ?? "");
    }

    public static void LoginOut() => CallSDKInterface("LoginOut");

    public static void loginInfoCallback(string info) => CallSDKInterface("loginInfoCallback", info);

    public static void ShowCenter() => CallSDKInterface("ShowCenter");

    public static void Exit() => CallSDKInterface("Exit");

    public static void ShieldPush(bool isShield) => CallSDKInterface("ShieldPush", isShield);

    public static void PopupDialog(string title, string content) => CallSDKInterface("PopupDialog", $"{title} {content}");

    public static void copyToClipboard(string text) => CallSDKInterface("setClipboard", text);

    public static string? getPhoneInfo() => CallSDKInterfaceString("GetPhoneInfo");

    public static void OpenAlbum() => CallSDKInterface("OpenAlbum");

    public static void AcceptTaskMission(string taskID) => CallSDKInterface("AcceptTaskMission", taskID);

    public static void SubmitTaskMission(string taskID) => CallSDKInterface("SubmitTaskMission", taskID);

    public static void UseItem(string amounts, int itemID) => CallSDKInterface("UseItem", $"{amounts} {itemID}");

    public static void BuyItem(string amounts, int itemID) => CallSDKInterface("BuyItem", $"{amounts} {itemID}");

    public static void GetGold(string amounts) => CallSDKInterface("GetGold", amounts);

    public static void goldchange(string str)
    {
        if (SDKPlatform.CUR_PLATFORM != 0)
            CallSDKInterface("goldchange", str);
    }

    public static void GetChannelID() => CallSDKInterface("GetChannelID");

    public void showShareDialog()
    {
        Log.Info("showShareDialog");
        CallSDKInterface("showShareDialog");
    }

    public static void onBeginSpeaking(int id)
    {
        index = id;
        CallSDKInterface("onBeginSpeaking");
    }

    public static void onStopSpeaking() => CallSDKInterface("onStopSpeaking");

    /// <summary>Where the service leaves what it has recorded.</summary>
    internal static string SpokenFile => $"{GlobalPath.PATH_PERSISIONTENTDATA}/msc/iat.wav";

    /// <summary>What the service has recorded while somebody spoke, packed; null when there is nothing.</summary>
    public static byte[]? GetAudioByte()
    {
        try
        {
            return AudioClipCompressor.zip(File.ReadAllBytes(SpokenFile));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    // Services that want to hear of these put their call here; the client tells them already.

    public static void OpenCSCenter()
    {
    }

    public static void onVipLevelUp(int lv)
    {
    }

    public static void onEnterGame()
    {
    }

    public static void NightPushEnable(bool val)
    {
    }

    public static void ServerLogin()
    {
    }

    public static void TurnToAppStore()
    {
    }

    // ---- answers of the host, which finds these methods by name

    public void OnMessage(string? msg)
    {
        if (string.IsNullOrEmpty(msg))
            return;
        var code = SDKMessageHandle.CodeOf(msg);
        // Accounts, tokens and device ids don't belong in a log.
        var isConfidential = code is SDKMessageType.ON_LOGIN or SDKMessageType.ON_GET_PHONE_INFO or SDKMessageType.ON_CHANGE_USER;
        Log.Info($"onmessage={(isConfidential ? $"{(int)code!};" : msg)}");
        if (code == null && msg.Split('~') is [var name, var argument, ..])
            MsgUtil.callFunc(name, argument);
        else
            SDKMessageHandle.HandleMessage(msg);
    }

    public void acceptADVID(string? msg)
    {
        if (!string.IsNullOrEmpty(msg))
            advChnnelID = msg;
    }

    public void SpeechRecognition(string textReslut) => ChatRecordSound.getInstance().setVoiceWord(index, textReslut);

    public void OnOpenAlbum(string str) => MsgUtil.callFunc("SELECT_FILE", str);

    public void OpenGameStore(string str) => MsgUtil.callFunc("OPEN_GAME_STORE", str);
}
