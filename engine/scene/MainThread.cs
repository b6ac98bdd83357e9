using System.Collections.Concurrent;

namespace Engine;

/// <summary>Brings work from other threads to the one that owns the world, the scripts and the graphics.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Posted = new();
    private static Thread _thread = Thread.CurrentThread;

    public static bool IsCurrent => Thread.CurrentThread == _thread;

    /// <summary>Runs the action at the beginning of the next frame.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    public static void Check()
    {
        if (!IsCurrent)
            throw new InvalidOperationException("Only the main thread may do this.");
    }

    /// <summary>The thread that runs the frames is the main one.</summary>
    internal static void Claim() => _thread = Thread.CurrentThread;

    internal static void RunPosted()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var action); left--)
        {
            try
            {
                action();
            }
            catch (Exception problem)
            {
                Log.Exception(problem, "work posted to the main thread");
            }
        }
    }
}
