using Engine;

namespace Client;

/// <summary>The payload of "WIN_SHOW_HIDE": which window, and what shall happen to it.</summary>
[Scripted]
public sealed class WinParam(string type, int action, object? data)
{
    /// <summary>Closes an open window and opens a closed one.</summary>
    public const int ACTION_AUTO = 0;
    public const int ACTION_OPEN = 1;
    public const int ACTION_CLOSE = 2;

    /// <summary>The window's name.</summary>
    public string type = type;
    public int action = action;
    public object? data = data;

    public static WinParam getWinParam(string type) => new(type, ACTION_AUTO, null);

    public static WinParam getWinParam(string type, int action) => new(type, action, null);

    public static WinParam getWinParam(string type, int action, object? data) => new(type, action, data);
}
