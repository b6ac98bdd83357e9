namespace Engine;

/// <summary>Something that ends later, always: with a result, or with an <see cref="Error"/>. Read it on the main thread.</summary>
public class Operation
{
    private Action? _next;

    public virtual bool IsDone { get; protected set; }

    /// <summary>0 to 1.</summary>
    public virtual float Progress { get; protected set; }

    /// <summary>Why it failed; null when all is well.</summary>
    public virtual string? Error { get; protected set; }

    /// <summary>Calls the action when the operation ends; at once if it has.</summary>
    public void Then(Action next)
    {
        if (IsDone)
            next();
        else
            _next += next;
    }

    internal void Report(float progress) => Progress = progress;

    /// <summary>Whoever does the work ends the operation, once.</summary>
    public void Finish(string? error = null)
    {
        Error = error;
        Progress = 1;
        IsDone = true;
        // Whoever waits and fails must neither keep the others waiting nor look like a failure of the work.
        foreach (var next in Delegate.EnumerateInvocationList(_next))
            Guard.Call(next, "what waited for an operation");
    }
}

public class Operation<T> : Operation
{
    public T? Result { get; private set; }

    public static Operation<T> Failed(string error)
    {
        var operation = new Operation<T>();
        operation.Finish(error);
        return operation;
    }

    public void Finish(T result)
    {
        Result = result;
        Finish();
    }
}
