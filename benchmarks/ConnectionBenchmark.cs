using BenchmarkDotNet.Attributes;
using Client;
using Engine;

/// <summary>
/// All that the step's limits let through: 30 frames, 50 times a second. One call is the work of a second, cutting and handing
/// on; 2% of a core would be 20 ms.
/// </summary>
[MemoryDiagnoser]
public class ConnectionBenchmark
{
    private const int FramesEachStep = 30;
    private const int StepsEachSecond = 50;
    private readonly ByteArrayBuffer _buffer = new();
    private readonly Queue<byte[]> _frames = new();
    private readonly Connection _connection = new(null, 0, 2);
    private byte[] _stream = [];
    private int _heard;

    [GlobalSetup]
    public void Start()
    {
        Log.ToConsole = false;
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
            _buffer.pushByteArray(_stream);
            _buffer.split(_frames);
            while (_frames.TryDequeue(out var frame))
                _connection.handler(frame);
        }
        return _heard;
    }
}
