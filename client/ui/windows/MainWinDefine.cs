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

    /// <summary>
    /// How much larger than designed the windows of the framework show their texts. The design is for a screen held in the hand;
    /// in a window wider than high its units are small.
    /// </summary>
    internal static float TextScale => Math.Clamp((float)V_width / V_height, 1, 1.5f);
}

/// <summary>The windows that the framework itself names. Those that begin with "Lua_" belong to the scripts.</summary>
public static class WindowDefine
{
    public const string StartWindow = "Lua_StartWindow";
    public const string ServerSelectWindow = "Lua_ServerSelectWindow";
    public const string MaskWindow = "Lua_MaskWindow";
    public const string CreateRoleWindow = "Lua_CreateRoleWindow";
    public const string SelectRoleWindow = "Lua_SelectRoleWindow";
    public const string LoginBgWindow = "LoginBgWindow";
    public const string LoadingScreenWindow = "LoadingScreenWindow";
    public const string OperateAlertWindow = "OperateAlertWindow";
    public const string TipsWindow = "TipsWindow";
    public const string ReconnectWindow = "Lua_ReconnectWindow";
    public const string ReconnectingWindow = "Lua_ReconnectingWindow";
    public const string LiuHaiMaskWindow = "Lua_LiuHaiMaskWindow";

    public static void initWindows()
    {
        var windows = WindowMananger.getInstance();
        windows.addWindow(LoginBgWindow, typeof(LoginBgWindow));
        windows.addWindow(LoadingScreenWindow, typeof(LoadingScreenWindow));
        windows.addWindow(OperateAlertWindow, typeof(OperateAlertWindow));
        windows.addWindow(TipsWindow, typeof(TipsWindow));
    }
}
