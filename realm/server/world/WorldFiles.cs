using Paths;

namespace Server;

/// <summary>What the world is made of: the sources of the maps, their ways, and the tables that the scripts read as well.</summary>
/// <param name="folder">With NAME.lua and its way file for each map, and tables/NAME.lua.</param>
public sealed class WorldFiles(string folder)
{
    // None for a server without a world: players can only log in there.
    private readonly string[] _maps = Directory.Exists(folder) ? [.. Directory.GetFiles(folder, "*.lua").Order(StringComparer.Ordinal)] : [];
    private readonly Dictionary<string, Row> _tables = [];

    /// <summary>Beside the game's package, where the realm's builder puts it.</summary>
    public static string Usual => Path.Combine(AppContext.BaseDirectory, "world");

    /// <summary>Empty where there is no map either.</summary>
    public Row Table(string name)
    {
        if (!_tables.TryGetValue(name, out var table))
            _tables[name] = table = _maps.Length > 0 ? Row.Load(Path.Combine(folder, "tables", name + ".lua")) : Row.Empty;
        return table;
    }

    public IEnumerable<Row> Maps() => _maps.Select(Row.Load);

    public NavMesh Ways(string map)
    {
        var data = new MapData();
        data.read(File.ReadAllBytes(Path.Combine(folder, map + ".mpt")));
        return data.nav!;
    }
}
