using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The world around the player, from the choice of a hero until the connection is cleared: enters the game, changes scenes and
/// places the own role. What a tap on the ground does stands in GameWorld.Taps.cs.
/// </summary>
public sealed partial class GameWorld
{
    private const float SortSeconds = 0.3f;

    // Where nothing says which way the role looks.
    private static readonly Vector3 NoDirection = -Vector3.One;

    private bool isFirst;

    internal static GameWorld? Current { get; set; }

    /// <summary>What the login said of the day; the world has other news.</summary>
    internal static string Announcement { get; set; } = "";

    /// <summary>A tap on the ground sends the role there.</summary>
    internal static bool WalksOnTap { get; set; }

    public Camera? main_camera => WorldView.Camera;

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
        WorldView.Camera = Camera.Main;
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
        (Announcement, Session.IsInGame, Line.IsGivenUp, Line.HasReturned) = ("", true, false, false);
        LuaManager.getInstance().addLuaTimer();
        LogManager.getInstance().clearLogCache();
        isFirst = true;
        MsgUtil.callFunc(EventsDefine.FIRST_ENTER_GAME);
        MsgUtil.callFunc(EventsDefine.CONNECT_CHAT_SERVER);
        MsgUtil.callFunc("ADD_CHECK_CHAT_SOCKET", 1);
        PreLoadManager.getInstance().preLoadSkilllByCareer(Hero.Data.career);
        FrameTimerManager.getInstance().add("checkDis", SortSeconds, onCheckThingDistance, -1);
    }

    public void onCheckThingDistance(float v) => Hero.Neighbours.sortThing();

    // ---- changing scenes

    public void startLoadScene() => onSceneChange(null);

    public void onSceneChange(object? o)
    {
        var data = Hero.Data;
        Things.Clear(ClearOut.ForNextMap);
        Hero.Gathered = 0;
        data.clearWall();
        CSceneEfxManager.getInstance().sceneEffectClear();
        RolePlayer.Own?.LeaveMap();
        Line.MayReturn = false;
        MsgUtil.callFunc("SCENE_LOADED_BEFORE");
        Scene3DControl.getInstance().Open3DScene(data.scene_id, onSceneLoaded);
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
        Line.MayReturn = true;
        if (main_camera.Exists())
            main_camera.ClearMode = CameraClear.Sky;
        if (!isMirrorScene)
            CameraControl.Instance.updateToDefault(true);
        Session.IsMapLoading = false;
        Hero.Arrived = Clock.Real;
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LoadingScreenWindow, WinParam.ACTION_CLOSE));
        if (ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).isConnect())
            PlaceRole(Hero.Data);
        // Lost on the way: the next login brings the role. One that is still here must not stand where it was on the last map.
        else if (RolePlayer.Own is { } role)
            PutDown(role, Hero.Data);
    }

    private static void PlaceRole(RoleData data)
    {
        if (RolePlayer.Own is not { } role)
        {
            role = new RolePlayer(null) { data = data };
            Things.Add(role);
        }
        role.ac.disableActionState(AnConst.STATE_CHANGE_MAP);
        PutDown(role, data);
        CameraControl.Instance.SetFollowTarget(role.root);

        var map = MapConfigData.getConfigData(data.scene_id);
        SetDistance(ref ViewDistance.Monsters, map.view_distance);
        SetDistance(ref ViewDistance.Others, map.view_distance_other);
        SetDistance(ref ViewDistance.Players, map.view_distance_user);
        if (map.toward != NoDirection)
            role.direction = MathUtil.getDirectionByPoint(role.currentPoint, map.toward);

        MsgUtil.callFunc(EventsDefine.SCENE_LOADED);
        MapThings.Place();
        CSceneEfxManager.getInstance().AddSceneEffectList(map.effect_other_list);
        MsgUtil.callFunc(EventsDefine.INIT_SCENE_CONFIG_OBJECT);

        // A map that names none leaves the last one's.
        static void SetDistance(ref float squared, float distance) => squared = distance == 0 ? squared : distance * distance;
    }

    private static void PutDown(RolePlayer role, RoleData data)
    {
        var place = Scene3DControl.getInstance().OnGround(new Vector3(data.px, data.py, data.pz));
        role.setPosPoint(place.X, place.Y, place.Z, true);
    }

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
        Things.Clear(ClearOut.Everything);
        Scene3DControl.getInstance().DestoryCurrScene();
        FrameTimerManager.getInstance().removeCallback(frameMousePos);
        FrameTimerManager.getInstance().removeCallback(onCheckThingDistance);
        UploadManager.getInstance().dispose();
        DelayManager.getInstance().dispose();
        Session.RoleId = 0;
    }
}
