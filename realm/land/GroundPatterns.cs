using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// The fine patterns of a map's land, for the shader "Terrain": blades of grass in red, pebbles in green, paving stones in blue,
/// and in the opacity how high each point is, by which one ground ends in the other. Copies fit together on all sides.
/// </summary>
public static class GroundPatterns
{
    // A copy covers four metres, so that a paving stone is about 45 cm wide.
    private const int StonesAcross = 9;

    public static Texture Paint(int size)
    {
        var (grass, earth, paving, height) = (new float[size * size], new float[size * size], new float[size * size], new float[size * size]);
        Parallel.For(0, size, y =>
        {
            for (var x = 0; x < size; x++)
            {
                var (at, place) = ((y * size) + x, new Vector2(x, y) / size);
                grass[at] = 0.5f + (0.1f * Noise(place, 9, 1)) + (0.07f * Noise(place, 31, 2));
                earth[at] = 0.55f + (0.1f * Noise(place, 7, 3)) + (0.06f * Noise(place, 40, 4));
                paving[at] = Stones(place);
                height[at] = 0.5f + (0.32f * Noise(place, 8, 5)) + (0.2f * Noise(place, 21, 6)) + (0.14f * Noise(place, 60, 7));
            }
        });

        var random = new Random(1);
        var scale = size / 512f;
        for (var blade = 0; blade < 5200; blade++)
        {
            var (from, lean) = (new Vector2(random.NextSingle(), random.NextSingle()) * size, (random.NextSingle() - 0.5f) * 1.1f);
            var (strength, length) = ((random.NextSingle() - 0.4f) * 0.34f, random.Next(6, 17) * scale);
            for (var i = 0f; i < length; i++)
                grass[At(from.X + (i * lean), from.Y + i)] += strength * (i / length);
        }
        for (var pebble = 0; pebble < 260; pebble++)
        {
            var (middle, radius) = (new Vector2(random.NextSingle(), random.NextSingle()) * size, (1.5f + (random.NextSingle() * random.NextSingle() * 8)) * scale);
            var tone = 0.1f + (random.NextSingle() * 0.16f);
            for (var y = -radius; y <= radius + 1; y++)
            {
                for (var x = -radius; x <= radius; x++)
                {
                    if ((x * x) + (y * y) <= radius * radius)
                        earth[At(middle.X + x, middle.Y + y)] = 0.55f + (tone * (0.4f + (y / radius * 0.6f)));
                }
            }
        }

        var pixels = new byte[size * size * 4];
        for (var i = 0; i < grass.Length; i++)
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = (Byte(grass[i]), Byte(earth[i]), Byte(paving[i]), Byte(height[i]));
        return new Texture(size, size, mipmaps: true, pixels) { Name = "land", Wrap = TextureWrap.Repeat };

        int At(float x, float y) => (Wrap((int)y, size) * size) + Wrap((int)x, size);

        static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);
    }

    /// <summary>Rounded stones with dark joints, each in a tone of its own.</summary>
    private static float Stones(Vector2 place)
    {
        place *= StonesAcross;
        var cell = new Vector2(MathF.Floor(place.X), MathF.Floor(place.Y));
        var (nearest, second, tone) = (9f, 9f, 0f);
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                var (column, row) = (Wrap((int)cell.X + x, StonesAcross), Wrap((int)cell.Y + y, StonesAcross));
                var middle = cell + new Vector2(x + 0.5f, y + 0.5f) + (0.3f * new Vector2(Dice(column, row, 8), Dice(column, row, 9)));
                var distance = Vector2.Distance(place, middle);
                if (distance < nearest)
                    (second, nearest, tone) = (nearest, distance, Dice(column, row, 10));
                else if (distance < second)
                    second = distance;
            }
        }
        var joint = Math.Clamp((second - nearest) * 7, 0, 1);
        return 0.16f + (joint * (0.42f + (0.09f * tone) + (0.06f * (1 - nearest))));
    }

    /// <summary>Between -1 and 1, with as many hills across the picture as asked for.</summary>
    private static float Noise(Vector2 place, int cells, int kind)
    {
        place *= cells;
        var (x, y) = ((int)place.X, (int)place.Y);
        var part = place - new Vector2(x, y);
        part = part * part * (new Vector2(3) - (2 * part));
        var low = float.Lerp(At(x, y), At(x + 1, y), part.X);
        return float.Lerp(low, float.Lerp(At(x, y + 1), At(x + 1, y + 1), part.X), part.Y);

        float At(int column, int row) => Dice(column % cells, row % cells, kind);
    }

    /// <summary>Between -1 and 1, always the same for the same numbers.</summary>
    private static float Dice(int x, int y, int kind)
    {
        var hash = ((uint)x * 374761393) + ((uint)y * 668265263) + ((uint)kind * 2246822519);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return (((hash ^ (hash >> 16)) & 0xffff) / 32767.5f) - 1;
    }

    private static int Wrap(int value, int size) => ((value % size) + size) % size;
}
