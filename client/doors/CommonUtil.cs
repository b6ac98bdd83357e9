/*
 * Forwards script calls about platform, memory, logging, table files, hashes and connection to the
 * classes that do the work; the battery level alone is answered here, as a constant.
 */
using Engine;

namespace Client;

[Scripted]
public static class CommonUtil
{
    public static bool isApplePlatform => GlobalPath.IsApple;

    public static void clearMemory() => Memory.Clear();

    public static void logError(string str) => Log.Error(str);

    public static string getReplaceFileName(string str) => TableLoader.FileOf(str);

    public static string getMD5(string sDataIn) => Utils.GetMD5HashCode(sDataIn);

    /// <summary>Percent; 80 where there is no battery to ask.</summary>
    public static float getBatteryLevel() => 80;

    /// <summary>
    /// Asks about the main socket only, not about the network in general.
    /// </summary>
    public static bool isConnected() => ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).isConnect();

    public static bool isWifi() => SDKInfo.isWifi();
}
