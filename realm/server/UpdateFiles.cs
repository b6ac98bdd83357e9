using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>
/// What clients download, from a folder that needs nothing but the files themselves:
/// <code>
/// velkvernew/a/3/lua/main.lz                 the file lua/main.lz of the mini version 3, for the platform "a"
/// velkvernew/a/3/whole                       says that nothing of that version is missing any more; the builder's "pack" ends with it
/// subpver/a/1/2/5/model/goblin.ab            the file model/goblin.ab of sub-package 2 of the big version 1, for the platform 5
/// </code>
/// The lists that clients ask for first are made when they are asked for, unless they lie there as files.
/// </summary>
public sealed class UpdateFiles(string folder)
{
    private const string Updates = "velkvernew";
    private const string SubPackages = "subpver";
    private const string WholeMark = "whole";

    private readonly string _folder = Path.GetFullPath(folder);

    /// <summary>What is newer than the client: "flag|size|mini versions|big version|address of a new program|type".</summary>
    public string Newer(string platform, int miniVersion)
    {
        var root = Path.Combine(_folder, Updates, platform);
        var versions = !IsName(platform) || !Directory.Exists(root) ? [] : Directory.GetDirectories(root)
            .Where(static version => File.Exists(Path.Combine(version, WholeMark)))
            .Select(static version => int.TryParse(Path.GetFileName(version), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0)
            .Where(static number => number > 0)
            .ToArray();
        // Who is ahead of the newest has one that was withdrawn, and starts over.
        var present = miniVersion > versions.DefaultIfEmpty().Max() ? 0 : miniVersion;
        var newer = Array.FindAll(versions, number => number > present);
        return newer.Length == 0
            ? "0|0B||1||2"
            : $"1|{newer.Sum(number => SizeOf(Path.Combine(root, $"{number}")))}B|{string.Join(',', newer)}|1||2";
    }

    /// <summary>A file by its path below "/data/", or a list about a folder; null when there is none.</summary>
    public byte[]? Get(string path)
    {
        var full = Path.GetFullPath(Path.Combine(_folder, path));
        if (!full.StartsWith(_folder + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            return null;
        if (File.Exists(full))
            return File.ReadAllBytes(full);
        var text = path.Split('/') switch
        {
            [Updates, _, _, _, "_FileList.txt"] => string.Join('\n', FilesIn(full).Select(file => $"{file.Name}|{file.Size}|{file.Sum()}")),
            [SubPackages, _, var version, var number, var platform, var name] when name == $"{version}_ver.txt" =>
                $"1|{SizeOf(Path.GetDirectoryName(full)!)}|/data/{path[..^name.Length]}|{number}|{version}|{platform}",
            [SubPackages, _, var version, var number, _, var name] when name == $"{version}_{number}.asset" =>
                string.Join(',', FilesIn(full).Select(static file => file.Name)),
            _ => null,
        };
        return text == null ? null : Encoding.UTF8.GetBytes(text);
    }

    private static bool IsName(string text) => text.Length > 0 && text.All(char.IsAsciiLetterOrDigit);

    private static long SizeOf(string directory) => FilesIn(Path.Combine(directory, "list")).Sum(static file => file.Size);

    private readonly record struct Entry(string Path, string Name, long Size)
    {
        public string Sum() => Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(Path)));
    }

    /// <summary>All files beside and below a list, by the names that it gives them.</summary>
    private static IEnumerable<Entry> FilesIn(string list)
    {
        var directory = new DirectoryInfo(Path.GetDirectoryName(list)!);
        return !directory.Exists ? [] : directory.EnumerateFiles("*", SearchOption.AllDirectories)
            .OrderBy(static file => file.FullName, StringComparer.Ordinal)
            .Select(file => new Entry(file.FullName, Path.GetRelativePath(directory.FullName, file.FullName).Replace('\\', '/'), file.Length));
    }
}
