using System.Runtime.CompilerServices;
using Engine;

namespace Client;

/// <summary>
/// A member that others call already and whose real work is still to come. Its body says so through <see cref="NotBuilt"/>,
/// which logs the name once and gives the answer that means "nothing".
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Class)]
public sealed class NotBuiltAttribute : Attribute;

public static class NotBuilt
{
    private static readonly HashSet<string> Told = [];

    public static void Note([CallerFilePath] string file = "", [CallerMemberName] string member = "")
    {
        var name = $"{Path.GetFileNameWithoutExtension(file)}.{member}";
        if (Told.Add(name))
            Log.Info($"not built yet: {name}");
    }

    public static T Answer<T>(T nothing, [CallerFilePath] string file = "", [CallerMemberName] string member = "")
    {
        Note(file, member);
        return nothing;
    }
}
