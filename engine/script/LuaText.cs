using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>The text of a value that came from a script, as the framework parses it, and what scripts call its type.</summary>
public static class LuaText
{
    /// <summary>Whole numbers without point or exponent, so that an id that travelled as a float is still an id.</summary>
    public static string Of(object? value) => value switch
    {
        null => "",
        string text => text,
        byte[] bytes => TextBytes.Read(bytes),
        double number => OfNumber(number),
        float number when number != MathF.Truncate(number) => number.ToString(CultureInfo.InvariantCulture),
        float number => OfNumber(number),
        IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    /// <summary>The bytes of a text in UTF-8; those of a script's text that is none come out as they were.</summary>
    public static byte[] ToBytes(string text) => TextBytes.MayHoldStrays(text) ? TextBytes.Write(text) : System.Text.Encoding.UTF8.GetBytes(text);

    /// <summary>With as many digits as Lua shows: 0.1 + 0.2 is 0.3.</summary>
    public static string OfNumber(double number) => Math.Abs(number) < long.MaxValue && number == Math.Truncate(number)
        ? ((long)number).ToString(CultureInfo.InvariantCulture)
        : number.ToString("G14", CultureInfo.InvariantCulture);

    /// <summary>What an author has given, as he wrote it.</summary>
    public static string Given(object? value) => value is string ? $"\"{value}\"" : value is LuaReference ? Wanted(value.GetType()) : Of(value);

    /// <summary>What an author should give: "a number", "a table", "SceneObject".</summary>
    public static string Wanted(Type type) => KindOf(type) is var kind && char.IsLower(kind[0]) ? $"a {kind}" : kind;

    /// <summary>Lua's word for a type: "number", "table"; our own classes keep their names.</summary>
    public static string KindOf(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return type == typeof(object) ? "any"
            : type == typeof(bool) ? "boolean"
            : type.IsPrimitive && type != typeof(char) || type.IsEnum ? "number"
            : type == typeof(string) || type == typeof(char) || type == typeof(byte[]) ? "string"
            : type == typeof(LuaFunction) || type.IsSubclassOf(typeof(Delegate)) ? "function"
            : type == typeof(LuaTable) || type == typeof(LuaFields) || typeof(IEnumerable).IsAssignableFrom(type) ? "table"
            : type.Name;
    }
}
