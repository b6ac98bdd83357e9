using System.Globalization;
using Engine;

namespace Client;

/// <summary>The server's clock: set when the server tells it, going on by itself.</summary>
public static class ServerClock
{
    private static long _seconds;
    private static double _told;

    /// <summary>Seconds since 1970.</summary>
    public static long Seconds
    {
        get => _seconds + (long)(Clock.Real - _told);
        set => (_seconds, _told) = (value, Clock.Real);
    }

    public static DateTime Time => Utils.ToLocalTime(Seconds);

    public static string TimeText => Time.ToString("T", CultureInfo.CurrentCulture);
}
