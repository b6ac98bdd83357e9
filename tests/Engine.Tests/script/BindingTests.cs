/*
 * Checks the border between C# and Lua: how values, errors and object lifetimes cross it in both
 * directions. Shop is the C# side that scripts call, with members chosen for overloads, defaults,
 * out parameters and delegates. Each test gets a new LuaState from Start, runs script text through
 * Run or Answer, and looks at the results, the exception or the log. Beat tests also need a
 * LuaLooper whose State is set, so that Loop.Frame reaches the script's listeners. Shop.Instance
 * is a static object, so its stock and listeners outlast a single script.
 */
using System.Numerics;
using System.Text;

namespace Engine.Tests;

[Scripted]
public class Shop
{
    public static readonly List<string> Heard = [];
    public static Shop Instance { get; } = new();
    public static long Big;
    public int Stock { get; set; } = 3;
    public string Sign = "open";
    public List<int> Prices = [];
    public delegate void Listener(object? payload);
    private readonly List<Listener> _listeners = [];

    /// <summary>
    /// The default must also hold for scripts: Shop.Add(1) gives 11.
    /// </summary>
    public static int Add(int a, int b = 10) => a + b;
    /// <summary>
    /// The overloads differ in parameter type alone, so the answer tells which one the binding
    /// chose for a Lua value.
    /// </summary>
    public string Kind(int value) => "int";
    public string Kind(string value) => "text";
    public string Kind(LuaTable value) => "table";
    public string Kind(Shop value) => "shop";
    public string Kind(Vector3 value) => "vector";
    public string Text(string text) => text;
    public object? Any(object? value) => value;
    public long Id(long id) => id;
    public Vector3 Double(Vector3 value) => value * 2;
    /// <summary>
    /// Scripts get the out value as a second result after the bool, which is why the test reads it
    /// with select(2, ...).
    /// </summary>
    public bool Find(string name, out int place)
    {
        place = 7;
        return true;
    }
    public void Complain() => Log.Error("again");
    public void Break() => throw new InvalidOperationException("the shop is closed");
    public void Listen(Listener listener) => _listeners.Add(listener);
    /// <summary>
    /// Remove goes by delegate equality, so it finds a script's listener only if the same Lua
    /// function becomes an equal delegate each time it is passed.
    /// </summary>
    public bool Forget(Listener listener) => _listeners.Remove(listener);
    /// <summary>
    /// Works on a copy, because listeners may call Listen or Forget while they are being told, and
    /// changing a list inside its own ForEach throws.
    /// </summary>
    public void Tell(object? payload) => _listeners.ToList().ForEach(listener => listener(payload));
    /// <summary>
    /// The added zero makes the length one more than what arrived, so a text cut off at an inner
    /// zero would show.
    /// </summary>
    public byte[] Bytes(byte[] bytes) => [.. bytes, 0];
    public List<int> Numbers() => [1, 2, 3];
    public int Sum(List<int> numbers) => numbers.Sum();
    /// <summary>
    /// A table with a list part should land here and one with named keys in the dictionary overload
    /// below: {'a', 'b'} becomes "a b".
    /// </summary>
    public string Write(string[] parts) => string.Join(' ', parts);
    public string Write(Dictionary<string, object?> parts) => string.Join(' ', parts.Select(static part => $"{part.Key}={part.Value}"));
}

[Fresh]
public class BindingTests
{
    private readonly Dictionary<string, string> _scripts = [];
    private LuaState _lua = null!;

    [SetUp]
    public void Start()
    {
        Log.ToConsole = false;
        // Looks the path up at the moment a script is required, so tests may fill _scripts after
        // Start. Null means that there is no such script, and the require fails.
        _lua = new LuaState(path => _scripts.TryGetValue(path, out var code) ? Encoding.UTF8.GetBytes(code) : null);
        _lua.Start();
    }

    /// <summary>
    /// Also runs after a test that has closed the state itself, so a second Dispose must do no
    /// harm.
    /// </summary>
    [TearDown]
    public void End() => _lua.Dispose();

    /// <summary>
    /// Takes an expression, not statements, since "return " is put before it, and hands back the
    /// first result alone.
    /// </summary>
    private object? Answer(string code) => _lua.Run("return " + code)[0];

    /// <summary>
    /// Some cases guard exact values. 9007199254740993 is 2^53 + 1, which a double can't hold, so
    /// it survives only if integers never pass through one. 1001.0 must become "1001" without a
    /// fraction, and 0.1 + 0.2 the short "0.3". In 'a\0b' the zero is a byte of its own: three
    /// bytes arrive and Bytes adds one, giving 4. In the vector sum the minus binds before the
    /// product, so (1, 2, 3) + (-2, -2, -2) is (-1, 0, 1).
    /// </summary>
    [TestCase("Shop.Add(1, 2)", ExpectedResult = 3)]
    [TestCase("Shop.Add(1)", ExpectedResult = 11)]
    [TestCase("Shop.Add('4', 2.0)", ExpectedResult = 6)]
    [TestCase("Shop.Instance:Kind(1)", ExpectedResult = "int")]
    [TestCase("Shop.Instance:Kind('1')", ExpectedResult = "text")]
    [TestCase("Shop.Instance:Kind({})", ExpectedResult = "table")]
    [TestCase("Shop.Instance:Kind(Shop.Instance)", ExpectedResult = "shop")]
    [TestCase("Shop.Instance:Kind(Vector3(1, 2, 3))", ExpectedResult = "vector")]
    [TestCase("Shop.Instance:Text(1001.0)", ExpectedResult = "1001")]
    [TestCase("Shop.Instance:Text(1e15)", ExpectedResult = "1000000000000000")]
    [TestCase("Shop.Instance:Text(0.1 + 0.2)", ExpectedResult = "0.3")]
    [TestCase("Shop.Instance:Text(1 / 3) == tostring(1 / 3)", ExpectedResult = true)]
    [TestCase("math.type(Shop.Instance:Id(9007199254740993))", ExpectedResult = "integer")]
    [TestCase("Shop.Instance:Id(9007199254740993) == 9007199254740993", ExpectedResult = true)]
    [TestCase("Shop.Instance:Any(nil) == nil", ExpectedResult = true)]
    [TestCase("Shop.Instance == Shop.Instance", ExpectedResult = true)]
    [TestCase("Shop.Instance:Double(Vector3(1, 2, 3)).y", ExpectedResult = 4)]
    [TestCase("(Vector3(1, 2, 3) + -Vector3(1, 1, 1) * 2 == Vector3(-1, 0, 1)) and 2 * Vector3(1, 2, 3) / 4 ~= nil", ExpectedResult = true)]
    [TestCase("select(2, Shop.Instance:Find('x'))", ExpectedResult = 7)]
    [TestCase("#Shop.Instance:Bytes('a\\0b')", ExpectedResult = 4)]
    [TestCase("#Shop.Instance:Numbers()", ExpectedResult = 3)]
    [TestCase("Shop.Instance:Sum({1, 2, 3})", ExpectedResult = 6)]
    [TestCase("Shop.Instance:Write({'a', 'b'})", ExpectedResult = "a b")]
    [TestCase("Shop.Instance:Write({name = 'Anna'})", ExpectedResult = "name=Anna")]
    [TestCase("Shop.Instance:Write({})", ExpectedResult = "")]
    public object? Values_cross_the_border_whole(string code) => Answer(code);

    [Test]
    public void Fields_and_properties_are_members()
    {
        // Stock starts at 3, so a test that writes it elsewhere would upset the 4 expected here. 1
        // << 60 checks that a static long field takes large integers whole.
        _lua.Run("local s = Shop.Instance s.Stock = s.Stock + 1 s.Sign = 'shut' Shop.Big = 1 << 60");
        Assert.That((Shop.Instance.Stock, Shop.Instance.Sign, Shop.Big), Is.EqualTo((4, "shut", 1L << 60)));
    }

    /// <summary>
    /// The cases cover mistakes in the call itself (a dot for a colon, a colon on a class, misspelt
    /// names that arrive as nil), exceptions thrown by C#, and plain Lua errors, even one whose
    /// value is a table. The last two fail inside a listener, so the error passes from Lua through
    /// C# and back into Lua before Run throws it.
    /// </summary>
    [TestCase("Shop.Instance:Break()", "the shop is closed")]
    [TestCase("Shop.Instance:Nothing()", "Shop has no member \"Nothing\"")]
    [TestCase("Shop.Instance.Nothing = 1", "Shop has no member \"Nothing\"")]
    [TestCase("Shop.Nothing()", "Shop has no member \"Nothing\"")]
    [TestCase("Shop.Instance:Id('x')", "Shop.Id: argument 1 should be a number, not string")]
    [TestCase("Shop.Instance.Id(7)", "Shop.Id wants its object first: write object:Id(...)")]
    [TestCase("Shop:Add(1, 2)", "Shop.Add: argument 1 should be a number, not the class Shop")]
    [TestCase("Shop.Instance.Stock = {}", "Shop.Stock should be a number, not table")]
    [TestCase("Shop.Instance.Prices = misspelt", "Shop.Prices should be a table, not nil")]
    [TestCase("Shop.Instance.Tell = print", "Shop.Tell can't be set")]
    [TestCase("return Shop.Instance[{}]", "Shop has no member \"table: ")]
    [TestCase("Shop.Instance:Kind(print)", "Shop.Kind takes (value: number) or (value: string) or")]
    [TestCase("return Vector3(1, 2)", "Vector3 takes")]
    [TestCase("Shop.Instance:Text({})", "should be a string")]
    [TestCase("Shop.Instance:Id(nil)", "Shop.Id: argument 1 should be a number, not nil")]
    [TestCase("Shop.Instance:Bytes()", "Shop.Bytes: argument 1, bytes, is nil")]
    [TestCase("Shop.Instance:Listen(misspelt)", "Shop.Listen: argument 1, listener, is nil")]
    [TestCase("Shop.Instance.sgn = 'shut'", "Shop has no member \"sgn\"; there is \"Sign\"")]
    [TestCase("coroutine.yield()", "outside a coroutine")]
    [TestCase("local t = nil; t.x = 1", "attempt to index")]
    [TestCase("error { code = 5 }", "table")]
    [TestCase("Shop.Instance:Listen(function() local t = nil; t.x = 1 end) Shop.Instance:Tell()", "attempt to index")]
    [TestCase("function again() Shop.Instance:Forget(again) Shop.Instance:Listen(again) Shop.Instance:Tell() end again()", "stack overflow")]
    public void An_error_names_the_scripts_line_first(string code, string reason)
    {
        for (var i = 0; i < 50; i++)
        {
            var problem = Assert.Throws<LuaException>(() => _lua.Run("\n\n" + code, "ui/shop"))!;
            Assert.That(problem.Message, Does.StartWith("ui/shop:3: ").And.Contains(reason));
            // A jump over our own frames would only show here.
            GC.Collect();
        }
        // pcall returns false first, and Answer reads just that.
        Assert.That(Answer("pcall(function() Shop.Instance:Break() end)"), Is.False, "scripts can catch it");
        // The C# exception that pcall swallowed must not turn up as the cause of a later,
        // unrelated error.
        Assert.That(Assert.Throws<LuaException>(() => _lua.Run("error('other')"))!.InnerException, Is.Null, "what was caught is over");
    }

    /// <summary>
    /// The harder cases try to swallow the stop: one calls pcall again and again, the other runs
    /// the loop in an inner coroutine. That one passes the message on with level 0, so that Lua
    /// adds no second position.
    /// </summary>
    [TestCase("while true do end")]
    [TestCase("while true do Shop.Add(1, 2) end")]
    [TestCase("while true do pcall(function() while true do end end) end")]
    [TestCase("coroutine.wrap(function() local inner = coroutine.create(function() while true do end end) error(select(2, coroutine.resume(inner)), 0) end)()")]
    public void A_script_without_an_end_is_stopped_with_its_line(string code)
    {
        // Seconds are short here.
        using var watch = new Timer(_ => _lua.Watch(), null, 5, 5);
        var problem = Assert.Throws<LuaException>(() => _lua.Run("local a = 1\n" + code, "ui/shop"))!;
        Assert.That(problem.Message, Does.StartWith("ui/shop:2: ").And.Contains("does its loop ever end?"));
        // Stopping a script must leave the state usable.
        Assert.That(Answer("1 + 1"), Is.EqualTo(2));
    }

    [Test]
    public void A_listener_without_an_end_leaves_its_beat()
    {
        var logged = new List<string>();
        Log.Subscribe((message, _, _) => logged.Add(message));
        new SceneObject("looper").Add<LuaLooper>().State = _lua;
        // The first listener is stopped and removed, while the second still runs in the same
        // frame. So one listener is left in the count and other is true.
        _lua.Run("UpdateBeat:Add(function() while true do end end) UpdateBeat:Add(function() other = true end)", "ui/beats");
        using var watch = new Timer(_ => _lua.Watch(), null, 5, 5);
        Loop.Frame();
        Assert.That((Answer("UpdateBeat:Count()"), Answer("other")), Is.EqualTo((1, true)));
        Assert.That(logged, Has.One.StartsWith("ui/beats:1: "));
    }

    [Test]
    public void What_is_logged_during_a_script_says_which_line_led_to_it()
    {
        var stacks = new List<string>();
        Log.Subscribe((_, stack, _) => stacks.Add(stack));
        _lua.Run("\n\nShop.Instance:Complain()", "ui/shop");
        // The name nothing is undefined, so nil is added. This is logged rather than thrown: Run
        // returns, and the second stack is the one to look at.
        _lua.Run("\nUpdateBeat:Add(nothing)", "ui/beat");
        Log.Error("by itself");
        Assert.That(stacks[0], Does.StartWith("stack traceback:").And.Contains("ui/shop:3:"));
        Assert.That(stacks[1], Does.Contain("ui/beat:2:"));
        Assert.That(stacks[2], Does.Not.Contain("traceback"));
        // Where scripts call each other without end there is no room left to ask them.
        var problem = Assert.Throws<LuaException>(() => _lua.Run("function on() Shop.Instance:Complain() Shop.Instance:Forget(on) Shop.Instance:Listen(on) Shop.Instance:Tell() end on()"))!;
        Assert.That(problem.Message, Does.Contain("stack overflow"));
    }

    [Test]
    public void Warnings_and_errors_of_finalizers_are_heard()
    {
        var logged = new List<string>();
        Log.Subscribe((message, _, _) => logged.Add(message));
        _lua.Run("""
            warn("the shop ", "is empty")
            setmetatable({}, { __gc = function() error("lost") end })
            collectgarbage()
            """, "ui/shop");
        Loop.Frame();
        Assert.That(logged, Has.One.EqualTo("the shop is empty").And.One.Contains("ui/shop:2: lost"));
    }

    [Test]
    public void A_handle_that_was_released_is_refused_however_often()
    {
        _lua.Run("function open() end");
        var open = _lua.GetFunction("open")!;
        // From here on Call must refuse with InvalidOperationException, not with a LuaException,
        // which stands for failures of scripts.
        open.Release();
        // Each call that left something on Lua's stack would bring us nearer to its end, and then beyond.
        for (var i = 0; i < 10_000; i++)
            Assert.Throws<InvalidOperationException>(() => open.Call(1));
        Assert.That(Answer("1 + 1"), Is.EqualTo(2));
    }

    [Test]
    public void A_state_can_be_closed_only_when_its_scripts_have_returned()
    {
        _lua.Run("function tell() Shop.Instance:Tell() end");
        var tell = _lua.GetFunction("tell")!;
        // Disposes the state from within a call that the state itself is making: tell, then
        // Shop.Tell, then this listener. The refusal travels back through the script to tell.Call.
        Shop.Instance.Listen(_ => _lua.Dispose());
        Assert.That(Assert.Throws<LuaException>(() => tell.Call())!.Message, Does.Contain("still running"));
        _lua.Dispose();
        // Closing the state releases the handles still held, so a later call is refused like one
        // on a handle released by hand.
        Assert.That(tell.IsReleased);
        Assert.Throws<InvalidOperationException>(() => tell.Call());
    }

    [Test]
    public void The_same_function_is_the_same_listener()
    {
        // The function is converted anew at each Listen and Forget. The first Forget must find it,
        // the second must not, and the second Tell must leave heard at 2.
        _lua.Run("""
            heard = 0
            function listen(value) heard = heard + value end
            Shop.Instance:Listen(listen)
            Shop.Instance:Tell(2)
            assert(Shop.Instance:Forget(listen), "not found again")
            assert(not Shop.Instance:Forget(listen), "found twice")
            Shop.Instance:Tell(2)
            assert(heard == 2)
            """);
    }

    [Test]
    public void Handles_are_equal_when_their_values_are_and_go_when_released()
    {
        // The table has no open of its own, so GetFunction("tool.open") succeeds only if the
        // lookup follows __index. The name same refers to the same table, which makes the two
        // handles equal.
        _lua.Run("tool = setmetatable({}, { __index = { open = function() return 5 end } }) same = tool");
        var before = _lua.ReferenceCount;
        var (first, second) = (_lua.GetTable("tool")!, _lua.GetTable("same")!);
        Assert.That(first, Is.EqualTo(second));
        first.Release();
        Assert.That(first, Is.Not.EqualTo(second));
        Assert.That(CallAndForget(), Is.EqualTo(5));
        Assert.That(second.Get<int>("missing"), Is.Zero);
        second.Release();
        // The order matters: the collection finds the forgotten function handle, its finalizer has
        // to finish, and then ReleaseForgotten can give back the Lua reference. The two table
        // handles were released by hand.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        _lua.ReleaseForgotten();
        Assert.That(_lua.ReferenceCount, Is.EqualTo(before));
        Assert.That(_lua.GetFunction("tool.missing"), Is.Null);

        // By itself, so that no register keeps the handle alive.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        int CallAndForget() => _lua.GetFunction("tool.open")!.Call<int>();
    }

    [Test]
    public void Requires_ask_the_host_and_coroutines_call_too()
    {
        // The dots of a module name become slashes before the host is asked, so require 'ui.start'
        // looks for "ui/start". Messages add ".lua" to that path.
        _scripts["ui/start"] = "local start = { n = Shop.Add(1, 1) } return start";
        _scripts["bad"] = "return )";
        Assert.That(Answer("require('ui.start').n"), Is.EqualTo(2));
        Assert.That(Answer("coroutine.wrap(function() return Shop.Instance:Kind(1) end)()"), Is.EqualTo("int"));
        // C# calls the listener, which starts a coroutine that calls C# again. Add(5) uses its
        // default of 10, giving 15.
        _lua.Run("Shop.Instance:Listen(function(a) heard = coroutine.wrap(function() return Shop.Add(a) end)() end) Shop.Instance:Tell(5)");
        Assert.That(Answer("heard"), Is.EqualTo(15));
        Assert.That(Assert.Throws<LuaException>(() => _lua.Run("require 'bad'"))!.Message, Does.StartWith("bad.lua:1:"));
        Assert.Throws<LuaException>(() => _lua.Run("require 'nowhere'"));
    }

    [Test]
    public void A_script_may_come_compiled()
    {
        // string.dump yields binary code, which has to come back as bytes, since decoding it as
        // text could damage it.
        var compiled = (byte[])_lua.Run("return string.dump(function() return 5 end)")[0]!;
        // Ignores the path, so the start script and the required one both come from the same
        // compiled bytes.
        using var lua = new LuaState(_ => compiled);
        lua.Start("first");
        Assert.That(lua.Run("return require 'second'")[0], Is.EqualTo(5));
    }

    [Test]
    public void Scripts_that_require_each_other_are_told_so()
    {
        var texts = new Dictionary<string, string> { ["a"] = "return require 'b'", ["b"] = "return require 'a'" };
        // Remove hands out each text once. The second turn of the loop therefore has to manage
        // without the host and still give the same message.
        using var lua = new LuaState(path => texts.Remove(path, out var code) ? Encoding.UTF8.GetBytes(code) : null);
        lua.Start();
        for (var i = 0; i < 2; i++)
            Assert.That(() => lua.Run("require 'a'"), Throws.TypeOf<LuaException>().With.Message.StartsWith("b.lua:1: script \"a\" is still running"));
    }

    [Test]
    public void A_script_that_fails_can_be_tried_again_though_its_text_comes_once()
    {
        var texts = new Dictionary<string, string> { ["ui/bag"] = "return { first = bag[1] }", ["bad"] = "return )" };
        using var lua = new LuaState(path => texts.Remove(path, out var code) ? Encoding.UTF8.GetBytes(code) : null);
        lua.Start();
        // In the second turn the host has no text left, yet both scripts must fail as before and
        // not as missing ones.
        for (var i = 0; i < 2; i++)
        {
            Assert.That(() => lua.Run("require 'ui.bag'"), Throws.TypeOf<LuaException>().With.Message.StartsWith("ui/bag.lua:1: "));
            Assert.That(() => lua.Run("require 'bad'"), Throws.TypeOf<LuaException>().With.Message.StartsWith("bad.lua:1: "));
        }
        // With bag set, the text kept from the failed tries now runs through. The second require
        // gives the same value again, hence the doubled word.
        Assert.That(lua.Run("bag = { 'sword' } return require('ui.bag').first .. require('ui.bag').first")[0], Is.EqualTo("swordsword"));
        // When the host offers a new text for a script that didn't compile, the new one must win
        // over the old.
        texts["bad"] = "return 5";
        Assert.That(lua.Run("return require 'bad'")[0], Is.EqualTo(5));
    }

    [Test]
    public void A_listener_that_fails_keeps_no_other_from_its_beat()
    {
        var logged = new List<string>();
        Log.Subscribe((message, _, _) => logged.Add(message));
        var looper = new SceneObject("looper").Add<LuaLooper>();
        looper.State = _lua;
        // once removes itself in the middle of a beat, and the listener after it must not be
        // skipped. The last one hears its owner first and then the seconds; with a wrong owner it
        // would store false, which table.concat refuses. Two frames thus give "once number
        // number".
        _lua.Run("""
            heard = {}
            local owner = {}
            local function once() heard[#heard + 1] = "once" UpdateBeat:Remove(once) end
            UpdateBeat:Add(function() local t = nil; t.x = 1 end)
            UpdateBeat:Add(once)
            UpdateBeat:Add(function(self, seconds) heard[#heard + 1] = self == owner and type(seconds) end, owner)
            LateUpdateBeat:Add(function() print("late", 1) end)
            """, "ui/beats");
        Loop.Frame();
        Loop.Frame();
        Assert.That(Answer("table.concat(heard, ' ')"), Is.EqualTo("once number number"));
        Assert.That(logged, Has.One.StartsWith("ui/beats:4: ").And.Exactly(2).EqualTo("late\t1"));
    }

    [Test]
    public void An_error_in_each_frame_is_told_once_and_counted()
    {
        var logged = new List<string>();
        Log.Subscribe((message, _, _) => logged.Add(message));
        new SceneObject("looper").Add<LuaLooper>().State = _lua;
        // The text of fail changes with each frame (1.5, 3.0, 4.5), yet it must count as one
        // error. The late listener's text stays the same.
        _lua.Run("""
            local frames = 0
            local function fail() frames = frames + 1 error("late by " .. frames * 1.5) end
            UpdateBeat:Add(fail)
            LateUpdateBeat:Add(function()
                error("late by 1.5")
            end)
            """, "beats");
        for (var i = 0; i < 20; i++)
            Loop.Frame();
        // Each of the two errors is logged at first and again with "(10 times)", which makes four
        // messages in 20 frames. By its tenth failure fail says 15.0, so three of the four contain
        // 1.5.
        Assert.That(logged, Has.Exactly(4).StartsWith("beats:").And.Exactly(2).Contains("(10 times)").And.Exactly(3).Contains("late by 1.5 "));
    }

    [Test]
    public void Objects_that_scripts_forget_are_let_go()
    {
        // Collects twice because Lua frees an object that has a finalizer only in a collection
        // after the one that calls it.
        _lua.Run("for i = 1, 1000 do local v = Vector3(i, 0, 0); Shop() end collectgarbage() collectgarbage()");
        Assert.That(_lua.ObjectCount, Is.LessThan(10));
    }

    [Test]
    public void A_million_callbacks_come_and_go()
    {
        var before = _lua.ReferenceCount;
        // Not in one turn, which would be stopped on a slow machine as a loop without an end.
        for (var round = 0; round < 10; round++)
        {
            // Ten rounds of 100,000 make the million. Every thousandth turn also fails twice, once
            // directly and once in a coroutine, so 2,000 errors pass through and may not leave a
            // reference behind.
            _lua.Run("""
                local shop = Shop.Instance
                for i = 1, 100000 do
                    local function listen() end
                    shop:Listen(listen)
                    shop:Forget(listen)
                    if i % 1000 == 0 then
                        -- Failures on the way, also inside coroutines, must not matter.
                        pcall(function() shop:Break() end)
                        coroutine.wrap(function() pcall(shop.Break, shop) end)()
                    end
                end
                """);
        }
        // An object with a finalizer outlives the collection that finds it, and so does what it
        // refers to. The second turn picks up what the first one set free.
        for (var i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            _lua.ReleaseForgotten();
        }
        Assert.That(_lua.ReferenceCount, Is.EqualTo(before));
    }
}
