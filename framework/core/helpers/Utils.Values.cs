using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;

namespace Client;

/// <summary>Texts, colours and bits, turned into each other.</summary>
public static partial class Utils
{
    // ---- texts

    [Unscripted]
    public static string toSizeM(long size) => (size / 1024f / 1024f).ToString("#0.00", CultureInfo.CurrentCulture);

    [Unscripted]
    public static string RemoveNumber(string key) => Digits().Replace(key, "");

    [Unscripted]
    public static string RemoveNotNumber(string key) => NoDigits().Replace(key, "");

    /// <summary>The text without its tags.</summary>
    public static string Ckeditor(string msg) => Tags().Replace(msg, "");

    /// <summary>Names and values out of a text such as "a=1;b=2". The first of a name counts.</summary>
    [Unscripted]
    public static Dictionary<string, string> getDic(string? str, char split1, char split2, bool isTrim)
    {
        var found = new Dictionary<string, string>();
        foreach (var entry in ((isTrim ? str?.Trim() : str) ?? "").Replace("\r", "").Split(split1))
        {
            if (entry.Split(split2) is [var name, var value, ..])
                found.TryAdd(name, value);
        }
        return found;
    }

    /// <summary>One value of a JSON object, or the whole text when it has none of that name.</summary>
    public static string? GetStrJsonValue(string? jsonStr, string key)
    {
        try
        {
            return (JsonNode.Parse(jsonStr!) as JsonObject)?[key] is { } value ? JsonUtil.TextOf(value) ?? jsonStr : jsonStr;
        }
        // The others: no text at all, a name that the object has twice, or half a letter.
        catch (Exception problem) when (problem is JsonException or ArgumentException or InvalidOperationException)
        {
            return jsonStr;
        }
    }

    public static string GetViewNameFromUIPath(string? path) => path?.Split('/').ElementAtOrDefault(1) ?? "";

    // ---- colours

    public static string ColorToHex(Color color) => string.Create(CultureInfo.InvariantCulture, $"{Part(color.R):X2}{Part(color.G):X2}{Part(color.B):X2}{Part(color.A):X2}");

    private static int Part(float channel) => (int)MathF.Round(channel * 255, MidpointRounding.ToEven);

    /// <summary>A colour from "RRGGBB"; white for anything else.</summary>
    internal static Color ColorOf(string? strHxColor) =>
        strHxColor is { Length: >= 6 } && uint.TryParse(strHxColor.AsSpan(0, 6), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var rgb)
            ? Color.Hex(rgb)
            : Color.White;

    /// <summary>"RRGGBBAA".</summary>
    public static Color HexToColor(string hex)
    {
        return new Color(At(0), At(2), At(4), At(6));

        float At(int place) => byte.Parse(hex.AsSpan(place, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture) / 255f;
    }

    // ---- bits

    public static int AndOperation(int pNum, string? pValue) => pNum & (pValue == null ? 0 : short.Parse(pValue, CultureInfo.InvariantCulture));

    public static long Band(long num1, long num2) => num1 & num2;

    public static int RShift(int num1, short bitNum) => num1 >> bitNum;

    public static int LShift(int num1, short bitNum) => num1 << bitNum;

    public static long High64(long num1, short bitNum) => num1 >> bitNum;

    /// <summary>One bit of a number of 64; 0 is the first, the sign.</summary>
    public static int GetbitValue(string input, int index) =>
        index is >= 0 and < 64 && long.TryParse(input, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? (int)((value >> (63 - index)) & 1) : 0;

    // ---- the device

    /// <param name="pKey">1 processor, 2 its cores, 3 model, 4 to 6 the graphics card's name, vendor and version.</param>
    public static string GetPhoneInfo(int pKey) => pKey switch
    {
        1 => Device.ProcessorType.ToLowerInvariant(),
        2 => Device.ProcessorCount.ToString(CultureInfo.InvariantCulture),
        3 => Device.Model.ToLowerInvariant(),
        4 => Graphics.CardName.ToLowerInvariant(),
        5 => Graphics.CardVendor.ToLowerInvariant(),
        6 => Graphics.CardVersion.ToLowerInvariant(),
        _ => "",
    };

    [GeneratedRegex(@"\d")]
    private static partial Regex Digits();

    [GeneratedRegex(@"\D+")]
    private static partial Regex NoDigits();

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tags();
}
