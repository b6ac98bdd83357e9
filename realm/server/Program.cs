using Server;

// The realm's game server and web interface, on this machine only.
//   --game PORT --web PORT   0 takes any free one
//   --data FOLDER            where accounts live
//   --files FOLDER           what the web interface serves below /data/
//   --world FOLDER           maps and tables, as the realm's builder puts them beside the game's package
//   --clock hand             time passes only with each line of the standard input: so many milliseconds
// Says on its first line where it listens. Ends when its standard input ends: it never outlives the program that started it.
var data = Option("--data") ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "RealmServer");
var accounts = new Accounts(Path.Combine(data, "accounts.json"));
var isTurnedByHand = Option("--clock") == "hand";
using var world = new World(new WorldFiles(Option("--world") ?? WorldFiles.Usual), accounts, isTurnedByHand);
using var game = new GameServer(int.Parse(Option("--game") ?? "10511"), accounts, world);
using var web = new WebInterface(int.Parse(Option("--web") ?? "8922"), game.Port, Option("--files") ?? Path.Combine(data, "files"));
Console.WriteLine($"listening game={game.Port} web={web.Port}");
while (Console.ReadLine() is { } line)
{
    if (!isTurnedByHand)
        continue;
    world.Advance(int.Parse(line));
    Console.WriteLine($"now={world.Now}");
}

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
