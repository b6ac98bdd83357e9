using System.Numerics;
using Engine;

namespace Client;

/// <summary>A window that the scripts build. It answers the manager from the window's table, which exists while the window is open.</summary>
public sealed class LuaWindow(string winName, string windowClass) : IWindow
{
    private LuaTable? _table;
    private int _depth;

    public string windowClass { get; } = windowClass;

    public string winName { get; set; } = winName;

    public int childIndex { get; set; }

    /// <summary>Takes the handle over.</summary>
    public void setWinTable(LuaTable? val)
    {
        if (_table != val)
            _table?.Release();
        _table = val;
    }

    public LuaTable? getWinTable() => _table;

    public SceneObject? content => Read<SceneObject>("content");

    public int layer => Read<int>("layer");

    public bool isModel => _table == null || Flag("isModel");

    public bool showBlackMask => _table == null || Flag("showBlackMask");

    public bool setHasBlackMask => Flag("setHasBlackMask");

    public bool isFullSizeWin => Flag("isFullSizeWin");

    public int windowDepth => _depth;

    /// <summary>A field of the table. Looking it up may run scripts, too, and so may fail.</summary>
    private T? Read<T>(string field)
    {
        T? value = default;
        if (_table is { } table)
            Guard.Call(() => value = table.Get<T>(field), $"{winName}.{field}");
        return value;
    }

    /// <summary>Also written as text: "false" would be true to Lua.</summary>
    private bool Flag(string field) => UtilObject.ToBool(Read<object>(field));

    // ---- what the scripts are told

    public void setBlackMaskFun(bool value) => Tell(_table, "setBlackMaskFun", value);

    public void setShowData(object? data) => Tell(_table, "setShowData", data);

    /// <summary>Calls a function of the table, if it has that one, with the table first.</summary>
    private void Tell(LuaTable? table, string function, params object?[] values) => Guard.Call(
        () =>
        {
            using var found = table?.Get<LuaFunction>(function);
            found?.Call([table, .. values]);
        },
        $"{winName}.{function}");

    public void updateWindowDepth(int depth, int zIndex)
    {
        _depth = depth;
        if (_table == null)
            return;
        updatePanelDepth();
        Tell(_table, "setDepth", depth);
        if (Read<SceneObject>("windowObj") is { IsDestroyed: false } root)
            root.LocalPosition = new Vector3(0, 0, (-Window.DepthStep * zIndex) - Window.FirstDepth);
    }

    /// <summary>Gives the window's panels their depths; those side by side lie one after the other.</summary>
    public void updatePanelDepth()
    {
        if (Read<UiPanel>("contentPanel") is not { IsDestroyed: false } outer)
            return;
        var step = Read<int>("offsetDepth");
        outer.Depth = outer.StartingQueue = _depth;
        var counts = new Dictionary<int, int>();
        foreach (var panel in outer.Object.GetAll<UiPanel>())
        {
            if (panel == outer)
                continue;
            var level = Window.NestingOf(panel, outer);
            var before = counts.GetValueOrDefault(level);
            counts[level] = before + 1;
            panel.Depth = panel.StartingQueue = _depth + (step * level) + before;
        }
    }

    public List<PreLoadData>? getPreLoadList()
    {
        List<PreLoadData>? list = null;
        Guard.Call(Ask, $"{winName}.getPreLoadList");
        return list;

        void Ask()
        {
            using var function = _table?.Get<LuaFunction>("getPreLoadList");
            using var wanted = function?.Call<LuaTable>(_table);
            if (wanted == null)
                return;
            list = [];
            for (var i = 1; i <= wanted.Length; i++)
            {
                using var entry = wanted.Get<LuaTable>(i);
                if (entry?.Get<string>("resName") is { } name && !list.Exists(known => known.resName == name))
                    list.Add(new PreLoadData { resName = name, type = entry.Get<int>("type") });
            }
        }
    }

    /// <summary>Tears the window down, whatever its scripts do about it. They may even open it again meanwhile, on another table.</summary>
    public void dispose()
    {
        if (_table is not { } table)
            return;
        var shown = Read<SceneObject>("windowObj") ?? content;
        _table = null;
        Tell(table, "disposeFront");
        WindowMananger.getInstance().returnToPool(shown);
        Scripts.Call("closeWin", table);
        shown?.Destroy();
        table.Release();
    }
}
