using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>
/// Finds what can't be read in the realm's tables and maps, values of the wrong kind, and the ids and names there that lead nowhere: a monster's
/// skill, the file of a model. Errors have the form that the build and editors understand.
/// </summary>
public sealed partial class TableCheck
{
    private const string Map = "maps";

    /// <summary>
    /// Where rows name something else, and what that is: a row of a table, or a file of the package. "*" in a path is each entry; braces in a
    /// file's name hold the value itself, or what the row says under that key.
    /// </summary>
    private static readonly (string Table, string Path, string Target)[] References =
    [
        ("tb_monster", "jid", "model/{}.ab"), ("tb_monster", "skills.*", "tb_monster_skill"), ("tb_monster", "drops.*.item", "item"), ("tb_monster", "till", "task"),
        .. Skills("tb_player_skill"), .. Skills("tb_monster_skill"), .. Skills("tb_servant_skill"),
        ("tb_buff", "effect", "playerHanger"), ("tb_buff", "bianxingFile", "model/{}.ab"),
        ("career", "clothes.*", "item"), ("career", "skills.*.id", "tb_player_skill"),
        ("item", "modelFile", "model/{}.ab"), ("item", "skills.*", "tb_servant_skill"), ("item", "seats", "comount_config"),
        ("item", "home", Map), ("item", "drop_effect", "effect"),
        ("task", "after", "task"), ("task", "giver", "tb_monster"), ("task", "taker", "tb_monster"), ("task", "kill.id", "tb_monster"),
        ("task", "get.id", "item"), ("task", "lead.id", "item"), ("task", "reach.id", Map), ("task", "fly.id", Map), ("task", "where.map", Map),
        ("task", "mirror", Map), ("task", "gifts.*.item", "item"),
        ("effect", "path", "{floder}/{}.ab"), ("effect", "sub_ids.*", "effect"),
        ("playerHanger", "fileName", "{floder}/{}.ab"), ("comount_config", "fileName", "{floder}/{}.ab"),
        ("cloakInfo", "illusion", "playerHanger"), ("wing", "", "mounts/{}.ab"), ("wanderer", "map", Map), ("wanderer", "career", "career"),
        ("sound", "fileName", "audio/{}.ab"), ("acting", "endPos.1", Map),
        (Map, "music", "sound"), (Map, "npcs.*.id", "tb_monster"), (Map, "monsters.*.id", "tb_monster"), (Map, "gather.*.id", "tb_monster"),
        (Map, "exits.*.map", Map), (Map, "walls.*.task", "task"), (Map, "effects.*.effect", "effects/scsEffects/{}.ab"),
    ];

    private readonly List<string> _errors = [];
    private readonly List<(string Table, string File, string Id, object? Row)> _rows = [];
    private readonly HashSet<(string Table, string Id)> _known = [];
    private readonly HashSet<string> _files;
    private readonly IReadOnlySet<string> _names = ScriptCheck.Globals([]);

    private TableCheck(string realm, IEnumerable<string> files)
    {
        _files = new HashSet<string>(files, StringComparer.OrdinalIgnoreCase);
        foreach (var file in Directory.GetFiles(Path.Combine(realm, "tables")).Order(StringComparer.Ordinal))
        {
            if (Read(file) is not { } table)
                continue;
            foreach (var (id, row) in table.Entries)
                Add(Path.GetFileNameWithoutExtension(file), file, id, row);
        }
        foreach (var file in Directory.GetFiles(Path.Combine(realm, Map), "*.lua").Order(StringComparer.Ordinal))
        {
            if (Read(file) is not { } map)
                continue;
            var id = $"{map.Number("id")}";
            if (_known.Contains((Map, id)))
                Tell(file, "id", "id", id, $"there is another map {id}");
            Add(Map, file, id, map);
        }
    }

    /// <param name="files">All that the package holds beside scripts and tables, such as "model/wolf.ab".</param>
    public static IReadOnlyList<string> Errors(string realm, IEnumerable<string> files)
    {
        var check = new TableCheck(realm, files);
        // What an unreadable table holds is not known.
        if (check._errors.Count == 0)
        {
            foreach (var (table, path, target) in References)
                check.Follow(table, path, target);
            check.FindIcons();
            check.FindLooks();
            check.CompareKinds();
        }
        return check._errors;
    }

    private static IEnumerable<(string, string, string)> Skills(string table) =>
        new[] { "actionEffect", "injuryEffect", "targetEffect", "everyEffect", "everyHurtEffect" }.Select(key => (table, $"{key}.*", "effect"))
            .Append((table, "sound.*", "sound"))
            .Append((table, "buff", "tb_buff"));

    private void Add(string table, string file, string id, object? row)
    {
        _known.Add((table, id));
        _rows.Add((table, file, id, row));
    }

    private Table? Read(string file)
    {
        try
        {
            var table = Path.GetExtension(file) is ".lua" or ".json" ? Table.Load(file) : null;
            // A text without its quotes is nil to Lua: the row would lack it.
            if (Path.GetExtension(file) == ".lua")
            {
                var code = File.ReadAllText(file);
                _errors.AddRange(ScriptCheck.Errors(code, _names).Select(error => file + error));
                FindTwins(file, ScriptCheck.WithoutTexts(code));
            }
            return table;
        }
        catch (InvalidDataException problem)
        {
            _errors.Add(problem.Message);
            return null;
        }
    }

    /// <summary>Of two rows with one number Lua keeps the last and says nothing: a copy of a neighbour that has kept its number would take its place.</summary>
    private void FindTwins(string file, string code)
    {
        var keys = new HashSet<string>();
        var (depth, at) = (0, Math.Max(code.LastIndexOf("\nreturn ", StringComparison.Ordinal), 0));
        foreach (Match key in Key().Matches(code, at))
        {
            depth += code.AsSpan(at, key.Index - at).Count('{') - code.AsSpan(at, key.Index - at).Count('}');
            at = key.Index;
            if (depth == 1 && !keys.Add(key.Groups["key"].Value))
                _errors.Add($"{file}{PlaceOf(code, at)}: error TABLE: there is another row {key.Groups["key"].Value}");
        }
    }

    private void Follow(string table, string path, string target)
    {
        var keys = path.Split('.', StringSplitOptions.RemoveEmptyEntries);
        foreach (var (_, file, id, row) in _rows.Where(row => row.Table == table))
        {
            foreach (var value in ValuesAt(row, keys).Distinct())
            {
                var name = Braces().Replace(target, part => part.Groups[1].Length == 0 ? value : (row as Table)?.Text(part.Groups[1].Value) ?? "").TrimStart('/');
                if (target.Contains('{') ? !_files.Contains(name) : !_known.Contains((target, value)))
                    Tell(file, id, keys.LastOrDefault(static key => key != "*") ?? "", value, target.Contains('{') ? $"the package has no file {name}" : $"{target} has no row {value}");
            }
        }
    }

    /// <summary>Each skill that a hero can learn has a button.</summary>
    private void FindIcons()
    {
        var icons = Art.SkillIcons.All().Concat(Art.ThingIcons.All()).Select(static icon => icon.Name).ToHashSet();
        var learnt = _rows.Where(static row => row.Table == "career").SelectMany(static row => ValuesAt(row.Row, new[] { "skills", "*", "id" })).ToHashSet();
        Find("tb_player_skill", learnt.Contains, "skill", "the button of skill", "SkillIcons");
        Find("item", static _ => true, "item", "item", "ThingIcons");

        void Find(string table, Predicate<string> isShown, string prefix, string what, string source)
        {
            foreach (var (_, file, id, row) in _rows.Where(row => row.Table == table && isShown(row.Id)))
            {
                var icon = (row as Table)?.Text("icon") is { Length: > 0 } own ? own : prefix + id;
                if (!icons.Contains(icon))
                    Tell(file, id, "icon", icon, $"there is no picture {icon} for {what} {id}: name another one as its icon, or draw it in art/interface/{source}.cs");
            }
        }
    }

    /// <summary>What is worn is seen. Weapons and clothes name their models themselves, and all boots look alike.</summary>
    private void FindLooks()
    {
        // The client counts the looks of banners from here.
        const int FirstBanner = 1_100_000;
        foreach (var (_, file, id, row) in _rows.Where(static row => row.Table == "item"))
        {
            if (row is not Table thing || thing.Text("wear") is "" or "weapon" or "clothes" or "boots" || thing.Has("seats"))
                continue;
            var place = thing.Text("wear");
            var table = place switch { "wing" => "wing", "cloak" => "cloakInfo", _ => "playerHanger" };
            var shape = ValuesAt(thing, new[] { "shape" }).FirstOrDefault(id);
            if (place == "longmai_shape")
                shape = $"{int.Parse(shape) + FirstBanner}";
            if (!_known.Contains((table, shape)))
                Tell(file, id, "wear", place, $"nobody would see item {id}: {table} has no row {shape}");
        }
    }

    /// <summary>Whoever reads a number takes life = "240" for 0. Right is what most rows have under that name.</summary>
    private void CompareKinds()
    {
        var values = _rows.Where(static row => row.Row is Table)
            .SelectMany(static row => ((Table)row.Row!).Entries.Select(entry => (row.Table, row.File, row.Id, Key: entry.Name, entry.Value, Kind: KindOf(entry.Value))))
            .Where(static value => !char.IsDigit(value.Key[0]));
        foreach (var column in values.GroupBy(static value => (value.Table, value.Key)))
        {
            var kinds = column.GroupBy(static value => value.Kind).OrderByDescending(static kind => kind.Count()).ToList();
            foreach (var (_, file, id, key, value, kind) in kinds.Where(kind => kind.Count() < kinds[0].Count()).SelectMany(static kind => kind))
                Tell(file, id, key, $"{value}", $"{key} is a {kind} here, and a {kinds[0].Key} in other rows");
        }
    }

    // Rows may say true for 1.
    private static string KindOf(object? value) => value is string ? "text" : value is Table ? "table" : "number";

    /// <summary>Texts and numbers at a path below a value. 0 and "" are nobody and nothing.</summary>
    private static IEnumerable<string> ValuesAt(object? value, ReadOnlyMemory<string> path) => value switch
    {
        Table table when path.Length > 0 => table.Entries
            .Where(entry => path.Span[0] == "*" || path.Span[0] == entry.Name)
            .SelectMany(entry => ValuesAt(entry.Value, path[1..])),
        string { Length: > 0 } or double and not 0 when path.Length == 0 => [$"{value}"],
        _ => [],
    };

    /// <summary>The place is sought in the text: a table remembers no lines. Rows that a function makes name only themselves.</summary>
    private void Tell(string file, string id, string key, string value, string problem)
    {
        var code = File.ReadAllText(file);
        var row = Regex.Match(code, $"""(?<=^\s*)(?:\["?|"?){Regex.Escape(id)}\b""", RegexOptions.Multiline);
        var start = row.Success ? row.Index : 0;
        var exact = new Regex($"""\b{key}"?\s*[=:][^=:]*?(?<!\w){Regex.Escape(value)}(?!\w)""").Match(code, start);
        var at = exact.Success ? exact.Index + exact.Length - value.Length : start;
        _errors.Add($"{file}{PlaceOf(code, at)}: error TABLE: {problem}");
    }

    private static string PlaceOf(string code, int at) => $"({code.AsSpan(0, at).Count('\n') + 1},{at - code.LastIndexOf('\n', Math.Max(at - 1, 0))})";

    [GeneratedRegex(@"(?:\[(?<key>\d+)\]|\b(?<key>[A-Za-z_]\w*))\s*=(?!=)")]
    private static partial Regex Key();

    [GeneratedRegex(@"\{(\w*)\}")]
    private static partial Regex Braces();
}
