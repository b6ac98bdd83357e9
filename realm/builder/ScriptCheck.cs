using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>
/// Finds what Lua can't read, names that nothing gives a meaning, and what scripts ask of the framework's classes and would not get:
/// <c>OperateAlert.shwo("...")</c>.
/// Errors have the form that the build and editors understand.
/// </summary>
public static partial class ScriptCheck
{
    // Those of the framework, and the tables that maps become.
    private static readonly string[] OtherModules = ["pb2", "struct", "cjson", "cjson.safe", "tb_scene", "other_scene_effect"];

    /// <param name="client">The assembly whose classes the scripts see, beside the engine's.</param>
    public static IEnumerable<string> Errors(string realm, string client)
    {
        Register(client);
        var scripts = Directory.GetFiles(Path.Combine(realm, "scripts"), "*.lua", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(static file => (File: file, Code: File.ReadAllText(file))).ToList();
        var globals = Globals(scripts.Select(static script => script.Code));
        var modules = scripts.Select(static script => script.File).Concat(Directory.GetFiles(Path.Combine(realm, "tables")))
            .Select(static file => Path.GetFileNameWithoutExtension(file)).Concat(OtherModules).ToHashSet();
        return scripts.SelectMany(script => Errors(script.Code, globals, modules).Select(error => script.File + error));
    }

    /// <summary>What every script may name: what Lua and the framework bring, and what scripts themselves set.</summary>
    public static IReadOnlySet<string> Globals(IEnumerable<string> scripts)
    {
        using var lua = new LuaState(static _ => null);
        lua.Start();
        var known = (string)lua.Run("local names = {} for name in pairs(_G) do names[#names + 1] = name end return table.concat(names, ' ')")[0]!;
        var set = scripts.Select(WithoutTexts).SelectMany(static code => Global().Matches(code).Concat(Several().Matches(code))).SelectMany(static found => Word().Matches(found.Value));
        return known.Split(' ').Append("_ENV").Concat(set.Select(static name => name.Value)).ToHashSet();
    }

    /// <summary>Makes the client's classes known: an assembly tells of them when it begins to run.</summary>
    internal static void Register(string client) => RuntimeHelpers.RunModuleConstructor(Assembly.LoadFrom(Path.GetFullPath(client)).ManifestModule.ModuleHandle);

    /// <summary>The errors in a piece of code, each beginning with its line and column.</summary>
    /// <param name="globals">Without them unknown names are none.</param>
    /// <param name="modules">What scripts can require; anything, where it is not said.</param>
    public static IEnumerable<string> Errors(string code, IReadOnlySet<string>? globals = null, IReadOnlySet<string>? modules = null)
    {
        using (var lua = new LuaState(static _ => null))
        {
            lua.SetGlobal("code", code);
            // ":3: '}' expected near 'x'"
            if (lua.Run("local _, problem = load(code, '=') return problem")[0] is string problem)
            {
                var parts = problem.Split(':', 3);
                return [$"({parts[1]},1): error SCRIPT:{parts[2]}"];
            }
        }
        var unknown = modules == null ? [] : UnknownModules(code, modules).ToList();
        code = WithoutTexts(code);
        return UnknownMembers(code).Concat(ChangedCopies(code)).Concat(globals == null ? [] : UnknownNames(code, globals)).Concat(unknown).Order().Select(mistake =>
        {
            var line = code.AsSpan(0, mistake.Index).Count('\n') + 1;
            var column = mistake.Index - code.LastIndexOf('\n', mistake.Index);
            return $"({line},{column}): error SCRIPT: {mistake.Text}";
        });
    }

    /// <summary>Blanks texts and comments. All that Lua runs stays at its place.</summary>
    internal static string WithoutTexts(string code) => Texts().Replace(code, static text => NotNewline().Replace(text.Value, " "));

    private static IEnumerable<(int Index, string Text)> UnknownMembers(string code)
    {
        var own = Locals().Matches(code).SelectMany(static found => found.Value.Split([' ', ',', '\n'])).ToHashSet();
        foreach (Match use in Use().Matches(code))
        {
            var name = use.Groups["class"].Value;
            if (own.Contains(name) || ScriptClass.Find(name) is not { } scriptClass)
                continue;
            foreach (var member in use.Groups["member"].Captures.Where(member => !scriptClass.AllNames.Contains(member.Value)))
                yield return (member.Index, Spelling.NoMember(name, member.Value, scriptClass.AllNames));
        }
    }

    /// <summary>The framework finds scripts by their names alone, whatever folder stands before.</summary>
    private static IEnumerable<(int Index, string Text)> UnknownModules(string code, IReadOnlySet<string> modules) => Required().Matches(code)
        .Where(module => !modules.Contains(module.Value) && !modules.Contains(module.Value.Split('.', '/')[^1]))
        .Select(static module => (module.Index, $"there is no script or table \"{module.Value}\""));

    /// <summary>To Lua such a name is nil, which shows only when its line runs, or never. One that the file declares anywhere counts as known.</summary>
    private static IEnumerable<(int Index, string Text)> UnknownNames(string code, IReadOnlySet<string> globals)
    {
        var own = Locals().Matches(code).Concat(Parameters().Matches(code)).SelectMany(static found => Word().Matches(found.Value)).Select(static word => word.Value).ToHashSet();
        return Name().Matches(code).Where(name => !own.Contains(name.Value) && !globals.Contains(name.Value))
            .Select(static name => (name.Index, $"nothing has the name \"{name.Value}\""));
    }

    /// <summary>thing.localPosition.x = 5 moves nothing. Members of one word are left alone: scripts have such tables of their own.</summary>
    private static IEnumerable<(int Index, string Text)> ChangedCopies(string code) => PartSet().Matches(code)
        .Select(static found => found.Groups["member"])
        .Where(static member => ScriptClass.All.Any(known => known.Members.Any(one => one.Name == member.Value && one.Kind == ScriptMemberKind.Getter)
            && ScriptNames.TypeOf(known.Type, member.Value) is { IsValueType: true, IsPrimitive: false }))
        .Select(static member => (member.Index, $"{member.Value} is a copy, of which this changes a part: set it as a whole"));

    [GeneratedRegex("""(?:--)?\[(?<level>=*)\[.*?\]\k<level>\]|--[^\n]*|"(?:\\.|[^"\\\n])*"|'(?:\\.|[^'\\\n])*'""", RegexOptions.Singleline)]
    private static partial Regex Texts();

    [GeneratedRegex("[^\n]")]
    private static partial Regex NotNewline();

    // Not in a comment, and not the beginning of a name.
    [GeneratedRegex("""(?<=^(?:(?!--)[^\n])*\brequire\s*\(?\s*["'])[^"'\n]+(?=["'](?!\s*\.\.))""", RegexOptions.Multiline)]
    private static partial Regex Required();

    // A script may use the name of a class for something of its own.
    [GeneratedRegex(@"(?<=\blocal\s+(?:function\s+)?)[A-Za-z_]\w*(?:\s*(?:,|<\w+>)\s*\w*)*")]
    private static partial Regex Locals();

    [GeneratedRegex(@"(?<=\bfunction\b[^(\n]*\()[^)]*|(?<=\bfor\s)[\w\s,]+?(?=\s*=|\sin\b)")]
    private static partial Regex Parameters();

    // Functions, and what is set. After a bracket or comma that is the key of a table,
    [GeneratedRegex(@"(?<=(?<!\blocal\s+)\bfunction\s+|\b_G\.)\w+(?=\s*(?:\(|=(?!=)))|(?<!\w|[{,.:]\s*|\b(?:local|for)\s+)[A-Za-z_]\w*(?=\s*=(?!=))")]
    private static partial Regex Global();

    // unless a line begins with several names.
    [GeneratedRegex(@"^[ \t]*\w+(?:[ \t]*,[ \t]*\w+)+(?=[ \t]*=(?!=))", RegexOptions.Multiline)]
    private static partial Regex Several();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    // Neither a member, nor a key or something that is set here, nor a label, nor a word of the language.
    [GeneratedRegex(@"(?<![\w.:]|(?<!\.)\.\s+|:\s+|\bgoto\s+)(?!(?:and|break|do|else|elseif|end|false|for|function|goto|if|in|local|nil|not|or|repeat|return|self|then|true|until|while)\b)[A-Za-z_]\w*\b(?!\s*=(?!=))")]
    private static partial Regex Name();

    [GeneratedRegex(@"(?<=\.)(?<member>[a-z]+[A-Z]\w*)\.[A-Za-z]\w*\s*=(?!=)")]
    private static partial Regex PartSet();

    // A class and its member, and a member of its one instance.
    [GeneratedRegex(@"(?<![\w.:])(?<class>[A-Z]\w*)\s*[.:]\s*(?:(?<member>getInstance|getInstace|instance|Instance)(?:\(\))?\s*[:.]\s*)?(?<member>[A-Za-z_]\w*)")]
    private static partial Regex Use();
}
