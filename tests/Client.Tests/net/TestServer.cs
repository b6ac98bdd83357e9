using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Client.Tests;

/// <summary>A game server on this machine that does only what a test tells it.</summary>
public sealed class TestServer : IDisposable
{
    private readonly TcpListener _listener;
    private Socket? _client;

    /// <param name="port">That of a server that has gone, for one that comes back.</param>
    public TestServer(int port = 0)
    {
        _listener = new TcpListener(IPAddress.Loopback, port);
        _listener.Server.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        _listener.Start();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public bool HasWaiting => _listener.Pending();

    public void Accept()
    {
        _client = _listener.AcceptSocket();
        _client.ReceiveTimeout = 3000;
    }

    public void Send(ReadOnlySpan<byte> bytes) => _client!.Send(bytes);

    public static byte[] Frame(int id, byte[] body, int error = 0)
    {
        var frame = new byte[12 + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length + 8);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), id);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(8), error);
        body.CopyTo(frame, 12);
        return frame;
    }

    /// <summary>The next frame of the client, as hexadecimal groups of its head and its body.</summary>
    public string Receive()
    {
        var head = Read(4);
        var rest = Read(BinaryPrimitives.ReadInt32LittleEndian(head));
        var text = Convert.ToHexStringLower([.. head, .. rest]);
        return $"{text[..8]} {text[8..16]} {text[16..24]} {text[24..32]} {text[32..]}".TrimEnd();
    }

    private byte[] Read(int count)
    {
        var bytes = new byte[count];
        for (var at = 0; at < count;)
            at += _client!.Receive(bytes, at, count - at, SocketFlags.None) is > 0 and var got ? got : throw new EndOfStreamException();
        return bytes;
    }

    /// <param name="isHard">Like a program that dies: the client's next look at the line fails.</param>
    public void Drop(bool isHard = false)
    {
        if (isHard)
            _client?.LingerState = new LingerOption(true, 0);
        _client?.Close();
        _client = null;
    }

    public void Dispose()
    {
        Drop();
        _listener.Stop();
    }
}
