using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// What a script hands to a numbered command. <see cref="Int"/>, <see cref="Float"/> and <see cref="Bool"/> read its text, strictly;
/// the forms with "To" convert numbers as well. What does not fit is an error of the script.
/// </summary>
internal readonly struct ScriptValue(object? raw)
{
    public object? Raw { get; } = raw;

    public bool IsMissing => Raw == null;

    public string? Text => Raw == null ? null : LuaText.Of(Raw);

    public int Int => int.Parse(Required, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public float Float => float.Parse(Required, NumberStyles.Float, CultureInfo.InvariantCulture);

    public bool Bool => bool.Parse(Required);

    public int ToInt => UtilObject.ToInt32(Raw);

    public long ToLong => UtilObject.ToInt64(Raw);

    public bool ToBool => UtilObject.ToBool(Raw);

    private string Required => Text ?? throw new ArgumentException("a value is missing");

    public LuaTable Table => Raw as LuaTable ?? throw new ArgumentException("a table is wanted");

    /// <summary>An entry of the table.</summary>
    public ScriptValue this[string key] => new(Table[key]);

    /// <summary>An object of that class, or null.</summary>
    public T? As<T>() where T : class => Raw as T;

    /// <summary>An object of that class, or a vector, colour or the like.</summary>
    public T Must<T>() => Raw is T fitting ? fitting : throw new ArgumentException($"a {typeof(T).Name} is wanted, not {Text ?? "nil"}");
}
