using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>A table of a map's source, or of the realm's tables. What is absent reads as 0, "" or an empty table, so that sources only say what is special.</summary>
public sealed partial class Table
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

    /// <summary>All that it holds, whatever its keys are.</summary>
    public IEnumerable<(string Name, object? Value)> Entries => _values.Select(static entry => (Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!, entry.Value));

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

    /// <summary>Runs a Lua file and takes the table that it returns, or reads one of JSON. Errors name the file and line as the build wants it.</summary>
    public static Table Load(string file)
    {
        try
        {
            if (Path.GetExtension(file) == ".json")
                return Read(JsonNode.Parse(File.ReadAllBytes(file))) as Table ?? throw new InvalidDataException($"{file}(1,1): error TABLE: there is no table");
            using var lua = new LuaState(static _ => null);
            return lua.Run(File.ReadAllBytes(file), "line") is [LuaTable table, ..]
                ? Read(table)
                : throw new InvalidDataException($"{file}(1,1): error TABLE: it returns no table");
        }
        catch (System.Text.Json.JsonException problem)
        {
            throw new InvalidDataException($"{file}({problem.LineNumber + 1},{problem.BytePositionInLine + 1}): error TABLE: {problem.Message}", problem);
        }
        catch (LuaException problem)
        {
            // "line:3: '}' expected near 'x'"
            var place = ErrorPlace().Match(problem.Message);
            throw new InvalidDataException($"{file}({(place.Success ? place.Groups[1].Value : "1")},1): error TABLE: {problem.Message[place.Length..]}", problem);
        }
    }

    private static object? Read(JsonNode? from) => from switch
    {
        JsonObject values => new Table(values.ToDictionary(static pair => (object)pair.Key, static pair => Read(pair.Value))),
        JsonArray values => new Table(values.Index().ToDictionary(static entry => (object)(entry.Index + 1.0), static entry => Read(entry.Item))),
        JsonValue value when value.TryGetValue<double>(out var number) => number,
        _ => from?.ToString(),
    };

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

    [GeneratedRegex("^line:([0-9]+): ")]
    private static partial Regex ErrorPlace();
}
