using static SDL.SDL3;

namespace Engine;

/// <summary>The system's clipboard; without a window a text of our own.</summary>
public static class Clipboard
{
    private static string _own = "";

    private static bool HasWindow => SDL_WasInit(SDL.SDL_InitFlags.SDL_INIT_VIDEO) != 0;

    public static string Text
    {
        get => HasWindow ? SDL_GetClipboardText() ?? "" : _own;
        set
        {
            _own = value;
            if (HasWindow && !SDL_SetClipboardText(value))
                Log.Warning($"The clipboard takes no text: {SDL_GetError()}");
        }
    }
}
