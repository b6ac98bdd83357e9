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

    public int Int => int.TryParse(Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : throw Unfit("a whole number");

    public float Float => float.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw Unfit("a number");

    public bool Bool => bool.TryParse(Text, out var truth) ? truth : throw Unfit("true or false");

    public int ToInt => To(Convert.ToInt32, "a number");

    public long ToLong => To(Convert.ToInt64, "a number");

    public bool ToBool => To(Convert.ToBoolean, "true or false");

    private T To<T>(Func<object, IFormatProvider, T> convert, string wanted)
    {
        try
        {
            return convert(Given, CultureInfo.InvariantCulture);
        }
        catch (Exception problem) when (problem is FormatException or InvalidCastException or OverflowException)
        {
            throw Unfit(wanted);
        }
    }

    /// <summary>Bytes come as text when they happen to be text.</summary>
    public byte[] Bytes => raw is string text ? Encoding.UTF8.GetBytes(text) : Must<byte[]>();

    public LuaTable Table => Must<LuaTable>();

    /// <summary>Lets go of the table. From then on it is missing, and the script has it alone.</summary>
    public void Release() => (raw as LuaReference)?.Release();

    /// <summary>An entry of the table.</summary>
    public ScriptValue this[string key] => new(Table[key], key);

    /// <summary>An object of that class, or null.</summary>
    public T? As<T>() where T : class => raw as T;

    /// <summary>An object of that class, or a vector, colour or the like.</summary>
    public T Must<T>() => Given is T fitting ? fitting : throw Unfit(LuaText.Wanted(typeof(T)));

    private object Given => raw ?? throw new ArgumentException($"{Name} is missing");

    private ArgumentException Unfit(string wanted) => new($"{Name} should be {wanted}, not {LuaText.Given(raw)}");

    private string Name => key == null ? "the value" : $"\"{key}\"";
}
