using System.Numerics;
using Engine;

namespace Art;

/// <summary>The net of light that waves gather on the ground under them, in pictures that follow each other in a circle. Copies fit together on all sides.</summary>
public static class Caustics
{
    private const int CellsAcross = 5;
    private const float Wander = 0.32f;

    public static Texture[] Paint(int count, int size)
    {
        var random = new Random(4);
        var turns = Enumerable.Range(0, CellsAcross * CellsAcross).Select(_ => random.NextSingle() * MathF.Tau).ToArray();
        return [.. Enumerable.Range(0, count).AsParallel().AsOrdered().Select(picture => Paint(size, turns, picture * MathF.Tau / count))];
    }

    /// <param name="turns">Where each cell's middle is on its way round.</param>
    private static Texture Paint(int size, float[] turns, float time)
    {
        var pixels = new byte[size * size * 4];
        for (var at = 0; at < size * size; at++)
        {
            var place = new Vector2(at % size, at / size) * CellsAcross / size;
            var (nearest, second) = (9f, 9f);
            for (var y = -1; y <= 1; y++)
            {
                for (var x = -1; x <= 1; x++)
                {
                    var (column, row) = ((int)place.X + x, (int)place.Y + y);
                    var (sin, cos) = MathF.SinCos(turns[(Wrap(row) * CellsAcross) + Wrap(column)] + time);
                    var distance = Vector2.Distance(place, new Vector2(column + 0.5f + (cos * Wander), row + 0.5f + (sin * Wander)));
                    (nearest, second) = distance < nearest ? (distance, nearest) : (nearest, MathF.Min(second, distance));
                }
            }
            // Bright where two cells meet.
            var light = (byte)(255 * MathF.Pow(Math.Clamp(1 - ((second - nearest) * 1.7f), 0, 1), 3));
            pixels.AsSpan(at * 4, 3).Fill(light);
            pixels[(at * 4) + 3] = 255;
        }
        return new Texture(size, size, mipmaps: true, pixels) { Name = $"caustics {time:0.0}", Wrap = TextureWrap.Repeat };
    }

    private static int Wrap(int cell) => (cell + CellsAcross) % CellsAcross;
}
