/*
 * Offers one shared instance, whose ClearAll only calls NotBuilt.Note.
 */
using Engine;

namespace Client;

public sealed class PushManager
{
    public static PushManager Instance { get; } = new();

    [NotBuilt] public void ClearAll() => NotBuilt.Note();
}
