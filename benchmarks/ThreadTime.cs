using System.Diagnostics;
using System.Runtime.InteropServices;

/// <summary>
/// How long a thread has computed, which other programs on the machine don't lengthen as they do the time that passes. Where the system
/// doesn't tell it our way, the time that passes stands in for it.
/// </summary>
internal static partial class ThreadTime
{
    private const int CurrentThread = 3;

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux() || Read(CurrentThread, out var time) != 0)
                return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            return (time.Seconds * 1e3) + (time.Nanoseconds / 1e6);
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Time time);

    private readonly record struct Time(long Seconds, long Nanoseconds);
}
