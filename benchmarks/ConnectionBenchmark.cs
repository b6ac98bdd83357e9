using System.Net;
using System.Net.Sockets;
using BenchmarkDotNet.Attributes;
using Client;
using Engine;

/// <summary>
/// All that the step's limits let through: 30 frames, 50 times a second, over a real socket. One call is the work of a second, the
/// server's sending included; 2% of a core would be 20 ms.
/// </summary>
[MemoryDiagnoser]
public class ConnectionBenchmark
{
    private const int FramesEachStep = 30;
    private const int StepsEachSecond = 50;
    private readonly Connection _connection = new(null, 0, 2);
    private Socket _server = null!;
    private byte[] _stream = [];
    private int _heard;

    [GlobalSetup]
    public void Start()
    {
        Log.ToConsole = false;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        _connection.connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        _server = listener.AcceptSocket();
        var body = Proto.ProtobufNet.Serialize(new Proto.Proto80400105());
        byte[] frame = [.. BitConverter.GetBytes(body.Length + 8), .. BitConverter.GetBytes(80400105), 0, 0, 0, 0, .. body];
        _stream = [.. Enumerable.Repeat(frame, FramesEachStep).SelectMany(static bytes => bytes)];
        MsgUtil.addEventListener("80400105", _ => _heard++);
    }

    [Benchmark]
    public int A_second_of_frames()
    {
        for (var step = 0; step < StepsEachSecond; step++)
        {
            _server.Send(_stream);
            _connection.onBagTimer();
        }
        return _heard;
    }

    [GlobalCleanup]
    public void End()
    {
        _connection.close();
        _server.Dispose();
    }
}
