using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Leaves a public property or field out of what copies and bundles carry.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotDataAttribute : Attribute;

/// <summary>One public writable property or field of a class whose objects are copied or stored.</summary>
public sealed class DataMember
{
    private static readonly ConcurrentDictionary<Type, IReadOnlyList<DataMember>> Known = [];

    private readonly PropertyInfo? _property;
    private readonly FieldInfo? _field;

    private DataMember(MemberInfo member)
    {
        _property = member as PropertyInfo;
        _field = member as FieldInfo;
        Name = member.Name;
        Type = _property?.PropertyType ?? _field!.FieldType;
    }

    public string Name { get; }

    public Type Type { get; }

    public object? Get(object from) => _property != null ? _property.GetValue(from) : _field!.GetValue(from);

    public void Set(object on, object? value)
    {
        if (_property != null)
            _property.SetValue(on, value);
        else
            _field!.SetValue(on, value);
    }

    /// <summary>The data of a class in the order of the names, so that files don't change with the source.</summary>
    public static IReadOnlyList<DataMember> Of(Type type) => Known.GetOrAdd(type, Find);

    /// <summary>An object for data of its class to be set on.</summary>
    internal static object Make(Type type) => type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null
        ? Activator.CreateInstance(type)!
        : RuntimeHelpers.GetUninitializedObject(type);

    private static IReadOnlyList<DataMember> Find(Type type)
    {
        const BindingFlags Visible = BindingFlags.Instance | BindingFlags.Public;
        var properties = type.GetProperties(Visible).Where(property =>
            property.GetMethod is { IsPublic: true } && property.SetMethod is { IsPublic: true }
            && property.GetIndexParameters().Length == 0);
        var fields = type.GetFields(Visible).Where(field => !field.IsInitOnly);
        return properties.Cast<MemberInfo>().Concat(fields)
            .Where(member => member.GetCustomAttribute<NotDataAttribute>(inherit: true) == null
                && !typeof(Delegate).IsAssignableFrom((member as PropertyInfo)?.PropertyType ?? ((FieldInfo)member).FieldType))
            .OrderBy(member => member.Name, StringComparer.Ordinal)
            .Select(member => new DataMember(member))
            .ToArray();
    }
}
