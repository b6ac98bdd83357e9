using System.Globalization;
using Engine;

namespace Client;

/// <summary>Moments, counted from the beginning of 1970, and the device's time.</summary>
public static partial class Utils
{
    private const int secondsPerDay = 86400;

    public static long getMs() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalMilliseconds);

    public static long getS() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>A moment in the device's time, by the rules that its zone had on that day.</summary>
    [Unscripted]
    public static DateTime ToLocalTime(long secondsSince1970) => DateTimeOffset.FromUnixTimeSeconds(secondsSince1970).LocalDateTime;

    [Unscripted]
    public static DateTime ConvertStringToDateTime(string timeStamp) =>
        ToLocalTime(long.Parse(timeStamp, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture));

    /// <summary>Whole days between two moments in seconds.</summary>
    public static int GetDaysSpan(int now, int tar) => (int)(((long)tar - now) / secondsPerDay);

    /// <summary>What is left of the day.</summary>
    public static string GetRemianTimeStr()
    {
        var left = secondsPerDay - (int)DateTime.Now.TimeOfDay.TotalSeconds;
        return string.Create(CultureInfo.InvariantCulture, $"{left / 3600}时{left / 60 % 60}分{left % 60}秒");
    }
}
