using System.Diagnostics;
using Client;
using Engine;
using Game;

/// <summary>The whole game with its server, with OpenGL functions that do nothing. Scripts press the buttons.</summary>
internal sealed class RealGame : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;

    private readonly LocalServer _server;

    public RealGame()
    {
        var home = Directory.CreateTempSubdirectory("game-benchmark-").FullName;
        Log.ToConsole = false;
        Folders.Persistent = Path.Combine(home, "files");
        _server = new LocalServer($"--game 0 --web 0 --data \"{home}\"");
        SilentOpenGl.Open();
        Screen.SetResolution(1280, 800, fullScreen: false);
        Settings.Current.UseWebInterface($"127.0.0.1:{_server.Ports.Web}");
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
    }

    /// <summary>Milliseconds of our own work in each frame.</summary>
    public List<double> Work { get; } = [];

    public void CreateHero()
    {
        Until(() => LuaManager.getInstance().lua != null && Is("require('server').chosen ~= nil"));
        Do("require('server').login('benchmark')");
        Until(() => Is("WindowMananger.getInstance():isWindowShowing('Lua_CreateRoleWindow')"));
        Do("require('server').createRole('Anna', 1, 1)");
        Until(() => Is("#require('server').roles > 0"));
    }

    public void Enter()
    {
        Do("require('server').enter(require('server').roles[1].role_id)");
        Until(static () => ThingUtil.instance.getRole()?.avatar != null);
    }

    public static void Do(string script) => LuaManager.getInstance().lua!.Run(script);

    private static bool Is(string condition) => LuaManager.getInstance().lua!.Run($"return {condition}") is [true];

    public void Until(Func<bool> holds)
    {
        while (!holds())
            Frames(1);
    }

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Loop.Frame();
            var work = Stopwatch.GetElapsedTime(start);
            Work.Add(work.TotalMilliseconds);
            if (work.TotalSeconds < FrameSeconds)
                Thread.Sleep(TimeSpan.FromSeconds(FrameSeconds) - work);
        }
    }

    public void Dispose() => _server.Dispose();
}
