namespace Proto;

/// <summary>
/// The base of every message and record. The classes themselves are generated from schemas/; each holds its fields as plain
/// members and reads and writes them directly. Creating, encoding and decoding by class name: <see cref="ProtoFactory"/>.
/// </summary>
public abstract class ProtoMessage : IObjectInPool, IDisposable
{
    /// <summary>What the fields are called and made of, for those who reach them by name.</summary>
    public ProtoField[] fields => ProtoField.describe(GetType(), schema);

    protected abstract string schema { get; }

    /// <summary>Brings every field back to its default; records stay and are reset themselves.</summary>
    public abstract void reset();

    /// <summary>Hands the message back. It is reset and may be used again.</summary>
    public void Dispose() => reset();

    public abstract void Serialize(ProtoWriterStream stream);

    /// <summary>Replaces all fields by what the stream holds; what it lacks is at its default.</summary>
    public void Deserialize(ProtoReaderStream stream)
    {
        reset();
        unserialize_stream(stream);
    }

    /// <summary>Reads the value of a field by its number, whatever wire type its key names; false when there is no such field.</summary>
    protected abstract bool read_field(ProtoReaderStream stream, int index);

    private void unserialize_stream(ProtoReaderStream stream)
    {
        while (stream.readable_bytes() > 0)
        {
            stream.read_key(out var index, out var type);
            if (index > int.MaxValue || !read_field(stream, (int)index))
                stream.skip_value(type);
        }
    }

    // ---- single values: left out at their default, but for floats and doubles

    protected static void write_int32_value(ProtoWriterStream stream, int index, int value)
    {
        if (value != 0)
            stream.write_proto_int32(index, value);
    }

    protected static void write_int64_value(ProtoWriterStream stream, int index, long value)
    {
        if (value != 0)
            stream.write_proto_int64(index, value);
    }

    protected static void write_uint32_value(ProtoWriterStream stream, int index, uint value)
    {
        if (value != 0)
            stream.write_protoe_uint32(index, value);
    }

    protected static void write_uint64_value(ProtoWriterStream stream, int index, ulong value)
    {
        if (value != 0)
            stream.write_proto_uint64(index, value);
    }

    protected static void write_bool_value(ProtoWriterStream stream, int index, bool value)
    {
        if (value)
            stream.write_proto_int32(index, 1);
    }

    protected static void write_float_value(ProtoWriterStream stream, int index, float value) => stream.write_proto_float(index, value);

    protected static void write_double_value(ProtoWriterStream stream, int index, double value) => stream.write_proto_double(index, value);

    protected static void write_string_value(ProtoWriterStream stream, int index, string? value)
    {
        if (!string.IsNullOrEmpty(value))
            stream.write_proto_string(index, value);
    }

    protected static void write_bytes_value(ProtoWriterStream stream, int index, byte[]? value)
    {
        if (value is { Length: > 0 })
            stream.write_proto_bytes(index, value, 0, value.Length);
    }

    /// <summary>A record that nobody has asked for goes out like one that was just made.</summary>
    protected static void write_message_value<T>(ProtoWriterStream stream, int index, T? value) where T : ProtoMessage, new()
    {
        value ??= Untouched<T>.Record;
        if (value != null)
            stream.write_proto_message(index, value);
    }

    private static class Untouched<T> where T : ProtoMessage, new()
    {
        /// <summary>Null for the many that encode to nothing.</summary>
        public static readonly T? Record = ProtobufNet.Serialize(new T()).Length > 0 ? new T() : null;
    }

    // ---- lists: every element under its own key, defaults too

    protected static void write_int32_value(ProtoWriterStream stream, int index, List<int>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_int32(index, values[i]);
    }

    protected static void write_int64_value(ProtoWriterStream stream, int index, List<long>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_int64(index, values[i]);
    }

    protected static void write_uint32_value(ProtoWriterStream stream, int index, List<uint>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_protoe_uint32(index, values[i]);
    }

    protected static void write_uint64_value(ProtoWriterStream stream, int index, List<ulong>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_uint64(index, values[i]);
    }

    protected static void write_bool_value(ProtoWriterStream stream, int index, List<bool>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_int32(index, values[i] ? 1 : 0);
    }

    protected static void write_float_value(ProtoWriterStream stream, int index, List<float>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_float(index, values[i]);
    }

    protected static void write_double_value(ProtoWriterStream stream, int index, List<double>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_double(index, values[i]);
    }

    protected static void write_string_value(ProtoWriterStream stream, int index, List<string>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_string(index, values[i]);
    }

    protected static void write_bytes_value(ProtoWriterStream stream, int index, List<byte[]?>? values)
    {
        for (var i = 0; i < values?.Count; i++)
            stream.write_proto_bytes(index, values[i], 0, values[i]?.Length ?? 0);
    }

    /// <summary>Elements whose fields are all at their defaults are left out; one that is missing ends the list.</summary>
    protected static void write_message_value<T>(ProtoWriterStream stream, int index, List<T>? values) where T : ProtoMessage
    {
        for (var i = 0; i < values?.Count && values[i] != null; i++)
            stream.write_proto_message(index, values[i]);
    }

    // ---- records

    /// <summary>Fills a new record from the part of the stream that <see cref="ProtoReaderStream.enter_message"/> has opened.</summary>
    protected static T read_message_value<T>(ProtoReaderStream stream, T record, int end) where T : ProtoMessage
    {
        record.unserialize_stream(stream);
        stream.leave_message(end);
        return record;
    }

    protected static void reset_records<T>(List<T>? list) where T : ProtoMessage
    {
        if (list == null)
            return;
        foreach (var record in list)
            record?.Dispose();
        list.Clear();
    }
}
