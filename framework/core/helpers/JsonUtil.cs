using System.Collections;
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>JSON as stored files and scripts hold it. Machine texts are read and written the same way on every device.</summary>
public static class JsonUtil
{
    /// <summary>Letters of any language stand as they are.</summary>
    internal static readonly JsonSerializerOptions Plain = new(JsonSerializerOptions.Default) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private static readonly JsonDocumentOptions Tolerant = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The text as an object with its members in order; null, and no error, when it is anything else.</summary>
    internal static JsonObject? ParseObject(string text)
    {
        try
        {
            var parsed = JsonNode.Parse(text.TrimStart('\ufeff'), documentOptions: Tolerant) as JsonObject;
            // Members are looked up only when first needed; a name that stands twice must show here.
            _ = parsed?.Count;
            return parsed;
        }
        catch (Exception problem) when (problem is JsonException or ArgumentException)
        {
            Log.Warning($"A text is no JSON object: {problem.Message}");
            return null;
        }
    }

    /// <summary>The members of an object in the order of the text, doubled names too, which tables report.</summary>
    internal static IEnumerable<(string Name, JsonNode? Value)> Members(string text)
    {
        using var document = JsonDocument.Parse(text, Tolerant);
        foreach (var member in document.RootElement.EnumerateObject().ToArray())
            yield return (member.Name, JsonNode.Parse(member.Value.GetRawText(), documentOptions: Tolerant));
    }

    /// <summary>The text of a member that must be there: a price that is missing must not pass for a free one.</summary>
    internal static string TextAt(this JsonNode? entry, string member) => entry!.AsObject().TryGetPropertyValue(member, out var value)
        ? TextOf(value) ?? ""
        : throw new FormatException($"An entry has no \"{member}\".");

    /// <summary>A value's text: numbers as written, but whole ones that a script has computed not as "12.0" or "1e3"; truths as True and False; null for null.</summary>
    internal static string? TextOf(JsonNode? value) => value?.GetValueKind() switch
    {
        null or JsonValueKind.Null => null,
        JsonValueKind.True => "True",
        JsonValueKind.False => "False",
        JsonValueKind.String => value.GetValue<string>(),
        JsonValueKind.Number => PlainNumber(value.ToJsonString()),
        _ => value.ToJsonString(Plain),
    };

    private static string PlainNumber(string text) =>
        text.AsSpan().IndexOfAny(".eE") >= 0 && double.Parse(text, CultureInfo.InvariantCulture) is var number && number == Math.Truncate(number)
            ? LuaText.OfNumber(number)
            : text;

    internal static JsonNode? ToNode(object? value) => value switch
    {
        null => null,
        JsonNode node => node.DeepClone(),
        byte[] bytes => LuaText.Of(bytes),
        float number when number == MathF.Truncate(number) => JsonNode.Parse(number.ToString("0.0", CultureInfo.InvariantCulture)),
        double number when number == Math.Truncate(number) && Math.Abs(number) < 1e15 => JsonNode.Parse(number.ToString("0.0", CultureInfo.InvariantCulture)),
        IDictionary map => ToObject(map),
        IEnumerable list and not string => new JsonArray([.. list.Cast<object?>().Select(ToNode)]),
        _ => JsonValue.Create(value),
    };

    private static JsonObject ToObject(IDictionary map)
    {
        var result = new JsonObject();
        foreach (DictionaryEntry entry in map)
            result[LuaText.Of(entry.Key)] = ToNode(entry.Value);
        return result;
    }

    /// <summary>Walks a dotted path ("items.0.name") through parsed values; null as soon as a step finds nothing.</summary>
    public static object? getMiniObject(object? data, string key)
    {
        foreach (var part in key.Split('.'))
        {
            if (data == null)
                return null;
            data = getMiniValue(data, part);
        }
        return data;
    }

    public static object? getMiniValue(object? data, object key) => data switch
    {
        JsonArray list => int.Parse(LuaText.Of(key), CultureInfo.InvariantCulture) is var at && at < list.Count ? list[at] : null,
        JsonObject map => map.TryGetPropertyValue(LuaText.Of(key), out var value) ? value : null,
        IList list => int.Parse(LuaText.Of(key), CultureInfo.InvariantCulture) is var at && at < list.Count ? list[at] : null,
        IDictionary map => map.Contains(LuaText.Of(key)) ? map[LuaText.Of(key)] : null,
        _ => null,
    };

    /// <summary>A member of the object that the text holds; "" when it lacks it.</summary>
    public static string? getString(object data, string key)
    {
        var parsed = JsonNode.Parse((string)data) as JsonObject ?? throw new FormatException("The text holds no JSON object.");
        if (!parsed.TryGetPropertyValue(key, out var value))
            return "";
        return value is JsonObject or JsonArray ? throw new FormatException($"\"{key}\" is no single value.") : TextOf(value);
    }

    public static int getInt(object data, string key) =>
        getString(data, key) is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

    public static long getInt64(object data, string key) =>
        getString(data, key) is { Length: > 0 } text ? long.Parse(text, CultureInfo.InvariantCulture) : 0;

    public static float getFloat(object data, string key) =>
        getString(data, key) is { Length: > 0 } text ? float.Parse(text, CultureInfo.InvariantCulture) : 0;

    public static string dictionaryToJson(Dictionary<string, object?> dic) => ToObject(dic).ToJsonString(Plain);
}
