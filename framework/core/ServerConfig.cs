using Engine;

namespace Client;

/// <summary>The values behind <see cref="ServerConfig"/>: which servers, which channel, which device. Nothing of a scene, whatever the name says.</summary>
public static class SceneData
{
    public static int CUR_PLATFORM;
    public static string? serverRootPath = "";
    public static string? _channelID;
    public static string netState = "wifi";
    public static string? macAddress;
    public static string? systemVersion;
    public static string? phoneModel;
    public static int availMem;
    public static int totalMem;
    public static string userID = "";
    public static string center_server = "";
    public static string cdn_server = "";

    /// <summary>Where the game connection was last let in: reconnects go there.</summary>
    public static string? single_server;

    public static string? single_chatServer;
    public static int single_port;
    public static int single_chatPort;
    public static string time = "";
    public static string flag = "";
    public static string ip = "";
    public static int isp;
    public static string sign = "";
    public static string paltform = "";
    public static string channel = "";
    public static int market;
    public static string key = "";
    public static string serverURL = ";";
    public static string sId = "";
}

/// <summary>The server profile, as scripts and services read and write it.</summary>
[Scripted]
public static class ServerConfig
{
    public static bool isLuaPack;
    public static int serverId = 1;
    public static string serverName = "1区";
    public static string? IMEI;
    public static string? IDFA;
    public static string custom_device = "";
    public static string? switchingUserInfo;

    public static string pefix_ext { get; set; } = "";

    public static string sId { get => SceneData.sId; set => SceneData.sId = value; }

    public static string serverURL { get => SceneData.serverURL; set => SceneData.serverURL = value; }

    public static string key { get => SceneData.key; set => SceneData.key = value; }

    public static int market { get => SceneData.market; set => SceneData.market = value; }

    public static string channel
    {
        get => SceneData.channel;
        set
        {
            Log.Info($"set channel ,old:{SceneData.channel},new:{value}");
            SceneData.channel = value;
        }
    }

    public static string paltform { get => SceneData.paltform; set => SceneData.paltform = value; }

    public static string sign { get => SceneData.sign; set => SceneData.sign = value; }

    public static int isp { get => SceneData.isp; set => SceneData.isp = value; }

    public static string ip { get => SceneData.ip; set => SceneData.ip = value; }

    public static string flag { get => SceneData.flag; set => SceneData.flag = value; }

    public static string time { get => SceneData.time; set => SceneData.time = value; }

    public static int single_chatPort { get => SceneData.single_chatPort; set => SceneData.single_chatPort = value; }

    public static int single_port { get => SceneData.single_port; set => SceneData.single_port = value; }

    public static string? single_chatServer { get => SceneData.single_chatServer; set => SceneData.single_chatServer = value; }

    public static string? single_server { get => SceneData.single_server; set => SceneData.single_server = value; }

    public static string cdn_server { get => SceneData.cdn_server; set => SceneData.cdn_server = value; }

    public static string center_server { get => SceneData.center_server; set => SceneData.center_server = value; }

    public static string userID { get => SceneData.userID; set => SceneData.userID = value; }

    /// <summary>The profile before anybody has chosen a server.</summary>
    [Unscripted]
    public static void initLocalTest()
    {
        userID = Preferences.Has("userId") ? Preferences.GetText("userId") : "fff";
        center_server = cdn_server = GlobalPath.domain;
        (single_port, time, flag, ip, isp) = (8080, "1234214", "hi", "127.0.0.1", 0);
        (sign, paltform) = ("test", "test");
        channel = "test";
        (market, key, sId) = (0, Settings.Current.ProfileKey, "");
        isLuaPack = true;
    }

    [Unscripted]
    public static void resetServer() => serverURL = $"{GlobalPath.ProtocolFor(center_server)}{center_server}/connector/client";
}

/// <summary>The gateway that the scripts have chosen, and the scene servers behind it.</summary>
public static class LoginData
{
    public static string gatewayIP = Settings.Current.GatewayAddress;
    public static int gatewayPort = 10511;
    public static readonly List<SceneAddressVo> addressList = [];

    /// <summary>Whatever the list says, scene servers are reached through the gateway.</summary>
    public static void addAddress(SceneAddressVo vo)
    {
        (vo.address, vo.domain, vo.port) = (gatewayIP, gatewayIP, gatewayPort);
        addressList.Add(vo);
    }

    public static SceneAddressVo? getAddress(int sceneId) => addressList.FirstOrDefault();

    public static void clearAddress() => addressList.Clear();
}
