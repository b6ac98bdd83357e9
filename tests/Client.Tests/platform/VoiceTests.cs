/*
 * Checks how voices are packed, unpacked and read. MuLawCodec turns each 16-bit sample into one
 * byte; AudioClipCompressor encodes a clip with it, zips the result and goes the same way back,
 * while AudioClipConverter is tried as a second road between clip and bytes. WAV reads whole sound
 * files, and is fed hand-built ones with wrong sizes. SpeechTests joins these parts: what
 * ChatRecordSound has recorded is fetched with GetAudioByte, unzipped and parsed as a WAV.
 */
using System.IO.Compression;
using Engine;

namespace Client.Tests;

/// <summary>Voices as they go through the chat.</summary>
public class VoiceTests
{
    /// <summary>
    /// Mu-law adds 132 and keeps sign, power of two and four bits: 1000 gives 1132, power 3, bits
    /// 1, so 0x31, inverted 0xCE. Back it is (8 + 132) * 8 - 132 = 988.
    /// </summary>
    [TestCase(0, 0xFF, 0)]
    [TestCase(1, 0xFF, 0)]
    [TestCase(-1, 0x7F, 0)]
    [TestCase(1000, 0xCE, 988)]
    [TestCase(short.MaxValue, 0x80, 32124)]
    [TestCase(short.MinValue, 0x00, -32124)]
    public void A_sample_is_one_byte(int sample, int code, int back)
    {
        var codec = new MuLawCodec();
        Assert.That(((int)codec.Encode([(short)sample])[0], (int)codec.Decode([(byte)code])[0]), Is.EqualTo((code, back)));
    }

    [Test]
    public void Every_sample_comes_back_nearly_as_it_was()
    {
        short[] all = [.. Enumerable.Range(short.MinValue, 1 << 16).Select(static sample => (short)sample)];
        var back = AudioClipCompressor.Codec.Decode(AudioClipCompressor.Codec.Encode(all));
        // The steps grow with loudness, and so does the allowance. Abs is taken of an int, as
        // 32768 does not fit a short.
        for (var i = 0; i < all.Length; i++)
            Assert.That((int)back[i], Is.EqualTo((int)all[i]).Within(8 + (Math.Abs((int)all[i]) / 32)));
    }

    [TestCase(1)]
    [TestCase(2)]
    public void A_clip_goes_over_the_line(int channels)
    {
        float[] samples = [0, 0.0001f, -0.0001f, 0.25f, 1.5f, -0.5f];
        var clip = AudioClip.Create("said", samples.Length / channels, channels, 8000);
        clip.Write(samples);
        var payload = AudioClipCompressor.CompressAudioClip(clip, 1);
        // Values are cut towards zero (0.25 * 32767 gives 8191) and limited, so 1.5 becomes 32767.
        // Tiny ones of either sign must get the same code as silence.
        Assert.That(AudioClipCompressor.unzip(payload), Is.EqualTo(AudioClipCompressor.Codec.Encode([0, 1, 1, 8191, 32767, -16383])));

        var heard = AudioClipCompressor.DecompressAudioClip(payload, channels, 8000, 1)!;
        var back = new float[samples.Length];
        heard.Read(back);
        Assert.That((heard.Frames, heard.Channels, heard.Frequency), Is.EqualTo((samples.Length / channels, channels, 8000)));
        Assert.That(back, Is.EqualTo(new[] { 0, 0, 0, 0.25f, 1, -0.5f }).Within(0.02f));

        AudioClipConverter.BytesToAudioClip(AudioClipConverter.AudioClipToBytes(clip), channels, 8000, 0.5f).Read(back);
        // The limit comes before the volume: 1.5 becomes 1 and then 0.5, not 0.75.
        Assert.That(back, Is.EqualTo(new[] { 0, 0, 0, 0.125f, 0.5f, -0.25f }).Within(0.005f));
    }

    [Test]
    public void Bad_bytes_of_other_players_are_refused()
    {
        // No data or an empty payload gives no clip; bytes that aren't gzip and a channel count of
        // 0 throw.
        Assert.That(AudioClipCompressor.DecompressAudioClip(null, 1, 8000, 1), Is.Null);
        Assert.That(AudioClipCompressor.DecompressAudioClip(AudioClipCompressor.zip([]), 1, 8000, 1), Is.Null);
        Assert.Throws<InvalidDataException>(static () => AudioClipCompressor.DecompressAudioClip([1, 2, 3], 1, 8000, 1));
        Assert.Throws<ArgumentException>(static () => AudioClipCompressor.DecompressAudioClip(AudioClipCompressor.zip([1]), 0, 8000, 1));
        using var bomb = new MemoryStream();
        // The packer has to be closed before ToArray, or the end of the gzip data is missing. 100
        // MiB of zeros pack very small, so unzip must judge by the unpacked size.
        using (var packer = new GZipStream(bomb, CompressionLevel.Fastest))
            packer.Write(new byte[100 << 20]);
        Assert.Throws<InvalidDataException>(() => AudioClipCompressor.unzip(bomb.ToArray()));
    }

    /// <summary>Ten bytes of sound, with whatever size the file says for it and for a chunk before.</summary>
    [TestCase(1, 10, 0, ExpectedResult = "5 0.25")]
    [TestCase(1, 4, 0, ExpectedResult = "2 0.25")]
    [TestCase(1, 0, 0, ExpectedResult = "5 0.25")]
    [TestCase(1, -1, 4, ExpectedResult = "5 0.25")]
    [TestCase(2, 8, 0, ExpectedResult = "2 0.25")]
    [TestCase(2, 10, 0, ExpectedResult = "InvalidDataException")]
    [TestCase(1, 3, 0, ExpectedResult = "InvalidDataException")]
    [TestCase(1, 10, -8, ExpectedResult = "InvalidDataException")]
    [TestCase(1, 10, 1000, ExpectedResult = "InvalidDataException")]
    public string Wave_files_are_read_or_refused(byte channels, int size, int sizeBefore)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF\0\0\0\0WAVEfmt "u8);
        writer.Write(16);
        writer.Write([1, 0, channels, 0]);
        writer.Write(8000);
        // Byte rate, block size and bits per sample stay zero, so the reader has to manage without
        // them.
        writer.Write(new byte[8]);
        if (sizeBefore != 0)
        {
            writer.Write("LIST"u8);
            writer.Write(sizeBefore);
            // Four bytes follow whatever size was claimed, so -8 points backwards and 1000 past
            // the end; both are refused.
            writer.Write(new byte[4]);
        }
        writer.Write("data"u8);
        // Sizes of 0 and -1 mean up to the end of the file. Others must fit whole frames: 10 is no
        // multiple of a stereo frame's 4 bytes, 3 none of a mono frame's 2.
        writer.Write(size);
        for (var i = 0; i < 5; i++)
            writer.Write((short)8192);
        try
        {
            var sound = new WAV(file.ToArray());
            Assert.That((sound.Frequency, sound.ChannelCount, sound.RightChannel?.Length), Is.EqualTo((8000, channels, channels == 2 ? sound.SampleCount : (int?)null)));
            return FormattableString.Invariant($"{sound.SampleCount} {sound.LeftChannel[^1]}");
        }
        catch (InvalidDataException problem)
        {
            return problem.GetType().Name;
        }
    }
}

/// <summary>The road of a service that records by itself, as a desktop does it.</summary>
[Fresh]
public class SpeechTests
{
    [Test]
    public void What_was_said_lies_where_the_client_looks_for_it()
    {
        using var folder = new UserFolder();
        var now = 0.0;
        Clock.Source = () => now;
        Log.ToConsole = false;
        var errors = ErrorLog.Collect();
        Assert.That(SDKInterface.GetAudioByte(), Is.Null);
        ChatRecordSound.getInstance().startRecordSDK(4);
        now += 2;
        Loop.Frame();
        ChatRecordSound.getInstance().stopRecord();
        Loop.Frame();
        var said = new WAV(AudioClipCompressor.unzip(SDKInterface.GetAudioByte()!));
        // Two seconds on the clock at 16000 samples each make 32000.
        Assert.That((said.ChannelCount, said.Frequency, said.SampleCount, errors), Is.EqualTo((1, 16000, 32000, new List<string>())));
    }
}
