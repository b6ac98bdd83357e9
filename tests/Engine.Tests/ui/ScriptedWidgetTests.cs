/*
 * Lets a Lua script build a window with a button, a label and an input field, then clicks the
 * button from C#. The script only defines open, which the test calls with the root and an atlas.
 * Callbacks append to the Lua table heard, whose order is checked at the end.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Scripts make their windows of the same widgets.</summary>
[Fresh]
public class ScriptedWidgetTests
{
    [Test]
    public void A_script_builds_a_window_and_hears_its_buttons()
    {
        WidgetPage.Open();
        // The page's atlas is private, so it is taken from a small sprite made just for this.
        var atlas = WidgetPage.Sprite(WidgetPage.Root, 0, 0, 10, 10).Atlas;
        using var lua = new LuaState(static _ => null);
        lua.Start();
        // The field gets "Anna" before its changed callback is attached, so only "Bert" is heard.
        // The width is read inside open, before a frame has run, so the label must know its size
        // by then.
        lua.Run("""
            heard = {}
            function open(root, atlas)
                local window = SceneObject("window", root)
                window.layer = 5
                local panel = window:add(UiPanel)
                panel.depth, panel.startingQueue = 10, 3500

                local button = SceneObject("button", window)
                button.localPosition = Vector3(0, 100, 0)
                local sprite = button:add(UiSprite)
                sprite.atlas, sprite.sprite, sprite.kind = atlas, "button", 1
                sprite:setSize(200, 60)
                button:add(BoxCollider).size = Vector3(200, 60, 0)
                UiListener.on(button).click = function(thing) heard[#heard + 1] = thing.name end

                local label = SceneObject("label", button):add(UiLabel)
                label.font, label.depth, label.overflow, label.text = UiFont.builtIn, 1, 2, "[ff0000]Buy[-]"
                label.effect, label.effectDistance, label.color = 2, Vector2(1, 1), Color(1, 0.9, 0.5, 1)
                width = label.width

                local input = SceneObject("name", window):add(UiLabel).object:add(UiInput)
                input.label, input.value = input.object:get(UiLabel), "Anna"
                input.changed = function() heard[#heard + 1] = input.value end
                input.value = "Bert"
                UiEvents.pressed = function(thing, down) heard[#heard + 1] = tostring(down) end
            end
            """);
        lua.GetFunction("open")!.Call(WidgetPage.Root, atlas);
        Loop.Frame();
        // The window sits at the root's origin, so the button's local (0, 100, 0) can be converted
        // as a point of the root.
        var place = UiRoot.Camera!.WorldToScreen(WidgetPage.Root.ToWorld(new Vector3(0, 100, 0)));
        Input.Click(new Vector2(place.X, place.Y));
        Loop.Frame();
        Loop.Frame();
        // "Bert" comes from building the window, true and false from press and release, and the
        // button's name from the click that follows them.
        Assert.That(lua.Run("return table.concat(heard, ' ')")[0], Is.EqualTo("Bert true false button"));
        Assert.That(lua.Run("return width > 20")[0], Is.True);
    }
}
