using Engine;

namespace Client;

/// <summary>How the game connection fares: whether it is being won back, and how long answers take.</summary>
public static class Line
{
    /// <summary>It is lost, and we are getting it back.</summary>
    public static bool IsReturning { get; set; }

    /// <summary>The present connection is one that was won back.</summary>
    public static bool HasReturned { get; set; }

    /// <summary>Cycles without success.</summary>
    public static int Tries { get; set; }

    /// <summary>A lost line is won back only while the player stands in the world.</summary>
    public static bool MayReturn { get; set; }

    /// <summary>The player has been told that the game is over; nothing tries again until he has gone back.</summary>
    public static bool IsGivenUp { get; set; }

    /// <summary>The platform's service itself leads the player from the game to the login: at the last wish to leave, and at the last one to log in anew.</summary>
    public static bool LeavesByService { get; set; }

    public static bool LogsInByService { get; set; }

    /// <summary>What is played over the game connection.</summary>
    internal static IPlayedGame? Game { get; set; }

    /// <summary>When the request went out whose answer is timed; -1 for none.</summary>
    public static double SentAt { get; set; } = -1;

    /// <summary>How long the last timed answer took; -1 before there was any.</summary>
    public static float AnswerSeconds { get; set; } = -1;

    public static void Answered()
    {
        if (SentAt != -1)
            (AnswerSeconds, SentAt) = ((float)(Clock.Real - SentAt), -1);
    }
}

/// <summary>The game that is played over the connection. The world plugs itself in; without one there is nothing to end.</summary>
public interface IPlayedGame
{
    /// <summary>A map is on its way: the messages of the server wait until it is there.</summary>
    bool IsLoading { get; }

    /// <summary>The line is lost: all who stand around go until it is back.</summary>
    void Pause();

    /// <summary>The own role is gone, with all that was known of it.</summary>
    void Forget();

    /// <summary>Back to the login: the world goes.</summary>
    void Leave();
}
