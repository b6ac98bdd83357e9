using System.Net;
using Proto;

namespace Client;

/// <summary>Gets the game connection through the gateway and keeps it alive.</summary>
public sealed class ServerProxy : BaseProxy
{
    private const string GatewayReply = "50700101";
    private const float HeartbeatSeconds = 10;

    public override string name => "ServerProxy";

    public override void init()
    {
        On(EventsDefine.CONNECT_SUCCESS, valiConnected);
        On(GatewayReply, gatewayValReturn);
        On(EventsDefine.SERVER_PROXY_CONNECT, onConnect);
    }

    public void onConnect(object? o)
    {
        if (con.isConnect())
            ConnectionManager.getInstace().closeConnenction(Connection.MAIN_SOCKET);
        // Another server may be chosen while the name of this one is looked up.
        con.ConnectWhen(ServerChoice.HasAddress, ConnectToGateway);
    }

    private void ConnectToGateway()
    {
        // No address, when the list has only a name that nobody knows: to the player that is a server that does not answer.
        if (IPAddress.TryParse(LoginData.gatewayIP, out _))
            con.connect(LoginData.gatewayIP, LoginData.gatewayPort);
        else
            con.closeConnection(null);
    }

    public void valiConnected(object? bc)
    {
        if (bc is not Connection.MAIN_SOCKET)
            return;
        con.sendMsg(new Proto10700101
        {
            account = SceneData.userID,
            session = Account.Token ?? "",
            tick = SDKPlatform.ChannelID,
        });
    }

    /// <summary>That it answers is enough. Reconnects go where this connection went.</summary>
    public void gatewayValReturn(object? bc)
    {
        FrameTimerManager.getInstance().add("onHeart", HeartbeatSeconds, onHeart, -1);
        var connection = ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET);
        (SceneData.single_server, SceneData.single_port) = (connection.server, connection.port);
    }

    public void onHeart(float deltaTime)
    {
        if (ConnectionManager.getInstace().getConnectionInList(Connection.MAIN_SOCKET) is { } connection && connection.isConnect())
            connection.sendMsg(new BaseCmd(Heartbeat));
    }
}
