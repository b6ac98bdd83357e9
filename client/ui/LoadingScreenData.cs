namespace Client;

/// <summary>How far a load has come, for the loading screen.</summary>
public sealed class LoadingScreenData
{
    public long maxValue;
    public long curValue;
    public string text = "";
    public int type;

    public static LoadingScreenData getData(long maxValue, long curValue, string? text, int type) =>
        new() { maxValue = maxValue, curValue = curValue, text = text ?? "", type = type };
}
