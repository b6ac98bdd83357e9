using System.IO.Compression;
using Engine;

namespace Client;

/// <summary>Makes clips small for the way to other players: one byte a sample, packed. Channels and frequency are agreed beforehand.</summary>
public static class AudioClipCompressor
{
    // Players send these bytes to each other. A minute of the finest stereo sound fits.
    private const int MostUnpacked = 8 << 20;

    // What is as quiet as this is noise, and packs better when it is all the same.
    private const int Quiet = 5;

    public static Icode Codec { get; } = new MuLawCodec();

    public static byte[] CompressAudioClip(AudioClip clip, float gain)
    {
        var samples = AudioClipConverter.AudioClipToShorts(clip, gain);
        foreach (ref var sample in samples.AsSpan())
        {
            if (sample is not 0 and >= -Quiet and <= Quiet)
                sample = 1;
        }
        return zip(Codec.Encode(samples));
    }

    /// <exception cref="InvalidDataException">The bytes are damaged, or unpack to more than any voice is long.</exception>
    public static AudioClip? DecompressAudioClip(byte[]? data, int channels, int frequency, float gain) =>
        data == null ? null : AudioClipConverter.ShortsToAudioClip(Codec.Decode(unzip(data)), channels, frequency, gain);

    public static byte[] zip(byte[] data)
    {
        using var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionLevel.Optimal))
            packer.Write(data);
        return packed.ToArray();
    }

    public static byte[] unzip(byte[] data)
    {
        using var unpacker = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        CopyStream(unpacker, unpacked);
        return unpacked.ToArray();
    }

    private static void CopyStream(Stream from, Stream to)
    {
        var piece = new byte[32768];
        for (int count; (count = from.Read(piece)) > 0;)
        {
            if (to.Length + count > MostUnpacked)
                throw new InvalidDataException($"A voice unpacks to more than {MostUnpacked} bytes.");
            to.Write(piece, 0, count);
        }
    }
}
