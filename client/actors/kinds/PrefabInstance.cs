using Engine;

namespace Client;

/// <summary>Scene files put it on objects that were made from a template, and name that template here.</summary>
public sealed class PrefabInstance : Component
{
    public SceneObject? prefab { get; set; }
}
