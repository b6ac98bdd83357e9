using Engine;

namespace Client;

/// <summary>Something that can be used again after it was given back.</summary>
public interface IPoolable
{
    void doWhenGetOutPool();

    void doWhenReturnPool();

    /// <summary>Gives it up for good.</summary>
    void dispose();

    /// <summary>The class in whose pool it belongs.</summary>
    Type getPoolType();

    bool isPoolDispose { get; }
}

/// <summary>Leads from a scene object to the poolable thing that owns it.</summary>
public sealed class PoolConnect : Component
{
    [NotData] public IPoolable? poolTarget { get; set; }

    /// <summary>The owner goes back to its pool when its window closes.</summary>
    public bool isPool { get; set; } = true;

    /// <summary>Whoever takes the object away: its owner gives back what it holds, and no pool hands it out again.</summary>
    protected override void Destroyed()
    {
        if (poolTarget is { isPoolDispose: false })
            poolTarget.dispose();
    }
}

/// <summary>Keeps used widgets for the next who needs one. Only registered classes have a pool.</summary>
public sealed class PoolManager
{
    private static readonly PoolManager _instance = new();

    private readonly Dictionary<Type, Stack<IPoolable>> objectPoolDic = [];
    private readonly Dictionary<Type, int> objectPoolSizeDic = [];

    // Given back in this frame: the scripts of their window may still be cleaning up.
    private readonly HashSet<IPoolable> _leaving = [];

    /// <summary>Pooling is on.</summary>
    public bool isReturn = true;

    private PoolManager() => MsgUtil.addEventListener("LUA_OBJECT_NUM", _ => showInfo());

    public static PoolManager getInstance() => _instance;

    public void registPoolableType(Type type, int poolSize)
    {
        if (objectPoolDic.TryAdd(type, []))
            objectPoolSizeDic[type] = poolSize;
    }

    /// <summary>One from the pool, ready for use, or null.</summary>
    public IPoolable? getPoolObject(Type type, SceneObject? parent)
    {
        if (!isReturn || !objectPoolDic.TryGetValue(type, out var pool))
            return null;
        while (pool.TryPop(out var parked))
        {
            if (parked.isPoolDispose)
                continue;
            if (_leaving.Remove(parked))
                Disown(parked);
            if (parked is DisplayObject shown)
                shown.setParent(parent, 1);
            parked.doWhenGetOutPool();
            return parked;
        }
        return null;
    }

    private void DisownLeaving()
    {
        foreach (var parked in _leaving)
            Disown(parked);
        _leaving.Clear();
    }

    /// <summary>Scripts whose answers come after their window has closed must not write into the next one.</summary>
    private static void Disown(IPoolable parked)
    {
        if (Scripts.State is not { } scripts || parked is not DisplayObject { content: { } content })
            return;
        foreach (var part in content.GetAll<PoolConnect>(inactive: true))
        {
            scripts.Disown(part.poolTarget);
            scripts.Disown(part.Object);
            scripts.Disown((part.poolTarget as SimpleComponent)?.widget);
        }
    }

    /// <summary>Parks it, or gives it up; true when it was parked.</summary>
    public bool returnPoolObject(IPoolable? obj)
    {
        // Given back twice, it would get two owners.
        if (obj != null && _leaving.Contains(obj))
            return true;
        if (!isReturn)
        {
            (obj as DisplayObject)?.content?.Destroy();
            return true;
        }
        if (obj is { isPoolDispose: false } && objectPoolDic.TryGetValue(obj.getPoolType(), out var pool) && pool.Count < objectPoolSizeDic[obj.getPoolType()])
        {
            obj.doWhenReturnPool();
            pool.Push(obj);
            if (_leaving.Count == 0)
                MainThread.Post(DisownLeaving);
            _leaving.Add(obj);
            return true;
        }
        obj?.dispose();
        return false;
    }

    public void showInfo()
    {
        foreach (var (type, pool) in objectPoolDic)
            Log.Info($"pool:{type.Name}   {pool.Count}");
    }
}
