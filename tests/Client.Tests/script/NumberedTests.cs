/*
 * Calls LuaUtil.getValue and setValue by number, mostly from Lua, and checks the answers, the
 * error texts and who releases a table that was handed over. Begin sets a culture with a decimal
 * comma, a main camera and a built scene before it starts the Lua state. Run gives back the first
 * result of a script, and most tests compare just that. The last two tests follow callbacks from
 * C# into Lua, through hooks, listeners and the end of a motion.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The numbered queries and commands as scripts use them.</summary>
[Fresh]
public class NumberedTests
{
    private LuaState _lua = null!;
    private readonly UserFolder _folder = new();
    private readonly List<string> _errors = ErrorLog.Collect();

    [SetUp]
    public void Begin()
    {
        // With a comma as decimal sign, code that reads or writes numbers by the current culture
        // would show itself: '0.5' from a script must still be a half.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = "," } };
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        _lua = new LuaState(static _ => null);
        _lua.Start();
    }

    [TearDown]
    public void End()
    {
        _lua.Dispose();
        _folder.Dispose();
    }

    /// <summary>
    /// Gives null both for a script that returns nil and for one that returns nothing.
    /// </summary>
    private object? Run(string code) => _lua.Run(code).FirstOrDefault();

    [Test]
    public void Every_query_answers_and_other_numbers_are_silent()
    {
        // Turns "4-17" into the fourteen numbers from 4 to 17, and "60" into itself. The hyphen
        // marks a run, so the list can't hold negative numbers.
        static IEnumerable<int> Numbers(string list) => list.Split(' ').SelectMany(static run =>
            run.Split('-') is [var from, var to] ? Enumerable.Range(int.Parse(from), int.Parse(to) - int.Parse(from) + 1) : [int.Parse(run)]);

        var queries = Numbers("1-2 4-17 19-27 29-32 50-54 60 70 90-92 101 103-106 108-123 151 153-157 159 162-165 180 200-207 209 220");
        // 806 numbers from -5 reach up to 800, the same span as the Lua loop below.
        var answered = Enumerable.Range(-5, 806).Where(static index => LuaUtil.getValue(index) != null).ToArray();
        // The two checks work in opposite directions: no number outside the list may answer, and
        // of those in the list only the few named next may stay silent. A new query has to be
        // entered here.
        Assert.That(answered, Is.SubsetOf(queries));
        Assert.That(queries.Except(answered), Is.SubsetOf(Numbers("9 30 51 54 103 105 111-112 114 220")), "what nobody has set yet");
        Assert.That(Run("for i = -5, 800 do LuaUtil.getValue(i) end"), Is.Null, "each answer can go to Lua");
    }

    /// <summary>
    /// A leading # asks for a length, so "#getValue(60)" runs as "return #LuaUtil.getValue(60)".
    /// The text 'a\0\255' has a zero byte and a byte that is not valid UTF-8, and must still count
    /// as 3. The two long numbers for isCompareLong differ by one just above 2^53, where doubles
    /// would make them equal. The ticks of a date are beyond that limit too and come back as text.
    /// </summary>
    [TestCase("getValue(3)", null)]
    [TestCase("getValue(4)", "")]
    [TestCase("getValue(13)", false)]
    [TestCase("getValue(29)", -1.0)]
    [TestCase("getValue(90).x", -9999.0)]
    [TestCase("#getValue(60)", 6.0)]
    [TestCase("setValue(23, nil)", true)]
    [TestCase("setValue(24, 1234567890123456)", "1234567890123456")]
    [TestCase("setValue(22, 'a\\0\\255')", 3.0)]
    [TestCase("setValue(151, 'a\\0\\255')", "b400e11f5b771d40145d1dc70b3d7b8c")]
    [TestCase("setValue(11, 5)", null)]
    [TestCase("setValue(327, { key = 'none', defaultValue = 3.0 })", 3.0)]
    [TestCase("setValue(637, { con = 5, ip = 'h', port = 1 })", false)]
    [TestCase("setValue(186, { type = 1, range = '0.5', isNotOverTouch = true, isNotMoveFingerId = false, isCheckUICollider = false })", 0.0)]
    [TestCase("setValue(154, { timeStr = '2020-01-02', data_type = 'yyyy-MM-dd' })", "637135200000000000")]
    [TestCase("isCompareLong('9007199254740993', '9007199254740992', 1)", true)]
    [TestCase("bytesToString(LuaUtil.stringToBytes('aGk=', 'base64'), 'utf8')", "hi")]
    [TestCase("getUIItemSize('nobody')", "0|0|0|0|0")]
    public void Answers(string call, object? answer) =>
        Assert.That(Run(call[0] == '#' ? $"return #LuaUtil.{call[1..]}" : $"return LuaUtil.{call}"), Is.EqualTo(answer));

    /// <summary>
    /// The reason is sought anywhere in the message.
    /// </summary>
    [TestCase("331, { key = 'a' }", "command 331: \"value\" is missing")]
    [TestCase("331, { key = 'a', value = 1.5 }", "command 331: \"value\" should be a whole number, not 1.5")]
    [TestCase("331, 'a'", "command 331: the value should be a table, not \"a\"")]
    [TestCase("155, {}", "command 155: the value should be a number, not a table")]
    [TestCase("60, 1", "command 60: the value should be true or false, not 1")]
    public void An_error_names_the_command_and_the_entry(string arguments, string reason) =>
        Assert.That(() => Run($"LuaUtil.setValue({arguments})"), Throws.TypeOf<LuaException>().With.Message.Contains(reason));

    /// <summary>
    /// Command 29 writes its answer into the table it was given, so releasing the table would take
    /// the answer from the script.
    /// </summary>
    [TestCase(444, "index = 2, aec = false", ExpectedResult = true)]
    [TestCase(735, "obj = 7, val = 'x'", ExpectedResult = true)]
    [TestCase(637, "con = 5, ip = 'h', port = 1", ExpectedResult = false)]
    [TestCase(29, "centerX = 0, centerY = 0, centerZ = 0, angle = 0, width = 2, height = 4", ExpectedResult = false, Description = "the answer is in it")]
    public bool A_table_is_released_by_those_who_are_done_with_it(int command, string entries)
    {
        var table = (LuaTable)Run($"return {{ {entries} }}")!;
        // Called from C# and not from a script, so that the test holds the same LuaTable and can
        // ask whether it was released.
        LuaUtil.setValue(command, table);
        return table.IsReleased;
    }

    [Test]
    public void Numbers_cross_the_border_in_any_form()
    {
        // Text becomes a float, 3.0 becomes the whole number 3, and '30' becomes a time limit.
        Run("LuaUtil.setValue(389, '0.5') LuaUtil.setValue(396, 3.0) LuaUtil.setValue(13, '30')");
        Assert.That((TextTweenDelay.getInstance().multiple, TextTweenDelay.getInstance().checkTextCount, LoadRequest.TIME_OUT), Is.EqualTo((0.5f, 3, 30f)));
        // Command 13 accepts '30' but wants a whole number, so '2.5' is refused even though the
        // limit is kept as a float.
        Assert.That(() => Run("LuaUtil.setValue(13, '2.5')"), Throws.TypeOf<LuaException>());
        // The kind of number matters to Lua: a range of 1 has to give a float and -1 an integer,
        // and math.type tells them apart where == would not.
        Assert.That(Run("""
            local function pick(range) return math.type(LuaUtil.setValue(186, { type = 1, range = range, isNotOverTouch = true, isNotMoveFingerId = false, isCheckUICollider = false })) end
            return pick(1) .. pick(-1)
            """), Is.EqualTo("floatinteger"));
        Run("LuaUtil.setValue(662, Color(1, 0.5, 0, 1))");
        Assert.That(SceneLook.FogColor, Is.EqualTo(new Color(1, 0.5f, 0)));
    }

    [Test]
    public void A_hook_or_listener_leaves_nothing_behind()
    {
        // Taken before the script runs, to be compared once hook and listeners are gone.
        var before = _lua.ReferenceCount;
        // Everything but heard is local, so after the chunk only the client could still hold the
        // functions and the request. One listener is removed by its function, the other by the key
        // that adding it returned.
        Run("""
            heard = 0
            local request = { key = "k", index = 21, func = function(owner, param, way) heard = heard + param * way.x end, classTab = {}, param = 2 }
            LuaUtil.setValue(500, request)
            local function hear(number) heard = heard + number end
            local function hearAsOwner(owner, number) heard = heard + number end
            MsgUtil.addEventListener("PLAIN", hear)
            local key = MsgUtil.addEventListener("OWNED", request, hearAsOwner)
            MsgUtil.callFunc("PLAIN", 10)
            MsgUtil.callFunc("OWNED", 100)
            MsgUtil.removeEventListener("PLAIN", hear)
            MsgUtil.removeEventListener("OWNED", key)
            """);
        // The hook adds param times way.x, 2 * 3 = 6, to the 10 and 100 of the listeners, which
        // makes 116.
        UiEvents.PointerMoved!(new Vector2(3, 0));
        Assert.That(Run("return heard"), Is.EqualTo(116));
        // Key and index are enough to find the hook again; the function need not be passed.
        Run("LuaUtil.setValue(501, { key = 'k', index = 21 })");
        Assert.That(UiEvents.PointerMoved, Is.Null);
        MsgUtil.checkDispose();
        // The order counts: first the collector finds wrappers that C# no longer holds, then their
        // finalizers run, and only then can ReleaseForgotten give up the references in Lua.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        _lua.ReleaseForgotten();
        Assert.That(_lua.ReferenceCount, Is.EqualTo(before));
    }

    [Test]
    public void A_motion_ends_at_its_target_and_says_so()
    {
        Run("""
            thing = SceneObject("thing")
            LuaUtil.fluxOper(1, thing, LuaUtil.Hash("time", 1, "oncomplete", LuaUtil.fluxAction(7, function(value) ended = value end)), { x = 3, y = "2", z = 1 })
            """);
        var now = 0.0;
        Clock.Source = () => now;
        // Steps of a tenth up to two seconds, twice the length of the motion.
        for (; now < 2; now += 0.1)
            Loop.Frame();
        // Compared without tolerance: the last step has to set the target itself, including the y
        // that was given as text.
        Assert.That(Scenes.FindObject("thing")!.Position, Is.EqualTo(new Vector3(3, 2, 1)));
        // The 7 given to fluxAction is handed to the function when the motion ends.
        Assert.That(Run("return ended"), Is.EqualTo(7));
    }
}
