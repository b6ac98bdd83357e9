using Engine;

namespace Client;

public sealed class Scene3DControl
{
    private static readonly Scene3DControl _instance = new();

    public static Scene3DControl getInstance() => _instance;

    /// <summary>1 while a map loads.</summary>
    public int loadState { get; private set; }
}
