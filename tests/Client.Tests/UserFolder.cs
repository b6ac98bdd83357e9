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

    public void Dispose()
    {
        for (var tries = 1; Directory.Exists(_path); tries++)
        {
            try
            {
                Directory.Delete(_path, recursive: true);
            }
            catch (IOException) when (tries < 10)
            {
                // A worker puts the last bytes of a download there just now.
                Thread.Sleep(20);
            }
        }
    }
}
