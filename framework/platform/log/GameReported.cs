namespace Client;

/// <summary>
/// Told how far the start has come: 1 first object, 2 game entry, 4 first configuration list, 5 login. No service takes these
/// reports; <see cref="CSendPoint"/> sends those of the update.
/// </summary>
public sealed class GameReported
{
    public static GameReported Instance { get; } = new();

    public void reportedData(int pos)
    {
    }
}
