/*
 * Hands the scripts' calls on to the bridge SDKInterface, to PushManager for reminders and to
 * SDKMessageHandle for answers, and keeps no state. Calls to static members of the bridge go
 * through whether or not its component exists; Pay and showShareDialog need the instance that
 * SDKInterface.Create makes and do nothing without it. Pay, UpdatePlayerInfo and AddMethob reach
 * the bridge only in release builds.
 */
using Engine;

namespace Client;

/// <summary>The scripts' way to the platform's service and to reminders.</summary>
[Scripted]
public static class SDKLua
{
    /// <summary>
    /// A null param calls the host's method with no argument; any other value is turned into one
    /// text by LuaText.Of. If the host throws, the bridge catches it, so the script sees no error.
    /// </summary>
    public static void CallSDKInterface(string methodName, object? param = null) => SDKInterface.CallSDKInterface(methodName, param);

    public static string? CallSDKInterfaceString(string methodName, object? param = null) => SDKInterface.CallSDKInterfaceString(methodName, param);

    public static void Login(string platform) => SDKInterface.Login(platform);

    public static void LoginOut() => SDKInterface.LoginOut();

    public static void Exit() => SDKInterface.Exit();

    public static void ShowCenter() => SDKInterface.ShowCenter();

    public static void ShieldPush(bool isPush) => SDKInterface.ShieldPush(isPush);

    public static void PopupDialog(string title, string content) => SDKInterface.PopupDialog(title, content);

    public static void OpenAlbum() => SDKInterface.OpenAlbum();

    public static void copyToClipboard(string text) => SDKInterface.copyToClipboard(text);

    /// <summary>
    /// The dialog is an instance method of the bridge, so before Create has run, or once the
    /// component is gone, the call is dropped without a log line.
    /// </summary>
    public static void showShareDialog() => SDKInterface.Instance?.showShareDialog();

    /// <summary>Test builds have nothing to sell, and say so.</summary>
    public static void Pay(int goldNum, float money, int waresid, int payType, int vipType, int confId, int moneyType, string goodsName, string googleId)
    {
        // The order changes on the way: scripts give waresid, payType, vipType, while the bridge
        // takes the VIP level before waresid and payType. All three are whole numbers, so the
        // compiler would not notice a swap.
        if (GlobalPath.isRelease)
            SDKInterface.Instance?.Pay(goldNum, money, vipType, waresid, payType, confId, moneyType, goodsName, googleId);
        else
            OperateAlert.show(LanUtil.getValue(10001378));
    }

    public static void UpdateLevel(int level, LuaTable? tab) => SDKInterface.UpdateLevel(level, tab);

    public static void UpdatePlayerInfo(string? info, LuaTable? tab)
    {
        // The first report after IsCreateRole has been set also goes out as "CreateRole", so a
        // script needs no call of its own for a new role.
        if (GlobalPath.isRelease)
            SDKInterface.UpdatePlayerInfo(tab, info);
    }

    /// <summary>Tells the service of an event. The data stay out of the log: scripts may send anything.</summary>
    public static void AddMethob(string methobtype, string date)
    {
        Log.Info($"methobtype: {methobtype}");
        // The name is logged before this check, so a test build shows the event although nothing
        // is sent.
        if (GlobalPath.isRelease)
            SDKInterface.AddMethod(methobtype, date);
    }

    public static void PushRegister(int type, string title, string content, string triggerTime, bool repeat) =>
        PushManager.Instance.Register(type, title, content, triggerTime, repeat);

    public static void PushUnregister(int id) => PushManager.Instance.Unregister(id);

    public static void PushClearAll() => PushManager.Instance.ClearAll();

    public static void PushDispose() => PushManager.Instance.Dispose();

    /// <summary>Takes an answer as if the service had sent it.</summary>
    public static void HandleMessage(string msg) => SDKMessageHandle.HandleMessage(msg);

    /// <summary>
    /// The calls from here to ServerLogin end in empty methods of SDKInterface: the script gets no
    /// error, and the host hears nothing.
    /// </summary>
    public static void onVipLevelUp(int lv) => SDKInterface.onVipLevelUp(lv);

    public static void onEnterGame() => SDKInterface.onEnterGame();

    public static void OpenCSCenter() => SDKInterface.OpenCSCenter();

    public static void NightPushEnable(bool val) => SDKInterface.NightPushEnable(val);

    public static void ServerLogin() => SDKInterface.ServerLogin();

    /// <summary>Kept for scripts that call it; pictures are chosen with <see cref="OpenAlbum"/>.</summary>
    public static void setPicture(string path, LuaTable? tab)
    {
    }
}
