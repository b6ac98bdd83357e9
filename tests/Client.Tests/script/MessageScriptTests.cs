/*
 * Passes protocol messages between Lua and C#: as tables through the pb2 module, and as message
 * objects whose members scripts read and write directly. Start preloads the modules before the
 * state starts, so that require can find pb2. The last test covers scripts that listen for a
 * message by number through LuaUtil.addLuaMsg.
 */
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Messages as scripts make and read them.</summary>
[Fresh]
public class MessageScriptTests
{
    private LuaState _lua = null!;

    [SetUp]
    public void Start()
    {
        _lua = new LuaState(static _ => null);
        ScriptModules.Preload(_lua);
        _lua.Start();
        _lua.Run("pb2 = require 'pb2'");
    }

    [TearDown]
    public void End() => _lua.Dispose();

    [Test]
    public void A_table_becomes_a_body_and_a_body_a_table()
    {
        // The bytes are written as hex to be compared: 08 05 is field 1 with 5, and 62 0f opens
        // field 12 with 15 bytes. The -2 takes ten of those, as negative numbers do in this
        // format. The parentheses around gsub drop its second result, the number of replacements.
        var body = (string)_lua.Run("""
            body = pb2.encode("Proto50101001", { rank = 5, area_record = { { type = 1, rank = 4, rank_change = -2 } } })
            return (body:gsub(".", function(letter) return ("%02x"):format(letter:byte()) end))
            """)[0]!;
        Assert.That(body, Is.EqualTo("0805620f1001280430feffffffffffffffff01"));
        Assert.That(_lua.Run("local back = pb2.decode('Proto50101001', body) return back.rank * 10 + back.area_record[1].rank")[0], Is.EqualTo(54));
    }

    /// <summary>
    /// The chunk is named "a", so the reason must begin with the script's own place, a:1. For a
    /// misspelt member it also names an existing one.
    /// </summary>
    [TestCase("'Proto50101001', { rnk = 5 }", "no member \"rnk\"; there is \"rank\"")]
    [TestCase("'Proto50101001', { rank = 'first' }", "\"rank\" can't be \"first\"")]
    [TestCase("'Proto50101001', { area_record = { { type = {} } } }", "\"type\" can't be a table")]
    [TestCase("'Proto50101001', { area_record = 5 }", "\"area_record\" can't be 5")]
    [TestCase("'Proto10700101', { account = {} }", "\"account\" can't be a table")]
    [TestCase("'Nothing', {}", "no message \"Nothing\"")]
    public void What_a_message_can_not_hold_is_not_sent(string arguments, string reason) =>
        Assert.That(Assert.Throws<LuaException>(() => _lua.Run($"pb2.encode({arguments})", "a"))!.Message, Does.StartWith("a:1: ").And.Contains(reason));

    [Test]
    public void Any_message_shows_its_fields()
    {
        var message = new Proto10700101 { account = "a" };
        _lua.SetGlobal("message", message);
        // The member is text, and a whole float is written into it without its fraction: 5.0
        // becomes "5".
        _lua.Run("assert(message.account == 'a') message.session = 5.0");
        Assert.That(message.session, Is.EqualTo("5"));
        Assert.Throws<LuaException>(() => _lua.Run("message.nothing = 1"));
    }

    /// <summary>
    /// A double can't hold 2^53 + 1, and the other two exceed a signed 64-bit integer, so an id
    /// that passed through either as a plain number would come back changed.
    /// </summary>
    [TestCase(ulong.MaxValue)]
    [TestCase(1UL << 63)]
    [TestCase((1UL << 53) + 1)]
    public void A_large_id_stays_the_same(ulong id)
    {
        var message = new Proto10402205 { role_id = id };
        _lua.SetGlobal("message", message);
        _lua.Run("message.role_id = message.role_id");
        Assert.That(message.role_id, Is.EqualTo(id));
    }

    [Test]
    public void Bytes_stay_bytes()
    {
        // The zero would cut a C string short, and 255 and 128 are not valid UTF-8 here, so any
        // handling as text would show.
        byte[] picture = [0, 255, 128, 10];
        _lua.SetGlobal("picture", picture);
        Assert.That(_lua.Run("return pb2.decode('Proto50200006', pb2.encode('Proto50200006', { content = picture })).content == picture")[0], Is.True);
    }

    [Test]
    public void A_window_that_listens_again_learns_that_its_first_one_still_does()
    {
        var errors = ErrorLog.Collect();
        _lua.Run("""
            first, second = {}, {}
            LuaUtil.addLuaMsg(1, first, print)
            LuaUtil.addLuaMsg(1, first, print)
            LuaUtil.addLuaMsg(1, second, print)
            """, "chat");
        Assert.That(errors, Has.Count.EqualTo(1).And.Some.StartsWith("chat:4: this function hears message 1 already"));
        Assert.That(LuaUtil.getLusMsgOperate(1), Has.Count.EqualTo(1));
    }
}
