using System.Buffers.Binary;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Engine;
using Proto;

namespace Client;

/// <summary>
/// One line to a game server. Frames that arrive are handed on (Connection.Dispatch.cs), a few in each step; while a map or the
/// large tables load they wait, in order.
/// </summary>
public sealed partial class Connection
{
    // The framework uses one connection for everything; scripts may open others under numbers of their own.
    public const int MAIN_SOCKET = 1;
    public const int CHAT_SOCKET = 1;
    public const int KUAFU_SOCKET = 1;
    public const int VALIDATION_SOCKET = 1;

    private const int OutgoingHeadSize = 16;
    private const int PatienceMilliseconds = 8000;

    // A heart beats every ten seconds, so that after a cut cable something always waits for its receipt.
    private const int UnheardMilliseconds = 20_000;

    private readonly ByteArrayBuffer buffer = new();

    // Frames that wait for their step, and those that wait for the end of a load.
    private readonly Queue<byte[]> bagArray = new();
    private readonly Queue<byte[]> bagCache = new();
    private readonly byte[] bytes = new byte[4096];
    private readonly byte[] bytes_16 = new byte[OutgoingHeadSize];
    private Socket? socket;
    private Task? _opening;
    private (Func<bool> IsReady, Action Connect)? _waiting;
    private bool _isLost;
    private int _serialNumber;

    public Connection(string? server, int port, int socket_type)
    {
        this.socket_type = socket_type;
        setServerInfo(server, port);
    }

    /// <summary>Frames that one step hands on.</summary>
    public int bagMax { get; set; } = 30;

    public string server { get; private set; } = "";

    public int port { get; private set; }

    public int socket_type { get; }

    public void setServerInfo(string? server, int port)
    {
        this.server = server ?? this.server;
        if (port > 0)
            this.port = port;
    }

    public bool isConnect() => !isOpening && socket is { Connected: true };

    // ---- connecting

    /// <summary>Connects when it is known where to, at once or in a later step. Whoever closes the line calls that off.</summary>
    internal void ConnectWhen(Func<bool> isReady, Action connect)
    {
        _waiting = (isReady, connect);
        ConnectIfReady();
    }

    private void ConnectIfReady()
    {
        if (_waiting is not { } waiting || !waiting.IsReady())
            return;
        _waiting = null;
        waiting.Connect();
    }

    /// <summary>Connects to a numeric address and waits for it, up to eight seconds. The answer is always false: ask <see cref="isConnect"/>.</summary>
    public bool connect(string server, int port)
    {
        setServerInfo(server, port);
        if (isConnect())
            return false;
        Open(IPAddress.Parse(server));
        _opening!.Wait();
        if (!FinishOpening())
            closeConnection(server);
        return false;
    }

    /// <summary>The same without waiting: the next step takes up how it went.</summary>
    internal void ConnectLater(string? server, int port)
    {
        setServerInfo(server, port);
        if (!isConnect() && !isOpening && IPAddress.TryParse(this.server, out var address))
            Open(address);
    }

    /// <summary>Brings back a line that was lost, not one that was closed.</summary>
    public void reconnect()
    {
        if (socket != null)
            ConnectLater(null, 0);
    }

    public bool isOpening => _opening != null;

    /// <summary>A socket that has failed once can't be used again, so each attempt gets its own.</summary>
    private void Open(IPAddress address)
    {
        close();
        // Who does not even take what we send is as lost as who does not answer.
        socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, SendTimeout = PatienceMilliseconds };
        if (address.AddressFamily == AddressFamily.InterNetwork)
            socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        if (OperatingSystem.IsLinux())
            GiveUpSooner(socket);
        _opening = Reach(socket, new IPEndPoint(address, port));
    }

    /// <summary>A cut cable says nothing, and this system alone would go on sending into it for a quarter of an hour.</summary>
    private static void GiveUpSooner(Socket socket)
    {
        const int Tcp = 6;
        const int UserTimeout = 18;
        try
        {
            socket.SetRawSocketOption(Tcp, UserTimeout, BitConverter.GetBytes(UnheardMilliseconds));
        }
        catch (SocketException problem)
        {
            // The game goes on without it.
            Log.Info($"This system will notice a cut cable late: {problem.Message}");
        }
    }

    private static async Task Reach(Socket socket, IPEndPoint target)
    {
        Log.Info($"Connect {target}");
        using var patience = new CancellationTokenSource(PatienceMilliseconds);
        try
        {
            await socket.ConnectAsync(target, patience.Token).ConfigureAwait(false);
        }
        catch (Exception problem) when (problem is SocketException or ObjectDisposedException or OperationCanceledException)
        {
            Log.Info($"Failed to connect=>{problem.Message}");
        }
    }

    /// <summary>Takes up how an attempt ended; false when it has failed.</summary>
    private bool FinishOpening()
    {
        _opening = null;
        Log.Info($"Connect socket.Connected {isConnect()} ipEndpoint {server}:{port}");
        if (!isConnect())
        {
            socket?.Dispose();
            return false;
        }
        _serialNumber = 0;
        MsgUtil.callFunc(EventsDefine.CONNECT_SUCCESS, socket_type);
        return true;
    }

    public void close()
    {
        buffer.clear();
        (_opening, _waiting, _isLost) = (null, null, false);
        try
        {
            if (isConnect())
                socket!.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException)
        {
            // The other side was quicker.
        }
        socket?.Dispose();
        socket = null;
    }

    /// <summary>The line is lost, but something that the server has said still waits for its step or for a map: it may tell why.</summary>
    internal bool HasLastWords => !isConnect() && bagArray.Count + bagCache.Count > 0;

    /// <summary>The alert waits for the last words.</summary>
    private void TellLoss()
    {
        _isLost = HasLastWords;
        if (!_isLost)
            closeConnection(null);
    }

    /// <summary>The line is lost: for the game's own connection the manager decides what comes next.</summary>
    public void closeConnection(string? str)
    {
        if (socket_type == MAIN_SOCKET)
            ConnectionManager.getInstace().errorAlert(LanUtil.getValue(10003), true);
    }

    // ---- sending

    public int serialNumber() => _serialNumber++;

    public void sendMsg(ICmd command)
    {
        if (CanSend())
            SendToSocket(toSocketByteArrayMsg(command, serialNumber()).bytes);
    }

    public void sendMsg(ProtoMessage message)
    {
        if (CanSend())
            SendToSocket(toSocketByteArrayMsg(message, serialNumber())?.bytes);
    }

    private bool CanSend()
    {
        if (isConnect())
            return true;
        TellLoss();
        return false;
    }

    /// <summary>A body that is encoded already.</summary>
    public void sendBytes(int msg, byte[] body) => SendToSocket(Frame(msg, serialNumber(), body));

    public MsgByteStruct toSocketByteArrayMsg(ICmd command, int serial)
    {
        WriteHead(bytes_16, 0, serial, command.getTypeId());
        return new MsgByteStruct(bytes_16, command.getTypeId());
    }

    public MsgByteStruct? toSocketByteArrayMsg(ProtoMessage message, int serial)
    {
        try
        {
            var id = int.Parse(message.GetType().Name.AsSpan("Proto".Length), CultureInfo.InvariantCulture);
            return new MsgByteStruct(Frame(id, serial, ProtobufNet.Serialize(message)), id);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"encoding {message.GetType().Name}");
            closeConnection(null);
            return null;
        }
    }

    private static byte[] Frame(int id, int serial, byte[] body)
    {
        var frame = new byte[OutgoingHeadSize + body.Length];
        WriteHead(frame, body.Length, serial, id);
        body.CopyTo(frame, OutgoingHeadSize);
        return frame;
    }

    private static void WriteHead(Span<byte> frame, int bodyLength, int serial, int id)
    {
        BinaryPrimitives.WriteInt32LittleEndian(frame, bodyLength + OutgoingHeadSize - sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(frame[4..], serial);
        BinaryPrimitives.WriteInt32LittleEndian(frame[8..], id);
        BinaryPrimitives.WriteInt32LittleEndian(frame[12..], 0);
    }

    public void SendToSocket(byte[]? msg_byte)
    {
        if (msg_byte == null || socket == null || isOpening)
            return;
        try
        {
            socket.Send(msg_byte);
        }
        catch (Exception problem) when (problem is SocketException or ObjectDisposedException)
        {
            Log.Info($"Sending failed: {problem.Message}");
            socket.Dispose();
            TellLoss();
        }
    }

    // ---- receiving

    /// <summary>Once in each fixed step, also after the end of the line: what has arrived before still counts.</summary>
    public void onBagTimer()
    {
        ConnectIfReady();
        if (_opening is { IsCompleted: true })
            FinishOpening();
        ReceiveSorket();
        while (!IsLoading && bagCache.TryDequeue(out var parked))
            handler(parked);
        for (var left = bagMax; left > 0 && bagArray.TryDequeue(out var frame); left--)
        {
            // A handler can start the load of a map: what comes after it waits.
            if (IsLoading)
                bagCache.Enqueue(frame);
            else
                handler(frame);
        }
        if (_isLost)
            TellLoss();
    }

    private static bool IsLoading => Tables.AreOthersLoading || Line.Game is { IsLoading: true };

    public void ReceiveSorket()
    {
        try
        {
            // Readable without bytes: the other side has closed.
            if (!isConnect() || !socket!.Poll(0, SelectMode.SelectRead))
                return;
            var count = socket.Receive(bytes);
            if (count == 0)
            {
                // The next who sends hears of it: his socket is there, and dead.
                Log.Info($"The server has closed connection {socket_type}.");
                socket.Dispose();
                return;
            }
            buffer.pushByteArray(bytes.AsSpan(0, count));
            while (buffer.split() is { } whole)
                whole.ForEach(bagArray.Enqueue);
        }
        catch (Exception problem) when (problem is SocketException or ObjectDisposedException or InvalidDataException)
        {
            Log.Info($"Receiving failed: {problem.Message}");
            socket!.Dispose();
            _isLost = true;
        }
    }
}
