using Engine;
using Proto;

namespace Client;

/// <summary>The player of this session, as scripts know him: account, settings, own role, chosen target.</summary>
[Scripted]
public sealed class PlayerData
{
    private static readonly PlayerData _instance = new();

    private PlayerData()
    {
    }

    public static PlayerData getInstance() => _instance;

    // ---- the account

    public int pid { get => Account.Pid; set => Account.Pid = value; }
    public int gid { get => Account.Gid; set => Account.Gid = value; }
    public string? token { get => Account.Token; set => Account.Token = value; }
    public string? sdkUserId { get => Account.SdkUserId; set => Account.SdkUserId = value; }
    public string? appkey { get => Account.AppKey; set => Account.AppKey = value; }
    public string? appsecret { get => Account.AppSecret; set => Account.AppSecret = value; }
    public string? appid { get => Account.AppId; set => Account.AppId = value; }
    public string? appcid { get => Account.AppCid; set => Account.AppCid = value; }
    public string? push_token { get => Account.PushToken; set => Account.PushToken = value; }
    public PhpDefineData phpData => PhpDefineData.Current;

    // ---- the server on which players of several servers meet

    public bool isKuaFuOpen { get => MeetingServer.IsOpen; set => MeetingServer.IsOpen = value; }
    public string kuafuServer { get => MeetingServer.Address; set => MeetingServer.Address = value; }
    public int kuafuPort { get => MeetingServer.Port; set => MeetingServer.Port = value; }
    public string? kuafuSession { get => MeetingServer.Session; set => MeetingServer.Session = value; }
    public string? kuafuAccount { get => MeetingServer.Account; set => MeetingServer.Account = value; }

    // ---- settings

    public int getSettingValue(string key) => PlayerSettings.Get(key);

    public void setSettingValue(string key, int val) => PlayerSettings.Set(key, val);

    [Unscripted] public void initSettingData() => PlayerSettings.Forget();

    // ---- the own role

    public RoleData data => Hero.Data;
    [Unscripted] public ThingSortData thingSortData => Hero.Neighbours;
    [Unscripted] public SkillDataCenter skillData => Hero.Skills;
    public long collectId { get => Hero.Gathered; set => Hero.Gathered = value; }
    public double changeSceneTime { get => Hero.Arrived; set => Hero.Arrived = value; }
    public int uiShowState { get => WorldView.HasInterface ? 1 : 0; set => WorldView.HasInterface = value == 1; }
    public long selectedId { get => Target.Id; set => Target.Id = value; }

    /// <summary>The skill that is being cast while the role may still move, or 0.</summary>
    public int isDoingCanMoveSkill() => RolePlayer.Own?.fightControl.MovingSkill ?? 0;

    /// <summary>Fills the own role from the server's notice that it has entered a scene.</summary>
    public void readFrom(byte[] byteArr)
    {
        if (ProtobufNet.unSerialize(byteArr, typeof(Proto80400101)) is Proto80400101 entered)
            data.readFromServer(entered);
    }

    public void dispose() => Hero.Forget();
}
