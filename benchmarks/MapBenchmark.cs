using System.Diagnostics;
using Client;
using Engine;
using Game;

/// <summary>
/// From the press on Play until the hero stands in the village: the whole game with its server, with OpenGL functions that do nothing.
/// Promised: 1.5 s of our own work at most, and no frame above 50 ms. A single run, since players only ever do it with a cold program.
/// </summary>
internal static class MapBenchmark
{
    private const double FrameSeconds = 1 / 60.0;
    private const int FramesAfterwards = 60;

    private static readonly List<double> Work = [];

    public static void Play()
    {
        var home = Directory.CreateTempSubdirectory("map-benchmark-").FullName;
        Log.ToConsole = false;
        Folders.Persistent = Path.Combine(home, "files");
        using var server = new LocalServer($"--game 0 --web 0 --data \"{home}\"");
        SilentOpenGl.Open();
        Screen.SetResolution(1280, 800, fullScreen: false);
        Settings.Current.UseWebInterface($"127.0.0.1:{server.Ports.Web}");
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();

        // Through the same doors as the windows.
        Until(() => LuaManager.getInstance().lua != null && Is("require('server').chosen ~= nil"));
        Do("require('server').login('benchmark')");
        Until(() => Is("WindowMananger.getInstance():isWindowShowing('Lua_CreateRoleWindow')"));
        Do("require('server').createRole('Anna', 1, 1)");
        Until(() => Is("#require('server').roles > 0"));
        Frames(FramesAfterwards);
        Work.Clear();
        var watch = Stopwatch.StartNew();
        Do("require('server').enter(require('server').roles[1].role_id)");
        Until(static () => ThingUtil.instance.getRole()?.avatar != null);
        var seconds = watch.Elapsed.TotalSeconds;
        Frames(FramesAfterwards);
        Console.WriteLine($"{Work.Sum():0} ms of our own work in {Work.Count} frames, the hero stands there after {seconds:0.00} s; the longest frames: {string.Join(", ", Work.OrderDescending().Take(8).Select(static work => $"{work:0}"))} ms");
    }

    private static void Do(string script) => LuaManager.getInstance().lua!.Run(script);

    private static bool Is(string condition) => LuaManager.getInstance().lua!.Run($"return {condition}") is [true];

    private static void Until(Func<bool> holds)
    {
        while (!holds())
            Frames(1);
    }

    private static void Frames(int count)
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
}
