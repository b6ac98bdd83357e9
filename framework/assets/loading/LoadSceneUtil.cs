using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Loads a scene for the scripts out of its bundle and takes it away again; one at a time. The scripts' table names the scene and
/// holds the functions that hear of it.
/// </summary>
public sealed class LoadSceneUtil
{
    private const int Priority = 99;
    private const int KeepSeconds = 60;

    private static LoadSceneUtil? instance;

    private string? sceneName;

    // 0 in place of the open scenes, 1 beside them. Stays for the next request that does not say.
    private int loadModel = 1;
    private LuaTable? tab;
    private readonly LoadedFile _bundle = new("Scene");
    private Operation? async;
    private bool isLoadComplete;
    private Operation? ao;

    public static LoadSceneUtil getInstance() => instance ??= new LoadSceneUtil();

    public static bool isLoadSceneComplete(string sceneName) => instance is { isLoadComplete: true } && instance.sceneName == sceneName;

    public static void DestoryScene()
    {
        instance?.dispose();
        instance = null;
    }

    public void LoadScene(LuaTable tab)
    {
        var name = LuaText.Of(tab["sceneName"]);
        if (name == sceneName)
        {
            this.tab = tab;
            if (isLoadComplete)
                tab.Answer("completeFunc", "");
            return;
        }
        dispose();
        this.tab = tab;
        sceneName = name;
        if (tab.Contains("loadModel"))
            loadModel = int.TryParse(LuaText.Of(tab["loadModel"]), CultureInfo.InvariantCulture, out var mode) ? mode : 0;
        _bundle.Load(
            LoadFileType.ZEMI3D, LuaText.Of(tab["url"]), OnLoadSceneComplete, () => OnLoadSceneError(tab), Priority, KeepSeconds,
            progress: loaded => this.tab.Answer("processFunc", loaded / 2));
    }

    private void OnLoadSceneError(LuaTable request)
    {
        // So that the scripts can ask for the same scene again.
        sceneName = null;
        request.Answer("errorFunc", _bundle.Error);
    }

    private void OnLoadSceneComplete()
    {
        // The client lives in a scene itself, which would go with the others.
        if (loadModel == 0)
            ContainerUtil.getConainer("camRoot")?.Scene?.Roots.ToList().ForEach(Scenes.KeepAcrossLoads);
        async = (_bundle.Resource as BekLoadParam)?.bundle?.LoadScene(sceneName!, loadModel != 0);
        FrameTimerManager.getInstance().add("SceneLoad", FrameTimerManager.EveryStep, OnLoadSceneFrame, -1);
    }

    public void OnLoadSceneFrame(float deltaTime)
    {
        if (async is { IsDone: false })
        {
            tab.Answer("processFunc", 0.5f + (async.Progress / 2));
            return;
        }
        FrameTimerManager.getInstance().removeCallback(OnLoadSceneFrame);
        var request = tab;
        if (async is not { Error: null } || Scenes.Find(sceneName!) is not { } scene)
        {
            var problem = async == null ? "load async obj is null" : async.Error ?? "";
            dispose();
            request.Answer("errorFunc", problem);
            return;
        }
        if (request == null || LuaText.Of(request["active"]) != "0")
            Scenes.Active = scene;
        isLoadComplete = true;
        request.Answer("completeFunc", "");
    }

    /// <summary>Shows or hides all that stands in the scene.</summary>
    public void setVisible(bool b)
    {
        if (!isLoadComplete || Scenes.Find(sceneName!) is not { } scene)
            return;
        foreach (var root in scene.Roots)
            root.Active = b;
    }

    public void dispose()
    {
        isLoadComplete = false;
        if (sceneName != null && Scenes.Find(sceneName) is { } scene)
        {
            ao = Scenes.Unload(scene);
            FrameTimerManager.getInstance().add("ll", FrameTimerManager.EveryStep, onCheckSceneDispose, -1);
        }
        _bundle.Release();
        sceneName = null;
        tab = null;
        async = null;
        FrameTimerManager.getInstance().removeCallback(OnLoadSceneFrame);
    }

    public void onCheckSceneDispose(float deltaTime)
    {
        if (ao is { IsDone: false })
            return;
        FrameTimerManager.getInstance().removeCallback(onCheckSceneDispose);
        if (ao != null)
            MsgUtil.callFuncLua("DISPOSE_SCENE_DONE", null);
        ao = null;
    }
}
