using Engine;

namespace Client;

/// <summary>The scripts that run now, for all who call them by name. <see cref="LuaManager"/> starts and ends them.</summary>
public static class Scripts
{
    /// <summary>Others may follow with other tables: whoever keeps something of these lets it go.</summary>
    internal static event Action? Ending;

    /// <summary>Null before the first pack has come, and after the end.</summary>
    public static LuaState? State { get; internal set; }

    internal static void End()
    {
        Ending?.Invoke();
        State?.Dispose();
        State = null;
    }

    /// <summary>A global function, dotted names too; the caller releases it.</summary>
    public static LuaFunction? Function(string name) => State is { IsClosed: false } state ? state.GetFunction(name) : null;

    public static LuaTable? Table(string name) => State is { IsClosed: false } state ? state.GetTable(name) : null;

    /// <summary>Calls a global function; false when there is none, or when it failed. Its error is logged.</summary>
    public static bool Call(string name, params object?[] arguments)
    {
        using var function = Function(name);
        return function != null && Guard.Call(() => function.Call(arguments), name);
    }

    /// <summary>Asks a global function; what it gives, or nothing when there is none or it fails.</summary>
    public static T? Ask<T>(string name, params object?[] arguments)
    {
        using var function = Function(name);
        T? answer = default;
        if (function != null)
            Guard.Call(() => answer = function.Call<T>(arguments), name);
        return answer;
    }

    /// <summary>Where they are now, for messages about their mistakes.</summary>
    public static string Place => State == null ? "lua not create" : Ask<string>("getTraceback") ?? "";
}
