using System.Globalization;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>What the web interface wants for this player: backgrounds, tint, replacements.</summary>
[Scripted]
public sealed class PhpDefineData
{
    private const string defaultLoadingImgKey = "defaultLoadingImgKey";
    private const string LoadingFolder = "/images/loading/";

    public const string defaultLoginImg = "login_bg.jpg";
    public const string defaultLoadingImg = "loading1.jpg";
    public const string defaultLoadingImg2 = "loading2.jpg";
    public const string defaultLoadingImg3 = "loading3.jpg";

    private static PhpDefineData? _current;

    /// <summary>Of this player.</summary>
    [Unscripted]
    public static PhpDefineData Current
    {
        get
        {
            if (_current == null)
            {
                _current = new PhpDefineData();
                _current.initDefaultData();
            }
            return _current;
        }
    }

    public bool bPhpDataInit;
    public bool bResPathInit;
    public bool bTishenServer = false;
    public string sdk_login_bg = defaultLoginImg;
    public string login_bg = defaultLoginImg;
    public List<string> loading_screens = [];
    public int recharge_style;
    public List<int> recharge_items = [];
    public int config_replace;
    public int no_func_open_tips;
    [Unscripted] public Color _color = Color.White;
    public float bright = 1;
    public int hue;
    public float saturation = 1;

    public Color color => _color;

    [Unscripted]
    public void initDefaultData()
    {
        (sdk_login_bg, login_bg) = (defaultLoginImg, defaultLoginImg);
        loading_screens = Preferences.Has(defaultLoadingImgKey)
            ? [Preferences.GetText(defaultLoadingImgKey)]
            : [defaultLoadingImg, defaultLoadingImg2, defaultLoadingImg3];
        (recharge_style, recharge_items, no_func_open_tips) = (0, [], 0);
        (_color, bright, hue, saturation) = (Color.White, 1, 0, 1);
    }

    public void decodeFromServer(string? str)
    {
        bPhpDataInit = true;
        if (str is null or "" or "{}" or "\"{}\"")
        {
            bTishenServer = false;
            return;
        }
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"{Clock.Real} decodeFromServer:{str}"));
        try
        {
            decodeFromServer((JsonObject)JsonNode.Parse(str)!);
        }
        catch (Exception problem)
        {
            bTishenServer = false;
            Log.Error($"from php error , str:{str}\nerror:{problem.Message}");
        }
    }

    [Unscripted]
    public void decodeFromServer(JsonObject obj)
    {
        if (obj["color"] is { } tint)
            setColorStr(JsonUtil.TextOf(tint));
        sdk_login_bg = Name("sdk_login_bg") ?? sdk_login_bg;
        login_bg = Name("login_bg") ?? login_bg;
        Preferences.Delete(defaultLoadingImgKey);
        if (obj["loading_screens"] is JsonArray { Count: > 0 } screens)
        {
            loading_screens = [.. screens.Select(static screen => JsonUtil.TextOf(screen)?.Trim() ?? "").Where(static name => name.Length > 0)];
            // The first one shows at the next start, before anybody has asked the web interface.
            if (loading_screens.Count > 0)
                Preferences.SetText(defaultLoadingImgKey, loading_screens[0]);
            else
                loading_screens.Add(defaultLoadingImg);
        }
        config_replace = Number("config_replace") ?? config_replace;
        recharge_style = Number("recharge_style") ?? recharge_style;
        no_func_open_tips = Number("no_func_open_tips") ?? no_func_open_tips;
        hue = Number("hue") ?? hue;
        saturation = Number("saturation") / 100f ?? saturation;
        bright = Number("bright") / 100f ?? bright;
        if (!obj.ContainsKey("recharge_items"))
            return;
        recharge_items = obj["recharge_items"] is JsonArray items
            ? [.. items.Select(static item => int.Parse(JsonUtil.TextOf(item)!, CultureInfo.InvariantCulture)).Where(static item => item != 0)]
            : [];

        string? Name(string key) => obj[key] is { } value && JsonUtil.TextOf(value) is { Length: > 0 } name ? name : null;

        int? Number(string key) => obj[key] is { } value ? int.Parse(JsonUtil.TextOf(value)!, CultureInfo.InvariantCulture) : null;
    }

    public void setColorStr(string? colorStr) => _color = Utils.ColorOf(colorStr);

    public string getRechargeItemsStr() => string.Join('_', recharge_items);

    [Unscripted]
    public string getLoadingScreenFirst()
    {
        if (GameData.getInstance().GetLocalValue(GameData.key_language) == "2")
            return LoadingFolder + defaultLoginImg;
        if (loading_screens.Count == 0)
            return LoadingFolder + defaultLoadingImg;
        var chosen = LoadingFolder + loading_screens[Random.Shared.Next(loading_screens.Count)];
        return UrlManager.checkLoadType(chosen) == UrlManager.Package ? LoadingFolder + defaultLoadingImg : chosen;
    }
}
