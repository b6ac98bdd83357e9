using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>
/// The framework's side of a scripted scene: takes the control from the player, loads what the scene needs, hands over to the scripts,
/// and cleans up after them. The table "acting" says what it needs and where the role ends.
/// </summary>
[Scripted]
public sealed class ActingManager
{
    private const string Table = "acting";
    private const int BundleType = 1;

    // Greater ones are no kinds of jumps.
    private const int LastJumpType = 999;

    private static readonly ActingManager _instance = new();

    private readonly List<LoadedFile> _files = [];
    private readonly List<long> createThingList = [];
    private readonly List<int> createCamEffectList = [];
    private int _curAct;

    // Each start has its number: the same scene may be asked for again while its script loads.
    private int _starts;
    private int _missing;
    private int sendType;
    private int endScene;
    private Vector3 endPos;

    private ActingManager()
    {
    }

    public static ActingManager getInstance() => _instance;

    /// <summary>What the role does after the scene.</summary>
    public ArriveActionVo? endActionVo { get; set; }

    public void startAct(int actId, object? actionVo)
    {
        clearRes();
        var start = ++_starts;
        _curAct = actId;
        endActionVo = actionVo as ArriveActionVo;
        Session.IsActing = true;
        LuaManager.getInstance().loadLuaModule("acting_lua", (_, _, _) => Prepare(actId, start), null, null);
    }

    private void Prepare(int act, int start)
    {
        if (!Session.IsActing || start != _starts)
            return;
        sendType = LuaConfigUtil.getConfigInt(Table, act, "sendType");
        endScene = LuaConfigUtil.getConfigInt(Table, act, "endPos", 1);
        endPos = new Vector3(LuaConfigUtil.getConfigInt(Table, act, "endPos", 2), LuaConfigUtil.getConfigInt(Table, act, "endPos", 3), LuaConfigUtil.getConfigInt(Table, act, "endPos", 4));

        List<string> bundles = [];
        for (var i = 1; i <= LuaConfigUtil.getConfigLen(Table, act, "preLoad"); i++)
        {
            if (LuaConfigUtil.getConfigInt(Table, act, "preLoad", i, "type") == BundleType && LuaConfigUtil.getConfigString(Table, act, "preLoad", i, "resName") is { Length: > 0 } name)
                bundles.Add(UrlManager.fixFileSuffix(name));
        }
        // One more than there are, so that none can start the scene before all are asked for.
        _missing = bundles.Count + 1;
        foreach (var bundle in bundles)
        {
            var file = new LoadedFile("acting");
            _files.Add(file);
            file.Load(LoadFileType.ZEMI3D, bundle, CountDown, CountDown);
        }
        CountDown();
    }

    private void CountDown()
    {
        if (--_missing == 0)
            doStart();
    }

    private void doStart()
    {
        if (sendType is >= 1 and <= LastJumpType)
            MsgUtil.callFunc(EventsDefine.PLAYER_MAP_JUMP, RolePlayer.JumpTo(endPos, sendType));
        Scripts.Call("c_startAct", _curAct, endActionVo);
    }

    // ---- what the scripts make for the scene, and what goes with it

    public void addCreateThing(long rid) => createThingList.Add(rid);

    public void addCreateCamEffect(int rid) => createCamEffectList.Add(rid);

    private void clearRes()
    {
        foreach (var file in _files)
            file.Release();
        _files.Clear();
        createCamEffectList.ForEach(CamEffectItem.Remove);
        createCamEffectList.Clear();
        createThingList.ForEach(Things.Remove);
        createThingList.Clear();
    }

    /// <summary>The scripts have played the scene.</summary>
    public void endAct()
    {
        if (_curAct != 0 && endScene > 0 && sendType == 0)
        {
            ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).sendMsg(new Proto10400111
            {
                scene_id = endScene,
                pixel_x = (int)endPos.X,
                pixel_y = (int)endPos.Y,
                pixel_z = (int)endPos.Z,
            });
        }
        var act = _curAct;
        End();
        MsgUtil.callFunc("FINISH_ACT", act);
        // Whoever has begun the next scene there has taken the chain over.
        if (_curAct != 0)
            return;
        var next = endActionVo;
        endActionVo = null;
        next?.exce(RolePlayer.Own);
    }

    /// <summary>Breaks the scene off.</summary>
    public void dispose()
    {
        Log.Info("endAutoHook:");
        End();
        endActionVo = null;
    }

    private void End()
    {
        clearRes();
        Session.IsActing = false;
        Session.IsActingLeap = false;
        _curAct = 0;
    }
}
