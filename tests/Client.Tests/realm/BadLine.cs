using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client.Tests;

/// <summary>A line between the game and its server that is slow, or stands still for a while. It lives by the game's clock.</summary>
internal sealed class BadLine : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly int _serverPort;
    private readonly List<Pipe> _pipes = [];
    private readonly Thread _thread;
    private volatile bool _isOver;
    private volatile bool _isHeld;
    private volatile float _seconds;

    /// <summary>Between the server that the login has chosen and the next connection to it.</summary>
    public BadLine()
    {
        _serverPort = Convert.ToInt32(LuaManager.getInstance().lua!.Run("""return require("server").chosen.server_port""")[0]);
        _listener.Start();
        Visitor.Run($"""require("server").chosen.server_port = {((IPEndPoint)_listener.LocalEndpoint).Port}""");
        _thread = new Thread(Run) { IsBackground = true };
        _thread.Start();
    }

    /// <summary>How long a message travels, each way.</summary>
    public float Seconds
    {
        set => _seconds = value;
    }

    /// <summary>Nothing comes through, and neither side hears that it doesn't. What was sent meanwhile comes later, all at once.</summary>
    public bool IsHeld
    {
        set => _isHeld = value;
    }

    private void Run()
    {
        while (!_isOver)
        {
            while (_listener.Pending())
            {
                var (game, server) = (_listener.AcceptSocket(), new Socket(SocketType.Stream, ProtocolType.Tcp));
                server.Connect(IPAddress.Loopback, _serverPort);
                game.NoDelay = server.NoDelay = true;
                _pipes.Add(new Pipe(game, server));
                _pipes.Add(new Pipe(server, game));
            }
            foreach (var pipe in _pipes)
                pipe.Take(Clock.Real + _seconds);
            if (!_isHeld)
                _pipes.RemoveAll(static pipe => !pipe.Give(Clock.Real));
            Thread.Sleep(1);
        }
    }

    private sealed class Pipe(Socket from, Socket to)
    {
        private readonly Queue<(double Time, byte[] Bytes)> _waiting = [];
        private bool _isOver;

        public void Take(double due)
        {
            try
            {
                if (_isOver || !from.Poll(0, SelectMode.SelectRead))
                    return;
                var bytes = new byte[1 << 16];
                var count = from.Receive(bytes);
                _isOver = count == 0;
                _waiting.Enqueue((due, bytes[..count]));
            }
            catch (Exception problem) when (problem is SocketException or ObjectDisposedException)
            {
                _isOver = true;
                _waiting.Enqueue((due, []));
            }
        }

        /// <summary>False once the line has ended.</summary>
        public bool Give(double now)
        {
            while (_waiting.TryPeek(out var next) && next.Time <= now)
            {
                _waiting.Dequeue();
                try
                {
                    if (next.Bytes.Length > 0 && to.Send(next.Bytes) > 0)
                        continue;
                }
                catch (Exception problem) when (problem is SocketException or ObjectDisposedException)
                {
                    // The other side has left.
                }
                to.Dispose();
                return false;
            }
            return true;
        }
    }

    public void Dispose()
    {
        _isOver = true;
        _thread.Join();
        _listener.Dispose();
    }
}
