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
        unserialize_stream(stream, isNew: false);
    }

    /// <summary>The same for a message that was just created.</summary>
    internal void fill(ProtoReaderStream stream) => unserialize_stream(stream, isNew: true);

    /// <summary>Reads the value of a field by its number, whatever wire type its key names; false when there is no such field.</summary>
    protected abstract bool read_field(ProtoReaderStream stream, int index);

    private void unserialize_stream(ProtoReaderStream stream, bool isNew)
    {
        var last = 0UL;
        while (stream.readable_bytes() > 0)
        {
            stream.read_key(out var index, out var type);
            // In ascending order no field comes twice.
            stream.next_is_untouched = isNew && index > last;
            last = Math.Max(last, index);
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

    protected static void write_message_value(ProtoWriterStream stream, int index, ProtoMessage? value)
    {
        if (value != null)
            stream.write_proto_message(index, value);
    }

    // ---- lists: every element under its own key, defaults too

    protected static void write_int32_value(ProtoWriterStream stream, int index, List<int>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_int32(index, value);
    }

    protected static void write_int64_value(ProtoWriterStream stream, int index, List<long>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_int64(index, value);
    }

    protected static void write_uint32_value(ProtoWriterStream stream, int index, List<uint>? values)
    {
        foreach (var value in values ?? [])
            stream.write_protoe_uint32(index, value);
    }

    protected static void write_uint64_value(ProtoWriterStream stream, int index, List<ulong>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_uint64(index, value);
    }

    protected static void write_bool_value(ProtoWriterStream stream, int index, List<bool>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_int32(index, value ? 1 : 0);
    }

    protected static void write_float_value(ProtoWriterStream stream, int index, List<float>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_float(index, value);
    }

    protected static void write_double_value(ProtoWriterStream stream, int index, List<double>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_double(index, value);
    }

    protected static void write_string_value(ProtoWriterStream stream, int index, List<string>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_string(index, value);
    }

    protected static void write_bytes_value(ProtoWriterStream stream, int index, List<byte[]?>? values)
    {
        foreach (var value in values ?? [])
            stream.write_proto_bytes(index, value, 0, value?.Length ?? 0);
    }

    /// <summary>Elements whose fields are all at their defaults are left out; one that is missing ends the list.</summary>
    protected static void write_message_value<T>(ProtoWriterStream stream, int index, List<T>? values) where T : ProtoMessage
    {
        foreach (var value in values ?? [])
        {
            if (value == null)
                return;
            stream.write_proto_message(index, value);
        }
    }

    // ---- records

    /// <summary>The record that the stream holds next, or the present one when it holds none.</summary>
    protected static T read_message_value<T>(ProtoReaderStream stream, T present) where T : ProtoMessage, new()
    {
        var untouched = stream.next_is_untouched;
        if (!stream.enter_message(out var end))
            return present;
        if (!untouched)
        {
            present?.Dispose();
            present = new T();
        }
        present!.fill(stream);
        stream.leave_message(end);
        return present;
    }

    protected static void read_message_value<T>(ProtoReaderStream stream, List<T> into) where T : ProtoMessage, new()
    {
        if (!stream.enter_message(out var end))
            return;
        var record = new T();
        record.fill(stream);
        stream.leave_message(end);
        into.Add(record);
    }

    protected static T reset_record<T>(T? record) where T : ProtoMessage, new()
    {
        if (record == null)
            return new T();
        record.reset();
        return record;
    }

    protected static List<T> reset_list<T>(List<T>? list)
    {
        if (list == null)
            return [];
        list.Clear();
        return list;
    }

    protected static List<T> reset_records<T>(List<T>? list) where T : ProtoMessage
    {
        if (list == null)
            return [];
        foreach (var record in list)
            record?.Dispose();
        list.Clear();
        return list;
    }
}
