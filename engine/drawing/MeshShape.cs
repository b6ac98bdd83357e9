/*
 * Builds mesh data in two growing lists: each shape appends its corners to Vertices, then indices
 * counted from the length the list had before, so several shapes can pile up in one mesh. Box is
 * made of Quads, Turn writes its own strips, and flat faces take their normal from the order of
 * their corners. Color is copied into each corner as it is added, so it has to be set before the
 * shape.
 */
using System.Numerics;

namespace Engine;

/// <summary>Collects corners and triangles until a mesh is made of them. Corners go clockwise, seen from the front.</summary>
public sealed class MeshShape
{
    public List<Vertex> Vertices { get; } = [];

    public List<uint> Indices { get; } = [];

    /// <summary>The colour of the corners that follow.</summary>
    public uint Color { get; set; } = 0xffffffff;

    public void Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Normal(a, b, c);
        Add(new Vertex(a, normal, default, Color), new Vertex(b, normal, new Vector2(0, 1), Color), new Vertex(c, normal, Vector2.One, Color));
    }

    /// <summary>Flat, with the texture once across it: a is its lower left corner.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var normal = Normal(a, b, c);
        var first = (uint)Vertices.Count;
        Vertices.Add(new Vertex(a, normal, new Vector2(0, 0), Color));
        Vertices.Add(new Vertex(b, normal, new Vector2(0, 1), Color));
        Vertices.Add(new Vertex(c, normal, new Vector2(1, 1), Color));
        Vertices.Add(new Vertex(d, normal, new Vector2(1, 0), Color));
        // Two triangles share the diagonal from a to c: with 8 corners already there, they are 8,
        // 9, 10 and 8, 10, 11.
        Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>
    /// Six quads with 24 corners instead of 8, as each face needs normals and texture places of its
    /// own.
    /// </summary>
    public void Box(Vector3 center, Vector3 size)
    {
        var (l, h) = (center - (size / 2), center + (size / 2));
        Quad(new(l.X, l.Y, l.Z), new(l.X, h.Y, l.Z), new(h.X, h.Y, l.Z), new(h.X, l.Y, l.Z));
        Quad(new(h.X, l.Y, h.Z), new(h.X, h.Y, h.Z), new(l.X, h.Y, h.Z), new(l.X, l.Y, h.Z));
        Quad(new(l.X, l.Y, h.Z), new(l.X, h.Y, h.Z), new(l.X, h.Y, l.Z), new(l.X, l.Y, l.Z));
        Quad(new(h.X, l.Y, l.Z), new(h.X, h.Y, l.Z), new(h.X, h.Y, h.Z), new(h.X, l.Y, h.Z));
        Quad(new(l.X, h.Y, l.Z), new(l.X, h.Y, h.Z), new(h.X, h.Y, h.Z), new(h.X, h.Y, l.Z));
        Quad(new(l.X, l.Y, h.Z), new(l.X, l.Y, l.Z), new(h.X, l.Y, l.Z), new(h.X, l.Y, h.Z));
    }

    /// <summary>Turns an outline (distance from the axis, height), given from the bottom up, about the vertical axis.</summary>
    public void Turn(Vector2[] outline, int sides, bool smooth = false, Vector3 offset = default)
    {
        for (var row = 0; row + 1 < outline.Length; row++)
        {
            var (low, high) = (outline[row], outline[row + 1]);
            // Equal points have no slope, and normalizing zero gives NaN. The row still counts for
            // the texture's height, and with smooth on, a doubled point makes a hard edge.
            if (low == high)
                continue;
            // The outline's direction turned outwards by a quarter: from (0.5, -1) to (0.5, 1) it
            // is (1, 0). An outline from the top down would face inwards.
            var slope = Vector2.Normalize(new Vector2(high.Y - low.Y, low.X - high.X));
            var first = (uint)Vertices.Count;
            // One column more than there are sides: the last lies on the first, but ends the
            // texture at 1 where the first begins it at 0.
            for (var side = 0; side <= sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var outwards = new Vector3(cos, 0, sin);
                Vertices.Add(Corner(low, row));
                Vertices.Add(Corner(high, row + 1));

                Vertex Corner(Vector2 at, int index)
                {
                    var normal = smooth ? SmoothSlope(outline, index) : slope;
                    return new Vertex(
                        offset + (outwards * at.X) + new Vector3(0, at.Y, 0),
                        Vector3.Normalize((outwards * normal.X) + new Vector3(0, normal.Y, 0)),
                        new Vector2((float)side / sides, (float)index / (outline.Length - 1)),
                        Color);
                }
            }
            for (var side = 0u; side < sides; side++)
            {
                // Each column holds two corners, low then high, so at + 2 and at + 3 are the next
                // column's.
                var at = first + (side * 2);
                Indices.AddRange([at, at + 1, at + 3, at, at + 3, at + 2]);
            }
        }
    }

    private static Vector2 SmoothSlope(Vector2[] outline, int index)
    {
        // Runs from the point before to the point after, so both rows that meet here get the same
        // normal; at the ends the point itself stands in.
        var along = outline[Math.Min(index + 1, outline.Length - 1)] - outline[Math.Max(index - 1, 0)];
        return Vector2.Normalize(new Vector2(along.Y, -along.X));
    }

    public Mesh ToMesh() => new([.. Vertices], [.. Indices]);

    private void Add(Vertex a, Vertex b, Vertex c)
    {
        var first = (uint)Vertices.Count;
        Vertices.AddRange([a, b, c]);
        Indices.AddRange([first, first + 1, first + 2]);
    }

    private static Vector3 Normal(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Cross(b - a, c - a);
        // A triangle without area has no direction, so it gets up instead of NaN.
        return normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
    }
}
