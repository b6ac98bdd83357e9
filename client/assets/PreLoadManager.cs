using Engine;

namespace Client;

public static class PreLoadManager
{
    /// <summary>Seconds that a file is kept by configuration; 0 for the caller's own.</summary>
    [NotBuilt] public static float getUrlKeepTime(string url, int fileType) => 0;

    [NotBuilt] public static void proloadKneadHead() => NotBuilt.Note();

    [NotBuilt] public static void proloadAnimator() => NotBuilt.Note();
}
