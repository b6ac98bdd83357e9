namespace Engine;

/// <summary>A scene in a bundle, which can be opened again and again.</summary>
internal sealed class StoredScene : EngineObject
{
    private readonly IReadOnlyList<SceneObject> _roots = [];
    private readonly StoredTree? _tree;
    private readonly StoredData _data;

    /// <summary>For the writer: these objects, in the light and air of this moment.</summary>
    public StoredScene(IReadOnlyList<SceneObject> roots) => (_roots, _data) = (roots, StoredData.Of(Scenes.Active));

    private StoredScene(StoredTree tree, StoredData data) => (_tree, _data) = (tree, data);

    public Operation Open(bool additive)
    {
        var operation = new Operation();
        var scene = Scenes.Open(Name);
        scene.IsLoaded = false;
        SpareTime.Add(Fill(scene, additive, operation), problem =>
        {
            Scenes.Unload(scene);
            operation.Finish(BundleLoad.Describe(problem));
        });
        return operation;
    }

    private IEnumerable<bool> Fill(Scene scene, bool additive, Operation operation)
    {
        var objects = new List<SceneObject>();
        // Each object is made, gets its data, and wakes.
        var (done, all) = (0, _tree!.Count * 3f);
        foreach (var step in _tree.Create(scene, objects))
        {
            CheckStillWanted(scene);
            operation.Report(++done / all);
            yield return step;
        }
        if (!additive)
        {
            // The old world ends before the new one wakes, as things that exist once expect it.
            Scenes.Active = scene;
            foreach (var other in Scenes.All.Where(other => other != scene).ToArray())
                Scenes.Unload(other);
            yield return true;
        }
        // Before they wake: from then on they meet rays, and one into a map that is not sorted yet would hold up the whole frame.
        while (!Preparation.IsOver)
            yield return true;
        _data.Apply(scene);
        foreach (var thing in objects)
        {
            CheckStillWanted(scene);
            thing.Wake();
            operation.Report(++done / all);
            yield return false;
        }
        scene.IsLoaded = true;
        operation.Finish();
    }

    private static void CheckStillWanted(Scene scene)
    {
        if (!Scenes.All.Contains(scene))
            throw new InvalidOperationException($"{scene} was unloaded while it was loading.");
    }

    public sealed class Codec : AssetCodec<StoredScene>
    {
        protected override void Write(StoredScene asset, AssetWriter to)
        {
            StoredTree.Write(asset._roots, to);
            asset._data.Write(to);
        }

        protected override Func<StoredScene> Read(AssetReader from)
        {
            var tree = StoredTree.Read(from);
            var data = StoredData.Read(from);
            return () => new StoredScene(tree, data);
        }
    }
}
