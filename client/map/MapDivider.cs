using Paths;

namespace Client;

/// <summary>A leap on the way from one area of the map to another.</summary>
/// <param name="curData">The area that it reaches.</param>
/// <param name="jumpPointKey">The jump point that leads there.</param>
/// <param name="parent">The leap before it.</param>
public sealed record LinkStruct(int curData, int jumpPointKey, LinkStruct? parent);

/// <summary>Knows how the areas of the current map hang together: only by jump points.</summary>
public sealed class MapDivider
{
    public static MapDivider instance { get; } = new();

    private static List<JumpPoint> jumpList => MapConfigData.getConfigData(Session.Role().Map).jumpList;

    public JumpPoint? getJumpPointData(int key) => jumpList.Find(jump => jump.id == key);

    /// <summary>The fewest leaps from one area to another, the first one first; null when there are none, or none are needed.</summary>
    public List<LinkStruct>? findPath(int startA, int endA)
    {
        if (startA == endA)
            return null;
        var seen = new HashSet<int> { startA };
        var open = new Queue<LinkStruct>([new LinkStruct(startA, 0, null)]);
        while (open.TryDequeue(out var reached))
        {
            foreach (var jump in jumpList)
            {
                var area = jump.jumpTo;
                if (jump.from != reached.curData || !seen.Add(area))
                    continue;
                var link = new LinkStruct(area, jump.id, reached);
                if (area == endA)
                    return WayTo(link);
                open.Enqueue(link);
            }
        }
        return null;
    }

    private static List<LinkStruct> WayTo(LinkStruct last)
    {
        var way = new List<LinkStruct>();
        for (var link = last; link.parent != null; link = link.parent)
            way.Insert(0, link);
        return way;
    }
}
