/*
 * Turns texts such as "2;{...}" into changes of the client's state. They come from the host
 * through SDKInterface.OnMessage, or from scripts through SDKLua.HandleMessage. HandleMessage
 * splits off the code, acts on it, and reports whether the message was understood; TakeLogin
 * spreads a login over Account and then raises the event that carries the login on. Line must be
 * plugged in before news of a lost net, a log-out or a change of user arrives, and before
 * beforeReLogin is called.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>
/// The numbers are what the host writes before the ";", so they must stay as they are. CodeOf
/// accepts only values defined here; one without a case in HandleMessage counts as understood and
/// changes nothing.
/// </summary>
public enum SDKMessageType
{
    ON_NOTIFICATION = 0,
    ON_CHANGE_NET_STATE = 1,
    ON_LOGIN = 2,
    ON_GET_PHONE_INFO = 3,
    ON_LOGOUT = 4,
    ON_CLICK_RETRY = 5,
    ON_CHANGE_USER = 6,
    ON_PICTURE_STATE = 7,
    ON_IOSHOME_STATE = 8,
}

/// <summary>What news of the platform's service mean for the connection to the game.</summary>
internal interface IAccountLine
{
    void NetLost();

    /// <summary>
    /// Called for a log-out and for a change of user alike; in the second case the new user's login
    /// is already stored.
    /// </summary>
    void LoggedOut();

    void Close();
}

/// <summary>Acts on the answers of the platform's service: a code, ";" and what belongs to it.</summary>
public static class SDKMessageHandle
{
    /// <summary>The connection plugs itself in.</summary>
    internal static IAccountLine Line { get; set; } = null!;

    /// <summary>Null for what has none of the codes.</summary>
    internal static SDKMessageType? CodeOf(string msg) =>
        int.TryParse(msg.Split(';')[0], CultureInfo.InvariantCulture, out var code) && Enum.IsDefined((SDKMessageType)code) ? (SDKMessageType)code : null;

    /// <summary>False for what is no such answer.</summary>
    public static bool HandleMessage(string? msg)
    {
        // There must be exactly two pieces: "4;" passes with an empty payload, while "4" and
        // "2;a;b" are refused, so a payload can't hold a ";" itself. Null fails the first test,
        // and CodeOf is not asked.
        if (msg?.Split(';') is not [_, var payload] || CodeOf(msg) is not { } code)
        {
            // Without its text, which may hold a token.
            Log.Warning("An answer of the platform's service was not understood: it needs a code, one \";\" and what belongs to it.");
            return false;
        }
        switch (code)
        {
            case SDKMessageType.ON_CHANGE_NET_STATE:
                // Stored before the line is told, so whatever NetLost sets going reads the new
                // state.
                SDKInfo.NetState = payload;
                if (payload == SDKInfo.NO_NET)
                    Line.NetLost();
                break;
            case SDKMessageType.ON_LOGIN:
                // The one case with a result of its own: a login that can't be read makes
                // HandleMessage answer false.
                return TakeLogin(payload);
            case SDKMessageType.ON_GET_PHONE_INFO:
                SDKInfo.SetPhoneInfo(payload);
                break;
            case SDKMessageType.ON_LOGOUT:
                Log.Info("SDK_LOGIN_OUT ------");
                Line.LoggedOut();
                MsgUtil.callFunc("SDK_LOGIN_OUT");
                MsgUtil.callFuncLua("SDK_LOGIN_OUT", null);
                break;
            case SDKMessageType.ON_CHANGE_USER:
                // The old id is emptied and the new login stored before LoggedOut runs. "6;{...}"
                // is kept as "2;{...}", which HandleMessage would accept as a login.
                ServerConfig.userID = "";
                // In the form of a login, which is what the scripts make of it.
                ServerConfig.switchingUserInfo = $"{(int)SDKMessageType.ON_LOGIN};{payload}";
                Log.Info($"change user :{SDKPlatform.CUR_PLATFORM}");
                Line.LoggedOut();
                break;
            case SDKMessageType.ON_PICTURE_STATE:
                MsgUtil.callFunc("SELECT_FILE", payload);
                break;
            case SDKMessageType.ON_IOSHOME_STATE:
                SDKInterface.Instance?.iosHomeToPhp(payload);
                break;
        }
        return true;
    }

    private static bool TakeLogin(string payload)
    {
        JsonObject? login;
        try
        {
            // Broken JSON throws, and valid JSON of another kind, such as a list, becomes null in
            // the cast; both end in the refusal below, before anything in Account is touched.
            login = JsonNode.Parse(payload) as JsonObject;
        }
        catch (JsonException)
        {
            login = null;
        }
        if (login == null)
        {
            // Without its text, which may well hold a token.
            Log.Error("The platform's login is no JSON object and counts for nothing.");
            return false;
        }
        (Account.Pid, Account.Gid) = (Number("pid"), Number("gid"));
        // From here on, a field for which Text gives null keeps its earlier value, whereas Pid and
        // Gid above fall to 0.
        Account.AppKey = Text("appkey") ?? Account.AppKey;
        Account.AppSecret = Text("appsecret") ?? Account.AppSecret;
        Account.AppId = Text("appid") ?? Account.AppId;
        Account.AppCid = Text("appcid") ?? Account.AppCid;
        Account.PushToken = Text("push_token") ?? Account.PushToken;
        Account.Token = Text("token") ?? Account.Token;
        Account.SdkUserId = Text("sdkUserId") ?? Account.SdkUserId;
        GameReported.Instance.reportedData(5);
        ServerConfig.pefix_ext = payload;
        Log.Info("SDK_LOGIN ------");
        MsgUtil.callFunc(EventsDefine.LOGIN_BACK_SEVER_SELECTED);
        return true;

        string? Text(string key) => JsonUtil.TextOf(login[key]);

        // "12" gives 12; a missing field, "abc" or a number too large for an int gives 0.
        int Number(string key) => int.TryParse(Text(key), CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    public static void beforeReLogin()
    {
        Line.Close();
        MeetingServer.IsOpen = false;
    }

    public static void reLogin(object? o) => MsgUtil.callFunc(EventsDefine.RELOGIN);
}
