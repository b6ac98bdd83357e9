/*
 * Turns field values into the protobuf wire format: a varint key, then a varint, four or eight
 * little-endian bytes, or a length and that many bytes. set_stream begins a body, the message's
 * Serialize calls the write_proto methods, which put the key before what the keyless writers add,
 * and Flush or to_array must take the result out before Dispose gives the buffer back. Nested
 * records go into the same buffer and get their length once their content is there. Since growing
 * replaces the buffer, places in it are held as offsets.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using Engine;

namespace Proto;

/// <summary>Encodes message bodies into a growing buffer, and from there into a stream when <see cref="Flush()"/> is called.</summary>
public sealed class ProtoWriterStream : IObjectInPool, IDisposable
{
    /// <summary>
    /// A varint carries seven bits a byte, so 64 bits need ten.
    /// </summary>
    private const int LongestVarint = 10;

    private MemoryStream? m_stream;
    private byte[] m_io_buffer = [];
    /// <summary>
    /// The bytes from here up to m_write_count are written but not yet flushed.
    /// </summary>
    private int m_read_count;
    private int m_write_count;

    public void reset()
    {
        m_stream = null;
        // The pool keeps only a buffer of the usual size, so a grown one is dropped here. The
        // field must let go of it as well, or the next writer to take it would share it.
        ProtoFactory.Instance().block_pool.push(m_io_buffer);
        m_io_buffer = [];
        m_read_count = 0;
        m_write_count = 0;
    }

    /// <summary>
    /// push calls reset, which is what returns the buffer.
    /// </summary>
    public void Dispose() => ProtoFactory.Instance().writer_pool.push(this);

    /// <summary>Begins a body. Without a stream the bytes stay here.</summary>
    public void set_stream(MemoryStream? stream)
    {
        m_stream = stream;
        stream?.Seek(0, SeekOrigin.Begin);
        // A writer that begins another body without a reset goes on with the buffer it has.
        if (m_io_buffer.Length == 0)
            m_io_buffer = ProtoFactory.Instance().block_pool.pop(BlockPool.UsualSize);
        m_read_count = 0;
        m_write_count = 0;
    }

    public void Flush()
    {
        if (m_stream == null || readable_bytes() < 1)
            return;
        m_stream.Write(m_io_buffer, m_read_count, readable_bytes());
        // Marks the bytes as taken: a second Flush writes nothing, and to_array is empty until
        // more is written.
        m_read_count = m_write_count;
    }

    /// <summary>Writes what is here into another writer as one value with its length before it.</summary>
    public void Flush(ProtoWriterStream target)
    {
        // The read position stays, so calling this twice writes the value twice. An empty writer
        // adds nothing, not even a zero length.
        if (readable_bytes() > 0)
            target.write_message_byte(m_io_buffer, m_read_count, readable_bytes());
    }

    /// <summary>
    /// A copy, because the buffer itself goes back to the pool on Dispose.
    /// </summary>
    public byte[] to_array() => m_io_buffer.AsSpan(m_read_count, readable_bytes()).ToArray();

    public int readable_bytes() => m_write_count - m_read_count;

    public int writable_bytes() => m_io_buffer.Length - m_write_count;

    public void ensure_space(int need_len)
    {
        if (m_io_buffer.Length - m_write_count < need_len)
            grow(need_len);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void grow(int need_len)
    {
        // In whole blocks, and at least to the double, or a long body would be copied once for each block.
        var shortfall = (long)need_len - writable_bytes();
        // With 1024 bytes, 1020 of them used, a need of 10 falls 6 short and adds one block,
        // making 2048. An empty buffer of 1024 that needs 3000 falls 1976 short and adds two,
        // making 3072.
        var more = Math.Max(m_io_buffer.Length, (shortfall / BlockPool.UsualSize * BlockPool.UsualSize) + BlockPool.UsualSize);
        var size = Math.Min(m_io_buffer.Length + more, Array.MaxLength);
        // Too large for the pool, and overwritten anyway.
        var larger = GC.AllocateUninitializedArray<byte>((int)size);
        m_io_buffer.AsSpan(0, m_write_count).CopyTo(larger);
        // Only after the copy, since another writer may take the block as soon as it is back.
        ProtoFactory.Instance().block_pool.push(m_io_buffer);
        m_io_buffer = larger;
    }

    // ---- values without their key

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void serialize_uint64_base128(ulong v)
    {
        // Room for the longest varint is made at once, so longer_varint can write without
        // checking.
        ensure_space(LongestVarint);
        if (v < 128)
            m_io_buffer[m_write_count++] = (byte)v;
        else
            longer_varint(v);
    }

    private void longer_varint(ulong v)
    {
        var buffer = m_io_buffer;
        var at = m_write_count;
        while (v > 127)
        {
            // The lowest seven bits go first, with the top bit set to say that more follow: 300
            // becomes 172, 2.
            buffer[at++] = (byte)(v | 128);
            v >>= 7;
        }
        buffer[at++] = (byte)v;
        m_write_count = at;
    }

    public void serialize_int64_base128(long v) => serialize_uint64_base128((ulong)v);

    public void serialize_uint32_base128(uint v) => serialize_uint64_base128(v);

    /// <summary>A negative number is sign-extended and takes ten bytes.</summary>
    public void serialize_int32_base128(int v) => serialize_uint64_base128((ulong)v);

    public void write_int32(int v) => serialize_int32_base128(v);

    public void write_int64(long v) => serialize_int64_base128(v);

    public void write_uint32(uint v) => serialize_uint32_base128(v);

    public void write_uint64(ulong v) => serialize_uint64_base128(v);

    public void write_float(float v)
    {
        ensure_space(sizeof(float));
        BinaryPrimitives.WriteSingleLittleEndian(m_io_buffer.AsSpan(m_write_count), v);
        m_write_count += sizeof(float);
    }

    public void write_double(double v)
    {
        ensure_space(sizeof(double));
        BinaryPrimitives.WriteDoubleLittleEndian(m_io_buffer.AsSpan(m_write_count), v);
        m_write_count += sizeof(double);
    }

    public void write_string(string? v)
    {
        if (v == null)
        {
            serialize_int32_base128(0);
            return;
        }
        if (TextBytes.MayHoldStrays(v))
        {
            var bytes = TextBytes.Write(v);
            write_message_byte(bytes, 0, bytes.Length);
            return;
        }
        var count = Encoding.UTF8.GetByteCount(v);
        // Covers length and text together, so the buffer is not replaced between the two.
        ensure_space(count + LongestVarint);
        serialize_int32_base128(count);
        m_write_count += Encoding.UTF8.GetBytes(v, m_io_buffer.AsSpan(m_write_count));
    }

    public void write_message_byte(byte[]? data, int offset, int count)
    {
        // Cut to what the array holds: 5 bytes from offset 8 of a 10-byte array become 2. Null, or
        // an offset past the end, gives an empty value.
        count = data == null ? 0 : Math.Max(0, Math.Min(count, data.Length - offset));
        ensure_space(count + LongestVarint);
        serialize_int32_base128(count);
        if (count == 0)
            return;
        data.AsSpan(offset, count).CopyTo(m_io_buffer.AsSpan(m_write_count));
        m_write_count += count;
    }

    // ---- values with their key

    public void write_key(int flag_index, int proto_type) => serialize_uint64_base128(((ulong)flag_index * 8) + (ulong)proto_type);

    public void write_proto_int32(int index, int v)
    {
        write_key(index, WireType.Varint);
        serialize_int32_base128(v);
    }

    public void write_proto_int64(int index, long v)
    {
        write_key(index, WireType.Varint);
        serialize_int64_base128(v);
    }

    public void write_protoe_uint32(int index, uint v)
    {
        write_key(index, WireType.Varint);
        serialize_uint32_base128(v);
    }

    public void write_proto_uint64(int index, ulong v)
    {
        write_key(index, WireType.Varint);
        serialize_uint64_base128(v);
    }

    public void write_proto_float(int index, float v)
    {
        write_key(index, WireType.Fixed32);
        write_float(v);
    }

    public void write_proto_double(int index, double v)
    {
        write_key(index, WireType.Fixed64);
        write_double(v);
    }

    public void write_proto_string(int index, string? v)
    {
        write_key(index, WireType.Length);
        write_string(v);
    }

    public void write_proto_bytes(int index, byte[]? data, int offset, int count)
    {
        write_key(index, WireType.Length);
        write_message_byte(data, offset, count);
    }

    /// <summary>A record that encodes to nothing is left out, key and all.</summary>
    public void write_proto_message(int index, ProtoMessage msg)
    {
        var start = begin_message(index);
        msg.Serialize(this);
        end_message(start);
    }

    /// <summary>
    /// Opens a record that is written straight into this buffer; <see cref="end_message"/> closes it. One byte is kept free
    /// for its length, which nearly always is enough.
    /// </summary>
    public (int Key, int Content) begin_message(int index)
    {
        var key = m_write_count;
        write_key(index, WireType.Length);
        ensure_space(1);
        // Steps over the length byte, which holds nothing meaningful until end_message fills it.
        return (key, ++m_write_count);
    }

    public void end_message((int Key, int Content) start)
    {
        var length = m_write_count - start.Content;
        if (length == 0)
        {
            // Going back to the key drops both it and the reserved byte.
            m_write_count = start.Key;
            return;
        }
        if (length < 128)
        {
            m_io_buffer[start.Content - 1] = (byte)length;
            return;
        }
        // Length bytes needed beyond the reserved one: 128 to 16383 give 1, 16384 gives 2.
        var extra = BitOperations.Log2((uint)length) / 7;
        ensure_space(extra);
        // The content moves up before the length is written, which would otherwise overwrite its
        // first bytes. CopyTo copes with the overlap.
        m_io_buffer.AsSpan(start.Content, length).CopyTo(m_io_buffer.AsSpan(start.Content + extra));
        m_write_count = start.Content - 1;
        // The content now lies beyond m_write_count and would be lost if the buffer grew here. It
        // cannot: at least 128 bytes of content follow, more than the ten that are asked for.
        serialize_int32_base128(length);
        m_write_count += length;
    }
}

/// <summary>How a value is laid out in a body: the lower three bits of its key.</summary>
internal static class WireType
{
    /// <summary>
    /// ProtoReaderStream.skip_value relies on the same numbers to pass over unknown fields. Field 3
    /// as a string has the key 3 * 8 + 2 = 26.
    /// </summary>
    public const int Varint = 0;
    public const int Fixed64 = 1;
    public const int Length = 2;
    public const int Fixed32 = 5;
}
