/*
 * Builds a text on first request and afterwards returns the stored one for the same key. The three
 * getCacheString forms differ only in their key: a number made of two, a string, or a pair of
 * strings. They all end in Get, which calls linkStr when the key is new. All callers share one
 * instance, so they also share its keys.
 */
namespace Client;

/// <summary>Keeps texts that are put together once and shown often. Nothing is ever dropped.</summary>
public sealed class StringCache
{
    public const int LINK_STR_Profile = 1;
    public const int LINK_STR_Format = 2;
    public const int LINK_STR_NONE = 3;
    public const int LINK_AUDIO_URL = 4;
    public const int LINK_IMG_URL = 5;

    public const int PET_SKILL = 1;
    public const int FAQI_SKILL = 2;
    public const int PLAYER_HEAD = 3;
    public const int VIP = 4;
    public const int EXP = 5;
    public const int EQU_SRC = 6;
    public const int EQU_MODEL = 7;
    public const int TARGET_BLOOD = 8;
    public const int SOUND_LEN = 9;
    public const int EXP_VIP_NUM = 10;
    public const int ADD_TO_NUM = 100;

    private static readonly StringCache Instance = new();

    private readonly Dictionary<string, string> strTodic = [];
    /// <summary>
    /// One inner map for each key, so that two strings form a key without being joined.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, string>> dStrTodic = [];
    private readonly Dictionary<int, string> intTodic = [];
    private readonly Dictionary<int, string> numStrDic = [];

    public static StringCache getInstance() => Instance;

    /// <summary>
    /// Type 4 with subType 7 gives key 4007. subType must stay within 0 to 999: type 1 with 1000
    /// would share key 2000 with type 2 and 0.
    /// </summary>
    public string getCacheString(int type, int subType, int linkType, params string[] arr) => Get(intTodic, (type * 1000) + subType, linkType, arr);

    /// <summary>
    /// Only the key decides. Later calls with other parts or another linkType still get the first
    /// text.
    /// </summary>
    public string getCacheString(string key, int linkType, params string[] arr) => Get(strTodic, key, linkType, arr);

    public string getCacheString(string key, string sub_key, int linkType, params string[] arr)
    {
        if (!dStrTodic.TryGetValue(key, out var inner))
            dStrTodic[key] = inner = [];
        return Get(inner, sub_key, linkType, arr);
    }

    /// <summary>
    /// An empty arr gives "" for Profile and Format; the other kinds need at least one part.
    /// LINK_STR_NONE and unknown numbers return the first part as it is.
    /// </summary>
    public string linkStr(int linkType, params string[] arr) => linkType switch
    {
        LINK_STR_Profile => LanUtil.StringProfile(arr),
        LINK_STR_Format => LanUtil.formateStr(arr),
        LINK_AUDIO_URL => UrlManager.GetAudioPath(arr[0]),
        LINK_IMG_URL => UrlManager.GetImagesPath(arr[0]),
        _ => arr[0],
    };

    /// <summary>Replaces a text that is there; adds none.</summary>
    public void resetString(string key, string sub_key, string target)
    {
        // Later calls of getCacheString find the new text under these keys and do not build it
        // again.
        if (checkInDstr(key, sub_key))
            dStrTodic[key][sub_key] = target;
    }

    public bool checkInDstr(string key, string sub_key) => dStrTodic.TryGetValue(key, out var inner) && inner.ContainsKey(sub_key);

    public string getNumStr(int num)
    {
        // Saves making a new string each time the same number is shown.
        if (!numStrDic.TryGetValue(num, out var text))
            numStrDic[num] = text = num.ToString(System.Globalization.CultureInfo.InvariantCulture);
        return text;
    }

    private string Get<T>(Dictionary<T, string> cache, T key, int linkType, string[] parts) where T : notnull
    {
        // The text is stored only after linkStr has returned, so a failed build leaves no entry
        // and the next call tries again.
        if (!cache.TryGetValue(key, out var text))
            cache[key] = text = linkStr(linkType, parts);
        return text;
    }
}
