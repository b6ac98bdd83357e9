using System.Text.Json;
using Engine;

namespace Client;

/// <summary>
/// What differs from one build to the next and belongs in no source: hosts, keys and passwords. "settings.json" in the package
/// overrides any of them by name.
/// </summary>
public sealed class Settings
{
    private static Settings? _current;

    public static Settings Current => _current ??= Load();

    /// <summary>Opens the downloaded archives of a hot update.</summary>
    public string ArchivePassword { get; set; } = "908172635490";

    /// <summary>Ten digits from which the key of encrypted pictures is made.</summary>
    public string TextureKey { get; set; } = "4718205936";

    /// <summary>The server key of the built-in test profile.</summary>
    public string ProfileKey { get; set; } = "5b0c3e71f4a29d86c1e0b7f3a954d2c6";

    /// <summary>Mixed into stored bytes that should not be read at first sight.</summary>
    public string MixKey { get; set; } = "r9K2vQ7xM4tB8wZ1nC6yF3hJ5dL0sPaGe";

    /// <summary>Shared with the web interface, which checks by it who uploads a picture.</summary>
    public string UploadSalt { get; set; } = "q7Zt2mW9xK4pL8vR3sN6bY";

    /// <summary>Hosts of the web interface, one for each language from 1 to 7; one alone serves all.</summary>
    public string[] TestHosts { get; set; } = ["127.0.0.1:8922"];

    public string[] WebHosts { get; set; } = ["127.0.0.1"];

    public string[] DownloadHosts { get; set; } = ["127.0.0.1:8922"];

    public string DevelopmentHost { get; set; } = "127.0.0.1:8922";

    public string AssetTestHost { get; set; } = "127.0.0.1:8922";

    /// <summary>The game server that is asked before the scripts have chosen one.</summary>
    public string GatewayAddress { get; set; } = "127.0.0.1";

    /// <summary>The account with which a desktop answers where a phone would ask its platform's login service.</summary>
    public int TestLoginPid { get; set; } = 1;

    public string TestLoginToken { get; set; } = "";

    /// <summary>Downloads bring code, so they come over "https://" unless the host is this machine.</summary>
    public string? Scheme { get; set; }

    /// <summary>One host for everything, as a realm on this machine has it.</summary>
    public void UseWebInterface(string host)
    {
        TestHosts = DownloadHosts = WebHosts = [host];
        DevelopmentHost = AssetTestHost = host;
    }

    public static string HostOf(string[] hosts, int language) =>
        language is < 1 or > 7 || hosts.Length == 0 ? "" : hosts[Math.Min(language, hosts.Length) - 1];

    private static Settings Load()
    {
        var file = Path.Combine(Folders.Package, "settings.json");
        if (!File.Exists(file))
            return new Settings();
        try
        {
            return JsonSerializer.Deserialize<Settings>(File.ReadAllText(file), new JsonSerializerOptions { PropertyNameCaseInsensitive = true }) ?? new Settings();
        }
        catch (JsonException problem)
        {
            Log.Error($"{file} can't be read: {problem.Message}");
            return new Settings();
        }
    }
}
