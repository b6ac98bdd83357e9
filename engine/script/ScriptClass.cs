using System.Reflection;

namespace Engine;

/// <summary>What a member of a scripted class is to Lua. The letters are those that binding.lua reads.</summary>
public enum ScriptMemberKind
{
    Method = 'm',
    StaticMethod = 's',
    Getter = 'g',
    Setter = 'p',
    StaticGetter = 'G',
    StaticSetter = 'P',
    Constructor = 'c',
    Operator = 'o',
}

/// <param name="Function">The generated function that Lua calls.</param>
public readonly record struct ScriptMember(string Name, ScriptMemberKind Kind, nint Function);

/// <summary>A class as the scripts know it. The build generates one for each marked type and registers it when its assembly loads.</summary>
public sealed class ScriptClass(string name, Type type, ScriptMember[] members)
{
    /// <summary>Its name among the members.</summary>
    public const string Constructor = "new";

    private static readonly List<ScriptClass> Registered = [];

    public string Name { get; } = name;

    public Type Type { get; } = type;

    /// <summary>Its own ones; those of <see cref="Base"/> come on top.</summary>
    public IReadOnlyList<ScriptMember> Members { get; } = members;

    /// <summary>The nearest class above that the scripts know, too.</summary>
    public ScriptClass? Base
    {
        get
        {
            for (var above = Type.BaseType; above != null; above = above.BaseType)
            {
                if (Registered.Find(known => known.Type == above) is { } known)
                    return known;
            }
            return null;
        }
    }

    public static IReadOnlyList<ScriptClass> All => Registered;

    public static void Register(ScriptClass scriptClass) => Registered.Add(scriptClass);

    public static ScriptClass? Find(string? name) => Registered.Find(known => known.Name == name);

    // ---- for authors who have to find out what to call

    public IEnumerable<string> AllNames => Members.Select(static member => member.Name).Concat(Base?.AllNames ?? []).Distinct();

    /// <summary>The ways to call a method, or the class itself: "(posX: number, posY: number)".</summary>
    public IEnumerable<string> FormsOf(string member) => MethodsOf(member).Select(static method => $"({string.Join(", ", ParametersOf(method).Select(Describe))})");

    public IEnumerable<MethodBase> MethodsOf(string member) => (member == Constructor
            ? Type.GetConstructors().Cast<MethodBase>()
            : Type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy)
                .Where(method => IsCalled(method, member) && !method.IsGenericMethod))
        .Where(static method => !method.IsDefined(typeof(UnscriptedAttribute)) && !ParametersOf(method).Any(static parameter => parameter.ParameterType.IsByRefLike))
        .OrderBy(static method => method.GetParameters().Length);

    /// <summary>Those that the script gives.</summary>
    public static ParameterInfo[] ParametersOf(MethodBase method) =>
        [.. method.GetParameters().Where(static parameter => !parameter.IsOut && parameter.ParameterType != typeof(LuaState))];

    public static string Describe(ParameterInfo parameter) => $"{parameter.Name}{(parameter.HasDefaultValue ? "?" : "")}: {LuaText.KindOf(parameter.ParameterType)}";

    /// <summary>Members of the engine's own types begin with a small letter in Lua.</summary>
    private static bool IsCalled(MemberInfo member, string name) =>
        member.Name == name || (member.Name.Length == name.Length && char.ToLowerInvariant(member.Name[0]) == name[0] && member.Name[1..] == name[1..]);
}
