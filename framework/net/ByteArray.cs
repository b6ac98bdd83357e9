/*
 * Reads and builds the binary bodies of messages. The two classes mirror each other: a byte list
 * has a 4-byte length before it, a text a 2-byte length, and nothing marks the types, so values
 * must be read in the order in which they were written. In the reader everything goes through
 * Take, which checks the bounds and moves pos.
 */
using System.Buffers.Binary;
using System.Text;
using Engine;

namespace Client;

/// <summary>Reads little-endian values one after the other. Reading past the end is an error.</summary>
[Scripted]
public sealed class ByteArray(byte[]? bytes)
{
    /// <summary>
    /// Null becomes an empty array, so the first read reports a missing byte instead of a null
    /// reference.
    /// </summary>
    public byte[] bytes = bytes ?? [];
    public int pos;

    public int readInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public int readInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    /// <summary>0 to 255, whatever its name says.</summary>
    public int readInt8() => readByte();

    public byte readByte() => Take(1)[0];

    public bool readBool() => readByte() != 0;

    public float readFloat32() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    public byte[] readByteList() => Take(readInt32()).ToArray();

    /// <summary>
    /// The length counts bytes, not characters: 2, 0, 97, 98 gives "ab" and moves pos by 4. A
    /// negative length is refused by Take.
    /// </summary>
    public string readString() => Encoding.UTF8.GetString(Take(readInt16()));

    private ReadOnlySpan<byte> Take(int count)
    {
        // Compares with what is left instead of adding count to pos, since that sum could overflow
        // for a huge length. A refused count leaves pos where it was, though a length read before
        // it is already consumed.
        if (count < 0 || count > bytes.Length - pos)
            throw new ArgumentOutOfRangeException(nameof(count), $"{count} bytes are wanted at {pos} of {bytes.Length}.");
        pos += count;
        return bytes.AsSpan(pos - count, count);
    }
}

/// <summary>Puts values together for <see cref="ByteArray"/>.</summary>
[Scripted]
public sealed class WriteByteArray
{
    private readonly List<byte> byteSource = [];

    public void writeInt32(int val) => byteSource.AddRange(BitConverter.GetBytes(val));

    public void writeInt16(short val) => byteSource.AddRange(BitConverter.GetBytes(val));

    public void writeByte(byte val) => byteSource.Add(val);

    public void writeBoolean(bool val) => byteSource.Add(val ? (byte)1 : (byte)0);

    public void writeBool(bool val) => writeBoolean(val);

    public void writeByteList(byte[] bytes)
    {
        writeInt32(bytes.Length);
        byteSource.AddRange(bytes);
    }

    /// <summary>At most 32,767 bytes: nobody could read more back.</summary>
    public void writeString(string str)
    {
        var text = LuaText.ToBytes(str);
        // Keeps the cast below from wrapping: 40,000 would be written as -25,536.
        if (text.Length > short.MaxValue)
            throw new ArgumentException($"A text of {text.Length} bytes is too long.");
        writeInt16((short)text.Length);
        byteSource.AddRange(text);
    }

    public void clear() => byteSource.Clear();

    public byte[] getBytes() => [.. byteSource];
}
