namespace Client;

/// <summary>How the device is connected.</summary>
public static partial class CommonUtil
{
    public static bool isConnected() => ConnectionManager.getInstace().getConnection(1).isConnect();

    public static bool isWifi() => SDKInfo.isWifi();
}
