/*
 * Renders the short noises of blows, spells and falls from formulas. All hands out names with
 * makers; a maker renders only when it is called, by letting Record stretch a Tape, play layered
 * notes onto it and turn it into a clip. Besides Harp and Strings, the notes come from three
 * generators: Wind is filtered noise, Thud a sinking drum tone with a slap of Wind, Slide a
 * gliding voice. These three keep state from one sample to the next, so a function they return
 * serves one Tape.Play, which calls it in order from second 0.
 */
using Engine;
using static Art.Instruments;

namespace Art;

/// <summary>What is heard of a fight: mostly wind, pressed through a narrow gap that moves.</summary>
public static class FightSounds
{
    public static IEnumerable<(string File, Func<AudioClip> Make)> All()
    {
        yield return ("swing", static () => Record("swing", 0.35f, tape => tape.Play(0, 0.3f, Wind(500, 2600, 0.3f, 0.4f))));
        yield return ("swing2", static () => Record("swing2", 0.35f, tape => tape.Play(0, 0.3f, Wind(650, 2000, 0.3f, 0.45f))));
        yield return ("heavy_swing", static () => Record("heavy_swing", 0.7f, tape =>
        {
            tape.Play(0, 0.4f, Wind(260, 1700, 0.4f, 0.5f));
            tape.Play(0.28f, 0.4f, Thud(130, 45, 0.9f));
        }, 1));
        yield return ("whirl", static () => Record("whirl", 0.9f, tape =>
        {
            // The gusts start at 0, 0.22 and 0.44 s, so neighbours overlap by 0.1 s, and they pass
            // from the left (-0.6) over the middle to the right (0.6).
            for (var i = 0; i < 3; i++)
                tape.Play(i * 0.22f, 0.32f, Wind(400, 2200 + (i * 300), 0.32f, 0.4f), (i - 1) * 0.6f);
        }));
        yield return ("quake", static () => Record("quake", 1.2f, tape =>
        {
            tape.Play(0, 0.9f, Thud(95, 30, 1));
            tape.Play(0, 1.1f, Wind(300, 90, 1.1f, 0.8f));
        }, 1));
        // The third blow of each row is the strongest.
        foreach (var (name, from, to) in new[] { ("bolt", 1500f, 420f), ("bolt2", 1330, 400), ("bolt3", 1750, 300) })
        {
            // The makers run later, yet each gets its own row, because foreach gives every turn
            // fresh variables to capture.
            yield return (name, () => Record(name, 0.45f, tape =>
            {
                // Slide needs 0.45 s to arrive but is played for 0.4, so "bolt" comes down from
                // 1500 to about 540, not to 420.
                tape.Play(0, 0.4f, Slide(from, to, 0.35f));
                tape.Play(0, 0.3f, Wind(2 * from, 900, 0.3f, 0.3f));
            }));
        }
        yield return ("fire", static () => Record("fire", 1.1f, tape =>
        {
            tape.Play(0, 0.9f, Wind(200, 800, 0.9f, 0.8f));
            tape.Play(0.42f, 0.6f, Thud(110, 38, 0.9f));
        }, 1));
        yield return ("lightning", static () => Record("lightning", 0.8f, tape =>
        {
            // A crackle of 0.14 s starts every 0.06 s, so neighbours overlap; the sides run -0.5,
            // 0, 0.5, -0.5, 0.
            for (var i = 0; i < 5; i++)
                tape.Play(i * 0.06f, 0.14f, Wind(5000, 1500, 0.14f, 0.3f), (i % 3 - 1) * 0.5f);
            tape.Play(0.1f, 0.6f, Thud(90, 40, 0.5f));
        }));
        yield return ("frost", static () => Record("frost", 1.1f, tape =>
        {
            var notes = new[] { "E6", "B6", "G6", "D7", "F#6", "A6" };
            for (var i = 0; i < notes.Length; i++)
                tape.Play(i * 0.045f, 0.8f, Harp(Pitch(notes[i]), 0.3f), (i % 3 - 1) * 0.6f);
            tape.Play(0, 0.3f, Wind(6000, 2500, 0.3f, 0.3f));
        }));
        foreach (var (name, note, wind) in new[] { ("arrow", "A2", 1200f), ("arrow2", "B2", 1400), ("arrow3", "F#2", 1000) })
        {
            yield return (name, () => Record(name, 0.45f, tape =>
            {
                tape.Play(0, 0.25f, Harp(Pitch(note), 0.8f));
                tape.Play(0.03f, 0.3f, Wind(wind, wind * 3.5f, 0.3f, 0.3f));
            }));
        }
        yield return ("light", static () => Record("light", 1.4f, tape =>
        {
            // Strings take 0.9 s to rise and 1.1 to fade, so a note of 1.2 s peaks halfway at
            // about 0.36 of its full strength.
            foreach (var (note, start) in new[] { ("D4", 0f), ("A4", 0.05f), ("D5", 0.1f), ("F#5", 0.15f) })
                tape.Play(start, 1.2f, Strings(Pitch(note), 1.2f, 0.3f));
            tape.Play(0.4f, 0.8f, Thud(120, 40, 1));
        }));
        yield return ("roots", static () => Record("roots", 0.8f, tape =>
        {
            for (var i = 0; i < 6; i++)
                tape.Play(i * 0.08f, 0.12f, Wind(700 + (i * 130), 300, 0.12f, 0.5f), (i % 2) - 0.5f);
        }));
        yield return ("howl", static () => Record("howl", 1.4f, tape =>
        {
            // This voice has reached about 463 when the next one enters at 480, so the two join
            // into one howl that rises and sinks.
            tape.Play(0, 0.5f, Slide(230, 480, 0.6f));
            tape.Play(0.42f, 0.95f, Slide(480, 300, 0.6f));
        }));
        yield return ("claw", static () => Record("claw", 0.25f, tape => tape.Play(0, 0.22f, Wind(2600, 900, 0.22f, 0.5f))));
        foreach (var (name, pitch) in new[] { ("hit", 170f), ("hit2", 145), ("hit3", 200) })
            yield return (name, () => Record(name, 0.25f, tape => tape.Play(0, 0.2f, Thud(pitch, pitch * 0.41f, 1)), 0.45f));
        yield return ("jump", static () => Record("jump", 0.3f, tape => tape.Play(0, 0.28f, Wind(350, 1100, 0.28f, 0.6f))));
        yield return ("fall_he", static () => Record("fall_he", 0.9f, tape => Fall(tape, 190)));
        yield return ("fall_she", static () => Record("fall_she", 0.9f, tape => Fall(tape, 330)));
    }

    /// <summary>
    /// ToClip scales the loudest sample to loudness, so the loudnesses inside play only balance
    /// layers against each other; for a sound with one layer they change nothing. The tape must not
    /// stay silent, as its peak is the divisor.
    /// </summary>
    private static AudioClip Record(string name, float seconds, Action<Tape> play, float loudness = 0.7f)
    {
        var tape = new Tape(seconds);
        play(tape);
        return tape.ToClip(name, loudness);
    }

    private static void Fall(Tape tape, float voice)
    {
        tape.Play(0, 0.4f, Slide(voice, voice * 0.6f, 0.4f));
        tape.Play(0.45f, 0.4f, Thud(100, 40, 0.9f));
    }

    /// <summary>Noise, of which only the sounds around one pitch come through; it slides from one to another.</summary>
    /// <param name="width">0 whistles, 1 rushes.</param>
    private static Func<float, float> Wind(float from, float to, float length, float width)
    {
        // The fixed seed gives the same noise at each rendering.
        var random = new Random(7);
        var (low, band) = (0f, 0f);
        return seconds =>
        {
            var part = seconds / length;
            // The pitch moves by equal ratios in equal times, so both ends must be above 0: from
            // 500 to 2600 it is 1140 halfway. The sine turns it into the filter's step for one
            // sample, here about 0.32.
            var pitch = 2 * MathF.Sin(MathF.PI * (from * MathF.Pow(to / from, part)) / Tape.Frequency);
            // The order matters: low takes in the old band, then band is computed from the new
            // low.
            low += pitch * band;
            // Width is the damping: the more of band is taken away here, the less it rings at one
            // pitch.
            band += pitch * ((random.NextSingle() * 2) - 1 - low - (width * band));
            // Half a sine wave lets the noise start and end at zero; Min holds it there if the
            // note is played beyond its length.
            return band * MathF.Sin(MathF.PI * MathF.Min(1, part)) * 0.6f;
        };
    }

    /// <summary>A drum whose skin slackens, and the slap on it: all that small speakers can play.</summary>
    private static Func<float, float> Thud(float from, float to, float loudness)
    {
        const float SlapSeconds = 0.14f;
        var slap = Wind(1100, 260, SlapSeconds, 0.9f);
        var angle = 0f;
        return seconds =>
        {
            // The angle is summed up sample by sample, because the pitch changes and pitch times
            // seconds would make the phase jump. From 130 to 45, the pitch is down to about 59
            // after 0.1 s.
            angle += MathF.Tau * (to + ((from - to) * MathF.Exp(-seconds * 18))) / Tape.Frequency;
            var skin = MathF.Sin(angle) * MathF.Exp(-seconds * 7) * MathF.Min(1, seconds * 300);
            // Slap is no longer called after 0.14 s, when its own curve has come back to zero.
            return (skin + (seconds < SlapSeconds ? 2.5f * slap(seconds) : 0)) * loudness;
        };
    }

    /// <summary>A voice that slides.</summary>
    private static Func<float, float> Slide(float from, float to, float loudness)
    {
        var angle = 0f;
        return seconds =>
        {
            var length = 0.45f;
            // The glide takes 0.45 s however long the note is; after that the voice stays at its
            // last pitch.
            angle += MathF.Tau * (from + ((to - from) * MathF.Min(1, seconds / length))) / Tape.Frequency;
            var tone = MathF.Sin(angle) + (0.4f * MathF.Sin(angle * 2)) + (0.2f * MathF.Sin(angle * 3));
            return tone * loudness * MathF.Min(1, seconds * 30) * MathF.Exp(-seconds * 3);
        };
    }
}
