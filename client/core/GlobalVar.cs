/*
 * Holds static state that client and scripts read and write directly, mostly as plain fields
 * without checks or change events. Three small mechanisms sit among them: a server clock that runs
 * on from its last setting, a play speed kept together with its inverse, and a timer for one
 * request and its answer. The timer needs setSendTime before setReciveTime, after which
 * getSocketTime gives the result. The path methods at the end only forward to UrlManager.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Values that all parts of the client and the scripts share. Each has one owner who writes it.</summary>
[Scripted]
public static partial class GlobalVar
{
    public static float scaleRatio = 1;
    public static bool isClickMove;
    public static bool hooking;
    public static bool walking;
    /// <summary>
    /// Seconds that the last timed answer took; -1 until one has been measured.
    /// </summary>
    [Unscripted] public static float socket_time = -1;
    /// <summary>
    /// Clock.Real at the moment of sending; -1 means that no request is being timed.
    /// </summary>
    [Unscripted] public static double socket_send_time = -1;
    public static double sendHeartTime = -1;
    public static int notReconnect = 1;
    public static int mapEnter;
    public static int isInGame;
    public static bool no_tips;

    /// <summary>The local role; 0 outside the game.</summary>
    public static long roleId;

    public static int reconnect;
    public static int connectCount;
    public static bool fromReConnect;
    public static bool isActing;
    public static bool isJumpActing;
    [Unscripted] public static bool mustShowLog = true;
    public static int offlineTips;
    public static int serverDefaultCareer = 1;
    public static bool bShowAnnouncement;
    public static string announcementContents = "";
    public static bool bSystemLoginOut;
    public static bool bReconnectLoginOut;
    public static bool bLoadLoginBg;
    public static BoxCollider? mapClickCollider;
    public static bool isMovingCam = true;
    public static bool isMapLoading;
    public static int screenOffset;
    /// <summary>
    /// The last server time that was set, in seconds; it has meaning only together with _setTime,
    /// the Clock.Real of that moment.
    /// </summary>
    private static long _cutTick;
    private static double _setTime;
    public static bool isFullWindow;
    public static double loginTime;
    public static int menuState;
    public static double frameStartTime;
    public static bool showBackBtn = true;

    // Squares of distances in map units; 0 or less means no limit.
    [Unscripted] public static float view_distance = 2000 * 2000;
    /// <summary>
    /// A limit of 4000 units is stored as 16,000,000, to be compared with a squared distance and
    /// not with a plain one. The product is computed as an int before it becomes a float.
    /// </summary>
    [Unscripted] public static float view_distance_other = 4000 * 4000;
    [Unscripted] public static float view_distance_user = 4000 * 4000;

    public static bool isCurrMoveBack;

    [Unscripted] public static Vector3 playerLastMovePoint;
    [Unscripted] public static bool isAppQuit;
    [Unscripted] public static int joystickFingerId = -1;
    [Unscripted] public static bool isLuaCheckAction;
    [Unscripted] public static bool isForceShoujiHide;
    [Unscripted] public static bool isExceWeaponAction;
    private static float _fightPlaySpeed = 1;
    /// <summary>
    /// Kept so that readers can multiply instead of divide. It is a plain field, so writing it
    /// directly leaves fightPlaySpeed as it was.
    /// </summary>
    [Unscripted] public static float fightPlaySpeed_div = 1;
    [Unscripted] public static bool isOpenPlaySpeed;

    public static bool showHookPanel => hooking || walking;

    public static bool IsAppStore => false;

    public static int AppPlatform => 13;

    public static bool unpack => false;

    /// <summary>1: scripts come from packs.</summary>
    public static int luaDecodeType => 1;

    /// <summary>The server's clock in seconds since 1970: set when the server tells it, going on by itself.</summary>
    public static long cur_tick
    {
        // Adds the whole seconds passed since the setting: set to 1000 at Clock.Real 50.0, it
        // reads 1003 at 53.7, because the cast drops the fraction.
        get => _cutTick + (long)(Clock.Real - _setTime);
        // Both halves are replaced together; a new time with the old _setTime would count the
        // elapsed seconds twice.
        set => (_cutTick, _setTime) = (value, Clock.Real);
    }

    /// <summary>
    /// Shown in the device's zone, not the server's, so two players can see different hours for the
    /// same cur_tick.
    /// </summary>
    public static DateTime serverTime => Utils.ToLocalTime(cur_tick);

    public static string serverTimeStr => serverTime.ToString("T", CultureInfo.CurrentCulture);

    /// <summary>0 stands still; the inverse keeps its last value then.</summary>
    public static float fightPlaySpeed
    {
        get => _fightPlaySpeed;
        set
        {
            // Writing 2 gives an inverse of 0.5; writing 0 afterwards stores 0 and leaves 0.5,
            // which avoids an infinite inverse.
            _fightPlaySpeed = value;
            // Set by each write, even one of 1, and not cleared here when the speed returns to
            // normal.
            isOpenPlaySpeed = true;
            if (value != 0)
                fightPlaySpeed_div = 1 / value;
        }
    }

    /// <summary>A request goes out whose answer is timed.</summary>
    public static void setSendTime() => socket_send_time = Clock.Real;

    /// <summary>
    /// Ends the timing begun by setSendTime: sent at 10.0 and answered at 10.2 gives a socket_time
    /// of 0.2.
    /// </summary>
    public static void setReciveTime()
    {
        // An answer without a pending request is ignored, so it cannot overwrite the last
        // measurement.
        if (socket_send_time == -1)
            return;
        socket_time = (float)(Clock.Real - socket_send_time);
        // Marks the request as answered; without this a second answer would be measured from the
        // same start.
        socket_send_time = -1;
    }

    /// <summary>
    /// Assumes half a second until the first answer has been timed, so callers don't see the -1.
    /// </summary>
    public static float getSocketTime() => socket_time == -1 ? 0.5f : socket_time;

    public static string getFixSuffix() => ".ab";

    public static string GetInlayFilePath(string path) => UrlManager.GetInlayFilePath(path);

    public static string GetServerFilePath(string path) => UrlManager.GetServerFilePath(path);

    public static string ResourcesRootPath() => UrlManager.sdResPath;
}
