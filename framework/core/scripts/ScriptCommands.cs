using Engine;

namespace Client;

/// <summary>
/// Numbered commands and questions of one subject, for scripts. Each class stands beside what it reaches, and is found by
/// itself.
/// </summary>
internal abstract class ScriptCommands
{
    private static readonly Dictionary<int, Func<ScriptValue, object?>> Commands = [];
    private static readonly Dictionary<int, Func<object?>> Questions = [];

    static ScriptCommands()
    {
        foreach (var kind in Projects.All.SelectMany(static project => project.GetTypes()).Where(static type => type.IsSubclassOf(typeof(ScriptCommands))))
            Activator.CreateInstance(kind);
    }

    public static IReadOnlyCollection<int> Numbers => Commands.Keys;

    /// <summary>A class of any project, by its bare name.</summary>
    protected static Type? FindType(string name) => Projects.All.Select(project => project.GetType(name)).FirstOrDefault(static type => type != null);

    public static object? Run(int index, object? value)
    {
        try
        {
            return Commands.GetValueOrDefault(index)?.Invoke(new ScriptValue(value));
        }
        catch (Exception problem) when (problem is not LuaException)
        {
            throw new ArgumentException($"command {index}: {problem.Message}", problem);
        }
    }

    public static object? Ask(int index) => Questions.GetValueOrDefault(index)?.Invoke();

    /// <param name="releases">The command is done with its table then; others leave it to the caller, who may look for answers in it.</param>
    protected static void Do(int index, Action<ScriptValue> action, bool releases = false) => Answer(index, value =>
    {
        action(value);
        return null;
    }, releases);

    protected static void Answer(int index, Func<ScriptValue, object?> command, bool releases = false) => Commands.Add(index, !releases ? command : value =>
    {
        var answer = command(value);
        value.Release();
        return answer;
    });

    protected static void Ask(int index, Func<object?> question) => Questions.Add(index, question);
}
