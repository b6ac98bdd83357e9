/*
 * Covers recorded chat sound: its words, its compression and its WAV form. The methods go through
 * NotBuilt, and both compressor calls hand it null, so callers must be ready for a null result.
 */
using Engine;

namespace Client;

public sealed class ChatRecordSound
{
    private static readonly ChatRecordSound _instance = new();

    public static ChatRecordSound getInstance() => _instance;

    [NotBuilt] public void setVoiceWord(int index, string str) => NotBuilt.Note();
}

public static class AudioClipCompressor
{
    [NotBuilt] public static byte[]? CompressAudioClip(AudioClip clip, float gain) => NotBuilt.Answer<byte[]?>(null);

    [NotBuilt] public static AudioClip? DecompressAudioClip(byte[]? data, int channels, int frequency, float gain) => NotBuilt.Answer<AudioClip?>(null);
}

[NotBuilt]
public sealed class WAV(byte[] wav)
{
    public float[] LeftChannel { get; } = [];

    /// <summary>
    /// LeftChannel is empty, so this is 0 for any input.
    /// </summary>
    public int SampleCount => LeftChannel.Length;

    /// <summary>
    /// The product is 0 for an array of any length.
    /// </summary>
    [NotBuilt] public int Frequency => NotBuilt.Answer(wav.Length * 0);
}
