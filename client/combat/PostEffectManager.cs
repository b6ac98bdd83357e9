/*
 * Offers an init that only calls NotBuilt.Note and keeps no state.
 */
using Engine;

namespace Client;

public static class PostEffectManager
{
    [NotBuilt] public static void init() => NotBuilt.Note();
}
