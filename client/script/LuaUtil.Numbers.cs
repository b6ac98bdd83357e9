using Engine;

namespace Client;

/// <summary>What scripts can do and ask without a class of its own, by number; see <see cref="ScriptCommands"/>.</summary>
public static partial class LuaUtil
{
    /// <summary>Runs a command. Most answer nothing, and a number that nobody knows does nothing.</summary>
    public static object? setValue(int index, object? value = null)
    {
        try
        {
            return ScriptCommands.Command(index)?.Invoke(new ScriptValue(value));
        }
        catch (Exception problem) when (problem is not LuaException)
        {
            throw new ArgumentException($"command {index}: {problem.Message}", problem);
        }
    }

    [Unscripted]
    public static IReadOnlyCollection<int> CommandNumbers => ScriptCommands.Numbers;

    /// <summary>A number that nobody answers gives nil.</summary>
    public static object? getValue(int index) => ScriptCommands.Question(index)?.Invoke();
}
