using System.Globalization;

namespace Client;

/// <summary>What the server says of one part of the assets: "1|bytes|path|number|big version|platform".</summary>
internal sealed record SubPackage(long Size, string Path, int Id, int BigVersion)
{
    // Codes that the scripts know.
    public const int NoAnswer = 400;
    public const int OtherVersion = 403;
    public const int Unusable = 404;
    public const int OtherPlatform = 500;
    public const int NoFiles = 100;

    /// <summary>The file that names all files of it, separated by commas.</summary>
    public string ListName => $"{BigVersion}_{Id}.asset";

    private string Root => Path.StartsWith("http", StringComparison.OrdinalIgnoreCase) ? Path
        : GlobalPath.SubPackageDomainUri + (Path.StartsWith('/') ? "" : "/") + Path;

    private static int Version => UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_bigVersion));

    private static string Stamp => $"?r={ServerConfig.market}{Version}";

    /// <summary>Where the server says what is in that part.</summary>
    public static string CheckUrl(int number) =>
        $"{GlobalPath.SubPackageUrl}{Version}/{number}/{GlobalPath.platform_macro}/{Version}_ver.txt{Stamp}";

    public string UrlOf(string name) => Utils.EscapeCharacter(Root + name + Stamp);

    /// <summary>The part, or a code that says why not.</summary>
    public static (SubPackage? Package, int Code) Parse(string text)
    {
        if (text.Length == 0)
            return (null, NoAnswer);
        // The number becomes a part of a file's name.
        if (text.Trim().Split('|') is not ["1", var size, var path, var id, var version, var platform]
            || !long.TryParse(size, NumberStyles.None, CultureInfo.InvariantCulture, out var bytes)
            || !int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            || !int.TryParse(version, NumberStyles.None, CultureInfo.InvariantCulture, out var bigVersion)
            || !int.TryParse(platform, NumberStyles.None, CultureInfo.InvariantCulture, out var macro))
            return (null, Unusable);
        return bigVersion != Version ? (null, OtherVersion)
            : macro != GlobalPath.platform_macro ? (null, OtherPlatform)
            : (new SubPackage(bytes, path, number, bigVersion), 0);
    }
}
