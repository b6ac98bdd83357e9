using Engine;

namespace Client;

/// <summary>The modules that scripts can require without a pack: "pb2", "struct", "cjson" and "cjson.safe".</summary>
public static class ScriptModules
{
    public static void Preload(LuaState lua)
    {
        lua.Preload("pb2", [], "if true then return Pb2 end");
        StructModule.Preload(lua);
        JsonModule.Preload(lua);
        MessageFields.Open(lua);
    }
}
