using System.Numerics;

namespace Engine;

/// <summary>Packs 4 × 4 pixels into 8 bytes of colour, with 8 bytes of alpha before them if anything is transparent.</summary>
internal static class BlockCompression
{
    private const int ColorBytes = 8;

    private static readonly Vector3 Levels = new(255f / 31, 255f / 63, 255f / 31);

    public static bool IsOpaque(byte[] pixels)
    {
        for (var i = 3; i < pixels.Length; i += 4)
        {
            if (pixels[i] != 255)
                return false;
        }
        return true;
    }

    private static int Blocks(int pixels) => (pixels + 3) / 4;

    public static byte[] Encode(byte[] pixels, int width, int height, bool isOpaque)
    {
        var size = isOpaque ? ColorBytes : ColorBytes * 2;
        var across = Blocks(width);
        var blocks = new byte[across * Blocks(height) * size];
        Parallel.For(0, Blocks(height), row =>
        {
            Span<byte> block = stackalloc byte[64];
            for (var column = 0; column < across; column++)
            {
                // Small copies end within a block, which their last pixels fill.
                for (var y = 0; y < 4; y++)
                {
                    var line = pixels.AsSpan(Math.Min((row * 4) + y, height - 1) * width * 4, width * 4);
                    for (var x = 0; x < 4; x++)
                        line.Slice(Math.Min((column * 4) + x, width - 1) * 4, 4).CopyTo(block[((y * 16) + (x * 4))..]);
                }
                var target = blocks.AsSpan(((row * across) + column) * size, size);
                if (!isOpaque)
                    EncodeAlpha(block, target);
                EncodeColor(block, target[(size - ColorBytes)..]);
            }
        });
        return blocks;
    }

    private static void EncodeColor(ReadOnlySpan<byte> block, Span<byte> target)
    {
        // The ends of the line on which the colours lie best: the longest way between two corners of their box.
        Span<Vector3> colors = stackalloc Vector3[16];
        var (min, max, mean) = (new Vector3(255), Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < 16; i++)
        {
            colors[i] = new Vector3(block[i * 4], block[(i * 4) + 1], block[(i * 4) + 2]);
            min = Vector3.Min(min, colors[i]);
            max = Vector3.Max(max, colors[i]);
            mean += colors[i] / 16;
        }
        // Which of them grow together is told by the one that changes most: one that stands still knows nothing.
        var range = max - min;
        var widest = range.X >= range.Y && range.X >= range.Z ? 0 : range.Y >= range.Z ? 1 : 2;
        var together = Vector3.Zero;
        foreach (var color in colors)
            together += (color - mean) * (color - mean)[widest];
        // Out to the next values that the format knows: what lies between them can be mixed, and skies stay smooth.
        (min, max) = (Floor(min / Levels) * Levels, Vector3.Min(Ceiling(max / Levels) * Levels, new Vector3(255)));
        for (var i = 0; i < 3; i++)
        {
            if (together[i] < 0)
                (min[i], max[i]) = (max[i], min[i]);
        }

        var (high, low) = (Pack565(max), Pack565(min));
        if (high < low)
            (high, low) = (low, high);
        Span<Vector3> palette = [Unpack565(high), Unpack565(low), default, default];
        palette[2] = ((palette[0] * 2) + palette[1]) / 3;
        palette[3] = (palette[0] + (palette[1] * 2)) / 3;
        var choices = 0u;
        if (high != low)
        {
            for (var i = 0; i < 16; i++)
            {
                var best = 0;
                for (var j = 1; j < 4; j++)
                {
                    if (Vector3.DistanceSquared(colors[i], palette[j]) < Vector3.DistanceSquared(colors[i], palette[best]))
                        best = j;
                }
                choices |= (uint)best << (i * 2);
            }
        }
        BitConverter.TryWriteBytes(target, high);
        BitConverter.TryWriteBytes(target[2..], low);
        BitConverter.TryWriteBytes(target[4..], choices);
    }

    private static void EncodeAlpha(ReadOnlySpan<byte> block, Span<byte> target)
    {
        var (min, max) = (byte.MaxValue, byte.MinValue);
        for (var i = 3; i < 64; i += 4)
            (min, max) = (Math.Min(min, block[i]), Math.Max(max, block[i]));
        var choices = 0UL;
        if (max > min)
        {
            for (var i = 0; i < 16; i++)
            {
                // Steps down from the highest value; 0 and 7 are the ends, which the format calls 0 and 1.
                var step = ((max - block[(i * 4) + 3]) * 7 + ((max - min) / 2)) / (max - min);
                choices |= (ulong)(step == 0 ? 0 : step == 7 ? 1 : step + 1) << (i * 3);
            }
        }
        BitConverter.TryWriteBytes(target, choices << 16);
        (target[0], target[1]) = (max, min);
    }

    private static Vector3 Floor(Vector3 value) => new(MathF.Floor(value.X), MathF.Floor(value.Y), MathF.Floor(value.Z));

    private static Vector3 Ceiling(Vector3 value) => new(MathF.Ceiling(value.X), MathF.Ceiling(value.Y), MathF.Ceiling(value.Z));

    private static ushort Pack565(Vector3 color) =>
        (ushort)(((int)((color.X * 31 / 255) + 0.5f) << 11) | ((int)((color.Y * 63 / 255) + 0.5f) << 5) | (int)((color.Z * 31 / 255) + 0.5f));

    private static Vector3 Unpack565(ushort packed) =>
        new((packed >> 11) * 255f / 31, ((packed >> 5) & 63) * 255f / 63, (packed & 31) * 255f / 31);
}
