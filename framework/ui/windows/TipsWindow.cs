using System.Numerics;
using Engine;

namespace Client;

/// <summary>What the confirm box asks, and who wants to know the answer.</summary>
[Scripted]
public sealed class TipsData
{
    private string? _subName;
    private string? _cancelName;

    /// <summary>1 two buttons, 2 only the one that agrees, else none.</summary>
    public int type = 1;

    public string des = "";
    public MsgUtil.funcDelegate? onSubClick;
    public MsgUtil.funcDelegate? onCancelClick;

    /// <summary>For the one who opened the box.</summary>
    public object? data;

    public bool hideClose;

    public string subName
    {
        get => _subName ?? LanUtil.getValue(105029);
        set => _subName = value;
    }

    public string cancelName
    {
        get => _cancelName ?? LanUtil.getValue(10016);
        set => _cancelName = value;
    }

    /// <summary>Whether Enter agrees. A choice with a word of its own, such as "Delete", may be for good: that is clicked.</summary>
    internal bool TakesEnter => type == 2 || (type == 1 && _subName == null);
}

/// <summary>A question with one or two buttons.</summary>
public sealed class TipsWindow : Window
{
    private const string TextColor = "4292664540";
    private const string ButtonEffect = "4286926386";
    private const int TextX = -206;
    private const int TextY = 125;
    private const int ButtonsY = -62;
    private const int ButtonX = 140;
    private const int TextWidth = 428;
    private const int MostTextHeight = 236;
    private const int TextSize = 22;

    // A click may be meant for what stood there before, such as another question, and the key that opened the box is still down.
    private const double DeafSeconds = 0.3;

    private TextField contentTxt = null!;
    private TextField titleTxt = null!;
    private AtlasImage winDi = null!;
    private Button subBtn = null!;
    private Button cancelBtn = null!;
    private TipsData? _tips;
    private double _opened;

    public TipsWindow()
    {
        // Before the game has begun it must lie above the loading screen.
        _layer = Session.IsInGame ? MainWinDefine.TIPS_WINDOW_LAYER : MainWinDefine.MAX_TOP_WINDOW_LAYER + 100;
        (_showBlackMask, _showBg, winWidth, winHeight) = (true, false, 622, 392);
    }

    public override void buildShowItem()
    {
        base.buildShowItem();
        winBg = UICreate.createUIAtlasImage(content, "bigimage2", "common_win_3", 0, 78, winWidth, winHeight);
        winBg.name = "winBg";
        winBg.setDepth(1);
        winDi = UICreate.createUIAtlasImage(content, "autoUpdate", "neikuangBg", 0, 101, 578, 234);
        winDi.name = "winDi";
        winDi.setDepth(2);
        btnClose?.setDepth(3);
        btnClose?.SetDimensions(36, 36);
        btnClose?.setLocation(269, 251);

        titleTxt = UICreate.createLabel(content, "", 0, 0, 180, 30, 24);
        titleTxt.pivot = (int)UiPivot.Center;
        titleTxt.setLocation(0, 250);
        titleTxt.setDepth(2);
        titleTxt.effectStyle = (int)UiTextEffect.Outline8;
        (titleTxt.colorStr, titleTxt.effectColorStr) = ("4294435503", "4282065462");
        titleTxt.setEffectDistance(1, 1);
        titleTxt.text = LanUtil.getValue(8);

        contentTxt = UICreate.createLabel(content, "", 0, 0, TextWidth, 40, TextSize);
        contentTxt.pivot = (int)UiPivot.TopLeft;
        contentTxt.setDepth(5);
        contentTxt.colorStr = TextColor;

        subBtn = MakeButton(ButtonX, 8, onSubClick);
        cancelBtn = MakeButton(-ButtonX, 4, onCancelClick);
    }

    protected override void LayOut()
    {
        base.LayOut();
        content.LocalScale = new Vector3(MainWinDefine.TextScale);
    }

    private Button MakeButton(int x, int style, Action<SceneObject> click)
    {
        var button = UICreate.createButton(content, "", x, ButtonsY, 168, 50);
        button.addClickFuntion(click);
        button.setStyle(style);
        button.setDepth(3);
        button.txt.effectStyle = (int)UiTextEffect.Outline;
        (button.txt.colorStr, button.txt.effectColorStr) = (TextColor, ButtonEffect);
        button.txt.setEffectDistance(1.5f, 1.5f);
        return button;
    }

    public override void doShowData(object? val)
    {
        _tips = val as TipsData;
        if (_tips == null)
            return;
        _opened = Clock.Real;
        contentTxt.overflowMethod = (int)UiOverflow.ResizeHeight;
        contentTxt.SetDimensions(TextWidth, TextSize);
        contentTxt.text = _tips.des;
        // One that is too long for the box gets smaller letters.
        if (contentTxt.height > MostTextHeight)
        {
            contentTxt.overflowMethod = (int)UiOverflow.Shrink;
            contentTxt.SetDimensions(TextWidth, MostTextHeight);
        }
        // A long text begins higher, so that it ends above the buttons.
        contentTxt.setLocation(TextX, Math.Max(TextY, contentTxt.height - 6));
        subBtn.label = _tips.subName;
        cancelBtn.label = _tips.cancelName;
        subBtn.setEnable(_tips.type is 1 or 2);
        cancelBtn.setEnable(_tips.type == 1);
        subBtn.setLocation(_tips.type == 2 ? 0 : ButtonX, ButtonsY);
        btnClose?.setEnable(!_tips.hideClose);
    }

    private void onSubClick(SceneObject go) => Answer(_tips?.onSubClick);

    private void onCancelClick(SceneObject go) => onClose(null);

    public override void onClose(SceneObject? go) => Answer(_tips?.onCancelClick);

    protected override void Frame()
    {
        if (_tips is { TakesEnter: true } && UiEvents.IsDown(Key.Enter))
            onSubClick(Object);
    }

    private void Answer(MsgUtil.funcDelegate? callback)
    {
        if (Clock.Real - _opened < DeafSeconds)
            return;
        var tips = _tips;
        hide();
        callback?.Invoke(tips);
    }
}
