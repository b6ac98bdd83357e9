/*
 * Turns messages into the frames that players are sent, and bodies from clients back into
 * messages; the id is read from the class name, so renaming a message class changes what goes over
 * the wire.
 */
using System.Buffers.Binary;
using System.Globalization;
using Proto;

namespace Server;

/// <summary>Messages as they travel: to the client int32 length of the rest, message id, error code, body.</summary>
public static class Frames
{
    private const int HeadSize = 12;

    public static int IdOf(Type message) => int.Parse(message.Name.AsSpan("Proto".Length), CultureInfo.InvariantCulture);

    public static byte[] Of(ProtoMessage message, int error = 0)
    {
        var body = ProtobufNet.Serialize(message);
        var frame = new byte[HeadSize + body.Length];
        // The length leaves out its own four bytes: a body of 10 makes a frame of 22 that says 18.
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length + HeadSize - sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), IdOf(message.GetType()));
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(8), error);
        body.CopyTo(frame, HeadSize);
        return frame;
    }

    public static ProtoMessage Read(Type message, byte[] body) => ProtobufNet.unSerialize(body, message) ?? throw new IOException($"A body of {message.Name} can't be read.");

    public static T Read<T>(byte[] body) where T : ProtoMessage => (T)Read(typeof(T), body);
}
