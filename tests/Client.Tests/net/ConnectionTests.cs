using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>The game connection against a real server on this machine, on a clock that the test moves.</summary>
[Fresh]
public class ConnectionTests
{
    private readonly UserFolder _folder = new();
    private readonly List<string> _heard = [];
    private readonly Dictionary<string, int> _common = new() { ["reconnect_time"] = 3, ["reconnect_interval"] = 20 };
    private TestServer _server = null!;
    private double _now;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        _server = new TestServer();
        foreach (var name in new[] { "1", "2", "3", "CONNECT_SUCCESS", "CONNECTION_TIPS", "NET_START_RECONNECT", "CONNECT_CLOSE" })
            MsgUtil.addEventListener(name, payload => _heard.Add(payload is ByteCode frame ? $"{name}:{Encoding.ASCII.GetString(frame.getBody())}" : name));
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, window => _heard.Add($"{((WinParam)window!).type} {((WinParam)window).action}"));
        StartScripts();
        ProxyManager.getInstance().initProxy();
        (SceneData.userID, PlayerData.getInstance().token) = ("fff", "t");
        GameData.getInstance().Save(GameData.key_internal_channel_id, "1");
        (LoginData.gatewayIP, LoginData.gatewayPort) = ("127.0.0.1", _server.Port);
    }

    [TearDown]
    public void End()
    {
        ConnectionManager.getInstace().closeAllSocket();
        _server.Dispose();
        LuaManager.getInstance().dispose();
        _folder.Dispose();
    }

    private void StartScripts()
    {
        var lua = LuaManager.getInstance();
        new SceneObject("Main Camera").Add<Camera>();
        var rows = string.Join(',', _common.Select(row => $"{row.Key}={row.Value}"));
        lua.onDecompress(LuaManager.BaseScript, Encoding.UTF8.GetBytes($"local common = {{{rows}}} function getConfigInLuaInt(_, row) return common[row] or 0 end function clearLua() end function LuaGC() end"));
        lua.buildLua();
    }

    /// <summary>Moves the clock by steps; the network gets a moment of real time in each.</summary>
    private void Run(double seconds, Func<bool>? until = null)
    {
        for (var end = _now + seconds; _now < end && until?.Invoke() != true; _now += 0.02)
        {
            Loop.Frame();
            ConnectionManager.getInstace().onBagTimer();
            FrameTimerManager.getInstance().frameHandle();
            MsgUtil.checkDispose();
            Thread.Yield();
        }
    }

    private void Connect()
    {
        MsgUtil.callFunc(EventsDefine.SERVER_PROXY_CONNECT);
        _server.Accept();
    }

    [Test]
    public void The_gateway_lets_us_in_and_the_heart_beats()
    {
        Connect();
        Assert.That(_server.Receive(), Is.EqualTo("17000000 00000000 4545a300 00000000 0a036666661201741a0131"));
        _server.Send(TestServer.Frame(50700101, []));
        Run(31);
        Assert.That(new[] { _server.Receive(), _server.Receive(), _server.Receive() }, Is.EqualTo(new[]
        {
            "0c000000 01000000 bfd8a700 00000000", "0c000000 02000000 bfd8a700 00000000", "0c000000 03000000 bfd8a700 00000000",
        }));
    }

    [Test]
    public void Frames_arrive_whole_however_the_stream_is_cut()
    {
        byte[] stream = [.. TestServer.Frame(1, "first"u8.ToArray()), .. TestServer.Frame(2, []), .. TestServer.Frame(3, "third"u8.ToArray())];
        for (var cut = 0; cut <= stream.Length; cut++)
        {
            var buffer = new ByteArrayBuffer();
            var frames = new List<byte[]>();
            foreach (var part in new[] { stream[..cut], stream[cut..] })
            {
                buffer.pushByteArray(part);
                buffer.split(frames);
            }
            Assert.That(frames.Select(frame => Encoding.ASCII.GetString(frame[8..])), Is.EqualTo(new[] { "first", "", "third" }), $"cut at {cut}");
        }
    }

    [TestCase(-1)]
    [TestCase(7)]
    [TestCase(int.MaxValue)]
    public void A_length_that_no_frame_has_ends_the_connection(int length)
    {
        Connect();
        _server.Send(BitConverter.GetBytes(length));
        Run(2, () => _heard.Contains("CONNECTION_TIPS"));
        Assert.That(_heard, Does.Contain("CONNECTION_TIPS"), "before the first map there is nothing to go back to");
        Assert.That(ConnectionManager.getInstace().getConnection(1).isConnect(), Is.False);
    }

    [Test]
    public void Thirty_frames_fit_into_a_step()
    {
        Connect();
        for (var i = 0; i < 31; i++)
            _server.Send(TestServer.Frame(1, []));
        Thread.Sleep(50);
        ConnectionManager.getInstace().onBagTimer();
        Assert.That(_heard.Count(line => line == "1:"), Is.EqualTo(30));
        ConnectionManager.getInstace().onBagTimer();
        Assert.That(_heard.Count(line => line == "1:"), Is.EqualTo(31));
    }

    [Test]
    public void A_lost_connection_is_noticed_and_comes_back_by_itself()
    {
        Connect();
        _server.Receive();
        _server.Send(TestServer.Frame(50700101, []));
        Run(1);
        GlobalVar.notReconnect = 0;
        _server.Drop();
        Run(1);
        Assert.That(CommonUtil.isConnected(), Is.False);

        ConnectionManager.getInstace().getConnection(1).sendMsg(new BaseCmd(1));
        Assert.That(_heard, Does.Contain("NET_START_RECONNECT"));
        Run(10, () => _server.HasWaiting);
        _server.Accept();
        Run(1);
        Assert.That(_server.Receive(), Does.StartWith("17000000 00000000 4545a300"), "the gateway validates again, from serial 0");
        Assert.That((GlobalVar.reconnect, GlobalVar.fromReConnect, CommonUtil.isConnected()), Is.EqualTo((0, true, true)));
    }

    [Test]
    public void Three_cycles_without_success_lead_to_the_login()
    {
        Connect();
        _server.Send(TestServer.Frame(50700101, []));
        Run(1);
        GlobalVar.notReconnect = 0;
        _server.Dispose();
        Run(1);
        ConnectionManager.getInstace().errorAlert("lost", true);
        for (var cycle = 1; cycle <= 3; cycle++)
        {
            Run(21);
            Assert.That((GlobalVar.reconnect, _heard.Count(line => line == "Lua_ReconnectWindow 1")), Is.EqualTo((0, Math.Min(cycle, 2))));
            if (cycle < 3)
                MsgUtil.callFunc("START_RECONNECT");
        }
        Assert.That(GlobalVar.notReconnect, Is.EqualTo(1), "the game was taken down");
    }

    [Test]
    public void Scripts_hear_a_message_first_and_can_keep_it()
    {
        LuaManager.getInstance().lua!.Run("""
            heard = {}
            local hands = { on = function(self, packet) heard[#heard + 1] = packet.id .. packet.data end }
            LuaUtil.addLuaMsg(1, hands, "on")
            LuaUtil.addLuaMsg(1, hands, "on")
            LuaUtil.addLuaMsg(2, hands, hands.on, true)
            """);
        Connect();
        _server.Send([.. TestServer.Frame(1, "a"u8.ToArray()), .. TestServer.Frame(2, "b"u8.ToArray())]);
        Run(1);
        Assert.That(LuaManager.getInstance().getTable("heard")!.ToArray(), Is.EqualTo(new[] { "1a", "2b" }));
        Assert.That(_heard, Does.Contain("1:a").And.Not.Contain("2:b"));
    }
}
