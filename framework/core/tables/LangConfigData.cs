/*
 * Decodes the language file into texts by number, skipping empty lines, lines that begin with "#"
 * and lines without "=".
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>The language table: lines "id=text"; \n stands for a line break and %3D for "=".</summary>
public sealed class LangConfigData : IConfigDataBase
{
    public Dictionary<int, string> lanDic { get; private set; } = [];

    public void decodeFromStr(string str)
    {
        // A new dictionary, not a cleared one: whoever still holds the old lanDic keeps its texts.
        lanDic = [];
        foreach (var line in str.Split('\n'))
        {
            if (line.Length == 0 || line[0] == '#' || !line.Contains('='))
                continue;
            // Hides the "=" of "url=" from the split: "12=<a url=x>" splits into "12" and "<a
            // url%3Dx>", and the last step puts the "=" back.
            var parts = line.Replace("url=", "url%3D").Split('=');
            if (!int.TryParse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out var id))
            {
                Log.Error($"lang.json有错误 {line} \n{parts[0]} is no number");
                continue;
            }
            if (lanDic.ContainsKey(id))
                Log.Error($"lang.json有ID重复 {id}");
            lanDic[id] = parts[1].Replace("\\n", "\n").Replace("%3D", "=");
        }
    }
}
