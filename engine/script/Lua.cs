using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The Lua library. In Lua, raising an error jumps out of C code, and such a jump across C# frames breaks the process, so
/// code that Lua called uses only what stands here and can't raise; the rest goes through <see cref="ProtectedCall"/>.
/// The quick ones skip the bookkeeping of a native call: they must never come back to C#, not even through a collection.
/// </summary>
internal static unsafe partial class Lua
{
    private const string Library = "lua54";

    public const int Registry = -1_001_000;
    public const int FirstUpvalue = Registry - 1;
    public const int MultipleResults = -1;
    public const int AfterSteps = 8;

    public enum Type
    {
        None = -1,
        Nil = 0,
        Boolean = 1,
        LightUserdata = 2,
        Number = 3,
        String = 4,
        Table = 5,
        Function = 6,
        Userdata = 7,
        Thread = 8,
    }

    // ---- quick

    [DllImport(Library, EntryPoint = "lua_gettop"), SuppressGCTransition]
    public static extern int Top(nint state);

    [DllImport(Library, EntryPoint = "lua_type"), SuppressGCTransition]
    public static extern Type TypeOf(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_isinteger"), SuppressGCTransition]
    public static extern int IsInteger(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_toboolean"), SuppressGCTransition]
    public static extern int ToBoolean(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_tonumberx"), SuppressGCTransition]
    public static extern double ToNumber(nint state, int index, int* isNumber);

    [DllImport(Library, EntryPoint = "lua_tointegerx"), SuppressGCTransition]
    public static extern long ToInteger(nint state, int index, int* isInteger);

    [DllImport(Library, EntryPoint = "lua_touserdata"), SuppressGCTransition]
    public static extern void* ToUserdata(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_rawlen"), SuppressGCTransition]
    public static extern ulong RawLength(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_pushnil"), SuppressGCTransition]
    public static extern void PushNil(nint state);

    [DllImport(Library, EntryPoint = "lua_pushinteger"), SuppressGCTransition]
    public static extern void PushInteger(nint state, long value);

    [DllImport(Library, EntryPoint = "lua_pushnumber"), SuppressGCTransition]
    public static extern void PushNumber(nint state, double value);

    [DllImport(Library, EntryPoint = "lua_pushboolean"), SuppressGCTransition]
    public static extern void PushBoolean(nint state, int value);

    [DllImport(Library, EntryPoint = "lua_pushlightuserdata"), SuppressGCTransition]
    public static extern void PushMark(nint state, nint value);

    [DllImport(Library, EntryPoint = "lua_pushvalue"), SuppressGCTransition]
    public static extern void PushValue(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_rawgeti"), SuppressGCTransition]
    public static extern Type RawGetIndex(nint state, int table, long key);

    [DllImport(Library, EntryPoint = "lua_rawget"), SuppressGCTransition]
    public static extern Type RawGet(nint state, int table);

    /// <summary>Never takes away a value that is to be closed: that one leaves with the function that failed.</summary>
    [DllImport(Library, EntryPoint = "lua_settop"), SuppressGCTransition]
    public static extern void SetTop(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_rotate"), SuppressGCTransition]
    public static extern void Rotate(nint state, int index, int count);

    /// <summary>
    /// Replaces a key by the next one and its value; 0 at the end. It can't raise as long as the key came from here and nobody
    /// writes to the table in between.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_next"), SuppressGCTransition]
    public static extern int Next(nint state, int table);

    [DllImport(Library, EntryPoint = "lua_getstack"), SuppressGCTransition]
    private static extern int GetStack(nint state, int level, void* information);

    // ---- may collect garbage, and so run finalizers of ours

    [DllImport(Library, EntryPoint = "lua_checkstack")]
    private static extern int CheckStack(nint state, int more);

    [DllImport(Library, EntryPoint = "lua_pushlstring")]
    public static extern byte* PushString(nint state, byte* text, nuint length);

    [DllImport(Library, EntryPoint = "lua_tolstring")]
    public static extern byte* ToString(nint state, int index, nuint* length);

    [DllImport(Library, EntryPoint = "lua_pushcclosure")]
    public static extern void PushFunction(nint state, nint function, int upvalues);

    [DllImport(Library, EntryPoint = "lua_toclose")]
    public static extern void ToClose(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_createtable")]
    public static extern void NewTable(nint state, int items, int fields);

    [DllImport(Library, EntryPoint = "lua_newuserdatauv")]
    public static extern void* NewUserdata(nint state, nuint size, int values);

    [DllImport(Library, EntryPoint = "lua_rawset")]
    public static extern void RawSet(nint state, int table);

    [DllImport(Library, EntryPoint = "lua_rawseti")]
    public static extern void RawSetIndex(nint state, int table, long key);

    [DllImport(Library, EntryPoint = "lua_setmetatable")]
    public static extern int SetMetatable(nint state, int index);

    [DllImport(Library, EntryPoint = "luaL_ref")]
    public static extern int Reference(nint state, int table);

    [DllImport(Library, EntryPoint = "luaL_unref")]
    public static extern void Unreference(nint state, int table, int reference);

    [DllImport(Library, EntryPoint = "luaL_loadbufferx")]
    public static extern int Load(nint state, byte* code, nuint length, byte* name, byte* mode);

    [DllImport(Library, EntryPoint = "lua_pcallk")]
    public static extern int ProtectedCall(nint state, int arguments, int results, int handler, nint context, nint continuation);

    /// <summary>Calls the function after so many steps of a coroutine, again and again. The only one here that any thread may call, and at any time.</summary>
    [DllImport(Library, EntryPoint = "lua_sethook")]
    public static extern void SetHook(nint state, delegate* unmanaged[Cdecl]<nint, nint, void> function, int mask, int steps);

    /// <summary>The coroutine at that place; 0 when something else is there.</summary>
    [DllImport(Library, EntryPoint = "lua_tothread")]
    public static extern nint ToThread(nint state, int index);

    [DllImport(Library, EntryPoint = "lua_gc")]
    private static extern int Collect(nint state, int what, nint data, nint r3, nint r4, nint r5, nint r6, nint r7, nint dataOnStack, nint end);

    // ---- only outside of any call from Lua

    [DllImport(Library, EntryPoint = "luaL_newstate")]
    public static extern nint NewState();

    [DllImport(Library, EntryPoint = "luaL_openlibs")]
    public static extern void OpenLibraries(nint state);

    [DllImport(Library, EntryPoint = "lua_setwarnf")]
    public static extern void SetWarning(nint state, delegate* unmanaged[Cdecl]<nint, byte*, int, void> function, nint data);

    [DllImport(Library, EntryPoint = "lua_close")]
    public static extern void Close(nint state);

    // ---- short forms

    public static void Pop(nint state, int count = 1) => SetTop(state, -count - 1);

    /// <summary>
    /// The C function takes as many arguments as it likes. Some systems pass those in registers, others on the stack: here they stand
    /// in both places.
    /// </summary>
    public static int Collect(nint state, int what, int data) => Collect(state, what, data, 0, 0, 0, 0, 0, data, 0);

    /// <summary>Makes room for more values than the twenty that a call may leave on the stack.</summary>
    public static void Reserve(nint state, int more)
    {
        if (CheckStack(state, more) == 0)
            throw new InvalidOperationException("The scripts are nested too deeply.");
    }

    /// <summary>Whether a script, or a function that it called, has not returned yet.</summary>
    public static bool IsRunning(nint state)
    {
        const int LargerThanItsRecord = 256;
        var information = stackalloc byte[LargerThanItsRecord];
        return GetStack(state, 0, information) != 0;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void PushText(nint state, ReadOnlySpan<char> text)
    {
        if (TextBytes.MayHoldStrays(text))
        {
            PushBytes(state, TextBytes.Write(text));
            return;
        }
        const int OnStack = 512;
        var most = System.Text.Encoding.UTF8.GetMaxByteCount(text.Length);
        byte[]? rented = null;
        var bytes = most <= OnStack ? stackalloc byte[OnStack] : rented = System.Buffers.ArrayPool<byte>.Shared.Rent(most);
        PushBytes(state, bytes[..System.Text.Encoding.UTF8.GetBytes(text, bytes)]);
        if (rented != null)
            System.Buffers.ArrayPool<byte>.Shared.Return(rented);
    }

    public static void PushBytes(nint state, ReadOnlySpan<byte> bytes)
    {
        fixed (byte* first = bytes)
            PushString(state, first, (nuint)bytes.Length);
    }

    /// <summary>The bytes of a text or number; valid while the value stays on the stack.</summary>
    public static ReadOnlySpan<byte> Bytes(nint state, int index)
    {
        nuint length;
        var text = ToString(state, index, &length);
        return new ReadOnlySpan<byte>(text, text == null ? 0 : (int)length);
    }
}
