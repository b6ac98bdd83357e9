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
    private static readonly List<ScriptClass> Registered = [];

    public string Name { get; } = name;

    public Type Type { get; } = type;

    public IReadOnlyList<ScriptMember> Members { get; } = members;

    public static IReadOnlyList<ScriptClass> All => Registered;

    public static void Register(ScriptClass scriptClass) => Registered.Add(scriptClass);
}
