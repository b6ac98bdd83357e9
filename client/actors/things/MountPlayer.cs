using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Somebody who rides and wears things, as his <see cref="MpData"/> says. The mount stands here, weapons and put-ons in
/// MountPlayer.Parts.cs. Each part loads by itself and comes when it is ready.
/// </summary>
[Scripted]
public partial class MountPlayer : AnimalPlayer
{
    private Mount? mount;

    // Where the name stands over one who walks, sideways; taken when he first rides.
    private float? norNamePos;

    public MountPlayer(SceneObject? p) : base(p)
    {
    }

    /// <summary>While false, no state is shown.</summary>
    public bool stateCanChange = true;

    public MpData? mpData => data as MpData;

    private bool Swims => mpData?.curState.getState(FightConst.MAP_FORCE_SWIM) == true;

    // ---- state

    public override int getRideState()
    {
        if (mpData is not { } known)
            return FightConst.RIDE_STATE_NORMAL;
        if (known.forceState >= 0)
            return known.forceState;
        if (Swims)
            return FightConst.RIDE_STATE_SWIM;
        if (known.isInComount)
            return FightConst.RIDE_STATE_COMOUNT;
        var state = known.curState;
        var rides = state.getState(FightConst.PLAYER_RIDE_STATE) && !state.getState(FightConst.PLAYER_FIGHT_STATE)
            && !ac.isDoingAction(AnConst.STATE_JUMP) && known.transId == 0 && known.mountsData != null;
        return rides ? FightConst.RIDE_STATE_MOUNT : FightConst.RIDE_STATE_NORMAL;
    }

    private ActionState modelState { get; } = new();

    /// <summary>Shows the state of his data: fights, rides, swims.</summary>
    public virtual void setState(ActionState curState, bool force)
    {
        if (!avatar.Exists() || !stateCanChange || (modelState.value == curState.value && !force))
            return;
        var swam = modelState.getState(FightConst.MAP_FORCE_SWIM);
        var swims = curState.getState(FightConst.MAP_FORCE_SWIM);
        modelState.value = curState.value;
        if (swam != swims)
            loadBody();
        if (swims || !swam)
            updateMountState();
        if (swims)
            clearEffectList();
        forceUpdate(curAction, false, _playTime, 0, false, -1, 0);
        updateEffectPos();
        resetWeaponHange();
    }

    // ---- the body comes and goes

    private protected override void loadBodyComplete()
    {
        base.loadBodyComplete();
        if (!avatar.Exists() || mpData is not { } known || known.getBuffBianXing() != null)
            return;
        if (Swims)
        {
            MsgUtil.callFunc("REMOVE_FOLLOW_JINGLING", new JingLingAddData { ownerId = known.roleId });
        }
        else
        {
            initMount();
            initWeapons();
            showAllPutOn();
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
        updateEffectPos();
        setState(known.curState, true);
    }

    public override void clearRes()
    {
        ClearParts();
        base.clearRes();
    }

    public override void PlayDeadEffect(bool showRelive)
    {
        base.PlayDeadEffect(showRelive);
        ClearParts();
    }

    private void ClearParts()
    {
        clearMount();
        clearWeapons();
        clearAllPutOn(false);
    }

    // ---- the mount

    private protected SceneObject? MountModel => mount?.gameObject;

    public override bool isMountLoaded() => mount is { isLoaded: true };

    public void initMount()
    {
        clearMount();
        if (!avatar.Exists() || !root.Exists() || animationControl == null || mpData is not { mountsData: { } item, isInComount: false, isDead: false } known)
            return;
        mount = new Mount(item, root, animationControl) { id = known.mount_id, ownerPlayer = this, initCallback = onMountInit };
        mount.init();
    }

    private void onMountInit(int pt)
    {
        if (IsOwnRole && mount?.gameObject is { } model)
            Utils.ChangeRendererLayer(model, ShadowMananger.shadowLayerIndex, false, false, false);
        updateMountState();
        checkLoadBodyComplete();
    }

    private void clearMount()
    {
        // Whoever sits on it must not go with it.
        if (mount?.gameObject is { } model && avatar.Exists() && IsBelow(avatar, model))
            PutBodyOnRoot();
        mount?.dispose();
        mount = null;
        animationControl?.removeMount();
    }

    private static bool IsBelow(SceneObject thing, SceneObject above)
    {
        for (var parent = thing.Parent; parent != null; parent = parent.Parent)
        {
            if (parent == above)
                return true;
        }
        return false;
    }

    private void PutBodyOnRoot()
    {
        avatar!.SetParent(root, keepWorld: false);
        initAvatarPos();
    }

    /// <summary>Puts the body on its mount, or back on its feet.</summary>
    public void updateMountState()
    {
        if (!avatar.Exists() || mpData is not { } known)
            return;
        var rides = getRideState() == FightConst.RIDE_STATE_MOUNT;
        setWeaponState(!rides);
        if (!rides)
        {
            if (mount?.gameObject is { } idle)
                idle.Active = false;
            PutBodyOnRoot();
            MoveName(norNamePos);
        }
        else if (mount?.gameObject is not { } model || mount.id != known.mount_id)
        {
            // The new one calls again when it has come.
            if (mount == null || mount.isLoaded || mount.id != known.mount_id)
            {
                PutBodyOnRoot();
                initMount();
            }
            return;
        }
        else if (!SitOn(model, known))
        {
            return;
        }
        direction = known.dir;
        updateEffectPos();
        forceUpdate(curAction, true, _playTime, 0, false, -1, 0);
        callLuaFun("updateMountState");
    }

    private bool SitOn(SceneObject model, MpData known)
    {
        model.Active = true;
        if (known.mountsData is not ZhanQiHanger item || item.getNormalHangPoint(known.career) is not { } bone
            || ContainerUtil.findBoneTransform(model, bone) is not { } seat)
        {
            return false;
        }
        avatar!.SetParent(seat, keepWorld: false);
        avatar.SetLocal(item.localposion, item.localrotion, item.localscale);
        if (known.isShowName && Head is { } head)
        {
            norNamePos ??= head.LocalPosition.X;
            MoveName(norNamePos + item.getNameOffset());
        }
        return true;
    }

    private void MoveName(float? x)
    {
        if (x != null && Head is { } head)
            head.LocalPosition = head.LocalPosition with { X = x.Value };
    }

    public override void jumpTo(Vector3 jumpPoint, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        base.jumpTo(jumpPoint, jumpSpeed, jumpAcc, action, stillJump, fromJumpPoint, toLand, jumpEndAct);
        updateMountState();
    }

    public override void OnCompleteJumping()
    {
        base.OnCompleteJumping();
        updateMountState();
    }

    // ---- a shared mount carries its riders

    private ThingPlayer? SharedMount => mpData is { isInComount: true } rider ? Things.Find(rider.comountRoleId) : null;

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
        if (getRideState() == FightConst.RIDE_STATE_MOUNT && mount?.gameObject is { } model)
            model.LocalRotation = turn;
        else if (avatar.Exists())
            avatar.LocalRotation = turn;
    }
}
