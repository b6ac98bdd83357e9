/*
 * Describes how things are attached to a character, with position, turn and scale for each career.
 * PlayerHangerConfig.getHangerItem finds a row by its key, builds a PlayerHangerItem that reads
 * all its columns at once, and keeps it until the scripts end. After that the item answers from
 * its own lists without touching the script table.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>How a thing hangs on a character, from the table "playerHanger".</summary>
public sealed class PlayerHangerItem : ConfigRow
{
    private const int Careers = 3;

    public readonly string? floder;
    public readonly string? fileName;
    public readonly string? modelName;
    public readonly string? hang;
    public readonly string? hideShader;
    public readonly float nameOffset;
    public readonly Vector3 offsetPos;
    public readonly int actAdd;
    public readonly int act_gu;

    // The first entry is for all, the others for careers 1 to 3.
    public readonly List<Vector3> posList = [];
    public readonly List<Quaternion> rotList = [];
    public readonly List<Vector3> scaList = [];
    public readonly List<string> effects;

    internal PlayerHangerItem(ConfigStep row) : base("playerHanger", row)
    {
        (floder, fileName, modelName) = (TextOrNull("floder"), TextOrNull("fileName"), TextOrNull("modelName"));
        (hang, hideShader) = (TextOrNull("hang"), TextOrNull("hide_shader"));
        (actAdd, act_gu) = (Int("act_add"), Int("act_gu"));
        nameOffset = Float("nameOffset");
        offsetPos = Vector("offset_pos", Vector3.Zero);
        // The common entries must come first: they take index 0, and the loop below uses them as
        // the fallback for a career without a column of its own.
        posList.Add(Vector("wing_pos", Vector3.Zero));
        scaList.Add(Vector("wing_sca", Vector3.One));
        rotList.Add(Turn("wing_rot"));
        // Adds one entry to each list per round, so index and career agree and each list ends with
        // four entries.
        for (var career = 1; career <= Careers; career++)
        {
            posList.Add(Vector($"wing_pos{career}", posList[0]));
            scaList.Add(Vector($"wing_sca{career}", scaList[0]));
            rotList.Add(Turn($"wing_rot{career}", rotList[0]));
        }
        effects = Texts("effects");
    }

    /// <summary>
    /// Career 2 gives entry 2; career 5 is beyond the four entries and gives the common entry 0. A
    /// negative career throws.
    /// </summary>
    public Vector3 getCareerPos(int career) => posList[career < posList.Count ? career : 0];

    public Quaternion getCareerRot(int career) => rotList[career < rotList.Count ? career : 0];

    public Vector3 getCareerSca(int career) => scaList[career < scaList.Count ? career : 0];
}

/// <summary>The rows of "playerHanger" that somebody has asked for. A missing one is remembered as missing.</summary>
public sealed class PlayerHangerConfig
{
    private readonly ScriptMemory<string, PlayerHangerItem?> dic = [];

    public static PlayerHangerConfig instance { get; } = new();

    public PlayerHangerItem? getHangerItem(string? str)
    {
        if (str == null)
        {
            Log.Error($"getHangerItem is null: \n{Environment.StackTrace}\nlua:{Scripts.Place}");
            return null;
        }
        // True with a null value means that the row was looked for before and is missing, so the
        // table is not asked again.
        if (dic.TryGetValue(str, out var known))
            return known;
        // Lua tells the key 12 from the key "12", so a text that reads as a whole number is looked
        // up as a number, anything else as text.
        var row = int.TryParse(str, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? (ConfigStep)number : str;
        return dic[str] = LuaConfigUtil.hasConfig("playerHanger", row) ? new PlayerHangerItem(row) : null;
    }
}
