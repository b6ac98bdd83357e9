namespace Proto;

/// <summary>Messages to bodies and back, as the connection and the services use it.</summary>
public static class ProtobufNet
{
    private static readonly ProtoFactory protoSerializer = ProtoFactory.Instance();

    /// <summary>Hears why a body could not be decoded.</summary>
    public static Action<string> OnError { get; set; } = Console.Error.WriteLine;

    public static byte[] Serialize(ProtoMessage msg)
    {
        using var writer = (ProtoWriterStream)protoSerializer.writer_pool.pop();
        writer.set_stream(null);
        msg.Serialize(writer);
        return writer.to_array();
    }

    public static ProtoMessage? unSerialize(byte[] data, Type type)
    {
        try
        {
            using var stream = new MemoryStream(data, 0, data.Length, writable: false, publiclyVisible: true);
            return protoSerializer.Deserialize(stream, type.Name);
        }
        catch (Exception problem)
        {
            OnError(problem.ToString());
            return null;
        }
    }
}
