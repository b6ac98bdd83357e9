using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How values and objects cross the border.</summary>
public sealed unsafe partial class LuaState
{
    private const uint Magic = 0x52454c4d;
    private const long ExactInDouble = 1L << 53;

    private readonly Dictionary<object, int> _places = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<int> _freePlaces = new();
    private readonly int _objectCache;
    private object?[] _objects = new object?[256];
    private int[] _serials = new int[256];
    private int _objectPlaces;

    /// <summary>What a userdata of ours holds. The serial tells an old one of the same place from its successor.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Tag
    {
        public uint Magic;
        public int Place;
        public int Serial;
    }

    /// <summary>C# objects that the scripts hold.</summary>
    public int ObjectCount => _objectPlaces - _freePlaces.Count;

    // ---- into Lua

    internal void Push(object? value)
    {
        switch (value)
        {
            case null:
                Lua.PushNil(Pointer);
                break;
            case string text:
                Lua.PushText(Pointer, text);
                break;
            case int number:
                Lua.PushInteger(Pointer, number);
                break;
            case long number:
                Lua.PushInteger(Pointer, number);
                break;
            case float number:
                Lua.PushNumber(Pointer, number);
                break;
            // "Any value" comes from the scripts as a double, and goes back as the whole number that it was: "id" .. 7 must not be "id7.0".
            case double number when number == Math.Truncate(number) && Math.Abs(number) <= ExactInDouble:
                Lua.PushInteger(Pointer, (long)number);
                break;
            case double number:
                Lua.PushNumber(Pointer, number);
                break;
            case bool truth:
                Lua.PushBoolean(Pointer, truth ? 1 : 0);
                break;
            case LuaReference reference:
                if (reference.IsReleased)
                    Lua.PushNil(Pointer);
                else
                    PushReference(reference.Key);
                break;
            case byte[] bytes:
                Lua.PushBytes(Pointer, bytes);
                break;
            case Delegate made when LuaCallback.Behind(made) is { } callback:
                Push(callback.Function);
                break;
            case IList list:
                PushList(list);
                break;
            case LuaFields fields:
                PushFields(fields);
                break;
            case Enum or byte or sbyte or short or ushort or uint or ulong:
                Lua.PushInteger(Pointer, value is ulong large ? (long)large : Convert.ToInt64(value));
                break;
            case char letter:
                Lua.PushText(Pointer, letter.ToString());
                break;
            default:
                PushObject(value);
                break;
        }
    }

    /// <summary>Lists arrive as tables of their own, from 1.</summary>
    private void PushList(IList list)
    {
        Lua.Reserve(Pointer, 8);
        Lua.NewTable(Pointer, list.Count, 0);
        for (var i = 0; i < list.Count; i++)
        {
            Push(list[i]);
            Lua.RawSetIndex(Pointer, -2, i + 1);
        }
    }

    /// <summary>A list as a table that both sides hold, so that we can read what a script has changed in it.</summary>
    public LuaTable MakeTable(IList items)
    {
        Check();
        PushList(items);
        return new LuaTable(this, Keep());
    }

    private void PushFields(LuaFields fields)
    {
        Lua.Reserve(Pointer, 8);
        Lua.NewTable(Pointer, 0, fields.Count);
        foreach (var (name, value) in fields)
        {
            Lua.PushText(Pointer, name);
            Push(value);
            Lua.RawSet(Pointer, -3);
        }
    }

    /// <summary>The same object is always the same value in Lua; numbers-like ones (vectors, colours) are new each time.</summary>
    private void PushObject(object value)
    {
        var isValue = value.GetType().IsValueType;
        if (!isValue && _places.TryGetValue(value, out var place))
        {
            Lua.RawGetIndex(Pointer, Lua.Registry, _objectCache);
            if (Lua.RawGetIndex(Pointer, -1, place) == Lua.Type.Userdata)
            {
                Lua.Rotate(Pointer, -2, 1);
                Lua.Pop(Pointer);
                return;
            }
            Lua.Pop(Pointer, 2);
        }
        else
        {
            place = TakePlace(value);
            if (!isValue)
                _places[value] = place;
        }

        // Before there is a handle: making one may collect the object's last one, which must not free the place any more.
        var serial = ++_serials[place];
        var tag = (Tag*)Lua.NewUserdata(Pointer, (nuint)sizeof(Tag), 0);
        *tag = new Tag { Magic = Magic, Place = place, Serial = serial };
        Lua.RawGetIndex(Pointer, Lua.Registry, MetatableOf(value.GetType()));
        Lua.SetMetatable(Pointer, -2);
        if (isValue)
            return;
        Lua.RawGetIndex(Pointer, Lua.Registry, _objectCache);
        Lua.PushValue(Pointer, -2);
        Lua.RawSetIndex(Pointer, -2, place);
        Lua.Pop(Pointer);
    }

    private int TakePlace(object value)
    {
        if (!_freePlaces.TryPop(out var place))
        {
            place = _objectPlaces++;
            if (place == _objects.Length)
            {
                Array.Resize(ref _objects, place * 2);
                Array.Resize(ref _serials, place * 2);
            }
        }
        _objects[place] = value;
        return place;
    }

    /// <summary>
    /// The object gets a new owner, who will find it under a new handle. What scripts keep of it from before is gone: calls on that do
    /// nothing but tell the log, and as an argument it is nil.
    /// </summary>
    public void Disown(object? value)
    {
        if (value != null && _places.Remove(value, out var place))
            _objects[place] = null;
    }

    internal bool IsGone(nint pointer, int index) =>
        Lua.TypeOf(pointer, index) == Lua.Type.Userdata && (Tag*)Lua.ToUserdata(pointer, index) is var tag && tag->Magic == Magic && _objects[tag->Place] == null;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Collected(nint pointer)
    {
        var state = Of(pointer);
        var tag = (Tag*)Lua.ToUserdata(pointer, 1);
        if (tag == null || tag->Magic != Magic || state._serials[tag->Place] != tag->Serial)
            return 0;
        tag->Magic = 0;
        if (state._objects[tag->Place] is { } value && !value.GetType().IsValueType)
            state._places.Remove(value);
        state._objects[tag->Place] = null;
        state._freePlaces.Push(tag->Place);
        return 0;
    }

    // ---- out of Lua

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal object? ObjectAt(nint pointer, int index)
    {
        // PERF: the marks of the binding are small numbers in place of addresses; asking for the type would cost 4 ns a call.
        const nint LargestMark = 0xffff;
        var tag = (Tag*)Lua.ToUserdata(pointer, index);
        return (nint)tag is >= 0 and <= LargestMark || tag->Magic != Magic ? null : _objects[tag->Place];
    }

    /// <summary>The value on the stack as that type. What is missing or does not fit comes as 0, false or null.</summary>
    internal T? Read<T>(int index)
    {
        if (typeof(T) == typeof(int))
            return (T)(object)(int)Whole(index);
        if (typeof(T) == typeof(long))
            return (T)(object)Whole(index);
        if (typeof(T) == typeof(float))
            return (T)(object)(float)Lua.ToNumber(Pointer, index, null);
        if (typeof(T) == typeof(double))
            return (T)(object)Lua.ToNumber(Pointer, index, null);
        if (typeof(T) == typeof(bool))
            return (T)(object)(Lua.ToBoolean(Pointer, index) != 0);
        if (typeof(T) == typeof(string))
            return (T?)(object?)TextAt(index);
        if (typeof(T) == typeof(char))
            return (T)(object)LetterAt(index);
        if (typeof(T) == typeof(byte[]))
            return Lua.TypeOf(Pointer, index) == Lua.Type.String ? (T)(object)Lua.Bytes(Pointer, index).ToArray() : default;
        var value = ValueAt(index);
        if (value is T fitting)
            return fitting;
        (value as LuaReference)?.Release();
        return default;
    }

    internal long Whole(int index)
    {
        int isWhole;
        var whole = Lua.ToInteger(Pointer, index, &isWhole);
        return isWhole != 0 ? whole : (long)Math.Round(Lua.ToNumber(Pointer, index, null), MidpointRounding.ToEven);
    }

    internal string? TextAt(int index) => Lua.TypeOf(Pointer, index) switch
    {
        Lua.Type.String => TextBytes.Read(Lua.Bytes(Pointer, index)),
        Lua.Type.Number when Lua.IsInteger(Pointer, index) != 0 => Lua.ToInteger(Pointer, index, null).ToString(System.Globalization.CultureInfo.InvariantCulture),
        Lua.Type.Number => LuaText.OfNumber(Lua.ToNumber(Pointer, index, null)),
        Lua.Type.Boolean => Lua.ToBoolean(Pointer, index) != 0 ? "True" : "False",
        _ => ObjectAt(Pointer, index)?.ToString(),
    };

    /// <summary>Scripts write a letter as text or as its number; 0 stands for none.</summary>
    internal char LetterAt(int index) =>
        Lua.TypeOf(Pointer, index) == Lua.Type.Number ? (char)Whole(index) : TextAt(index) is { Length: > 0 } text ? text[0] : '\0';

    private object? ValueAt(int index)
    {
        switch (Lua.TypeOf(Pointer, index))
        {
            case Lua.Type.Boolean:
                return Lua.ToBoolean(Pointer, index) != 0;
            case Lua.Type.Number when Lua.IsInteger(Pointer, index) != 0:
                // Whoever takes "any value" expects numbers as doubles; ids beyond their reach stay whole.
                var whole = Lua.ToInteger(Pointer, index, null);
                return whole is >= -ExactInDouble and <= ExactInDouble ? (object)(double)whole : whole;
            case Lua.Type.Number:
                return Lua.ToNumber(Pointer, index, null);
            case Lua.Type.String:
                // Scripts keep bytes in strings, too. What is no text must not be bent into one.
                var bytes = Lua.Bytes(Pointer, index);
                return System.Text.Unicode.Utf8.IsValid(bytes) ? System.Text.Encoding.UTF8.GetString(bytes) : bytes.ToArray();
            case Lua.Type.Table:
                Lua.PushValue(Pointer, index);
                return new LuaTable(this, Keep());
            case Lua.Type.Function:
                Lua.PushValue(Pointer, index);
                return new LuaFunction(this, Keep());
            case Lua.Type.Userdata:
                return ObjectAt(Pointer, index);
            default:
                return null;
        }
    }

    private int NewWeakTable()
    {
        Lua.NewTable(_main, 0, 0);
        Lua.NewTable(_main, 0, 1);
        Lua.PushText(_main, "__mode");
        Lua.PushText(_main, "v");
        Lua.RawSet(_main, -3);
        Lua.SetMetatable(_main, -2);
        return Lua.Reference(_main, Lua.Registry);
    }
}

/// <summary>What stands behind a C# delegate that calls a function of the scripts.</summary>
public sealed class LuaCallback(LuaFunction function)
{
    private static readonly ConditionalWeakTable<Delegate, LuaCallback> Made = [];

    public LuaFunction Function { get; } = function;

    /// <summary>So that a delegate that goes back to the scripts is their own function again.</summary>
    internal static LuaCallback? Behind(Delegate made) => Made.TryGetValue(made, out var callback) ? callback : null;

    internal void Became(Delegate made) => Made.Add(made, this);

    /// <summary>Timers and listeners outlive the scripts that made them, and have nothing to do then.</summary>
    public void Run(params ReadOnlySpan<object?> arguments)
    {
        if (!Function.State.IsClosed)
            Function.Call(arguments);
    }

    public T Ask<T>(params ReadOnlySpan<object?> arguments) => Function.Call<T>(arguments)!;
}
