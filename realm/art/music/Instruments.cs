namespace Art;

/// <summary>What a note sounds like: loudness by the seconds since it began.</summary>
public static class Instruments
{
    /// <summary>A plucked string: the higher a partial, the sooner it dies.</summary>
    public static Func<float, float> Harp(float pitch, float loudness) => seconds =>
    {
        var sum = 0f;
        for (var partial = 1; partial <= 9; partial++)
        {
            // Real strings are a little stiff, which draws their upper partials apart.
            var stiff = partial * (1 + (0.0004f * partial * partial));
            sum += MathF.Exp(-seconds * (1.1f + (partial * 1.3f))) * Sine(pitch * stiff, seconds) / (partial * MathF.Sqrt(partial));
        }
        return sum * loudness * MathF.Min(1, seconds * 400);
    };

    /// <summary>A wooden flute that is blown softly and starts to swing after a while.</summary>
    public static Func<float, float> Flute(float pitch, float length, float loudness) => seconds =>
    {
        var swing = MathF.Sin(seconds * 31) * MathF.Min(1, seconds) * 0.028f;
        var angle = (MathF.Tau * pitch * seconds) + (swing * pitch / 60);
        var tone = MathF.Sin(angle) + (0.32f * MathF.Sin(angle * 2)) + (0.11f * MathF.Sin(angle * 3));
        return tone * loudness * Swell(seconds, length, 0.07f, 0.16f);
    };

    /// <summary>Several bowed strings at once, none of them quite in tune.</summary>
    public static Func<float, float> Strings(float pitch, float length, float loudness) => seconds =>
    {
        var sum = 0f;
        for (var player = -1; player <= 1; player++)
        {
            var own = pitch * (1 + (player * 0.0021f));
            for (var partial = 1; partial <= 4; partial++)
                sum += Sine(own * partial, seconds + (player * 0.31f)) / (partial * partial);
        }
        return sum * loudness * Swell(seconds, length, 0.9f, 1.1f);
    };

    /// <summary>"A4" is 440 Hz, "F#5" lies a sixth above.</summary>
    public static float Pitch(string note)
    {
        var step = "C D EF G A B".IndexOf(note[0]) + (note[1] == '#' ? 1 : 0);
        return 440 * MathF.Pow(2, ((note[^1] - '4') * 12 + step - 9) / 12f);
    }

    private static float Sine(float pitch, float seconds) => MathF.Sin(MathF.Tau * pitch * seconds);

    private static float Swell(float seconds, float length, float rise, float fall) =>
        MathF.Min(1, seconds / rise) * Math.Clamp((length - seconds) / fall, 0, 1);
}
