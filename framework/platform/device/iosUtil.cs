/*
 * Answers battery and free, used and total memory with a fixed 0, reads the id from the engine's
 * Device, and hands the other questions to AndroidUtil, so a change there changes the answers
 * here.
 */
using Engine;

namespace Client;

/// <summary>The same questions as <see cref="AndroidUtil"/> has, for a system that answers few of them.</summary>
public static class iosUtil
{
    public static float GetBatteryLevel() => 0;

    public static long GetAvailableMemory() => 0;

    public static long GetCurProgressUsedMemory() => 0;

    /// <summary>
    /// Stays 0 even though GetSystemMemorySize gives the device's figure in bytes.
    /// </summary>
    public static long GetTotalMemory() => 0;

    public static string GetDeviceUID() => Device.UniqueId;

    public static string GetDeviceModel() => AndroidUtil.GetDeviceModel();

    public static string GetDeviceName() => AndroidUtil.GetDeviceName();

    public static string GetDeviceType() => AndroidUtil.GetDeviceType();

    public static string GetOperatingSystem() => AndroidUtil.GetOperatingSystem();

    public static long GetSystemMemorySize() => AndroidUtil.GetSystemMemorySize();

    public static int GetNetworkReachability() => AndroidUtil.GetNetworkReachability();
}
