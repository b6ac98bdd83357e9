namespace Engine;

/// <summary>Other threads for what would hold up the frame: decoding, unpacking, writing files.</summary>
public static class Worker
{
    /// <summary>Runs the function elsewhere. Its result, or what went wrong, appears between two frames.</summary>
    public static Operation<T> Run<T>(Func<T> work)
    {
        var operation = new Operation<T>();
        Task.Run(() =>
        {
            try
            {
                var result = work();
                MainThread.Post(() => operation.Finish(result));
            }
            catch (Exception problem)
            {
                MainThread.Post(() => ((Operation)operation).Finish($"{problem.GetType().Name}: {problem.Message}"));
            }
        });
        return operation;
    }
}
