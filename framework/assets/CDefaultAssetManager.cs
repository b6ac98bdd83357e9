/*
 * Answers whether an asset shipped with the package or belongs to a sub-package, and names a
 * substitute for one that is not there yet. The first getInstance call reads two text lists with
 * fields parted by bars, and the lookups then work on the dictionaries filled from them.
 * CheckAsset ties these together: shipped files first, then the sub-packages, then the downloaded
 * files, and last ReplaceToDefault. The default bodies and weapons come from no list; callers must
 * add them before they ask ReplaceToDefaultElement.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>Which files came with the package, and which sub-package holds the others.</summary>
public sealed class CDefaultAssetManager
{
    private const string SUFFIX_ASSETS = ".asset";

    private static CDefaultAssetManager? m_instance;

    /// <summary>
    /// Sub-package number to its file names, which CheckAsset looks up with the suffix on.
    /// </summary>
    private readonly Dictionary<int, List<string>> m_dic_package_assets = [];
    /// <summary>
    /// File name to the extension that GetFirstAssets filters by.
    /// </summary>
    private readonly Dictionary<string, string> m_dic_first_assets = [];
    private readonly Dictionary<int, string> default_body = [];
    private readonly Dictionary<int, string> default_weapon = [];

    /// <summary>
    /// The highest sub-package number, not a count: numbers 2 and 5 give 5. It is -1 until the
    /// lists are read and 0 if no valid line was found.
    /// </summary>
    public int m_totalPackage { get; private set; } = -1;

    public static CDefaultAssetManager getInstance()
    {
        if (m_instance != null)
            return m_instance;
        m_instance = new CDefaultAssetManager();
        m_instance.ParseJson();
        return m_instance;
    }

    /// <summary>The list names files with backslashes, as the package was laid out.</summary>
    public bool isFirstAsset(string fileName)
    {
        var name = fileName.Replace('/', '\\');
        // The exact key is tried first because the second test walks through all keys. That one
        // accepts any path containing the name, so a\b is found in res\a\b.asset.
        return m_dic_first_assets.ContainsKey(UrlManager.resName + name) || m_dic_first_assets.Keys.Any(path => path.Contains(name));
    }

    public string[] GetFirstAssets(string? fileExtension) =>
        [.. m_dic_first_assets.Where(entry => fileExtension == null || entry.Value == fileExtension).Select(static entry => entry.Key)];

    /// <summary>The asset, or what stands in for it while its sub-package has not been downloaded.</summary>
    public string CheckAsset(string assetOrgName)
    {
        if (m_dic_first_assets.ContainsKey(assetOrgName))
            return assetOrgName;
        var name = WithSuffix(assetOrgName);
        foreach (var assets in m_dic_package_assets.Values.Where(assets => assets.Contains(name)))
        {
            if (UpdatedFiles.FindDownloaded(name) != null)
                return assetOrgName;
            if (ReplaceToDefault(assetOrgName) is var substitute && substitute != assetOrgName)
                return substitute;
        }
        return assetOrgName;
    }

    /// <summary>
    /// Unlike CheckAsset, this doesn't ask the sub-package lists, so an unlisted effect counts as
    /// missing unless it shipped or was downloaded.
    /// </summary>
    public bool CheckHaveEfx(string assetOrgName) =>
        m_dic_first_assets.ContainsKey(assetOrgName) || UpdatedFiles.FindDownloaded(WithSuffix(assetOrgName)) != null;

    /// <summary>Only textures and atlases have a stand-in of their own; the others show nothing.</summary>
    public string ReplaceToDefault(string assetOrgName) => assetOrgName switch
    {
        _ when assetOrgName.StartsWith("ui_atlas_", StringComparison.Ordinal) => "ui_atlas_default",
        _ when assetOrgName.StartsWith("tu_bg_", StringComparison.Ordinal) || assetOrgName.StartsWith("tu_sce_", StringComparison.Ordinal) => "tu_bg_0",
        _ when NothingInstead.Any(prefix => assetOrgName.StartsWith(prefix, StringComparison.Ordinal)) => "",
        _ => assetOrgName,
    };

    private static readonly string[] NothingInstead = ["ava_n_", "ava_m_", "efx_", "wav_", "sce_"];

    /// <summary>The default body or weapon of the career whose number the part's name holds.</summary>
    public string ReplaceToDefaultElement(string assetOrgName)
    {
        // Names with neither mark pass through untouched. The others need at least four pieces
        // with a whole number in the fourth, or the code below throws. With default 5 for career
        // 3, part_a_body_3_17 becomes part_a_body_3_5.
        var defaults = assetOrgName.Contains("body_") ? default_body : assetOrgName.Contains("weapon_") ? default_weapon : null;
        if (defaults == null)
            return assetOrgName;
        var pieces = assetOrgName.Split('_');
        return $"part_{pieces[1]}_{pieces[2]}_{pieces[3]}_{defaults.GetValueOrDefault(int.Parse(pieces[3], CultureInfo.InvariantCulture))}";
    }

    public void AddDefaultBody(int profession, string body) => default_body[profession] = body;

    public void AddDefaultWeapon(int profession, string weapon) => default_weapon[profession] = weapon;

    private static string WithSuffix(string name) => name.EndsWith(SUFFIX_ASSETS, StringComparison.Ordinal) ? name : name + SUFFIX_ASSETS;

    private void ParseJson()
    {
        m_totalPackage = 0;
        foreach (var fields in Lines($"txt/{GlobalPath.languageName}/tb_subpackage_{GlobalPath.platType}_trans", 3))
        {
            // The second field must be a number too, though its value isn't kept.
            if (!int.TryParse(fields[0], CultureInfo.InvariantCulture, out var number) || !int.TryParse(fields[1], CultureInfo.InvariantCulture, out _))
            {
                Log.Error($"The list of sub-packages holds a bad line: {string.Join('|', fields)}");
                continue;
            }
            if (!m_dic_package_assets.TryGetValue(number, out var assets))
                m_dic_package_assets[number] = assets = [];
            assets.Add(fields[2]);
            m_totalPackage = Math.Max(m_totalPackage, number);
        }
        foreach (var fields in Lines($"txt/{GlobalPath.languageName}/list_asset_first", 2))
        {
            // On a duplicate the earlier entry stays.
            if (!m_dic_first_assets.TryAdd(fields[0], fields[1]))
                Log.Error($"The list of first assets names {fields[0]} twice.");
        }
    }

    /// <summary>
    /// Runs only as the caller's loop advances. A missing list is logged and yields nothing, so its
    /// dictionary stays empty; short lines are logged and skipped, while surplus fields are let
    /// through.
    /// </summary>
    private static IEnumerable<string[]> Lines(string resource, int fieldCount)
    {
        if (TextResources.Read(resource) is not { } text)
        {
            Log.Error($"The package lacks the list {resource}.");
            yield break;
        }
        foreach (var line in text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            var fields = line.Split('|');
            if (fields.Length >= fieldCount)
                yield return fields;
            else
                Log.Error($"The list {resource} holds a bad line: {line}");
        }
    }
}
