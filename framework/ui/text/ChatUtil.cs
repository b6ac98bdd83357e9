using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace Client;

public static class ChatDefine
{
    public const int CHANEL_WORLD = 1;
    public const int CHANEL_FACTION = 2;
    public const int CHANEL_TEAM = 3;
    public const int CHANEL_SYSTEM = 4;
    public const int CHANEL_KUAFU = 5;
    public const int CHANEL_PRIVATE = 6;
    public const int CHANEL_FRIEND = 7;
    public const int CHANEL_ALL = 8;
    public const int CHAT_TYPE_TEXT = 1;
    public const int CHAT_TYPE_VOICE = 2;
    public const int Max_RecordTimes = 30;
    public static float MIN_VOICE_TIME = 0.5f;

    public static int getMaxSave(int value) => 40;
}

/// <summary>What may be typed into the chat, and how its messages are read.</summary>
[Scripted]
public static class ChatUtil
{
    public static int maxChatFace = 10;

    /// <summary>The list itself: the scripts change it with "listHandle", or set a table in its place.</summary>
    public static object FriendIdList
    {
        get => _friends;
        set => _friends = value as KeptList ?? new KeptList(ScriptCalls.ItemsOf(value).Select(static id => Convert.ToInt64(id, CultureInfo.InvariantCulture)).ToList());
    }

    public static List<string> chatSpriteArray =
    [
        .. Enumerable.Range(0, 38).Select(static face => $"/{face:00}"),
        .. Enumerable.Range(100, 11).Select(static face => $"vip{face}"),
    ];

    private static KeptList _friends = new(new List<long>());
    private static string reg = "";

    public static int getCheckLenth(string? NowText) => NowText?.Sum(static letter => letter > 254 ? 2 : 1) ?? 0;

    /// <summary>The typed letter, or '\0' when it no longer fits.</summary>
    public static char CheckInput(int max, string NowText, char nextChar) =>
        getCheckLenth(NowText) + (nextChar > 254 ? 2 : 1) <= max ? nextChar : '\0';

    /// <summary>At most that many letters, without blanks at the beginning.</summary>
    public static string getFilterStr(string str, int maxLen)
    {
        var kept = new StringBuilder();
        var count = 0;
        foreach (var letter in str)
        {
            if (++count > maxLen)
                break;
            if (kept.Length == 0 && char.IsWhiteSpace(letter))
                count = 0;
            else
                kept.Append(letter);
        }
        // Half of an emoji is no letter.
        if (kept.Length > 0 && char.IsHighSurrogate(kept[^1]))
            kept.Length--;
        return kept.ToString();
    }

    public static bool checkStringisChineseReg(string str) => Regex.IsMatch(str, "[\u4e00-\u9fbb]+$");

    public static string getRegExp() => reg.Length > 0 ? reg : reg = $"({string.Join('|', chatSpriteArray)})";

    public static int getSendChanel(int value) => value == ChatDefine.CHANEL_ALL ? ChatDefine.CHANEL_WORLD : value;

    /// <summary>Kind and content of a received message, into the script's table.</summary>
    public static void getMsgBytes(byte[] msg, LuaTable tab)
    {
        const int HeadSize = 8;
        if (msg.Length < HeadSize)
            return;
        tab.Set("vtype", BitConverter.ToInt32(msg, 0));
        // The length comes from another player.
        var length = Math.Clamp(BitConverter.ToInt32(msg, 4), 0, msg.Length - HeadSize);
        tab.Set("content", msg.AsSpan(HeadSize, length).ToArray());
    }
}
