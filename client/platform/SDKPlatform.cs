using Engine;

namespace Client;

public static class SDKPlatform
{
    public static string ChannelID => SceneData._channelID ?? "";

    [NotBuilt] public static void Init() => NotBuilt.Note();
}

public static class SDKInfo
{
    public static bool isInitPhoneInfo;

    public static bool isWifi => SceneData.netState == "wifi";

    [NotBuilt] public static void SetPhoneInfo(string info) => NotBuilt.Note();
}

public static class SDKInterface
{
    public static string SdkConfig { get; set; } = "";

    [NotBuilt] public static bool IsNeedSDKBackShowLogin => false;

    [NotBuilt] public static bool IsNeedPriorServerList => false;

    [NotBuilt] public static string getPhoneInfo() => NotBuilt.Answer("");

    [NotBuilt] public static void Login(string platform) => NotBuilt.Note();

    [NotBuilt] public static void LoginOut() => NotBuilt.Note();
}

public static class SDKLua
{
    [NotBuilt] public static void AddMethob(string name, string text) => NotBuilt.Note();
}
