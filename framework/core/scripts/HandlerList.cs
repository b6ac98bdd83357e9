using Engine;

namespace Client;

/// <summary>A handler of the scripts: a function and the table that it gets first. Two are the same when both are the same in Lua.</summary>
public readonly record struct LuaCallBack(LuaTable? table, LuaFunction? fun)
{
    /// <summary>Puts a handler into a place where there is room for one.</summary>
    public static void Put(ref LuaCallBack place, LuaTable? table, LuaFunction? fun, string happening)
    {
        if (fun == null && table != null)
            Log.Error($"Nil was given as a handler of {happening}.");
        place.Release();
        place = new LuaCallBack(table, fun);
    }

    /// <summary>For a handler that is called only once.</summary>
    public void CallAndRelease(string happening)
    {
        var handler = this;
        Guard.Call(() => handler.fun?.Call(handler.table), happening);
        Release();
    }

    public void Release()
    {
        table?.Release();
        fun?.Release();
    }
}

/// <summary>
/// The handlers of one happening, in the order in which they came. A handler may take others away, or close its own window, which
/// gives the widget to its pool and clears this list: those are not called any more.
/// </summary>
public sealed class HandlerList<T>(string happening) where T : Delegate
{
    private readonly List<T> _handlers = [];
    private readonly List<LuaCallBack> _scripts = [];

    /// <summary>Tells one who calls handlers whether the widget still is that of the same owner.</summary>
    public int Clearings { get; private set; }

    public void Add(T? handler)
    {
        if (handler == null)
            TellNil();
        else if (!_handlers.Contains(handler))
            _handlers.Add(handler);
    }

    /// <summary>Takes both handles over.</summary>
    public void Add(LuaTable? table, LuaFunction? fun)
    {
        var handler = new LuaCallBack(table, fun);
        if (fun == null)
            TellNil();
        if (fun == null || _scripts.Contains(handler))
            handler.Release();
        else
            _scripts.Add(handler);
    }

    /// <summary>A misspelt function is nil, and would only show when nothing happens.</summary>
    private void TellNil() => Log.Error($"Nil was given as {happening}.");

    public void Remove(T handler) => _handlers.Remove(handler);

    public void Remove(LuaTable? table, LuaFunction? fun)
    {
        var handler = new LuaCallBack(table, fun);
        if (_scripts.IndexOf(handler) is >= 0 and var at)
        {
            _scripts[at].Release();
            _scripts.RemoveAt(at);
        }
        handler.Release();
    }

    public void Clear()
    {
        Clearings++;
        _handlers.Clear();
        foreach (var handler in _scripts)
            handler.Release();
        _scripts.Clear();
    }

    /// <summary>Calls those of the framework first, then those of the scripts.</summary>
    public void Call(Action<T> call, object? forScripts)
    {
        var start = Clearings;
        foreach (var handler in _handlers.ToArray())
        {
            if (start == Clearings && _handlers.Contains(handler))
                Guard.Call(() => call(handler), happening);
        }
        foreach (var handler in _scripts.ToArray())
        {
            if (start == Clearings && _scripts.Contains(handler))
                Guard.Call(() => handler.fun!.Call(handler.table, forScripts), happening);
        }
    }
}
