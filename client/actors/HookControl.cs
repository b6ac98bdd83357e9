/*
 * Offers one shared instance whose two methods ignore their arguments and only call NotBuilt.Note.
 */
using Engine;

namespace Client;

public sealed class HookControl
{
    private static readonly HookControl _instance = new();

    public static HookControl getInstance() => _instance;

    [NotBuilt] public void stop(bool tell) => NotBuilt.Note();

    [NotBuilt] public void resetControlTime(float seconds) => NotBuilt.Note();
}
