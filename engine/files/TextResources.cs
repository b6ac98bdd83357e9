namespace Engine;

/// <summary>Texts that are built into the package, found by path without extension ("txt/data_game").</summary>
public static class TextResources
{
    /// <summary>The text, or null when there is none of that name.</summary>
    public static string? Read(string path)
    {
        var file = Folders.Inside(Path.Combine(Folders.Package, "resources"), path + ".txt");
        return File.Exists(file) ? File.ReadAllText(file) : null;
    }
}
