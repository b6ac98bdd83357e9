namespace Engine;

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
    private bool _isRunning;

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
        // A method that ends its own component goes on to its next wait.
        if (!_isRunning)
            LetGo();
        Finish();
        _owner.Forget(this);
    }

    /// <summary>What the method holds with "using" goes now, not with the next garbage collection or never.</summary>
    private void LetGo() => Guard.Call(_steps.Dispose, "the end of a routine");

    internal void Step()
    {
        var waits = false;
        _isRunning = true;
        try
        {
            waits = _steps.MoveNext();
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"a routine of {_owner}");
        }
        _isRunning = false;
        if (!waits)
            Stop();
        else if (IsDone)
            LetGo();
        else
            Waiting = _steps.Current;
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
