namespace Client;

/// <summary>A thing of the realm with its count, as it lies in a bag or on the ground.</summary>
public class ToolVO(int id, int counts, int bind)
{
    public readonly ItemConfigData config = ItemConfigData.getItemConfig(id);

    // For the scripts.
    public bool isNew;
    public ulong timeOut;

    public int id { get; set; } = id;

    public int counts { get; set; } = counts;

    public int bind { get; set; } = bind;

    public int index { get; set; }

    public int packType { get; set; }

    public string name => config.name;

    public int type => config.type;

    public int color => config.color;

    public string drop_file => config.drop_file;

    public string drop_model => config.drop_model;

    public string drop_effect => config.drop_effect;

    /// <summary>The name in the colour of its quality.</summary>
    public string colorName => $"[{FontConfig.PROP_COLORS_STR[Math.Clamp(color, 0, FontConfig.PROP_COLORS_STR.Length - 1)]}]{name}[-]";
}

public sealed class PropsVO(int id, int counts, int bind) : ToolVO(id, counts, bind);
