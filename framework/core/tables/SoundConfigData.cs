/*
 * Decodes the sound file into one SoundStruct for each id. decodeFromStr walks the entries and has
 * Read convert each; an entry that Read refuses is logged and left out, while the rest still load.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>How one sound plays.</summary>
public sealed class SoundStruct
{
    public string id = "";

    /// <summary>Out of 100 times.</summary>
    public int play_rate;

    /// <summary>1 music, 2 sound, 3 chat, 4 login, 5 talk.</summary>
    public int kind;

    public string? fileName;
    public int loop;
    public int player_id;
    public int unique;
    public int px;
    public int py;
    public float delay_time;
    public int maxDistance;
    public int minDistance;
}

public sealed class SoundConfigData : IConfigDataBase
{
    public Dictionary<string, SoundStruct> configs { get; private set; } = [];

    public void decodeFromStr(string str)
    {
        // Replaces the dictionary instead of clearing it, so a holder of the old one is not
        // disturbed.
        configs = [];
        foreach (var (id, entry) in JsonUtil.Members(str))
        {
            // The later entry wins, but only if it can be read; otherwise the earlier one stays.
            if (configs.ContainsKey(id))
                Log.Error($"sound.json有ID重复 {id}");
            try
            {
                // An entry that is no object throws the same kind of exception as a bad number, so
                // the catch below handles both.
                configs[id] = Read(id, entry as JsonObject ?? throw new FormatException("it is no object"));
            }
            catch (Exception problem) when (problem is FormatException or InvalidCastException or OverflowException)
            {
                // One bad entry must not silence those behind it.
                Log.Error($"The sound \"{id}\" can't be read: {problem.Message}");
            }
        }
    }

    private static SoundStruct Read(string id, JsonObject entry)
    {
        return new SoundStruct
        {
            id = id,
            play_rate = Whole("play_rate"),
            kind = Whole("kind"),
            fileName = JsonUtil.TextOf(entry["fileName"]),
            loop = Whole("loop"),
            player_id = Whole("player_id"),
            unique = Whole("unique"),
            px = Whole("px"),
            py = Whole("py"),
            delay_time = (float)Number("delay_time"),
            maxDistance = Whole("maxDistance"),
            minDistance = Whole("minDistance"),
        };

        // A missing or null value counts as 0. Text that is no number throws a FormatException,
        // which costs this sound its entry.
        double Number(string key) => entry[key] is { } value ? double.Parse(JsonUtil.TextOf(value)!, CultureInfo.InvariantCulture) : 0;

        // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. A value beyond the range
        // of int throws an OverflowException instead of wrapping, and decodeFromStr drops the
        // entry.
        int Whole(string key) => checked((int)Math.Round(Number(key), MidpointRounding.ToEven));
    }
}
