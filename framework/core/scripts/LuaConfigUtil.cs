using Engine;

namespace Client;

/// <summary>A step into a configuration table: a name or a number. A missing name is nil to the scripts.</summary>
public readonly record struct ConfigStep(string? Name, int? Number)
{
    public static implicit operator ConfigStep(string? name) => new(name, null);

    public static implicit operator ConfigStep(int number) => new(null, number);

    internal object? Value => Name ?? (object?)Number;
}

/// <summary>
/// Reads the scripts' configuration tables: table name first, then the way to the value. Each value is asked for once and kept
/// as long as the scripts run.
/// </summary>
public static class LuaConfigUtil
{
    private readonly record struct Path(string Table, ConfigStep? A, ConfigStep? B, ConfigStep? C, ConfigStep? D, ConfigStep? E);

    private static readonly ScriptMemory<string, LuaFunction?> funDic = [];
    private static readonly ScriptMemory<Path, int> intDic = [];
    private static readonly ScriptMemory<Path, string?> stringDic = [];
    private static readonly ScriptMemory<Path, float> floatDic = [];
    private static readonly ScriptMemory<Path, int> lenDic = [];
    private static readonly ScriptMemory<Path, bool> boolDic = [];

    public static int getConfigInt(string table, ConfigStep a, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null, ConfigStep? e = null) =>
        Get(intDic, "getConfigInLuaInt", new Path(table, a, b, c, d, e));

    public static string? getConfigString(string table, ConfigStep a, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null, ConfigStep? e = null) =>
        Get(stringDic, "getConfigInLua", new Path(table, a, b, c, d, e));

    public static float getConfigFloat(string table, ConfigStep a, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null, ConfigStep? e = null) =>
        Get(floatDic, "getConfigInLuaInt", new Path(table, a, b, c, d, e));

    /// <summary>How many items the list there has.</summary>
    public static int getConfigLen(string table, ConfigStep a, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null, ConfigStep? e = null) =>
        Get(lenDic, "getConfigInLuaLen", new Path(table, a, b, c, d, e));

    public static bool hasConfig(string table, ConfigStep? a = null, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null, ConfigStep? e = null) =>
        Get(boolDic, "getConfigInLuaContain", new Path(table, a, b, c, d, e));

    /// <summary>A global function that is fetched once and kept.</summary>
    public static LuaFunction? getLuaFunction(string name)
    {
        if (!funDic.TryGetValue(name, out var function))
            funDic[name] = function = Scripts.Function(name);
        return function;
    }

    private static T? Get<T>(Dictionary<Path, T?> cache, string global, in Path path)
    {
        if (cache.TryGetValue(path, out var known))
            return known;
        if (Scripts.Function(global) is not { } function)
            return default;
        object?[] steps = [.. new[] { path.A, path.B, path.C, path.D, path.E }.TakeWhile(static step => step != null).Select(static step => step!.Value.Value)];
        try
        {
            var value = function.Call<T>([path.Table, .. steps]);
            // What is missing may be in a table that is on its way.
            if (!Tables.AreOthersLoading)
                cache[path] = value;
            return value;
        }
        finally
        {
            function.Release();
        }
    }
}
