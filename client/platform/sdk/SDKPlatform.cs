using System.Globalization;
using Engine;

namespace Client;

/// <summary>Starts the bridge to the platform's service, and knows which platform and channel this build belongs to.</summary>
public static class SDKPlatform
{
    private static bool isInit;

    /// <summary>0: there is no platform service.</summary>
    public static int CUR_PLATFORM
    {
        get => SceneData.CUR_PLATFORM;
        set => SceneData.CUR_PLATFORM = value;
    }

    /// <summary>Under which name the web interface keeps this build. Test builds may have another one in their build information.</summary>
    public static string ChannelID
    {
        get => GetLocalChannelID() is { Length: > 0 } local ? local : SceneData._channelID ?? "";
        set => SceneData._channelID = value;
    }

    public static string GetLocalChannelID()
    {
        var key = GlobalPath.external_test ? GameData.key_external_channel_id
            : GlobalPath.package_type == (int)GlobalPath.PACKAGE_TYPE.INT_N ? GameData.key_internal_channel_id
            : null;
        return key == null ? "" : GameData.getInstance().GetLocalValue(key) ?? "";
    }

    public static string GetPackageName() => ChannelID;

    public static void Init()
    {
        Log.Info($"Init:{isInit}");
        if (isInit)
            return;
        isInit = true;
        SDKInterface.Create();
        LogManager.getInstance().showLog("SDKInterface.Create");
        if (SDKInterface.SdkConfig.Length == 0)
        {
            Log.Error("init error null sdkConfig file");
            return;
        }
        ChannelID = ServerConfig.market.ToString(CultureInfo.InvariantCulture);
        Log.Info($"platform {CUR_PLATFORM}, channel id {ChannelID}, market {ServerConfig.market}, channel {ServerConfig.channel}");
    }
}
