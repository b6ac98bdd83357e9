/*
 * Puts windows of widgets through random use and checks that nothing fails or is left over. The
 * Lua script makes the widgets and gives them handlers that do a random deed to a random widget,
 * while the C# loop presses random listeners, types and lets go. The script can only mark its
 * window as closed; the loop sees the mark and calls Open, which replaces the window and resets
 * the script's lists. After the last round the error list and the scenes are searched for remains.
 */
using Engine;

namespace Client.Tests;

/// <summary>Windows full of widgets whose handlers do anything to any widget: nothing fails, and nothing stays.</summary>
[Fresh]
public class StormTests
{
    /// <summary>
    /// Names of missing pictures are mixed in on purpose, so failed loads are part of the run. The
    /// list of widgets is emptied only by open, so deeds also hit widgets that were disposed or
    /// whose window was given back. act swallows errors about missing members and nil values, as a
    /// label has no setValue, and raises others again with their text unchanged. One time in four
    /// make looks for a parent among the widgets, and falls back on the window if that one has no
    /// content.
    /// </summary>
    private const string Script = """
        local random = math.random
        math.randomseed(7)
        local widgets = {}

        function open(w)
            window, closed, widgets = w, false, {}
        end

        local function pick(list)
            return list[random(#list)]
        end

        local function atlas()
            return pick { "iconantlas1", "iconantlas2", "nonsense", "" }, pick { "card", "dot", "nothing", "" }
        end

        local function picture()
            return pick { "/images/loading/login_bg.jpg", "/images/none.jpg", "" }
        end

        -- Scripts go on with widgets that they have given away long ago; not every widget can do everything.
        local deeds = {
            function() closed = true WindowMananger.getInstance():returnToPool(window) end,
            function() make() end,
            function() error "on purpose" end,
            function(w) w:dispose() end,
            function(w) w.mainContent:destroy() end,
            function(w) w:setEnable(random(2) == 1) end,
            function(w) w:setGray(random(2) == 1) end,
            function(w) w:clearListener() end,
            function(w) w:setAltas(atlas()) end,
            function(w) w:setUrl(picture()) end,
            function(w) w:setValue(random(120)) end,
            function(w) w:setDisableTime(random(3) / 2, random(2) - 1) end,
        }

        local function act()
            local w = pick(widgets)
            local fine, problem = pcall(pick(deeds), w)
            if not fine and not tostring(problem):find "no member" and not tostring(problem):find "nil value" then
                error(problem, 0)
            end
        end

        local kinds = {
            function(p, x, y)
                local label = UICreate.createLabel(p, "[url=x]some text[/url]", x, y, 200, 30, 24)
                label:addUrlClickFuntion({}, act)
                return label
            end,
            function(p, x, y)
                local a, s = atlas()
                local image = UICreate.createUIAtlasImage(p, a, s, x, y, random(0, 1) * 60, random(0, 1) * 60)
                image:addClickFuntion(act)
                image:addMouseUpFuntion({}, act)
                image:addLoadCompleteFun({}, act)
                return image
            end,
            function(p, x, y)
                local image = UICreate.createImage(p, picture(), x, y, 100, 100)
                image:addClickFuntion({}, act)
                image:addLoadCompleteFun({}, act)
                return image
            end,
            function(p, x, y)
                local button = UICreate.createButton(p, "OK", x, y, 120, 50)
                button:addClickFuntion(act)
                button:addMouseUpFuntion({}, act)
                return button
            end,
            function(p, x, y)
                local box = UICreate.createCheckBox(p, "OK", x, y, 120, 50)
                box:addBoxChange({}, act)
                return box
            end,
            function(p, x, y)
                local input = UICreate.createInput(p, "", x, y, 120, 50, 20)
                input:addValueChangeFuntion({}, act)
                return input
            end,
            function(p, x, y)
                local bar = UICreate.createProgressBar(p, "autoUpdate", "progressBar_bg4", "autoUpdate", "progressBar_fg4", x, y, 120, 20)
                bar:createBarEff("autoUpdate", "progressBar_eff4", 10, 10, 0, 0)
                bar:createSlider("iconantlas1", "dot")
                bar:addSlidingFun({}, act)
                bar:addSlideEndFun({}, act)
                return bar
            end,
        }

        function make()
            local below = random(4) == 1 and pick(widgets)
            local parent = below and below.mainContent or window
            widgets[#widgets + 1] = pick(kinds)(parent, random(-300, 300), random(-600, 600))
        end
        """;

    [Test]
    public void Widgets_stand_whatever_their_handlers_do()
    {
        var stage = new Stage();
        // Both this seed and the one in the script are fixed, so a run repeats its choices as far
        // as loads, which finish in real time, do not shift them.
        var random = new Random(5);
        using var lua = new LuaState(static _ => null);
        lua.Start();
        lua.Run(Script);
        // The script has no window of its own, so this must come before the first make.
        Open();
        for (var round = 0; round < 60; round++)
        {
            // Only a start: deeds may make more widgets or destroy some while the round goes on.
            for (var i = 0; i < 25; i++)
                lua.Run("make()");
            for (var i = 0; i < 40; i++)
            {
                // After a deed has closed the window there may be no listener left, and then the
                // press is skipped. The offset runs from -5 to 4, as the upper bound is excluded.
                if (Scenes.FindAll<UiListener>() is { Count: > 0 } listening)
                    stage.Press(Stage.PointOf(listening[random.Next(listening.Count)].Object, random.Next(-5, 5)));
                Input.Type("a");
                // Half of the presses stay down, so later moves, closings and new windows also
                // meet a held finger.
                if (random.Next(2) == 0)
                    stage.Release();
                // Replacing the window waits until the frames of the press are over. Open then
                // gives a window back that the script has already given back, so a second return
                // must do no harm.
                if (lua.Run("return closed")[0] is true)
                    Open();
            }
            // No press is carried over into the next round.
            stage.Release();
            Open();
        }
        // Countdowns end.
        stage.Seconds(5);
        // Loads may also run out of time, which goes by faster than the disk knows.
        Assert.That(stage.Errors.Where(static error => !error.Contains("on purpose") && !error.Contains(" load ")), Is.Empty);
        // The last Open left an empty window, so a marker still found in a scene belongs to a
        // widget that missed its way back to the pool.
        Assert.That(Scenes.FindAll<PoolConnect>().Select(static left => left.poolTarget), Is.Empty);

        // The new window must be read after CloseWindow, which replaces it. The script's open also
        // clears the closed mark, or the loop would open again at each turn.
        void Open()
        {
            stage.CloseWindow();
            using var open = lua.GetFunction("open")!;
            open.Call(stage.Window);
        }
    }
}
