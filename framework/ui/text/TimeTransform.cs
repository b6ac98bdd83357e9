using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Durations and moments as the screens show them. The words for days, hours and so on are texts of the language table; which
/// form has which number is known to the scripts.
/// </summary>
[Scripted]
public sealed class TimeTransform
{
    private const int Minute = 60;
    private const int Hour = 3600;
    private const int Day = 86400;

    private static readonly TimeTransform instance = new();

    public static TimeTransform getInstance() => instance;

    private static string Word(int id) => LanUtil.getValue(id);

    private static string Count(long number, int word) => number.ToString(CultureInfo.InvariantCulture) + Word(word);

    private static string Two(long number) => number.ToString("00", CultureInfo.InvariantCulture);

    // A script's slip would hold the game for minutes.
    private const int LongestFilled = 10_000;

    /// <summary>Puts the fill text in front until the length is reached.</summary>
    public string secondFill(string orgStr, int len, string fillStr)
    {
        if (len > LongestFilled)
            throw new ArgumentException($"A text is filled up to {LongestFilled} letters, not {len}.");
        while (orgStr.Length < len && fillStr.Length > 0)
            orgStr = fillStr + orgStr;
        return orgStr;
    }

    public string secondFill(int orgStr, int len, string fillStr) => secondFill(orgStr.ToString(CultureInfo.InvariantCulture), len, fillStr);

    // ---- durations

    /// <summary>01:02:05, or 02:05 below an hour.</summary>
    public string transSeconds6(int sec, bool showHour, bool showSecs)
    {
        sec = Math.Max(sec, 0);
        var text = Two(sec / Minute % 60) + (showSecs ? ":" + Two(sec % 60) : "");
        return showHour || sec >= Hour ? $"{Two(sec / Hour)}:{text}" : text;
    }

    /// <summary>Hours, minutes and seconds, always all three.</summary>
    public string transSeconds9(int sec)
    {
        sec = Math.Max(sec, 0);
        return Two(sec / Hour) + Word(44) + Two(sec / Minute % 60) + Word(25) + Two(sec % 60) + Word(26);
    }

    /// <summary>Days to seconds, without the parts that are 0.</summary>
    public string transSeconds1(int HowManySecond, bool showSecond) => Parts(HowManySecond, showSecond, 24, 25);

    /// <summary>The same with other words for hours and minutes.</summary>
    public string transSeconds15(int HowManySecond, bool showSecond) => Parts(HowManySecond, showSecond, 120809, 120808);

    private static string Parts(int sec, bool showSecond, int hours, int minutes)
    {
        if (sec == 0)
            return "0";
        return Part(sec / Day, 23) + Part(sec % Day / Hour, hours) + Part(sec % Hour / Minute, minutes) + (showSecond ? Part(sec % Minute, 26) : "");
    }

    private static string Part(long number, int word) => number > 0 ? Count(number, word) : "";

    /// <summary>Hours to seconds, without the parts that are 0.</summary>
    public string transSeconds3(int HowManySecond, bool showSecond)
    {
        if (HowManySecond == 0)
            return Count(0, showSecond ? 26 : 25);
        return Part(HowManySecond / Hour, 44) + Part(HowManySecond % Hour / Minute, 45) + (showSecond ? Part(HowManySecond % Minute, 26) : "");
    }

    /// <summary>Hours and minutes.</summary>
    public string transSeconds12(int HowManySecond) => HowManySecond < 0
        ? Count(0, 24)
        : Count(HowManySecond / Hour, 24) + Count(HowManySecond % Hour / Minute, 25);

    /// <summary>Days, hours, minutes and seconds, always all four.</summary>
    public string transSeconds11(int sec)
    {
        var hours = (int)Math.Floor(sec / (double)Hour);
        var minutes = (int)Math.Floor(sec / (double)Minute);
        return Count(hours / 24, 23) + Count(hours % 24, 24) + Count(minutes % 60, 25) + Count(sec % 60, 26);
    }

    /// <summary>The largest unit alone.</summary>
    public string transTimeLeft(int HowManySecond) => HowManySecond switch
    {
        0 => "0",
        >= Day => Count(HowManySecond / Day, 23),
        >= Hour => Count(HowManySecond / Hour, 24),
        >= Minute => Count(HowManySecond / Minute, 25),
        _ => Count(0, 25),
    };

    /// <summary>How long somebody has been away.</summary>
    public string transSeconds2(long HowManySecond) => HowManySecond switch
    {
        0 => "0",
        >= 8 * Day => Word(30),
        >= Day => Count(HowManySecond / Day, 27),
        >= Hour => Count(HowManySecond / Hour, 28),
        _ => Word(29),
    };

    /// <summary>A clock below a day, else days.</summary>
    public string transSeconds4(long HowManySecond) => HowManySecond switch
    {
        0 => "0",
        >= Day => Count(HowManySecond / Day, 27),
        _ => transSeconds6((int)Math.Max(HowManySecond, 0), true, true),
    };

    /// <summary>How long ago something was.</summary>
    public string transSeconds14(int sec) => sec switch
    {
        <= 0 => Word(100747),
        < Minute => Word(100748),
        < Hour => Count(sec / Minute, 100749),
        < Day => Count(sec / Hour, 100750),
        < 30 * Day => Count(sec / Day, 100751),
        < 90 * Day => Word(100752),
        < 180 * Day => Word(100753),
        < 360 * Day => Word(100754),
        _ => Word(100755),
    };

    // ---- moments, in seconds since 1970

    public string transSeconds8(long sec, string? str) => Utils.ToLocalTime(sec).ToString(str, CultureInfo.CurrentCulture);

    public string transSeconds13(long sec, string? format) => Utils.ToLocalTime(sec).ToString(format ?? Word(31), CultureInfo.InvariantCulture);

    public static string getFormatNormalTime(string timeStamp)
    {
        var (time, now) = (Utils.ConvertStringToDateTime(timeStamp), DateTime.Now);
        if (time.Year < now.Year)
            return time.ToString("yyyy-M-d H:mm:ss", CultureInfo.InvariantCulture);
        var isRecent = time.Month >= now.Month && time.Day >= now.Day;
        return time.ToString(isRecent ? "M-d    H:mm" : "M-d H:mm:ss", CultureInfo.InvariantCulture);
    }

    public static string getFormatNormalTime2(string timeStamp)
    {
        var time = Utils.ConvertStringToDateTime(timeStamp);
        return time.ToString(time.Year < DateTime.Now.Year ? "yyyy'/'MM'/'dd HH:mm:ss" : "MM'/'dd HH:mm:ss", CultureInfo.InvariantCulture);
    }

    /// <summary>The last minute of the day that lies so many seconds ahead.</summary>
    public string abortSeconds(int sec) =>
        $"{DateTime.Today.AddSeconds(sec).ToString(Word(41), CultureInfo.CurrentCulture)} 23{Word(24)}59{Word(25)}";

    /// <summary>Now.</summary>
    public static string GetUnix() => Utils.getS().ToString(CultureInfo.InvariantCulture);
}
