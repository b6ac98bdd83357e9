/*
 * Offers one shared instance, whose reports only reach NotBuilt.Note.
 */
using Engine;

namespace Client;

public sealed class GameReported
{
    public static GameReported Instance { get; } = new();

    [NotBuilt] public void reportedData(int step) => NotBuilt.Note();
}
