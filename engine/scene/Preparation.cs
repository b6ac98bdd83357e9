namespace Engine;

/// <summary>What workers still do for things that exist already, such as sorting a map's triangles. The load of a scene waits for it.</summary>
internal static class Preparation
{
    private static readonly List<Task> Running = [];

    public static void Add(Task work) => Running.Add(work);

    public static bool IsOver
    {
        get
        {
            Running.RemoveAll(static work => work.IsCompleted);
            return Running.Count == 0;
        }
    }
}
