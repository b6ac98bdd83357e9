namespace Engine;

/// <summary>One clip being played. The main thread sets it up and steers it, the mixer moves it on.</summary>
internal sealed class Voice(AudioClip clip)
{
    public AudioClip Clip { get; } = clip;
    public double Frame { get; set; }

    /// <summary>Nothing more will come of it.</summary>
    public volatile bool IsOver;

    // Either lets the sound fade within one piece, but what was to go on for ever takes leave.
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

    // How many samples of a clip make one of ours, and in how many steps a place between two of them is known.
    private const int Taps = 16;
    private const int Places = 512;

    private static readonly float[] Weights = MakeWeights();

    // What of a leaving sound is left after a piece; it is gone within one and a half seconds, in which the next music fades in.
    private const float Leaving = 0.97f;
    private const float Gone = 0.01f;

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
            Voices.ForEach(static voice => (voice.IsStopped, voice.Loops) = (true, false));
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

    private static float Leave(float loudness) => loudness > Gone ? loudness * Leaving : 0;

    private static void Add(Voice voice, Span<float> stereo)
    {
        const float Scale = 1 / 32768f;
        var (nextLeft, nextRight) = voice.IsStopped || voice.IsPaused ? (0, 0) : (voice.Left, voice.Right);
        if (voice is { IsStopped: true, Loops: true })
            (nextLeft, nextRight) = (Leave(voice.NowLeft), Leave(voice.NowRight));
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
            var (one, other) = Hear(samples, channels, frames, at, voice.Loops);
            stereo[i] += one * left * Scale;
            stereo[i + 1] += other * right * Scale;
            at += step;
            left += towardsLeft;
            right += towardsRight;
        }
        voice.Frame = at;
        (voice.NowLeft, voice.NowRight) = (nextLeft, nextRight);
    }

    /// <summary>
    /// Both sides at a place that mostly lies between two frames. A straight line from one to the other would add a mirrored, metallic
    /// copy of all that is high, and a voice of 8,000 Hz would be half made of it.
    /// </summary>
    private static (float Left, float Right) Hear(short[] samples, int channels, int frames, double at, bool loops)
    {
        var from = (int)at;
        var weights = Weights.AsSpan((int)(((at - from) * Places) + 0.5) * Taps, Taps);
        var second = channels > 1 ? 1 : 0;
        var (left, right) = (0f, 0f);
        for (var i = 0; i < weights.Length; i++)
        {
            var frame = from + i + 1 - (Taps / 2);
            if ((uint)frame >= (uint)frames)
                frame = loops ? (frame + (Taps * frames)) % frames : Math.Clamp(frame, 0, frames - 1);
            left += weights[i] * samples[frame * channels];
            right += weights[i] * samples[(frame * channels) + second];
        }
        return (left, right);
    }

    /// <summary>For each place a wave that lets through what the clip can hold, and nothing above.</summary>
    private static float[] MakeWeights()
    {
        const double PassedPart = 0.92;
        var weights = new float[(Places + 1) * Taps];
        for (var place = 0; place <= Places; place++)
        {
            var row = weights.AsSpan(place * Taps, Taps);
            var sum = 0f;
            for (var i = 0; i < Taps; i++)
            {
                var away = i + 1 - (Taps / 2) - ((double)place / Places);
                var wave = away == 0 ? 1 : Math.Sin(Math.PI * PassedPart * away) / (Math.PI * PassedPart * away);
                row[i] = (float)(wave * (1 + Math.Cos(Math.PI * away / (Taps / 2))));
                sum += row[i];
            }
            foreach (ref var weight in row)
                weight /= sum;
        }
        return weights;
    }
}
