/*
 * Boots the client against a server on the same machine and checks what reaches the player and the
 * scripts. Begin hooks listeners that write into one list, where text shown to the player stands
 * in quotes. A test sends frames, runs the client until an expected entry turns up and then
 * compares the whole list, so order counts as much as content.
 */
using System.Text;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>What the whole client makes of the server's frames, with the sample's scripts: they tell the player of a lost connection.</summary>
[Fresh]
public class DispatchTests
{
    private readonly List<string> _heard = [];
    private string _home = "";
    private Starter _client = null!;
    private TestServer _server = null!;

    [SetUp]
    public void Begin()
    {
        _home = Directory.CreateTempSubdirectory("line-").FullName;
        _client = new Starter(_home);
        // Both packs have to exist before Boot. The table knows 4551 only as a positive number and
        // 5 only without a text.
        _client.WritePack("bundles_JT/configs/error.lz", """{ "1008": "elsewhere", "-1048": "quiet", "4551": "full", "5": "" }""");
        _client.WritePack("bundles_JT/configs/lang.lz", "10003=lost\n10020=cheats\n10026=full\n10027=Banned: {1}");
        _client.Boot();
        _server = new TestServer();
        (LoginData.gatewayIP, LoginData.gatewayPort) = ("127.0.0.1", _server.Port);
        MsgUtil.callFunc(EventsDefine.SERVER_PROXY_CONNECT);
        // Blocks until the connection started above has arrived; before that the server has no
        // socket to send through.
        _server.Accept();
        foreach (var name in new[] { "1", "2", "ON_CHECK_PACK_FULL_WINDOW", "CONNECT_CLOSE" })
            MsgUtil.addEventListener(name, payload => _heard.Add(payload is ByteCode frame ? Encoding.ASCII.GetString(frame.getBody()) : $"{name} {payload}"));
        // The scripts show this one where the player can read it.
        MsgUtil.addEventListener("CONNECTION_TIPS", reason => _heard.Add($"\"{reason}\""));
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, window =>
        {
            if (window is WinParam { data: MsgStruct toast })
                _heard.Add($"\"{toast.msg}\"");
        });
    }

    [TearDown]
    public void End()
    {
        ConnectionManager.getInstace().closeAllSocket();
        _server.Dispose();
        _client.Dispose();
        UserFolder.Delete(_home);
    }

    /// <summary>
    /// Waits for an entry, not for a time, so last must be the final thing the frame causes:
    /// anything later could escape the comparison.
    /// </summary>
    private void Hear(int id, byte[] body, int error, string last)
    {
        _server.Send(TestServer.Frame(id, body, error));
        _client.Run(() => _heard.Contains(last));
    }

    /// <summary>
    /// The lookup minds the sign, but the fallback text drops it: -4551 misses the row 4551 and
    /// reads error:4551. For int.MinValue that gives 2147483648, one more than an int can hold.
    /// </summary>
    [TestCase(0, "body")]
    [TestCase(5, "body", Description = "known, without a text")]
    [TestCase(-4551, "\"error:4551  msgid:1\"", "body", Description = "known with the other sign only")]
    [TestCase(4551, "\"full\"", "ON_CHECK_PACK_FULL_WINDOW 4551", "body")]
    [TestCase(-1048, "\"quiet\"", "body")]
    [TestCase(1008, "\"elsewhere\"", "\"lost\"", "body")]
    [TestCase(-1004, "\"error:1004  msgid:1\"", "\"lost\"", "body")]
    [TestCase(int.MinValue, "\"error:2147483648  msgid:1\"", "body")]
    public void An_error_is_told_to_the_player_and_the_message_goes_on(int error, params string[] told)
    {
        Hear(1, "body"u8.ToArray(), error, "body");
        Assert.That(_heard, Is.EqualTo(told));
    }

    [Test]
    public void A_review_server_keeps_some_errors_to_itself()
    {
        PlayerData.getInstance().phpData.bTishenServer = true;
        Hear(1, "body"u8.ToArray(), -1048, "body");
        Assert.That(_heard, Is.EqualTo(new[] { "body" }));
    }

    /// <summary>
    /// Reason 3 fills the {1} of text 10027 with the text of the ban: ban 1 takes 10020 and gives
    /// "Banned: cheats", while ban 4 finds none and falls back to 10003.
    /// </summary>
    [TestCase(1, 0, 0, "\"full\"")]
    [TestCase(2, 0, 0, "\"lost\"")]
    [TestCase(3, 1, 0, "\"Banned: cheats\"")]
    [TestCase(3, 4, 0, "\"lost\"", Description = "a ban without a text")]
    [TestCase(0, 0, -9950, "\"error:9950  msgid:50999999\"", "CONNECT_CLOSE -99500")]
    public void A_disconnect_notice_says_why(int reason, int ban, int error, params string[] told)
    {
        Hear(50999999, ProtobufNet.Serialize(new Proto50999999 { drop_reason = reason, ban_type = ban }), error, told[^1]);
        Assert.That(_heard, Is.EqualTo(told));
    }

    [Test]
    public void Messages_wait_in_order_while_the_large_tables_load_also_for_a_server_that_has_left()
    {
        var isEarly = false;
        // Status 1 is a load under way and 2 a finished one, so a message handled in between is
        // caught here.
        MsgUtil.addEventListener("1", _ => isEarly |= ConfigManager.loadedOtherConfigStatus == 1);
        // The answer to the first one is the load; what comes with it has to wait for its end.
        MsgUtil.addEventListener("2", _ => ConfigManager.getInstance().loadOtherConfig());
        var names = Enumerable.Range(0, 70).Select(static number => $"{number}").ToArray();
        _server.Send([.. TestServer.Frame(2, "load"u8.ToArray()), .. names.SelectMany(static name => TestServer.Frame(1, Encoding.ASCII.GetBytes(name)))]);
        // The line closes right behind the 71 frames, yet its notice has to come after the last of
        // them.
        _server.Drop();
        _client.Run(() => _heard.Contains("\"lost\""));
        Assert.That(_heard, Is.EqualTo(names.Prepend("load").Append("\"lost\"")));
        Assert.That((isEarly, ConfigManager.loadedOtherConfigStatus), Is.EqualTo((false, 2)));
    }
}
