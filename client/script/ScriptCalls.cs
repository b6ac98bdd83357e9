using Engine;

namespace Client;

/// <summary>Calls of functions that stand in a table of the scripts, as methods: the table goes first. All of them are released again, also when the script fails.</summary>
public static class ScriptCalls
{
    /// <summary>Calls a function of the table; false when there is none, or when it failed. Its error is logged.</summary>
    public static bool Invoke(this LuaTable? table, string name, params ReadOnlySpan<object?> arguments)
    {
        if (table is not { IsReleased: false } || table.Get<LuaFunction>(name) is not { } function)
            return false;
        try
        {
            function.Call([table, .. arguments]);
            return true;
        }
        catch (Exception problem)
        {
            Log.Exception(problem, name);
            return false;
        }
        finally
        {
            function.Release();
        }
    }

    /// <summary>Asks a function of the table; nothing when there is none, or when it fails.</summary>
    public static T? Ask<T>(this LuaTable? table, string name, params ReadOnlySpan<object?> arguments)
    {
        if (table is not { IsReleased: false } || table.Get<LuaFunction>(name) is not { } function)
            return default;
        try
        {
            return function.Call<T>([table, .. arguments]);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, name);
            return default;
        }
        finally
        {
            function.Release();
        }
    }
}
