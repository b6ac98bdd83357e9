using System.Numerics;
using Engine;

namespace Builder;

/// <summary>A table of a map's source. What is absent reads as 0, "" or an empty table, so that sources only say what is special.</summary>
public sealed class Table
{
    private static readonly Table Empty = new([]);

    private readonly Dictionary<object, object?> _values;

    private Table(Dictionary<object, object?> values) => _values = values;

    /// <summary>The entries 1, 2, 3 ... that are tables themselves.</summary>
    public IEnumerable<Table> Items
    {
        get
        {
            for (var i = 1; _values.TryGetValue((double)i, out var value); i++)
            {
                if (value is Table table)
                    yield return table;
            }
        }
    }

    public Table this[string key] => _values.GetValueOrDefault(key) as Table ?? Empty;

    public Vector2 Place => new(Number("x"), Number("z"));

    public bool Has(string key) => _values.ContainsKey(key);

    public float Number(string key, float absent = 0) => _values.GetValueOrDefault(key) is double number ? (float)number : absent;

    public string Text(string key) => _values.GetValueOrDefault(key) as string ?? "";

    /// <summary>The entry 1, by which things in a list say what they are.</summary>
    public string Kind => _values.GetValueOrDefault(1.0) as string ?? "";

    /// <summary>Its entries { x, z }.</summary>
    public Vector2[] Points() => [.. Items.Select(static point => new Vector2(point.At(1), point.At(2)))];

    private float At(int place) => _values.GetValueOrDefault((double)place) is double number ? (float)number : 0;

    /// <summary>Runs a file and takes the table that it returns.</summary>
    public static Table Load(string file)
    {
        using var lua = new LuaState(static _ => null);
        return lua.Run(File.ReadAllBytes(file), Path.GetFileName(file)) is [LuaTable table, ..]
            ? Read(table)
            : throw new InvalidDataException($"{file} returns no table.");
    }

    private static Table Read(LuaTable from)
    {
        using (from)
        {
            return new Table(from.ToPairs().ToDictionary(
                static pair => pair.Key is string ? pair.Key : Convert.ToDouble(pair.Key),
                static pair => pair.Value switch
                {
                    LuaTable table => Read(table),
                    string or bool or null => pair.Value,
                    var number => Convert.ToDouble(number),
                }));
        }
    }
}
