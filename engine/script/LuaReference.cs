namespace Engine;

/// <summary>
/// Holds on to a Lua value. Two handles are equal when their values are the same in Lua. Release it when done; one that is
/// forgotten goes after the next garbage collection, always on the main thread.
/// </summary>
public abstract class LuaReference : IEquatable<LuaReference>, IDisposable
{
    private readonly int _key;
    private int _released;

    internal LuaReference(LuaState state, int key)
    {
        State = state;
        _key = key;
    }

    ~LuaReference()
    {
        if (_released == 0)
            State.ReleaseLater(_key);
    }

    public LuaState State { get; }

    /// <summary>True after <see cref="Release"/> or the end of its state: it counts as missing then.</summary>
    public bool IsReleased => _released != 0 || State.IsClosed;

    void IDisposable.Dispose() => Release();

    public void Release()
    {
        if (Interlocked.Exchange(ref _released, 1) != 0)
            return;
        GC.SuppressFinalize(this);
        if (MainThread.IsCurrent)
            State.Release(_key);
        else
            State.ReleaseLater(_key);
    }

    internal int Key => !IsReleased ? _key : throw new InvalidOperationException("This handle on a Lua value has been released.");

    internal LuaValueEntry Entry => State.EntryOf(Key);

    public bool Equals(LuaReference? other) =>
        other != null && other.State == State && other._key == _key && !IsReleased && !other.IsReleased;

    public override bool Equals(object? other) => other is LuaReference reference && Equals(reference);

    public override int GetHashCode() => _key;
}

/// <summary>A Lua value that C# holds: how many handles there are, and the delegates that were made of it.</summary>
internal sealed class LuaValueEntry
{
    public int Handles;

    /// <summary>The same function must always give the same delegate, or a listener could not be removed again.</summary>
    public Dictionary<Type, WeakReference<Delegate>>? Delegates;
}
