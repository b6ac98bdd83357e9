/*
 * Answers numbered questions from scripts with values read afresh at each call. getValue picks one
 * of four methods by the range of the number, and that method's switch finds the answer. A new
 * number must therefore go into the method that owns its range, or it is never reached. Unlike
 * setValue, this path takes no argument and lets exceptions through as they are.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What scripts can ask without a class of its own: queries by number. A number that nobody answers gives nil.</summary>
public static partial class LuaUtil
{
    /// <summary>
    /// Stands for "no finger down"; the constructor puts -9999 into all three parts.
    /// </summary>
    private static readonly Vector3 NoTouch = new(-9999);

    /// <summary>
    /// The first arm that fits wins, so each bound starts where the one before ends: 32 goes to
    /// AskBuild, 33 to AskInput, 100 to AskProfile and 180 to AskProgram. Negative numbers reach
    /// AskBuild and give nil.
    /// </summary>
    public static object? getValue(int index) => index switch
    {
        <= 32 => AskBuild(index),
        < 100 => AskInput(index),
        < 180 => AskProfile(index),
        _ => AskProgram(index),
    };

    /// <summary>
    /// Number 14 gives the ticks as text, which commands 25 and 26 convert back. Number 26 casts
    /// its enum so that scripts get a plain number.
    /// </summary>
    private static object? AskBuild(int index) => index switch
    {
        1 => Clock.FrameSeconds,
        2 => (float)Clock.Real,
        4 => "",
        5 => Version.PROGRAM_VERSION,
        6 => Version.SHOW_VERSION,
        7 => ServerConfig.market,
        8 => ServerConfig.channel,
        9 => SDKInterface.sdkConfigVersion,
        10 => SDKPlatform.GetPackageName(),
        11 => SDKPlatform.ChannelID,
        12 => SDKPlatform.CUR_PLATFORM,
        13 or 15 => false,
        14 => DateTime.Now.Ticks.ToString(CultureInfo.InvariantCulture),
        16 => Version.SHOW_VERSION_NUM,
        17 => SDKInterface.SdkConfig,
        19 => SDKInterface.IsNeedLoginOut,
        20 => SDKInterface.IsNeedPriorServerList,
        21 => SDKInterface.IsNeedSDKBackShowLogin,
        22 => SDKInterface.IsDontNeedEffect,
        23 => Device.UniqueId,
        24 => Device.Model,
        25 => Device.Name,
        26 => (int)Device.Type,
        27 => Device.OperatingSystem,
        29 => -1,
        30 => Scene3DControl.getInstance().scene_mpt,
        31 => 1,
        32 => GameData.getInstance().GetLocalValue(GameData.key_miniVersion),
        _ => null,
    };

    /// <summary>
    /// Number 60 builds a new array at each call, and its order is fixed for scripts: default size,
    /// design size, background size, each width first.
    /// </summary>
    private static object? AskInput(int index) => index switch
    {
        50 => UiRoot.Camera,
        51 => UiEvents.LastHit,
        52 => UiEvents.LastWorldPosition,
        53 => UiEvents.CurrentFinger,
        54 => UiEvents.FallThrough,
        60 => new[]
        {
            MainWinDefine.DEFAULT_WIDTH, MainWinDefine.DEFAULT_HEIGHT, MainWinDefine.V_width, MainWinDefine.V_height,
            MainWinDefine.bgWidth, MainWinDefine.bgHeight,
        },
        70 => CameraControl.Instance.getMoveFingerId(),
        90 => FirstTouch,
        91 => FirstTouch.X,
        92 => FirstTouch.Y,
        _ => null,
    };

    /// <summary>
    /// Read anew by 90, 91 and 92, so with no touch the single coordinates answer -9999 too.
    /// </summary>
    private static Vector3 FirstTouch => Input.Touches.Count > 0 ? new Vector3(Input.Touches[0].Position, 0) : NoTouch;

    /// <summary>
    /// Numbers 163 and 164 do something instead of telling something, and answer -1 once it is
    /// done. 164 and 165 need CSceneEfxManager.g_instance to exist by then. 104 falls back to the
    /// device's id only when IMEI is null.
    /// </summary>
    private static object? AskProfile(int index) => index switch
    {
        101 or 108 => false,
        103 => SDKInfo.MACAddress,
        104 => ServerConfig.IMEI ?? Device.UniqueId,
        105 => ServerConfig.switchingUserInfo,
        106 => UrlManager.serverRootPath,
        109 or 151 => true,
        110 => SDKInfo.NetState,
        111 => SDKInfo.SystemVersion,
        112 => SDKInfo.PhoneModel,
        113 => ServerConfig.sId,
        114 => ServerConfig.IDFA,
        115 => ServerConfig.pefix_ext,
        116 => ServerConfig.serverURL,
        117 => UrlManager.FIX_HTTP + ServerConfig.center_server,
        118 => UrlManager.FIX_HTTP + ServerConfig.cdn_server,
        119 => Device.MemoryMegabytes,
        120 => SDKInfo.TotalMemory,
        121 => false,
        122 => Device.RenderTargets,
        123 => Device.GraphicsMemoryMegabytes,
        153 => ServerConfig.flag,
        154 => ServerConfig.userID,
        155 => ServerConfig.time,
        156 => ServerConfig.sign,
        157 => ServerConfig.paltform,
        159 => ServerConfig.key,
        162 => LuaManager.getInstance().isBind,
        163 => After(static () => AudioManager.play("LOGIN_CLICK"), -1),
        164 => After(CSceneEfxManager.g_instance.noticeSettingChange, -1),
        165 => CSceneEfxManager.g_instance.forceHide,
        _ => null,
    };

    /// <summary>
    /// Number 180 gives the state of the second configuration stage, 0, 1 or 2. 220 gives nil when
    /// the camRoot container or its HUDFPS is missing.
    /// </summary>
    private static object? AskProgram(int index) => index switch
    {
        180 => ConfigManager.loadedOtherConfigStatus,
        200 => Folders.Data,
        201 => Folders.Persistent,
        202 => "",
        203 => Folders.Package,
        204 => (int)App.Platform,
        205 => 0,
        206 => App.HasFocus,
        207 => true,
        209 => false,
        220 => ContainerUtil.getConainer("camRoot")?.Get<HUDFPS>(),
        _ => null,
    };

    /// <summary>
    /// Turns an action into an expression, so that it can be an arm of a switch; it runs only when
    /// that arm is chosen.
    /// </summary>
    private static int After(Action act, int answer)
    {
        act();
        return answer;
    }
}
