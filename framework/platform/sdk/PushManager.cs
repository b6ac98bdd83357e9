using System.Globalization;
using Engine;

namespace Client;

/// <summary>Takes reminders for a time of day, such as "the boss awakes", to where the player sees them.</summary>
public interface IPush : IDisposable
{
    void Register(int id, string name, string title, string content, DateTime triggerTime, bool repeat);

    void Unregister(int id);

    void ClearAll();
}

/// <summary>Hands reminders to the host's alarm receiver.</summary>
public sealed class AndroidPush : IPush
{
    private IAlarmReceiver? m_javaObj;

    public AndroidPush()
    {
        try
        {
            m_javaObj = AndroidUtil.currentActivity.CreateAlarmReceiver();
        }
        catch (Exception problem)
        {
            Log.Error($"AndroidPush error: {problem.Message}");
        }
    }

    public void Register(int id, string name, string title, string content, DateTime triggerTime, bool repeat) =>
        m_javaObj?.Register(id, name, title, content, (int)(triggerTime - DateTime.Now).TotalSeconds, repeat);

    public void Unregister(int id) => m_javaObj?.Unregister(id);

    /// <summary>The receiver has no such call: it forgets what it has shown.</summary>
    public void ClearAll()
    {
    }

    public void Dispose() => m_javaObj = null;
}

public sealed class DefaultPush : IPush
{
    public void Register(int id, string name, string title, string content, DateTime triggerTime, bool repeat)
    {
    }

    public void Unregister(int id)
    {
    }

    public void ClearAll()
    {
    }

    public void Dispose()
    {
    }
}

/// <summary>The reminders that the scripts ask for.</summary>
public sealed class PushManager : IDisposable
{
    private static PushManager? s_instance;

    private readonly IPush m_notification = new AndroidPush();

    public static PushManager Instance => s_instance ??= new PushManager();

    /// <param name="type">Names the reminder, for <see cref="Unregister"/>.</param>
    /// <param name="triggerTime">"HH:mm" of today.</param>
    public void Register(int type, string title, string content, string triggerTime, bool repeat)
    {
        if (!string.IsNullOrEmpty(content))
            Register(type, title, content, DateTime.ParseExact(triggerTime, "HH:mm", CultureInfo.InvariantCulture), repeat);
    }

    public void Register(int id, string title, string content, DateTime triggerTime, bool repeat) =>
        m_notification.Register(id, content, title, content, triggerTime, repeat);

    public void Unregister(int id) => m_notification.Unregister(id);

    public void ClearAll() => m_notification.ClearAll();

    /// <summary>Ends reminders for this run.</summary>
    public void Dispose() => m_notification.Dispose();
}
