using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// How errors cross the border. One of a script becomes a <see cref="LuaException"/> here; one of ours is raised in the script, and
/// what caused it comes along when the script lets it through.
/// </summary>
public sealed unsafe partial class LuaState
{
    private readonly int _failureTable;
    private (Exception Problem, string Text)? _failure;

    private void Throw(int start)
    {
        var text = System.Text.Encoding.UTF8.GetString(Lua.Bytes(Pointer, -1));
        Lua.SetTop(Pointer, start);
        // A script may have caught the failure that we remember, and this is another.
        var cause = _failure is (var problem, var told) && text.Contains(told) ? problem : null;
        _failure = null;
        var (message, stack) = SplitStack(text);
        throw new LuaException(message, stack, cause);
    }

    private static (string Message, string Stack) SplitStack(string text)
    {
        var start = text.IndexOf("\nstack traceback:", StringComparison.Ordinal);
        return start < 0 ? (text, "") : (text[..start], text[(start + 1)..]);
    }

    /// <summary>Who called whom in the scripts, down to the C# function that runs now; "" when no script is at work.</summary>
    private string Place() => Locate("").Stack is { Length: > 0 } stack ? stack + "\n" : "";

    /// <summary>The text with the script's file and line before it.</summary>
    private (string Message, string Stack) Locate(string text)
    {
        if (!Lua.IsRunning(Pointer))
            return (text, "");
        try
        {
            var start = BeginCall(1);
            PushReference(_traceback);
            Lua.PushText(Pointer, text);
            FinishCall(start, 1, 1);
            var located = TextAt(-1)!;
            EndCall(start);
            return SplitStack(located);
        }
        catch (LuaException)
        {
            // Scripts that call each other without end leave no room even for the question.
            return (text, "");
        }
    }

    /// <summary>Logs a mistake of the script that calls us, after which it goes on.</summary>
    public void Tell(string mistake)
    {
        var (message, stack) = Locate(mistake);
        Log.Exception(new LuaException(message, stack), "a script");
    }

    /// <summary>Leaves a text for the Lua side, and what went wrong in C# for the one who called the script.</summary>
    internal void PushFailure(nint pointer, Exception problem, string text, bool isLocated)
    {
        _failure = (problem, text);
        Lua.RawGetIndex(pointer, Lua.Registry, _failureTable);
        Lua.PushText(pointer, "message");
        Lua.PushText(pointer, text);
        Lua.RawSet(pointer, -3);
        Lua.PushText(pointer, "isLocated");
        Lua.PushBoolean(pointer, isLocated ? 1 : 0);
        Lua.RawSet(pointer, -3);
    }

    /// <summary>Logs an error of a script after which the others go on.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Report(nint pointer)
    {
        var call = new LuaCall(pointer);
        var (message, stack) = SplitStack(call.Text(1) ?? "");
        Log.Exception(new LuaException(message, stack), "the frame");
        return call.Give();
    }

    private static readonly System.Text.StringBuilder Warning = new();

    /// <summary>
    /// What scripts say with warn(), and errors of their finalizers, piece by piece. The latter come in the middle of a garbage
    /// collection, where nobody may call Lua: so the log hears of them later.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Warn(nint data, byte* text, int goesOn)
    {
        Warning.Append(Marshal.PtrToStringUTF8((nint)text));
        if (goesOn != 0)
            return;
        var warning = Warning.ToString();
        Warning.Clear();
        MainThread.Post(() => Log.Once(warning));
    }
}
