using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>
/// The projects that build on this one. Each announces its scripted classes and plugs itself in when it is first used, which may be later
/// than a script or a message asks for it: so all that the program refers to are woken at once.
/// </summary>
internal static class Projects
{
    private static readonly string Own = typeof(Projects).Assembly.GetName().Name!;

    /// <summary>This one first.</summary>
    public static IReadOnlyList<Assembly> All { get; } = [typeof(Projects).Assembly, .. AppDomain.CurrentDomain.GetAssemblies().SelectMany(Above).Distinct()];

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Nobody else would be there before the first script and the first message.")]
    internal static void Wake()
    {
        foreach (var project in All)
            RuntimeHelpers.RunModuleConstructor(project.ManifestModule.ModuleHandle);
    }

    private static bool IsAbove(Assembly project) => Array.Exists(project.GetReferencedAssemblies(), static name => name.Name == Own);

    private static IEnumerable<Assembly> Above(Assembly project) => !IsAbove(project) ? [] : project.GetReferencedAssemblies()
        .Where(static name => name.Name!.Split('.')[0] is not ("System" or "Microsoft" or "netstandard"))
        .Select(static name => Assembly.Load(name))
        .Where(IsAbove)
        .Append(project);
}
