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
        // The replacements of files that were loaded at the start stay.
        Do(104, static _ => { });
        Do(125, static _ => TableLoader.LoadOthers());

        Ask(180, static () => TableLoader.OthersState);
    }
}
