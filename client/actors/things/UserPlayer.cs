/*
 * Keeps the state bits in a player's UsData in step with what the character shows. Fighting,
 * jumping, swimming and forced riding go through Change, which writes a bit and then lets setState
 * act on the whole state. The overrides for jumps and fights call their base and adjust the bits
 * around it, while the body hooks bring back the gathering motion, pick the animator controller
 * and pass head changes to the Lua table. The class also owns the beginners' trail, which hangs on
 * the body and is shown or hidden with the walk.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>A player's character.</summary>
[Scripted]
public class UserPlayer : MountPlayer
{
    // The trail that beginners leave while they walk.
    private ExternalEffect? tailing;

    public UserPlayer(SceneObject? p) : base(p)
    {
    }

    /// <summary>While he jumps to another map, his state changes but is not shown.</summary>
    public bool jumpingToMap;

    public UsData? usData => data as UsData;

    // ---- states of his data

    private void Change(int bit, bool value, bool force = false)
    {
        // Without UsData the change is dropped and not remembered, so callers need no check of
        // their own.
        if (usData is not { } known)
            return;
        // The bit is written even while jumpingToMap holds back the showing, so that curState
        // stays right for the next setState.
        known.curState.setState(bit, value);
        if (!jumpingToMap)
            setState(known.curState, force);
    }

    private protected override void updateFightState(int value)
    {
        base.updateFightState(value);
        Change(FightConst.PLAYER_FIGHT_STATE, value != 0);
    }

    [Unscripted]
    public override void setFlyMountState(bool value) => Change(FightConst.MAP_FORCE_RIDE, value);

    /// <summary>Players come into the water by a jump; anything else takes them out of it.</summary>
    [Unscripted]
    public override void setSwimState(bool value) => Change(FightConst.MAP_FORCE_SWIM, value && ac.isDoingAction(AnConst.STATE_JUMP));

    public override void jumpTo(Vector3 jumpPoint, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        // Cleared straight in the data, so that the one setState within the next Change shows both
        // bits together.
        usData?.curState.setState(FightConst.PLAYER_FIGHT_STATE, false);
        Change(FightConst.MAP_FORCE_JUMP, true);
        base.jumpTo(jumpPoint, jumpSpeed, jumpAcc, action, stillJump, fromJumpPoint, toLand, jumpEndAct);
    }

    public override void OnCompleteJumping()
    {
        base.OnCompleteJumping();
        Change(FightConst.MAP_FORCE_JUMP, false);
    }

    public override void cancelJumpAndRushActions()
    {
        // Asked before the base call, which may end the jump; asked afterwards, the answer could
        // be false and MAP_FORCE_JUMP would stay set.
        var jumped = ac.isDoingAction(AnConst.STATE_JUMP);
        base.cancelJumpAndRushActions();
        if (jumped)
            Change(FightConst.MAP_FORCE_JUMP, false);
    }

    /// <summary>On a disc, the rider stays up while the disc dips.</summary>
    private protected override void setPlanePos(float offsetH)
    {
        if (getRideState() != FightConst.RIDE_STATE_FEIPAN || MountModel is not { } disc || !avatar.Exists())
            return;
        // The two offsets are opposite: an offsetH of -0.2 puts the disc at -0.2 and the avatar at
        // 0.2, which cancel out for a rider who hangs under the disc.
        avatar.LocalPosition = new Vector3(0, -offsetH, 0);
        disc.LocalPosition = new Vector3(0, offsetH, 0);
    }

    // ---- death and revival

    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        // Nobody dead jumps.
        Change(FightConst.MAP_FORCE_JUMP, false, force: true);
    }

    public override void fightUpdate(ProtoFightInfo? info)
    {
        // A gain of HP that reaches somebody with 0 hp or less counts as a revival. The hp becomes
        // 1 first, so that Act and revive already find him alive; the base then handles the same
        // info as for anybody else.
        if (info is { type: FightConst.HP, tips1: > 0 } && anData is { hp: <= 0 } known)
        {
            known.hp = 1;
            Act(AnConst.STAND);
            revive();
        }
        base.fightUpdate(info);
    }

    public virtual void revive()
    {
        SetTappable(true);
        PutAllOn();
        refreshName();
    }

    // ---- body

    private protected override void OnBody()
    {
        // He may have begun before he had a body.
        if (ac.isDoingAction(AnConst.STATE_COLLECT))
            Act(AnConst.COLLECT);
    }

    /// <summary>The motions of his career and sex; whoever is transformed keeps those of his model.</summary>
    public override void ChangeAnimatorController()
    {
        // A transformed character is passed over only if his model brought a controller; without
        // one he still gets that of his career. Career 2 and gender 1 ask for "21", and when no
        // such controller is found the animator keeps what it has.
        if (usData is not { } known || !avatar.Exists() || avatar.Get<Animator>() is not { } animator || (known.transId != 0 && animator.Controller != null))
            return;
        if (PreLoadManager.getInstance().getAnimatorController($"{known.career}{known.gender}") is { } controller)
            animator.Controller = controller;
    }

    public override void ChangeKneadHead() => callLuaFun("ChangeKneadHead");

    public override void ClearKneadHead() => callLuaFun("ClearKneadHead");

    private protected override bool FacesCamera => Session.IsActing || getRideState() == FightConst.RIDE_STATE_MOUNT || base.FacesCamera;

    public void setPlayerModelLayer(int layer)
    {
        if (root.Exists())
            ChangeLayer(root, layer);
    }

    private static void ChangeLayer(SceneObject trans, int layer)
    {
        foreach (var child in trans.Children)
            ChangeLayer(child, layer);
        trans.Layer = layer;
    }

    /// <summary>For scripts that still call it.</summary>
    public void setFaQiActionStandState()
    {
    }

    // ---- the trail

    public void initTailing()
    {
        if (usData is not { IsUI: false } known)
            return;
        // Comes before the check of the level, so that a call after he has outgrown the trail
        // takes the old one away. With a limit of 30, level 29 gets a trail and level 30 none.
        clearTailing();
        if (!avatar.Exists() || known.lvl >= LuaConfigUtil.getConfigInt("common", "show_tuowei_effect_lvl", "value"))
            return;
        var item = new ZhanQiHanger(LuaConfigUtil.getConfigString("common", "tuowei_effect", "strValue") ?? "", known.career) { putOnType = MpData.OTHER_EFFECT };
        tailing = new ExternalEffect(item, avatar) { ptype = MpData.OTHER_EFFECT, initCallback = onTailingInit };
        tailing.init();
    }

    public void onTailingInit(int pt)
    {
        // The trail may finish loading in the middle of any action, so its visibility is matched
        // to the current one here; actions other than walking and standing leave it as it is.
        if (curAction is AnConst.WALK or AnConst.STAND)
            tailShowSetActive(curAction == AnConst.WALK);
    }

    public override void tailShowSetActive(bool showEff)
    {
        // On a mount the trail stays hidden even when showEff is true.
        if (tailing?.gameObject is { } trail && trail.Exists())
            trail.Active = showEff && getRideState() != FightConst.RIDE_STATE_MOUNT;
    }

    public void clearTailing()
    {
        tailing?.dispose();
        tailing = null;
    }

    public override void clearRes()
    {
        // The trail was made for the avatar, so it goes before the base lets go of the body.
        clearTailing();
        base.clearRes();
    }

    // ---- what his clothes allow

    public bool canJump() => usData?.clothVo is not { noJump: true };

    /// <summary>
    /// Missing data or clothes don't match the pattern and so allow it; only a clothVo with noAngry
    /// set forbids it.
    /// </summary>
    public bool canAngry() => usData?.clothVo is not { noAngry: true };

    // ---- gathering

    public void startCollectState()
    {
        // The state is kept apart from the motion: OnBody asks for it to start the motion on a
        // body that loads later.
        ac.Begin(AnConst.STATE_COLLECT, Open.Nothing);
        Act(AnConst.COLLECT);
    }

    public void cancelCollectState()
    {
        ac.disableActionState(AnConst.STATE_COLLECT);
        // Stands up only if the gathering motion is still the current one, so that another action
        // that has taken over is not cut short.
        if (curAction == AnConst.COLLECT)
            Act(AnConst.STAND);
    }
}
