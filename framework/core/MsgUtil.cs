using Engine;
using Proto;

namespace Client;

/// <summary>
/// The bus that joins the parts of the client and the scripts: named events with one payload. Removing a listener only marks
/// it; <see cref="checkDispose"/> takes the marked ones away once in each fixed step.
/// </summary>
[Scripted]
public static class MsgUtil
{
    public delegate void funcDelegate(object? bc);

    private static int count;
    private static readonly Dictionary<string, List<MsgStruct>> msg_function = [];
    private static readonly List<string> checkDisposeList = [];

    /// <summary>One listener: either <see cref="func"/>, or a table and a function of the scripts.</summary>
    [Unscripted]
    public sealed class MsgStruct
    {
        public funcDelegate? func;
        public LuaTable? lt;
        public LuaFunction? lf;
        public int key;
        public bool isDispose;
    }

    /// <summary>Adds a listener and returns its key. One that is there already keeps its place and key.</summary>
    public static int addEventListener(string msg_type, funcDelegate func)
    {
        var list = ListOf(msg_type);
        foreach (var present in list)
        {
            if (present.func == func)
                return Revive(present);
        }
        return Append(list, new MsgStruct { func = func });
    }

    public static int addEventListener(string msg_type, LuaTable? lt, LuaFunction lf)
    {
        var list = ListOf(msg_type);
        foreach (var present in list)
        {
            if (present.func != null || !Equals(present.lt, lt) || !Equals(present.lf, lf))
                continue;
            lt?.Release();
            lf.Release();
            return Revive(present);
        }
        return Append(list, new MsgStruct { lt = lt, lf = lf });
    }

    public static void removeEventListener(string msg_type) => Mark(msg_type, static (_, _) => true, 0);

    public static void removeEventListener(string msg_type, int key) => Mark(msg_type, static (listener, wanted) => listener.key == wanted, key);

    public static void removeEventListener(string msg_type, funcDelegate func) =>
        Mark(msg_type, static (listener, wanted) => listener.func == wanted, func);

    public static void callFunc(string msg_type) => callFunc(msg_type, null);

    public static void callFunc(string msg_type, object? bc)
    {
        if (!msg_function.TryGetValue(msg_type, out var list))
            return;
        // Listeners may add others to the same event: those are reached in this walk, too.
        for (var i = 0; i < list.Count; i++)
        {
            var listener = list[i];
            if (listener.isDispose)
                continue;
            try
            {
                if (listener.func != null)
                    listener.func(bc);
                else if (listener.lf is { IsReleased: false } function)
                    function.Call(listener.lt, bc);
            }
            catch (Exception problem)
            {
                // One that fails keeps nobody else from hearing.
                Log.Exception(problem, $"a listener of \"{msg_type}\"");
            }
        }
    }

    /// <summary>Takes away what was marked since the last step.</summary>
    [Unscripted]
    public static void checkDispose()
    {
        for (var i = checkDisposeList.Count - 1; i >= 0; i--)
        {
            var name = checkDisposeList[i];
            if (!msg_function.TryGetValue(name, out var list))
                continue;
            for (var j = list.Count - 1; j >= 0; j--)
            {
                if (!list[j].isDispose)
                    continue;
                list[j].lt?.Release();
                list[j].lf?.Release();
                list[j].func = null;
                list[j].lt = null;
                list[j].lf = null;
                list.RemoveAt(j);
            }
            if (list.Count == 0)
                msg_function.Remove(name);
        }
        checkDisposeList.Clear();
    }

    /// <summary>Raises the event in the scripts' own dispatcher.</summary>
    [Unscripted]
    public static void callFuncLua(string type, object? bc) => Scripts.Call("Lua_MsgUtil.callFunc", type, bc);

    /// <summary>A message of that class from its body, for scripts that hold only the bytes; null, and an entry in the log, when it can't be decoded.</summary>
    public static object? unSerialize(byte[] data, Type type) => ProtobufNet.unSerialize(data, type);

    public static ProtoFactory serializer { get; set; } = ProtoFactory.Instance();

    private static List<MsgStruct> ListOf(string name)
    {
        if (!msg_function.TryGetValue(name, out var list))
            msg_function[name] = list = [];
        return list;
    }

    private static int Revive(MsgStruct listener)
    {
        listener.isDispose = false;
        return listener.key;
    }

    private static int Append(List<MsgStruct> list, MsgStruct listener)
    {
        if (listener is { func: null, lf: null })
            Log.Error("Nil was given as a listener of an event.");
        listener.key = count++;
        list.Add(listener);
        return listener.key;
    }

    private static void Mark<T>(string name, Func<MsgStruct, T, bool> fits, T wanted)
    {
        if (!msg_function.TryGetValue(name, out var list))
            return;
        var found = false;
        foreach (var listener in list)
        {
            if (!fits(listener, wanted))
                continue;
            listener.isDispose = true;
            found = true;
        }
        if (found && !checkDisposeList.Contains(name))
            checkDisposeList.Add(name);
    }
}
