/*
 * Holds one shared instance; its methods only hand over to NotBuilt, and isWindowShowing returns
 * what NotBuilt.Answer makes of false, whatever the name.
 */
using Engine;

namespace Client;

public sealed class WindowMananger
{
    private static readonly WindowMananger _instance = new();

    public static WindowMananger getInstance() => _instance;

    [NotBuilt] public void init() => NotBuilt.Note();

    [NotBuilt] public void updateScreen() => NotBuilt.Note();

    [NotBuilt] public bool isWindowShowing(string name) => NotBuilt.Answer(false);

    [NotBuilt] public void hideWindow(string name) => NotBuilt.Note();

    [NotBuilt] public void removeAllWindow() => NotBuilt.Note();
}
