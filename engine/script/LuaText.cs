using System.Globalization;

namespace Engine;

/// <summary>The text of a value that came from a script, as the framework parses it.</summary>
public static class LuaText
{
    /// <summary>Whole numbers without point or exponent, so that an id that travelled as a float is still an id.</summary>
    public static string Of(object? value) => value switch
    {
        null => "",
        string text => text,
        double number => OfNumber(number),
        float number => OfNumber(number),
        IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    public static string OfNumber(double number) => Math.Abs(number) < long.MaxValue && number == Math.Truncate(number)
        ? ((long)number).ToString(CultureInfo.InvariantCulture)
        : number.ToString("R", CultureInfo.InvariantCulture);
}
