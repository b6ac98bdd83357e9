namespace Client;

/// <summary>The account with which the player has logged in, as the platform's service gave it.</summary>
public static class Account
{
    public static int Pid { get; set; }
    public static int Gid { get; set; }
    public static string? Token { get; set; }
    public static string? SdkUserId { get; set; }
    public static string? AppKey { get; set; }
    public static string? AppSecret { get; set; }
    public static string? AppId { get; set; }
    public static string? AppCid { get; set; }
    public static string? PushToken { get; set; }
}

/// <summary>A second server, on which players of several servers meet.</summary>
public static class MeetingServer
{
    /// <summary>The player is connected to it, or should be.</summary>
    public static bool IsOpen { get; set; }

    public static string Address { get; set; } = "";
    public static int Port { get; set; }
    public static string? Session { get; set; }
    public static string? Account { get; set; }
}
