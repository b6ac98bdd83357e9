/*
 * Decodes short configuration texts into table classes, then checks the values that LuaConfigUtil,
 * CommonConfig and others fetch from global Lua functions. Those tests go through the shared
 * LuaManager: scripts are handed over before buildLua or run in its state afterwards, and the
 * manager is disposed at the end so that the next user starts anew. Answers from scripts are kept
 * after the first question, so much of the checking is about when a kept answer may be used and
 * when it must be dropped.
 */
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>Configuration: the framework's own tables, and what it reads of the scripts'.</summary>
[Fresh]
public class ConfigTests
{
    private readonly List<string> _errors = ErrorLog.Collect();

    /// <summary>
    /// An exception from decodeFromStr passes straight to the caller. Problems that decoding merely
    /// reports land in _errors instead.
    /// </summary>
    private static T Table<T>(string text) where T : IConfigDataBase, new()
    {
        var table = new T();
        table.decodeFromStr(text);
        return table;
    }

    [Test]
    public void Tables_read_their_formats()
    {
        // "5" and " 5" are read as the same number, so the later text replaces the earlier and one
        // duplicate is reported. The bare 8 becomes the text "8".
        Assert.That(Table<ErrorCodeConfigData>("""{"5":"a"," 5":"b","7":8}""").configs, Is.EqualTo(new Dictionary<int, string> { [5] = "b", [7] = "8" }));
        Assert.That(_errors, Is.EqualTo(new[] { "error.json有ID重复 5" }));

        // Box 1 has neither entry and takes both base values, box 2 lacks only its center, and an
        // unknown id gives null instead of a default.
        var boxes = Table<BodilyConfigData>("""{"1":{},"2":{"size":[1,2.5,3]}}""");
        Assert.That((boxes.getConfig("1")!.size, boxes.getConfig("2")!.center), Is.EqualTo((AnConst.BASE_SIZE, AnConst.BASE_CENTER)));
        Assert.That((boxes.getConfig("2")!.size.Y, boxes.getConfig("3")), Is.EqualTo((2.5f, (BodilyConfigStruct?)null)));

        // After the id come pairs of old and new name. A last name without a partner stands for
        // itself, and so does a name with no entry or an id with no row. Row 33 shows that ids are
        // compared whole: asking 3 for "a" must not find "z".
        var others = Table<IosReplaceConfigData>("2,a,x,b,y,odd\r\n7\r\n3\r\n33,a,z");
        Assert.That(new[] { (2, "a"), (2, "b"), (2, "odd"), (3, "a"), (33, "a"), (9, "a") }.Select(ask => others.getReplaceName(ask.Item1, ask.Item2)),
            Is.EqualTo(new[] { "x", "y", "odd", "a", "z", "a" }));

        // "B" is listed by both modules and stays with the first; a window that no module lists
        // gives null.
        var modules = Table<ModuleReData>("""{"first":{"wins":["A","B"]},"second":{"wins":["B","C"]}}""");
        Assert.That(new[] { "B", "C", "D", "B" }.Select(modules.getModuleByWin), Is.EqualTo(new[] { "first", "second", null, "first" }));

        // Lines are cut at the line feed alone, so the carriage return stays in the value, while
        // empty lines are dropped.
        Assert.That(Table<RoleConfigData>("bad\r\n\nworse\r\n").list, Is.EqualTo(new[] { "bad\r", "worse\r" }));
        // The number 0.99 is kept as text, and a null entry does not stop the decoding.
        Assert.That(Table<DollarConfigData>("""{"x":{"name":"gem","money":6,"money2":0.99,"google_buy_id":null}}""").list[0].money2, Is.EqualTo("0.99"));

        // Fractions become whole numbers by rounding halves to the even neighbour, so 2.5 gives 2
        // and 3.5 gives 4. Numbers written as text are read too, and neither a null sound nor a
        // kind of "loud" makes the table fail.
        var sounds = Table<SoundConfigData>("""{"a":{},"b":{"player_id":2.5,"px":"12","delay_time":0.25},"c":{"kind":"loud"},"none":null,"d":{"player_id":3.5}}""").configs;
        Assert.That((sounds["a"].fileName, sounds["b"].player_id, sounds["b"].px, sounds["b"].delay_time, sounds["d"].player_id), Is.EqualTo(((string?)null, 2, 12, 0.25f, 4)));

        // The duplicate reported by the error code table above is still in the list and would
        // spoil the comparison below.
        _errors.Clear();
        // Only the first equals sign splits a line, so 8 keeps the one in its value. The later 7
        // replaces the earlier and is reported. "#1=no", "nine=9" and "nothing" leave no entry,
        // and the three together give a single report.
        var texts = Table<LangConfigData>("#1=no\n 7 =a\\nb%3Dc=d\n8=[url=x]go\nnine=9\nnothing\n7=again\n").lanDic;
        Assert.That(texts, Is.EqualTo(new Dictionary<int, string> { [7] = "again", [8] = "[url=x]go" }));
        Assert.That(_errors.Select(static error => error.Split(' ')[0]), Is.EqualTo(new[] { "lang.json有错误", "lang.json有ID重复" }));
    }

    /// <summary>
    /// The types come as values here, so the table is made by Activator and not by Table. Most of
    /// these texts are valid JSON whose shape is wrong, such as a size of two numbers where three
    /// are needed.
    /// </summary>
    [TestCase("""{"1":{"name":"gem"}}""", typeof(DollarConfigData))]
    [TestCase("""{"1":{}}""", typeof(ModuleReData))]
    [TestCase("""{"x":"text"}""", typeof(ErrorCodeConfigData))]
    [TestCase("""{"1":{"size":[1,2]}}""", typeof(BodilyConfigData))]
    [TestCase("""{"1":{"center":5}}""", typeof(BodilyConfigData))]
    [TestCase("""[{"p":1}]""", typeof(BusConfigData))]
    [TestCase("ab", typeof(IosReplaceConfigData))]
    [TestCase("[]", typeof(FirstConfigData))]
    public void A_text_of_another_form_is_refused(string text, Type table) =>
        Assert.That(() => ((IConfigDataBase)Activator.CreateInstance(table)!).decodeFromStr(text), Throws.Exception);

    [Test]
    public void A_value_is_asked_for_once_and_none_is_taken_for_another()
    {
        // Each wrapped function notes its arguments, joined by spaces, before it answers. Ids have
        // to arrive as Lua integers: 7 then gives 14, while anything else gives 1.5.
        LuaManager.getInstance().onDecompress("base.lua", Encoding.UTF8.GetBytes("""
            asked = {}
            local function ask(name, answer)
                _G[name] = function(...)
                    asked[#asked + 1] = table.concat({ ... }, " ")
                    return answer(...)
                end
            end
            ask("getConfigInLuaInt", function(_, a, b) if b ~= "none" then return math.type(a) == "integer" and a * 2 or 1.5 end end)
            ask("getConfigInLua", function(_, a) return a == 1 and "text" or nil end)
            ask("getConfigInLuaLen", function() return 3 end)
            ask("getConfigInLuaContain", function(_, a) return a ~= nil end)
            function Asked() local all = table.concat(asked, ", ") asked = {} return all end
            """));
        LuaManager.getInstance().buildLua();
        string Asked() => (string)LuaManager.getInstance().lua!.Run("return Asked()")[0]!;

        // The second round repeats the first and must get the same answers without a new question.
        for (var i = 0; i < 2; i++)
        {
            Assert.That((LuaConfigUtil.getConfigInt("t", 7, "level"), LuaConfigUtil.getConfigInt("t", -1, "level")), Is.EqualTo((14, -2)));
            // An answer of nil becomes 0, and that is kept as well: "t 7 none" is noted once for
            // both rounds.
            Assert.That((LuaConfigUtil.getConfigFloat("t", "speed", "arr", 2), LuaConfigUtil.getConfigInt("t", 7, "none")), Is.EqualTo((1.5f, 0)));
            Assert.That((LuaConfigUtil.getConfigString("t", 1), LuaConfigUtil.getConfigString("t", "1")), Is.EqualTo(("text", (string?)null)));
            Assert.That((LuaConfigUtil.getConfigLen("t", 7, "exits"), LuaConfigUtil.hasConfig("t"), LuaConfigUtil.hasConfig("t", "x")), Is.EqualTo((3, false, true)));
        }
        // Nine questions for eighteen calls. "t 1" stands there twice because the number 1 and the
        // text "1" are kept apart.
        Assert.That(Asked(), Is.EqualTo("t 7 level, t -1 level, t speed arr 2, t 7 none, t 1, t 1, t 7 exits, t, t x"));

        // Both paths would read tb_x_y_z if their parts were joined by underscores, so the second
        // would get the kept answer of the first.
        LuaConfigUtil.getConfigString("tb_x", "y", "z");
        LuaConfigUtil.getConfigString("tb", "x_y", "z");
        Assert.That(Asked(), Is.EqualTo("tb_x y z, tb x_y z"));
        LuaManager.getInstance().dispose();
    }

    [Test]
    public void A_missing_function_is_asked_again_later()
    {
        var host = LuaManager.getInstance();
        host.buildLua();
        // With no such functions in the state, the defaults come back but must not be kept, or the
        // functions defined next would never be asked.
        Assert.That((LuaConfigUtil.getConfigInt("t", 1), CommonConfig.getNeverRemoveWindow()), Is.EqualTo((0, new List<string>())));
        host.lua!.Run("function getConfigInLuaInt() return 4 end Lua_WindowUtil = { neverRemoveWin = function() return { 'Main', 'Chat' } end }");
        Assert.That((LuaConfigUtil.getConfigInt("t", 1), CommonConfig.getNeverRemoveWindow()), Is.EqualTo((4, new List<string> { "Main", "Chat" })));
        // Once the scripts have answered, callers share one list object, so a change made by one
        // is seen by the others.
        Assert.That(CommonConfig.getNeverRemoveWindow(), Is.SameAs(CommonConfig.getNeverRemoveWindow()));
        host.dispose();
    }

    /// <summary>As when a downloaded version can't start, and that of the package takes its place.</summary>
    [Test]
    public void Nothing_that_scripts_have_told_outlives_them()
    {
        // The second start must show 5 throughout; a 3 left anywhere means that a kept answer
        // survived dispose.
        Assert.That(new[] { Told(3), Told(5) }, Is.EqualTo(new[] { "3 3 3 3 Window3", "5 5 5 5 Window5" }));

        static string Told(int value)
        {
            var host = LuaManager.getInstance();
            // With two dollar signs only double braces insert a value, which leaves the single
            // braces of the Lua tables as they are.
            host.onDecompress("base.lua", Encoding.UTF8.GetBytes($$"""
                function getConfigInLuaInt() return {{value}} end
                function getConfigInLuaLen() return {{value}} end
                function getConfigInLuaContain() return true end
                Lua_WindowUtil = { neverRemoveWin = function() return { "Window{{value}}" } end }
                """));
            host.buildLua();
            host.lua!.Run("LuaUtil.setValue(399)");
            var numbers = TextTweenDefine.getInstance();
            // Each part goes through a different class that reads from the scripts, and the text
            // must be complete before dispose ends the state.
            var told = $"{numbers.spriteMaxNubmer} {numbers.spritePreWidth.Count} {ItemConfigData.getItemConfig(1).type} {MonsterData.getMonsterTypeById(1)} {CommonConfig.getNeverRemoveWindow()[0]}";
            host.dispose();
            return told;
        }
    }
}
