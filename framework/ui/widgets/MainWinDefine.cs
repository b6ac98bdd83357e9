namespace Client;

/// <summary>The layers of windows, the higher the nearer, and how much of the design the screen shows.</summary>
public static class MainWinDefine
{
    /// <summary>The scale of widgets that stand in the 3D world.</summary>
    public const float SCENE_UI_SCALE = 0.012f;

    public const int DEFAULT_SHADOW_SIZE = 80;
    public const int BASE_LAYER = 500;
    public const int NEW_TIPS_LAYER = 1500;
    public const int FULL_WINDOW_LAYER = 2500;
    public const int NORMAL_WINDOW_LAYER = 3500;
    public const int TIPS_WINDOW_LAYER = 4500;
    public const int GUIDE_WINDOW_LAYER = 5500;
    public const int MAX_TOP_WINDOW_LAYER = 6500;

    // The size for which the widgets are laid out.
    public static int DEFAULT_WIDTH = 720;
    public static int DEFAULT_HEIGHT = 1440;

    // What the screen shows, in the same units.
    public static int V_width = 720;
    public static int V_height = 1440;

    // The largest upright rectangle of 1 : 2 in it.
    public static int bgWidth = 720;
    public static int bgHeight = 1440;

    /// <summary>How many pixels of the screen a unit of the widgets has.</summary>
    internal static float PixelsOfUnit { get; set; } = 1;

    /// <summary>Pixels at the upper edge that a notch hides.</summary>
    internal static int HiddenPixels { get; set; }

    /// <summary>
    /// How much larger than designed the windows of the framework show their texts. The design is for a screen held in the hand;
    /// in a window wider than high its units are small.
    /// </summary>
    internal static float TextScale => Math.Clamp((float)V_width / V_height, 1, 1.5f);
}
