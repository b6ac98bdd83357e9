using System.Text;
using System.Text.RegularExpressions;
using Builder;
using Engine;

namespace Client.Tests;

/// <summary>
/// Starts the client without a window, on a package of its own that a test may damage, and notes what it raises. The clock
/// belongs to the test.
/// </summary>
internal sealed class Starter : IDisposable
{
    public const string StartWindow = "Lua_StartWindow";

    private readonly string _home;
    private double _now;

    /// <param name="home">Holds package and user files; a second start on the same one finds what the first has left.</param>
    public Starter(string home)
    {
        _home = home;
        if (!Directory.Exists(Package))
            CopyPackage(Folders.Package);
        (Folders.Package, Folders.Persistent) = (Package, Path.Combine(home, "files"));
        Clock.Source = () => _now;
    }

    /// <summary>Events without payload, and the windows that were to open, in order.</summary>
    public List<string> Heard { get; } = [];

    public List<string> Errors { get; } = ErrorLog.Collect();

    private string Package => Path.Combine(_home, "package");

    public string PathOf(string file) => Path.Combine(Package, file);

    /// <summary>Changes a value of the package's build information.</summary>
    public void SetBuild(string key, string value)
    {
        var file = PathOf("resources/txt/data_game.txt");
        File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), $"(\"{key}\": \"?)[^\",]*", "${1}" + value));
    }

    /// <summary>Replaces a configuration table or a script by this text.</summary>
    public void WritePack(string file, string text)
    {
        var source = Path.Combine(_home, Path.GetFileNameWithoutExtension(file) + ".txt");
        File.WriteAllText(source, text, Encoding.UTF8);
        File.WriteAllBytes(PathOf(file), Pack.Of(source, Path.GetFileNameWithoutExtension(file)));
    }

    /// <summary>Runs the client up to the start window, or as long as that takes at most.</summary>
    public void Boot(float seconds = 30)
    {
        Listen("LuaInitComplete", "ConfigFirstLoadedComplete", "CONFIG_OTHER_LOADED");
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, window =>
        {
            if (window is WinParam { action: WinParam.ACTION_OPEN } opened)
                Heard.Add(opened.type);
        });
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
        Run(() => Heard.Contains(StartWindow), seconds);
    }

    public void Run(Func<bool> until, float seconds = 30)
    {
        for (var end = _now + seconds; _now < end && !until(); _now += 0.02)
        {
            Loop.Frame();
            // Files are read on other threads, which know nothing of our clock.
            Thread.Sleep(1);
        }
    }

    public int Times(string name) => Heard.Count(heard => heard == name);

    public void Dispose() => LuaManager.getInstance().dispose();

    private void Listen(params string[] events)
    {
        foreach (var name in events)
            MsgUtil.addEventListener(name, _ => Heard.Add(name));
    }

    private void CopyPackage(string from)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(Package, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
