using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text;
using Engine;

namespace Client;

/// <summary>What Lua can't do by itself, or not as well: lists and dictionaries of the framework, texts and bytes, large numbers.</summary>
internal static class ScriptLists
{
    // ---- lists and dictionaries

    /// <param name="type_num">1 anything, 2 texts, 3 whole numbers, 4 large whole numbers.</param>
    public static object? transToListType(int type_num, object?[] arr) => type_num switch
    {
        1 => new KeptList(arr.ToList()),
        2 => new KeptList(arr.Select(LuaText.Of).ToList()),
        3 => new KeptList(arr.Select(item => new ScriptValue(item).Int).ToList()),
        4 => new KeptList(arr.Select(ToLong).ToList()),
        _ => null,
    };

    /// <param name="type_num">1 texts, 2 whatever is there, 3 whole numbers, 4 and 5 anything, gaps included.</param>
    public static object? tableToTypeList(int type_num, LuaTable table)
    {
        var items = new List<object?>();
        for (var i = 1; i <= table.Length; i++)
            items.Add(table[i]);
        return type_num switch
        {
            1 => new KeptList(items.ConvertAll(LuaText.Of)),
            2 => new KeptList(items.FindAll(static item => item != null)),
            3 => new KeptList(items.ConvertAll(static item => new ScriptValue(item).Int)),
            4 or 5 => new KeptList(items),
            _ => null,
        };
    }

    /// <summary>1 a list, 2 a dictionary, 3 something else that can be walked through, 0 none of these.</summary>
    public static int collectType(object? collect) => ScriptCalls.Unwrap(collect) switch
    {
        IList => 1,
        IDictionary => 2,
        IEnumerable => 3,
        _ => 0,
    };

    /// <param name="type">1 set, 2 get, 3 add, 4 clear, 5 has, 6 remove.</param>
    public static object? dicHandle(int type, object dic, object? key = null, object? val = null)
    {
        var entries = EntriesOf(dic);
        // Numbers of scripts are doubles, keys are whole: ids of 64 bits, most others of 32.
        if (key is double or float or int or long)
            key = entries.GetType().GenericTypeArguments is [var kind, _] && kind == typeof(long) ? ToLong(key) : (object)ToInt(key);
        switch (type)
        {
            case 1: entries[key!] = val; break;
            case 2: return entries[key!];
            case 3: entries.Add(key!, val); break;
            case 4: entries.Clear(); break;
            case 5: return entries.Contains(key!);
            case 6: entries.Remove(key!); break;
        }
        return null;
    }

    public static DicEnumerator dicGetEnumerator(object dic) => new(EntriesOf(dic).GetEnumerator());

    /// <param name="type">1 add, 2 clear, 3 has, 4 has that whole number, 5 place of, 6 insert, 7 remove, 8 remove at.</param>
    public static object? listHandle(int type, object list, int index = 0, object? value = null)
    {
        var items = ScriptCalls.ListOf(list);
        if (items.IsFixedSize && type is 1 or 2 or 6 or 7 or 8)
            throw new ArgumentException("a table is changed in Lua, and then set where it came from: what comes from the framework is a copy");
        // Numbers of scripts are doubles, also those for a list of whole ones.
        if (type is 1 or 3 or 5 or 6 or 7)
        {
            value = items switch
            {
                List<int> => ToInt(value),
                List<long> => ToLong(value),
                List<string> => LuaText.Of(value),
                _ => value,
            };
        }
        switch (type)
        {
            case 1: items.Add(value); break;
            case 2: items.Clear(); break;
            case 3: return items.Contains(value);
            case 4:
                // Whole numbers of any kind: those of a table are doubles.
                var number = ToInt(value);
                return items.Cast<object?>().Any(item => item is int or long or float or double && Convert.ToDouble(item, CultureInfo.InvariantCulture) == number);
            case 5: return items.IndexOf(value);
            case 6: items.Insert(index, value); break;
            case 7: items.Remove(value); break;
            case 8: items.RemoveAt(index); break;
        }
        return null;
    }

    private static IDictionary EntriesOf(object value) => value as IDictionary ?? throw new ArgumentException("a dictionary is wanted");

    // Nil counts as 0; a text that is no number is the script's error.
    private static int ToInt(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);

    private static long ToLong(object? value) => Convert.ToInt64(value, CultureInfo.InvariantCulture);

    // ---- texts and bytes

    /// <param name="encoding">"utf8", "unicode" (16 bits) or "base64".</param>
    public static string bytesToString(byte[] arr, string? encoding) =>
        encoding == "base64" ? Convert.ToBase64String(arr) : EncodingOf(encoding).GetString(arr);

    public static byte[] stringToBytes(string str, string? encoding) =>
        encoding == "base64" ? Convert.FromBase64String(str) : EncodingOf(encoding).GetBytes(str);

    private static Encoding EncodingOf(string? name) => name == "unicode" ? Encoding.Unicode : Encoding.UTF8;

    // ---- values

    /// <param name="_type">1 greater, 2 equal, 3 less, 4 not less, 5 not greater. Large numbers come as text.</param>
    public static bool isCompareLong(object? param01, object? param02, int _type)
    {
        var order = ToLong(param01).CompareTo(ToLong(param02));
        return _type switch
        {
            1 => order > 0,
            2 => order == 0,
            3 => order < 0,
            4 => order >= 0,
            5 => order <= 0,
            _ => false,
        };
    }

    /// <summary>A value of decoded JSON, as "string", "number" or "object".</summary>
    public static object? getMiniValue(object data, string key, string _type) => _type switch
    {
        "string" => JsonUtil.getString(data, key),
        "number" => JsonUtil.getInt(data, key),
        "object" => JsonUtil.getMiniObject(data, key),
        _ => null,
    };
}

/// <summary>Walks through a dictionary: <c>while entries:MoveNext() do print(entries.Current.Key, entries.Current.Value) end</c></summary>
[Scripted]
public sealed class DicEnumerator(IDictionaryEnumerator entries)
{
    public DicEnumerator Current => this;

    public object Key => entries.Key;

    public object? Value => entries.Value;

    public bool MoveNext() => entries.MoveNext();
}
