using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// One Lua machine with the scripted classes in it. Start here: create it with the function that finds scripts, preload modules,
/// <see cref="Start"/>, then fetch functions and tables by name. Main thread only.
/// </summary>
public sealed unsafe partial class LuaState : IDisposable
{
    private readonly ConcurrentQueue<int> _released = new();
    private readonly Dictionary<int, LuaValueEntry> _entries = [];
    private readonly Func<string, byte[]?> _readScript;
    private readonly GCHandle _self;
    private readonly nint _main;
    private readonly int _glue;
    private readonly int _traceback;
    private readonly int _keys;

    /// <param name="readScript">The code of a script by its path ("ui/start"), or null; <c>require</c> asks nobody else.</param>
    public LuaState(Func<string, byte[]?> readScript)
    {
        MainThread.Check();
        _readScript = readScript;
        _self = GCHandle.Alloc(this);
        Pointer = _main = Lua.NewState();
        // New coroutines copy these bytes before their state, so that every function finds its way back to us.
        *(nint*)(_main - sizeof(nint)) = GCHandle.ToIntPtr(_self);
        Lua.OpenLibraries(_main);
        Lua.SetWarning(_main, &Warn, 0);

        // Which key a value that C# holds has: so the same value gets the same key again.
        Lua.NewTable(_main, 0, 0);
        _keys = Lua.Reference(_main, Lua.Registry);
        _objectCache = NewWeakTable();

        _glue = LoadGlue();
        _traceback = KeepField("traceback");
        _halt = KeepField("halt");
        _get = KeepField("get");
        _set = KeepField("set");
        _length = KeepField("length");
        _find = KeepField("find");
        _define = KeepField("define");
        _failureTable = KeepField("failure");
        _opaque = MakeMetatable();
        Log.ScriptStack = Place;
        _watch = new Timer(static state => ((LuaState)state!).Watch(), this, 1000, 1000);
    }

    /// <summary>The coroutine that runs now.</summary>
    internal nint Pointer { get; set; }

    public bool IsClosed { get; private set; }

    /// <summary>Lua values that C# holds.</summary>
    public int ReferenceCount => _entries.Count;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static LuaState Of(nint pointer) =>
        Unsafe.As<LuaState>(GCHandle.FromIntPtr(*(nint*)(pointer - sizeof(nint))).Target!);

    /// <summary>Makes the scripted classes known and runs the first script.</summary>
    public void Start(string? firstScript = null)
    {
        foreach (var scriptClass in ScriptClass.All.OrderBy(static known => Depth(known.Type)))
            Define(scriptClass);
        if (firstScript != null && _readScript(firstScript) is { } code)
            Run(code, firstScript + ".lua");

        static int Depth(Type? type) => type == null ? 0 : 1 + Depth(type.BaseType);
    }

    /// <summary>Runs a piece of code. Its errors name the path.</summary>
    public object?[] Run(ReadOnlySpan<byte> code, string path)
    {
        using var chunk = Load("@" + path, code);
        return chunk.CallForAll();
    }

    public object?[] Run(string code, string path = "code") => Run(System.Text.Encoding.UTF8.GetBytes(code), path);

    /// <summary>A global function by its name, "Tool.open" inside tables; null, and a line in the log, when there is none.</summary>
    public LuaFunction? GetFunction(string name) => GetGlobal<LuaFunction>(name);

    public LuaTable? GetTable(string name) => GetGlobal<LuaTable>(name);

    private T? GetGlobal<T>(string name) where T : LuaReference
    {
        var start = BeginCall(1);
        PushReference(_find);
        Lua.PushText(Pointer, name);
        FinishCall(start, 1, 1);
        var value = Read<T>(-1);
        EndCall(start);
        if (value != null)
            return value;
        Log.Once($"The scripts have no global {(typeof(T) == typeof(LuaFunction) ? "function" : "table")} \"{name}\".", LogKind.Log);
        return null;
    }

    public void SetGlobal(string name, object? value)
    {
        Check();
        Lua.RawGetIndex(Pointer, Lua.Registry, GlobalTable);
        Lua.PushText(Pointer, name);
        PushArguments(Lua.Top(Pointer) - 2, value);
        Lua.RawSet(Pointer, -3);
        Lua.Pop(Pointer);
    }

    /// <summary>Asks the garbage collector: <see cref="LuaCollector"/>.</summary>
    public int Collect(LuaCollector request, int data = 0)
    {
        Check();
        return Lua.Collect(Pointer, (int)request, data);
    }

    /// <summary>Lets go of values whose handles C# has forgotten. The looper calls this after each frame.</summary>
    public void ReleaseForgotten()
    {
        while (_released.TryDequeue(out var key))
            Release(key);
    }

    public void Dispose()
    {
        if (IsClosed)
            return;
        MainThread.Check();
        if (Lua.IsRunning(_main))
            throw new InvalidOperationException("The scripts are still running: close their state after they have returned.");
        _watch.Dispose();
        lock (_closing)
        {
            Lua.Close(_main);
            IsClosed = true;
        }
        if (Log.ScriptStack == Place)
            Log.ScriptStack = null;
        _entries.Clear();
        _self.Free();
    }

    private void Check()
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        MainThread.Check();
    }

    // ---- calls

    /// <summary>Begins a protected call: next come the function and its arguments.</summary>
    internal int BeginCall(int arguments)
    {
        Check();
        if (arguments > 8)
            Lua.Reserve(Pointer, arguments + 8);
        var start = Lua.Top(Pointer);
        Lua.RawGetIndex(Pointer, Lua.Registry, _traceback);
        return start;
    }

    internal void FinishCall(int start, int arguments, int results)
    {
        // Functions of ours that the script calls in turn may run in coroutines, and leave those here.
        var pointer = Pointer;
        _calls++;
        var status = Lua.ProtectedCall(pointer, arguments, results, start + 1, 0, 0);
        if (--_calls == 0)
            _turn++;
        Pointer = pointer;
        if (status != 0)
            Throw(start);
    }

    internal void EndCall(int start) => Lua.SetTop(Pointer, start);

    /// <summary>Values that can't be pushed must leave nothing behind: what piles up on the stack would overrun it one day.</summary>
    internal void PushArguments(int start, params ReadOnlySpan<object?> values)
    {
        try
        {
            foreach (var value in values)
                Push(value);
        }
        catch
        {
            EndCall(start);
            throw;
        }
    }

    /// <param name="title">"@" and the path, as Lua wants it, or "=" and a name.</param>
    private LuaFunction Load(string title, ReadOnlySpan<byte> code)
    {
        Check();
        var start = Lua.Top(Pointer);
        fixed (byte* first = code, name = System.Text.Encoding.UTF8.GetBytes(title + '\0'))
        {
            if (Lua.Load(Pointer, first, (nuint)code.Length, name, null) != 0)
                Throw(start);
        }
        var chunk = Read<LuaFunction>(-1)!;
        Lua.SetTop(Pointer, start);
        return chunk;
    }

    // ---- values that C# holds

    private const int GlobalTable = 2;

    /// <summary>A key for the value at the top of the stack, which it takes off.</summary>
    private int Keep()
    {
        Lua.RawGetIndex(Pointer, Lua.Registry, _keys);
        Lua.PushValue(Pointer, -2);
        int key;
        if (Lua.RawGet(Pointer, -2) == Lua.Type.Number)
        {
            key = (int)Lua.ToInteger(Pointer, -1, null);
            Lua.Pop(Pointer, 3);
            _entries[key].Handles++;
            return key;
        }
        Lua.Pop(Pointer);
        Lua.PushValue(Pointer, -2);
        key = Lua.Reference(Pointer, Lua.Registry);
        Lua.PushValue(Pointer, -2);
        Lua.PushInteger(Pointer, key);
        Lua.RawSet(Pointer, -3);
        Lua.Pop(Pointer, 2);
        _entries[key] = new LuaValueEntry { Handles = 1 };
        return key;
    }

    internal LuaValueEntry EntryOf(int key) => _entries[key];

    internal void ReleaseLater(int key) => _released.Enqueue(key);

    internal void Release(int key)
    {
        if (IsClosed || !_entries.TryGetValue(key, out var entry) || --entry.Handles > 0)
            return;
        _entries.Remove(key);
        Lua.RawGetIndex(Pointer, Lua.Registry, _keys);
        Lua.RawGetIndex(Pointer, Lua.Registry, key);
        Lua.PushNil(Pointer);
        Lua.RawSet(Pointer, -3);
        Lua.Pop(Pointer);
        Lua.Unreference(Pointer, Lua.Registry, key);
    }

    internal void PushReference(int key) => Lua.RawGetIndex(Pointer, Lua.Registry, key);

    // ---- tables, through functions of the glue where a metatable could run code

    private readonly int _get;
    private readonly int _set;
    private readonly int _length;
    private readonly int _find;

    internal T? GetField<T>(int table, string? name, int index)
    {
        var start = BeginCall(2);
        PushReference(_get);
        PushReference(table);
        PushKey(name, index);
        FinishCall(start, 2, 1);
        var value = Read<T>(-1);
        EndCall(start);
        return value;
    }

    internal void SetField(int table, string? name, int index, object? value)
    {
        var start = BeginCall(3);
        PushReference(_set);
        PushReference(table);
        PushKey(name, index);
        PushArguments(start, value);
        FinishCall(start, 3, 0);
        EndCall(start);
    }

    internal int Length(int table)
    {
        var start = BeginCall(1);
        PushReference(_length);
        PushReference(table);
        FinishCall(start, 1, 1);
        var length = Read<int>(-1);
        EndCall(start);
        return length;
    }

    internal List<KeyValuePair<object, object?>> Pairs(int table)
    {
        Check();
        var pairs = new List<KeyValuePair<object, object?>>();
        PushReference(table);
        Lua.PushNil(Pointer);
        while (Lua.Next(Pointer, -2) != 0)
        {
            pairs.Add(new KeyValuePair<object, object?>(Read<object>(-2)!, Read<object>(-1)));
            Lua.Pop(Pointer);
        }
        Lua.Pop(Pointer);
        return pairs;
    }

    private void PushKey(string? name, int index)
    {
        if (name != null)
            Lua.PushText(Pointer, name);
        else
            Lua.PushInteger(Pointer, index);
    }

    // ---- the glue

    private int LoadGlue()
    {
        using var stream = typeof(LuaState).Assembly.GetManifestResourceStream("binding.lua")!;
        var code = new byte[stream.Length];
        stream.ReadExactly(code);
        fixed (byte* first = code, name = "=binding\0"u8, mode = "t\0"u8)
        {
            if (Lua.Load(_main, first, (nuint)code.Length, name, mode) != 0)
                Throw(0);
        }
        Lua.PushFunction(_main, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&ReadScript, 0);
        Lua.PushFunction(_main, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Report, 0);
        Lua.PushFunction(_main, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Write, 0);
        Lua.PushFunction(_main, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&NoMember, 0);
        if (Lua.ProtectedCall(_main, 4, 1, 0, 0, 0) != 0)
            Throw(0);
        return Lua.Reference(_main, Lua.Registry);
    }

    /// <summary>Keeps a function of the glue for the life of the state.</summary>
    private int KeepField(string name)
    {
        Lua.RawGetIndex(_main, Lua.Registry, _glue);
        Lua.PushText(_main, name);
        Lua.RawGet(_main, -2);
        var key = Lua.Reference(_main, Lua.Registry);
        Lua.Pop(_main);
        return key;
    }

    /// <summary>A function of the glue, by its name in there.</summary>
    internal LuaFunction GlueFunction(string name)
    {
        Check();
        Lua.RawGetIndex(Pointer, Lua.Registry, _glue);
        Lua.PushText(Pointer, name);
        Lua.RawGet(Pointer, -2);
        var function = Read<LuaFunction>(-1)!;
        Lua.Pop(Pointer, 2);
        return function;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Write(nint pointer)
    {
        var call = new LuaCall(pointer);
        Log.Info(call.Text(1) ?? "");
        return call.Give();
    }

    /// <summary>What to tell an author who asks a class for what it does not have.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int NoMember(nint pointer)
    {
        var call = new LuaCall(pointer);
        var owner = call.Text(1)!;
        return call.Give(Spelling.NoMember(owner, call.Text(2) ?? "", ScriptClass.Find(owner)?.AllNames ?? []));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int ReadScript(nint pointer)
    {
        var call = new LuaCall(pointer);
        try
        {
            return call.Give(call.State._readScript(call.Text(1)!));
        }
        catch (Exception problem)
        {
            Log.Exception(problem, "reading a script");
            return call.Give();
        }
    }
}

/// <summary>What <see cref="LuaState.Collect"/> can ask for, by the numbers of Lua.</summary>
public enum LuaCollector
{
    Stop = 0,
    Restart = 1,
    Full = 2,
    CountKilobytes = 3,
    CountRest = 4,
    Step = 5,
    SetPause = 6,
    SetStepMultiplier = 7,
}
