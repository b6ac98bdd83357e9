/*
 * Picks the update's messages from four built-in tables that share one set of numbers. Each
 * property passes a fixed number to Get, which reads the stored language on every call and looks
 * the number up in the matching table. Nothing is cached, so a changed language setting shows at
 * the next read. A new text needs its number in all four tables, or the languages left out show
 * "".
 */
namespace Client;

/// <summary>What the update says to the player. The texts are built in, because the language table has not come yet.</summary>
internal static class HotfixTexts
{
    /// <summary>
    /// Serves the language codes 1 and 3.
    /// </summary>
    private static readonly Dictionary<int, string> Traditional = new()
    {
        [10037] = "有新版本啦！\n更多的玩法和內容等著你哦！",
        [10038] = "前往下載",
        [10039] = "檢查到有[00FF00]{1} {2}[-]可更新資源包\n請點擊更新",
        [10040] = "更新",
        [10041] = "熱更清單下載失敗\n請檢查網路，重新啟動遊戲",
        [10042] = "退出遊戲",
        [10043] = "檢測不到熱更資源\n請檢查網路，重新啟動遊戲",
    };

    private static readonly Dictionary<int, string> Korean = new()
    {
        [10037] = "신규 버전이 있습니다.！\n더 많은 콘텐츠가 기다리고 있습니다!",
        [10038] = "다운로드 이동",
        [10039] = "[00FF00]{1} {2}[-]업데이트 가능 리소스가 있습니다.\n업데이트를 클릭하세요",
        [10040] = "업데이트",
        [10041] = "리스트 다운로드 실패\n 네트워크 확인 후 게임을 다시 시작하세요",
        [10042] = "게임 종료",
        [10043] = "리소스를 찾을수 없습니다. \n 네트워크 확인 후 게임을 다시 시작하세요",
    };

    private static readonly Dictionary<int, string> Vietnamese = new()
    {
        [10037] = "Phiên bản mới! \nNhiều nội dung và tính năng mới đang đợi bạn!",
        [10038] = "Vào tải xuống",
        [10039] = "Kiểm tra thấy có [00FF00]{1} {2}[-] có thể update gói tài nguyên mới\nHãy bấm update",
        [10040] = "Update",
        [10041] = "Tải danh sách hot update thất bại\nHãy kiểm tra lại mạng, khởi động lại game",
        [10042] = "Thoát game",
        [10043] = "Không thấy tài nguyên hot update\nHãy kiểm tra lại mạng, khởi động lại game",
    };

    private static readonly Dictionary<int, string> Simplified = new()
    {
        [10037] = "有新版本啦！\n更多的玩法和内容等着你哦！",
        [10038] = "前往下载",
        [10039] = "检查到有[00FF00]{1} {2}[-]可更新资源包\n请点击更新",
        [10040] = "更新",
        [10041] = "热更清单下载失败\n请检查网络，重新启动游戏",
        [10042] = "退出游戏",
        [10043] = "检测不到热更资源\n请检查网络，重新启动游戏",
    };

    public static string NewProgram => Get(10037);

    public static string GetIt => Get(10038);

    /// <summary>
    /// Still a pattern: {1} and {2} have to be filled in before it is shown, and the numbering does
    /// not begin at {0}. Every translation must keep both.
    /// </summary>
    public static string Size => Get(10039);

    public static string Update => Get(10040);

    public static string ListFailed => Get(10041);

    public static string Quit => Get(10042);

    public static string NothingListed => Get(10043);

    /// <summary>The text in the build's language; "" for what is unknown.</summary>
    public static string Get(int number)
    {
        // Several codes share a table: 5, 6 and 7 all lead to Simplified. A code outside 1 to 7
        // selects none.
        var texts = UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_language)) switch
        {
            1 or 3 => Traditional,
            2 => Korean,
            4 => Vietnamese,
            5 or 6 or 7 => Simplified,
            _ => null,
        };
        // Covers both misses, no table and no such number: language 2 with 10042 gives the Korean
        // text, language 8 gives "".
        return texts?.GetValueOrDefault(number) ?? "";
    }
}
