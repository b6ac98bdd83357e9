/*
 * Answers the game's questions about platform, channel and network with fixed values or from
 * SceneData, which holds the channel id and the network state. Requests such as login and log-out
 * end in NotBuilt.Note or an empty body, so no callback follows from them here.
 */
using Engine;

namespace Client;

public static class SDKPlatform
{
    public static string ChannelID
    {
        // Never null: a channel that isn't set reads as empty text.
        get => SceneData._channelID ?? "";
        set => SceneData._channelID = value;
    }

    [NotBuilt] public static string GetPackageName() => NotBuilt.Answer("");

    [NotBuilt] public static void Init() => NotBuilt.Note();
}

public static class SDKInfo
{
    public static bool isInitPhoneInfo;

    /// <summary>
    /// Compares exactly, so "WIFI" or null counts as no wifi.
    /// </summary>
    public static bool isWifi => SceneData.netState == "wifi";

    [NotBuilt] public static void SetPhoneInfo(string info) => NotBuilt.Note();
}

public static class SDKInterface
{
    public static string SdkConfig { get; set; } = "";

    public static string? sdkConfigVersion;
    public static bool IsDontNeedEffect;
    public static bool IsCreateRole;
    public static string CreateRoleTime = "";

    // Stores of other countries want to know; the platforms of this build don't.
    public static void onVipLevelUp(int lv)
    {
    }

    public static void onEnterGame()
    {
    }

    public static void NightPushEnable(bool val)
    {
    }

    public static void OpenCSCenter()
    {
    }

    [NotBuilt] public static bool IsNeedLoginOut => false;

    /// <summary>
    /// With false, ConnectionManager.relogin runs loginOut itself before it calls LoginOut.
    /// </summary>
    [NotBuilt] public static bool IsNeedSDKBackShowLogin => false;

    [NotBuilt] public static void loginInfoCallback(string info) => NotBuilt.Note();

    /// <summary>
    /// With false, LuaUtil.reconnectLoginOut logs the game out before it calls Login.
    /// </summary>
    [NotBuilt] public static bool IsNeedPriorServerList => false;

    [NotBuilt] public static string getPhoneInfo() => NotBuilt.Answer("");

    [NotBuilt] public static void Login(string platform) => NotBuilt.Note();

    [NotBuilt] public static void LoginOut() => NotBuilt.Note();
}

public static class SDKLua
{
    [NotBuilt] public static void AddMethob(string name, string text) => NotBuilt.Note();
}
