/*
 * Asks LoadManager for files ahead of use and decides in the completion callback whether to give
 * them back or hold them. Scenes, images, effects and free data are taken and returned under the
 * same owner name, so keeping them is left to the loader. Knead heads and animators are taken
 * under names of their own and kept in fields and dictionaries, from which the get methods serve;
 * until a load has completed these return null. Callers waiting for an effect or a file are
 * remembered by address before the load begins and called after the file has been returned.
 */
using Engine;

namespace Client;

/// <summary>How long a file is kept while the player's level lies in a range.</summary>
public sealed class PreLoadDataStruct
{
    public string url = "";
    public int resType;
    public float keepTime;
    /// <summary>
    /// Both bounds count: with 10 and 20, getUrlKeepTime matches levels 10 and 20, while 9 or 21
    /// gives -1.
    /// </summary>
    public int minSectionLv;
    public int MaxSectionLv;
}

/// <summary>
/// Loads files before they are needed. Most go straight back and wait in the loader's cache; heads and animators, which every
/// character needs, are held for good.
/// </summary>
[Scripted]
public sealed class PreLoadManager
{
    /// <summary>
    /// Owner names tell the loader who holds a resource, so getResource and returnResource need the
    /// same one.
    /// </summary>
    private const string HeadOwner = "PreKH";
    private const string AnimatorOwner = "PreAni";
    private const string Owner = "Pre";
    private const string DataOwner = "PreLoadData";

    private const int SoonPriority = 50;
    private const int ImagePriority = 2;
    private const int ScenePriority = 1;
    private const int SkillSeconds = 600;
    private const int UsualSeconds = 180;
    private const int SceneSeconds = 120;
    private const int ForEver = 999999;
    private const int MostErrors = 3;

    private static readonly PreLoadManager _instance = new();

    private readonly Dictionary<string, LuaMsgStruct> callBackDic = [];
    /// <summary>
    /// Keyed by type and address together, as KeyOf joins them: type 3 and address a/b give 3:a/b.
    /// </summary>
    private readonly Dictionary<string, PreLoadDataStruct> keepTimeDic = [];
    private readonly Dictionary<string, List<string>> eventDic = [];
    private readonly Dictionary<string, AnimatorController?> animatorDic = [];
    private readonly Dictionary<string, BekLoadParam> animatorParamDic = [];
    private BekLoadParam? kneadHeadParam1;
    private BekLoadParam? kneadHeadParam2;

    /// <summary>Takes animators out of their bundles at once, not when they are first asked for.</summary>
    [Unscripted] public bool isAniProLoadObject = true;

    public static PreLoadManager getInstance() => _instance;

    private static LoadManager Loader => LoadManager.getInstance();

    // ---- keep times

    private static string KeyOf(int resType, string url) => $"{resType}:{url}";

    /// <summary>Seconds that this file is to be kept; -1 leaves it to whoever loads it.</summary>
    public float getUrlKeepTime(string url, int resType) =>
        keepTimeDic.TryGetValue(KeyOf(resType, url), out var record)
        && Hero.Data.lvl is var level && level >= record.minSectionLv && level <= record.MaxSectionLv
            ? record.keepTime
            : -1;

    public void setUrlKeepTime(string url, int resType, int minSectionLv, int MaxSectionLv)
    {
        var key = KeyOf(resType, url);
        if (!keepTimeDic.TryGetValue(key, out var record))
            keepTimeDic[key] = record = new PreLoadDataStruct();
        record.url = url;
        record.resType = resType;
        record.minSectionLv = minSectionLv;
        record.MaxSectionLv = MaxSectionLv;
        // The loader gets the lookup as a delegate, which reads the player's level at each call,
        // so the answer follows him as he rises.
        Loader.KeepTimeOf = getUrlKeepTime;
    }

    // ---- files that wait in the cache

    /// <summary>The effects of all skills of a career, each with one copy of its model ready.</summary>
    [Unscripted]
    public void preLoadSkilllByCareer(int career)
    {
        foreach (var id in CommonConfig.getCareerSkillList(career))
        {
            if (BaseSkill.getBaseSkill(id) is not { } skill)
                continue;
            for (var step = 1; step <= skill.max_step; step++)
            {
                // The effect travels as the parameter, because the callback needs its path to pick
                // the model out of the bundle; steps without a configured effect are passed over.
                if (EffectConfigData.getEffectConfig(skill.getActionEffect(step)) is { } effect)
                    LoadBundle(UrlManager.ModelPath(effect.path, "/" + effect.floder), onPreLoadComplete, effect, SoonPriority, SkillSeconds);
            }
        }
    }

    private static void onPreLoadComplete(LoadRequest request, object? effect)
    {
        if (Loader.getResource(request, Owner) is not BekLoadParam bundle)
            return;
        var model = ((EffectConfigData)effect!).path;
        Loader.returnResource(bundle, Owner, model, bundle.getGameObject(model), false);
    }

    public void preLoadScene(int sceneId)
    {
        if (MapConfigData.getConfigData(sceneId) is not { } map)
            return;
        Loader.Load(LoadFileType.MPT, map.res_mpt, GiveBack, null, ScenePriority, null, null, UsualSeconds, false, 0, MostErrors);
        LoadBundle(UrlManager.fixFileSuffix(map.res_ab), GiveBack, null, ScenePriority, SceneSeconds);
    }

    public void preLoadImage(string str) => preLoadImage(str, UsualSeconds);

    public void preLoadImage(string str, float keepTime) => Loader.LoadImg(str, GiveBack, null, null, null, ImagePriority, keepTime, 0, false);

    public void preLoadEffect(string str) => preLoadEffect(str, UsualSeconds);

    public void preLoadEffect(string str, float keepTime) => LoadBundle(UrlManager.fixFileSuffix(str), onEffectLoaded, null, SoonPriority, keepTime);

    /// <summary>Calls the function with the table when the effect is there.</summary>
    public void preLoadEffect(string str, LuaTable lt, LuaFunction lf)
    {
        // Entered before the load starts, so the entry is there however soon it completes. The key
        // must be the fixed address, since onEffectLoaded looks it up by request.url; one address
        // holds one waiting function.
        callBackDic[UrlManager.fixFileSuffix(str)] = new LuaMsgStruct { ltable = lt, luaFun = lf };
        preLoadEffect(str);
    }

    private void onEffectLoaded(LoadRequest request, object? paramObj)
    {
        GiveBack(request, paramObj);
        // Taking the entry out before the call makes the function run once and lets it ask for the
        // same effect again. Loads without a function find no entry.
        if (callBackDic.Remove(request.url, out var waiting))
            waiting.luaFun!.Call(waiting.ltable);
    }

    /// <summary>Any file; raises the event with its address when it has come.</summary>
    public void preLoadData(int resType, string url, float keepTime, string? eventStr)
    {
        // Without an event name the file is only loaded. A name given twice for a file that is
        // still awaited is listed once, so it is raised once.
        if (!string.IsNullOrEmpty(eventStr))
        {
            var key = KeyOf(resType, url);
            if (!eventDic.TryGetValue(key, out var events))
                eventDic[key] = events = [];
            if (!events.Contains(eventStr))
                events.Add(eventStr);
        }
        Loader.Load(resType, url, onPreDataLoaded, null, SoonPriority, null, null, keepTime, false, 0, MostErrors);
    }

    private void onPreDataLoaded(LoadRequest request, object? paramObj)
    {
        Loader.returnResource(Loader.getResource(request, DataOwner), DataOwner, false);
        if (!eventDic.TryGetValue(KeyOf(request.fileType, request.url), out var events))
            return;
        // Each name leaves the list before it is raised, from the last to the first: A, B is
        // raised as B, A. The emptied list stays in the dictionary, so a later load of the file
        // raises nothing until preLoadData adds a name again.
        while (events.Count > 0)
        {
            var name = events[^1];
            events.RemoveAt(events.Count - 1);
            MsgUtil.callFunc(name, request.url);
        }
    }

    private static void LoadBundle(string url, DownCompleteDelegate completed, object? param, int priority, float keepTime, ErrorDelegate? failed = null) =>
        Loader.LoadSceneZemi3d(url, completed, param, failed, null, priority, keepTime, false, 0);

    private static void GiveBack(LoadRequest request, object? paramObj) => Loader.returnResource(Loader.getResource(request, Owner), Owner, false);

    // ---- heads with a changeable face

    [Unscripted]
    public void proloadKneadHead()
    {
        // Both bundles must still pass checkRes; if either is missing or fails, both are asked for
        // again.
        if (kneadHeadParam1?.checkRes() == true && kneadHeadParam2?.checkRes() == true)
        {
            Log.Info("proloadKneadHead ok:");
            return;
        }
        Log.Info("proloadKneadHead:");
        foreach (var number in new[] { "1", "2" })
            LoadBundle(UrlManager.fixFileSuffix("/model/u_head" + number), onProloadKneadHeadComplete, number, SoonPriority, ForEver, onProloadKneadHeadError);
    }

    private void onProloadKneadHeadComplete(LoadRequest request, object? number)
    {
        var bundle = Loader.getResource(request, HeadOwner) as BekLoadParam;
        // The number given to LoadBundle decides the field. The bundle is not returned here, since
        // the get methods keep reading from it.
        if (number is "1")
            kneadHeadParam1 = bundle;
        else
            kneadHeadParam2 = bundle;
        Log.Info($"load KneadHead ok:{number}");
    }

    private static void onProloadKneadHeadError(LoadRequest request, object? paramObj) => LogError(request, "PreKH");

    /// <summary>
    /// Sex 2 takes the second bundle, any other value the first.
    /// </summary>
    private BekLoadParam? HeadsOf(int sex) => sex == 2 ? kneadHeadParam2 : kneadHeadParam1;

    public SceneObject? getKHGameObject(int sex, string name) => HeadsOf(sex)?.getGameObject(name);

    public Texture? getKHTxture(int sex, string name) => HeadsOf(sex)?.getObject(name) as Texture;

    /// <summary>Only the head goes back: the bundle stays held, or the next character would have none.</summary>
    public void returnHK(int sex, string name, SceneObject? go) => HeadsOf(sex)?.Park(name, go);

    // ---- animators

    /// <summary>One for each career and sex.</summary>
    [Unscripted]
    public void proloadAnimator()
    {
        for (var career = 1; career <= 3; career++)
        {
            for (var gender = 1; gender <= 2; gender++)
            {
                // Career comes first, then gender: 3 and 2 give the key 32 and the asset
                // u_animator_32, one of six.
                var key = $"{career}{gender}";
                LoadBundle(UrlManager.fixFileSuffix("/model/" + AssetOf(key)), onProloadAnimatorComplete, key, SoonPriority, ForEver, onProloadAnimatorError);
            }
        }
    }

    private static string AssetOf(string key) => "u_animator_" + key;

    private void onProloadAnimatorComplete(LoadRequest request, object? param)
    {
        if (Loader.getResource(request, AnimatorOwner) is not BekLoadParam bundle)
            return;
        var key = (string)param!;
        // Either the controller is taken out now or the bundle is set aside for
        // getAnimatorController to open; the flag decides which of the two dictionaries gets the
        // key.
        if (isAniProLoadObject)
            animatorDic[key] = bundle.getObject(AssetOf(key)) as AnimatorController;
        else
            animatorParamDic[key] = bundle;
        Log.Info($"load Animator ok:{key}");
    }

    private static void onProloadAnimatorError(LoadRequest request, object? paramObj) => LogError(request, "PreAni");

    public AnimatorController? getAnimatorController(string key)
    {
        // A bundle set aside is opened on the first request and dropped from its dictionary; the
        // result is stored even when null, so later requests answer from animatorDic. An unknown
        // key gives null.
        if (!animatorDic.TryGetValue(key, out var controller) && animatorParamDic.Remove(key, out var bundle))
            animatorDic[key] = controller = bundle.getObject(AssetOf(key)) as AnimatorController;
        return controller;
    }

    private static void LogError(LoadRequest request, string what) =>
        Log.Error($"{DateTime.Now}  {what} error: ,url: {request.requestURl},{(request.isTimeOut ? "is time out ," : "")}{request.error}");
}
