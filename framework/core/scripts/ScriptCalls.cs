using System.Collections;
using Engine;

namespace Client;

/// <summary>Calls of functions that stand in a table of the scripts. All of them are released again, also when the script fails; its error is logged.</summary>
public static class ScriptCalls
{
    /// <summary>Calls a function of the table as a method: the table goes first. False when there is none, or when it failed.</summary>
    public static bool Invoke(this LuaTable? table, string name, params ReadOnlySpan<object?> arguments)
    {
        if (table is not { IsReleased: false })
            return false;
        object?[] all = [table, .. arguments];
        return Run(table, name, function => function.Call(all));
    }

    /// <summary>Asks a function of the table; nothing when there is none, or when it fails.</summary>
    public static T? Ask<T>(this LuaTable? table, string name, params ReadOnlySpan<object?> arguments)
    {
        T? answer = default;
        if (table is not { IsReleased: false })
            return answer;
        object?[] all = [table, .. arguments];
        Run(table, name, function => answer = function.Call<T>(all));
        return answer;
    }

    /// <summary>
    /// Calls a function that a request of the scripts brings along, such as "completeFunc": with the request first, and before it with
    /// the table "classTab", if the request has one.
    /// </summary>
    public static bool Answer(this LuaTable? request, string name, params ReadOnlySpan<object?> values)
    {
        if (request is not { IsReleased: false })
            return false;
        using var owner = request.Get<LuaTable>("classTab");
        object?[] all = owner == null ? [request, .. values] : [owner, request, .. values];
        return Run(request, name, function => function.Call(all));
    }

    /// <summary>What stands in a list, whether scripts or the framework made it.</summary>
    internal static object?[] ItemsOf(object list) => [.. ListOf(list).Cast<object?>()];

    internal static IList ListOf(object value) => Unwrap(value) as IList ?? throw new ArgumentException("a list is wanted");

    /// <summary>The framework's own collection behind a script's value, or a copy of a table.</summary>
    internal static object? Unwrap(object? value) => value is KeptList kept ? kept.Items : value is LuaTable table ? table.ToArray() : value;

    private static bool Run(LuaTable table, string name, Action<LuaFunction> call)
    {
        using var function = table.Get<LuaFunction>(name);
        return function != null && Guard.Call(() => call(function), name);
    }
}
