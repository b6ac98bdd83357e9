using Engine;

namespace Client;

public static partial class Utils
{
    /// <summary>Milliseconds since 1970.</summary>
    public static long getMs() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Seconds since 1970.</summary>
    public static long getS() => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>A moment in the device's time, by the rules that its zone had on that day.</summary>
    [Unscripted]
    public static DateTime ToLocalTime(long secondsSince1970) => DateTimeOffset.FromUnixTimeSeconds(secondsSince1970).LocalDateTime;
}
