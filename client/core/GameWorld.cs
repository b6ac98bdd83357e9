using Engine;

namespace Client;

[NotBuilt]
public sealed class GameWorld
{
    [NotBuilt] public void dispose() => NotBuilt.Note();
}
