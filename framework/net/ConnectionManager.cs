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

    // When the platform's service told that the player has left.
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
        MeetingServer.IsOpen = false;
        MsgUtil.callFunc("ADD_CHECK_CHAT_SOCKET", 0);
        Session.IsHunting = false;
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
        if (Line.IsReturning && needReconnect)
            return;
        if (needReconnect && Line.MayReturn && CommonConfig.getConnectTime() > 0 && !Line.IsGivenUp)
        {
            tempMsg = msg;
            Line.Tries = 0;
            startReconnect(null);
            return;
        }
        if (!_isEnding)
            End(() => EndGame(msg));
    }

    /// <summary>Whoever hears of the end may still want to send, as a hero who stops in the midst of his way: that is no loss, or no other one.</summary>
    private void End(Action work)
    {
        var wasEnding = _isEnding;
        _isEnding = true;
        try
        {
            work();
        }
        finally
        {
            _isEnding = wasEnding;
        }
    }

    private void EndGame(string? notice)
    {
        MsgUtil.callFunc("Socket_Dis");
        stopReconnect();
        MsgUtil.callFunc("CONNECTION_TIPS", notice);
        Line.IsGivenUp = true;
        ContainerUtil.clearAll();
        Line.Game?.Forget();
        closeAllSocket();
    }

    public void startReconnect(object? obj)
    {
        // Whom the server has sent away must not come back by himself.
        if (getConnectionInList(Connection.MAIN_SOCKET) is { HasLastWords: true })
            return;
        Line.IsReturning = true;
        Line.Game?.Pause();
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
        Line.LeavesByService = SDKInterface.IsNeedSDKBackShowLogin;
        if (!Line.LeavesByService)
            loginOut();
        SDKInterface.LoginOut();
    }

    /// <summary>Leaves the game for the platform's login.</summary>
    public void LoginAgain(string platform)
    {
        Line.LogsInByService = SDKInterface.IsNeedPriorServerList;
        if (!Line.LogsInByService)
            loginOut();
        SDKInterface.Login(platform);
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
        Line.Tries++;
        closeConnenction(Connection.MAIN_SOCKET);
        stopReconnect();
        if (Line.Tries < CommonConfig.getConnectTime())
            ShowWindow("Lua_ReconnectWindow", WinParam.ACTION_OPEN);
        else
            relogin();
    }

    public void stopReconnect()
    {
        WindowMananger.getInstance().hideWindow("TipsWindow");
        Line.IsReturning = false;
        FrameTimerManager.getInstance().removeCallback(onReconnecting);
        ShowWindow("Lua_ReconnectWindow", WinParam.ACTION_CLOSE);
        ShowWindow("Lua_ReconnectingWindow", WinParam.ACTION_CLOSE);
    }

    // ---- back to the login

    /// <summary>Takes down everything that belongs to the game.</summary>
    public void clearConnection() => End(TakeDown);

    private void TakeDown()
    {
        Line.IsGivenUp = false;
        Line.MayReturn = false;
        ContainerUtil.clearAll();
        Line.Game?.Forget();
        MsgUtil.callFunc(EventsDefine.RESET_ISRETURNLOGIN);
        AudioManager.removeAllSound(false);
        WindowMananger.getInstance().removeAllWindow();
        stopReconnect();
        Line.Game?.Leave();
        Scripts.Call("clearLua");
        AudioManager.play("denglubgm");
        Memory.Clear();
    }

    public void reLogin(object? obj = null)
    {
        clearConnection();
        Log.Info($" relogin :{(Tables.AreFirstLoaded ? 1 : 0)}");
        if (!Tables.AreFirstLoaded)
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
