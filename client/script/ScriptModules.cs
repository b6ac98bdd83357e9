using Engine;

namespace Client;

/// <summary>The modules that scripts can require without a pack: "pb2", "struct", "cjson" and "cjson.safe".</summary>
public static class ScriptModules
{
    [NotBuilt] public static void Preload(LuaState lua) => NotBuilt.Note();
}
