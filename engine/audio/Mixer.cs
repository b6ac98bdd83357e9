namespace Engine;

/// <summary>One clip being played. The main thread sets it up and steers it, the mixer moves it on.</summary>
internal sealed class Voice(AudioClip clip)
{
    public AudioClip Clip { get; } = clip;
    public double Frame { get; set; }

    /// <summary>Nothing more will come of it.</summary>
    public volatile bool IsOver;

    // Either lets the sound fade within one piece.
    public volatile bool IsStopped;
    public volatile bool IsPaused;

    public volatile bool Loops;
    public volatile float Pitch = 1;

    // Where the loudness shall go and where it is: a jump would click.
    public volatile float Left;
    public volatile float Right;
    public float NowLeft { get; set; }
    public float NowRight { get; set; }
}

/// <summary>
/// Adds up all voices into one stereo stream. <see cref="AudioOutput"/> asks for it when there is a sound card; without one the
/// frames themselves let time pass, so that sounds end when they should.
/// </summary>
internal static class Mixer
{
    public const int Frequency = 48_000;

    /// <summary>How much is mixed at a time: a hundredth of a second, in which a change of loudness is spread.</summary>
    public const int PieceFrames = Frequency / 100;

    private static readonly List<Voice> Voices = [];
    private static readonly float[] Unheard = new float[2 * PieceFrames];
    private static double _owedFrames;

    // 1, or less after it became too loud.
    private static float _gain = 1;

    public static void Add(Voice voice)
    {
        lock (Voices)
            Voices.Add(voice);
    }

    public static void StopAll()
    {
        lock (Voices)
            Voices.ForEach(static voice => voice.IsStopped = true);
    }

    /// <summary>Fills the span with left and right samples in turn.</summary>
    public static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Voices)
        {
            foreach (var voice in Voices)
                Add(voice, stereo);
            Voices.RemoveAll(static voice => voice.IsOver);
        }
        TurnDown(stereo);
    }

    /// <summary>Where many sounds together get too loud, all of them become quieter and return within a second. Cut off at the top they would rattle.</summary>
    private static void TurnDown(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2)
        {
            var loudest = Math.Max(Math.Abs(stereo[i]), Math.Abs(stereo[i + 1]));
            _gain = Math.Min(_gain + (1f / Frequency), 1 / Math.Max(1, loudest));
            stereo[i] *= _gain;
            stereo[i + 1] *= _gain;
        }
    }

    /// <summary>Called each frame.</summary>
    public static void PassTime()
    {
        if (AudioOutput.IsOpen)
            return;
        for (_owedFrames += Clock.UnscaledFrameSeconds * Frequency; _owedFrames >= PieceFrames; _owedFrames -= PieceFrames)
        {
            Mix(Unheard);
            AudioOutput.Heard?.Invoke(Unheard);
        }
    }

    private static void Add(Voice voice, Span<float> stereo)
    {
        const float Scale = 1 / 32768f;
        var (nextLeft, nextRight) = voice.IsStopped || voice.IsPaused ? (0, 0) : (voice.Left, voice.Right);
        // A sound keeps its sharp beginning, but a loop may have been cut in the middle of a wave.
        var (left, right) = voice.Frame > 0 || voice.Loops ? (voice.NowLeft, voice.NowRight) : (nextLeft, nextRight);
        if ((voice.IsStopped || voice.IsPaused) && (left, right) == (0, 0))
        {
            voice.IsOver = voice.IsStopped;
            return;
        }
        var samples = voice.Clip.Samples;
        var channels = voice.Clip.Channels;
        var frames = samples.Length / channels;
        var second = channels > 1 ? 1 : 0;
        var step = (double)voice.Clip.Frequency / Frequency * Math.Max(0, voice.Pitch);
        var at = voice.Frame;
        var (towardsLeft, towardsRight) = ((nextLeft - left) / stereo.Length * 2, (nextRight - right) / stereo.Length * 2);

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
        (voice.NowLeft, voice.NowRight) = (nextLeft, nextRight);
    }
}
