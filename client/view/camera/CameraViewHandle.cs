using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Turns the camera by touch: with a finger that comes down on the right half of the screen and on no widget, or with the right mouse
/// button anywhere. Two fingers or the mouse wheel bring it nearer, once the scripts allow it.
/// </summary>
public sealed class CameraViewHandle
{
    private const int NoFinger = -1;
    private const int RightButton = -2;
    private const float KeepValue = 9999;

    // A notch of the wheel counts like fingers that spread so far.
    private const float NotchPixels = 45;

    private readonly List<Touch> _touches = [];

    // Whether a finger is the camera's is decided where it comes down.
    private readonly Dictionary<int, bool> _isMine = [];

    // The drag: its finger, where it counts from, and how the camera stood there.
    private bool isMove;
    private Vector2 oldMove;
    private Vector2 oldUpMove;
    private float _startTilt;
    private float _startPan;

    // How far apart two fingers were, in pixels.
    private float? _spread;

    // ---- for the scripts

    /// <summary>Pixels of a pinch for each unit that the camera comes nearer.</summary>
    public int fovSlideRota = 30;

    /// <summary>Pixels of a drag for each degree.</summary>
    public int ONE_ANGLE_INTERVAL_X = 5;
    public int ONE_ANGLE_INTERVAL_Y = 5;

    /// <summary>Pixels until a touch is a drag.</summary>
    public int slideCheckDis;
    public bool isCheckCollider = true;
    public bool isCheckRightRange = true;
    public bool isCheckFovCollider = true;
    public bool isCanHcUpdate = true;
    public bool isCanTouchOper = true;
    public bool isCanPanOper = true;
    public bool isCanTiltOper;
    public bool isCanFovOper;

    /// <summary>Seconds after a touch until the camera turns by itself again.</summary>
    public float resetAutoToBackTime = 3;

    public CameraViewHandle(Camera camera)
    {
        hc = new HoverController(camera, camera.Object.Parent);
        hc.update(true);
    }

    public HoverController hc { get; }

    /// <summary>The finger that turns the camera; -1 for none.</summary>
    public int moveFingerId { get; private set; } = NoFinger;

    // ---- values of maps and scripts; 9999 keeps the old one

    public void updateDefault(float panAngle, float tiltAngle, float dis, float minDis, float maxDis, bool force)
    {
        updateLimitDistance(minDis, maxDis);
        rotCamTo(panAngle, tiltAngle, dis);
        hc.update(force);
    }

    public void updateLimitDistance(float minDis, float maxDis)
    {
        Take(minDis, ref hc.data.minDistance);
        Take(maxDis, ref hc.data.maxDistance);
        hc.updateDistance();
    }

    public void updateLimitAngle(float minTiltAngle, float maxTiltAngle, float minPanAngle, float maxPanAngle)
    {
        Take(minTiltAngle, ref hc.data.minTiltAngle);
        Take(maxTiltAngle, ref hc.data.maxTiltAngle);
        Take(minPanAngle, ref hc.data.minPanAngle);
        Take(maxPanAngle, ref hc.data.maxPanAngle);
        rotCamTo(hc.panAngle, hc.tiltAngle, KeepValue);
    }

    public void rotCamTo(float panAngle, float tiltAngle, float distance)
    {
        if (panAngle != KeepValue)
            hc.panAngle = panAngle;
        if (tiltAngle != KeepValue)
            hc.tiltAngle = tiltAngle;
        if (distance != KeepValue)
            hc.distance = distance;
    }

    private static void Take(float value, ref float place)
    {
        if (value != KeepValue)
            place = value;
    }

    /// <summary>Whether things in the way count: 1 yes, 2 no. 3 (yes) and all others (no) also begin with the first values, if that is a change.</summary>
    public void setCameraOcclusion(int val)
    {
        var isOn = val is 1 or 3;
        if (val is not (1 or 2) && isOn != hc.checkCameraOcclusion)
            hc.defaultData();
        hc.checkCameraOcclusion = isOn;
    }

    // ---- each frame

    public void CameraUpdateTick()
    {
        if (isCanTouchOper && PlayerSettings.Get(SettingDefine.SCREEN_TYPE) == 1)
        {
            ReadTouches();
            // Without the interface's camera it can't be told whose a touch is.
            if (_touches.Count > 0 && !UiRoot.Camera.Exists())
                return;
            foreach (var touch in _touches)
                Sort(touch);
            Wheel();
            if (!Pinch() && _MoveCheck())
                return;
        }
        if (isCanHcUpdate)
            hc.update(false);
    }

    private void ReadTouches()
    {
        var isHeld = _touches.Exists(static touch => touch.Finger == RightButton && touch.Phase != TouchPhase.Ended);
        _touches.Clear();
        _touches.AddRange(Input.Touches);
        // With another button down, one pointer would do two things.
        if (Input.MouseButton(1) && Input.Touches.Count == 0)
            _touches.Add(new Touch(RightButton, isHeld ? TouchPhase.Moved : TouchPhase.Began, Input.MousePosition));
        else if (isHeld)
            _touches.Add(new Touch(RightButton, TouchPhase.Ended, Input.MousePosition));
    }

    private void Sort(Touch touch)
    {
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            _isMine.Remove(touch.Finger);
        // One that rests and is not known came down while touches did not count.
        else if (touch.Phase == TouchPhase.Began || (touch.Phase == TouchPhase.Stationary && !_isMine.ContainsKey(touch.Finger)))
            _isMine[touch.Finger] = IsOnMySide(touch) && IsOnNoWidget(touch.Position);
    }

    private bool IsOnMySide(Touch touch) => !isCheckRightRange || touch.Finger == RightButton || touch.Position.X >= Screen.Width / 2f;

    private bool IsOnNoWidget(Vector2 position) =>
        !isCheckCollider || UiEvents.ObjectAt(position) is not { } thing || thing == WorldView.TapArea?.Object;

    private bool IsMine(Touch touch) => _isMine.GetValueOrDefault(touch.Finger);

    // ---- one finger

    private Touch? OnlyMine()
    {
        Touch? mine = null;
        foreach (var touch in _touches)
        {
            if (!IsMine(touch))
                continue;
            if (mine != null)
                return null;
            mine = touch;
        }
        return mine;
    }

    /// <returns>Whether the camera has moved already.</returns>
    private bool _MoveCheck()
    {
        if (OnlyMine() is not { } touch)
        {
            moveFingerId = NoFinger;
            return false;
        }
        if (touch.Phase == TouchPhase.Stationary)
            return false;
        if (moveFingerId != touch.Finger || touch.Phase == TouchPhase.Began)
        {
            moveFingerId = touch.Finger;
            isMove = false;
            oldMove = touch.Position;
            oldUpMove = touch.Position;
        }
        if (touch.Position == oldUpMove)
            return false;
        oldUpMove = touch.Position;
        if (!isMove && !BeginDrag(touch.Position - oldMove))
            return false;
        Turn(touch.Position);
        Touched(distanceAuto: true);
        hc.update(false);
        return true;
    }

    private bool BeginDrag(Vector2 way)
    {
        if (way.Length() < slideCheckDis)
            return false;
        // From where the finger has become a drag, or the camera would jump.
        oldMove += Vector2.Normalize(way) * slideCheckDis;
        _startTilt = hc.currentTiltAngle;
        _startPan = hc.currentPanAngle;
        isMove = true;
        return true;
    }

    private void Turn(Vector2 place)
    {
        var way = place - oldMove;
        if (isCanTiltOper && hc.data.minTiltAngle != hc.data.maxTiltAngle)
        {
            var tilt = _startTilt - (way.Y / ONE_ANGLE_INTERVAL_Y);
            hc.tiltAngle = tilt;
            if (hc.tiltAngle != tilt)
            {
                // At a limit the drag begins anew, so that its way back counts at once.
                _startTilt = hc.tiltAngle;
                oldMove.Y = place.Y;
            }
        }
        if (isCanPanOper)
            hc.panAngle = _startPan + (way.X / ONE_ANGLE_INTERVAL_X);
    }

    /// <summary>Now the player's hand counts, and the camera leaves it to him for some seconds.</summary>
    private void Touched(bool distanceAuto)
    {
        hc.timeType = HoverController.TIME_TYPE_OPER;
        hc.distanceAuto = distanceAuto;
        MsgUtil.callFunc("AUTOTOBACK_RESET", resetAutoToBackTime);
    }

    // ---- two fingers, or the wheel

    /// <returns>Whether two fingers are the camera's; then none of them drags.</returns>
    private bool Pinch()
    {
        if (!isCanFovOper || _touches is not [var first, var second, ..] || !IsMine(first) || !IsMine(second))
        {
            _spread = null;
            return false;
        }
        moveFingerId = NoFinger;
        if (_spread == null || first.Phase == TouchPhase.Moved || second.Phase == TouchPhase.Moved)
            ChangeFielofViewDevice(Vector2.Distance(first.Position, second.Position));
        return true;
    }

    /// <param name="newDistance">How far apart the fingers are, in pixels.</param>
    public void ChangeFielofViewDevice(float newDistance)
    {
        if (_spread is { } before)
            ComeNearer((newDistance - before) / fovSlideRota);
        else
            hc.distance = hc.currentDistance;
        _spread = newDistance;
    }

    private void Wheel()
    {
        if (isCanFovOper && Input.Scroll != 0 && IsOnNoWidget(Input.MousePosition))
            ComeNearer(Input.Scroll * NotchPixels / fovSlideRota);
    }

    private void ComeNearer(float way)
    {
        if (hc.timeType != HoverController.TIME_TYPE_OPER)
            hc.appCurrentValue();
        hc.distance -= way;
        // Not through what stands between.
        if (way > 0 && isCheckFovCollider && hc.GetForOcclusion(hc.clearTilt, hc.currentPanAngle, hc.distance) is not -1 and var free)
            hc.distance = free - way;
        Touched(distanceAuto: false);
    }
}
