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
    /// <returns>How many errors there were.</returns>
    public static int Run(string folder, string client)
    {
        Register(client);
        var errors = Directory.GetFiles(folder, "*.lua", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal)
            .SelectMany(static file => Errors(File.ReadAllText(file)).Select(error => file + error))
            .ToList();
        errors.ForEach(Console.Error.WriteLine);
        return errors.Count;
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
        return UnknownMembers(code);
    }

    private static IEnumerable<string> UnknownMembers(string code)
    {
        // Lines stay where they are.
        code = Texts().Replace(code, static text => NotNewline().Replace(text.Value, " "));
        var own = Locals().Matches(code).SelectMany(static found => found.Value.Split([' ', ',', '\n'])).ToHashSet();
        foreach (Match use in Use().Matches(code))
        {
            var name = use.Groups["class"].Value;
            if (own.Contains(name) || ScriptClass.Find(name) is not { } scriptClass)
                continue;
            foreach (var member in use.Groups["member"].Captures.Where(member => !scriptClass.AllNames.Contains(member.Value)))
            {
                var line = code.AsSpan(0, member.Index).Count('\n') + 1;
                var column = member.Index - code.LastIndexOf('\n', member.Index);
                yield return $"({line},{column}): error SCRIPT: {Spelling.NoMember(name, member.Value, scriptClass.AllNames)}";
            }
        }
    }

    [GeneratedRegex("""(?:--)?\[(?<level>=*)\[.*?\]\k<level>\]|--[^\n]*|"(?:\\.|[^"\\\n])*"|'(?:\\.|[^'\\\n])*'""", RegexOptions.Singleline)]
    private static partial Regex Texts();

    [GeneratedRegex("[^\n]")]
    private static partial Regex NotNewline();

    // A script may use the name of a class for something of its own.
    [GeneratedRegex(@"(?<=\blocal\s+(?:function\s+)?)[A-Za-z_]\w*(?:\s*,\s*[A-Za-z_]\w*)*")]
    private static partial Regex Locals();

    // A class and its member, and a member of its one instance.
    [GeneratedRegex(@"(?<![\w.:])(?<class>[A-Z]\w*)\s*[.:]\s*(?:(?<member>getInstance|getInstace|instance|Instance)(?:\(\))?\s*[:.]\s*)?(?<member>[A-Za-z_]\w*)")]
    private static partial Regex Use();
}
