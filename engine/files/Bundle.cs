namespace Engine;

/// <summary>
/// A file of named assets in a fixed order, and of scenes. <see cref="BundleWriter"/> makes it. Loading decodes on workers and
/// creates the assets on the main thread, a few in each frame. A bundle that is broken anywhere does not load at all.
/// </summary>
public sealed class Bundle : EngineObject
{
    private readonly EngineObject[] _assets;
    private readonly string[] _names;
    private readonly int _named;

    internal Bundle(EngineObject[] assets, string[] names, int named)
    {
        _assets = assets;
        _names = names;
        _named = named;
    }

    /// <summary>The first one that was put in.</summary>
    public EngineObject? MainAsset => _named > 0 ? _assets[0] : null;

    /// <summary>Loads from the bytes of a file. The bundle keeps them, so they must not change any more. A damaged file ends with an error.</summary>
    public static Operation<Bundle> Load(byte[] bytes)
    {
        var operation = new Operation<Bundle>();
        Task.Run(() =>
        {
            try
            {
                var load = new BundleLoad(bytes);
                MainThread.Post(() => SpareTime.Add(Create(load, operation), problem =>
                {
                    load.GiveUp();
                    operation.Finish(BundleLoad.Describe(problem));
                }));
            }
            catch (Exception problem)
            {
                MainThread.Post(() => operation.Finish(BundleLoad.Describe(problem)));
            }
        });
        return operation;
    }

    private static IEnumerable<bool> Create(BundleLoad load, Operation<Bundle> operation)
    {
        foreach (var step in load.Create())
            yield return step;
        operation.Finish(load.Bundle!);
    }

    /// <summary>Loads at once, with all that this costs. Null when the file is damaged.</summary>
    public static Bundle? LoadNow(byte[] bytes)
    {
        BundleLoad? load = null;
        try
        {
            load = new BundleLoad(bytes);
            foreach (var _ in load.Create())
            {
            }
            return load.Bundle;
        }
        catch (Exception problem)
        {
            load?.GiveUp();
            Log.Error(BundleLoad.Describe(problem));
            return null;
        }
    }

    public T? Get<T>(string name) where T : EngineObject => (T?)Get(name, typeof(T));

    /// <summary>The asset of exactly this name, and kind if one is given.</summary>
    public EngineObject? Get(string name, Type? kind = null)
    {
        for (var i = 0; i < _named; i++)
        {
            if (_names[i] == name && _assets[i] is not StoredScene && (kind == null || kind.IsInstanceOfType(_assets[i])))
                return _assets[i];
        }
        return null;
    }

    /// <summary>All named assets of a kind, in the order in which they were put in.</summary>
    public List<T> GetAll<T>() where T : EngineObject =>
        [.. _assets.Take(_named).Where(asset => asset is not StoredScene).OfType<T>()];

    /// <summary>Opens a scene of the bundle, in place of the open ones or beside them. Null when it holds none of that name.</summary>
    public Operation? LoadScene(string name, bool additive) =>
        _assets.OfType<StoredScene>().FirstOrDefault(scene => scene.Name == name)?.Open(additive);

    /// <summary>Lets go of the bundle; with its objects, or leaving them to those who use them.</summary>
    public void Unload(bool withObjects)
    {
        if (withObjects)
        {
            foreach (var asset in _assets)
                asset?.DestroyNow();
        }
        DestroyNow();
    }

    protected override void Release() => Array.Clear(_assets);
}
