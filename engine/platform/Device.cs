using System.Net.NetworkInformation;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

public enum DeviceType
{
    Unknown = 0,
    Phone = 1,
    Console = 2,
    Desktop = 3,
}

public enum Reachability
{
    None = 0,
    Carrier = 1,
    LocalNetwork = 2,
}

/// <summary>Facts about the machine. <see cref="Graphics"/> knows the graphics card.</summary>
public static class Device
{
    private static readonly Lazy<string> Processor = new(FindProcessor);

    public static DeviceType Type => DeviceType.Desktop;

    public static string Name => Environment.MachineName;

    public static string Model => $"PC ({RuntimeInformation.OSArchitecture})";

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    public static string ProcessorType => Processor.Value;

    public static int ProcessorCount => Environment.ProcessorCount;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>What the system could still give to programs.</summary>
    public static int FreeMemoryMegabytes
    {
        get
        {
            // The runtime looks at the system's memory when it collects.
            GC.Collect(0);
            var memory = GC.GetGCMemoryInfo();
            return (int)(Math.Max(memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes, 0) >> 20);
        }
    }

    /// <summary>The highest that the first core reaches; 0 where the system does not tell.</summary>
    public static int ProcessorMegahertz
    {
        get
        {
            const string Kilohertz = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
            return File.Exists(Kilohertz) && int.TryParse(File.ReadAllText(Kilohertz), out var most) ? most / 1000 : 0;
        }
    }

    /// <summary>How full the battery is, -1 without one.</summary>
    public static unsafe int BatteryPercent
    {
        get
        {
            int percent;
            SDL_GetPowerInfo(null, &percent);
            return percent;
        }
    }

    /// <summary>OpenGL does not tell; this much any card has by now.</summary>
    public static int GraphicsMemoryMegabytes => 2048;

    /// <summary>How many textures can be drawn to at once: what OpenGL 3.3 demands.</summary>
    public static int RenderTargets => 8;

    public static Reachability Network =>
        NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None;

    /// <summary>Of the first network card that works, as "00:1a:..."; "" without one.</summary>
    public static string MacAddress
    {
        get
        {
            var card = NetworkInterface.GetAllNetworkInterfaces().FirstOrDefault(static card =>
                card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback);
            return card == null ? "" : string.Join(':', card.GetPhysicalAddress().GetAddressBytes().Select(static part => part.ToString("x2")));
        }
    }

    /// <summary>
    /// Tells this user's installation from others. A random number made at the first start, in a file of its own: deleting the
    /// preferences or the downloads must not make a new device out of it, since guests log in by it.
    /// </summary>
    public static string UniqueId
    {
        get
        {
            var file = Path.TrimEndingDirectorySeparator(Folders.Persistent) + ".device";
            try
            {
                if (File.Exists(file) && Guid.TryParse(File.ReadAllText(file), out var known))
                    return known.ToString("N");
                var made = Guid.NewGuid().ToString("N");
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                File.WriteAllText(file, made);
                return made;
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Log.Once($"The device's id can't be kept: {problem.Message}");
                return "";
            }
        }
    }

    private static string FindProcessor()
    {
        const string Facts = "/proc/cpuinfo";
        var line = File.Exists(Facts) ? File.ReadLines(Facts).FirstOrDefault(line => line.StartsWith("model name")) : null;
        return line?[(line.IndexOf(':') + 1)..].Trim()
            ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER")
            ?? RuntimeInformation.ProcessArchitecture.ToString();
    }
}
