using System.Text.RegularExpressions;

namespace Client;

/// <summary>How a player looks who wears nothing of his own.</summary>
public static partial class AnUtil
{
    public static string getDefaultCId(int career, int gender) => $"u{gender}";

    public static string getDefaultModelId(int career, int gender) => $"s_10{gender}100";

    public static int getDefaultWeaponId(int career, int gender) => (career * 1_000_000) + 100_011_000;

    /// <summary>"_a" of "sword_a"; empty when there is none.</summary>
    public static string SuffixOfRes(string name) => Suffix().Match(name).Value;

    [GeneratedRegex("_[a-z]$")]
    private static partial Regex Suffix();
}
