using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The window with its OpenGL context. With SDL_VIDEO_DRIVER=offscreen, or where there is no display, it is a picture in memory
/// that is drawn just the same.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    // What the system draws around a window; it tells only later.
    private const int TitleBar = 40;

    private SDL_Window* _window;
    private SDL_GLContextState* _context;
    private Rect? _textField;
    private bool _isOnScreen;

    /// <summary>Opens at the size that is asked for, or smaller in the same shape where the display has no room for it.</summary>
    /// <exception cref="PlatformNotSupportedException">A system library is missing; the text says which one and how to get it.</exception>
    public GameWindow(string title, int width, int height)
    {
        StartVideo();
        (width, height) = FitDisplay(width, height);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        _window = SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (_window == null)
            throw Missing("open a window");
        _context = SDL_GL_CreateContext(_window);
        if (_context == null)
            throw Missing("create an OpenGL 3.3 context");
        SDL_GL_SetSwapInterval(IsOffscreen ? 0 : Quality.VerticalSync);
        Graphics.Open(name => SDL_GL_GetProcAddress(name));
        Screen.Resize = Resize;
        Quality.WaitForDisplay = static refreshes => SDL_GL_SetSwapInterval(IsOffscreen ? 0 : refreshes);
        ReadSize();
        SDL_StartTextInput(_window);
    }

    private static (int Width, int Height) FitDisplay(int width, int height)
    {
        SDL_Rect room;
        var display = SDL_GetPrimaryDisplay();
        if (IsOffscreen || !SDL_GetDisplayUsableBounds(display, &room))
            return (width, height);
        // Where a window is measured in pixels, fine displays need more of them.
        var scale = Math.Min(Math.Max(1, SDL_GetDisplayContentScale(display)), Math.Min((float)room.w / width, (float)(room.h - TitleBar) / height));
        return ((int)(width * scale), (int)(height * scale));
    }

    /// <summary>Whether the display is wider than it is high; one in memory has no shape.</summary>
    public static bool IsDisplayWide
    {
        get
        {
            StartVideo();
            SDL_Rect room;
            var isWide = !IsOffscreen && SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room) && room.w > room.h;
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            return isWide;
        }
    }

    /// <summary>Says when the first picture that is worth a look has been drawn; nothing shows the very first.</summary>
    public Func<bool>? IsReady { get; set; }

    /// <summary>True when nobody can see the window, or could see one while none is open.</summary>
    public static bool IsOffscreen => (SDL_GetCurrentVideoDriver() ?? SDL_GetHint(SDL_HINT_VIDEO_DRIVER)) is "offscreen" or "dummy";

    /// <summary>Takes what happened from the system: input, size, focus, the wish to close.</summary>
    public void ReadEvents()
    {
        PlaceInputMethod();
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
        {
            switch (happened.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    App.RequestQuit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    ReadSize();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                    App.Focus(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    App.Focus(false);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    Graphics.IsHidden = true;
                    App.Pause(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                    Graphics.IsHidden = false;
                    App.Pause(false);
                    break;
            }
            WindowEvents.Handle(happened, Screen.Width, Screen.Height, SDL_GetWindowPixelDensity(_window));
        }
    }

    /// <summary>The input method shows its suggestions beside the text that is being typed.</summary>
    private void PlaceInputMethod()
    {
        if (Input.TextField == _textField)
            return;
        _textField = Input.TextField;
        var density = SDL_GetWindowPixelDensity(_window);
        var field = _textField ?? default;
        var area = new SDL_Rect
        {
            x = (int)(field.X / density), y = (int)((Screen.Height - field.Top) / density),
            w = (int)(field.Width / density), h = (int)(field.Height / density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
    }

    public void Show()
    {
        Graphics.Present();
        // It comes with its first picture; until then it would be a black hole.
        if (!_isOnScreen && IsReady?.Invoke() != false)
            _isOnScreen = SDL_ShowWindow(_window);
        SDL_GL_SwapWindow(_window);
    }

    private void ReadSize()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(_window, &width, &height) && width > 0 && height > 0)
            (Screen.Width, Screen.Height) = (width, height);
        Screen.FullScreen = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
    }

    private void Resize(int width, int height, bool fullScreen)
    {
        SDL_SetWindowFullscreen(_window, fullScreen);
        if (!fullScreen)
        {
            var density = SDL_GetWindowPixelDensity(_window);
            SDL_SetWindowSize(_window, (int)(width / density), (int)(height / density));
        }
        SDL_SyncWindow(_window);
        ReadSize();
    }

    private static void StartVideo()
    {
        // On X11 the other way to a context ends the program on the spot when there is no driver, before we could say so.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"u8);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            return;
        var problem = SDL_GetError();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw Missing("start the video system");
        // A driver that SDL_VIDEO_DRIVER names stays, and may have started at the second try.
        if (IsOffscreen)
            Log.Warning($"There is no display ({problem}); drawing into memory.");
    }

    private static PlatformNotSupportedException Missing(string task)
    {
        var advice = OperatingSystem.IsLinux()
            ? " The libraries libEGL and an OpenGL driver are needed; on Debian: apt-get install libegl1 libgl1-mesa-dri"
            : " A graphics driver with OpenGL 3.3 is needed.";
        return new PlatformNotSupportedException($"Can't {task}: {SDL_GetError()}.{advice}");
    }

    public void Dispose()
    {
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        if (_window != null)
            SDL_DestroyWindow(_window);
        _context = null;
        _window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
