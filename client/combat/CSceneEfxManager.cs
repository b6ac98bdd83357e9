/*
 * Offers one shared instance whose onUpdate only leaves a note through NotBuilt.
 */
using Engine;

namespace Client;

public sealed class CSceneEfxManager
{
    public static readonly CSceneEfxManager g_instance = new();

    [NotBuilt] public void onUpdate() => NotBuilt.Note();
}
