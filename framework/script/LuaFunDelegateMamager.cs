/*
 * Lets scripts take over hooks of the engine. A script hands addLuaFunDelegate a table with a key,
 * a hook number and its function; the manager wraps the function in a LuaFunDelegate, files it
 * under the key, and Set puts the method of the fitting shape into the hook. When the hook fires,
 * that method passes its arguments through Run or Ask to the script. Removal empties the hook and
 * releases the references to the scripts' objects, and Clear does so for the bindings still filed
 * when the scripts end.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A function of the scripts in a hook: it gets its table, if it has one, then its own argument, then what happened. There is a
/// method for each shape of hook; a released binding answers what a missing function would.
/// </summary>
public sealed class LuaFunDelegate
{
    /// <summary>
    /// Clear finds the hook by this number. The -1 stands for a binding without one and matches no
    /// case in Set.
    /// </summary>
    public int index = -1;
    private LuaFunction? luaFunc;
    private LuaTable? classTab;
    private object? param;

    public LuaFunDelegate(LuaTable? tab)
    {
        // A "func" that is missing or no function leaves null, and the binding then acts like a
        // released one. "param" is taken as it is, whatever its type.
        if (tab != null)
            (luaFunc, classTab, param) = (tab["func"] as LuaFunction, tab["classTab"] as LuaTable, tab["param"]);
    }

    public void disposeLuaFunction()
    {
        // The fields are set to null after the release, so a hook that still holds one of the
        // methods finds no function, and a second call here does nothing.
        luaFunc?.Release();
        classTab?.Release();
        (param as LuaReference)?.Release();
        (luaFunc, classTab, param) = (null, null, null);
    }

    private void Run(params object?[] arguments) => luaFunc?.Call(WithOwner(arguments));

    /// <summary>A function that fails answers like one that is missing: the number of touches, for one, must not end all touches.</summary>
    private T Ask<T>(T otherwise, params object?[] arguments)
    {
        // The fallback is in place before the call, so it stands if the script fails before
        // answering; a null answer falls back to it too.
        var answer = otherwise;
        if (luaFunc is { } function)
            Guard.Call(() => answer = function.Call<T>(WithOwner(arguments)) ?? otherwise, "a hook of the scripts");
        return answer;
    }

    /// <summary>
    /// The param is passed even when it is null, so positions stay fixed: a click calls f(classTab,
    /// param, go), or f(param, go) without a table.
    /// </summary>
    private object?[] WithOwner(object?[] arguments) => classTab == null ? [param, .. arguments] : [classTab, param, .. arguments];

    public void VoidGoKeyCodeDelegate(SceneObject go, Key key) => Run(go, (int)key);

    public void VoidGoGoDelegate(SceneObject go, SceneObject other) => Run(go, other);

    public void VoidGoVectorDelegate(SceneObject go, Vector2 delta) => Run(go, delta);

    public void VoidGoFloatDelegate(SceneObject go, float delta) => Run(go, delta);

    public void VoidGoBoolDelegate(SceneObject go, bool state) => Run(go, state);

    public void VoidGoDelegate(SceneObject go) => Run(go);

    public void VoidDelegate() => Run();

    /// <summary>
    /// Without a working function the answer is -1, which can't be mistaken for a true count of 0.
    /// </summary>
    public int IntDelegate() => Ask(-1);

    public bool BoolDelegate() => Ask(false);

    public float FlostStringDelegate(string name) => Ask(-1f, name);

    public string? StringStringDelegate(string text) => Ask<string?>(null, text);

    public bool BoolKeyCodeDelegate(Key key) => Ask(false, (int)key);

    public void VoidVector2Delegate(Vector2 delta) => Run(delta);

    public void VoidVector3Delegate(Vector3 point) => Run(point);

    public bool BoolVector3Delegate(Vector3 point) => Ask(false, point);

    public void CameraCallback(Camera camera) => Run(camera);

    public void OnRenderCallback(Material material) => Run(material);

    /// <summary>The script gets the corners as three tables, and the widget takes what it has made of them.</summary>
    public void OnPostFillCallback(UiWidget widget, int bufferOffset, UiGeometry geometry)
    {
        // Without a function the geometry stays as the widget made it, and the State used below is
        // there to be read.
        if (luaFunc == null)
            return;
        var corners = geometry.Vertices;
        // The three tables are released when the method ends, so what the script has made of them
        // is read back before that.
        using var places = luaFunc.State.MakeTable(corners.ConvertAll(static corner => corner.Position));
        using var uvs = luaFunc.State.MakeTable(corners.ConvertAll(static corner => corner.Uv));
        using var colors = luaFunc.State.MakeTable(corners.ConvertAll(static corner => Vertex.Unpack(corner.Color)));
        Run(widget, bufferOffset, places, uvs, colors);
        var made = new List<Vertex>();
        // Lua counts from 1. The length is read after the script has run, so it may add or drop
        // corners: if it turns 4 places into 8, it must supply 8 uvs and 8 colours as well. The
        // normals are not handed over; each corner gets the same new one.
        for (var i = 1; i <= places.Length; i++)
            made.Add(new Vertex(places.Get<Vector3>(i), -Vector3.UnitZ, uvs.Get<Vector2>(i), Vertex.Pack(colors.Get<Color>(i))));
        // The list is emptied only when all new corners have been read, so a failure on the way
        // leaves the old ones in place.
        corners.Clear();
        corners.AddRange(made);
    }

    public void AdvertisingIdentifierCallback(string advertisingId, bool trackingEnabled, string error) => Run(advertisingId, trackingEnabled, error);

    public void VoidBoolEvent(bool state) => Run(state);
}

/// <summary>
/// Puts functions of the scripts into the hooks of input, cameras, single widgets and the program, by number. Each binding has a
/// key of the scripts' choice.
/// </summary>
public static class LuaFunDelegateMamager
{
    private static readonly Dictionary<string, LuaFunDelegate> delegateList = [];

    /// <summary>
    /// Runs before the first use of the class, so no binding can be filed without Clear being
    /// hooked to the end of the scripts.
    /// </summary>
    static LuaFunDelegateMamager() => Scripts.Ending += Clear;

    public static void addLuaFunDelegate(LuaTable tab)
    {
        var request = new ScriptValue(tab);
        var (key, index) = (request["key"].Text, request["index"].Int);
        // A key holds one binding. The former one is released here, and where a hook still has it,
        // it acts like a missing function.
        if (delegateList.Remove(key, out var before))
            before.disposeLuaFunction();
        var binding = new LuaFunDelegate(tab) { index = index };
        delegateList[key] = binding;
        Set(index, binding, request["widget"].As<UiWidget>());
    }

    public static void removeLuaFunDelegate(LuaTable tab)
    {
        var key = new ScriptValue(tab)["key"].Text;
        if (!delegateList.TryGetValue(key, out var binding))
            return;
        // The hook is found by the number and widget in this request, not by those of the binding,
        // so the script must give the same ones as when it added the function. An unknown key has
        // already ended the call, and no hook is touched.
        nullLuaFunDelegate(tab, binding);
        binding.disposeLuaFunction();
        delegateList.Remove(key);
    }

    private static void Clear()
    {
        foreach (var binding in delegateList.Values)
        {
            // No widget is known here, so the hooks of single widgets (50 to 60) are left as they
            // are; the release in the next step is what silences them.
            Empty(binding.index, null, binding);
            binding.disposeLuaFunction();
        }
        delegateList.Clear();
    }

    /// <summary>Empties the hook of the request's number, whoever is in it.</summary>
    public static void nullLuaFunDelegate(LuaTable tab, LuaFunDelegate? lfd)
    {
        var request = new ScriptValue(tab);
        Empty(request["index"].Int, request["widget"].As<UiWidget>(), lfd);
    }

    private static void Empty(int index, UiWidget? widget, LuaFunDelegate? lfd)
    {
        // Hooks 80 to 82 are events that several handlers may share, so only the given binding is
        // taken out, and without one nothing happens. Number 4, by contrast, is simply set to
        // null.
        if (index is < 80 or > 82)
        {
            Set(index, null, widget);
            return;
        }
        if (lfd == null)
            return;
        // All three are tried whatever the number was, since taking a handler from an event that
        // doesn't hold it does nothing.
        App.FocusChanged -= lfd.VoidBoolEvent;
        App.LowMemory -= lfd.VoidDelegate;
        App.BeforeDrawing -= lfd.VoidDelegate;
    }

    /// <summary>
    /// A null binding empties the hook. Numbers without a case, and widget hooks without a fitting
    /// widget, are passed over silently.
    /// </summary>
    private static void Set(int index, LuaFunDelegate? to, UiWidget? widget)
    {
        switch (index)
        {
            // A plain assignment, here and up to 60: the hook holds one handler, and a new
            // function pushes out the former one even if it was added under another key.
            case 1: UiEvents.ControlsChanged = to == null ? null : to.VoidDelegate; break;
            case 2: UiEvents.Clicked = to == null ? null : to.VoidGoDelegate; break;
            case 3: UiEvents.DoubleClicked = to == null ? null : to.VoidGoDelegate; break;
            case 4: UiEvents.Hovered = to == null ? null : to.VoidGoBoolDelegate; break;
            case 5: UiEvents.Pressed = to == null ? null : to.VoidGoBoolDelegate; break;
            case 6: UiEvents.SelectionChanged = to == null ? null : to.VoidGoBoolDelegate; break;
            case 7: UiEvents.Scrolled = to == null ? null : to.VoidGoFloatDelegate; break;
            case 8: UiEvents.DragStarted = to == null ? null : to.VoidGoDelegate; break;
            case 9: UiEvents.DraggedOver = to == null ? null : to.VoidGoGoDelegate; break;
            case 10: UiEvents.DraggedOut = to == null ? null : to.VoidGoGoDelegate; break;
            case 11: UiEvents.DragEnded = to == null ? null : to.VoidGoDelegate; break;
            case 12: UiEvents.Dropped = to == null ? null : to.VoidGoGoDelegate; break;
            case 13: UiEvents.KeyTyped = to == null ? null : to.VoidGoKeyCodeDelegate; break;
            case 14: UiEvents.Navigated = to == null ? null : to.VoidGoKeyCodeDelegate; break;
            case 15: UiEvents.Panned = to == null ? null : to.VoidGoVectorDelegate; break;
            case 16: UiEvents.TipShown = to == null ? null : to.VoidGoBoolDelegate; break;
            case 17: UiEvents.TouchCountSource = to == null ? null : to.IntDelegate; break;
            case 19: UiEvents.Dragged = to == null ? null : to.VoidGoVectorDelegate; break;
            case 20: UiEvents.InputStep = to == null ? null : to.VoidDelegate; break;
            case 21: UiEvents.PointerMoved = to == null ? null : to.VoidVector2Delegate; break;
            case 22: UiEvents.KeyDownSource = to == null ? null : to.BoolKeyCodeDelegate; break;
            case 23: UiEvents.KeyUpSource = to == null ? null : to.BoolKeyCodeDelegate; break;
            case 24: UiEvents.KeyHeldSource = to == null ? null : to.BoolKeyCodeDelegate; break;
            case 25: UiEvents.AxisSource = to == null ? null : to.FlostStringDelegate; break;
            case 26: UiEvents.AnyKeySource = to == null ? null : to.BoolDelegate; break;
            case 27: UiEvents.ScreenResized = to == null ? null : to.VoidDelegate; break;
            case 41: Camera.BeforeCulling = to == null ? null : to.CameraCallback; break;
            case 42: Camera.BeforeRendering = to == null ? null : to.CameraCallback; break;
            case 43: Camera.AfterRendering = to == null ? null : to.CameraCallback; break;
            case 50 when widget != null: widget.Resized = to == null ? null : to.VoidDelegate; break;
            case 51 when widget != null: widget.Filled = to == null ? null : to.OnPostFillCallback; break;
            // Both numbers stand for the same hook, so a function set by 54 replaces one set by
            // 52.
            case 52 or 54 when widget != null: widget.Rendering = to == null ? null : to.OnRenderCallback; break;
            case 53 when widget != null: widget.HitTest = to == null ? null : to.BoolVector3Delegate; break;
            case 60 when widget is UiLabel label: label.Modifier = to == null ? null : to.StringStringDelegate; break;
            // A desktop has no advertising identifier, and says so when the script's call is over.
            case 70 when to != null: MainThread.Post(() => to.AdvertisingIdentifierCallback("", false, "This device has no advertising identifier.")); break;
            // These three add to the event instead of replacing, and a null binding does nothing
            // here; Empty takes them out again.
            case 80 when to != null: App.FocusChanged += to.VoidBoolEvent; break;
            case 81 when to != null: App.LowMemory += to.VoidDelegate; break;
            case 82 when to != null: App.BeforeDrawing += to.VoidDelegate; break;
        }
    }
}
