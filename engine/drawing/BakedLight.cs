using System.Numerics;

namespace Engine;

/// <summary>
/// What sun and open sky give to things that stay where they are, looked up by rays once, before a scene is stored: in the light
/// that <see cref="SceneLook"/> has at that moment.
/// </summary>
public sealed class BakedLight
{
    private const int SunRays = 4;
    private const int SkyRays = 8;
    private const float SunReach = 60;

    // How far from the middle of the sun the rays go, for soft edges.
    private const float SunSize = 0.05f;
    private const float SkyReach = 2.6f;

    private readonly TriangleTree _still;
    private readonly Vector3 _toSun = -Vector3.Normalize(SceneLook.SunDirection);

    /// <param name="vertices">Of all that stands in the way of light, in the world.</param>
    public BakedLight(Vertex[] vertices, uint[] indices) => _still = new TriangleTree(Vertex.Places(vertices), indices);

    /// <summary>A lightmap for ground that the sky is open to.</summary>
    /// <param name="surface">The point and normal for a place in the picture, both from 0 to 1.</param>
    public Texture Map(int size, Func<Vector2, (Vector3 Position, Vector3 Normal)> surface)
    {
        var sky = Linear(SceneLook.AmbientSky) * SceneLook.AmbientStrength;
        var side = Linear(SceneLook.AmbientEquator) * SceneLook.AmbientStrength;
        var sun = Linear(SceneLook.SunColor) * SceneLook.SunStrength;
        var lights = new Vector2[size * size];
        var facing = new Vector2[size * size];
        Parallel.For(0, size, row =>
        {
            var dice = new Random(row);
            for (var column = 0; column < size; column++)
            {
                var (position, normal) = surface((new Vector2(column, row) + new Vector2(0.5f)) / size);
                var from = position + (normal * 0.06f);
                var at = (row * size) + column;
                lights[at] = new Vector2(Sun(from, dice), Sky(from, dice));
                facing[at] = new Vector2(MathF.Max(Vector3.Dot(normal, _toSun), 0), normal.Y);
            }
        });

        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var at = (row * size) + column;
                var light = Around(row, column);
                // As the shaders light what has no lightmap, so that no seam shows; and half as bright, to leave room for the sun.
                var color = ((Vector3.Lerp(side, sky, facing[at].Y) * (0.25f + (0.75f * light.Y))) + (sun * light.X * facing[at].X)) / 2;
                (pixels[at * 4], pixels[(at * 4) + 1], pixels[(at * 4) + 2], pixels[(at * 4) + 3]) = (Screen(color.X), Screen(color.Y), Screen(color.Z), 255);
            }
        });
        return new Texture(size, size, mipmaps: true, pixels) { Name = "light", Wrap = TextureWrap.Clamp };

        // A few rays leave grain, which neighbours even out.
        Vector2 Around(int row, int column)
        {
            var (sum, weights) = (Vector2.Zero, 0f);
            for (var y = Math.Max(row - 1, 0); y <= Math.Min(row + 1, size - 1); y++)
            {
                for (var x = Math.Max(column - 1, 0); x <= Math.Min(column + 1, size - 1); x++)
                {
                    var weight = (x == column ? 2 : 1) * (y == row ? 2 : 1);
                    sum += lights[(y * size) + x] * weight;
                    weights += weight;
                }
            }
            return sum / weights;
        }
    }

    /// <summary>Darkens the colours of things where others keep the sun away from them.</summary>
    /// <param name="depth">0 changes nothing, 1 turns full shade black.</param>
    /// <param name="ownSize">What is nearer than this counts as the thing itself.</param>
    public void Shade(Vertex[] vertices, float depth, float ownSize) => Parallel.For(0, vertices.Length, at =>
    {
        ref var vertex = ref vertices[at];
        // Corners at one point get one shade, or flat faces would show their seams; and the same in each build, which hash codes are not.
        var dice = new Random((int)Vector3.Dot(vertex.Position, new Vector3(7919, 1301, 104729)));
        var light = 1 - (depth * (1 - Sun(vertex.Position + (_toSun * ownSize), dice)));
        vertex.Color = Vertex.Pack(Vertex.Unpack(vertex.Color).Vector * new Vector4(light, light, 1 - ((1 - light) * 0.8f), 1));
    });

    private float Sun(Vector3 from, Random dice)
    {
        var lit = 0;
        for (var i = 0; i < SunRays; i++)
        {
            var direction = Vector3.Normalize(_toSun + (new Vector3(dice.NextSingle() - 0.5f, dice.NextSingle() - 0.5f, dice.NextSingle() - 0.5f) * 2 * SunSize));
            if (!_still.Cast(new Ray(from, direction), SunReach, out _, out _))
                lit++;
        }
        return (float)lit / SunRays;
    }

    private float Sky(Vector3 from, Random dice)
    {
        var open = 0f;
        for (var i = 0; i < SkyRays; i++)
        {
            var (sin, cos) = MathF.SinCos((i + dice.NextSingle()) * MathF.Tau / SkyRays);
            var up = 0.25f + (dice.NextSingle() * 0.7f);
            var flat = MathF.Sqrt(1 - (up * up));
            open += _still.Cast(new Ray(from, new Vector3(cos * flat, up, sin * flat)), SkyReach, out var distance, out _) ? distance / SkyReach : 1;
        }
        return open / SkyRays;
    }

    private static Vector3 Linear(Color color) => new(MathF.Pow(color.R, 2.2f), MathF.Pow(color.G, 2.2f), MathF.Pow(color.B, 2.2f));

    private static byte Screen(float light) => (byte)(Math.Clamp(MathF.Pow(light, 1 / 2.2f), 0, 1) * 255);
}
