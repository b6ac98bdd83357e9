/*
 * Converts between sound files and the 16-bit samples of an AudioClip. Decode looks at the first
 * bytes and passes the file to Wave, which walks through the chunks itself, or to Vorbis, which
 * leaves the decoding to NVorbis. Both check channels and frequency before they make a clip, and
 * report bad content as InvalidDataException. Encode goes the other way, for wav only.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using NVorbis;

namespace Engine;

/// <summary>Makes clips out of wav and ogg files.</summary>
internal static class AudioFile
{
    /// <summary>
    /// AudioClip.Create and AudioClipCodec keep to the same limit.
    /// </summary>
    public const int MostChannels = 8;

    public static AudioClip Decode(byte[] file)
    {
        // A file of fewer than four bytes gives a shorter span, which matches neither mark and
        // ends in the exception.
        var start = file.AsSpan(0, Math.Min(4, file.Length));
        return start.SequenceEqual("RIFF"u8) ? Wave(file)
            : start.SequenceEqual("OggS"u8) ? Vorbis(file)
            : throw new InvalidDataException("A sound must be a wav or ogg file.");
    }

    /// <summary>A wav file of 16 bits a sample.</summary>
    public static byte[] Encode(ReadOnlySpan<short> samples, int channels, int frequency)
    {
        var sound = MemoryMarshal.AsBytes(samples);
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        // Counts what follows this field: 4 bytes for "WAVE", 24 for the format chunk, 8 for the
        // head of the data chunk, then the sound.
        writer.Write(36 + sound.Length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        // Format 1 is plain whole-number samples, which Samples expects too.
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(frequency);
        // Bytes a second, then bytes a frame: 44100 Hz in stereo gives 176400 and 4.
        writer.Write(frequency * channels * sizeof(short));
        writer.Write((short)(channels * sizeof(short)));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(sound.Length);
        writer.Write(sound);
        return file.ToArray();
    }

    /// <summary>
    /// The format chunk has to come before the data; without it channels is still 0 and the data
    /// chunk is refused.
    /// </summary>
    private static AudioClip Wave(ReadOnlySpan<byte> file)
    {
        var (format, channels, frequency, bits) = (0, 0, 0, 0);
        var rest = file.Length > 12 ? file[12..] : default;
        // A chunk's head takes 8 bytes. With fewer left the walk ends, and the subtraction of 8
        // below can't go under zero.
        while (rest.Length >= 8)
        {
            var kind = rest[..4];
            // The last chunk may claim more than there is, when a recording was cut off.
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]), (uint)rest.Length - 8);
            var chunk = rest.Slice(8, length);
            if (kind.SequenceEqual("fmt "u8) && length >= 16)
            {
                format = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                frequency = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]);
                // "Extensible" keeps the real format further down.
                if (format == 0xFFFE && length >= 26)
                    format = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
            }
            else if (kind.SequenceEqual("data"u8))
            {
                if (channels is < 1 or > MostChannels || frequency < 1)
                    throw new InvalidDataException($"A wav file of {channels} channels and {frequency} Hz can't be played.");
                return new AudioClip(Samples(chunk, format, bits, channels), channels, frequency);
            }
            // Chunks begin at even places.
            rest = rest[Math.Min(rest.Length, 8 + length + (length & 1))..];
        }
        throw new InvalidDataException("A wav file without samples.");
    }

    private static short[] Samples(ReadOnlySpan<byte> data, int format, int bits, int channels)
    {
        // Whole bytes a sample. Formats 1 and 3 are whole numbers and floats; floats are read with
        // 4 bytes only.
        var size = bits / 8;
        if (!(format == 1 && size is 1 or 2 or 3 or 4) && !(format == 3 && size == 4))
            throw new InvalidDataException($"Wav files of format {format} with {bits} bits are unknown.");
        // Dividing and multiplying by the channels drops an unfinished frame at the end: 22 bytes
        // of 24-bit stereo hold 7 whole samples, of which 6 are kept.
        var samples = new short[data.Length / size / channels * channels];
        for (var i = 0; i < samples.Length; i++)
        {
            var at = data.Slice(i * size, size);
            // Samples of 8 bits have no sign and rest at 128, so 0 becomes -32768, 128 becomes 0
            // and 255 becomes 32512. Floats are clamped first, or loud ones would overflow.
            samples[i] = (format, size) switch
            {
                (3, _) => (short)(Math.Clamp(BinaryPrimitives.ReadSingleLittleEndian(at), -1, 1) * short.MaxValue),
                (_, 1) => (short)((at[0] - 128) << 8),
                // Of the longer ones the upper two bytes are what we keep.
                _ => BinaryPrimitives.ReadInt16LittleEndian(at[^2..]),
            };
        }
        return samples;
    }

    private static AudioClip Vorbis(byte[] file)
    {
        // Whatever the decoder throws on broken data is wrapped below; our own
        // InvalidDataException passes the filter unchanged.
        try
        {
            using var reader = new VorbisReader(new MemoryStream(file), closeOnDispose: true);
            if (reader.Channels is < 1 or > MostChannels || reader.SampleRate < 1)
                throw new InvalidDataException($"An ogg file of {reader.Channels} channels and {reader.SampleRate} Hz can't be played.");
            var samples = new List<short>();
            // Room for 4096 whole frames; ReadSamples counts single values, not frames, and
            // returns 0 at the end.
            var piece = new float[4096 * reader.Channels];
            int count;
            while ((count = reader.ReadSamples(piece, 0, piece.Length)) > 0)
            {
                var at = samples.Count;
                // The list must grow before the span is taken, since growing may move its contents
                // and leave an older span pointing at the old ones.
                CollectionsMarshal.SetCount(samples, at + count);
                var to = CollectionsMarshal.AsSpan(samples)[at..];
                for (var i = 0; i < count; i++)
                    to[i] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
            }
            return new AudioClip([.. samples], reader.Channels, reader.SampleRate);
        }
        catch (Exception problem) when (problem is not InvalidDataException)
        {
            throw new InvalidDataException($"An ogg file is damaged: {problem.Message}", problem);
        }
    }
}
