using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Holds the camera on a sphere around what it looks at, smoothly on the way to where <see cref="data"/> wants it. Whatever comes
/// between pulls it in at once; it also turns to a side from which the view is free. Over land that is higher than its target it looks
/// from above, as far as it may tilt.
/// </summary>
public sealed class HoverController
{
    public const int TIME_TYPE_OPER = 1;
    public const int TIME_TYPE_BACK = 2;

    private const float Arrived = 0.01f;
    private const float RiseSeconds = 0.25f;

    // How far below the point that it looks at.
    private const float Knees = 0.5f;

    private readonly Camera _camera;
    private readonly CamViewFrustum _viewFrustum;
    private HC_DATA? _backHcData;

    // How it stood when it was placed last.
    private Vector3 _oldlookAtPosition;
    private float oldPanAngle = -1;
    private float oldTiltAngle = -1;

    private float _distanceCurrentVelocity;
    private float _mouseXCurrentVelocity;
    private float _mouseYCurrentVelocity;
    private float _lookAtCurrentVelocity;

    // The degrees by which it stands higher than it was told, and those that it needs to look over the land.
    private float _rise;
    private float _neededRise;
    private float _riseVelocity;

    private Vector3 smoothLookAtOffset;
    private float smoothLookAtTime;

    private float _closestDistance = -1;
    private double checkClosestTime;

    // Where it goes while all of its motion is smooth.
    private Vector3? targegPos;

    // ---- for the scripts

    public bool distanceAuto;

    /// <summary>Which smoothing counts: that of the player's hand, or that of a return.</summary>
    public int timeType = TIME_TYPE_OPER;
    public bool checkCameraOcclusion = true;

    /// <summary>So near to its end, a smooth change of the point looked at is over.</summary>
    public float lookAtChickMin = 0.05f;
    public bool isSmoothEffect;

    /// <summary>The part of the way that such a motion covers in each frame.</summary>
    public float smoothSpeed = 0.1f;

    /// <summary>How near it may come then: -1 for as near as it likes, 0 to keep its distance.</summary>
    public float smoothMinDistance = -1;

    // The search for a free side; both must be set.
    public bool isCheckClosestSwitch = true;
    public bool isCheckClosestAuto = true;
    public int checkClosestAngle = 20;
    public float checkClosestIntervalTime = 2;

    /// <summary>It swings behind the role, and looks for no free side meanwhile.</summary>
    internal static bool IsSwingingBack { get; set; }

    public HoverController(Camera camera, SceneObject? lookAtObject)
    {
        _camera = camera;
        _viewFrustum = new CamViewFrustum(camera);
        data.lookAtTarget = lookAtObject;
        defaultData();
        WorldView.Aim = data;
    }

    public HC_DATA data { get; private set; } = new();

    public float currentPanAngle { get; private set; } = 90;

    public float currentTiltAngle { get; private set; }

    public float currentDistance { get; private set; }

    /// <summary>From here the land does not hide the target, if that can be helped.</summary>
    internal float clearTilt => currentTiltAngle + _neededRise;

    public void setCheckSide(bool isCheckSide) => _viewFrustum.isCheckSide = isCheckSide;

    // ---- where it shall be

    public void defaultData()
    {
        data.SetDefaults();
        currentTiltAngle = data.tiltAngle;
        currentDistance = data.distance;
    }

    public float tiltAngle
    {
        get => data.tiltAngle;
        set => data.tiltAngle = Within(value, data.minTiltAngle, data.maxTiltAngle);
    }

    public float panAngle
    {
        get => data.panAngle;
        set => data.panAngle = Within((value % 360) + (value < 0 ? 360 : 0), data.minPanAngle, data.maxPanAngle);
    }

    /// <summary>Stays while it may not change.</summary>
    public float distance
    {
        get => data.distance;
        set
        {
            if (data.canChangeDistance)
                data.distance = Within(value, data.minDistance, data.maxDistance);
        }
    }

    // Scripts set the limits one after the other, so that they may cross for a while.
    private static float Within(float value, float least, float most) => MathF.Max(least, MathF.Min(value, most));

    /// <summary>After the limits have changed.</summary>
    public void updateDistance()
    {
        data.distance = Within(data.distance, data.minDistance, data.maxDistance);
        if (!data.canChangeDistance)
            currentDistance = data.distance;
    }

    /// <summary>Stays where it is now.</summary>
    public void appCurrentValue()
    {
        tiltAngle = currentTiltAngle;
        panAngle = currentPanAngle;
        distance = currentDistance;
        // Or it would swing on and come back.
        _mouseXCurrentVelocity = _mouseYCurrentVelocity = _distanceCurrentVelocity = 0;
    }

    public void setLookAtPosition(float x, float y, float z)
    {
        data.lookAtPosition = new Vector3(x, y, z);
        data.lookAtTarget = null;
    }

    /// <summary>Looks at another point beside the target before long; 0 seconds leave it as it is now.</summary>
    public void setSmoothLookAt(Vector3 offset, float time)
    {
        smoothLookAtOffset = offset;
        smoothLookAtTime = time;
    }

    // ---- a copy of all this, to come back to

    /// <summary>The first copy counts until it is used or dropped.</summary>
    public void backData() => _backHcData ??= data.Copy();

    public void recoveryData()
    {
        if (_backHcData == null)
            return;
        data = _backHcData;
        WorldView.Aim = data;
        _backHcData = null;
        updateDistance();
    }

    public void clearBackData() => _backHcData = null;

    public void backCopyLookAtOffset()
    {
        if (_backHcData != null)
            _backHcData.lookAtOffset = data.lookAtOffset;
    }

    // ---- each frame

    private float angleTime => timeType == TIME_TYPE_OPER ? data.angleTimeOper : data.angleTimeBack;

    private float distanceTime => timeType != TIME_TYPE_OPER ? data.distanceTimeBack : distanceAuto ? data.distanceTimeAuto : data.distanceTimeOper;

    private bool Rests =>
        data.tiltAngle == currentTiltAngle && data.panAngle == currentPanAngle && data.distance == currentDistance && data.lookAtPosition == _oldlookAtPosition
        // Smooth motion that is switched off on its way ends at once.
        && (isSmoothEffect || targegPos == null);

    /// <param name="force">At once, not smoothly.</param>
    public void update(bool force)
    {
        MoveLookAt();
        if (data.lookAtTarget is { } target && target.Exists())
            data.lookAtPosition = target.ToWorld(data.lookAtOffset);
        var moves = force || !Rests;
        if (moves)
            Turn(force);
        moves |= LookOverLand(force);
        closestDistance = GetForOcclusion(clearTilt, currentPanAngle, data.distance);
        if (moves || closestDistance != -1)
            Place(force);
        if (isSmoothEffect)
            SmoothEffect();
    }

    private void MoveLookAt()
    {
        if (smoothLookAtTime <= 0)
            return;
        var way = smoothLookAtOffset - data.lookAtOffset;
        var length = way.Length();
        if (length < lookAtChickMin || length == 0)
        {
            data.lookAtOffset = smoothLookAtOffset;
            smoothLookAtTime = 0;
            return;
        }
        data.lookAtOffset += way / length * Smooth.Damp(0, length, ref _lookAtCurrentVelocity, smoothLookAtTime, Clock.FrameSeconds);
    }

    private void Turn(bool force)
    {
        if (force)
        {
            currentTiltAngle = data.tiltAngle;
            currentPanAngle = data.panAngle;
            currentDistance = data.distance;
            return;
        }
        // The shorter way round: from 350 degrees to 10, it begins at -10.
        currentPanAngle = data.panAngle - Smooth.AngleBetween(currentPanAngle, data.panAngle);
        currentPanAngle = OrArrived(Smooth.Damp(currentPanAngle, data.panAngle, ref _mouseXCurrentVelocity, angleTime, Clock.FrameSeconds), data.panAngle);
        currentTiltAngle = OrArrived(Smooth.Damp(currentTiltAngle, data.tiltAngle, ref _mouseYCurrentVelocity, angleTime, Clock.FrameSeconds), data.tiltAngle);
    }

    /// <summary>Right behind a rock face there is no room to be pulled in to: one would see nothing but the role.</summary>
    /// <returns>Whether it rises or sinks.</returns>
    private bool LookOverLand(bool force)
    {
        _neededRise = checkCameraOcclusion ? NeededRise() : 0;
        if (_rise == _neededRise)
            return false;
        _rise = force ? _neededRise : OrArrived(Smooth.Damp(_rise, _neededRise, ref _riseVelocity, RiseSeconds, Clock.FrameSeconds), _neededRise);
        if (_rise < _neededRise && CamViewFrustum.IsUnderLand(GetCameraPosition(currentTiltAngle + _rise, currentPanAngle, currentDistance)))
            _rise = _neededRise;
        return true;
    }

    private float NeededRise()
    {
        const int Steps = 7;
        var (hidden, free) = (0f, data.maxTiltAngle - currentTiltAngle);
        if (free <= 0 || !IsHidden(0))
            return 0;
        for (var i = 0; i < Steps; i++)
        {
            var middle = (hidden + free) / 2;
            if (IsHidden(middle))
                hidden = middle;
            else
                free = middle;
        }
        return free;

        // Down to his knees, or only his head would look over the edge.
        bool IsHidden(float rise) => CamViewFrustum.IsBehindLand(GetCameraPosition(currentTiltAngle + rise, currentPanAngle, data.distance), data.lookAtPosition - new Vector3(0, Knees, 0));
    }

    private static float OrArrived(float value, float target) => MathF.Abs(value - target) < Arrived ? target : value;

    private Vector3 GetCameraPosition(float tilt, float pan, float distance) =>
        data.lookAtPosition + Vector3.Transform(new Vector3(0, 0, -distance), Rotation.FromEuler(tilt, pan, 0));

    /// <summary>How far the view is free on the way to there; -1 when nothing is in the way.</summary>
    public float GetForOcclusion(float tilt, float pan, float distance) =>
        checkCameraOcclusion ? _viewFrustum.CheckForOcclusion(GetCameraPosition(tilt, pan, distance), data.lookAtPosition) : -1;

    /// <summary>How near something in the way wants the camera, or -1.</summary>
    private float closestDistance
    {
        get => _closestDistance;
        set => _closestDistance = value == -1 ? -1 : MathF.Max(value, data.minDistance);
    }

    private void Place(bool force)
    {
        if (data.canChangeDistance)
            ChangeDistance(force);
        if (closestDistance != -1 && Clock.Real > checkClosestTime && isCheckClosestSwitch && isCheckClosestAuto && !HoverController.IsSwingingBack && !Session.IsActing)
            handClosestAuto();

        var place = GetCameraPosition(currentTiltAngle + _rise, currentPanAngle, currentDistance);
        targegPos = isSmoothEffect ? place : null;
        if (!isSmoothEffect)
            MoveCamera(place);
    }

    private void ChangeDistance(bool force)
    {
        // On its way in from farther out, it may still stand behind something.
        if (closestDistance == -1 && !force)
            closestDistance = GetForOcclusion(clearTilt, currentPanAngle, currentDistance);
        if (closestDistance != -1)
            closestDistance -= _camera.Near;

        var target = closestDistance == -1 ? data.distance : closestDistance;
        // In at once, or something would stand before the camera; out without haste.
        var isPulled = closestDistance != -1 && currentDistance >= target;
        if (force || isPulled)
        {
            currentDistance = target;
            _distanceCurrentVelocity = 0;
            return;
        }
        currentDistance = OrArrived(Smooth.Damp(currentDistance, target, ref _distanceCurrentVelocity, distanceTime, Clock.FrameSeconds), data.distance);
    }

    private void handClosestAuto()
    {
        if (checkClosestAngle <= 0)
            return;
        for (var angle = checkClosestAngle; angle < 180; angle += checkClosestAngle)
        {
            if (isFindAngle(currentPanAngle + angle) || isFindAngle(currentPanAngle - angle))
                return;
        }
        isFindAngle(currentPanAngle + 180);
    }

    private bool isFindAngle(float pan)
    {
        if (GetForOcclusion(currentTiltAngle, pan, data.distance) != -1)
            return false;
        data.panAngle = pan;
        closestDistance = -1;
        timeType = TIME_TYPE_BACK;
        checkClosestTime = Clock.Real + checkClosestIntervalTime;
        return true;
    }

    private void SmoothEffect()
    {
        var from = _camera.Object.Position;
        if (targegPos is not { } goal || from == goal)
            return;
        var place = from + ((goal - from) * smoothSpeed);
        var away = place - data.lookAtPosition;
        var nearest = smoothMinDistance == 0 ? currentDistance : smoothMinDistance;
        if (smoothMinDistance > -1 && away != Vector3.Zero && (smoothMinDistance == 0 || away.Length() < nearest))
            place = data.lookAtPosition + (Vector3.Normalize(away) * nearest);
        MoveCamera(place);
    }

    private void MoveCamera(Vector3 place)
    {
        _camera.Object.Position = place;
        _camera.Object.LookAt(data.lookAtPosition);
        _oldlookAtPosition = data.lookAtPosition;
        if (currentPanAngle == oldPanAngle && currentTiltAngle + _rise == oldTiltAngle)
            return;
        oldPanAngle = currentPanAngle;
        oldTiltAngle = currentTiltAngle + _rise;
        WorldView.Turned();
    }
}
