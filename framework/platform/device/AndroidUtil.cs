using Engine;

namespace Client;

/// <summary>
/// What the client asks of the device. The names date from the phones that it was made for; here the desktop answers, and where it
/// has no such thing the answer is the one of a phone that lacks it.
/// </summary>
public static class AndroidUtil
{
    public enum PhoneGrade
    {
        None = 0,
        Top = 1,
        Center = 2,
        Low = 3,
    }

    private static PhoneGrade mPhoneGrade;

    /// <summary>The program that carries us, with its account and payment service. Another service, or a test, puts its own here.</summary>
    public static IHostActivity currentActivity { get; set; } = new DesktopHost();

    public static void ToastText(object str) => OperateAlert.show(LuaText.Of(str));

    /// <summary>Percent, or -1.</summary>
    public static int GetBatteryLevel() => Device.BatteryPercent;

    public static bool GetIsSimulator() => false;

    /// <summary>The signal's strength; a desktop does not tell.</summary>
    public static int GetWifiLevel() => -1;

    // Bytes.

    public static long GetAvailableMemory() => (long)Device.FreeMemoryMegabytes << 20;

    public static long GetCurProgressUsedMemory() => Environment.WorkingSet;

    public static long GetTotalMemory() => GetSystemMemorySize();

    public static long GetSystemMemorySize() => (long)Device.MemoryMegabytes << 20;

    /// <summary>Belongs to the user, who has keys for it.</summary>
    public static void SetBrightness(float Brightness)
    {
    }

    public static void SetResolution(int scaleWidth, int scaleHeight, bool fullScene, int frameRate) => Screen.SetResolution(scaleWidth, scaleHeight, fullScene);

    public static int GetVersionCode() => UtilObject.ToInt32(GameData.getInstance().GetSourceValue(GameData.key_bundleVersionCode));

    public static string GetDeviceUID() => currentActivity.Call("GetDeviceID") ?? "";

    public static string GetDeviceModel() => Device.Model;

    public static string GetDeviceName() => Device.Name;

    public static string GetDeviceType() => Device.Type.ToString();

    public static string GetOperatingSystem() => Device.OperatingSystem;

    public static int GetNetworkReachability() => (int)Device.Network;

    /// <summary>How much the device can be asked to draw; worked out once.</summary>
    public static PhoneGrade GetPhoneGrade()
    {
        if (mPhoneGrade != PhoneGrade.None)
            return mPhoneGrade;
        var (memory, graphics, frequency) = (Device.MemoryMegabytes, Device.GraphicsMemoryMegabytes, Device.ProcessorMegahertz);
        Log.Info($"CPU类型：{Device.ProcessorType}");
        Log.Info($"总内存={memory}MB 总显存={graphics}MB CPU最大频率={frequency}MHz ");
        mPhoneGrade = GradeOf(Device.ProcessorType, memory, graphics, frequency);
        Log.Info(mPhoneGrade switch { PhoneGrade.Top => "高端机", PhoneGrade.Center => "中端机", _ => "低端机" });
        return mPhoneGrade;
    }

    public static PhoneGrade GradeOf(string processor, int memory, int graphics, int frequency)
    {
        // A phone with such a processor is an emulator.
        if (processor.Contains("intel", StringComparison.OrdinalIgnoreCase) || processor.Contains("amd", StringComparison.OrdinalIgnoreCase))
            return PhoneGrade.Low;
        return MostOf(memory >= 6144, graphics >= 2048, frequency >= 2500) ? PhoneGrade.Top
            : MostOf(memory < 4096, graphics < 1024, frequency < 1800) ? PhoneGrade.Low
            : PhoneGrade.Center;

        static bool MostOf(bool a, bool b, bool c) => a ? b || c : b && c;
    }
}
