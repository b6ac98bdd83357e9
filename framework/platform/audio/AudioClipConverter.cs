/*
 * Converts clips to arrays of shorts or bytes and back, one array element per sample. Both
 * directions share SamplesOf and ClipOf, and the caller must keep channels and frequency, since
 * the arrays don't hold them.
 */
using Engine;

namespace Client;

/// <summary>Clips as plain samples, channel after channel in each frame, and back.</summary>
public static class AudioClipConverter
{
    private const string Name = "clip";
    private const int ByteZero = 127;
    private const float ByteFull = 128;

    /// <summary>
    /// Clamping comes before the cast, so 0.8 at gain 2 becomes 32767 instead of overflowing.
    /// </summary>
    public static short[] AudioClipToShorts(AudioClip clip, float gain) =>
        Array.ConvertAll(SamplesOf(clip), sample => (short)(Math.Clamp(sample * gain, -1, 1) * short.MaxValue));

    public static AudioClip? ShortsToAudioClip(short[] data, int channels, int frequency, float gain) =>
        data.Length == 0 ? null : ClipOf(Array.ConvertAll(data, sample => (float)sample / short.MaxValue * gain), channels, frequency);

    /// <summary>
    /// Silence is 127, full volume 255; -1 gives -1 and is clamped to 0.
    /// </summary>
    public static byte[] AudioClipToBytes(AudioClip clip) =>
        Array.ConvertAll(SamplesOf(clip), static sample => (byte)Math.Clamp(MathF.Round(sample * ByteFull) + ByteZero, 0, 255));

    public static AudioClip BytesToAudioClip(byte[] data, int channels, int frequency, float gain) =>
        ClipOf(Array.ConvertAll(data, sample => (sample - ByteZero) / ByteFull * gain), channels, frequency);

    private static float[] SamplesOf(AudioClip clip)
    {
        var samples = new float[clip.Frames * clip.Channels];
        clip.Read(samples);
        return samples;
    }

    private static AudioClip ClipOf(float[] samples, int channels, int frequency)
    {
        // Six samples in two channels make three frames; Max prevents division by zero.
        var clip = AudioClip.Create(Name, samples.Length / Math.Max(1, channels), channels, frequency);
        clip.Write(samples);
        return clip;
    }
}
