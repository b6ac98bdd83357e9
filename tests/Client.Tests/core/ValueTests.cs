using Engine;

namespace Client.Tests;

/// <summary>Formulas, times and texts as scripts use them.</summary>
[Fresh]
public class ValueTests
{
    private LuaState _lua = null!;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        // Scripts see the client's classes from its first use on.
        GlobalVar.roleId = 0;
        _lua = new LuaState(static _ => null);
        _lua.Start();
    }

    [TearDown]
    public void End() => _lua.Dispose();

    private object? Run(string code) => _lua.Run(code).FirstOrDefault();

    [TestCase("x + y * z", 7)]
    [TestCase("(x+y)*z", 9)]
    [TestCase("x*y^z", 8)]
    [TestCase("2^3^2", 64)]
    [TestCase("((x+y)*(z-x))/2", 3)]
    [TestCase("#(7/y)", 3)]
    [TestCase("$(7/y)", 4)]
    [TestCase("2@2.345", 2.35f)]
    [TestCase("2@(0-2.345)", -2.35f)]
    [TestCase("-z", -3)]
    [TestCase("y*-z", -3)]
    [TestCase("-7%3", -1)]
    [TestCase("(x+y)", 3)]
    [TestCase("((z))", 3)]
    [TestCase("(x)y", 0)]
    [TestCase("", 0)]
    [TestCase("text", 12.5f)]
    public void A_formula_gives(string formula, float value) => Assert.That(
        Run($"return FormulaUtil.createFormula('{formula}'):getRsValue({{ x = 1, y = 2, z = 3, text = '12.5' }})"), Is.EqualTo(value).Within(1e-5));

    [Test]
    public void A_broken_formula_or_a_missing_variable_is_an_error_of_the_script()
    {
        Assert.That(() => Run("FormulaUtil.createFormula('(x+y')"), Throws.TypeOf<LuaException>());
        Assert.That(() => Run("FormulaUtil.createFormula('q+1'):getRsValue({})"), Throws.TypeOf<LuaException>());
    }

    // Without a language table the words are empty.
    [TestCase("transSeconds6(3725, false, true)", "01:02:05")]
    [TestCase("transSeconds6(125, true, false)", "00:02")]
    [TestCase("transSeconds6(-5, false, true)", "00:00")]
    [TestCase("transSeconds9(3725)", "010205")]
    [TestCase("transSeconds1(90061, true)", "1111")]
    [TestCase("transSeconds1(59, false)", "")]
    [TestCase("transSeconds12(3600)", "10")]
    [TestCase("transSeconds11(90061)", "1111")]
    [TestCase("transTimeLeft(7300)", "2")]
    [TestCase("transSeconds4(86399)", "23:59:59")]
    [TestCase("transSeconds2(691199)", "7")]
    [TestCase("secondFill(-5, 3, '0')", "0-5")]
    public void A_time_reads(string call, string text) => Assert.That(Run($"return TimeTransform.getInstance():{call}"), Is.EqualTo(text));

    [Test]
    public void A_moment_follows_the_clock_of_its_own_day()
    {
        var zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            // London had summer time all through 1970.
            Environment.SetEnvironmentVariable("TZ", "Europe/London");
            TimeZoneInfo.ClearCachedData();
            if (TimeZoneInfo.Local.Id != "Europe/London")
                Assert.Ignore("This system's time zone can't be changed for a test.");
            Assert.That(Run("return TimeTransform.getInstance():transSeconds8(1610000000, 'HH:mm') .. TimeTransform.getInstance():transSeconds8(1625000000, ' HH:mm')"),
                Is.EqualTo("06:13 21:53"));
            Assert.That(Run("return TimeTransform.getFormatNormalTime2('1610000000')"), Is.EqualTo("2021/01/07 06:13:20"));
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            TimeZoneInfo.ClearCachedData();
        }
    }

    [TestCase("GetDaysSpan(100, 100 + 86400 * 3 - 1)", 2)]
    [TestCase("Ckeditor('<b>bold</b> <i')", "bold <i")]
    [TestCase("GetViewNameFromUIPath('/bag/main')", "bag")]
    [TestCase("GetStrJsonValue('{\"a\":5,\"b\":null}', 'a')", "5")]
    [TestCase("GetStrJsonValue('nothing', 'a')", "nothing")]
    [TestCase("GetStrJsonValue('{\"a\":1,\"a\":2}', 'b')", "{\"a\":1,\"a\":2}")]
    [TestCase("ColorToHex(Color(0.5, 0, 0, 1))", "800000FF")]
    [TestCase("AndOperation(-1, '-2')", -2)]
    [TestCase("RShift(-8, 1)", -4)]
    [TestCase("LShift(1, 33)", 2)]
    [TestCase("GetbitValue('-1', 0)", 1)]
    [TestCase("GetbitValue('1', 62)", 0)]
    public void A_value_turns_into(string call, object value) => Assert.That(Run($"return Utils.{call}"), Is.EqualTo(value));

    [Test]
    public void Stone_melts_again_and_a_hidden_container_is_found()
    {
        var result = Run("""
            local thing = SceneObject("texiao")
            Utils.SceTexiaoEnable(false)
            local hidden = thing.active
            Utils.SceTexiaoEnable(true)
            return tostring(hidden) .. tostring(thing.active) .. Utils.GetGroundY3(Vector3(0, 5, 0), 0.1, 100, 10)
            """);
        Assert.That(result, Is.EqualTo("falsetrue-9999999.0"));

        var model = Primitive.Create(PrimitiveKind.Cube);
        var before = model.Get<MeshRenderer>()!.Materials[0]!.Shader;
        var list = Utils.setPetrifactionShader(model, null, 2, 1, isStringList: true);
        Assert.That(model.Get<MeshRenderer>()!.Materials[0]!.Shader, Is.Not.SameAs(before));
        Utils.setShaderList(model, null, 2, list);
        Assert.That(model.Get<MeshRenderer>()!.Materials[0]!.Shader, Is.SameAs(before));
    }
}
