using Engine;

namespace Client;

/// <summary>One line of the log, for the debug panels.</summary>
public sealed record LogData(string output, string stack)
{
    public static LogData Init(string o, string s) => new(o, s);

    public void Show(bool showStack)
    {
        Gui.Label(output);
        if (showStack)
            Gui.Label(stack);
    }
}
