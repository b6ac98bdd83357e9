using Engine;

namespace Client;

/// <summary>The functions of the scripts that hear messages of the server.</summary>
internal static class ScriptListeners
{
    private static readonly ScriptMemory<int, List<LuaMsgStruct>> msgDic = [];

    public static List<LuaMsgStruct>? Of(int message) => msgDic.GetValueOrDefault(message);

    public static void Add(LuaMsgStruct wish)
    {
        if (wish is { luaFun: null, funName: null })
        {
            Log.Error($"Nil was given as a listener of message {wish.msgid}.");
            return;
        }
        if (!msgDic.TryGetValue(wish.msgid, out var subscribers))
            msgDic[wish.msgid] = subscribers = [];
        // The table does not count: a function hears each message once.
        if (subscribers.Find(known => Equals(known.luaFun, wish.luaFun) && known.funName == wish.funName) is not { } present)
        {
            subscribers.Add(wish);
            return;
        }
        if (!Equals(present.ltable, wish.ltable))
            wish.ltable?.State.Tell($"this function hears message {wish.msgid} already, and goes on with the table that it had then");
        wish.ltable?.Release();
        wish.luaFun?.Release();
    }
}
