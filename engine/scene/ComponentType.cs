using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Leaves a public property or field out of what copies and bundles carry.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotDataAttribute : Attribute;

internal enum Callback
{
    FixedStep,
    Animate,
    Frame,
    LateFrame,
    DebugGui,
    Paused,
    Focused,
    Quit,
    Switched,
    ParentChanged,
}

/// <summary>What we know of a component class: the callbacks that it overrides, its data, its methods by name.</summary>
public sealed class ComponentType
{
    // Bundles look classes up while they load on a worker.
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = [];

    private readonly Type _type;
    private readonly int _callbacks;
    private readonly Dictionary<string, MethodInvoker?> _methods = [];
    private readonly Dictionary<string, bool> _takesText = [];

    private ComponentType(Type type)
    {
        _type = type;
        foreach (var callback in Enum.GetValues<Callback>())
        {
            var method = type.GetMethod(callback.ToString(), BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public);
            if (method!.DeclaringType != typeof(Component))
                _callbacks |= 1 << (int)callback;
        }
        Data = DataMember.Of(type);
    }

    /// <summary>The data members in the order of their names, so that files don't change with the source.</summary>
    public IReadOnlyList<DataMember> Data { get; }

    public static ComponentType Of(Component component) => Of(component.GetType());

    public static ComponentType Of(Type type) => Known.GetOrAdd(type, static type => new ComponentType(type));

    internal bool Has(Callback callback) => (_callbacks & (1 << (int)callback)) != 0;

    /// <summary>Calls a public method without parameters or with one text.</summary>
    internal void Send(Component component, string method, string? text)
    {
        if (!_methods.TryGetValue(method, out var invoker))
            invoker = FindMethod(method);
        if (invoker == null)
            return;
        try
        {
            if (_takesText[method])
                invoker.Invoke(component, text);
            else
                invoker.Invoke(component);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"{component}.{method}");
        }
    }

    private MethodInvoker? FindMethod(string name)
    {
        var found = _type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(candidate => candidate.Name == name && candidate.DeclaringType != typeof(object))
            .FirstOrDefault(candidate => candidate.GetParameters() is [] or [{ ParameterType.FullName: "System.String" }]);
        _takesText[name] = found?.GetParameters().Length == 1;
        return _methods[name] = found == null ? null : MethodInvoker.Create(found);
    }
}

/// <summary>One public writable property or field of a class whose objects are copied or stored.</summary>
public sealed class DataMember
{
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

    public static IReadOnlyList<DataMember> Of(Type type)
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
