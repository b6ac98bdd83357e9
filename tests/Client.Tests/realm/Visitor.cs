using System.Numerics;
using Engine;
using Game;
using Proto;

namespace Client.Tests;

/// <summary>
/// Somebody who sits before the window of the whole game: reads what stands there, clicks on it, types. The clock is his, also that
/// of the real server, so that an hour passes in a minute and nothing is late on a slow machine.
/// </summary>
internal sealed class Visitor : IDisposable
{
    private const double ServerStepSeconds = 0.05;

    private readonly string _home;
    private readonly bool _isGuest;
    private readonly GameWindow _window;
    private double _now;
    private double _serverNow;

    /// <param name="home">What was kept there at the last start is there again; whoever names a folder also deletes it.</param>
    /// <param name="days">For how long the game has been running.</param>
    public Visitor(int width = 720, int height = 1440, string? home = null, int days = 0)
    {
        _now = _serverNow = TimeSpan.FromDays(days).TotalSeconds;
        (_home, _isGuest) = (home ?? NewHome(), home != null);
        Log.ToConsole = false;
        Log.Subscribe((message, stack, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                Errors.Add($"{message}\n{stack}");
        });
        Folders.Persistent = Path.Combine(_home, "files");
        Clock.Source = () => _now;
        _window = Offscreen.Open(width, height);
        // He looks when he takes a picture; drawing every frame takes its time without a graphics card.
        Graphics.IsHidden = true;
        if (days > 0)
            Age((float)_now);
        Server = StartServer();
        Settings.Current.UseWebInterface($"127.0.0.1:{Server.Ports.Web}");
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
    }

    /// <summary>Game time counts what frames take: one fixed step takes it all.</summary>
    private void Age(float seconds)
    {
        var usual = Clock.FixedSeconds;
        Loop.Frame();
        _now += FrameSeconds;
        // A little more than the step, which would otherwise wait for the next frame.
        (Clock.FixedSeconds, Clock.Scale) = (seconds, (seconds + 1) / (float)FrameSeconds);
        Loop.Frame();
        (Clock.FixedSeconds, Clock.Scale) = (usual, 1);
    }

    public static string NewHome() => Directory.CreateTempSubdirectory("visitor-").FullName;

    public List<string> Errors { get; } = [];

    /// <summary>How long a frame takes; a fixed step takes 0.02 s in any case.</summary>
    public double FrameSeconds { get; set; } = 0.02;

    public LocalServer Server { get; private set; }

    /// <summary>With the accounts of the last one, at the same places if they are given.</summary>
    public LocalServer StartServer(int game = 0, int web = 0) => Server = new LocalServer($"--game {game} --web {web} --data \"{Path.Combine(_home, "accounts")}\" --clock hand --master");

    public void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Frame();
    }

    /// <param name="rest">Milliseconds: lines to the server and the threads that read files live in real time.</param>
    private void Frame(int rest = 1)
    {
        _now += FrameSeconds;
        Loop.Frame();
        Thread.Sleep(rest);
        if (_now - _serverNow < ServerStepSeconds)
            return;
        _serverNow += ServerStepSeconds;
        Server.Advance((int)(ServerStepSeconds * 1000));
    }

    public void Until(Func<bool> holds, float seconds = 30)
    {
        if (Waits(holds, seconds))
            return;
        Look("missing");
        Assert.Fail($"It has not come to that, as missing.png shows.\n{string.Join('\n', Errors)}");
    }

    /// <summary>The longer it takes, the slower his clock, or a busy machine would be late for him.</summary>
    private bool Waits(Func<bool> holds, float seconds)
    {
        var steps = (int)(seconds / FrameSeconds);
        for (var i = 0; i < steps && !holds(); i++)
            Frame(Math.Clamp(i / 50, 1, (int)(FrameSeconds * 1000)));
        return holds();
    }

    /// <summary>The text on the screen that begins like this, or null.</summary>
    public UiLabel? Find(string text) =>
        Scenes.FindAll<UiLabel>().Find(label => label.Text.StartsWith(text, StringComparison.Ordinal) && label.Color.A > 0.05f && label.Object.Layer == UiRoot.LayerNumber);

    /// <summary>Waits until the text stands there.</summary>
    public UiLabel See(string text, float seconds = 30)
    {
        if (Waits(() => Find(text) != null, seconds))
            return Find(text)!;
        Look($"missing-{text}");
        var there = string.Join(" | ", Scenes.FindAll<UiLabel>().Select(static label => label.Text).Where(static shown => shown.Length > 0));
        throw new AssertionException($"\"{text}\" has not appeared. There is: {there}\n{string.Join('\n', Errors)}");
    }

    public void Click(string text)
    {
        See(text);
        // A button needs a moment for its picture and its place, and a new window takes no press at first.
        Frames(20);
        ClickAt(MiddleOf(See(text)));
    }

    private static Vector3 MiddleOf(UiLabel label) => label.Object.ToWorld(new Vector3(label.LocalRect.Center, 0));

    public void ClickAt(Vector3 place)
    {
        var point = UiRoot.Camera!.WorldToScreen(place);
        Input.Click(new Vector2(point.X, point.Y));
        Frames(5);
    }

    /// <summary>From the login with a new account and hero into the world.</summary>
    public RolePlayer Play(string name, int career = 1)
    {
        See("Dawnhaven");
        Fill(name);
        Click("Enter");
        See("A new hero");
        // A new window takes no press at first.
        Frames(20);
        for (var i = 1; i < career; i++)
            Press(Key.Right);
        Fill(name);
        Click("Create");
        See("Your heroes");
        Click("Play");
        See($"1  {name}");
        Until(() => ThingUtil.instance.getRole()?.avatar != null);
        // Who is new here sees a scene first. As long as it is dark, nothing takes a press.
        See("Skip");
        Until(() =>
        {
            if (Find("Skip") is not { } skip)
                return true;
            ClickAt(MiddleOf(skip));
            return false;
        });
        return (RolePlayer)ThingUtil.instance.getRole()!;
    }

    /// <summary>Takes a short way: a level, a place, things. What there is stands in the server's GameMaster.cs.</summary>
    public static void Master(string command, int first = 0, int second = 0, int third = 0) =>
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).sendMsg(new Proto11499999 { cmd_name = command, param1 = first, param2 = second, param3 = third });

    /// <summary>Gets things from the game master and puts them on.</summary>
    public void PutOn(params int[] items)
    {
        foreach (var item in items)
        {
            Master("item", item);
            Frames(20);
            Run($$"""
                local pack = require "pack"
                for index, thing in pairs(pack.carried) do
                    if thing.id == {{item}} then pack.use(index) end
                end
                """);
            Frames(20);
        }
    }

    /// <summary>What a script of the realm would do.</summary>
    public static void Run(string script) => LuaManager.getInstance().lua!.Run(script);

    public void Type(string text)
    {
        Input.Type(text);
        Frames(2);
    }

    /// <summary>Puts a text into the only field on the screen, in place of what stands there.</summary>
    public void Fill(string text)
    {
        Frames(20);
        ClickAt(MiddleOf(Scenes.FindAll<UiInput>().Single(static field => field.IsOn).Label!));
        Input.SetKey(Key.Control, true);
        Press(Key.A);
        Input.SetKey(Key.Control, false);
        Type(text);
    }

    public void Press(Key key)
    {
        Input.SetKey(key, true);
        Frames(1);
        Input.SetKey(key, false);
        Frames(1);
    }

    /// <param name="rest">Frames until all that moves has come to rest.</param>
    public void Picture(string name, int rest = 40)
    {
        Frames(rest);
        Look(name);
    }

    private static void Look(string name)
    {
        Graphics.IsHidden = false;
        Offscreen.Picture(name);
        Graphics.IsHidden = true;
    }

    public void Dispose()
    {
        Server.Dispose();
        LuaManager.getInstance().dispose();
        _window.Dispose();
        if (!_isGuest)
            UserFolder.Delete(_home);
    }
}
