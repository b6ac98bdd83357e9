using Engine;

namespace Client;

/// <summary>Copies of one model: the template, and those that wait for their next use.</summary>
public sealed class BekLoadStruct
{
    public SceneObject? prefab;
    public readonly List<SceneObject> list = [];

    /// <summary>Copies in use or waiting.</summary>
    public int instanceNum;
}

/// <summary>A bundle of models. Copies that come back are parked and used again.</summary>
public sealed class BekLoadParam : BundleLoadParam
{
    private const int MostParked = 10;

    private readonly Dictionary<string, BekLoadStruct> list = [];

    public Bundle? bundle => assetbundle;

    /// <summary>An active copy of the model; null when there is none, or when the limit is reached (-1: no limit).</summary>
    public SceneObject? getGameObject(string modelName, int limitNum = -1)
    {
        if (assetbundle == null)
            return null;
        var pool = getStruct(modelName);
        while (pool.list.Count > 0)
        {
            var parked = pool.list[0];
            pool.list.RemoveAt(0);
            if (!parked.Exists())
                continue;
            parked.Active = true;
            if (parked.Get<Animator>() is { } animator)
                animator.Enabled = true;
            return parked;
        }
        if (limitNum != -1 && pool.instanceNum >= limitNum)
            return null;
        pool.prefab ??= assetbundle.Get<SceneObject>(modelName);
        if (pool.prefab == null)
        {
            Log.Error($"no {modelName} in {url}");
            return null;
        }
        var copy = pool.prefab.Copy();
        copy.Name = modelName;
        copy.Active = true;
        pool.instanceNum++;
        return copy;
    }

    /// <summary>The owner gives back his share, and the copy that he had.</summary>
    public void returnTo(string str, string modelName, SceneObject? go)
    {
        returnTo(str);
        Park(modelName, go);
    }

    /// <summary>Keeps a copy for its next use, while there are few.</summary>
    internal void Park(string modelName, SceneObject? go)
    {
        var pool = getStruct(modelName);
        // Given back twice, it would get two owners.
        if (go != null && pool.list.Contains(go))
            return;
        if (go.Exists() && pool.list.Count < MostParked)
        {
            go.SetParent(ContainerUtil.getConainer("pool"), keepWorld: false);
            go.Active = false;
            pool.list.Add(go);
            return;
        }
        Discard(modelName, go);
    }

    /// <summary>Ends a copy that must not be used again.</summary>
    internal void Discard(string modelName, SceneObject? go)
    {
        go?.Destroy();
        getStruct(modelName).instanceNum--;
    }

    public BekLoadStruct getStruct(string name)
    {
        if (!list.TryGetValue(name, out var pool))
            list[name] = pool = new BekLoadStruct();
        return pool;
    }

    public EngineObject? getObject(string name) => assetbundle?.Get(name);

    /// <summary>A bundle holds all its assets ready.</summary>
    public void loadAll()
    {
    }

    public override void Destroy(bool removeAll)
    {
        foreach (var parked in list.Values.SelectMany(static pool => pool.list))
            parked.DestroyNow();
        list.Clear();
        base.Destroy(removeAll);
    }
}
