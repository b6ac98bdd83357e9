/*
 * Keeps loaded framework tables by name and knows which class reads which table. Get looks up what
 * Set has stored, while Make builds a new, empty object that is not stored and still has to decode
 * its text.
 */
namespace Client;

/// <summary>The framework's tables that have come. <see cref="ConfigManager"/> loads them.</summary>
internal static class Tables
{
    private static readonly Dictionary<string, IConfigDataBase?> Known = [];

    /// <summary>
    /// Null for a name that was not stored.
    /// </summary>
    public static IConfigDataBase? Get(string name) => Known.GetValueOrDefault(name);

    public static void Set(string name, IConfigDataBase? table) => Known[name] = table;

    public static IConfigDataBase? Make(string name) => name switch
    {
        "first" => new FirstConfigData(),
        "error" => new ErrorCodeConfigData(),
        "dollar" => new DollarConfigData(),
        "bus2" => new BusConfigData(),
        "bodily" => new BodilyConfigData(),
        "role" or "roleName" => new RoleConfigData(),
        "ios_replace" => new IosReplaceConfigData(),
        "moduleRe" => new ModuleReData(),
        "lang" => new LangConfigData(),
        "sound" => new SoundConfigData(),
        _ => null,
    };
}
