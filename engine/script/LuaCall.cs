using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A call that came from Lua: its arguments, counted from 1, and the way to answer. Generated wrappers are written against it,
/// modules written by hand too: read, work, <c>return call.Give(...)</c>, and <c>return call.Fail(problem)</c> for whatever was thrown.
/// </summary>
public readonly unsafe ref partial struct LuaCall
{
    // PERF: what nearly every call needs is inlined into the wrappers; together that saves a third of a call's time.

    private readonly nint _pointer;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public LuaCall(nint pointer)
    {
        _pointer = pointer;
        State = LuaState.Of(pointer);
        State.Pointer = pointer;
    }

    public LuaState State { get; }

    /// <summary>How many arguments came, without nils at their end.</summary>
    public int Count
    {
        get
        {
            var count = Lua.Top(_pointer);
            while (count > 0 && Lua.TypeOf(_pointer, count) <= Lua.Type.Nil)
                count--;
            return count;
        }
    }

    // ---- what kind an argument is, to choose between overloads

    public bool IsMissing(int index) => Lua.TypeOf(_pointer, index) <= Lua.Type.Nil;

    public bool IsNumber(int index) => Lua.TypeOf(_pointer, index) == Lua.Type.Number;

    public bool IsText(int index) => Lua.TypeOf(_pointer, index) == Lua.Type.String;

    public bool IsBool(int index) => Lua.TypeOf(_pointer, index) == Lua.Type.Boolean;

    public bool IsTable(int index) => Lua.TypeOf(_pointer, index) == Lua.Type.Table;

    /// <summary>An empty table is an empty list.</summary>
    public bool IsList(int index) => (IsTable(index) && (Lua.RawLength(_pointer, index) > 0 || IsEmpty(index))) || Is<KeptList>(index);

    private bool IsEmpty(int index)
    {
        Lua.PushNil(_pointer);
        if (Lua.Next(_pointer, index) == 0)
            return true;
        Lua.Pop(_pointer, 2);
        return false;
    }

    public bool IsFunction(int index) => Lua.TypeOf(_pointer, index) == Lua.Type.Function;

    public bool Is<T>(int index) => State.ObjectAt(_pointer, index) is T;

    // ---- arguments

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Int(int index) => (int)Long(index);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public long Long(int index)
    {
        int isWhole;
        var whole = Lua.ToInteger(_pointer, index, &isWhole);
        return isWhole != 0 ? whole : (long)Math.Round(Double(index), MidpointRounding.ToEven);
    }

    public float Float(int index) => (float)Double(index);

    public double Double(int index)
    {
        int isNumber;
        var number = Lua.ToNumber(_pointer, index, &isNumber);
        // A misspelt name is nil, and would only show as a widget of no size.
        if (isNumber == 0)
            throw Unfit(index, typeof(double));
        return number;
    }

    public bool Bool(int index) => Lua.ToBoolean(_pointer, index) != 0;

    public string? Text(int index) =>
        Lua.TypeOf(_pointer, index) is Lua.Type.Table or Lua.Type.Function ? throw Unfit(index, typeof(string)) : State.TextAt(index);

    public byte[]? Bytes(int index) => State.Read<byte[]>(index);

    public object? Any(int index) => State.Read<object>(index);

    public LuaTable? Table(int index) => IsMissing(index) ? null : State.Read<LuaTable>(index) ?? throw Unfit(index, typeof(LuaTable));

    /// <summary>A class that the scripts know, <c>thing:add(UiPanel)</c>, or one that the framework gave them.</summary>
    public Type Class(int index)
    {
        if (State.ObjectAt(_pointer, index) is Type given)
            return given;
        using var table = IsTable(index) ? Table(index) : null;
        var name = table?.Get<string>("__class");
        return ScriptClass.Find(name)?.Type ?? throw new UnfitArgument(index, "a class", Describe(index));
    }

    public LuaFunction? Function(int index) => IsMissing(index) ? null : State.Read<LuaFunction>(index) ?? throw Unfit(index, typeof(LuaFunction));

    /// <summary>An object of a class; nil gives null.</summary>
    public T? Object<T>(int index) where T : class =>
        State.ObjectAt(_pointer, index) is T fitting ? fitting : IsMissing(index) || State.IsGone(_pointer, index) ? null : throw Unfit(index, typeof(T));

    /// <summary>The object that a method is called on: it must be there.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public T Self<T>() where T : class => State.ObjectAt(_pointer, 1) as T ?? throw Unfit(1, typeof(T));

    public char Letter(int index) => State.LetterAt(index);

    /// <summary>A vector, colour or the like.</summary>
    public T Value<T>(int index) where T : struct => State.ObjectAt(_pointer, index) is T fitting ? fitting : throw Unfit(index, typeof(T));

    /// <summary>The value itself, so that its parts can be set.</summary>
    public ref T SelfValue<T>() where T : struct
    {
        var held = State.ObjectAt(_pointer, 1);
        if (held is not T)
            throw Unfit(1, typeof(T));
        return ref Unsafe.Unbox<T>(held);
    }

    /// <summary>A list of the framework: the scripts give a table.</summary>
    public List<T>? List<T>(int index)
    {
        if (State.ObjectAt(_pointer, index) is KeptList { Items: List<T> held })
            return held;
        if (Table(index) is not { } table)
            return null;
        var list = new List<T>(table.Length);
        for (var i = 1; i <= table.Length; i++)
            list.Add(table.Get<T>(i)!);
        table.Release();
        return list;
    }

    /// <summary>A dictionary of the framework: the scripts give a table, or one that they got from us.</summary>
    public Dictionary<string, T>? Map<T>(int index)
    {
        if (State.ObjectAt(_pointer, index) is Dictionary<string, T> held)
            return held;
        if (Table(index) is not { } table)
            return null;
        var map = new Dictionary<string, T>();
        foreach (var (key, value) in table.ToPairs())
            map[LuaText.Of(key)] = (T)value!;
        table.Release();
        return map;
    }

    /// <summary>The rest of the arguments.</summary>
    public object?[] Rest(int index)
    {
        var rest = new object?[Math.Max(Lua.Top(_pointer) - index + 1, 0)];
        for (var i = 0; i < rest.Length; i++)
            rest[i] = Any(index + i);
        return rest;
    }

    /// <summary>A function as a delegate of the framework: the same function gives the same delegate, as long as somebody holds it.</summary>
    public T? Callback<T>(int index, Func<LuaCallback, T> make) where T : Delegate
    {
        if (State.ObjectAt(_pointer, index) is T held)
            return held;
        if (Function(index) is not { } function)
            return null;
        var known = function.Entry.Delegates ??= [];
        if (known.TryGetValue(typeof(T), out var weak) && weak.TryGetTarget(out var same))
        {
            function.Release();
            return (T)same;
        }
        var callback = new LuaCallback(function);
        var made = make(callback);
        callback.Became(made);
        known[typeof(T)] = new WeakReference<Delegate>(made);
        return made;
    }

    // ---- answers

    public int Give() => 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Give(int value)
    {
        Lua.PushInteger(_pointer, value);
        return 1;
    }

    public int Give(long value)
    {
        Lua.PushInteger(_pointer, value);
        return 1;
    }

    public int Give(float value)
    {
        Lua.PushNumber(_pointer, value);
        return 1;
    }

    public int Give(double value)
    {
        Lua.PushNumber(_pointer, value);
        return 1;
    }

    public int Give(bool value)
    {
        Lua.PushBoolean(_pointer, value ? 1 : 0);
        return 1;
    }

    public int Give(object? value)
    {
        State.Push(value);
        return 1;
    }

    public int GiveMany(params ReadOnlySpan<object?> values)
    {
        Lua.Reserve(_pointer, values.Length + 8);
        foreach (var value in values)
            State.Push(value);
        return values.Length;
    }
}
