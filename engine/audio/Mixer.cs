namespace Engine;

/// <summary>One clip being played. The main thread sets it up and steers it, the mixer moves it on.</summary>
internal sealed class Voice(AudioClip clip)
{
    public AudioClip Clip { get; } = clip;
    public double Frame { get; set; }
    public volatile bool IsOver;
    public volatile bool IsPaused;
    public volatile bool Loops;
    public volatile float Pitch = 1;

    // Where the loudness shall go and where it is: a jump would click.
    public volatile float Left;
    public volatile float Right;
    public float NowLeft { get; set; } = -1;
    public float NowRight { get; set; }
}

/// <summary>
/// Adds up all voices into one stereo stream. <see cref="AudioOutput"/> asks for it when there is a sound card; without one the
/// frames themselves let time pass, so that sounds end when they should.
/// </summary>
internal static class Mixer
{
    public const int Frequency = 48_000;

    private static readonly List<Voice> Voices = [];
    private static readonly float[] Unheard = new float[2 * Frequency / 10];
    private static double _owedFrames;

    public static void Add(Voice voice)
    {
        lock (Voices)
            Voices.Add(voice);
    }

    /// <summary>Fills the span with left and right samples in turn.</summary>
    public static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Voices)
        {
            foreach (var voice in Voices)
            {
                if (!voice.IsPaused && !voice.IsOver)
                    Add(voice, stereo);
            }
            Voices.RemoveAll(static voice => voice.IsOver);
        }
        foreach (ref var sample in stereo)
            sample = Math.Clamp(sample, -1, 1);
    }

    /// <summary>Called each frame.</summary>
    public static void PassTime()
    {
        if (AudioOutput.IsOpen)
            return;
        _owedFrames += Clock.UnscaledFrameSeconds * Frequency;
        while (_owedFrames >= 1)
        {
            var frames = (int)Math.Min(_owedFrames, Unheard.Length / 2);
            var piece = Unheard.AsSpan(0, 2 * frames);
            Mix(piece);
            AudioOutput.Heard?.Invoke(piece);
            _owedFrames -= frames;
        }
    }

    private static void Add(Voice voice, Span<float> stereo)
    {
        const float Scale = 1 / 32768f;
        var samples = voice.Clip.Samples;
        var channels = voice.Clip.Channels;
        var frames = samples.Length / channels;
        var second = channels > 1 ? 1 : 0;
        var step = (double)voice.Clip.Frequency / Frequency * Math.Max(0, voice.Pitch);
        var at = voice.Frame;
        if (voice.NowLeft < 0)
            (voice.NowLeft, voice.NowRight) = (voice.Left, voice.Right);
        var (left, right) = (voice.NowLeft, voice.NowRight);
        var (towardsLeft, towardsRight) = ((voice.Left - left) / stereo.Length * 2, (voice.Right - right) / stereo.Length * 2);

        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (at >= frames)
            {
                if (!voice.Loops || frames == 0)
                {
                    voice.IsOver = true;
                    break;
                }
                at %= frames;
            }
            var from = (int)at;
            var part = (float)(at - from);
            var next = from + 1 < frames ? from + 1 : voice.Loops ? 0 : from;
            (from, next) = (from * channels, next * channels);
            stereo[i] += (samples[from] + (part * (samples[next] - samples[from]))) * left * Scale;
            stereo[i + 1] += (samples[from + second] + (part * (samples[next + second] - samples[from + second]))) * right * Scale;
            at += step;
            left += towardsLeft;
            right += towardsRight;
        }
        voice.Frame = at;
        (voice.NowLeft, voice.NowRight) = (voice.Left, voice.Right);
    }
}
