/*
 * Looks after two connections besides the main one: chat, through the inherited con, and the
 * KUAFU_SOCKET line, whose address MeetingServer holds. Script events registered in init open and
 * close them. onCheckSocket sends a heartbeat on a live line and reconnects a dead one, using the
 * chat address from LoginData and the address that onConnectSocket stored.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>Opens and closes the further connections that the scripts ask for: chat, and other servers.</summary>
public sealed class ChatProxy : BaseProxy
{
    private const int ChatScene = 201;

    public override void init()
    {
        On(EventsDefine.CONNECT_CHAT_SERVER, onStartConnectChat);
        On("ADD_CHECK_CHAT_SOCKET", onCheckChatSocket);
        On("CONNECT_SOCKET", onConnectSocket);
        On("CLOSE_ONE_SOCKET", onCloseSocket);
    }

    public void onStartConnectChat(object? obj)
    {
        // Without an address for the chat scene nothing happens, and con stays as it is.
        if (LoginData.getAddress(ChatScene) is { } address)
            con.connect(address.address, address.port);
    }

    public void onCheckChatSocket(object? o)
    {
    }

    public void onConnectSocket(object? o)
    {
        var wish = (LuaTable)o!;
        var kind = int.Parse(wish.Get<string>("type")!, CultureInfo.InvariantCulture);
        var server = wish.Get<string>("serverName") ?? "";
        var port = int.Parse(wish.Get<string>("port")!, CultureInfo.InvariantCulture);
        // Only this kind is remembered, because onCheckSocket needs the address to open it again
        // after a loss.
        if (kind == Connection.KUAFU_SOCKET)
        {
            (MeetingServer.IsOpen, MeetingServer.Address, MeetingServer.Port) = (true, server, port);
            (MeetingServer.Session, MeetingServer.Account) = (wish.Get<string>("session"), wish.Get<string>("account"));
        }
        // Everything needed has been read from the table by now; it must not be used after this.
        wish.Release();
        var connection = ConnectionManager.getInstace().getConnection(kind);
        if (connection.isConnect())
        {
            // Asking again for the same server and port keeps the live connection; another target
            // closes it first.
            if (connection.server == server && connection.port == port)
                return;
            connection.close();
        }
        connection.connect(server, port);
    }

    public void onCloseSocket(object? o)
    {
        var wish = (LuaTable)o!;
        var kind = int.Parse(wish.Get<string>("type")!, CultureInfo.InvariantCulture);
        wish.Release();
        // Must be cleared, or the next onCheckSocket would open the line again.
        if (kind == Connection.KUAFU_SOCKET)
            MeetingServer.IsOpen = false;
        ConnectionManager.getInstace().closeConnenction(kind);
    }

    /// <summary>Keeps chat and cross-server lines alive, or opens them again.</summary>
    public void onCheckSocket(float dt)
    {
        if (con.isConnect())
        {
            con.sendMsg(new BaseCmd(Heartbeat));
        }
        else
        {
            if (LoginData.getAddress(ChatScene) is not { } address)
                return;
            // Closes what is left of the old connection before the same object connects again.
            con.close();
            con.connect(address.address, address.port);
        }
        if (!MeetingServer.IsOpen)
            return;
        var other = ConnectionManager.getInstace().getConnection(Connection.KUAFU_SOCKET);
        if (other.isConnect())
        {
            other.sendMsg(new BaseCmd(Heartbeat));
            return;
        }
        other.close();
        other.connect(MeetingServer.Address, MeetingServer.Port);
    }
}
