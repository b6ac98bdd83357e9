/*
 * Carries the settable properties of all SceneData subclasses from one scene to another by way of
 * a bundle. Of captures them and Write stores each under its name; Read finds the properties again
 * by name, and Apply sets them on the opened scene.
 */
using System.Reflection;

namespace Engine;

/// <summary>The <see cref="SceneData"/> of a scene in a bundle.</summary>
internal sealed class StoredData
{
    /// <summary>
    /// Sorted by name because reflection promises no order; the same properties are thus written in
    /// the same order each time.
    /// </summary>
    private static readonly PropertyInfo[] Known =
    [
        .. typeof(SceneData).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(SceneData)))
            .SelectMany(static kind => kind.GetProperties(BindingFlags.Public | BindingFlags.Instance))
            .Where(static property => property.CanWrite)
            .OrderBy(NameOf, StringComparer.Ordinal),
    ];

    /// <summary>
    /// After Of the function returns the captured value. After Read it decodes anew at each call,
    /// so scenes opened from the same data don't share lists, and a wrong value fails in Apply, not
    /// in Read.
    /// </summary>
    private readonly List<(PropertyInfo Property, Func<object?> Value)> _values = [];

    private static string NameOf(PropertyInfo property) => $"{property.DeclaringType!.Name}.{property.Name}";

    public static StoredData Of(Scene scene)
    {
        var data = new StoredData();
        foreach (var property in Known)
        {
            var value = property.GetValue(scene.Data(property.DeclaringType!));
            data._values.Add((property, () => value));
        }
        return data;
    }

    public void Write(AssetWriter to)
    {
        to.Int(_values.Count);
        foreach (var (property, value) in _values)
        {
            to.Text(NameOf(property));
            to.Part(part => DataValue.Write(part, property.PropertyType, value(), part.Asset));
        }
    }

    public static StoredData Read(AssetReader from)
    {
        var data = new StoredData();
        for (var left = from.Count(leastBytesEach: 8); left > 0; left--)
        {
            var name = from.Text();
            // Taken before the name is looked up, so that an unknown property is skipped and the
            // next one can still be read.
            var content = from.Part();
            if (Array.Find(Known, known => NameOf(known) == name) is { } property)
                data._values.Add((property, () => DataValue.Read(content.Again(), property.PropertyType, Refer)));
        }
        return data;

        static EngineObject? Refer(AssetReader from, Type type)
        {
            var asset = from.Asset<EngineObject>().Value;
            return asset == null || type.IsInstanceOfType(asset)
                ? asset
                : throw new InvalidDataException($"{asset} stands where a {type.Name} belongs.");
        }
    }

    public void Apply(Scene scene)
    {
        foreach (var (property, value) in _values)
            property.SetValue(scene.Data(property.DeclaringType!), value());
    }
}
