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

    /// <summary>Whoever does the work ends the operation, once.</summary>
    public void Finish(string? error = null)
    {
        Error = error;
        Progress = 1;
        IsDone = true;
        _next?.Invoke();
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

/// <summary>What a routine waits for before it goes on.</summary>
public readonly struct Wait
{
    private readonly double _until;
    private readonly Operation? _operation;
    private readonly Func<bool>? _condition;

    private Wait(double until, Operation? operation, Func<bool>? condition, bool endOfFrame)
    {
        _until = until;
        _operation = operation;
        _condition = condition;
        IsEndOfFrame = endOfFrame;
    }

    internal bool IsEndOfFrame { get; }

    public static Wait NextFrame => default;

    /// <summary>After everything is drawn.</summary>
    public static Wait EndOfFrame => new(0, null, null, true);

    public static Wait Seconds(float seconds) => new(Clock.Game + seconds, null, null, false);

    public static Wait For(Operation operation) => new(0, operation, null, false);

    public static Wait Until(Func<bool> condition) => new(0, null, condition, false);

    internal bool IsOver => Clock.Game >= _until && _operation is not { IsDone: false } && (_condition == null || _condition());
}

/// <summary>A running method that waits in between. It is an operation itself, so that another routine can wait for it.</summary>
public sealed class Routine : Operation
{
    private readonly Component _owner;
    private readonly IEnumerator<Wait> _steps;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        _owner = owner;
        _steps = steps;
    }

    internal Wait Waiting { get; private set; }

    public void Stop()
    {
        if (IsDone)
            return;
        // What the method holds with "using" goes now, not with the next garbage collection or never.
        _steps.Dispose();
        Finish();
        _owner.Forget(this);
    }

    internal void Step()
    {
        try
        {
            if (_steps.MoveNext())
            {
                Waiting = _steps.Current;
                return;
            }
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"a routine of {_owner}");
        }
        Stop();
    }
}

internal static class Routines
{
    private static readonly List<Routine> Running = [];

    public static void Start(Routine routine)
    {
        routine.Step();
        if (!routine.IsDone)
            Running.Add(routine);
    }

    /// <summary>Goes on with the routines whose wait is over; called once in the frame and once at its end.</summary>
    public static void Resume(bool endOfFrame)
    {
        // Those that start meanwhile have had their first piece already.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.IsDone || routine.Waiting.IsEndOfFrame != endOfFrame)
                continue;
            bool over;
            try
            {
                over = routine.Waiting.IsOver;
            }
            catch (Exception problem)
            {
                Log.Exception(problem, "the condition of a waiting routine");
                routine.Stop();
                continue;
            }
            if (over)
                routine.Step();
        }
        Running.RemoveAll(static routine => routine.IsDone);
    }
}

/// <summary>Methods that components want called later.</summary>
internal static class DeferredCalls
{
    private static readonly List<Call> Calls = [];

    private sealed record Call(Component Owner, Action Method, float RepeatSeconds)
    {
        public double Due { get; set; }
        public bool IsOver { get; set; }
    }

    public static void Add(Component owner, Action method, float seconds, float repeatSeconds) =>
        Calls.Add(new Call(owner, method, repeatSeconds) { Due = Clock.Game + seconds });

    public static void Cancel(Component owner, Action? method)
    {
        foreach (var call in Calls)
        {
            if (call.Owner == owner && (method == null || call.Method == method))
                call.IsOver = true;
        }
    }

    public static void Run()
    {
        var count = Calls.Count;
        for (var i = 0; i < count; i++)
        {
            var call = Calls[i];
            if (call.IsOver || Clock.Game < call.Due)
                continue;
            if (call.RepeatSeconds > 0)
                call.Due = Math.Max(call.Due + call.RepeatSeconds, Clock.Game);
            else
                call.IsOver = true;
            Guard.Call(call.Owner, call.Method, static (_, method) => method(), call.Method.Method.Name);
        }
        Calls.RemoveAll(static call => call.IsOver);
    }
}
