/*
 * Gives callers sortThing and dispose, and has no fields of its own.
 */
using Engine;

namespace Client;

public sealed class ThingSortData
{
    [NotBuilt] public void sortThing() => NotBuilt.Note();

    [NotBuilt] public void dispose() => NotBuilt.Note();
}
