/*
 * Checks formulas, time texts and the Utils functions mostly the way scripts reach them: Run
 * executes a line of Lua in a new LuaState and hands back its first result. Begin must touch a
 * client class before it creates that state, and End disposes the state. The sky, text and shader
 * tests also call the C# side directly, where object identity and leftover caches matter.
 */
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

    /// <summary>
    /// Further results are dropped, and a script that returns nothing gives null.
    /// </summary>
    private object? Run(string code) => _lua.Run(code).FirstOrDefault();

    /// <summary>
    /// Powers group from the left, so 2^3^2 is 8^2 = 64 and not 512. '#' rounds 3.5 down to 3 and
    /// '$' rounds it up to 4; '@' rounds to the places on its left, with halves going away from
    /// zero on both sides. A minus after another operator doesn't bind to its operand: y*-z gives
    /// -3, as y*0-z would, not -6. -7%3 is -1, where Lua itself gives 2. Text that holds a number
    /// counts as that number.
    /// </summary>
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

    /// <summary>
    /// The same class takes a .NET dictionary instead of a Lua table, and a minus behind an
    /// operator works as it does for scripts: 4*0-2 is -2.
    /// </summary>
    [Test]
    public void A_formula_serves_the_framework_with_its_own_tables() => Assert.That(
        FormulaUtil.createFormula("(lv + 1) * -2").getRsValue(new Dictionary<string, object> { ["lv"] = 3 }), Is.EqualTo(-2));

    [Test]
    public void A_broken_formula_or_a_missing_variable_is_an_error_of_the_script()
    {
        // An open bracket is found when the formula is created, while a missing variable shows
        // only when the value is asked for. Both must reach the caller as LuaException.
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
    [TestCase("transSeconds15(90061, true)", "1111")]
    [TestCase("transSeconds15(0, true)", "0")]
    [TestCase("transSeconds3(90061, true)", "2511")]
    [TestCase("transSeconds3(3599, false)", "59")]
    [TestCase("transSeconds14(59)", "")]
    [TestCase("transSeconds14(86400 * 29)", "29")]
    [TestCase("secondFill(-5, 3, '0')", "0-5")]
    [TestCase("secondFill('abc', 2, '0')", "abc")]
    [TestCase("secondFill('', 3, '')", "")]
    public void A_time_reads(string call, string text) => Assert.That(Run($"return TimeTransform.getInstance():{call}"), Is.EqualTo(text));

    [Test]
    public void A_moment_follows_the_clock_of_its_own_day()
    {
        // Kept for the finally block, since the variable belongs to the whole process and would
        // shift the times of other tests.
        var zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            // London had summer time all through 1970.
            Environment.SetEnvironmentVariable("TZ", "Europe/London");
            // TimeZoneInfo keeps the local zone once it has been read, so the new variable has no
            // effect until the cache is cleared.
            TimeZoneInfo.ClearCachedData();
            if (TimeZoneInfo.Local.Id != "Europe/London")
                Assert.Ignore("This system's time zone can't be changed for a test.");
            // The first moment is in January (06:13 UTC, no shift), the second in June (20:53 UTC,
            // one hour added). An offset taken once from 1970 would make the first 07:13.
            Assert.That(Run("return TimeTransform.getInstance():transSeconds8(1610000000, 'HH:mm') .. TimeTransform.getInstance():transSeconds8(1625000000, ' HH:mm')"),
                Is.EqualTo("06:13 21:53"));
            // This function takes the seconds as text, too.
            Assert.That(Run("return TimeTransform.getFormatNormalTime2('1610000000')"), Is.EqualTo("2021/01/07 06:13:20"));
        }
        finally
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>
    /// Days count only when full: one second short of three gives 2. GetStrJsonValue hands back the
    /// whole input if it isn't JSON or lacks the key, and a doubled key is no error. LShift works
    /// on 32 bits, where a shift by 33 is a shift by 1, whereas Band and GetbitValue reach beyond
    /// them. RShift keeps the sign. A colour part of 0.5 is 127.5 of 255 and rounds up to 80 in
    /// hex.
    /// </summary>
    [TestCase("GetDaysSpan(100, 100 + 86400 * 3 - 1)", 2)]
    [TestCase("Ckeditor('<b>bold</b> <i')", "bold <i")]
    [TestCase("GetViewNameFromUIPath('/bag/main')", "bag")]
    [TestCase("GetStrJsonValue('{\"a\":5,\"b\":null}', 'a')", "5")]
    [TestCase("GetStrJsonValue('{\"id\":1e+15}', 'id')", "1000000000000000")]
    [TestCase("GetStrJsonValue('nothing', 'a')", "nothing")]
    [TestCase("GetStrJsonValue('{\"a\":1,\"a\":2}', 'b')", "{\"a\":1,\"a\":2}")]
    [TestCase("ColorToHex(Color(0.5, 0, 0, 1))", "800000FF")]
    [TestCase("AndOperation(-1, '-2')", -2)]
    [TestCase("RShift(-8, 1)", -4)]
    [TestCase("LShift(1, 33)", 2)]
    [TestCase("GetbitValue('-1', 0)", 1)]
    [TestCase("GetbitValue('1', 62)", 0)]
    [TestCase("GetbitValue('x', 0)", 0)]
    [TestCase("High64(-2, 64)", -2)]
    [TestCase("Band(0xffffffffff, 0x0ff0000000f)", 0x0ff0000000fL)]
    [TestCase("ColorToHex(Utils.HexToColor('ff000080'))", "FF000080")]
    [TestCase("UnicodeToUtf8('\\\\u4f60!')", "你!")]
    [TestCase("RectIntersectPoint(0, 0, 2, 2, 2, 0)", true)]
    [TestCase("GetMD5HashCode('abc')", "900150983cd24fb0d6963f7d28e17f72")]
    [TestCase("ComputeMD5('none')", "")]
    public void A_value_turns_into(string call, object value) => Assert.That(Run($"return Utils.{call}"), Is.EqualTo(value));

    [Test]
    public void The_sky_comes_back_as_it_was_before_the_last_change()
    {
        Run("""
            a, b = SceneObject('a'), SceneObject('b')
            Utils.SetLocalPosition(a, 1, 2, 3) Utils.SetParent(b, a) Utils.SetLocalScale(a, 2, 2, 2)
            """);
        Assert.That(Run("return Utils.GetTransformLocalValue(a, 1, 2) + Utils.GetTransformValue(b, 3, 1) + Utils.GetTransformLocalValue(a, 4, 1)"), Is.EqualTo(3));
        Assert.That(Run("return Utils.GetGameObjectPath(b) .. ContainerUtil.genName(b, 'a') .. ContainerUtil.genName(b, '-')"), Is.EqualTo("/a/bba/b"));
        // Both materials have the same shader, so only their identity tells them apart below.
        var (first, second) = (new Material(Shader.Find("Sky")!), new Material(Shader.Find("Sky")!));
        Utils.SetSkyBox(first);
        Utils.SetSkyBox(second);
        // Setting null is a change like any other: reverting brings back the second material, not
        // the first, and nothing is remembered afterwards.
        Utils.SetSkyBox(null);
        Utils.RevertSkyBox();
        Assert.That((SceneLook.Sky, Utils.GetLastSkyBox()), Is.EqualTo((second, (Material?)null)));
    }

    [Test]
    public void Texts_for_people_and_for_logs()
    {
        // Amounts have at least two digits, and UrlEncode turns even plain letters into percent
        // codes.
        Assert.That((DataUtils.ToMoneyForm(7), DataUtils.ToMoneyForm(1234567), DataUtils.UrlEncode("A\n")), Is.EqualTo(("07", "1,234,567", "%41%0a")));
        Assert.That((UtilArray.ToStringEx(new[] { 1, 2 }), UtilArray.ToStringEx(new Queue<int>()), UtilArray.Last(new Queue<int>([1, 2]))), Is.EqualTo(("{1,2,}", "{}", 2)));
        Assert.That(UtilArray.ListToJson([new { a = "x/\"", b = true, c = 1.5f }], "list"), Is.EqualTo("""{"list":[{"a":"x////"","b":true,"c":1.5}]}"""));
        Assert.That((Utils.toSizeM(1536 * 1024), Utils.RemoveNumber("lv12"), Utils.RemoveNotNumber("lv1x2")), Is.EqualTo(("1.50", "lv", "12")));
        // The first value of a key wins, a part after a second '=' is dropped, and pieces that are
        // empty or have no '=' are skipped.
        Assert.That(Utils.getDic("a=1;b=2=x;;a=3;z", ';', '=', false), Is.EqualTo(new Dictionary<string, string> { ["a"] = "1", ["b"] = "2" }));
        var texts = StringCache.getInstance();
        // The key alone decides: the second call gets the stored "ab" although its own arguments
        // would give something else. The order of the two calls matters.
        Assert.That((texts.getCacheString("k", StringCache.LINK_STR_Profile, "a", "b"), texts.getCacheString("k", StringCache.LINK_STR_NONE, "z")), Is.EqualTo(("ab", "ab")));
        texts.resetString("k", "s", "new");
        Assert.That(texts.getCacheString("k", "s", StringCache.LINK_AUDIO_URL, "bell"), Is.EqualTo("/audio/bell.ab"));
    }

    [Test]
    public void Stone_melts_again_and_a_hidden_container_is_found()
    {
        // The object is inactive when the effects are enabled again, so a search among active
        // objects only would miss it. With no ground below the point, the height is -9999999.
        var result = Run("""
            local thing = SceneObject("texiao")
            Utils.SceTexiaoEnable(false)
            local hidden = thing.active
            Utils.SceTexiaoEnable(true)
            return tostring(hidden) .. tostring(thing.active) .. Utils.GetGroundY3(Vector3(0, 5, 0), 0.1, 100, 10)
            """);
        Assert.That(result, Is.EqualTo("falsetrue-9999999.0"));

        // Setting the stone shader returns a list of what was there before, and setShaderList
        // needs it to undo the change. The material is fetched anew each time, and the shader must
        // be the very same object at the end.
        var model = Primitive.Create(PrimitiveKind.Cube);
        var before = model.Get<MeshRenderer>()!.Materials[0]!.Shader;
        var list = Utils.setPetrifactionShader(model, null, 2, 1, isStringList: true);
        Assert.That(model.Get<MeshRenderer>()!.Materials[0]!.Shader, Is.Not.SameAs(before));
        Utils.setShaderList(model, null, 2, list);
        Assert.That(model.Get<MeshRenderer>()!.Materials[0]!.Shader, Is.SameAs(before));
    }
}
