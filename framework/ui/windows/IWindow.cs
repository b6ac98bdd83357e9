namespace Client;

/// <summary>What the manager asks of every window, whoever built it.</summary>
public interface IWindow
{
    string winName { get; set; }

    int layer { get; }

    /// <summary>Orders windows of one layer: the higher lies above.</summary>
    int childIndex { get; set; }

    /// <param name="zIndex">How many windows lie below.</param>
    void updateWindowDepth(int depth, int zIndex);

    /// <summary>Modal: it keeps the player from what lies below.</summary>
    bool isModel { get; }

    /// <summary>Wants what lies below to be dark.</summary>
    bool showBlackMask { get; }

    /// <summary>Its mask is dark enough for all below: those show none.</summary>
    bool setHasBlackMask { get; }

    int windowDepth { get; }

    void setBlackMaskFun(bool value);

    void dispose();

    bool isFullSizeWin { get; }

    void setShowData(object? data);

    /// <summary>What has to be loaded before it opens.</summary>
    List<PreLoadData>? getPreLoadList();
}

public sealed class PreLoadData
{
    public const int Atlas = 2;

    public int type;

    /// <summary>The atlas, without folder and suffix.</summary>
    public string resName = "";

    public string winName = "";
}
