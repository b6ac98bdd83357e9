using System.Globalization;
using Client;
using Engine;

// Reads the arguments, opens the window, starts engine and client, reports a crash.
//   --frames N       ends after that many frames
//   --picture FILE   writes the last frame as a PNG
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
try
{
    using var window = new GameWindow("Realm", 720, 1280);
    Loop.Window = window;
    AudioOutput.Open();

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
