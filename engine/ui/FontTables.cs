using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>
/// Makes sure that a TrueType file is whole and makes sense. What reads the letters afterwards follows the file's own offsets and
/// counts without a further look, so that a false one would end the program.
/// </summary>
internal static class FontTables
{
    private static readonly string[] Needed = ["cmap", "head", "hhea", "hmtx", "maxp"];
    private static readonly string[] Used = [.. Needed, "glyf", "loca", "CFF ", "kern", "GPOS"];

    /// <param name="start">Where the font's own list of tables begins.</param>
    /// <exception cref="InvalidDataException">The file is damaged or no font.</exception>
    public static void Check(ReadOnlySpan<byte> file, int start)
    {
        var found = new Dictionary<string, Range>();
        if (start < 0 || start + 12 > file.Length)
            throw new InvalidDataException("These bytes are no TrueType font.");
        var count = BinaryPrimitives.ReadUInt16BigEndian(file[(start + 4)..]);
        for (var i = 0; i < count; i++)
        {
            var entry = start + 12 + (i * 16);
            if (entry + 16 > file.Length)
                throw new InvalidDataException("The font's list of tables is cut off.");
            var name = Encoding.Latin1.GetString(file.Slice(entry, 4));
            if (!Used.Contains(name))
                continue;
            var (sum, offset, length) = (Number(file, entry + 4), Number(file, entry + 8), Number(file, entry + 12));
            if ((long)offset + length > file.Length)
                throw new InvalidDataException($"The font's table {name} is cut off.");
            var table = file.Slice((int)offset, (int)length);
            // The table "head" holds a sum over the whole file, which some programs leave out of this one.
            if (Sum(table) is var real && real != sum && !(name == "head" && length >= 12 && real - Number(table, 8) == sum))
                throw new InvalidDataException($"The font's table {name} is damaged.");
            found[name] = (int)offset..(int)(offset + length);
        }
        if (!Needed.All(found.ContainsKey) || !(found.ContainsKey("CFF ") || (found.ContainsKey("glyf") && found.ContainsKey("loca"))))
            throw new InvalidDataException("The font lacks some of its tables.");
        try
        {
            CheckCharacters(file[found["cmap"]]);
            if (found.TryGetValue("GPOS", out var places))
                CheckPairs(file[places]);
            if (Short(file[found["hhea"]], 34) == 0)
                throw Nonsense("widths");
            if (found.TryGetValue("glyf", out var letters))
                CheckLetters(file[letters], file[found["loca"]], Short(file[found["maxp"]], 4), isLong: Short(file[found["head"]], 50) != 0);
        }
        catch (ArgumentOutOfRangeException)
        {
            throw Nonsense("offsets");
        }
    }

    private static InvalidDataException Nonsense(string what) => new($"The {what} of the font make no sense.");

    /// <summary>Which letter stands for which character: only the newest kind of list is long enough to lead out of the file.</summary>
    private static void CheckCharacters(ReadOnlySpan<byte> table)
    {
        const int GroupSize = 12;
        for (var i = 0; i < Short(table, 2); i++)
        {
            var list = table[(int)Number(table, 8 + (i * 8))..];
            if (Short(list, 0) is 12 or 13 && (Number(list, 12) * (long)GroupSize) + 16 > list.Length)
                throw Nonsense("characters");
        }
    }

    /// <summary>How near letters stand to each other, by classes: those of one letter times those of the other.</summary>
    private static void CheckPairs(ReadOnlySpan<byte> table)
    {
        const int Pairs = 2, ByClass = 2;
        var lookups = table[Short(table, 8)..];
        for (var i = 0; i < Short(lookups, 0); i++)
        {
            var lookup = lookups[Short(lookups, 2 + (i * 2))..];
            for (var j = 0; j < Short(lookup, 4) && Short(lookup, 0) == Pairs; j++)
            {
                var list = lookup[Short(lookup, 6 + (j * 2))..];
                var sizes = 2 * (BitOperations.PopCount(Short(list, 4)) + BitOperations.PopCount(Short(list, 6)));
                if (Short(list, 0) == ByClass && 16 + ((long)Short(list, 12) * Short(list, 14) * sizes) > list.Length)
                    throw Nonsense("distances");
            }
        }
    }

    private static void CheckLetters(ReadOnlySpan<byte> table, ReadOnlySpan<byte> places, int count, bool isLong)
    {
        var depths = new sbyte[count];
        for (var letter = 0; letter < count; letter++)
            _ = DepthOf(table, places, isLong, depths, letter);
    }

    /// <summary>How deep a letter is made of others, which must not lead back to it.</summary>
    private static int DepthOf(ReadOnlySpan<byte> table, ReadOnlySpan<byte> places, bool isLong, Span<sbyte> depths, int letter)
    {
        const sbyte UnderWay = -1;
        const int Deepest = 16, HasMore = 0x20, HasWords = 1, HasScale = 8, HasTwoScales = 0x40, HasMatrix = 0x80;
        if (letter >= depths.Length || depths[letter] is UnderWay or > Deepest)
            throw Nonsense("letters");
        if (depths[letter] > 0)
            return depths[letter];
        depths[letter] = UnderWay;
        var (from, to) = isLong ? (Number(places, letter * 4), Number(places, (letter * 4) + 4)) : (2u * Short(places, letter * 2), 2u * Short(places, (letter * 2) + 2));
        var depth = 1;
        if (to > from)
        {
            var shape = table[(int)from..(int)to];
            var outlines = (short)Short(shape, 0);
            // Their last points, which count up.
            for (var i = 1; i < outlines; i++)
            {
                if (Short(shape, 10 + (i * 2)) <= Short(shape, 8 + (i * 2)))
                    throw Nonsense("outlines");
            }
            for (var (at, flags) = (10, outlines < 0 ? HasMore : 0); (flags & HasMore) != 0;)
            {
                flags = Short(shape, at);
                depth = Math.Max(depth, 1 + DepthOf(table, places, isLong, depths, Short(shape, at + 2)));
                at += ((flags & HasWords) != 0 ? 8 : 6) + ((flags & HasScale) != 0 ? 2 : (flags & HasTwoScales) != 0 ? 4 : (flags & HasMatrix) != 0 ? 8 : 0);
            }
        }
        return depths[letter] = (sbyte)Math.Min(depth, Deepest + 1);
    }

    private static ushort Short(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16BigEndian(bytes[at..]);

    private static uint Number(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt32BigEndian(bytes[at..]);

    private static uint Sum(ReadOnlySpan<byte> table)
    {
        var sum = 0u;
        for (; table.Length >= 4; table = table[4..])
            sum += BinaryPrimitives.ReadUInt32BigEndian(table);
        for (var i = 0; i < table.Length; i++)
            sum += (uint)table[i] << (24 - (i * 8));
        return sum;
    }
}
