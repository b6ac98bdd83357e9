using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Carries the camera after the own role, or to a place that the scripts name. How it stands there is the business of
/// <see cref="HoverController"/>, what turns it that of <see cref="CameraViewHandle"/>. The scripts tune all of it by events, which
/// stand in CameraControl.Events.cs.
/// </summary>
[Scripted]
public sealed partial class CameraControl : Component
{
    private const int ProfilePriority = 300;
    private const float KeepValue = 9999;

    private static readonly Vector3 NoPlace = -Vector3.One;
    private static CameraControl? instance;

    private readonly LoadedFile profileRes = new("Map");
    private Camera? mainCamera;
    private SceneObject? followTarget;
    private Vector3? followPos;
    private Vector3 offsetVec;

    // The scene of the map whose values count.
    private string lastSceneName = "";

    /// <summary>The scripts may hold it where it is.</summary>
    internal static bool Follows { get; set; } = true;

    /// <summary>Missing only before the scene's skeleton stands, when nobody asks for it yet.</summary>
    public static CameraControl Instance => instance.Exists() ? instance : instance = ContainerUtil.getConainer("camRoot")?.GetOrAdd<CameraControl>()!;

    /// <summary>The camera draws the world.</summary>
    public bool camState { get; private set; } = true;

    /// <summary>For the scripts; no motion depends on it.</summary>
    [Unscripted, NotData] public float AutoToBackSteps { get; set; } = 1;

    [Unscripted] public CameraViewHandle? cameraViewHandle { get; private set; }

    /// <summary>The same one also while it is off, when no search for it finds any.</summary>
    [Unscripted]
    public Camera? getMainCamera() => mainCamera.Exists() ? mainCamera : mainCamera = Camera.Main;

    // It stands until there is something to follow.
    protected override void Created() => Enabled = false;

    [Unscripted]
    public void init()
    {
        if (cameraViewHandle != null || getMainCamera() is not { } camera)
            return;
        cameraViewHandle = new CameraViewHandle(camera);
        Listen(cameraViewHandle, cameraViewHandle.hc);
        if (!Preferences.Has(SettingDefine.SHADOW_STATUS))
            Preferences.SetInt(SettingDefine.SHADOW_STATUS, 1);
        SwitchShadows(Preferences.GetInt(SettingDefine.SHADOW_STATUS) == 1);
    }

    // ---- following

    /// <summary>None lets the camera stand.</summary>
    public void SetFollowTarget(SceneObject? target)
    {
        Enabled = target != null;
        if (target == null)
            return;
        followPos = null;
        if (target != followTarget)
        {
            followTarget = target;
            Follow();
        }
        ShadowMananger.instance.updateMatrix();
    }

    /// <summary>(-1, -1, -1) lets the camera stand.</summary>
    public void SetFollowTarget(float posX, float posY, float posZ, bool isNowUpdate)
    {
        var place = new Vector3(posX, posY, posZ);
        Enabled = place != NoPlace;
        if (place == NoPlace)
            return;
        followTarget = null;
        followPos = place;
        if (isNowUpdate)
            LateFrame();
        ShadowMananger.instance.updateMatrix();
    }

    protected override void LateFrame()
    {
        init();
        Follow();
        cameraViewHandle?.CameraUpdateTick();
        if (getMainCamera() is { } camera)
            NamePlates.Arrange(camera);
    }

    private void Follow()
    {
        if (!CameraControl.Follows || (followTarget.Exists() ? followTarget.Position : followPos) is not { } place || Object.Position == place + offsetVec)
            return;
        Object.Position = place + offsetVec;
        ShadowMananger.instance.updateMatrix();
    }

    // ---- values of maps and scripts

    /// <summary>Stands as the player's map wants it.</summary>
    /// <param name="force">At once, not smoothly.</param>
    public void updateToDefault(bool force)
    {
        var role = Session.Role();
        var map = MapConfigData.getConfigData(role.Map);
        if (role.Camp > 1 && map.hasCamera2)
            updateToValue(map.nearClipPlane2, map.farClipPlane2, map.defaultPanAngle2, map.defaultTiltAngle2, map.defaultDistance2, map.minDistance2, map.maxDistance2, force);
        else if (map.hasCamera)
            updateToValue(map.nearClipPlane, map.farClipPlane, map.defaultPanAngle, map.defaultTiltAngle, map.defaultDistance, map.minDistance, map.maxDistance, force);
        else
        {
            cameraViewHandle?.hc.update(force);
            return;
        }
        lastSceneName = map.scene;
    }

    /// <summary>9999 keeps an angle or a distance.</summary>
    public void updateToValue(float nearClipPlane, float farClipPlane, float panAngle, float tiltAngle, float dis, float minDis, float maxDis, bool force)
    {
        updateClipPlane(nearClipPlane, farClipPlane);
        cameraViewHandle?.updateDefault(panAngle, tiltAngle, dis, minDis, maxDis, force);
    }

    public void updateClipPlane(float nearClipPlane, float farClipPlane)
    {
        if (getMainCamera() is not { } camera)
            return;
        camera.Near = nearClipPlane;
        camera.Far = farClipPlane;
    }

    public void updateLimit(float minTiltAngle, float maxTiltAngle, float minPanAngle, float maxPanAngle) =>
        cameraViewHandle?.updateLimitAngle(minTiltAngle, maxTiltAngle, minPanAngle, maxPanAngle);

    public void updateLimitDistance(float minDis, float maxDis) => cameraViewHandle?.updateLimitDistance(minDis, maxDis);

    public void rotCamTo(float panAngle, float tiltAngle, float distance) => cameraViewHandle?.rotCamTo(panAngle, tiltAngle, distance);

    /// <summary>Forgets the values of the last map, if this is another one; always, when forced.</summary>
    [Unscripted]
    public void restoreBaseData(bool force)
    {
        if (force || (lastSceneName.Length > 0 && lastSceneName != MapConfigData.getConfigData(Session.Role().Map).scene))
            cameraViewHandle?.hc.defaultData();
        lastSceneName = "";
    }

    /// <summary>How the camera swings behind the role, and how many seconds after a touch; 9999 keeps a value.</summary>
    public void setAutoToBackData(float tiltAngle, float distance, float resetTimeTick)
    {
        if (tiltAngle != KeepValue)
            CamFollowBackManager.getInstance().autoToBackTiltAngle = tiltAngle;
        if (distance != KeepValue)
            CamFollowBackManager.getInstance().autoToBackDistance = distance;
        if (resetTimeTick != KeepValue && cameraViewHandle != null)
            cameraViewHandle.resetAutoToBackTime = resetTimeTick;
    }

    // ---- answers

    public float getOffsetVecY() => offsetVec.Y;

    public float getCamAngleX() => getMainCamera()?.Object.LocalEuler.X ?? 0;

    public Vector3 getLookAtOffset() => cameraViewHandle?.hc.data.lookAtOffset ?? Vector3.Zero;

    /// <summary>The finger that turns the camera; -1 for none.</summary>
    [Unscripted]
    public int getMoveFingerId() => cameraViewHandle?.moveFingerId ?? -1;

    // ---- the picture

    public void setCameraEnable(bool val)
    {
        camState = val;
        if (getMainCamera() is { } camera)
            camera.Enabled = val;
    }

    /// <summary>Colours and glow of the whole picture. Bundles hold one profile each, so that only the first value counts.</summary>
    public void addPostProfile(string url, string profileName, bool isMain)
    {
        clearPostProfile();
        profileRes.Load(LoadFileType.SHADER, UrlManager.fixFileSuffix(url), ShowProfile, priority: ProfilePriority);

        void ShowProfile() => PostEffectManager.SetCameraProfile((profileRes.Resource as ShaderLoadParam)?.getPostProfile("testprofile"));
    }

    public void clearPostProfile()
    {
        profileRes.Release();
        PostEffectManager.SetCameraProfile(null);
    }
}
