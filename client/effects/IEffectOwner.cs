using System.Numerics;
using Engine;

namespace Client;

/// <summary>Whose effect it is, or whom it flies to: all that effects know of people and things.</summary>
public interface IEffectOwner
{
    /// <summary>Null once he has gone.</summary>
    ThingData? data { get; }

    /// <summary>Where he stands, and his body, which may still be on its way.</summary>
    SceneObject? root { get; }

    SceneObject? avatar { get; }

    /// <summary>In map units.</summary>
    Vector3 currentPoint { get; }

    /// <summary>In the engine's units, where he is seen.</summary>
    Vector3 currentShowPoint { get; }

    float direction { get; }
}
