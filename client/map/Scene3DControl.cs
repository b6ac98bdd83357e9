using System.Numerics;
using Engine;

namespace Client;

/// <param name="errorId">Above 0 when the map could not be opened.</param>
/// <param name="isMirrorScene">The map was there already.</param>
public delegate void LoadScene3DCompleteDelegate(int errorId, bool isMirrorScene);

/// <summary>
/// Owns the map on which the player stands. Its files come one after the other: the ways, the bundle, the scene in it; the textures
/// follow when the map is open. What others ask about the ground stands in Scene3DControl.Ground.cs.
/// </summary>
public sealed partial class Scene3DControl
{
    private const string SCENE_MGR = "SCENE_MGR";
    private const int CannotOpen = 111500;

    private const int NotLoading = 0;
    private const int Loading = 1;
    private const int Loaded = 2;

    private const int WaysPriority = 99;
    private const int BundlePriority = 199;
    private const float WaysKeepSeconds = 180;

    private static readonly Scene3DControl _instance = new();

    private readonly LoadedFile _bundle = new(SCENE_MGR);
    private readonly LateTextures _textures = new(SCENE_MGR);
    private LoadedFile _ways = new(SCENE_MGR);

    // Ways that replace the others as soon as they are here.
    private LoadedFile _newWays = new(SCENE_MGR);

    private LoadScene3DCompleteDelegate? compFunc;
    private int currSceneId;
    private string? currSceneName;
    private Operation? _scene;
    private IReadOnlyList<SceneObject> rootList = [];
    private int lastWaitProgress;
    private int _lanNum;
    private double starLoadTime;

    /// <summary>Seconds for which the bundles stay after the player has left.</summary>
    public float mapKeepTime = 60;

    /// <summary>Seconds that opening a map takes at least.</summary>
    public float loadMinTime = 0.3f;

    /// <summary>Seconds between two pieces of work on late textures.</summary>
    public float sceneTextLoadDlay = 0.1f;

    public static Scene3DControl getInstance() => _instance;

    /// <summary>0 without a map and while its ways load, 1 while its scene loads, 2 with a map. At 1, the connection keeps the server's messages back.</summary>
    public int loadState { get; private set; }

    /// <summary>Of the map that was opened last.</summary>
    public MapConfigData? MapConfig { get; set; }

    /// <summary>Which ways are loaded: the map's id and their file.</summary>
    public string? scene_mpt { get; private set; }

    // ---- opening

    /// <param name="compFunc">Called once; not at all when another map is asked for before, or when the ways don't load ("LOAD_MPT_ERROR").</param>
    public void Open3DScene(int mapId, LoadScene3DCompleteDelegate compFunc)
    {
        Session.IsMapLoading = true;
        var map = MapConfigData.getConfigData(mapId);
        if (map.scene.Length == 0)
        {
            // A map that is still on its way is no longer wanted; one that is open stays.
            if (loadState != Loaded)
                Unload();
            this.compFunc = compFunc;
            Complete(CannotOpen, false);
        }
        else if (mapId == currSceneId || map.scene == currSceneName)
        {
            Mirror(mapId, compFunc);
        }
        else
        {
            ChooseText(null);
            showLoadingWindow(1);
            Unload();
            currSceneId = mapId;
            currSceneName = map.scene;
            this.compFunc = compFunc;
            MapConfig = map;
            starLoadTime = Clock.Real;
            LoadWays(map.res_mpt);
        }
    }

    /// <summary>The same scene under the same or another id: it stays, or goes on loading for the new caller.</summary>
    private void Mirror(int mapId, LoadScene3DCompleteDelegate compFunc)
    {
        var last = currSceneId;
        MsgUtil.callFunc("SCENE_MIRROR_MAP", last);
        // Who hears of it may have asked for another map.
        if (currSceneId != last)
            return;
        currSceneId = mapId;
        this.compFunc = compFunc;
        if (loadState == Loaded)
            Complete(0, true);
    }

    private void LoadWays(string path)
    {
        ChooseText(path);
        LogStep("load Mpt", path);
        // Whoever tries again has a right to a real try.
        LoadManager.getInstance().clearError(path);
        _ways.Load(LoadFileType.MPT, path, OnWaysLoaded, () => OnWaysFailed(path), WaysPriority, WaysKeepSeconds);
    }

    private void OnWaysFailed(string path)
    {
        LogManager.getInstance().showLog($"on Load Mpt Error:{path}");
        var mapId = currSceneId;
        DestoryCurrScene();
        MsgUtil.callFunc("LOAD_MPT_ERROR", mapId);
    }

    private void OnWaysLoaded()
    {
        LogStep("load Mpt ok", _ways.Url);
        NameWays();
        showLoadingWindow(5);
        loadState = Loading;
        var path = UrlManager.fixFileSuffix(MapConfig!.res_ab);
        ChooseText(path);
        LogStep("loadSceneRes", path);
        LoadManager.getInstance().clearError(path);
        _bundle.Load(
            LoadFileType.ZEMI3D, path, OnBundleLoaded, () => Fail(_bundle.ErrorAt), BundlePriority, mapKeepTime,
            static progress => getInstance().showLoadingWindow((int)(progress * 43) + 5));
    }

    private void OnBundleLoaded()
    {
        LogStep("loadSceneRes ok", _bundle.Url);
        showLoadingWindow(48);
        _scene = (_bundle.Resource as BekLoadParam)?.bundle?.LoadScene(currSceneName!, additive: true);
        FrameTimerManager.getInstance().add("MapLoad", FrameTimerManager.EveryStep, OnLoadSceneProgressFrame, -1);
    }

    private void OnLoadSceneProgressFrame(float deltaTime)
    {
        var elapsed = (float)(Clock.Real - starLoadTime);
        if (_scene is { IsDone: false })
        {
            showLoadingWindow((_scene.Progress * 40) + 48);
        }
        else if (_scene is not { Error: null } || Scenes.Find(currSceneName!) is not { } scene)
        {
            Fail($",url: {_bundle.Url}, {_scene?.Error ?? $"there is no scene {currSceneName} in it"}");
        }
        else if (elapsed < loadMinTime)
        {
            showLoadingWindow((elapsed / loadMinTime * 10) + 88);
        }
        else
        {
            FrameTimerManager.getInstance().removeCallback(OnLoadSceneProgressFrame);
            Activate(scene);
        }
    }

    private void Activate(Scene scene)
    {
        _scene = null;
        try
        {
            Scenes.Active = scene;
            rootList = scene.Roots;
            if (Root("model")?.Get<SceneModels>() is { } models)
                _textures.Load(models, UrlManager.fixFileSuffix($"{MapConfig!.res_ab}_tex"), mapKeepTime, sceneTextLoadDlay);
        }
        catch (Exception problem)
        {
            // The map opens all the same, with the models as they are.
            Log.Error($"scene onAsyncDone currSceneName{currSceneName} , currSceneId:{currSceneId} error:{problem}");
        }
        loadState = Loaded;
        Complete(0, false);
    }

    /// <summary>Forgets the map, so that the next try begins from the start.</summary>
    private void Fail(string reason)
    {
        Log.Error($"Load 3d Scene error {reason}");
        var waiting = compFunc;
        Unload();
        compFunc = waiting;
        Complete(CannotOpen, false);
    }

    private void Complete(int errorId, bool isMirrorScene)
    {
        showLoadingWindow(98);
        lastWaitProgress = 0;
        // It may open the next map.
        var waiting = compFunc;
        compFunc = null;
        waiting?.Invoke(errorId, isMirrorScene);
    }

    private void LogStep(string step, string? url) => Log.Info($"{DateTime.Now} {step} , scene:{currSceneId} :url{url}");

    // ---- the loading screen

    private void ChooseText(string? file)
    {
        const int FromServer = 2;
        _lanNum = GlobalPath.IsApple ? 105035 : file != null && UrlManager.isNewestFileInInlay(file) == FromServer ? 105031 : 105033;
    }

    /// <summary>Of 100. The bar never goes back, not even when another map is asked for meanwhile.</summary>
    public void showLoadingWindow(float progress)
    {
        if (progress < lastWaitProgress)
            return;
        lastWaitProgress = Math.Min((int)progress, 100);
        var data = LoadingScreenData.getData(100, lastWaitProgress, LanUtil.getValue(_lanNum), LoadingScreenData.LOADING_NOR);
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LoadingScreenWindow, WinParam.ACTION_OPEN, data));
    }

    // ---- other ways over the same map

    /// <summary>Exchanges the ways of the open map, when a gate opens for example. The old ones serve until the new ones are here.</summary>
    public void changeMpt(string newPath)
    {
        if (currSceneId == 0 || newPath == (_newWays.Url ?? _ways.Url))
            return;
        if (_ways.IsLoading)
        {
            // The map goes on with the new ones.
            LoadWays(newPath);
            return;
        }
        LogStep("change Mpt", newPath);
        LoadManager.getInstance().clearError(newPath);
        _newWays.Load(LoadFileType.MPT, newPath, OnChangeLoaded, () => OnChangeFailed(newPath), WaysPriority, WaysKeepSeconds);
    }

    private void OnChangeLoaded()
    {
        (_ways, _newWays) = (_newWays, _ways);
        _newWays.Release();
        LogStep("Change Mpt ok", _ways.Url);
        NameWays();
        MsgUtil.callFunc("CHANGE_MPT_COMPLETE", currSceneId);
    }

    private void OnChangeFailed(string path)
    {
        LogManager.getInstance().showLog($"on Change Mpt Error:{path}");
        MsgUtil.callFunc("CHANGE_MPT_ERROR", currSceneId);
    }

    private void NameWays()
    {
        const string Folder = "maps/";
        var url = _ways.Url!;
        var folder = url.IndexOf(Folder, StringComparison.Ordinal);
        scene_mpt = $"{currSceneId} , {(folder < 0 ? url : url[(folder + Folder.Length)..])}";
    }

    // ---- leaving

    public void DestoryCurrScene()
    {
        Unload();
        lastWaitProgress = 0;
    }

    private void Unload()
    {
        LogManager.getInstance().showLog($"DestoryCurrScene:{currSceneName}");
        FrameTimerManager.getInstance().removeCallback(OnLoadSceneProgressFrame);
        MeshView.Hide();
        Utils.DestoryAllLightmapData();
        // Also ends one that is still coming in.
        Utils.DestoryScene(currSceneName);
        _textures.Release();
        _bundle.Release();
        _newWays.Release();
        _ways.Release();
        currSceneId = 0;
        currSceneName = null;
        compFunc = null;
        _scene = null;
        loadState = NotLoading;
        rootList = [];
    }

    // ---- what stands in the scene

    /// <summary>An object by its path from a root, with or without a slash before it.</summary>
    public SceneObject? findGameObject(string goPath)
    {
        var path = goPath.StartsWith('/') ? goPath[1..] : goPath;
        var slash = path.IndexOf('/');
        return slash < 0 ? Root(path) : Root(path[..slash])?.Find(path[(slash + 1)..]);
    }

    private SceneObject? Root(string name) => rootList.FirstOrDefault(root => root.Name == name);

    /// <summary>Draws the cells of the ways over the scene.</summary>
    public void showSceneMesh(bool val)
    {
        if (!val)
            MeshView.Hide();
        else if (WaysFile is { } ways)
            MeshView.Show(ways);
    }

    /// <summary>Switches the boxes that block ways; meshes stay.</summary>
    public void showZhudangBox(bool val)
    {
        foreach (var thing in Root("collider")?.Descendants() ?? [])
        {
            if (thing.Get<Collider>() is { } box and not MeshCollider)
                box.Enabled = val;
        }
    }
}
