using System.Runtime.InteropServices;

namespace Server;

/// <summary>How many files and lines the system lets this process have open at once.</summary>
internal static class OpenFiles
{
    public static int Most { get; } = !OperatingSystem.IsWindows() && getrlimit(OperatingSystem.IsMacOS() ? 8 : 7, out var limit) == 0
        ? (int)Math.Min(limit.Now, int.MaxValue)
        : int.MaxValue;

    private struct Limit
    {
        public ulong Now;
        public ulong Highest;
    }

    [DllImport("libc")]
    private static extern int getrlimit(int resource, out Limit limit);
}
