namespace Engine;

/// <summary>Helps authors who have misspelt a name.</summary>
public static class Spelling
{
    /// <summary>"CheckBox has no member "selected"; there is "seleted"".</summary>
    public static string NoMember(string owner, string wrong, IEnumerable<string> names)
    {
        var (meant, distance) = names.Select(name => (name, Distance(name, wrong))).DefaultIfEmpty(("", int.MaxValue)).MinBy(static known => known.Item2);
        return $"{owner} has no member \"{wrong}\"{(distance <= Math.Max(wrong.Length / 4, 1) ? $"; there is \"{meant}\"" : "")}";
    }

    /// <summary>How many letters to add, take or change, whatever their case.</summary>
    private static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0]++;
            for (var j = 1; j <= b.Length; j++)
            {
                var changed = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(changed, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
