using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>A row of the table "effect": what an effect looks like, where it appears, how long it stays and how it flies.</summary>
public sealed class EffectConfigData : ConfigRow
{
    private static readonly ScriptMemory<string, EffectConfigData?> effectDic = [];

    private EffectConfigData(ConfigStep id) : base("effect", id)
    {
        offsetPos = Count("offsetPos") >= 3 ? Vector("offsetPos") : null;
        sub_ids = Texts("sub_ids");
        moveNode = Texts("moveNode");
        moveHideNode = Texts("moveHideNode");
        moveSHideNode = Texts("moveSHideNode");
        moveSShowNode = Texts("moveSShowNode");
        moveEHideNode = Texts("moveEHideNode");
        moveEShowNode = Texts("moveEShowNode");
    }

    /// <summary>Null for an id that the table lacks, which is remembered.</summary>
    public static EffectConfigData? getEffectConfig(string? str)
    {
        if (string.IsNullOrEmpty(str))
            return null;
        if (effectDic.TryGetValue(str, out var known))
            return known;
        ConfigStep id = str;
        if (int.TryParse(str, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) && LuaConfigUtil.hasConfig("effect", number))
            id = number;
        return effectDic[str] = LuaConfigUtil.hasConfig("effect", id) ? new EffectConfigData(id) : null;
    }

    // ---- what is shown

    /// <summary>The model, and its file in <see cref="floder"/>.</summary>
    public string path => Text("path");

    public string floder => Text("floder");

    /// <summary>How long it stays, in frames at 30 a second.</summary>
    public int time => Int("time");

    /// <summary>Copies of the model that there may be; -1 for any number.</summary>
    public int limit_num => Int("limit_num");

    /// <summary>1: the scripts place and move it.</summary>
    public int inLua => Int("inLua");

    /// <summary>Effects that come with it.</summary>
    public List<string> sub_ids { get; }

    /// <summary>1: whoever has it already gets no second one; the first begins anew.</summary>
    public int onlyType => Int("onlyType");

    /// <summary>1: beginning anew switches its model off and on.</summary>
    public int resetActive => Int("resetActive");

    // ---- how many, and when

    /// <summary>One of the constants of <see cref="EffectManager"/>: one, several around its owner, or a line to the target.</summary>
    public int type => Int("type");

    /// <summary>Seconds until it appears.</summary>
    public float delayTime => Float("delayTime");

    /// <summary>For several: how many, the seconds between them, and how far from the owner.</summary>
    public int num => Int("num");

    public float interval => Float("interval");

    public int range => Int("range");

    // ---- where; lengths in map units

    /// <summary>0 at its owner's place, 3 at his root, otherwise where its caller says.</summary>
    public int pos_type => Int("pos_type");

    /// <summary>Sideways, up, and forwards as its owner looks.</summary>
    public Vector3? offsetPos { get; }

    /// <summary>0 free in the world, 1 on its owner's root, 2 on his body.</summary>
    public int hang => Int("hang");

    /// <summary>Of a free one: 0 not turned, 1 as its owner looks, 3 along its line.</summary>
    public int direction => Int("direction");

    public int mirror_y => Int("mirror_y");

    /// <summary>The bone from which a line starts.</summary>
    public string hangPath => Text("hangPath");

    /// <summary>How long the model of a line is by itself.</summary>
    public float base_len => Float("base_len");

    // ---- flying: nodes are children of the model, by name

    /// <summary>1 to a point, 2 after the target; 3 and 4 the same without leaving their height. 0 does not fly.</summary>
    public int moveType => Int("moveType");

    /// <summary>How far above the ground it arrives, in the engine's units.</summary>
    public float moveOffsetY => Float("moveOffsetY");

    /// <summary>Seconds until it starts, those of its flight, and those that it stays afterwards.</summary>
    public float moveSTime => Float("moveSTime");

    public float moveTime => Float("moveTime");

    public float moveERemoveTime => Float("moveERemoveTime");

    /// <summary>What flies; all of the model if there is none.</summary>
    public List<string> moveNode { get; }

    public List<string> moveHideNode { get; }

    /// <summary>Hidden and shown at the start.</summary>
    public List<string> moveSHideNode { get; }

    public List<string> moveSShowNode { get; }

    /// <summary>Hidden and shown on arrival.</summary>
    public List<string> moveEHideNode { get; }

    public List<string> moveEShowNode { get; }
}
