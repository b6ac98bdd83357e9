/*
 * Composes the looping themes and the short chimes, and passes the fight sounds on in the same
 * list of names and makers. Music reads a theme bar by bar and lays three layers onto one looping
 * Tape: Strings hold the chord, a Harp walks through it and a Flute plays the melody; then it adds
 * the hall and makes the clip. Bells and Click need only a few Harp notes on a tape that does not
 * loop. In a theme, a chord needs four notes, and a melody as many marks as that of the first bar.
 */
using Engine;
using static Art.Instruments;

namespace Art;

/// <summary>The realm's music and sounds, by the files that the sound table names.</summary>
public static class Sounds
{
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

    // A round dance, three beats to a bar.
    private static readonly (string Chord, string Melody)[] VillageTheme =
    [
        ("G2 D3 G3 B3", "D5 - B4 - G4 -"),
        ("C3 G3 C4 E4", "E5 - - - D5 C5"),
        ("G2 D3 G3 B3", "D5 - B4 - D5 -"),
        ("D3 A3 D4 F#4", "A4 - - - - ."),
        ("E3 B3 E4 G4", "G4 - B4 - E5 -"),
        ("C3 G3 C4 E4", "E5 - D5 - C5 -"),
        ("G2 D3 G3 B3", "B4 - D5 - B4 -"),
        ("D3 A3 D4 F#4", "A4 - - - - ."),
        ("G2 D3 G3 B3", "D5 - B4 - G4 -"),
        ("C3 G3 C4 E4", "E5 - - - F#5 G5"),
        ("E3 B3 E4 G4", "G5 - F#5 - E5 -"),
        ("B2 F#3 B3 D4", "D5 - - - - ."),
        ("C3 G3 C4 E4", "C5 - E5 - G5 -"),
        ("G2 D3 G3 B3", "D5 - B4 - G4 -"),
        ("D3 A3 D4 F#4", "A4 - B4 - A4 -"),
        ("G2 D3 G3 B3", "G4 - - - - ."),
        ("A2 E3 A3 C4", ". . . . . ."),
        ("D3 A3 D4 F#4", ". . . . . ."),
        ("E3 B3 E4 G4", ". . . . B4 -"),
        ("C3 G3 C4 E4", "C5 - D5 - E5 -"),
        ("A2 E3 A3 C4", "C5 - - - B4 A4"),
        ("D3 A3 D4 F#4", "B4 - A4 - F#4 -"),
        ("G2 D3 G3 B3", "G4 - - - - ."),
        ("G2 D3 G3 B3", ". . . . . ."),
    ];

    // Slow, with room for the birds.
    private static readonly (string Chord, string Melody)[] WoodTheme =
    [
        ("A2 E3 A3 C4", "E5 - - - D5 - C5 -"),
        ("F2 C3 F3 A3", "C5 - - - - - . ."),
        ("C3 G3 C4 E4", "E5 - G5 - - - E5 -"),
        ("G2 D3 G3 B3", "D5 - - - - - . ."),
        ("A2 E3 A3 C4", ". . C5 - D5 - E5 -"),
        ("D3 A3 D4 F4", "F5 - - - E5 - D5 -"),
        ("E2 B2 E3 G3", "E5 - - - - - . ."),
        ("E2 B2 E3 G3", ". . . . . . . ."),
        ("F2 C3 F3 A3", "A4 - C5 - F5 - - -"),
        ("G2 D3 G3 B3", "E5 - D5 - B4 - - -"),
        ("A2 E3 A3 C4", "C5 - - - - - . ."),
        ("A2 E3 A3 C4", ". . . . . . . ."),
    ];

    /// <summary>
    /// The makers do their work only when called, so walking through this list to read the names
    /// renders nothing.
    /// </summary>
    public static IEnumerable<(string File, Func<AudioClip> Make)> All()
    {
        yield return ("10001", static () => Music("10001", 0.84f, LoginTheme));
        yield return ("village", static () => Music("village", 0.6f, VillageTheme));
        yield return ("wood", static () => Music("wood", 1.05f, WoodTheme));
        yield return ("login_click", static () => Click("login_click"));
        yield return ("found", static () => Bells("found", "D5 A5"));
        yield return ("done", static () => Bells("done", "A4 D5 F#5"));
        yield return ("risen", static () => Bells("risen", "D4 A4 D5 F#5 A5 D6"));
        foreach (var sound in FightSounds.All())
            yield return sound;
    }

    /// <param name="beat">Its seconds.</param>
    private static AudioClip Music(string name, float beat, (string Chord, string Melody)[] bars)
    {
        // The first bar sets the metre for the whole theme: eight marks make four beats, six make
        // three. At 0.84 s a beat, a bar of LoginTheme lasts 3.36 s and its 16 bars 53.76 s.
        var halves = bars[0].Melody.Split(' ').Length;
        var length = halves * beat / 2;
        // On a looping tape the notes of the last bar that outlast it ring on over the first, so
        // the seam is not heard as a gap.
        var tape = new Tape(bars.Length * length, loops: true);
        for (var bar = 0; bar < bars.Length; bar++)
        {
            var start = bar * length;
            var chord = bars[bar].Chord.Split(' ').Select(Pitch).ToArray();
            // Zip gives the chord's notes their places: the lowest in the middle, the next two far
            // left and right, the highest a little to the right. The strings last a second longer
            // than the bar, so one chord fades while the next swells.
            foreach (var (pitch, side) in chord.Zip([0f, -0.6f, 0.6f, 0.2f]))
                tape.Play(start, length + 1, Strings(pitch, length + 1, 0.055f), side);
            // The harp walks up the chord and back down.
            for (var half = 0; half < halves; half++)
            {
                // Eight half beats give the steps 0 1 2 3 4 3 2 1, six give 0 1 2 3 4 3.
                var step = half < 5 ? half : 8 - half;
                // Step 4 lies above the four notes of the chord, so it takes the second one an
                // octave up: D3 A3 D4 F#4 is followed by A4.
                var pitch = step < 4 ? chord[step] : chord[1] * 2;
                tape.Play(start + (half * beat / 2), 2.4f, Harp(pitch, half == 0 ? 0.42f : 0.26f), -0.35f);
            }
            var melody = bars[bar].Melody.Split(' ');
            for (var half = 0; half < melody.Length; half++)
            {
                // Holds were already counted into the note before them, and silence needs no
                // sound.
                if (melody[half] is "-" or ".")
                    continue;
                // Counts the holds right after the note: in "D5 - - E5" the D5 gets three half
                // beats, 1.26 s in LoginTheme. The count ends with the bar, so a note cannot be
                // held into the next one.
                var held = 1 + melody.Skip(half + 1).TakeWhile(static next => next == "-").Count();
                // The extra 0.08 s lets the fading note reach into the rise of the one after it.
                var note = (held * beat / 2) + 0.08f;
                tape.Play(start + (half * beat / 2), note, Flute(Pitch(melody[half]), note, 0.3f), 0.25f);
            }
        }
        // The echoes are made from what is on the tape by now, so this must follow the last Play
        // and come before ToClip.
        tape.AddHall(0.16f);
        // Fights must be heard above it.
        return tape.ToClip(name, 0.4f);
    }

    /// <summary>Good news: a harp runs up these notes.</summary>
    private static AudioClip Bells(string name, string notes)
    {
        const float Step = 0.09f;
        var pitches = notes.Split(' ').Select(Pitch).ToArray();
        // The last note starts one step before pitches.Length * Step, so its 1.2 s fit with 0.09 s
        // to spare.
        var tape = new Tape((pitches.Length * Step) + 1.2f);
        for (var i = 0; i < pitches.Length; i++)
            tape.Play(i * Step, 1.2f, Harp(pitches[i], 0.4f));
        return tape.ToClip(name, 0.5f);
    }

    /// <summary>Two small bells, the second a fifth above.</summary>
    private static AudioClip Click(string name)
    {
        var tape = new Tape(0.45f);
        // Harp is built anew for each sample, which works because it keeps nothing between calls.
        // The added decay turns the long string into a short ping.
        tape.Play(0, 0.4f, static seconds => Harp(Pitch("A5"), 0.5f)(seconds) * MathF.Exp(-seconds * 6));
        tape.Play(0.05f, 0.4f, static seconds => Harp(Pitch("E6"), 0.4f)(seconds) * MathF.Exp(-seconds * 7));
        return tape.ToClip(name, 0.5f);
    }
}
