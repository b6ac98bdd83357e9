/*
 * Binds numbered script commands to the connection manager, the ciphers, the list of server
 * addresses and a byte writer. The constructor registers them: Do for commands without a result,
 * Answer for those that return one, Write for those that append a value to a writer. Scripts fetch
 * a connection with 631 or a writer with 730 and pass that object back to later commands, which
 * skip their work when it is of another type.
 */
using Engine;

namespace Client;

/// <summary>Commands for connections, ciphers, and the writer of bytes.</summary>
internal sealed class LineCommands : ScriptCommands
{
    public LineCommands()
    {
        Do(128, AddServerAddresses);
        Do(134, static _ => ConnectionManager.getInstace().loginOut());
        Do(153, static value => ServerChoice.Take(value.Table));
        Answer(158, static value => AESClass.decodeSdkStrToJson(value.Text));
        // Takes a dictionary or a Lua table, whose keys and values are turned into text first. Two
        // keys with the same text make ToDictionary throw.
        Answer(159, static value => AESClass.decodeSdkStrToJson(value.As<Dictionary<string, string>>()
            ?? value.As<LuaTable>()?.ToPairs().ToDictionary(static entry => LuaText.Of(entry.Key), static entry => LuaText.Of(entry.Value))));
        Answer(160, static value => AESClass.randomKeyAndEncryContent(value.Text));
        Answer(161, static value => AESClass.getDecryptPhpContent(value.Text));
        Do(630, static value =>
        {
            // A table names its connection; a bare number stands for the main one, so 4551 alone
            // means connection 1, error 4551. getConnection creates a connection that isn't there
            // yet.
            var (connection, error) = value.Raw is LuaTable ? (value["connId"].Int, value["errorCode"].Int) : (Connection.MAIN_SOCKET, value.Int);
            ConnectionManager.getInstace().getConnection(connection).addErrorCode(error);
        }, releases: true);
        Answer(631, static value => ConnectionManager.getInstace().getConnection(value.Int));
        Do(632, static value => ConnectionManager.getInstace().closeConnenction(value.Int));
        Do(633, static _ => ConnectionManager.getInstace().clearConnection());
        Do(634, static _ => ConnectionManager.getInstace().stopReconnect());
        Do(635, static _ => ConnectionManager.getInstace().sdkLoginOut());
        Do(636, static value => ConnectionManager.getInstace().getConnection(value["id"].Int).connect(value["ip"].Text, value["port"].Int), releases: true);
        Answer(637, static value =>
        {
            if (value["con"].As<Connection>() is not { } connection)
                return false;
            var (server, port) = (value["ip"].Text, value["port"].Int);
            // The fields are read out before the release. The answer is false even after success,
            // as connect returns nothing else; 640 tells whether the line stands.
            value.Release();
            return connection.connect(server, port);
        });
        Do(638, static value => value.As<Connection>()?.reconnect());
        Answer(639, static value =>
        {
            if (value["con"].As<Connection>() is not { } connection)
                return false;
            var (message, body) = (value["msg"].Int, value["body"]);
            value.Release();
            connection.sendBytes(message, body.Bytes);
            return null;
        });
        Answer(640, static value => value.As<Connection>()?.isConnect() ?? false);
        // Leaves the connection in the manager's list, unlike 632. Afterwards 638 does nothing,
        // since close drops the socket that reconnect looks for.
        Do(641, static value => value.As<Connection>()?.close());
        Answer(730, static _ => new WriteByteArray());
        Do(731, static value => value.As<WriteByteArray>()?.clear());
        Answer(732, static value => value.As<WriteByteArray>()?.getBytes());
        Write(733, static (to, value) => to.writeByteList(value.Bytes));
        Write(734, static (to, value) => to.writeBoolean(value.Bool));
        Write(735, static (to, value) => to.writeInt32(value.Int));
        // Throws outside -32768 to 32767; unchecked, 40000 would be written as -25536.
        Write(736, static (to, value) => to.writeInt16(checked((short)value.Int)));
        Write(737, static (to, value) => to.writeBool(value.Bool));
        Write(738, static (to, value) => to.writeByte(checked((byte)value.Int)));
        Write(739, static (to, value) => to.writeString(value.Text));
    }

    private static void AddServerAddresses(ScriptValue value)
    {
        var entries = value.Table;
        // Lua lists count from 1. An entry that is no table throws, with the addresses before it
        // already added.
        for (var i = 1; i <= entries.Length; i++)
        {
            using var entry = entries.Get<LuaTable>(i) ?? throw new ArgumentException($"address {i} is no table");
            // Names and ports don't matter: the way leads through the gateway.
            LoginData.addAddress(new SceneAddressVo { scene_id = new ScriptValue(entry)["scene_id"].ToInt });
        }
    }

    private static void Write(int index, Action<WriteByteArray, ScriptValue> write) => Do(index, value =>
    {
        if (value["obj"].As<WriteByteArray>() is { } writer)
            write(writer, value["val"]);
    }, releases: true);
}
