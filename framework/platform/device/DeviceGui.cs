/*
 * Draws a debug list of device facts as rows of text. DebugGui drives it: it checks the platform,
 * now and then calls UpdataInfo to store fresh texts in fields, and draws those fields on each
 * pass. The base class fills the rows that the engine's Device can answer, while the two
 * subclasses name their platform and add battery, memory and id from their own utility class.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>Lists what the device tells about itself, looked up anew once a second. On other platforms than its own it switches itself off.</summary>
public abstract class DeviceGui : Component
{
    private const int FramesBetween = 60;
    private const int FirstSpace = 100;
    private const int Kilobyte = 1024;

    // Lines of 25 pixels.
    private static readonly GuiStyle Line = new(20);

    /// <summary>
    /// Drawn by the base class but filled only by the subclasses' UpdataInfo, so a new platform has
    /// to set them itself or its rows stay blank.
    /// </summary>
    protected string mBattery = "", mMemAva = "", mMemUse = "", mMemTol = "", mDeviceUID = "";
    private string mDeviceModel = "", mDeviceName = "", mDeviceType = "", mDeviceSystem = "", mDeviceMemSize = "", mDeviceNet = "";

    protected abstract AppPlatform Platform { get; }

    protected abstract string PlatformName { get; }

    public virtual void UpdataInfo()
    {
        mDeviceModel = Device.Model;
        mDeviceName = Device.Name;
        mDeviceType = Device.Type.ToString();
        mDeviceSystem = Device.OperatingSystem;
        // The cast to long comes before the product, since 4096 MB is already 4294967296 bytes,
        // more than an int holds.
        mDeviceMemSize = size2string((long)Device.MemoryMegabytes * Kilobyte * Kilobyte);
        mDeviceNet = Device.Network.ToString();
    }

    /// <summary>
    /// Both limits belong to the smaller unit: 1024 gives "1024B", 1536 gives "1.5K", 1048576 still
    /// gives "1024K", and only more than that turns to "M".
    /// </summary>
    public static string size2string(long size) => size switch
    {
        > Kilobyte * Kilobyte => Short(size / (double)(Kilobyte * Kilobyte)) + "M",
        <= Kilobyte => $"{size}B",
        _ => Short(size / (double)Kilobyte) + "K",
    };

    private static string Short(double value) => value.ToString("###.##", CultureInfo.InvariantCulture);

    protected override void DebugGui()
    {
        if (App.Platform != Platform)
        {
            Enabled = false;
            return;
        }
        // Counts frames, not time: 60 frames last one second at 60 a second, but two at 30. Until
        // the first lookup the rows show their labels alone.
        if (Clock.FrameCount % FramesBetween == 0)
            UpdataInfo();
        Gui.Space(FirstSpace);
        Gui.Label($"{PlatformName}提供====================", Line);
        ShowTools();
        Gui.Label($"电池比例：{mBattery}", Line);
        Gui.Label($"可用内存：{mMemAva}", Line);
        Gui.Label($"占用内存：{mMemUse}", Line);
        Gui.Label($"总内存：{mMemTol}", Line);
        Gui.Space(20);
        Gui.Label("Zemi提供====================", Line);
        Gui.Label($"设备UID：{mDeviceUID}", Line);
        Gui.Label($"设备型号：{mDeviceModel}", Line);
        Gui.Label($"设备名称：{mDeviceName}", Line);
        Gui.Label($"设备类型：{mDeviceType}", Line);
        Gui.Label($"操作系统：{mDeviceSystem}", Line);
        Gui.Label($"设备内存：{mDeviceMemSize}", Line);
        Gui.Label($"网络状态：{mDeviceNet}", Line);
    }

    protected virtual void ShowTools()
    {
    }
}

public sealed class AndroidUtilGUI : DeviceGui
{
    protected override AppPlatform Platform => AppPlatform.Android;

    protected override string PlatformName => "Android";

    public override void UpdataInfo()
    {
        base.UpdataInfo();
        mBattery = $"{AndroidUtil.GetBatteryLevel()}";
        mMemAva = size2string(AndroidUtil.GetAvailableMemory());
        mMemUse = size2string(AndroidUtil.GetCurProgressUsedMemory());
        // Comes from the same engine figure as the base class's memory row, so the two rows agree.
        mMemTol = size2string(AndroidUtil.GetTotalMemory());
        mDeviceUID = AndroidUtil.GetDeviceUID();
    }

    protected override void ShowTools()
    {
        if (Gui.Button("测试冒泡提示", width: 200, height: 50))
            AndroidUtil.ToastText("这是一条短类型的冒泡提示");
    }
}

/// <summary>
/// Adds no tools. Its battery row reads 0 and its three memory rows "0B", because iosUtil answers
/// those with fixed zeros.
/// </summary>
public sealed class iosUtilGUI : DeviceGui
{
    protected override AppPlatform Platform => AppPlatform.Phone;

    protected override string PlatformName => "IOS";

    public override void UpdataInfo()
    {
        base.UpdataInfo();
        mBattery = $"{iosUtil.GetBatteryLevel()}";
        mMemAva = size2string(iosUtil.GetAvailableMemory());
        mMemUse = size2string(iosUtil.GetCurProgressUsedMemory());
        mMemTol = size2string(iosUtil.GetTotalMemory());
        mDeviceUID = iosUtil.GetDeviceUID();
    }
}
