using KeraLua;

namespace Server;

/// <summary>
/// A table of the realm's Lua files. What is absent reads as 0, "" or an empty row, so that tables only say what is special.
/// </summary>
public sealed class Row
{
    public static readonly Row Empty = new([]);

    private readonly Dictionary<object, object> _values;

    private Row(Dictionary<object, object> values) => _values = values;

    /// <summary>The entries 1, 2, 3 ... that are tables themselves.</summary>
    public IEnumerable<Row> Items => Enumerable.Range(1, Length).Select(at => this[at]);

    public int Length { get; private init; }

    /// <summary>The rows with whole numbers as keys.</summary>
    public IEnumerable<(int Id, Row Row)> Numbered => _values.Where(static entry => entry.Key is long && entry.Value is Row).Select(static entry => ((int)(long)entry.Key, (Row)entry.Value));

    public Row this[object key] => Find(key) as Row ?? Empty;

    public bool Has(object key) => Find(key) != null;

    public float Number(object key, float absent = 0) => Find(key) is double number ? (float)number : absent;

    public int Int(object key, int absent = 0) => Find(key) is double number ? (int)number : absent;

    public string Text(object key) => Find(key) as string ?? "";

    private object? Find(object key) => _values.GetValueOrDefault(key is int number ? (long)number : key);

    /// <summary>Runs a file and takes the table that it returns.</summary>
    public static Row Load(string file)
    {
        using var lua = new Lua { Encoding = System.Text.Encoding.UTF8 };
        if (lua.LoadBuffer(File.ReadAllBytes(file), "@" + Path.GetFileName(file)) != LuaStatus.OK || lua.PCall(0, 1, 0) != LuaStatus.OK)
            throw new InvalidDataException(lua.ToString(-1));
        return Read(lua) as Row ?? throw new InvalidDataException($"{file} returns no table.");
    }

    // The value on the top of the stack, which stays there.
    private static object? Read(Lua lua)
    {
        switch (lua.Type(-1))
        {
            case LuaType.Number:
                return lua.ToNumber(-1);
            case LuaType.String:
                return lua.ToString(-1);
            case LuaType.Boolean:
                return lua.ToBoolean(-1) ? 1.0 : null;
            case LuaType.Table:
                var values = new Dictionary<object, object>();
                lua.PushNil();
                while (lua.Next(-2))
                {
                    object key = lua.IsInteger(-2) ? lua.ToInteger(-2) : lua.Type(-2) == LuaType.String ? lua.ToString(-2) : lua.ToNumber(-2);
                    if (Read(lua) is { } value)
                        values[key] = value;
                    lua.Pop(1);
                }
                var length = 0;
                while (values.ContainsKey(length + 1L))
                    length++;
                return new Row(values) { Length = length };
            default:
                return null;
        }
    }
}
