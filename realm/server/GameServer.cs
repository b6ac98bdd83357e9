using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Server;

/// <summary>Listens for players and gives each a <see cref="Player"/>.</summary>
public sealed class GameServer : IDisposable
{
    // For the program itself, its web interface and the files of the accounts. It has 76 open before anybody comes.
    private const int OwnFiles = 150;
    private const int LoginMilliseconds = 20_000;
    private const int PauseMilliseconds = 200;

    private static readonly int MostPlayers = Math.Clamp(OpenFiles.Most - OwnFiles, 1, 500);

    private readonly TcpListener _listener;
    private readonly Accounts _accounts;
    private readonly World _world;
    private int _players;
    private volatile bool _isOver;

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
        while (true)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync();
                if (_players < MostPlayers)
                    _ = Serve(client);
                else
                    client.Dispose();
            }
            catch (Exception problem) when (problem is ObjectDisposedException or InvalidOperationException || _isOver)
            {
                return;
            }
            catch (SocketException problem)
            {
                // Too many are here, or one has gone before his turn. The next one may be luckier.
                Console.Error.WriteLine($"A player could not come in: {problem.Message}");
                await Task.Delay(PauseMilliseconds);
            }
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
        Interlocked.Increment(ref _players);
        _ = player.Deliver();
        _ = AwaitLogin(player, client);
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
            Interlocked.Decrement(ref _players);
            player.End();
        }
    }

    /// <summary>Who only holds a line takes the place of a player.</summary>
    private static async Task AwaitLogin(Player player, TcpClient client)
    {
        await Task.Delay(LoginMilliseconds);
        if (player.Account == null)
            client.Dispose();
    }

    public void Dispose()
    {
        _isOver = true;
        _listener.Stop();
    }
}
