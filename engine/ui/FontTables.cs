using System.Buffers.Binary;
using System.Text;

namespace Engine;

/// <summary>
/// Makes sure that a TrueType file is whole. What reads the letters afterwards follows the file's own offsets without a further
/// look, so that a damaged one would end the program.
/// </summary>
internal static class FontTables
{
    private static readonly string[] Needed = ["cmap", "head", "hhea", "hmtx", "maxp"];
    private static readonly string[] Used = [.. Needed, "glyf", "loca", "CFF ", "kern", "GPOS"];

    /// <param name="start">Where the font's own list of tables begins.</param>
    /// <exception cref="InvalidDataException">The file is damaged or no font.</exception>
    public static void Check(ReadOnlySpan<byte> file, int start)
    {
        var found = new HashSet<string>();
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
            found.Add(name);
        }
        if (!found.IsSupersetOf(Needed) || !(found.Contains("CFF ") || (found.Contains("glyf") && found.Contains("loca"))))
            throw new InvalidDataException("The font lacks some of its tables.");
    }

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
