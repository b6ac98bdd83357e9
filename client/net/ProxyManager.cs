using Engine;

namespace Client;

public sealed class ProxyManager
{
    private static readonly ProxyManager _instance = new();

    public static ProxyManager getInstance() => _instance;

    [NotBuilt] public void initProxy() => NotBuilt.Note();
}
