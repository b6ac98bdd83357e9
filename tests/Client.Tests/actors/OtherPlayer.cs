using System.Net.Sockets;
using System.Numerics;
using Proto;
using Server;

namespace Client.Tests;

/// <summary>A second player: nothing but a line to the visitor's server and what one sends over it.</summary>
internal sealed class OtherPlayer : IDisposable
{
    private readonly TcpClient _line;
    private readonly BinaryReader _reader;

    public OtherPlayer(Visitor visitor, string name, int career = 1)
    {
        _line = new TcpClient("127.0.0.1", visitor.Server.Ports.Game) { ReceiveTimeout = 10_000, NoDelay = true };
        _reader = new BinaryReader(_line.GetStream());
        Send(new Proto10700101 { account = name });
        Hear<Proto50700101>();
        Send(new Proto10600102 { name = name, career = career, sex = 1 });
        Send(new Proto10600107());
        Id = Hear<Proto50600107>(static roles => roles.role_data.Count > 0).role_data[0].role_id;
        Send(new Proto10600101 { role_id = Id });
        var entry = Hear<Proto80400101>();
        (Map, Place, Speed) = (entry.scene_id, Ground.PlaceOf(entry.coord), entry.speed);
    }

    public long Id { get; }

    public int Map { get; }

    public int Speed { get; }

    public Vector3 Place { get; private set; }

    /// <summary>Goes ahead by itself for some seconds of the visitor's time and reports it as the game does.</summary>
    public void Walk(Visitor visitor, Vector3 way, float seconds)
    {
        way = Vector3.Normalize(way) * Speed;
        for (var left = seconds; left > 0.001f;)
        {
            // Frames don't fit into the time between two reports: one is a little late, the next is not.
            var piece = MathF.Min(left, 0.3f);
            Send(new Proto10400109 { scene_id = Map, step_list = { Ground.Coord(Place + (way * piece)) } });
            // The visitor's time runs faster than that of lines: the others must have heard of it before it goes on.
            Hear<Proto50400109>();
            Thread.Sleep(10);
            var frames = (int)Math.Ceiling((piece / visitor.FrameSeconds) - 0.5 + Random.Shared.NextDouble());
            visitor.Frames(frames);
            var passed = MathF.Min(left, (float)(frames * visitor.FrameSeconds));
            Place += way * passed;
            left -= passed;
        }
    }

    /// <summary>As by the button.</summary>
    public void Jump(Vector3 way)
    {
        Place += way;
        Send(new Proto10400113 { action_type = 3, pixel_x = (int)Place.X, pixel_y = (int)Place.Y, pixel_z = (int)Place.Z });
    }

    public void Send(ProtoMessage message)
    {
        while (_line.Available > 0)
            Read();
        var body = ProtobufNet.Serialize(message);
        var to = new BinaryWriter(_line.GetStream());
        to.Write(body.Length + 12);
        to.Write(0);
        to.Write(Frames.IdOf(message.GetType()));
        to.Write(0);
        to.Write(body);
    }

    /// <summary>The next such message if it is here already; what comes before it is forgotten.</summary>
    public T? Heard<T>(Func<T, bool> fits) where T : ProtoMessage
    {
        while (_line.Available > 0)
        {
            var (id, body) = Read();
            if (id == Frames.IdOf(typeof(T)) && Frames.Read<T>(body) is var message && fits(message))
                return message;
        }
        return null;
    }

    /// <summary>Waits for the next such message; what comes before it is forgotten.</summary>
    public T Hear<T>(Func<T, bool>? fits = null) where T : ProtoMessage
    {
        while (true)
        {
            var (id, body) = Read();
            if (id == Frames.IdOf(typeof(T)) && Frames.Read<T>(body) is var message && fits?.Invoke(message) != false)
                return message;
        }
    }

    private (int Id, byte[] Body) Read()
    {
        var length = _reader.ReadInt32();
        var id = _reader.ReadInt32();
        _reader.ReadInt32();
        return (id, _reader.ReadBytes(length - 8));
    }

    /// <summary>Where the server has the visitor's hero, as it tells whoever comes to that place of his map.</summary>
    /// <param name="x">In metres, as <paramref name="z"/>.</param>
    public Vector3 FindVisitor(Visitor visitor, int x, int z)
    {
        Send(new Proto11499999 { cmd_name = "place", param1 = PlayerData.getInstance().data.scene_id, param2 = x, param3 = z });
        Proto80400102? shown = null;
        visitor.Until(() => (shown ??= Heard<Proto80400102>(static player => player.role_id == GlobalVar.roleId)) != null);
        return Ground.PlaceOf(shown!.coord);
    }

    public void Dispose() => _line.Dispose();
}
