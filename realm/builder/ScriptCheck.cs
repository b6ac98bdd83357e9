using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;

namespace Builder;

/// <summary>
/// Finds what scripts ask of the framework's classes and would not get: <c>OperateAlert.shwo("...")</c>. Errors have the form that
/// the build and editors understand.
/// </summary>
public static partial class ScriptCheck
{
    /// <param name="client">The assembly whose classes the scripts see, beside the engine's.</param>
    /// <returns>How many errors there were.</returns>
    public static int Run(string folder, string client)
    {
        RuntimeHelpers.RunModuleConstructor(Assembly.LoadFrom(Path.GetFullPath(client)).ManifestModule.ModuleHandle);
        var classes = ScriptClass.All.ToDictionary(static known => known.Name);
        var errors = 0;
        foreach (var file in Directory.GetFiles(folder, "*.lua", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var lines = WithoutTexts(File.ReadAllText(file)).Split('\n');
            for (var i = 0; i < lines.Length; i++)
            {
                foreach (Match use in Use().Matches(lines[i]))
                {
                    var (name, member) = (use.Groups["class"].Value, use.Groups["member"].Value);
                    if (!classes.TryGetValue(name, out var found) || HasMember(found, member))
                        continue;
                    Console.Error.WriteLine($"{file}({i + 1},{use.Index + 1}): error SCRIPT: {name} has no member \"{member}\"");
                    errors++;
                }
            }
        }
        return errors;
    }

    private static bool HasMember(ScriptClass scriptClass, string member)
    {
        for (var type = scriptClass.Type; type != null; type = type.BaseType)
        {
            if (ScriptClass.All.FirstOrDefault(known => known.Type == type)?.Members.Any(known => known.Name == member) == true)
                return true;
        }
        return false;
    }

    /// <summary>The code alone; lines stay where they are.</summary>
    private static string WithoutTexts(string code) => Texts().Replace(code, static text => new string([.. text.Value.Select(static letter => letter == '\n' ? '\n' : ' ')]));

    [GeneratedRegex("""--\[\[.*?\]\]|--[^\n]*|\[\[.*?\]\]|"(?:\\.|[^"\\\n])*"|'(?:\\.|[^'\\\n])*'""", RegexOptions.Singleline)]
    private static partial Regex Texts();

    // A class and its member, or a member of its one instance.
    [GeneratedRegex(@"(?<![\w.:])(?<class>[A-Z]\w*)(?:\.(?:getInstance|getInstace|instance)(?:\(\))?:|[.:])(?<member>[A-Za-z_]\w*)")]
    private static partial Regex Use();
}
