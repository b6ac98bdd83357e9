using System.Numerics;
using Engine;

namespace Client;

/// <param name="errorId">Above 0 when the map could not be opened.</param>
/// <param name="isMirrorScene">The map was there already.</param>
public delegate void LoadScene3DCompleteDelegate(int errorId, bool isMirrorScene);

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

    [NotBuilt] public void Open3DScene(int mapId, LoadScene3DCompleteDelegate compFunc) => NotBuilt.Note();

    [NotBuilt] public void DestoryCurrScene() => NotBuilt.Note();

    /// <summary>The ground under a point or right beside it.</summary>
    [NotBuilt] public CrossPlaneData? getRoundCellByPos(Vector3 pos, int offsetH, int areaid) => NotBuilt.Answer<CrossPlaneData?>(null);

    /// <summary>The first ground on the way from one point back to the other.</summary>
    [NotBuilt] public CrossPlaneData? findClosestPos(Vector3 st, Vector3 et, int areaid) => NotBuilt.Answer<CrossPlaneData?>(null);

    [NotBuilt] public SceneObject? findGameObject(string path) => NotBuilt.Answer(Scenes.FindObject(path));

    /// <summary>0 outside; 1 and 2 are the two kinds of safe areas.</summary>
    [NotBuilt] public int isInSafeArea(Vector3 pos) => NotBuilt.Answer(0);

    [NotBuilt] public void changeMpt(string newPath) => NotBuilt.Note();

    [NotBuilt] public List<Vector3>? findPath(Vector3 st, Vector3 et) => NotBuilt.Answer<List<Vector3>?>(null);
}
