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
        Do(104, static _ => ConfigManager.getInstance().reloadIosReplaceFile());
        Do(125, static _ => ConfigManager.getInstance().loadOtherConfig());

        Ask(180, static () => ConfigManager.loadedOtherConfigStatus);
    }
}
