/*
 * Builds shapes as functions from a point to its distance from the edge, negative inside, and
 * joins them into new ones. Nothing is computed until a shape is asked about a point, and a joined
 * shape then asks its parts in turn.
 */
using System.Numerics;
using Engine;

namespace Art;

public static class Shapes
{
    /// <summary>A rectangle with round corners that leaves a margin on all sides.</summary>
    public static Shape Box(Canvas canvas, float margin, float radius) =>
        Box(new Rect(margin, margin, canvas.Width - (margin * 2), canvas.Height - (margin * 2)), radius);

    public static Shape Box(Rect place, float radius)
    {
        // The radius is taken off here and given back below, which rounds the corners without
        // growing the box: 100 by 60 with radius 10 leaves halves of 40 and 20.
        var half = (new Vector2(place.Width, place.Height) / 2) - new Vector2(radius);
        return point =>
        {
            var corner = Vector2.Abs(point - place.Center) - half;
            return Vector2.Max(corner, Vector2.Zero).Length() + MathF.Min(MathF.Max(corner.X, corner.Y), 0) - radius;
        };
    }

    public static Shape Circle(Vector2 middle, float radius) => point => Vector2.Distance(point, middle) - radius;

    /// <summary>A stroke with round ends.</summary>
    public static Shape Stroke(Vector2 from, Vector2 to, float width) => point =>
    {
        // The two ends must differ, as the squared length is a divisor.
        var way = to - from;
        var part = Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + (way * part)) - (width / 2);
    };

    /// <summary>Without dents, its corners counter-clockwise.</summary>
    public static Shape Polygon(params Vector2[] corners) => point =>
    {
        var distance = float.MinValue;
        for (var i = 0; i < corners.Length; i++)
        {
            // Turned this way, an edge running right looks down, which is outwards only when the
            // corners go counter-clockwise.
            var edge = Vector2.Normalize(corners[(i + 1) % corners.Length] - corners[i]);
            distance = MathF.Max(distance, Vector2.Dot(point - corners[i], new Vector2(edge.Y, -edge.X)));
        }
        return distance;
    };

    public static Shape Both(Shape a, Shape b) => point => MathF.Min(a(point), b(point));

    public static Shape Inside(Shape a, Shape b) => point => MathF.Max(a(point), b(point));

    public static Shape Moved(Shape shape, Vector2 by) => point => shape(point - by);

    public static Paint UpAndDown(Color low, Color high, float height) => point => Color.Lerp(low, high, point.Y / height);
}
