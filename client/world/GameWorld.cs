using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The world around the player, from the choice of a hero until the connection is cleared: enters the game, changes scenes and
/// places the own role. What a tap on the ground does stands in GameWorld.Taps.cs.
/// </summary>
public sealed partial class GameWorld : IGameWorld
{
    private const float SortSeconds = 0.3f;

    // Where nothing says which way the role looks.
    private static readonly Vector3 NoDirection = -Vector3.One;

    private bool isFirst;

    public Camera? main_camera { get; private set; }

    public void init()
    {
        initCamera();
        initClickLayer();
        MsgUtil.addEventListener(EventsDefine.CONFIG_LOADED, onConfigLoaded);
        MsgUtil.addEventListener(EventsDefine.SCENE_CHANGE, onSceneChange);
        MsgUtil.addEventListener("CHECK_DIS", onCheckDistance);
        MsgUtil.addEventListener("VIP_LEVEL_UP", onVipLevelUp);
        MsgUtil.addEventListener("NIGHT_PUSH", onNightPush);
        MsgUtil.addEventListener("OPEN_CS_CENTER", onOpenCsCenter);
        MsgUtil.addEventListener("CLOSE_SOCKET", onCloseSocket);
        DelayManager.getInstance().start();
    }

    public void initCamera()
    {
        main_camera = Camera.Main;
        CameraControl.Instance.init();
    }

    // ---- entering

    public void onConfigLoaded(object? obj)
    {
        onEnterGame();
        onSceneChange(null);
    }

    public void onEnterGame()
    {
        (GlobalVar.announcementContents, GlobalVar.isInGame, GlobalVar.offlineTips, GlobalVar.fromReConnect) = ("", 1, 0, false);
        LuaManager.getInstance().addLuaTimer();
        LogManager.getInstance().clearLogCache();
        isFirst = true;
        MsgUtil.callFunc(EventsDefine.FIRST_ENTER_GAME);
        MsgUtil.callFunc(EventsDefine.CONNECT_CHAT_SERVER);
        MsgUtil.callFunc("ADD_CHECK_CHAT_SOCKET", 1);
        PreLoadManager.getInstance().preLoadSkilllByCareer(PlayerData.getInstance().data.career);
        FrameTimerManager.getInstance().add("checkDis", SortSeconds, onCheckThingDistance, -1);
    }

    public void onCheckThingDistance(float v) => PlayerData.getInstance().thingSortData.sortThing();

    // ---- changing scenes

    public void startLoadScene() => onSceneChange(null);

    public void onSceneChange(object? o)
    {
        var player = PlayerData.getInstance();
        ThingUtil.instance.removeAll(ThingUtil.SceneChanges);
        player.collectId = 0;
        player.data.clearWall();
        CSceneEfxManager.getInstance().sceneEffectClear();
        OwnRole?.LeaveMap();
        GlobalVar.notReconnect = 1;
        MsgUtil.callFunc("SCENE_LOADED_BEFORE");
        Scene3DControl.getInstance().Open3DScene(player.data.scene_id, onSceneLoaded);
    }

    public void onSceneLoaded(int errorId, bool isMirrorScene)
    {
        if (errorId > 0)
            MsgUtil.callFunc("SCENE_LOADED_ERROR", errorId);
        if (isFirst)
        {
            isFirst = false;
            SDKInterface.onEnterGame();
        }
        GlobalVar.notReconnect = 0;
        if (main_camera.Exists())
            main_camera.ClearMode = CameraClear.Sky;
        if (!isMirrorScene)
            CameraControl.Instance.updateToDefault(true);
        GlobalVar.isMapLoading = false;
        PlayerData.getInstance().changeSceneTime = Clock.Real;
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LoadingScreenWindow, WinParam.ACTION_CLOSE));
        // Lost on the way: the next login brings the role.
        if (CommonUtil.isConnected())
            PlaceRole(PlayerData.getInstance().data);
    }

    private static void PlaceRole(RoleData data)
    {
        if (OwnRole is not { } role)
        {
            role = new RolePlayer(null) { data = data };
            ThingUtil.instance.add(role);
        }
        role.ac.disableActionState(AnConst.STATE_CHANGE_MAP);
        role.setPosPoint(data.px, data.py, data.pz, true);
        CameraControl.Instance.SetFollowTarget(role.root);

        var map = MapConfigData.getConfigData(data.scene_id);
        SetDistance(ref GlobalVar.view_distance, map.view_distance);
        SetDistance(ref GlobalVar.view_distance_other, map.view_distance_other);
        SetDistance(ref GlobalVar.view_distance_user, map.view_distance_user);
        if (map.toward != NoDirection)
            role.direction = MathUtil.getDirectionByPoint(role.currentPoint, map.toward);

        MsgUtil.callFunc(EventsDefine.SCENE_LOADED);
        ThingUtil.instance.initSceneConfigObject();
        CSceneEfxManager.getInstance().AddSceneEffectList(map.effect_other_list);
        MsgUtil.callFunc(EventsDefine.INIT_SCENE_CONFIG_OBJECT);

        // A map that names none leaves the last one's.
        static void SetDistance(ref float squared, float distance) => squared = distance == 0 ? squared : distance * distance;
    }

    private static RolePlayer? OwnRole => ThingUtil.instance.getThingById(GlobalVar.roleId) as RolePlayer;

    // ---- wishes of the scripts that others carry out

    public void onCheckDistance(object? o)
    {
        checkDis = UtilObject.ToBool(LuaText.Of(o));
        CalDistanceMananger.getInstance().startDis(checkDis);
    }

    public void onVipLevelUp(object? level) => SDKInterface.onVipLevelUp(UtilObject.ToInt32(LuaText.Of(level)));

    public void onNightPush(object? flag) => SDKInterface.NightPushEnable(UtilObject.ToBool(LuaText.Of(flag)));

    public void onOpenCsCenter(object? o) => SDKInterface.OpenCSCenter();

    public void onCloseSocket(object? o) => ConnectionManager.getInstace().closeAllSocket();

    /// <summary>Leaves the game. Listeners stay: the same world serves the next one.</summary>
    public void dispose()
    {
        MsgUtil.callFunc("GAME_DISPOSE");
        CameraControl.Instance.SetFollowTarget(null);
        ThingUtil.instance.removeAll(ThingUtil.Teardown);
        Scene3DControl.getInstance().DestoryCurrScene();
        FrameTimerManager.getInstance().removeCallback(frameMousePos);
        FrameTimerManager.getInstance().removeCallback(onCheckThingDistance);
        UploadManager.getInstance().dispose();
        DelayManager.getInstance().dispose();
        GlobalVar.roleId = 0;
    }
}
