namespace Client;

/// <summary>What is known of the one mark that shows where the player has tapped.</summary>
public sealed class MouseClickData : ThingData
{
    public const long MOUSE_EFFECT_ID = 40000;

    public override string srcCid => "dimiantexiao";

    public override string modelSrc => "dimiantexiao";

    public override bool isShowName
    {
        get => false;
        set => _isShowName = value;
    }

    public override bool showShadow
    {
        get => false;
        set => _showShadow = value;
    }
}
