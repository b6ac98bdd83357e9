namespace Client;

/// <summary>One thing and how far it is, squared.</summary>
public readonly record struct DisSortStruct(long dis, long objId);

/// <summary>
/// Which other players and monsters are near enough to be shown: the player sets how many. All of them are ranked three times a
/// second.
/// </summary>
public sealed class ThingSortData
{
    private readonly List<DisSortStruct> monsterSortList = [];
    private readonly List<DisSortStruct> playerSortList = [];
    private readonly Dictionary<long, int> monsterDisDic = [];
    private readonly Dictionary<long, int> playerDisDic = [];

    public void sortThing()
    {
        var role = Hero.Data;
        long x = (int)role.px, z = (int)role.pz;
        foreach (var id in Things.Ids)
        {
            var thing = Things.Find(id)?.data;
            var list = thing switch
            {
                { kind: AnKind.USER } => playerSortList,
                { kind: AnKind.MONSTER, isCollect: false } => monsterSortList,
                _ => null,
            };
            if (list == null)
                continue;
            long dx = (int)thing!.px - x, dz = (int)thing.pz - z;
            list.Add(new DisSortStruct((dx * dx) + (dz * dz), id));
        }
        Rank(playerSortList, playerDisDic);
        Rank(monsterSortList, monsterDisDic);
    }

    private static void Rank(List<DisSortStruct> list, Dictionary<long, int> ranks)
    {
        ranks.Clear();
        list.Sort(static (a, b) => a.dis != b.dis ? a.dis.CompareTo(b.dis) : a.objId.CompareTo(b.objId));
        for (var i = 0; i < list.Count; i++)
            ranks[list[i].objId] = i;
        list.Clear();
    }

    /// <summary>Things of other kinds always may.</summary>
    public bool canShow(int kind, long objId) => kind switch
    {
        AnKind.USER => IsNear(playerDisDic, objId, SettingDefine.SHOW_PLAYER_NUM),
        AnKind.MONSTER => IsNear(monsterDisDic, objId, SettingDefine.SHOW_MONSTER_NUM),
        _ => true,
    };

    private static bool IsNear(Dictionary<long, int> ranks, long id, string limit) =>
        ranks.TryGetValue(id, out var rank) && rank < PlayerSettings.Get(limit);

    public void dispose()
    {
        playerDisDic.Clear();
        monsterDisDic.Clear();
    }
}
