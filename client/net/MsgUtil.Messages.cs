using Engine;
using Proto;

namespace Client;

/// <summary>Messages of the server for scripts that hold only their bytes.</summary>
public static partial class MsgUtil
{
    public static ProtoFactory serializer { get; set; } = ProtoFactory.Instance();

    /// <summary>A message of that class from its body; null, and an entry in the log, when it can't be decoded.</summary>
    public static object? unSerialize(byte[] data, Type type)
    {
        using var stream = new MemoryStream(data, 0, data.Length, writable: false, publiclyVisible: true);
        try
        {
            return serializer.Deserialize(stream, null, type);
        }
        catch (Exception problem)
        {
            OutLog.Log([problem.ToString()]);
            return null;
        }
    }
}
