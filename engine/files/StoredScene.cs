namespace Engine;

/// <summary>A scene in a bundle, which can be opened again and again.</summary>
internal sealed class StoredScene : EngineObject
{
    private readonly IReadOnlyList<SceneObject> _roots = [];
    private readonly StoredTree? _tree;

    public StoredScene(IReadOnlyList<SceneObject> roots) => _roots = roots;

    private StoredScene(StoredTree tree) => _tree = tree;

    public Operation Open(bool additive)
    {
        var operation = new Operation();
        SpareTime.Add(() =>
        {
            var others = additive ? [] : Scenes.All.ToArray();
            var scene = Scenes.Open(Name);
            try
            {
                var roots = _tree!.Create(scene);
                if (!additive)
                    Scenes.Active = scene;
                Array.ForEach(others, other => Scenes.Unload(other));
                // Waking is what costs: each root waits for its turn.
                foreach (var root in roots)
                    SpareTime.Add(root.WakeTree);
                SpareTime.Add(() => operation.Finish());
            }
            catch (Exception problem)
            {
                Scenes.Unload(scene);
                operation.Finish(BundleLoad.Describe(problem));
            }
        });
        return operation;
    }

    public sealed class Codec : AssetCodec<StoredScene>
    {
        protected override void Write(StoredScene asset, AssetWriter to) => StoredTree.Write(asset._roots, to);

        protected override Func<StoredScene> Read(AssetReader from)
        {
            var tree = StoredTree.Read(from);
            return () => new StoredScene(tree);
        }
    }
}
