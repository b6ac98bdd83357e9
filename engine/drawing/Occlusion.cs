using System.Numerics;

namespace Engine;

/// <summary>Soft shade from the shape itself: the corners of a mesh get darker where its own surfaces keep light from the sides away.</summary>
public static class Occlusion
{
    private const int Rays = 40;

    /// <param name="reach">Things farther away than this leave no shade.</param>
    /// <param name="depth">0 changes nothing, 1 turns closed corners black.</param>
    public static void Bake(Vertex[] vertices, uint[] indices, float reach, float depth)
    {
        var tree = new TriangleTree(Vertex.Places(vertices), indices);
        Parallel.For(0, vertices.Length, at =>
        {
            ref var vertex = ref vertices[at];
            var open = 0f;
            var all = 0f;
            for (var i = 0; i < Rays; i++)
            {
                // Points that lie evenly on a ball, in a spiral.
                var y = 1 - ((i + 0.5f) * 2 / Rays);
                var (sin, cos) = MathF.SinCos(i * 2.3999632f);
                var flat = MathF.Sqrt(1 - (y * y));
                var direction = new Vector3(cos * flat, y, sin * flat);
                var share = Vector3.Dot(direction, vertex.Normal);
                if (share <= 0.05f)
                    continue;
                all += share;
                var ray = new Ray(vertex.Position + (vertex.Normal * reach * 0.05f), direction);
                open += share * (tree.Cast(ray, reach, out var distance, out _) ? distance / reach : 1);
            }
            var light = all > 0 ? 1 - (depth * (1 - (open / all))) : 1;
            vertex.Color = Shade(vertex.Color, light);
        });
    }

    /// <summary>Shade keeps some of the colour's warmth, as skin and cloth do.</summary>
    private static uint Shade(uint color, float light)
    {
        var red = (color & 255) * MathF.Pow(light, 0.8f);
        var green = ((color >> 8) & 255) * light;
        var blue = ((color >> 16) & 255) * MathF.Pow(light, 0.95f);
        return (uint)red | ((uint)green << 8) | ((uint)blue << 16) | (color & 0xff000000);
    }
}
