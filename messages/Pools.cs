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

/// <summary>The buffers of the encoder. The common size is kept and used again.</summary>
public sealed class BlockPool
{
    private const int KeptSize = 1024;
    private const int MostKept = 16;
    private readonly Stack<byte[]> _kept = new();

    /// <summary>Exactly that many bytes, all zero.</summary>
    public byte[] pop(int need_len)
    {
        if (need_len != KeptSize || !_kept.TryPop(out var block))
            return new byte[need_len];
        Array.Clear(block);
        return block;
    }

    public void push(byte[] data)
    {
        if (data.Length == KeptSize && _kept.Count < MostKept)
            _kept.Push(data);
    }
}
