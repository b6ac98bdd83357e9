/*
 * Queues incoming messages by position and plays them in two columns. Each step, onEnterFrame lets
 * Advance start at most one waiting message per column, take out those that have ended and update
 * the rest. An item gets its height from its index in the column, so a new one at index 0 pushes
 * the others up. Both columns share one pool of items, and setData must renew whatever an earlier
 * message left in them.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The messages of <see cref="OperateAlert"/>: one column in the middle, one at the left, each with a queue.</summary>
public sealed class OperateAlertWindow : Window
{
    private const int MostWaiting = 10;

    private readonly Column _bottom = new(0.4f);
    private readonly Column _left = new(0.1f);
    private readonly Stack<OperateAlerItem> pools = [];

    private sealed class Column(float interval)
    {
        public readonly float Interval = interval;
        public readonly Queue<MsgStruct> Waiting = [];

        /// <summary>The newest first.</summary>
        public readonly List<OperateAlerItem> Shown = [];

        /// <summary>
        /// On the clock of Clock.Real; a burst is spread out by waiting more than Interval after
        /// it.
        /// </summary>
        public double LastStart;
    }

    public OperateAlertWindow() =>
        (_showClose, _showBg, _showBlackMask, _isModel, _layer) = (false, false, false, false, MainWinDefine.MAX_TOP_WINDOW_LAYER);

    public override void buildShowItem()
    {
        base.buildShowItem();
        // winName reads this name, and hide() sends it to say which window to close.
        Object.Name = WindowDefine.OperateAlertWindow;
        // Registered only after the base has built content, which new items are made under.
        FrameTimerManager.getInstance().add("onEnterFrame", FrameTimerManager.EveryStep, onEnterFrame, -1);
    }

    /// <summary>Messages wait in their queue from the first moment on, also while the window is not built yet.</summary>
    public override void setShowData(object? data)
    {
        if (data is not MsgStruct message)
            return;
        // A position other than these two gives null, and the message is dropped.
        var column = message.showpos switch
        {
            OperateAlert.BOTTOM_POS => _bottom,
            OperateAlert.LEFT_BUTTOM_POS => _left,
            _ => null,
        };
        if (column != null)
            checkAdd(column.Waiting, message);
    }

    private static void checkAdd(Queue<MsgStruct> list, in MsgStruct msg)
    {
        // Added first, then trimmed: an eleventh message pushes out the one that has waited
        // longest, and the newest is kept.
        list.Enqueue(msg);
        if (list.Count > MostWaiting)
            list.Dequeue();
    }

    protected override void LayOut()
    {
        base.LayOut();
        content.LocalScale = new Vector3(MainWinDefine.TextScale);
    }

    private void onEnterFrame(float deltaTime)
    {
        // content is scaled by TextScale, so screen edges are divided by it. With V_height 720 and
        // scale 1, bottom is -360 and the columns start at 130 and -245. The 60 and 115 are added
        // after the division and so grow with the text; the 490 does not.
        var (scale, left, bottom) = (MainWinDefine.TextScale, -MainWinDefine.V_width / 2, -MainWinDefine.V_height / 2);
        Advance(_bottom, 0, (int)((bottom + 490) / scale));
        Advance(_left, (int)(left / scale) + 60, (int)(bottom / scale) + 115);
    }

    private void Advance(Column column, int x, int y)
    {
        if (column.Waiting.Count > 0 && Clock.Real - column.LastStart > column.Interval)
        {
            column.LastStart = Clock.Real;
            var item = getOneItem();
            item.setData(column.Waiting.Dequeue(), x, y);
            column.Shown.Insert(0, item);
        }
        // The index moves on only in the update call. After a removal the next item slides into
        // the same index and must be looked at there.
        for (var i = 0; i < column.Shown.Count;)
        {
            var item = column.Shown[i];
            if (item.isEnd)
            {
                column.Shown.RemoveAt(i);
                returnOneItem(item);
                continue;
            }
            item.update(i++);
        }
    }

    private OperateAlerItem getOneItem()
    {
        if (!pools.TryPop(out var item))
            return new OperateAlerItem(content);
        item.setEnable(true);
        return item;
    }

    private void returnOneItem(OperateAlerItem item)
    {
        item.setEnable(false);
        pools.Push(item);
    }

    public override void dispose()
    {
        base.dispose();
        // The timer holds this callback without an end of its own; left in, it would go on running
        // for a window that is gone.
        FrameTimerManager.getInstance().removeCallback(onEnterFrame);
    }
}

/// <summary>One message on its way up.</summary>
public sealed class OperateAlerItem : DisplayObject
{
    private const string Atlas = "iconantlas2";
    /// <summary>
    /// Must stay SHOWING_TIME + HIDE_TIME (1.3 + 0.2), so that the alpha reaches 0 just as isEnd
    /// becomes true.
    /// </summary>
    private const double DELAY = 1.5;
    private const double SHOW_TIME = 0.2;
    private const double SHOWING_TIME = 1.3;
    private const double HIDE_TIME = 0.2;
    private const int MostShown = 4;
    private const int Rise = 50;

    // What the picture behind a text is wider.
    private const int Beside = 120;

    private readonly TextField txt;
    private readonly AtlasImage bgSp;
    private int space;
    private int startPosX;
    private double _showTime;
    /// <summary>
    /// The height of index 0 before the final rise; _targetPos is worked out from it, and _curPos
    /// follows that.
    /// </summary>
    private int _startPos;
    private int _targetPos;
    private int _curPos;

    public OperateAlerItem(SceneObject go) : base(go)
    {
        txt = UICreate.createLabel(content, "", 0, 0, 0, 0, 0);
        txt.overflowMethod = (int)UiOverflow.ResizeFreely;
        txt.setDepth(2);
        bgSp = UICreate.createUIAtlasImage(content, Atlas, "xxpzdi", 0, 0, 0, 0);
        bgSp.name = "txtBG";
        bgSp.setDepth(1);
    }

    public bool isEnd => Clock.Real - _showTime > DELAY;

    public void setData(in MsgStruct data, int startPosX, int startPosY)
    {
        (space, this.startPosX, _showTime, _startPos, _curPos) = (data.space, startPosX, Clock.Real, startPosY, startPosY - Rise);
        // A reused item may still be set to wrap. It has to grow freely again before the text is
        // set, or the width checked below would not be the text's own.
        txt.overflowMethod = (int)UiOverflow.ResizeFreely;
        txt.pivot = data.pivot;
        txt.fontSize = data.fontSize;
        txt.text = data.msg;
        // A long message goes on in the next line.
        var room = (int)(MainWinDefine.V_width / MainWinDefine.TextScale) - Beside;
        if (txt.width > room)
        {
            // With a V_width of 1280 and scale 1 the room is 1160; a wider text is held to that
            // width and grows downwards in lines instead.
            txt.overflowMethod = (int)UiOverflow.ResizeHeight;
            txt.SetDimensions(room, txt.height);
        }
        (txt.applyGradient, txt.gradientTop, txt.gradientBottom) = (data.applyGradient, data.topColor ?? "", data.bottomColor ?? "");
        (txt.effectStyle, txt.effectColorStr) = (data.effectStyle, data.effectColor ?? "");
        txt.setEffectDistance(1, 1);
        bgSp.setEnable(data.bgStyle != null);
        if (data.bgStyle != null)
        {
            bgSp.setAltas(Atlas, data.bgStyle);
            // Measured after the wrapping above, so that the picture fits the final size of the
            // text.
            bgSp.SetDimensions(txt.width + Beside, txt.height + 20);
            // Behind the text, wherever that begins.
            bgSp.setLocation(data.pivot == (int)UiPivot.Left ? txt.width / 2 : 0, 0);
        }
        setLocation(startPosX, _curPos);
    }

    /// <param name="index">0 is the newest of the column.</param>
    public void update(int index)
    {
        // Too many: the oldest go at once.
        if (index >= MostShown && Clock.Real - _showTime < SHOWING_TIME)
            _showTime = Clock.Real - SHOWING_TIME;
        // Read after the shift above: a message pushed to index 4 gets an age of about 1.3 and
        // begins to fade in this very step.
        var age = Clock.Real - _showTime;
        if (age < SHOWING_TIME)
        {
            // With space 45, index 2 aims 90 above the start.
            _targetPos = _startPos + (index * space);
            updateAlpha((float)Math.Min(age / SHOW_TIME, 1));
        }
        else if (age < DELAY)
        {
            // While fading it aims another 50 higher; at age 1.4 the alpha is half.
            _targetPos = _startPos + (index * space) + Rise;
            updateAlpha((float)(1 - ((age - SHOWING_TIME) / HIDE_TIME)));
        }
        // Goes a fifth of the remaining way per step, cut to a whole number. From 80 towards 130
        // it takes 90, 98, 104 and so on, and rests at 126, where 0.8 is cut off.
        _curPos = (int)(_curPos + ((_targetPos - _curPos) * 0.2f));
        setLocation(startPosX, _curPos);
    }

    private void updateAlpha(float value) => (txt.alpha, bgSp.alpha) = (value, value);
}
