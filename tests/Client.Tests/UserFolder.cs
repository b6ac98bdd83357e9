using Engine;

namespace Client.Tests;

/// <summary>An empty folder for the client's files, gone after the test.</summary>
internal sealed class UserFolder : IDisposable
{
    // Made when first used: the test runner makes fixtures that it never ends.
    private readonly string _path = Path.Combine(Path.GetTempPath(), $"realm-{Guid.NewGuid():N}");

    public UserFolder() => Folders.Persistent = Path.Combine(_path, "files");

    /// <summary>A place beside the client's files.</summary>
    public string Beside(string name) => Path.Combine(Directory.CreateDirectory(_path).FullName, name);

    public void Dispose() => Delete(_path);

    /// <summary>Also while the client still has work that writes there.</summary>
    public static void Delete(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException)
        {
            // There is none, or a file came into it just now: that one goes with the last test.
        }
    }
}
