using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The player's own character. It moves by itself and tells the server: how it walks stands in RolePlayer.Walk.cs, how it jumps and
/// rushes in RolePlayer.Jump.cs. <see cref="StickWalk"/> steers it, and <see cref="FightControl"/> lets it fight.
/// </summary>
[Scripted]
public sealed partial class RolePlayer : UserPlayer, IFollowed
{
    private const float SecondsOfMillisecond = 0.001f;
    private const float FrozenSeconds = 20;
    private const int FearReach = 200;
    private const int FearTries = 101;
    private const int FearRayHeight = 100;

    private static readonly string[] MoveSounds = ["yidong_1", "yidong_4", "yidong_3", "dongzuo_youyong"];
    private const int MoveSoundChannel = 3;

    private static readonly Vector3 Nowhere = -Vector3.One;

    private readonly StickWalk _stick;

    // Where fear came over the role, or where it has been taken since.
    private Vector3 kongJuStartPos = Nowhere;

    public RolePlayer(SceneObject? p) : base(p)
    {
        if (CommonConfig.getMoveTime() is > 0 and var time)
            SEND_PATH_LEN = time * SecondsOfMillisecond;
        SEND_PATH_INTERVAL = SEND_PATH_LEN;
        JOY_SEND_PATH_LEN = SEND_PATH_LEN * 0.5f;
        fightControl = new FightControl(this);
        _reports = new WalkReports(this);
        _stick = new StickWalk(this, _reports);
        MsgUtil.addEventListener("PLAYER_STOP_WALK", onStopWalk);
        MsgUtil.addEventListener(EventsDefine.SHADOW_STATE_CHANGE, onShadowStateChange);
        MsgUtil.addEventListener("PLAYER_LEVEL_UP", onLevelUp);
    }

    /// <summary>Null until he stands on a map.</summary>
    internal static RolePlayer? Own => Things.Find(Session.RoleId) as RolePlayer;

    public FightControl fightControl { get; }

    bool IFollowed.IsFighting => usData is { isFightAct: true };

    public override void dispose()
    {
        // The data stays for the next one, who may come back on foot.
        if (usData is { comountRoleId: var mount and not 0 })
            (Things.Find(mount) as CooperateMount)?.removeRider(usData.roleId);
        base.dispose();
        delayMoveTarget = null;
        _stick.Dispose();
        MsgUtil.removeEventListener("PLAYER_STOP_WALK", onStopWalk);
        MsgUtil.removeEventListener(EventsDefine.SHADOW_STATE_CHANGE, onShadowStateChange);
        MsgUtil.removeEventListener("PLAYER_LEVEL_UP", onLevelUp);
    }

    /// <summary>Whatever it does or means to do ends here, and must not move it from where it will arrive.</summary>
    internal void LeaveMap()
    {
        var arrival = (data!.px, data.py, data.pz);
        GetOff(toLand: false);
        disableMoveState(false);
        cancelJumpAndRushActions();
        clearAction(false);
        delayMoveTarget = null;
        (data.px, data.py, data.pz) = arrival;
        kongJuStartPos = new Vector3(data.px, data.py, data.pz);
        if (!data.isDead)
            Act(AnConst.STAND);
        ac.Begin(AnConst.STATE_CHANGE_MAP, Open.Nothing, FrozenSeconds);
    }

    private void onStopWalk(object? payload) => stopMove(false);

    private static void onLevelUp(object? payload) => SDKInterface.UpdateLevel(Hero.Data.lvl, payload as LuaTable);

    /// <summary>The fight begins or goes on: the role stands ready for it.</summary>
    internal void ShowFight()
    {
        if (mpData is not { } known)
            return;
        known.curState.setState(FightConst.PLAYER_FIGHT_STATE, true);
        setState(known.curState, false);
    }

    internal static void StopMoveSounds()
    {
        foreach (var sound in MoveSounds)
            AudioManager.stop(MoveSoundChannel, sound, false);
    }

    // ---- shadow

    private protected override void OnBody()
    {
        base.OnBody();
        Utils.ChangeRendererLayer(avatar!, ShadowMananger.shadowLayerIndex, false, false, false);
        callLuaFun("onShaderLoaded");
        ShowRoundShadow();
    }

    public override void setShadowState(bool val)
    {
        base.setShadowState(val);
        ShowRoundShadow();
    }

    private void onShadowStateChange(object? payload) => ShowRoundShadow();

    /// <summary>The round one stands in for a real shadow.</summary>
    private void ShowRoundShadow() => Shadow?.setEnable(!ShadowMananger.instance.shadowState);

    // ---- death

    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        // The jump that he may have died in has no landing.
        fightControl.clearJumpCount();
        ac.disableActionState(AnConst.STATE_COLLECT);
        if (showRelive && MapConfigData.getConfigData(Hero.Data.scene_id).noRelive != 1)
            Scripts.Call("c_showReviveWindow");
        stopMove(true);
        clearAction(false);
    }

    public override void revive()
    {
        // Somebody who is brought to safety must not run back to where he was sent while he lay there.
        delayMoveTarget = null;
        SetTappable(true);
        clearRes();
        loadBody();
        Scripts.Call("c_hideReviveWindow");
    }

    // ---- gathering

    public void startCollect(long targetId)
    {
        if (targetId == Hero.Gathered || Things.Find(targetId) is not AnimalPlayer { data: { } target })
            return;
        if (target is not MonsterData { canNotBeCollected: true })
            Scripts.Call("c_startCollect", $"{targetId}", $"{target.objId}");
    }

    // ---- buffs that take the control away

    public override void startKongju(BuffVo buff)
    {
        base.startKongju(buff);
        stopMove(false);
        kongJuStartPos = currentPoint;
        ac.Begin(AnConst.STATE_KONGJU, Open.Action | Open.Speed);
    }

    public override void stopKongju()
    {
        base.stopKongju();
        ac.disableActionState(AnConst.STATE_KONGJU);
        stopMove(false);
        kongJuStartPos = Nowhere;
    }

    /// <summary>In fear the role runs about where it was frightened.</summary>
    private void Wander()
    {
        if (curAction != AnConst.STAND || !ac.isDoingAction(AnConst.STATE_KONGJU))
            return;
        // For a moment, or the order to walk would be refused.
        ac.disableActionState(AnConst.STATE_KONGJU);
        var scene = Scene3DControl.getInstance();
        var area = scene.getCellByPos(currentPoint, MapRayHeight, -1)?.cell.areaId;
        for (var i = 0; area != null && i < FearTries; i++)
        {
            var offset = new Vector3(Random.Shared.Next(-FearReach, FearReach), 0, Random.Shared.Next(-FearReach, FearReach));
            if (scene.getCellByPos(kongJuStartPos + offset, FearRayHeight, area.Value) is not { } place)
                continue;
            moveTo(place.setpos, null);
            break;
        }
        ac.Begin(AnConst.STATE_KONGJU, Open.Action | Open.Speed);
    }

    public override void startBianXing(BuffVo buff)
    {
        base.startBianXing(buff);
        ac.Begin(AnConst.STATE_BIANXING, Open.Move | Open.Action | Open.Stick | Open.Speed);
    }

    public override void stopBianXing()
    {
        base.stopBianXing();
        ac.disableActionState(AnConst.STATE_BIANXING);
    }
}
