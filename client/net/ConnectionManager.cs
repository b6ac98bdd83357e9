using Engine;

namespace Client;

public sealed class ConnectionManager
{
    private static readonly ConnectionManager _instance = new();

    public static ConnectionManager getInstace() => _instance;

    [NotBuilt] public void onBagTimer() => NotBuilt.Note();

    [NotBuilt] public Connection getConnection(int id) => NotBuilt.Answer(new Connection());
}

public sealed class Connection
{
    [NotBuilt] public bool isConnect() => NotBuilt.Answer(false);
}
