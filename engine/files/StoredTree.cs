/*
 * Turns trees of scene objects into bundle data and back. Write numbers the objects and components
 * in the order in which it writes them, so that references inside the tree become places and
 * others become asset references. Read checks the parents and depths and keeps each value as an
 * undecoded part. Create makes the objects in a first pass and fills in their data in a second.
 * The codec parses once and returns a function that makes another tree at each call.
 */
using System.Numerics;
using System.Runtime.Loader;

namespace Engine;

/// <summary>
/// Scene objects in a bundle: their places, and their components with the same data that a copy carries. Component classes
/// are found by name, in the engine and in whatever program uses it; data that a class no longer has is skipped.
/// </summary>
internal sealed class StoredTree
{
    /// <summary>
    /// A root has depth 0, so depth 200 is still read and 201 is refused.
    /// </summary>
    private const int Deepest = 200;

    // What a reference begins with.
    private const byte ToAsset = 0;
    private const byte ToObject = 1;
    private const byte ToComponent = 2;

    /// <summary>
    /// Keeps failed searches as null too: a class whose assembly loads after the first search stays
    /// unfound. Used only under its own lock.
    /// </summary>
    private static readonly Dictionary<string, Type?> Classes = [];

    private readonly record struct StoredObject(
        int Parent, string Name, string Tag, int Layer, bool Active,
        Vector3 Position, Quaternion Rotation, Vector3 Scale, StoredComponent[] Components);

    /// <summary>
    /// A null Class or Member marks data that has no home in this program. The entry stays, since
    /// places count all stored components, and Create passes over it.
    /// </summary>
    private readonly record struct StoredComponent(Type? Class, (DataMember? Member, AssetReader Value)[] Data);

    private readonly StoredObject[] _objects;

    private StoredTree(StoredObject[] objects) => _objects = objects;

    public int Count => _objects.Length;

    public static void Write(IEnumerable<SceneObject> roots, AssetWriter to)
    {
        // Each root comes right before its descendants. An object reached twice, as when one root
        // lies below another, makes ToDictionary throw.
        var objects = roots.SelectMany(root => root.Descendants().Prepend(root)).ToList();
        var objectPlaces = objects.Index().ToDictionary(entry => entry.Item, entry => entry.Index);
        // Components are numbered through all objects, not within each: if the first object has
        // two, the second object's first one has place 2.
        var componentPlaces = objects.SelectMany(one => one.Components).Index()
            .ToDictionary(entry => entry.Item, entry => entry.Index);

        to.Int(objects.Count);
        foreach (var one in objects)
        {
            // A root may hang below an object that isn't written; it then gets -1, as if it had no
            // parent.
            to.Int(one.Parent == null ? -1 : objectPlaces.GetValueOrDefault(one.Parent, -1));
            to.Text(one.Name);
            to.Text(one.Tag);
            to.Int(one.Layer);
            to.Bool(one.Active);
            to.Raw(one.LocalPosition);
            to.Raw(one.LocalRotation);
            to.Raw(one.LocalScale);
            to.Int(one.Components.Count);
            foreach (var component in one.Components)
                WriteComponent(component);
        }

        void WriteComponent(Component component)
        {
            to.Text(component.GetType().FullName!);
            var data = ComponentType.Of(component).Data;
            to.Int(data.Count);
            foreach (var member in data)
            {
                to.Text(member.Name);
                // Each value is a part of its own, so that Read can take it whole without knowing
                // its type.
                to.Part(part => DataValue.Write(part, member.Type, member.Get(component), other => Refer(part, other)));
            }
        }

        void Refer(AssetWriter part, EngineObject? other)
        {
            if (other is SceneObject thing && objectPlaces.TryGetValue(thing, out var place))
            {
                part.Raw(ToObject);
                part.Int(place);
            }
            else if (other is Component component && componentPlaces.TryGetValue(component, out place))
            {
                part.Raw(ToComponent);
                part.Int(place);
            }
            else
            {
                part.Raw(ToAsset);
                part.Asset(other);
            }
        }
    }

    public static StoredTree Read(AssetReader from)
    {
        var objects = new StoredObject[from.Count(leastBytesEach: 60)];
        var depths = new int[objects.Length];
        for (var i = 0; i < objects.Length; i++)
        {
            var parent = from.Int();
            // Parents must come before their children: depths here and the list in Create are
            // filled only for earlier places.
            if (parent < -1 || parent >= i)
                throw new InvalidDataException($"Object {i} can't hang below object {parent}.");
            depths[i] = parent < 0 ? 0 : depths[parent] + 1;
            if (depths[i] > Deepest)
                throw new InvalidDataException("Objects hang below each other too deep.");
            // Arguments are evaluated from left to right, so their order must match Write. The
            // mask keeps the layer within 0 to 31: 33 becomes 1.
            objects[i] = new StoredObject(
                parent, from.Text(), from.Text(), from.Int() & 31, from.Bool(),
                from.Raw<Vector3>(), from.Raw<Quaternion>(), from.Raw<Vector3>(), new StoredComponent[from.Count(8)]);
            for (var c = 0; c < objects[i].Components.Length; c++)
                objects[i].Components[c] = ReadComponent(from);
        }
        return new StoredTree(objects);
    }

    private static StoredComponent ReadComponent(AssetReader from)
    {
        var name = from.Text();
        var type = FindClass(name);
        if (type == null)
            Log.Once($"A bundle holds a {name}, which is no component class here. It is left out.");
        var data = new (DataMember?, AssetReader)[from.Count(8)];
        for (var i = 0; i < data.Length; i++)
        {
            var member = from.Text();
            // The part is read even if the class or member is unknown, or the next name would be
            // read from the wrong spot.
            data[i] = (type == null ? null : ComponentType.Of(type).Data.FirstOrDefault(known => known.Name == member), from.Part());
        }
        return new StoredComponent(type, data);
    }

    /// <summary>Makes the objects with their data, one in each step, but leaves them asleep.</summary>
    /// <param name="objects">Receives them, parents first.</param>
    public IEnumerable<bool> Create(Scene scene, List<SceneObject> objects)
    {
        // Components without a class go in as null, so that an index here equals the place that
        // Write gave.
        var components = new List<Component?>();
        foreach (var stored in _objects)
        {
            var made = stored.Parent < 0 ? new SceneObject(stored.Name, scene) : new SceneObject(stored.Name, objects[stored.Parent]);
            objects.Add(made);
            (made.Tag, made.Layer, made.Active) = (stored.Tag, stored.Layer, stored.Active);
            made.SetLocal(stored.Position, Rotation.Clean(stored.Rotation), stored.Scale);
            foreach (var component in stored.Components)
            {
                components.Add(component.Class == null
                    ? null
                    : made.Attach((Component)Activator.CreateInstance(component.Class)!, wake: false));
            }
            yield return false;
        }

        // References may point anywhere, so that data comes when everything exists.
        var place = 0;
        foreach (var stored in _objects)
        {
            foreach (var (_, data) in stored.Components)
            {
                var component = components[place++];
                foreach (var (member, value) in data)
                {
                    // The value is read before Set is entered, so a bad reference ends Create,
                    // while a setter that throws is only logged.
                    if (component != null && member != null)
                        Set(component, member, DataValue.Read(value.Again(), member.Type, Refer));
                }
            }
            yield return false;
        }

        EngineObject? Refer(AssetReader from, Type type)
        {
            var kind = from.Raw<byte>();
            var at = kind == ToAsset ? 0 : from.Int();
            // The cast turns -1 into 4294967295, so one comparison refuses negative places and
            // those past the end. A component that was left out gives null.
            EngineObject? other = kind switch
            {
                ToAsset => from.Asset<EngineObject>().Value,
                ToObject when (uint)at < objects.Count => objects[at],
                ToComponent when (uint)at < components.Count => components[at],
                _ => throw new InvalidDataException($"Nothing is at reference {kind}, {at}."),
            };
            return other == null || type.IsInstanceOfType(other)
                ? other
                : throw new InvalidDataException($"{other} stands where a {type.Name} belongs.");
        }
    }

    private static void Set(Component component, DataMember member, object? value)
    {
        try
        {
            member.Set(component, value);
        }
        catch (Exception problem)
        {
            Log.Exception(problem.InnerException ?? problem, $"{member.Name} of {component}, from a bundle");
        }
    }

    /// <summary>
    /// Takes the first class of that name that is a component and not abstract, since Activator
    /// can't create an abstract one.
    /// </summary>
    private static Type? FindClass(string name)
    {
        lock (Classes)
        {
            if (Classes.TryGetValue(name, out var known))
                return known;
            // The engine's own load context: a test may have loaded a second copy of everything.
            var found = AssemblyLoadContext.GetLoadContext(typeof(Component).Assembly)!.Assemblies
                .Select(assembly => assembly.GetType(name))
                .FirstOrDefault(type => type is { IsAbstract: false } && typeof(Component).IsAssignableFrom(type));
            return Classes[name] = found;
        }
    }
}

/// <summary>A tree that scenes copy things from. It stands in no open scene and its components never wake.</summary>
internal sealed class SceneObjectCodec : AssetCodec<SceneObject>
{
    private static readonly Scene Templates = new("Templates");

    protected override void Write(SceneObject asset, AssetWriter to) => StoredTree.Write([asset], to);

    protected override Func<SceneObject> Read(AssetReader from)
    {
        var tree = StoredTree.Read(from);
        return () =>
        {
            var objects = new List<SceneObject>();
            try
            {
                // Create is lazy: objects are made only as this loop asks for the next step.
                foreach (var _ in tree.Create(Templates, objects))
                {
                }
                // Write puts its single root first.
                return objects[0];
            }
            catch
            {
                // Create lists each object as soon as it is made, so a failure midway finds them
                // here.
                objects.ForEach(thing => thing.DestroyNow());
                throw;
            }
        };
    }
}
