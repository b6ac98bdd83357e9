/*
 * Holds a state number and a basic box for things in the world.
 */
using System.Numerics;

namespace Client;

public static class AnConst
{
    public const int STATE_CHANGE_MAP = 11;

    /// <summary>
    /// Half of the height 1.8, so the box spans 0 to 1.8.
    /// </summary>
    public static readonly Vector3 BASE_CENTER = new(0, 0.9f, 0);
    public static readonly Vector3 BASE_SIZE = new(0.8f, 1.8f, 0.8f);
}
