/*
 * Feeds broken pictures and fonts to the decoders and expects a plain refusal. Pictures must give
 * null and fonts an InvalidDataException. Fonts are first damaged without mending their checksums,
 * then changed at random with the sum put right, so that the checks behind the sums are reached
 * too.
 */
using System.Buffers.Binary;

namespace Engine.Tests;

/// <summary>Downloads can arrive damaged. They must fail, and not take the program with them.</summary>
public class DamageTests
{
    [TestCase("", TestName = "No picture: nothing")]
    [TestCase("89504E470D0A1A0A0000000D49484452", TestName = "No picture: a PNG that ends in its head")]
    [TestCase("89504E470D0A1A0A0000000D494844520000FFFF0000FFFF0806000000", TestName = "No picture: a PNG that claims 16 GB")]
    [TestCase("FFD8FFE0FFFF4A464946", TestName = "No picture: a JPEG that skips beyond its end")]
    public void A_damaged_picture_is_none(string bytes) => Assert.That(Texture.Decode(Convert.FromHexString(bytes)), Is.Null);

    /// <summary>The library that draws letters follows wrong offsets anywhere, which no catch survives.</summary>
    [TestCase(0, Description = "the list of fonts")]
    [TestCase(113, Description = "a table's name")]
    [TestCase(700, Description = "which letters there are")]
    [TestCase(3785100, Description = "where they are")]
    [TestCase(1000000, Description = "a letter")]
    [TestCase(-1, Description = "cut off")]
    public void A_damaged_font_is_refused(int at)
    {
        // Font reads a new array on each call, so the damage stays within one case.
        var file = Font();
        if (at < 0)
            file = file[..3_800_000];
        else
            file[at] ^= 0x55;
        Assert.That(() => new UiFont(file), Throws.TypeOf<InvalidDataException>());
    }

    /// <summary>Bytes that were changed on purpose, with the sums of their tables put right.</summary>
    [Test]
    public void A_font_whose_tables_lie_is_refused_or_draws_something()
    {
        // A fixed seed gives the same 150 files in each run, so a failure can be repeated.
        var dice = new Random(5);
        var whole = Font();
        // In a font collection the offset of the first font stands at byte 12, with the high byte
        // first.
        var start = (int)BinaryPrimitives.ReadUInt32BigEndian(whole.AsSpan(12));
        var refused = 0;
        for (var i = 0; i < 150; i++)
        {
            var file = whole.ToArray();
            // The directory has 12 bytes of head, with the number of tables at 4, then 16 bytes
            // for each table: name, sum, offset and length.
            var entry = file.AsSpan(start + 12 + (16 * dice.Next(BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(start + 4)))), 16);
            var table = file.AsSpan((int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]), (int)BinaryPrimitives.ReadUInt32BigEndian(entry[12..]));
            for (var changes = dice.Next(1, 200); changes > 0; changes--)
                table[dice.Next(dice.Next(2) == 0 ? Math.Min(64, table.Length) : table.Length)] = (byte)dice.Next(256);
            BinaryPrimitives.WriteUInt32BigEndian(entry[4..], SumOf(table));
            try
            {
                var font = new UiFont(file);
                for (var letter = 0; letter < 200; letter++)
                {
                    font.Advance(letter, 'A');
                    font.Draw(letter, 20);
                }
            }
            catch (InvalidDataException)
            {
                refused++;
            }
        }
        // Some must be refused and at least one accepted, or one of the two ways was never tried.
        Assert.That(refused, Is.InRange(20, 149));
    }

    /// <summary>
    /// Adds the table up as big-endian words of four bytes, a short last one filled with zeros, and
    /// lets the sum wrap. Bytes 1 2 3 4 5 give 0x01020304 + 0x05000000 = 0x06020304.
    /// </summary>
    private static uint SumOf(ReadOnlySpan<byte> table)
    {
        var sum = 0u;
        for (var i = 0; i < table.Length; i++)
            sum += (uint)table[i] << (24 - (i % 4 * 8));
        return sum;
    }

    private static byte[] Font()
    {
        using var stream = typeof(UiFont).Assembly.GetManifestResourceStream("font.ttc")!;
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        return file;
    }
}
