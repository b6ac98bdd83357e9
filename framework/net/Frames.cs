using System.Buffers.Binary;
using Engine;

namespace Client;

/// <summary>A command that travels as the head of a frame alone.</summary>
public interface ICmd
{
    int getTypeId();

    void setTypeId(int id);
}

public class BaseCmd(int id) : ICmd
{
    private int _type_id = id;

    public virtual int getTypeId() => _type_id;

    public virtual void setTypeId(int id) => _type_id = id;
}

/// <summary>A frame ready to go out.</summary>
public readonly record struct MsgByteStruct(byte[] bytes, int msgId);

/// <summary>A received frame, for those who listen to the event of its id. Its head is valid during their call.</summary>
public sealed class ByteCode
{
    public const int HeadSize = 8;

    private byte[] _head = new byte[HeadSize];
    private byte[] _body = [];

    public int getTypeId() => BinaryPrimitives.ReadInt32LittleEndian(_head);

    public int getErrorCode() => BinaryPrimitives.ReadInt32LittleEndian(_head.AsSpan(4));

    public byte[] getHead() => _head;

    public void setHead(byte[] head) => _head = head;

    public byte[] getBody() => _body;

    public void setBody(byte[] body) => _body = body;

    public int getLength() => _head.Length + _body.Length;
}

/// <summary>What a script hears of a frame. One instance serves all, so whoever keeps something copies it.</summary>
[Scripted]
public sealed class MsgPacket
{
    public int id;
    public string? msgStr;
    public int errno;
    public byte[]? data;
}

/// <summary>A message that the scripts have encoded themselves.</summary>
[Scripted]
public static class ProtolBuffer
{
    public static int msgid;
    public static byte[]? data;

    /// <summary>On the game connection.</summary>
    [Unscripted]
    public static void Send()
    {
        var connection = ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET);
        if (data == null)
            connection.sendMsg(new BaseCmd(msgid));
        else
            connection.sendBytes(msgid, data);
        data = null;
    }
}

/// <summary>A script's interest in one message.</summary>
public sealed class LuaMsgStruct
{
    public int msgid;
    public LuaFunction? luaFun;

    /// <summary>The name of a function in <see cref="ltable"/>, in place of a function.</summary>
    public string? funName;

    public LuaTable? ltable;

    /// <summary>The event of the message is not raised after the scripts have had it.</summary>
    public bool disCs;
}
