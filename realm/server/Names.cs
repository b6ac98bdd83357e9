using System.Globalization;
using System.Text;

namespace Server;

/// <summary>Which names heroes may have, and some for players who can't decide.</summary>
public static class Names
{
    private const int Longest = 14;

    private static readonly string[] First = ["Al", "Bran", "Cor", "Dar", "Ela", "Fen", "Gal", "Hal", "Ira", "Jor", "Kel", "Lor", "Mir", "Nor", "Or", "Ral", "Sel", "Tor", "Val", "Wyn"];
    private static readonly string[] Men = ["dan", "ric", "wyn", "mar", "gard", "den", "mond", "las", "thor", "ven"];
    private static readonly string[] Women = ["ia", "wen", "lyn", "na", "riel", "sa", "dra", "lia", "mira", "thea"];

    /// <summary>Letters of any script, and what stands between them. No signs that could pass for orders to a text field.</summary>
    public static bool IsFit(string name) =>
        name.Length is > 0 and <= Longest && name.EnumerateRunes().All(static sign =>
            Rune.IsLetterOrDigit(sign) || sign.Value is ' ' or '-' or '\'' or '·'
            || Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark);

    public static string Random(int sex, Func<string, bool> isTaken)
    {
        var endings = sex == 2 ? Women : Men;
        for (var number = 1; ; number++)
        {
            var name = First[System.Random.Shared.Next(First.Length)] + endings[System.Random.Shared.Next(endings.Length)];
            // Short names run out some day.
            if (number > 50)
                name += number;
            if (!isTaken(name))
                return name;
        }
    }
}
