/*
 * Holds the framework's smaller tables in memory, each decoded from the whole text of its
 * configuration file. Tables.Make picks the class by the table's name; decodeFromStr then empties
 * the object and fills it again, and the getters look up what it left. Most texts are JSON, but
 * the word list and the channel replacements are plain lines. A malformed entry mostly throws out
 * of decodeFromStr, and the old contents are gone by then.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>A framework table: holds what the text of its file says, and nothing from before.</summary>
public interface IConfigDataBase
{
    void decodeFromStr(string str);
}

/// <summary>Error codes of the server and what they say.</summary>
public sealed class ErrorCodeConfigData : IConfigDataBase
{
    public readonly Dictionary<int, string> configs = [];

    public void decodeFromStr(string str)
    {
        configs.Clear();
        foreach (var (name, text) in JsonUtil.Members(str))
        {
            // The names are the codes, so a name that is no whole number throws here and the
            // entries behind it are not read.
            var code = int.Parse(name, CultureInfo.InvariantCulture);
            // A repeated code is only reported; the assignment below still runs, so the last text
            // wins.
            if (configs.ContainsKey(code))
                Log.Error($"error.json有ID重复 {code}");
            configs[code] = JsonUtil.TextOf(text) ?? "";
        }
    }
}

public struct DollarConfigStruct
{
    public string name;
    public string money;
    public string money2;
    public string google_buy_id;
}

/// <summary>Prices in the stores' currencies.</summary>
public sealed class DollarConfigData : IConfigDataBase
{
    private readonly List<DollarConfigStruct> _list = [];

    /// <summary>
    /// Hands out the live list, not a copy: whoever keeps it sees it emptied and refilled by the
    /// next decodeFromStr.
    /// </summary>
    public List<DollarConfigStruct> list => _list;

    public void decodeFromStr(string str)
    {
        _list.Clear();
        // The names of the entries are dropped, so a price is found by searching the list for its
        // own fields.
        foreach (var (_, price) in JsonUtil.Members(str))
        {
            _list.Add(new DollarConfigStruct
            {
                name = price.TextAt("name"),
                money = price.TextAt("money"),
                money2 = price.TextAt("money2"),
                google_buy_id = price.TextAt("google_buy_id"),
            });
        }
    }
}

public struct BusConfigStruct
{
    public float p;
    public string r;
}

public sealed class BusConfigData : IConfigDataBase
{
    public readonly List<BusConfigStruct> _list = [];

    public void decodeFromStr(string str)
    {
        _list.Clear();
        // The top level must be a JSON array here, not an object as in the other JSON tables;
        // another kind of node fails the cast.
        foreach (var row in (JsonArray)JsonNode.Parse(str)!)
            _list.Add(new BusConfigStruct { p = UtilObject.ToFloat(row.TextAt("p")), r = row.TextAt("r") });
    }
}

public sealed class BodilyConfigStruct
{
    /// <summary>
    /// Must be 1 for the getter to give the stored centre. Setting center alone does not change
    /// what is read back, so the two are set together.
    /// </summary>
    public int hasCenter;
    public int hasSize;
    private Vector3 _center;
    private Vector3 _size;

    public Vector3 center
    {
        get => hasCenter == 1 ? _center : AnConst.BASE_CENTER;
        set => _center = value;
    }

    public Vector3 size
    {
        get => hasSize == 1 ? _size : AnConst.BASE_SIZE;
        set => _size = value;
    }
}

/// <summary>The boxes in which bodies are tapped.</summary>
public sealed class BodilyConfigData : IConfigDataBase
{
    private readonly Dictionary<string, BodilyConfigStruct> configs = [];

    public BodilyConfigStruct? getConfig(string str) => configs.GetValueOrDefault(str);

    public void decodeFromStr(string str)
    {
        configs.Clear();
        foreach (var (key, box) in JsonUtil.Members(str))
        {
            var body = new BodilyConfigStruct();
            // A missing part and a JSON null both come out as null here and leave the flag at 0. A
            // box with only "size" thus has its own size and AnConst.BASE_CENTER.
            if (box!["center"] is { } center)
                (body.center, body.hasCenter) = (ToVector(center), 1);
            if (box["size"] is { } size)
                (body.size, body.hasSize) = (ToVector(size), 1);
            configs[key] = body;
        }
    }

    /// <summary>
    /// Takes x, y and z by position; fewer than three parts throw, further ones are ignored.
    /// </summary>
    private static Vector3 ToVector(JsonNode parts) =>
        new(UtilObject.ToFloat(parts[0]), UtilObject.ToFloat(parts[1]), UtilObject.ToFloat(parts[2]));
}

/// <summary>Words that names and chat must not hold, one in each line.</summary>
public sealed class RoleConfigData : IConfigDataBase
{
    private readonly List<string> _list = [];

    public List<string> list => _list;

    public void decodeFromStr(string str)
    {
        _list.Clear();
        // Empty lines are left out because string.Contains finds an empty word in every text, so
        // one would match whatever is searched that way.
        _list.AddRange(str.Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }
}

public sealed class IosReplaceConfigStruct(int index)
{
    public int index = index;
    private readonly Dictionary<string, string> replaceDic = [];

    public void setRaplaceName(string configName, string rName) => replaceDic[configName] = rName;

    /// <summary>
    /// A name without a replacement comes back unchanged, so callers need no check of their own.
    /// </summary>
    public string getRaplaceName(string configName) => replaceDic.GetValueOrDefault(configName, configName);
}

/// <summary>Other files for some channels: lines of an index, then names each followed by its replacement.</summary>
public sealed class IosReplaceConfigData : IConfigDataBase
{
    private readonly Dictionary<int, IosReplaceConfigStruct> dic = [];

    /// <summary>
    /// Falls back twice: an unknown index gives the name itself, and so does a known index whose
    /// line does not mention the name.
    /// </summary>
    public string getReplaceName(int index, string configName) =>
        dic.TryGetValue(index, out var line) ? line.getRaplaceName(configName) : configName;

    public void decodeFromStr(string str)
    {
        dic.Clear();
        // Carriage returns go first, so that a blank line of a Windows file has length 0 and is
        // skipped. A line needs at least two characters to count.
        foreach (var text in str.Replace("\r", "").Split('\n').Where(static text => text.Length >= 2))
        {
            var fields = text.Split(',');
            var line = new IosReplaceConfigStruct(int.Parse(fields[0], CultureInfo.InvariantCulture));
            for (var i = 1; i + 1 < fields.Length; i += 2)
                line.setRaplaceName(fields[i], fields[i + 1]);
            // A later line with the same index replaces the earlier one whole; their pairs are not
            // merged.
            dic[line.index] = line;
        }
    }
}

public struct ModuleReStruct
{
    public string moduleName;
    public List<string> wins;
}

/// <summary>Which script module holds which windows.</summary>
public sealed class ModuleReData : IConfigDataBase
{
    private readonly List<ModuleReStruct> configs = [];
    /// <summary>
    /// Remembers the answers of getModuleByWin, window to module. It is derived from configs and
    /// must be cleared whenever that changes, or old modules would still be named.
    /// </summary>
    private readonly Dictionary<string, string> moduleDic = [];

    public string? getModuleByWin(string winName)
    {
        if (moduleDic.TryGetValue(winName, out var known))
            return known;
        // Find gives a default struct when no module has the window, so moduleName is null then.
        // If several modules list the window, the first in the list wins.
        var found = configs.Find(module => module.wins.Contains(winName)).moduleName;
        // Only hits are remembered; an unknown window searches the whole list again at each call.
        if (found != null)
            moduleDic[winName] = found;
        return found;
    }

    public void decodeFromStr(string str)
    {
        configs.Clear();
        moduleDic.Clear();
        foreach (var (name, module) in JsonUtil.Members(str))
        {
            // Every module needs a "wins" array, even an empty one; a missing one throws. A null
            // inside it becomes an empty name.
            configs.Add(new ModuleReStruct
            {
                moduleName = name,
                wins = [.. ((JsonArray)module!["wins"]!).Select(static window => JsonUtil.TextOf(window) ?? "")],
            });
        }
    }
}
