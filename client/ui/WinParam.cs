using Engine;

namespace Client;

/// <summary>The payload of "WIN_SHOW_HIDE": which window, and what shall happen to it.</summary>
[Scripted]
public sealed class WinParam
{
    public const int ACTION_TOGGLE = 0;
    public const int ACTION_OPEN = 1;
    public const int ACTION_CLOSE = 2;

    public string winName = "";
    public int action;
    public object? data;

    public static WinParam getWinParam(string winName, int action, object? data = null) => new() { winName = winName, action = action, data = data };
}
