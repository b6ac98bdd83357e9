using System.Globalization;
using Art;
using Client;
using Engine;
using Game;

// Reads the arguments, opens the window, starts engine and client, reports a crash.
//   --frames N       ends after that many frames
//   --picture FILE   writes the last frame as a PNG
//   --play NAME      logs in by itself and enters the world at the lowest quality; --frames counts from there
//   --web HOST:PORT  uses the web interface of another server in place of our own, and the game servers that it lists
//   --sample         shows the engine's sample scene in place of the game
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    var sample = args.Contains("--sample");
    var frames = Option("--frames") is { } count ? int.TryParse(count, out var number) ? number : throw new IOException($"--frames needs a number, not \"{count}\".") : 0;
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

    if (frames > 0)
    {
        for (var left = frames; left > 0;)
        {
            Loop.Frame();
            if (Option("--play") is not { } name || Guest.IsInWorld(name))
                left--;
        }
    }
    else
    {
        Loop.Run();
    }
    if (Option("--picture") is { } picture)
        File.WriteAllBytes(picture, Graphics.Capture().EncodePng());
    return 0;
}
catch (Exception problem) when (problem is PlatformNotSupportedException or IOException)
{
    // Something in the player's surroundings, which he can change.
    Console.Error.WriteLine(problem.Message);
    // Who clicked on the game sees no terminal; who counts frames sits at none.
    if (Option("--frames") == null)
        Dialogs.Show(problem.Message);
    return 1;
}
catch (Exception problem)
{
    // Also into the log file, which the player can send in.
    Log.Error($"The game has ended by an error: {problem}");
    return 1;
}

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
