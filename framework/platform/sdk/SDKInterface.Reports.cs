using System.Globalization;
using Engine;

namespace Client;

/// <summary>What the platform's service is told of the player's role.</summary>
public sealed partial class SDKInterface
{
    /// <summary>Markets whose service wants no reports of roles.</summary>
    public static readonly List<int> vixDontUpdateLevel = [];

    /// <summary>The next report of the player is the first one of a new role.</summary>
    public static bool IsCreateRole { get; set; }

    public static string CreateRoleTime { get; set; } = Utils.getS().ToString(CultureInfo.InvariantCulture);

    /// <param name="tab">The scripts' "vipLv" and "gold"; without it they count as 0.</param>
    public static void UpdateLevel(int level, LuaTable? tab)
    {
        if (vixDontUpdateLevel.Contains(ServerConfig.market))
            return;
        var report = RoleReport(tab);
        report.Insert(report.Count - 1, KeyValuePair.Create<string, object?>("state", "updateLevel"));
        CallSDKInterface("UpdateLevel", Json(report));
    }

    public static void UpdatePlayerInfo(LuaTable? tab, string? info)
    {
        var report = RoleReport(tab);
        report.Insert(report.Count - 1, KeyValuePair.Create<string, object?>("center_server", ServerConfig.center_server));
        var json = Json(report);
        CallSDKInterface("UpdatePlayerInfo", json);
        if (IsCreateRole)
            CreateRole(json);
    }

    public static void CreateRole(string roleInfo)
    {
        if (vixDontUpdateLevel.Contains(ServerConfig.market))
            return;
        CallSDKInterface("CreateRole", roleInfo);
        IsCreateRole = false;
    }

    /// <summary>Tells the web interface that the player has left the game by the phone's home key.</summary>
    public void iosHomeToPhp(string netName) => SDKInfo.Post(
        $"func=homeKey&{SDKInfo.Build}&sys_model={(netName.Length > 0 ? netName : "null")}&ip={SceneData.ip}"
            + $"&network={Version.SHOW_VERSION}&version={Version.SHOW_VERSION}{SDKInfo.Optional("idfa", ServerConfig.IDFA)}",
        static (answer, _) => Log.Info($"Home key message notice php ok : {answer}"),
        static (request, error) => Log.Error($"Home key message notice php error :{error ?? request?.Error}"));

    private static List<KeyValuePair<string, object?>> RoleReport(LuaTable? tab)
    {
        var role = Session.Role();
        // Names begin with the server's: "S12 Hero".
        var name = role.Name.Split(' ') is [_, var own, ..] ? own : role.Name;
        return
        [
            new("roleID", role.Id),
            new("roleName", name == LanUtil.getValue(19) ? LanUtil.getValue(105310) : name),
            new("roleLevel", role.Level),
            new("serverID", ServerConfig.serverId),
            new("serverName", ServerConfig.serverName.Split(' ') is [var number, var title, ..] ? $"{number}-{title}" : ServerConfig.serverName),
            new("balance", UtilObject.ToInt32(tab?["gold"])),
            new("vipLevel", UtilObject.ToInt32(tab?["vipLv"])),
            new("factionName", role.Guild.Length > 0 ? role.Guild : LanUtil.getValue(105310)),
            new("CreateRoleTime", CreateRoleTime),
            new("power", role.Power),
        ];
    }

    private static string Json(IEnumerable<KeyValuePair<string, object?>> fields) => JsonUtil.dictionaryToJson(new Dictionary<string, object?>(fields));
}
