using Engine;

namespace Client;

public delegate void VoidCallback();

/// <summary>A queued build; marked when it is done or no longer wanted.</summary>
public sealed class DelayCallBack(VoidCallback callBack)
{
    public VoidCallback callBack = callBack;
    public bool isDispose;
}

/// <summary>
/// Spreads costly building over time: when many things arrive at once, their bodies (type 1) and their parts and effects (other
/// types) are built one after the other, each kind at its own pace.
/// </summary>
public sealed class DelayManager
{
    private const int Bodies = 1;

    private static readonly DelayManager _instance = new();

    private double lastTime;
    private double lastTime2;
    private bool isRunning;
    private readonly List<DelayCallBack> objList = [];
    private readonly List<DelayCallBack> effectList = [];

    public static DelayManager getInstance() => _instance;

    public void start()
    {
        if (isRunning)
            return;
        isRunning = true;
        FrameTimerManager.getInstance().add("DelayManager", FrameTimerManager.EveryStep, onFrame, -1);
    }

    /// <summary>Drops what waits.</summary>
    public void dispose()
    {
        objList.Clear();
        effectList.Clear();
        if (!isRunning)
            return;
        isRunning = false;
        FrameTimerManager.getInstance().removeCallback(onFrame);
    }

    public void addDelayCall(int type, VoidCallback vc)
    {
        if (hasDelayCall(type, vc) < 0)
            getCallList(type).Add(new DelayCallBack(vc));
        start();
    }

    public int hasDelayCall(int type, VoidCallback vc) => getCallList(type).FindIndex(call => !call.isDispose && call.callBack == vc);

    public void removeDelayCall(int type, VoidCallback vc)
    {
        if (hasDelayCall(type, vc) is >= 0 and var index)
            getCallList(type)[index].isDispose = true;
    }

    public List<DelayCallBack> getCallList(int type) => type == Bodies ? objList : effectList;

    public void onFrame(float dt)
    {
        // The intervals come from tables that are loaded later, so they are asked for only when something waits.
        if (objList.Count > 0 && Clock.Real - lastTime > CommonConfig.getMonsterShowIntaerval())
        {
            lastTime = Clock.Real;
            Release(objList);
        }
        if (effectList.Count > 0 && Clock.Real - lastTime2 > CommonConfig.getEffectShowIntaerval())
        {
            lastTime2 = Clock.Real;
            Release(effectList);
        }
        objList.RemoveAll(static call => call.isDispose);
        effectList.RemoveAll(static call => call.isDispose);
    }

    private static void Release(List<DelayCallBack> list)
    {
        if (list.Find(static call => !call.isDispose) is not { } next)
            return;
        Guard.Call(() => next.callBack(), "a queued build");
        next.isDispose = true;
    }
}
