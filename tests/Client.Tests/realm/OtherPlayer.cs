/*
 * Talks to the visitor's server over a socket of its own. The constructor logs in, makes a hero,
 * takes its id from the list of heroes that comes back and enters with it, so the order of its
 * messages counts. Hear keeps the visitor's game running while it looks for an answer.
 */
using System.Net.Sockets;
using Proto;
using Server;

namespace Client.Tests;

/// <summary>Somebody else on a visitor's server, who has no game before him: he says and hears messages.</summary>
internal sealed class OtherPlayer : IDisposable
{
    private readonly Visitor _visitor;
    private readonly TcpClient _line;
    private readonly BinaryReader _reader;
    private readonly BinaryWriter _writer;

    /// <summary>With a new account and hero, who stands in the world then.</summary>
    public OtherPlayer(Visitor visitor, string name, int career = 1)
    {
        _visitor = visitor;
        _line = new TcpClient("127.0.0.1", visitor.Server.Ports.Game) { NoDelay = true };
        _reader = new BinaryReader(_line.GetStream());
        _writer = new BinaryWriter(_line.GetStream());
        Say(new Proto10700101 { account = name });
        Say(new Proto10600102 { name = name, career = career, sex = 1 });
        Id = Hear<Proto50600107>(static roles => roles.role_data.Count > 0).role_data[0].role_id;
        Say(new Proto10600101 { role_id = Id });
        Hear<Proto80400101>();
    }

    public long Id { get; }

    public void Say(ProtoMessage message)
    {
        var body = ProtobufNet.Serialize(message);
        // The length counts the three numbers behind it, 4 bytes each, and the body: a body of 5
        // bytes makes 17, and 21 go out.
        _writer.Write(body.Length + 12);
        _writer.Write(0);
        _writer.Write(Frames.IdOf(message.GetType()));
        _writer.Write(0);
        _writer.Write(body);
    }

    /// <summary>The visitor's game goes on until such a message comes.</summary>
    public T Hear<T>(Func<T, bool>? fits = null) where T : ProtoMessage
    {
        T? heard = null;
        _visitor.Until(() =>
        {
            // Messages that do not fit are read and dropped. Reading stops at the first that fits,
            // and what follows stays for the next call.
            while (heard == null && _line.Available > 0)
            {
                var length = _reader.ReadInt32();
                var id = _reader.ReadInt32();
                _reader.ReadInt32();
                // Here two numbers follow the length, so a length of 13 leaves 5 bytes of body.
                var body = _reader.ReadBytes(length - 8);
                if (id == Frames.IdOf(typeof(T)) && Frames.Read<T>(body) is var message && fits?.Invoke(message) != false)
                    heard = message;
            }
            return heard != null;
        });
        return heard!;
    }

    public void Dispose() => _line.Dispose();
}
