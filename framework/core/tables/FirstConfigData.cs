namespace Client;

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
