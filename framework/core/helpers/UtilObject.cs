/*
 * Converts loosely typed values, such as JSON nodes, boxed numbers and strings, to int, long,
 * float and bool. Each public method gives Convert two routes, one for values that System.Convert
 * can take and one that parses text, and Convert chooses by the runtime type. JSON numbers pass
 * through NumberOf first. Null gives the default, and so do format, overflow and cast failures
 * once they are logged.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>Turns whatever tables and scripts give into numbers and truths. What does not fit is logged and counts as nothing.</summary>
public static class UtilObject
{
    /// <summary>
    /// Text has to be a whole number, other values are rounded: JSON 2.5 becomes a double and gives
    /// 2, while the string "2.5" is logged and gives 0.
    /// </summary>
    public static int ToInt32(object? pObject) => Convert(pObject, System.Convert.ToInt32, static text => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture));

    public static long ToInt64(object? pObject) => Convert(pObject, System.Convert.ToInt64, static text => long.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture));

    public static float ToFloat(object? pObject) => Convert(pObject, System.Convert.ToSingle, static text => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture));

    /// <summary>
    /// A number is true unless it is zero, but text must read true or false: JSON 1 gives true, the
    /// string "1" is logged and gives false.
    /// </summary>
    public static bool ToBool(object? pObject) => Convert(pObject, System.Convert.ToBoolean, static text => bool.Parse(text));

    /// <summary>Whole numbers stay exact: ids are longer than a double can hold.</summary>
    private static object NumberOf(JsonValue value)
    {
        var text = value.ToJsonString();
        // Without the cast to object both branches would become double and long ids would lose
        // digits. Fractions, exponents and numbers beyond long take the double branch.
        return long.TryParse(text, CultureInfo.InvariantCulture, out var whole) ? (object)whole : double.Parse(text, CultureInfo.InvariantCulture);
    }

    private static T Convert<T>(object? value, Func<object?, IFormatProvider, T> plain, Func<string, T> parse) where T : struct
    {
        try
        {
            return value switch
            {
                null => default,
                JsonValue number when number.GetValueKind() == JsonValueKind.Number => plain(NumberOf(number), CultureInfo.InvariantCulture),
                JsonNode node => JsonUtil.TextOf(node) is { } text ? parse(text) : default,
                string text => parse(text),
                _ => plain(value, CultureInfo.InvariantCulture),
            };
        }
        catch (Exception problem) when (problem is FormatException or OverflowException or InvalidCastException)
        {
            Log.Error($"\"{value}\" is no {typeof(T).Name}: {problem.Message}");
            return default;
        }
    }
}
