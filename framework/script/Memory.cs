using Engine;

namespace Client;

/// <summary>Gives back what nobody uses any more, here and in the scripts.</summary>
internal static class Memory
{
    public static void Clear()
    {
        GC.Collect();
        App.ReleaseUnused();
        LuaManager.getInstance().luaGC(null);
    }
}
