namespace Paths;

/// <summary>The cells that a search has reached and not yet looked at, by their indices, the most promising first.</summary>
public sealed class Heap(int size)
{
    // The children of position k are at 2k and 2k + 1; position 0 stays empty.
    private readonly (int Cost, int Cell)[] _heap = new (int, int)[size + 1];

    public int size { get; private set; }

    public void clear() => size = 0;

    /// <summary>False when it is full.</summary>
    public bool put(int cell, int cost)
    {
        if (size + 1 >= _heap.Length)
            return false;
        var at = ++size;
        for (; at > 1 && cost < _heap[at / 2].Cost; at /= 2)
            _heap[at] = _heap[at / 2];
        _heap[at] = (cost, cell);
        return true;
    }

    /// <summary>-1 when it is empty.</summary>
    public int pop()
    {
        if (size == 0)
            return -1;
        var first = _heap[1].Cell;
        var moving = _heap[size--];
        var at = 1;
        for (var child = 2; child <= size; child = at * 2)
        {
            if (child < size && _heap[child + 1].Cost < _heap[child].Cost)
                child++;
            if (moving.Cost <= _heap[child].Cost)
                break;
            _heap[at] = _heap[child];
            at = child;
        }
        _heap[at] = moving;
        return first;
    }
}
