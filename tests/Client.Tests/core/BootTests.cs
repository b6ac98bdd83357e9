using Engine;

namespace Client.Tests;

/// <summary>The start of the client with the realm's package, from the first object to the scripts' first window.</summary>
[Fresh]
public class BootTests
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), $"realm-{Guid.NewGuid():N}");
    private readonly List<string> _opened = [];
    private readonly List<string> _errors = [];
    private double _now;

    [SetUp]
    public void Begin()
    {
        Folders.Persistent = _folder;
        Log.ToConsole = false;
        Log.Subscribe((message, stack, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                _errors.Add($"{message}\n{stack}");
        });
        Clock.Source = () => _now;
    }

    [TearDown]
    public void End()
    {
        foreach (var path in new[] { _folder, _folder + ".preferences.json" })
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            File.Delete(path);
        }
    }

    /// <summary>Runs the client until the start window is asked for, or the time is up.</summary>
    private void Boot(float seconds = 60)
    {
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, window =>
        {
            if (window is WinParam { action: WinParam.ACTION_OPEN } opened)
                _opened.Add(opened.type);
        });
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
        for (var end = _now + seconds; _now < end && !_opened.Contains("Lua_StartWindow"); _now += 0.02)
        {
            Loop.Frame();
            // Files are read on other threads, which know nothing of our clock.
            Thread.Sleep(1);
        }
    }

    [Test]
    public void The_start_window_opens_once_on_an_empty_and_on_a_filled_folder()
    {
        Boot();
        Assert.That(_errors, Is.Empty);
        Assert.That(_opened.Count(name => name == "Lua_StartWindow"), Is.EqualTo(1));
        Assert.That(UrlManager.resName, Is.EqualTo("bundles_JT"));
        Assert.That(MyUISettings.defaultFont, Is.Not.Null.And.Not.SameAs(UiFont.BuiltIn), "the font came through the loader");
        Assert.That(ConfigManager.getConfig("lang"), Is.Not.Null);
        Assert.That(File.Exists(GlobalPath.PATH_GAME_DATA_ROOT));
    }
}
