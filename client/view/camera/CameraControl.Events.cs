/*
 * Ties event names to the settings of the camera, its orbit, the touch handling, the swing behind
 * the role and the shadows. CameraControl.init calls Listen once, just after it has made
 * cameraViewHandle, and the handlers hold on to that handle and its orbit. OnNumber, OnInteger and
 * OnTruth convert the payload before the handler runs; OnPixels and OnShadow also drop values that
 * must not count. Only AUTOTOBACK_RESET works over time: it holds the camera's own turning back
 * until a timer calls _AutoToBackReset.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The events by which the scripts tune camera, touch and shadow.</summary>
public sealed partial class CameraControl
{
    private void Listen(CameraViewHandle touch, HoverController orbit)
    {
        // ---- the picture
        On("BLOOM_ON", name => addPostProfile("/shader/" + LuaText.Of(name), "", true));
        On("BLOOM_OFF", _ => clearPostProfile());
        // Without a main camera the value is dropped, not kept for later.
        OnNumber("CAM_FieldOfView", value => getMainCamera()?.FieldOfView = value);
        OnInteger("CAM_CullingMask", value => getMainCamera()?.CullingMask = value);

        // ---- its place
        OnNumber("CAM_MOVE_X", value => offsetVec.X = value);
        OnNumber("CAM_MOVE_Y", value => offsetVec.Y = value);
        OnNumber("CAM_MOVE_Z", value => offsetVec.Z = value);
        OnNumber("CAM_ANGLE_X", value =>
        {
            if (getMainCamera()?.Object is { } camera)
                camera.LocalEuler = camera.LocalEuler with { X = value };
        });

        // ---- what it looks at
        On("CAM_LookAtY", value => orbit.data.lookAtOffset = value is LuaTable ? PointOf(value) : new Vector3(0, UtilObject.ToFloat(value), 0));
        On("CAM_BackCopyLookAt", _ => orbit.backCopyLookAtOffset());
        OnNumber("CAM_LookAtChickMin", value => orbit.lookAtChickMin = value);
        // Anything that is no SceneObject, null included, clears the target.
        On("CAM_LookTarget", target => orbit.data.lookAtTarget = target as SceneObject);
        On("CAM_LookPosition", place =>
        {
            // This table has the keys x, y and z, unlike those that PointOf reads by 1 to 3. Other
            // payloads change nothing.
            if (place is LuaTable table)
                orbit.setLookAtPosition(UtilObject.ToFloat(table["x"]), UtilObject.ToFloat(table["y"]), UtilObject.ToFloat(table["z"]));
        });
        // The fourth entry goes along as the second argument. Without a table both the point and
        // that number are zero.
        On("CAM_Hc_SmoothLookAt", value => orbit.setSmoothLookAt(PointOf(value), value is LuaTable table ? UtilObject.ToFloat(table[4]) : 0));

        // ---- how fast it turns, in seconds
        OnNumber("CAM_AngleTimeOper", value => orbit.data.angleTimeOper = value);
        OnNumber("CAM_DistanceTimeOper", value => orbit.data.distanceTimeOper = value);
        OnNumber("CAM_AngleTimeBack", value => orbit.data.angleTimeBack = value);
        OnNumber("CAM_DistanceTimeBack", value => orbit.data.distanceTimeBack = value);
        OnNumber("CAM_DistanceTimeAuto", value => orbit.data.distanceTimeAuto = value);
        OnInteger("CAM_TimeType", value => orbit.timeType = value);
        OnTruth("CAM_DistanceAuto", value => orbit.distanceAuto = value);

        // ---- how it stands
        OnTruth("CAM_Hc_Update", orbit.update);
        // Numbers other than 1 to 3 give null and do nothing.
        OnInteger("CAM_Hc_Data", value => (value switch
        {
            1 => orbit.backData,
            2 => orbit.recoveryData,
            3 => orbit.clearBackData,
            _ => (Action?)null,
        })?.Invoke());
        On("CAM_AppCurrentValue", _ => orbit.appCurrentValue());
        // True always brings back the first values; false does so only if the player's map has
        // another scene than the one last applied.
        OnTruth("CAM_Hc_RestoreBaseData", restoreBaseData);
        OnTruth("CAM_Hc_CanChangeDistance", value => orbit.data.canChangeDistance = value);
        OnTruth("CAM_Hc_SmoothEffect", value => orbit.isSmoothEffect = value);
        OnNumber("CAM_Hc_SmoothSpeed", value => orbit.smoothSpeed = value);
        OnNumber("CAM_Hc_SmoothMinDistance", value => orbit.smoothMinDistance = value);

        // ---- what is in the way
        OnInteger("CAM_Hc_CameraOcclusion", touch.setCameraOcclusion);
        OnTruth("CAM_Hc_CheckSide", orbit.setCheckSide);
        OnTruth("CAM_Hc_CheckClosestSwitch", value => orbit.isCheckClosestSwitch = value);
        OnInteger("CAM_Hc_CheckClosestAngle", value => orbit.checkClosestAngle = value);
        OnNumber("CAM_Hc_CheckClosestIntervalTime", value => orbit.checkClosestIntervalTime = value);

        // ---- behind the role
        OnNumber("AUTOTOBACK_STEPS", value => AutoToBackSteps = value);
        // CameraViewHandle calls this name too, after each turn, pinch or wheel step, with its
        // resetAutoToBackTime.
        OnNumber("AUTOTOBACK_RESET", onAutoToBackReset);
        OnTruth("AUTOTOBACK_ISFOLLBACK", static value => CamFollowBackManager.getInstance().isFollBack = value);
        OnTruth("CAM_TTT_FollowBack", static value =>
        {
            // Must come first: onCheckStartCamMove starts a swing only when checkStartMove has
            // noted the walk. False ends a running swing.
            CamFollowBackManager.getInstance().checkStartMove(value);
            if (value)
                CamFollowBackManager.getInstance().onCheckStartCamMove();
        });
        OnNumber("CAM_FollowBack_Distance", static value => CamFollowBackManager.getInstance().checkFollowDistance = value);

        // ---- shadows
        On("SHADOW_ON", kind => SwitchShadows(true, kind == null ? 1 : UtilObject.ToInt32(kind)));
        On("SHADOW_OFF", static _ => SwitchShadows(false));
        OnShadow("SHADOW_CAM_X", static (shadows, value) => shadows.updateCareamX(value));
        OnShadow("SHADOW_CAM_Y", static (shadows, value) => shadows.updateCareamY(value));
        OnShadow("SHADOW_CAM_Z", static (shadows, value) => shadows.updateCareamZ(value));
        OnShadow("SHADOW_GRAY_CHANGE", static (shadows, value) => shadows.updateGray(value));
        On("SHADOW_MATRIX", static _ => ShadowMananger.instance.updateMatrix());

        // ---- touch
        OnTruth("TOUCH_CAN_HCUPDATE", value => touch.isCanHcUpdate = value);
        OnTruth("TOUCH_CAN_OPER", value => touch.isCanTouchOper = value);
        OnTruth("TOUCH_CAN_PANOPER", value => touch.isCanPanOper = value);
        OnTruth("TOUCH_CAN_TILTOPER", value => touch.isCanTiltOper = value);
        OnTruth("TOUCH_CAN_FOVOPER", value => touch.isCanFovOper = value);
        OnTruth("TOUCH_CHECK_COLLIDER", value => touch.isCheckCollider = value);
        OnTruth("TOUCH_CHECK_FOV_COLLIDER", value => touch.isCheckFovCollider = value);
        OnTruth("TOUCH_CHECK_RIGHT_RANGE", value => touch.isCheckRightRange = value);
        // Zero is allowed, as nothing is divided by it: the first movement then begins the drag.
        OnInteger("TOUCH_SLIDE_CHECK_DIS", value => touch.slideCheckDis = value);
        OnPixels("TOUCH_FOV_SLIDE_ROTA", value => touch.fovSlideRota = value);
        OnPixels("TOUCH_ANGLE_INTERVAL_X", value => touch.ONE_ANGLE_INTERVAL_X = value);
        OnPixels("TOUCH_ANGLE_INTERVAL_Y", value => touch.ONE_ANGLE_INTERVAL_Y = value);
    }

    private static void On(string name, MsgUtil.funcDelegate act) => MsgUtil.addEventListener(name, act);

    private static void OnNumber(string name, Action<float> act) => On(name, payload => act(UtilObject.ToFloat(payload)));

    private static void OnInteger(string name, Action<int> act) => On(name, payload => act(UtilObject.ToInt32(payload)));

    private static void OnTruth(string name, Action<bool> act) => On(name, payload => act(UtilObject.ToBool(payload)));

    /// <summary>Ways of the finger are divided by these: 0 would throw the camera out of the world.</summary>
    private static void OnPixels(string name, Action<int> act) => OnInteger(name, value =>
    {
        // The old value stays when this one is 0 or less. With an angle interval of 5, a drag of
        // 50 pixels turns the camera by 10 degrees; with 10, by 5.
        if (value > 0)
            act(value);
    });

    private static void OnShadow(string name, Action<ShadowMananger, int> act) => OnInteger(name, value =>
    {
        // While shadows are off the value is lost; it must be sent again after SHADOW_ON.
        if (ShadowMananger.instance.shadowState)
            act(ShadowMananger.instance, value);
    });

    private static Vector3 PointOf(object? payload) =>
        payload is LuaTable table ? new Vector3(UtilObject.ToFloat(table[1]), UtilObject.ToFloat(table[2]), UtilObject.ToFloat(table[3])) : Vector3.Zero;

    /// <param name="kind">Read by the shaders.</param>
    private static void SwitchShadows(bool value, int kind = 1)
    {
        // Switching off leaves the last kind in the shaders.
        if (value)
            Shader.SetGlobal("_showType", kind);
        ShadowMananger.instance.shadowState = value;
    }

    /// <summary>After a touch the camera turns by itself only when some seconds have passed; 0 lets it at once, less changes nothing.</summary>
    private void onAutoToBackReset(float seconds)
    {
        // Each call first drops the timer that waits, so a new touch begins the wait anew: with 3
        // seconds, touches at 0 and 2 let the camera go at 5, not at 3.
        FrameTimerManager.getInstance().removeCallback(_AutoToBackReset);
        if (seconds == 0)
            _AutoToBackReset(0);
        // Zero has been dealt with above; negative numbers and NaN end here and leave
        // isCheckClosestAuto as it was.
        if (!(seconds > 0))
            return;
        // The handle can't be null, since init sets it before it listens. The flag stays off until
        // _AutoToBackReset runs.
        cameraViewHandle!.hc.isCheckClosestAuto = false;
        FrameTimerManager.getInstance().add("onAutoToBackReset", seconds, _AutoToBackReset, -1);
    }

    private void _AutoToBackReset(float deltaTime)
    {
        cameraViewHandle!.hc.isCheckClosestAuto = true;
        // Forgets the angle last swung to. Otherwise a role that still looks the same way would
        // not draw the camera back after the player has turned it.
        CamFollowBackManager.getInstance().resetAutoToBack();
    }
}
