using System.Globalization;
using System.Text;
using Engine;

namespace Client;

/// <summary>
/// What a script hands to a numbered command, or an entry of its table. <see cref="Int"/>, <see cref="Float"/> and <see cref="Bool"/>
/// read the text strictly; the forms with "To" convert numbers as well. What is missing or does not fit is an error of the script.
/// </summary>
internal readonly struct ScriptValue(object? raw, string? key = null)
{
    public object? Raw => raw;

    public bool IsMissing => raw == null;

    public string Text => LuaText.Of(Given);

    public string? TextOrNull => IsMissing ? null : Text;

    public int Int => int.Parse(Text, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public float Float => float.Parse(Text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public bool Bool => bool.Parse(Text);

    public int ToInt => Convert.ToInt32(Given, CultureInfo.InvariantCulture);

    public long ToLong => Convert.ToInt64(Given, CultureInfo.InvariantCulture);

    public bool ToBool => Convert.ToBoolean(Given, CultureInfo.InvariantCulture);

    /// <summary>Bytes come as text when they happen to be text.</summary>
    public byte[] Bytes => raw is string text ? Encoding.UTF8.GetBytes(text) : Must<byte[]>();

    public LuaTable Table => Must<LuaTable>();

    /// <summary>An entry of the table.</summary>
    public ScriptValue this[string key] => new(Table[key], key);

    /// <summary>An object of that class, or null.</summary>
    public T? As<T>() where T : class => raw as T;

    /// <summary>An object of that class, or a vector, colour or the like.</summary>
    public T Must<T>() => Given is T fitting ? fitting : throw new ArgumentException($"{Name} should be a {typeof(T).Name}, not {Text}.");

    private object Given => raw ?? throw new ArgumentException($"{Name} is missing.");

    private string Name => key == null ? "The value" : $"\"{key}\"";
}
