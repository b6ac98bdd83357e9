/*
 * Follows the shared LuaManager from the first script to dispose. Start hands over a script as
 * base.lua and then reports the main script as loaded, which makes the manager run initLua if
 * there is one. Begin listens for the two start messages and notes them in _heard, while _errors
 * gathers what is logged. Since the manager is a single instance, End disposes it after each test.
 */
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>The one state of the scripts: how it begins, what it hears and how it ends.</summary>
[Fresh]
public class HostTests
{
    private static LuaManager Host => LuaManager.getInstance();

    private readonly List<string> _heard = [];
    private readonly List<string> _errors = ErrorLog.Collect();

    [SetUp]
    public void Begin()
    {
        // The loop variable is new in each round, so each listener notes its own name, in the
        // order in which the messages are raised.
        foreach (var name in new[] { "userInfoComplete", "LuaInitComplete" })
            MsgUtil.addEventListener(name, _ => _heard.Add(name));
        new SceneObject("Main Camera").Add<Camera>();
    }

    [TearDown]
    public void End() => Host.dispose();

    private static void Start(string script)
    {
        Host.onDecompress("base.lua", Encoding.UTF8.GetBytes(script));
        Host.onLuaMainLoaded("main", null, null);
    }

    /// <summary>
    /// A script without initLua still completes the start. Command 124 raises userInfoComplete,
    /// which comes first because initLua is still running. An error in initLua or in the syntax
    /// leaves no message at all, and the log must then name base.lua:1.
    /// </summary>
    [TestCase("function initLua() end", ExpectedResult = "LuaInitComplete")]
    [TestCase("function initLua() LuaUtil.setValue(124) end", ExpectedResult = "userInfoComplete LuaInitComplete")]
    [TestCase("", ExpectedResult = "LuaInitComplete")]
    [TestCase("function initLua() error('broken') end", ExpectedResult = "", Description = "the error shows, the start window does not")]
    [TestCase("function (", ExpectedResult = "")]
    public string The_scripts_begin_once(string script)
    {
        Assert.That(Host.getStackInfo(), Is.EqualTo("lua not create"));
        Start(script);
        Host.addLuaTimer();
        // A second report of the same main script must not start anything again, or the names
        // would appear twice in the result.
        Host.onLuaMainLoaded("main", null, null);
        Assert.That(_errors, _heard.Count == 0 ? Has.Some.Contains("base.lua:1") : Is.Empty);
        return string.Join(' ', _heard);
    }

    [Test]
    public void Frames_reach_the_scripts_until_the_end()
    {
        Start("""
            count = 0
            function initLua() end
            function getTraceback() return "here" end
            function LuaGC() error("full") end
            owner = {}
            function owner.hear(self, payload) if self == owner then count = count + payload end end
            """);
        // Reads the first result, so a chunk run only for its effect ends with "return 0".
        object Run(string code) => Host.lua!.Run(code)[0]!;
        // Adding the same function with the same table again returns the listener that is already
        // there, so a payload of 2 gives a count of 2 and not 4.
        Assert.That(Run("return MsgUtil.addEventListener('A', owner, owner.hear) == MsgUtil.addEventListener('A', owner, owner.hear)"), Is.EqualTo(true));
        MsgUtil.callFunc("A", 2);
        Assert.That(Run("return count"), Is.EqualTo(2), "one listener, with its table");
        // Without a table the function gets the payload as its first argument. A payload of 1 then
        // adds 1 through owner.hear and 10 through plain: 2 + 11 = 13.
        Run("plain = function(payload) count = count + payload * 10 end return MsgUtil.addEventListener('A', plain)");
        MsgUtil.callFunc("A", 1);
        Assert.That(Run("MsgUtil.removeEventListener('A', plain) return count"), Is.EqualTo(13));
        MsgUtil.callFunc("A", 1);
        // Without a function, all listeners of the name go, so the count stays at the 14 reached
        // by the call before.
        Run("MsgUtil.removeEventListener('A') return 0");
        MsgUtil.checkDispose();
        MsgUtil.callFunc("A", 1);
        Assert.That(Run("return count"), Is.EqualTo(14));

        Assert.That(Host.getStackInfo(), Is.EqualTo("here"));
        Host.luaGC(null);
        Assert.That(_errors, Has.Count.EqualTo(1).And.Some.Contains("full"), "a failing script keeps the memory from nothing");
        Host.dispose();
        // A second dispose must do nothing, and a frame after it must not reach the closed state.
        // Lookups then give null.
        Host.dispose();
        Loop.Frame();
        Assert.That((Host.getFuntion("initLua"), Host.getTable("owner")), Is.EqualTo(((LuaFunction?)null, (LuaTable?)null)));
    }

    [Test]
    public void A_late_answer_does_not_write_into_the_next_window()
    {
        BuildSceneUtil.buildScene();
        // The type must be registered for the pool, since the test relies on make handing out the
        // same Button again.
        PoolManager.getInstance().registPoolableType(typeof(Button), 5);
        Start("""
            function make(text) return UICreate.createButton(nil, text, 0, 0, 100, 40) end
            first = make("first")
            caption = first.txt
            """);
        object? Run(string code) => Host.lua!.Run(code)[0];
        var button = (Button)Run("return first")!;
        PoolManager.getInstance().returnPoolObject(button);
        Assert.That(Run("first.label = 'closing' return first.label"), Is.EqualTo("closing"), "who cleans up may still touch it");

        // The C# object is the same, but Lua gets a new handle for it. The old handle and the
        // caption reached through it count as given back from here on.
        Run("second = make('second') return 0");
        Assert.That(Run("return second"), Is.SameAs(button));
        Loop.Frame();
        // Four kinds of late use, five times each, log four errors and not twenty. None of them
        // stops the script, and none changes the second window: reading the old label gives nil.
        for (var i = 0; i < 5; i++)
            Run("first.label = 'late' caption.text = 'late' first:setDepth(7) first:dispose() return 0");
        Assert.That(Run("return second.label .. second.txt.text .. tostring(first.label) .. tostring(first == second)"), Is.EqualTo("secondsecondnilfalse"));
        Assert.That(_errors, Has.Count.EqualTo(4).And.Some.StartsWith("code:1: TextField.text is used on an object that was given back"));

        // Here the button lies in the pool when the old handle is used. That adds the fifth error,
        // and the click function must not be waiting on the button when it becomes the third
        // window.
        PoolManager.getInstance().returnPoolObject(button);
        Loop.Frame();
        Run("second:addClickFuntion(print) third = make('third') return 0");
        Assert.That((button.label, _errors.Count), Is.EqualTo(("third", 5)), "nor into one that waits for its window");
    }
}
