/*
 * Splits a raw frame into head and body and passes it on in a fixed order. handler decodes it,
 * shows the player a non-zero error, offers it to the script subscribers, and raises the event of
 * its id unless one of them claims it. Decoding reuses one head buffer per connection, and all
 * connections fill the same packet for the scripts, so both describe a frame only until the next
 * one is handled.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>Who hears of a frame: the player of its error, the scripts that asked for it, then the event bus, under the message's id.</summary>
public sealed partial class Connection
{
    private static readonly int[] FullBagCodes =
        [4551, 1302, 1353, 1780, 1913, 2026, 5412, 4502, 5813, 5913, 6004, 6305, 6519, 1297, 1369, 1370, 1371, 1372];

    private static readonly int[] QuietOnReviewServers = [1048, 1055, 1056];

    public static readonly MsgPacket mp = new();

    private readonly List<int> errorCodeList = [.. FullBagCodes];
    private readonly byte[] head = new byte[ByteCode.HeadSize];

    public ByteCode? decodeSocketByteArray(byte[]? ba)
    {
        if (ba == null || ba.Length < ByteCode.HeadSize)
            return null;
        ba.AsSpan(0, ByteCode.HeadSize).CopyTo(head);
        var code = new ByteCode();
        code.setHead(head);
        // A frame of exactly 8 bytes is complete and keeps the empty body; one of 12 bytes gets a
        // copy of its last 4.
        if (ba.Length > ByteCode.HeadSize)
            code.setBody(ba[ByteCode.HeadSize..]);
        return code;
    }

    public void handler(byte[] ba)
    {
        if (decodeSocketByteArray(ba) is not { } frame)
            return;
        var (id, error) = (frame.getTypeId(), frame.getErrorCode());
        if (error != 0 && Tables.Get("error") is ErrorCodeConfigData texts)
            ShowError(id, error, texts);
        if (!TellScripts(id, error, frame.getBody()))
            MsgUtil.callFunc(id.ToString(CultureInfo.InvariantCulture), frame);
    }

    private void ShowError(int id, int error, ErrorCodeConfigData texts)
    {
        const int SessionEnded = 1004;
        const int LoggedInElsewhere = 1008;
        // Widened first, since Math.Abs throws for the lowest int. Texts and bag codes are looked
        // up with the sign, the other codes compared without it: -1004 ends the session as 1004
        // does.
        var code = Math.Abs((long)error);
        if (texts.configs.TryGetValue(error, out var text))
        {
            if (text.Length > 0 && !(PhpDefineData.Current.bTishenServer && QuietOnReviewServers.Contains((int)code)))
                OperateAlert.show(App.Platform == AppPlatform.Windows ? $"msgid:{id}  info:{text}" : text);
            if (errorCodeList.Contains(error) && !WindowMananger.getInstance().isWindowShowing("Lua_PackFullWindow"))
                MsgUtil.callFunc("ON_CHECK_PACK_FULL_WINDOW", (int)code);
        }
        else
        {
            OperateAlert.show($"error:{code}  msgid:{id}");
        }
        // Passing false rules out a reconnect, so the manager ends the game instead of starting a
        // cycle.
        if (code is SessionEnded or LoggedInElsewhere)
            ConnectionManager.getInstace().errorAlert(LanUtil.getValue(10003), false);
    }

    /// <summary>True when a subscriber wants the message for the scripts alone.</summary>
    private static bool TellScripts(int id, int error, byte[] body)
    {
        if (ScriptListeners.Of(id) is not { } subscribers)
            return false;
        (mp.id, mp.data, mp.errno) = (id, body, error);
        var isTaken = false;
        // Subscribers may add others.
        for (var i = 0; i < subscribers.Count; i++)
        {
            var subscriber = subscribers[i];
            // Noted before the call, so the event is withheld even if the function is missing or
            // throws. Later subscribers still get the message.
            isTaken |= subscriber.disCs;
            var function = subscriber.luaFun ?? subscriber.ltable?.Get<LuaFunction>(subscriber.funName!);
            try
            {
                if (function == null)
                    Log.Once($"The scripts have no function \"{subscriber.funName}\" for message {id}.");
                function?.Call(subscriber.ltable, mp);
            }
            catch (Exception problem)
            {
                Log.Exception(problem, $"message {id}");
            }
            finally
            {
                // A function fetched by name is this loop's own reference and is released here;
                // luaFun belongs to the subscriber and must last for the next message.
                if (function != subscriber.luaFun)
                    function?.Release();
            }
        }
        return isTaken;
    }

    /// <summary>After this error the scripts look whether the bag is full.</summary>
    public void addErrorCode(int errorCode)
    {
        if (!errorCodeList.Contains(errorCode))
            errorCodeList.Add(errorCode);
    }
}
