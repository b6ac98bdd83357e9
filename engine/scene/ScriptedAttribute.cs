namespace Engine;

/// <summary>
/// Shows a class to the scripts under its short name, with all its public members; <see cref="UnscriptedAttribute"/> takes one
/// out. The build writes the wrappers. Members of the framework keep their exact names; members of the engine's own types begin
/// with a small letter, as Lua code does: <c>thing.localPosition</c>, <c>thing:find("hand")</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ScriptedAttribute : Attribute;

/// <summary>Keeps a public member of a scripted class away from the scripts.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field | AttributeTargets.Constructor | AttributeTargets.Class)]
public sealed class UnscriptedAttribute : Attribute;

/// <summary>Shows a type that we can't mark, such as a vector, to the scripts.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public sealed class ScriptedTypeAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
