using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Server;

/// <summary>Listens for players and gives each a <see cref="Player"/>.</summary>
public sealed class GameServer : IDisposable
{
    private readonly TcpListener _listener;
    private readonly Accounts _accounts;
    private readonly World _world;

    public GameServer(int port, Accounts accounts, World world)
    {
        _accounts = accounts;
        _world = world;
        _listener = new TcpListener(IPAddress.Loopback, port);
        _listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    private async Task Accept()
    {
        try
        {
            while (true)
                _ = Serve(await _listener.AcceptTcpClientAsync());
        }
        catch (Exception problem) when (problem is SocketException or ObjectDisposedException)
        {
            // The server ends.
        }
    }

    /// <summary>Frames of the client: int32 length of the rest, serial, message id, 0, body.</summary>
    private async Task Serve(TcpClient client)
    {
        const int HeadSize = 16;
        const int LongestBody = 1 << 20;
        using var line = client;
        client.NoDelay = true;
        var stream = client.GetStream();
        var player = new Player(_accounts, _world, stream);
        _ = player.Deliver();
        var head = new byte[HeadSize];
        try
        {
            while (true)
            {
                await stream.ReadExactlyAsync(head);
                var length = BinaryPrimitives.ReadInt32LittleEndian(head) - (HeadSize - sizeof(int));
                if (length is < 0 or > LongestBody)
                    return;
                var body = new byte[length];
                await stream.ReadExactlyAsync(body);
                player.Handle(BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(8)), body);
            }
        }
        catch (Exception problem) when (problem is IOException or EndOfStreamException or ObjectDisposedException)
        {
            // The player has left.
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine($"A player is dropped: {problem}");
        }
        finally
        {
            player.End();
        }
    }

    public void Dispose() => _listener.Stop();
}
