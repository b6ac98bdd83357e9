namespace Proto;

/// <summary>
/// Knows every message and record class by its short name: makes instances, and turns messages into bodies and back.
/// <see cref="ProtobufNet"/> is the short way for whole bodies.
/// </summary>
public sealed class ProtoFactory
{
    private static ProtoFactory? _instance;

    private readonly string[] m_sort_key_list = ProtoNames.All.Split(' ');
    private readonly Dictionary<string, int> _indices;
    private readonly IPool?[] m_sort_pool_list;

    private ProtoFactory()
    {
        m_sort_pool_list = new IPool?[m_sort_key_list.Length];
        _indices = new Dictionary<string, int>(m_sort_key_list.Length);
        for (var i = 0; i < m_sort_key_list.Length; i++)
            _indices.Add(m_sort_key_list[i], i);
    }

    public static ProtoFactory Instance() => _instance ??= new ProtoFactory();

    public ObjectPool<ProtoWriterStream> writer_pool { get; } = new();

    public ObjectPool<ProtoReaderStream> reader_pool { get; } = new();

    public BlockPool block_pool { get; } = new();

    /// <summary>All classes, messages and records, in ordinal order.</summary>
    public IReadOnlyList<string> names => m_sort_key_list;

    /// <summary>A new instance of the class, or null when there is none of exactly that name.</summary>
    public ProtoMessage? create_instance(string type_name)
    {
        var index = find_key_index(type_name);
        return index < 0 ? null : (ProtoMessage)pool_at(index).pop();
    }

    /// <summary>Resets the message; -1, and nothing done, when the name is unknown.</summary>
    public int recycle_instance<M>(string type_name, M msg) where M : ProtoMessage
    {
        if (find_key_index(type_name) < 0)
            return -1;
        msg.reset();
        return 0;
    }

    public int find_key_index(string type_name) => _indices.GetValueOrDefault(type_name, -1);

    /// <summary>Encodes into the stream from its beginning; what stood behind stays.</summary>
    public void Serialize(MemoryStream stream, ProtoMessage msg)
    {
        using var writer = (ProtoWriterStream)writer_pool.pop();
        writer.set_stream(stream);
        msg.Serialize(writer);
        writer.Flush();
    }

    public ProtoMessage Deserialize(MemoryStream stream, string type_name)
    {
        var msg = create_instance(type_name) ?? throw new ArgumentException($"There is no message class \"{type_name}\".");
        using var reader = (ProtoReaderStream)reader_pool.pop();
        reader.set_stream(stream);
        msg.Deserialize(reader);
        return msg;
    }

    /// <summary>The value is not used: callers of other serializers have one.</summary>
    public object Deserialize(Stream stream, object? value, Type type) =>
        Deserialize(stream as MemoryStream ?? throw new ArgumentException("Only a stream in memory can be decoded."), type.Name);

    // Made when first asked for: few of the thousands of classes are met in one run.
    private IPool pool_at(int index) => m_sort_pool_list[index] ??= (IPool)Activator.CreateInstance(
        typeof(ObjectPool<>).MakeGenericType(typeof(ProtoFactory).Assembly.GetType("Proto." + m_sort_key_list[index], throwOnError: true)!))!;
}
