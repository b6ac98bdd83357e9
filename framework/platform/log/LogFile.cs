using System.Text;
using Engine;

namespace Client;

/// <summary>The file "output_log.txt", which players send in when something went wrong.</summary>
internal static class LogFile
{
    private const int FullSize = 10 * 1024 * 1024;
    private const string Suffix = ".txt";

    // Entries that the file has not taken yet, because another program holds it or the disk is full.
    private static readonly StringBuilder Waiting = new();

    public static string Path => $"{Folders.Persistent}/output_log{Suffix}";

    /// <summary>Writes to the end of the file. A full one is put aside first.</summary>
    public static void Add(string entry)
    {
        if (Waiting.Length > FullSize)
            Waiting.Clear();
        Waiting.Append(entry);
        try
        {
            var path = Path;
            if (IsFull(path))
                File.Move(path, FreeName(path));
            if (!File.Exists(path))
                Begin(path);
            // Texts that scripts have cut may end in half a letter. This encoding writes a sign for it; the usual one would throw.
            File.AppendAllText(path, Waiting.ToString(), Encoding.UTF8);
            Waiting.Clear();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // Reaches the console only, since the log is telling its subscribers right now.
            Log.Once($"The log file takes nothing: {problem.Message}");
        }
    }

    public static bool IsFull(string path) => new FileInfo(path) is { Exists: true, Length: >= FullSize };

    /// <summary>An empty file with its head. What was there is lost.</summary>
    public static void Begin(string path)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"Create Time =============== {DateTime.Now}\n\n", Encoding.UTF8);
    }

    private static string FreeName(string path)
    {
        var name = $"{path[..^Suffix.Length]}-{DateTime.Now:yyyyMMddHHmmss}";
        var free = name + Suffix;
        for (var i = 2; File.Exists(free); i++)
            free = $"{name}-{i}{Suffix}";
        return free;
    }
}
