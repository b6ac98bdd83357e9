namespace Client;

/// <summary>
/// The program that carries the client and holds the platform's account and payment service. We call its methods by name; it
/// answers later, on the main thread, with messages to the scene object "SDKInterface".
/// </summary>
public interface IHostActivity
{
    /// <summary>Only "GetPhoneInfo" and "GetDeviceID" give a text back.</summary>
    /// <exception cref="MissingMethodException">The host has no such method.</exception>
    string? Call(string method, params string[] arguments);

    /// <summary>Where reminders go that shall reach the player outside the game.</summary>
    IAlarmReceiver CreateAlarmReceiver();
}

public interface IAlarmReceiver
{
    /// <param name="delaySeconds">Below 0 when the time of day has passed already.</param>
    void Register(int id, string name, string title, string content, int delaySeconds, bool repeat);

    void Unregister(int id);
}
