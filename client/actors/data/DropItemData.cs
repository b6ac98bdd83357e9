namespace Client;

/// <summary>What is known of a thing that lies on the ground for whoever may take it.</summary>
public sealed class DropItemData : ThingData
{
    public int itemId;
    public int type;
    public bool isAutoPickUp = true;
    public int amount = 1;

    /// <summary>The server's second until which it belongs to others; 0 for none.</summary>
    public long protectTime;

    private ToolVO? _tvo;

    public ToolVO tvo => _tvo ??= new ToolVO(itemId, 0, 0);

    public bool canPickup => true;

    public override string nickname
    {
        get => tvo.colorName;
        set => _nickname = value;
    }

    public int itemType => tvo.type;

    public int itemColor => tvo.color;

    public string dropEffect => tvo.drop_effect;

    // Crossed, and the tables are written for it: the file stands where the model should.
    public override string srcCid => tvo.drop_model;

    public override string modelSrc => tvo.drop_file;
}
