namespace Engine;

/// <summary>
/// Work for the main thread that can wait: as much of it runs in each frame as fits into a few milliseconds, in order, so that
/// loading never stalls the picture. One action should be small; what takes long belongs on a worker.
/// </summary>
public static class SpareTime
{
    private static readonly Queue<Action> Waiting = new();

    public static float SecondsEachFrame { get; set; } = 0.004f;

    public static void Add(Action action) => Waiting.Enqueue(action);

    internal static void Run()
    {
        var end = Clock.Real + SecondsEachFrame;
        while (Waiting.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception problem)
            {
                Log.Exception(problem, "work in spare time");
            }
            if (Clock.Real >= end)
                break;
        }
    }
}
