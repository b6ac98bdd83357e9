namespace Client;

/// <summary>Somebody who acts on messages of the server for the framework.</summary>
public class BaseProxy
{
    protected const int Heartbeat = 10999999;

    public int conType = Connection.MAIN_SOCKET;
    private Connection? _con;

    public virtual string name => "";

    public Connection con => _con is { } known && known.isConnect() ? known : _con = ConnectionManager.getInstace().getConnection(conType);

    public virtual void init()
    {
    }

    public virtual void dispose()
    {
    }
}

/// <summary>Creates the message services, once, when the managers start.</summary>
public sealed class ProxyManager
{
    private static readonly ProxyManager _instance = new();

    private Dictionary<string, BaseProxy>? proxyDic;

    public static ProxyManager getInstance() => _instance;

    /// <summary>The gateway hears of a new connection first, so that its validation is the first message on it.</summary>
    public void initProxy()
    {
        if (proxyDic != null)
            return;
        proxyDic = [];
        foreach (var proxy in new BaseProxy[] { new ServerProxy(), new NetProxy(), new ThingProxy(), new PlayerProxy(), new SkillProxy(), new ChatProxy() })
        {
            proxy.init();
            proxyDic[proxy.name] = proxy;
        }
    }

    public void disposeProxy()
    {
        foreach (var proxy in proxyDic?.Values.ToArray() ?? [])
            proxy.dispose();
        proxyDic = null;
    }

    public BaseProxy? getProxy(string name) => proxyDic?.GetValueOrDefault(name);
}
