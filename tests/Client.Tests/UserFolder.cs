using Engine;

namespace Client.Tests;

/// <summary>An empty folder for the client's files, gone after the test.</summary>
internal sealed class UserFolder : IDisposable
{
    private readonly string _path = Directory.CreateTempSubdirectory("realm-").FullName;

    public UserFolder() => Folders.Persistent = Path.Combine(_path, "files");

    /// <summary>A place beside the client's files.</summary>
    public string Beside(string name) => Path.Combine(_path, name);

    public void Dispose() => Directory.Delete(_path, recursive: true);
}
