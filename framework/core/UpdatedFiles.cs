using System.Text;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>
/// What updates have brought. Each update fills a folder of its own, <c>updates/N</c> below the user's assets, and ends it with a list of
/// all files that count from then on, also of those in earlier folders. The build information names N beside the version number: so one
/// write switches the whole version, and a program that is killed at any moment finds the old one or the new one at its next start.
/// </summary>
internal static class UpdatedFiles
{
    private const string FolderKey = "updateFolder";
    private const string ListName = "files.json";

    private static int _listed;
    private static Dictionary<string, int> _files = [];

    private static GameData Build => GameData.getInstance();

    private static string Root => GlobalPath.PATH_ASSETBUNDLE + "updates/";

    private static int Folder => Build.Has(FolderKey) ? UtilObject.ToInt32(Build.GetLocalValue(FolderKey)) : 0;

    /// <summary>Files of an update are in use.</summary>
    public static bool Any => Folder != 0;

    public static int PackageVersion => UtilObject.ToInt32(Build.GetSourceValue(GameData.key_miniVersion) ?? "0");

    /// <summary>Where the next update goes. What one that broke off has left there is taken over.</summary>
    public static string NextFolder => $"{Root}{Folder + 1}/";

    /// <summary>The numbers of the folders, by the names of the files below the assets.</summary>
    private static Dictionary<string, int> Files
    {
        get
        {
            var folder = Folder;
            if (_listed != folder)
                (_listed, _files) = (folder, folder == 0 ? [] : ReadList(folder));
            return _files;
        }
    }

    /// <summary>The file's place below the assets, or null when no update has brought it.</summary>
    public static string? Find(string name) => Files.TryGetValue(name, out var folder) ? $"updates/{folder}/{name}" : null;

    /// <summary>Where a downloaded file lies below the user's assets, with a slash before it; null when there is none.</summary>
    public static string? FindDownloaded(string url)
    {
        if (Folders.Inside(GlobalPath.PATH_ASSETBUNDLE, url.TrimStart('/')) is not { } path)
            return null;
        var name = Path.GetRelativePath(GlobalPath.PATH_ASSETBUNDLE, path).Replace('\\', '/');
        return Find(name) is { } updated ? "/" + updated : File.Exists(path) ? "/" + name : null;
    }

    /// <summary>All of them or none: with a file missing, new scripts would run with old ones.</summary>
    private static Dictionary<string, int> ReadList(int folder)
    {
        var problem = "files are missing";
        try
        {
            var files = JsonUtil.ParseObject(File.ReadAllText($"{Root}{folder}/{ListName}"))?
                .ToDictionary(static file => file.Key, static file => UtilObject.ToInt32(JsonUtil.TextOf(file.Value)));
            if (files?.All(static file => File.Exists($"{Root}{file.Value}/{file.Key}")) == true)
                return files;
        }
        catch (Exception reading) when (reading is IOException or UnauthorizedAccessException)
        {
            problem = reading.Message;
        }
        Log.Error($"The update in {Root} can't be used, so the package counts until it has come again: {problem}");
        Drop();
        return [];
    }

    /// <summary>From now on the files count that the next folder has got, and of the present ones those that they don't replace.</summary>
    /// <param name="names">Below the folder.</param>
    /// <param name="replaceAll">An older version comes back: of the present files none counts any more.</param>
    /// <returns>False when the disk does not take the list; all stays as it was then.</returns>
    public static bool Switch(IEnumerable<string> names, int version, bool replaceAll)
    {
        var next = Folder + 1;
        var files = replaceAll ? [] : new Dictionary<string, int>(Files);
        foreach (var name in names)
            files[name] = next;
        var list = new JsonObject(files.Select(static file => KeyValuePair.Create(file.Key, (JsonNode?)file.Value)));
        if (!Utils.TryWrite($"{Root}{next}/{ListName}", Encoding.UTF8.GetBytes(list.ToJsonString(JsonUtil.Plain)), "The update can't be put into use: "))
            return false;
        (_listed, _files) = (next, files);
        Build.Save((FolderKey, next), (GameData.key_miniVersion, version));
        return true;
    }

    /// <summary>Goes back to the package, whose version is the one to update from then.</summary>
    public static void Drop()
    {
        if (Any)
            Build.Save((FolderKey, null), (GameData.key_miniVersion, PackageVersion));
    }

    /// <summary>Deletes what no longer counts, but not what the next update may go on with.</summary>
    public static void CleanUp()
    {
        if (!Directory.Exists(Root))
            return;
        var next = $"{Folder + 1}/";
        var kept = Files.Select(static file => $"{file.Value}/{file.Key}").Append($"{Folder}/{ListName}").ToHashSet();
        foreach (var file in Directory.GetFiles(Root, "*", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(Root, file).Replace('\\', '/');
            if (!kept.Contains(name) && !name.StartsWith(next, StringComparison.Ordinal))
                Utils.TryDelete(new FileInfo(file));
        }
    }
}
