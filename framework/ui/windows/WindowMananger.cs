using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Opens and closes every window by name and keeps the open ones in order: each gets its depth, its distance from the eye and,
/// if it is the one to show it, its dark mask. Windows are asked for with the event "WIN_SHOW_HIDE".
/// </summary>
[Scripted]
public sealed partial class WindowMananger
{
    private const int DepthOfOne = 50;
    private const float ScreenCheckSeconds = 0.2f;

    private static readonly WindowMananger _instance = new();

    // A class of the framework, or a window of the scripts, which stays registered.
    private readonly Dictionary<string, object> moduleDic = [];

    /// <summary>Open windows, the lowest first.</summary>
    private readonly List<IWindow> showList = [];

    private int childIndex;
    private int _sortings;

    public static WindowMananger getInstance() => _instance;

    [Unscripted]
    public void init()
    {
        var pools = PoolManager.getInstance();
        pools.registPoolableType(typeof(TextField), 50);
        pools.registPoolableType(typeof(AtlasImage), 200);
        pools.registPoolableType(typeof(Image), 30);
        pools.registPoolableType(typeof(Button), 20);
        pools.registPoolableType(typeof(CheckBox), 5);
        pools.registPoolableType(typeof(FlyNumSprite), 300);
        onCheckScreenChange(0);
        MsgUtil.addEventListener("CHECK_SCREEN_CHANGE", onCheckScreenChangeFun);
        // The user can pull a window to any size at any time.
        FrameTimerManager.getInstance().add("checkScreen", ScreenCheckSeconds, onCheckScreenChange, -1);
        WindowDefine.initWindows();
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, onWinShowHide);
    }

    [Unscripted]
    public void addWindow(string winName, Type obj) => moduleDic[winName] = obj;

    public void addLuaWindow(string winName, string winClass) => moduleDic[winName] = new LuaWindow(winName, winClass);

    /// <summary>The scripts hand a window's table over while "setWindowTable" runs.</summary>
    public void setWinTable(string winName, LuaTable table)
    {
        if (moduleDic.GetValueOrDefault(winName) is LuaWindow window)
            window.setWinTable(table);
        else
            table.Release();
    }

    [Unscripted]
    public void onWinShowHide(object? obj)
    {
        if (obj is not WinParam wanted)
            return;
        if (wanted.action == WinParam.ACTION_CLOSE || (wanted.action != WinParam.ACTION_OPEN && getShowWindow(wanted.type) != null))
            hideWindow(wanted.type);
        else
            openWindow(wanted.type, wanted.data);
    }

    // ---- opening; windows of the scripts load first (WindowMananger.Loading.cs)

    [Unscripted]
    public void openWindow(string winName, object? obj)
    {
        if (getShowWindow(winName) is { } open)
        {
            if (open is LuaWindow)
                AddWinData(winName, obj);
            open.setShowData(obj);
            return;
        }
        if (!moduleDic.TryGetValue(winName, out var registered))
        {
            addLuaWindow(winName, winName);
            registered = moduleDic[winName];
        }
        if (registered is Type type)
            OpenBuiltIn(winName, type, obj);
        else
            LoadLuaWindow(winName, obj);
    }

    private void OpenBuiltIn(string winName, Type type, object? obj)
    {
        var container = ContainerUtil.getConainer("uiContainer");
        var root = UICreate.createSceneObject(container);
        (root.Tag, root.Name) = (container?.Tag ?? "", winName);
        var window = (Window)root.Add(type);
        window.setShowData(obj);
        window.childIndex = childIndex++;
        showList.Add(window);
        resortLayer(null);
    }

    [Unscripted]
    public IWindow? getShowWindow(string winName) => showList.Find(window => window.winName == winName);

    /// <summary>Open, or on its way.</summary>
    public bool isWindowShowing(string winName) =>
        getShowWindow(winName) != null || IsOnItsWay(winName);

    // ---- closing

    [Unscripted]
    public void hideWindow(string winName)
    {
        StopLoading(winName);
        if (getShowWindow(winName) is { } open)
            Close(open);
        resortLayer(null);
    }

    /// <summary>Out of the list first: what its end brings about finds the window closed.</summary>
    private void Close(IWindow window)
    {
        showList.Remove(window);
        Guard.Call(window.dispose, $"closing {window.winName}");
    }

    /// <summary>Closes all open windows but those named.</summary>
    public void hideOtherWindow(LuaTable table)
    {
        var kept = table.ToArray().Select(LuaText.Of).ToHashSet();
        table.Release();
        CloseAll(window => !kept.Contains(window.winName));
        resortLayer(null);
    }

    public void removeAllWindow()
    {
        CloseAll(static _ => true);
        if (MainWinDefine.HiddenPixels > 0)
            MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LiuHaiMaskWindow, WinParam.ACTION_OPEN));
    }

    /// <summary>What the end of one window opens stays, and what it closes is left alone.</summary>
    private void CloseAll(Predicate<IWindow> wanted)
    {
        foreach (var window in showList.FindAll(wanted))
        {
            if (showList.Contains(window))
                Close(window);
        }
    }

    /// <summary>Closes what lies on top, as the back key wants it. False when nothing may be closed.</summary>
    public bool closeTopWindow()
    {
        if (!Tables.AreFirstLoaded)
            return false;
        var never = CommonConfig.getNeverRemoveWindow();
        var skip = CommonConfig.getSkipRemoveWindow();
        var mainMenu = CommonConfig.getCloseMainMenueWindow();
        var top = showList.Where(window => window.windowDepth > 0 && !skip.Contains(window.winName)).MaxBy(static window => window.windowDepth);
        if (top == null || never.Contains(top.winName) || (top.layer == MainWinDefine.BASE_LAYER && !mainMenu.Contains(top.winName)))
            return false;
        hideWindow(top.winName);
        return true;
    }

    // ---- widgets of closed windows

    /// <summary>Gives the pooled widgets below an object back to their pools, the innermost first.</summary>
    public void returnToPool(SceneObject? tf)
    {
        if (!tf.Exists())
            return;
        // Those that go back leave the list of children.
        foreach (var child in tf.Children.ToArray())
            returnToPool(child);
        if (tf.Get<PoolConnect>() is { isPool: true } marker)
            Guard.Call(() => PoolManager.getInstance().returnPoolObject(marker.poolTarget), $"giving back {tf}");
    }

    /// <summary>Lets the widgets below an object look for their panel again.</summary>
    public void resetChildParent(SceneObject tf)
    {
        foreach (var widget in tf.GetAll<UiWidget>(inactive: true))
        {
            if (widget.IsOn)
                widget.FindPanel();
        }
    }

    // ---- order

    /// <summary>Tells each window its depth, its place and whether it shows its mask.</summary>
    [Unscripted]
    public void resortLayer(string? winName)
    {
        var sorting = ++_sortings;
        sort(showList);
        var windows = showList.ToArray();
        var (layer, inLayer) = (int.MinValue, 0);
        // A window that opens or closes others when it is told has sorted them anew: the rest is said already.
        for (var i = 0; i < windows.Length && sorting == _sortings; i++)
        {
            inLayer = windows[i].layer == layer ? inLayer + 1 : 0;
            layer = windows[i].layer;
            windows[i].updateWindowDepth(layer + (DepthOfOne * inLayer), i);
        }
        var isDark = false;
        for (var i = windows.Length - 1; i >= 0 && sorting == _sortings; i--)
        {
            var shows = !isDark && windows[i].isModel && windows[i].showBlackMask;
            windows[i].setBlackMaskFun(shows);
            isDark |= shows && windows[i].setHasBlackMask;
        }
    }

    /// <summary>By layer, then by <see cref="IWindow.childIndex"/>; equal ones keep their order.</summary>
    [Unscripted]
    public List<IWindow> sort(List<IWindow> list)
    {
        for (var i = 1; i < list.Count; i++)
        {
            for (var j = i; j > 0 && checkWinLayer(list[j - 1], list[j]); j--)
                (list[j - 1], list[j]) = (list[j], list[j - 1]);
        }
        return list;
    }

    /// <summary>Whether <paramref name="win"/> must lie above <paramref name="normal"/>.</summary>
    [Unscripted]
    public bool checkWinLayer(IWindow win, IWindow normal) =>
        win.layer > normal.layer || (win.layer == normal.layer && win.childIndex > normal.childIndex);
}
