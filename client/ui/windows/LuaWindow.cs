/*
 * Answers questions about layer, flags and content by reading the script table anew each time, and
 * passes events to functions of that table through Tell. The table handle belongs to this object
 * from setWinTable until another table replaces it or dispose releases it. Without a table the
 * flags have fixed answers, numbers are 0 and nothing is told to the scripts.
 */
using System.Globalization;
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
        // Setting the same table again must not release it, as the handle stays in use.
        if (_table != val)
            _table?.Release();
        _table = val;
    }

    public LuaTable? getWinTable() => _table;

    public SceneObject? content => _table?["content"] as SceneObject;

    public int layer => Number("layer");

    public bool isModel => Flag("isModel", true);

    public bool showBlackMask => Flag("showBlackMask", true);

    public bool setHasBlackMask => Flag("setHasBlackMask", false);

    public bool isFullSizeWin => Flag("isFullSizeWin", false);

    public int windowDepth => _depth;

    /// <summary>
    /// The given answer holds only while there is no table; with one, its own entry decides.
    /// </summary>
    private bool Flag(string name, bool withoutTable) => _table == null ? withoutTable : _table.Get<bool>(name);

    /// <summary>
    /// Goes by way of text, and whatever is not a whole number gives 0: "12" becomes 12, "1.5"
    /// becomes 0.
    /// </summary>
    private int Number(string name) =>
        int.TryParse(LuaText.Of(_table?[name]), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    // ---- what the scripts are told

    public void setBlackMaskFun(bool value) => Tell("setBlackMaskFun", value);

    public void setShowData(object? data) => Tell("setShowData", data);

    /// <summary>Calls a function of the table, if it has that one, with the table first.</summary>
    private void Tell(string function, params object?[] values)
    {
        if (_table?[function] is not LuaFunction found)
            return;
        using (found)
            LuaManager.Guarded(() => found.Call([_table, .. values]), $"{winName}.{function}");
    }

    public void updateWindowDepth(int depth, int zIndex)
    {
        _depth = depth;
        if (_table == null)
            return;
        updatePanelDepth();
        Tell("setDepth", depth);
        // The script's setDepth may have disposed the window, which clears _table, so it is tested
        // again.
        if (_table?["windowObj"] is SceneObject { IsDestroyed: false } root)
            root.LocalPosition = new Vector3(0, 0, (-Window.DepthStep * zIndex) - Window.FirstDepth);
    }

    /// <summary>Gives the window's panels their depths; those side by side lie one after the other.</summary>
    public void updatePanelDepth()
    {
        if (_table?["contentPanel"] is not UiPanel { IsDestroyed: false } outer)
            return;
        var step = Number("offsetDepth");
        outer.Depth = outer.StartingQueue = _depth;
        var counts = new Dictionary<int, int>();
        foreach (var panel in outer.Object.GetAll<UiPanel>())
        {
            if (panel == outer)
                continue;
            var level = Window.NestingOf(panel, outer);
            var before = counts.GetValueOrDefault(level);
            counts[level] = before + 1;
            // With _depth 3500 and a step of 10, two panels of level 1 get 3510 and 3511, and the
            // first of level 2 gets 3520. Levels stay apart as long as none has more panels than
            // the step.
            panel.Depth = panel.StartingQueue = _depth + (step * level) + before;
        }
    }

    public List<PreLoadData>? getPreLoadList()
    {
        // Null means that the table has no such function; otherwise there is a list, perhaps an
        // empty one.
        if (_table?["getPreLoadList"] is not LuaFunction function)
            return null;
        var list = new List<PreLoadData>();
        using (function)
        {
            LuaManager.Guarded(Read, $"{winName}.getPreLoadList");
        }
        return list;

        void Read()
        {
            using var wanted = function.Call<LuaTable>(_table);
            // Lua arrays begin at 1, so the length itself is the last index.
            for (var i = 1; i <= (wanted?.Length ?? 0); i++)
            {
                using var entry = wanted!.Get<LuaTable>(i);
                // Entries without a name are left out, and of equal names the first one counts
                // with its type.
                if (entry?.Get<string>("resName") is { } name && !list.Exists(known => known.resName == name))
                    list.Add(new PreLoadData { resName = name, type = entry.Get<int>("type") });
            }
        }
    }

    /// <summary>Tears the window down, whatever its scripts do about it.</summary>
    public void dispose()
    {
        if (_table is not { } table)
            return;
        // Read before any script runs, since the scripts may change the table while closing.
        var shown = table["windowObj"] as SceneObject ?? table["content"] as SceneObject;
        Tell("disposeFront");
        // Cleared before closeWin, so that a dispose called from there returns at once.
        // disposeFront has to come earlier because Tell needs the field.
        _table = null;
        WindowMananger.getInstance().returnToPool(shown);
        LuaManager.getInstance().CallGlobal("closeWin", table);
        shown?.Destroy();
        // Last, because closeWin still receives this handle.
        table.Release();
    }
}
