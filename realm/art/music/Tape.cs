using Engine;

namespace Art;

/// <summary>Stereo sound that notes are played onto, one over the other.</summary>
public sealed class Tape(float seconds, bool loops = false)
{
    public const int Frequency = 22050;

    private readonly float[] _left = new float[(int)(seconds * Frequency)];
    private readonly float[] _right = new float[(int)(seconds * Frequency)];

    /// <summary>Plays a note: its loudness at each of its own seconds. On a tape that loops, a late note rings on at the beginning.</summary>
    /// <param name="side">-1 is left, 1 is right.</param>
    public void Play(float start, float length, Func<float, float> note, float side = 0)
    {
        var first = (int)(start * Frequency);
        var (left, right) = (MathF.Sqrt((1 - side) / 2), MathF.Sqrt((1 + side) / 2));
        var count = (int)(length * Frequency);
        for (var i = 0; i < count; i++)
        {
            var at = first + i;
            if (at >= _left.Length)
            {
                if (!loops)
                    return;
                at %= _left.Length;
            }
            // A string that still rings is laid a hand on: broken off it would click.
            var sample = note((float)i / Frequency) * Math.Min(1, (count - i) / (0.06f * Frequency));
            _left[at] += sample * left;
            _right[at] += sample * right;
        }
    }

    /// <summary>The hall around the players: echoes that return weaker, duller and from the other side.</summary>
    public void AddHall(float strength)
    {
        foreach (var (samples, echoes) in new[] { (_left, new[] { 0.0437f, 0.0611f, 0.0797f }), (_right, [0.0491f, 0.0571f, 0.0853f]) })
        {
            var dry = (float[])samples.Clone();
            foreach (var echo in echoes)
            {
                var back = new float[(int)(echo * Frequency)];
                var dull = 0f;
                // The second round of a loop begins with what the first left in the hall.
                for (var i = 0; i < dry.Length * (loops ? 2 : 1); i++)
                {
                    var (at, slot) = (i % dry.Length, i % back.Length);
                    dull += (back[slot] - dull) * 0.45f;
                    back[slot] = dry[at] + (dull * 0.8f);
                    if (!loops || i >= dry.Length)
                        samples[at] += dull * strength;
                }
            }
        }
    }

    /// <summary>The finished clip, as loud as it gets without being cut.</summary>
    public AudioClip ToClip(string name, float loudness)
    {
        var peak = Math.Max(_left.Max(Math.Abs), _right.Max(Math.Abs));
        var samples = new float[_left.Length * 2];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = ((i & 1) == 0 ? _left : _right)[i / 2] * loudness / peak;
        var clip = AudioClip.Create(name, _left.Length, 2, Frequency);
        clip.Write(samples);
        return clip;
    }
}
