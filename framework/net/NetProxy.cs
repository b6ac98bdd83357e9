/*
 * Reacts to two kinds of news that init subscribes to: the bus event for a made connection, and
 * the server's closing notice. The first ends the reconnect state, the second turns reason and ban
 * codes into a text for an alert.
 */
using System.Globalization;
using Proto;

namespace Client;

/// <summary>Ends a reconnect that was successful, and tells the player why the server has put him out.</summary>
public sealed class NetProxy : BaseProxy
{
    private const int HarshestCode = -9900;

    public override string name => "NetProxy";

    public override void init()
    {
        On(EventsDefine.CONNECT_SUCCESS, onGetRoleInfo);
        On<Proto50999999>(onConnectClose);
    }

    public void onGetRoleInfo(object? obj)
    {
        if (obj is not Connection.MAIN_SOCKET)
            return;
        Line.HasReturned = Line.IsReturning;
        ConnectionManager.getInstace().stopReconnect();
        // The network is back: files that failed without it deserve another try.
        LoadManager.getInstance().clearError();
    }

    public void onConnectClose(Proto50999999 notice, int code)
    {
        // Only codes below -9900 raise the event; -9900 itself does not. Code and reason are
        // joined without a separator, so -9901 with reason 2 gives "-99012".
        if (code < HarshestCode)
            MsgUtil.callFunc("CONNECT_CLOSE", string.Create(CultureInfo.InvariantCulture, $"{code}{notice.drop_reason}"));
        var text = notice.drop_reason switch
        {
            1 => LanUtil.getValue(10026),
            2 => LanUtil.getValue(10003),
            3 => BanText(notice.ban_type),
            _ => null,
        };
        // An unlisted reason leaves the text null and shows no alert.
        if (text != null)
            ConnectionManager.getInstace().errorAlert(text, false);
    }

    private static string BanText(int kind)
    {
        var id = kind switch
        {
            1 => 10020,
            2 => 10021,
            3 => 10022,
            7 => 10025,
            _ => 0,
        };
        // An unlisted ban kind gets the same text as reason 2.
        return id == 0 ? LanUtil.getValue(10003) : LanUtil.formateStr([LanUtil.getValue(10027), LanUtil.getValue(id)]);
    }
}
