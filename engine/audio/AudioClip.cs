namespace Engine;

/// <summary>Sound in memory: frames of one sample for each channel. Samples are written and read as -1 to 1.</summary>
public sealed class AudioClip : EngineObject
{
    // 16 bits are all that ears and sound cards ask for; a minute of music takes half the memory.
    private const float Full = 32767;

    internal AudioClip(short[] samples, int channels, int frequency)
    {
        Samples = samples;
        Channels = channels;
        Frequency = frequency;
    }

    internal short[] Samples { get; private set; }

    /// <summary>The compressed file, for the tools that put the clip into a bundle.</summary>
    internal byte[]? File { get; private set; }

    public int Channels { get; }

    /// <summary>Frames a second.</summary>
    public int Frequency { get; }

    public int Frames => Samples.Length / Channels;

    public float Seconds => (float)Frames / Frequency;

    /// <summary>A silent clip, to be written to.</summary>
    public static AudioClip Create(string name, int frames, int channels, int frequency)
    {
        if (frames < 0 || channels is < 1 or > AudioFile.MostChannels || frequency < 1)
            throw new ArgumentException($"No clip has {frames} frames, {channels} channels and {frequency} Hz.");
        return new AudioClip(new short[frames * channels], channels, frequency) { Name = name };
    }

    /// <summary>Decodes a wav or ogg file. Takes its time; any thread may do it.</summary>
    /// <exception cref="InvalidDataException">The file is damaged or of another kind.</exception>
    public static AudioClip FromBytes(byte[] file)
    {
        var clip = AudioFile.Decode(file);
        clip.File = file;
        return clip;
    }

    /// <summary>Copies samples of all channels in turn into the clip, from a frame on. What does not fit is left out.</summary>
    public void Write(ReadOnlySpan<float> samples, int frame = 0)
    {
        var to = From(frame);
        for (var i = 0; i < Math.Min(samples.Length, to.Length); i++)
            to[i] = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * Full);
    }

    /// <summary>The way back. Returns how many samples there were.</summary>
    public int Read(Span<float> samples, int frame = 0)
    {
        var from = From(frame);
        var count = Math.Min(samples.Length, from.Length);
        for (var i = 0; i < count; i++)
            samples[i] = from[i] / Full;
        return count;
    }

    /// <summary>The beginning as a wav file, for other programs.</summary>
    public byte[] ToWave(float seconds) =>
        AudioFile.Encode(Samples.AsSpan(0, (int)Math.Clamp(seconds * Frequency, 0, Frames) * Channels), Channels, Frequency);

    private Span<short> From(int frame) => Samples.AsSpan(Math.Clamp(frame, 0, Frames) * Channels);

    protected override void Release() => Samples = [];
}
