using System.Net;
using System.Net.Sockets;
using Server;

// The realm's game server and web interface, on this machine only.
//   --game PORT --web PORT   0 takes any free one
//   --data FOLDER            where accounts live
//   --files FOLDER           what the web interface serves below /data/
//   --world FOLDER           maps and tables, as the realm's builder puts them beside the game's package
//   --clock hand             time passes only with each line of the standard input: so many milliseconds
//   --master                 obeys the commands of GameMaster.cs, which tests use
//   --attached               ends when its standard input ends: it never outlives the program that started it
// Says on its first line where it listens.
try
{
    var data = Option("--data") ?? Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "RealmServer");
    var accounts = new Accounts(Path.Combine(data, "accounts.json"));
    var isTurnedByHand = Option("--clock") == "hand";
    using var world = new World(new WorldFiles(Option("--world") ?? WorldFiles.Usual), accounts, isTurnedByHand);
    if (args.Contains("--master"))
        _ = new GameMaster(world);
    using var game = new GameServer(Port("--game", 10511), accounts, world);
    using var web = new WebInterface(Port("--web", 8922), game.Port, Option("--files") ?? Path.Combine(data, "files"));
    Console.WriteLine($"listening game={game.Port} web={web.Port}");
    if (!isTurnedByHand && !args.Contains("--attached"))
        Thread.Sleep(Timeout.Infinite);
    while (Console.ReadLine() is { } line)
    {
        if (!isTurnedByHand)
            continue;
        world.Advance(int.Parse(line));
        Console.WriteLine($"now={world.Now}");
    }
    return 0;
}
catch (Exception problem) when (problem is SocketException or HttpListenerException)
{
    Console.Error.WriteLine($"The server can't listen: {problem.Message}. Another one may be running; --game and --web choose other ports, 0 any free one.");
    return 1;
}
catch (UnfitOption problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

int Port(string name, int usual) => Option(name) is not { } text ? usual
    : ushort.TryParse(text, out var port) ? port
    : throw new UnfitOption($"{name} needs a port from 0 to 65535, not \"{text}\".");

internal sealed class UnfitOption(string message) : Exception(message);
