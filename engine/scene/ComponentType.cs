/*
 * Reflects over a component class once and keeps the result for all its instances. Overridden
 * callbacks become bits in a mask, which FrameCalls and Component ask through Has to skip classes
 * that don't override a callback. Send works apart from that: it finds a public method by its name
 * at run time and remembers it for the next call.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The values are bit positions in the mask and list indexes in FrameCalls, and the names must
/// equal those of Component's methods, because they are matched by text.
/// </summary>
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
    /// <summary>
    /// FrameCalls makes lists only up to Quit; from here on, Component calls the method directly.
    /// </summary>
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
    /// <summary>
    /// Also remembers names that led to no method, with a null invoker, so that the search isn't
    /// repeated.
    /// </summary>
    private readonly Dictionary<string, (MethodInvoker? Invoker, bool TakesText)> _methods = [];

    private ComponentType(Type type)
    {
        _type = type;
        foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public))
        {
            // The base definition is where a virtual method was first declared, so an override
            // inherited from a class in between counts too, while a method that merely hides a
            // callback doesn't.
            var isOverridden = method.DeclaringType != typeof(Component) && method.GetBaseDefinition().DeclaringType == typeof(Component);
            // Created, Started and Destroyed have no enum value and set no bit. An overridden
            // Frame has value 2 and sets bit 4.
            if (isOverridden && Enum.TryParse<Callback>(method.Name, out var callback))
                _callbacks |= 1 << (int)callback;
        }
        Data = DataMember.Of(type);
    }

    public IReadOnlyList<DataMember> Data { get; }

    public static ComponentType Of(Component component) => Of(component.GetType());

    public static ComponentType Of(Type type) => Known.GetOrAdd(type, static type => new ComponentType(type));

    internal bool Has(Callback callback) => (_callbacks & (1 << (int)callback)) != 0;

    /// <summary>Calls a public method without parameters or with one text.</summary>
    internal void Send(Component component, string method, string? text)
    {
        if (!_methods.TryGetValue(method, out var found))
            _methods[method] = found = FindMethod(method);
        try
        {
            if (found.TakesText)
                found.Invoker?.Invoke(component, text);
            else
                found.Invoker?.Invoke(component);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"{component}.{method}");
        }
    }

    private (MethodInvoker? Invoker, bool TakesText) FindMethod(string name)
    {
        var found = _type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .Where(candidate => candidate.Name == name && candidate.DeclaringType != typeof(object))
            .FirstOrDefault(candidate => candidate.GetParameters() is [] or [{ ParameterType.FullName: "System.String" }]);
        // The default has a null invoker, which makes Send do nothing for an unknown name.
        return found == null ? default : (MethodInvoker.Create(found), found.GetParameters().Length == 1);
    }
}
