namespace Client;

/// <summary>The framework's tables that have come: the start loads them.</summary>
internal static class Tables
{
    private static readonly Dictionary<string, IConfigDataBase?> Known = [];

    /// <summary>Everything that the first windows need is there.</summary>
    public static bool AreFirstLoaded { get; set; }

    /// <summary>The large ones, which the scripts ask for later, are on their way.</summary>
    public static bool AreOthersLoading { get; set; }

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
