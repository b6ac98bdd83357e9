/*
 * Answers requests to show, clear or send logs with NotBuilt.Note, passing no text on; cacheTime
 * is open to callers.
 */
using Engine;

namespace Client;

public static class LogManager
{
    public static int cacheTime;

    [NotBuilt] public static void showLog(string str) => NotBuilt.Note();

    [NotBuilt] public static void clearLogCache() => NotBuilt.Note();

    [NotBuilt] public static void sendLogToServer(string logString, string stackTrace, LogKind type) => NotBuilt.Note();
}
