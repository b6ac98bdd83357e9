using System.Globalization;
using Engine;

namespace Client;

/// <summary>Breadcrumbs: short lines that the parts of the client leave as they work. The error window shows them, nobody stores them.</summary>
public sealed class LogManager
{
    private const int MostLines = 100;

    private static readonly LogManager _instance = new();

    /// <summary>Oldest first.</summary>
    public readonly List<string> list = [];

    /// <summary>The scripts set it; this build has nothing that it would steer.</summary>
    public int cacheTime = 300_000_000;

    public static LogManager getInstance() => _instance;

    public void showLog(string str)
    {
        list.Add($"{str} Time: {(Clock.Real).ToString(CultureInfo.InvariantCulture)}");
        if (list.Count > MostLines)
            list.RemoveAt(0);
    }

    /// <summary>Errors are uploaded by <see cref="DB"/>, which keeps its own account of them; callers still announce a new game here.</summary>
    public void clearLogCache()
    {
    }

    /// <summary>Scripts and the error window pass on what a log service of the game would want to hear. This build has none.</summary>
    public void sendLogToServer(string logString, string stackTrace, LogKind type)
    {
    }
}
