namespace Client;

/// <summary>What is known of a portal to another map.</summary>
public sealed class ExitData : ThingData
{
    private const string UsualPortal = "chuansong";

    public int targetScene;
    public string? effectFile;
    public string? effectName;
    public int targetX;
    public int targetY;
    public int targetZ;

    /// <summary>How near one must come, in map units; 0 for the usual.</summary>
    public float r;

    private string? _exitName;

    public override string srcCid => string.IsNullOrEmpty(effectFile) ? UsualPortal : effectFile;

    public override string modelSrc => string.IsNullOrEmpty(effectName) ? UsualPortal : effectName;

    /// <summary>The name of the map behind it.</summary>
    public override string nickname
    {
        get => _exitName ??= MapConfigData.getConfigData(targetScene).name;
        set => _nickname = value;
    }

    public override bool isShowName
    {
        get => IsInterfaceShown;
        set => _isShowName = value;
    }

    public override bool showShadow
    {
        get => false;
        set => _showShadow = value;
    }
}
