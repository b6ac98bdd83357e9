namespace Engine;

/// <summary>A function of the scripts. An error in it arrives as <see cref="LuaException"/>.</summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaState state, int key) : base(state, key)
    {
    }

    public void Call(params ReadOnlySpan<object?> arguments) => State.EndCall(Run(arguments, 0));

    /// <summary>Calls for one result. What is missing comes as 0, false or null.</summary>
    public T? Call<T>(params ReadOnlySpan<object?> arguments)
    {
        var start = Run(arguments, 1);
        var result = State.Read<T>(-1);
        State.EndCall(start);
        return result;
    }

    internal object?[] CallForAll(params ReadOnlySpan<object?> arguments)
    {
        var start = Run(arguments, Lua.MultipleResults);
        // Below the results lies the error handler.
        var first = start + 2;
        var results = new object?[Lua.Top(State.Pointer) - first + 1];
        for (var i = 0; i < results.Length; i++)
            results[i] = State.Read<object>(first + i);
        State.EndCall(start);
        return results;
    }

    private int Run(ReadOnlySpan<object?> arguments, int results)
    {
        var key = Key;
        var start = State.BeginCall(arguments.Length);
        State.PushReference(key);
        State.PushArguments(start, arguments);
        State.FinishCall(start, arguments.Length, results);
        return start;
    }
}
