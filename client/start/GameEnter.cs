/*
 * Carries the start through a chain of callbacks and keeps the flags that tell how far it has
 * come. Created sets up the cameras, Started registers the listeners and loads the font, and
 * either font callback leads on to the version check and the update. From onUpdateEnd the scripts
 * and the first tables load side by side, and GoOnAfterBoth waits for both before the start window
 * opens. If a stage fails while downloaded files are in use, EndBadly and StartFromPackage drop
 * those files and run both stages again. Without such files AskAgain repeats the failed load.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Brings the client from its first object to the scripts' start window: font, version check, update, managers, scripts and
/// configuration. It stays for the fixed step (GameEnter.Step.cs).
/// </summary>
public sealed partial class GameEnter : Component
{
    private const string Owner = "main";
    private const string FirstWindow = "Lua_StartWindow";
    private const float RetrySeconds = 3;

    private static GameEnter? _instance;

    /// <summary>
    /// Set when the managers are started and left set by StartFromPackage, which repeats the two
    /// loading stages but not the set-up of the managers.
    /// </summary>
    private bool bInitGameComplete;
    /// <summary>
    /// True when the script stage has ended, also when EndBadly ends it after a failure.
    /// </summary>
    private bool isLuaInitComplete;
    private bool isConfigFirstLoadedComplete;
    /// <summary>
    /// Makes GoOnAfterBoth restart from the package instead of opening the start window;
    /// StartFromPackage clears it.
    /// </summary>
    private bool _isVersionBad;

    internal static bool IsQuitting { get; set; }

    /// <summary>
    /// Null before Created and again after Destroyed, so callers have to test it.
    /// </summary>
    public static GameEnter? Instance => _instance;

    /// <summary>The files are up to date: the atlases of windows can be loaded.</summary>
    public static bool bEnterUpdateEnd => UrlManager.IsUpdated;

    /// <summary>
    /// The instance is published first, so code called from the lines below can already reach it.
    /// </summary>
    protected override void Created()
    {
        _instance = this;
        Clock.TargetFrameRate = GlobalPath.frameLimit;
        resetCam();
        ServerConfig.resetServer();
        PushManager.Instance.ClearAll();
    }

    protected override void Started()
    {
        Log.Info($"{DateTime.Now} game enter Start:");
        if (!GlobalPath.external_test)
        {
            SDKPlatform.Init();
            if (!SDKInfo.isInitPhoneInfo)
                SDKInfo.SetPhoneInfo(SDKInterface.getPhoneInfo());
        }
        GameReported.Instance.reportedData(2);
        Object.Add<OutLog>();
        Proto.ProtobufNet.OnError = static problem => OutLog.Log([problem]);
        OutLog.IsShown = !GlobalPath.isRelease;
        WorldView.HasInterface = true;
        MsgUtil.addEventListener("UI_SHOW_STATE", onUIStateChange);
        // Registered before LoadFont, because the font callbacks lead to the loads whose ends
        // these listeners wait for.
        ListenForStages();
        MsgUtil.addEventListener("RESOLUTION_HANDLE", onResolutionHandle);
        MsgUtil.addEventListener("SHOW_LOG_CHANGE", onShowLogChange);
        MsgUtil.addEventListener("SHOW_FPS", onShowFps);
        WindowMananger.getInstance().init();
        DB.IsActive = UtilObject.ToBool(GameData.getInstance().GetLocalValue(GameData.key_debug_log_local));
        DB.IsActiveHttp = UtilObject.ToBool(GameData.getInstance().GetLocalValue(GameData.key_debug_log_https));
        Shader.SetGlobal("_showShadow", 0f);
        LoadFont();
        ShowLoading(LoadingScreenData.getData(100, 5, LangDefine.getValue(13), 2));
        ShowWindow("OperateAlertWindow", WinParam.ACTION_OPEN);
    }

    /// <summary>
    /// Needs the containers "UI Root", "camRoot2" and "Camera" and the object "Main Camera" to
    /// exist already; a missing one ends the start with a null reference.
    /// </summary>
    public void resetCam()
    {
        foreach (var name in new[] { "pool", "sceEffect", "postEffect" })
            ContainerUtil.addConainer(new SceneObject(name));
        ContainerUtil.getConainer("UI Root")!.Position = new Vector3(-1000, 0, 0);
        var holder = ContainerUtil.getConainer("camRoot2")!;
        holder.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        var main = Scenes.FindObject("Main Camera")!;
        // With keepWorld false the camera follows its holder's placement, which was reset just
        // above; zeroing the local position then puts it exactly on the holder.
        main.SetParent(holder, keepWorld: false);
        main.LocalPosition = Vector3.Zero;
        main.Get<Camera>()!.Far = 60;
        var ui = ContainerUtil.getConainer("Camera")!;
        ui.LocalPosition = new Vector3(0, 0, -5000);
        var camera = ui.Get<Camera>()!;
        (camera.Near, camera.Far, camera.Depth, camera.HighRange, camera.Smoothing) = (-60, 60, 1, false, false);
        BuildSceneUtil.addPoolUi();
    }

    // ---- the font, without which no text shows

    private static int Language => UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_language));

    /// <summary>
    /// Both callbacks set a default font and call enterUpdate, so the start goes on whether the
    /// font arrives or not.
    /// </summary>
    private void LoadFont()
    {
        var name = Language switch
        {
            2 => "godom_font",
            4 => "utm cafeta_1",
            1 or 3 or 5 or 6 or 7 => "heiti_font",
            _ => "",
        };
        var url = UrlManager.GetRealResourcesRootPath(UrlManager.fixFileSuffix("/uiatlas/" + name), false).rsUrl;
        Log.Info((UrlManager.serverRes ? "s1: " : "fontUrl: ") + url);
        LoadManager.getInstance().LoadFont(url, onFontLoaded, null, onFontError, null, 400, 0);
    }

    public void onFontLoaded(LoadRequest request, object? obj)
    {
        // A missing resource or one of another type gives null here, and the built-in font takes
        // its place.
        var font = (LoadManager.getInstance().getResource(request, Owner) as FontLoadParam)?.font;
        if (font == null)
            Log.Error($"There is no font in {request.url}; the built-in one serves.");
        MyUISettings.defaultFont = font ?? UiFont.BuiltIn;
        enterUpdate(null);
    }

    private void onFontError(LoadRequest request, object? obj)
    {
        // Better plain letters than a start that never goes on.
        Log.Error($"The font can't be loaded: {request.error}");
        MyUISettings.defaultFont = UiFont.BuiltIn;
        enterUpdate(null);
    }

    // ---- version check and update

    public void enterUpdate(object? o)
    {
        // Only these package types go through the version check; for the others the update counts
        // as finished at once.
        if (GlobalPath.package_type is 7 or 4 or 5 or 6 or 1)
            CheckHotfix();
        else
            onUpdateEnd(null);
    }

    /// <summary>A new build of the program makes what the old one has downloaded worthless.</summary>
    public void CheckHotfix()
    {
        Log.Info("GameEnter.CheckHotfix");
        if (Language == (int)GlobalPath.LANGUAGE.YN)
            SDKLua.AddMethob("logStartCheckGameVersionClient", "{\"state\":\"check\"}");
        var data = GameData.getInstance();
        if (data.GetSourceValue(GameData.key_bundleVersionCode) is not { } source)
        {
            // Without the package's word for it nothing of the user's is touched.
            Log.Error("The package has no build information; the version check is left out.");
            CopyFinish(null);
            return;
        }
        Utils.DeleteHalfFiles(GlobalPath.PATH_PERSISIONTENTDATA);
        var local = data.GetLocalValue(GameData.key_bundleVersionCode);
        Log.Info($"local bundleVersionCode : {local}, streaming bundleVersionCode : {source}");
        // Any difference counts, an older build in the package as well as a newer one, since the
        // texts are only compared for equality.
        if (local != source)
        {
            // The old build information stays until all else is gone: if this breaks off, the next start sees it and goes on.
            foreach (var entry in new DirectoryInfo(GlobalPath.PATH_PERSISIONTENTDATA).EnumerateFileSystemInfos())
            {
                if (entry.Name != Path.GetFileName(GlobalPath.PATH_GAME_DATA_ROOT))
                    Utils.TryDelete(entry);
            }
            Log.Info($"Delete {GlobalPath.PATH_PERSISIONTENTDATA}");
            data.ReplaceSourceToLocal();
        }
        // Read after the possible replacement above, so a build that has just been taken over is
        // compared by its new values. This second check catches a changed big version under an
        // unchanged build code.
        var localBig = UtilObject.ToInt32(data.GetLocalValue(GameData.key_bigVersion));
        var sourceBig = UtilObject.ToInt32(data.GetSourceValue(GameData.key_bigVersion));
        if (localBig != sourceBig)
        {
            foreach (var folder in new[] { GlobalPath.targetLuaPath, GlobalPath.targetAssetPath, GlobalPath.PATH_ASSETBUNDLE })
            {
                if (Directory.Exists(folder))
                    Utils.DeleteDirectory(folder, true);
            }
            // Comes after the deletions: if they break off, the two numbers still differ and the
            // next start deletes again.
            data.ReplaceSourceToLocal();
        }
        Log.Info($"local big version: {localBig}, streaming big version: {sourceBig}");
        CopyFinish(null);
    }

    /// <summary>
    /// All ways out of the version check meet here; hotfix_flag decides whether a download runs
    /// before onUpdateEnd.
    /// </summary>
    public void CopyFinish(object? param)
    {
        if (GlobalPath.hotfix_flag)
            CHotfixManagerNew.getInstance().BeginHotfix(HotfixProgress, HotfixError);
        else
            onUpdateEnd(null);
    }

    public void HotfixProgress(float progress, float speed, long hasSize, long totalSize)
    {
        // Reaching 1 ends the update. Should that be reported twice, bInitGameComplete keeps
        // enterInitMgr from starting the managers again.
        if (progress >= 1)
        {
            onUpdateEnd(null);
            return;
        }
        // Rounded up: 0.421 shows as 43 percent, and 0.995 already shows as 100 although the
        // update has not ended.
        var percent = (int)MathF.Ceiling(progress * 100);
        ShowLoading(LoadingScreenData.getData(100, percent, resLoadAlert(percent), 6));
    }

    /// <summary>
    /// A failed update does not stop the start; it goes on with the files that are there.
    /// </summary>
    public void HotfixError(HotfixError error)
    {
        Log.Info($"热更错误：{error}");
        onUpdateEnd(null);
    }

    /// <summary>
    /// The array holds the template as item 0 and the number as item 1, which is why the templates
    /// say {1}. Language 5 at 40 gives "资源下载中40%"; an unlisted language gives an empty text.
    /// </summary>
    public string resLoadAlert(int progress)
    {
        var text = Language switch
        {
            2 => "리소스 다운로드 중 {1}%",
            5 or 6 or 7 => "资源下载中{1}%",
            1 or 3 or 4 => "資源下載中{1}%",
            _ => "",
        };
        return text.Length == 0 ? "" : LanUtil.formateStr([text, progress.ToString(CultureInfo.InvariantCulture)]);
    }

    public void onUpdateEnd(object? obj)
    {
        Log.Info($"{DateTime.Now} check end update.");
        // Must be set before checkNext, which turns back while bEnterUpdateEnd is false.
        UrlManager.IsUpdated = true;
        checkNext();
    }

    // ---- managers, scripts, configuration

    public void checkNext()
    {
        if (!bEnterUpdateEnd)
            return;
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"{Clock.Real} start enterInitMgr"));
        enterInitMgr();
    }

    public void enterInitMgr()
    {
        // A later call starts nothing anew; it can only open the start window, and only when both
        // stages have ended.
        if (bInitGameComplete)
        {
            if (Tables.AreFirstLoaded && isLuaInitComplete)
                goToStartWindow();
            return;
        }
        // Set before the work begins, so an event that leads back here meanwhile does not start
        // everything twice.
        bInitGameComplete = true;
        ShowWindow("LoginBgWindow", WinParam.ACTION_OPEN);
        Style.getInstance().setStyleDefault();
        ProxyManager.getInstance().initProxy();
        LoadManager.getInstance().UnloadUnused = static () => UnloadUnusedAssets(isAsync: true);
        // The failure handlers are in place before the first load: TableLoader calls AskAgain only
        // if it is set, so a list that failed earlier would get no second try.
        LuaManager.getInstance().AskAgain = AskAgain;
        LuaManager.getInstance().Failed = () => EndBadly(isScripts: true);
        LuaManager.getInstance().loadLuaScript();
        // Does not wait for the scripts. The two stages may end in either order, and GoOnAfterBoth
        // brings them together.
        TableLoader.Begin();
        PostEffectManager.getInstance().init();
        ShaderMananger.getInstance().init();
        ShakeUtil.initShake();
        if (GlobalPath.external_test || GlobalPath.package_type != (int)GlobalPath.PACKAGE_TYPE.INT_N)
            CSubPackageManager.getInstance().DownAllSubAssetList();
    }

    public void onLuaInitComplete(object? o)
    {
        Log.Info($"{DateTime.Now} lua ok ");
        isLuaInitComplete = true;
        GoOnAfterBoth();
    }

    public void onConfigFirstLoadedComplete(object? o)
    {
        isConfigFirstLoadedComplete = true;
        GoOnAfterBoth();
    }

    /// <summary>
    /// goToStartWindow removes both listeners, so StartFromPackage, which may run after it, has to
    /// register them again.
    /// </summary>
    private void ListenForStages()
    {
        MsgUtil.addEventListener("LuaInitComplete", onLuaInitComplete);
        MsgUtil.addEventListener("ConfigFirstLoadedComplete", onConfigFirstLoadedComplete);
    }

    /// <summary>
    /// Called at the end of each stage. The first call finds the other flag still false and
    /// returns, the second goes on.
    /// </summary>
    private void GoOnAfterBoth()
    {
        if (!isLuaInitComplete || !isConfigFirstLoadedComplete)
            return;
        // Put off with CallLater, so the script manager is not disposed from inside the callback
        // that reported the end of a stage.
        if (_isVersionBad)
            CallLater(StartFromPackage, 0);
        else
            goToStartWindow();
    }

    public void goToStartWindow()
    {
        Log.Info("goToStartWindow");
        MsgUtil.removeEventListener("LuaInitComplete", onLuaInitComplete);
        MsgUtil.removeEventListener("ConfigFirstLoadedComplete", onConfigFirstLoadedComplete);
        MsgUtil.callFunc(EventsDefine.GAME_INIT_COMPLETE);
        ShowWindow("LoadingScreenWindow", WinParam.ACTION_CLOSE);
        AudioManager.play("denglubgm");
        ShowWindow(FirstWindow, WinParam.ACTION_OPEN);
        // Asked right after the request to open, so the window has to count as showing by the time
        // ShowWindow returns. If it does not while downloaded files are in use, the start is
        // repeated from the package.
        if (UpdatedFiles.Any && !WindowMananger.getInstance().isWindowShowing(FirstWindow))
            CallLater(StartFromPackage, 0);
        PreLoadManager.getInstance().proloadKneadHead();
        PreLoadManager.getInstance().proloadAnimator();
    }

    // ---- when it fails

    /// <summary>
    /// Downloaded files that can't bring the player to the login make way for those of the package; the next start fetches them anew.
    /// The other stage ends first, or its files would come into the package's version.
    /// </summary>
    private void EndBadly(bool isScripts)
    {
        // Without downloaded files there is nothing to fall back from, and the state stays as it
        // is.
        if (!UpdatedFiles.Any)
            return;
        _isVersionBad = true;
        // Marks only the failed stage as ended. If the scripts fail while tables still load,
        // GoOnAfterBoth returns now, and the later ConfigFirstLoadedComplete event triggers the
        // restart. The |= never clears a stage that has already ended.
        isLuaInitComplete |= isScripts;
        isConfigFirstLoadedComplete |= !isScripts;
        GoOnAfterBoth();
    }

    private void StartFromPackage()
    {
        Log.Error("The downloaded version can't start. That of the package does.");
        // Dropped before the loads below, so that they find the package's files and not the
        // downloaded ones.
        UpdatedFiles.Drop();
        // Cleared before loading starts; flags left from the failed run would let the first stage
        // to end pass for both.
        _isVersionBad = isLuaInitComplete = isConfigFirstLoadedComplete = false;
        // The windows of the scripts close while the script manager still exists; it is disposed
        // in the next step.
        WindowMananger.getInstance().CloseScriptWindows();
        LuaManager.getInstance().dispose();
        LoadManager.getInstance().clearError();
        // Script and configuration files already held by the loader come from the dropped version
        // and must not answer the new requests.
        LoadManager.getInstance().Forget(LoadFileType.LUA, LoadFileType.CONFIG_FILE);
        ListenForStages();
        LuaManager.getInstance().loadLuaScript();
        TableLoader.Begin();
    }

    /// <summary>Nothing starts without this file: says so and asks for it until it comes.</summary>
    internal static void AskAgain(string file, Action load)
    {
        Log.Error($"The start needs \"{file}\", which can't be loaded.");
        if (UpdatedFiles.Any && _instance.Exists())
        {
            // The main module stands for the script stage; any other file name is counted as a
            // failure of the configuration stage.
            _instance.EndBadly(isScripts: file == LuaManager.MainModule);
            return;
        }
        // The language table may be one of the files that have not come.
        ShowLoading(LoadingScreenData.getData(100, 5, LangDefine.getValue(16) is { Length: > 0 } text ? text : HotfixTexts.NothingListed.Replace('\n', ' '), 2));
        // Without an instance there is nothing to run the delayed call, so no new try is planned.
        _instance?.CallLater(Again, RetrySeconds);

        // If the load fails again, its error callback can lead back to AskAgain, which makes a new
        // try every three seconds until the file comes.
        void Again()
        {
            LoadManager.getInstance().clearError();
            load();
        }
    }

    private static void ShowLoading(LoadingScreenData data) =>
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam("LoadingScreenWindow", WinParam.ACTION_OPEN, data));

    private static void ShowWindow(string name, int action) =>
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(name, action));
}
