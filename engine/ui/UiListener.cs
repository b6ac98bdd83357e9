using System.Numerics;

namespace Engine;

/// <summary>Hears what the pointer does to its object, which needs a click area (<see cref="BoxCollider"/>).</summary>
[Scripted]
public sealed class UiListener : Component
{
    /// <summary>Pressed (true) and let go (false). The release comes here too when the finger has left the object.</summary>
    [NotData] public Action<SceneObject, bool>? Press { get; set; }

    [NotData] public Action<SceneObject>? Click { get; set; }

    [NotData] public Action<SceneObject, Vector2>? Drag { get; set; }

    public static UiListener On(SceneObject thing) => thing.GetOrAdd<UiListener>();
}
