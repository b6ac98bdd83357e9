namespace Paths;

/// <summary>The cells that a search has reached and not yet looked at, the most promising first.</summary>
public sealed class Heap(int size)
{
    // The children of position k are at 2k and 2k + 1; position 0 stays empty.
    private readonly Cell[] _heap = new Cell[size + 1];

    public int size { get; private set; }

    public void clear() => size = 0;

    /// <summary>False when it is full.</summary>
    public bool put(Cell cell)
    {
        if (size + 1 >= _heap.Length)
            return false;
        var at = ++size;
        var cost = cell.f + cell.h;
        for (; at > 1 && cost < _heap[at / 2].f + _heap[at / 2].h; at /= 2)
            _heap[at] = _heap[at / 2];
        _heap[at] = cell;
        return true;
    }

    public Cell? pop()
    {
        if (size == 0)
            return null;
        var first = _heap[1];
        var moving = _heap[size--];
        var cost = moving.f + moving.h;
        var at = 1;
        for (var child = 2; child <= size; child = at * 2)
        {
            if (child < size && _heap[child + 1].f + _heap[child + 1].h < _heap[child].f + _heap[child].h)
                child++;
            if (cost <= _heap[child].f + _heap[child].h)
                break;
            _heap[at] = _heap[child];
            at = child;
        }
        _heap[at] = moving;
        return first;
    }
}
