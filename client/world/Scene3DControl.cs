using System.Numerics;
using Engine;

namespace Client;

public sealed class Scene3DControl
{
    private static readonly Scene3DControl _instance = new();

    // What the scripts tune; the map loading reads it.
    public float sceneTextLoadDlay;
    public int intervalDist;
    public int intervalMaxCount;
    public int closestOffsetH;
    public float mapKeepTime;
    public float loadMinTime;

    public static Scene3DControl getInstance() => _instance;

    /// <summary>1 while a map loads.</summary>
    public int loadState { get; private set; }

    /// <summary>The way map of the scene.</summary>
    public string scene_mpt { get; private set; } = "";

    [NotBuilt] public SceneObject? findGameObject(string path) => NotBuilt.Answer(Scenes.FindObject(path));

    [NotBuilt] public void changeMpt(string newPath) => NotBuilt.Note();

    [NotBuilt] public List<Vector3>? findPath(Vector3 st, Vector3 et) => NotBuilt.Answer<List<Vector3>?>(null);
}

[NotBuilt]
public static class NavMesh
{
    public static int findMaxCount;
}
