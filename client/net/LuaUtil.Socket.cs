/*
 * Lets scripts register for server messages, send on the game connection, log out and pick a
 * server. Listeners go to ScriptListeners, either as a function or as a function name to look up.
 * An outgoing message lies in the static ProtolBuffer: msgid and data must be set before
 * sendSocket, which empties data afterwards.
 */
using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client;

/// <summary>The scripts' side of the server connection.</summary>
public static partial class LuaUtil
{
    private static readonly TimeSpan LongestLookUp = TimeSpan.FromSeconds(5);

    public static void addLuaMsg(int msgid, LuaTable? table, LuaFunction luaFun, bool disCs = false) =>
        ScriptListeners.Add(new LuaMsgStruct { msgid = msgid, ltable = table, luaFun = luaFun, disCs = disCs });

    /// <summary>By the name of a function in the table, which is looked up for each message.</summary>
    public static void addLuaMsg(int msgid, LuaTable? table, string luaFun, bool disCs = false) =>
        ScriptListeners.Add(new LuaMsgStruct { msgid = msgid, ltable = table, funName = luaFun, disCs = disCs });

    [Unscripted]
    public static List<LuaMsgStruct>? getLusMsgOperate(int msgid) => ScriptListeners.Of(msgid);

    /// <summary>Sends what <see cref="ProtolBuffer"/> holds, on the game connection.</summary>
    public static void sendSocket(int socketType)
    {
        // The socket type is not looked at: the message goes out on MAIN_SOCKET whichever is
        // given.
        var connection = ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET);
        if (ProtolBuffer.data == null)
        {
            // Without data, the message is made from its id alone.
            connection.sendMsg(new BaseCmd(ProtolBuffer.msgid));
            return;
        }
        connection.sendBytes(ProtolBuffer.msgid, ProtolBuffer.data);
        // Cleared so that a later message without data doesn't carry these bytes.
        ProtolBuffer.data = null;
    }

    public static void relogin() => ConnectionManager.getInstace().relogin();

    public static void reconnectLoginOut(string platform)
    {
        GlobalVar.bReconnectLoginOut = SDKInterface.IsNeedPriorServerList;
        // Unless the platform needs the earlier server list, the game logs out before the new
        // login starts.
        if (!GlobalVar.bReconnectLoginOut)
            ConnectionManager.getInstace().loginOut();
        SDKInterface.Login(platform);
    }

    /// <summary>Takes an entry of the server list as the server to connect to.</summary>
    [Unscripted]
    public static void Lua_tosetSoket(LuaTable _server_data)
    {
        var server = new ScriptValue(_server_data);
        // An address looked up from hostname goes first; server_addr stands in when the look-up
        // yields none.
        LoginData.gatewayIP = AddressOf(server["hostname"].TextOrNull) ?? server["server_addr"].Text;
        LoginData.gatewayPort = server["server_port"].ToInt;
        // Crosswise, as the servers expect it.
        ServerConfig.flag = server["sign"].Text;
        ServerConfig.time = server["tick"].Text;
        ServerConfig.sign = server["flag"].Text;
        ServerConfig.serverId = server["sort"].ToInt;
        ServerConfig.serverName = server["name"].Text;
    }

    /// <summary>
    /// Blocks the caller for up to five seconds and takes the first address found; null for no
    /// name, no answer in time or a failed look-up.
    /// </summary>
    internal static string? AddressOf(string? hostname)
    {
        if (string.IsNullOrEmpty(hostname))
            return null;
        try
        {
            var look = Dns.GetHostAddressesAsync(hostname);
            return look.Wait(LongestLookUp) ? look.Result.FirstOrDefault()?.ToString() : null;
        }
        catch (AggregateException problem) when (problem.InnerException is SocketException)
        {
            // Wait wraps the failure of a task, hence the inner exception; other kinds go on to
            // the caller.
            return null;
        }
    }
}
