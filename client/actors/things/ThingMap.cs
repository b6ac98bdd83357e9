using System.Buffers;
using System.Globalization;
using Engine;

namespace Client;

/// <summary>Who leaves when the world is cleared.</summary>
internal enum ClearOut
{
    /// <summary>The game ends.</summary>
    Everything = 0,

    /// <summary>All but the own role and its spirit.</summary>
    ForNextMap = 1,

    /// <summary>What the map has brought stays, too.</summary>
    WhoComesAndGoes = 2,
}

/// <summary>All things of the world by id, in the order in which they came. A thing that leaves is disposed.</summary>
public sealed class ThingMap
{
    public delegate void eachFun(ThingPlayer thing);

    private const int MostPasses = 4;

    private readonly Dictionary<long, ThingPlayer> thingDic = [];
    private readonly List<long> thingIds = [];
    private readonly HashSet<ThingPlayer> _ending = [];

    // A disposal may ask for another clear-out: it follows this one.
    private readonly List<int> removeTypeList = [];
    private bool isDisposeAllThing;

    public int length => thingIds.Count;

    internal List<long> Ids => thingIds;

    internal Dictionary<long, ThingPlayer> Things => thingDic;

    public ThingPlayer? get(long id) => thingDic.GetValueOrDefault(id);

    public ThingPlayer? get(string id) => long.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? get(number) : null;

    public bool isExists(long id) => thingDic.ContainsKey(id);

    public void add(ThingPlayer thing)
    {
        if (thing.data is not { roleId: var id })
        {
            Log.Error("A thing without data can't stand in the world.");
            return;
        }
        if (thingDic.TryGetValue(id, out var known) && known != thing)
            Remove(id, known);
        thingDic[id] = thing;
        if (!thingIds.Contains(id))
            thingIds.Add(id);
    }

    public void remove(ThingPlayer thing) => Remove(thing.data?.roleId ?? 0, thing);

    public void remove(long id)
    {
        if (get(id) is { } thing)
            Remove(id, thing);
    }

    private void Remove(long id, ThingPlayer thing)
    {
        // Its end may ask for its end.
        if (!_ending.Add(thing))
            return;
        // Whoever hears of it can still find it, and may put another one in its place.
        Guard.Call(thing.dispose, isDisposeAllThing ? "ThingMap.disposeAllThing error:" : $"the end of thing {id}");
        _ending.Remove(thing);
        if (get(id) != thing)
            return;
        thingDic.Remove(id);
        thingIds.Remove(id);
    }

    public ThingPlayer? getThingByObjId(int objId)
    {
        foreach (var id in thingIds)
        {
            if (get(id) is { data: MonsterData { kind: AnKind.MONSTER } monster } thing && monster.objId == objId)
                return thing;
        }
        return null;
    }

    /// <param name="objType">One of <see cref="AnKind"/>, or -1 for all.</param>
    public void eachValue(eachFun callback, int objType)
    {
        // Those who are here now: callbacks may add and remove some. The camera asks for it in each frame.
        var count = thingIds.Count;
        var ids = ArrayPool<long>.Shared.Rent(count);
        thingIds.CopyTo(ids);
        for (var i = 0; i < count; i++)
        {
            if (get(ids[i]) is { } thing && (objType == -1 || thing.data?.kind == objType))
                callback(thing);
        }
        ArrayPool<long>.Shared.Return(ids);
    }

    /// <param name="removeType">One of <see cref="ClearOut"/>.</param>
    public void disposeAllThing(int removeType)
    {
        if (isDisposeAllThing)
        {
            if (!removeTypeList.Contains(removeType))
                removeTypeList.Add(removeType);
            return;
        }
        isDisposeAllThing = true;
        Clear(removeType);
        while (removeTypeList.Count > 0)
        {
            var next = removeTypeList[0];
            removeTypeList.RemoveAt(0);
            Clear(next);
        }
        isDisposeAllThing = false;
    }

    private void Clear(int removeType)
    {
        // The end of one may bring others, who leave with the rest.
        for (var pass = 0; pass < MostPasses && ClearOnce(removeType); pass++)
        {
        }
        if ((ClearOut)removeType is ClearOut.ForNextMap or ClearOut.WhoComesAndGoes && !thingIds.Contains(Session.RoleId))
            thingIds.Add(Session.RoleId);
    }

    private bool ClearOnce(int removeType)
    {
        var isEmpty = true;
        foreach (var id in thingIds.ToArray())
        {
            if (get(id) is not { } thing || !Leaves(thing.data, removeType))
                continue;
            isEmpty = false;
            Remove(id, thing);
        }
        return !isEmpty;
    }

    private static bool Leaves(ThingData? data, int removeType)
    {
        var isOwnSpirit = data is PetData { kind: AnKind.JINGLING } spirit && spirit.master_id == Session.RoleId;
        return (ClearOut)removeType switch
        {
            ClearOut.ForNextMap => !isOwnSpirit && data?.kind != AnKind.PLAYER,
            ClearOut.WhoComesAndGoes => !isOwnSpirit
                && data?.kind is AnKind.USER or AnKind.MONSTER or AnKind.PET or AnKind.ASSISTANT or AnKind.CAR or AnKind.JINGLING or AnKind.DROP_ITEM,
            _ => true,
        };
    }
}
