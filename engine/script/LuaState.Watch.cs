using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Stops scripts that run without an end. It costs them nothing: a timer looks every second whether the same call is still at work,
/// and only then lets Lua count its steps.
/// </summary>
public sealed unsafe partial class LuaState
{
    // What scripts wait for, as files that load in one go, is none of their own time: so that begins with the first steps that were counted.
    private const int SecondsUntilCounted = 3;
    private const int MostOwnSeconds = 5;
    private const int StepsBetweenChecks = 1000;

    // As deep as coroutines that resume each other are looked for.
    private const int MostCoroutines = 16;

    private readonly Lock _closing = new();
    private readonly Timer _watch;
    private readonly int _halt;

    // Calls that have not returned yet, and how often all had.
    private int _calls;
    private int _turn;

    // Of the timer: for how many seconds it has seen the same turn, and in which of them steps were counted first.
    private int _seenTurn;
    private int _seconds;
    private int _firstCounted;
    private bool _hasCounted;

    /// <summary>A second has passed. The timer's, for any thread but the main one.</summary>
    public void Watch()
    {
        lock (_closing)
        {
            if (IsClosed)
                return;
            if (Volatile.Read(ref _calls) == 0 || _turn != _seenTurn)
                (_seenTurn, _seconds, _firstCounted) = (_turn, 0, 0);
            else if (++_seconds == SecondsUntilCounted)
                CountSteps(_main);
            else if (_seconds > SecondsUntilCounted && !_hasCounted)
                CountStepsInCoroutines();
            _hasCounted = false;
        }
    }

    /// <summary>The one thing that Lua allows to be done from outside while it runs.</summary>
    private static void CountSteps(nint coroutine) => Lua.SetHook(coroutine, &Check, Lua.AfterSteps, StepsBetweenChecks);

    /// <summary>
    /// Each coroutine counts for itself. One that does nothing for a second waits for another, which then is the argument or the
    /// upvalue of the function that resumed it.
    /// </summary>
    private void CountStepsInCoroutines()
    {
        var at = _main;
        for (var i = 0; at != 0 && i < MostCoroutines; i++)
        {
            CountSteps(at);
            var next = Lua.ToThread(at, 1);
            at = next != 0 ? next : Lua.ToThread(at, Lua.FirstUpvalue);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Check(nint pointer, nint information)
    {
        var state = Of(pointer);
        if (state._turn != state._seenTurn || state._seconds < SecondsUntilCounted)
        {
            // The long call is over, and this is another.
            Lua.SetHook(pointer, null, 0, 0);
            return;
        }
        state._hasCounted = true;
        if (state._firstCounted == 0)
            state._firstCounted = state._seconds;
        if (state._seconds - state._firstCounted < MostOwnSeconds)
            return;
        state._firstCounted = 0;
        Lua.RawGetIndex(pointer, Lua.Registry, state._halt);
        if (Lua.ProtectedCall(pointer, 0, 0, 0, 0, 0) != 0)
            Lua.Pop(pointer);
    }
}
