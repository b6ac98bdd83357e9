namespace Engine;

/// <summary>Where the program reads and writes. Set them before the start to run on other files, as the tests do.</summary>
public static class Folders
{
    /// <summary>What the program came with, beside its own files.</summary>
    public static string Data { get; set; } = AppContext.BaseDirectory.TrimEnd(Path.DirectorySeparatorChar);

    /// <summary>The game's packaged files. Never written to.</summary>
    public static string Package { get; set; } = Path.Combine(Data, "package");

    /// <summary>
    /// The user's own copy of downloads and saved files. The client may empty it after an update. It is made when something is first
    /// written there: in a home that can't be written to the game runs without it.
    /// </summary>
    public static string Persistent { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "RealmClient",
        "files");

    /// <summary>
    /// The full path of a name that comes from outside (a download list, an archive, a script), or null when it would lead out
    /// of the folder. Both kinds of slashes separate folders on every system.
    /// </summary>
    public static string? Inside(string folder, string name)
    {
        var clean = name.Replace('\\', '/');
        if (clean.Length == 0 || clean[0] == '/' || clean.Contains(':') || clean.Contains('\0') || clean.Split('/').Contains(".."))
            return null;
        return Path.GetFullPath(Path.Combine(folder, clean));
    }
}
