/*
 * Holds one shared instance whose two instance methods do nothing themselves but call
 * NotBuilt.Note.
 */
using Engine;

namespace Client;

public sealed class TextTweenDelay
{
    private static readonly TextTweenDelay _instance = new();

    public static TextTweenDelay getInstance() => _instance;

    [NotBuilt] public void OnFrame() => NotBuilt.Note();

    [NotBuilt] public void stopAll() => NotBuilt.Note();
}
