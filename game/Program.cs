using System.Globalization;
using Client;
using Engine;
using Game;

// Reads the arguments, opens the window, starts engine and client, reports a crash.
//   --frames N       ends after that many frames
//   --picture FILE   writes the last frame as a PNG
//   --web HOST:PORT  uses the web interface of another server in place of our own, and the game servers that it lists
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    using var server = Option("--web") == null ? new LocalServer("--game 0 --web 0") : null;
    using var window = new GameWindow("Realm", 720, 1280);
    Loop.Window = window;
    AudioOutput.Open();

    Settings.Current.UseWebInterface(Option("--web") ?? $"127.0.0.1:{server!.Ports.Web}");
    new SceneObject("Main Camera").Add<Camera>();
    new SceneObject("CodeUpdate").Add<CodeUpdate>();

    if (Option("--frames") is { } count)
    {
        for (var left = int.Parse(count); left > 0; left--)
            Loop.Frame();
    }
    else
    {
        Loop.Run();
    }
    if (Option("--picture") is { } picture)
        File.WriteAllBytes(picture, Graphics.Capture().EncodePng());
    return 0;
}
catch (PlatformNotSupportedException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
catch (Exception problem)
{
    Console.Error.WriteLine($"Exception: {problem}");
    return 1;
}

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
