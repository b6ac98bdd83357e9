using Engine;

namespace Client;

/// <summary>For games that do without the client's own log; the client starts nothing of it.</summary>
public static class PCUtil
{
    /// <summary>A plain second writer of the log file for builds without <see cref="DB"/>: it writes everything and starts a full file anew.</summary>
    public static class PCLog
    {
        public static void Listen()
        {
            if (App.Platform == AppPlatform.Windows)
                Log.Subscribe(LogCallbackHandler);
        }

        public static void LogCallbackHandler(string condition, string stackTrace, LogKind type)
        {
            var path = LogFile.Path;
            if (!File.Exists(path) || LogFile.IsFull(path))
                LogFile.Begin(path);
            File.AppendAllText(path, $"\n{type} {condition}\n{stackTrace}", System.Text.Encoding.UTF8);
        }
    }
}
