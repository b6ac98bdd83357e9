using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client;

/// <summary>What reports tell about the device. Values go to the log as they are read, but for those that single out one device.</summary>
public abstract class PhoneInfo
{
    private static PhoneInfo? _instance;

    public static PhoneInfo Instance => _instance ??= new PhoneInfoAndroid();

    public abstract string GetDeviceID();

    public abstract string GetModel();

    /// <summary>The mobile network's code; no system tells it.</summary>
    public virtual string GetNetworkCode() => Told("");

    public abstract string GetNetworkType();

    public abstract int GetWifiLevel();

    public abstract string GetResolution();

    public abstract string GetOS();

    public abstract string GetTotalMemory();

    public abstract string GetAvailMemory();

    public virtual string GetProvidersName() => GetNetworkCode() switch
    {
        "46000" or "46002" or "46005" or "46007" => "中国移动",
        "46001" or "46006" => "中国联通",
        "46003" => "中国电信",
        "46020" => "中国铁通",
        var other => other,
    };

    public virtual string GetAddressIP()
    {
        try
        {
            // Asked for these alone, some systems give all the same.
            return Dns.GetHostAddresses(Dns.GetHostName()).LastOrDefault(static address => address.AddressFamily == AddressFamily.InterNetwork)?.ToString() ?? "";
        }
        catch (SocketException)
        {
            // A machine that does not know its own name has no address either.
            return "";
        }
    }

    public abstract string GetUuid();

    /// <summary>An id that we made ourselves, the same in every run.</summary>
    public string GenDeviceID()
    {
        var data = GameData.getInstance();
        if (data.GetLocalValue("local_device_id") is { Length: > 0 } known)
            return known;
        var made = Utils.GetMD5HashCode($"{Utils.getMs()}{Random.Shared.Next(1000)}");
        data.Save("local_device_id", made);
        return made;
    }

    /// <summary>Takes the device's own id, or ours where it has none.</summary>
    protected string IdFrom(Func<string> ask)
    {
        try
        {
            if (ask() is { Length: > 0 } id)
                return id;
        }
        catch (Exception problem)
        {
            // The update asks for the id, and must not end over it.
            Log.Once($"The device does not tell its id: {problem.Message}");
        }
        return GenDeviceID();
    }

    protected T Told<T>(T value, [System.Runtime.CompilerServices.CallerMemberName] string getter = "")
    {
        Log.Warning(string.Create(CultureInfo.InvariantCulture, $"{GetType().Name}.{getter}() -------- {value}"));
        return value;
    }
}

/// <summary>The phones, which answer the same questions through different calls.</summary>
public abstract class PhoneInfoMobile : PhoneInfo
{
    public override string GetModel() => Told(Device.Model);

    public override string GetNetworkType() => Device.Network switch
    {
        Reachability.LocalNetwork => "WIFI",
        Reachability.Carrier => "4G",
        _ => "",
    };

    public override int GetWifiLevel() => Told(SDKInfo.WifiLevel);

    public override string GetResolution() => Told($"{Screen.Width}*{Screen.Height}");

    public override string GetOS() => Told(Device.OperatingSystem);

    public override string GetTotalMemory() => Told(SDKInfo.TotalMemory.ToString(CultureInfo.InvariantCulture));

    public override string GetAvailMemory() => Told(SDKInfo.AvailMemory.ToString(CultureInfo.InvariantCulture));

    public override string GetUuid() => ServerConfig.IMEI ?? "";
}

public sealed class PhoneInfoAndroid : PhoneInfoMobile
{
    public override string GetDeviceID() => IdFrom(AndroidUtil.GetDeviceUID);
}

public sealed class PhoneInfoIOS : PhoneInfoMobile
{
    public override string GetDeviceID() => IdFrom(iosUtil.GetDeviceUID);
}

/// <summary>For systems that tell nothing.</summary>
public class PhoneInfoDefault : PhoneInfo
{
    public override string GetDeviceID() => GenDeviceID();

    public override string GetModel() => Told("");

    public override string GetNetworkType() => "";

    public override int GetWifiLevel() => Told(1);

    public override string GetResolution() => Told("");

    public override string GetOS() => Told("");

    public override string GetTotalMemory() => Told("");

    public override string GetAvailMemory() => Told("");

    public override string GetUuid() => "";
}

public sealed class PhoneInfoWindows : PhoneInfoDefault;
