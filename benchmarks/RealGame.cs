/*
 * Starts a local server and the client on a fresh temporary folder and plays through Lua scripts.
 * CreateHero logs in and makes a role, and Enter, which needs that role, brings it into the world.
 * Both wait with Until, which runs frames through _frame until a condition holds. The built-in
 * Frame also records its times in Work and sleeps out the rest of its sixtieth of a second.
 */
using System.Diagnostics;
using Client;
using Engine;
using Game;

/// <summary>The whole game with its server, with OpenGL functions that do nothing. Scripts press the buttons.</summary>
internal sealed class RealGame : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;
    /// <summary>
    /// Counted in frames: with the built-in Frame, 5000 of them last at least 83 seconds.
    /// </summary>
    private const int LongestWait = 5000;

    private readonly LocalServer _server;
    private readonly Action _frame;

    /// <param name="frame">Makes one frame, for those who have a clock of their own.</param>
    public RealGame(string serverOptions = "", Action? frame = null)
    {
        // A frame given from outside replaces the measuring too, so nothing is then added to Work.
        _frame = frame ?? Frame;
        var home = Directory.CreateTempSubdirectory("game-benchmark-").FullName;
        Log.ToConsole = false;
        Log.Subscribe(static (message, stack, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                Console.WriteLine($"{message}\n{stack}");
        });
        Folders.Persistent = Path.Combine(home, "files");
        _server = new LocalServer($"--game 0 --web 0 --data \"{home}\" {serverOptions}");
        FirstUse.CompileDuringLogin();
        SilentOpenGl.Open();
        Screen.SetResolution(1280, 800, fullScreen: false);
        // The server has to be started by now, as its web port is read here.
        Settings.Current.UseWebInterface($"127.0.0.1:{_server.Ports.Web}");
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
    }

    /// <summary>Milliseconds of our own work in each frame, and those of them in which the main thread has computed.</summary>
    public List<(double Passed, double Computed)> Work { get; } = [];

    public void CreateHero()
    {
        // The null test comes first because Is uses lua without asking.
        Until(() => LuaManager.getInstance().lua != null && Is("require('server').chosen ~= nil"));
        Do("require('server').login('benchmark')");
        Until(() => Is("WindowMananger.getInstance():isWindowShowing('Lua_CreateRoleWindow')"));
        Do("require('server').createRole('Anna', 1, 1)");
        Until(() => Is("#require('server').roles > 0"));
    }

    public void Enter()
    {
        // Lua counts from 1, so this is the first role in the list.
        Do("require('server').enter(require('server').roles[1].role_id)");
        Until(static () => ThingUtil.instance.getRole()?.avatar != null);
    }

    public static void Do(string script) => LuaManager.getInstance().lua!.Run(script);

    /// <summary>
    /// Holds for exactly one result that is true; nil, a number or two results count as false.
    /// </summary>
    private static bool Is(string condition) => LuaManager.getInstance().lua!.Run($"return {condition}") is [true];

    public void Until(Func<bool> holds)
    {
        // The condition is asked before each frame, so one that holds already costs no frame.
        for (var frames = 0; !holds(); frames++)
        {
            if (frames == LongestWait)
                throw new TimeoutException("It has not come to that.");
            _frame();
        }
    }

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            _frame();
    }

    private void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        var computed = ThreadTime.Milliseconds;
        Loop.Frame();
        // Taken before the sleep, so that Work has no waiting for the clock in it.
        var work = Stopwatch.GetElapsedTime(start);
        Work.Add((work.TotalMilliseconds, ThreadTime.Milliseconds - computed));
        // After 5 ms of work it sleeps about 11.7 ms; a frame that took too long is not made up
        // for by shorter ones.
        if (work.TotalSeconds < FrameSeconds)
            Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds) - work);
    }

    /// <summary>For a server whose clock is turned by hand.</summary>
    public void AdvanceServer(int milliseconds) => _server.Advance(milliseconds);

    public void Dispose() => _server.Dispose();
}
