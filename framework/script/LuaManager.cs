using Engine;

namespace Client;

/// <summary>Switches of the script host.</summary>
public static class LuaConst
{
    public static bool openLuaSocket;
    public static bool openLuaDebugger;
}

/// <summary>
/// The one Lua state in which all scripts run: built when the pack "main" has come, bound by its function "initLua", asked for
/// functions and tables by everybody else.
/// </summary>
public sealed partial class LuaManager
{
    /// <summary>The first script that runs. It alone can be read more than once.</summary>
    public const string BaseScript = "base";

    private static readonly LuaManager _instance = new();

    public LuaState? lua
    {
        get => Scripts.State;
        private set => Scripts.State = value;
    }

    public LuaLooper? loop { get; private set; }
    public bool isBind { get; private set; }
    private bool _isWaitBind;

    /// <summary>Tells the player that a file has not come without which nothing begins, and runs its load once more.</summary>
    internal Action<string, Action>? AskAgain { get; set; }

    /// <summary>The first scripts have ended by an error, so that there will be no login.</summary>
    internal Action? Failed { get; set; }

    public static LuaManager getInstance() => _instance;

    public void loadLuaScript()
    {
        Log.Info($"{DateTime.Now} loadLuaScript main");
        loadLuaModule(MainModule, onLuaMainLoaded, null, null);
    }

    public void onLuaMainLoaded(string? name, string? winName, object? param)
    {
        Log.Info($"{DateTime.Now} onLuaMainLoaded , {lua} ,isBind:{isBind}");
        try
        {
            buildLua();
            onLuaUpdate(0);
        }
        catch (LuaException problem)
        {
            // Without this the start would wait for ever and say nothing.
            Log.Exception(problem, "the first scripts");
            Failed?.Invoke();
        }
        if (UrlManager.serverRes)
            loadLuaModule("tips", null, null, null);
    }

    public void buildLua()
    {
        Log.Info($"{DateTime.Now} build Lua , {lua == null}");
        if (lua != null)
            return;
        lua = new LuaState(getLuaBuffer);
        ScriptModules.Preload(lua);
        Log.Info($"{DateTime.Now} bind lua start");
        try
        {
            lua.Start(BaseScript);
        }
        catch (LuaException)
        {
            // Half a state would pass for a whole one.
            Scripts.End();
            throw;
        }
        Log.Info($"{DateTime.Now} bind lua end");
        Log.Info($"{DateTime.Now} delegate end");
        MsgUtil.addEventListener("LUA_OBJECT_NUM", onLuaObjNum);
        if (Scenes.FindObject("Main Camera") is { } camera)
        {
            loop = camera.Add<LuaLooper>();
            loop.State = lua;
        }
        else
        {
            Log.Error("There is no object \"Main Camera\": the scripts get no frames.");
        }
    }

    /// <summary>Calls "initLua", once.</summary>
    public void onLuaUpdate(float deltaTime)
    {
        if (lua == null || isBind)
            return;
        Log.Info($"{DateTime.Now} lua update func");
        isBind = true;
        using (var function = getFuntion("initLua"))
            function?.Call();
        if (_isWaitBind)
            MsgUtil.callFunc("userInfoComplete");
        MsgUtil.callFunc("LuaInitComplete");
    }

    /// <summary>Binds now, if that has not happened yet.</summary>
    public void addLuaTimer() => onLuaUpdate(0);

    public void setWaitBind() => _isWaitBind = true;

    /// <summary>A global function, dotted names too; the caller releases it.</summary>
    public LuaFunction? getFuntion(string funName) => Scripts.Function(funName);

    public LuaTable? getTable(string funName) => Scripts.Table(funName);

    public void luaGC(object? obj)
    {
        if (lua == null)
            return;
        Scripts.Call("LuaGC");
        lua.Collect(LuaCollector.Full);
        lua.Collect(LuaCollector.CountKilobytes);
        lua.Collect(LuaCollector.CountRest);
        lua.Collect(LuaCollector.Step);
        lua.Collect(LuaCollector.SetStepMultiplier);
        Log.Info($"translator len:{lua.ObjectCount}");
    }

    public void onLuaObjNum(object? obj) => Log.Info($"translator len:{lua?.ObjectCount}");

    /// <summary>Where the scripts are now.</summary>
    public string getStackInfo() => isBind ? Scripts.Place : "lua not create";

    /// <summary>Ends the scripts and forgets what they have left, also those that were not read yet; others can begin then.</summary>
    public void dispose()
    {
        FrameTimerManager.getInstance().removeCallback(onLuaUpdate);
        luaDic.Clear();
        moduleDic.Clear();
        winOrderList.Clear();
        winOutTimeList.Clear();
        isBind = false;
        // The frames end first: a late one would find the state closed.
        if (loop.Exists())
            loop.DestroyNow();
        Scripts.End();
    }

    /// <summary>Sockets are the framework's work; scripts that ask for their own find none.</summary>
    public void OpenLuaSocket() => LuaConst.openLuaSocket = true;

    public void OpenCJson() => lua?.Run("require 'cjson' require 'cjson.safe'");
}
