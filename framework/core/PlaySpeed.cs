namespace Client;

/// <summary>How fast effects and their sounds play, for scenes in slow motion.</summary>
public static class PlaySpeed
{
    /// <summary>0 stands still, 1 is normal.</summary>
    public static float Value
    {
        get;
        set
        {
            field = value;
            IsChanged = true;
            if (value != 0)
                Inverse = 1 / value;
        }
    } = 1;

    /// <summary>While all stands still it keeps its last value.</summary>
    public static float Inverse { get; set; } = 1;

    /// <summary>Somebody has set it: until then nobody needs to look.</summary>
    public static bool IsChanged { get; set; }
}
