/*
 * Registers script commands for hooks, loading, connections and byte writing. Each entry ties a
 * number to a small function that unpacks the script's value and passes it on. Hook requests go to
 * LuaFunDelegateMamager, and connections are reached by id through ConnectionManager or as objects
 * that the script holds. For writing, a script gets a writer from 730, fills it with 733 to 739
 * and fetches the bytes with 732.
 */
using Engine;

namespace Client;

/// <summary>Commands 500 to 739: hooks into input and widgets, the loader's switches, connections, the byte writer.</summary>
public static partial class LuaUtil
{
    private static void AddHookCommands()
    {
        Do(500, static value => LuaFunDelegateMamager.addLuaFunDelegate(value.Table));
        Do(501, static value => LuaFunDelegateMamager.removeLuaFunDelegate(value.Table));
        // Passes no binding, so the shared events 80 to 82 are not touched by this command.
        Do(502, static value => LuaFunDelegateMamager.nullLuaFunDelegate(value.Table, null));
        Do(550, static value => LoadManager.getInstance().disposeAsset(value.Bool, null, false));
        Do(551, static value => LoadManager.getInstance().isAsyncRequest = value.Bool);
        Do(552, static value => LoadRequest.saveSdType = value.Int);
        Do(553, static value => TextureLoadParam.isAsyncCompress = value.Bool);
        Do(554, static value => TextureLoadParam.isAsyncLoad = value.Bool);
        Do(555, static value => LoadParam.isAsyncCreateRequest = value.Bool);
        Do(570, static value => LoadManager.getInstance().RemoveResourceNowAll(value["url"].Text, value["unload"].Bool));

        Do(630, static value =>
        {
            // A table names the connection and the error; a bare number is an error of the main
            // socket.
            var (connection, error) = value.Raw is LuaTable ? (value["connId"].Int, value["errorCode"].Int) : (Connection.MAIN_SOCKET, value.Int);
            ConnectionManager.getInstace().getConnection(connection).addErrorCode(error);
        });
        Answer(631, static value => ConnectionManager.getInstace().getConnection(value.Int));
        Do(632, static value => ConnectionManager.getInstace().closeConnenction(value.Int));
        Do(633, static _ => ConnectionManager.getInstace().clearConnection());
        Do(634, static _ => ConnectionManager.getInstace().stopReconnect());
        Do(635, static _ => ConnectionManager.getInstace().sdkLoginOut());
        Do(636, static value => ConnectionManager.getInstace().getConnection(value["id"].Int).connect(value["ip"].Text, value["port"].Int));
        // Takes the connection object itself, where 636 looks one up by id. Without a connection
        // the answer is false.
        Answer(637, static value => value["con"].As<Connection>()?.connect(value["ip"].Text, value["port"].Int) ?? false);
        Do(638, static value => value.As<Connection>()?.reconnect());
        Answer(639, static value =>
        {
            // False means there was no connection, nil that the bytes were handed over. Lua treats
            // both as untrue, so a script must compare with false to tell them apart.
            if (value["con"].As<Connection>() is not { } connection)
                return false;
            connection.sendBytes(value["msg"].Int, value["body"].Bytes);
            return null;
        });
        Answer(640, static value => value.As<Connection>()?.isConnect() ?? false);
        Do(641, static value => value.As<Connection>()?.close());

        Answer(730, static _ => new WriteByteArray());
        Do(731, static value => value.As<WriteByteArray>()?.clear());
        Answer(732, static value => value.As<WriteByteArray>()?.getBytes());
        Write(733, static (to, value) => to.writeByteList(value.Bytes));
        Write(734, static (to, value) => to.writeBoolean(value.Bool));
        Write(735, static (to, value) => to.writeInt32(value.Int));
        // checked makes a number outside -32768 to 32767 throw instead of being cut off: 40000
        // would otherwise be written as -25536. setValue reports it with the command's number.
        Write(736, static (to, value) => to.writeInt16(checked((short)value.Int)));
        Write(737, static (to, value) => to.writeBool(value.Bool));
        // The range here is 0 to 255; 256 or -1 throws.
        Write(738, static (to, value) => to.writeByte(checked((byte)value.Int)));
        Write(739, static (to, value) => to.writeString(value.Text));
    }

    /// <summary>
    /// The script passes the writer as "obj" and the value as "val". Without a writer the command
    /// does nothing.
    /// </summary>
    private static void Write(int index, Action<WriteByteArray, ScriptValue> write) => Do(index, value =>
    {
        if (value["obj"].As<WriteByteArray>() is { } writer)
            write(writer, value["val"]);
    });
}
