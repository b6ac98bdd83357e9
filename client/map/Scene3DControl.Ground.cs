using System.Numerics;
using Paths;

namespace Client;

/// <summary>Questions about the ground and the ways over it. Without a map, all answer "nothing". Places are in map units.</summary>
public sealed partial class Scene3DControl
{
    // Beyond the highest mountain.
    private const int AnyHeight = 100_000;

    // The scripts tune how finely the way back to some ground is searched.
    public int intervalDist = 20;
    public int intervalMaxCount = 500;
    public int closestOffsetH = 500;

    private MapData? WaysFile => (_ways.Resource as MptLoadParam)?.mapData;

    private NavMesh? Ways => WaysFile?.nav;

    /// <summary>The ground right under a point.</summary>
    /// <param name="offsetH">How far above the point the search begins.</param>
    /// <param name="areaid">-1 for any.</param>
    public CrossPlaneData? getCellByPos(Vector3 pos, int offsetH, int areaid) =>
        Ways?.getCellByPos(pos, offsetH, areaid);

    /// <summary>The ground under a point or right beside it, at <see cref="CrossPlaneData.foundPos"/>.</summary>
    public CrossPlaneData? getRoundCellByPos(Vector3 pos, int offsetH, int areaid) => Ways?.getRoundCellByPos(pos, offsetH, areaid);

    public Cell? getCellByIndex(int index) => Ways?.getCell(index);

    /// <summary>The first ground on the way from a place that can't be reached back to where one stands.</summary>
    public CrossPlaneData? findClosestPos(Vector3 st, Vector3 et, int areaid)
    {
        var length = Vector3.Distance(st, et);
        var steps = Math.Min(intervalMaxCount, (int)(length / intervalDist));
        for (var i = 1; i < steps; i++)
        {
            if (getRoundCellByPos(et + ((st - et) / length * (intervalDist * i)), closestOffsetH, areaid) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The place, or ground near it: a server may know another edition of the map, and nobody can leave a wall. It may also know no heights, so
    /// that any ground under or above the place will do.
    /// </summary>
    internal Vector3 OnGround(Vector3 place)
    {
        if (getRoundCellByPos(place, AnyHeight, -1) != null || WaysFile?.cellList.MinBy(cell => Away(cell.center)) is not { } cell)
            return place;
        return findClosestPos(cell.center, place with { Y = cell.center.Y }, cell.areaId)?.foundPos ?? cell.center;

        float Away(Vector3 point) => Vector3.DistanceSquared(point with { Y = place.Y }, place);
    }

    // ---- ways

    /// <summary>The way within one area.</summary>
    public List<Vector3>? findPath(Vector3 st, Vector3 et) => Ways?.findPath(st, et);

    /// <summary>The way over all areas, with the leaps between them.</summary>
    public List<Vector3>? genWholePath(Vector3 st, Vector3 et)
    {
        if (getCellByPos(et, Direction2D.OFFSET_HEIGHT, -1)?.cell is not { } end || getRoundCellByPos(st, Direction2D.OFFSET_HEIGHT, -1)?.cell is not { } start)
            return null;
        if (MapDivider.instance.findPath(start.areaId, end.areaId) is not { Count: > 0 } links)
            return findPath(st, et);
        var way = new List<Vector3>();
        var from = st;
        foreach (var link in links)
        {
            if (MapDivider.instance.getJumpPointData(link.jumpPointKey) is not { } jump)
                continue;
            way.AddRange(findPath(from, new Vector3(jump.posX, jump.posY, jump.posZ)) ?? []);
            way.AddRange(jump.midPoints);
            from = new Vector3(jump.targetX, jump.targetY, jump.targetZ);
        }
        way.AddRange(findPath(from, et) ?? []);
        return way;
    }

    // ---- straight lines

    /// <summary>What the straight way from one place to another crosses; it ends at the first wall.</summary>
    public List<CrossPlaneData>? getRayCrossList(Vector3 st, Vector3 et) => Ways?.rayPointList(st, et);

    /// <summary>The sides of cells that a ray crosses.</summary>
    public List<CrossLinePoint>? getRayPointList(Vector3 st, Vector3 dir, int len) => Ways?.rayPointList(st, dir, len);

    /// <summary>The wall that a ray meets, or the last side that it crosses.</summary>
    public Line2D? rayCrossLastLine(Vector3 st, Cell startCell, Vector3 dir, float len) => Ways?.rayCrossLastLine(st, startCell, dir, len);

    /// <summary>Whether one gets there straight ahead.</summary>
    public bool CanWalkThePath(Vector3 st, Vector3 et)
    {
        if (getRayCrossList(st, et) is not [.., var last])
            return false;
        var end = last.getCrossPoint();
        return MathUtil.equalsVector2(end.X, end.Z, et.X, et.Z, 1e-6f);
    }

    // ---- safe areas

    /// <summary>0 outside; 1 and 2 are the two kinds of safe areas.</summary>
    public int isInSafeArea(Vector3 pos)
    {
        foreach (var area in MapConfig?.safeAreaList ?? [])
        {
            if (area.isInSafeArea(pos) is not 0 and var kind)
                return kind;
        }
        return 0;
    }
}
