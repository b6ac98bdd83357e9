namespace Client;

/// <summary>Whom the camera follows, as far as it must know him.</summary>
internal interface IFollowed
{
    /// <summary>In degrees, from the way along x.</summary>
    float direction { get; }

    bool IsFighting { get; }
}

/// <summary>On a long walk the camera swings behind the role and turns with it, except in fights.</summary>
public sealed class CamFollowBackManager
{
    private static readonly CamFollowBackManager _instance = new();

    private bool _isAuto;
    private bool _checkMove;
    private bool _isFollBack = true;
    private bool _isFightLast;

    // The way that the role looked when the camera was sent behind it; null sends it there again.
    private float? _angle;

    /// <summary>How far away a walk must end, in map units.</summary>
    public float checkFollowDistance = 1500;
    public float autoToBackTiltAngle = 25;
    public float autoToBackDistance = 29;

    public static CamFollowBackManager getInstance() => _instance;

    /// <summary>The world says whom.</summary>
    internal static Func<IFollowed?> Followed { get; set; } = static () => null;

    private static CameraViewHandle? View => CameraControl.Instance.cameraViewHandle;

    /// <summary>Whether the scripts allow it.</summary>
    public bool isFollBack
    {
        get => _isFollBack;
        set
        {
            if (!value)
                checkStartMove(false);
            _isFollBack = value;
        }
    }

    /// <summary>A long walk begins or is over.</summary>
    public void checkStartMove(bool val)
    {
        if (!_isFollBack || !checkSettingFollowBack() || val == _checkMove)
            return;
        _checkMove = val;
        if (!val)
            setAutoToBack(false);
    }

    /// <summary>Whether the player wants it; if not, a swing ends here.</summary>
    public bool checkSettingFollowBack()
    {
        if (PlayerSettings.Get(SettingDefine.SCREEN_TYPE) == 1)
            return true;
        setAutoToBack(false);
        _checkMove = false;
        return false;
    }

    public void onCheckStartCamMove()
    {
        if (Followed() is { } role)
            onCheckStartCamMove(role.IsFighting);
    }

    /// <summary>With each step of a walk.</summary>
    public void onCheckStartCamMove(bool isFightState)
    {
        if (_checkMove && !isFightState && checkSettingFollowBack())
            setAutoToBack(true);
    }

    private void setAutoToBack(bool val)
    {
        if (_isAuto == val)
            return;
        _isAuto = val;
        if (val)
        {
            FrameTimerManager.getInstance().add("AutoToBack", FrameTimerManager.EveryStep, onAutoToBack, -1);
            return;
        }
        FrameTimerManager.getInstance().removeCallback(onAutoToBack);
        _angle = null;
        _isFightLast = false;
        Stop();
    }

    /// <summary>The camera stays where it has come to.</summary>
    private static void Stop()
    {
        HoverController.IsSwingingBack = false;
        View?.hc.appCurrentValue();
    }

    /// <summary>Behind the role again, even if that has not turned.</summary>
    public void resetAutoToBack() => _angle = null;

    private void onAutoToBack(float deltaTime)
    {
        if (Followed() is not { } role || View is not { } view)
            return;
        var isFighting = role.IsFighting;
        if (isFighting && !_isFightLast)
        {
            Stop();
            _angle = null;
        }
        _isFightLast = isFighting;
        var angle = 90 - role.direction;
        if (isFighting || _angle == angle)
            return;
        _angle = angle;
        HoverController.IsSwingingBack = true;
        view.hc.timeType = HoverController.TIME_TYPE_BACK;
        view.hc.distanceAuto = false;
        view.rotCamTo(angle, autoToBackTiltAngle, autoToBackDistance);
    }
}
