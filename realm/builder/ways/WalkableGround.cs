using System.Numerics;
using NetTopologySuite.Geometries;
using NetTopologySuite.Operation.Buffer;
using NetTopologySuite.Operation.Union;
using NetTopologySuite.Precision;
using NetTopologySuite.Simplify;

namespace Builder;

/// <summary>Cuts an area into triangles that leave room around its obstacles and follow the ground.</summary>
public static class WalkableGround
{
    private const double MapUnits = 100;

    // Ways are made for a point, and who walks them has a body.
    private const double BodyRadius = 35;

    // Corners nearer to each other become one; the finest detail of a way.
    private const double Grain = 5;

    // Narrower gaps between obstacles, and thinner tips of them, would hold fast whoever slides along there.
    private const double Slit = 20;
    private static readonly BufferParameters Sharp = new() { JoinStyle = JoinStyle.Mitre };

    // Everywhere there is a point every so many map units, so that triangles stay round and the costs of ways true; finer ones where the ground bends.
    private const int WidestStep = 800;
    private const int FinestStep = 100;

    // More than this share of an area behind an obstacle is a mistake, less is a yard.
    private const double LostShare = 0.2;

    /// <param name="heightError">How far the ground may lie above or below its triangle, in metres.</param>
    /// <param name="number">Of the area, to name it in an error.</param>
    public static Triangulation Cut(GroundArea area, Func<Vector2, float> height, float heightError, int number)
    {
        var ground = new Triangulation(Follow(Free(area, number), height, heightError));
        for (var step = WidestStep; step >= FinestStep; step /= 2)
            AddPoints(ground, height, heightError, step);
        return ground;
    }

    private static Polygon Free(GroundArea area, int number)
    {
        var obstacles = area.Obstacles.Select(obstacle => Shape(obstacle).Buffer(BodyRadius, new BufferParameters(2)));
        var free = Shape(area.Outline).Difference(UnaryUnionOp.Union(obstacles.ToList()) ?? Polygon.Empty);
        free = free.Buffer(-Slit / 2, Sharp).Buffer(Slit, Sharp).Buffer(-Slit / 2, Sharp);
        free = TopologyPreservingSimplifier.Simplify(free, Grain);
        free = GeometryPrecisionReducer.Reduce(free, new PrecisionModel(1 / Grain));
        var pieces = Enumerable.Range(0, free.NumGeometries).Select(free.GetGeometryN).OfType<Polygon>().Where(piece => !piece.IsEmpty)
            .OrderByDescending(piece => piece.Area).ToList();
        if (pieces.Count == 0)
            throw new InvalidDataException($"Area {number} of the map, around {Name(Shape(area.Outline))}, has no free ground.");
        if (pieces.Count > 1 && pieces[1].Area > pieces.Sum(piece => piece.Area) * LostShare)
            throw new InvalidDataException($"Obstacles cut area {number} of the map in two: no way leads from {Name(pieces[0])} to {Name(pieces[1])}.");
        return pieces[0];
    }

    private static string Name(Geometry place) => FormattableString.Invariant($"({place.InteriorPoint.X / MapUnits:0.#}, {place.InteriorPoint.Y / MapUnits:0.#})");

    private static Geometry Shape(Vector2[] corners)
    {
        var ring = corners.Select(corner => new Coordinate(corner.X * MapUnits, corner.Y * MapUnits)).ToList();
        if (ring.Count < 3)
            throw new InvalidDataException($"An outline needs three corners; one of the map has {ring.Count}.");
        ring.Add(ring[0].Copy());
        // Mends outlines that cross themselves.
        return new Polygon(new LinearRing([.. ring])).Buffer(0);
    }

    // More corners along the outline where the ground below it bends.
    private static Polygon Follow(Polygon free, Func<Vector2, float> height, float heightError)
    {
        return new Polygon(Ring(free.Shell), [.. free.Holes.Select(Ring)]);

        LinearRing Ring(LinearRing ring)
        {
            var corners = new List<Coordinate> { ring.Coordinates[0] };
            for (var i = 1; i < ring.Coordinates.Length; i++)
                Divide(ring.Coordinates[i - 1], ring.Coordinates[i], corners);
            return new LinearRing([.. corners]);
        }

        void Divide(Coordinate from, Coordinate to, List<Coordinate> corners)
        {
            var length = from.Distance(to);
            var middle = new Coordinate(Math.Round((from.X + to.X) / 2), Math.Round((from.Y + to.Y) / 2));
            if (length > 2 * WidestStep || (length > 2 * FinestStep && Bends(from, to)))
            {
                Divide(from, middle, corners);
                Divide(middle, to, corners);
            }
            else
            {
                corners.Add(to);
            }
        }

        bool Bends(Coordinate from, Coordinate to)
        {
            var (start, end) = (Metres(from), Metres(to));
            for (var share = 0.25f; share < 1; share += 0.25f)
            {
                if (MathF.Abs(height(Vector2.Lerp(start, end, share)) - float.Lerp(height(start), height(end), share)) > heightError)
                    return true;
            }
            return false;
        }

        static Vector2 Metres(Coordinate at) => new((float)(at.X / MapUnits), (float)(at.Y / MapUnits));
    }

    private static void AddPoints(Triangulation ground, Func<Vector2, float> height, float heightError, int step)
    {
        // A point changes the triangles around it, so each pass takes one point a triangle, until none is missing.
        for (var isAdding = true; isAdding;)
        {
            isAdding = false;
            foreach (var triangle in ground.Triangles())
            {
                if (ground.Has(triangle) && Missing(ground, triangle, height, heightError, step) is { } point)
                {
                    ground.Insert(point, triangle);
                    isAdding = true;
                }
            }
        }
    }

    // The point of the grid within a triangle that is most needed.
    private static GroundPoint? Missing(
        Triangulation ground, (GroundPoint A, GroundPoint B, GroundPoint C) triangle, Func<Vector2, float> height, float heightError, int step)
    {
        var (a, b, c) = triangle;
        double size = GroundPoint.Cross(a, b, c);
        float heightA = Height(a), heightB = Height(b), heightC = Height(c);
        var worst = step == WidestStep ? -1 : heightError;
        GroundPoint? found = null;
        for (var x = Up(Math.Min(a.X, Math.Min(b.X, c.X))); x <= Math.Max(a.X, Math.Max(b.X, c.X)); x += step)
        {
            for (var z = Up(Math.Min(a.Z, Math.Min(b.Z, c.Z))); z <= Math.Max(a.Z, Math.Max(b.Z, c.Z)); z += step)
            {
                var point = new GroundPoint(x, z);
                double nearA = GroundPoint.Cross(b, c, point), nearB = GroundPoint.Cross(c, a, point), nearC = GroundPoint.Cross(a, b, point);
                if (nearA < 0 || nearB < 0 || nearC < 0 || IsCrowded(b, c, nearA) || IsCrowded(c, a, nearB) || IsCrowded(a, b, nearC))
                    continue;
                if (IsNear(a, point) || IsNear(b, point) || IsNear(c, point))
                    continue;
                var error = MathF.Abs(Height(point) - (float)(((nearA * heightA) + (nearB * heightB) + (nearC * heightC)) / size));
                if (error > worst)
                {
                    worst = error;
                    found = point;
                }
            }
        }
        return found;

        int Up(int value) => (int)Math.Ceiling((double)value / step) * step;
        float Height(GroundPoint at) => height(new Vector2(at.X, at.Z) / (float)MapUnits);

        // Beside a wall it would make a sliver.
        bool IsCrowded(GroundPoint from, GroundPoint to, double twiceSize) =>
            ground.IsWall(from, to) && twiceSize < Distance(from, to) * step * 0.3;
        bool IsNear(GroundPoint corner, GroundPoint point) => Distance(corner, point) < step * 0.4;
    }

    private static double Distance(GroundPoint a, GroundPoint b) => Math.Sqrt(Math.Pow(a.X - b.X, 2) + Math.Pow(a.Z - b.Z, 2));
}
