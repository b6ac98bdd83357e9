using System.Numerics;
using Engine;

namespace Client;

/// <summary>The base of the windows built into the framework: a panel for the content, background, close button and dark mask.</summary>
public abstract class Window : Component, IWindow
{
    protected const string FrameAtlas = "iconantlas1";
    private const int MaskSize = 4000;

    /// <summary>From one window to the next towards the eye, in units, so that models in one don't reach into the other.</summary>
    internal const int DepthStep = 500;
    internal const int FirstDepth = 200;

    protected int offsetDepth = 10;
    protected bool _isModel = true;
    protected bool _showBlackMask;

    /// <summary>A press beside the window closes it.</summary>
    protected bool _isClickClose;

    protected int _layer = MainWinDefine.NORMAL_WINDOW_LAYER;
    protected bool _showBg = true;
    protected string bgSprite = "dikuang";
    protected int winWidth = 1024;
    protected int winHeight = 680;
    protected bool _showClose = true;
    protected float maskBgAlpha = 0.7f;

    private int _depth;
    private int _zIndex;
    private object? _data;

    /// <summary>Holds everything that the window shows.</summary>
    protected SceneObject content = null!;

    protected UiPanel? contentPanel;
    protected AtlasImage? winBg;
    protected AtlasImage? btnClose;
    protected AtlasImage? maskBg;
    protected AtlasImage? titleSp;

    /// <summary>What <see cref="buildFromSkin"/> has made, by name.</summary>
    protected Dictionary<string, UIComponent>? skinItems;

    private bool isStart;

    protected override void Started()
    {
        buildShowItem();
        isStart = true;
        // First, since what is shown may close the window at once.
        MsgUtil.addEventListener("SCREEN_RESIZE", Refresh);
        Refresh(null);
        // The panels of the widgets that were just made want their depth, too.
        FrameTimerManager.getInstance().delayCall(0.05f, onDelayUpdateDepth);
    }

    public virtual void setShowData(object? data)
    {
        _data = data;
        if (isStart)
            doShowData(data);
    }

    /// <summary>Shows the data that the window was opened with, once it is built, and each that comes later.</summary>
    public virtual void doShowData(object? val)
    {
    }

    /// <summary>Builds the frame. Subclasses call it first and then add their widgets to <see cref="content"/>.</summary>
    public virtual void buildShowItem()
    {
        Object.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        content = UICreate.createSceneObject(Object);
        contentPanel = content.Add<UiPanel>();
        contentPanel.Depth = contentPanel.StartingQueue = _depth;
        // The atlas of the frame comes with the update.
        if (!UrlManager.IsUpdated)
            return;
        if (_showBg)
        {
            winBg = UICreate.createUIAtlasImage(content, FrameAtlas, bgSprite, 0, 0, winWidth, winHeight);
            winBg.setDepth(-1);
        }
        if (_showClose)
        {
            btnClose = UICreate.createUIAtlasImage(content, FrameAtlas, "close_btn", (winWidth / 2) - 100, (winHeight / 2) - 45, 67, 61);
            btnClose.setDepth(3);
            btnClose.addClickFuntion(onClose);
        }
        if (isModel)
        {
            maskBg = UICreate.createUIAtlasImage(content, FrameAtlas, "black_bg", 0, 0, MaskSize, MaskSize);
            maskBg.setDepth(-10);
            maskBg.alpha = maskBgAlpha;
            maskBg.clickScale = false;
            maskBg.addClickFuntion(OnWindowPress);
        }
    }

    private void Refresh(object? o)
    {
        LayOut();
        doShowData(_data);
    }

    /// <summary>Fits the window to the screen: once it is built, and whenever the user has pulled the screen to another size.</summary>
    protected virtual void LayOut()
    {
        var size = Math.Max(MaskSize, MainWinDefine.V_width);
        maskBg?.SetDimensions(size, size);
    }

    /// <summary>Fills the window with the widgets of a list.</summary>
    public void buildFromSkin(UIBaseSkin skin) => skin.buildSkin(content, skinItems = []);

    public void initTitle(string uiatleName, string spName, float posx, float posy)
    {
        titleSp ??= UICreate.createUIAtlasImage(content, null, null, 0, 0, 0, 0);
        titleSp.setLocation(posx, posy);
        titleSp.setDepth(3);
        titleSp.setAltas(uiatleName, spName);
    }

    // ---- closing

    public void hide() => MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(winName, WinParam.ACTION_CLOSE));

    public virtual void onClose(SceneObject? go) => hide();

    public virtual void OnWindowPress(SceneObject? go)
    {
        if (_isClickClose)
            hide();
    }

    public virtual void dispose()
    {
        // One that is closed before it has started must not build itself any more.
        Enabled = false;
        MsgUtil.removeEventListener("SCREEN_RESIZE", Refresh);
        WindowMananger.getInstance().returnToPool(Object);
        Object.Destroy();
    }

    /// <summary>Also when somebody else takes the scene object away.</summary>
    protected override void Destroyed() => MsgUtil.removeEventListener("SCREEN_RESIZE", Refresh);

    // ---- the manager's questions

    public string winName
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    public int layer => _layer;

    public int childIndex { get; set; }

    public virtual bool isFullSizeWin => false;

    public virtual int windowDepth => _depth;

    public virtual bool showBlackMask => _showBlackMask;

    public virtual bool isModel => _isModel;

    public virtual bool setHasBlackMask => true;

    public virtual void setBlackMaskFun(bool value) => maskBg?.setEnable(value);

    public List<PreLoadData>? getPreLoadList() => null;

    public void updateWindowDepth(int depth, int zIndex)
    {
        (_depth, _zIndex) = (depth, zIndex);
        if (!contentPanel.Exists())
            return;
        Object.LocalPosition = new Vector3(0, 0, (-DepthStep * zIndex) - FirstDepth);
        contentPanel.Depth = contentPanel.StartingQueue = depth;
        foreach (var panel in Object.GetAll<UiPanel>())
        {
            if (panel != contentPanel)
                panel.Depth = panel.StartingQueue = depth + (NestingOf(panel, contentPanel) * offsetDepth);
        }
    }

    private void onDelayUpdateDepth(float deltaTime) => updateWindowDepth(_depth, _zIndex);

    /// <summary>1 for a panel right below the outer one, and one more for each panel above the widget or panel that holds it.</summary>
    internal static int NestingOf(UiPanel panel, UiPanel outer)
    {
        var holder = panel.Object.Parent;
        while (holder != null && holder.Get<UiPanel>() == null && holder.Get<UiWidget>() == null)
            holder = holder.Parent;
        var level = 1;
        while (holder != null && holder != outer.Object)
        {
            holder = holder.Parent;
            level += holder?.Get<UiPanel>() != null ? 1 : 0;
        }
        return level;
    }
}
