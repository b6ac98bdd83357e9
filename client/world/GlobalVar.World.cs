using Engine;

namespace Client;

/// <summary>The world as all parts know it.</summary>
public static partial class GlobalVar
{
    [Unscripted] public static IGameWorld? gameWorld;

    /// <summary>Where the camera shall be; its point looked at is the middle of what the player sees.</summary>
    [Unscripted] public static HC_DATA? cameraHcData;
}
