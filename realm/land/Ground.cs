/*
 * Builds a square of land as a grid mesh, with height and colour taken from the caller's functions
 * at each grid point, and lays one small repeating texture over it. That texture is painted from a
 * fixed seed when the first land is made, and shared from then on. Noise is a separate help for
 * callers who need a height or colour function; it keeps no state and gives the same value for the
 * same place.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Land made of a height and a colour for each point, under one fine texture of grass and earth.</summary>
public static class Ground
{
    public const int Layer = 8;

    private const int TextureSize = 256;
    private static readonly Lazy<Texture> Detail = new(PaintDetail);

    /// <summary>A square of land around the origin.</summary>
    public static SceneObject Create(float size, float step, Func<Vector2, float> height, Func<Vector2, Color> color)
    {
        var shape = new MeshShape();
        // Squares along one side; there is one more point than squares. The land reaches its far
        // edge only if the step goes evenly into the size: 10 by 2.5 gives 4 squares and 5 points
        // a row.
        var count = (int)(size / step);
        for (var z = 0; z <= count; z++)
        {
            for (var x = 0; x <= count; x++)
            {
                var at = new Vector2((x * step) - (size / 2), (z * step) - (size / 2));
                // The normal comes from heights 0.3 to each side, whatever the step is. Flat land
                // gives (0, 0.6, 0), and land that rises by 0.5 per unit along x gives (-0.3, 0.6,
                // 0). The height function is therefore also asked a little beyond the edge.
                var slope = new Vector3(height(at - new Vector2(0.3f, 0)) - height(at + new Vector2(0.3f, 0)), 0.6f, height(at - new Vector2(0, 0.3f)) - height(at + new Vector2(0, 0.3f)));
                shape.Vertices.Add(new Vertex(new Vector3(at.X, height(at), at.Y), Vector3.Normalize(slope), at / 3.5f, Vertex.Pack(color(at))));
                if (x == count || z == count)
                    continue;
                // Numbers of this point and of the one in the next row. With 4 squares a side, x =
                // 1 and z = 2 give 11 and 16, so the triangles are 11, 16, 17 and 11, 17, 12.
                var first = (uint)((z * (count + 1)) + x);
                var next = first + (uint)count + 1;
                shape.Indices.AddRange([first, next, next + 1, first, next + 1, first + 1]);
            }
        }
        var made = new SceneObject("ground") { Layer = Layer };
        var renderer = made.Add<MeshRenderer>();
        renderer.Mesh = shape.ToMesh();
        renderer.SharedMaterials = [new Material("Lit") { Name = "ground", MainTexture = Detail.Value, RenderQueue = 2400 }];
        return made;
    }

    /// <summary>Smooth hills and hollows between -1 and 1.</summary>
    public static float Noise(Vector2 at)
    {
        // Floor, not a cast, keeps cells even below zero: -0.25 lies in cell -1 at 0.75.
        var cell = new Vector2(MathF.Floor(at.X), MathF.Floor(at.Y));
        var part = at - cell;
        // Eases the share, 0.25 becoming about 0.16, so that the slope is zero at cell borders and
        // no creases show there.
        part = part * part * (new Vector2(3) - (2 * part));
        var (a, b) = (float.Lerp(Dice(0, 0), Dice(1, 0), part.X), float.Lerp(Dice(0, 1), Dice(1, 1), part.X));
        return (float.Lerp(a, b, part.Y) * 2) - 1;

        float Dice(int x, int y) => Random((int)cell.X + x, (int)cell.Y + y);
    }

    private static float Random(int x, int y)
    {
        // Relies on unsigned numbers wrapping around on overflow, the default in C#; negative
        // cells wrap in the same way. The lowest 16 bits become a number from 0 to 1, both
        // included.
        var hash = ((uint)x * 374761393) + ((uint)y * 668265263);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return ((hash ^ (hash >> 16)) & 0xffff) / 65535f;
    }

    /// <summary>Nearly white, so that it can lie on land of any colour: soft spots, and strokes like blades of grass.</summary>
    private static Texture PaintDetail()
    {
        var light = new float[TextureSize * TextureSize];
        Array.Fill(light, 0.9f);
        // The seed fixes the picture, and so does the order of the draws: one more or one fewer
        // changes everything painted after it.
        var random = new Random(1);
        for (var spot = 0; spot < 90; spot++)
            Spot(random.Next(TextureSize), random.Next(TextureSize), random.Next(10, 34), (random.NextSingle() - 0.5f) * 0.13f);
        for (var blade = 0; blade < 1500; blade++)
        {
            var (x, y, lean, strength) = (random.NextSingle() * TextureSize, random.NextSingle() * TextureSize, (random.NextSingle() - 0.5f) * 0.9f, (random.NextSingle() - 0.42f) * 0.2f);
            for (var i = 0; i < random.Next(4, 11); i++)
                light[At((int)(x + (i * lean)), (int)y + i)] += strength * (1 - (i / 12f));
        }
        var pixels = new byte[light.Length * 4];
        for (var i = 0; i < light.Length; i++)
        {
            // Spots and blades add up freely and may leave the range from 0 to 1, so this clamps
            // before the cast to byte. A little less blue makes the white warm.
            var value = Math.Clamp(light[i], 0, 1) * 255;
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = ((byte)value, (byte)value, (byte)(value * 0.96f), 255);
        }
        return new Texture(TextureSize, TextureSize, mipmaps: true, pixels) { Name = "ground", Wrap = TextureWrap.Repeat };

        // Beyond an edge it goes on at the opposite one, so that copies fit together.
        static int At(int x, int y) => (((y % TextureSize) + TextureSize) % TextureSize * TextureSize) + (((x % TextureSize) + TextureSize) % TextureSize);

        void Spot(int x, int y, int radius, float strength)
        {
            for (var dy = -radius; dy <= radius; dy++)
            {
                for (var dx = -radius; dx <= radius; dx++)
                {
                    // Falls from 1 in the middle to 0 at the rim; halfway out it is still 0.75.
                    // The corners of the square would be negative and are held at 0.
                    var near = MathF.Max(1 - (((dx * dx) + (dy * dy)) / (float)(radius * radius)), 0);
                    light[At(x + dx, y + dy)] += strength * near;
                }
            }
        }
    }
}
