using System.Numerics;
using Paths;
using Proto;

namespace Server;

/// <summary>Where one can stand and walk on a map; the same ways as in the client. All in map units, y upwards.</summary>
public sealed class Ground(NavMesh ways)
{
    // Everybody stands on the highest ground.
    private const int FromAbove = 5000;

    public static Vector3 PlaceOf(ProtoCoord coord) => new(coord.pixel_x, coord.pixel_y, coord.pixel_z);

    public static ProtoCoord Coord(Vector3 place) => new() { pixel_x = (int)place.X, pixel_y = (int)place.Y, pixel_z = (int)place.Z };

    /// <summary>A point of a map's source, which counts in metres.</summary>
    public static Vector3 PlaceOf(Row metres) => 100 * new Vector3(metres.Number("x"), metres.Number("y"), metres.Number("z"));

    public static float Distance(Vector3 a, Vector3 b) => MathF.Sqrt(MathUtil.getDistanceSqrt(a.X, a.Z, b.X, b.Z));

    /// <summary>Of a way along points.</summary>
    public static float Length(Vector3 from, IEnumerable<Vector3> way)
    {
        var length = 0f;
        foreach (var to in way)
        {
            length += Distance(from, to);
            from = to;
        }
        return length;
    }

    public static float Direction(Vector3 from, Vector3 to) => MathUtil.getDirectionByPoint(from, to);

    /// <summary>The point that lies so far away in a direction of degrees; its height is the first one's.</summary>
    public static Vector3 Ahead(Vector3 from, float degrees, float distance) =>
        from + (distance * new Vector3(MathF.Cos(degrees * MathF.PI / 180), 0, MathF.Sin(degrees * MathF.PI / 180)));

    /// <summary>Null where nobody can stand.</summary>
    public Vector3? At(Vector3 point) => ways.getRoundCellByPos(point with { Y = 0 }, FromAbove, -1)?.foundPos;

    public bool IsStraight(Vector3 from, Vector3 to) => ways.rayPointList(from, to) is [.., var last] && Distance(last.setpos, to) < 1;

    /// <summary>The points to walk along, without the start; null when no way leads there.</summary>
    public List<Vector3>? Way(Vector3 from, Vector3 to)
    {
        var way = ways.findPath(from, to);
        way?.RemoveAt(0);
        return way;
    }

    /// <summary>A point to walk to within a circle. Chance may miss the ground a few times; null when it finds none.</summary>
    public Vector3? Around(Vector3 centre, float radius)
    {
        for (var tries = 0; tries < 10; tries++)
        {
            if (At(Ahead(centre, 360 * Random.Shared.NextSingle(), radius * MathF.Sqrt(Random.Shared.NextSingle()))) is { } place)
                return place;
        }
        return null;
    }
}
