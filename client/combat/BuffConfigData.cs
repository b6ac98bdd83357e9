namespace Client;

/// <summary>What the table "tb_buff" says of a buff, one object for each as long as the scripts run.</summary>
public sealed class BuffConfigData : ConfigRow
{
    private static readonly ScriptMemory<int, BuffConfigData> buffDic = [];

    private BuffConfigData(int id) : base("tb_buff", id)
    {
        this.id = id;
        // Asked for in every step.
        noMove = Int("noMove");
        noAttack = Int("noAttack");
        kongju = Int("kongju");
        hunluan = Int("hunluan");
        bianxing = Int("bianxing");
        never_shield = Int("never_shield");
    }

    public static BuffConfigData getBuffConfig(int buffId)
    {
        if (!buffDic.TryGetValue(buffId, out var buff))
            buffDic[buffId] = buff = new BuffConfigData(buffId);
        return buff;
    }

    public int id { get; }

    public int noMove { get; }

    public int noAttack { get; }

    /// <summary>Fear: the bearer runs about.</summary>
    public int kongju { get; }

    /// <summary>Confusion.</summary>
    public int hunluan { get; }

    /// <summary>The bearer looks like something else.</summary>
    public int bianxing { get; }

    public int never_shield { get; }

    public int showHurt => Int("showHurt");

    public int kongjuSpeed => Int("kongjuSpeed");

    public string bianxingFile => Text("bianxingFile");

    public string bianxingModel => Text("bianxingModel");

    public string effect => Text("effect");

    public int effectShowEveryOne => Int("effectShowEveryOne");

    public int show_sort => Int("show_sort");

    public int blowFly => Int("blowFly");
}
