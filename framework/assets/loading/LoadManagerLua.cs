/*
 * Sends the script's table through the loader as the custom parameter, with the same static
 * callbacks for each request. LoadComplete takes one hold on the resource, compares its kind with
 * the one asked for, and picks out what the table names before calling completeFunc. For whatever
 * stays held, the script has to call returnResource or returnResourceGo with the charge that
 * LoadComplete used. LoadError and LoadProcess only pass their values on to the table's functions.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The loader for scripts. A request is a table with the file's kind and address and the functions to call; the function for
/// success gets what matters of the file: a picture, a copy of a model, a text. Texts and bytes go straight back to the loader,
/// everything else is held for the script until it returns it.
/// </summary>
[Scripted]
public static class LoadManagerLua
{
    /// <summary>
    /// All scripts share this one name, so two scripts with the same picture make a count of 2, and
    /// each has to return its own.
    /// </summary>
    [Unscripted] public const string CHARGE_NAME = "luaLoadres";

    private static LoadManager Loader => LoadManager.getInstance();

    public static void Load(LuaTable tab, int priority, float keepTime, bool isReal, int timestamp, int errMaxNum)
    {
        if (!tab.Contains("fileType") || !tab.Contains("url"))
            throw new ArgumentException("A load needs \"fileType\" and \"url\".");
        // processFunc is looked up now: a table that gets one only after this call hears no
        // progress.
        Loader.Load(
            KindOf(tab), LuaText.Of(tab["url"]), LoadComplete, tab, priority, LoadError, tab.Contains("processFunc") ? LoadProcess : null,
            keepTime, isReal, timestamp, errMaxNum);
    }

    /// <summary>
    /// An address that is not in the cache gives null, which the loader ignores.
    /// </summary>
    public static void returnResource(string url, string charge, bool removeNow) => Loader.returnResource(Loader.Cached(url), charge, removeNow);

    /// <summary>Gives back a copy of a model with its bundle.</summary>
    public static void returnResourceGo(string url, string charge, string modelStrm, SceneObject? go, bool removeNow) =>
        Loader.returnResource(Loader.Cached(url) as BekLoadParam, charge, modelStrm, go, removeNow);

    /// <summary>
    /// All script requests carry the same callback, so the address alone picks the request, and one
    /// call takes back one of them.
    /// </summary>
    public static void removeLoad(string url) => Loader.removeLoad(url, LoadComplete);

    public static void ExportLoadResTake()
    {
    }

    /// <summary>
    /// Throws when the text is not a whole number, so a bad kind stops Load before anything is
    /// queued.
    /// </summary>
    private static int KindOf(LuaTable tab) => int.Parse(LuaText.Of(tab["fileType"]), NumberStyles.Integer, CultureInfo.InvariantCulture);

    private static void LoadComplete(LoadRequest request, object? paramObj)
    {
        // Leaves before a hold is taken, since nobody would be there to return it. The function
        // was fetched only for this test and is released at once.
        if (paramObj is not LuaTable { IsReleased: false } tab || tab["completeFunc"] is not LuaFunction function)
            return;
        function.Release();
        var resource = Loader.getResource(request, CHARGE_NAME);
        if (resource == null)
        {
            tab.Answer("completeFunc");
            return;
        }
        var kind = KindOf(tab);
        // The cache goes by address alone, so another caller may have loaded the file as a
        // different kind. The hold goes back, and the resource stays for those who can use it.
        if (kind != resource.fileType)
        {
            Loader.returnResource(resource, CHARGE_NAME, false);
            tab.Answer("errorFunc", $"{request.url} was loaded as a file of kind {resource.fileType}, not {kind}.");
            return;
        }
        switch (resource)
        {
            case MaterialLoadParam materials:
                // The one kind that gets the script's own table or the request, not both.
                CallWithMaterial(tab, materials.getMaterial(LuaText.Of(tab["materialName"])));
                return;
            case ShaderLoadParam shaders:
                var name = LuaText.Of(tab["shaderName"]);
                // The array around each result lets a missing asset still reach completeFunc as
                // null; no array means no call.
                var found = LuaText.Of(tab["shaderType"]) switch
                {
                    "1" => [shaders.getAnimatorController(name)],
                    "2" => [shaders.getPostProfile(name)],
                    "3" => [shaders.getShader(name)],
                    "4" => [shaders.getMaterial(name)],
                    "5" => [shaders.getObject(name)],
                    _ => (object?[]?)null,
                };
                if (found != null)
                    tab.Answer("completeFunc", found);
                return;
            case TextureLoadParam or BekLoadParam or AtlasLoadParam or AudioLoadParam or FontLoadParam:
                tab.Answer("completeFunc", ObjectOf(resource, tab));
                return;
            case JsonLoadParam text:
                tab.Answer("completeFunc", kind == LoadFileType.JSON ? TableOf(text) : text.text);
                break;
            case BinrayLoadParam binary:
                tab.Answer("completeFunc", binary.bytes);
                break;
        }
        // Reached only by the cases that break or match nothing. If two scripts wait for one text,
        // the first return leaves it for the second, whose own return then destroys it.
        Loader.returnResource(resource, CHARGE_NAME, true);
    }

    /// <summary>A JSON object as a table of the scripts; anything else gives nothing.</summary>
    private static LuaTable? TableOf(JsonLoadParam json)
    {
        // Needs a parsed object and a running script state; the text is then decoded again by
        // cjson, which builds the table on the script side.
        if (json.jsonObj == null || Scripts.State?.Run("return require(\"cjson\").decode") is not [LuaFunction decode])
            return null;
        LuaTable? table = null;
        Guard.Call(() => table = decode.Call<LuaTable>(json.text), json.url);
        decode.Release();
        return table;
    }

    private static EngineObject? ObjectOf(LoadParam resource, LuaTable tab) => resource switch
    {
        TextureLoadParam picture => picture.texture2d,
        AtlasLoadParam atlas => atlas.uiatlas,
        AudioLoadParam sound => sound.audioClip,
        FontLoadParam font => font.font,
        BekLoadParam bundle => ModelOf(bundle, tab),
        _ => null,
    };

    private static SceneObject? ModelOf(BekLoadParam bundle, LuaTable tab)
    {
        // An empty name means that no model is wanted; the objects in otherObject are still
        // fetched.
        var name = LuaText.Of(tab["modelName"]);
        var model = name.Length > 0 ? bundle.getGameObject(name) : null;
        if (model != null)
        {
            model.SetParent(null, keepWorld: false);
            // Not the origin: the scripts place their models from here.
            model.SetLocal(Vector3.One, Quaternion.Identity, Vector3.One);
        }
        if (tab["otherObject"] is LuaTable others)
        {
            // Each object is stored in the request's table under its own name, before completeFunc
            // is called, so the script can read it there.
            foreach (var other in others.ToArray().Select(LuaText.Of).Where(static other => other.Length > 0))
                tab[other] = bundle.getObject(other);
            others.Release();
        }
        return model;
    }

    private static void LoadError(LoadRequest request, object? paramObj) => (paramObj as LuaTable).Answer("errorFunc", request.error);

    private static void LoadProcess(LoadRequest request, float processValue, object? paramObj) => (paramObj as LuaTable).Answer("processFunc", processValue);

    private static void CallWithMaterial(LuaTable tab, Material? material)
    {
        using var function = tab.Get<LuaFunction>("completeFunc");
        using var owner = tab.Get<LuaTable>("classTab");
        // The script's function gets classTab as its first argument, or the request's table when
        // there is none.
        Guard.Call(() => function?.Call(owner ?? tab, material), "completeFunc");
    }
}
