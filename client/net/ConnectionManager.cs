using Engine;

namespace Client;

/// <summary>
/// Owns the connections and decides what a lost one means: tries to get it back in timed cycles, lets the player try again, or
/// ends the game with a notice. Before the first map has loaded there is nothing to go back to, so the notice comes at once.
/// </summary>
public sealed class ConnectionManager
{
    private const int MostTries = 6;
    private const int FirstTrySeconds = 2;
    private const int TrySeconds = 3;

    private static readonly ConnectionManager _instance = new();

    public readonly List<Connection> list = [];
    private double startConnectTime;
    private double canConnectTime;
    private int connectTime;
    private double sttt;
    private bool _isEnding;

    private ConnectionManager()
    {
        MsgUtil.addEventListener("START_RECONNECT", startReconnect);
        MsgUtil.addEventListener("CLEAR_SDKLOGINOUTTIMER", clearSdkLoginOutTimer);
    }

    /// <summary>What the alert said that began the present cycle.</summary>
    public string? tempMsg { get; private set; }

    public static ConnectionManager getInstace() => _instance;

    /// <summary>The connection of that kind; a new, closed one when there is none.</summary>
    public Connection getConnection(int id)
    {
        if (getConnectionInList(id) is { } present)
            return present;
        var made = new Connection(null, 0, id);
        list.Add(made);
        return made;
    }

    public Connection? getConnectionInList(int id) => list.Find(connection => connection.socket_type == id);

    public void closeConnenction(int id)
    {
        if (getConnectionInList(id) is not { } connection)
            return;
        connection.close();
        list.Remove(connection);
    }

    public void closeAllSocket()
    {
        closeConnenction(Connection.MAIN_SOCKET);
        PlayerData.getInstance().isKuaFuOpen = false;
        MsgUtil.callFunc("ADD_CHECK_CHAT_SOCKET", 0);
        GlobalVar.hooking = false;
        Log.Info($"{DateTime.Now} closeAllSocket");
    }

    /// <summary>Once in each fixed step.</summary>
    public void onBagTimer()
    {
        // Messages can open and close connections.
        for (var i = 0; i < list.Count; i++)
            list[i].onBagTimer();
    }

    // ---- a lost connection

    public void errorAlert(string? msg, bool needReconnect)
    {
        // The failed tries of a cycle that runs end here.
        if (GlobalVar.reconnect == 1 && needReconnect)
            return;
        if (needReconnect && GlobalVar.notReconnect == 0 && CommonConfig.getConnectTime() > 0 && GlobalVar.offlineTips != 1)
        {
            tempMsg = msg;
            GlobalVar.connectCount = 0;
            startReconnect(null);
            return;
        }
        // Whoever hears of it may still want to send: that is the same loss, not another one.
        if (_isEnding)
            return;
        _isEnding = true;
        try
        {
            EndGame(msg);
        }
        finally
        {
            _isEnding = false;
        }
    }

    private void EndGame(string? notice)
    {
        MsgUtil.callFunc("Socket_Dis");
        stopReconnect();
        MsgUtil.callFunc("CONNECTION_TIPS", notice);
        GlobalVar.offlineTips = 1;
        ContainerUtil.clearAll();
        PlayerData.getInstance().dispose();
        TextTweenDelay.getInstance().stopAll();
        closeAllSocket();
    }

    public void startReconnect(object? obj)
    {
        GlobalVar.reconnect = 1;
        HookControl.getInstance().stop(false);
        HookControl.getInstance().resetControlTime(0);
        MsgUtil.callFunc("PLAYER_STOP_WALK");
        ThingUtil.instance.removeAll(0);
        CSubPackageManager.Stop();
        closeAllSocket();
        FrameTimerManager.getInstance().removeCallback(onReconnecting);
        startConnectTime = Clock.Game;
        connectTime = 0;
        canConnectTime = Clock.Game + FirstTrySeconds;
        FrameTimerManager.getInstance().add("delayConnect", 0.5f, onReconnecting, -1);
        ShowWindow("Lua_ReconnectingWindow", WinParam.ACTION_OPEN);
        MsgUtil.callFunc("NET_START_RECONNECT");
    }

    public void relogin()
    {
        Log.Info($"LuaUtil relogin :{SDKInterface.IsNeedSDKBackShowLogin} , {SDKPlatform.CUR_PLATFORM}");
        GlobalVar.bSystemLoginOut = SDKInterface.IsNeedSDKBackShowLogin;
        if (!GlobalVar.bSystemLoginOut)
            loginOut();
        SDKInterface.LoginOut();
    }

    public void onReconnecting(float deltaTime)
    {
        // A try that is successful ends the cycle through its event. None holds up the frame, or the waiting player would see the game hang.
        if (Clock.Game >= canConnectTime && connectTime < MostTries && getConnectionInList(Connection.MAIN_SOCKET) is not { isOpening: true })
        {
            connectTime++;
            canConnectTime = Clock.Game + TrySeconds;
            closeAllSocket();
            getConnection(Connection.MAIN_SOCKET).ConnectLater(SceneData.single_server, SceneData.single_port);
        }
        if (Clock.Game <= startConnectTime + CommonConfig.getConnectInterval())
            return;
        GlobalVar.connectCount++;
        closeConnenction(Connection.MAIN_SOCKET);
        stopReconnect();
        if (GlobalVar.connectCount < CommonConfig.getConnectTime())
            ShowWindow("Lua_ReconnectWindow", WinParam.ACTION_OPEN);
        else
            relogin();
    }

    public void stopReconnect()
    {
        WindowMananger.getInstance().hideWindow("TipsWindow");
        GlobalVar.reconnect = 0;
        FrameTimerManager.getInstance().removeCallback(onReconnecting);
        ShowWindow("Lua_ReconnectWindow", WinParam.ACTION_CLOSE);
        ShowWindow("Lua_ReconnectingWindow", WinParam.ACTION_CLOSE);
    }

    // ---- back to the login

    /// <summary>Takes down everything that belongs to the game.</summary>
    public void clearConnection()
    {
        GlobalVar.offlineTips = 0;
        GlobalVar.notReconnect = 1;
        ContainerUtil.clearAll();
        PlayerData.getInstance().dispose();
        MsgUtil.callFunc(EventsDefine.RESET_ISRETURNLOGIN);
        TextTweenDelay.getInstance().stopAll();
        AudioManager.removeAllSound(false);
        WindowMananger.getInstance().removeAllWindow();
        stopReconnect();
        GlobalVar.gameWorld?.dispose();
        LuaManager.getInstance().CallGlobal("clearLua");
        AudioManager.play("denglubgm");
        CommonUtil.clearMemory();
    }

    public void reLogin(object? obj = null)
    {
        clearConnection();
        Log.Info($" relogin :{ConfigManager.firstConfigLoaded}");
        if (ConfigManager.firstConfigLoaded != 1)
            return;
        ShowWindow("LoginBgWindow", WinParam.ACTION_OPEN);
        ShowWindow("Lua_StartWindow", WinParam.ACTION_OPEN);
        ShowWindow("Lua_ServerSelectWindow", WinParam.ACTION_CLOSE);
    }

    public void loginOut()
    {
        clearSdkLoginOutTimer(null);
        LoginData.clearAddress();
        closeAllSocket();
        reLogin();
    }

    /// <summary>A moment later, so that all who hear of the log-out have finished before the game goes.</summary>
    public void sdkLoginOut()
    {
        LoginData.clearAddress();
        sttt = Clock.Real;
        FrameTimerManager.getInstance().add("sdkLoginOut", 0.6f, _doSdkLoginOut, -1);
    }

    public void _doSdkLoginOut(float dt)
    {
        if (Clock.Real - sttt >= 0.3)
            loginOut();
    }

    public void clearSdkLoginOutTimer(object? p) => FrameTimerManager.getInstance().removeCallback(_doSdkLoginOut);

    private static void ShowWindow(string name, int action) =>
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(name, action));
}
