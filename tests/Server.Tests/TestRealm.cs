using System.Net.Sockets;
using Proto;

namespace Server.Tests;

/// <summary>A server whose clock the test turns, on two small maps with the realm's own tables.</summary>
internal sealed class TestRealm : IDisposable
{
    /// <summary>Of both maps: they are squares around the origin.</summary>
    public const int Side = 8000;

    private readonly string _home = Directory.CreateTempSubdirectory("realm-").FullName;
    private readonly List<World> _killed = [];
    private GameServer _server;

    /// <param name="things">What stands on the first map, as its source says it.</param>
    public TestRealm(string things = "")
    {
        Directory.CreateDirectory(Path.Combine(_home, "tables"));
        foreach (var table in Directory.GetFiles(Path.Combine(TestContext.CurrentContext.TestDirectory, "tables")))
            File.Copy(table, Path.Combine(_home, "tables", Path.GetFileName(table)));
        File.WriteAllText(Path.Combine(_home, "tables", "wanderer.lua"), "return {}");
        WriteMap(1001, $"exits = {{ {{ map = 1002, x = 30, z = 0, r = 1, to = {{ x = -30, z = 0, dir = 0 }} }} }}, {things}");
        WriteMap(1002, "");
        (World, _server) = Start();
    }

    public World World { get; private set; }

    public string AccountsFile => Path.Combine(_home, "accounts.json");

    /// <summary>The file of one of the realm's tables, which a test may replace before <see cref="Kill"/>.</summary>
    public string Table(string name) => Path.Combine(_home, "tables", name + ".lua");

    private (World, GameServer) Start()
    {
        var world = new World(new WorldFiles(_home), new Accounts(AccountsFile), turnedByHand: true);
        return (world, new GameServer(0, new Accounts(AccountsFile), world));
    }

    /// <summary>As after a crash: what the server has not stored is lost.</summary>
    public void Kill()
    {
        _server.Dispose();
        _killed.Add(World);
        (World, _server) = Start();
    }

    /// <summary>A player with a new hero, who stands in the world.</summary>
    public TestPlayer Join(string name, int career = 1)
    {
        var player = Connect(name);
        player.Send(new Proto10600102 { name = name, career = career, sex = 1 });
        player.Enter();
        return player;
    }

    public TestPlayer Connect(string account) => new(_server.Port, account, () => World.Advance(TestPlayer.StepMilliseconds));

    private void WriteMap(int id, string things)
    {
        File.WriteAllText(Path.Combine(_home, $"s{id}.lua"), $"return {{ id = {id}, name = 'Test', src_id = 's{id}', size = {Side / 100}, arrival = {{ x = 0, z = 0, dir = 90 }}, {things} }}");
        File.WriteAllBytes(Path.Combine(_home, $"s{id}.mpt"), Square());
    }

    // Two triangles, as way files have them.
    private static byte[] Square()
    {
        const int End = Side / 2;
        const float Squared = (float)Side * Side;
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write((byte)1);
        writer.Write(4);
        foreach (var (x, z) in new[] { (-End, -End), (-End, End), (End, End), (End, -End) })
        {
            writer.Write(x);
            writer.Write(0);
            writer.Write(z);
        }
        writer.Write(2);
        Cell([1, 0, 1, 2, -1, -1, 1], 2 * Squared, Squared, Squared);
        Cell([1, 0, 2, 3, 0, -1, -1], Squared, Squared, 2 * Squared);
        foreach (var value in new byte[] { 0, 0, 0, 2, 0, 0, 1, 0, 0, 0 })
            writer.Write(value);
        return bytes.ToArray();

        void Cell(short[] corners, float dot00, float dot01, float dot11)
        {
            foreach (var value in corners)
                writer.Write(value);
            writer.Write(dot00);
            writer.Write(dot01);
            writer.Write(dot11);
            writer.Write(1 / ((dot00 * dot11) - (dot01 * dot01)));
            foreach (var cost in new short[] { 745, 745, 471 })
                writer.Write(cost);
        }
    }

    public void Dispose()
    {
        _server.Dispose();
        World.Dispose();
        // Their players have left only now, and are stored in the same file.
        _killed.ForEach(static world => world.Dispose());
        Directory.Delete(_home, recursive: true);
    }
}

/// <summary>A player's end of the line.</summary>
internal sealed class TestPlayer : IDisposable
{
    public const int StepMilliseconds = 50;

    private readonly Action _step;
    private readonly TcpClient _line;
    private readonly BinaryReader _reader;
    private readonly BinaryWriter _writer;

    /// <param name="step">Lets the world go on for one step.</param>
    public TestPlayer(int port, string account, Action step)
    {
        _step = step;
        _line = new TcpClient("127.0.0.1", port) { ReceiveTimeout = 5000, NoDelay = true };
        _reader = new BinaryReader(_line.GetStream());
        _writer = new BinaryWriter(_line.GetStream());
        Send(new Proto10700101 { account = account });
        Hear<Proto50700101>();
    }

    public long Id { get; private set; }

    /// <summary>The own role as the last entry told it.</summary>
    public Proto80400101 Role { get; private set; } = null!;

    /// <summary>With the last hero of the account.</summary>
    public void Enter()
    {
        Send(new Proto10600107());
        Id = Hear<Proto50600107>(static roles => roles.role_data.Count > 0).role_data[^1].role_id;
        Send(new Proto10600101 { role_id = Id });
        Role = Hear<Proto80400101>();
    }

    /// <summary>What the message that was heard last says of a refusal; 0 for none.</summary>
    public int Error { get; private set; }

    public void Send(ProtoMessage message)
    {
        var body = ProtobufNet.Serialize(message);
        _writer.Write(body.Length + 12);
        _writer.Write(0);
        _writer.Write(Frames.IdOf(message.GetType()));
        _writer.Write(0);
        _writer.Write(body);
    }

    public void Walk(params (int X, int Z)[] steps)
    {
        var walk = new Proto10400109 { scene_id = Role.scene_id };
        walk.step_list.AddRange(steps.Select(static step => new ProtoCoord { pixel_x = step.X, pixel_z = step.Z }));
        Send(walk);
    }

    /// <summary>Lets the world go on until such a message comes; fails after a minute of its time.</summary>
    public T Hear<T>(Func<T, bool>? fits = null) where T : ProtoMessage => TryHear(fits) ?? throw new AssertionException($"No {typeof(T).Name} came.");

    public T? TryHear<T>(Func<T, bool>? fits = null, int seconds = 60) where T : ProtoMessage
    {
        for (var left = seconds * 1000; left > 0; left -= StepMilliseconds)
        {
            while (_line.Available > 0)
            {
                var length = _reader.ReadInt32();
                var id = _reader.ReadInt32();
                Error = _reader.ReadInt32();
                var body = _reader.ReadBytes(length - 8);
                if (id == Frames.IdOf(typeof(T)) && Frames.Read<T>(body) is var message && fits?.Invoke(message) != false)
                    return message;
            }
            Thread.Sleep(1);
            _step();
        }
        return null;
    }

    public void Dispose() => _line.Dispose();
}
