/*
 * Builds one text of Lua annotations and comment lines, partly by reflection over script classes
 * and enums, partly by regular expressions over the source files. All is the way in: it registers
 * the client's assembly, then fills a template with enums, commands, events and classes, in that
 * order. Describe writes one class and relies on Form for signatures, TypeOf for fields and
 * Numbers for enum values. Nothing is stored here, but ScriptClass.All is shared, so registration
 * has to come before it is read.
 */
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>
/// Writes down all classes that scripts see, with members, parameters and answers, in the form from which editors learn them, the numbers
/// of commands and the events.
/// </summary>
public static partial class ScriptNames
{
    /// <param name="sources">The folder with everything, for the commands that the realm names and the events.</param>
    /// <param name="client">The assembly whose classes the scripts see, beside the engine's.</param>
    public static string All(string sources, string client)
    {
        // Has to run before ScriptClass.All is read below, so that the client's classes are
        // described beside the engine's.
        ScriptCheck.Register(client);
        // Scripts write the values of these as numbers.
        var numbers = typeof(ScriptClass).Assembly.GetExportedTypes().Where(static type => type.IsEnum && type.Name.StartsWith("Ui", StringComparison.Ordinal));
        // The pieces bring their own line ends. Describe starts with an empty line, which is why
        // the classes follow the events directly.
        return $"""
            ---@meta
            {string.Concat(numbers.Select(static type => $"-- {type.Name}:{Numbers(type)}\n"))}
            -- Commands for LuaUtil.setValue and getValue, by their names in commands.lua:
            {string.Concat(Commands(Path.Combine(sources, "realm/scripts/main/commands.lua")))}
            -- Events of MsgUtil, and which files raise or hear them:
            {string.Concat(Events(sources))}{string.Concat(ScriptClass.All.OrderBy(static known => known.Name, StringComparer.Ordinal).Select(Describe))}
            """;
    }

    /// <summary>
    /// Takes lines as they stand, without parsing Lua: indented by spaces, a name, digits and a
    /// comma. "    jump = 12," becomes "-- commands.jump = 12,".
    /// </summary>
    private static IEnumerable<string> Commands(string script) => File.ReadLines(script)
        .Where(static line => Command().IsMatch(line))
        .Select(static line => $"-- commands.{line.Trim()}\n");

    /// <summary>
    /// Folders are compared by whole name over the full path, so a sources folder that itself lies
    /// below "bin", "obj" or "tests" yields no events. Files are listed by bare name, and two of
    /// the same name in different folders appear once.
    /// </summary>
    private static IEnumerable<string> Events(string sources) => new[] { "*.cs", "*.lua" }
        .SelectMany(kind => Directory.GetFiles(sources, kind, SearchOption.AllDirectories))
        .Where(static file => !file.Split('/', '\\').Any(static folder => folder is "bin" or "obj" or "tests"))
        .SelectMany(static file => Event().Matches(File.ReadAllText(file)).Select(use => (Name: use.Groups["name"].Value, File: Path.GetFileName(file))))
        .GroupBy(static use => use.Name, static use => use.File)
        .OrderBy(static uses => uses.Key, StringComparer.Ordinal)
        .Select(static uses => $"-- {uses.Key}: {string.Join(", ", uses.Distinct().Order(StringComparer.Ordinal))}\n");

    private static string Describe(ScriptClass scriptClass)
    {
        var text = new StringBuilder($"\n---@class {scriptClass.Name}{(scriptClass.Base is { } above ? $" : {above.Name}" : "")}\n");
        // Overloads share a name, so the first member stands for them and MethodsOf fetches the
        // rest.
        foreach (var member in scriptClass.Members.Where(static member => member.Kind != ScriptMemberKind.Operator).DistinctBy(static member => member.Name))
        {
            if (member.Kind == ScriptMemberKind.Constructor)
                text.AppendJoin("", scriptClass.MethodsOf(member.Name).Select(method => $"---@overload {Form(method, scriptClass.Name)}\n"));
            else if (member.Kind is ScriptMemberKind.Method or ScriptMemberKind.StaticMethod)
                text.Append($"---@field {member.Name} {string.Join(" | ", scriptClass.MethodsOf(member.Name).Select(static method => Form(method, LuaText.KindOf(((MethodInfo)method).ReturnType))))}\n");
            else if (TypeOf(scriptClass.Type, member.Name) is var type)
                text.Append($"---@field {member.Name} {LuaText.KindOf(type)}{(type.IsEnum ? Numbers(type) : "")}\n");
        }
        return text.Append($"{scriptClass.Name} = {{}}\n").ToString();
    }

    /// <summary>
    /// Underlying values are needed because an enum value would print its name: None = 0 and Left =
    /// 1 give " 0 None 1 Left".
    /// </summary>
    private static string Numbers(Type type) => string.Concat(Enum.GetValuesAsUnderlyingType(type).Cast<object>().Select(value => $" {value} {Enum.GetName(type, value)}"));

    private static string Form(MethodBase method, string answer)
    {
        var parameters = ScriptClass.ParametersOf(method).Select(ScriptClass.Describe);
        // Constructors are no MethodInfo, so like static methods they get no self.
        return $"fun({string.Join(", ", method is MethodInfo { IsStatic: false } ? parameters.Prepend("self") : parameters)}){(answer == "Void" ? "" : $": {answer}")}";
    }

    /// <summary>
    /// Case is ignored, and methods of that name are skipped as null. Without a property or field
    /// First throws.
    /// </summary>
    internal static Type TypeOf(Type owner, string member) => owner.GetMember(member, BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.IgnoreCase | BindingFlags.FlattenHierarchy)
        .Select(static found => found is PropertyInfo property ? property.PropertyType : (found as FieldInfo)?.FieldType)
        .First(static type => type != null)!;

    [GeneratedRegex(@"^ +\w+ = [0-9]+,")]
    private static partial Regex Command();

    // As a text, as a constant, and through the short ways that some classes have.
    [GeneratedRegex("""(?:(?<!Lua_)MsgUtil\.\w+\(|\bOn\(|\w+Event = )(?:"(?=[A-Za-z])(?<name>\w+)"|EventsDefine\.(?<name>\w+))""")]
    private static partial Regex Event();
}
