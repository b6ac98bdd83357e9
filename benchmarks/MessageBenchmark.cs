using BenchmarkDotNet.Attributes;
using Google.Protobuf;
using Proto;

/// <summary>
/// Encoding and decoding beside the usual library: a notice of somebody's walk, the most frequent message of all, which should
/// be as fast there, and a bag of 100 items. Servers want the doubles of an item's records even when they are 0, so our bag is much
/// longer and may take twice the time.
/// </summary>
[MemoryDiagnoser]
public class MessageBenchmark
{
    private const int Steps = 8;
    private const int Items = 100;

    private readonly Proto80400105 _walk = new() { mover_id = 4_294_967_311, toward = 90, arrive_tick = 1_700_000_000_000 };
    private readonly Rival.Proto80400105 _rivalWalk = new() { MoverId = 4_294_967_311, Toward = 90, ArriveTick = 1_700_000_000_000 };
    private readonly Proto51402403 _bag = new();
    private readonly Rival.Proto51402403 _rivalBag = new();
    private byte[] _walkBody = [];
    private byte[] _rivalWalkBody = [];
    private byte[] _bagBody = [];
    private byte[] _rivalBagBody = [];

    [GlobalSetup]
    public void Start()
    {
        for (var i = 0; i < Steps; i++)
        {
            _walk.step_list.Add(new ProtoCoord { pixel_x = 12_000 + (i * 150), pixel_y = 300, pixel_z = 45_000 });
            _rivalWalk.StepList.Add(new Rival.ProtoCoord { PixelX = 12_000 + (i * 150), PixelY = 300, PixelZ = 45_000 });
        }
        for (var i = 0; i < Items; i++)
        {
            _bag.item_list.Add(new ProtoItem { index = i, id = 30_000 + i, amount = 5, bind = 1, unique_id = 9_000_000_000 + i });
            _rivalBag.ItemList.Add(new Rival.ProtoItem { Index = i, Id = 30_000 + i, Amount = 5, Bind = 1, UniqueId = 9_000_000_000 + i });
        }
        (_walkBody, _rivalWalkBody) = (EncodeWalk(), EncodeWalkRival());
        (_bagBody, _rivalBagBody) = (EncodeBag(), EncodeBagRival());
        if (!_walkBody.AsSpan().SequenceEqual(_rivalWalkBody))
            throw new InvalidOperationException("The two encode the same walk differently.");
    }

    [Benchmark]
    public byte[] EncodeWalk() => ProtobufNet.Serialize(_walk);

    [Benchmark]
    public byte[] EncodeWalkRival() => _rivalWalk.ToByteArray();

    [Benchmark]
    public object? DecodeWalk() => ProtobufNet.unSerialize(_walkBody, typeof(Proto80400105));

    [Benchmark]
    public object DecodeWalkRival() => Rival.Proto80400105.Parser.ParseFrom(_rivalWalkBody);

    [Benchmark]
    public byte[] EncodeBag() => ProtobufNet.Serialize(_bag);

    [Benchmark]
    public byte[] EncodeBagRival() => _rivalBag.ToByteArray();

    [Benchmark]
    public object? DecodeBag() => ProtobufNet.unSerialize(_bagBody, typeof(Proto51402403));

    [Benchmark]
    public object DecodeBagRival() => Rival.Proto51402403.Parser.ParseFrom(_rivalBagBody);
}
