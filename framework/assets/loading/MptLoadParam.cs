/*
 * Parses navigation bytes on a worker thread and hands the map over in checkAsync, which must be
 * called until isDone turns true; before that, mapData stays null.
 */
using Engine;

namespace Client;

/// <summary>A navigation file, read on another thread: that of a large map takes longer than a frame.</summary>
public sealed class MptLoadParam : LoadParam
{
    private Operation<MapData>? _reading;

    public MapData? mapData { get; private set; }

    public override bool isDone => _reading == null;

    public override bool checkRes() => mapData != null;

    public override void initByBytes(byte[] bytes) => _reading = Worker.Run(() => Read(bytes));

    public override void checkAsync()
    {
        if (_reading is not { IsDone: true } read)
            return;
        // Cleared before the result is looked at, so a failed read is thrown once and leaves
        // isDone true with checkRes false.
        _reading = null;
        mapData = read.Result ?? throw new InvalidDataException(read.Error);
    }

    private static MapData Read(byte[] bytes)
    {
        var map = new MapData();
        map.read(bytes);
        map.nav!.log = Log.Info;
        return map;
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        mapData?.clear();
        mapData = null;
    }
}
