using Engine;

namespace Client;

public sealed class CameraControl
{
    public static CameraControl Instance { get; } = new();

    [NotBuilt] public void init() => NotBuilt.Note();

    /// <summary>It runs.</summary>
    public bool camState => true;

    [NotBuilt] public void setCameraEnable(bool value) => NotBuilt.Note();

    /// <summary>None lets the camera stand.</summary>
    [NotBuilt] public void SetFollowTarget(SceneObject? target) => NotBuilt.Note();

    /// <summary>Takes the distances and angles that the map names.</summary>
    [NotBuilt] public void updateToDefault(bool force) => NotBuilt.Note();

    /// <summary>The finger that turns the camera; -1 for none.</summary>
    [NotBuilt] public int getMoveFingerId() => NotBuilt.Answer(-1);
}
