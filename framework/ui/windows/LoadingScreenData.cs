namespace Client;

/// <summary>How far a load has come, for the loading screen. There is one, refilled for each step.</summary>
public sealed class LoadingScreenData
{
    public const int LOADING_CODE = 1;
    public const int LOADING_RES = 2;
    public const int LOADING_NOR = 3;
    public const int LOADING_NO_BG = 4;
    public const int LOADING_CONFIG = 5;
    public const int LOADING_HOTFIX = 6;

    private static readonly LoadingScreenData _data = new();

    public int maxValue;
    public int curValue;

    /// <summary>"{1}" stands for the percentage.</summary>
    public string str = "";

    public int type;

    public static LoadingScreenData getData(int maxValue, int curValue, string? str, int type)
    {
        (_data.maxValue, _data.curValue, _data.str, _data.type) = (maxValue, curValue, str ?? "", type);
        return _data;
    }
}
