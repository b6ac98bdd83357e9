using System.Numerics;
using Engine;

namespace Client;

/// <summary>Blows shake the camera: it jolts about, or plays a motion of its own. The player can switch both off.</summary>
public static class ShakeUtil
{
    private const int LoadPriority = 300;

    private static readonly LoadedFile Motions = new("Map");
    private static SceneObject? _shaken;
    private static Animator? animator;
    private static float _gap;
    private static double _end;
    private static bool shakeSwitch;

    private static bool IsOff => PlayerSettings.Get(SettingDefine.IS_SHOCK) == 1;

    public static void initShake() => Motions.Load(LoadFileType.SHADER, UrlManager.fixFileSuffix("/shader/maincameraaction"), onAcntionLoaded, priority: LoadPriority);

    private static void onAcntionLoaded()
    {
        if (CameraControl.Instance.getMainCamera() is not { } camera || Motions.Resource is not ShaderLoadParam motions)
            return;
        animator = camera.Object.GetOrAdd<Animator>();
        animator.Controller = motions.getAnimatorController("mainCameraAction");
    }

    public static void playAnimatorAction(string str)
    {
        if (IsOff || !animator.Exists())
            return;
        // Out of whatever still runs, so that the same blow shakes again.
        animator.Play("fs_skill_normal_cam_ani");
        animator.Advance(0);
        animator.Play(str);
    }

    /// <summary>While one runs, it goes on for that long from now, and that far.</summary>
    /// <param name="gapPos">How far, in the engine's units.</param>
    /// <param name="delay">Tables name one, but every shake begins at once.</param>
    public static void beginShake(float time, float gapPos, float delay)
    {
        if (IsOff)
            return;
        _gap = gapPos;
        _end = Clock.Real + time;
        if (shakeSwitch)
            return;
        shakeSwitch = true;
        _shaken = ContainerUtil.getConainer("camRoot2") ?? CameraControl.Instance.getMainCamera()?.Object;
        FrameTimerManager.getInstance().add("shake", FrameTimerManager.EveryStep, onFrame, -1);
        onFrame(0);
    }

    private static void onFrame(float f)
    {
        if (_shaken.Exists())
            _shaken.LocalPosition = new Vector3(Jolt(), 0, Jolt());
        if (Clock.Real >= _end)
            endShake();

        static float Jolt() => ((Random.Shared.NextSingle() * 2) - 1) * _gap;
    }

    public static void endShake()
    {
        if (!shakeSwitch)
            return;
        shakeSwitch = false;
        if (_shaken.Exists())
            _shaken.LocalPosition = Vector3.Zero;
        FrameTimerManager.getInstance().removeCallback(onFrame);
    }
}
