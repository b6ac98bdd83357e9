/*
 * Gives scripts one flat set of names for state that other classes own. Most properties read and
 * write straight through to their owner, so a write here takes effect there and no second copy is
 * kept. The plain fields, such as walking and mapEnter, have their value here instead. Several
 * flags are numbers for scripts but bools at the owner, and their accessors convert between the
 * two. Request timing runs through Line: setSendTime stores the start, setReciveTime reports the
 * answer, and getSocketTime reads the duration.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Values that scripts read and write by these names. What stands here alone belongs to the scripts; the others have their rooms elsewhere.</summary>
[Scripted]
public static class GlobalVar
{
    public static float scaleRatio { get => MainWinDefine.PixelsOfUnit; set => MainWinDefine.PixelsOfUnit = value; }
    public static bool isClickMove { get => GameWorld.WalksOnTap; set => GameWorld.WalksOnTap = value; }
    public static bool hooking { get => Session.IsHunting; set => Session.IsHunting = value; }
    /// <summary>
    /// Stored here, while hooking beside it lives in Session; showHookPanel and LuaUtil.log read
    /// both.
    /// </summary>
    public static bool walking;
    /// <summary>
    /// The raw duration, in which -1 stands for no measurement; getSocketTime replaces that with a
    /// usable number.
    /// </summary>
    [Unscripted] public static float socket_time { get => Line.AnswerSeconds; set => Line.AnswerSeconds = value; }
    [Unscripted] public static double socket_send_time { get => Line.SentAt; set => Line.SentAt = value; }
    public static double sendHeartTime = -1;
    /// <summary>
    /// The sense is reversed: the owner stores that returning is allowed, and scripts see that it
    /// is not. MayReturn true reads as 0. Writing 0 allows it, and any other number forbids it, so
    /// 2 reads back as 1.
    /// </summary>
    public static int notReconnect { get => Line.MayReturn ? 0 : 1; set => Line.MayReturn = value == 0; }
    public static int mapEnter;
    /// <summary>
    /// Only 1 counts as true. Writing 2 stores false and reads back as 0, unlike notReconnect,
    /// where every number but 0 means the same as 1.
    /// </summary>
    public static int isInGame { get => Session.IsInGame ? 1 : 0; set => Session.IsInGame = value == 1; }
    public static bool no_tips;

    /// <summary>The local role; 0 outside the game.</summary>
    public static long roleId { get => Session.RoleId; set => Session.RoleId = value; }

    /// <summary>
    /// Follows the rule of isInGame: 1 sets the flag, and any other number clears it.
    /// </summary>
    public static int reconnect { get => Line.IsReturning ? 1 : 0; set => Line.IsReturning = value == 1; }
    public static int connectCount { get => Line.Tries; set => Line.Tries = value; }
    public static bool fromReConnect { get => Line.HasReturned; set => Line.HasReturned = value; }
    public static bool isActing { get => Session.IsActing; set => Session.IsActing = value; }
    public static bool isJumpActing { get => Session.IsActingLeap; set => Session.IsActingLeap = value; }
    [Unscripted] public static bool mustShowLog { get => OutLog.IsShown; set => OutLog.IsShown = value; }
    /// <summary>
    /// Also true for 1 only; a script that counts upwards here would clear the flag when it reaches
    /// 2.
    /// </summary>
    public static int offlineTips { get => Line.IsGivenUp ? 1 : 0; set => Line.IsGivenUp = value == 1; }
    public static int serverDefaultCareer = 1;
    /// <summary>
    /// The flag is held here but the text below belongs to GameWorld, so setting one leaves the
    /// other as it was.
    /// </summary>
    public static bool bShowAnnouncement;
    public static string announcementContents { get => GameWorld.Announcement; set => GameWorld.Announcement = value; }
    public static bool bSystemLoginOut { get => Line.LeavesByService; set => Line.LeavesByService = value; }
    public static bool bReconnectLoginOut { get => Line.LogsInByService; set => Line.LogsInByService = value; }
    public static bool bLoadLoginBg { get => LoginBgWindow.IsLoaded; set => LoginBgWindow.IsLoaded = value; }
    public static BoxCollider? mapClickCollider { get => WorldView.TapArea; set => WorldView.TapArea = value; }
    public static bool isMovingCam { get => CameraControl.Follows; set => CameraControl.Follows = value; }
    public static bool isMapLoading { get => Session.IsMapLoading; set => Session.IsMapLoading = value; }
    public static int screenOffset { get => MainWinDefine.HiddenPixels; set => MainWinDefine.HiddenPixels = value; }
    public static bool isFullWindow { get => WorldView.IsCovered; set => WorldView.IsCovered = value; }
    public static double loginTime;
    public static int menuState;
    public static double frameStartTime { get => EffectManager.StepStart; set => EffectManager.StepStart = value; }
    public static bool showBackBtn = true;

    // Squares of distances in map units; 0 or less means no limit.
    [Unscripted] public static float view_distance { get => ViewDistance.Monsters; set => ViewDistance.Monsters = value; }
    /// <summary>
    /// Scripts must write the square: for a limit of 3000 units, 3000 * 3000 = 9,000,000. Writing
    /// 3000 itself would limit the view to about 55 units.
    /// </summary>
    [Unscripted] public static float view_distance_other { get => ViewDistance.Others; set => ViewDistance.Others = value; }
    [Unscripted] public static float view_distance_user { get => ViewDistance.Players; set => ViewDistance.Players = value; }

    public static bool isCurrMoveBack { get => HoverController.IsSwingingBack; set => HoverController.IsSwingingBack = value; }

    public static Vector3 playerLastMovePoint { get => PlayerProxy.Reported; set => PlayerProxy.Reported = value; }
    [Unscripted] public static bool isAppQuit { get => GameEnter.IsQuitting; set => GameEnter.IsQuitting = value; }
    [Unscripted] public static int joystickFingerId { get => Joystick.Finger; set => Joystick.Finger = value; }
    [Unscripted] public static bool isLuaCheckAction { get => AnimatorControl.AsksScripts; set => AnimatorControl.AsksScripts = value; }
    [Unscripted] public static bool isForceShoujiHide { get => ThingPlayer.HidesHits; set => ThingPlayer.HidesHits = value; }
    [Unscripted] public static bool isExceWeaponAction { get => AnimatorControl.MovesWeapons; set => AnimatorControl.MovesWeapons = value; }

    /// <summary>
    /// Forwards to a different property of PlaySpeed than fightPlaySpeed does; to change the speed,
    /// write fightPlaySpeed and not this inverse.
    /// </summary>
    [Unscripted] public static float fightPlaySpeed_div { get => PlaySpeed.Inverse; set => PlaySpeed.Inverse = value; }
    [Unscripted] public static bool isOpenPlaySpeed { get => PlaySpeed.IsChanged; set => PlaySpeed.IsChanged = value; }

    /// <summary>
    /// May be null, so readers must be ready for there being no current world.
    /// </summary>
    [Unscripted] public static GameWorld? gameWorld { get => GameWorld.Current; set => GameWorld.Current = value; }

    /// <summary>Where the camera shall be; its point looked at is the middle of what the player sees.</summary>
    [Unscripted] public static HC_DATA? cameraHcData { get => WorldView.Aim; set => WorldView.Aim = value; }

    /// <summary>
    /// Worked out on each read from a value in Session and one held here, so it cannot be set and
    /// follows a change of either.
    /// </summary>
    public static bool showHookPanel => hooking || walking;

    public static bool IsAppStore => false;

    /// <summary>
    /// A fixed number without a setter, like its neighbours, so scripts can read it but not change
    /// it.
    /// </summary>
    public static int AppPlatform => 13;

    public static bool unpack => false;

    /// <summary>1: scripts come from packs.</summary>
    public static int luaDecodeType => 1;

    /// <summary>The server's clock in seconds since 1970.</summary>
    public static long cur_tick { get => ServerClock.Seconds; set => ServerClock.Seconds = value; }

    /// <summary>
    /// Comes from ServerClock, the same owner that cur_tick writes to, so no time is stored in this
    /// class.
    /// </summary>
    public static DateTime serverTime => ServerClock.Time;

    public static string serverTimeStr => ServerClock.TimeText;

    /// <summary>0 stands still.</summary>
    public static float fightPlaySpeed { get => PlaySpeed.Value; set => PlaySpeed.Value = value; }

    /// <summary>A request goes out whose answer is timed.</summary>
    public static void setSendTime() => Line.SentAt = Clock.Real;

    /// <summary>
    /// To be called when the answer to a request marked by setSendTime has come; the measuring
    /// itself is left to Line.
    /// </summary>
    public static void setReciveTime() => Line.Answered();

    /// <summary>
    /// Gives 0.5 while the owner still holds -1, and otherwise the duration as it is, so 0.2 stays
    /// 0.2. The exact comparison works because -1 has an exact floating-point form.
    /// </summary>
    public static float getSocketTime() => Line.AnswerSeconds == -1 ? 0.5f : Line.AnswerSeconds;

    /// <summary>
    /// Includes the dot, so callers append it directly to a name.
    /// </summary>
    public static string getFixSuffix() => ".ab";

    /// <summary>
    /// This and the two members below leave the choice of folder to UrlManager; a change of
    /// location belongs there.
    /// </summary>
    public static string GetInlayFilePath(string path) => UrlManager.GetInlayFilePath(path);

    public static string GetServerFilePath(string path) => UrlManager.GetServerFilePath(path);

    public static string ResourcesRootPath() => UrlManager.sdResPath;
}
