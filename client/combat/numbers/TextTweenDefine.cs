/*
 * Holds the styles, the limit and the type lists of combat numbers, and a pool of the small
 * entries from which NumberSprite builds its rows. InitConfig fills it from the table, and
 * changeParam alters three of the lists later. A style is an index into several parallel lists, so
 * their entries must be added together. When the scripts end, an empty instance takes the place of
 * the shared one, and InitConfig has to run again before queued numbers can show.
 */
using Engine;

namespace Client;

/// <summary>One picture of a number's row.</summary>
public sealed class NumStruct
{
    public string? atlas;
    public string? spiteName;
    public int width;
}

/// <summary>How combat numbers look, from the table "setting". A source above 100 looks like its last two digits.</summary>
public sealed class TextTweenDefine
{
    public const int OTHER_SOURCE = 0;
    public const int MY_SOURCE = 1;
    public const int CRIT_SOURCE = 2;
    public const int PET_SOURCE = 3;
    public const int BEHEADING_SOURCE = 4;
    public const int BOSS_HURT_SOURCE = 5;
    public const int MYRECOVERY_SOURCE = 6;
    /// <summary>
    /// From 100 on the last two digits pick the style, so 101 and MY_SOURCE share entry 1. HitKind
    /// compares the full value to find the word, so 102 does not pass for CRIT_SOURCE.
    /// </summary>
    public const int DOGE_SOURCE = 100;
    public const int HUDUN_SOURCE = 101;
    public const int JUMPDOGE_SOURCE = 102;
    public const int PETRIFACTION_SOURCE = 103;
    public const int FROZEN_SOURCE = 104;
    public const int AVOIDE_HURT = 105;
    public const int PETPOMO_SOURCE = 107;

    private const string Table = "setting";

    private static TextTweenDefine _instance = new();

    private readonly Stack<NumStruct> numStructPool = [];

    // By style.
    public readonly List<string> spriteSpecialType = [];
    public readonly List<string> spritePreType = [];
    public readonly List<string> spriteAttType = [];
    public readonly List<string> spriteAddType = [];
    public readonly List<string> spriteCutType = [];
    public readonly List<int> spriteSpecialWidth = [];
    public readonly List<int> spritePreWidth = [];
    /// <summary>
    /// Serves the digits and both signs.
    /// </summary>
    public readonly List<int> spriteAttWidth = [];

    /// <summary>Heights, by the kind of the special motion.</summary>
    public readonly List<float> spriteSpecialOffset = [];

    /// <summary>The most numbers at once; 0 until the settings have been read.</summary>
    public int spriteMaxNubmer;

    /// <summary>Types whose look the scripts decide.</summary>
    public readonly List<int> getNumType = [];

    public readonly List<int> getTextSource = [];
    public readonly List<int> getTextOrInjury = [];

    static TextTweenDefine() => Scripts.Ending += static () => _instance = new TextTweenDefine();

    public static TextTweenDefine getInstance() => _instance;

    public void InitConfig()
    {
        // Once a limit has been read, a further call does nothing; reading again would append the
        // styles a second time.
        if (spriteMaxNubmer >= 1)
            return;
        ReadGroup(0, ReadStyles);
        ReadGroup(1, () => ReadNumbers("getNumType", getNumType));
        ReadGroup(2, () => ReadNumbers("getTextSource", getTextSource));
        ReadGroup(3, () => ReadNumbers("getTextOrInjury", getTextOrInjury));
    }

    private static void ReadGroup(int group, Action read)
    {
        // Each group has its own catch, so a failure is logged and the next groups are still read.
        try
        {
            read();
        }
        catch (Exception problem)
        {
            Log.Error($"TextTweenDefine.InitConfig {group} error:{problem}");
        }
    }

    private void ReadStyles()
    {
        spriteMaxNubmer = LuaConfigUtil.getConfigInt(Table, "spriteMaxNubmer", 1);
        // The length of spritePreType decides for all the lists. The table counts from 1 and the
        // lists from 0, so its entry 1 becomes style 0. A missing text is added as an empty one,
        // which keeps the indexes in step.
        for (var i = 1; i <= LuaConfigUtil.getConfigLen(Table, "spritePreType"); i++)
        {
            spriteSpecialType.Add(Text("spriteSpecialType"));
            spritePreType.Add(Text("spritePreType"));
            spriteAttType.Add(Text("spriteAttType"));
            spriteAddType.Add(Text("spriteAddType"));
            spriteCutType.Add(Text("spriteCutType"));
            spriteSpecialWidth.Add(Number("spriteSpecialWidth"));
            spritePreWidth.Add(Number("spritePreWidth"));
            spriteAttWidth.Add(Number("spriteAttWidth"));
            spriteSpecialOffset.Add(Number("spriteSpecialOffset"));

            string Text(string key) => LuaConfigUtil.getConfigString(Table, key, i) ?? "";

            int Number(string key) => LuaConfigUtil.getConfigInt(Table, key, i);
        }
    }

    private static void ReadNumbers(string key, List<int> into)
    {
        for (var i = 1; i <= LuaConfigUtil.getConfigLen(Table, key); i++)
            into.Add(LuaConfigUtil.getConfigInt(Table, key, i));
    }

    /// <summary>Adds a number to one of the three lists, or takes it out.</summary>
    public void changeParam(int type, int val, bool isAdd)
    {
        var list = type switch
        {
            1 => getNumType,
            2 => getTextSource,
            3 => getTextOrInjury,
            _ => null,
        };
        // Types other than 1 to 3 find no list and change nothing. Adding skips a value that is
        // there already; taking out removes its first occurrence.
        if (!isAdd)
            list?.Remove(val);
        else if (list?.Contains(val) == false)
            list.Add(val);
    }

    /// <summary>
    /// A used entry still has its old width, so the caller must set all three fields.
    /// </summary>
    public NumStruct getNumStruct() => numStructPool.TryPop(out var used) ? used : new NumStruct();

    /// <summary>
    /// The caller must let go of the entry, because the next getNumStruct may give it to another
    /// row.
    /// </summary>
    public void returnNumStruct(NumStruct ns)
    {
        (ns.atlas, ns.spiteName) = (null, null);
        numStructPool.Push(ns);
    }

    public void clearNumStructPool() => numStructPool.Clear();
}
