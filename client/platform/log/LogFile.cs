using System.Text;
using Engine;

namespace Client;

/// <summary>The file "output_log.txt", which players send in when something went wrong.</summary>
internal static class LogFile
{
    /// <summary>Bytes from which on the file counts as full.</summary>
    public const int FullSize = 10 * 1024 * 1024;

    private const string Suffix = ".txt";

    public static string Path
    {
        get
        {
            // A desktop player looks beside the program, not in a hidden folder of his own.
            var folder = App.Platform == AppPlatform.Windows ? System.IO.Path.GetDirectoryName(Folders.Data) : Folders.Persistent;
            return $"{folder}/output_log{Suffix}";
        }
    }

    public static bool IsFull(string path) => new FileInfo(path) is { Exists: true, Length: >= FullSize };

    /// <summary>An empty file with its head. What was there is lost.</summary>
    public static void Begin(string path)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"Create Time =============== {DateTime.Now}\n\n", Encoding.UTF8);
    }

    /// <summary>Moves the file aside, under a name with date and time that is still free.</summary>
    public static void PutAside(string path)
    {
        var name = $"{path[..^Suffix.Length]}-{DateTime.Now:yyyyMMddHHmmss}";
        var target = name + Suffix;
        for (var i = 2; File.Exists(target); i++)
            target = $"{name}-{i}{Suffix}";
        File.Move(path, target);
    }
}
