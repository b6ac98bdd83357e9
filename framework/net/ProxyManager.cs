using Proto;

namespace Client;

/// <summary>
/// Somebody who acts on messages of the server for the framework. <see cref="On{T}(Action{T})"/> says in <see cref="init"/> which;
/// all of them end with the service.
/// </summary>
public class BaseProxy
{
    protected const int Heartbeat = 10999999;

    private readonly List<(string Event, MsgUtil.funcDelegate Listener)> _heard = [];

    public int conType = Connection.MAIN_SOCKET;
    private Connection? _con;

    public virtual string name => "";

    public Connection con => _con is { } known && known.isConnect() ? known : _con = ConnectionManager.getInstace().getConnection(conType);

    public virtual void init()
    {
    }

    public virtual void dispose()
    {
        foreach (var (name, listener) in _heard)
            MsgUtil.removeEventListener(name, listener);
        _heard.Clear();
    }

    /// <summary>Handles a message of the server. A body that can't be read is logged and dropped.</summary>
    protected void On<T>(Action<T> handle) where T : ProtoMessage => On<T>((message, _) => handle(message));

    /// <summary>The same, with the error code that came with the message; 0 for none.</summary>
    protected void On<T>(Action<T, int> handle) where T : ProtoMessage => On(typeof(T).Name["Proto".Length..], payload =>
    {
        if (payload is ByteCode frame && ProtobufNet.unSerialize(frame.getBody(), typeof(T)) is T message)
            handle(message, frame.getErrorCode());
    });

    /// <summary>Handles an event of the bus.</summary>
    protected void On(string name, MsgUtil.funcDelegate handle)
    {
        _heard.Add((name, handle));
        MsgUtil.addEventListener(name, handle);
    }
}

/// <summary>Creates the message services, once, when the managers start.</summary>
public sealed class ProxyManager
{
    private static readonly ProxyManager _instance = new();

    private Dictionary<string, BaseProxy>? proxyDic;

    /// <summary>Makes those who bring the server's news into the world.</summary>
    internal static Func<BaseProxy[]> ForWorld { get; set; } = static () => [];

    public static ProxyManager getInstance() => _instance;

    /// <summary>The gateway hears of a new connection first, so that its validation is the first message on it.</summary>
    public void initProxy()
    {
        if (proxyDic != null)
            return;
        proxyDic = [];
        foreach (var proxy in (BaseProxy[])[new ServerProxy(), new NetProxy(), .. ForWorld(), new ChatProxy()])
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
