/*
 * Carries the settable properties of a Look through a bundle, each as a name and a part of its
 * own. Now captures them from the active scene for Write, while Read keeps the parts undecoded
 * until Apply sets them on the look of a given scene.
 */
using System.Reflection;

namespace Engine;

/// <summary>The <see cref="Look"/> of a scene in a bundle.</summary>
internal sealed class StoredLook
{
    /// <summary>
    /// The bare name is enough as a key, since the properties come from a single type. Renaming one
    /// makes Read pass over its stored value.
    /// </summary>
    private static readonly PropertyInfo[] Known =
    [
        .. typeof(Look).GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(property => property.CanWrite)
            .OrderBy(property => property.Name, StringComparer.Ordinal),
    ];

    private readonly List<(PropertyInfo Property, Func<object?> Value)> _values = [];

    public static StoredLook Now()
    {
        var look = new StoredLook();
        var now = SceneLook.Of(Scenes.Active);
        foreach (var property in Known)
        {
            // Fetched outside the function, so setting the property later doesn't change what
            // Write stores.
            var value = property.GetValue(now);
            look._values.Add((property, () => value));
        }
        return look;
    }

    public void Write(AssetWriter to)
    {
        to.Int(_values.Count);
        foreach (var (property, value) in _values)
        {
            to.Text(property.Name);
            to.Part(part => DataValue.Write(part, property.PropertyType, value(), part.Asset));
        }
    }

    public static StoredLook Read(AssetReader from)
    {
        var look = new StoredLook();
        for (var left = from.Count(leastBytesEach: 8); left > 0; left--)
        {
            var name = from.Text();
            var content = from.Part();
            if (Array.Find(Known, known => known.Name == name) is { } property)
                look._values.Add((property, () => DataValue.Read(content.Again(), property.PropertyType, Refer)));
        }
        return look;

        // Null passes for any type. Another kind of asset is refused here with a clear message,
        // before SetValue would fail on it.
        static EngineObject? Refer(AssetReader from, Type type)
        {
            var asset = from.Asset<EngineObject>().Value;
            return asset == null || type.IsInstanceOfType(asset)
                ? asset
                : throw new InvalidDataException($"{asset} stands where a {type.Name} belongs.");
        }
    }

    /// <summary>
    /// Properties that the file didn't name keep the value they have in the scene.
    /// </summary>
    public void Apply(Scene scene)
    {
        var look = SceneLook.Of(scene);
        foreach (var (property, value) in _values)
            property.SetValue(look, value());
    }
}
