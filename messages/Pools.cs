using System.Numerics;

namespace Proto;

/// <summary>What can be handed back: it is reset then.</summary>
public interface IObjectInPool
{
    void reset();
}

public interface IPool
{
    object pop();
}

/// <summary>Makes objects and resets those that come back. It keeps none: a message that was handed back may still be in use.</summary>
public class ObjectPool<T> : IPool where T : class, IObjectInPool, new()
{
    public virtual object pop() => new T();

    public virtual void push(T? obj) => obj?.reset();
}

/// <summary>
/// The buffers of the encoder. One of the usual size is kept, which is enough, since one body is encoded at a time. The server
/// encodes on several threads, so it is taken and returned in one step.
/// </summary>
public sealed class BlockPool
{
    internal const int UsualSize = 1024;
    private byte[]? _kept;

    /// <summary>Exactly that many bytes, all zero.</summary>
    public byte[] pop(int need_len)
    {
        if (need_len != UsualSize || Interlocked.Exchange(ref _kept, null) is not { } block)
            return new byte[need_len];
        Array.Clear(block);
        return block;
    }

    public void push(byte[] data)
    {
        if (data.Length == UsualSize)
            _kept = data;
    }

    /// <summary>The next power of two, 1 at least and 2^30 at most.</summary>
    public int len_to_block(int len) => 1 << Math.Min(30, 32 - BitOperations.LeadingZeroCount((uint)Math.Max(len, 1) - 1));
}
