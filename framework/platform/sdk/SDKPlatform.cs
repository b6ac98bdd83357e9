/*
 * Runs the start of the bridge once: SDKInterface.Create reads the package's configuration into
 * ServerConfig and CUR_PLATFORM, and Init then derives the channel id from the market. The values
 * themselves live in SceneData and GlobalPath, not here.
 */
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

    public static string ChannelID
    {
        get => GlobalPath.channelId;
        set => SceneData._channelID = value;
    }

    public static string GetLocalChannelID() => GlobalPath.LocalChannelId;

    public static string GetPackageName() => ChannelID;

    public static void Init()
    {
        Log.Info($"Init:{isInit}");
        if (isInit)
            return;
        // Set before the work, so a start that finds no configuration is not tried again by a
        // later call.
        isInit = true;
        SDKInterface.Create();
        LogManager.getInstance().showLog("SDKInterface.Create");
        if (SDKInterface.SdkConfig.Length == 0)
        {
            Log.Error("init error null sdkConfig file");
            return;
        }
        // Must follow Create, which reads the market: market 12 makes the channel id "12".
        ChannelID = ServerConfig.market.ToString(CultureInfo.InvariantCulture);
        Log.Info($"platform {CUR_PLATFORM}, channel id {ChannelID}, market {ServerConfig.market}, channel {ServerConfig.channel}");
    }
}
