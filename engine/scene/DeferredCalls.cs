/*
 * Keeps a list of calls with the game time at which each is due. Cancel only marks entries, and
 * Run makes the due calls and then removes the marked ones, so a called method may add or cancel
 * calls during the pass.
 */
namespace Engine;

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
            // Delegates are equal when target and method are, so a newly made delegate of the same
            // method matches.
            if (call.Owner == owner && (method == null || call.Method == method))
                call.IsOver = true;
        }
    }

    public static void Run()
    {
        // Calls added during the pass wait for the next one.
        var count = Calls.Count;
        for (var i = 0; i < count; i++)
        {
            var call = Calls[i];
            if (call.IsOver || Clock.Game < call.Due)
                continue;
            // Missed repeats aren't made up: due at 1 with a repeat of 0.5, a run at 3.2 calls
            // once and sets 3.2, not 1.5.
            if (call.RepeatSeconds > 0)
                call.Due = Math.Max(call.Due + call.RepeatSeconds, Clock.Game);
            else
                call.IsOver = true;
            // The entry is updated before the call, so that a method can cancel its own repeat.
            Guard.Call(call.Owner, call.Method, static (_, method) => method(), call.Method.Method.Name);
        }
        Calls.RemoveAll(static call => call.IsOver);
    }
}
