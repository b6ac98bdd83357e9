using System.Numerics;

namespace Client;

/// <summary>Samples as bytes for a slow line, and back.</summary>
public interface Icode
{
    byte[] Encode(short[] data);

    short[] Decode(byte[] data);
}

/// <summary>G.711 μ-law: fine steps for quiet sounds, coarse ones for loud.</summary>
public sealed class MuLawCodec : Icode
{
    public byte[] Encode(short[] data) => MuLawEncoder.MuLawEncode(data);

    public short[] Decode(byte[] data) => MuLawDecoder.MuLawDecode(data);
}

public static class MuLawEncoder
{
    public const int BIAS = 132;
    public const int MAX = 32635;

    private const int TrapStart = 32768;
    private const int TrapEnd = 33924;
    private const byte TrapCode = 2;

    // By the sample taken as unsigned.
    private static readonly byte[] pcmToMuLawMap = [.. Enumerable.Range(0, 1 << 16).Select(static sample => Encode((short)sample))];

    /// <summary>Whether the loudest negative samples avoid the code 0, which some lines take for silence.</summary>
    public static bool ZeroTrap
    {
        get => pcmToMuLawMap[33000] != 0;
        set => pcmToMuLawMap.AsSpan(TrapStart..(TrapEnd + 1)).Fill(value ? TrapCode : (byte)0);
    }

    public static byte[] MuLawEncode(short[] data) => Array.ConvertAll(data, static sample => pcmToMuLawMap[(ushort)sample]);

    private static byte Encode(short sample)
    {
        var sign = sample < 0 ? 0x80 : 0;
        var magnitude = Math.Min(Math.Abs((int)sample), MAX) + BIAS;
        // The bias sets at least bit 7.
        var exponent = BitOperations.Log2((uint)magnitude) - 7;
        var mantissa = (magnitude >> (exponent + 3)) & 0x0F;
        return (byte)~(sign | (exponent << 4) | mantissa);
    }
}

public static class MuLawDecoder
{
    private static readonly short[] muLawToPcmMap = [.. Enumerable.Range(0, 256).Select(static code => Decode((byte)~code))];

    public static short[] MuLawDecode(byte[] data) => Array.ConvertAll(data, static code => muLawToPcmMap[code]);

    private static short Decode(byte code)
    {
        var exponent = (code >> 4) & 0x07;
        var mantissa = code & 0x0F;
        var magnitude = (((mantissa * 2) + 33) << (exponent + 2)) - MuLawEncoder.BIAS;
        return (short)((code & 0x80) == 0 ? magnitude : -magnitude);
    }
}
