using Engine;

namespace Client;

/// <summary>What the player sees of the world, for all who lie below the camera.</summary>
public static class WorldView
{
    /// <summary>Null until there is a world to see. It is remembered here, since a camera that is switched off can't be found.</summary>
    public static Camera? Camera { get; set; }

    /// <summary>Where the camera shall be; its point looked at is the middle of what the player sees.</summary>
    public static HC_DATA? Aim { get; set; }

    /// <summary>Takes the taps that no widget covers.</summary>
    public static BoxCollider? TapArea { get; set; }

    /// <summary>The scripts' screen of the world is there: names and bars may show.</summary>
    public static bool HasInterface { get; set; }

    /// <summary>A window covers everything, and effects would be wasted.</summary>
    public static bool IsCovered { get; set; }

    /// <summary>The camera has turned: what faces it follows.</summary>
    public static Action Turned { get; set; } = static () => { };
}
