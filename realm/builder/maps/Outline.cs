/*
 * Keeps a polyline on the ground together with its bounding box, and answers from them how far
 * away a point is, whether it lies inside and which spot on the line is closest. Distance, Nearest
 * and Walk go over the same segments: a closed line starts with the one from its last point back
 * to its first, an open one leaves that out. Smooth makes a denser outline from a few points, and
 * Grown gives moved corners without changing the line. The box is computed once, in the
 * constructor, so the points must not change afterwards.
 */
using System.Numerics;

namespace Builder;

/// <summary>A line on the ground, in metres: closed like a shore, or open like a path.</summary>
public sealed class Outline
{
    private readonly Vector2 _min;
    private readonly Vector2 _max;

    public Outline(Vector2[] points, bool isClosed)
    {
        Points = points;
        IsClosed = isClosed;
        // Aggregate without a seed throws on an empty array, so an outline needs at least one
        // point.
        _min = points.Aggregate(Vector2.Min);
        _max = points.Aggregate(Vector2.Max);
    }

    public Vector2[] Points { get; }

    public bool IsClosed { get; }

    /// <summary>Runs through all points in soft bends.</summary>
    public static Outline Smooth(Vector2[] points, bool isClosed, int parts = 4)
    {
        var made = new List<Vector2>();
        for (var i = 0; i < (isClosed ? points.Length : points.Length - 1); i++)
        {
            // A closed line wraps around for its neighbours, an open one repeats its end points:
            // of five points, Point(-1) is the last when closed and the first when open.
            var (before, from, to, after) = (Point(i - 1), Point(i), Point(i + 1), Point(i + 2));
            for (var step = 0; step < parts; step++)
            {
                var t = (float)step / parts;
                // A Catmull-Rom curve: t = 0 gives exactly "from", so every given point stays on
                // the line. "to" is left to the next segment, which begins with it.
                made.Add(0.5f * ((2 * from) + ((to - before) * t) + (((2 * before) - (5 * from) + (4 * to) - after) * t * t)
                    + (((3 * from) - before - (3 * to) + after) * t * t * t)));
            }
        }
        if (!isClosed)
            made.Add(points[^1]);
        return new Outline([.. made], isClosed);

        Vector2 Point(int i) => points[isClosed ? (i + points.Length) % points.Length : Math.Clamp(i, 0, points.Length - 1)];
    }

    public static Vector2 Direction(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    /// <summary>How far it is to the line; negative within a closed one. Only a lower limit where the line is farther away than asked for.</summary>
    public float Distance(Vector2 at, float atMost = float.MaxValue)
    {
        // The distance to the box, zero within it. The line can't be nearer than its box, so this
        // is a valid lower limit without visiting any segment.
        var outside = Vector2.Max(Vector2.Max(_min - at, at - _max), Vector2.Zero).Length();
        if (outside > atMost)
            return outside;
        var nearest = float.MaxValue;
        var isInside = false;
        for (var i = IsClosed ? 0 : 1; i < Points.Length; i++)
        {
            var (from, to) = (Points[i == 0 ? ^1 : i - 1], Points[i]);
            nearest = MathF.Min(nearest, Vector2.DistanceSquared(at, Nearest(from, to, at)));
            // Counts the sides crossed by a ray towards greater X; an odd number means inside.
            // Comparing with > on both ends counts a corner shared by two sides once, and skips
            // level sides, which would divide by zero.
            if (IsClosed && (from.Y > at.Y) != (to.Y > at.Y) && at.X < from.X + ((at.Y - from.Y) / (to.Y - from.Y) * (to.X - from.X)))
                isInside = !isInside;
        }
        return isInside ? -MathF.Sqrt(nearest) : MathF.Sqrt(nearest);
    }

    /// <summary>
    /// With a limit of 0, points outside the box return at once. A point on the line itself has
    /// distance 0 and isn't contained.
    /// </summary>
    public bool Contains(Vector2 at) => Distance(at, 0) < 0;

    public Vector2 Nearest(Vector2 at)
    {
        var nearest = Points[0];
        for (var i = IsClosed ? 0 : 1; i < Points.Length; i++)
        {
            var point = Nearest(Points[i == 0 ? ^1 : i - 1], Points[i], at);
            if (Vector2.DistanceSquared(at, point) < Vector2.DistanceSquared(at, nearest))
                nearest = point;
        }
        return nearest;
    }

    /// <summary>The corners of a closed line, moved outwards; inwards when the distance is negative.</summary>
    public Vector2[] Grown(float distance)
    {
        // Twice the signed area. Its sign tells which way round the corners run, so that Grown
        // moves outwards for either turn.
        var area = 0f;
        for (var i = 0; i < Points.Length; i++)
            area += (Points[i].X * Points[(i + 1) % Points.Length].Y) - (Points[i].Y * Points[(i + 1) % Points.Length].X);
        return
        [
            .. Points.Select((point, i) =>
            {
                // The direction between the two neighbours stands for the line at this corner; its
                // perpendicular is the way to move. Each corner moves by the full distance, so the
                // sides at a right angle move by only about 0.7 of it.
                var along = Vector2.Normalize(Points[(i + 1) % Points.Length] - Points[(i + Points.Length - 1) % Points.Length]);
                return point + (new Vector2(along.Y, -along.X) * distance * MathF.Sign(area));
            }),
        ];
    }

    /// <summary>Places along it, at even distances, with the direction of the line there.</summary>
    public IEnumerable<(Vector2 At, Vector2 Along)> Walk(float step)
    {
        // How far into the current segment the next place lies. With a step of 3 and segments of 4
        // and 5, places come at 0 and 3, then 6 - 4 = 2 into the second. The step must be above 0,
        // or the walk never ends.
        var left = 0f;
        for (var i = IsClosed ? 0 : 1; i < Points.Length; i++)
        {
            var (from, to) = (Points[i == 0 ? ^1 : i - 1], Points[i]);
            var length = Vector2.Distance(from, to);
            if (length < 1e-4f)
                continue;
            for (; left < length; left += step)
                yield return (Vector2.Lerp(from, to, left / length), (to - from) / length);
            left -= length;
        }
    }

    private static Vector2 Nearest(Vector2 from, Vector2 to, Vector2 at)
    {
        var way = to - from;
        var length = way.LengthSquared();
        // Clamping keeps the result between both ends; a segment of almost no length would divide
        // by zero, so its start is taken.
        return length < 1e-9f ? from : from + (way * Math.Clamp(Vector2.Dot(at - from, way) / length, 0, 1));
    }
}
