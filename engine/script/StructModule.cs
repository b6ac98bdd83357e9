namespace Engine;

/// <summary>The module "struct": packs values into byte strings and takes them out again.</summary>
public static class StructModule
{
    // Lua's own packing does the work; only a text is "s" here, and spaces may stand between the letters.
    private const string Finish = """
        local function translate(format)
            return (format:gsub("s", "z"):gsub("%s+", ""))
        end
        function module.pack(format, ...)
            return string.pack(translate(format), ...)
        end
        function module.unpack(format, bytes, position)
            return string.unpack(translate(format), bytes, position)
        end
        function module.size(format)
            return string.packsize(translate(format))
        end
        """;

    public static void Preload(LuaState state) => state.Preload("struct", [], Finish);
}
