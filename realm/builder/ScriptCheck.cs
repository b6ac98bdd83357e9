using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>
/// Finds what Lua can't read, and what scripts ask of the framework's classes and would not get: <c>OperateAlert.shwo("...")</c>.
/// Errors have the form that the build and editors understand.
/// </summary>
public static partial class ScriptCheck
{
    /// <param name="client">The assembly whose classes the scripts see, beside the engine's.</param>
    public static IEnumerable<string> Errors(string folder, string client)
    {
        Register(client);
        return Directory.GetFiles(folder, "*.lua", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(static file => Errors(File.ReadAllText(file)).Select(error => file + error));
    }

    /// <summary>Makes the client's classes known: an assembly tells of them when it begins to run.</summary>
    internal static void Register(string client) => RuntimeHelpers.RunModuleConstructor(Assembly.LoadFrom(Path.GetFullPath(client)).ManifestModule.ModuleHandle);

    /// <summary>The errors in a piece of code, each beginning with its line and column.</summary>
    public static IEnumerable<string> Errors(string code)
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
        // Lines stay where they are.
        code = Texts().Replace(code, static text => NotNewline().Replace(text.Value, " "));
        return UnknownMembers(code).Concat(ChangedCopies(code)).Order().Select(mistake =>
        {
            var line = code.AsSpan(0, mistake.Index).Count('\n') + 1;
            var column = mistake.Index - code.LastIndexOf('\n', mistake.Index);
            return $"({line},{column}): error SCRIPT: {mistake.Text}";
        });
    }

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

    // A script may use the name of a class for something of its own.
    [GeneratedRegex(@"(?<=\blocal\s+(?:function\s+)?)[A-Za-z_]\w*(?:\s*,\s*[A-Za-z_]\w*)*")]
    private static partial Regex Locals();

    [GeneratedRegex(@"(?<=\.)(?<member>[a-z]+[A-Z]\w*)\.[A-Za-z]\w*\s*=(?!=)")]
    private static partial Regex PartSet();

    // A class and its member, and a member of its one instance.
    [GeneratedRegex(@"(?<![\w.:])(?<class>[A-Z]\w*)\s*[.:]\s*(?:(?<member>getInstance|getInstace|instance|Instance)(?:\(\))?\s*[:.]\s*)?(?<member>[A-Za-z_]\w*)")]
    private static partial Regex Use();
}
