/*
 * Joins the given lines into a single error entry of the engine's log.
 */
using Engine;

namespace Client;

[NotBuilt]
public sealed class OutLog : Component
{
    public static bool isNotPrintAndRecord;

    /// <summary>
    /// Engine.Log is written out because plain Log means this method here.
    /// </summary>
    [NotBuilt]
    public static void Log(IEnumerable<string> lines) => Engine.Log.Error(string.Join('\n', lines));
}
