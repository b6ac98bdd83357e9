/*
 * Opens and closes windows that are written in Lua and checks that no moment, no failing script
 * and no order of opening upsets the window manager. Begin boots the client, offers the names
 * Probe0 to Probe399 as windows of a module "far", and defines a Lua class Probe with a hook at
 * each stage of its life. The tests put a function into the table "at", send wishes through ask
 * and let the client run. They then compare the manager, the scene objects and the counters built
 * and gone.
 */
using Builder;
using Engine;

namespace Client.Tests;

/// <summary>Windows of scripts, opened and closed by name while the whole client runs.</summary>
[Fresh]
public class WindowTests
{
    private readonly string _home = Directory.CreateTempSubdirectory("windows-").FullName;
    private Starter _client = null!;

    /// <summary>
    /// The lua state is there only once the client has booted, so Begin uses this after Boot.
    /// </summary>
    private static LuaState Lua => LuaManager.getInstance().lua!;

    private static WindowMananger Windows => WindowMananger.getInstance();

    [SetUp]
    public void Begin()
    {
        _client = new Starter(_home);
        // The first test takes a new name for each story: 39 stories in up to seven stages make
        // 273, so 400 names are enough.
        var names = string.Join(',', Enumerable.Range(0, 400).Select(static i => $"\"Probe{i}\""));
        _client.WritePack("bundles_JT/configs/moduleRe.lz", $$"""{ "main": { "wins": ["Lua_StartWindow"] }, "far": { "wins": [{{names}}] } }""");
        _client.Boot();
        File.WriteAllText(Path.Combine(_home, "far.lua"), "return 1");
        // The module's own script does nothing but return 1. It has to be there for the module to
        // load; the windows themselves come from setWindowTable below.
        Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + "lua/far.lz", Pack.Of(Path.Combine(_home, "far.lua"), "far"));
        // reach takes a hook out of the table before it calls it, so a hook runs once even if it
        // leads back to the same stage. built and gone count windows made and closed, and dark
        // keeps the last word that each window heard about its mask.
        Lua.Run("""
            local Window = require "window"
            local Probe = Window.class { isModel = true, showBlackMask = true, setHasBlackMask = true }
            local close = closeWin
            built, gone = 0, 0
            layers, dark = {}, {}

            -- What shall happen when a window gets to a stage of its life.
            at = {}
            local function reach(stage)
                local act = at[stage]
                at[stage] = nil
                if act then act() end
            end

            function setWindowTable(name)
                reach "table"
                local window = Probe.new()
                window.layer = layers[name] or 3500
                WindowMananger.getInstance():setWinTable(name, window)
            end
            function Probe:getPreLoadList()
                reach "list"
                return { { resName = "iconantlas2", type = 2 }, { resName = "bigimage2", type = 2 } }
            end
            function Probe:build()
                built = built + 1
                -- Two panels side by side, and one in the second of them.
                local function panel(parent)
                    local object = UICreate.createSceneObject(parent)
                    object:add(UiPanel)
                    return object
                end
                panel(self.content)
                panel(panel(self.content))
                reach "build"
            end
            function Probe:setShowData() reach "data" end
            function Probe:setDepth() reach "depth" end
            function Probe:setBlackMaskFun(on)
                dark[self.winName] = on
                reach "mask"
            end
            function Probe:closed()
                gone = gone + 1
                reach "end"
            end
            function closeWin(window)
                close(window)
                reach "close"
            end

            -- O opens, C closes, T does what is not so.
            function ask(name, wishes)
                for wish in wishes:gmatch "." do
                    MsgUtil.callFunc("WIN_SHOW_HIDE", WinParam.getWinParam(name, wish == "O" and 1 or wish == "C" and 2 or 0))
                end
            end
            """);
        Ask(Starter.StartWindow, "C");
    }

    [TearDown]
    public void End()
    {
        _client.Dispose();
        UserFolder.Delete(_home);
    }

    /// <summary>
    /// All wishes are sent within one call into Lua, so no frame passes between them.
    /// </summary>
    private static void Ask(string name, string wishes) => Lua.Run($"ask('{name}', '{wishes}')");

    private static bool IsOpen(string name) => Windows.getShowWindow(name) != null;

    /// <summary>
    /// Waits for each window before it asks for the next, so the names stand in the order of
    /// opening, on which the depths depend.
    /// </summary>
    private void Open(params string[] names)
    {
        foreach (var name in names)
        {
            Ask(name, "O");
            _client.Run(() => IsOpen(name));
        }
    }

    /// <summary>
    /// Lua hands its number back as an object, and Convert takes it whether it is whole or a
    /// double.
    /// </summary>
    private static int Number(string expression) => Convert.ToInt32(Lua.Run($"return {expression}")[0]);

    /// <param name="waits">Loads answer later, also those from the cache. Otherwise there is no moment between the steps.</param>
    [TestCase(true, "module", "table", "list", "atlases", "build", "data", "depth", "end")]
    [TestCase(false, "table", "list", "build", "data", "depth", "end")]
    public void Asked_for_and_sent_away_at_any_moment_a_window_opens_once_or_not_at_all(bool waits, params string[] stages)
    {
        // The stories below count up from Probe0 and do not get as far as 399, so this window
        // stays open beside them throughout.
        Open("Probe399");
        // Both atlases are held under the name "test", so isAsyncRequest and not the disk decides
        // whether a load has to wait.
        foreach (var atlas in new[] { "iconantlas2", "bigimage2" })
            LoadManager.getInstance().getResource($"/uiatlas/{atlas}.ab", "test");
        LoadManager.getInstance().isAsyncRequest = waits;
        var number = 0;
        var wrong = new List<string>();
        foreach (var stage in stages)
        {
            // All rows of O, C and T with one to three wishes: 3 + 9 + 27 = 39 stories for each
            // stage.
            foreach (var wishes in Enumerable.Range(1, 3).SelectMany(Stories))
            {
                var name = $"Probe{number++}";
                // Only what is open already can be closed by the wish for a change.
                var (wanted, isOpen) = (stage != "end", stage is "data" or "depth");
                // Without waiting, an O at one of these stages has opened the window before the
                // next wish is read, so a T after it closes. At the earlier stages the window is
                // still on its way.
                var opensAtOnce = !waits && stage is "data" or "depth" or "end";
                foreach (var wish in wishes)
                {
                    // T turns round what is open, not what is wanted. "OT" at "list" ends open,
                    // because nothing is open yet when T comes; at "data" it ends closed.
                    wanted = wish == 'O' || (wish == 'T' && !isOpen);
                    isOpen = wanted && (isOpen || opensAtOnce);
                }

                Lua.Run("at, built, gone = {}, 0, 0");
                // To be sent away a window has to be open first. For the other stages the module
                // is forgotten instead, so that opening starts with loading it again.
                if (stage == "end")
                    Open(name);
                else
                    LuaManager.getInstance().moduleDic.Remove("far");
                if (stage is not ("module" or "atlases"))
                    Lua.Run($"at['{stage}'] = function() ask('{name}', '{wishes}') end");
                Ask(name, stage == "end" ? "C" : "O");
                if (stage == "atlases")
                {
                    // No hook of the scripts lies between the list and the arrival of the atlases.
                    // The list therefore only leaves a mark, and the wishes are sent from here
                    // while the loads are still under way.
                    Lua.Run("isListed = false at.list = function() isListed = true end");
                    _client.Run(static () => (bool)Lua.Run("return isListed")[0]!);
                }
                // For "module" this comes straight after the first request, before a frame could
                // bring the module.
                if (stage is "module" or "atlases")
                    Ask(name, wishes);
                _client.Run(() => LuaManager.getInstance().moduleDic.ContainsKey("far") && IsOpen(name) == wanted);
                // Runs on after the wanted state is reached, so that a late step which opens or
                // closes the window again is still noticed.
                _client.Run(static () => false, 0.1f);

                var roots = ContainerUtil.getConainer("uiContainer")!.Children.Count(root => root.Name == name);
                // A wanted window has one root and one more build than closings; an unwanted one
                // has neither a root nor a build without its closing. A window built twice would
                // show here.
                var found = (IsOpen(name), Windows.isWindowShowing(name), roots, Number("built - gone"));
                if (found != (wanted, wanted, wanted ? 1 : 0, wanted ? 1 : 0))
                    wrong.Add($"{stage} {wishes}: {found}, wanted {wanted}");
                Ask(name, "C");
            }
        }
        Assert.That(wrong.Concat(_client.Errors), Is.Empty);

        // Length 0 is the one empty story, and each level more hangs O, C and T on every shorter
        // one.
        static IEnumerable<string> Stories(int length) =>
            length == 0 ? [""] : Stories(length - 1).SelectMany(static story => "OCT".Select(wish => story + wish));
    }

    [Test]
    public void A_script_that_fails_takes_no_other_window_with_it()
    {
        Open("Probe0", "Probe1");
        foreach (var stage in new[] { "list", "table", "build", "data", "depth", "mask", "end", "close" })
        {
            // The hook is taken out when it runs, so the script fails once and the second opening
            // of Probe2 below goes through.
            Lua.Run($"at['{stage}'] = function() error('on purpose: {stage}') end");
            Ask("Probe2", "O");
            // A window whose script failed may not open at all, so an error ends the wait too. For
            // "end" and "close" it is the C after this that brings the error.
            _client.Run(() => _client.Errors.Count > 0 || IsOpen("Probe2"));
            Ask("Probe2", "C");
            Assert.That(_client.Errors, Has.Some.Contain($"on purpose: {stage}"));
            _client.Errors.Clear();
            Assert.That((IsOpen("Probe0"), IsOpen("Probe1"), IsOpen("Probe2")), Is.EqualTo((true, true, false)), stage);
            // The mask has to be back with Probe1, the upper of the two that remain, also when the
            // failing script was itself about the mask.
            Assert.That((Number("dark.Probe0 and 1 or 0"), Number("dark.Probe1 and 1 or 0")), Is.EqualTo((0, 1)), stage);

            Open("Probe2");
            // Windows of one layer lie 50 apart. If the failed Probe2 had left something behind,
            // the new one would not get 3600.
            Assert.That(new[] { 0, 1, 2 }.Select(static i => Windows.getShowWindow($"Probe{i}")!.windowDepth), Is.EqualTo(new[] { 3500, 3550, 3600 }), stage);
            Ask("Probe2", "C");
        }
        // A closed window's object may last until the end of the frame, so one more passes before
        // it is searched for.
        Loop.Frame();
        Assert.That((_client.Errors.Count, ContainerUtil.getConainer("uiContainer")!.Find("Probe2")), Is.EqualTo((0, (SceneObject?)null)));
    }

    [Test]
    public void Each_window_lies_where_its_layer_wants_and_the_uppermost_mask_hides_all_below()
    {
        // Clears away what the client has open by itself, so that Order lists the five windows of
        // this test and no others.
        Lua.Run("""
            WindowMananger.getInstance():hideOtherWindow({})
            layers = { Probe3 = 2500, Probe4 = 5500 }
            """);
        Windows.addWindow("Plain", typeof(Plain));
        Open("Plain", "Probe1", "Probe4", "Probe2", "Probe3");
        _client.Run(static () => false, 0.2f);
        // Place and depths follow the layer first and not the order of opening. Each window lies
        // 500 nearer than the one below, and Probe1 and Probe2 in the same layer are 50 apart. The
        // two panels side by side get 10 and 11 in the scripts' windows, in Plain both get 10, and
        // the inner one gets 20.
        string[] order =
        [
            "Probe3 -200: 2500 2510 2511 2520",
            "Probe1 -700: 3500 3510 3511 3520",
            "Probe2 -1200: 3550 3560 3561 3570",
            "Plain -1700: 3600 3610 3610 3620",
            "Probe4 -2200: 5500 5510 5511 5520 dark",
        ];
        Assert.That(Order(), Is.EqualTo(order));

        Ask("Probe4", "C");
        // With Probe4 gone the mask falls to Probe2 although Plain lies above it. Plain writes
        // nothing into the table "dark" and so is not marked here.
        Loop.Frame();
        (order[2], order[4]) = (order[2] + " dark", "");
        Assert.That(Order(), Is.EqualTo(order[..4]));
    }

    [Test]
    public void The_back_key_closes_what_lies_on_top_unless_it_has_to_stay()
    {
        // The message window is spared, so that there is one which the back key has to pass over,
        // and Probe0 is put into a layer far below the usual 3500.
        Lua.Run("""
            WindowMananger.getInstance():hideOtherWindow({ "OperateAlertWindow" })
            layers = { Probe0 = 500 }
            """);
        Open("Probe0", "Probe1");
        Assert.That((Windows.closeTopWindow(), IsOpen("Probe1")), Is.EqualTo((true, false)), "what only shows messages is passed over");
        Assert.That((Windows.closeTopWindow(), IsOpen("Probe0")), Is.EqualTo((false, true)), "the lowest layer stays");
    }

    /// <summary>Of each window, the lowest first: its place, the depths of its panels, and whether it darkens what lies below.</summary>
    private static IEnumerable<string> Order() =>
        from root in ContainerUtil.getConainer("uiContainer")!.Children
        where IsOpen(root.Name)
        orderby root.LocalPosition.Z descending
        let panels = string.Join(' ', root.GetAll<UiPanel>().Select(static panel => panel.Depth))
        select $"{root.Name} {root.LocalPosition.Z}: {panels}{(Number($"dark.{root.Name} and 1 or 0") == 1 ? " dark" : "")}";

    /// <summary>
    /// Builds the same three panels as Probe:build, but as a C# window that is registered by its
    /// type and has no hooks.
    /// </summary>
    private sealed class Plain : Window
    {
        public override void buildShowItem()
        {
            base.buildShowItem();
            AddPanel(content);
            AddPanel(AddPanel(content));

            static SceneObject AddPanel(SceneObject parent) => UICreate.createSceneObject(parent).Add<UiPanel>().Object;
        }
    }
}
