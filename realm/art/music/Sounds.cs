using Engine;
using static Art.Instruments;

namespace Art;

/// <summary>The realm's music and sounds, by the files that the sound table names.</summary>
public static class Sounds
{
    private const float Beat = 0.84f;
    private const int BeatsOfBar = 4;

    // A bar a line: the chord from its lowest note up, and the melody in half beats. "-" holds a note, "." is silence.
    private static readonly (string Chord, string Melody)[] LoginTheme =
    [
        ("D3 A3 D4 F#4", "D5 - - E5 F#5 - A5 -"),
        ("B2 F#3 B3 D4", "B5 - A5 - F#5 - - -"),
        ("G2 D3 G3 B3", "D5 - E5 - B4 - D5 -"),
        ("A2 E3 A3 C#4", "E5 - - - - . A4 B4"),
        ("D3 A3 D4 F#4", "D5 - - E5 F#5 - E5 D5"),
        ("F#2 C#3 F#3 A3", "F#5 - A5 - F#5 - - -"),
        ("G2 D3 G3 B3", "B5 - A5 F#5 E5 - D5 -"),
        ("A2 E3 A3 C#4", "E5 - - - - - . ."),
        ("B2 F#3 B3 D4", "F#5 - B5 - A5 - F#5 -"),
        ("G2 D3 G3 B3", "E5 - D5 - B4 - - ."),
        ("D3 A3 D4 F#4", "A4 - D5 - F#5 - A5 -"),
        ("A2 E3 A3 C#4", "E5 - F#5 - E5 - - ."),
        ("G2 D3 G3 B3", "B4 - D5 - E5 - F#5 -"),
        ("A2 E3 A3 C#4", "A5 - F#5 - E5 - - -"),
        ("D3 A3 D4 F#4", "D5 - - - - - - ."),
        ("D3 A3 D4 F#4", ". . . . . . A4 B4"),
    ];

    public static IEnumerable<(string File, Func<AudioClip> Make)> All()
    {
        yield return ("10001", static () => Music("10001", LoginTheme));
        yield return ("login_click", static () => Click("login_click"));
    }

    private static AudioClip Music(string name, (string Chord, string Melody)[] bars)
    {
        const float Bar = Beat * BeatsOfBar;
        var tape = new Tape(bars.Length * Bar, loops: true);
        for (var bar = 0; bar < bars.Length; bar++)
        {
            var start = bar * Bar;
            var chord = bars[bar].Chord.Split(' ').Select(Pitch).ToArray();
            foreach (var (pitch, side) in chord.Zip([0f, -0.6f, 0.6f, 0.2f]))
                tape.Play(start, Bar + 1, Strings(pitch, Bar + 1, 0.055f), side);
            // The harp walks up the chord and back down.
            for (var half = 0; half < BeatsOfBar * 2; half++)
            {
                var step = half < 5 ? half : 8 - half;
                var pitch = step < 4 ? chord[step] : chord[1] * 2;
                tape.Play(start + (half * Beat / 2), 2.4f, Harp(pitch, half == 0 ? 0.42f : 0.26f), -0.35f);
            }
            var melody = bars[bar].Melody.Split(' ');
            for (var half = 0; half < melody.Length; half++)
            {
                if (melody[half] is "-" or ".")
                    continue;
                var held = 1 + melody.Skip(half + 1).TakeWhile(static next => next == "-").Count();
                var length = (held * Beat / 2) + 0.08f;
                tape.Play(start + (half * Beat / 2), length, Flute(Pitch(melody[half]), length, 0.3f), 0.25f);
            }
        }
        tape.AddHall(0.16f);
        return tape.ToClip(name);
    }

    /// <summary>Two small bells, the second a fifth above.</summary>
    private static AudioClip Click(string name)
    {
        var tape = new Tape(0.45f);
        tape.Play(0, 0.4f, static seconds => Harp(Pitch("A5"), 0.5f)(seconds) * MathF.Exp(-seconds * 6));
        tape.Play(0.05f, 0.4f, static seconds => Harp(Pitch("E6"), 0.4f)(seconds) * MathF.Exp(-seconds * 7));
        return tape.ToClip(name, 0.5f);
    }
}
