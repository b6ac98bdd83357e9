/*
 * Connects script functions to the hooks of the program. A request table names a key, a hook
 * number, a function and, where needed, an owner table, an argument and a widget;
 * addLuaFunDelegate wraps them in a LuaFunDelegate, files it under the key and lets Set put a
 * handler into the hook. Removal goes the other way: the hook is emptied first, then the script
 * references are released. Most hooks hold a single handler, but numbers 80 to 82 are events that
 * several bindings can share, so they are taken out by handler and not by number.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A function of the scripts in a hook: it gets its table, if it has one, then its own argument, then what happened.</summary>
public sealed class LuaFunDelegate(LuaFunction? luaFunc, LuaTable? classTab, object? param)
{
    /// <summary>
    /// These fields take over the constructor's values so that disposeLuaFunction can clear them;
    /// the methods below see the fields, not the parameters.
    /// </summary>
    private LuaFunction? luaFunc = luaFunc;
    private LuaTable? classTab = classTab;
    private object? param = param;

    public bool IsReleased => luaFunc == null;

    /// <summary>
    /// Does nothing once the binding is released, so a handler that is still in some hook can fire
    /// without reaching a released function.
    /// </summary>
    public void Run(params object?[] arguments)
    {
        if (luaFunc != null)
            luaFunc.Call(WithOwner(arguments));
    }

    /// <summary>What the function answers; the default without one.</summary>
    public T Ask<T>(T otherwise, params object?[] arguments) => luaFunc == null ? otherwise : luaFunc.Call<T>(WithOwner(arguments)) ?? otherwise;

    /// <summary>
    /// The binding's own argument keeps its place even when it is null. A click with an owner table
    /// and no argument calls the function with (table, nil, thing); without the table it gets (nil,
    /// thing).
    /// </summary>
    private object?[] WithOwner(object?[] arguments) => classTab == null ? [param, .. arguments] : [classTab, param, .. arguments];

    /// <summary>
    /// Releases the argument too if it is a script reference. Clearing the fields makes a second
    /// call harmless and turns IsReleased true.
    /// </summary>
    public void disposeLuaFunction()
    {
        luaFunc?.Release();
        classTab?.Release();
        (param as LuaReference)?.Release();
        (luaFunc, classTab, param) = (null, null, null);
    }

    // Handlers that stand beside others must be the same object when they are taken away again.
    private Action? _plain;
    private Action<bool>? _withFlag;

    public Action Plain => _plain ??= () => Run();

    public Action<bool> WithFlag => _withFlag ??= on => Run(on);
}

/// <summary>
/// Puts functions of the scripts into the hooks of input, cameras, single widgets and the program, by number. Each binding has a
/// key of the scripts' choice.
/// </summary>
public static class LuaFunDelegateMamager
{
    private static readonly Dictionary<string, LuaFunDelegate> delegateList = [];

    /// <summary>
    /// A key holds one binding: adding under a key in use releases the earlier function before the
    /// new one is filed.
    /// </summary>
    public static void addLuaFunDelegate(LuaTable tab)
    {
        var request = new ScriptValue(tab);
        var (key, index) = (request["key"].Text ?? "", request["index"].Int);
        if (delegateList.Remove(key, out var before))
            before.disposeLuaFunction();
        var binding = new LuaFunDelegate(request["func"].As<LuaFunction>(), request["classTab"].As<LuaTable>(), request["param"].Raw);
        delegateList[key] = binding;
        Set(index, binding, request["widget"].As<UiWidget>());
    }

    /// <summary>
    /// The hook number and the widget are read from this request, not remembered from the adding,
    /// so the scripts must pass the same ones again. An unknown key leaves the hooks alone.
    /// </summary>
    public static void removeLuaFunDelegate(LuaTable tab)
    {
        if (!delegateList.Remove(new ScriptValue(tab)["key"].Text ?? "", out var binding))
            return;
        nullLuaFunDelegate(tab, binding);
        binding.disposeLuaFunction();
    }

    /// <summary>Empties the hook of the request's number, whoever is in it.</summary>
    public static void nullLuaFunDelegate(LuaTable tab, LuaFunDelegate? lfd)
    {
        var request = new ScriptValue(tab);
        var index = request["index"].Int;
        // Outside 80 to 82 a hook is one slot, and setting it to null is enough.
        if (index is < 80 or > 82)
        {
            Set(index, null, request["widget"].As<UiWidget>());
            return;
        }
        // Without a binding there is no handler to look for, so a request that only has a number
        // leaves the shared events as they are.
        if (lfd == null)
            return;
        // Taking a handler from an event it was not added to has no effect, so the number need not
        // be told apart here.
        App.FocusChanged -= lfd.WithFlag;
        App.LowMemory -= lfd.Plain;
        App.BeforeDrawing -= lfd.Plain;
    }

    /// <summary>
    /// Fills the hook of the number, or empties it when "to" is null. A number without a case is
    /// ignored, and so are 50 to 54 without a widget and 60 on anything but a label. Number 70 is
    /// no hook: it calls the function at once.
    /// </summary>
    private static void Set(int index, LuaFunDelegate? to, UiWidget? widget)
    {
        switch (index)
        {
            case 1: UiEvents.ControlsChanged = to?.Plain; break;
            case 2: UiEvents.Clicked = to == null ? null : thing => to.Run(thing); break;
            case 3: UiEvents.DoubleClicked = to == null ? null : thing => to.Run(thing); break;
            case 4: UiEvents.Hovered = to == null ? null : (thing, on) => to.Run(thing, on); break;
            case 5: UiEvents.Pressed = to == null ? null : (thing, on) => to.Run(thing, on); break;
            case 6: UiEvents.SelectionChanged = to == null ? null : (thing, on) => to.Run(thing, on); break;
            case 7: UiEvents.Scrolled = to == null ? null : (thing, notches) => to.Run(thing, notches); break;
            case 8: UiEvents.DragStarted = to == null ? null : thing => to.Run(thing); break;
            case 9: UiEvents.DraggedOver = to == null ? null : (thing, other) => to.Run(thing, other); break;
            case 10: UiEvents.DraggedOut = to == null ? null : (thing, other) => to.Run(thing, other); break;
            case 11: UiEvents.DragEnded = to == null ? null : thing => to.Run(thing); break;
            case 12: UiEvents.Dropped = to == null ? null : (thing, other) => to.Run(thing, other); break;
            // Keys reach the scripts as plain numbers, hence the cast.
            case 13: UiEvents.KeyTyped = to == null ? null : (thing, key) => to.Run(thing, (int)key); break;
            case 14: UiEvents.Navigated = to == null ? null : (thing, key) => to.Run(thing, (int)key); break;
            case 15: UiEvents.Panned = to == null ? null : (thing, way) => to.Run(thing, way); break;
            case 16: UiEvents.TipShown = to == null ? null : (thing, on) => to.Run(thing, on); break;
            // -1 is the answer once the function is released. An int result can't be null, so a
            // living function's own result is always used.
            case 17: UiEvents.TouchCountSource = to == null ? null : () => to.Ask(-1); break;
            case 19: UiEvents.Dragged = to == null ? null : (thing, way) => to.Run(thing, way); break;
            case 20: UiEvents.InputStep = to?.Plain; break;
            case 21: UiEvents.PointerMoved = to == null ? null : way => to.Run(way); break;
            case 22: UiEvents.KeyDownSource = to == null ? null : key => to.Ask(false, (int)key); break;
            case 23: UiEvents.KeyUpSource = to == null ? null : key => to.Ask(false, (int)key); break;
            case 24: UiEvents.KeyHeldSource = to == null ? null : key => to.Ask(false, (int)key); break;
            case 25: UiEvents.AxisSource = to == null ? null : axis => to.Ask(-1f, axis); break;
            case 26: UiEvents.AnyKeySource = to == null ? null : () => to.Ask(false); break;
            case 27: UiEvents.ScreenResized = to?.Plain; break;
            case 41: Camera.BeforeCulling = to == null ? null : camera => to.Run(camera); break;
            case 42: Camera.BeforeRendering = to == null ? null : camera => to.Run(camera); break;
            case 43: Camera.AfterRendering = to == null ? null : camera => to.Run(camera); break;
            case 50 when widget != null: widget.Resized = to?.Plain; break;
            case 51 when widget != null: widget.Filled = to == null ? null : (who, offset, geometry) => GiveGeometry(to, who, offset, geometry); break;
            case 52 or 54 when widget != null: widget.Rendering = to == null ? null : material => to.Run(material); break;
            case 53 when widget != null: widget.HitTest = to == null ? null : point => to.Ask(false, point); break;
            // Here a nil answer and a released function both give null.
            case 60 when widget is UiLabel label: label.Modifier = to == null ? null : text => to.Ask<string?>(null, text); break;
            // A desktop has no advertising identifier, and says so.
            case 70: to?.Run("", false, "This device has no advertising identifier."); break;
            // Adds beside the handlers already there, so each binding under its own key gets the
            // event.
            case 80 when to != null: App.FocusChanged += to.WithFlag; break;
            case 81 when to != null: App.LowMemory += to.Plain; break;
            case 82 when to != null: App.BeforeDrawing += to.Plain; break;
        }
    }

    /// <summary>
    /// Splits the vertices into three new lists with the same order: entry i of each belongs to
    /// vertex i. The script gets copies, so changing these lists does not change the geometry.
    /// </summary>
    private static void GiveGeometry(LuaFunDelegate to, UiWidget widget, int offset, UiGeometry geometry) => to.Run(
        widget,
        offset,
        geometry.Vertices.ConvertAll(static vertex => vertex.Position),
        geometry.Vertices.ConvertAll(static vertex => vertex.Uv),
        geometry.Vertices.ConvertAll(static vertex => Vertex.Unpack(vertex.Color)));
}
