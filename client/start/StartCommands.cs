namespace Client;

/// <summary>Commands for the program as a whole.</summary>
internal sealed class StartCommands : ScriptCommands
{
    public StartCommands()
    {
        Do(6, static value =>
        {
            var isAsync = value.Bool;
            if (GameEnter.Instance != null)
                GameEnter.UnloadUnusedAssets(isAsync);
        });
    }
}
