using System.Diagnostics;
using System.Reflection;

namespace Engine;

public enum AppPlatform
{
    Other = 0,
    Windows = 1,
    Mac = 2,
    Linux = 3,
    Android = 4,
    Phone = 5,
}

/// <summary>The program as the game sees it.</summary>
public static class App
{
    /// <summary>What the program says it runs on. The client behaves differently on some, so tests may claim another one.</summary>
    public static AppPlatform Platform { get; set; } =
        OperatingSystem.IsWindows() ? AppPlatform.Windows
        : OperatingSystem.IsMacOS() ? AppPlatform.Mac
        : OperatingSystem.IsLinux() ? AppPlatform.Linux
        : AppPlatform.Other;

    public static string Version { get; set; } =
        Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>Whether the window takes the keyboard.</summary>
    public static bool HasFocus { get; private set; } = true;

    internal static bool IsQuitting { get; private set; }

    public static event Action<bool>? FocusChanged;

    /// <summary>The system asks for memory back; <see cref="ReleaseUnused"/> may help.</summary>
    public static event Action? LowMemory;

    /// <summary>Everything has moved, the frame is about to be drawn.</summary>
    public static event Action? BeforeDrawing;

    /// <summary>Gives back the memory of everything that nobody refers to any more, also that of the graphics card.</summary>
    public static Operation ReleaseUnused()
    {
        var operation = new Operation();
        Task.Run(() =>
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            MainThread.Post(() => operation.Finish());
        });
        return operation;
    }

    /// <summary>Shows web addresses in the system's browser. A test puts its own here.</summary>
    public static Action<string> Browser { get; set; } = url =>
        Process.Start(new ProcessStartInfo(url) { UseShellExecute = true })?.Dispose();

    /// <summary>Opens a web page. Other kinds of addresses could start programs and are refused.</summary>
    public static bool OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{url}\" is no web address and stays closed.");
            return false;
        }
        try
        {
            Browser(address.AbsoluteUri);
            return true;
        }
        catch (Exception problem)
        {
            Log.Error($"No browser opens {url}: {problem.Message}");
            return false;
        }
    }

    /// <summary>The program ends after this frame.</summary>
    public static void RequestQuit() => IsQuitting = true;

    internal static void Pause(bool paused) => FrameCalls.Paused(paused);

    internal static void Focus(bool focused)
    {
        HasFocus = focused;
        FrameCalls.Focused(focused);
        foreach (var listener in Delegate.EnumerateInvocationList(FocusChanged))
            Guard.Call(() => listener(focused), nameof(FocusChanged));
    }

    internal static void TellLowMemory() => Tell(LowMemory, nameof(LowMemory));

    internal static void TellBeforeDrawing() => Tell(BeforeDrawing, nameof(BeforeDrawing));

    private static void Tell(Action? listeners, string name)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Guard.Call(listener, name);
    }
}
