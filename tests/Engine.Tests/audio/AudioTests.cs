/*
 * Tests playback, mixing, recording and the reading of sound files. Time comes from _now, which
 * Hear moves on in small frames, and AudioOutput.Heard hands over the mixed blocks with left and
 * right samples taking turns. The default handler keeps the peaks of the latest block in _left and
 * _right; tests that need the whole wave put their own handler in its place. Only the microphone
 * test runs in real time.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class AudioTests
{
    private double _now;
    private float _left;
    private float _right;

    [SetUp]
    public void Listen()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        AudioOutput.Heard = stereo =>
        {
            // Loudest of the last moments, when the changes of volume have arrived.
            (_left, _right) = (0, 0);
            // Starts in the middle of the block, so a volume that is still changing in the first
            // half is not measured. Only positive peaks count, as the maximum starts from 0.
            for (var i = stereo.Length / 2; i < stereo.Length; i += 2)
                (_left, _right) = (MathF.Max(_left, stereo[i]), MathF.Max(_right, stereo[i + 1]));
        };
        Loop.Frame();
    }

    /// <summary>
    /// Advances in frames of at most 0.05 s. The small limit stops rounding rests of the repeated
    /// subtraction from adding one more, nearly empty frame.
    /// </summary>
    private void Hear(double seconds)
    {
        for (var left = seconds; left > 1e-6; left -= 0.05)
        {
            _now += Math.Min(left, 0.05);
            Loop.Frame();
        }
    }

    /// <summary>
    /// Plays a constant level instead of a tone, so the peak that is heard equals the level times
    /// the volume.
    /// </summary>
    private static AudioSource Play(float level, float seconds, string at = "speaker")
    {
        var clip = AudioClip.Create("tone", (int)(seconds * 8000), 1, 8000);
        clip.Write(Enumerable.Repeat(level, clip.Frames).ToArray());
        var source = new SceneObject(at).Add<AudioSource>();
        source.Clip = clip;
        source.Play();
        return source;
    }

    [Test]
    public void A_microphone_ends_when_its_clip_is_full()
    {
        // 70 rounds of 20 ms make at least 1.4 s, longer than the clip of 1 s. This recording
        // therefore fills up by itself, while the looping one still runs when it is ended.
        var once = Microphone.Start(0, loop: false, 1, 8000)!;
        var again = Microphone.Start(0, loop: true, 1, 8000)!;
        // It hears in real time.
        for (var i = 0; i < 70; i++, Thread.Sleep(20))
            Loop.Frame();
        Microphone.End(once);
        Microphone.End(again);
        Microphone.End();
        Loop.Frame();
        var read = AudioClip.FromBytes(once.ToWave(0.5f));
        // Half a second at 8000 samples a second is 4000 frames, although the clip itself is twice
        // as long.
        Assert.That((read.Frames, read.Channels, read.Frequency), Is.EqualTo((4000, 1, 8000)));
    }

    [Test]
    public void A_sound_lasts_as_long_as_its_clip_and_pauses_count_as_playing()
    {
        var source = Play(0.5f, 1);
        Hear(0.9);
        Assert.That((source.IsPlaying, _left), Is.EqualTo((true, 0.5f)).Using<(bool, float)>(Near));
        source.Pause();
        Hear(5);
        Assert.That((source.IsPlaying, _left), Is.EqualTo((true, 0f)));
        source.Resume();
        // 0.9 s were played before the pause and its 5 s do not count, so this step passes the end
        // at 1 s.
        Hear(0.2);
        Assert.That(source.IsPlaying, Is.False);

        source.Pitch = 2;
        source.Loop = true;
        source.Play();
        // At double pitch a run takes 0.5 s, so 1.7 s are 3.4 runs and 0.3 s of the fourth are
        // left: the source still plays 0.2 s later and has ended after 0.4 s.
        Hear(1.7);
        Assert.That(source.IsPlaying, "a loop goes on");
        source.Loop = false;
        Hear(0.2);
        Assert.That(source.IsPlaying, "to its end");
        Hear(0.2);
        Assert.That(source.IsPlaying, Is.False, "twice as fast");

        source.Play();
        source.Object.Active = false;
        Hear(0.05);
        Assert.That((source.IsPlaying, _left), Is.EqualTo((false, 0f)));
    }

    [Test]
    public void Sounds_add_up_by_volume_and_distance()
    {
        var near = Play(0.25f, 100);
        var far = Play(0.25f, 100);
        near.Volume = 10;
        Hear(0.1);
        Assert.That(_left, Is.EqualTo(0.5f).Within(0.001f), "louder than 1 is 1, and without ears all is near");

        new SceneObject("ears").Add<AudioListener>();
        far.Object.Position = new Vector3(30, 0, 0);
        (far.MinDistance, far.MaxDistance) = (10, 50);
        Hear(0.1);
        // The far sound fades from full at 10 to nothing at 50, so at 30 it has half: 0.25 x 0.5 =
        // 0.125, and the near one adds 0.25.
        Assert.That(_right, Is.EqualTo(0.375f).Within(0.001f), "half way");
        Assert.That(_left, Is.InRange(0.255f, 0.3f), "and little of it on the other side");
        near.Mute = true;
        far.Object.Position = new Vector3(50, 0, 0);
        Hear(0.1);
        Assert.That(_right, Is.Zero);
    }

    /// <summary>A jump in the sound is heard as a click, a wave with its top cut off as a rattle.</summary>
    [Test]
    public void No_change_clicks_and_no_crowd_rattles()
    {
        var heard = new List<float>();
        AudioOutput.Heard = stereo =>
        {
            for (var i = 0; i < stereo.Length; i += 2)
                heard.Add(stereo[i]);
        };
        // Play is used here to build the source. The clip is then filled with 100 whole waves, so
        // the loop has no jump at its seam, and stopped, so that the first change starts from
        // silence.
        var source = Play(0, 1);
        source.Clip!.Write(Enumerable.Range(0, 8000).Select(static i => 0.8f * MathF.Cos(MathF.Tau * 100 * i / 8000)).ToArray());
        source.Stop();
        source.Loop = true;
        // The order matters, because one change works on the state that the previous one left. The
        // wave begins at its peak, so a start without a ramp would jump from 0 to 0.8.
        Action[] changes =
        [
            source.Play, source.Pause, source.Resume, () => source.Mute = true, () => source.Mute = false, () => source.Volume = 0.2f,
            () => source.Volume = 1, source.Stop, source.Play, () => source.Object.Active = false,
        ];
        foreach (var change in changes)
        {
            change();
            Hear(1.6);
        }
        var steepest = heard.Zip(heard.Skip(1), static (one, next) => MathF.Abs(next - one)).Max();
        Assert.That(heard.Max(), Is.EqualTo(0.8f).Within(0.001f));
        // The steepest step of the tone itself is 0.8 x 2π x 100 / 48000, about 0.0105. With the
        // allowance of 1.3 the limit is about 0.0136, far below any audible jump.
        Assert.That(steepest, Is.LessThan(1.3f * 0.8f * MathF.Tau * 100 / 48000), "hardly more than the tone's own");

        source.Object.Active = true;
        for (var i = 0; i < 3; i++)
        {
            var other = source.Object.Add<AudioSource>();
            (other.Clip, other.Loop) = (source.Clip, true);
            other.Play();
        }
        // Lets the starts pass before the list is cleared, so that only the steady sum is judged.
        Hear(0.1);
        heard.Clear();
        Hear(0.2);
        Assert.That(heard.Max(), Is.InRange(0.9f, 1));
        // Three voices in step reach 2.4. Simply cutting that at 1 would leave about 36% of the
        // samples flat at the top, while fewer than 5% are allowed.
        Assert.That(heard.Count(static sample => sample > 0.999f), Is.LessThan(heard.Count / 20), "round tops");
    }

    /// <summary>Voices come with 8,000 samples a second. What the mixer puts between them must not be heard as a second, metallic voice.</summary>
    [Test]
    public void A_high_tone_brings_no_mirror_of_itself()
    {
        var heard = new List<float>();
        var source = Play(0, 1);
        source.Clip!.Write([.. Enumerable.Range(0, 8000).Select(static i => 0.5f * MathF.Sin(MathF.Tau * 3000 * i / 8000))]);
        Hear(0.1);
        // Begins to record after 0.1 s, so the start of the sound does not spoil the measurement.
        AudioOutput.Heard = stereo => heard.AddRange(stereo.ToArray());
        Hear(0.5);
        // At 8000 samples a second, 3000 Hz has its mirror at 8000 - 3000 = 5000 Hz. There nearly
        // nothing may be left, while the tone keeps its 0.5.
        Assert.That((LoudnessAt(3000), LoudnessAt(5000)), Is.EqualTo((0.5f, 0f)).Using<(float, float)>(static (a, b) => MathF.Abs(a.Item1 - b.Item1) < 0.05f && MathF.Abs(a.Item2 - b.Item2) < 0.01f));

        // Correlates the left channel with one frequency. The list holds Count / 2 frames and a
        // sine of height A sums to A/2 per frame, hence the factor 4 / Count.
        float LoudnessAt(float pitch)
        {
            var sum = Complex.Zero;
            for (var i = 0; i < heard.Count; i += 2)
                sum += heard[i] * Complex.Exp(-Complex.ImaginaryOne * Math.Tau * pitch * i / 2 / 48000);
            return (float)sum.Magnitude * 4 / heard.Count;
        }
    }

    private static bool Near((bool, float) a, (bool, float) b) => a.Item1 == b.Item1 && MathF.Abs(a.Item2 - b.Item2) < 0.001f;

    /// <summary>
    /// Builds a mono file of 8000 samples a second with a header of 56 bytes. The size in the data
    /// chunk is passed separately, so that it can disagree with the bytes that follow.
    /// </summary>
    private static byte[] Wave(int format, int bits, byte[] data, int claimed)
    {
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write("RIFF"u8);
        to.Write(0);
        to.Write("WAVEjunk"u8);
        // This chunk claims 3 bytes but takes 4, because chunks are padded to an even length. A
        // reader that skips only 3 would miss the format behind it.
        to.Write(3);
        to.Write(new byte[4]);
        to.Write("fmt "u8);
        to.Write(16);
        to.Write((short)format);
        to.Write((short)1);
        to.Write(8000);
        to.Write(8000 * bits / 8);
        to.Write((short)(bits / 8));
        to.Write((short)bits);
        to.Write("data"u8);
        to.Write(claimed);
        to.Write(data);
        return file.ToArray();
    }

    [TestCase(1, 8, new byte[] { 128, 192 }, 2)]
    [TestCase(1, 16, new byte[] { 0, 0, 0, 64 }, 4)]
    [TestCase(1, 24, new byte[] { 0, 0, 0, 0, 0, 64 }, 6)]
    [TestCase(3, 32, new byte[] { 0, 0, 0, 0, 0, 0, 0, 63 }, 8)]
    [TestCase(1, 16, new byte[] { 0, 0, 0, 64, 9 }, -8, TestName = "Wave_files_are_read(cut off, with an odd rest)")]
    public void Wave_files_are_read(int format, int bits, byte[] data, int claimed)
    {
        var clip = AudioClip.FromBytes(Wave(format, bits, data, claimed));
        var samples = new float[3];
        // The buffer has room for three samples and the file has two: Read returns 2 and the third
        // stays 0. An odd byte at the end makes no sample.
        Assert.That(clip.Read(samples), Is.EqualTo(2));
        Assert.That(samples, Is.EqualTo(new[] { 0, 0.5f, 0 }).Within(0.001f));
    }

    /// <summary>A third of a second of a tone, cut off anywhere: what is left plays, or it is an error.</summary>
    [Test]
    public void Ogg_files_are_read()
    {
        using var stream = typeof(AudioTests).Assembly.GetManifestResourceStream("tone.ogg")!;
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        var clip = AudioClip.FromBytes(file);
        var samples = new float[clip.Frames];
        clip.Read(samples);
        Assert.That((clip.Frequency, clip.Channels, clip.Frames), Is.EqualTo((8000, 1, 2400)));
        Assert.That(samples.Max(), Is.EqualTo(0.49f).Within(0.05f));
        // Cuts in steps of 7 bytes, from the empty file on. Any exception other than
        // InvalidDataException fails the test.
        for (var length = 0; length < file.Length; length += 7)
        {
            try
            {
                Assert.That(AudioClip.FromBytes(file[..length]).Frames, Is.LessThanOrEqualTo(2400));
            }
            catch (InvalidDataException)
            {
            }
        }
    }

    [Test]
    public void A_broken_file_is_an_error()
    {
        var whole = Wave(1, 16, [1, 2, 3, 4], 4);
        // These cuts of 0 to 55 bytes all end inside the 56 bytes of the header, so no sample data
        // is ever reached.
        for (var length = 0; length < whole.Length - 4; length++)
            Assert.That(() => AudioClip.FromBytes(whole[..length]), length >= 56 ? Throws.Nothing : Throws.TypeOf<InvalidDataException>(), $"cut at {length}");
        Assert.That(() => AudioClip.FromBytes([.. "OggS"u8, 1, 2, 3]), Throws.TypeOf<InvalidDataException>());
    }
}
