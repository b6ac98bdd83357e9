/*
 * Looks up texts by number in the "lang" table, fills their placeholders and offers string helpers
 * to scripts. The table is fetched on first use and kept in lanConfig, which getValue reads. Width
 * and word checks are passed on to ChatUtil and FilterText. LangDefine maps the framework's short
 * message numbers to text ids and gets the texts through LanUtil.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using Engine;

namespace Client;

/// <summary>Texts in the player's language, and the ways to fill and measure them.</summary>
[Scripted]
public static class LanUtil
{
    /// <summary>
    /// Null until the table has been found. After that it is kept, so a table loaded later in its
    /// place is not noticed.
    /// </summary>
    private static LangConfigData? lanConfig;

    /// <summary>The text of an id; "" before the table has come, the id itself when the table lacks it.</summary>
    public static string getValue(int key)
    {
        // Asks again on each call until the table is there, so an early call does no lasting harm.
        lanConfig ??= Tables.Get("lang") as LangConfigData;
        return lanConfig == null ? "" : lanConfig.lanDic.GetValueOrDefault(key) ?? key.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// For ids that come as text. Anything that is not a whole number in the range of int throws.
    /// </summary>
    public static string getValue(string key) => getValue(int.Parse(key, CultureInfo.InvariantCulture));

    /// <summary>The first text with {1}, {2} … replaced by the others.</summary>
    public static string formateStr(string[]? arr) => Fill(arr, 1);

    /// <summary>The same, counted from {0}.</summary>
    public static string formateStrIndex0(string[]? arr) => Fill(arr, 0);

    /// <summary>
    /// Placeholders go by name: with "name" set to "Ann", "Hi {name}" becomes "Hi Ann". Without a
    /// map the text comes back unchanged.
    /// </summary>
    public static string formateStr(string str, Dictionary<string, object?>? dic)
    {
        foreach (var (name, value) in dic ?? [])
        {
            // A null value leaves its placeholder standing in the text.
            if (value != null)
                str = str.Replace($"{{{name}}}", LuaText.Of(value));
        }
        return str;
    }

    private static string Fill(string[]? parts, int first)
    {
        if (parts == null || parts.Length == 0)
            return "";
        var text = new StringBuilder(parts[0]);
        // Part i fills number i - 1 + first: parts[1] goes to {1} when first is 1, and to {0} when
        // it is 0. Each round searches the whole text, so a "{2}" inside an inserted part is
        // filled by the next one. Numbers without a part stay as they are.
        for (var i = 1; i < parts.Length; i++)
            text.Replace($"{{{i - 1 + first}}}", parts[i]);
        return text.ToString();
    }

    /// <summary>
    /// An empty sourceStr throws, as string.Replace needs something to look for.
    /// </summary>
    public static string replaceStr(string content, string sourceStr, string targetStr) => content.Replace(sourceStr, targetStr);

    public static string StringProfile(string[] arr) => string.Concat(arr);

    /// <summary>How wide a text shows: letters of Asian writings count twice.</summary>
    public static int getStrLen(string? str) => ChatUtil.getCheckLenth(str);

    /// <summary>
    /// True for an empty text too. Signs and points are no numbers, so "-5" and "1.5" fail, while
    /// characters such as "½" pass.
    /// </summary>
    public static bool isNumber(string str) => str.All(char.IsNumber);

    /// <summary>"a=1&amp;b=2" as a map, which is a table to the scripts.</summary>
    public static LuaFields decodeSdkString(string str)
    {
        var values = new LuaFields();
        foreach (var pair in str.Split('&'))
        {
            // Takes pairs with at least one "=": "a=" gives an empty value, a bare "a" is skipped.
            // Nothing is unescaped.
            if (pair.Split('=') is [var name, var value, ..])
                values[name] = value;
        }
        return values;
    }

    /// <summary>
    /// Two upper-case digits for each byte: 10 and 255 give "0AFF".
    /// </summary>
    [Unscripted]
    public static string toHexString(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>
    /// Types 0 and 1 choose a word list. Type 2 and negative ones return the text unchanged, and
    /// higher ones return null.
    /// </summary>
    public static string? GetFilterStr(string? str, int type) => FilterText.GetInstance().GetFilterStr(str, type);

    /// <summary>
    /// With isShieldSpace a single space is enough to reject the text. Null is never rejected.
    /// </summary>
    public static bool isIncludeInvalidWord(string? str, bool isShieldSpace) => FilterText.GetInstance().IsInvalid(str, isShieldSpace, FilterText.ROLE);

    /// <summary>
    /// A name has to pass both lists, that for chat and that for names.
    /// </summary>
    public static bool isIncludeInvalidName(string? str, bool isShieldSpace) =>
        isIncludeInvalidWord(str, isShieldSpace) || FilterText.GetInstance().IsInvalid(str, isShieldSpace, FilterText.ROLE_NAME);

    public static void returnLoadResByUrl(string url, string charge, bool removeNow)
    {
        // Hands the resource back under the same charge it was asked for with. If there is none,
        // nothing happens.
        if (LoadManager.getInstance().getResource(url, charge) is { } resource)
            LoadManager.getInstance().returnResource(resource, charge, removeNow);
    }

    /// <summary>Where the framework is now, from the inside out.</summary>
    [Unscripted]
    public static string printStackTrace() => string.Concat(new StackTrace(fNeedFileInfo: true).GetFrames().Select(static frame =>
        $"\r\n FileName={frame.GetFileName()} fullname={frame.GetMethod()?.DeclaringType?.FullName} function={frame.GetMethod()?.Name} FileLineNumber={frame.GetFileLineNumber()}"));
}

/// <summary>The framework's own messages by number.</summary>
public static class LangDefine
{
    /// <summary>
    /// Covers 1 to 20, where 2 and 8 to 11 share one text. Other numbers give null, while a known
    /// one gives "" as long as the table has not come.
    /// </summary>
    public static string? getValue(int v) => v switch
    {
        1 => LanUtil.getValue(105014),
        2 or 8 or 9 or 10 or 11 => LanUtil.getValue(120545),
        3 => LanUtil.getValue(10017),
        4 => LanUtil.getValue(10001),
        5 => LanUtil.getValue(10002),
        6 => LanUtil.getValue(105010),
        7 => LanUtil.getValue(10037),
        12 => LanUtil.getValue(107603),
        13 => LanUtil.getValue(107469),
        14 => LanUtil.getValue(120619),
        15 => LanUtil.getValue(10110),
        16 => LanUtil.getValue(120620),
        17 => LanUtil.getValue(10004),
        18 => LanUtil.getValue(10044),
        19 => LanUtil.getValue(10111),
        20 => LanUtil.getValue(10112),
        _ => null,
    };
}
