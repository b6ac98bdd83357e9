using Engine;

namespace Client;

/// <summary>One running timer. Its callback is its identity.</summary>
public sealed class TimeFrameItem
{
    /// <summary>Takes the seconds since its last call.</summary>
    public delegate void OnTick0(float deltaTime);

    public string name;
    public float delay;

    /// <summary>Calls left; below 0 for ever.</summary>
    public int repeat;

    public OnTick0 callback;

    /// <summary>Kept for those who pass one; nothing calls it.</summary>
    public OnTick0? onOver;

    // A float would no longer tell two steps apart after some days.
    public double lastTime;
    private bool _setEnd;

    public TimeFrameItem(string name, float delay, int repeat, OnTick0 callBack, OnTick0? onOver, bool isSetLastTime)
    {
        (this.name, this.delay, this.repeat, callback, this.onOver) = (name, delay, repeat, callBack, onOver);
        if (isSetLastTime)
            setCurrLastTime();
    }

    public bool isEnd => _setEnd || repeat == 0;

    public bool setEnd
    {
        set => _setEnd = value;
    }

    public void setCurrLastTime() => lastTime = Clock.Steady;

    public void exec(double nowTime)
    {
        var elapsed = (float)(nowTime - lastTime);
        if (!(elapsed > delay))
            return;
        lastTime = nowTime;
        try
        {
            callback(elapsed);
        }
        catch (Exception problem)
        {
            // Counts as called: one that always fails must not fire for ever.
            Log.Exception(problem, $"the timer \"{name}\"");
        }
        if (repeat > 0)
            repeat--;
    }
}

/// <summary>All periodic work of the client. <see cref="frameHandle"/> runs once in each fixed step.</summary>
public sealed class FrameTimerManager
{
    /// <summary>The interval of a timer that is called in every step: whatever is shorter than a step.</summary>
    public const float EveryStep = 0.01f;

    private static readonly FrameTimerManager _instance = new();

    private readonly List<TimeFrameItem> list = [];

    // The first timer of each callback that has not ended, so that thousands of them can be added and removed cheaply.
    private readonly Dictionary<TimeFrameItem.OnTick0, TimeFrameItem> _live = [];
    private readonly Predicate<TimeFrameItem> _isOver;
    private Dictionary<TimeFrameItem.OnTick0, TimeFrameItem>? delayDic;

    private FrameTimerManager() => _isOver = IsOver;

    public static FrameTimerManager getInstance() => _instance;

    /// <summary>Starts a timer, or changes the one that this callback has: that one keeps the time of its last call.</summary>
    public void add(string name, float delay, TimeFrameItem.OnTick0 callback, int repeat, TimeFrameItem.OnTick0? onOver = null)
    {
        if (Live(callback) is { } present)
        {
            (present.delay, present.repeat) = (delay, repeat);
            return;
        }
        var timer = new TimeFrameItem(name, delay, repeat, callback, onOver, true);
        list.Add(timer);
        _live[callback] = timer;
    }

    /// <summary>One call after some seconds.</summary>
    public void delayCall(float delay, TimeFrameItem.OnTick0 callback) => add("delayCall", delay, callback, 1);

    /// <summary>An <see cref="add"/> that takes effect after the next pass.</summary>
    public void addDelay(string name, float delay, TimeFrameItem.OnTick0 callback, int repeat, TimeFrameItem.OnTick0? onOver = null) =>
        (delayDic ??= [])[callback] = new TimeFrameItem(name, delay, repeat, callback, onOver, false);

    public void removeCallback(TimeFrameItem.OnTick0 callback)
    {
        if (Live(callback) is { } present)
        {
            present.setEnd = true;
            _live.Remove(callback);
        }
        delayDic?.Remove(callback);
    }

    /// <summary>The place of this callback's timer, or -1.</summary>
    public int hasFunction(TimeFrameItem.OnTick0 callback) => Live(callback) is { } present ? list.IndexOf(present) : -1;

    public void frameHandle()
    {
        var now = Clock.Steady;
        // Callbacks may add timers while we walk.
        for (var i = 0; i < list.Count; i++)
        {
            if (!list[i].isEnd)
                list[i].exec(now);
        }
        list.RemoveAll(_isOver);
        if (delayDic is not { } waiting)
            return;
        delayDic = null;
        foreach (var timer in waiting.Values)
            add(timer.name, timer.delay, timer.callback, timer.repeat, timer.onOver);
    }

    private TimeFrameItem? Live(TimeFrameItem.OnTick0 callback) =>
        _live.TryGetValue(callback, out var timer) && !timer.isEnd ? timer : null;

    private bool IsOver(TimeFrameItem timer)
    {
        if (!timer.isEnd)
            return false;
        if (_live.TryGetValue(timer.callback, out var known) && known == timer)
            _live.Remove(timer.callback);
        return true;
    }
}
