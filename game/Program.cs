using Art;
using Client;
using Engine;
using Game;

// Reads the arguments, opens the window, starts engine and client, reports a crash.
//   --frames N       ends after that many frames
//   --picture FILE   writes the last frame as a PNG; without --frames that is the 300th
//   --play NAME      logs in by itself and enters the world at the lowest quality; frames count from there
//   --web HOST:PORT  uses the web interface of another server in place of our own, and the game servers that it lists
//   --sample         shows the engine's sample scene in place of the game
var frames = Option("--frames") ?? (Option("--picture") != null ? "300" : null);
try
{
    var left = frames == null ? 0 : int.TryParse(frames, out var number) && number > 0 ? number : throw new IOException($"--frames needs a number above 0, not \"{frames}\".");
    var sample = args.Contains("--sample");
    using var server = sample || Option("--web") != null ? null : new LocalServer("--game 0 --web 0");
    using var window = sample || GameWindow.IsDisplayWide ? new GameWindow("Realm", 1280, 800) : new GameWindow("Realm", 720, 1280);
    Loop.Window = window;
    AudioOutput.Open();

    if (sample)
    {
        SampleScene.Build();
    }
    else
    {
        // They stand in the log and in the terminal; a player has no use for them.
        GameData.getInstance().SetErrorWinShow("0");
        window.IsReady = static () => EnterBackTexture.HasShown || Clock.Real > 2;
        Settings.Current.UseWebInterface(Option("--web") ?? $"127.0.0.1:{server!.Ports.Web}");
        FirstUse.CompileDuringLogin();
        new SceneObject("Main Camera").Add<Camera>();
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
    }

    var guest = Option("--play") is { } name ? new Guest(name, isAlone: frames != null) : null;
    Loop.Run(() =>
    {
        if (guest?.IsInWorld() != false && --left == 0)
            App.RequestQuit();
    });
    if (Option("--picture") is { } picture)
        File.WriteAllBytes(picture, Graphics.Capture().EncodePng());
    return 0;
}
catch (Exception problem)
{
    // What lies in the player's surroundings he can change. The rest is ours, and the log file, which he can send in, tells more.
    var isOurs = problem is not (PlatformNotSupportedException or IOException);
    if (isOurs)
        Log.Error($"The game has ended by an error: {problem}");
    else
        Console.Error.WriteLine(problem.Message);
    // Who clicked on the game sees no terminal; who counts frames sits at none.
    if (frames == null)
        Dialogs.Show(isOurs ? $"The game has ended by an error: {problem.Message}\n\nThe log tells more: {Path.Combine(Folders.Persistent, "output_log.txt")}" : problem.Message);
    return 1;
}

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
