using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Engine;

public enum LogKind
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>An exception whose message begins with where it happened.</summary>
public interface ITellsPlace;

public delegate void LogHandler(string message, string stack, LogKind kind);

/// <summary>
/// Where everybody writes. Subscribers hear each line on the main thread, at the latest at the end of the frame; what a
/// subscriber writes itself while it listens goes to the console only.
/// </summary>
public static partial class Log
{
    private static readonly ConcurrentQueue<(string Message, string Stack, LogKind Kind)> Waiting = new();
    private static readonly Dictionary<string, int> Repeated = [];
    private static LogHandler? _handlers;
    private static bool _telling;

    /// <summary>Also write each line to the console.</summary>
    public static bool ToConsole { get; set; } = true;

    /// <summary>Where the scripts are, if they are at work: their author wants to know which line led to an error.</summary>
    internal static Func<string>? ScriptStack { get; set; }

    /// <summary>Which kinds of lines are written at all.</summary>
    public static Func<LogKind, bool> Passes { get; set; } = static _ => true;

    public static void Subscribe(LogHandler handler) => _handlers += handler;

    public static void Unsubscribe(LogHandler handler) => _handlers -= handler;

    public static void Info(string message) => Write(message, "", LogKind.Log);

    public static void Warning(string message) => Write(message, "", LogKind.Warning);

    public static void Error(string message)
    {
        var scripts = MainThread.IsCurrent ? ScriptStack?.Invoke() ?? "" : "";
        Write(message, scripts + Environment.StackTrace, LogKind.Error, scripts);
    }

    /// <summary>
    /// A failure of ours or of a script, whose file and line come first. The same one at the same place is told once, then counted,
    /// also when it speaks of another time or item each frame.
    /// </summary>
    public static void Exception(Exception problem, string where) => Once(
        problem is ITellsPlace ? $"{problem.Message} (in {where})" : $"{where}: {problem.GetType().Name}: {problem.Message}",
        LogKind.Exception,
        problem.StackTrace ?? "",
        $"{where} {WithoutNumbers(problem.Message)}");

    /// <summary>Tells a line that may come every frame: at its 1st, 10th, 100th ... time.</summary>
    public static void Once(string message, LogKind kind = LogKind.Warning, string stack = "") => Once(message, kind, stack, message);

    private static void Once(string message, LogKind kind, string stack, string key)
    {
        int times;
        lock (Repeated)
        {
            if (Repeated.Count > 10_000)
                Repeated.Clear();
            times = Repeated[key] = Repeated.GetValueOrDefault(key) + 1;
        }
        if (times == 1)
            Write(message, stack, kind);
        else if (IsPowerOfTen(times))
            Write($"{message} ({times} times)", stack, kind);
    }

    /// <summary>Those at its beginning stay: there is the line of the script.</summary>
    private static string WithoutNumbers(string message)
    {
        var start = Math.Max(message.IndexOf(": ", StringComparison.Ordinal), 0);
        return message[..start] + Numbers().Replace(message[start..], "0");
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Numbers();

    /// <param name="shown">The part of the stack that the console shows, too; all of it for exceptions.</param>
    private static void Write(string message, string stack, LogKind kind, string shown = "")
    {
        if (!Passes(kind))
            return;
        if (ToConsole)
        {
            var line = kind == LogKind.Log ? message : $"{kind}: {message}";
            if (kind == LogKind.Exception)
                shown = stack;
            (kind is LogKind.Log ? Console.Out : Console.Error).WriteLine(shown.Length > 0 ? $"{line}\n{shown.TrimEnd()}" : line);
        }
        if (_telling && MainThread.IsCurrent)
            return;
        Waiting.Enqueue((message, stack, kind));
        if (MainThread.IsCurrent)
            Flush();
    }

    internal static void Flush()
    {
        if (_telling)
            return;
        _telling = true;
        while (Waiting.TryDequeue(out var line))
        {
            foreach (var handler in Delegate.EnumerateInvocationList(_handlers))
            {
                try
                {
                    handler(line.Message, line.Stack, line.Kind);
                }
                catch (Exception problem)
                {
                    Console.Error.WriteLine($"A log subscriber failed: {problem}");
                }
            }
        }
        _telling = false;
    }

    private static bool IsPowerOfTen(int number)
    {
        while (number >= 10 && number % 10 == 0)
            number /= 10;
        return number == 1;
    }
}
