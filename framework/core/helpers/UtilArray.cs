using System.Collections;
using System.Text;
using System.Text.Json;

namespace Client;

public static class UtilString
{
    public static bool IsNullOrEmpty(string? p_Str) => string.IsNullOrEmpty(p_Str);
}

/// <summary>A plain list of places.</summary>
public sealed class ArrayIndexes
{
    public int[]? indexes;
}

/// <summary>Collections as texts, for a look into them. The client offers this to games and does not use it itself.</summary>
public static class UtilArray
{
    public static bool IsNullOrEmpty(ICollection? pArr) => pArr is null or { Count: 0 };

    public static T? Last<T>(T[]? pArr) => pArr is { Length: > 0 } ? pArr[^1] : default;

    public static T? Last<T>(Queue<T>? p_Arr) => p_Arr is { Count: > 0 } ? p_Arr.Last() : default;

    /// <summary>{1,2,3,}: every element is followed by a comma.</summary>
    public static string ToStringEx<T>(IEnumerable<T>? p_Arr) => $"{{{string.Concat((p_Arr ?? []).Select(item => $"{item},"))}}}";

    /// <summary>For a look into an object, not for readers with a format of their own.</summary>
    public static string ToJson(object jsonObject) => JsonSerializer.Serialize(jsonObject, JsonUtil.Plain);

    public static string ToJson(IEnumerable array) => ToArrayString(array);

    public static string ToArrayString(IEnumerable array) => JsonSerializer.Serialize(array, JsonUtil.Plain);

    public static string ListToJson<T>(List<T> list) where T : notnull => ListToJson(list, list[0].GetType().Name);

    /// <summary>The readable properties of each element. Texts are escaped the way that readers of these dumps expect, with slashes.</summary>
    public static string ListToJson<T>(List<T> list, string? jsonName) where T : notnull
    {
        if (string.IsNullOrEmpty(jsonName))
            jsonName = list[0].GetType().Name;
        var properties = typeof(T).GetProperties().Where(property => property.CanRead).ToArray();
        var rows = list.Select(item => $"{{{string.Join(",", properties.Select(property => $"\"{property.Name}\":{Format(property.GetValue(item))}"))}}}");
        return $"{{\"{jsonName}\":[{string.Join(",", rows)}]}}";
    }

    private static string Format(object? value) => value switch
    {
        null => throw new ArgumentException("A property without a value can't be written."),
        string text => $"\"{Escape(text)}\"",
        DateTime => $"\"{value}\"",
        bool truth => truth ? "true" : "false",
        _ => Engine.LuaText.Of(value),
    };

    private static string Escape(string text)
    {
        var escaped = new StringBuilder();
        foreach (var letter in text)
        {
            escaped.Append(letter switch
            {
                '\b' => "//b",
                '\t' => "//t",
                '\n' => "//n",
                '\f' => "//f",
                '\r' => "//r",
                '"' => "//\"",
                '/' => "//",
                _ => letter.ToString(),
            });
        }
        return escaped.ToString();
    }
}
