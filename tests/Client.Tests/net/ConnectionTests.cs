using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>The game connection against a real server on this machine, on a clock that the test moves.</summary>
[Fresh]
public class ConnectionTests
{
    private readonly UserFolder _folder = new();
    private readonly List<string> _heard = [];
    /// <summary>
    /// A try every 3 seconds within a cycle of 20 gives the six tries that the test of three cycles
    /// counts.
    /// </summary>
    private readonly Dictionary<string, int> _common = new() { ["reconnect_time"] = 3, ["reconnect_interval"] = 20 };
    private TestServer _server = null!;
    private double _now;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        _server = new TestServer();
        // Frames are raised under their message number, so "1" to "3" are frames from the server.
        // They are noted with their body, other messages by name only.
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
        // The client closes first, so that the end of the server is not one more loss to deal
        // with.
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
        // The script answers only from the rows above, whichever table is asked for, and 0 for an
        // unknown row. The two empty functions only have to exist.
        lua.onDecompress(LuaManager.BaseScript, Encoding.UTF8.GetBytes($"local common = {{{rows}}} function getConfigInLuaInt(_, row) return common[row] or 0 end function clearLua() end function LuaGC() end"));
        lua.buildLua();
    }

    /// <summary>Moves the clock by steps; the network gets a moment of real time in each.</summary>
    private void Run(double seconds, Func<bool>? until = null)
    {
        // Each step is 0.02 seconds for the game but hardly any real time, so half a minute passes
        // quickly. Only while a line is opening does it sleep a millisecond, because the system
        // needs real time for that. The condition is checked before each step.
        for (var end = _now + seconds; _now < end && until?.Invoke() != true; _now += 0.02)
        {
            Loop.Frame();
            ConnectionManager.getInstace().onBagTimer();
            FrameTimerManager.getInstance().frameHandle();
            MsgUtil.checkDispose();
            Thread.Sleep(ConnectionManager.getInstace().list.Exists(static line => line.isOpening) ? 1 : 0);
        }
    }

    /// <summary>
    /// Needs no step of the clock: the server's side accepts the line directly.
    /// </summary>
    private void Connect()
    {
        MsgUtil.callFunc(EventsDefine.SERVER_PROXY_CONNECT);
        _server.Accept();
    }

    [Test]
    public void The_gateway_lets_us_in_and_the_heart_beats()
    {
        Connect();
        // Four little-endian numbers come first: length, serial, message number and a zero. The
        // length leaves itself out: 0x17 = 23 is 12 for the other three and 11 for the body. The
        // body holds user, token and channel from Begin as three short fields, such as 0a 03
        // 666666 for "fff".
        Assert.That(_server.Receive(), Is.EqualTo("17000000 00000000 4545a300 00000000 0a036666661201741a0131"));
        _server.Send(TestServer.Frame(50700101, []));
        // Long enough for three beats. Each has an empty body, hence length 0x0c = 12, and the
        // next serial.
        Run(31);
        Assert.That(new[] { _server.Receive(), _server.Receive(), _server.Receive() }, Is.EqualTo(new[]
        {
            "0c000000 01000000 bfd8a700 00000000", "0c000000 02000000 bfd8a700 00000000", "0c000000 03000000 bfd8a700 00000000",
        }));
    }

    [Test]
    public void Frames_arrive_whole_however_the_stream_is_cut()
    {
        Connect();
        byte[] stream = [.. TestServer.Frame(1, "first"u8.ToArray()), .. TestServer.Frame(2, []), .. TestServer.Frame(3, "third"u8.ToArray())];
        void Arrives(params IEnumerable<byte[]> parts)
        {
            _heard.Clear();
            foreach (var part in parts)
            {
                _server.Send(part);
                Run(0.02);
            }
            Run(5, () => _heard.Count >= 3);
            Assert.That(_heard, Is.EqualTo(new[] { "1:first", "2:", "3:third" }));
        }
        // Tries each place for a cut, also before the first and after the last byte. The step
        // after each part lets it be read by itself. Any byte lost or kept too long would spoil
        // the frames after it.
        for (var cut = 0; cut <= stream.Length; cut++)
            Arrives(stream[..cut], stream[cut..]);
        Arrives(stream.Chunk(1));
    }

    /// <summary>
    /// Negative, too short and far too long: waiting for such a frame would never end, or would
    /// take the next bytes for its rest.
    /// </summary>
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

    [TestCase("127.0.0.1", "CONNECT_SUCCESS")]
    [TestCase("nowhere", "CONNECTION_TIPS")]
    public void A_server_whose_name_nobody_knows_is_reached_by_its_address_or_told_like_one_that_is_away(string address, string heard)
    {
        // Names under .invalid never resolve, so only server_addr can help.
        LuaManager.getInstance().lua!.Run(
            $"LuaUtil.setValue(153, {{ hostname = 'nowhere.invalid', server_addr = '{address}', server_port = {_server.Port}, sign = '', flag = '', tick = '', sort = 1, name = '' }})");
        MsgUtil.callFunc(EventsDefine.SERVER_PROXY_CONNECT);
        // Looking up a name takes real time, which the test's clock cannot shorten; so this waits
        // by the real clock and only lets the connection hand out its messages.
        Assert.That(SpinWait.SpinUntil(Hears, TimeSpan.FromSeconds(10)), string.Join('\n', _heard));

        bool Hears()
        {
            ConnectionManager.getInstace().onBagTimer();
            return _heard.Contains(heard);
        }
    }

    [Test]
    public void Thirty_frames_fit_into_a_step()
    {
        Connect();
        _server.Send([.. Enumerable.Range(0, 31).SelectMany(static _ => TestServer.Frame(1, []))]);
        // Step gives the total so far: 30 frames come in the first step, and the one left over
        // comes in the next. The limit keeps a flood from holding up a frame of the game.
        Assert.That(Step(), Is.EqualTo(30));
        Assert.That(Step(), Is.EqualTo(31));

        // Steps until something more has come.
        int Step()
        {
            var before = _heard.Count;
            Assert.That(SpinWait.SpinUntil(Take, TimeSpan.FromSeconds(10)));
            return _heard.Count(line => line == "1:");

            bool Take()
            {
                ConnectionManager.getInstace().onBagTimer();
                return _heard.Count > before;
            }
        }
    }

    /// <summary>
    /// How far a login has come when the server goes. The order counts, because the test compares
    /// with &gt;= to take all steps up to the chosen moment.
    /// </summary>
    public enum Moment
    {
        Away,
        Accepting,
        Validating,
        Answering,
        Waiting,
        Playing,
    }

    [Test]
    public void Whenever_the_server_goes_the_player_hears_of_it_once_and_gets_in_again([Values] Moment moment, [Values] bool isHard)
    {
        // A script that says goodbye, as if somebody still listened.
        MsgUtil.addEventListener("Socket_Dis", _ => Send());
        // Kept because the server of the first moment is closed and must come back at the same
        // port.
        var port = _server.Port;
        if (moment == Moment.Away)
        {
            _server.Dispose();
            MsgUtil.callFunc(EventsDefine.SERVER_PROXY_CONNECT);
            _server = new TestServer(port);
        }
        else
        {
            Connect();
            if (moment >= Moment.Validating)
                _server.Receive();
            // Answering stops after six bytes, in the middle of the reply, so the client is left
            // with a piece of a frame.
            if (moment >= Moment.Answering)
                _server.Send(TestServer.Frame(50700101, [])[..(moment == Moment.Answering ? 6 : 12)]);
            Run(0.1);
            if (moment == Moment.Playing)
                GlobalVar.notReconnect = 0;
            _server.Drop(isHard);
            Run(5, () => !CommonUtil.isConnected());
        }
        Assert.That(CommonUtil.isConnected(), Is.False);

        // Sending on a dead line must neither throw nor flood the player with notices. The
        // listener above does the same while the line is being closed.
        Send();
        var notice = moment == Moment.Playing ? "NET_START_RECONNECT" : "CONNECTION_TIPS";
        Assert.That(_heard, Does.Contain(notice));
        Assert.That(_heard.Count(line => line == notice), Is.LessThanOrEqualTo(2), "once for the loss, once for what was sent after it");

        ConnectionManager.getInstace().loginOut();
        Connect();
        // Serial 0 shows that counting began anew. The frame after it arrives whole only if no
        // piece from the old line was left in the buffer.
        Assert.That(_server.Receive(), Does.StartWith("17000000 00000000 4545a300"));
        _heard.Clear();
        _server.Send(TestServer.Frame(1, "whole"u8.ToArray()));
        Run(5, () => _heard.Count > 0);
        Assert.That(_heard, Is.EqualTo(new[] { "1:whole" }));

        static void Send() => ConnectionManager.getInstace().getConnection(1).sendMsg(new BaseCmd(1));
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
        // Nobody calls for this try; the clock alone brings it.
        Run(10, () => _server.HasWaiting);
        _server.Accept();
        Run(1);
        Assert.That(_server.Receive(), Does.StartWith("17000000 00000000 4545a300"), "the gateway validates again, from serial 0");
        Assert.That((GlobalVar.reconnect, GlobalVar.fromReConnect, CommonUtil.isConnected()), Is.EqualTo((0, true, true)));
    }

    /// <summary>They may say that somebody else has logged in: who came back before would send him away.</summary>
    [Test]
    public void A_lost_connection_comes_back_only_after_the_last_words_that_still_wait()
    {
        Connect();
        Run(0.1);
        GlobalVar.notReconnect = 0;
        var line = ConnectionManager.getInstace().getConnection(1);
        // With 0 frames allowed per step, both frames are received but stay in the queue while the
        // line is lost. Until they are handed out, neither sending nor START_RECONNECT may begin
        // the way back.
        line.bagMax = 0;
        _server.Send([.. TestServer.Frame(1, "beat"u8.ToArray()), .. TestServer.Frame(2, "why"u8.ToArray())]);
        Run(0.1);
        _server.Drop();
        Run(5, () => !CommonUtil.isConnected());
        MsgUtil.addEventListener("1", _ => Answer());
        _heard.Clear();
        Answer();
        MsgUtil.callFunc("START_RECONNECT");
        Assert.That(_heard, Is.Empty);

        line.bagMax = 30;
        Run(0.1);
        // The handler of the first frame sends as well, yet the second frame still comes before
        // the reconnection.
        Assert.That(_heard.Where(static heard => heard != "Lua_ReconnectingWindow 1"), Is.EqualTo(new[] { "1:beat", "2:why", "NET_START_RECONNECT" }));

        void Answer() => line.sendMsg(new BaseCmd(1));
    }

    [Test]
    public void Who_leaves_in_the_midst_of_his_way_has_lost_no_line()
    {
        Connect();
        // Sends while loginOut is at work. A line that is closed on purpose must not be reported
        // as lost.
        MsgUtil.addEventListener(EventsDefine.RESET_ISRETURNLOGIN, static _ => ConnectionManager.getInstace().getConnection(1).sendMsg(new BaseCmd(1)));
        ConnectionManager.getInstace().loginOut();
        Assert.That((_heard.Contains("CONNECTION_TIPS"), Line.IsGivenUp), Is.EqualTo((false, false)));
    }

    [Test]
    public void A_server_that_keeps_us_waiting_does_not_stop_the_frames()
    {
        Connect();
        _server.Send(TestServer.Frame(50700101, []));
        Run(1);
        GlobalVar.notReconnect = 0;
        _server.Dispose();
        // Takes over the port of the closed server but never accepts. A connection attempt is thus
        // neither let in nor refused and stays open.
        using var deaf = new Socket(SocketType.Stream, ProtocolType.Tcp);
        deaf.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        deaf.Bind(new IPEndPoint(IPAddress.Loopback, SceneData.single_port));
        deaf.Listen(0);
        // Once somebody waits at its door, the system answers no others.
        using var first = new TcpClient("127.0.0.1", SceneData.single_port);
        // If connecting blocked, Run would hang here; instead the first try is still under way
        // after ten seconds.
        ConnectionManager.getInstace().errorAlert("lost", true);
        Run(10);
        Assert.That((GlobalVar.reconnect, ConnectionManager.getInstace().getConnection(1).isOpening), Is.EqualTo((1, true)));
    }

    [TestCase("nil")]
    [TestCase("'body'")]
    public void A_script_that_sends_to_a_server_that_has_left_makes_it_known(string body)
    {
        void Send() => LuaManager.getInstance().lua!.Run($"ProtolBuffer.msgid, ProtolBuffer.data = 7, {body} LuaUtil.sendSocket(1)");
        Connect();
        _server.Receive();
        _server.Drop();
        Run(5, () => !CommonUtil.isConnected());
        // Until now the loss was told to nobody; only the script's sending brings it up, with or
        // without a body.
        Assert.That(_heard, Has.None.EqualTo("CONNECTION_TIPS"));
        Send();
        Assert.That(_heard, Does.Contain("CONNECTION_TIPS"));
    }

    [Test]
    public void Three_cycles_without_success_lead_to_the_login()
    {
        Connect();
        _server.Receive();
        _server.Send(TestServer.Frame(50700101, []));
        Run(1);
        GlobalVar.notReconnect = 0;
        _server.Dispose();
        Run(1);
        var (begin, tries) = (_now, new List<double>());
        // Tries are recognised by the log line that each writes, so the wording of that line
        // matters here.
        Log.Subscribe((message, _, _) =>
        {
            if (message.StartsWith("Connect 127.", StringComparison.Ordinal))
                tries.Add(_now - begin);
        });
        ConnectionManager.getInstace().errorAlert("lost", true);
        for (var cycle = 1; cycle <= 3; cycle++)
        {
            Run(21);
            // Looks at the first cycle each time: a first try after about 2 seconds, then one
            // every 3, until 20 seconds are over. The count below covers the later cycles, with
            // six tries each.
            Assert.That(tries.Take(6), Is.EqualTo(new[] { 2, 5, 8, 11, 14, 17 }).Within(1));
            Assert.That(tries, Has.Count.EqualTo(6 * cycle));
            // The first two cycles end with a window that offers another try, which
            // START_RECONNECT then begins. The third brings no window but leads to the login.
            Assert.That((GlobalVar.reconnect, _heard.Count(line => line == "Lua_ReconnectWindow 1")), Is.EqualTo((0, Math.Min(cycle, 2))));
            if (cycle < 3)
                MsgUtil.callFunc("START_RECONNECT");
        }
        Assert.That(GlobalVar.notReconnect, Is.EqualTo(1), "the game was taken down");
    }

    [Test]
    public void Scripts_hear_a_message_first_and_can_keep_it()
    {
        // The same handler is added twice for message 1 but must hear it once. The last argument,
        // true for message 2, keeps that message from the C# listeners.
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

    [Test]
    public void Scripts_open_lines_of_their_own()
    {
        using var other = new TestServer();
        Connect();
        // Takes the login off the stream, so that it is not mistaken for something sent later.
        _server.Receive();
        void Raise(string name, string wish) => LuaManager.getInstance().lua!.Run($"MsgUtil.callFunc('{name}', {{ type = 2, {wish} }})");
        foreach (var server in new[] { _server, other })
        {
            Raise("CONNECT_SOCKET", $"serverName = '127.0.0.1', port = {server.Port}");
            server.Accept();
        }
        var line = ConnectionManager.getInstace().getConnection(2);
        line.sendMsg(new BaseCmd(7));
        // The first message is the script's own, with serial 0: this line counts for itself and
        // sends no login.
        Assert.That(other.Receive(), Is.EqualTo("0c000000 00000000 07000000 00000000"), "no gateway stands before it");

        other.Drop();
        Run(5, () => !line.isConnect());
        _heard.Clear();
        // A line that was lost may be opened again to the same server.
        line.reconnect();
        other.Accept();
        Run(5, () => _heard.Count > 0);
        Assert.That((line.isConnect(), _heard.Single()), Is.EqualTo((true, "CONNECT_SUCCESS")));
        Raise("CLOSE_ONE_SOCKET", "");
        line.reconnect();
        Assert.That(line.isOpening, Is.False, "it was closed, not lost");
        Assert.That((line.isConnect(), CommonUtil.isConnected()), Is.EqualTo((false, true)));
    }
}
