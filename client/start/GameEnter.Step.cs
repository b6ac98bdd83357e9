/*
 * Runs the program-wide duties of GameEnter while the client is alive: the fixed step, pause,
 * focus and quit, memory release, drawing resolution and display switches. FixedStep drives the
 * managers in a set order, each call inside its own guard. The resolution methods share the first
 * window size and the last rate, so a new rate starts from the first size and not from the current
 * one. The display handlers are called through MsgUtil events that Started registers.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>The client's one heart beat, and what happens to the program as a whole.</summary>
public sealed partial class GameEnter
{
    private int __originResolutionW;
    private int __originResolutionH;
    private float __oldRate = 1;

    /// <summary>One part that fails takes none of the others with it.</summary>
    protected override void FixedStep()
    {
        // Set before the guarded calls, so whatever they do in this step already finds the new
        // start time.
        EffectManager.StepStart = Clock.Real;
        Guard.Call(static () => ConnectionManager.getInstace().onBagTimer(), "the step's connections");
        Guard.Call(static () => LoadManager.getInstance().OnFrame(), "the step's loading");
        Guard.Call(static () => FrameTimerManager.getInstance().frameHandle(), "the step's timers");
        Guard.Call(static () => MsgUtil.checkDispose(), "the step's events");
        Guard.Call(static () => TextTweenDelay.getInstance().OnFrame(), "the step's combat numbers");
        Guard.Call(static () => EffectManager.getInstance().playCollectedEffect(), "the step's effects");
        Guard.Call(static () => CSceneEfxManager.getInstance().onUpdate(), "the step's scene effects");
    }

    protected override void Paused(bool paused) => Log.Info($"game pause:{paused}");

    protected override void Focused(bool focused) => Log.Info($"game focus:{focused}");

    protected override void Quit()
    {
        // The flag goes up before the scripts are disposed, so code that runs during disposal can
        // already see that the program is ending.
        GameEnter.IsQuitting = true;
        Log.Warning(string.Create(CultureInfo.InvariantCulture, $"{Clock.Real} game quit"));
        LuaManager.getInstance().dispose();
    }

    protected override void Destroyed()
    {
        CancelCalls();
        _instance = null;
    }

    // ---- memory

    /// <summary>Gives back assets that nobody refers to; the quiet form waits for the end of the frame.</summary>
    public static void UnloadUnusedAssets(bool isAsync)
    {
        if (isAsync)
        {
            // The quiet form needs a living instance to run the coroutine; without one the request
            // is dropped.
            if (_instance.Exists())
                _instance.Run(UnloadQuietly());
            return;
        }
        App.ReleaseUnused();
        GC.Collect();
    }

    private static IEnumerator<Wait> UnloadQuietly()
    {
        yield return Wait.EndOfFrame;
        // The collection waits until the release has finished, so managed objects let go by it can
        // be collected in the same pass.
        yield return Wait.For(App.ReleaseUnused());
        GC.Collect();
    }

    // ---- resolution

    public void onResolutionHandle(object? o) => resolutionHandle(UtilObject.ToFloat(LuaText.Of(o)), false);

    /// <summary>Draws fewer pixels for slow devices: a part of the size that the window had first.</summary>
    public void resolutionHandle(float rate, bool isFirst)
    {
        // Recorded before the rate is tested, so even a call that changes nothing fixes the size
        // on which later rates are based.
        if (__originResolutionW == 0 || __originResolutionH == 0)
        {
            (__originResolutionW, __originResolutionH) = (Screen.Width, Screen.Height);
            Log.Info($"{DateTime.Now} {__originResolutionW}");
        }
        if (rate == __oldRate || rate <= 0)
            return;
        __oldRate = rate;
        // With a first size of 1920 x 1080, rate 0.75 gives 1440 x 810, and a following 0.5 gives
        // 960 x 540, not half of 1440 x 810. The casts cut off fractions.
        Screen.SetResolution((int)(__originResolutionW * rate), (int)(__originResolutionH * rate), Screen.FullScreen);
        _resolution();
        // Listeners are told at once and again after 0.06 seconds. Cancelling first leaves one
        // late notice when rates change quickly, and drops a waiting return to rate 1.
        CancelCalls(_resolution0);
        CancelCalls(_resolution);
        CallLater(_resolution, 0.06f);
    }

    public void _resolution() => MsgUtil.callFunc("CHECK_SCREEN_CHANGE");

    public void _resolution0() => resolutionHandle(1, false);

    // ---- switches of the display

    public void onUIStateChange(object? o)
    {
        // Flips the switch and keeps the new value for the log and the camera. Started sets it to
        // true, so the first event turns both off.
        var shows = WorldView.HasInterface = !WorldView.HasInterface;
        if (Object.Get<OutLog>() is { } errors)
            errors.Enabled = shows;
        if (ContainerUtil.getConainer("Camera")?.Get<Camera>() is { } camera)
            camera.Enabled = shows;
        Things.UpdateNames();
    }

    public void onShowLogChange(object? o) => OutLog.IsShown = !OutLog.IsShown;

    public void onShowFps(object? o) => ContainerUtil.getConainer("camRoot")?.GetOrAdd<HUDFPS>();
}
