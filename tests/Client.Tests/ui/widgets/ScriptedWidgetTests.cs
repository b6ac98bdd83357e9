/*
 * Drives widgets, windows and progress bars from Lua and checks what the scripts hear. Begin
 * starts a Lua state for each test and gives it an owner class, a list called heard and the
 * stage's window as a global. Scripts attach handlers that write to the list, the test clicks,
 * types or lets frames pass through the stage, and Heard fetches the list and empties it. Objects
 * made by a script come back to C# through a short "return" script.
 */
using Engine;

namespace Client.Tests;

/// <summary>Widgets in the hands of scripts.</summary>
[Fresh]
public class ScriptedWidgetTests
{
    private readonly Stage _stage = new();
    private readonly LuaState _lua = new(static _ => null);

    /// <summary>
    /// An owner writes its name and the argument, but leaves out userdata. So a click, which passes
    /// an object, gives "a", while a:hear "!" gives "a!".
    /// </summary>
    [SetUp]
    public void Begin()
    {
        _lua.Start();
        _lua.Run("""
            heard = {}
            Owner = {}
            Owner.__index = Owner
            function Owner:hear(what)
                heard[#heard + 1] = self.name .. (type(what) == "userdata" and "" or tostring(what))
            end
            function owner(name)
                return setmetatable({ name = name }, Owner)
            end
            function begin(w) window = w end
            """);
        // An object cannot be written into script text, so a function carries it over. The global
        // goes on naming this window even after CloseWindow has opened another.
        _lua.GetFunction("begin")!.Call(_stage.Window);
    }

    [TearDown]
    public void End() => _lua.Dispose();

    /// <summary>
    /// Reading and emptying happen in one run, so each check sees only what came after the one
    /// before. An empty list gives "".
    /// </summary>
    private string Heard() => (string)_lua.Run("local all = table.concat(heard, ' ') heard = {} return all")[0]!;

    /// <summary>
    /// Covers removal of oneself and of others during a call, double registration and a handler
    /// that fails.
    /// </summary>
    [Test]
    public void Handlers_may_go_while_they_run()
    {
        _lua.Run("""
            image = UICreate.createUIAtlasImage(window, "iconantlas1", "card", 0, 0, 100, 100)
            a, b, c = owner "a", owner "b", owner "c"
            function a:once()
                image:removeClickFuntion(a, a.once)
                image:removeClickFuntion(b, b.hear)
                self:hear "!"
                error "on purpose"
            end
            function plain() heard[#heard + 1] = "plain" end
            image:addClickFuntion(a, a.once)
            image:addClickFuntion(b, b.hear)
            image:addClickFuntion(c, c.hear)
            image:addClickFuntion(c, c.hear)
            image:addClickFuntion(plain)
            image:addClickFuntion(plain)
            image:addMouseUpFuntion(b, b.hear)
            """);
        var image = (AtlasImage)_lua.Run("return image")[0]!;
        _stage.Load(image);
        _stage.Click(image);
        // The plain function comes first though it was added last, and once though added twice,
        // like c. Then a removes itself and b and fails; c still runs. The final b comes from the
        // mouse-up list, which the removal from the click list did not touch.
        Assert.That(Heard(), Is.EqualTo("plain a! c b"), "one table serves several lists, and one that fails stops nobody");
        _lua.Run("image:removeClickFuntion(plain)");
        _stage.Click(image);
        Assert.That(Heard(), Is.EqualTo("c b"));
        // Two clicks but one error, because the failing handler had already removed itself.
        Assert.That(_stage.Errors, Has.Count.EqualTo(1).And.One.Contains("on purpose"));
    }

    /// <summary>
    /// The first click handler gives the window back while the press is still going on. The owner's
    /// click and mouse-up handlers must then stay silent, also when the button is clicked by code
    /// afterwards.
    /// </summary>
    [Test]
    public void A_close_button_closes_its_own_window()
    {
        _lua.Run("""
            button = UICreate.createButton(window, "Close", 0, 0, 200, 60)
            a = owner "a"
            button:addClickFuntion(function() WindowMananger.getInstance():returnToPool(window) end)
            button:addClickFuntion(a, a.hear)
            button:addMouseUpFuntion(a, a.hear)
            """);
        var button = (Button)_lua.Run("return button")[0]!;
        _stage.Frames();
        _stage.Click(button);
        button.callUIItemClick();
        Assert.That(Heard(), Is.Empty);
        // Getting the same object proves that the button did reach its pool.
        Assert.That(UICreate.createButton(_stage.Window, "", 0, 0, 9, 9), Is.SameAs(button));
        Assert.That(_stage.Errors, Is.Empty);
    }

    [Test]
    public void A_bar_whose_window_has_closed_gets_no_more_parts()
    {
        _lua.Run("""bar = UICreate.createProgressBar(window, "autoUpdate", "progressBar_bg4", "autoUpdate", "progressBar_fg4", 0, 0, 300, 20)""");
        _stage.CloseWindow();
        // Counted after closing, since CloseWindow itself opens a new window. A part made for the
        // dead bar without a parent would raise the number of roots.
        var before = Roots();
        _lua.Run("""
            bar:createSlider("iconantlas1", "dot")
            bar:createBarEff("autoUpdate", "progressBar_eff4", 40, 30, 4, 0)
            bar:createBarModel("/model/loading_model", "loading_model", 100, 4)
            bar:setValue(50)
            """);
        Assert.That((Roots(), _stage.Errors.Count), Is.EqualTo((before, 0)));

        static int Roots() => Scenes.All.Sum(static scene => scene.Roots.Count());
    }

    /// <summary>
    /// The validator answers 0 to drop a letter and otherwise the letter to put in, so "a-b"
    /// becomes "AB". The handler was added twice but is heard once, and with the finished text
    /// rather than "A AB".
    /// </summary>
    [Test]
    public void A_script_judges_each_letter_and_hears_of_changes()
    {
        _lua.Run("""
            a = owner "a"
            input = UICreate.createInput(window, "", 0, 0, 200, 40, 20)
            function input_changed() heard[#heard + 1] = input.text end
            input:addValueChangeFuntion(a, input_changed)
            input:addValueChangeFuntion(a, input_changed)
            input.onValidate = function(text, at, letter) return letter == "-" and 0 or letter:upper() end
            """);
        // The click gives the field the focus, without which typing would not reach it.
        _stage.Click((TextInput)_lua.Run("return input")[0]!, 100);
        Input.Type("a-b");
        _stage.Frames();
        Assert.That(Heard(), Is.EqualTo("AB"));
        _lua.Run("input:removeValueChangeFuntion(a, input_changed) input.text = 'x'");
        Assert.That(Heard(), Is.Empty);
    }

    /// <summary>
    /// The case is pasted into Lua source, so the inner quotes make it a string there. Strings
    /// count by their word, whatever the capitals, and a missing flag is false.
    /// </summary>
    [TestCase("true", ExpectedResult = true)]
    [TestCase("'True'", ExpectedResult = true)]
    [TestCase("'false'", ExpectedResult = false)]
    [TestCase("nil", ExpectedResult = false)]
    public bool Windows_write_their_flags_as_they_like(string flag)
    {
        var window = new LuaWindow("", "");
        window.setWinTable((LuaTable)_lua.Run($"return {{ isModel = {flag} }}")[0]!);
        return window.isModel;
    }

    [Test]
    public void Bars_follow_until_their_picture_has_another_owner()
    {
        _lua.Run("""
            image = UICreate.createUIAtlasImage(window, "iconantlas1", "card", 0, 0, 100, 100)
            bars = ProccessBarManager.getInstance()
            function follow(more)
                local bar = { preNum = 0.5, bgSprite = image, bgSpriteName = "card_on", bgSpriteAltasName = "iconantlas1",
                    depth = 5, cur_di_num = 0.75, cur_is_new = 0, speed = 0.125, isSingle = true, delay = 0.01 }
                for key, value in pairs(more) do bar[key] = value end
                return bars:HandleLuaContent(bar)
            end
            """);
        var image = (AtlasImage)_lua.Run("return image")[0]!;
        _stage.Load(image);
        Assert.That(_lua.Run("return follow {}")[0], Is.EqualTo(1));
        // The delay of 0.01 is shorter than a frame of 0.02 seconds, so each frame takes one step
        // of 0.125: 0.75 falls to 0.625, then 0.5, and rests at its goal.
        Assert.That(Steps(3), Is.EqualTo("0.625 0.5 0.5"));
        _lua.Run("bars:changeLuaContent { flag = 1, preNum = 0.3 }");
        // The next step would reach 0.25 and is held at the goal of 0.3.
        Assert.That(Steps(2), Is.EqualTo("0.375 0.3"));

        // An emptied layer gives way to the next one, one step lower; the script that hears of it may end the bar.
        _lua.Run("""
            second = follow { isSingle = "false", cur_is_new = 1, cur_di_num = 0.25, preNum = 0.8 }
            image:addLoadCompleteFun({}, function() bars:remoMathProccess(1) end)
            """);
        // From 0.25 the bar falls to 0.125, then runs empty and starts again at 1. From there
        // 0.875 follows, and 0.8 instead of 0.75.
        Assert.That(Steps(4), Is.EqualTo("0.125 1 0.875 0.8"));
        Assert.That((image.spiteName, image.depth), Is.EqualTo(("card_on", 4)));

        _lua.Run("bars:changeLuaContent { flag = second, preNum = 0, cur_di_num = 1 }");
        _stage.CloseWindow();
        var next = UICreate.createUIAtlasImage(_stage.Window, "", "", 0, 0, 10, 10);
        _lua.Run("bars:changeLuaContent { flag = second, preNum = 0, cur_is_new = 1 }");
        // Tuple parts are evaluated from left to right, so the depth is read after both frames.
        // The old bar is still told to move, but must leave the new owner's fill and depth alone.
        Assert.That((next, Steps(2), next.depth), Is.EqualTo((image, "1 1", 0)));
        Assert.That(_stage.Errors, Is.Empty);

        // Each frame runs as the join asks for the next value, so the string lists the fill after
        // every single frame.
        string Steps(int count) => string.Join(' ', Enumerable.Range(0, count).Select(_ =>
        {
            _stage.Frames(1);
            return FormattableString.Invariant($"{image.fillAmount:0.###}");
        }));
    }
}
