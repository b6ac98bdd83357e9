using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Proto;

/// <summary>
/// Decodes message bodies in place. Short or malformed input is never an error: lengths are cut to what is there, and what
/// is missing of a number counts as zero.
/// </summary>
public sealed class ProtoReaderStream : IObjectInPool, IDisposable
{
    // A bytes value whose announced length is this much beyond the data keeps it, with zeros at its end; a longer claim is cut.
    private const int LongestZeroTail = 1024;

    private byte[] m_io_buffer = [];
    private int m_read_count;
    private int m_write_count;

    public void reset()
    {
        m_io_buffer = [];
        m_read_count = 0;
        m_write_count = 0;
    }

    public void Dispose() => ProtoFactory.Instance().reader_pool.push(this);

    public void set_stream(MemoryStream stream) => set_stream(stream, 0, (int)stream.Length);

    /// <summary>Reads a part of the stream; what lies outside of it is cut off.</summary>
    public void set_stream(MemoryStream stream, int offset, int length)
    {
        // A stream may hide its buffer, or own only a part of it.
        if (!stream.TryGetBuffer(out var content))
            content = stream.ToArray();
        m_io_buffer = content.Array!;
        m_read_count = content.Offset + Math.Clamp(offset, 0, content.Count);
        m_write_count = (int)Math.Clamp((long)m_read_count + length, m_read_count, content.Offset + content.Count);
    }

    public int readable_bytes() => m_write_count - m_read_count;

    public byte read_byte() => m_io_buffer[m_read_count++];

    public int read_byte_array(byte[] data, int offset, int max_count)
    {
        var count = Math.Min(Math.Min(max_count, data.Length - offset), readable_bytes());
        if (count < 1)
            return 0;
        m_io_buffer.AsSpan(m_read_count, count).CopyTo(data.AsSpan(offset));
        m_read_count += count;
        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void read_key(out ulong flag_index, out int proto_type)
    {
        var key = unserialize_uint64_base128();
        proto_type = (int)(key & 7);
        flag_index = key >> 3;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ulong unserialize_uint64_base128()
    {
        var at = m_read_count;
        if (at < m_write_count && m_io_buffer[at] < 128)
        {
            m_read_count = at + 1;
            return m_io_buffer[at];
        }
        return longer_varint();
    }

    private ulong longer_varint()
    {
        var result = 0UL;
        var shift = 0;
        foreach (var part in m_io_buffer.AsSpan(m_read_count, readable_bytes()))
        {
            result |= (ulong)(part & 127) << (shift & 63);
            shift += 7;
            m_read_count++;
            if (part < 128)
                break;
        }
        return result;
    }

    public long unserialize_int64_base128() => (long)unserialize_uint64_base128();

    public uint unserialize_uint32_base128() => (uint)unserialize_uint64_base128();

    public int unserialize_int32_base128() => (int)unserialize_uint64_base128();

    public int read_int32() => unserialize_int32_base128();

    public uint read_uint32() => unserialize_uint32_base128();

    public long read_int64() => unserialize_int64_base128();

    public ulong read_uint64() => unserialize_uint64_base128();

    public bool read_bool() => unserialize_int32_base128() != 0;

    public float read_float()
    {
        Span<byte> padded = stackalloc byte[sizeof(float)];
        return BinaryPrimitives.ReadSingleLittleEndian(read_fixed(padded));
    }

    public double read_double()
    {
        Span<byte> padded = stackalloc byte[sizeof(double)];
        return BinaryPrimitives.ReadDoubleLittleEndian(read_fixed(padded));
    }

    /// <summary>The next bytes; the given ones, filled up with zeros, when the body ends before.</summary>
    private ReadOnlySpan<byte> read_fixed(Span<byte> padded)
    {
        var rest = m_io_buffer.AsSpan(m_read_count, readable_bytes());
        m_read_count += Math.Min(rest.Length, padded.Length);
        if (rest.Length >= padded.Length)
            return rest;
        padded.Clear();
        rest.CopyTo(padded);
        return padded;
    }

    public string read_string()
    {
        var count = Math.Min(unserialize_int32_base128(), readable_bytes());
        if (count < 1)
            return "";
        var text = Encoding.UTF8.GetString(m_io_buffer, m_read_count, count);
        m_read_count += count;
        return text;
    }

    /// <summary>The place of the next value in the buffer that is returned; no buffer when the value is empty.</summary>
    public byte[]? read_message_byte(out int offset, out int len)
    {
        len = unserialize_int32_base128();
        offset = m_read_count;
        if (len < 1)
            return null;
        len = Math.Min(len, readable_bytes());
        m_read_count += len;
        return m_io_buffer;
    }

    public byte[]? read_array_bytes()
    {
        var declared = unserialize_int32_base128();
        if (declared < 1)
            return null;
        var present = Math.Min(declared, readable_bytes());
        var bytes = new byte[declared - present > LongestZeroTail ? present : declared];
        read_byte_array(bytes, 0, present);
        return bytes;
    }

    public byte[]? read_bytes() => read_array_bytes();

    /// <summary>Passes over a value that nobody knows. Types beyond the four in use have no content.</summary>
    public void skip_value(int proto_type)
    {
        switch (proto_type)
        {
            case WireType.Varint:
                unserialize_uint64_base128();
                break;
            case WireType.Fixed64:
                m_read_count += Math.Min(sizeof(double), readable_bytes());
                break;
            case WireType.Length:
                read_message_byte(out _, out _);
                break;
            case WireType.Fixed32:
                m_read_count += Math.Min(sizeof(float), readable_bytes());
                break;
        }
    }

    /// <summary>Narrows the reader to the record that comes next; false when it is empty. <see cref="leave_message"/> widens it again.</summary>
    public bool enter_message(out int end)
    {
        end = m_write_count;
        var length = Math.Min(unserialize_int32_base128(), readable_bytes());
        if (length < 1)
            return false;
        m_write_count = m_read_count + length;
        return true;
    }

    public void leave_message(int end)
    {
        m_read_count = m_write_count;
        m_write_count = end;
    }
}
