/*
 * Holds the names by which windows are registered, opened and closed, and ties four of them to
 * their classes. WindowMananger.init calls initWindows before it listens for WIN_SHOW_HIDE,
 * because openWindow takes a name that is not registered for a script window.
 */
namespace Client;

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
    /// <summary>
    /// removeAllWindow opens this one again when HiddenPixels is above 0.
    /// </summary>
    public const string LiuHaiMaskWindow = "Lua_LiuHaiMaskWindow";

    /// <summary>
    /// Each type must derive from Window, to which OpenBuiltIn casts the component.
    /// </summary>
    public static void initWindows()
    {
        var windows = WindowMananger.getInstance();
        windows.addWindow(LoginBgWindow, typeof(LoginBgWindow));
        windows.addWindow(LoadingScreenWindow, typeof(LoadingScreenWindow));
        windows.addWindow(OperateAlertWindow, typeof(OperateAlertWindow));
        windows.addWindow(TipsWindow, typeof(TipsWindow));
    }
}
