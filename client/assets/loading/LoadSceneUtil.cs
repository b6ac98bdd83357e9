/*
 * Takes a scene from a Lua request to an open scene and away again. LoadScene drops the scene
 * before it and asks LoadManager for the bundle; OnLoadSceneComplete then starts the scene
 * operation, which OnLoadSceneFrame polls on a timer until it succeeds or fails. dispose unloads
 * the scene and empties the fields, while a second timer waits for the unloading to end and tells
 * Lua. The fields describe the current request, so a new name has to pass through dispose first.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Loads a scene for the scripts out of its bundle and takes it away again; one at a time. The scripts' table names the scene and
/// holds the functions that hear of it.
/// </summary>
public sealed class LoadSceneUtil
{
    private const string Owner = "Scene";
    private const int Priority = 99;
    private const int KeepSeconds = 60;
    private const int MostErrors = 3;
    private const float CheckSeconds = 0.01f;

    private static LoadSceneUtil? instance;

    private string? sceneName;

    // 0 in place of the open scenes, 1 beside them. Stays for the next request that does not say.
    private int loadModel;
    private LuaTable? tab;
    private string? urlScene;
    private LoadParam? curParamScene;
    private Operation? async;
    private bool isLoadComplete;
    private Operation? ao;

    public static LoadSceneUtil getInstance() => instance ??= new LoadSceneUtil();

    /// <summary>
    /// Looks only at an instance that exists, so that asking does not create one.
    /// </summary>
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
            // The newer table takes over: the scene phase calls its functions, while progress and
            // errors of the bundle go to the table that was handed to LoadManager.
            this.tab = tab;
            if (isLoadComplete)
                callFunc(tab, "completeFunc", "");
            return;
        }
        // Must come before the assignment, because it unloads by the old name and url and then
        // sets these fields to null.
        dispose();
        (this.tab, sceneName, urlScene) = (tab, name, LuaText.Of(tab["url"]));
        if (tab.Contains("loadModel"))
            loadModel = int.TryParse(LuaText.Of(tab["loadModel"]), CultureInfo.InvariantCulture, out var mode) ? mode : 0;
        LoadManager.getInstance().Load(
            LoadFileType.ZEMI3D, urlScene, OnLoadSceneComplete, tab, Priority, OnLoadSceneError,
            tab.Contains("processFunc") ? OnProcessLoad : null, KeepSeconds, false, 0, MostErrors);
    }

    /// <summary>
    /// The bundle fills the first half of the progress and the scene the second: 0.8 of the bundle
    /// gives 0.4, and later 0.6 of the scene gives 0.5 + 0.3 = 0.8.
    /// </summary>
    public void OnProcessLoad(LoadRequest request, float processValue, object? paramObj) =>
        callFunc(paramObj as LuaTable, "processFunc", processValue / 2);

    /// <summary>
    /// The url is compared so that an error of an earlier request leaves the names of the current
    /// one alone; the failed request's own table hears of it either way.
    /// </summary>
    public void OnLoadSceneError(LoadRequest request, object? paramObj)
    {
        // So that the scripts can ask for the same scene again.
        if (urlScene == request.url)
            (sceneName, urlScene) = (null, null);
        callFunc(paramObj as LuaTable, "errorFunc", request.error);
    }

    public void OnLoadSceneComplete(LoadRequest request, object? paramObj)
    {
        curParamScene = LoadManager.getInstance().getResource(request, Owner);
        // A resource without a bundle leaves async null, which the first OnLoadSceneFrame turns
        // into a call of errorFunc.
        async = (curParamScene as BekLoadParam)?.bundle?.LoadScene(sceneName!, loadModel != 0);
        FrameTimerManager.getInstance().add("SceneLoad", CheckSeconds, OnLoadSceneFrame, -1);
    }

    public void OnLoadSceneFrame(float deltaTime)
    {
        if (async is { IsDone: false })
        {
            callFunc(tab, "processFunc", 0.5f + (async.Progress / 2));
            return;
        }
        FrameTimerManager.getInstance().removeCallback(OnLoadSceneFrame);
        // Kept aside, since dispose sets tab to null before errorFunc is called.
        var request = tab;
        if (async is not { Error: null } || Scenes.Find(sceneName!) is not { } scene)
        {
            // Read before dispose drops async. It is empty when the operation ended without an
            // error but no scene of that name is found.
            var problem = async == null ? "load async obj is null" : async.Error ?? "";
            dispose();
            callFunc(request, "errorFunc", problem);
            return;
        }
        if (request == null || LuaText.Of(request["active"]) != "0")
            Scenes.Active = scene;
        // Set before completeFunc runs, so that a script can already use setVisible or
        // isLoadSceneComplete from within it.
        isLoadComplete = true;
        callFunc(request, "completeFunc", "");
    }

    private static void callFunc(LuaTable? tab, string funcName, object val)
    {
        // A released table or a missing function is passed over in silence, so the scripts may
        // leave out those they don't need. With a classTab the function is called like a method,
        // with that table as its first argument.
        if (tab is not { IsReleased: false } || tab[funcName] is not LuaFunction function)
            return;
        if (tab["classTab"] is LuaTable owner)
            function.Call(owner, tab, val);
        else
            function.Call(tab, val);
        function.Release();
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
            FrameTimerManager.getInstance().add("ll", CheckSeconds, onCheckSceneDispose, -1);
        }
        // A bundle may still be on its way; its callback is withdrawn so that it does not open a
        // scene that nobody wants any more.
        if (urlScene != null)
            LoadManager.getInstance().removeLoad(urlScene, OnLoadSceneComplete);
        LoadManager.getInstance().returnResource(curParamScene, Owner, false);
        (sceneName, urlScene, tab, curParamScene, async) = (null, null, null, null, null);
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
