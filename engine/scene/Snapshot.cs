using System.Buffers;

namespace Engine;

/// <summary>
/// What a list holds at this moment, for callbacks that may add to it or take from it meanwhile. The room is borrowed and goes
/// back with <see cref="Dispose"/>, so that nothing is allocated.
/// </summary>
internal readonly ref struct Snapshot<T> where T : class
{
    private readonly T[] _room;
    private readonly int _count;

    public Snapshot(List<T> list)
    {
        _count = list.Count;
        _room = ArrayPool<T>.Shared.Rent(_count);
        list.CopyTo(_room);
    }

    public ReadOnlySpan<T>.Enumerator GetEnumerator() => new ReadOnlySpan<T>(_room, 0, _count).GetEnumerator();

    public void Dispose()
    {
        Array.Clear(_room, 0, _count);
        ArrayPool<T>.Shared.Return(_room);
    }
}
