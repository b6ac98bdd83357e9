/*
 * Binds Lua functions to hooks with command 500, takes them off with 501 and 502, and calls the
 * hooks from C# to see what arrives. Begin prepares a state with two Lua helpers: set sends the
 * binding request, and hear, the default function, notes its arguments in heard. Heard returns
 * those notes and empties them, so each check sees only what happened since the last one.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Functions of the scripts in the hooks of input, widgets and the program.</summary>
[Fresh]
public class HookTests
{
    private LuaState _lua = null!;
    private SceneObject _thing = null!;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        // Scripts know the client's classes once it has been used.
        LuaUtil.isNull(null);
        _lua = new LuaState(static _ => null);
        _lua.Start();
        _thing = new SceneObject("thing");
        // A binding's param defaults to its key and comes before the hook's own arguments, which
        // is why a click on the object reads "a thing". With a classTab, that table comes first.
        // Tables and objects are noted by name, other values as text.
        _lua.Run("""
            heard = {}
            function hear(...)
                for _, value in ipairs({ ... }) do
                    heard[#heard + 1] = type(value) == "table" and value.name or type(value) == "userdata" and value.name or tostring(value)
                end
            end
            owner = { name = "owner" }
            function set(key, index, more)
                local request = more or {}
                request.key, request.index, request.func, request.param = key, index, request.func or hear, request.param or key
                LuaUtil.setValue(500, request)
            end
            """);
    }

    [TearDown]
    public void End() => _lua.Dispose();

    private string Heard() => (string)_lua.Run("local all = table.concat(heard, ' ') heard = {} return all")[0]!;

    [Test]
    public void A_binding_replaces_the_one_of_its_key_and_leaves_its_old_hook_dumb()
    {
        _lua.Run("set('a', 2) set('b', 3)");
        UiEvents.Clicked!(_thing);
        UiEvents.DoubleClicked!(_thing);
        Assert.That(Heard(), Is.EqualTo("a thing b thing"));
        // Binding "a" anew moves it from Clicked to Pressed, and the number may be given as text.
        // The delegate on Clicked stays but reaches no function, so only the press is heard.
        _lua.Run("set('a', '5', { classTab = owner })");
        UiEvents.Clicked!(_thing);
        UiEvents.Pressed!(_thing, true);
        Assert.That(Heard(), Is.EqualTo("owner a thing true"));

        // The key removes the binding of "a", which sat on Pressed, while the index empties
        // DoubleClicked, where "b" was. Pressed keeps a delegate that does nothing until 502
        // clears it by number.
        _lua.Run("LuaUtil.setValue(501, { key = 'a', index = 3 })");
        Assert.That((UiEvents.DoubleClicked, UiEvents.Clicked != null), Is.EqualTo(((Action<SceneObject>?)null, true)), "the request's number is emptied, not the binding's");
        UiEvents.Pressed!(_thing, true);
        Assert.That(Heard(), Is.Empty);
        _lua.Run("LuaUtil.setValue(502, { index = 5 })");
        Assert.That(UiEvents.Pressed, Is.Null);
    }

    [Test]
    public void Sources_answer_and_fall_back()
    {
        // The axis binding has a number for its function, so the source answers -1. Keys reach Lua
        // as numbers, after the param.
        _lua.Run("set('count', 17, { func = function() return 3 end }) set('axis', 25, { func = 1 }) set('key', 24, { func = function(_, key) return key == 5 end })");
        Assert.That((UiEvents.TouchCountSource!(), UiEvents.AxisSource!("x"), UiEvents.KeyHeldSource!((Key)5), UiEvents.KeyHeldSource!((Key)6)), Is.EqualTo((3, -1f, true, false)));
        _lua.Run("set('up', 23, { func = function(_, key) return key == 7 end })");
        Assert.That(_lua.Run("return UiEvents.isUp(7), UiEvents.isUp(8), UiEvents.isHeld(5)"), Is.EqualTo(new object[] { true, false, true }), "scripts ask with the same words");
        // Index 1 is not the number of this hook, so the source stays in place without a function
        // and gives -1.
        _lua.Run("LuaUtil.setValue(501, { key = 'count', index = 1 })");
        Assert.That(UiEvents.TouchCountSource!(), Is.EqualTo(-1));
    }

    [Test]
    public void Widgets_and_the_program_have_hooks_of_their_own()
    {
        var label = _thing.Add<UiLabel>();
        (label.Font, label.Overflow, label.Text) = (UiFont.BuiltIn, UiOverflow.ResizeFreely, "ab");
        Assert.That(label.Width, Is.GreaterThan(0));
        _lua.GetFunction("rawset")!.Call(_lua.Run("return owner")[0], "label", label);
        // The text hook doubles what the label shows, so its width must be that of "abab". The
        // widget 7 is no widget, and the label's HitTest stays null.
        _lua.Run("""
            set('text', 60, { widget = owner.label, func = function(_, text) return text .. text end })
            set('size', 50, { widget = owner.label })
            set('none', 53, { widget = 7 })
            set('frame', 82)
            """);
        var width = label.Width;
        Assert.That((width, Heard(), label.HitTest), Is.EqualTo(((int)MathF.Ceiling(label.SizeOf("abab").X), "size", (Func<Vector3, bool>?)null)));
        // One frame runs before command 502 and one after, and both are heard; 501 with the key is
        // what ends it.
        Loop.Frame();
        _lua.Run("LuaUtil.setValue(502, { key = 'frame', index = 82 })");
        Loop.Frame();
        Assert.That(Heard(), Is.EqualTo("frame frame"), "only the binding itself can be taken from among others");
        _lua.Run("LuaUtil.setValue(501, { key = 'frame', index = 82 })");
        Loop.Frame();
        Assert.That(Heard(), Is.Empty);
    }

    [Test]
    public void A_hook_that_fails_leaves_the_touches_alone_and_what_another_makes_of_a_widget_shows()
    {
        // The error stays inside the hook, and the caller gets the same -1 as without a function.
        _lua.Run("set('touches', 17, { func = function() error('no') end })");
        Assert.That(UiEvents.TouchCountSource!(), Is.EqualTo(-1));

        var widget = _thing.Add<UiTexture>();
        _lua.GetFunction("rawset")!.Call(_lua.Run("return _G")[0], "widget", widget);
        // The fourth argument is the table of corner positions, counted from 1, so places[1] is
        // Vertices[0]. What the script writes there must return to the geometry, with the number
        // of vertices and their colours unchanged.
        _lua.Run("set('corners', 51, { widget = widget, func = function(_, _, _, places) places[1] = Vector3(7, 8, 9) end })");
        var geometry = new UiGeometry();
        geometry.Quad(new Rect(0, 0, 1, 1), new Rect(0, 0, 1, 1), 0xff00ff00);
        widget.Filled!(widget, 0, geometry);
        Assert.That((geometry.Vertices.Count, geometry.Vertices[0].Position, geometry.Vertices[3].Color), Is.EqualTo((4, new Vector3(7, 8, 9), 0xff00ff00)));
    }
}
