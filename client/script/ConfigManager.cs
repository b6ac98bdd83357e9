using System.Text;
using Engine;

namespace Client;

public delegate void ConfigLoadedCallBack(string fileName);

/// <summary>An entry of the list "first".</summary>
public struct FirstConfigStruct
{
    public const int FrameworkTable = 1;

    public string? fileName;

    /// <summary>1: a table of the framework; anything else: Lua tables.</summary>
    public int type;

    /// <summary>1: loaded at the start; 2: loaded when the scripts ask.</summary>
    public int sort;
}

/// <summary>Which configuration files there are, and when each is loaded.</summary>
public sealed class FirstConfigData : IConfigDataBase
{
    private static readonly FirstConfigStruct staticFcs = new() { sort = -1 };

    private readonly List<FirstConfigStruct> fileList = [];

    public List<FirstConfigStruct> getFirstFileList() => fileList.FindAll(static file => file.sort == 1);

    public List<FirstConfigStruct> getSecondFileList() => fileList.FindAll(static file => file.sort == 2);

    public FirstConfigStruct getFileData(string name) =>
        fileList.FindIndex(file => file.fileName == name) is >= 0 and var index ? fileList[index] : staticFcs;

    public void decodeFromStr(string str)
    {
        fileList.Clear();
        foreach (var (name, entry) in JsonUtil.Members(str))
            fileList.Add(new FirstConfigStruct { fileName = name, sort = UtilObject.ToInt32(entry!["sort"]), type = UtilObject.ToInt32(entry["type"]) });
        // The words that names must not hold are always there, listed or not.
        fileList.Add(new FirstConfigStruct { fileName = "roleName", type = FirstConfigStruct.FrameworkTable, sort = 1 });
    }
}

/// <summary>A loaded framework table.</summary>
public sealed class ConfigLoadParam : LoadParam
{
    private IConfigDataBase? _config;
    private byte[]? _bytes;

    public override bool isDone => _bytes != null || _config != null;

    public override bool checkRes() => isDone;

    public override void decodeFromWww(WebRequest download)
    {
        var files = PackReader.Read(UtilityZip.UnzipPack(download) ?? throw new InvalidDataException("The pack can't be opened."));
        _bytes = files.Count > 0 ? files.Last().Value : throw new InvalidDataException("The pack is empty.");
    }

    public IConfigDataBase? getConfig(string name)
    {
        if (_config != null || _bytes == null || Tables.Make(name) is not { } config)
            return _config;
        var text = Encoding.UTF8.GetString(_bytes).TrimStart('\ufeff');
        // Dropped first: a damaged table counts as not loaded, and the next request fetches it anew.
        _bytes = null;
        config.decodeFromStr(text);
        return _config = config;
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        _bytes = null;
    }
}

/// <summary>The framework's tables.</summary>
public sealed partial class ConfigManager
{
    private static readonly ConfigManager _instance = new();

    /// <summary>1 when everything of the first stage is there.</summary>
    public static int firstConfigLoaded { get; private set; }

    /// <summary>The second stage: 0 not asked for, 1 loading, 2 finished.</summary>
    public static int loadedOtherConfigStatus { get; private set; }

    public static ConfigManager getInstance() => _instance;

    public static IConfigDataBase? getConfig(string str) => Tables.Get(str);

    public static IConfigDataBase? getConfigRelevance(string configName) => Tables.Make(configName);
}
