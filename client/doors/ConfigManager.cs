namespace Client;

/// <summary>The framework's tables, as older parts know them.</summary>
public sealed class ConfigManager
{
    private static readonly ConfigManager _instance = new();

    /// <summary>1 when everything of the first stage is there.</summary>
    public static int firstConfigLoaded => Tables.AreFirstLoaded ? 1 : 0;

    /// <summary>The second stage: 0 not asked for, 1 loading, 2 finished.</summary>
    public static int loadedOtherConfigStatus => TableLoader.OthersState;

    public static ConfigManager getInstance() => _instance;

    public static IConfigDataBase? getConfig(string str) => Tables.Get(str);

    public static IConfigDataBase? getConfigRelevance(string configName) => Tables.Make(configName);

    public void loadFirstFileList() => TableLoader.Begin();

    public void loadFirstFile() => TableLoader.AskForList();

    public void onFirstLoadedCallBack(string fileName) => TableLoader.FirstCame(fileName);

    public void onFirstLoadedCallBackError(string fileName) => TableLoader.FirstFailed(fileName);

    public void loadOtherConfig() => TableLoader.LoadOthers();

    public void onSencondLoadedCallBack(string fileName) => TableLoader.OtherCame(fileName);

    public void onSencondLoadedCallBackError(string fileName) => TableLoader.OtherFailed(fileName);

    /// <summary>The replacements that were loaded at the start stay.</summary>
    public void reloadIosReplaceFile()
    {
    }
}
