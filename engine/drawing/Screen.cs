namespace Engine;

public enum ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown = 2,
}

/// <summary>The window's drawing area in pixels.</summary>
public static class Screen
{
    public static int Width { get; internal set; } = 720;

    public static int Height { get; internal set; } = 1440;

    public static bool FullScreen { get; internal set; }

    /// <summary>The part that no notch covers: on a desktop all of it.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>A window counts as upright, whatever its shape.</summary>
    public static ScreenOrientation Orientation => ScreenOrientation.Portrait;

    /// <summary>How the window changes its size; it sets the values above when it has done so. Without a window they just change.</summary>
    internal static Action<int, int, bool> Resize { get; set; } = (width, height, fullScreen) =>
        (Width, Height, FullScreen) = (width, height, fullScreen);

    public static void SetResolution(int width, int height, bool fullScreen)
    {
        if (width > 0 && height > 0)
            Resize(width, height, fullScreen);
    }
}
