/*
 * Turns the bytes of a 16-bit wave file into one float array per channel. The constructor does all
 * the work: DataOf walks the chunks to find the sound, fixed places in the head give channel count
 * and rate, and Channel picks one side out of the interleaved samples. After that the object only
 * holds the results.
 */
using System.Buffers.Binary;

namespace Client;

/// <summary>A recording of 16 bits a sample, read out of a wave file.</summary>
public sealed class WAV
{
    private const int ChannelsAt = 22;
    private const int FrequencyAt = 24;
    private const int FirstChunkAt = 12;
    private const int ChunkHeadSize = 8;
    private const float Full = 32768;

    public WAV(string filename) : this(File.ReadAllBytes(filename))
    {
    }

    /// <exception cref="InvalidDataException">It has no samples, or breaks off within one.</exception>
    public WAV(byte[] wav)
    {
        // Has to come first: it throws on input under 28 bytes, so the fixed offsets read next lie
        // within the array.
        var data = DataOf(wav);
        ChannelCount = wav[ChannelsAt];
        Frequency = BinaryPrimitives.ReadInt32LittleEndian(wav.AsSpan(FrequencyAt));
        var isStereo = ChannelCount == 2;
        var frameSize = isStereo ? 4 : 2;
        if (data.Length % frameSize != 0)
            throw new InvalidDataException($"A wave file with {data.Length} bytes of sound breaks off within a sample.");
        // Counts per channel, and must be set before Channel runs, which sizes its array by it.
        // Eight bytes of stereo make 2 samples: left at bytes 0 and 4, right at 2 and 6.
        SampleCount = data.Length / frameSize;
        LeftChannel = Channel(data, 0, frameSize);
        RightChannel = isStereo ? Channel(data, 2, frameSize) : null;
    }

    public float[] LeftChannel { get; }

    public float[]? RightChannel { get; }

    public int ChannelCount { get; }

    public int SampleCount { get; }

    public int Frequency { get; }

    public override string ToString() =>
        $"[WAV: LeftChannel={LeftChannel}, RightChannel={RightChannel}, ChannelCount={ChannelCount}, SampleCount={SampleCount}, Frequency={Frequency}]";

    private static ReadOnlySpan<byte> DataOf(ReadOnlySpan<byte> wav)
    {
        const int HeadSize = FrequencyAt + sizeof(int);
        // With too short a head the walk starts at the end, so the loop is skipped and the
        // exception below is thrown.
        long at = wav.Length < HeadSize ? wav.Length : FirstChunkAt;
        while (at + ChunkHeadSize <= wav.Length)
        {
            var chunk = wav[(int)at..];
            // Kept as long because an unsigned 32-bit size can exceed int; a huge one then ends
            // the loop instead of overflowing the position.
            long size = BinaryPrimitives.ReadUInt32LittleEndian(chunk[4..]);
            var content = chunk[ChunkHeadSize..];
            if (chunk.StartsWith("data"u8))
            {
                // A recorder that was cut off never wrote the size; then all of the rest is sound.
                return size > 0 && size <= content.Length ? content[..(int)size] : content;
            }
            at += ChunkHeadSize + size;
        }
        throw new InvalidDataException("A wave file without sound.");
    }

    /// <summary>
    /// Dividing by 32768 maps -32768 to -1 and 16384 to 0.5; 32767 stays just under 1.
    /// </summary>
    private float[] Channel(ReadOnlySpan<byte> data, int offset, int frameSize)
    {
        var samples = new float[SampleCount];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = BinaryPrimitives.ReadInt16LittleEndian(data[((i * frameSize) + offset)..]) / Full;
        return samples;
    }
}
