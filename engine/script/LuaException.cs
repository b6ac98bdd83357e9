namespace Engine;

/// <summary>An error that a script raised. The message begins with the script's file and line.</summary>
public sealed class LuaException(string message, string scriptStack, Exception? cause = null) : Exception(message, cause), ITellsPlace
{
    /// <summary>Who called whom in the script.</summary>
    public string ScriptStack { get; } = scriptStack;

    public override string? StackTrace => $"{ScriptStack}\n{InnerException?.StackTrace ?? base.StackTrace}";
}
