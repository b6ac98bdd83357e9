using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace Builder;

/// <summary>
/// The whole package. From the realm's folder come
/// <code>
/// files/                 as they are
/// scripts/NAME/          the script pack lua/NAME.lz
/// tables/NAME.*          the configuration pack configs/NAME.lz
/// art/sounds/NAME.*      the sound bundle audio/NAME.ab
/// art/pictures/          images/
/// </code>
/// what <see cref="ArtFiles"/> and <see cref="MapFiles"/> have made, and a list of all assets, by which the client knows that it need not download them.
/// </summary>
public static class Package
{
    private const string Assets = "bundles_JT";
    private const string BuildInformation = "resources/txt/data_game.txt";
    private const string AssetList = "resources/txt/JT/list_asset_first.txt";

    /// <summary>Models, atlases and sounds by their names in the package.</summary>
    public static IEnumerable<string> Files(string realm, string art)
    {
        var sounds = Path.Combine(realm, "art/sounds");
        return Made(art).Select(static file => file.Name.Replace('\\', '/'))
            .Concat(Directory.Exists(sounds) ? Directory.GetFiles(sounds).Select(static file => $"audio/{Path.GetFileNameWithoutExtension(file)}.ab") : []);
    }

    /// <param name="maps">With a folder for each map. What the server reads of them goes beside the package, into "world".</param>
    public static void Make(string realm, string art, string maps, string target)
    {
        // What the sources no longer hold must not stay either.
        foreach (var folder in new[] { target, Path.Combine(target, "../world") }.Where(Directory.Exists))
            Directory.Delete(folder, recursive: true);

        var files = Path.Combine(realm, "files");
        foreach (var file in Files("files", SearchOption.AllDirectories))
            Write(Path.GetRelativePath(files, file), File.ReadAllBytes(file));

        CheckScriptNames(Files("scripts", SearchOption.AllDirectories));
        var scripts = Path.Combine(realm, "scripts");
        foreach (var pack in Directory.Exists(scripts) ? Directory.GetDirectories(scripts) : [])
            WriteAsset($"lua/{Path.GetFileName(pack)}.lz", Pack.Of(pack, Path.GetFileName(pack)));
        foreach (var table in Files("tables"))
            WriteAsset($"configs/{Path.GetFileNameWithoutExtension(table)}.lz", Pack.Of(table, Path.GetFileNameWithoutExtension(table)));
        foreach (var sound in Files("art/sounds"))
            WriteAsset($"audio/{Path.GetFileNameWithoutExtension(sound)}.ab", Bundle((AudioClip.FromBytes(File.ReadAllBytes(sound)), Path.GetFileNameWithoutExtension(sound))));

        foreach (var picture in Files("art/pictures", SearchOption.AllDirectories))
            WriteAsset($"images/{Path.GetRelativePath(Path.Combine(realm, "art/pictures"), picture)}", File.ReadAllBytes(picture));

        WriteAsset("uiatlas/heiti_font.ab", Bundle((UiFont.BuiltIn, "heiti_font")));

        foreach (var box in Art.StartBoxes.All())
            Write($"resources/ui/{box.Name}.ab", Bundle((box, box.Name)));

        foreach (var file in Made(art))
            WriteAsset(file.Name, File.ReadAllBytes(file.Path));

        var made = Directory.Exists(maps) ? Directory.GetDirectories(maps).Order(StringComparer.Ordinal).ToArray() : [];
        foreach (var file in made.SelectMany(static map => FilesBelow(map, "maps")))
            WriteAsset($"maps/{file.Name}", File.ReadAllBytes(file.Path));
        foreach (var table in made.SelectMany(static map => FilesBelow(map, "rows")).GroupBy(static file => file.Name))
        {
            var rows = string.Concat(table.Select(static file => File.ReadAllText(file.Path)));
            WriteAsset($"configs/{table.Key}.lz", Pack.Of([($"{table.Key}.lua", Encoding.UTF8.GetBytes($"return {{\n{rows}}}\n"))], table.Key));
        }
        foreach (var file in made.SelectMany(static map => FilesBelow(map, "world")))
            Write($"../world/{file.Name}", File.ReadAllBytes(file.Path));
        foreach (var table in Files("tables").Where(static file => file.EndsWith(".lua", StringComparison.Ordinal)))
            Write($"../world/tables/{Path.GetFileName(table)}", File.ReadAllBytes(table));

        var assets = Directory.GetFiles(Path.Combine(target, Assets), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(target, file).Replace('/', '\\'))
            .Order(StringComparer.Ordinal);
        Write(AssetList, Encoding.UTF8.GetBytes(string.Join('\n', assets.Select(name => $"{name}|{Path.GetExtension(name)}"))));
        MarkBuild(target);

        string[] Files(string folder, SearchOption depth = SearchOption.TopDirectoryOnly) =>
            Directory.Exists(Path.Combine(realm, folder)) ? Directory.GetFiles(Path.Combine(realm, folder), "*", depth) : [];

        void WriteAsset(string name, byte[] bytes) => Write($"{Assets}/{name}", bytes);

        void Write(string name, byte[] bytes)
        {
            var path = Path.Combine(target, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }

    /// <summary>
    /// Gives each build a code of its own. By it the client sees that settings and downloads in the user's folder belong to another one,
    /// and lets them go: they would hide what is new here.
    /// </summary>
    private static void MarkBuild(string package)
    {
        var file = Path.Combine(package, BuildInformation);
        if (!File.Exists(file) || JsonNode.Parse(File.ReadAllText(file)) is not JsonObject information)
            return;
        using var content = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var part in Directory.GetFiles(package, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            content.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(package, part)));
            content.AppendData(File.ReadAllBytes(part));
        }
        // Elsewhere it is read as a number.
        information["bundleVersionCode"] = $"{BitConverter.ToInt32(content.GetHashAndReset()) & int.MaxValue}";
        File.WriteAllText(file, information.ToJsonString(new JsonSerializerOptions { WriteIndented = true }));
    }

    private static IEnumerable<(string Name, string Path)> Made(string art) => Directory.GetDirectories(art).SelectMany(static kind => FilesBelow(kind, ""));

    private static IEnumerable<(string Name, string Path)> FilesBelow(string made, string folder)
    {
        folder = Path.Combine(made, folder);
        return Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(file => (Path.GetRelativePath(folder, file), file)) : [];
    }

    internal static byte[] Bundle(params (EngineObject Asset, string Name)[] assets)
    {
        var writer = new BundleWriter();
        foreach (var (asset, name) in assets)
            writer.Add(asset, name);
        return writer.ToBytes();
    }

    /// <summary>The client keeps scripts by their bare names, so that two of one name would hide each other.</summary>
    private static void CheckScriptNames(IEnumerable<string> scripts)
    {
        var twice = scripts
            .GroupBy(file => Path.GetFileName(file))
            .FirstOrDefault(group => group.Count() > 1);
        if (twice != null)
            throw new InvalidDataException($"Several scripts are called {twice.Key}: {string.Join(", ", twice)}");
    }
}
