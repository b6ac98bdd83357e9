using Engine;

namespace Client.Tests;

internal static class ErrorLog
{
    /// <summary>What is logged as an error from now on; the console stays quiet.</summary>
    public static List<string> Collect()
    {
        var errors = new List<string>();
        Log.ToConsole = false;
        Log.Subscribe((message, _, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                errors.Add(message);
        });
        return errors;
    }
}
