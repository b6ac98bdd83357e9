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
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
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

    private object? Run(string code) => _lua.Run(code).FirstOrDefault();

    [Test]
    public void Every_number_can_be_asked_and_told_without_harm()
    {
        // Errors of the script are fine, anything that escapes it is not.
        Run("""
            for i = -5, 800 do
                pcall(LuaUtil.getValue, i)
                -- 61 ends the program, 320 takes all settings away.
                if i ~= 61 then
                    for _, value in ipairs({ "x", 1, true, {} }) do
                        pcall(LuaUtil.setValue, i, value)
                    end
                    pcall(LuaUtil.setValue, i)
                end
            end
            """);
        Assert.That(Run("return LuaUtil.getValue(31)"), Is.EqualTo(1));
        Assert.That(LuaUtil.CommandNumbers, Has.Count.EqualTo(239));
    }

    [TestCase("getValue(3)", null)]
    [TestCase("getValue(4)", "")]
    [TestCase("getValue(13)", false)]
    [TestCase("getValue(29)", -1.0)]
    [TestCase("getValue(90).x", -9999.0)]
    [TestCase("#getValue(60)", 6.0)]
    [TestCase("setValue(23, nil)", true)]
    [TestCase("setValue(24, 1234567890123456)", "1234567890123456")]
    [TestCase("setValue(22, 'a\\0\\255')", 3.0)]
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

    [Test]
    public void Numbers_cross_the_border_in_any_form()
    {
        Run("LuaUtil.setValue(389, '0.5') LuaUtil.setValue(396, 3.0) LuaUtil.setValue(13, '30')");
        Assert.That((TextTweenDelay.getInstance().multiple, TextTweenDelay.getInstance().checkTextCount, LoadRequest.TIME_OUT), Is.EqualTo((0.5f, 3, 30f)));
        Assert.That(() => Run("LuaUtil.setValue(13, '2.5')"), Throws.TypeOf<LuaException>());
        Assert.That(() => Run("LuaUtil.setValue(662, 5)"), Throws.TypeOf<LuaException>(), "a number is no colour");
        Run("LuaUtil.setValue(662, Color(1, 0.5, 0, 1))");
        Assert.That(SceneLook.FogColor, Is.EqualTo(new Color(1, 0.5f, 0)));
    }

    [Test]
    public void A_hook_leaves_nothing_behind()
    {
        var before = _lua.ReferenceCount;
        Run("""
            heard = 0
            local request = { key = "k", index = 21, func = function(owner, param, way) heard = heard + param * way.x end, classTab = {}, param = 2 }
            LuaUtil.setValue(500, request)
            """);
        UiEvents.PointerMoved!(new Vector2(3, 0));
        Assert.That(Run("return heard"), Is.EqualTo(6));
        Run("LuaUtil.setValue(501, { key = 'k', index = 21 })");
        Assert.That(UiEvents.PointerMoved, Is.Null);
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
        for (; now < 2; now += 0.1)
            Loop.Frame();
        Assert.That(Scenes.FindObject("thing")!.Position, Is.EqualTo(new Vector3(3, 2, 1)));
        Assert.That(Run("return ended"), Is.EqualTo(7));
    }
}
