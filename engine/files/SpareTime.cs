namespace Engine;

/// <summary>
/// Work for the main thread that can wait: as many steps of it run in each frame as fit into a few milliseconds, in order, so
/// that loading never stalls the picture. What takes long in one piece belongs on a worker.
/// </summary>
public static class SpareTime
{
    private static readonly Queue<(IEnumerator<bool> Steps, Action<Exception> Failed)> Waiting = new();

    public static float SecondsEachFrame { get; set; } = 0.004f;

    /// <param name="steps">Written with <c>yield return false</c> after each small piece, or <c>true</c> to go on in the next frame.</param>
    /// <param name="failed">Hears of an exception in a step, which ends the work.</param>
    public static void Add(IEnumerable<bool> steps, Action<Exception> failed) => Waiting.Enqueue((steps.GetEnumerator(), failed));

    internal static void Run()
    {
        var end = Clock.Real + SecondsEachFrame;
        while (Waiting.TryPeek(out var work))
        {
            try
            {
                if (!work.Steps.MoveNext())
                    Waiting.Dequeue();
                else if (work.Steps.Current)
                    return;
            }
            catch (Exception problem)
            {
                Waiting.Dequeue();
                work.Failed(problem);
            }
            if (Clock.Real >= end)
                return;
        }
    }
}
