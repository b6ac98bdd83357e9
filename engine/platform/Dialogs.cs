using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Windows of the system, for what should not look like the game.</summary>
public static unsafe class Dialogs
{
    /// <summary>Shows a text until it is closed; the game stands still meanwhile.</summary>
    public static void Show(string text)
    {
        if (GameWindow.IsOffscreen || !SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, "", text, null))
            Log.Info(text);
    }

    /// <summary>Lets the user choose a file. Nothing is called when he chooses none.</summary>
    public static void PickFile(Action<string> picked)
    {
        if (GameWindow.IsOffscreen)
            return;
        SDL_ShowOpenFileDialog(&Picked, (nint)GCHandle.Alloc(picked), null, null, 0, (byte*)null, false);
    }

    // SDL calls from a thread of its own, and once only.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Picked(nint user, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(user);
        var picked = (Action<string>)handle.Target!;
        handle.Free();
        if (files == null)
            Log.Warning($"There is no window to choose files in: {SDL_GetError()}");
        else if (*files != null && Marshal.PtrToStringUTF8((nint)(*files)) is { } file)
            MainThread.Post(() => picked(file));
    }
}
