using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// What kind of build this is, as its build information says. Scripts know two other things by this name: where the files lie
/// (GlobalPath.Folders.cs), and the addresses of the web interface (GlobalPath.Web.cs).
/// </summary>
[Scripted]
public static partial class GlobalPath
{
    public enum PLATFORM
    {
        PLAT_WIN = 5,
        PLAT_IOS = 9,
        PLAT_AND = 13,
    }

    public enum PACKAGE_TYPE
    {
        INT_N = 1,
        INT_A = 2,
        INT_I = 3,
        AND = 4,
        IOS_L = 5,
        IOS_P = 6,
        WIN = 7,
    }

    public enum LANGUAGE
    {
        FT = 1,
        HW = 2,
        XM = 3,
        YN = 4,
        JT = 5,
        JTDNY = 6,
        JTFL = 7,
    }

    public static int frameLimit = 40;
    public static bool is_lua_encry = true;
    public static string lua_encry_key = Settings.Current.ArchivePassword;
    public static bool isReLogin;
    public static bool isReSelect;
    public static bool isBackground;
    public static bool isOpenPush = true;
    public static bool isShowErrorBtn;

    // Switches that were found stay; a missing or false one is asked for again.
    private static int m_package_type;
    private static int m_platform_macro;
    private static bool m_hotfix_flag;
    private static bool m_external_test;
    private static string? mlanguageName;

    public static int platform = (int)App.Platform;

    public static string ServerListCache { get; set; } = "";

    public static int package_type => m_package_type != 0 ? m_package_type : m_package_type = UtilObject.ToInt32(Local(GameData.key_packgeType));

    public static int platform_macro => m_platform_macro != 0 ? m_platform_macro : m_platform_macro = UtilObject.ToInt32(Local(GameData.key_platformMacro));

    public static bool hotfix_flag => m_hotfix_flag || (m_hotfix_flag = UtilObject.ToBool(Local(GameData.key_hotfix_flag)));

    public static bool external_test => m_external_test || (m_external_test = Local(GameData.key_external_test) == "1");

    internal static bool IsApple => App.Platform is AppPlatform.Phone or AppPlatform.Mac;

    public static bool isRelease => !external_test && package_type != (int)PACKAGE_TYPE.INT_N;

    [Unscripted] public static bool IsInternalNotSDK => package_type == (int)PACKAGE_TYPE.INT_N;

    [Unscripted]
    public static string languageName
    {
        get
        {
            if (mlanguageName == null && Enum.TryParse<LANGUAGE>(Local(GameData.key_language), out var language))
                mlanguageName = language.ToString();
            return mlanguageName ?? "";
        }
    }

    public static int GetLanguageIndex(string languageString) =>
        Enum.IsDefined(typeof(LANGUAGE), languageString) ? (int)Enum.Parse<LANGUAGE>(languageString) : 0;

    [Unscripted]
    public static string GetPlantformName => platform_macro switch
    {
        (int)PLATFORM.PLAT_AND => "android",
        (int)PLATFORM.PLAT_IOS => "ios",
        _ => "windows",
    };

    [Unscripted] public static int GetNowBuildTarget() => platform_macro;

    [Unscripted]
    public static string Extension_Asset => platform_macro switch
    {
        (int)PLATFORM.PLAT_WIN => ".web",
        (int)PLATFORM.PLAT_IOS => ".os",
        _ => ".ab",
    };

    /// <summary>The program was updated and brought other build information.</summary>
    internal static void ForgetSwitches() =>
        (m_package_type, m_platform_macro, m_hotfix_flag, m_external_test, mlanguageName) = (0, 0, false, false, null);

    private static string? Local(string key) => GameData.getInstance().GetLocalValue(key);

    private static int Language => int.TryParse(Local(GameData.key_language), CultureInfo.InvariantCulture, out var number) ? number : 0;
}
