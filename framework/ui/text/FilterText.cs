using System.Text.RegularExpressions;
using Engine;

namespace Client;

/// <summary>One list of words, grouped by first letter into patterns that are compiled once.</summary>
public sealed class FilterMsg
{
    // A word may be a pattern of its own; one that never ends must not stop the game.
    private static readonly TimeSpan LongestMatch = TimeSpan.FromMilliseconds(50);

    private readonly Dictionary<char, string> wordMap = [];
    private readonly Dictionary<char, Regex?> _compiled = [];

    public void CreateRegExpStr(List<string>? temp) => temp?.ForEach(AddWord);

    public void AddWord(string? word)
    {
        word = word?.TrimEnd('\r');
        if (string.IsNullOrEmpty(word))
            return;
        var pattern = word.Replace("(", "\\(").Replace(")", "\\)");
        wordMap[word[0]] = wordMap.TryGetValue(word[0], out var others) ? $"{others}|{pattern}" : pattern;
        _compiled.Remove(word[0]);
    }

    /// <summary>The text with each forbidden word as one asterisk.</summary>
    public string? GetFilterStr(string? str)
    {
        // Once in a text is enough to wait for them.
        var tooSlow = "";
        for (var i = 0; i < str?.Length; i++)
        {
            var letter = str[i];
            if (tooSlow.Contains(letter) || PatternOf(letter) is not { } pattern)
                continue;
            if (Try(() => pattern.Replace(str, static match => match.Length > 0 ? "*" : "")) is { } masked)
                str = masked;
            else
                tooSlow += letter;
        }
        return str;
    }

    public bool Validate(string str) => str.Distinct().Any(letter => PatternOf(letter) is { } pattern && Try(() => Found(pattern, str)) != null);

    /// <summary>A pattern such as "ab|" also finds nothing at all, and that everywhere.</summary>
    private static Match? Found(Regex pattern, string str) => pattern.Matches(str).FirstOrDefault(static match => match.Length > 0);

    /// <summary>Null when it takes too long.</summary>
    private static T? Try<T>(Func<T?> match) where T : class
    {
        try
        {
            return match();
        }
        catch (RegexMatchTimeoutException problem)
        {
            Log.Once($"A pattern of the word list takes too long: {problem.Pattern}");
            return null;
        }
    }

    private Regex? PatternOf(char letter)
    {
        // An asterisk stands for a word that is masked already.
        if (letter == '*' || !wordMap.TryGetValue(letter, out var pattern))
            return null;
        if (!_compiled.TryGetValue(letter, out var compiled))
            _compiled[letter] = compiled = Compile(pattern) ?? Compile("\\" + pattern);
        return compiled;
    }

    private static Regex? Compile(string pattern)
    {
        try
        {
            return new Regex(pattern, RegexOptions.CultureInvariant, LongestMatch);
        }
        catch (ArgumentException)
        {
            return null;
        }
    }
}

/// <summary>Masks words that chat (list 0) and names (list 1) must not hold.</summary>
public sealed class FilterText
{
    public const int ROLE = 0;
    public const int ROLE_NAME = 1;

    private static FilterText? instance;

    private readonly FilterMsg[] filters = [Build("role"), Build("roleName")];

    /// <summary>Made when first asked for, which must be after its tables have come.</summary>
    public static FilterText GetInstance() => instance ??= new FilterText();

    public string? GetFilterStr(string? str, int type) => type > 2 ? null : ListOf(type) is { } list ? list.GetFilterStr(str) : str;

    public bool IsInvalid(string? str, bool isShieldSpace, int type) =>
        str != null && ListOf(type) is { } list && ((isShieldSpace && str.Contains(' ')) || list.Validate(str));

    private FilterMsg? ListOf(int type) => type is ROLE or ROLE_NAME ? filters[type] : null;

    private static FilterMsg Build(string table)
    {
        var list = new FilterMsg();
        list.CreateRegExpStr((Tables.Get(table) as RoleConfigData)?.list);
        return list;
    }
}
