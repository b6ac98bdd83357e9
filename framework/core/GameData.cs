using System.Text;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>
/// The build information: version numbers, package type, language, switches. There is a copy in the package and one of the
/// user's, which also records how far updates have come.
/// </summary>
[Scripted]
public sealed class GameData
{
    private static JsonObject? m_gameData;
    private static JsonObject? m_sourceData;
    private static GameData? m_instance;

    public static string key_bigVersion = "bigVersion";
    public static string key_miniVersion = "miniVersion";
    public static string key_auditVersion = "auditVersion";
    public static string key_bundleVersionCode = "bundleVersionCode";
    public static string key_hotfix_flag = "hotfix_flag";
    public static string key_packgeType = "packgeType";
    public static string key_platformMacro = "platformMacro";
    public static string key_language = "language";
    public static string key_subpackageIndex = "subpackageIndex";
    public static string key_subpackageTotal = "subpackageTotal";
    public static string key_debug_log_local = "debug_log_local";
    public static string key_debug_log_https = "debug_log_https";
    public static string key_external_test = "external_test";
    public static string key_external_channel_id = "external_channel_id";
    public static string key_internal_channel_id = "internal_channel_id";

    /// <summary>No key of the file: ten digits that open encrypted pictures.</summary>
    public static string key_texture_encryption = Settings.Current.TextureKey;

    /// <summary>No key of the file: "0" keeps the list of errors off the screen.</summary>
    public static string key_show_error_log_windows = "1";

    private GameData()
    {
    }

    public static GameData getInstance() => m_instance ??= new GameData();

    public void Init()
    {
        Log.Info("GameData.Init");
        m_sourceData = ReadFileBySource();
        if (!GlobalPath.CheckDataGamePath())
        {
            m_gameData = (JsonObject?)m_sourceData?.DeepClone();
            if (m_gameData == null)
                Log.Info("m_gameData is null A");
            else
                WriteFile();
            return;
        }
        m_gameData = ReadFileByLocal();
        if (m_gameData != null)
        {
            // A damaged file can still be well-formed, and without these no start finds its assets.
            foreach (var key in new[] { key_language, key_platformMacro, key_packgeType })
                m_gameData[key] ??= m_sourceData?[key]?.DeepClone();
            return;
        }
        // Left broken by a crash or a full disk: start over from the package, or nothing could ever be saved again.
        Log.Info("m_gameData is null B");
        m_gameData = (JsonObject?)m_sourceData?.DeepClone();
        if (m_gameData != null)
            WriteFile();
    }

    public string? GetLocalValue(string key)
    {
        if (m_gameData == null)
            Init();
        if (m_gameData != null && m_gameData.TryGetPropertyValue(key, out var value) && value != null)
            return TextOf(value);
        Log.Info($"m_gameData {key} null");
        return null;
    }

    /// <summary>Looks without a word in the log: some keys hold the device's id.</summary>
    internal bool Has(string key) => m_gameData?[key] is { } value && TextOf(value).Length > 0;

    public string? GetSourceValue(string key) =>
        m_sourceData != null && m_sourceData.TryGetPropertyValue(key, out var value) && value != null ? TextOf(value) : null;

    public void Save(string key, object? value) => Save((key, value));

    /// <summary>All of them or, when the program is killed, none.</summary>
    internal void Save(params (string Key, object? Value)[] values)
    {
        if (m_gameData == null)
            Init();
        foreach (var (key, value) in values)
        {
            // Numbers of scripts are doubles, and a version must not be kept as "12.0".
            (m_gameData ??= [])[key] = value is double number && number == (long)number ? (long)number : JsonUtil.ToNode(value);
        }
        WriteFile();
    }

    public void Delete(string key)
    {
        if (m_gameData == null)
            Init();
        m_gameData?.Remove(key);
        WriteFile();
    }

    public void SetErrorWinShow(string state) => key_show_error_log_windows = state;

    /// <summary>Where nothing can be kept, the values last until the end of the program; what they record is done again then.</summary>
    [Unscripted]
    public void WriteFile()
    {
        var path = GlobalPath.PATH_GAME_DATA_ROOT;
        Log.Info($"WriteFile: {path}");
        if (Utils.TryWrite(path, Encoding.UTF8.GetBytes((m_gameData ??= []).ToJsonString(JsonUtil.Plain)), "GameData.WriteFile failed: "))
            Log.Info("GameData.WriteFile Succeed");
    }

    /// <summary>After an update of the program: what the package says counts again.</summary>
    [Unscripted]
    public void ReplaceSourceToLocal()
    {
        if (m_sourceData == null)
            return;
        m_gameData = (JsonObject)m_sourceData.DeepClone();
        WriteFile();
        GlobalPath.ForgetSwitches();
    }

    /// <summary>The last four characters of the package's audit version.</summary>
    [Unscripted]
    public static string GetIOSStreamingAssetKey(bool isEditor)
    {
        var version = getInstance().GetSourceValue(key_auditVersion) ?? "";
        return isEditor ? "" : version[Math.Max(version.Length - 4, 0)..];
    }

    [Unscripted]
    public JsonObject? ReadFileBySource()
    {
        var text = TextResources.Read(GlobalPath.PATH_GAME_DATA_RESOURCE);
        if (text == null)
            Log.Error($"Load Path: {GlobalPath.PATH_GAME_DATA_RESOURCE}fail.");
        return text == null ? null : JsonUtil.ParseObject(text);
    }

    [Unscripted]
    public JsonObject? ReadFileByLocal() => JsonUtil.ParseObject(File.ReadAllText(GlobalPath.PATH_GAME_DATA_ROOT));

    private static string TextOf(JsonNode value) => JsonUtil.TextOf(value) ?? "";
}
