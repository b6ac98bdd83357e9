using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What helps where the processor does the graphics card's work.</summary>
internal static class SoftwareDriver
{
    // Names of the C library for what it does with memory that was given back.
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;

    /// <summary>
    /// PERF: Such a driver asks for many megabytes in each frame and gives them back at its end. By itself Linux takes them away each
    /// time and clears them for the next frame; kept, a battle at the lowest quality costs 142 ms of processor time a frame in place of 333.
    /// </summary>
    public static unsafe void KeepMemory()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library) || !NativeLibrary.TryGetExport(library, "mallopt", out var set))
            return;
        var option = (delegate* unmanaged<int, int, int>)set;
        _ = option(TrimThreshold, 512 << 20);
        _ = option(MapThreshold, 32 << 20);
    }
}
