namespace Engine;

/// <summary>What another part of the engine keeps with each scene, such as its light. Bundles store it with the scene.</summary>
public abstract class SceneData;

/// <summary>A named set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    private readonly Dictionary<Type, SceneData> _data = [];

    internal List<SceneObject> RootList { get; } = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => RootList;

    public bool IsLoaded { get; internal set; } = true;

    internal void Add(SceneObject root)
    {
        RootList.Add(root);
        root.SetScene(this);
    }

    internal void Remove(SceneObject root) => RootList.Remove(root);

    public T Data<T>() where T : SceneData => (T)Data(typeof(T));

    internal SceneData Data(Type kind)
    {
        if (!_data.TryGetValue(kind, out var data))
            _data[kind] = data = (SceneData)Activator.CreateInstance(kind)!;
        return data;
    }

    public override string ToString() => $"scene \"{Name}\"";
}

/// <summary>All that is in the world: several scenes can be open at once, new objects join the active one.</summary>
public static class Scenes
{
    private static readonly List<Scene> Loaded = [new Scene("Main")];
    private static readonly Scene Kept = new("Kept");
    private static readonly List<EngineObject> Doomed = [];
    private static readonly List<(Scene Scene, Operation Operation)> Unloading = [];

    /// <summary>Where new root objects go.</summary>
    public static Scene Active { get; set; } = Loaded[0];

    public static IReadOnlyList<Scene> All => Loaded;

    public static Scene? Find(string name) => Loaded.Find(scene => scene.Name == name);

    /// <summary>An empty scene; whoever loads it fills it.</summary>
    public static Scene Open(string name)
    {
        var scene = new Scene(name);
        Loaded.Add(scene);
        return scene;
    }

    /// <summary>Takes the scene away with all its objects, at the end of the frame.</summary>
    public static Operation Unload(Scene scene)
    {
        var operation = new Operation();
        if (!Loaded.Remove(scene))
        {
            operation.Finish($"{scene} is not open.");
            return operation;
        }
        if (Loaded.Count == 0)
            Loaded.Add(new Scene("Main"));
        if (Active == scene)
            Active = Loaded[^1];
        scene.IsLoaded = false;
        Unloading.Add((scene, operation));
        return operation;
    }

    /// <summary>The object stays when its scene goes. It takes its root along.</summary>
    public static void KeepAcrossLoads(SceneObject thing)
    {
        var root = thing.Root;
        root.Scene?.Remove(root);
        Kept.Add(root);
    }

    /// <summary>An active object of that name anywhere; "root/arm/hand" is a path from a root.</summary>
    public static SceneObject? FindObject(string name)
    {
        var slash = name.IndexOf('/');
        var first = slash < 0 ? name : name[..slash];
        foreach (var scene in Loaded.Append(Kept))
        {
            foreach (var root in scene.Roots)
            {
                if (slash < 0)
                {
                    if (FindBelow(root, name) is { } found)
                        return found;
                }
                else if (root.Name == first && root.Find(name[(slash + 1)..]) is { ActiveInWorld: true } atPath)
                {
                    return atPath;
                }
            }
        }
        return null;
    }

    /// <summary>All components of a kind in all scenes.</summary>
    public static List<T> FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Loaded.Append(Kept))
        {
            foreach (var root in scene.Roots)
                root.Collect(found, inactive);
        }
        return found;
    }

    private static SceneObject? FindBelow(SceneObject at, string name)
    {
        if (!at.Active)
            return null;
        if (at.Name == name)
            return at;
        foreach (var child in at.Children)
        {
            if (FindBelow(child, name) is { } found)
                return found;
        }
        return null;
    }

    internal static void DestroyLater(EngineObject thing) => Doomed.Add(thing);

    internal static void DestroyDoomed()
    {
        for (var i = 0; i < Doomed.Count; i++)
            Doomed[i].DestroyNow();
        Doomed.Clear();
        // The list grows while we walk it: whoever waits for one end may ask for the next.
        for (var i = 0; i < Unloading.Count; i++)
        {
            var (scene, operation) = Unloading[i];
            while (scene.RootList.Count > 0)
                scene.RootList[^1].DestroyNow();
            operation.Finish();
        }
        Unloading.Clear();
    }
}
