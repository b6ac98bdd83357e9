using Engine;

namespace Client;

/// <summary>
/// What scripts can do without a class of its own: commands by number. Each group stands in a file of its own and adds its lines
/// to one table; a number without a line does nothing.
/// </summary>
public static partial class LuaUtil
{
    private static readonly Dictionary<int, Func<ScriptValue, object?>> Commands = [];

    static LuaUtil()
    {
        AddWorldCommands();
        AddStartCommands();
        AddStoreCommands();
        AddLookCommands();
        AddHookCommands();
        AddPlatformCommands();
    }

    /// <summary>Runs a command. Most answer nothing.</summary>
    public static object? setValue(int index, object? value = null)
    {
        object? answer = null;
        try
        {
            if (Commands.TryGetValue(index, out var command))
                answer = command(new ScriptValue(value));
        }
        catch (Exception problem) when (problem is not LuaException)
        {
            throw new ArgumentException($"command {index}: {problem.Message}", problem);
        }
        finally
        {
            if (answer != value)
                (value as LuaReference)?.Release();
        }
        return answer;
    }

    [Unscripted]
    public static IReadOnlyCollection<int> CommandNumbers => Commands.Keys;

    private static void Do(int index, Action<ScriptValue> action) => Commands.Add(index, value =>
    {
        action(value);
        return null;
    });

    private static void Answer(int index, Func<ScriptValue, object?> question) => Commands.Add(index, question);
}
