using System.Numerics;
using Engine;

namespace Client;

/// <summary>Whether a movement meets a temporary wall, and where it must stop then.</summary>
public readonly record struct WallCrossPoint(bool cWall, Vector3 wallPoint);

/// <summary>Ways that lead beyond one area: over leaps, through exits to other maps, and up to temporary walls. In map units.</summary>
[Scripted]
public static partial class WorldMapUtil
{
    // A table without an end: so many maps are looked at before the search gives up.
    private const int MostRounds = 1001;
    private const int AboveAll = 100_000;

    private static readonly Vector3 NoGround = new(-100_000);
    private static readonly Vector3 NoWall = new(-999_999, 0, 0);

    private static int CurrentScene => Hero.Data.scene_id;

    private static List<TempWallData> Walls => MapConfigData.getConfigData(CurrentScene).wallList;

    /// <summary>The ground at a place, or (-100000, -100000, -100000).</summary>
    public static Vector3 getYByXZ(int posx, int posz) =>
        Scene3DControl.getInstance().getRoundCellByPos(new Vector3(posx, AboveAll, posz), Direction2D.OFFSET_HEIGHT, -1)?.setpos ?? NoGround;

    /// <summary>The way over all areas of the current map.</summary>
    public static List<Vector3>? genPath(int sx, int sy, int sz, int ex, int ey, int ez) =>
        Scene3DControl.getInstance().genWholePath(new Vector3(sx, sy, sz), new Vector3(ex, ey, ez));

    // ---- other maps

    /// <summary>The maps through which one gets there: without the first, with the last.</summary>
    public static List<int>? findMapPath(int start, int end)
    {
        var ways = new Queue<List<int>>([[start]]);
        for (var round = 0; round < MostRounds && ways.TryDequeue(out var way); round++)
        {
            foreach (var exit in MapConfigData.getConfigData(way[^1]).exits)
            {
                if (exit.targetScene == end)
                    return [.. way.Skip(1), end];
                if (!way.Contains(exit.targetScene))
                    ways.Enqueue([.. way, exit.targetScene]);
            }
        }
        return null;
    }

    public static bool canGotoTargetScene(int scenceId) => findMapPath(CurrentScene, scenceId) != null;

    // ---- temporary walls that the player has not opened

    public static bool isHaveCrossWall() => Walls.Count > 0;

    /// <param name="isCheckWall">The first wall will do; otherwise the nearest is looked for.</param>
    [Unscripted]
    public static WallCrossPoint checkCrossWall(Vector3 sp, Vector3 ep, bool isCheckWall)
    {
        var nearest = default(WallCrossPoint);
        foreach (var wall in Walls)
        {
            if (Hero.Data.isWallClear(wall.roleId) || !wall.lineCrossWall(sp, ep, out var stop))
                continue;
            if (isCheckWall)
                return new WallCrossPoint(true, stop);
            if (!nearest.cWall || Vector3.Distance(sp, stop) < Vector3.Distance(sp, nearest.wallPoint))
                nearest = new WallCrossPoint(true, stop);
        }
        return nearest;
    }

    /// <summary>How far one gets towards a point: the server must not hear of a way through a wall.</summary>
    internal static Vector3 BeforeWalls(Vector3 from, Vector3 to)
    {
        if (!checkCrossWall(from, to, true).cWall)
            return to;
        var (free, closed) = (0f, 1f);
        for (var i = 0; i < 8; i++)
        {
            var middle = (free + closed) / 2;
            if (checkCrossWall(from, Vector3.Lerp(from, to, middle), true).cWall)
                closed = middle;
            else
                free = middle;
        }
        return Vector3.Lerp(from, to, free);
    }

    /// <summary>Whether a wall stands in the way from one place to another.</summary>
    public static bool isCrossWall(int sx, int sy, int sz, int ex, int ey, int ez) => LastWall(genPath(sx, sy, sz, ex, ey, ez), true).cWall;

    /// <summary>Where the last wall of the way stops one; (-999999, 0, 0) when there is none.</summary>
    public static Vector3 getCrossWallPos(int sx, int sy, int sz, int ex, int ey, int ez) =>
        LastWall(genPath(sx, sy, sz, ex, ey, ez), false) is { cWall: true } wall ? wall.wallPoint : NoWall;

    private static WallCrossPoint LastWall(List<Vector3>? way, bool isCheckWall)
    {
        for (var i = (way?.Count ?? 0) - 1; i > 0; i--)
        {
            if (checkCrossWall(way![i - 1], way[i], isCheckWall) is { cWall: true } wall)
                return wall;
        }
        return default;
    }
}
