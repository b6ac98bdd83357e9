/*
 * Builds the paths of the user's files and of those in the package, and tells whether some of them
 * exist. Everything grows from the roots that Folders gives; asset paths add a folder named after
 * the language. Nothing is stored here, so each read builds the path again.
 */
using Engine;

namespace Client;

/// <summary>Where the files lie. Worked out when somebody asks, because the language in it comes from a file.</summary>
public static partial class GlobalPath
{
    public const string Extension_Zip = ".zip";
    public const string Extension_Lua = ".lua";
    public const string Extension_Lz = ".lz";
    public const string Extension_Texture = ".png";

    [Unscripted] public static string PATH_PERSISIONTENTDATA => Folders.Persistent;

    [Unscripted] public static string PATH_STREAMINGASSETS => Folders.Package;

    [Unscripted] public static string PATH_DATA => Folders.Data;

    [Unscripted] public static string PATH_GAME_DATA_RESOURCE => "txt/data_game";

    /// <summary>
    /// Lies beside the language folders, not in one: the language is itself read from a file, so
    /// its path must not depend on it.
    /// </summary>
    [Unscripted] public static string PATH_GAME_DATA_ROOT => PATH_PERSISIONTENTDATA + "/data_game.txt";

    [Unscripted] public static string PATH_GAME_DATA_STREAMING => PATH_STREAMINGASSETS + "/data_game.txt";

    [Unscripted] public static string PATH_SDK_CONFIG_ROOT => PATH_STREAMINGASSETS + "/sdkConfig.txt";

    /// <summary>The folder of all assets, one for each language.</summary>
    internal static string resName => "bundles_" + languageName;

    /// <summary>
    /// Ends with a slash, which PATH_LUA, PATH_CONFIG and GetPathAssetBundle count on when they
    /// append to it.
    /// </summary>
    [Unscripted] public static string PATH_ASSETBUNDLE => $"{PATH_PERSISIONTENTDATA}/{resName}/";

    [Unscripted] public static string PATH_LUA => PATH_ASSETBUNDLE + "lua/";

    [Unscripted] public static string PATH_CONFIG => PATH_ASSETBUNDLE + "configs/";

    [Unscripted] public static string PATH_LUA_STREAMING => PATH_STREAMINGASSETS + "/luaScript/";

    [Unscripted] public static string PATH_ASSETBUNDLE_STREAMING => $"{PATH_STREAMINGASSETS}/{resName}/";

    [Unscripted] public static string PATH_CONFIGURE => PATH_LUA + "public/";

    [Unscripted] public static string AssetRoot => PATH_PERSISIONTENTDATA + "/";

    [Unscripted] public static string targetLuaPath => AssetRoot + "lua";

    [Unscripted] public static string targetAssetPath => AssetRoot + "assets";

    /// <summary>
    /// A downloaded file goes before the package's. The first character of the found name is
    /// dropped, as the folder already ends with a slash: "/ui/a" becomes "ui/a".
    /// </summary>
    [Unscripted] public static string GetPathAssetBundle(string strArg) =>
        UpdatedFiles.FindDownloaded(strArg) is { } downloaded ? PATH_ASSETBUNDLE + downloaded[1..] : PATH_ASSETBUNDLE_STREAMING + strArg;

    [Unscripted] public static string ParsePathWWW(string path) => path;

    [Unscripted] public static bool CheckLuaPath() => Directory.Exists(targetLuaPath);

    [Unscripted] public static bool CheckAssetPath() => Directory.Exists(targetAssetPath);

    [Unscripted] public static bool checkAssetLuaPath() => CheckLuaPath() && CheckAssetPath();

    /// <summary>
    /// GameData.Init copies the package's data to the user's folder when this is false.
    /// </summary>
    [Unscripted] public static bool CheckDataGamePath() => File.Exists(PATH_GAME_DATA_ROOT);
}
