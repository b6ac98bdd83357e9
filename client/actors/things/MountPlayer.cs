/*
 * Brings what a player shows into line with his data. getRideState works out anew at each call
 * whether he walks, rides, swims or shares a mount; setState compares the wanted state with the
 * one last shown and then reloads the body, mounts or dismounts and hangs the weapons again. A new
 * body goes through Dress, which puts everything on and ends in a forced setState, while clearRes
 * and death take everything off. On a shared mount, place and direction come from the one who
 * carries him.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Somebody who rides and wears things, as his <see cref="MpData"/> says: <see cref="Riding"/>, <see cref="Weapons"/> and
/// <see cref="PutOns"/> load by themselves and come when they are ready.
/// </summary>
[Scripted]
public class MountPlayer : AnimalPlayer
{
    private readonly Riding _riding;
    private readonly Weapons _weapons;
    private readonly PutOns _putOns;

    /// <summary>
    /// The helpers are made after the base constructors have run, so an override called from one of
    /// those would find them null.
    /// </summary>
    public MountPlayer(SceneObject? p) : base(p)
    {
        _riding = new Riding(this);
        _weapons = new Weapons(this);
        _putOns = new PutOns(this);
    }

    /// <summary>While false, no state is shown.</summary>
    public bool stateCanChange = true;

    /// <summary>The scripts hide footprints, and weapons.</summary>
    public bool spoorForceHide;
    /// <summary>
    /// Takes effect when setWeaponState is next called.
    /// </summary>
    public bool weaponForceHide;

    /// <summary>
    /// Null while there is no data or data of another kind; he then counts as on foot and puts
    /// nothing on.
    /// </summary>
    public MpData? mpData => data as MpData;

    private bool Swims => mpData?.curState.getState(FightConst.MAP_FORCE_SWIM) == true;

    // ---- state

    public override int getRideState()
    {
        if (mpData is not { } known)
            return FightConst.RIDE_STATE_NORMAL;
        // Any value from 0 up overrules all that follows; a negative one means that nothing is
        // forced.
        if (known.forceState >= 0)
            return known.forceState;
        // The order decides: whoever swims does so even if his data also says that he rides or
        // shares a mount.
        if (Swims)
            return FightConst.RIDE_STATE_SWIM;
        if (known.isInComount)
            return FightConst.RIDE_STATE_COMOUNT;
        var state = known.curState;
        // A fight or a jump takes him off the mount without touching the ride flag, so he is back
        // on it once they end.
        var rides = state.getState(FightConst.PLAYER_RIDE_STATE) && !state.getState(FightConst.PLAYER_FIGHT_STATE)
            && !ac.isDoingAction(AnConst.STATE_JUMP) && known.transId == 0 && known.mountsData != null;
        return rides ? FightConst.RIDE_STATE_MOUNT : FightConst.RIDE_STATE_NORMAL;
    }

    /// <summary>
    /// The state shown last. It is a copy of the value, so it can still be compared after the
    /// data's own object has changed.
    /// </summary>
    private ActionState modelState { get; } = new();

    /// <summary>Shows the state of his data: fights, rides, swims.</summary>
    public virtual void setState(ActionState curState, bool force)
    {
        // Without a body nothing is noted either; the forced call at the end of Dress makes up for
        // it.
        if (!avatar.Exists() || !stateCanChange || (modelState.value == curState.value && !force))
            return;
        // Read before modelState is overwritten, as both sides of the change are needed.
        var swam = modelState.getState(FightConst.MAP_FORCE_SWIM);
        var swims = curState.getState(FightConst.MAP_FORCE_SWIM);
        // Written before the body loads. Dress ends in setState again, and with the old value that
        // call would see the same change of water and load once more.
        modelState.value = curState.value;
        if (swam != swims)
        {
            showShadow();
            setShadowState(data!.showShadow);
            loadBody();
        }
        // A body that has come in the water has nothing on yet.
        if (swam && !swims && avatar.Exists())
            Dress();
        updateMountState();
        if (swims)
            clearEffectList();
        // The clip number depends on the ride state, so it is sent after the mount has been
        // settled.
        PlayAgain(isForce: false);
        updateEffectPos();
        resetWeaponHange();
    }

    // ---- what he wears comes and goes with the body

    private protected override void Dress()
    {
        // While getBuffBianXing gives a buff nothing is put on, and the state is not set either.
        if (mpData is not { } known || known.getBuffBianXing() != null)
            return;
        // In the water the follower is sent away and nothing is loaded; on land it is announced
        // again at his present place.
        if (Swims)
        {
            MsgUtil.callFunc("REMOVE_FOLLOW_JINGLING", new JingLingAddData { ownerId = known.roleId });
        }
        else
        {
            PutAllOn();
            callLuaFun("hideShield");
            if (known.jinglingId != 0)
            {
                MsgUtil.callFunc("ADD_FOLLOW_JINGLING", new JingLingAddData
                {
                    ownerId = known.roleId,
                    sharpId = known.jinglingId,
                    px = known.px,
                    py = known.py,
                    pz = known.pz,
                });
            }
        }
        // Forced, because the value may equal the last one although this body has shown nothing of
        // it yet.
        setState(known.curState, true);
    }

    private protected void PutAllOn()
    {
        _riding.Load();
        _weapons.Load();
        _putOns.LoadAll();
    }

    private void TakeAllOff()
    {
        _riding.Clear();
        _weapons.Clear();
        _putOns.ClearAll();
    }

    public override void clearRes()
    {
        // The parts come off before the base clears its own things.
        TakeAllOff();
        base.clearRes();
    }

    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        // Nothing here puts them on again; that takes Dress or the single load calls.
        TakeAllOff();
    }

    public void initMount() => _riding.Load();

    public void initWeapons() => _weapons.Load();

    public void resetWeaponHange() => _weapons.Hang();

    public override void setWeaponState(bool val)
    {
        var show = val && !weaponForceHide;
        // Hiding works in every state, showing is refused while he rides.
        if (!show || getRideState() != FightConst.RIDE_STATE_MOUNT)
            _weapons.Show(show);
    }

    /// <param name="pt">A kind of put-on in <see cref="MpData"/>.</param>
    public void initPutOn(int pt) => _putOns.Load(pt);

    public void clearPutOn(int pt) => _putOns.Clear(pt);

    public void showAllPutOn() => _putOns.LoadAll();

    public override void checkShieldState()
    {
        var setting = IsOwnRole ? SettingDefine.SHIELD_MYEFFECT : SettingDefine.SHIELD_OTHER_PET;
        // A setting of 1 hides, but figures in the interface keep their put-ons. The own role also
        // keeps its hat.
        if (PlayerSettings.Get(setting) != 1 || anData is { IsUI: true })
            _putOns.LoadAll();
        else
            _putOns.ClearAll(keepsHat: IsOwnRole);
    }

    public override void forceUpdate(int action, bool isForce, int playTime, int endAction, bool resetAct, int actHash, float actTime)
    {
        base.forceUpdate(action, isForce, playTime, endAction, resetAct, actHash, actTime);
        // Follows the base call because what shows depends on the new action.
        _putOns.ShowByAction();
    }

    private protected override void LeaveFootprints() => _putOns.LeaveFootprints();

    // ---- riding

    private protected SceneObject? MountModel => _riding.Model;

    /// <summary>
    /// AnimatorControl asks this: until it is true, the rider plays the plain actions of someone on
    /// foot.
    /// </summary>
    public override bool isMountLoaded() => _riding.IsLoaded;

    /// <summary>Puts the body on its mount, or back on its feet.</summary>
    public void updateMountState()
    {
        if (!avatar.Exists() || mpData is not { } known)
            return;
        var rides = getRideState() == FightConst.RIDE_STATE_MOUNT;
        // Comes before GetOn, so the weapons are out of sight even if he cannot mount yet. In that
        // case direction and clip stay as they are.
        setWeaponState(!rides);
        if (!rides)
            _riding.GetOff();
        else if (!_riding.GetOn(known))
            return;
        // Set again because TurnBody now turns another object: the mount instead of the body, or
        // the reverse.
        direction = known.dir;
        updateEffectPos();
        // Forced, so that the number is sent even if it has not changed.
        PlayAgain(isForce: true);
        callLuaFun("updateMountState");
    }

    public override void jumpTo(Vector3 jumpPoint, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        base.jumpTo(jumpPoint, jumpSpeed, jumpAcc, action, stillJump, fromJumpPoint, toLand, jumpEndAct);
        // Follows the base call, which begins the jump: getRideState sees STATE_JUMP and he gets
        // off.
        updateMountState();
    }

    public override void OnCompleteJumping()
    {
        base.OnCompleteJumping();
        // With the jump over, he may sit on his mount again.
        updateMountState();
    }

    // ---- a shared mount carries its riders

    private ThingPlayer? SharedMount => mpData is { isInComount: true } rider ? Things.Find(rider.comountRoleId) : null;

    /// <summary>
    /// The carrier is looked up at each call. If it is not found, his own point counts.
    /// </summary>
    public override Vector3 currentPoint => SharedMount?.currentPoint ?? base.currentPoint;

    public override Vector3 currentShowPoint => SharedMount?.currentShowPoint ?? base.currentShowPoint;

    public override float direction
    {
        get => SharedMount?.direction ?? base.direction;
        set
        {
            if (SharedMount is not { } shared)
            {
                base.direction = value;
                return;
            }
            // His own value is noted, but the carrier does the turning. The body goes to identity,
            // because it already turns with what it sits on: at 90 degrees for both it would face
            // 180.
            _currDir = value;
            shared.direction = value;
            if (avatar.Exists())
                avatar.LocalRotation = Quaternion.Identity;
            faceToCam();
        }
    }

    /// <summary>A rider turns with his mount. Both turn on what carries them.</summary>
    private protected override void TurnBody(Quaternion turn)
    {
        // The body sits on the mount and turns along. If the mount has no model, the body itself
        // is turned.
        if (getRideState() == FightConst.RIDE_STATE_MOUNT && MountModel is { } model)
            model.LocalRotation = turn;
        else if (avatar.Exists())
            avatar.LocalRotation = turn;
    }
}
