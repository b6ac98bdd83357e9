namespace Client;

public sealed class CameraControl
{
    public static CameraControl Instance { get; } = new();

    /// <summary>The finger that turns the camera; -1 for none.</summary>
    [NotBuilt] public int getMoveFingerId() => NotBuilt.Answer(-1);
}
