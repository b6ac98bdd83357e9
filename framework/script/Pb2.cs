using Engine;
using Proto;

namespace Client;

/// <summary>
/// The scripts' module "pb2": turns a table into the body of a message and back. The fields have the names that they have in the
/// message's class; what the table lacks is at its default.
/// </summary>
[Scripted]
public static class Pb2
{
    public static byte[] encode(string className, LuaTable? values)
    {
        using var released = values;
        var message = Create(className);
        if (values != null)
            MessageFields.Fill(message, values);
        return ProtobufNet.Serialize(message);
    }

    public static LuaFields decode(string className, byte[]? body)
    {
        using var stream = new MemoryStream(body ?? [], 0, body?.Length ?? 0, writable: false, publiclyVisible: true);
        return MessageFields.Read(ProtoFactory.Instance().Deserialize(stream, className));
    }

    /// <summary>A message to be filled and sent by hand.</summary>
    public static ProtoMessage create(string className) => Create(className);

    private static ProtoMessage Create(string className) =>
        ProtoFactory.Instance().create_instance(className) ?? throw new ArgumentException($"there is no message \"{className}\"");
}
